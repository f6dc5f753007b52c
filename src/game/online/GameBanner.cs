using java.util;
using lumet.tarn.io;

namespace system.surface;

/// <summary>
/// A strip with the game's own banners, another one every 20 seconds. It lies below the lower edge of the window, out of sight, unless the game was started
/// with the developers' word "banner".
/// </summary>
public sealed class GameBanner : SurfaceBase
{
    public const int HEIGHT = 50;

    private const int FriendBanner = 0, AdFreeBanner = 1, None = -1, ChangeMs = 20_000;
    private const string Archive = "banner.dat";

    private static readonly string[] FILENAMES =
        ["friend_banner_00.png", "ad_off_banner_00.png", "park_banner_00.png", "park_banner_01.png", "park_banner_02.png", "park_banner_03.png",
            "park_banner_04.png"];

    private static GameBanner? instance_;
    private static Image? image_;

    private readonly JRandom random_ = new(ClockTime.GetTime());
    private int current_ = None;
    private long currentBeginTime_;

    private GameBanner()
    {
    }

    public static GameBanner GetInstance() => instance_ ??= new GameBanner();

    /// <summary>The banner that shows; −1 for none.</summary>
    internal int Current => current_;

    public bool Visible() => GetY() < IApplication.GetCurrentApp()!.GetHeight();

    public override bool IsGameSurface() => false;

    public override void RotateClear()
    {
    }

    public override void Draw(Graphics g)
    {
        if (!Visible())
        {
            Unload();
            return;
        }
        if (image_ == null || ClockTime.GetTime() - currentBeginTime_ > ChangeMs) Load();
        g.SetColor(Graphics.BLACK);
        g.FillRect(GetX(), GetY(), GetWidth(), GetHeight());
        if (image_ == null) return;
        float width = (float)image_.GetWidth() * GetHeight() / image_.GetHeight(), left = (GetWidth() - width) / 2;
        if (!CheckFirstTouch(0)) g.SetRenderMode(Graphics.OP_ADD, 240, 15);
        g.DrawScaledImage(image_, left, GetY(), width, GetHeight(), 0, 0, image_.GetWidth(), sheight: image_.GetHeight());
        g.SetRenderMode();
        AddTouchComponent(0, (int)left, 0, (int)width, GetHeight(), current_);
    }

    /// <summary>The first banner is that of the friends. After that it's any but the one that was there before.</summary>
    public void Load()
    {
        try
        {
            if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is not { } archive) return;
            using var jar = new JarInflater(archive);
            int[] candidates = [.. Enumerable.Range(0, FILENAMES.Length).Where(index => index != current_ && jar.Exist(FILENAMES[index]) && IsOffered(index))];
            Unload();
            if (candidates.Length == 0) return;
            current_ = candidates[random_.NextInt(candidates.Length)];
            image_ = Image.Load(jar.GetData(FILENAMES[current_])!, Image.Format.Default, Image.Filter.Default);
            currentBeginTime_ = ClockTime.GetTime();
        }
        catch (Exception e)
        {
            Log.Info("The banner can't be shown.", e);
            Unload();
        }
    }

    private bool IsOffered(int index) => index == FriendBanner
        || current_ != None && (index != AdFreeBanner || FormManager.GetInstance().GetFormIndex(AppData.GetInstance().frmGame) < 0);

    public void Unload()
    {
        image_?.Dispose();
        (image_, current_) = (null, None);
    }

    protected override void OnTouchEvent(TouchEvent e)
    {
        if (e is { type: TouchEvent.TYPE_CLICK, component.value: not (FriendBanner or AdFreeBanner) }) Canvas.OpenBrowser(Config.URL_SITE ?? "");
    }

    // Offered, but not used by this game.

    /// <summary>Forgets the banner and its picture, for tests.</summary>
    internal static void Clear()
    {
        instance_?.Unload();
        instance_ = null;
    }
}
