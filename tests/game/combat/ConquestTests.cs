using lumet.tarn.form;
using model.conquest;
using resource;
using ComponentType = ecs.ComponentType;
using DungeonConquestSystem = ecs.DungeonConquestSystem;
using HumanComponent = ecs.HumanComponent;
using MonsterComponent = ecs.MonsterComponent;

namespace tests.combat;

/// <summary>Whole expeditions, as the game plays them.</summary>
public class ConquestTests
{
    private int frame_;

    private static void Strengthen(Entity human)
    {
        foreach (int id in (int[])[Param.HP, Param.Attack, Param.Defense, Param.Agility, Param.Dexterity])
        {
            if (human.parameter[id].hasMaxValue) human.parameter[id].SetMaxValue(5000);
            human.parameter[id].Set(5000, 5000, force: true);
        }
    }

    private static bool IsFighting => FormManager.GetInstance().EnumerateForms().Any(form => form is BattleForm);

    /// <summary>Closes what comes up, and taps on.</summary>
    private bool SkipMenus()
    {
        Realm.Top?.Pop();
        if (++frame_ % 10 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        return true;
    }

    private static Entity CreateBoss(Realm realm)
    {
        CellComponent hall = realm.Town.town.townhall.cell;
        (int xi, int yi) = (hall.xi + 12, hall.yi);
        MonsterData data = Data.monsterData.First(row => row is { type: MonsterData.TYPE_MONSTER });
        lumet.tarn.math.Index area = Realm.World.GetSystem<AreaSystem>().AreaIndexOfContains(xi, yi);
        int step = Realm.World.map.stepX;
        Realm.World.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            xi * step, 0, yi * step, 1, data.id, 1, 1, 5000, MonsterComponent.FLAG_BOSS, areaIndexX: area.x, areaIndexY: area.y);
        realm.Run.Step(2);
        return Realm.World.GetSubSet(ComponentType.Monster).entities.First(e => e.monster.isBoss && e.monster.dataId == data.id);
    }

    /// <summary>Lets a monster live with somebody.</summary>
    internal static Entity KeepMonster(Realm realm, Entity owner, int level)
    {
        Entity monster = Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 1, level, 50);
        MapChipData kind = realm.Build(MapChipData.CATEGORY_MONSTER_HUT).mapChip.data;
        Entity hut = Realm.World.GetSystem<FacilitySystem>().GetFacilityList().First(e => e.mapChip.data == kind && !e.facility.AnyStaff());
        GiveHouse(owner, hut);
        MonsterSystem.MoveIn(monster, hut);
        monster.monster.exp = monster.monster.expMax - 1;
        return monster;
    }

    internal static void GiveHouse(Entity owner, params List<Entity> furniture) => LandPlaceSystem.AttachOwner(Realm.World,
        Realm.World.CreateEntity(EntityType.Base, isDraft: false).AddLand(1, 0, 0, 0, 0, 1, 1, 0, residents: null, furnitures: furniture), owner);

    private static void AssertHasGrown(Entity monster, int level)
    {
        // A Dozer is as strong as its level says.
        Assert.Equal(level, monster.monster.level);
        Assert.Equal(monster.monster.data.GetParameter(Param.Attack, level), Param.GetValue(monster, Param.Attack));
        Assert.Equal(monster.monster.data.GetParameter(Param.HP, level), Param.GetMaxValue(monster, Param.HP));
    }

    /// <summary>Sends everybody, and waits for the battle.</summary>
    private BossConquest FightBoss(Realm realm)
    {
        BossConquest conquest = SendToBoss(realm);
        // A party that is at the landlord's door soon fights him.
        Assert.True(realm.Run.Await(() => IsFighting || !SkipMenus(), 500), realm.Run.Errors);
        return conquest;
    }

    /// <summary>They are there at once.</summary>
    private static BossConquest SendToBoss(Realm realm, BossConquest? landlord = null)
    {
        BossConquestSystem bosses = Realm.World.GetSystem<BossConquestSystem>();
        BossConquest conquest = landlord ?? bosses.SearchConquest(CreateBoss(realm))!;
        bosses.ChangeState(conquest, BossConquest.State.Found);
        conquest.townId = realm.Town.town.id;
        conquest.memberIds = [.. realm.People.Select(e => e.id)];
        bosses.StartConquest(conquest);
        // A party that sets out waits until all are there.
        Assert.Equal((int)BossConquest.State.WaitingForMember, conquest.state);
        foreach (Entity member in realm.People)
        {
            AISystem.ChangeState(member, HumanComponent.STATE_CONQUERING, 0);
            member.ai.RemoveAllCommands();
            member.ai.phase = 1;
        }
        return conquest;
    }

    /// <summary>A realm whose people win every fight.</summary>
    private static Realm MakeStrong(int people)
    {
        var realm = new Realm(people);
        realm.People.ForEach(Strengthen);
        return realm;
    }

    [Fact]
    public void A_party_goes_to_a_boss_fights_and_frees_the_area()
    {
        using Realm realm = MakeStrong(2);
        Entity monster = KeepMonster(realm, realm.People[0], 30);
        BossConquest conquest = FightBoss(realm);
        MonsterData landlord = conquest.boss!.monster.data;
        landlord.dropRate = 100;
        int defeats = landlord.defeatCount;
        Entity[] lying = [.. Realm.World.GetSubSet(ComponentType.Treasure).entities];
        // Who fights isn't on the map meanwhile.
        Assert.All(realm.People, member => Assert.True(member.hasInvisible));
        List<FormBase> forms = [.. FormManager.GetInstance().EnumerateForms()];
        // The boss speaks before the battle, not after it.
        Assert.True(forms.FindIndex(form => form is SubForm { type_: SubForm.TYPE_BOSS_BATTLE_START }) > forms.FindIndex(form => form is BattleForm));
        // A fight comes to an end.
        Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
        // A beaten landlord is gone, and leaves a chest.
        Assert.Null(Realm.World.GetSystem<BossConquestSystem>().SearchConquest(conquest.id));
        Entity prize = Realm.World.GetSubSet(ComponentType.Treasure).entities.Except(lying).First(chest => chest.treasure.dataId == landlord.dropDataId);
        // A prize waits for room in the stores as long as it takes.
        Assert.False(prize is { hasGatherable: true, gatherable.lifeFrame: < int.MaxValue / 2 });
        // Tame Dozers fight along with their owners, and learn.
        AssertHasGrown(monster, 31);
        // The realm counts each fight with a landlord, and each Dozer that is beaten.
        Assert.True(Realm.Counts(ext.util.Script.Type.BossBattleSortieCount));
        Assert.True(landlord.defeatCount > defeats);
    }

    [Fact]
    public void A_party_that_is_called_back_from_a_landlord_makes_room_for_another()
    {
        using Realm realm = MakeStrong(2);
        BossConquestSystem bosses = Realm.World.GetSystem<BossConquestSystem>();
        BossConquest other = OpenDistrict(realm), conquest = SendToBoss(realm);
        // Nobody can begin a fight while nobody of the party is at the landlord's door.
        Realm.Touch(ButtonIds.StartConquestNow, conquest.id, (int)Conquest.Type.Boss);
        Assert.Equal(realm.People.Count, conquest.membersNum);
        other.memberIds = [realm.People[0].id];
        bosses.ChangeState(other, BossConquest.State.Found);
        // One party at a time goes for a landlord, and who wants to send another is told.
        foreach (Action<BossConquest> challenge in (Action<BossConquest>[])[bosses.StartConquest, bosses.Open])
        {
            Assert.True(Realm.IsAnswered(() => challenge(other)));
            realm.Run.Step();
            Assert.Equal((BossConquest.State.Found, null), ((BossConquest.State)other.state, Realm.Top));
        }
        realm.People[0].ai.AddCommandState(HumanComponent.STATE_CONQUERING, 0);
        Realm.Touch(ButtonIds.CancelConquest, conquest.id, (int)Conquest.Type.Boss);
        realm.Run.Step(2);
        realm.Agree();
        // Who is called back before they have set out for the landlord stays at home.
        Assert.False(realm.People[0].ai.HasCommandState(HumanComponent.STATE_CONQUERING));
        // Who is called back from a landlord turns round.
        Assert.True(realm.Live(() => realm.People.TrueForAll(e => !e.human.Check(HumanComponent.FLAG_CONQUEST)
            && e.ai.state != HumanComponent.STATE_CONQUERING), 500));
        bosses.ChangeState(other, BossConquest.State.Hidden);
        Realm.State.PopAllSubForms();
        foreach (Action<BossConquest> challenge in (Action<BossConquest>[])[bosses.StartConquest, bosses.Open]) challenge(other);
        realm.Run.Step(2);
        // Nobody can challenge a landlord before the fog around it is gone.
        Assert.Equal((BossConquest.State.Hidden, false), ((BossConquest.State)other.state, Realm.Top is ConquestMemberSelect));
        bosses.ChangeState(other, BossConquest.State.Found);
        // A touch on the swords over a landlord lets the player choose a party.
        Realm.Touch(ButtonIds.Boss, other.id, (int)Conquest.Type.Boss);
        realm.Run.Step(2);
        Assert.IsType<ConquestMemberSelect>(Realm.Top).Pop();
        // After a party was called back another one can go.
        bosses.StartConquest(other);
        Assert.Equal(BossConquest.State.WaitingForMember, (BossConquest.State)other.state);

        // A flag stands where a party gathers, and how many are there.
        Realm.World.DisableSystem<AISystem>();
        realm.Calm().LookAt(other.xi, other.yi);
        Assert.True(Realm.Shows(bosses, AppData.RSRES_BUILDING, global::main.ResBuilding.TargetFlag));
        Assert.Contains(Language.LT("<0>/<1> there", "0\t1"), realm.Read());
    }

    [Fact]
    public void The_district_of_a_beaten_landlord_wakes_and_who_has_lost_may_try_again()
    {
        using var realm = new Realm(0);
        BossConquest conquest = OpenDistrict(realm);
        Realm.World.GetSystem<BossConquestSystem>().ChangeState(conquest, BossConquest.State.Battling);
        Realm.State.SubStamina(Realm.State.GetStamina());
        Realm.World.Send(EventType.BossConquestDefeat, conquest);
        // A lost fight costs its pep all the same: nobody gets any back.
        Assert.Equal(0, Realm.State.GetStamina());
        // The realm counts how many fights with landlords were lost.
        Assert.True(Realm.Counts(ext.util.Script.Type.BossBattleLoseCount));
        // After a lost fight the landlord can be challenged again.
        Assert.Equal((BossConquest.State.Found, AreaData.STATE_OPENED),
            ((BossConquest.State)conquest.state, Realm.World.GetSystem<AreaSystem>().GetAreaState(conquest.data)));
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        tests.world.ClockTests.SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
        Realm.World.Send(EventType.BossConquestVictory, conquest);
        // A victory over its landlord wakes the district.
        Assert.Equal(AreaData.STATE_EXPLORED, Realm.World.GetSystem<AreaSystem>().GetAreaState(conquest.data));
        // A victory over a landlord fills the fast-forward bar.
        Assert.Equal(100, fast.rate);
    }

    [Fact]
    public void A_district_that_the_player_shuts_again_lies_in_fog_with_its_landlord()
    {
        using var realm = new Realm(0);
        BossConquest conquest = OpenDistrict(realm);
        (int xi, int yi) = (conquest.xi, conquest.yi);
        // The fog of a district that has been found can be cleared.
        Assert.True(AreaSystem.ToTerritory(Realm.World, xi, yi, 0));
        Realm.World.Send(EventType.BossFound, conquest.boss!);
        realm.Live(60);
        realm.LookAt(xi, yi);
        // Swords hang over a landlord who can be challenged.
        Assert.True(IsOffered(ButtonIds.Boss));
        GameForm map = Realm.State.frmGame;
        map.SlideView(0, ConquestButtons.GetMiddle(conquest.boss!).y + 5 - map.camY_);
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        landlords.ChangeState(conquest, BossConquest.State.WaitingForMember);
        Realm.TouchGround(conquest.boss!.cell.xi, conquest.boss.cell.yi);
        // A touch on a landlord at the upper edge moves the view until the swords over him are seen, also while a party gathers there.
        Assert.True(ConquestButtons.GetMiddle(conquest.boss).y > map.camY_ + 20);
        landlords.ChangeState(conquest, BossConquest.State.Found);

        SubForm menu = realm.Open(SubForm.CreateConquestMemberSelect(conquest));
        realm.Press(Canvas.KEY_USER5);
        realm.Press(Canvas.KEY_SELECT);
        // Who says no keeps the district, and can go on choosing.
        Assert.Equal((menu, true), (Realm.Top, Realm.World.GetSystem<TerritorySystem>().IsTerritory(xi, yi)));
        realm.Press(Canvas.KEY_USER5);
        realm.Agree();
        // Who agrees loses the district: fog lies over it again, and hides its landlord.
        Assert.Null(Realm.Top);
        Assert.Equal(BossConquest.State.Hidden, (BossConquest.State)conquest.state);
        Assert.False(Realm.World.GetSystem<TerritorySystem>().IsTerritory(xi, yi));
        Assert.NotNull(MapSystem.GetMapChip(Realm.World, xi, yi, building: false)!.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE));
    }

    [Fact]
    public void Who_clears_the_fog_around_a_landlord_finds_him()
    {
        const int Followers = 3;
        using var realm = new Realm(1);
        foreach (AreaData district in Data.areaData) district.followersNum = Followers;
        BossConquest conquest = OpenDistrict(realm);
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        // No landlord can be challenged while fog hides him.
        Assert.Equal((BossConquest.State.Hidden, 0), ((BossConquest.State)conquest.state, landlords.CountChallengeAbleConquest()));
        // Each landlord has as many followers as his district says.
        Assert.Equal(Followers, conquest.followerDataIds!.Count);
        // A landlord's followers are at home on the kind of ground that his district has.
        Assert.All(conquest.followerDataIds, id => Assert.Equal(conquest.data.terrain, Data.monsterData[id].terrain));
        Realm.TouchGround(conquest.boss!.cell.xi, conquest.boss.cell.yi);
        realm.Run.Step(2);
        // Who touches a landlord in the fog hears that the fog must go first.
        Assert.StartsWith("A landlord! Clear the fog", Realm.Explanation);
        Entity explorer = realm.People[0];
        (int xi, int yi) = (explorer.cell.xi, explorer.cell.yi) = (conquest.boss!.cell.xi + 1, conquest.boss.cell.yi);
        Realm.World.GetSystem<DispatchSystem>().Send([explorer], xi, yi);
        explorer.parameter[Param.Love].Set(5000, 5000, force: true);
        AISystem.ChangeState(explorer, HumanComponent.STATE_EXPLORE, AISystem.ExploringStep.AtCell);
        for (int i = 0; i < 200; i++) Realm.World.GetSystem<AISystem>().UpdateExplore(explorer);
        // A landlord who's found can be challenged.
        Assert.Equal((BossConquest.State.Found, 1), ((BossConquest.State)conquest.state, landlords.CountChallengeAbleConquest()));
        // The player hears of a landlord who's found.
        Assert.True(realm.Live(() => Realm.Tells(Language.LT("ボスを見つけました。")), 200));
    }

    internal static BossConquest OpenDistrict(Realm realm)
    {
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        // Each closed district can be found.
        Assert.True(areas.OpenArea(district.id));
        realm.Run.Step(2);
        return Realm.World.GetSystem<BossConquestSystem>().conquests.First(conquest => conquest.areaDataId == district.id);
    }

    [Fact]
    public void What_is_won_stays_won_when_the_power_fails_before_its_news()
    {
        using Realm realm = MakeStrong(2);
        foreach (AreaData row in Data.areaData) row.followersNum = 2;
        BossConquest conquest = SendToBoss(realm, OpenDistrict(realm));
        // A fight is won when nobody stands on the other side.
        Assert.True(realm.Run.Await(() => conquest.state == (int)BossConquest.State.Victory || !SkipMenus(), 4000), realm.Run.Errors);
        Realm.State.CheckSave(waits: true);
        AreaData district = conquest.data;
        MonsterData[] beaten = [conquest.boss!.monster.data, .. conquest.followerDataIds!.Select(id => Data.monsterData[id])];
        int[] chests = [.. beaten.Where(row => row.dropDataType == MonsterData.DROP_DATA_TYPE_TREASURE).Select(row => row.dropDataId)];
        using GameRun next = new GameRun(realm.Run.Host).AwaitTitle();
        foreach (MonsterData row in Data.monsterData) row.dropRate = 100;
        next.ReachMap();
        // The news comes in the next game, where the district is awake and its landlord gone.
        Assert.True(next.Await(() => Realm.Top is { type_: SubForm.TYPE_EXP_GET }, 200), next.Errors);
        Assert.Equal(AreaData.STATE_EXPLORED, Realm.World.GetSystem<AreaSystem>().GetAreaState(district));
        Assert.Null(Realm.World.GetSystem<BossConquestSystem>().SearchConquest(conquest.id));
        // In the next game the chests of the beaten landlord and his followers can be opened.
        Assert.Equal(chests.Order(), Realm.World.GetSubSet(ComponentType.Treasure).entities.ToArray().Where(chest => chest.treasure.isOpenable)
            .Select(chest => chest.treasure.dataId).Order());
        // After a victory everybody comes home.
        Assert.True(next.Await(() => SkipMenus() && Realm.World.GetSubSet(ComponentType.Resident).entities.ToArray()
            .All(e => !e.human.Check(HumanComponent.FLAG_CONQUEST) && !e.hasInvisible), 400), next.Errors);
    }

    [Fact]
    public void The_strongest_town_is_proposed_against_a_landlord()
    {
        using var realm = new Realm();
        Entity neighbour = realm.FoundNeighbour();
        Realm.World.GetSystem<RelocationSystem>().MoveToTown(realm.People[1], neighbour);
        BossConquest conquest = realm.Sample!.MakeConquest();
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        foreach (Entity strong in (Entity[])[neighbour, realm.Town])
        {
            foreach (Entity e in TownSystem.GetOwnResidents(Realm.World).entities)
                Param.SetValue(e, Param.Attack, e.resident.town == strong ? 9999 : 1, force: true);
            towns.SetCurrentTown(realm.Town);
            realm.Open(SubForm.CreateConquestMemberSelect(conquest));
            // Whoever chooses a party against a landlord sees the strongest town first.
            Assert.Equal(strong, towns.currentTown);
            Realm.Top!.Pop();
            realm.Run.Step(2);
            // When the choice of a party is closed, the map goes on with the town that it showed.
            Assert.Equal(realm.Town, towns.currentTown);
        }
    }

    [Fact]
    public void In_realms_of_earlier_versions_sits_whom_the_fog_names()
    {
        using var realm = new Realm(0);
        BossConquest conquest = OpenDistrict(realm);
        Entity landlord = conquest.boss!;
        World.Replace(landlord, Data.monsterData.Last(row => row is { size: MonsterData.SIZE_XL }), 500);
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        MonsterData named = Data.monsterData[conquest.data.boss];
        // The landlord is whom the fog names, and looks like it.
        Assert.Equal((named.id, named.img), (landlord.monster.dataId, landlord.image.texIds[1]));
        // The landlord is as strong as the fog says.
        Assert.Equal(conquest.data.bossLevel, landlord.monster.level);
        Assert.Equal(named.GetParameter(Param.HP, conquest.data.bossLevel), Param.GetValue(landlord, Param.HP));
        Param.SetValue(landlord, Param.Attack, 1, force: true);
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        // A landlord who was weaker when the realm was saved is as strong as today's table says.
        Assert.Equal(named.GetParameter(Param.Attack, conquest.data.bossLevel), Param.GetValue(landlord, Param.Attack));
    }

    [Fact]
    public void A_fight_announces_itself_and_leads_back_to_where_the_player_worked()
    {
        using Realm realm = MakeStrong(2);
        GameForm screen = Realm.State.frmGame;
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> work = Coordinate.CellLocationToIsometric(hall.xi - 30, hall.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        // A new game first shows the island.
        realm.Live(100);
        screen.SetCursor(work.x, work.y);
        (int X, int Y) view = (screen.camX_, screen.camY_);
        BossConquest conquest = SendToBoss(realm);
        // When the whole party is at the landlord's door the player is told, and the view stays where it is for a moment.
        Assert.True(realm.Live(() => Realm.World.GetSystem<BossConquestSystem>().CheckAllMemberArrived(conquest), 100));
        Assert.True(realm.Live(() => Realm.Tells(Language.LT("All are at the landlord's door.<br>The fight begins!")), 10));
        realm.Live(40);
        Assert.Equal((GameForm.STATE_MAIN, view), (screen.state_, (screen.camX_, screen.camY_)));
        // When a fight begins, the view goes to it.
        Assert.True(realm.Run.Await(() => IsFighting || !SkipMenus(), 500), realm.Run.Errors);
        Assert.NotEqual(view, (screen.camX_, screen.camY_));
        // A fight comes to an end.
        Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
        Assert.False(Realm.Tells(Language.LT("All are at the landlord's door.<br>The fight begins!")), "A fight that's over is announced again.");
        // After a fight the view goes back to where the player worked.
        Assert.True(realm.Live(() => view == (screen.camX_, screen.camY_), 200), realm.Run.Errors);
    }

    /// <summary>A touch on the landlord does what one on the swords does, which may be outside the window.</summary>
    [Fact]
    public void A_fight_that_shall_start_now_comes_back_when_the_camera_is_called_away()
    {
        using Realm realm = MakeStrong(2);
        realm.Live(100);
        BossConquest conquest = SendToBoss(realm);
        Realm.World.DisableSystem<AISystem>();
        realm.People[0].ai.phase = 2;
        Realm.World.GetSystem<BossConquestSystem>().OnArrivedAtConquestPlace(realm.People[0]);
        // Nobody hears that all are at the landlord's door while somebody is still on the way.
        Assert.False(Realm.Tells(Language.LT("All are at the landlord's door.<br>The fight begins!")));
        Entity boss = conquest.boss!;
        GameForm map = Realm.State.frmGame;
        Pos foot = AppData.ToScreenPos(boss, offsetsByCamera: false);
        // Below the guide's words
        map.SetCursor(foot.x, foot.y - 100);
        GrownRealm.Settle(realm.Run, 5);
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        Pos seen = AppData.ToScreenPos(boss, offsetsByCamera: true);
        realm.Run.Click(seen.x * dot, (seen.y - 12) * dot);
        realm.Run.Step(GameRun.Look);
        // Over a landlord hangs his mark.
        Assert.Equal(1, realm.CountOnMap(Realm.State.resGame, ResGame.BossMark));
        // As soon as somebody of the party has arrived, a touch on the landlord offers to begin the fight.
        Assert.Contains(Enumerable.Range(0, GameView.GetInstance().GetComponentLength()).Select(i => GameView.GetInstance().GetComponent(i)),
            area => area.id == GameView.ID_BUTTON && area.value == ButtonIds.StartConquestNow);
        Realm.Touch(ButtonIds.StartConquestNow, conquest.id, (int)Conquest.Type.Boss);
        // The button at the landlord's door begins the fight: first the view goes there.
        Assert.True(CameraScrollSystem.duringCamera);
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.GetSystem<CameraScrollSystem>().StartScrollCamera(hall.xi, hall.yi);
        // The fight begins even when the view was called away, with those who have arrived.
        Assert.True(realm.Run.Await(() => IsFighting || !SkipMenus(), 500), realm.Run.Errors);
        Assert.Single(FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_!.OwnTeam.Member.Entities);
    }

    /// <summary>Whoever loses power in a fight, or closes the window, stands before it again: what they did in it hasn't cost them anything.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_that_the_program_doesnt_outlive_begins_again(bool isClosed)
    {
        NullHost host;
        int coins;
        using (Realm realm = MakeStrong(2))
        {
            host = realm.Run.Host;
            coins = Realm.State.GetCoin();
            FightBoss(realm);
            Assert.True(Realm.State.PayCoin(1));
            realm.Run.Step(30);
            // The game can be saved in the midst of a fight.
            if (isClosed) Assert.Null(Realm.State.SaveBeforeEnd());
        }
        using GameRun run = new GameRun(host).ReachMap();
        // The same party stands in the fight again, and what was paid in it is back.
        Assert.True(run.Await(() => IsFighting || !SkipMenus(), 500), run.Errors);
        Assert.Equal(coins, Realm.State.GetCoin());
        Assert.Equal(2, FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_!.OwnTeam.Member.Entities.Length);
    }

    [Fact]
    public void A_victory_isnt_lost_when_the_window_is_closed_over_it()
    {
        NullHost host;
        int conquest;
        long learnt;
        using (Realm realm = MakeStrong(2))
        {
            host = realm.Run.Host;
            conquest = FightBoss(realm).id;
            // Strong people beat a landlord.
            Assert.True(realm.Run.Await(() => SkipMenus() && GetBattle() is { state: >= BattleSystem.STATE_ENDING }, 4000), realm.Run.Errors);
            learnt = SumExp(RealmSystem.GetResidents(Realm.World, includeFriend: false));
            // The game can be saved while a victory is told.
            Assert.Null(Realm.State.SaveBeforeEnd());
        }
        using GameRun run = new GameRun(host).ReachMap();
        BossConquestSystem bosses = Realm.World.GetSystem<BossConquestSystem>();
        // The landlord is beaten, nobody is on the way to him any longer, and what the fight has taught is known.
        Assert.Null(bosses.SearchConquest(conquest));
        Assert.False(bosses.ExistsStartedConquest());
        Assert.True(SumExp(RealmSystem.GetResidents(Realm.World, includeFriend: false)) > learnt);
    }

    /// <summary>Lets the parties in their caves go on until something is so, as it must be.</summary>
    internal static void GoOn(DungeonConquestSystem caves, Func<bool> until)
    {
        for (int i = 0; !until(); i++)
        {
            Assert.True(i < 100_000, "They never get there.");
            caves.Update(0);
        }
    }

    /// <summary>A hero who has a room at an inn of the town.</summary>
    internal static Entity LetGuestStay(Realm realm)
    {
        Entity guest = Realm.World.CreateHuman(0, 0, 0, Direction.UP, Data.jobData.First(row => row is { isWanderer: true }).id, 0)
            .AddVisitor(0, VisitorComponent.FLAG_ADVENTURER, null);
        guest.ai.bl[global::ai.BKL.ADVENTURER_STAYING_TOWN_ENTITY_ID] = realm.Town.id;
        return guest;
    }

    /// <summary>Pressed once more, it stays in the fight.</summary>
    [Fact]
    public void The_way_back_out_of_a_fight_asks_for_the_retreat()
    {
        using Realm realm = MakeStrong(2);
        LetGuestStay(realm);
        BossConquest conquest = FightBoss(realm);
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => SkipMenus() && GetBattle() is { state: BattleSystem.STATE_BATTLING }, 500), realm.Run.Errors);
        // Whoever stays at an inn fights along.
        Assert.Equal(3, GetBattle()!.OwnTeam.Member.Entities.Length);
        var pad = new screens.PadHands(realm.Run);
        pad.GoBack();
        // Who wants to leave a fight is asked first.
        Assert.True(realm.Run.Await(() => Realm.Top is MessageDialog, 200, seconds: 0), realm.Run.Errors);
        pad.GoBack();
        // Whoever goes back from that question is in the fight again.
        Assert.True(realm.Run.Await(() => FormManager.GetInstance().GetTopForm() is BattleForm, 30), realm.Run.Errors);
        Assert.Equal(BattleSystem.STATE_BATTLING, GetBattle()!.state);
        GetBattle()!.OnTouchEvent(new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = GameView.VALUE_KEY | GameView.KEYID_USER1 },
        });
        realm.Run.Step();

        int chests = Realm.CountChests();
        GetBattle()!.AddPrize(new(BattleSystem.PrizeType.Treasure, 1, Param.Treasure, 0));
        realm.Agree();
        // Who retreats from a landlord can come again.
        Assert.Equal(BossConquest.State.Found, (BossConquest.State)conquest.state);
        // Who retreats from a landlord leaves all prizes there.
        Assert.Equal(chests, Realm.CountChests());
        // After a retreat everybody is free again.
        Assert.True(realm.Run.Await(() => SkipMenus() && realm.People.TrueForAll(e => !e.human.Check(HumanComponent.FLAG_CONQUEST)), 100));
    }

    private static BattleSystem? GetBattle() => FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().FirstOrDefault()?.battleSystem_;

    private static long SumExp(IEnumerable<Entity> people) =>
        people.Sum(person => person.parameter.values.Sum(parameter => parameter.exp + 1_000_000L * parameter.level));

    [Fact]
    public void The_fallen_are_raised_from_beside_the_grid()
    {
        using Realm realm = MakeStrong(2);
        Entity healer = realm.People[0];
        healer.skill.maxSlotNum = 1;
        healer.skill.dataIds = [Data.skillData.First(row => row is { type: SkillData.TYPE_RESURRECTION }).id];
        healer.skill.invocationLevels = [0];
        FightBoss(realm);
        BattleSystem battle = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_!;
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => SkipMenus() && battle.state == BattleSystem.STATE_BATTLING, 500), realm.Run.Errors);
        Entity[] own = battle.OwnTeam.Member.Entities;
        // The others sleep meanwhile, and don't get ready for a blow.
        foreach (Entity sleeper in battle.OpponentTeam.Member.Entities)
        {
            sleeper.ai.bi[global::ai.BKI.BATTLE_ATTACK_GAUGE] = 0;
            sleeper.ai.bi[global::ai.BKI.CURRENT_AFFECTED_SKILL_ID] = Data.skillData.First(row => row is { type: SkillData.TYPE_SLEEP }).id;
            sleeper.ai.bi[global::ai.BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL] = 1_000_000;
        }
        Entity fallen = own.First(e => !e.skill.HasSkillTypeOf(SkillData.TYPE_RESURRECTION)), rival = battle.OpponentTeam.Member.Leader;
        rival.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
        foreach (Entity member in own) Param.SetValue(member, Param.MP, 0, force: true);
        Param.SetValue(fallen, Param.HP, 0, force: true);
        fallen.world.GetSystem<FighterSystem>().ChangeState(FighterSystem.State.KnockingDown, fallen);
        // Who falls is thrown beside the grid, and lies there.
        Assert.True(realm.Run.Await(() => !fallen.hasProjectile, 90), realm.Run.Errors);
        Assert.True(fallen.cell.xi < 0);
        foreach (Entity member in own) member.parameter[Param.MP].SetMaxValue(9999);
        foreach (Entity member in own) member.parameter[Param.MP].Full();
        // A fighter who can raise the fallen does so before the fallen leave the field.
        Assert.True(realm.Run.Await(() => FighterSystem.GetState(fallen) != FighterSystem.State.KnockingDown, 300), realm.Run.Errors);
        // Who is raised stands again, but isn't well.
        Assert.True(FighterSystem.IsStanding(fallen));
        Assert.InRange(Param.GetRate(fallen, Param.HP), 10, 99);
        // Who is raised goes back onto the grid, and fights on.
        Assert.True(realm.Run.Await(() => FighterSystem.GetState(fallen) == FighterSystem.State.Charging, 300), realm.Run.Errors);
        Assert.InRange(fallen.cell.xi, 0, FighterSystem.COLUMN_NUM - 1);

        // Whoever is hurt in a fight comes home hurt.
        Entity origin = Realm.World.GetEntity(fallen.ai.bl[global::ai.BKL.BATTLE_ORIGIN_ENTITY_ID])!;
        Param.SetValue(fallen, Param.HP, 77, force: true);
        Param.SetValue(fallen, Param.MP, 3, force: true);
        healer = own.First(e => e != fallen && e.skill.HasSkillTypeOf(SkillData.TYPE_RESURRECTION));
        // Who sleeps doesn't get ready for a blow.
        Assert.All(battle.OpponentTeam.Member.Entities, sleeper => Assert.Equal(0, sleeper.ai.bi.Get(global::ai.BKI.BATTLE_ATTACK_GAUGE, 0)));
        healer.skill.dataIds = [-1];
        // Everybody strikes again and again, but nobody before they are ready.
        List<bool> areReady = [];
        Assert.True(realm.Run.Await(() =>
        {
            // The bar is only looked at up to the blow itself, which empties it.
            foreach (Entity e in own.Where(e => FighterSystem.GetState(e) == FighterSystem.State.Attacking && e.ai.bi[global::ai.BKI.BATTLE_FRAME] < 9))
                areReady.Add(e.ai.bi[global::ai.BKI.BATTLE_ATTACK_GAUGE]
                    > model.battle.BattleHelper.CalcAttackIntervalFrame(Param.GetValue(e, Param.Agility)));
            return areReady.Count > 9;
        }, 1000), realm.Run.Errors);
        // Nobody strikes before their bar is full.
        Assert.DoesNotContain(false, areReady);
        Param.SetValue(rival, Param.HP, 1, force: true);
        // A fight is over when nobody stands on the other side.
        Assert.True(realm.Run.Await(() => SkipMenus() && battle.state >= BattleSystem.STATE_ENDING, 4000), realm.Run.Errors);
        // Wounds and spent MP come home with everybody.
        Assert.InRange(Param.GetValue(origin, Param.HP), 0, 77);
        Assert.InRange(Param.GetValue(origin, Param.MP), 0, 3);
        // When a fight is over the map is there again.
        Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
    }

    [Fact]
    public void Who_has_fallen_for_a_victory_lies_there_afterwards()
    {
        using Realm realm = MakeStrong(2);
        (Entity fallen, Entity winner) = (realm.People[0], realm.People[1]);
        ref int luck = ref Realm.State.save.ints![AppData.SAVEI_BOSS_BATTLE_BONUS_CHANCE_EXTRA_RATE];
        luck = -100;
        Entity guest = LetGuestStay(realm), bed = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        FightBoss(realm);
        // When a fight with a landlord brings no bonus, the next fight is likelier to bring one.
        Assert.Equal(Define.EXTRA_RAISING_RATE_WHEN_BOSS_BATTLE_NO_BONUS_CHANCE - 100, luck);
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => SkipMenus() && GetBattle() is { state: BattleSystem.STATE_BATTLING }, 500), realm.Run.Errors);
        foreach (Entity fighter in GetBattle()!.OwnTeam.Member.Entities)
        {
            if (fighter.ai.bl[global::ai.BKL.BATTLE_ORIGIN_ENTITY_ID] == winner.id) continue;
            Param.SetValue(fighter, Param.HP, 0, force: true);
            fighter.world.GetSystem<FighterSystem>().ChangeState(FighterSystem.State.KnockingDown, fighter);
        }
        // A guest has a bed at the inn, and gives it up when he falls.
        guest.ai.bl[global::ai.BKL.ADVENTURER_STAYING_INN_ENTITY_ID] = Realm.World.CreateEntity(EntityType.Base, isDraft: false)
            .AddLand(1, 0, 0, 0, 0, 1, 1, 0, residents: null, furnitures: [bed]).id;
        bed.facility.AssignStaff(guest);
        Assert.True(bed.facility.IsAssigned(guest));
        // When a fight is over the map is there again.
        Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
        // A fallen guest's bed is free for others.
        Assert.False(bed.facility.IsAssigned(guest));
        Realm.World.Send(EventType.BillingCall, winner, fallen);
        TownSystem.AttachStaff(realm.Build("Iron Mine"), fallen, 0);
        // Who fell in a fight lies on the map afterwards, even if a customer calls, or the player makes them a miner.
        Assert.True(realm.Run.Await(() => SkipMenus() && fallen.ai.state == HumanComponent.STATE_DOWN, 200, seconds: 10), realm.Run.Errors);
        // Who still stood when a fight ended is on their feet afterwards.
        Assert.NotEqual(HumanComponent.STATE_DOWN, winner.ai.state);
    }

    [Fact]
    public void A_beaten_party_may_go_on_where_it_was_for_glints()
    {
        using Realm realm = MakeStrong(2);
        var state = AppData.GetInstance();
        // After many plain fights comes a lucky one, and then plain ones again.
        ref int luck = ref state.save.ints![AppData.SAVEI_BOSS_BATTLE_BONUS_CHANCE_EXTRA_RATE];
        luck = 100;
        FightBoss(realm);
        Assert.Equal((0, true), (luck, GetBattle()!.bonusChance != BattleSystem.BONUS_CHANCE_NONE));
        BattleSystem battle = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_!;
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => SkipMenus() && battle.state == BattleSystem.STATE_BATTLING, 500), realm.Run.Errors);
        Entity[] own = battle.OwnTeam.Member.Entities;
        Entity rival = battle.OpponentTeam.Member.Leader;
        rival.parameter[Param.HP].SetMaxValue(1_000_000);
        rival.parameter[Param.HP].Full();
        state.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        const int Tries = 3;
        int[] prices = [50, 100];
        int glints = state.GetCoin(), retries = 0;
        Param.SetValue(rival, Param.HP, 500_000, force: true);
        FallAndGoOn();
        // Who goes on with a lost fight finds the landlord as wounded as before.
        Assert.InRange(Param.GetRate(rival, Param.HP), 1, 99);
        Param.Full(rival, Param.HP);
        realm.Run.Step(200);
        // Whoever goes on with a lost fight pays what was asked.
        Assert.Equal(glints - prices[0], state.GetCoin());
        // When glints are paid for it, a lost fight goes on.
        Assert.Equal(BattleSystem.STATE_BATTLING, battle.state);
        // Whoever goes on with a lost fight has everybody on their feet again.
        Assert.All(own, member => Assert.True(FighterSystem.IsStanding(member) && Param.GetValue(member, Param.HP) > 0));

        FallAndGoOn();
        realm.Run.Step(5);
        // Whoever goes on a second time pays again.
        Assert.Equal(glints - prices.Sum(), state.GetCoin());
        typeof(BattleSystem).GetField("retryCount_", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!
            .SetValue(battle, Tries);
        Fall();
        // A lost fight can be tried again only so often: then nobody is asked any more, and it's over.
        Assert.True(realm.Run.Await(() => battle.state == BattleSystem.STATE_ENDING || Realm.Top != null, 300), realm.Run.Errors);
        Assert.Equal(BattleSystem.STATE_ENDING, battle.state);
        var keys = new KeyHands(realm.Run);
        // Escape closes the picture of a fight's result, like any other key.
        Assert.True(realm.Run.Await(() =>
        {
            keys.Press(KeyCode.Escape);
            return !IsFighting;
        }, 60, seconds: 0));
        // When a fight is over the map is there again.
        Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
        // A lost fight against a landlord leaves no wounds: afterwards everybody is as well as before it.
        Assert.All(realm.People, person => Assert.InRange(Param.GetRate(person, Param.HP), 1, 100));

        void Fall()
        {
            foreach (Entity member in own)
            {
                Param.SetValue(member, Param.HP, 0, force: true);
                Param.SetValue(member, Param.MP, 0, force: true);
                member.world.GetSystem<FighterSystem>().ChangeState(FighterSystem.State.KnockingDown, member);
            }
        }

        void FallAndGoOn()
        {
            Fall();
            // A beaten party is asked whether to go on, at which price, and how often that's still possible.
            Assert.True(realm.Run.Await(() => Realm.Top is { type_: SubForm.TYPE_DIALOG }, 1000, seconds: 0), realm.Run.Errors);
            // To go on with a lost fight costs 50 glints the first time, and 100 the second.
            Assert.Equal(Language.LT(Define.BOSS_BATTLE_RETRY_DIALOG_TEXT, prices[retries]), Realm.Top!.text_);
            string choice = Language.LT("あきらめる\t再開(あと<0>回)", Tries - retries++).Split('\t')[1];
            // A party can go on with a lost fight three times.
            Assert.Contains(choice, realm.Read());
            realm.Press(Canvas.KEY_RIGHT);
            realm.Press(Canvas.KEY_SELECT);
            // Who goes on is as fresh as at the beginning.
            Assert.All(own, member => Assert.Equal((100, 100), (Param.GetRate(member, Param.HP), Param.GetRate(member, Param.MP))));
        }
    }

    internal static DungeonConquest PlaceCave(Realm realm)
    {
        World world = Realm.World;
        MapChipData cave = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON);
        CellComponent hall = realm.Town.town.townhall.cell;
        foreach (Vector2D<int>[] near in CellUtil.GetRange(hall.xi, hall.yi, 40, includeCenter: false))
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(near[0].x, near[0].y, 2, 2, 0);
            foreach (Vector2D<int> cell in cells) world.GetSystem<TerritorySystem>().SetTerritory(cell.x, cell.y, 1);
            if (cells.TrueForAll(cell => EnemyBaseSystem.CanPlaceDungeon(world, cell.x, cell.y, []))
                && ChipPlaceSystem.PlaceChip(world, near[0].x, near[0].y, 1, cave, cells, constructStart: true, skipConstruction: true))
                return world.GetSystem<DungeonConquestSystem>().SearchConquest(0)!;
        }
        throw new InvalidOperationException("There is no place for a cave.");
    }

    private static void Gather(Realm realm, DungeonConquest conquest)
    {
        conquest.townId = realm.Town.town.id;
        conquest.memberIds = [.. realm.People.Select(e => e.id)];
        Realm.World.GetSystem<DungeonConquestSystem>().StartConquest(conquest);
        foreach (Entity member in realm.People)
        {
            AISystem.ChangeState(member, HumanComponent.STATE_CONQUERING, 0);
            member.ai.RemoveAllCommands();
            member.ai.phase = 1;
        }
    }

    [Fact]
    public void A_strong_party_clears_a_cave_and_comes_out_again()
    {
        using Realm realm = MakeStrong(2);
        DungeonConquest conquest = PlaceCave(realm);
        Entity cave = conquest.dungeon!;
        // A cave's boss waits near its end.
        Assert.Contains(conquest.dungeonObjectQueue!, thing => thing.hasMonster && thing.monster.distanceRate == 95);
        MissionData errand = Data.missionData.First(row => row?.condType == MissionData.TYPE_CONQUEST_DUNGEON);
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        errand.StartMission();
        Realm.World.GetSystem<MissionSystem>().Challenge(errand);
        HighSpeedModeSystem fast = Realm.World.GetSystem<HighSpeedModeSystem>();
        tests.world.ClockTests.SetBar(fast, isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
        Gather(realm, conquest);
        // A strong party clears its cave, which then falls in.
        Assert.True(realm.Run.Await(() => SkipMenus() && cave.isDestroyed, 8000), realm.Run.Errors + conquest);
        // Those who come out of a cleared cave tell of it.
        Assert.Contains(realm.People, member => Realm.Tells(Language.LT(Define.DUNGEON_VICTORY_POPUP_TEXT, member.human.name)));
        // A cleared cave counts for an errand.
        Assert.Equal(1, errand.nowValue);
        // A cleared cave fills the fast-forward bar.
        Assert.Equal(100, fast.rate);
        // It's counted how often a party has gone into a cave.
        Assert.True(Realm.Counts(ext.util.Script.Type.DungeonSortieCount));
        // Caves that are cleared are counted.
        Assert.True(Realm.Counts(ext.util.Script.Type.DungeonVictoryCount));
        Assert.Equal(1, Realm.State.save.ints![AppData.SAVEI_DUNGEON_VICTORY_COUNT]);
        // Nobody can go into a cleared cave again.
        Assert.Null(Realm.World.GetSystem<DungeonConquestSystem>().SearchConquest(conquest.id));
        // When a cave is cleared, everybody is free again.
        Assert.All(realm.People, member => Assert.False(member.human.Check(HumanComponent.FLAG_CONQUEST)));
    }

    [Fact]
    public void Every_chest_of_a_cave_comes_out_with_the_party()
    {
        using Realm realm = MakeStrong(2);
        var caves = new DungeonConquestSystem(Realm.World);
        Entity cave = PlaceCave(realm).dungeon!;
        caves.AddConquest(cave);
        DungeonConquest conquest = caves.SearchConquest(0)!;
        conquest.memberIds = [.. realm.People.Select(member => member.id)];
        int chests = conquest.dungeonObjectQueue!.Count(thing => thing.hasTreasure), before = Realm.CountChests(),
            dozers = conquest.dungeonObjectQueue!.Count(thing => thing.hasMonster), beaten = Data.monsterData.Sum(kind => kind.defeatCount);
        // There are chests in each cave.
        Assert.True(chests > 0);
        Entity dozer = KeepMonster(realm, realm.People[1], 30);
        long learnt = SumExp(realm.People);
        caves.StartAdvancing(conquest);
        foreach (Entity member in realm.People) member.Hide();
        foreach (GameObject member in conquest.memberQueue!) member.battler.hp = 3000;
        GoOn(caves, () => conquest.state is (int)DungeonConquest.State.Lose or (int)DungeonConquest.State.Completed);
        // All chests of a cleared cave come out.
        Assert.Equal(before + chests, Realm.CountChests());
        // The realm counts each Dozer that is beaten in a cave.
        Assert.Equal(beaten + dozers, Data.monsterData.Sum(kind => kind.defeatCount));
        // Dozers that live with people come out of a cave along with them.
        Assert.False(dozer.hasInvisible);
        // People learn in a cave.
        Assert.True(SumExp(realm.People) > learnt);
        // People come out of a cave with their wounds.
        Assert.All(realm.People, member => Assert.InRange(Param.GetValue(member, Param.HP), 1, 3500));
        realm.Live(3);
        // Who comes out of a cave is seen on the map again.
        Assert.All(realm.People, member => Assert.False(member.hasInvisible));
        // A cleared cave falls in behind the party.
        caves.Update(0);
        Assert.True(cave.isDestroyed);
    }

    /// <summary>A Neighbour and a Farmer with the story's three Breakfasts: nobody is weaker, and everybody has them first. It doesn't matter whether
    /// others have lost there, whether more caves are known, and in which version the cave was found.</summary>
    [Fact]
    public void Two_beginners_win_the_caves_of_the_first_land()
    {
        const int Fights = 40, Neighbour = 5, Farmer = 20, Breakfast = 1, Meadow = 1;
        using var realm = new Realm(0);
        Entity cave = PlaceCave(realm).dungeon!;
        var caves = new DungeonConquestSystem(Realm.World);
        caves.AddConquest(cave);
        caves.AddConquest(cave);
        DungeonConquest conquest = caves.SearchConquest(1)!;
        conquest.dataId = Meadow;
        caves.ResetConquest(conquest);
        // With the Dozers that it had in earlier versions, a cave of the first land is too hard for two beginners.
        Assert.False(Fight());
        caves.RenewFloors();
        // Caves of earlier versions get the Dozers of their district, which beginners beat nearly always.
        Assert.InRange(Enumerable.Range(0, Fights).Count(_ => Fight()), Fights * 9 / 10, Fights);

        bool Fight()
        {
            Entity[] party = [.. new[] { Neighbour, Farmer }.Select(job => Realm.World.CreateHuman(0, 0, 0, 1, job, 0, townEntity: realm.Town))];
            foreach (Entity eater in (Entity[])[party[0], party[1], party[0]])
                foreach (int id in Param.GetMatchsParams(Data.itemData[Breakfast].bonusType))
                    ExpSystem.Learn(eater, id, Data.itemData[Breakfast].bonusMinValue);
            foreach (Entity member in party) Param.SetValue(member, Param.HP, Param.GetMaxValue(member, Param.HP), force: false);
            conquest.memberIds = [.. party.Select(member => member.id)];
            caves.StartAdvancing(conquest);
            GoOn(caves, () => conquest.state is (int)DungeonConquest.State.Lose or (int)DungeonConquest.State.Victory);
            bool hasWon = conquest.state == (int)DungeonConquest.State.Victory;
            caves.ResetConquest(conquest);
            Realm.World.DestroyEntities([.. party]);
            return hasWon;
        }
    }

    /// <summary>It takes most of the pep that a young realm has.</summary>
    [Fact]
    public void Two_beginners_win_the_first_show()
    {
        const int Fights = 12, Neighbour = 5, Porter = 22;
        using var realm = new Realm(0);
        SpecialBossData show = Data.specialBossData[0];
        for (int i = 0; i < Fights; i++)
        {
            Entity[] party = [.. new[] { Neighbour, Porter }.Select(job => Realm.World.CreateHuman(0, 0, 0, 1, job, 0, townEntity: realm.Town))];
            Entity boss = Realm.World.CreateEnemyMonster(
                0, 0, 0, Direction.RIGHT, show.boss, enemybase: null, 1, show.level, maxLevel: Define.MAX_MONSTER_LEVEL);
            Realm.State.Push(BattleForm.CreateBossBattle(new World(Systems.Battle), new BossConquest
            {
                id = 99999,
                areaDataId = -1,
                spBossDataId = show.id,
                level = show.level,
                bossId = boss.id,
                townId = realm.Town.town.id,
                memberIds = [.. party.Select(member => member.id)],
                followerDataIds = BossConquestSystem.GetFollowerIdsGuerrilla(show),
            }, guerrilla: true));
            // A show comes to an end, and then the Dozer that was its star is gone.
            Assert.True(realm.Run.Await(() => SkipMenus() && !IsFighting, 4000), realm.Run.Errors);
            Assert.True(boss.isDestroyed);
            Realm.World.DestroyEntities([.. party]);
        }
        // Even beginners win the first show nearly always.
        Assert.True(show.GetDefeatCount() >= Fights - 1, show.GetDefeatCount() + " of " + Fights);

        // Each victory brings a chest, which the player opens on the spot: nobody has a bench for chests yet.
        Entity[] prizes = [.. Realm.World.GetSubSet(ComponentType.Treasure).entities.Where(AreaSystem.IsForPlayer)];
        Assert.Equal(show.GetDefeatCount(), prizes.Length);
        Assert.StartsWith("You've won a chest", Realm.Explanation);
        int glints = Realm.State.GetCoin();
        Realm.World.GetSystem<AreaSystem>().OpenChest(prizes[0]);
        realm.Run.Step(3);
        // Opening a chest brings glints, and uses it up.
        Assert.True(Realm.State.GetCoin() > glints);
        Assert.True(prizes[0].isDestroyed);

        // The stage of a show is taken down when its hour is over, and the player is told.
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD);
        foreach (GuerrillaData row in Data.guerrillaData) row.date = -1;
        var shows = new GuerrillaSystem(Realm.World);
        shows.Init(Realm.World);
        shows.UpdatePelzoDungeon();
        Assert.True(stage.isDestroyed);
        Assert.True(Realm.Tells(Language.LT(Define.GUERRILLA_DADOD_DUNGEON_DISAPPEAR_POPUP_TEXT)));
    }

    [Fact]
    public void Over_a_chest_that_the_player_opens_hangs_a_sign()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity chest = Realm.World.CreateTreasure(0, 0, 0, Data.treasureData.First(row => row is { isSpecial: true }).id);
        residents.Life.Stand(chest, hall.xi + 6, hall.yi + 6);
        foreach (bool isWon in (bool[])[true, false])
        {
            chest.treasure.isOpenable = isWon;
            realm.LookAt(chest.cell.xi, chest.cell.yi);
            Assert.Equal(isWon, GameView.GetInstance().GetComponent(GameView.ID_BUTTON, AreaSystem.TreasureValue) != null);
        }
    }

    [Fact]
    public void A_monster_that_learns_in_a_cave_is_as_strong_as_its_level()
    {
        using Realm realm = MakeStrong(1);
        Entity monster = KeepMonster(realm, realm.People[0], 30);
        DungeonConquest conquest = PlaceCave(realm);
        Entity cave = conquest.dungeon!;
        Gather(realm, conquest);
        // Dozers go into a cave with their owners, and learn there.
        Assert.True(realm.Run.Await(() => SkipMenus() && (monster.monster.level > 30 || cave.isDestroyed), 8000), realm.Run.Errors + conquest);
        AssertHasGrown(monster, 31);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_party_whose_cave_vanishes_goes_home(bool hasArrived)
    {
        using var realm = new Realm(2);
        DungeonConquest conquest = PlaceCave(realm);
        Gather(realm, conquest);
        // The second one still lies wounded, or only sets out.
        AISystem.ChangeState(realm.People[1], hasArrived ? HumanComponent.STATE_DOWN : HumanComponent.STATE_CONQUERING, 0);
        Realm.World.DestroyEntities([conquest.dungeon]);
        // Nobody goes on to a cave that's gone, nor waits there.
        Assert.True(realm.Run.Await(() => SkipMenus() && Realm.World.GetSystem<DungeonConquestSystem>().SearchConquest(conquest.id) == null, 500),
            realm.Run.Errors + conquest);
        Assert.True(realm.Run.Await(() => SkipMenus() && realm.People.TrueForAll(member =>
            !member.human.Check(HumanComponent.FLAG_CONQUEST) && member.ai.state != HumanComponent.STATE_CONQUERING), 500), realm.Run.Errors);
    }

    private const int AtCave = 2;

    private static void LookAt(Realm realm, DungeonConquest conquest) => realm.LookAt(conquest.dungeon!.cell.xi, conquest.dungeon.cell.yi);

    /// <summary>A party on its way to a cave, at which the player looks.</summary>
    private static DungeonConquest GatherInView(Realm realm)
    {
        DungeonConquest conquest = PlaceCave(realm);
        realm.Live(100);
        Gather(realm, conquest);
        Realm.World.DisableSystem<AISystem>();
        LookAt(realm, conquest);
        return conquest;
    }

    [Fact]
    public void Over_a_cave_stands_who_has_arrived_and_then_how_far_they_are_and_what_they_have_found()
    {
        const int Chests = 37;
        using Realm realm = MakeStrong(2);
        DungeonConquest conquest = GatherInView(realm);
        for (int arrived = 0; arrived < 2; arrived++)
        {
            List<string> waiting = realm.Read();
            // Before the cave stands how many are there, and when the others come.
            Assert.Contains(Language.LT("<0>/<1> there", arrived + "\t2"), waiting);
            Assert.Contains(Language.LT("in <0> min", ConquestParty.GetMinutesLeft(conquest)), waiting);
            realm.People[arrived].ai.phase = AtCave;
            realm.Live(3);
        }
        foreach (Entity member in realm.People) residents.Life.Stand(member, conquest.dungeon!.cell.xi + 3, conquest.dungeon.cell.yi + 3);
        // Who goes to a fight has a mark until the party is inside.
        Assert.Equal(2, realm.CountOnMap(Realm.State.resGame, ResGame.ConquestMember));
        Realm.World.GetSystem<DungeonConquestSystem>().StartAdvancing(conquest);
        for (int i = 0; i < Chests; i++) conquest.gotTreasureDataIds!.Enqueue(1);
        realm.Live(30);
        List<string> inside = realm.Read();
        // Over a cave stands how far the party inside is, how many they are, and how many chests they've found.
        Assert.Contains(Language.LT("<0>%", conquest.progressRate), inside);
        Assert.Contains(Chests.ToString(), inside);
        Assert.Contains(Language.LT("参加 <0>人", 2), inside);
        // A touch on the view into a cave makes it twice as large.
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        int width = Assert.Single(caves.Windows).Width;
        Realm.Touch(ButtonIds.Conquest, conquest.id, (int)Conquest.Type.Dungeon);
        realm.Run.Step(2);
        Assert.Equal(2 * width, Assert.Single(caves.Windows).Width);
        // In that view stands how strong the Dozers are, and what each blow does.
        const int Level = 157, Strong = 100_000, InSight = 90;
        foreach (GameObject thing in conquest.dungeonObjectQueue!.Where(thing => thing.hasMonster)) (thing.monster.level, thing.x) = (Level, InSight);
        foreach (GameObject member in conquest.memberQueue!) (member.battler.attack, member.battler.dexterity) = (Strong, Strong);
        Assert.Contains(Level.ToString(), realm.Read());
        Assert.True(realm.Live(() => realm.Read().Exists(text => int.TryParse(text, out int damage) && damage > Strong / 2), 1000),
            "Blows don't show what they do.");
        // Over stairs without an end stands the floor instead.
        (conquest.dataId, conquest.travelDepth) = (Data.dungeonData.First(row => row.Check(DungeonData.FLAG_ENDLESS)).id, 41);
        Assert.Contains(Language.LT("B<0>F", 42), realm.Read());
        // What has come over the map meanwhile closes first.
        for (int i = 0; i < 10 && caves.Windows.Single().Width > width; i++)
        {
            Realm.State.PopAllSubForms();
            Realm.State.frmGame.ProcessBackKey();
            realm.Run.Step(2);
        }
        // The back key makes an enlarged view into a cave small again.
        Assert.Equal(width, Assert.Single(caves.Windows).Width);
    }

    [Fact]
    public void What_can_be_done_with_a_party_before_a_cave_shows_for_a_while_and_never_over_a_plan()
    {
        using Realm realm = MakeStrong(2);
        DungeonConquest conquest = GatherInView(realm);
        // A party can't go in while nobody of it is there.
        Press(ButtonIds.StartConquestNow);
        Assert.Equal(DungeonConquest.State.WaitingForMember, (DungeonConquest.State)conquest.state);
        // A party before a cave can only be called back after a touch on the sign over the cave.
        Assert.Equal((true, false), (IsOffered(ButtonIds.Conquest), IsOffered(ButtonIds.CancelConquest)));
        Press(ButtonIds.Conquest);
        Assert.True(IsOffered(ButtonIds.CancelConquest));
        // The button that lets a party in is grey while nobody of it is there.
        Assert.False(IsOffered(ButtonIds.StartConquestNow));
        var keys = new KeyHands(realm.Run);
        keys.Press(KeyCode.Tab);
        realm.Live(ConquestButtons.HIDE_CONQUEST_MENU_FRAME + 50);
        // Keys lead to the buttons over a cave first, and these stay as long as one is chosen.
        Assert.True(ConquestButtons.IsChoice(GameView.GetInstance().FocusKey));
        keys.GoBack();
        realm.Live(ConquestButtons.HIDE_CONQUEST_MENU_FRAME + 50);
        // The button that calls a party back is soon hidden again.
        Assert.False(IsOffered(ButtonIds.CancelConquest));
        Realm.Touch(ButtonIds.CancelConquest, conquest.id, (int)Conquest.Type.Dungeon);
        realm.Run.Step(2);
        // What the way has cost is lost when a party is called back, so the player is asked.
        realm.Agree();
        // When the party is called back, the cave waits for another, and everybody is free.
        Assert.Equal(DungeonConquest.State.None, (DungeonConquest.State)conquest.state);
        Assert.All(realm.People, member => Assert.False(member.human.Check(HumanComponent.FLAG_CONQUEST)));
        // A touch on the sign over a free cave lets the player choose a party.
        Realm.Touch(ButtonIds.Conquest, conquest.id, (int)Conquest.Type.Dungeon);
        realm.Run.Step(2);
        Assert.IsType<ConquestMemberSelect>(Realm.Top).Pop();

        // The signs of caves hang over the map, but not while something is being placed.
        Assert.False(ConquestButtons.AreHidden(Realm.World));
        Realm.World.GetSystem<ChipPlaceSystem>().SetMapChipData(Data.mapChipData.First(row => row?.name == "Street Lamp"));
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        Assert.True(ConquestButtons.AreHidden(Realm.World), "Signs hang over the plan.");

        void Press(int button)
        {
            Realm.Touch(button, conquest.id, (int)Conquest.Type.Dungeon);
            realm.Live(5);
        }
    }

    /// <summary>Whether such a button can be touched on the map.</summary>
    private static bool IsOffered(int button) => GameView.GetInstance().GetComponent(GameView.ID_BUTTON, button) != null;

    /// <summary>Both buttons are made for fingers, and stand close together.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_touch_low_on_the_button_that_starts_never_calls_the_party_back(bool hasArrived)
    {
        using Realm realm = MakeStrong(2);
        DungeonConquest conquest = PlaceCave(realm);
        // The way to the new cave is shown first.
        realm.Live(100);
        Gather(realm, conquest);
        Realm.World.DisableSystem<AISystem>();
        if (hasArrived)
        {
            realm.People[0].ai.phase = AtCave;
            // Whoever is there waits for the others.
            Realm.World.GetSystem<DungeonConquestSystem>().OnArrivedAtConquestPlace(realm.People[0]);
            Assert.Equal(DungeonConquest.State.WaitingForMember, (DungeonConquest.State)conquest.state);
        }
        LookAt(realm, conquest);
        (int x, int y, int w, int h) = FindButton(ButtonIds.Conquest);
        Click(x + w / 2, y + h / 2);
        (x, y, w, _) = FindButton(ButtonIds.CancelConquest);
        Click(x + w / 2, y - 2);
        // Whoever has reached the cave goes in. While nobody has, the party still waits.
        Assert.Equal(hasArrived ? DungeonConquest.State.Advancing : DungeonConquest.State.WaitingForMember, (DungeonConquest.State)conquest.state);
        // When those who have arrived go into the cave, whoever is still on the way goes home.
        Assert.Equal((hasArrived ? 1 : 2, !hasArrived), (conquest.membersNum, realm.People[1].human.Check(HumanComponent.FLAG_CONQUEST)));

        void Click(int px, int py) => realm.Run.Click(px * GameView.GetInstance().GetScaleRatio() / 100, py * GameView.GetInstance().GetScaleRatio() / 100);

        static (int, int, int, int) FindButton(int value)
        {
            var view = GameView.GetInstance();
            return Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i))
                .First(area => area.id == GameView.ID_BUTTON && area.value == value).drawn!.Value;
        }
    }

    [Fact]
    public void A_weak_party_is_thrown_out_and_the_cave_waits_for_the_next()
    {
        using var realm = new Realm(2);
        Entity dozer = KeepMonster(realm, realm.People[0], 1);
        foreach (Entity member in realm.People) Param.SetValue(member, Param.HP, 1, force: true);
        HashSet<Entity> fallen = [];
        Realm.World.AddEventHandler<Entity>(EventType.Wound, e => fallen.Add(e));
        DungeonConquest conquest = PlaceCave(realm);
        Gather(realm, conquest);
        int found = Data.treasureData.Last(row => row != null).id;
        conquest.gotTreasureDataIds!.Enqueue(found);
        int[] ints = Realm.State.save.ints!;
        // A weak party soon loses.
        Assert.True(realm.Run.Await(() => SkipMenus() && ints[AppData.SAVEI_DUNGEON_LOSE_COUNT] == 1, 8000), realm.Run.Errors + conquest);
        // A beaten party leaves in the cave what it has found there.
        Assert.Empty(conquest.gotTreasureDataIds);
        // The party tells of its defeat.
        Assert.Contains(realm.People, member => Realm.Tells(Language.LT(Define.DUNGEON_LOSE_POPUP_TEXT, member.human.name)));
        // After a defeat the fallen lie before the cave.
        Assert.True(realm.Run.Await(() => SkipMenus() && fallen.Count == 2, 200));
        // After a defeat the Dozer that lives with a member of the party comes out of the cave, too.
        Assert.False(dozer.hasInvisible);
        // After a defeat the next party can go into the cave.
        Assert.Equal((int)DungeonConquest.State.None, conquest.state);
        // After a defeat Dozers and chests fill the cave again.
        Assert.True(conquest.dungeonObjectQueue!.Count >= 2);
        // After a defeat the next party begins at the entrance of the cave.
        Assert.Equal(0, conquest.travelDistance);
        // What the fallen had found in the cave is lost.
        Assert.DoesNotContain(Realm.World.GetSubSet(ComponentType.Treasure).entities, chest => chest.treasure.dataId == found);
        // Who was thrown out of a cave isn't well again at once; whoever fell first may have got his breath back.
        Assert.All(realm.People, member => Assert.InRange(Param.GetValue(member, Param.HP), 0, 1));
    }
}
