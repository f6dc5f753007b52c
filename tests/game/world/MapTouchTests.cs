/*
 * Checks how touches and key presses on the map become camera moves and notices about residents.
 * Each test starts its own Realm and feeds it input at one of two levels: events sent straight to
 * the world, or raw mouse and key input that has to pass through the game's own handling first.
 * Steps of the realm must run after the input before a test reads the camera, the popup bars or a
 * count of events. Realm.World is static, so the two properties look up the form and the system at
 * each use and hold no object from an earlier realm.
 */
using game.popupBar;

namespace tests.world;

/// <summary>What comes of a touch on the map.</summary>
public class MapTouchTests
{
    private static GameForm Map => AppData.GetInstance().frmGame;

    private static InfoSystem Info => Realm.World.GetSystem<InfoSystem>();

    [Fact]
    public void The_view_goes_along_with_whom_the_player_touches_until_the_map_is_moved()
    {
        using Realm realm = new Realm(1).Calm();
        Entity person = realm.People[0];
        if (person.hasInvisible) person.RemoveInvisible();
        Pos feet = AppData.ToScreenPos(person, offsetsByCamera: false);
        // Without the camera's offset this is a place on the map, so it can be compared with camX_
        // plus half the view. Fifteen above the feet lies on the body.
        var touch = new Vector2D<int>(feet.x, feet.y - 15);
        Realm.World.Send(EventType.CameraTouchDown, touch);
        Realm.World.Send(EventType.CameraTouchClick, touch);
        // A bar at the edge tells of a resident who is touched.
        Assert.NotNull(Info.SearchPopupBarTypeOf(PopupBarIds.TypeResidentInfo));
        realm.Live(3);
        // After a touch on somebody the view goes along with them.
        Assert.InRange(Leave(), 0, 60);

        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.LeftArrow)]);
        realm.Live(3);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.LeftArrow)]);
        realm.Live(3);
        // Whoever moves the map follows nobody any longer.
        Assert.InRange(Leave(), 150, 1000);

        // Moves the person on, and measures how far from the middle of the view they are then.
        int Leave()
        {
            // On the screen x minus z runs sideways, so this takes the person 300 to the left. A
            // view that follows makes that up within two steps, down to 60 at most; one that stays
            // leaves at least 150.
            person.position.x -= 300;
            realm.Live(2);
            return Math.Abs(Map.camX_ + Map.GetGameWidth() / 2 - AppData.ToScreenPos(person, offsetsByCamera: false).x);
        }
    }

    /// <summary>Without a mouse the middle of the view points. Four corners show at what.</summary>
    [Fact]
    public void With_keys_a_press_means_who_stands_near_to_the_middle()
    {
        const uint gold = 255u << 24 | 84 << 16 | 214 << 8 | 255;
        using Realm realm = new Realm(1).Calm();
        Entity person = realm.People[0];
        Realm.World.DisableSystem<AISystem>();
        person.Show();
        foreach (Entity other in Realm.World.GetSubSet(ComponentType.Human))
            if (other != person) other.position.x -= 1000;
        var keys = new KeyHands(realm.Run);
        foreach ((int away, bool isNear) in new[] { (70, false), (17, true) })
        {
            keys.Press(KeyCode.DownArrow);
            realm.Live(3);
            Pos feet = AppData.ToScreenPos(person, offsetsByCamera: false);
            (int right, int down) = (Map.camX_ + Map.GetGameWidth() / 2 - away - feet.x, Map.camY_ + Map.GetGameHeight() / 2 + 14 - feet.y);
            // Undoes the projection, in which right = x - z and down = (x + z) / 2. With right =
            // -70 and down = 0, x falls by 35 and z rises by 35, which is 70 to the left at the
            // same height.
            person.position.x += down + right / 2f;
            person.position.z += down - right / 2f;
            person.speed.vx = person.speed.vz = 0;
            realm.Live(3);
            Assert.True(!isNear || realm.ReadFigures().Exists(drawn => drawn.Name == "" && drawn.Rgba == gold), "No corners show who is meant.");
            // A notice left from before would pass for the answer to this press.
            Realm.ClearNotices(PopupBarIds.TypeResidentInfo);
            keys.Press(KeyCode.Return);
            Assert.Equal((away, isNear), (away, Info.SearchPopupBarTypeOf(PopupBarIds.TypeResidentInfo) != null));
        }
    }

    /// <summary>Whoever moves the map, and comes back to where they began, means nothing there.</summary>
    [Fact]
    public void Only_a_tap_on_the_map_touches_what_lies_there()
    {
        using Realm realm = new Realm(0).Calm();
        int touches = 0;
        Realm.World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => touches++);
        var view = GameView.GetInstance();
        float dot = view.GetScaleRatio() / 100f;
        foreach ((string deed, int x, int y, int away, int expected) in new[]
        {
            ("a tap", 60, 150, 0, 1), ("a tap with a shaking finger", 60, 150, 2, 1), ("a drag there and back", 60, 150, 30, 0),
            ("a press on the values of the town", view.GetGameWidth() - 60, 20, 0, 0),
        })
        {
            touches = 0;
            // The steps 0, 1, 2, 1, 0 take a drag of 30 from x = 60 over 75 to 90 and back. It
            // ends where it began, so only the way between tells it from a tap.
            foreach ((InputKind kind, int step) in new[] { (InputKind.MouseMove, 0), (InputKind.MouseDown, 0), (InputKind.MouseMove, 1),
                (InputKind.MouseMove, 2), (InputKind.MouseMove, 1), (InputKind.MouseMove, 0), (InputKind.MouseUp, 0) })
                realm.Run.Host.Script.Enqueue([new InputEvent(kind, 0, (x + away * step / 2) * dot, y * dot)]);
            realm.Live(40);
            Assert.Equal((deed, expected), (deed, touches));
        }
    }

    [Fact]
    public void One_touched_thing_is_told_of_at_a_time()
    {
        using Realm realm = new Realm(1).Calm();
        Info.AddPopupBar(Info.CreateFacilityInfo(realm.Town.town.townhall));
        realm.Live(12);
        Info.AddPopupBar(Info.CreateResidentInfo(realm.People[0]));
        realm.Live(20);
        // Single fails on two bars as well as on none, so the townhall's bar must have gone by
        // now.
        Assert.IsType<ResidentInfoBar>(Assert.Single(Enumerable.Range(0, 9).Select(Info.SearchPopupBar), bar => bar is BottomInfoBar));
    }
}
