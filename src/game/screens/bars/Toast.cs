using java.lang;

namespace game.ui;

/// <summary>Short messages over the game that rise, fade and are gone after two seconds.</summary>
public static class Toast
{
    private const int FONT_SIZE = 8;
    internal const long LifeMs = 2000;
    private const long FadeMs = 500;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    public static readonly int COLOR_RED = Graphics.GetColorOfRGB(255, 130, 115);
    public static readonly int COLOR_BLUE = Graphics.GetColorOfRGB(30, 30, 255);
    public static readonly int COLOR_AQUA = Graphics.GetColorOfRGB(30, 255, 255);

    private static readonly List<ToasMsg> messages_ = [];

    /// <param name="IsMeant">If this is given, the message stays for as long as the function answers true.</param>
    private readonly record struct ToasMsg(string Message, long Time, int Color, int X, int Y, bool IsOnMap = false, Func<bool>? IsMeant = null);

    public static void Add(string message) => Add(message, COLOR_RED);

    public static void Add(string message, int color) =>
        Add(message, color, GameView.GetInstance().GetGameWidth() / 2, GameView.GetInstance().GetGameHeight() / 2);

    /// <summary>Shows a message around a point of the game's view.</summary>
    public static void Add(string message, int color, int x, int y) => messages_.Add(new ToasMsg(message, JSystem.CurrentTimeMillis(), color, x, y));

    /// <summary>Shows a question, which can be read for as long as it's open.</summary>
    public static void Ask(string message, int color, int x, int y, Func<bool> isOpen) =>
        messages_.Add(new ToasMsg(message, JSystem.CurrentTimeMillis(), color, x, y, IsMeant: isOpen));

    /// <summary>Shows a message about a place of the map. While a menu covers the map, the message is hidden, too.</summary>
    public static void AddOnMap(string message, int color, int x, int y) =>
        messages_.Add(new ToasMsg(message, JSystem.CurrentTimeMillis(), color, x, y, IsOnMap: true));

    internal static bool IsShown => messages_.Count > 0;

    public static void Clear() => messages_.Clear();

    /// <summary>Drops messages that are over, and those from the future if the clock was set back.</summary>
    private static void Forget(long now) =>
        messages_.RemoveAll(message => message.IsMeant is { } isMeant ? !isMeant() : now - message.Time is < 0 or > LifeMs);

    /// <summary>Keeps a message from covering what the guide says: answers a y below her words, or above them where there's no room.</summary>
    internal static int KeepOffWords(int y, int x, int width)
    {
        const int Rise = (int)LifeMs / 100, Half = 10;
        if (ecs.Worlds.Instance.Main.GetSystem<ecs.TutorialSystem>()?.WordsPlace is not var (left, top, w, h)
            || !LumetMath.CheckHitRect(x, y - Rise - Half, width, Rise + 2 * Half, left, top, w, h)) return y;
        int below = top + h + Rise + Half;
        return below + Half < GameView.GetInstance().GetGameHeight() ? below : top - Half;
    }

    public static void Draw(Graphics g)
    {
        if (messages_.Count == 0) return;
        long now = JSystem.CurrentTimeMillis();
        Forget(now);
        Font.PushLocalizeSetting(false);
        g.PushFont(FONT_SIZE);
        int width = GameView.GetInstance().GetGameWidth();
        bool isMap = AppData.GetInstance().IsTopFormGame();
        foreach (ToasMsg message in messages_)
        {
            if (message.IsOnMap && !isMap) continue;
            // A question neither rises nor fades.
            long age = message.IsMeant == null ? now - message.Time : 0;
            float half = g.StringWidth(Language.LT(message.Message)) * 0.5f;
            float x = message.X + half > width ? width - half : Math.Max(message.X, half);
            float y = (isMap ? KeepOffWords(message.Y, (int)(x - half), (int)(2 * half)) : message.Y) - age / 100f;
            int opacity = (int)Graph.Easing(255L, 0, FadeMs, age - (LifeMs - FadeMs)), alpha = opacity << 24;
            int high = message.Message.Contains("<br>") ? 20 : 14;
            Lib.FillAlpha(g, Lib.BLACK, (int)(x - half) - 4, (int)y - high / 2, (int)(2 * half) + 8, high, opacity * 3 / 4);
            g.DrawString2(message.Message, x, y + 0.5f, Centred, alpha);
            g.DrawString2(message.Message, x + 0.5f, y + 0.5f, Centred, alpha);
            g.DrawString2(message.Message, x + 0.5f, y, Centred, alpha);
            g.DrawString2(message.Message, x, y, Centred, alpha | (message.Color & 0xFFFFFF));
        }
        g.PopFont();
        Font.PopLocalizeSetting();
    }
}
