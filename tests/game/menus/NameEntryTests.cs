using form;
using lumet.host;
using lumet.tarn.panel;
using lumet.tarn.ui;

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
        SubForm menu = realm.Open(SubForm.CreateNewTownhall(realm.Town));
        realm.Press(Canvas.KEY_USER2);
        Assert.True(FepPanel.IsOpen());
        // A name of blanks is refused, and asked for again.
        Do(realm, new(InputKind.Text, Text: "  "), new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return));
        Assert.NotSame(menu, FormManager.GetInstance().GetTopForm());
        // Keys count again a moment later.
        System.Threading.Thread.Sleep(120);
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(FepPanel.IsOpen, 60));

        Do(realm, new(InputKind.Text, Text: "Puddle"), new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return));
        Assert.False(FepPanel.IsOpen());
        Assert.Equal("Puddle", realm.Town.town.name.TrimEnd('\b'));
        // The key that closed the box doesn't reach the menu below.
        Assert.Same(menu, Realm.Top);
    }
}
