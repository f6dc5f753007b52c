using model.resident;

namespace tests.menus;

public class ResidentMenuTests
{
    private static List<Entity> Rows(SubForm list) => ((ResidentList)list).residents_;

    [Fact]
    public void The_list_shows_a_town_in_the_players_order_and_leafs_through_its_pages()
    {
        using var realm = new Realm(5);
        // Until the player says otherwise, who was out most often comes first.
        realm.People[3].human.explorerCount = 1;
        Assert.Same(realm.People[3], Rows(realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true)))[0]);
        Realm.State.PopAllSubForms();
        int[] saved = Realm.State.sysSave.ints!;
        saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1] = SubForm.ResidentSortCondition.Attack.Id;
        SubForm list = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        // Everybody in town is in the list, the ruler too.
        Assert.Equal(6, Rows(list).Count);
        int[] attacks = [.. Rows(list).Select(e => Param.GetValue(e, Param.Attack))];
        // Ordered by strength, the strongest comes first.
        Assert.Equal(attacks.OrderDescending(), attacks);
        saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1] = 1;
        ((ResidentList)list).RefreshResidentList();
        // The player can turn the order round.
        Assert.Equal(attacks.Order(), Rows(list).Select(e => Param.GetValue(e, Param.Attack)));
        realm.People[0].parameter[Param.Potential].AddMaxLevel(30);
        realm.People[0].parameter[Param.Potential].AddLevel(23);
        List<string> told = [];
        for (int page = 1; page <= SubForm.RESIDENT_LIST_INFO_TYPE_END; page++)
        {
            realm.Press(Canvas.KEY_USER1);
            // A button leafs through the pages, and after the last comes the first.
            Assert.Equal(page % SubForm.RESIDENT_LIST_INFO_TYPE_END, ((ResidentList)list).infoPage_);
            told.AddRange(realm.Read());
        }
        // One page tells how often somebody has awakened.
        Assert.Contains(Language.LT("<0>回", 23), told);
    }

    [Theory]
    [InlineData(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT, HumanComponent.STATE_MINING, 0)]
    [InlineData(SubForm.RESIDENT_LIST_MODE_RELOCATION_SELECT, HumanComponent.STATE_SURVEYING, HumanComponent.FLAG_SURVEY)]
    [InlineData(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, HumanComponent.STATE_LOOKOUT, 0)]
    [InlineData(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, HumanComponent.STATE_DATING, HumanComponent.FLAG_DATE)]
    [InlineData(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, HumanComponent.STATE_SURVEYING, HumanComponent.FLAG_SURVEY)]
    [InlineData(SubForm.RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, HumanComponent.STATE_DOWN, 0)]
    public void Who_is_busy_cannot_be_chosen_and_the_list_says_with_what(int mode, int state, int flag)
    {
        using var realm = new Realm(3);
        Entity busy = realm.People[1];
        SubForm list = realm.Open(SubForm.CreateResidentList(mode, townSwitch: true));
        // Who isn't busy can be chosen.
        Assert.True(((ResidentList)list).CanSelectResident(busy, null));
        if (flag != 0) busy.human.FlagOn(flag);
        else busy.ai.state = busy.ai.priorityState = state;
        // Who is busy can't be chosen, and the list says with what.
        Assert.False(((ResidentList)list).CanSelectResident(busy, null));
        Assert.Equal(Language.LT(HumanComponent.STATE_NAMES[state]), ((ResidentList)list).GetHindrance(busy));
        // In the list somebody who is busy is dark, and the row says why.
        Assert.True(realm.IsDark(busy.human.name));
        Assert.Contains(((ResidentList)list).GetHindrance(busy), realm.Read());
    }

    [Fact]
    public void All_but_the_ruler_and_the_wounded_set_out_together_and_pay_together()
    {
        using var realm = new Realm(5);
        DispatchAreaSelectSystem goals = Realm.World.GetSystem<DispatchAreaSelectSystem>();
        realm.AwaitView();
        Param.SetValue(realm.People[1], Param.HP, 1, force: true);
        Entity[] party = [.. realm.People.Where(e => e != realm.People[1] && !e.human.job.isKing)];
        SubForm list = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        // One button sends everybody exploring, and then the player chooses where to.
        Assert.Equal("All go", Canvas.GetInstance().GetSoftLabelL());
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
        realm.Run.Step(20);
        new KeyHands(realm.Run).Press(KeyCode.Escape);
        realm.Run.Step(20);
        // Who goes back from the choice of a place has sent nobody.
        Assert.Equal((GameForm.STATE_MAIN, false), (Realm.State.frmGame.state_, realm.People.Exists(e => e.human.Check(HumanComponent.FLAG_DISPATCH))));
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        realm.Press(Canvas.KEY_SOFT1);
        realm.Run.Step(20);
        // Nobody is sent into their own town. The key then leads to a place outside, and one sees first what it costs.
        CellComponent hall = realm.Town.town.townhall.cell;
        MapCursor.Show(Realm.World, new(hall.xi, hall.yi), null);
        realm.Run.Step(2);
        Assert.False(goals.CheckDispatch(isSurvey: false, showToast: false));
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(goals.CheckDispatch(isSurvey: false, showToast: false));
        Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
        party[0].human.job.dispatchExtraCost = 11;
        (int pep, int cost) = (Realm.State.GetStamina(), party.Sum(goals.GetCost));
        List<string> shown = realm.Read();
        Assert.True(shown.Contains(cost.ToString()), "The player isn't told what it costs to send all of them.");
        int level = Realm.World.GetSystem<AreaSystem>().GetArea(goals.cursorLocation.x, goals.cursorLocation.y)!.area.data.level = 3;
        Assert.True(realm.Read().Contains(Language.LT("Lv.<0>", level.ToString())), "The player isn't told how wild the place is.");
        realm.Press(Canvas.KEY_SELECT);
        // All go but the ruler and the wounded, and the pep for each is paid.
        Assert.Equal(pep - cost, Realm.State.GetStamina());
        Assert.Equal(party, realm.People.Where(e => e.human.Check(HumanComponent.FLAG_DISPATCH)));
        // When everybody who was sent has set out, the player isn't told that the place is too wild for somebody.
        Assert.False(Realm.Tells(Language.LT("Too wild for <0>.", "")));
    }

    [Fact]
    public void For_whom_a_place_is_far_too_wild_stays_at_home()
    {
        using var realm = new Realm(2);
        realm.AwaitView();
        DispatchAreaSelectSystem goals = Realm.World.GetSystem<DispatchAreaSelectSystem>();
        goals.SetExplorer(realm.People[0], isChangeLocation: false, realm.People[1]);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(20);
        Realm.World.GetSystem<AreaSystem>().GetArea(goals.cursorLocation.x, goals.cursorLocation.y)!.area.data.level = 1000;
        // Over the explorers' goal stands how wild it is there.
        Assert.Contains(Language.LT("Lv.<0>", "1000"), realm.Read());
        realm.People[0].human.job.dispatchExtraCost = 9;
        int pep = Realm.State.GetStamina();
        // What it costs to send explorers is red only while there's too little pep.
        Assert.Empty(realm.ReadRed());
        Realm.State.SubStamina(pep);
        Assert.NotEmpty(realm.ReadRed());
        Realm.State.AddStamina(pep);
        realm.Press(Canvas.KEY_SELECT);
        // Those for whom a place is far too wild stay at home while the others go.
        Assert.Equal([true, false], realm.People.Select(e => e.human.Check(HumanComponent.FLAG_DISPATCH)));
        // The player hears for whom the place is too wild.
        Assert.True(Realm.Tells(Language.LT("Too wild for <0>.", realm.People[1].human.name)));
    }

    [Fact]
    public void While_nobody_is_out_nobody_can_be_called_home()
    {
        using var realm = new Realm(3);
        foreach (Entity wounded in realm.People.Where(e => !e.human.job.isKing).Skip(1)) Param.SetValue(wounded, Param.HP, 1, force: true);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        Assert.True(string.IsNullOrEmpty(Canvas.GetInstance().GetSoftLabelL()));
        realm.People[^1].human.FlagOn(HumanComponent.FLAG_DISPATCH);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        // Once somebody is out, a button calls all home.
        Assert.Equal(SoftLabels.Names[AppData.SOFT_ALL_RETURN], Canvas.GetInstance().GetSoftLabelL());
    }

    [Fact]
    public void Explorers_of_a_place_are_led_on_together()
    {
        using var realm = new Realm(3);
        realm.AwaitView();
        DispatchAreaSelectSystem goals = Realm.World.GetSystem<DispatchAreaSelectSystem>();
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        Lead(null);
        realm.Press(Canvas.KEY_SELECT);
        // Who is sent out together goes to the same place.
        DispatchSystem.Dispatch old = Assert.Single(Places());
        Lead(old);
        (int pep, int cost) = (Realm.State.GetStamina(), realm.People.Sum(goals.GetCost));
        realm.Press(Canvas.KEY_SELECT);
        // To lead explorers on costs pep for each of them.
        Assert.Equal(pep - cost, Realm.State.GetStamina());
        DispatchSystem.Dispatch next = Assert.Single(Places());
        // Those who explore a place go on together, and to another one.
        Assert.NotEqual((old.xi, old.yi), (next.xi, next.yi));
        Assert.Equal(realm.People.OrderBy(e => e.id), next.explorers.OrderBy(e => e.id));

        DispatchSystem.Dispatch[] Places() => [.. Enumerable.Range(0, dispatches.dispatchsCount).Select(i => dispatches.GetDispatch(i)!)];

        void Lead(DispatchSystem.Dispatch? from)
        {
            realm.Live(3);
            realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, dispatch: from));
            realm.Press(Canvas.KEY_SOFT1);
            realm.Run.Step(20);
        }
    }

    /// <summary>Somebody was there until their time was up.</summary>
    private static void Explore(Entity explorer, int xi, int yi)
    {
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], xi, yi);
        Realm.State.PopAllSubForms();
        (explorer.human.dispatchXi, explorer.human.dispatchYi) = (xi, yi);
        explorer.human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
    }

    private static Vector2D<int> FindFog(CellComponent hall) => CellUtil.GetRange(0, 0, Realm.World.map.width, Realm.World.map.height, Direction.DOWN)
        .Where(cell => MapSystem.GetMapChip(Realm.World, cell, building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null)
        .MinBy(cell => CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, cell.x, cell.y))!;

    [Fact]
    public void Explorers_who_have_seen_everything_go_on_elsewhere()
    {
        using var realm = new Realm(1);
        realm.AwaitView();
        Entity explorer = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> edge = FindFog(hall);
        foreach ((int xi, int yi, int next) in new[] { (edge.x, edge.y, GameForm.STATE_MAIN), (hall.xi, hall.yi, GameForm.STATE_DISPATCH) })
        {
            Explore(explorer, xi, yi);
            realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
            realm.Press(Canvas.KEY_USER3);
            // Where fog is left explorers go on there; where all is seen the player chooses a new place.
            Assert.Equal(next, Realm.State.frmGame.state_);
        }
    }

    [Fact]
    public void Only_explorers_with_fog_left_are_paid_for()
    {
        using var realm = new Realm(2);
        realm.AwaitView();
        (Entity busy, Entity done) = (realm.People[0], realm.People[1]);
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> edge = FindFog(hall);
        Explore(busy, edge.x, edge.y);
        Explore(done, hall.xi, hall.yi);
        int pep = Realm.State.GetStamina(), cost = DispatchAreaSelectSystem.GetCost(realm.Town, edge.x, edge.y, busy);
        Param.SetValue(busy, Param.Life, -1, force: true);
        AISystem.ChangeState(busy, HumanComponent.STATE_DOWN, AISystem.DownStep.Lying);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        realm.Press(Canvas.KEY_USER3);
        realm.Agree();
        // Who still has fog around goes on at once, and costs pep.
        Assert.Equal(pep - cost, Realm.State.GetStamina());
        Assert.False(busy.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED));
        // Who lies wounded there doesn't die of it.
        Assert.NotEqual(AISystem.DownStep.EndOfLife, busy.ai.phase);
        // Where somebody has seen everything, the player chooses a new place for them.
        Assert.True(done.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED));
        Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
    }

    /// <summary>A new goal is looked for beside the old one, but not where nothing is left to see.</summary>
    [Fact]
    public void Who_is_led_on_is_led_to_the_fog()
    {
        using var realm = new Realm(1);
        realm.AwaitView();
        World world = Realm.World;
        DispatchAreaSelectSystem goals = world.GetSystem<DispatchAreaSelectSystem>();
        Entity explorer = realm.People[0];
        Vector2D<int> seen = CellUtil.GetRange(0, 0, world.map.width, world.map.height, Direction.DOWN).First(cell =>
            goals.CheckDispatch(cell.x, cell.y, isSurvey: false, showToast: false) && !DispatchSystem.HasFogAround(explorer, cell.x, cell.y));
        Vector2D<int> point = Coordinate.CellLocationToIsometric(seen.x, seen.y, world.map.stepX, world.map.stepZ);
        Realm.State.frmGame.SetCursor(point.x, point.y);
        realm.Run.Step(2);
        goals.SetExplorer(explorer, isChangeLocation: true);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(5);
        Assert.True(DispatchSystem.HasFogAround(explorer, goals.cursorLocation.x, goals.cursorLocation.y));
    }

    [Fact]
    public void Only_who_has_no_tool_in_hand_hears_how_to_reach_the_fog()
    {
        using var realm = new Realm(5);
        realm.AwaitView();
        World world = Realm.World;
        MapComponent map = world.map;
        Vector2D<int> fog = CellUtil.GetRange(0, 0, map.width, map.height, Direction.DOWN).First(cell =>
            world.GetSystem<AreaSystem>().GetArea(cell.x, cell.y) is { isDestroyed: false }
            && MapSystem.GetMapChip(map, cell.x, cell.y, building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null);
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));
        realm.Press(Canvas.KEY_SOFT1);
        // A button of the list sends all who can go: then the player chooses where to.
        Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
        // Whoever is choosing where to send explorers isn't told how to reach the fog.
        Assert.False(Hears());
        // Whoever chooses a goal sees which districts are still in the fog.
        const int beside = 6;
        Vector2D<int> middle = Coordinate.CellLocationToIsometric(fog.x / map.areaWidth * map.areaWidth + map.areaWidth / 2 + beside,
            fog.y / map.areaHeight * map.areaHeight + map.areaHeight / 2 + beside, map.stepX, map.stepZ);
        Realm.State.frmGame.SetCursor(middle.x, middle.y);
        realm.Run.Step(3);
        Assert.Contains(realm.Read(), text => text.EndsWith(Language.LT("未開拓地")));

        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        realm.Run.Step(2);
        Assert.True(Hears());

        bool Hears()
        {
            world.Send(EventType.CameraTouchClick, Coordinate.CellLocationToIsometric(fog.x, fog.y, map.stepX, map.stepZ));
            return world.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeAssistComment) != null;
        }
    }

    /// <summary>Though the list is ordered by how often somebody was out, a second click hits the next one.</summary>
    [Fact]
    public void Who_sends_several_people_finds_the_same_list_and_the_same_goal()
    {
        using var realm = new Realm(5);
        DispatchAreaSelectSystem goals = Realm.World.GetSystem<DispatchAreaSelectSystem>();
        Realm.State.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1] = SubForm.ResidentSortCondition.Dispatch.Id;
        SubForm list = Open();
        Entity[] order = [.. Rows(list)];
        Entity first = order[3], second = order[4];
        Choose(list, first);
        (int x, int y) = (goals.cursorLocation.x, goals.cursorLocation.y);
        Vector2D<int> goal = Enumerable.Range(8, 30).SelectMany(far => CellUtil.GetRect(x - far, y - far, 2 * far + 1, 2 * far + 1))
            .First(cell => goals.CheckDispatch(cell.x, cell.y, isSurvey: false, showToast: false));
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        Realm.World.GetSystem<DispatchSystem>().Send([first], goal.x, goal.y);
        realm.Live(10);
        realm.AwaitView();

        list = Open();
        // After somebody was sent out, the list of explorers keeps its order for a while, so that a second click hits the next person.
        Assert.Equal(order, Rows(list));
        Choose(list, second);
        // The next explorer is offered the same goal. At the edge of the map the view holds the cursor back a little.
        Assert.InRange(CellUtil.MeasureManhattanDistance(goal.x, goal.y, goals.cursorLocation.x, goals.cursorLocation.y), 0, 2);
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        realm.Live(1300);
        // After a while the list of explorers is sorted anew: here whoever was sent out most often comes first.
        Assert.Same(first, Rows(Open())[0]);

        SubForm Open() => realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true));

        void Choose(SubForm from, Entity human)
        {
            from.select_ = Rows(from).IndexOf(human);
            realm.Press(Canvas.KEY_SELECT);
            // A press on somebody in the list sends them out: then the player chooses where to.
            Assert.Equal(GameForm.STATE_DISPATCH, Realm.State.frmGame.state_);
        }
    }

    [Fact]
    public void An_automatic_party_takes_the_strongest()
    {
        using var realm = new Realm(5);
        var party = new List<Entity>();
        SubForm list = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_PVP_SELECT, members: party));
        // A party for the arena is filled up by one button, beginning with the strongest.
        Assert.Equal(PvPBattleSystem.PvPJoinMax(), ((ResidentList)list).RandomChoiceResident());
        Assert.Equal(Rows(list).Max(SubForm.ResidentEvaluation), SubForm.ResidentEvaluation(party[0]));
        // Another row than the first is a member too: choosing it again takes it out.
        list.select_ = Rows(list).IndexOf(party[0]);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(PvPBattleSystem.PvPJoinMax() - 1, party.Count);
    }

    [Fact]
    public void Nobody_is_added_to_a_full_party()
    {
        using var realm = new Realm(8);
        var party = new List<Entity>();
        Entity boss = Realm.World.CreateEnemyMonster(0, 0, 0, 0, 1, enemybase: null, 1, 5, maxLevel: 50);
        (boss.cell.xi, boss.cell.yi) = (realm.Town.town.townhall.cell.xi - 8, realm.Town.town.townhall.cell.yi);
        var conquest = new model.conquest.BossConquest { id = 1, areaDataId = -1, spBossDataId = -1, bossId = boss.id, state = 1 };
        realm.Open(SubForm.CreateConquestMemberSelect(conquest));
        SubForm list = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, members: party, conquest: conquest));
        List<string> texts = realm.Read();
        // The list says how many more can come along.
        Assert.Contains(Language.LT("あと<0>人", conquest.maxMembersNum), texts);
        // The list says of each what it costs to send them.
        boss.cell.xi -= 30;
        string cost = DispatchAreaSelectSystem.GetCost(realm.Town, conquest.xi, conquest.yi, realm.People[0]).ToString();
        Assert.True(realm.Read().Count(cost.Equals) > 2, "The list doesn't tell what each costs.");
        JobData job = realm.People[0].human.job;
        (int extra, job.dispatchExtraCost) = (job.dispatchExtraCost, 10_000);
        Realm.State.AddStamina(Realm.State.GetMaxStamina());
        list.select_ = ((ResidentList)list).residents_.IndexOf(realm.People[0]);
        // Whom even a full bar of pep is too little to send stays at home, and the player hears why.
        Assert.Equal((true, 0), (Realm.IsAnswered(() => realm.Press(Canvas.KEY_SELECT)), party.Count));
        job.dispatchExtraCost = extra;
        boss.cell.xi += 30;
        // Who chooses one more person for a full party is told that it's full.
        Assert.True(Realm.IsAnswered(() =>
        {
            for (int i = 0; i < realm.People.Count; i++)
            {
                list.select_ = i;
                realm.Press(Canvas.KEY_SELECT);
            }
        }));
        // Nobody is added to a full party, and the list says that no place is left.
        Assert.Equal(conquest.maxMembersNum, party.Count);
        Assert.Contains(Language.LT("あと<0>人", 0), realm.Read());
    }

    [Fact]
    public void An_automatic_party_spares_who_would_fall_at_once()
    {
        using var realm = new Realm(3);
        var party = new List<Entity>();
        var cave = new model.conquest.BossConquest { spBossDataId = 1, maxMembersNum = 2 };
        SubForm list = realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, members: party, conquest: cave));
        Entity[] strongestFirst = [.. Rows(list).Where(e => ((ResidentList)list).CanSelectResident(e, null)).OrderByDescending(SubForm.ResidentEvaluation)];
        // All who are at home and well can be chosen.
        Assert.True(strongestFirst.Length >= 3);
        SetHealth(strongestFirst[0], 10);
        SetHealth(strongestFirst[1], 40);
        ((ResidentList)list).RandomChoiceResident();
        // The automatic choice takes the strongest, but who is badly hurt stays at home.
        Assert.Equal([strongestFirst[2], strongestFirst[1]], party);
        // Who has much more left than the others goes all the same.
        strongestFirst[1].parameter[Param.HP].SetMaxValue(5000);
        SetHealth(strongestFirst[1], 40);
        ((ResidentList)list).RandomChoiceResident();
        Assert.Same(strongestFirst[1], party[0]);
        // Who is badly hurt stays at home also where there's room for all.
        cave.maxMembersNum = 9;
        ((ResidentList)list).RandomChoiceResident();
        Assert.DoesNotContain(strongestFirst[0], party);
        // Where nobody is fit, the player is told.
        foreach (Entity e in Rows(list)) SetHealth(e, 10);
        Assert.Equal((true, 0), (Realm.IsAnswered(() => realm.Press(Canvas.KEY_SOFT1)), party.Count));

        static void SetHealth(Entity e, int rate) => Param.SetValue(e, Param.HP, Param.GetMaxValue(e, Param.HP) * rate / 100, force: true);
    }

    [Fact]
    public void On_a_gamepad_the_first_press_gives_what_somebody_was_chosen_for()
    {
        const int Plaster = 22;
        using var realm = new Realm(1);
        Entity hurt = realm.People[0];
        hurt.skill.ExtendSlot(3, Define.MAX_SKILL_SLOT);
        Param.SetValue(hurt, Param.HP, 1, force: true);
        Realm.State.AddItem(realm.Town, Data.itemData[Plaster], 1);
        var pad = new PadHands(realm.Run);
        pad.Press(PadHands.Down);
        realm.Open(SubForm.CreateResidentProfile(hurt, SubForm.RESIDENT_CTRL_ITEM_SELECT, Plaster));
        realm.Run.Step(30);
        pad.Press(PadHands.A);
        Assert.Equal(Param.GetMaxValue(hurt, Param.HP), Param.GetValue(hurt, Param.HP));
    }

    [Fact]
    public void Who_leaves_for_good_leaves_their_things()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        EquipData weapon = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY));
        SkillData skill = Data.skillData.First(row => row?.type == SkillData.TYPE_MINING);
        human.equip.dataIds[EquipComponent.SLOT_WEAPON] = weapon.id;
        human.skill.SetSkillAt(0, skill.id, human, force: true, changeStock: false);
        (int Weapons, int Skills) before = (weapon.stock, skill.stock);
        realm.Open(new ResidentMenu(human)).select_ = ResidentMenu.RESIDENT_MENU_DISMISS;
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(human.isDestroyed);
        // What somebody wore and knew is in stock again when they have left.
        Assert.Equal((before.Weapons + 1, before.Skills + 1), (weapon.stock, skill.stock));

        // The ruler stays.
        Entity king = RealmSystem.GetKing(Realm.World)!;
        realm.Open(new ResidentMenu(king)).select_ = ResidentMenu.RESIDENT_MENU_DISMISS;
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.False(king.isDestroyed);
    }

    [Fact]
    public void Two_levels_of_the_order_cannot_hold_the_same_rule()
    {
        using var realm = new Realm(0);
        SubForm choice = realm.Open(SubForm.CreateResidentListSortConditionSelect(6, [6, 3, 0]));
        Assert.True(((ResidentSortChoice)choice).CanSelectResidentListSortCondition(6));
        Assert.False(((ResidentSortChoice)choice).CanSelectResidentListSortCondition(3));
        Assert.True(((ResidentSortChoice)choice).CanSelectResidentListSortCondition(0));
        // A light lies on the rule that would be taken.
        int buttons = realm.CountSigns(ResCom.MenuButton, -1);
        choice.scrollList_!.SetCursorIndex(choice.select_ = 3);
        Assert.Equal(buttons - 1, realm.CountSigns(ResCom.MenuButton, -1));
        realm.Press(Canvas.KEY_SELECT);
        // A rule that another level of the list's order has already can't be taken.
        Assert.Same(choice, Realm.Top);
    }

    [Fact]
    public void A_relocator_leaves_the_town_and_comes_back_with_all_they_are()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        (string name, int job) = (human.human.name, human.human.jobId);
        EquipData weapon = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY));
        human.equip.dataIds[EquipComponent.SLOT_WEAPON] = weapon.id;
        int weapons = weapon.stock;
        foreach (int ability in human.parameter.keys) human.parameter[ability].exp += 1;
        Param.SetValue(human, Param.Dexterity, 77, force: true);
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_RELOCATION, amount: 0));
        realm.Press(Canvas.KEY_USER3);
        realm.Agree();
        RelocationSystem shop = Realm.World.GetSystem<RelocationSystem>();
        // Who moves away leaves the town and waits at the moving office.
        Assert.True(human.isDestroyed);
        Assert.Equal(2, TownSystem.CountResidents(Realm.World, realm.Town));
        Entity waiting = Assert.Single(shop.relocators);
        // The moving office tells how many wait there.
        Assert.Contains(realm.Read(), text => text.EndsWith($" 1/{shop.RelocationShopMaxCapacity}"));
        // New curios do those good, too, who wait at the moving office.
        ValuableData curio = Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP });
        int strength = Param.GetValue(waiting, Param.Attack);
        curio.AddStock(1);
        Assert.Equal(strength + curio.GetBonusValue(), Param.GetValue(waiting, Param.Attack));

        string learnt = ListAbilities(waiting);
        realm.Open(SubForm.CreateResidentProfile(waiting, SubForm.RESIDENT_CTRL_DECIDE_RELOCATION, amount: 0, town: realm.Town));
        realm.Press(Canvas.KEY_USER3);
        // Who comes back no longer waits at the moving office.
        Assert.Empty(shop.relocators);
        Entity back = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).Single(e => e.human.name == name);
        // Who comes back has the same job and weapon as before.
        Assert.Equal((job, weapon, weapons), (back.human.jobId, back.equip.weapon, weapon.stock));
        // Who moves to another town keeps all that they have learnt.
        Assert.Contains(" 77/", learnt);
        Assert.Equal(learnt, ListAbilities(back));
        realm.Run.Step(20);

        static string ListAbilities(Entity e) =>
            string.Join(", ", e.parameter.keys.Select(key => $"{key}: {Param.GetValue(e, key)}/{Param.GetMaxValue(e, key)} {e.parameter[key].exp}"));
    }

    [Fact]
    public void The_moving_office_grows_for_glints_nine_times()
    {
        using var realm = new Realm(0);
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        Realm.State.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        (int glints, int room) = (Realm.State.GetCoin(), office.RelocationShopMaxCapacity);
        // The moving office has eight places at first.
        Assert.Equal(8, room);
        realm.Open(SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null)).select_ = room;
        // The moving office tells how many wait there, and how many places it has.
        Assert.Contains(realm.Read(), text => text.EndsWith($" 0/{room}"));
        realm.Press(Canvas.KEY_SELECT);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // Eight more places in the moving office cost 300 glints.
        Assert.Equal((glints - 300, room + 8), (Realm.State.GetCoin(), office.RelocationShopMaxCapacity));
        // The moving office can grow nine times.
        for (int i = 1; i < 9; i++) Assert.True(office.ExpandRelocationShopMaxCapacity());
        // The moving office doesn't grow more than nine times.
        Assert.False(office.ExpandRelocationShopMaxCapacity());
        Realm.State.PopAllSubForms();
        SubForm places = realm.Open(SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null));
        // The list shows all places, also the free ones.
        Assert.Equal(office.RelocationShopMaxCapacity, places.scrollList_!.elementsNum);
    }

    [Fact]
    public void One_button_puts_on_the_best_and_says_when_there_is_nothing_better()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        SubForm menu = realm.Open(SubForm.CreateEquipment(human, realm.People));
        int[] worn = [.. human.equip.dataIds];
        realm.Press(Canvas.KEY_SOFT1);
        Assert.IsType<MessageDialog>(Realm.Top);
        int[] best = [.. human.equip.dataIds];
        Assert.NotEqual(worn, best);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(menu, Realm.Top);
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Equal(Language.LT("There's nothing better to wear."), Realm.Top!.text_);
        // When there's nothing better to wear, the clothes stay as they are.
        Assert.Equal(best, human.equip.dataIds);
        realm.Press(Canvas.KEY_SELECT);
        // What all of somebody's clothes add is told in turn with what they have of their own.
        int defense = SubForm.EQUIP_SLOTS.Sum(slot => human.equip.GetEquipData(slot) is { } piece && !piece.Check(EquipData.FLAG_EMPTY)
            ? EquipData.GetParamValue(human, piece, Param.Defense, piece.level) : 0);
        Assert.True(realm.Run.Await(() => realm.Read().Contains("+" + defense), 60, seconds: 0));
        // An arrow leads to the next person's clothes.
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Contains(realm.People[1].human.name, realm.Read());
        realm.Press(Canvas.KEY_USER1);
        // A button leads from somebody's clothes to their skills.
        Assert.IsType<SkillSlot>(Realm.Top);
    }

    [Fact]
    public void A_skill_is_laid_down_unless_it_is_at_work_and_used_as_often_as_the_player_wants()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        SkillComponent skills = human.skill;
        SkillData mining = Data.skillData.First(row => row is { type: SkillData.TYPE_MINING });
        skills.RemoveAllSkills(human, force: true);
        skills.ExtendSlot(1, Define.MAX_SKILL_SLOT);
        skills.SetSkillAt(1, mining.id, human, force: true, changeStock: false);
        int stock = mining.stock, often = skills.GetInvocationLevelAt(1);
        SubForm menu = realm.Open(SubForm.CreateSkillSlot(human, realm.People));
        menu.select_ = 1;
        menu.scrollList_!.SetCursorIndex(1);
        realm.Press(Canvas.KEY_USER2);
        // One button has a skill used more or less often, and another one takes that back.
        Assert.NotEqual(often, skills.GetInvocationLevelAt(1));
        realm.Press(Canvas.KEY_USER1);
        Assert.Equal(often, skills.GetInvocationLevelAt(1));
        realm.Press(Canvas.KEY_SOFT1);
        // A button takes a skill away from a resident, and it's back in the box.
        Assert.Equal((null, stock + 1), (skills.GetSkillAt(1), mining.stock));
        skills.SetSkillAt(1, mining.id, human, force: true, changeStock: true);
        human.ai.state = HumanComponent.STATE_MINING;
        realm.Press(Canvas.KEY_SOFT1);
        // Who works with a skill keeps it.
        Assert.Equal(mining, skills.GetSkillAt(1));
        // Who wants to take away a skill that is at work hears that it stays.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top!.type_);
        realm.Listen();
        human.ai.state = HumanComponent.STATE_WANDER;
        Assert.Same(menu, Realm.Top);
        realm.Press(Canvas.KEY_SOFT1);
        // Once somebody no longer works with a skill, it can be taken away.
        Assert.Null(skills.GetSkillAt(1));
    }

    [Fact]
    public void A_last_life_can_be_followed_by_new_ones()
    {
        using var realm = new Realm(2);
        (Entity fallen, Entity priest) = (realm.People[0], realm.People[1]);
        world.LandTests.BuildHouse(realm, priest, Data.houseData.First(row => row?.category == HouseData.CATEGORY_CHURCH).id);
        Param.SetValue(fallen, Param.Life, 0, force: true);
        MonsterData victor = Data.monsterData.First(row => row is { type: MonsterData.TYPE_MONSTER });
        fallen.ai.bi[BKI.FELLED_BY] = victor.id;
        CellComponent hall = realm.Town.town.townhall.cell;
        (fallen.cell.xi, fallen.cell.yi) = (hall.xi, hall.yi);
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Open(SubForm.CreateEndOfLife(fallen));
        List<string> story = [];
        for (int i = 0; i < 20 && Realm.Top is EndOfLife; i++)
        {
            realm.Run.Step(30);
            story.AddRange(realm.Read());
            realm.Press(Canvas.KEY_SELECT);
        }
        // The story tells who felled somebody, and where.
        Assert.Contains(Language.LT("Beaten by <0>", victor.name), story);
        Assert.Contains(Language.LT("in <0>", realm.Town.town.shownName), story);
        // Where there's a priest, the player can pray for new lives at the end of the story.
        SubForm prayer = Assert.IsType<Revival>(Realm.Top);
        realm.Press(Canvas.KEY_USER1);
        realm.Agree();
        // A prayer brings new lives.
        Assert.Equal(Define.REVIVAL_ADD_VAULE, Param.GetValue(fallen, Param.Life));
        realm.Press(Canvas.KEY_SELECT);
        // The prayer can't be skipped.
        Assert.Same(prayer, Realm.Top);
        realm.Run.Step(120);
        realm.Press(Canvas.KEY_SELECT);
        // Who has new lives stays with the others.
        Assert.Equal((null, false), (Realm.Top, fallen.isDestroyed));
    }

    [Fact]
    public void Further_rights_to_call_somebody_come_from_a_draw_or_for_less_from_a_job_exchange()
    {
        using var realm = new Realm(0);
        Assert.IsType<GachaCountSelect>(AskForRights());
        foreach (JobData job in Data.jobData.Where(job => job is { rank: 2, isUnreleased: false }))
            (job.saleCond, job.saleCount) = ([[(int)ext.util.Script.Type.Rank, 1, 1]], 9);
        realm.Build(MapChipData.CATEGORY_JOB);
        Assert.IsType<JobShop>(AskForRights());
        // The simplest jobs that the job exchange sells cost less than a draw, which may bring any.
        Assert.InRange(Data.jobData.Where(job => job is { rank: 2, IsForSale: true }).Max(job => job.GetCoinPrice()),
            1, GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1) - 1);

        SubForm? AskForRights()
        {
            realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
            realm.Run.Step(10);
            realm.Press(Canvas.KEY_USER4);
            return Realm.Top;
        }
    }

    [Fact]
    public void A_town_calls_those_who_wait_elsewhere_or_somebody_new_whose_job_is_known()
    {
        using var realm = new Realm(2);
        Entity mover = realm.People[0];
        string name = mover.human.name;
        Realm.World.GetSystem<RelocationSystem>().AddRelocator(AISystem.TakeOut(mover, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        int count = TownSystem.CountResidents(Realm.World, realm.Town);
        var choice = (NewResidentSelect)realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(10);
        // While somebody waits at the moving office, the player is asked where to look for people.
        Assert.IsType<FindingWay>(Realm.Top);
        // While nobody has grown up in the day-care centre, nobody can be called from there.
        realm.Press(Canvas.KEY_USER3);
        Assert.IsType<FindingWay>(Realm.Top);
        realm.Press(Canvas.KEY_USER1);
        // The first of the ways to find people leads to the page of newcomers.
        Assert.Same(choice, Realm.Top);

        // Nobody comes whose job nobody has heard of, or for whose job no right is left.
        JobData known = Data.jobData.First(job => job is { isRecruitable: true, isFound: true }),
            unknown = Data.jobData.First(job => job is { isRecruitable: true, isFound: false });
        known.SubRecruitChance(known.recruitChancesNum);
        unknown.AddRecruitChance(1);
        foreach (JobData job in (JobData[])[known, unknown])
        {
            choice.select_ = choice.candidates_.FindIndex(e => e.human.job == job) / 2;
            choice.scrollList_!.SetCursorIndex(choice.select_);
            realm.Press(Canvas.KEY_USER3);
            Assert.Equal(SubForm.TYPE_TALK, Realm.Top!.type_);
            realm.Listen();
        }
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_USER2);
        // Who waits at the moving office can be called from where a town looks for people.
        Assert.IsType<RelocationShop>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Contains(name, realm.Read());
        realm.Press(Canvas.KEY_USER3);
        // Who was called from the moving office lives in this town now, and that's told.
        Assert.Equal(count + 1, TownSystem.CountResidents(Realm.World, realm.Town));
        Assert.Contains(TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false), e => e.human.name == name);
        Assert.Contains(Language.LT("<0>に<br>引越ししてきました", realm.Town.town.shownName).Split("<br>")[^1], realm.Read());
    }

    [Fact]
    public void A_free_place_of_the_moving_office_is_for_somebody_who_may_lose_their_house()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        world.LandTests.BuildHouse(realm, human);
        for (int answer = 0; answer < 2; answer++)
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null));
            realm.Press(Canvas.KEY_SELECT);
            realm.Choose(Rows(Realm.Top!).IndexOf(human));
            realm.Press(Canvas.KEY_USER3);
            // Who moves away loses their house: the game asks first.
            Assert.IsType<MessageDialog>(Realm.Top).select_ = answer;
            realm.Press(Canvas.KEY_SELECT);
            // People move away only when the player says yes.
            Assert.Equal(answer, office.relocatorsCount);
        }
        // Who waits at the moving office is shown, and stays there.
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null));
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<ResidentProfile>(Realm.Top);
        realm.Press(Canvas.KEY_USER3);
        Assert.Equal((typeof(RelocationShop), 1), (Realm.Top?.GetType(), office.relocatorsCount));
    }

    [Fact]
    public void Nobody_is_dismissed_from_their_work_or_shown_a_home_they_havent_got()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        SubForm menu = realm.Open(new ResidentMenu(human));
        Assert.Equal((true, menu), (Realm.IsAnswered(() => realm.Choose(ResidentMenu.RESIDENT_MENU_HOME)), Realm.Top));
        human.human.FlagOn(HumanComponent.FLAG_DATE);
        realm.Choose(ResidentMenu.RESIDENT_MENU_DISMISS);
        // Who is busy can't be dismissed, and hears what has to end first.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top!.type_);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Contains("On a date.", realm.Read());
        realm.Listen();
        // The menu of somebody who is busy still leads the view to them.
        realm.Choose(ResidentMenu.RESIDENT_MENU_TRACE);
        Assert.IsType<CameraMove>(Realm.Top);
        // Who couldn't be dismissed is still there.
        Assert.False(human.isDestroyed);
        human.human.FlagOff(HumanComponent.FLAG_DATE);
        TownSystem.AttachStaff(realm.Build("Thinking Shed"), human, 0);
        // Whoever has a place at a building is busy there, also without a study.
        Assert.Equal("Thinking Shed", Occupation.NameWork(human));
    }

    [Fact]
    public void The_card_turns_to_what_the_next_level_takes_and_to_whom_somebody_likes()
    {
        using var realm = new Realm(3);
        Entity human = realm.People[0];
        Param.SetValue(human, Param.Attack, 4321, force: true);
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        // A button turns the card to its other side, and back.
        Assert.Contains("4321", realm.Read());
        realm.Press(Canvas.KEY_SOFT1);
        Assert.DoesNotContain("4321", realm.Read());
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Contains("4321", realm.Read());
        // The side of the card that tells of friends is there once people have talked.
        Realm.State.SetSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1, true);
        world.LandTests.BuildHouse(realm, human);
        Couple couple = Realm.World.GetSystem<CoupleSystem>().CreateCouple(human, realm.People[1]);
        couple.FriendlyValue = 500;
        Realm.World.GetSystem<CoupleSystem>().AddCouple(couple);
        realm.People[2].human.gender = realm.People[1].human.gender;
        Couple closer = Realm.World.GetSystem<CoupleSystem>().CreateCouple(human, realm.People[2]);
        closer.FriendlyValue = 730;
        Realm.World.GetSystem<CoupleSystem>().AddCouple(closer);
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_SOFT1);
        // Who is closest stands on top, each with how close that is.
        string[] friends = [realm.People[2].human.name, realm.People[1].human.name, "73", "50"];
        Assert.Equal(friends.Order(), realm.Read().Where(friends.Contains).Order());
        // The closest friend comes first.
        Assert.Equal(friends[..2], realm.Read().Where(friends[..2].Contains));
        LandPlaceSystem.AddLodger(human.resident.land, realm.People[1]);
        realm.Press(Canvas.KEY_RIGHT);
        // A lodger's card says that only the owner of the house gets closer to others.
        Assert.Contains(Language.LT("家主のみ親密度があがります"), realm.Read());

        // What can be done on a card depends on what it was opened for.
        foreach ((int purpose, string[] buttons) in ((int, string[])[])[(SubForm.RESIDENT_CTRL_NORMAL, ["仲間ﾒﾆｭｰ", "育成", "装備"]),
            (SubForm.RESIDENT_CTRL_MASTER, ["師匠にする"]), (SubForm.RESIDENT_CTRL_INHERIT, ["お別れ", "受け継ぐ"]),
            (SubForm.RESIDENT_CTRL_RELOCATION, ["戻る", "決定"]),
            (SubForm.RESIDENT_CTRL_DECIDE_RELOCATION, ["戻る", "決定"]), (SubForm.RESIDENT_CTRL_FRIEND_DECIDE, ["決定"])])
        {
            List<string> card = ListTests.Show(realm, SubForm.CreateResidentProfile(human, purpose, residents: realm.People));
            Assert.All(buttons, button => Assert.Contains(Language.LT(button), card));
        }
    }

    [Fact]
    public void Who_says_farewell_to_somebody_hears_that_their_house_goes_too()
    {
        using var realm = new Realm(1);
        string house = Language.LT("<co=d94646>The house comes down.</co>");
        Assert.DoesNotContain(house, Ask());
        world.LandTests.BuildHouse(realm, realm.People[0]);
        Func<(int Gear, int Skills)> count = residents.Life.Provide(realm.People[0]);
        (int gear, int skills) = count();
        Assert.Contains(house, Ask());
        realm.Agree();
        // What somebody wore and knew stays in the realm when they leave.
        Assert.Equal((gear + 1, skills + 1), count());

        string Ask()
        {
            Realm.State.PopAllSubForms();
            realm.Open(new ResidentMenu(realm.People[0]));
            realm.Choose(ResidentMenu.RESIDENT_MENU_DISMISS);
            return Assert.IsType<MessageDialog>(Realm.Top).text_;
        }
    }

    [Fact]
    public void Behind_the_last_person_comes_the_first()
    {
        using var realm = new Realm(3);
        List<Entity> people = realm.People;
        foreach (SubForm menu in (SubForm[])[SubForm.CreateResidentProfile(people[1], SubForm.RESIDENT_CTRL_NORMAL, residents: people),
            SubForm.CreateEquipment(people[1], people), SubForm.CreateSkillSlot(people[1], people)])
        {
            realm.Open(menu);
            foreach ((int key, int person) in ((int, int)[])[(Canvas.KEY_RIGHT, 2), (Canvas.KEY_RIGHT, 0), (Canvas.KEY_LEFT, 2)])
            {
                realm.Press(key);
                // The arrows of somebody's page lead to the next person, and from the last one on to the first.
                Assert.Contains(realm.Read(), text => text.Contains(people[person].human.name));
            }
            Realm.State.PopAllSubForms();
        }
    }

    /// <summary>So it is in all menus that leaf through people.</summary>
    [Fact]
    public void A_button_leaves_only_the_fighters()
    {
        using var realm = new Realm();
        Entity[] fighters = [.. realm.People.Where(e => e.human.job.category == JobData.CATEGORY_FIGHTER)];
        Entity peaceful = realm.People.First(e => !fighters.Contains(e));
        realm.Open(SubForm.CreateEquipment(peaceful, realm.People));
        // At first the arrows of the gear menu lead through all residents, not only the fighters.
        Assert.Contains(realm.Read(), text => text.Contains($"/{realm.People.Count}"));
        // A button leaves only the fighters: then the arrows lead through them alone.
        Assert.True(Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_GROW_SUB_MENU_BUTTON | 4)));
        Assert.Contains(realm.Read(), text => text.Contains($"/{fighters.Length}"));
        // Who doesn't fight is no longer shown.
        Assert.DoesNotContain(peaceful.human.name, realm.Read());
    }

    [Fact]
    public void Residents_and_newcomers_get_other_names()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        realm.Open(new ResidentMenu(human));
        realm.Choose(ResidentMenu.RESIDENT_MENU_RENAME);
        realm.Write("Bodo");
        // A resident goes by the name that the player has written.
        Assert.StartsWith("Bodo", human.human.name);
        Realm.State.PopAllSubForms();

        human.human.job.Find(false);
        human.human.job.AddRecruitChance(1);
        Entity newcomer = Realm.World.CreateHuman(0, 0, 0, 1, human.human.jobId, 0, townEntity: realm.Town, isDraft: true);
        realm.Open(SubForm.CreateNewResident(newcomer, realm.Town, SubForm.NEW_RESIDENT_MODE_NORMAL));
        realm.Press(Canvas.KEY_USER1);
        realm.Write("Anni");
        // Behind the name the select key leads on.
        var keys = new KeyHands(realm.Run);
        for (int i = 0; i < 6 && Realm.Top is NewResident; i++) keys.Press(KeyCode.Return);
        // A newcomer moves in with the name that the player has written.
        Assert.Contains(TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false), e => e.human.name.StartsWith("Anni"));
    }

    [Fact]
    public void Training_leads_to_clothes_skills_and_the_list_and_on_to_the_next_one()
    {
        using var realm = new Realm(2);
        SubForm menu = realm.Open(SubForm.CreateResidentGrow(realm.People[0], realm.People, cacheTry: false));
        var mouse = Hands.Make("mouse", realm.Run);
        foreach ((int button, Type leadsTo) in ((int, Type)[])[(0, typeof(ResidentList)), (1, typeof(Equipment)), (2, typeof(SkillSlot))])
        {
            // Buttons lead from the training to the list, to clothes and to skills.
            Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_GROW_SUB_MENU_BUTTON | button)));
            Assert.IsType(leadsTo, Realm.Top);
            Realm.Top!.Pop();
            realm.Run.Step(3);
            // The way back leads to the training.
            Assert.Same(menu, Realm.Top);
        }
        // The star is given to whom the training shows.
        realm.Press(Canvas.KEY_USER4);
        realm.Press(Canvas.KEY_USER1);
        realm.Press(Canvas.KEY_USER4);
        Assert.All(realm.People, person => Assert.True(person.human.isFavorite));
    }
}
