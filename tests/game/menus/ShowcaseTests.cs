namespace tests.menus;

public class ShowcaseTests
{
    /// <summary>The host's number of the right stick, pressed in.</summary>
    private const int PadStick = 8;

    /// <summary>Whoever adds a menu that needs more than its type says in the showcase what it opens with.</summary>
    [Fact]
    public void Every_kind_of_menu_opens_and_draws()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        var failures = new List<string>();
        foreach ((string name, int type) in Showcase.Types)
        {
            try
            {
                if (Showcase.Create(realm, type) is not { } menu) continue;
                AppData.GetInstance().Push(menu);
                run.Step(30);
            }
            catch (Exception e)
            {
                failures.Add($"{name}: {e.GetType().Name} {e.Message} {e.StackTrace?.Split('\n').Take(3).Aggregate("", (a, b) => a + b)}");
            }
            AppData.GetInstance().PopAllSubForms();
            run.Step(2);
            if (run.Errors != "")
            {
                failures.Add(name + ": " + run.Errors);
                break;
            }
        }
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>In a list the arrow keys choose, and what is chosen is what the select key takes.</summary>
    [Theory]
    [InlineData(SubForm.TYPE_GACHA_TYPE_SELECT)]
    [InlineData(SubForm.TYPE_MATERIAL_SHOP_LIST)]
    [InlineData(SubForm.TYPE_RESEARCH_SELECT)]
    [InlineData(SubForm.TYPE_HOUSE_POLICY)]
    [InlineData(SubForm.TYPE_CART_SETTING_RES)]
    [InlineData(SubForm.TYPE_JOB_SHOP_LIST)]
    public void Arrow_keys_choose_in_a_list(int type)
    {
        using var run = new GameRun();
        SubForm menu = Showcase.Create(Realm.MakeSample(run), type)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        int before = menu.select_;
        Canvas.GetInstance().KeyClick(Canvas.KEY_DOWN);
        run.Step(5);
        Assert.NotEqual(before, menu.select_);
        // What the arrow keys have marked is what the select key takes.
        Assert.Equal(menu.scrollList_!.GetCursorIndex(), menu.select_);
    }

    /// <summary>Players press on through a scene that needs no key. The next press mustn't open the shop whose button stands above it.</summary>
    [Fact]
    public void Pressing_on_never_chooses_the_button_for_glints()
    {
        using var run = new GameRun();
        AppData.GetInstance().Push(Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_OPEN_PRODUCTION)!);
        var pad = new PadHands(run);
        for (int i = 0; i < 10; i++)
        {
            pad.Confirm();
            Assert.NotEqual(TouchComponent.GetKey(GameView.ID_BUTTON, StatusRenderSystem.CoinButton), GameView.GetInstance().FocusKey);
        }
    }

    /// <summary>Fingers have room around each button, but none on what is seen of its neighbour.</summary>
    [Theory]
    [InlineData(SubForm.TYPE_RELOCATION_SHOP, GameView.VALUE_SELECT, true)]
    [InlineData(SubForm.TYPE_RESIDENT_GROW, GameView.VALUE_SELECT2, false)]
    public void A_line_answers_up_to_its_edge(int type, int value, bool isUpperEdge)
    {
        using var run = new GameRun();
        AppData.GetInstance().Push(Showcase.Create(Realm.MakeSample(run), type)!);
        run.Step(20);
        var view = GameView.GetInstance();
        (int x, int y, int w, int h) = Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i))
            .First(area => area.id == GameView.ID_LIST && area.value == value).drawn!.Value;
        float dot = view.GetScaleRatio() / 100;
        (float px, float py) = ((x + w - 1) * dot, (isUpperEdge ? y + 1 : y + h - 1) * dot);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, px, py)]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, px, py)]);
        run.Step(3);
        Assert.True(view.CheckTouch(GameView.ID_LIST, value));
    }

    /// <summary>The party for a fight is chosen by buttons that are made for a finger.</summary>
    [Fact]
    public void A_gamepad_presses_what_a_finger_can()
    {
        using var run = new GameRun();
        SubForm menu = Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_CONQUEST_MEMBER_SELECT)!;
        AppData.GetInstance().Push(menu);
        run.Host.Pad = [];
        run.Step(20);
        for (int i = 0; i < 40 && FormManager.GetInstance().GetTopForm() == menu; i++)
        {
            run.Host.PadAxes[2] = 1;
            run.Step(2);
            run.Host.PadAxes[2] = 0;
            run.Step(2);
            run.Host.Pad = [PadStick];
            run.Step(3);
            run.Host.Pad = [];
            run.Step(5);
        }
        Assert.NotSame(menu, FormManager.GetInstance().GetTopForm());
    }
}
