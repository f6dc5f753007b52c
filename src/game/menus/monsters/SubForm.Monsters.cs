namespace form;

// How other classes open the menus about monsters.
public abstract partial class SubForm
{
    public static SubForm CreateAllyMonsterGrow(Entity monster) => new AllyMonsterGrow(monster);

    public static SubForm CreateAllyMonsterProfile(Entity monster) => new AllyMonsterProfile(monster);

    public const int KEY_EGG_STATE_EXP = EggSystem.ExpEffect, KEY_EGG_STATE_TIME = EggSystem.TimeEffect, KEY_EGG_STATE_ATK = EggSystem.FirstParamEffect,
        KEY_EGG_STATE_DEF = 3, KEY_EGG_STATE_AVR = 4, KEY_EGG_STATE_SP = 5, KEY_EGG_STATE_END = EggSystem.Effects;

    public static SubForm CreateEggHatching(Entity egg) => new EggHatching(egg);

    public static SubForm CreateEggList(Entity setPlace) => new EggList(setPlace);

    public static SubForm CreateMonsterBorn(Entity egg) => new MonsterBorn(egg);

    public static SubForm CreateMonsterExpectation(Entity egg) => new MonsterExpectation(egg);

    public const int MODE_FARM_READ_LIST = 0, MODE_FARM_TAKE_MONSTER = 1, MODE_FARM_MIX_SELECT = 2, MODE_FARM_GROW_BASE = 3;

    public enum MonsterFarmElementType
    {
        Monster = 0,
        /// <summary>The row of the list that sells the farm room for more monsters.</summary>
        Expansion = 1,
    }

    /// <param name="entity1">By the mode: the farm, the building where the chosen monster shall live, or the monster that must not be chosen.</param>
    /// <param name="entities">The chosen monsters: the menu changes this list itself.</param>
    public static SubForm CreateMonsterFarmList(int mode, Entity? entity1, List<Entity>? entities) =>
        new MonsterFarmList(mode, entity1, entities ?? []);

    public static SubForm CreateMonsterGrow(Entity? baseMonster) => new MonsterGrow(baseMonster == null ? [] : [baseMonster]);

    public static SubForm CreateMonsterList() => new MonsterList();

    public static SubForm CreateMonsterShop() => new MonsterShop();

    public const int MODE_SELECT_NORMAL = 0, MODE_SELECT_MONSTER_BED = 1, MODE_SELECT_MONSTER_RECOVER = 2, MODE_SELECT_MONSTER_SHOP = 3,
        MODE_SELECT_EGG_ROOM = 4;
    public const int SELECT_FORM_RESULT_RELEASE = 1, SELECT_FORM_RESULT_ADD_TO_FARM = 2;

    /// <param name="entity2">Has no effect.</param>
    public static SubForm CreateSelectForm(int mode, Entity? entity1, Entity? entity2) => new SelectForm(mode, entity1);

    public static SubForm CreateSelectMonsterFarm(Entity monster, Entity room) => CreateSelectForm(MODE_SELECT_MONSTER_BED, monster, room);

    public static SubForm CreateSelectMonsterRecover(Entity monster) => CreateSelectForm(MODE_SELECT_MONSTER_RECOVER, monster, null);

    public static SubForm CreateSelectMonsterShop() => CreateSelectForm(MODE_SELECT_MONSTER_SHOP, null, null);

    public static SubForm CreateSelectEggRoom(Entity room) => CreateSelectForm(MODE_SELECT_EGG_ROOM, room, null);
}
