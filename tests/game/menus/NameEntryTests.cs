using lumet.tarn.panel;

namespace tests.menus;

public class NameEntryTests
{
    private static void Do(Realm realm, params InputEvent[] events)
    {
        foreach (InputEvent e in events) realm.Run.Host.Script.Enqueue([e]);
        realm.Run.Step(events.Length + 1);
    }

    [Fact]
    public void A_town_is_named_with_keyboard_and_mouse()
    {
        using var realm = new Realm(0);
        int before = CountNames();
        SubForm menu = realm.Open(SubForm.CreateNewTownhall(realm.Town));
        Assert.True(CountNames() > before, "The window doesn't show the name that the town has.");
        realm.Press(Canvas.KEY_USER2);
        // A button opens the box for a new name.
        Assert.True(FepPanel.IsOpen());
        // A name of blanks is refused, and asked for again.
        Do(realm, new(InputKind.Text, Text: "  "), new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return));
        Assert.NotSame(menu, FormManager.GetInstance().GetTopForm());
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(FepPanel.IsOpen, 60));

        // Letters that no typeface has would look empty.
        Do(realm, new(InputKind.Text, Text: "\U0001F9A6"), new(InputKind.Text, Text: "Pu\u05D0ddle"));
        Do(realm, new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return));
        // Return closes the box, and letters that can't be shown are left out of the name.
        Assert.False(FepPanel.IsOpen());
        Assert.Equal("Puddle", realm.Town.town.name.TrimEnd('\b'));
        // The key that closed the box doesn't reach the menu below.
        Assert.Same(menu, Realm.Top);

        int CountNames() => realm.Read().Count(text => text == realm.Town.town.name);
    }

    [Fact]
    public void Only_the_box_hears_the_player_while_it_is_open()
    {
        using var realm = new Realm(0);
        SubForm menu = realm.Open(SubForm.CreateNewTownhall(realm.Town));
        string name = realm.Town.town.name;
        NullHost host = realm.Run.Host;
        var canvas = Canvas.GetInstance();
        void Ask()
        {
            // The key or click that closed the box never reaches the menu below.
            Assert.Same(menu, Realm.Top);
            realm.Press(Canvas.KEY_USER2);
            Assert.True(FepPanel.IsOpen());
            realm.Run.Step(GameRun.Look);
        }

        Ask();
        Do(realm, new InputEvent(InputKind.KeyDown, (int)KeyCode.Return));
        // Return closes the box.
        Assert.False(FepPanel.IsOpen());
        // A key that is still held from before closes nothing.
        Ask();
        Do(realm, new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyDown, (int)KeyCode.Return));
        Assert.True(FepPanel.IsOpen());
        // Escape first gives up what is being composed, and only then closes the box.
        Do(realm, new(InputKind.Composition, 1, Text: "ね"), new(InputKind.KeyDown, (int)KeyCode.Escape), new(InputKind.KeyUp, (int)KeyCode.Escape));
        Assert.True(FepPanel.IsOpen());
        Do(realm, new(InputKind.Composition, Text: ""), new(InputKind.KeyDown, (int)KeyCode.Escape));
        Assert.False(FepPanel.IsOpen());
        realm.Run.Step(20);
        // The key that closed the box doesn't reach the game, however long it's held.
        Assert.False(canvas.CheckKeyState(-1));
        Do(realm, new(InputKind.KeyUp, (int)KeyCode.Escape), new(InputKind.KeyUp, (int)KeyCode.Return));

        // The box has a button that takes the name. It stands over the menu's own, which don't hear the click.
        Ask();
        Do(realm, new(InputKind.Text, Text: "Brook"), new(InputKind.MouseMove, 0, 360, 348), new(InputKind.MouseDown, 0, 360, 348));
        Assert.False(FepPanel.IsOpen());
        Do(realm, new(InputKind.MouseMove, 0, 300, 500), new(InputKind.MouseUp, 0, 300, 500));
        Assert.Equal("Brook", realm.Town.town.name.TrimEnd('\b'));

        try
        {
            host.Pad = [];
            realm.Run.Step(2);
            Ask();
            Do(realm, new InputEvent(InputKind.Text, Text: "Ford"));
            host.Pad.Add(0);
            realm.Run.Step(2);
            host.Pad.Clear();
            realm.Run.Step(3);
            // A button of the gamepad takes the name, too.
            Assert.Equal("Ford", realm.Town.town.name.TrimEnd('\b'));
            Ask();
        }
        finally
        {
            Config.JOYSTICK_ENABLE = false;
        }
    }
}
