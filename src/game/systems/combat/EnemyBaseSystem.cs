/*
 * Presents a world without dungeons or attacking monsters. Choosing a monster gives null, attack
 * requests change nothing, and no town counts as attacked.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class EnemyBaseSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public bool showsAttackEnemyNumBox => false;

    /// <summary>
    /// Follows showsAttackEnemyNumBox, so a change to that property also changes what counts as an
    /// attack.
    /// </summary>
    public bool IsAttacking => showsAttackEnemyNumBox;

    public int dungeonsCount => 0;

    public MonsterData? ChooseMonsterData(int xi, int yi, int type, bool forZoo) => null;

    public Entity? ChooseMonster(int xi, int yi, int range) => null;

    public void Attack(Entity monster) { }

    public void AnnihilateAttackEnemies() { }

    public bool IsTownBeingAttacked(Entity town) => false;

    /// <summary>
    /// Null means that the monster leaves no treasure, so callers must check before placing or
    /// showing one.
    /// </summary>
    public static Entity? DropTreasure(Entity monster) => null;

    public static void DrawLevelBox(Graphics g, int level, int x, int y) { }

    public IEnumerable<Entity> EnumerateDungeons(bool includePelzo) => [];

    /// <summary>
    /// Null for any index, matching dungeonsCount at 0 and the empty EnumerateDungeons, with or
    /// without includePelzo.
    /// </summary>
    public Entity? GetDungeon(int index, bool includePelzo) => null;
}
