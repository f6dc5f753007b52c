using model.conquest;
using model.research;
using ComponentType = ecs.ComponentType;
using DungeonConquestSystem = ecs.DungeonConquestSystem;
using MonsterComponent = ecs.MonsterComponent;

namespace tests.combat;

public class NextGameTests
{
    [Fact]
    public void What_people_are_at_outside_the_towns_and_what_was_won_there_is_as_it_was()
    {
        NullHost host;
        string[] names;
        int place, district, found, step, prepared;
        (int X, int Y) looked;
        long town;
        using (var realm = new Realm(5))
        {
            (host, names, town) = (realm.Run.Host, [.. realm.People.Select(person => person.human.name)], realm.Town.id);
            CellComponent hall = realm.Town.town.townhall.cell;
            AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
            district = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED).id;
            Assert.True(areas.OpenArea(district) && areas.CompleteArea(district, showEvent: false));
            Realm.World.GetSystem<DispatchSystem>().Send([realm.People[0]], hall.xi - 12, hall.yi);
            SurveyData survey = Data.surveyData.First(row => row != null);
            place = survey.id;
            survey.AddSuccessCount();
            SurveySystem surveys = Realm.World.GetSystem<SurveySystem>();
            surveys.StartSurvey([survey], realm.People[1], new Location(hall.xi - 14, hall.yi));
            surveys.runningSurveys[0].FinishTimeMillis += 1_000_000_000;
            DungeonConquest cave = ConquestTests.PlaceCave(realm);
            cave.SetParty(realm.Town, [realm.People[2]], []);
            DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
            caves.StartConquest(cave);
            caves.StartAdvancing(cave);
            cave.gotTreasureDataIds!.Enqueue(1);
            Entity pasture = realm.Build(MapChipData.CATEGORY_PASTURE, type: MapChipData.TYPE_PASTURE);
            AnimalSystem animals = Realm.World.GetSystem<AnimalSystem>();
            Entity animal = animals.GenerateAnimal(hall.xi + 6, hall.yi + 6, null, forZoo: false)!;
            residents.Life.Stand(animal, pasture.cell.xi, pasture.cell.yi);
            AISystem.ChangeState(animal, MonsterComponent.STATE_IDLE, 0);
            animals.CaptureAnimal(animal);
            animals.KeepAnimal(animal);
            Realm.StartStudy(realm.People[4], realm.Build("Thinking Shed"));
            Research study = Realm.World.GetSystem<ResearchSystem>().researches.Last();
            (prepared, study.points) = (study.dataId, [3, 0]);
            Realm.World.GetSystem<PvPBattleSystem>().SetPvPMember(town, [realm.People[3].id]);
            Realm.World.GetSystem<MonsterSystem>().AddMonsterToFarmAndDestroy(Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 7, 10));
            Realm.World.GetSystem<BattleScoreSystem>().AddBattleScoreLog(AppData.GetDayNumber(), 50);
            Realm.World.GetSystem<FriendCampaignSystem>().GetCurrentCampaignData()!.ReceiveReward();
            Data.specialBossData[0].AddDefeatCount(3);
            Realm.TakeErrand();
            Realm.State.PopAllSubForms();
            // Found in this very moment: its landlord hasn't come yet.
            found = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED).id;
            Assert.True(areas.OpenArea(found));
            tests.world.ClockTests.SetBar(Realm.World.GetSystem<HighSpeedModeSystem>(), isRecharging: false, HighSpeedModeSystem.maxUsableTimeMillis / 2, 0);
            TutorialData task = Data.tutorialData.Last(row => !row.isEnd && !Realm.State.CheckTerm(row.endTermScript, allowNoTerm: true));
            Realm.World.GetSystem<TutorialSystem>().CompleteTutorial(task);
            step = task.id;
            ExpSystem.Give(realm.People[3], Param.Luck, 3);
            PositionComponent middle = realm.Town.town.townhall.position;
            Realm.State.frmGame.SetCursor((int)(middle.x - middle.z), (int)(middle.x + middle.z) / 2);
            Realm.State.frmGame.SlideView(-90, -60);
            looked = Realm.State.frmGame.ViewMiddle!.Value;
            // Who closes the window finds the game saved.
            Assert.Null(Realm.State.SaveBeforeEnd());
        }
        using GameRun next = new GameRun(host).ReachMap();
        World world = Realm.World;
        Assert.True(next.Await(() => Realm.State.frmGame.ViewMiddle != null), "The map never opens.");
        (int X, int Y) view = Realm.State.frmGame.ViewMiddle!.Value;
        // The next game looks at the place in a town where the player has looked last.
        Assert.InRange(Math.Abs(view.X - looked.X) + Math.Abs(view.Y - looked.Y), 0, 50);
        Assert.True(world.GetSystem<HighSpeedModeSystem>().rate is > 40 and < 60, "the next game doesn't fill the fast-forward bar");
        // A step of the guide that was done stays done.
        Assert.True(Data.tutorialData[step].isEnd);
        // What somebody was just learning when the game was saved isn't lost.
        Parameter luck = world.GetSubSet(ComponentType.Resident).entities.First(e => e.human.name == names[3]).parameter[Param.Luck];
        Assert.True(next.Await(() => luck.expBuf == 0, 200, seconds: 0), $"{luck.expBuf} points never arrive.");
        // An explored district stays explored, without fog.
        Assert.Equal((AreaData.STATE_EXPLORED, 0), (world.GetSystem<AreaSystem>().GetAreaState(Data.areaData[district]), CountFog()));
        // Explorers are still on their way.
        Assert.Equal(names[0], world.GetSystem<DispatchSystem>().SearchExplorer(0)?.human.name);
        // Who was surveying a place when the game was saved still does so in the next game.
        Assert.Equal(names[1], Assert.Single(world.GetSystem<SurveySystem>().runningSurveys).Surveyor?.human.name);
        // A study that was begun goes on in the next game.
        Assert.Equal(1, world.GetSystem<ResearchSystem>().GetRunningResearchCount());
        // What was put into a study is still in it in the next game.
        Assert.Equal(3, world.GetSystem<ResearchSystem>().SearchResearch(Data.researchData[prepared])!.points![0]);
        // Successful surveys stay counted.
        Assert.Equal(1, Data.surveyData[place].EasingBySuccessCount(0, Data.surveyData[place].GetEasingLength()));
        // A district that was found just before the game was saved has its landlord in the next game.
        Assert.Single(world.GetSystem<BossConquestSystem>().conquests, conquest => conquest.areaDataId == found);
        // The party is still in the cave, with the chests it has found there.
        DungeonConquest inside = world.GetSystem<DungeonConquestSystem>().SearchConquest(0)!;
        Assert.Equal([names[2]], inside.memberQueue!.Select(member => member.human.entity?.human.name));
        Assert.Contains(1, inside.gotTreasureDataIds!);
        // The cave is still on the map.
        Assert.Equal(1, world.GetSystem<EnemyBaseSystem>().dungeonsCount);
        // Animals that were kept on a pasture are still kept there in the next game.
        Entity grazing = Assert.Single(world.GetSubSet(ComponentType.Monster).entities.ToArray(), e => e.monster.data.type == MonsterData.TYPE_ANIMAL);
        Assert.True(world.GetSystem<AnimalSystem>().IsKept(grazing));
        // The team for the arena stays together.
        Assert.Equal([names[3]], world.GetSystem<PvPBattleSystem>().GetPvPMember(town).Select(member => member.human.name));
        // Dozers on the farm keep their level.
        Assert.Equal(7, Assert.Single(world.GetSystem<MonsterSystem>().GetMonstersInFarm()).monster.level);
        // The next game still lists the scores that fights have brought in the last days.
        Assert.Equal(50, Assert.Single(world.GetSystem<BattleScoreSystem>().GetBattleScoreLog()).point);
        // The prize of a hunt that has been given doesn't come again.
        Assert.True(world.GetSystem<FriendCampaignSystem>().GetCurrentCampaignData()!.IsRewardGet);
        // The next game still knows how often the boss of a surprise dungeon was beaten.
        Assert.Equal(3, Data.specialBossData[0].GetDefeatCount());
        // The errand that was taken on is still shown in the next game.
        Assert.NotNull(world.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeMission));

        int CountFog()
        {
            AreaSystem areas = world.GetSystem<AreaSystem>();
            Location corner = areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(Data.areaData[district]))!.Value);
            return CellUtil.GetRange(corner.x, corner.y, world.map.areaWidth, world.map.areaHeight, Direction.DOWN)
                .Count(cell => world.GetSystem<TerritorySystem>().IsOutOfTerritory(cell.x, cell.y));
        }
    }

    [Fact]
    public void A_first_defeat_brings_its_glints_also_when_the_game_is_closed_at_once()
    {
        using var realm = new Realm(0);
        int glints = Realm.State.GetCoin();
        Realm.World.GetSystem<MonsterSystem>().OnMonsterDefeated(Data.monsterData.First(row => row is { defeatCount: 0 }));
        Assert.Null(Realm.State.SaveBeforeEnd());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        next.Step(30);
        // Who has beaten a kind of Dozer for the first time gets glints for it, and only once.
        Assert.Equal(glints + Define.FIRST_DEFEAT_BONUS, Realm.State.GetCoin());
    }

    [Fact]
    public void A_study_that_rests_comes_back_in_the_next_game()
    {
        using var realm = new Realm(0);
        Research study = Realm.World.GetSystem<ResearchSystem>().researches.First(one => one.data.rebirthTimeSeconds > 0);
        (study.state, study.rebirthFinishTimeMs) = (Research.State.Rebirth, AppData.GetTimeMillis() + 500_000);
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Research again = Realm.World.GetSystem<ResearchSystem>().SearchResearch(Data.researchData[study.dataId])!;
        Assert.Equal(Research.State.Rebirth, again.state);
        again.rebirthFinishTimeMs = 1;
        Realm.World.GetSystem<ResearchSystem>().Update(0);
        // A study that has rested long enough can be done again, also when the game was closed meanwhile.
        Assert.Equal(Research.State.None, again.state);
    }

    [Fact]
    public void An_empty_mine_fills_again_in_the_next_game()
    {
        using var realm = new Realm(1);
        Entity mine = realm.Build(MapChipData.CATEGORY_MINE);
        Param.SetValue(mine, Param.Deposit, 0, force: false);
        Realm.World.GetSystem<MiningSystem>().Update(0);
        Assert.True(mine.facility.isRecovering);
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Entity again = Realm.World.GetSubSet(ComponentType.Facility).entities.First(e => e.mapChip.data.category == MapChipData.CATEGORY_MINE);
        again.facility.recoveryFinishTimeMillis = 1;
        Realm.World.GetSystem<MiningSystem>().Update(0);
        // A mine that has rested long enough has ore in it again, also when the game was closed meanwhile.
        Assert.Equal((false, 100), (again.facility.isRecovering, Param.GetRate(again, Param.Deposit)));
    }

    [Fact]
    public void Decorations_help_and_studies_are_found_in_the_next_game()
    {
        using var realm = new Realm(1);
        Entity chair = realm.Build("Armchair");
        MapChipData arch = Data.mapChipData.First(row => row?.name == "Lucky Arch");
        _ = CellUtil.GetRange(chair.cell.xi - 1, chair.cell.yi - 1, 3, 3, Direction.DOWN).First(cell =>
            ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, Direction.UP, arch, [cell], skipConstruction: true));
        realm.Live(5);
        int luck = chair.facility.GetBonusParamExp(Param.Luck), kind = chair.mapChip.dataId;
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // What stands beside a lucky arch is still helped by it.
        Assert.Equal(luck, Realm.World.GetSubSet(ComponentType.Facility).entities.First(e => e.mapChip.dataId == kind).facility.GetBonusParamExp(Param.Luck));
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        Research late = studies.researches.First(study => study.data.isUnfound);
        (late.data.findTermScript, late.data.findTermTextReleaseTownRank) = ([], 0);
        studies.CheckAndFindResearches();
        // New studies still come in the next game.
        Assert.False(late.data.isUnfound);
    }
}
