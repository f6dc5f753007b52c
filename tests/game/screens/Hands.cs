namespace tests.screens;

/// <summary>A player with one device. What they can choose is what a click could reach.</summary>
internal abstract class Hands(GameRun run)
{
    private const int Grid = 3;
    /// <summary>What spends something, or has just come, doesn't hear those who hurry.</summary>
    protected const int Reading = 10;

    protected readonly GameRun run_ = run;
    private int decided_ = -GameRun.Look;

    /// <summary>Whoever has pressed something looks at what it has brought before they press again.</summary>
    protected void Look()
    {
        if (IApplication.TotalFrames - decided_ is >= 0 and var passed && passed < GameRun.Look) run_.Step(GameRun.Look - passed);
        run_.LookAround();
        decided_ = IApplication.TotalFrames;
    }

    protected static GameView View => GameView.GetInstance();

    public static Hands Make(string device, GameRun run) =>
        device switch { "mouse" => new MouseHands(run), "keys" => new KeyHands(run), _ => new PadHands(run) };

    /// <summary>What a click can reach now. Bars and knobs that are only dragged aren't asked for: arrow keys do the same.</summary>
    public static List<long> GetChoices()
    {
        int width = View.GetGameWidth(), height = View.GetGameHeight();
        var found = new List<long>();
        for (int y = 0; y < height; y += Grid)
            for (int x = 0; x < width; x += Grid)
                if (FindTouched(x, y) is { } area && !found.Contains(area.GetKey()) && IsChoice(area)) found.Add(area.GetKey());
        return found;
    }

    private static bool IsChoice(TouchComponent area) => area.id is not (GameView.ID_CAMERA or GameView.ID_VSCROLLBAR or GameView.ID_VSCROLLBAR2
        or GameView.ID_VSCROLLBAR3 or GameView.ID_VSCROLLBAR4 or GameView.ID_VSCROLLBTN or GameView.ID_SCROLL_TOP or GameView.ID_SCROLL_BOTTOM
        or GameView.ID_TRACKBAR or GameView.ID_UNMARKER or GameView.ID_OVER) && !(area.id == GameView.ID_BUTTON && MenuSystem.IsLocked(area.value));

    internal static TouchComponent? FindTouched(int x, int y)
    {
        TouchComponent? best = null;
        for (int i = 0; i < View.GetComponentLength(); i++)
            if (View.GetComponent(i) is var area && !area.Check(TouchOption.FLAG_THROUGH) && area.Contains(x, y) && !View.IsOnNeighbour(area, x, y)
                && (best == null || area.GetPriority() >= best.GetPriority()))
                best = area;
        return best;
    }

    /// <summary>A button whose middle belongs to another one beside it; null when there's none.</summary>
    public static string? FindStolenTouch()
    {
        for (int i = 0; i < View.GetComponentLength(); i++)
        {
            TouchComponent area = View.GetComponent(i);
            if (area is not { id: GameView.ID_BUTTON or GameView.ID_KEYPRESS or GameView.ID_DLGSEL, drawn: var (x, y, width, height) }) continue;
            (int middleX, int middleY) = (x + width / 2, y + height / 2);
            if (!new Rect(0, 0, View.GetGameWidth(), View.GetGameHeight()).Contains(middleX, middleY)) continue;
            if (FindTouched(middleX, middleY) is { drawn: var (left, top, w, h) } other && other != area && other.GetPriority() == area.GetPriority()
                && !new Rect(left, top, w, h).Contains(middleX, middleY)) return $"{area.id} {area.value:x} is touched as {other.id} {other.value:x}";
        }
        return null;
    }

    protected static TouchComponent? Find(long key)
    {
        for (int i = 0; i < View.GetComponentLength(); i++)
            if (View.GetComponent(i) is var area && area.GetKey() == key) return area;
        return null;
    }

    /// <summary>Presses an area; false when it didn't hear of it.</summary>
    public abstract bool Choose(long key);

    /// <summary>The device's way back.</summary>
    public abstract void GoBack();

    /// <summary>What closes a message.</summary>
    public abstract void Confirm();

    /// <summary>Lets frames pass; true when the area was pressed meanwhile.</summary>
    protected bool Watch(long key, int frames)
    {
        bool heard = false;
        for (int i = 0; i < frames; i++)
        {
            run_.Step();
            heard |= View.GetTouchEventKey(key, TouchEvent.TYPE_UP) != null || View.GetTouchEventKey(key, TouchEvent.TYPE_CLICK) != null
                || View.GetTouchEventKey(key, TouchEvent.TYPE_DOWN) != null;
        }
        return heard;
    }

    public static bool FillsScreen(long key) => Find(key) is { } area && area.width * area.height * 3 > View.GetGameWidth() * View.GetGameHeight();
}

internal sealed class MouseHands(GameRun run) : Hands(run)
{
    public override bool Choose(long key)
    {
        if (ClickOn(key)) return true;
        // What is to be clicked may have come back only just now, as after a request, and hears no click yet.
        run_.Step(Reading);
        return ClickOn(key);
    }

    private bool ClickOn(long key)
    {
        for (int y = 0; y < View.GetGameHeight(); y += 2)
            for (int x = 0; x < View.GetGameWidth(); x += 2)
                if (FindTouched(x, y)?.GetKey() == key)
                    return Click(key, View.GetX() + (x + 0.5f) * View.GetScaleRatio() / 100, View.GetY() + (y + 0.5f) * View.GetScaleRatio() / 100);
        return false;
    }

    private bool Click(long key, float x, float y)
    {
        Look();
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        run_.Host.Script.Enqueue([]);
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
        return Watch(key, 6);
    }

    /// <summary>The button at the lower right; without one a click anywhere.</summary>
    public override void GoBack()
    {
        if (Main.GetInstance().IsGuiOpen)
        {
            (float x, float y) = Main.GetInstance().GetGUI_ButtonPlace(false);
            Click(0, x, y);
            return;
        }
        var pad = GamePad.GetInstance();
        for (int i = 0; i < pad.GetComponentLength(); i++)
            if (pad.GetComponent(i) is { id: GamePad.ID_SOFT2 or GamePad.ID_SOFTM or GamePad.ID_SOFT3 } area && IsBack(area))
            {
                Click(0, pad.GetX() + (area.x + area.width / 2) * pad.GetScaleRatio() / 100,
                    pad.GetY() + (area.y + area.height / 2) * pad.GetScaleRatio() / 100);
                return;
            }
        Confirm();
    }

    private static bool IsBack(TouchComponent area)
    {
        var canvas = Canvas.GetInstance();
        string? label = area.id == GamePad.ID_SOFT2 ? canvas.GetSoftLabelR() : canvas.GetSoftLabel(2) ?? canvas.GetSoftLabel(3);
        return !string.IsNullOrEmpty(label);
    }

    public override void Confirm()
    {
        if (!Main.GetInstance().IsGuiOpen) Click(0, View.GetX() + View.GetWidth() / 2, View.GetY() + View.GetHeight() / 2);
        else if (Main.GetInstance().GetGUI_ButtonPlace(true) is var (x, y)) Click(0, x, y);
    }
}

/// <summary>Without a pointer: from button to button, and along lists.</summary>
internal abstract class FrameHands(GameRun run) : Hands(run)
{
    private const int LongestWay = 150;

    /// <summary>Presses what has the frame; false when the area didn't hear of it.</summary>
    protected abstract bool Select(long key = 0);

    /// <summary>From button to button.</summary>
    protected abstract void GoOn();

    public abstract void PressArrow(bool isAcross, bool isOn);

    public override void Confirm() => Select();

    public override bool Choose(long key)
    {
        bool isWhole = FillsScreen(key);
        if (!isWhole && !WalkTo(key)) return false;
        if (Select(key) || isWhole) return true;
        run_.Step(Reading);
        return Select(key);
    }

    /// <summary>Goes on from button to button until the wanted one has the frame. What fills the screen has none: the select key is for it.</summary>
    private bool WalkTo(long key)
    {
        if (FormManager.GetInstance().GetTopForm() is SubForm menu && KeyStop.IsListKey(key) && menu.HasLine((int)key)) GoToLine(menu.scrollList_, (int)key);
        for (int i = 0; i < LongestWay; i++)
        {
            if (View.FocusKey == key) return true;
            GoOn();
        }
        return View.FocusKey == key;
    }

    /// <summary>Of a list only the choice is on the way from button to button. Arrow keys make another line the choice.</summary>
    private void GoToLine(ScrollList list, int line)
    {
        for (int i = 0; i < LongestWay && GameView.Get(line) is var chosen && chosen != (line & 0xFFFF); i++)
        {
            int way = (line & 0xFFFF) - chosen;
            if (View.HasFocus && !KeyStop.IsListKey(View.FocusKey)) GoOn();
            else PressArrow(Math.Abs(way) < list.GetWidth(), way > 0);
        }
    }
}

internal sealed class KeyHands(GameRun run) : FrameHands(run)
{
    public bool Press(KeyCode code, long key = 0)
    {
        if (code is KeyCode.Return or KeyCode.Escape) Look();
        run_.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)code)]);
        run_.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)code)]);
        return Watch(key, key == 0 ? 3 : 6);
    }

    protected override void GoOn() => Press(KeyCode.Tab);

    public override void PressArrow(bool isAcross, bool isOn) =>
        Press(isAcross ? isOn ? KeyCode.RightArrow : KeyCode.LeftArrow : isOn ? KeyCode.DownArrow : KeyCode.UpArrow);

    public override void GoBack() => Press(KeyCode.Escape);

    protected override bool Select(long key = 0) => Press(KeyCode.Return, key);
}

internal sealed class PadHands : FrameHands
{
    /// <summary>The host's numbers of the buttons.</summary>
    public const int A = 0, B = 1, X = 2, Y = 3, L = 9, R = 10, Up = 11, Down = 12, Left = 13, Right = 14;

    public PadHands(GameRun run) : base(run) => run.Host.Pad = [];

    /// <summary>The right stick to the right.</summary>
    protected override void GoOn()
    {
        run_.Host.PadAxes[2] = 1;
        run_.Step(1);
        run_.Host.PadAxes[2] = 0;
        run_.Step(1);
    }

    public override void PressArrow(bool isAcross, bool isOn) => Press(isAcross ? isOn ? Right : Left : isOn ? Down : Up);

    public bool Press(int button, long key = 0)
    {
        if (button is A or B) Look();
        run_.Host.Pad = [button];
        bool heard = Watch(key, 1);
        run_.Host.Pad = [];
        return Watch(key, key == 0 ? 3 : 5) || heard;
    }

    public void Hold(int button, int frames)
    {
        run_.Host.Pad = [button];
        run_.Step(frames);
        run_.Host.Pad = [];
        run_.Step(2);
    }

    public override void GoBack() => Press(B);

    protected override bool Select(long key = 0) => Press(A, key);
}
