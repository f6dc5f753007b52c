/*
 * Builds the objects of a dungeon, each as a place from At plus the components that make it a
 * fighter, monster, treasure or effect. AddComponent returns the object itself, which lets the
 * calls be chained. Fighters and monsters get their battle values copied in here, so a later
 * change to the entity or its level doesn't reach the BattlerComponent. The short CreateEffect
 * works out the length of an effect and hands over to the long one.
 */
using lumet.tarn.type;

namespace model.conquest;

// The things that a dungeon holds.
public sealed partial class GameObject
{
    /// <summary>
    /// Stands for "no entity" and "no friend" in the components, and is also passed as the layer of
    /// effects made by id.
    /// </summary>
    private const int None = -1;
    private const int EffectSet = 28;

    /// <summary>For a resident or a friend's character.</summary>
    public static GameObject CreateHuman(Entity entity, int x, int y)
    {
        // Decides whether the entity's own weapon and shield count or the empty ones from
        // DataCache. If the chosen one is null, its id becomes 0.
        bool isHuman = entity.hasHuman && entity.hasEquip;
        return At(x, y)
            .AddComponent(new BattlerComponent
            {
                maxHp = Param.GetMaxValue(entity, Param.HP),
                hp = Param.GetValue(entity, Param.HP),
                maxMp = Param.GetMaxValue(entity, Param.MP),
                mp = Param.GetValue(entity, Param.MP),
                attack = Param.GetValue(entity, Param.Attack),
                defense = Param.GetValue(entity, Param.Defense),
                agility = Param.GetValue(entity, Param.Agility),
                dexterity = Param.GetValue(entity, Param.Dexterity),
                luck = Param.GetValue(entity, Param.Luck),
                weaponId = (isHuman ? entity.equip.weapon : DataCache.emptyWeapon)?.id ?? 0,
                shieldId = (isHuman ? entity.equip.shield : DataCache.emptyShield)?.id ?? 0,
            })
            .AddComponent(new HumanComponent
            {
                entityId = entity.id,
                jobId = entity.human.jobId,
                gender = entity.human.gender,
                ownerFriendId = entity.hasOwnerPlayer ? entity.ownerPlayer.GetFrindIdInt() : None,
            })
            .AddComponent(new AnimationComponent());
    }

    /// <param name="entity">An ally monster; null for a monster of the dungeon.</param>
    public static GameObject CreateMonster(Entity? entity, int dataId, int level, int distanceRate, int x, int y, int flag)
    {
        // The battle values come from the table row and the level alone, even for an ally; the
        // entity only lends its id. A monster therefore starts with full hp and mp, while
        // CreateHuman takes over the current ones.
        MonsterData data = Data.monsterData[dataId];
        int hp = data.GetParameter(Param.HP, level);
        int mp = data.GetParameter(Param.MP, level);
        return At(x, y)
            .AddComponent(new BattlerComponent
            {
                maxHp = hp,
                hp = hp,
                maxMp = mp,
                mp = mp,
                attack = data.GetParameter(Param.Attack, level),
                defense = data.GetParameter(Param.Defense, level),
                agility = data.GetParameter(Param.Agility, level),
                dexterity = data.GetParameter(Param.Dexterity, level),
                luck = data.GetParameter(Param.Luck, level),
            })
            .AddComponent(new MonsterComponent
            {
                entityId = entity.IsAlive() ? entity.id : None,
                dataId = dataId,
                level = level,
                distanceRate = distanceRate,
                flag = flag,
            })
            .AddComponent(new AnimationComponent());
    }

    public static GameObject CreateTreasure(int treasureDataId, int distanceRate, int x, int y) =>
        At(x, y).AddComponent(new TreasureComponent { dataId = treasureDataId, distanceRate = distanceRate });

    /// <summary>
    /// The effectId is a place in EffectIds.SebIds and also serves as imgId. Without the resource
    /// set maxFrame is 0, and EffectManager drops the effect at its first update.
    /// </summary>
    public static GameObject CreateEffect(EffectComponent.EffectType effectType, int effectId, int x, int y, int scale)
    {
        int sebId = EffectIds.SebIds[effectId];
        int maxFrame = AppData.GetInstance().GetResourceManager(EffectSet)?.seb[sebId].GetMaxFrame() ?? 0;
        return CreateEffect(effectType, sebId, x, y, maxFrame, 0, effectId, None, scale);
    }

    /// <summary>
    /// What the numbers mean depends on effectType, as EffectManager reads them: value is the
    /// number shown for DamageValue and the word for AttackStr, while imgId is read only for
    /// Normal.
    /// </summary>
    public static GameObject CreateEffect(
        EffectComponent.EffectType effectType, int sebId, int x, int y, int maxFrame, int value, int imgId, int layer, int scale) =>
        At(x, y).AddComponent(new EffectComponent
        {
            effectType = effectType,
            sebId = sebId,
            maxFrame = maxFrame,
            value = value,
            imgId = imgId,
            layer = layer,
            scale = scale,
        });

    private static GameObject At(int x, int y) => new() { point = new Point(x, y) };

    // Offered, but not used by this game.

    public static GameObject CreateItem(Point point) => new GameObject { point = point }.AddComponent(new ItemComponent());
}
