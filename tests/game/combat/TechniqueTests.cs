using model.battle;
using static tests.residents.Life;

namespace tests.combat;

/// <summary>What the lines of techniques promise.</summary>
public class TechniqueTests
{
    private static World World => Realm.World;

    /// <summary>At every chance, with magic for all of them.</summary>
    private static SkillData Master(Entity person, int type)
    {
        SkillData skill = Teach(person, type);
        skill.flag |= SkillData.FLAG_FORCE_INVOCATION;
        person.parameter[Param.MP].SetMaxValue(9999);
        person.parameter[Param.MP].Full();
        return skill;
    }

    [Fact]
    public void Blows_fall_as_often_and_as_far_as_they_say()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0];
        StandOutside(realm, fighter);
        fighter.direction.dir = Direction.DOWN;
        Vector2D<int> ahead = Direction.OFFSETS[Direction.DOWN];
        // Before the fighter, two cells further on, beside, and far away.
        Entity[] dozers = [.. new (int X, int Y)[] { (ahead.x, ahead.y), (3 * ahead.x, 3 * ahead.y), (ahead.y, ahead.x), (8, 8) }.Select(place =>
        {
            Entity dozer = World.CreateEnemyMonster(0, 0, 0, 1, 1, enemybase: null, 1, 1, maxLevel: 10);
            dozer.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
            Stand(dozer, fighter.cell.xi + place.X, fighter.cell.yi + place.Y);
            World.Send(EventType.CellChange, dozer, 0);
            return dozer;
        })];
        World.GetSystem<CellSystem>().Update(0);
        List<Entity> struck = [];
        World.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, results => struck.AddRange(results.Select(result => result.Receiver)));
        // One technique strikes four times, another goes right through the first Dozer, and a third hits all who stand around.
        Assert.Equal([dozers[0], dozers[0], dozers[0], dozers[0]], Strike(SkillData.TYPE_CONTINUITY_ATTACK));
        Assert.Equal([dozers[0], dozers[1]], Strike(SkillData.TYPE_LINE_ATTACK));
        Assert.Equal([dozers[0], dozers[2]], Strike(SkillData.TYPE_RANGE_ATTACK).OrderBy(dozer => Array.IndexOf(dozers, dozer)));
        foreach (int type in (int[])[SkillData.TYPE_EVATION_UP, SkillData.TYPE_CRITICAL_UP])
        {
            Master(fighter, type);
            // What makes blows surer or dodges them takes the place of none.
            Assert.All(Enumerable.Range(0, 100), _ => Assert.Null(fighter.skill.ChooseSkillByInvocationLevel(fighter, dozers[0])));
        }

        List<Entity> Strike(int type)
        {
            SkillData skill = Master(fighter, type);
            struck.Clear();
            fighter.ai.RemoveAllCommands();
            fighter.ai.AddCommandSkill(dozers[0], skill);
            int magic = Param.GetValue(fighter, Param.MP);
            for (int i = 0; i < 200 && fighter.ai.HasCommand(AISystem.SCR_SKILL); i++) AISystem.Script(fighter);
            // Each technique takes as much MP as it says.
            Assert.Equal(magic - skill.CalcUseMP(fighter), Param.GetValue(fighter, Param.MP));
            return struck;
        }
    }

    [Fact]
    public void Everyday_techniques_do_what_they_say()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], spring = realm.Town.town.townhall;
        person.parameter[Param.MP].SetMaxValue(1000);
        spring.facility.data.recoveryRates = [20, 20, 20];
        foreach ((int type, int what) in ((int, int)[])[(SkillData.TYPE_FACILITY_ENERGY_RECOVERY_UP, Param.Energy),
            (SkillData.TYPE_FACILITY_MP_RECOVERY_UP, Param.MP)])
        {
            person.skill.RemoveAllSkills(person, force: true);
            Param.SetValue(person, what, 0, force: true);
            int plain = AISystem.CalcRecoveryValue(person, spring, what);
            Teach(person, type);
            // With some techniques a rest brings back more vigour or MP.
            Assert.True(AISystem.CalcRecoveryValue(person, spring, what) > plain);
        }

        // Everyday techniques take MP, and do nothing without it.
        SkillData diligence = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ACTIVITY, minMp: > 0 });
        Master(person, diligence.type);
        Assert.True(SkillSystem.UseActivitySkillIfSatisfyConditions(person, diligence.type, use: null));
        Param.SetValue(person, Param.MP, 0, force: true);
        Assert.False(SkillSystem.UseActivitySkillIfSatisfyConditions(person, diligence.type, use: null));

        // With some techniques vigour or MP comes back on the way.
        foreach ((int type, int what) in ((int, int)[])[(SkillData.TYPE_MP_AUTO_RECOVERY, Param.MP), (SkillData.TYPE_ENERGY_AUTO_RECOVERY, Param.Energy)])
        {
            Teach(person, type);
            Param.SetValue(person, what, 0, force: true);
            Assert.True(realm.Live(() =>
            {
                person.speed.vx = 1;
                return Param.GetValue(person, what) > 0;
            }, 200));
        }

        // With some techniques a day at work is longer, or a piece is done sooner.
        int day = AISystem.CalcCraftTimeSecInOneDay(person);
        Teach(person, SkillData.TYPE_CRAFT_TIME_EXTENSION);
        Assert.True(AISystem.CalcCraftTimeSecInOneDay(person) > day);
        CollectionData painting = Data.collectionData.First(row => row is { CraftTimeSec: > 0 });
        int slow = AISystem.CalcCraftTimeSec(person, painting);
        Teach(person, SkillData.TYPE_ART);
        Assert.True(AISystem.CalcCraftTimeSec(person, painting) < slow);
    }
}
