using lumet.tarn.form;

namespace tests.screens;

/// <summary>How those without a mouse choose, train and send people.</summary>
public class PartyKeysTests
{
    private static AppData State => AppData.GetInstance();

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    private static long FocusKey => GameView.GetInstance().FocusKey;

    /// <summary>The fight may begin by itself, just when somebody wants to close a list.</summary>
    [Fact]
    public void Escape_never_ends_the_game_as_a_fight_begins()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        GrownRealm.Settle(run, 40);
        var battle = BattleForm.CreateBossBattle(new World(Systems.Battle), realm.MakeConquest(5), guerrilla: true);
        State.Push(battle);
        FormManager.GetInstance().Push(battle, SubForm.CreateBossBattleStart(realm.MakeConquest(5).boss!));
        for (int i = 0; i < 60; i++)
        {
            FormManager.GetInstance().ProcessBackKey(terminate: true);
            Assert.False(FormManager.GetInstance().CheckShowTerminationDialog(), $"Asked after {i} updates, above {Top}.");
            run.Step();
        }
    }

    [Fact]
    public void One_press_leads_to_the_next_person_to_train()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        SubForm menu = Showcase.Create(realm, SubForm.TYPE_RESIDENT_GROW)!;
        State.Push(menu);
        run.Step(20);
        var keys = new KeyHands(run);
        int first = menu.page_ = 0;
        keys.Press(KeyCode.Alpha2);
        // The 2 and the right trigger lead to the next person, the 1 to the one before.
        Assert.Equal(first + 1, menu.page_);
        keys.Press(KeyCode.Alpha1);
        Assert.Equal(first, menu.page_);
        run.Host.Pad = [];
        run.Host.PadAxes[5] = 1;
        run.Step();
        run.Host.PadAxes[5] = 0;
        run.Step(3);
        Assert.Equal(first + 1, menu.page_);
    }

    [Fact]
    public void Who_changes_a_party_comes_back_to_the_button_that_sends_it()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        SubForm menu = Showcase.Create(realm, SubForm.TYPE_CONQUEST_MEMBER_SELECT)!;
        State.Push(menu);
        run.Step(20);
        var keys = new KeyHands(run);
        for (int i = 1; i <= 2; i++)
        {
            keys.Choose(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER2));
            run.Step(20);
            Assert.NotSame(menu, Top);
            for (int down = 0; down < i; down++) keys.Press(KeyCode.DownArrow);
            keys.Press(KeyCode.Return);
            run.Step(10);
            keys.Press(KeyCode.F2);
            run.Step(20);
            Assert.Same(menu, Top);
            Assert.Equal(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER1), FocusKey);
        }
    }

    [Fact]
    public void On_the_stage_a_party_leads_on_to_the_fight()
    {
        using var realm = new Realm(3);
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD);
        realm.Run.Host.Pad = [];
        var hands = new PadHands(realm.Run);
        hands.Confirm();
        SubForm menu = realm.Open(FacilitySystem.CreateSurpriseDungeon(stage));
        realm.Run.Step(20);
        // The stage's menu can be used once the game has checked today's date, which takes longer on a busy machine.
        Assert.True(realm.Run.Await(() => Top == menu));
        for (int i = 1; i <= 2; i++)
        {
            hands.Choose(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER1));
            realm.Run.Step(20);
            // The button for the party opens the list of people.
            Assert.True(realm.Run.Await(() => Top != menu && Top is not system.form.ConnectForm));
            for (int down = 1; down < i; down++) hands.PressArrow(isAcross: false, isOn: true);
            hands.Confirm();
            realm.Run.Step(10);
            hands.Press(PadHands.R);
            realm.Run.Step(20);
            // Who has chosen a party comes back to the button that sends it.
            Assert.True(realm.Run.Await(() => Top == menu));
            Assert.Equal(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER2), FocusKey);
        }

        // The fight takes pep, and a star who has often lost has trained meanwhile.
        Realm.State.AddStamina(100);
        foreach (SpecialBossData row in Data.specialBossData) row.AddDefeatCount(10);
        int pep = Realm.State.GetStamina();
        hands.Confirm();
        Assert.True(realm.Run.Await(() => FormManager.GetInstance().EnumerateForms().Any(form => form is BattleForm { battleSystem_: not null })));
        Assert.True(Realm.State.GetStamina() < pep);
        Entity star = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_.OpponentTeam.Member.Leader;
        Assert.Contains(Data.specialBossData, row => row.boss == star.monster.dataId && row.level + 2 == star.monster.level);
    }
}
