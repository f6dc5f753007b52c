namespace tests.menus;

public class SystemMenuTests
{
    private static void Do(Realm realm, params InputEvent[] events)
    {
        foreach (InputEvent e in events) realm.Run.Host.Script.Enqueue([e]);
        realm.Run.Step(events.Length + 3);
    }

    private static void Press(Realm realm, KeyCode key)
    {
        if (key is KeyCode.Return or KeyCode.Escape) realm.Run.Step(GameRun.Look);
        Do(realm, new(InputKind.KeyDown, (int)key), new(InputKind.KeyUp, (int)key));
    }

    [Fact]
    public void Much_news_at_once_comes_on_one_page()
    {
        using var realm = new Realm(0);
        GrownRealm.LetNobodyTalk();
        realm.Live(100);
        Realm.State.delayEvents_.Clear();
        UpgradeSystem upgrades = Realm.World.GetSystem<UpgradeSystem>();
        Entity[] buildings =
            [.. new[] { MapChipData.CATEGORY_LAB, MapChipData.CATEGORY_TOWER, MapChipData.CATEGORY_CART_PARK,
                MapChipData.CATEGORY_MISSION }.Select(category => realm.Build(category))];
        int[] levels = [.. buildings.Select(building => building.facility.data.level)];
        foreach (Entity building in buildings)
        {
            upgrades.StartUpgrade(building);
            building.facility.upgradeFinishTimeMillis = 1;
        }
        // What was finished while nobody played is told on one page.
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_NEWS, frames: 50, seconds: 20), realm.Run.Errors);
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(5);
        // One press closes the whole page of news, and the buildings on that page have their next level.
        Assert.DoesNotContain(FormManager.GetInstance().EnumerateForms(),
            form => form is SubForm { type_: SubForm.TYPE_NEWS or SubForm.TYPE_FACILITY_LEVELUP });
        Assert.Equal(levels.Select(level => level + 1), buildings.Select(building => building.facility.data.level));

        // A present among the news is given.
        MapChipData present = Data.mapChipData[buildings[0].mapChip.dataId];
        int stock = present.facilityData.stock;
        realm.Open(SubForm.CreateNews([SubForm.CreateGetEvent(GetEventType.Chip, present.id, 2, 1)]));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(stock + 2, present.facilityData.stock);
    }

    [Fact]
    public void A_dialog_is_answered_by_keys_mouse_and_finger()
    {
        using var realm = new Realm(0);
        int answer = -2;
        void Ask(string buttons = SubForm.ButtonHaiIIe)
        {
            answer = -2;
            realm.Open(SubForm.MakeDialog("?", buttons, method: result => answer = result));
            realm.Run.Step(5);
        }

        // Arrow keys choose, and Return answers.
        Ask();
        Press(realm, KeyCode.RightArrow);
        Press(realm, KeyCode.Return);
        Assert.Equal((1, null), (answer, Realm.Top));

        // Escape closes the question without an answer.
        Ask();
        Press(realm, KeyCode.Escape);
        Assert.Equal((-1, null), (answer, Realm.Top));

        // A click on a button answers.
        Ask();
        (float x, float y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | 1);
        realm.Run.Click(x, y);
        Assert.Equal((1, null), (answer, Realm.Top));

        // A finger on a button answers, too.
        Ask();
        (x, y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | 1);
        Do(realm, new(InputKind.TouchDown, 1, x, y), new(InputKind.TouchUp, 1, x, y));
        Assert.Equal((1, null), (answer, Realm.Top));

        // A message with nothing to choose closes wherever somebody clicks.
        Ask("了解");
        realm.Run.Click(20, 780);
        Assert.Equal((0, null), (answer, Realm.Top));
    }

    [Fact]
    public void Keys_reach_what_is_made_for_a_finger()
    {
        using var realm = new Realm(0);
        int answer = -2;
        // This dialog's second button can't be chosen with the arrow keys.
        realm.Open(SubForm.MakeDialog(SubForm.DIALOG_GACHA_ANNOUNCE, "", method: result => answer = result));
        Press(realm, KeyCode.Tab);
        Press(realm, KeyCode.Tab);
        Do(realm, new(InputKind.KeyDown, (int)KeyCode.LeftShift), new(InputKind.KeyDown, (int)KeyCode.Tab), new(InputKind.KeyUp, (int)KeyCode.Tab),
            new(InputKind.KeyUp, (int)KeyCode.LeftShift));
        // Tab only goes from button to button, and presses none.
        Assert.Equal(-2, answer);
        // Return presses the button that Tab has reached.
        Press(realm, KeyCode.Return);
        Assert.Equal((1, null), (answer, Realm.Top));
    }

    [Fact]
    public void A_price_is_paid_once_and_only_whole()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        int paid = 0;
        var prices = new Cost[] { new(2, AppData.CURRENCY_POINT, Param.Wood), new(3, AppData.CURRENCY_POINT, Param.Wood),
            new(10, AppData.CURRENCY_COIN, PointType: -1) };
        (int wood, int coins) = (state.GetPoint(Param.Wood), state.GetCoin());
        // A new realm has some wood.
        Assert.True(wood >= 5);
        // A new realm has some glints.
        Assert.True(coins >= 10);
        // Who has enough pays all prices together. Glints among them are asked for, with "No" chosen.
        realm.Open(SubForm.CreatePayCost(done => paid += done ? 1 : 100, prices));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((0, wood, coins, null), (paid, state.GetPoint(Param.Wood), state.GetCoin(), Realm.Top));
        realm.Open(SubForm.CreatePayCost(done => paid += done ? 1 : 100, prices));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.Equal((1, wood - 5, coins - 10), (paid, state.GetPoint(Param.Wood), state.GetCoin()));
        Assert.Null(Realm.Top);

        // Each of the two prices could be paid, but not both.
        (wood, coins) = (state.GetPoint(Param.Wood), state.GetCoin());
        prices = [new(wood - 1, AppData.CURRENCY_POINT, Param.Wood), new(4, AppData.CURRENCY_POINT, Param.Wood)];
        realm.Open(SubForm.CreatePayCost(_ => paid++, prices));
        Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
        // When the player lacks a part of a price, glints are asked for that part only.
        Assert.Contains($"<pic={Param.PicKeys[Param.Wood]}>3", Realm.Top!.text_);
        Assert.Contains($"<pic=money>{state.CalcCostSubstituteCoin(3, AppData.CURRENCY_POINT, Param.Wood)}", Realm.Top.text_);
        realm.Press(Canvas.KEY_SELECT);
        // Who doesn't want to make up for what's missing with glints pays nothing.
        Assert.Equal((1, wood, coins), (paid, state.GetPoint(Param.Wood), state.GetCoin()));
        Assert.Null(Realm.Top);

        // With a yes, glints make up for what is missing.
        realm.Open(SubForm.CreatePayCost(_ => paid++, prices));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.Equal((2, 0), (paid, state.GetPoint(Param.Wood)));
        Assert.Equal(coins - state.CalcCostSubstituteCoin(3, AppData.CURRENCY_POINT, Param.Wood), state.GetCoin());
        Assert.Null(Realm.Top);

        // Who has no glints, either, gets nothing.
        state.SubCoin(state.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        state.AddPoint(Param.Wood, 5);
        foreach (Cost price in (Cost[])[new(7, AppData.CURRENCY_POINT, Param.Wood), new(1, AppData.CURRENCY_COIN, PointType: -1)])
        {
            realm.Open(SubForm.CreatePayCost(_ => paid++, [price, new(1, AppData.CURRENCY_POINT, Param.Wood)]));
            realm.Press(Canvas.KEY_RIGHT);
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(3);
            Assert.Equal((2, 5), (paid, state.GetPoint(Param.Wood)));
            state.PopAllSubForms();
        }
        // Who has enough for only one of two things gets and pays nothing.
        state.AddCoin(10, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Open(SubForm.CreatePayCost(_ => paid++, [new(10, AppData.CURRENCY_COIN, PointType: -1), new(6, AppData.CURRENCY_POINT, Param.Wood)]));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.Equal((2, 5, 10), (paid, state.GetPoint(Param.Wood), state.GetCoin()));
    }

    [Theory]
    [InlineData(100, 5, true, 2)]
    [InlineData(15, 0, true, 7)]
    [InlineData(100, 0, false, 2)]
    public void Glints_end_a_wait_that_isnt_over(int secondsLeft, int price, bool isOver, int glints)
    {
        using var realm = new Realm(0);
        Realm.State.SubCoin(Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        Realm.State.AddCoin(glints + price, system.coin.MyCoin.LOGTYPE_GAME);
        bool hasEnded = false;
        realm.Open(SubForm.MakeTimeShorteningDialog("?", 5, () => secondsLeft, () => hasEnded = true)).select_ = SubForm.Yes;
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_SELECT);
        // Glints end a wait. Whoever has too few glints keeps waiting, and to skip the last seconds costs nothing.
        Assert.Equal((isOver, glints), (hasEnded, Realm.State.GetCoin()));
    }

    [Fact]
    public void Pep_and_coins_of_a_town_are_made_up_for_too()
    {
        using var realm = new Realm(0);
        foreach (int currency in (int[])[AppData.CURRENCY_STAMINA, AppData.CURRENCY_GOLD_COIN, AppData.CURRENCY_COPPER_COIN])
        {
            realm.Open(SubForm.CreatePayCost(_ => { }, [new(9999, currency, PointType: -1)]));
            Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
            // A no closes the question.
            realm.Press(Canvas.KEY_SELECT);
            Assert.Null(Realm.Top);
        }
    }

    /// <summary>The king has it, too, unless he goes by one of his own.</summary>
    [Theory]
    [InlineData("Wible", "Wobble")]
    [InlineData("Rex", "Rex")]
    public void The_player_gets_another_name_without_a_server(string king, string renamed)
    {
        using var realm = new Realm(0);
        Realm.State.save.strs![AppData.SAVES_NAME] = "Wible";
        Entity ruler = RealmSystem.GetKing(Realm.World)!;
        ruler.human.name = king;
        realm.Open(new NameChange());
        Press(realm, KeyCode.Return);
        for (int i = 0; i < 30; i++) Press(realm, KeyCode.Backspace);
        Do(realm, new(InputKind.Text, Text: "Wobble"), new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return));
        // Whoever has written a name only has to press on.
        Press(realm, KeyCode.Return);
        // Also without a server the player gets the new name, and is back on the map.
        Assert.True(realm.Run.Await(() => AppData.GetInstance().IsTopFormGame(), 30, seconds: 20));
        Assert.Equal("Wobble", system.friend.ui.FriendData.GetInstance().GetFriendName().TrimEnd('\b'));
        // The ruler goes by the player's name, too, unless they have one of their own.
        Assert.Equal(renamed, ruler.human.name.TrimEnd('\b'));
        // The new name stands in the menu.
        realm.Open(new MainMenu());
        Assert.Contains(realm.Read(), text => text.Contains("Wobble"));
    }

    [Fact]
    public void Settings_count_at_once_and_in_the_next_game()
    {
        (int Setting, string Help)[] switches =
        [
            (GameView.VALUE_DRAW_NIGHT, "Evenings and nights"), (GameView.VALUE_DRAW, "Low draws"), (GameView.VALUE_AUTO_SAVE, "How often the game saves"),
            (GameView.VALUE_ZOOM_OUT, "How far away"), (GameView.VALUE_EVENT_CUT, "Skip spares you"),
        ];
        int[] chosen;
        NullHost host;
        using (var realm = new Realm(0))
        {
            host = realm.Run.Host;
            realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => Data.warehouseData[chip.facilityData!.dataId] is { materialType: Param.Item } store
                && !store.Check(WarehouseData.FLAG_HIDE_CONTENTS), MapChipData.TYPE_WAREHOUSE);
            ItemData tool = Data.itemData.First(row => row?.Check(ItemData.FLAG_TOOL) == true);
            Realm.State.AddItem(realm.Town, tool, 1);
            Entity stored = Realm.World.GetSubSet(ComponentType.Product).entities.First(e => e.product.data == tool);
            // While the map is drawn with full care, the goods in open stores are seen.
            Assert.False(stored.hasInvisible);
            SubForm menu = realm.Open(new Settings());
            GameForm map = Realm.State.frmGame;
            int farthest = map.GetScaleMin();
            // An arrow key changes how well the map is drawn.
            Press(realm, KeyCode.RightArrow);
            Assert.NotEqual(0, Realm.State.GetPriority());
            // While the map is drawn with less care, it can't be seen from as far away.
            Assert.True(map.GetScaleMin() > farthest);
            // While the map is drawn with less care, the goods in open stores aren't shown.
            Assert.True(stored.hasInvisible);
            // A click brings the full picture back.
            (float x, float y) = Realm.Locate(GameView.ID_KEYDOWN, GameView.VALUE_QUALITY);
            realm.Run.Click(x, y);
            Assert.Equal((0, false), (Realm.State.GetPriority(), stored.hasInvisible));

            // The last settings are on the second page, and one of them leads to the keys.
            Press(realm, KeyCode.UpArrow);
            Press(realm, KeyCode.Return);
            Assert.IsType<lumet.tarn.form.ControllerForm>(FormManager.GetInstance().GetTopForm());
            Press(realm, KeyCode.Escape);
            Assert.Same(menu, FormManager.GetInstance().GetTopForm());
            for (int i = 0; i < 3; i++) Press(realm, KeyCode.UpArrow);
            int volume = menu.GetTouchValue(GameView.VALUE_BGM_VOLUME, 0);
            // How loud the music is stands on the second page, and can be changed from there.
            Assert.Equal((1, 5), (menu.page_, volume));
            // Each setting says what it is for.
            Assert.Contains("How loud the music plays", realm.Read());
            // Left and right change how loud the music is, at once.
            Press(realm, KeyCode.LeftArrow);
            Press(realm, KeyCode.LeftArrow);
            Assert.Equal((3, 3 * MyFormBase.VolumeStep),
                (menu.GetTouchValue(GameView.VALUE_BGM_VOLUME, 0), SoundPlayer.GetInstance().GetVolume(SoundPlayer.TYPE_BGM)));

            // With the mouse one drags the bar to change how loud it is.
            TouchComponent bar = GameView.GetInstance().GetComponent(GameView.ID_TRACKBAR, GameView.VALUE_SE_VOLUME)!;
            (x, y) = Realm.Locate(GameView.ID_TRACKBAR, GameView.VALUE_SE_VOLUME);
            float left = x - bar.width * GameView.GetInstance().GetScaleRatio() / 100;
            Do(realm, new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y), new(InputKind.MouseMove, 0, left, y),
                new(InputKind.MouseMove, 0, left - 1, y), new(InputKind.MouseUp, 0, left - 1, y));
            Assert.InRange(menu.GetTouchValue(GameView.VALUE_SE_VOLUME, 0), 0, 4);

            // Once the map is drawn with full care again, the player can see it from as far away as before.
            Assert.Equal(farthest, map.GetScaleMin());
            // An arrow key switches each setting.
            foreach ((int setting, string help) in switches)
            {
                int before = menu.GetTouchValue(setting, 0);
                for (int i = 0; i < 12 && !realm.Read().Exists(text => text.StartsWith(help)); i++) Press(realm, KeyCode.DownArrow);
                Press(realm, KeyCode.RightArrow);
                Assert.Equal((help, 1 - before), (help, menu.GetTouchValue(setting, 0)));
            }
            chosen = Array.ConvertAll(switches, row => menu.GetTouchValue(row.Setting, 0));
            // At loudness 0 nothing is heard, at once.
            menu.SetTouchValue(GameView.VALUE_SE_VOLUME, 0);
            Assert.True(SoundPlayer.GetInstance().IsMute(SoundPlayer.TYPE_SE));
            // The music can be silent while effects are heard, and comes back as loud as it's set.
            foreach (int level in new[] { 0, 3 })
            {
                menu.SetTouchValue(GameView.VALUE_SE_VOLUME, 4);
                menu.SetTouchValue(GameView.VALUE_BGM_VOLUME, level);
                Assert.Equal((level == 0, level * MyFormBase.VolumeStep, 4 * MyFormBase.VolumeStep), (SoundPlayer.GetInstance().IsMute(SoundPlayer.TYPE_BGM),
                    SoundPlayer.GetInstance().GetVolume(SoundPlayer.TYPE_BGM), SoundPlayer.GetInstance().GetVolume(SoundPlayer.TYPE_SE)));
            }
            menu.SetTouchValue(GameView.VALUE_SE_VOLUME, 0);
            // Whoever wants no stories is spared them from now on.
            Assert.True(Realm.State.IsEventCut());
            // With the setting for it, the player can zoom further out.
            Assert.Equal(menu.GetTouchValue(GameView.VALUE_ZOOM_OUT, 0) == 0, map.GetScaleMin() < farthest);
            // Escape leads back to the map.
            Press(realm, KeyCode.Escape);
            Assert.Null(Realm.Top);
        }
        MyFormBase.SetVolume(SoundPlayer.TYPE_SE, 5);
        // The next game begins with the same settings.
        using GameRun next = new GameRun(host).AwaitTitle();
        Assert.Equal(3, Realm.State.sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL]);
        Assert.Equal(chosen, Array.ConvertAll(switches, row => Realm.State.frmBoot_!.GetTouchValue(row.Setting, 0)));
        Assert.True(SoundPlayer.GetInstance().IsMute(SoundPlayer.TYPE_SE));
    }

    [Fact]
    public void A_key_does_one_thing_only_and_the_next_game_knows_it()
    {
        using var realm = new Realm(0);
        KeyConfig.ResetKeyboard();
        try
        {
            (KeyCode up, KeyCode left) = (KeyConfig.GetKeySetting(KeyConfig.COMMAND_UP), KeyConfig.GetKeySetting(KeyConfig.COMMAND_LEFT));
            Assert.NotEqual(up, left);
            lumet.tarn.form.ControllerForm.OpenKeyboardConfig();
            realm.Run.Step(5);
            Press(realm, KeyCode.Return);
            Press(realm, left);
            Press(realm, left);
            Assert.Equal(left, KeyConfig.GetKeySetting(KeyConfig.COMMAND_UP));
            // The command that had the key before gets the one that has become free.
            Assert.Equal(up, KeyConfig.GetKeySetting(KeyConfig.COMMAND_LEFT));
            KeyConfig.DefaultKeyConfig();
            KeyConfig.LoadKeyConfig();
            // The next start knows the chosen keys.
            Assert.Equal((left, up), (KeyConfig.GetKeySetting(KeyConfig.COMMAND_UP), KeyConfig.GetKeySetting(KeyConfig.COMMAND_LEFT)));

            // Keys that press the buttons at the bottom can be chosen like any other.
            foreach (int button in new[] { KeyConfig.COMMAND_SOFT1, KeyConfig.COMMAND_SOFT2 })
            {
                KeyCode key = KeyConfig.GetKeySetting(button);
                Press(realm, KeyCode.Return);
                Press(realm, key);
                Press(realm, key);
                Assert.Equal(key, KeyConfig.GetKeySetting(KeyConfig.COMMAND_UP));
            }
            // Keys that were set back are so in the next game, too.
            KeyConfig.ResetKeyboard();
            Assert.DoesNotContain("_keyconfig_key_up", File.ReadAllText(Path.Combine(lumet.tarn.io.Storage.DataPath, "preferences.json")));
        }
        finally
        {
            KeyConfig.ResetKeyboard();
        }
    }

    [Fact]
    public void A_save_by_hand_says_when_it_is_done()
    {
        NullHost host;
        using (var realm = new Realm(0))
        {
            host = realm.Run.Host;
            realm.Town.town.name = "Puddle";
            Realm.World.GetSystem<ShortcutSystem>().ToggleShowHide();
            Realm.State.AddCoin(77 - Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
            Realm.State.delayEvents_.Add(new DelayEvent([[(int)ext.util.Script.Type.Delay, 9000], [(int)ext.util.Script.Type.Coin, 5]], 1, 9000, null));
            SubForm menu = realm.Open(new Save());
            Assert.Equal(SubForm.LT("ゲームセーブ完了"), menu.text_);
            // One press closes the message.
            realm.Press(Canvas.KEY_SELECT);
            Assert.Null(Realm.Top);
            // The map has a button of its own for saving.
            realm.AwaitView();
            realm.Live(GameRun.Look);
            realm.Press(Canvas.KEY_SOFT1);
            Assert.IsType<Save>(Realm.Top);
        }
        using GameRun next = new GameRun(host).ReachMap();
        // The next game has all that was saved, also presents that are still to come.
        Assert.Contains(Realm.State.delayEvents_, present => present.script is [_, [(int)ext.util.Script.Type.Coin, 5]] && present.wait > 8000);
        Assert.Equal(("Puddle", 77), (Realm.World.GetSystem<TownSystem>().townsCache[0].town.name, Realm.State.GetCoin()));
        // Buttons of the map that the player has folded away are still hidden in the next game.
        Assert.False(ShortcutSystem.showsButtons);
    }

    [Fact]
    public void A_save_by_hand_that_fails_says_why()
    {
        using var realm = new Realm(0);
        realm.Run.Expects<IOException>();
        lumet.tarn.io.SafeFile.Disk = _ => throw new IOException("No space");
        try
        {
            // Save in the menu saves at once. When it can't, it says why.
            Assert.Contains("folder be written to", realm.Open(new Save()).text_);
        }
        finally
        {
            lumet.tarn.io.SafeFile.Disk = null;
        }
    }

    /// <summary>It leads to more of them.</summary>
    [Fact]
    public void Whoever_has_too_few_glints_is_told_and_pays_nothing()
    {
        using var realm = new Realm(0);
        Realm.State.SubCoin(Realm.State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        Realm.State.AddCoin(4, system.coin.MyCoin.LOGTYPE_GAME);
        bool isPaid = false;
        SubForm.AskToPay(5, () => isPaid = true);
        realm.Run.Step(3);
        realm.Listen();
        Assert.IsType<MessageDialog>(Realm.Top);
        // Whoever has too few glints is led to where there are more, and pays nothing.
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<CoinShop>(Realm.Top);
        Assert.Equal((4, false), (Realm.State.GetCoin(), isPaid));
    }

    /// <summary>For glints, unless there's a tonic; what lies in the halls costs nothing.</summary>
    [Fact]
    public void Pep_is_filled_up_with_what_the_player_chooses()
    {
        using var realm = new Realm(0);
        ItemData tonic = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_RCV_ENERGY });
        tonic.SubStock(tonic.stock);
        Realm.State.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin();
        // Without a tonic pep costs glints.
        Assert.Equal((Realm.State.GetMaxStamina(), 0), (Fill(SubForm.Yes), tonic.stock));
        Assert.Equal(glints - 7, Realm.State.GetCoin());
        // Who has a tonic drinks that.
        tonic.AddStock(2);
        Assert.Equal((Realm.State.GetMaxStamina(), 1), (Fill(SubForm.Yes), tonic.stock));
        // What lies in the halls costs nothing.
        Param.SetValue(realm.Town.town.townhall, Param.StaminaStock, 3, force: true);
        Assert.Equal((3, 1, glints - 7), (Fill(0), tonic.stock, Realm.State.GetCoin()));
        tonic.SubStock(1);
        Realm.State.PayCoin(Realm.State.GetCoin() - 6);
        // Who has neither a tonic nor the glints gets no pep.
        Assert.Equal((0, 6), (Fill(SubForm.Yes), Realm.State.GetCoin()));

        int Fill(int answer)
        {
            Realm.State.SubStamina(Realm.State.GetStamina());
            realm.Open(SubForm.MakeStaminaRecoverDialog("?", 7)).select_ = answer;
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(5);
            Realm.State.PopAllSubForms();
            return Realm.State.GetStamina();
        }
    }

    [Fact]
    public void Before_the_first_page_of_the_manual_comes_its_last_one()
    {
        using var realm = new Realm(0);
        string farewell = Language.LT("遊んでくれてありがとう!");
        realm.Open(new Manual());
        List<string> first = realm.Read();
        Assert.DoesNotContain(farewell, first);
        // The help says on which of its pages one is.
        Assert.Contains(first, text => text.StartsWith(Language.LT("遊び方") + " 1 / "));
        realm.Press(Canvas.KEY_LEFT);
        List<string> last = realm.Read();
        // Before the first page comes the last one.
        Assert.Contains(farewell, last);
        Assert.DoesNotContain(last, text => text.StartsWith(Language.LT("遊び方") + " 1 / "));
    }

    [Fact]
    public void The_manual_tells_of_a_gamepads_buttons_only_whoever_uses_one()
    {
        using var realm = new Realm(0);
        new KeyHands(realm.Run).Press(KeyCode.UpArrow);
        int pages = CountPages();
        new PadHands(realm.Run).Press(PadHands.Down);
        // The manual has a page about the buttons of a gamepad, but only for those who use one.
        Assert.Equal(pages + 1, CountPages());

        int CountPages()
        {
            realm.Open(new Manual());
            int pages = int.Parse(realm.Read().First(text => text.StartsWith(Language.LT("遊び方"))).Split(" / ")[1]);
            Realm.State.PopAllSubForms();
            return pages;
        }
    }

    [Fact]
    public void The_menu_saves_and_counts_what_is_new()
    {
        using var realm = new Realm();
        SubForm menu = realm.Open(new MainMenu());
        realm.Press(Canvas.KEY_SOFT1);
        Assert.IsType<Save>(Realm.Top);
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
        foreach (SkillData? skill in Data.skillData) skill?.new_ = false;
        int before = Count();
        foreach (SkillData skill in Data.skillData.Where(row => row != null).Take(7)) skill.new_ = true;
        // A circle counts what is new in each list.
        Assert.Equal(before + 1, Count());
        foreach (EquipData? piece in Data.equipData) piece?.new_ = false;
        foreach (EquipData piece in Data.equipData.Where(row => row != null && !row.Check(EquipData.FLAG_EMPTY)).Take(7)) piece.new_ = true;
        Assert.Equal(before + 2, Count());

        // Counts the lists that have a 7 in the circle beside their button.
        int Count()
        {
            realm.Open(SubForm.CreateSubMenu(40, 100, blur: false, showNewsBanner: false, popupDrawFunc: null, SubMenuIds.ListMenuList));
            int sevens = realm.Read().Count(text => text == "7");
            realm.Press(Canvas.KEY_SOFT2);
            // The way back closes the menu.
            Assert.Null(Realm.Top);
            return sevens;
        }
    }

    [Fact]
    public void Each_entry_of_the_menus_leads_to_its_screen()
    {
        using var realm = new Realm();
        string[] entries = ["住民一覧", "設定変更", "王国の情報", "秘宝", "ﾓﾝｽﾀｰ図鑑"];
        Type[] screens = [typeof(ResidentList), typeof(Settings), typeof(RealmInfo), typeof(ValuableList), typeof(MonsterList)];
        SubForm menu = realm.Open(new MainMenu());
        List<Type> found = [];
        for (int row = 0; row < menu.scrollList_!.elementsNum - 1; row++)
        {
            realm.Choose(row);
            if (Realm.Top is { } top && top != menu) found.Add(top.GetType());
            while (FormManager.GetInstance().GetTopForm() is { } form && form != menu)
            {
                form.Pop();
                realm.Run.Step(3);
            }
        }
        Assert.All(screens, screen => Assert.Contains(screen, found));

        // The button for the lists leads to a few more screens.
        var mouse = Hands.Make("mouse", realm.Run);
        long last = 0;
        foreach ((int id, Type list) in ((int, Type)[])[(SubMenuIds.ResidentList, typeof(ResidentList)), (SubMenuIds.Equipment, typeof(ItemBox)),
            (SubMenuIds.Skill, typeof(ItemBox)), (SubMenuIds.BuildingList, typeof(BuildingList))])
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateSubMenu(40, 100, blur: false, showNewsBanner: false, popupDrawFunc: null, SubMenuIds.ListMenuList));
            realm.Run.Step(GameRun.Look);
            // In the menu of the lists, the focus frame begins at the list that the player opened last.
            if (last != 0) Assert.Equal(last, Realm.Top!.FirstTouch);
            last = TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_BUTTON | Array.IndexOf(SubMenuIds.ListMenuList, id));
            // In the menu of the lists each button opens its own list.
            Assert.True(mouse.Choose(last));
            Assert.IsType(list, Realm.Top);
            if (list == typeof(ItemBox)) Assert.Equal(id - SubMenuIds.GrobalItem, Realm.Top!.select_);
        }
    }

    /// <summary>So much isn't spent by a slip of the finger.</summary>
    [Fact]
    public void A_thousand_glints_are_asked_for_twice()
    {
        using var realm = new Realm(0);
        Realm.State.AddCoin(500_000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin(), paid = 0;
        int wood = Enumerable.Range(1, 1000).Select(i => 100 * i)
            .First(count => Realm.State.CalcCostSubstituteCoin(count - Realm.State.GetPoint(Param.Wood), AppData.CURRENCY_POINT, Param.Wood) >= 1000);
        realm.Open(SubForm.CreatePayCost(_ => paid++, [new(wood, AppData.CURRENCY_POINT, Param.Wood)]));
        realm.Agree();
        // A thousand glints or more are asked for a second time before they are paid.
        Assert.Equal((0, glints), (paid, Realm.State.GetCoin()));
        // Only the second yes pays a thousand glints.
        realm.Agree();
        realm.Run.Step(3);
        Assert.Equal(1, paid);
        Assert.True(glints - Realm.State.GetCoin() >= 1000);
        // A thousand glints that end a wait are asked for twice, too.
        realm.Open(SubForm.MakeTimeShorteningDialog("?", 1000, () => 100, () => paid++));
        realm.Agree();
        Assert.Equal(1, paid);
        realm.Agree();
        // When it costs a thousand glints to end a wait, the wait ends with the player's second yes.
        Assert.Equal(2, paid);
    }
}
