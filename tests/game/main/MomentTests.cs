namespace tests.main;

/// <summary>What happens, and is heard, just at its moment.</summary>
public class MomentTests
{
    private static AppData State => AppData.GetInstance();

    private static SoundBase GetSound(int id) => State.resSound_!.sound[id]!;

    /// <summary>Within a few frames.</summary>
    private static bool IsHeard(Realm realm, int effect, Action deed)
    {
        GetSound(effect).Stop();
        deed();
        for (int i = 0; i < 8 && GetSound(effect).GetState() != SoundBase.PLAYING; i++) realm.Run.Step();
        return GetSound(effect).GetState() == SoundBase.PLAYING;
    }

    [Fact]
    public void Birds_sing_when_the_sun_rises()
    {
        using var realm = new Realm(0);
        realm.Calm();
        Assert.False(SingAt(12));
        Assert.True(SingAt(6), "No bird sings.");

        bool SingAt(int hour) => IsHeard(realm, Sounds.SeBirdOh, () =>
        {
            State.save.ints![AppData.SAVEI_TIME] = hour * 3600 - 60;
            realm.Live(10);
        });
    }

    [Fact]
    public void Each_morning_is_saved_for_who_wants_many_saves()
    {
        using Realm realm = new Realm(0).Calm();
        foreach (int setting in new[] { 1, 0 })
        {
            State.sysSave.ints![AppData.SYSSAVEI_AUTO_SAVE] = setting;
            State.ResetAutoSaveReservation();
            State.save.ints![AppData.SAVEI_TIME] = 6 * 3600 - 30;
            realm.Run.Step();
            // The game saves each morning when the settings say "more", and not when they say "less".
            Assert.Equal((setting, setting == 0), (setting, State.IsReservedAutoSave()));
        }
    }

    [Fact]
    public void Raiders_have_a_tune_of_their_own()
    {
        using var realm = new Realm(0);
        realm.Calm();
        Assert.NotEqual(SoundBase.PLAYING, GetSound(Sounds.Battle).GetState());
        realm.SendRaider();
        Assert.True(realm.Live(() => GetSound(Sounds.Battle).GetState() == SoundBase.PLAYING, 60), "The music knows of no raid.");
        EnemyBaseSystem enemies = Realm.World.GetSystem<EnemyBaseSystem>();
        Realm.World.DisableSystem<AISystem>();
        State.frmGame.SetCameraPosition(0, 0);
        enemies.raidTune_ = 2;
        Assert.True(realm.Live(() => GetSound(Sounds.Battle).GetState() != SoundBase.PLAYING, 60), "A raid that nobody sees is heard for more than a minute.");
        Pos raider = AppData.ToScreenPos(enemies.FindRaider(realm.Town)!, offsetsByCamera: false);
        State.frmGame.SetCursor(raider.x, raider.y);
        Assert.True(realm.Live(() => GetSound(Sounds.Battle).GetState() == SoundBase.PLAYING, 60), "A raider in the picture has no music.");
        enemies.AnnihilateAttackEnemies();
        Assert.True(realm.Live(() => GetSound(Sounds.Battle).GetState() != SoundBase.PLAYING, 60), "The music doesn't know that the raid is over.");
    }

    [Fact]
    public void A_finished_building_is_heard_and_a_hedge_is_not()
    {
        using Realm realm = new Realm(0).Calm();
        Assert.Equal([true, false], new[] { MapChipData.CATEGORY_LAB, MapChipData.CATEGORY_BARRIER }.Select(category =>
        {
            MapChipData chip = MapChipData.FirstDataCategoryOf(category)!;
            CellComponent hall = realm.Town.town.townhall.cell;
            Vector2D<int> place = CellUtil.GetRange(hall.xi - 5, hall.yi - 5, 11, 11, Direction.DOWN).First(cell =>
                ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, chip)
                && ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, chip, [cell], constructStart: true, constructEnd: false));
            realm.Silence();
            return IsHeard(realm, Sounds.SeBuilt, () =>
            {
                Entity site = MapSystem.GetMapChip(Realm.World, place.x, place.y, building: true)!;
                Pos seen = AppData.ToScreenPos(site, offsetsByCamera: false);
                State.frmGame.SetCursor(seen.x, seen.y);
                ConstructionSystem.CompleteConstructionImmediately(site);
                realm.Live(() => MapSystem.GetMapChip(Realm.World, place.x, place.y, building: true)?.mapChip.data == chip, 100);
            });
        }));
    }

    [Fact]
    public void A_house_is_heard_once_and_not_for_each_of_its_pieces()
    {
        using Realm realm = new Realm(0).Calm();
        Entity plot = world.LandTests.StakeOut(realm);
        LandSystem.SetHouseId(plot, Data.houseData.First(row => row != null).id);
        LandPlaceSystem.StartLandConstruction(Realm.World, plot, plot.land.houseData);
        List<Entity> pieces = [];
        foreach (Entity site in Realm.World.GetSubSet(ComponentType.Construction))
            if (ConstructionSystem.IsConstructionParent(site)) pieces.Add(site);
        Pos seen = AppData.ToScreenPos(pieces[0], offsetsByCamera: false);
        State.frmGame.SetCursor(seen.x, seen.y);
        realm.Silence();
        Assert.False(IsHeard(realm, Sounds.SeBuilt, () => ConstructionSystem.CompleteConstructionImmediately(pieces[0])), "One piece of many is heard.");
        Assert.True(IsHeard(realm, Sounds.SeBuilt, () => pieces.ForEach(ConstructionSystem.CompleteConstructionImmediately)), "Nobody hears the house.");
    }

    [Fact]
    public void Effects_belong_to_what_is_seen()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        Realm.World.DisableSystem<AISystem>();
        Pos feet = AppData.ToScreenPos(person, offsetsByCamera: false);
        State.frmGame.SetCursor(feet.x, feet.y);
        Assert.True(IsHeard(realm, Sounds.SeHeal, () => State.PlaySe(Sounds.SeHeal, person)));
        State.frmGame.SetCameraPosition(0, 0);
        Assert.False(IsHeard(realm, Sounds.SeLvup, () => State.PlaySe(Sounds.SeLvup, person)), "Somebody far away is heard.");
    }

    /// <summary>Ten people who level up together would be ten times as loud.</summary>
    [Fact]
    public void No_effect_is_heard_twice_in_a_moment()
    {
        using var realm = new Realm(0);
        java.lang.JSystem.Skipped += 1000;
        const int hour = 3_600_000;
        // Effects are also heard when the computer's clock has been set back.
        Assert.Equal([true, false, true, true, true], new[] { 0, 0, 1000, -hour, hour }.Select(wait =>
        {
            java.lang.JSystem.Skipped += wait;
            GetSound(Sounds.SeHeal).Stop();
            State.PlaySe(Sounds.SeHeal);
            State.PlaySeFinal();
            return GetSound(Sounds.SeHeal).GetState() == SoundBase.PLAYING;
        }));
    }

    [Fact]
    public void Presents_and_a_new_realm_are_heard_and_so_is_another_loudness()
    {
        using var realm = new Realm(0);
        Assert.True(IsHeard(realm, Sounds.SeGift, () => State.Push(SubForm.CreateGetEvent(GetEventType.valuable, 1, 1, 1))), "a curio");
        State.PopAllSubForms();
        SubForm menu = realm.Open(new Settings());
        Assert.True(IsHeard(realm, Sounds.SeKiran1, () => menu.SetTouchValue(GameView.VALUE_SE_VOLUME, 4)), "the effects' loudness");
        State.PopAllSubForms();
        GetSound(Sounds.SeNews).Stop();
        State.save.ints![AppData.SAVEI_GENDER] = JobData.Woman;
        realm.Open(new StartRealm());
        Assert.True(realm.Run.Await(() => GetSound(Sounds.SeNews).GetState() == SoundBase.PLAYING, 100, seconds: 0), "a new realm");
        realm.Run.Step(30);
        List<string> page = realm.Read();
        // The scene of a new realm says that it begins.
        Assert.All(Language.LT("建国開始!"), letter => Assert.Contains(letter.ToString(), page));
        // The scene of a new realm shows the ruler whom the player has chosen.
        Assert.Contains(State.GetResourceManager(AppData.RSRES_FACE)!.GetImage(DataCache.kingData!.imgHeads[JobData.Woman])!.GetName(), realm.ReadPictures());
    }

    [Fact]
    public void Each_scene_has_its_sound_and_the_great_ones_their_rain()
    {
        using var realm = new Realm();
        (int Scene, int Sound)[] scenes =
        [
            (SubForm.TYPE_MARRIAGE, Sounds.JingleHappy), (SubForm.TYPE_NEWS, Sounds.SeNews), (SubForm.TYPE_HUMAN_BORN, Sounds.JingleHappy),
            (SubForm.TYPE_BUILD_COMPLETE, Sounds.SeBuilt), (SubForm.TYPE_AREA_OPEN, Sounds.JingleHappy), (SubForm.TYPE_FACILITY_LEVELUP, Sounds.SeLvup),
            (SubForm.TYPE_RANK_UP, Sounds.JingleHappy), (SubForm.TYPE_NEW_JOB_FIND, Sounds.SeGift), (SubForm.TYPE_RESEARCH_NOTICE, Sounds.SeDecide),
            (SubForm.TYPE_TROPY_BONUS, Sounds.SeGift), (SubForm.TYPE_FACILITY_INFO, Sounds.SeOpen), (SubForm.TYPE_GACHA, Sounds.SeWave),
            (SubForm.TYPE_BOSS_BATTLE_START, Sounds.SeBoss), (SubForm.TYPE_EVENT_NEW_RESIDENT, Sounds.SeNews),
            (SubForm.TYPE_TREASURE_BOX_OPEN, Sounds.SeKiran1), (SubForm.TYPE_MATERIAL_BUY, Sounds.SeKiran2),
        ];
        Assert.Equal("", string.Join(", ", scenes.Where(scene => !IsHeardIn(scene.Scene, scene.Sound))
            .Select(scene => Showcase.Types.First(type => type.Value == scene.Scene).Key + " is silent")));

        // Paper rains on the great days.
        int[] festive = [SubForm.TYPE_MARRIAGE, SubForm.TYPE_HUMAN_BORN, SubForm.TYPE_KING_RANK_UP, SubForm.TYPE_HIGHSCORE, SubForm.TYPE_FACILITY_LEVELUP,
            SubForm.TYPE_POTENTIAL_UP, SubForm.TYPE_EVENT_NEW_RESIDENT];
        Assert.Equal("", string.Join(", ", festive.Where(scene => !HasRain(scene)).Select(scene => Showcase.Types.First(type => type.Value == scene).Key)));

        bool HasRain(int scene)
        {
            State.PopAllSubForms();
            State.Push(Showcase.Create(realm.Sample!, scene)!);
            return realm.AwaitPaperRain();
        }

        bool IsHeardIn(int scene, int sound)
        {
            const int longest = 200;
            State.PopAllSubForms();
            realm.Silence();
            State.Push(Showcase.Create(realm.Sample!, scene)!);
            return realm.Run.Await(() => GetSound(sound).GetState() == SoundBase.PLAYING, longest, seconds: 0);
        }
    }

    [Fact]
    public void What_the_player_does_is_heard()
    {
        using var realm = new Realm();
        // The way back sounds higher than the way on, and a new page is turned.
        Realm.Top?.Pop();
        var box = (TabMenu)realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_NORMAL));
        Assert.True(Hears(Sounds.SeOpen, () => box.TurnTab(1)), "a page");
        Assert.True(Hears(Sounds.SeClickLow, () => Canvas.GetInstance().KeyClick(Canvas.KEY_USER1)), "a button of a menu clicks");
        Assert.True(Hears(Sounds.SeClickHigh, () => Canvas.GetInstance().KeyClick(Canvas.KEY_SOFT2)), "the way back");
        // The way back leaves the menu.
        Assert.NotSame(box, Realm.Top);
        // The buttons of the map click, too.
        Assert.True(Hears(Sounds.SeClickLow, () => Realm.World.Send(EventType.TouchEvent, new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = StatusRenderSystem.CoinButton },
        })), "a button of the map");
        // A touch on the glints shows what they buy.
        Assert.IsType<CoinShop>(Realm.Top);

        State.PopAllSubForms();
        CellComponent hall = realm.Town.town.townhall.cell;
        Param.SetValue(realm.Town.town.townhall, Param.Stamina, 0, force: true);
        Param.SetValue(realm.Town.town.townhall, Param.StaminaStock, 3, force: true);
        int pep = resource.ButtonIds.CollectStamina << 16 | CellCullingSystem.GetCellKey(Realm.World.map, hall.xi, hall.yi);
        Assert.True(Hears(Sounds.SeKiran1, () => Realm.Touch(pep)), "pep that is fetched");

        // What can't be is refused, and what's sad sounds so.
        realm.Open(SubForm.CreateNewTownhall(realm.Town));
        realm.Press(Canvas.KEY_USER2);
        var tooLong = new InputEvent(InputKind.Text, Text: new string('a', 99));
        Assert.True(Hears(Sounds.SeBu, () => realm.Run.Host.Script.Enqueue([tooLong])), "a name that's too long");
        realm.Run.Enter("");
        realm.Run.Step(5);
        State.PopAllSubForms();
        Assert.True(Hears(Sounds.JingleSad, () => State.Push(SubForm.MakeEvent(Event.EVENT_UNHAPPY, "", "", false, "", null, null, false))), "bad news");
        State.PopAllSubForms();
        realm.Open(SubForm.CreateEndOfLife(RealmSystem.GetKing(Realm.World)!));
        realm.Run.Step(30);
        Assert.True(Hears(Sounds.JingleSad, () => Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT)), "the end of a last life");
        State.PopAllSubForms();
        Assert.True(Hears(Sounds.JingleFanfareUshiro, () => State.Push(SubForm.CreateWorldDomination())), "the last district");

        bool Hears(int sound, Action deed)
        {
            realm.Silence();
            return IsHeard(realm, sound, deed);
        }
    }
}
