using System.Runtime.CompilerServices;

namespace tests.residents;

/// <summary>What tests of people's life have in common: where and when they are, what they know, and what they're at.</summary>
internal static class Life
{
    private static World World => Realm.World;

    public static AISystem Minds => World.GetSystem<AISystem>();

    /// <summary>In the nights of such a month caves open and towns are raided.</summary>
    public const int FullMoon = 3;

    public static void SetHour(int hour) => Realm.State.save.ints![AppData.SAVEI_TIME] = hour * 3600;

    public static SkillData Teach(Entity person, int type)
    {
        SkillData skill = Data.skillData.First(row => row?.type == type);
        person.skill.SetSkillAt(0, skill.id, person, force: true, changeStock: false);
        return skill;
    }

    /// <summary>Gives somebody a sword and a skill.</summary>
    /// <returns>Tells how many of each are in store.</returns>
    public static Func<(int Gear, int Skills)> Provide(Entity person)
    {
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY));
        person.equip.dataIds[EquipComponent.SLOT_WEAPON] = sword.id;
        SkillData skill = Teach(person, SkillData.TYPE_DASH);
        return () => (sword.stock, skill.stock);
    }

    public static void Stand(Entity e, int xi, int yi)
    {
        e.position.Set(xi * World.map.stepX, 0, yi * World.map.stepZ);
        (e.cell.xi, e.cell.yi) = (xi, yi);
    }

    /// <summary>On the meadow beside the town's hall.</summary>
    public static void StandOutside(Realm realm, Entity e)
    {
        CellComponent hall = realm.Town.town.townhall.cell;
        Stand(e, hall.xi + 6, hall.yi + 6);
    }

    /// <summary>In the wild, at the town's edge.</summary>
    public static void StandFarOut(Realm realm, Entity e)
    {
        CellComponent hall = realm.Town.town.townhall.cell;
        int xi = hall.xi;
        while (TownSystem.IsTownTerritory(realm.Town, xi, hall.yi)) xi--;
        Stand(e, xi - 1, hall.yi);
    }

    /// <summary>Whether somebody says something that fits, or is about to.</summary>
    public static bool Says(Entity e, BalloonFlags what) =>
        e.hasAI && e.ai.scripts.Exists(command => command[0] == AISystem.SCR_FUKIDASHI && BitUtil.Join(command[1], command[2]) == (long)what)
        || World.GetSubSet(ComponentType.Fukidashi).entities.Any(balloon => balloon.fukidashi.parent == e
            && Data.balloonData[balloon.fukidashi.dataId].CheckFlag(what));

    /// <summary>Takes all balloons away: an older one may keep the next words from being heard.</summary>
    public static void Hush()
    {
        foreach (Entity balloon in World.GetSubSet(ComponentType.Fukidashi).entities.ToArray()) balloon.Destroy();
    }

    /// <summary>State and step of each.</summary>
    public static string Tell(params IEnumerable<Entity> people) => string.Join(' ', people.Select(e => e.isDestroyed ? "gone" : $"{e.ai.state}/{e.ai.phase}"));

    /// <summary>Lets the world go on at one hour of the day until something is so, as it must be.</summary>
    /// <param name="frames">After so many it's too late; 0 for who has patience.</param>
    /// <param name="what">How the test puts it.</param>
    public static void Await(Realm realm, int hour, Func<bool> until, int frames = 0, [CallerArgumentExpression(nameof(until))] string what = "")
    {
        Assert.True(frames > 0 ? realm.Live(IsSo, frames) : realm.Live(IsSo),
            $"At {hour} o'clock this never comes true: {string.Join(' ', what.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries))}\n"
            + $"State and step of each: {Tell(World.GetSubSet(ComponentType.Human).entities.ToArray())}");

        bool IsSo()
        {
            SetHour(hour);
            return until();
        }
    }
}
