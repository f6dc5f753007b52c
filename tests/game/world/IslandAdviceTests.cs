using model.conquest;

namespace tests.world;

/// <summary>Who looks for what still sleeps is led there.</summary>
public class IslandAdviceTests
{
    [Fact]
    public void The_guide_leads_to_the_last_fog_and_names_what_is_left_after_it()
    {
        using var realm = new Realm(0);
        GuideAdvice guide = Realm.World.GetSystem<TutorialSystem>().Advisor;
        Assert.Null(guide.FindLastFog());
        AreaData last = Data.areaData[90];
        Wake(row => row != last);
        Assert.Contains(last.level.ToString(), guide.FindLastFog()?.Text);
        Assert.Null(guide.FindLastRank());
        Wake(_ => true);
        Assert.Null(guide.FindLastFog());
        Assert.Contains(TownSystem.GetMaxTownRank().ToString(), guide.FindLastRank()?.Text);

        static void Wake(Predicate<AreaData> isSuch)
        {
            AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
            foreach (AreaData row in Data.areaData.Where(row => isSuch(row)))
                if (areas.GetArea(row) is { } area) area.area.state = AreaData.STATE_EXPLORED;
        }
    }

    [Fact]
    public void The_guide_names_an_explorer_who_has_cleared_all_around()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        string? Ask() => Realm.World.GetSystem<TutorialSystem>().Advisor.FindIdleExplorer()?.Text;
        dispatches.Send([explorer], realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi);
        Assert.Null(Ask());
        explorer.human.FlagOn(global::ecs.HumanComponent.FLAG_EXPLORED_ROUND);
        Assert.Contains(explorer.human.name, Ask());
        MapComponent map = Realm.World.map;
        (explorer.human.dispatchXi, explorer.human.dispatchYi) = CellUtil.GetRect(0, 0, map.width, map.height)
            .Where(cell => MapSystem.GetMapChip(map, cell.x, cell.y, building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null)
            .Select(cell => (cell.x, cell.y)).First();
        Assert.Null(Ask());
    }

    [Fact]
    public void Behind_the_caves_the_button_below_leads_to_landlords_who_wait()
    {
        using var realm = new Realm(0);
        ShortcutSystem buttons = Realm.World.GetSystem<ShortcutSystem>();
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        int caves = buttons.GetTargetsNum(ShortcutSystem.Dungeon);
        Realm.World.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            20 * Realm.World.map.stepX, 0, 20 * Realm.World.map.stepZ, 1, Data.areaData[20].boss, 1, 1, 5000, global::ecs.MonsterComponent.FLAG_BOSS,
            areaIndexX: 1, areaIndexY: 1);
        realm.Run.Step(2);
        BossConquest first = landlords.conquests[0];
        landlords.ChangeState(first, BossConquest.State.Found);
        Assert.Equal(caves + 1, buttons.GetTargetsNum(ShortcutSystem.Dungeon));
        Assert.Equal(new Location(first.boss!.cell.xi, first.boss.cell.yi), buttons.FindTarget(ShortcutSystem.Dungeon, caves));
        // Also while one's own party gathers there.
        landlords.ChangeState(first, BossConquest.State.WaitingForMember);
        Assert.Equal(new Location(first.boss.cell.xi, first.boss.cell.yi), buttons.FindTarget(ShortcutSystem.Dungeon, caves));
        landlords.ChangeState(first, BossConquest.State.Found);

        // A trip ends at its swords.
        Array.ForEach(Data.tutorialData, Realm.World.GetSystem<TutorialSystem>().CompleteTutorial);
        var keys = new KeyHands(realm.Run);
        GrownRealm.Settle(realm.Run, 100);
        for (int i = 0; i < Math.Max(caves, 1); i++)
        {
            keys.Press(KeyCode.N);
            realm.Run.Step(40);
        }
        keys.Press(KeyCode.Tab);
        Assert.Equal(resource.ButtonIds.Boss, (int)GameView.GetInstance().FocusKey);
    }
}
