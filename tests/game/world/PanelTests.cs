using System.Numerics;

namespace tests.world;

/// <summary>The small signs in the corners of the map.</summary>
public class PanelTests
{
    private static AppData State => AppData.GetInstance();

    /// <summary>The numbers on the buttons are counted now and then.</summary>
    private static void CountAnew()
    {
        for (int i = 0; i < 25; i++) Realm.World.GetSystem<MenuSystem>().Update(0);
    }

    [Fact]
    public void The_corner_shows_each_season()
    {
        using Realm realm = new Realm(0).Calm();
        State.save.ints![AppData.SAVEI_TIME] = 12 * 3600;
        var view = GameView.GetInstance();
        // The sign lies below the left end of the panel.
        float dot = view.GetScaleRatio() / 100f, x = (view.GetGameWidth() - 128 + 6) * dot, y = (50 + 7) * dot;
        HashSet<string> seen = [];
        for (int month = 0; month < 5; month++)
        {
            State.save.ints[AppData.SAVEI_MONTH] = month;
            realm.Live(1);
            seen.Add(LookAt(realm, x, y));
        }
        // Each of the four seasons has a picture of its own.
        Assert.Equal(4, seen.Count);

        // A new season begins at dawn.
        string Look(int month, int hour)
        {
            (State.save.ints![AppData.SAVEI_MONTH], State.save.ints[AppData.SAVEI_TIME]) = (month, hour * 3600);
            realm.Live(1);
            return LookAt(realm, x, y);
        }
        Assert.Equal(Look(1, 12), Look(2, 3));
        Assert.NotEqual(Look(1, 12), Look(2, 7));
    }

    [Fact]
    public void The_button_of_outings_counts_who_is_away()
    {
        using Realm realm = new Realm(9).Calm();
        State.OpenMenu(Realm.World, MenuSystem.MENUS[3][0], reset: true);
        realm.Live(25);
        int before = CountSevens();
        realm.People.Take(7).ToList().ForEach(person => person.human.FlagOn(HumanComponent.FLAG_DISPATCH));
        CountAnew();
        Assert.Equal(before + 1, CountSevens());

        int CountSevens() => realm.Read().Count(text => text == "7");
    }

    /// <summary>Which parts of pictures are drawn there.</summary>
    private static string LookAt(Realm realm, float x, float y)
    {
        NullHost host = realm.Run.Host;
        host.Log.Clear();
        host.IsLogging = true;
        realm.Run.Step();
        host.IsLogging = false;
        var seen = new System.Text.StringBuilder();
        foreach (NullHost.Drawn drawn in host.Log.Where(one => one.Target == 0))
            for (int i = 0; i + 3 < drawn.Vertices.Length; i += 4)
            {
                Vertex[] corners = drawn.Vertices[i..(i + 4)];
                Vector2[] places = Array.ConvertAll(corners, v => new Vector2((v.X * drawn.Transform.M11 + drawn.Transform.M41 + 1) * host.Width / 2,
                    (1 - v.Y * drawn.Transform.M22 - drawn.Transform.M42) * host.Height / 2));
                if (places.Max(p => p.X) - places.Min(p => p.X) < 60 && places.Min(p => p.X) <= x && places.Max(p => p.X) >= x
                    && places.Min(p => p.Y) <= y && places.Max(p => p.Y) >= y) seen.Append($"{corners.Min(v => v.U)},{corners.Min(v => v.V)} ");
            }
        return seen.ToString();
    }

    [Fact]
    public void What_is_full_says_so()
    {
        using Realm realm = new Realm(0).Calm();
        ParameterComponent goods = realm.Town.parameter;
        Param.SetValue(realm.Town, Param.Wood, 0, force: true);
        int full = Count("max-mark").Times;
        Param.SetValue(realm.Town, Param.Wood, goods.GetMaxValue(Param.Wood), force: true);
        // Goods of which a town can hold no more are marked.
        Assert.Equal(("max-mark", full + 1), Count("max-mark"));

        Parameter rank = goods[Param.Rank];
        rank.exp = 0;
        // A town's bar shines as soon as the town has the points for its next rank, and not before.
        Assert.Equal(("rank-gauge-full", 0), Count("rank-gauge-full"));
        rank.exp = rank.maxExp;
        Assert.Equal(("rank-gauge-full", 1), Count("rank-gauge-full"));
        rank.Set(TownSystem.GetMaxTownRank(), 99, force: true);
        // A town's rank is marked when it can't rise any more.
        Assert.Equal(("max-mark", full + 2), Count("max-mark"));

        State.OpenMenu(Realm.World, MenuSystem.MENUS[0][0], reset: true);
        realm.BuildStore(Param.Item);
        // A store shines on the panel when it's full, and not before.
        Assert.Equal(("warehouse-full", 0), Count("warehouse-full"));
        State.Store(realm.Town, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM }), 1_000_000);
        Assert.Equal(("warehouse-full", 1), Count("warehouse-full"));

        (string Picture, int Times) Count(string picture)
        {
            realm.Live(2);
            return (picture, realm.ReadPictures().Count(name => name.StartsWith(picture)));
        }
    }

    [Fact]
    public void The_panels_bars_grow_with_the_goods()
    {
        using Realm realm = new Realm(0).Calm();
        float before = 0;
        foreach (int share in (int[])[0, 50, 90])
        {
            Param.SetValue(realm.Town, Param.Wood, realm.Town.parameter.GetMaxValue(Param.Wood) * share / 100, force: true);
            realm.Live(2);
            float now = Measure();
            Assert.True(share == 0 || now > before, $"At {share}% the bars are {now} long, and were {before}.");
            before = now;
        }
        Entity hall = realm.Town.town.townhall;
        hall.parameter[Param.Stamina].SetMaxValue(4711);
        float[] lengths = [.. new[] { 1000, 4000 }.Select(left =>
        {
            Param.SetValue(hall, Param.Stamina, left, force: true);
            return realm.MeasureMeters(ResGauge.StaminaGauge, State.resGauge).Max();
        })];
        // The bar of pep is as long as what's left.
        Assert.True(lengths[1] > 2 * lengths[0], string.Join(", ", lengths));
        // On the bar of pep stands how much the realm can hold.
        Assert.Contains("4711", realm.Read());

        // Plain rectangles have no name.
        float Measure()
        {
            float dot = GameView.GetInstance().GetScaleRatio() / 100f, left = (GameView.GetInstance().GetGameWidth() - 128) * dot;
            return realm.ReadFigures().Where(drawn => drawn.Name == "" && drawn.Place.left > left && drawn.Place.bottom < 64 * dot)
                .Sum(drawn => drawn.Place.right - drawn.Place.left);
        }
    }

    [Fact]
    public void The_button_of_the_towns_lights_up_when_one_can_rise()
    {
        using Realm realm = new Realm(0).Calm();
        // While the buttons at the foot are there, that of the towns says how many there are.
        int ones = CountOnes();
        State.save.ints![AppData.SAVEI_SHORTCUT_SHOW] = 1;
        realm.Live(30);
        Assert.Equal(ones - 1, CountOnes());
        State.save.ints[AppData.SAVEI_SHORTCUT_SHOW] = 0;

        // The small buttons of outings and caves are dark while there are none.
        Assert.Equal(2, realm.CountDim(State.resGame.GetImage(ResGame.ShortcutButtons, 0, 0)!.GetName()!));

        Parameter rank = realm.Town.parameter[Param.Rank];
        foreach (bool isFull in new[] { false, true })
        {
            rank.exp = isFull ? rank.maxExp : 0;
            // The button of the towns lights up once one has the points for its next rank, and not before.
            Assert.Equal(isFull, Realm.World.GetSystem<ShortcutSystem>().GetButtonSebLayer(1) == 1);
        }
        rank.Set(TownSystem.GetMaxTownRank(), 99, force: true);
        rank.exp = rank.maxExp;
        // For a town that can rise no further the button doesn't light up.
        Assert.NotEqual(1, Realm.World.GetSystem<ShortcutSystem>().GetButtonSebLayer(1));

        int CountOnes() => realm.Read().Count(text => text == "1");
    }

    [Fact]
    public void The_buttons_stay_where_two_notices_have_pushed_them()
    {
        using Realm realm = new Realm(0).Calm();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        int low = info.GetButtonsBottom();
        info.AddPopup("Bread");
        info.AddPopup("Jam");
        realm.Live(30);
        int high = info.GetButtonsBottom();
        // Notices push the buttons up.
        Assert.True(high < low);
        realm.Live(150);
        // The notices go after a while, and the buttons don't jump back.
        Assert.Null(info.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));
        Assert.Equal(high, info.GetButtonsBottom());
    }

    [Fact]
    public void While_a_tool_is_in_hand_no_menu_button_is_in_its_way()
    {
        using Realm realm = new Realm(0).Calm();
        // The map has buttons for its menus, but not while a tool is in hand.
        Assert.NotEqual(0, CountButtons());
        State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        realm.Live(3);
        Assert.Equal(0, CountButtons());

        static int CountButtons()
        {
            var view = GameView.GetInstance();
            return Enumerable.Range(0, view.GetComponentLength()).Count(i => MenuSystem.GetNumber(view.GetComponent(i).value) > 0);
        }
    }

    [Fact]
    public void The_buttons_count_what_is_new_and_what_the_town_has_for_training()
    {
        using Realm realm = new Realm(1).Calm();
        foreach (int[] menu in MenuSystem.MENUS) State.OpenMenu(Realm.World, menu[0], reset: true);
        MapChipData[] plans = Array.FindAll(Data.mapChipData,
            row => row is { isFound: true } && row.facilityData.hasStock && row.Check(MapChipData.FLAG_PLACABLE));
        Array.ForEach(plans, plan => plan.new_ = false);
        int before = Count("3");
        foreach (MapChipData plan in plans.Take(3)) plan.new_ = true;
        Assert.True(Count("3") == before + 1, "new buildings");

        realm.BuildStore(Param.Item);
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET });
        food.Find(true);
        State.Store(realm.Town, food, 57 - State.GetItemStock(realm.Town, food));
        Assert.True(Count("57") == 1, "dishes");

        Entity shed = realm.Build("Thinking Shed");
        int idle = Count("1");
        Realm.StartStudy(realm.People[0], shed);
        // The button of the studies says how many go on.
        Assert.Equal(idle + 1, Count("1"));

        State.SetStartFlag((int)AppData.StartFlag.GachaStart, on: true);
        State.AddGachaTicket((int)game.gacha.GachaType.Item, 83 - Enumerable.Range(0, 5).Sum(State.GetGachaTicketsNum));
        // The button of the draws says how many tickets there are.
        Assert.Equal(1, Count("83"));

        int Count(string number)
        {
            realm.Live(1);
            CountAnew();
            return realm.Read().Count(text => text == number);
        }
    }

    [Fact]
    public void The_panel_in_the_corner_names_the_town_that_is_looked_at()
    {
        using Realm realm = new Realm(0).Calm();
        GrownRealm.ClearFog(Realm.World);
        Entity[] all = [realm.Town, towns.TownTests.FoundSecondTown(realm)];
        State.frmGame.SetCameraPosition(0, 0);
        realm.Live(3);
        (all[0].town.name, all[1].town.name) = ("Puddle", "Ditch");
        foreach (Entity town in all)
        {
            Realm.World.GetSystem<TownSystem>().SetCurrentTown(town);
            realm.Live(1);
            // The panel in the corner names the town that's looked at, and no other.
            Assert.Equal([town.town.name], realm.Read().Where(text => text is "Puddle" or "Ditch"));
        }
    }

    [Fact]
    public void The_map_names_its_town_and_shows_new_studies_and_when_it_saves()
    {
        using Realm realm = new Realm(0).Calm();
        realm.Town.town.name = "Puddle";
        State.frmGame.SetCameraPosition(0, 0);
        realm.Live(3);
        Assert.Contains("Puddle", realm.Read());

        foreach (int[] menu in MenuSystem.MENUS) State.OpenMenu(Realm.World, menu[0], reset: true);
        ResearchData study = Data.researchData.First(row => row != null);
        study.Find(false);
        foreach (ResearchData? row in Data.researchData)
            if (row != null) row.new_ = false;
        int before = CountBadges();
        study.new_ = true;
        Assert.True(CountBadges() == before + 1, "a new study");

        State.ReserveAutoSave();
        Assert.True(realm.Run.Await(() => realm.CountSigns(ResCom.SaveMark) > 0, 200, seconds: 0), "the game saves");

        int CountBadges()
        {
            realm.Live(1);
            CountAnew();
            return realm.CountSigns(ResCom.NewBadge, frame: -1);
        }
    }
}
