namespace ecs;

/// <summary>Notices what the player has achieved, announces it and pays for it.</summary>
public sealed class TrophySystem(World world) : BaseSystem(world), IDrawSystem
{
    private const int Entering = 0, Showing = 1, Leaving = 2;
    private const int MoveFrames = 30, ShowFrames = 80;
    private const int BannerWidth = 240, BannerHeight = 68, BannerY = 53;
    private const int CoinLog = 4;
    /// <summary>
    /// If more trophies than this wait when a banner has gone, they share the next banner. In an older realm a banner for each would hide the town for minutes.
    /// </summary>
    private const int MostWaiting = 1;

    private sealed class Announcement(TrophyData trophy, string? text = null)
    {
        public readonly TrophyData Trophy = trophy;
        public readonly string Text = text ?? trophy.name;
        public int X, Frame, State;
    }

    [NotSerialized] private readonly Queue<Announcement> completedTrophiesBuffer_ = new();

    /// <summary>How many rewards wait.</summary>
    public int ReceivableCount { get; private set; }

    /// <summary>How many banners are still to come, including the one that shows now.</summary>
    internal int BannerCount => completedTrophiesBuffer_.Count;

    /// <summary>Where a banner rests while one shows.</summary>
    internal (int X, int Y, int Width, int Height)? BannerPlace =>
        BannerCount > 0 && NeedsDraw() ? ((view_.GetGameWidth() - BannerWidth) / 2, BannerY, BannerWidth, BannerHeight) : null;

    /// <summary>Looks for new achievements and moves the banner on. Called while nothing else is told on the map.</summary>
    public void Execute()
    {
        if (!apdat_.CheckStartFlag(AppData.StartFlag.TropyStart)) return;
        CheckTrophyState(true);
        UpdateTrophyGet();
    }

    /// <param name="bufferInsert">Whether to announce what has been achieved.</param>
    public void CheckTrophyState(bool bufferInsert)
    {
        ReceivableCount = 0;
        foreach (TrophyData? trophy in Data.trophyData)
            if (trophy is { isUnfound: true } && apdat_.CheckTerm(trophy.findScript, allowNoTerm: true)) trophy.Find(true);
        foreach (TrophyData? trophy in Data.trophyData)
        {
            if (trophy == null || trophy.isUnfound) continue;
            if (trophy.canReceiveReward) ReceivableCount++;
            if (trophy.isCompleted) continue;
            long[] progress = [];
            if (apdat_.CheckTermProgress(trophy.termScript, ref progress, allowNoTerm: false))
            {
                trophy.ChangeState(TrophyData.STATE_COMPLETED);
                if (bufferInsert) completedTrophiesBuffer_.Enqueue(new Announcement(trophy));
            }
            if (progress is { Length: > 0 }) trophy.SetDispProgress(progress);
        }
    }

    public bool ReceiveReward(TrophyData trophy, bool message)
    {
        if (!trophy.canReceiveReward) return false;
        if (trophy.rewardType == TrophyData.REWARD_TYPE_COIN) apdat_.AddCoin(trophy.num, CoinLog);
        if (trophy.rewardId != -1) Data.itemData[trophy.rewardId].AddStock(1);
        trophy.ChangeState(TrophyData.STATE_REWARD_RECEIVED);
        if (message) apdat_.Push(SubForm.CreateTrophyBonus([trophy]));
        return true;
    }

    public bool ReceiveAllRewards()
    {
        TrophyData[] trophies = [.. Data.trophyData.Where(trophy => trophy is { canReceiveReward: true })];
        if (trophies.Length == 0) return false;
        foreach (TrophyData trophy in trophies) ReceiveReward(trophy, message: false);
        apdat_.Push(SubForm.CreateTrophyBonus(trophies));
        return true;
    }

    public static int CountCompletedTrophies() => Data.trophyData.Count(trophy => trophy is { isCompleted: true });

    /// <summary>Moves the banner on: in from the right, a rest in the middle, out to the left.</summary>
    public void UpdateTrophyGet()
    {
        if (!completedTrophiesBuffer_.TryPeek(out Announcement? a)) return;
        int width = view_.GetGameWidth(), center = (width - BannerWidth) / 2;
        a.X = a.State switch
        {
            Entering => Graph.Easing(width, center, MoveFrames, a.Frame, 80),
            Showing => center,
            _ => Graph.Easing(center, -BannerWidth, MoveFrames, a.Frame, -80),
        };
        if (++a.Frame < (a.State == Showing ? ShowFrames : MoveFrames)) return;
        a.Frame = 0;
        if (++a.State <= Leaving) return;
        completedTrophiesBuffer_.Dequeue();
        if (completedTrophiesBuffer_ is not { Count: > MostWaiting and var count }) return;
        TrophyData last = completedTrophiesBuffer_.Last().Trophy;
        completedTrophiesBuffer_.Clear();
        completedTrophiesBuffer_.Enqueue(new Announcement(last, Language.LT("And <0> more trophies!", count.ToString())));
    }

    /// <summary>No banner is shown while the player builds or reads, as banners don't move on then.</summary>
    public bool NeedsDraw() => enabled_ && !world_.systemManager.isPause && apdat_.IsTopFormGame();

    public void Draw(Graphics g)
    {
        if (!completedTrophiesBuffer_.TryPeek(out Announcement? a)) return;
        const int y = BannerY, center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
        int x = a.X;
        g.PushOrigin(0, 0, concat: false);
        apdat_.resGame.DrawSeb(g, x, y, ResGame.TrophyBanner);
        g.PushClip(x + 42, y + 18, 155, 27);
        int iconY = a.State switch { Entering => y + 18, Showing => Graph.Easing(y + 18, y + 43, MoveFrames, a.Frame, 100), _ => y + 43 };
        DrawIcon();
        if (a.State == Showing)
        {
            g.PushRenderMode(Graphics.OP_ADD, Graph.Easing(255, 0, MoveFrames, a.Frame - 10, 100), 255);
            DrawIcon();
            g.PopRenderMode();
        }
        // Four people who cheer once the cup has risen.
        int cheer = a.State == Leaving || a.State == Showing && a.Frame > MoveFrames ? 42 : 37;
        foreach ((int dx, int side, int img) in (ReadOnlySpan<(int, int, int)>)[(70, 1, 37), (88, 1, 28), (153, 2, 34), (171, 2, 38)])
            apdat_.DrawChara(g, x + dx, y + 45, cheer + side, a.Frame, img);
        g.PopClip();
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(a.Text, x + 120, y + 54, center);
        g.PopFont();
        g.PopOrigin();

        void DrawIcon() => SubForm.DrawTrophyIcon(g, x + 120, iconY, a.Trophy, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
    }

    // Offered, but not used by this game.

    public void DrawTrophyGet(Graphics g) => Draw(g);
}
