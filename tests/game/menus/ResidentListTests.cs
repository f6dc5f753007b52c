using BossConquest = model.conquest.BossConquest;
using Conquest = model.conquest.Conquest;

namespace tests.menus;

/// <summary>Each menu that needs somebody asks this list, and goes on with whom the player presses.</summary>
public class ResidentListTests
{
    private static ResidentList Open(Realm realm, int purpose, List<Entity>? party = null, Conquest? conquest = null, int dataId = 0) =>
        (ResidentList)realm.Open(SubForm.CreateResidentList(purpose, members: party, conquest: conquest, townSwitch: true, dataId: dataId));

    private static void Pick(Realm realm, Entity human) => realm.Choose(((ResidentList)Realm.Top!).residents_.IndexOf(human));

    [Fact]
    public void A_press_on_somebody_shows_them_and_their_buttons_lead_on()
    {
        using var realm = new Realm(3);
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_NORMAL);
        Entity second = list.residents_[1];
        Pick(realm, second);
        var card = Assert.IsType<ResidentProfile>(Realm.Top);
        Assert.Contains(second.human.name, realm.Read());
        // The card says which one of the list it is.
        Assert.Contains($"{Language.LT("プロフィール")} 2/{list.residents_.Count}", realm.Read());
        // Arrows lead from card to card, in the list's own order.
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Contains(list.residents_[2].human.name, realm.Read());
        foreach ((int key, Type menu) in ((int, Type)[])[(Canvas.KEY_USER1, typeof(ResidentMenu)), (Canvas.KEY_USER2, typeof(ResidentGrow)),
            (Canvas.KEY_USER3, typeof(Equipment))])
        {
            realm.Press(key);
            // Buttons lead from somebody's card to what can be done with them, to their training, and to their clothes.
            Assert.IsType(menu, Realm.Top);
            Realm.Top!.Pop();
            realm.Run.Step(3);
        }
        // The way back leads to the card, and then to the list.
        Assert.Same(card, Realm.Top);
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Same(list, Realm.Top);
    }

    [Fact]
    public void Signs_in_the_list_tell_men_from_women_and_who_has_a_home_a_shop_or_a_family()
    {
        const string genders = "gender-sign-sheet.png", homes = "resident-badges-sheet.png", rings = "married-mark-sheet.png",
            children = "child-mark-sheet.png";
        using var realm = new Realm(4);
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_NORMAL);
        float[] signs = realm.ReadSigns(genders);
        // Men have one sign, and women another.
        Assert.Equal(list.residents_.Take(signs.Length).Select(e => e.human.gender == JobData.Man), signs.Select(sign => sign == signs.Min()));
        Assert.Contains(signs, sign => sign > signs.Min());
        // Who has no home, isn't married and wasn't born here has no sign for it.
        Assert.Equal([0, 0, 0], new[] { homes, rings, children }.Select(file => realm.ReadSigns(file).Length));
        Realm.State.PopAllSubForms();

        world.LandTests.BuildHouse(realm, realm.People[0]);
        world.LandTests.BuildHouse(realm, realm.People[1], "Weapon Shop");
        realm.People[1].ai.bi[BKI.FAMILY_GENERATION] = 2;
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        model.resident.Couple couple = couples.CreateCouple(realm.People[2], realm.People[3]);
        couple.FriendlyValue = 1000;
        MarriageSystem.Marry(couple);
        Open(realm, SubForm.RESIDENT_LIST_MODE_NORMAL);
        // Who has a home, is married or was born here has a sign for it.
        Assert.Equal([2, 2, 1], new[] { homes, rings, children }.Select(file => realm.ReadSigns(file).Length));
        // A shop has another sign than a home.
        Assert.Equal(2, realm.ReadSigns(homes).Distinct().Count());
    }

    [Fact]
    public void The_player_sets_the_order_and_can_take_it_back()
    {
        using var realm = new Realm(5);
        Entity dear = realm.People[2];
        dear.human.flag |= HumanComponent.FLAG_FAVORITE;
        Param.SetValue(realm.People[3], Param.Attack, 5000, force: true);
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_NORMAL);
        Order(0, SubForm.ResidentSortCondition.Favorite);
        // Ordered by favourites, who has a star comes first.
        Assert.Same(dear, list.residents_[0]);
        // The second rule counts among those who are alike by the first.
        Order(1, SubForm.ResidentSortCondition.Attack);
        Assert.Equal([dear, realm.People[3]], list.residents_.Take(2));
        // Arrows turn a rule round.
        realm.Press(Canvas.KEY_SOFT1);
        Realm.Top!.select_ = 1;
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_USER1);
        Assert.Equal((dear, realm.People[3]), (list.residents_[0], list.residents_[^1]));
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_LEFT);
        realm.Press(Canvas.KEY_USER1);
        Assert.Same(dear, list.residents_[^1]);

        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_USER1);
        // Without any rules people stand in the order in which they came.
        Assert.Equal(list.residents_.OrderBy(e => e.id), list.residents_);
        // Who gives up the order also has no rule turned round any more.
        Order(0, SubForm.ResidentSortCondition.Favorite);
        Assert.Same(dear, list.residents_[0]);

        void Order(int level, SubForm.ResidentSortCondition rule)
        {
            // A button of the list leads to its order, and another one puts it to use.
            realm.Press(Canvas.KEY_SOFT1);
            Assert.IsType<ResidentSortConfig>(Realm.Top).select_ = level;
            realm.Press(Canvas.KEY_SELECT);
            realm.Choose(rule.Id);
            Assert.IsType<ResidentSortConfig>(Realm.Top);
            realm.Press(Canvas.KEY_USER1);
            Assert.Same(list, Realm.Top);
        }
    }

    /// <summary>Who doesn't need it isn't offered it.</summary>
    [Fact]
    public void An_item_is_for_those_who_need_it_and_helps_whom_the_player_chooses()
    {
        using var realm = new Realm(2);
        (Entity hurt, Entity well) = (realm.People[0], realm.People[1]);
        (int Type, int Param)[] cures =
            [(ItemData.BONUS_TYPE_RCV_HP, Param.HP), (ItemData.BONUS_TYPE_RCV_MP, Param.MP), (ItemData.BONUS_TYPE_RCV_STAMINA, Param.Energy)];
        ItemData cure = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_RECOVERY, bonusType: ItemData.BONUS_TYPE_RCV_HP });
        foreach ((int type, int param) in cures)
        {
            cure.bonusType = type;
            Param.SetValue(well, param, Param.GetMaxValue(well, param), force: true);
            Param.SetValue(hurt, param, 1, force: true);
            cure.AddStock(1);
            Realm.State.AddItem(realm.Town, cure, 1);
            ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_ITEM_USE, dataId: cure.id);
            // Who is well needs no cure.
            Assert.Equal((true, false), (list.CanSelectResident(hurt, null), list.CanSelectResident(well, null)));
            // Whoever wants to cure somebody who is well gets a message, and the list of people stays open.
            Assert.Equal((true, list), (Realm.IsAnswered(() => Pick(realm, well)), Realm.Top));
            Pick(realm, hurt);
            realm.Press(Canvas.KEY_USER4);
            // Whoever needed the cure is better now.
            Assert.True(Param.GetValue(hurt, param) > 1);
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
        }
        // Lives are for those who can lose them, slippers for those who are out, and a book for those who can have more skills.
        ItemData life = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_LIFE_UP, bonusType: ItemData.BONUS_TYPE_LIFE_UP });
        ItemData whistle = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_GO_TOWN });
        ItemData book = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_SKILL });
        Param.SetValue(hurt, Param.Life, 1, force: true);
        Param.SetValue(well, Param.Life, -1, force: true);
        hurt.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        well.skill.ExtendSlot(Define.MAX_SKILL_SLOT - well.skill.maxSlotNum, Define.MAX_SKILL_SLOT);
        foreach (ItemData item in (ItemData[])[life, whistle, book])
        {
            ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_ITEM_USE, dataId: item.id);
            Assert.Equal((true, false), (list.CanSelectResident(hurt, null), list.CanSelectResident(well, null)));
        }
    }

    [Fact]
    public void Gear_from_the_box_goes_to_whom_the_player_chooses()
    {
        using var realm = new Realm(3);
        Entity human = realm.People[1];
        EquipData piece = Realm.FindGearFor(human);
        piece.AddStock(1);
        int stock = piece.stock;
        piece.GetParam(Param.Attack)![0] = 40;
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_EQUIP, dataId: piece.id);
        List<string> promises = realm.Read();
        // When gear is handed out, the list shows in green whom the piece would make stronger.
        Assert.Contains(realm.ReadWhere(drawn => drawn.Color is { X: < 0.7f, Y: > 0.9f }), text => text.Contains('→'));
        Pick(realm, human);
        // The list says how strong each would be with the chosen piece.
        Assert.Contains(promises, text => text.EndsWith($"→ {Param.GetValue(human, Param.Attack)}"));
        // The chosen piece leaves the box, and the resident wears it.
        Assert.Equal((stock - 1, true), (piece.stock, human.equip.dataIds.Contains(piece.id)));
        Assert.IsType<MessageBox>(Realm.Top);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateResidentProfile(human, SubForm.RESIDENT_CTRL_NORMAL, residents: realm.People));
        string icons = Realm.State.resCom.GetImage(piece.iconSheet!.Value)!.GetName()!;
        // The card shows what somebody wears.
        Assert.Contains(realm.ReadFigures(), drawn => drawn.IsSolid && drawn.Name == icons && drawn.Cell == (16 * piece.iconU, 16 * piece.iconV));
        // Who wears the chosen piece already can't be given it again.
        Assert.False(list.CanSelectResident(human, null));
        EquipData dress = Data.equipData.First(row => row?.Check(EquipData.FLAG_FOR_WOMEN) == true);
        list = Open(realm, SubForm.RESIDENT_LIST_MODE_EQUIP, dataId: dress.id);
        // Men can't wear what is made for women.
        Assert.Equal(Language.LT("女性用"), list.GetHindrance(realm.People.First(e => e.human.gender == JobData.Man)));
    }

    [Fact]
    public void A_party_holds_no_more_than_may_go_and_than_the_pep_is_enough_for()
    {
        using var realm = new Realm(4);
        Entity landlord = Realm.World.CreateEnemyMonster(0, 0, 0, 0, 1, enemybase: null, 1, 5, maxLevel: 50);
        (landlord.cell.xi, landlord.cell.yi) = (realm.Town.town.townhall.cell.xi - 16, realm.Town.town.townhall.cell.yi);
        var boss = new BossConquest { areaDataId = -1, spBossDataId = -1, maxMembersNum = 2, bossId = landlord.id };
        List<Entity> party = [];
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, party, boss);
        Entity[] fighters = [.. list.residents_.Where(e => list.CanSelectResident(e, null))];
        foreach (Entity fighter in fighters.Take(3)) Pick(realm, fighter);
        Assert.Equal(fighters.Take(2), party);
        // Each member of the party has a tick.
        Assert.Equal(2, realm.CountSigns(ResCom.TickCross));
        Pick(realm, fighters[0]);
        // Another press takes somebody out of the party, and one more can join.
        Assert.Equal(fighters.Skip(1).Take(1), party);
        Assert.Contains(Language.LT("あと<0>人", 1), realm.Read());

        // Without pep nobody joins, and the way to more of it is offered.
        Realm.State.SubStamina(Realm.State.GetStamina());
        Pick(realm, fighters[0]);
        Assert.Equal(fighters.Skip(1).Take(1), party);
        Assert.IsType<MessageDialog>(Realm.Top).Pop();
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SOFT1);
        // The button that chooses a party by itself takes nobody without pep.
        Assert.Empty(party);
        Realm.State.AddStamina(1000);
        realm.Press(Canvas.KEY_SOFT1);
        // With enough pep the button that chooses a party by itself fills it.
        Assert.Equal(2, party.Count);

        // Without pep a party for the arena can be chosen all the same, but only so many can join.
        Realm.State.SubStamina(Realm.State.GetStamina());
        party = [];
        list = Open(realm, SubForm.RESIDENT_LIST_MODE_PVP_SELECT, party);
        bool isAnswered = Realm.IsAnswered(() => list.residents_.ForEach(fighter => Pick(realm, fighter)));
        Assert.Equal(list.residents_.Take(PvPBattleSystem.PvPJoinMax()), party);
        // Who calls too many to the arena hears so.
        Assert.Equal(list.residents_.Count > party.Count, isAnswered);
        // The way back leads out of the list.
        realm.Press(Canvas.KEY_SOFT2);
        Assert.NotSame(list, Realm.Top);
    }

    [Fact]
    public void Nobody_explores_their_own_town()
    {
        using var realm = new Realm(3);
        realm.AwaitView();
        Entity explorer = Open(realm, SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT).residents_[0];
        Pick(realm, explorer);
        world.DecorationTests.Aim(realm, realm.Town.town.xi + 5, realm.Town.town.yi + 5);
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SELECT);
        // Nobody goes exploring in their own town.
        Assert.False(explorer.human.Check(HumanComponent.FLAG_DISPATCH));
        realm.Run.Step(GameRun.Look);
        realm.Press(Canvas.KEY_SELECT);
        // The press that sends nobody leads the cursor to a place outside the town, and the next one sends the explorer there.
        Assert.True(explorer.human.Check(HumanComponent.FLAG_DISPATCH));
    }

    [Fact]
    public void Who_explores_is_called_home_or_sent_elsewhere_alone_or_with_all()
    {
        using var realm = new Realm(3);
        realm.AwaitView();
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        Entity[] explorers = [.. realm.People.Where(e => !e.human.job.isKing)];
        CellComponent hall = realm.Town.town.townhall.cell;
        dispatches.Send(explorers, hall.xi - 30, hall.yi);
        Realm.State.PopAllSubForms();

        Ask(explorers[0]).select_ = DispatchSystem.ComeHome;
        realm.Press(Canvas.KEY_SELECT);
        // Only who is called home comes home.
        Assert.Equal(explorers.Select(e => e != explorers[0]), explorers.Select(IsOut));
        // A message names the explorer who is on the way home.
        Assert.True(Realm.Tells(Language.LT("<0>さんが帰還します。", explorers[0].human.name)));

        Ask(explorers[1]).select_ = DispatchSystem.ChangePlace;
        realm.Press(Canvas.KEY_SELECT);
        // Who is sent elsewhere stays out while the player chooses where to.
        Assert.Equal((GameForm.STATE_DISPATCH, true), (Realm.State.frmGame.state_, IsOut(explorers[1])));
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);

        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT);
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_SELECT);
        // Without a yes nobody is called home.
        Assert.Contains(explorers, IsOut);
        realm.Press(Canvas.KEY_SOFT1);
        realm.Agree();
        // With a yes all come home, and the list stays open.
        Assert.DoesNotContain(explorers, IsOut);
        Assert.Same(list, Realm.Top);

        SubForm Ask(Entity explorer)
        {
            Open(realm, SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT);
            Pick(realm, explorer);
            // A press on an explorer asks whether to call them home or send them elsewhere.
            return Assert.IsType<MessageDialog>(Realm.Top);
        }

        static bool IsOut(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH);
    }

    [Fact]
    public void All_who_have_finished_exploring_go_on_together_for_pep()
    {
        using var realm = new Realm(2);
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.GetSystem<DispatchSystem>().Send([.. realm.People], hall.xi - 30, hall.yi);
        Realm.State.PopAllSubForms();
        foreach (Entity explorer in realm.People) explorer.human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        int cost = realm.People.Sum(e => DispatchAreaSelectSystem.GetCost(realm.Town, e.human.dispatchXi, e.human.dispatchYi, e));
        int pep = Realm.State.GetStamina();
        Open(realm, SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT);
        realm.Press(Canvas.KEY_USER3);
        realm.Press(Canvas.KEY_SELECT);
        // Without a yes nobody pays for explorers to go on.
        Assert.Equal(pep, Realm.State.GetStamina());
        realm.Press(Canvas.KEY_USER3);
        realm.Agree();
        // With a yes all explorers go on, and each costs pep.
        Assert.True(cost > 0);
        Assert.Equal(pep - cost, Realm.State.GetStamina());
        Assert.DoesNotContain(realm.People, e => e.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED));
    }

    /// <summary>From the list of masters, where a free place leads to those who could become one.</summary>
    [Fact]
    public void A_master_is_made_of_the_skilled_and_teaches_whom_the_player_chooses()
    {
        using var realm = new Realm(2);
        (Entity veteran, Entity pupil) = (realm.People[0], realm.People[1]);
        Realm.RepeatWhile(() => veteran.parameter[Param.Intelligence].level < Define.INHERIT_COND_LEVEL, () => ExpSystem.LevelUp(veteran, Param.Intelligence));
        realm.Open(SubForm.CreateInheritSelect());
        realm.Press(Canvas.KEY_SELECT);
        realm.Listen();
        Pick(realm, pupil);
        realm.Listen();
        // Who hasn't learnt enough can't become a master.
        Assert.IsType<ResidentList>(Realm.Top);
        Pick(realm, veteran);
        realm.Listen();
        // Who has learnt enough can become a master, which is decided on their card.
        Assert.Equal(SubForm.RESIDENT_CTRL_MASTER, Assert.IsType<ResidentProfile>(Realm.Top).profileCtrl_);
        realm.Press(Canvas.KEY_USER1);
        realm.Agree();
        realm.Press(Canvas.KEY_SELECT);
        // With a yes somebody becomes a master.
        Entity master = Assert.Single(Realm.World.GetSystem<InheritSystem>().masterHumans);

        // Whoever has made somebody a master is back at the list of masters.
        Assert.IsType<InheritSelect>(Realm.Top);
        // Each master says how many more can learn.
        Assert.Contains(Language.LT("あと<0>回", Define.MASTER_HUMAN_INHERIT_COUNT), realm.Read());
        master.ai.bi[BKI.INHERIT_COUNT] = 1;
        realm.Press(Canvas.KEY_SELECT);
        // Whoever presses on a master sees their card.
        Assert.Equal(SubForm.RESIDENT_CTRL_INHERIT, Assert.IsType<ResidentProfile>(Realm.Top).profileCtrl_);
        Assert.Contains(master.human.name, realm.Read());
        realm.Press(Canvas.KEY_USER3);
        (int learnt, int level, string name) = (Learnt(), pupil.parameter[Param.Intelligence].level, master.human.name);
        Pick(realm, pupil);
        // The question names both the master and the pupil.
        Assert.All([pupil.human.name, name], who => Assert.Contains(who, Realm.Top!.text_));
        // Nobody teaches before the player agrees.
        Assert.Equal(learnt, Learnt());
        realm.Refuse();
        Assert.Equal((typeof(ResidentList), learnt), (Realm.Top?.GetType(), Learnt()));
        Pick(realm, pupil);
        realm.Agree();
        // Once the player agrees the pupil learns.
        Assert.IsType<InheritProduction>(Realm.Top);
        Assert.True(Learnt() > learnt);
        // It's told what the lesson has brought, and a master says farewell after the last one.
        List<string> told = [];
        for (int i = 0; i < 200 && Realm.Top is InheritProduction; i++)
        {
            told.AddRange(realm.Read());
            realm.Press(Canvas.KEY_SELECT);
        }
        Assert.Contains(told, text => text.StartsWith(Language.LT(Param.Names[Param.Intelligence]))
            && text.EndsWith(Language.LT("<0>UP!", pupil.parameter[Param.Intelligence].level - level)));
        Assert.Contains(told, text => text.Contains(name));
        // Master and pupil talk about the lesson.
        foreach (BalloonFlags talk in (BalloonFlags[])[BalloonFlags.InheritTeachStart, BalloonFlags.InheritLearnStart, BalloonFlags.InheritTeachEnd])
            Assert.Contains(Data.balloonData, row => row?.CheckFlag(talk) == true && told.Exists(text => row.text.StartsWith(text)));

        int Learnt() => pupil.parameter[Param.Intelligence].level * 1000 + pupil.parameter[Param.Intelligence].exp;
    }

    [Fact]
    public void Work_is_for_those_who_have_learnt_it_and_have_none()
    {
        using var realm = new Realm();
        Entity mine = realm.Sample!.Find(MapChipData.CATEGORY_MINE)!;
        Entity miner = realm.People.First(person => person.skill.HasSkillTypeOf(SkillData.TYPE_MINING));
        TownSystem.AttachStaff(mine, miner, 0);
        // Who has work can't be given more of it.
        AssertRefused(mine, miner, "Has work");
        // Only miners work in a mine.
        AssertRefused(mine, realm.People.First(person => !person.skill.HasSkillTypeOf(SkillData.TYPE_MINING)),
            Language.LT("A job for <0>", JobData.FindGroupWith(SkillData.TYPE_MINING)!.name));
        // Only guards keep watch on a tower.
        AssertRefused(realm.Sample.Find(MapChipData.CATEGORY_TOWER)!,
            realm.People.First(person => person.human.jobGroup?.Check(JobGroupData.FLAG_CAN_SET_LOOKOUT) != true),
            Language.LT("A job for <0>", Data.jobGroupData[JobGroupData.GUARDS].name));

        void AssertRefused(Entity building, Entity person, string reason)
        {
            var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_STAFF_SELECT, facility: building));
            Assert.Equal((false, reason), (list.CanSelectResident(person, null), list.GetHindrance(person)));
        }
    }

    [Fact]
    public void Each_town_has_its_people_and_a_party_comes_from_one()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour(), settler = Realm.World.CreateHuman(0, 0, 0, 1, realm.People[0].human.jobId, 0, townEntity: other);
        TownSystem.AttachResident(Realm.World, other, settler);
        List<Entity> party = [];
        ResidentList list = Open(realm, SubForm.RESIDENT_LIST_MODE_PVP_SELECT, party);
        Assert.DoesNotContain(settler, list.residents_);
        Pick(realm, list.residents_[0]);
        Assert.Single(party);
        realm.Press(Canvas.KEY_RIGHT);
        // An arrow leads to the people of the next town, and the party begins anew.
        Assert.Equal([settler], list.residents_);
        Assert.Empty(party);
        realm.Press(Canvas.KEY_LEFT);
        // The other arrow leads back to the first town's people.
        Assert.Contains(realm.People[0], list.residents_);
    }

    /// <summary>Whoever was called home with slippers has left a job behind.</summary>
    [Fact]
    public void A_horn_calls_home_and_asks_whether_that_is_for_good()
    {
        using var realm = new Realm();
        Entity explorer = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        ItemData horn = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_GO_TOWN });
        foreach (int answer in (int[])[0, SubForm.Yes])
        {
            Realm.World.GetSystem<DispatchSystem>().Send([explorer], hall.xi - 30, hall.yi);
            explorer.human.FlagOff(HumanComponent.FLAG_RECALL);
            Realm.State.PopAllSubForms();
            int stock = horn.stock;
            Open(realm, SubForm.RESIDENT_LIST_MODE_ITEM_USE, dataId: horn.id);
            Pick(realm, explorer);
            realm.Press(Canvas.KEY_USER4);
            for (int i = 0; i < 50 && Realm.Top is not MessageDialog; i++) realm.Press(Canvas.KEY_SELECT);
            Assert.IsType<MessageDialog>(Realm.Top).select_ = answer;
            realm.Press(Canvas.KEY_SELECT);
            // Slippers that bring an explorer home are used up.
            Assert.Equal(stock - 1, horn.stock);
            // An explorer who was brought home stays there only if the player says yes.
            Assert.Equal(answer == 0, explorer.human.Check(HumanComponent.FLAG_DISPATCH));
        }

        // Who is on the way home needs no slippers.
        explorer.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        explorer.human.FlagOn(HumanComponent.FLAG_RECALL);
        Assert.False(Realm.State.CanRecallResidentToTown(explorer));
        explorer.human.FlagOff(HumanComponent.FLAG_RECALL);
        // Who is out can be called home.
        Assert.True(Realm.State.CanRecallResidentToTown(explorer));
        AISystem.ChangeState(explorer, HumanComponent.STATE_DOWN, 0);
        // An explorer who lies wounded can't be called home.
        Assert.False(Realm.State.CanRecallResidentToTown(explorer));
    }
}
