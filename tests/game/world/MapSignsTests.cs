namespace tests.world;

public class MapSignsTests
{
    [Fact]
    public void Signs_over_the_map_stand_beside_one_another()
    {
        using var realm = new Realm(1);
        var signs = new MapSigns();
        signs.Reserve(100, 100);
        signs.Begin();
        var places = new List<(int X, int Y)>();
        for (int i = 0; i < 4; i++)
            if (signs.Find(102, 101) is { } move)
                places.Add((102 + move.X, 101 + move.Y));
        // Signs without room near their building are left out.
        Assert.InRange(places.Count, 2, 3);
        places.Add((100, 100));
        foreach ((int x, int y) in places)
            // No sign covers another one.
            Assert.Single(places, other => Math.Abs(other.X - x) < MapSigns.Width && Math.Abs(other.Y - y) < MapSigns.Height);
        // What a sign covers isn't free for anything else. Beside it there's room.
        Assert.True(signs.Covers(100, 90));
        Assert.False(signs.IsFree(110, 120, 30, 30));
        Assert.True(signs.IsFree(100, 140, 30, 30));
        signs.Begin();
        // A sign with nothing in its way stands where it belongs.
        Assert.Equal((0, 0), signs.Find(102, 101));
        // A sign that goes along with somebody covers none of the others, nor another one of its kind.
        Assert.False(signs.Take(120, 110, 24, 19));
        Assert.True(signs.Take(160, 110, 24, 19));
        Assert.False(signs.Take(150, 110, 24, 19));
    }

    /// <summary>In a town where all talk at once.</summary>
    [Fact]
    public void What_somebody_says_stays_long_enough_to_be_read()
    {
        using var realm = new Realm(6);
        realm.Live(() => !CameraScrollSystem.duringCamera);
        Realm.World.DisableSystem<AISystem>();
        Realm.State.frmGame.LookAtTown(realm.Town);
        for (int i = 0; i < 6; i++)
        {
            (realm.People[i].position.x, realm.People[i].position.z) =
                (realm.Town.town.townhall.position.x + 60 * (i - 3), realm.Town.town.townhall.position.z - 60 * (i - 3));
            realm.People[i].Show();
            FukidashiSystem.Say(realm.People[i], BalloonFlags.WakeUp);
        }
        FukidashiSystem balloons = Realm.World.GetSystem<FukidashiSystem>();
        List<int> seen = [];
        for (int i = 0; i < 60; i++)
        {
            realm.Live(1);
            seen.Add(balloons.CountInView);
        }
        // At most three people are heard at once.
        Assert.InRange(seen.Max(), 1, 3);
        // Words stay long enough to be read, and then go.
        Assert.InRange(seen.Count(count => count > 0), 40, 50);

        // A setting hides what people say.
        Realm.State.save.ints![AppData.SAVEI_DRAW_FUKIDASHI_HUMAN] = 1;
        realm.People.ForEach(person => FukidashiSystem.Say(person, BalloonFlags.WakeUp));
        realm.Live(3);
        Assert.Equal(0, balloons.CountInView);
    }

    /// <summary>Which device was used last decides, also when that was in another test: without a mouse it's the middle of the view.</summary>
    [Fact]
    public void Numbers_show_themselves_where_the_player_looks()
    {
        using var realm = new Realm(1);
        GameForm map = AppData.GetInstance().frmGame;
        (int x, int y) = (map.GetGameWidth() / 2, map.GetGameHeight() / 2);
        new KeyHands(realm.Run).Press(KeyCode.UpArrow);
        // With keys the player looks at the middle of the view.
        Assert.True(MapSigns.IsLookedAt(x + 30, y - 30));
        Assert.False(MapSigns.IsLookedAt(x + 100, y));
        Assert.False(MapSigns.IsLookedAt(x, y + 100));
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click(x * dot, (y + 100) * dot);
        // With a mouse the player looks where it points.
        Assert.True(MapSigns.IsLookedAt(x, y + 100));
        Assert.False(MapSigns.IsLookedAt(x, y));
    }

    [Fact]
    public void The_boards_count_what_is_done_today_and_the_trophies_that_wait()
    {
        using var realm = new Realm(0);
        Entity errands = realm.Build("Errand Board"), trophies = realm.Build("Trophy Board");
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        MissionData[] today = Array.FindAll(Data.missionData, row => row is { IsOpen: true });
        today[0].Complete();
        Assert.True(realm.Shows(errands, $"1/{today.Length}"));
        foreach (TrophyData won in Data.trophyData.Where(row => row is { isFound: true, isCompleted: false, rewardType: TrophyData.REWARD_TYPE_COIN }).Take(2))
            won.ChangeState(TrophyData.STATE_COMPLETED);
        Realm.World.GetSystem<TrophySystem>().CheckTrophyState(bufferInsert: false);
        Assert.True(realm.Shows(trophies, Language.LT("達成 <0>件", "2")));
    }

    [Fact]
    public void The_record_board_shows_the_score_of_the_day()
    {
        using Realm realm = new Realm(0).Calm();
        Entity records = realm.Build("Record Board");
        Realm.State.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        Realm.World.GetSystem<BattleScoreSystem>().AddBattleScore(1234);
        // Over the Record Board stands what was won in fights today.
        Assert.True(realm.Shows(records, "1,234"));
    }

    [Fact]
    public void A_town_of_many_places_shows_the_signs_of_those_where_something_waits()
    {
        using var realm = new Realm(0);
        FacilitySystem facilities = Realm.World.GetSystem<FacilitySystem>();
        Entity shop = realm.Build(MapChipData.CATEGORY_BUYER_SHOP);
        realm.Live(30);
        // As long as there are few places, each has its sign.
        Assert.True(facilities.IsCalling(shop));
        foreach (int category in (int[])[MapChipData.CATEGORY_VALUABLESHOP, MapChipData.CATEGORY_COIN_TRADE, MapChipData.CATEGORY_EQUIP_EXCHANGE])
            realm.Build(category);
        Entity errands = realm.Build(MapChipData.CATEGORY_MISSION);
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        realm.Live(30);
        // Among many places only those where something waits have a sign.
        Assert.False(facilities.IsCalling(shop));
        Assert.Equal(MissionSystem.ToDayMissionCount().All > 0, facilities.IsCalling(errands));

        // Trophy Board and slot call only when a trophy or a turn waits there.
        Entity[] places = [realm.Build("Trophy Board"), realm.Build(MapChipData.CATEGORY_SLOT_HOUSE)];
        Realm.State.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT] = 0;
        realm.Live(30);
        Assert.DoesNotContain(places, facilities.IsCalling);
        Realm.State.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT] = 1;
        Data.trophyData.First(row => row is { isFound: true, isCompleted: false, rewardType: TrophyData.REWARD_TYPE_COIN })
            .ChangeState(TrophyData.STATE_COMPLETED);
        Realm.World.GetSystem<TrophySystem>().CheckTrophyState(bufferInsert: false);
        realm.Live(30);
        Assert.All(places, place => Assert.True(facilities.IsCalling(place)));
    }

    [Fact]
    public void A_sign_over_each_place_says_what_can_be_done_there()
    {
        const int soon = 20;
        using Realm realm = new Realm(2).Calm();
        GrownRealm.ClearFog(Realm.World);
        Entity bed = realm.Build(MapChipData.CATEGORY_BED, row => row.facilityData.forAdventurer, MapChipData.TYPE_FURNITURE),
            tower = realm.Build("Lookout"), shed = realm.Build("Thinking Shed");
        Assert.True(Offers(bed, resource.ButtonIds.AdventurerBed), "a bed waits for travellers");
        Realm.TouchGround(tower.cell.xi, tower.cell.yi);
        Assert.True(Offers(tower, GameView.VALUE_BUTTON | resource.ButtonIds.Assign), "a touched place shows who can work there");
        // A harbour belongs to nobody at first, and its sign lets a town have it.
        Entity port = Realm.World.GetSystem<FacilitySystem>().GetFacilityList().First(VisitorSystem.IsPort);
        Assert.True(Offers(port, resource.ButtonIds.BelongTown), "a harbour awaits its town");

        tower.facility.FlagOn(FacilityComponent.FLAG_LOCK);
        Assert.True(Offers(tower, resource.ButtonIds.Unlock), "a ruin can be repaired");
        AreaComponent district = Realm.World.GetSystem<AreaSystem>().GetArea(tower.cell.xi, tower.cell.yi)!.area;
        district.state = AreaData.STATE_CLOSED;
        realm.Live(3);
        Assert.False(Offers(tower, resource.ButtonIds.Unlock), "A building in a district that's still in fog has no sign.");
        district.state = AreaData.STATE_EXPLORED;

        // Of a study that goes on one sees where, and a touch offers to end it at once.
        Realm.StartStudy(realm.People[0], shed);
        Assert.True(realm.Shows(shed, text => text.StartsWith(Language.LT("研究中"))), "where a study goes on");
        Realm.TouchGround(shed.cell.xi, shed.cell.yi);
        Assert.True(Offers(shed, resource.ButtonIds.Research), "a study can be ended at once");

        Entity stitching = realm.Build("Stitching Room");
        // Over a place that needs explaining there's a hint until it was read.
        EventData hint = stitching.facility.hintEvent!;
        hint.NewGame();
        Assert.True(Offers(stitching, resource.ButtonIds.FacilityHint));
        Realm.Touch(resource.ButtonIds.FacilityHint, stitching);
        Assert.True(hint.isExecuted);
        realm.Live(3);
        Assert.False(Offers(stitching, resource.ButtonIds.FacilityHint));

        bool Offers(Entity place, int sign) => towns.TownTests.HasSign(realm, place, sign, frames: soon);
    }
}
