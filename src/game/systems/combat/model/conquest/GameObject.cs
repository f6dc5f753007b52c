/*
 * Holds a place and a set of components, at most one of each ComponentType, which together make up
 * what the object is. The type's number is the index into the components array, and the typed
 * properties, the has-properties, AddComponent and RemoveComponent all work on that array. Saving
 * writes the place and then slot by slot; loading reads the same order back, makes each component
 * with Create and puts it in through AddComponent.
 */
using lumet.tarn.type;

namespace model.conquest;

/// <summary>
/// Anything inside a dungeon: a fighter, a monster, a treasure or an effect, at its place on the strip that the party walks along.
/// </summary>
public sealed partial class GameObject : ISerializable
{
    public Point point;
    /// <summary>
    /// A slot is null while the object lacks that component. The index must equal the component's
    /// own type, or the typed properties cast the wrong class and give null.
    /// </summary>
    public IComponent?[] components = new IComponent?[(int)ComponentType.Count];

    /// <summary>
    /// GameObjectComparer sorts by this, larger x first: for 30 and 10 it returns 10 - 30 = -20. A
    /// list sorted earlier doesn't follow later changes.
    /// </summary>
    public int x
    {
        get => point.X;
        set => point.X = value;
    }

    public int y
    {
        get => point.Y;
        set => point.Y = value;
    }

    public int h
    {
        get => point.H;
        set => point.H = value;
    }

    // The components are declared as never null: whoever reads one knows that the object has it, or has asked.

    public BattlerComponent battler => (GetComponent(ComponentType.Battler) as BattlerComponent)!;

    public HumanComponent human => (GetComponent(ComponentType.Human) as HumanComponent)!;

    public MonsterComponent monster => (GetComponent(ComponentType.Monster) as MonsterComponent)!;

    public TreasureComponent treasure => (GetComponent(ComponentType.Treasure) as TreasureComponent)!;

    public EffectComponent effect => (GetComponent(ComponentType.Effect) as EffectComponent)!;

    public AnimationComponent animation => (GetComponent(ComponentType.Animaiton) as AnimationComponent)!;

    public ItemComponent item => (GetComponent(ComponentType.Item) as ItemComponent)!;

    public AttackComponent attack => (GetComponent(ComponentType.Attack) as AttackComponent)!;

    public bool hasHuman => HasComponent(ComponentType.Human);

    public bool hasMonster => HasComponent(ComponentType.Monster);

    public bool hasTreasure => HasComponent(ComponentType.Treasure);

    public bool hasEffect => HasComponent(ComponentType.Effect);

    public bool hasProjectile => HasComponent(ComponentType.Projectile);

    public IComponent? GetComponent(ComponentType type) => components[(int)type];

    public bool HasComponent(ComponentType type) => components[(int)type] != null;

    /// <summary>
    /// Refuses a second component of the same type instead of replacing the first, so call
    /// RemoveComponent before putting in another. Returns this object for chaining.
    /// </summary>
    public GameObject AddComponent(IComponent component)
    {
        if (HasComponent(component.type))
            throw new InvalidOperationException("[GameObject] GameObject already has the component type of " + component.type + ".");
        components[(int)component.type] = component;
        return this;
    }

    /// <summary>
    /// Writes the place, the number of slots, and a flag for each slot; only filled slots add their
    /// type and data. With 9 slots and 2 components that makes 9 flags and 2 types.
    /// </summary>
    public void Serialize(OutputStream stream)
    {
        point.Serialize(stream);
        StreamUtil.WriteInt(stream, components.Length);
        foreach (IComponent? component in components)
        {
            StreamUtil.WriteBoolean(stream, component != null);
            if (component == null) continue;
            // This number ends up in the save, so renumbering ComponentType would turn old saves
            // into other components.
            StreamUtil.WriteInt(stream, (int)component.type);
            // No length is written, so each component must read back exactly as much as it wrote,
            // or all that follows is misread.
            component.Serialize(stream);
        }
    }

    public void Deserialize(InputStream stream)
    {
        point.Deserialize(stream);
        // The count comes from the save and not from ComponentType.Count, so a save with fewer
        // slots still reads to its end and the newer types stay empty.
        int count = StreamUtil.ReadInt(stream);
        // Starts from empty slots; components left from before would make AddComponent throw.
        components = new IComponent?[(int)ComponentType.Count];
        for (int i = 0; i < count; i++)
        {
            if (!StreamUtil.ReadBoolean(stream)) continue;
            var type = (ComponentType)StreamUtil.ReadInt(stream);
            if (Create(type) is not { } component)
            {
                Log.Info("[model.conquest.GameObject] Deserialize : デシリアライズ未対応の ComponentType です。 type = " + type);
                Log.Info("[model.conquest.GameObject] Deserialize : コンポーネントが null です。未対応のコンポーネントの可能性があります。 type = " + type);
                continue;
            }
            component.Deserialize(stream);
            AddComponent(component);
        }
    }

    /// <summary>
    /// A new component type needs a line here to be loadable, and the instance must report the same
    /// type, since AddComponent picks the slot by it.
    /// </summary>
    private static IComponent? Create(ComponentType type) => type switch
    {
        ComponentType.Battler => new BattlerComponent(),
        ComponentType.Human => new HumanComponent(),
        ComponentType.Monster => new MonsterComponent(),
        ComponentType.Treasure => new TreasureComponent(),
        ComponentType.Effect => new EffectComponent(),
        ComponentType.Animaiton => new AnimationComponent(),
        ComponentType.Projectile => new ProjectileComponent(),
        ComponentType.Item => new ItemComponent(),
        ComponentType.Attack => new AttackComponent(),
        _ => null,
    };

    // Offered, but not used by this game.

    public GameObject RemoveComponent(ComponentType type)
    {
        components[(int)type] = null;
        return this;
    }

    /// <summary>
    /// Throws through AddComponent if the object already has a projectile.
    /// </summary>
    public GameObject AddProjectile(Point start, Point end, int speed, int maxHeight, int maxFrame, GameObject? parent) => AddComponent(
        new ProjectileComponent { start = start, end = end, speed = speed, maxHeight = maxHeight, maxFrame = maxFrame, parent = parent });

    public ProjectileComponent projectile => (GetComponent(ComponentType.Projectile) as ProjectileComponent)!;

    public bool hasBattler => HasComponent(ComponentType.Battler);

    public bool hasAnimation => HasComponent(ComponentType.Animaiton);

    public bool hasItem => HasComponent(ComponentType.Item);

    public bool hasAttack => HasComponent(ComponentType.Attack);
}
