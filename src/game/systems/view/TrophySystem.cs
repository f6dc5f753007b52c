using System.Linq;
using data;
using form;
using lumet.tarn.ecs;
using lumet.tarn.graph;
using lumet.tarn.ui;
using main;

namespace ecs;

/// <summary>Notices what the player has achieved, announces it and pays for it.</summary>
public sealed class TrophySystem(World world) : BaseSystem(world), IDrawSystem
{
    private const int ENTERING = 0, SHOWING = 1, LEAVING = 2;
    private const int MOVE_FRAMES = 30, SHOW_FRAMES = 80;
    private const int BANNER_WIDTH = 240, BANNER_Y = 53;
    private const int COIN_LOG = 4;

    private sealed class Announcement(TrophyData trophy)
    {
        public readonly TrophyData Trophy = trophy;
        public int X, Frame, State;
    }

    private readonly Queue<Announcement> completedTrophiesBuffer_ = new();

    /// <summary>How many rewards wait.</summary>
    public int ReceivableCount { get; private set; }

    /// <summary>A step of ordinary play.</summary>
    public void Execute()
    {
        if (!apdat_.CheckStartFlag((int)AppData.StartFlag.TropyStart)) return;
        CheckTrophyState(true);
        UpdateTrophyGet();
    }

    /// <param name="bufferInsert">Whether to announce what has been achieved.</param>
    public void CheckTrophyState(bool bufferInsert)
    {
        ReceivableCount = 0;
        foreach (TrophyData? trophy in Data.trophyData)
            if (trophy is { isUnfound: true } && apdat_.CheckTerm(trophy.findScript, true))
                trophy.Find(true);
        foreach (TrophyData? trophy in Data.trophyData)
        {
            if (trophy == null || trophy.isUnfound) continue;
            if (trophy.canReceiveReward) ReceivableCount++;
            if (trophy.isCompleted) continue;
            long[] progress = [];
            if (apdat_.CheckTermProgress(trophy.termScript, ref progress, false))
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
        if (trophy.rewardType == TrophyData.REWARD_TYPE_COIN) apdat_.AddCoin(trophy.num, COIN_LOG);
        if (trophy.rewardId != -1) Data.itemData[trophy.rewardId].AddStock(1);
        trophy.ChangeState(TrophyData.STATE_REWARD_RECEIVED);
        if (message) apdat_.Push(SubForm.CreateTrophyBonus([trophy]));
        return true;
    }

    public bool ReceiveAllRewards()
    {
        TrophyData[] trophies = [.. Data.trophyData.Where(trophy => trophy is { canReceiveReward: true })];
        if (trophies.Length == 0) return false;
        foreach (TrophyData trophy in trophies) ReceiveReward(trophy, false);
        apdat_.Push(SubForm.CreateTrophyBonus(trophies));
        return true;
    }

    public static int CountCompletedTrophies() => Data.trophyData.Count(trophy => trophy is { isCompleted: true });

    /// <summary>Moves the banner on: in from the right, a rest in the middle, out to the left.</summary>
    public void UpdateTrophyGet()
    {
        if (!completedTrophiesBuffer_.TryPeek(out Announcement? a)) return;
        int width = view_.GetGameWidth(), center = (width - BANNER_WIDTH) / 2;
        a.X = a.State switch
        {
            ENTERING => Graph.Easing(width, center, MOVE_FRAMES, a.Frame, 80),
            SHOWING => center,
            _ => Graph.Easing(center, -BANNER_WIDTH, MOVE_FRAMES, a.Frame, -80),
        };
        if (++a.Frame < (a.State == SHOWING ? SHOW_FRAMES : MOVE_FRAMES)) return;
        a.Frame = 0;
        if (++a.State > LEAVING) completedTrophiesBuffer_.Dequeue();
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (!completedTrophiesBuffer_.TryPeek(out Announcement? a)) return;
        const int y = BANNER_Y, center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
        int x = a.X;
        g.PushOrigin(0, 0, false);
        apdat_.resGame.DrawSeb(g, x, y, 102);
        g.PushClip(x + 42, y + 18, 155, 27);
        int iconY = a.State switch { ENTERING => y + 18, SHOWING => Graph.Easing(y + 18, y + 43, MOVE_FRAMES, a.Frame, 100), _ => y + 43 };
        DrawIcon();
        if (a.State == SHOWING)
        {
            g.PushRenderMode(Graphics.OP_ADD, Graph.Easing(255, 0, MOVE_FRAMES, a.Frame - 10, 100), 255);
            DrawIcon();
            g.PopRenderMode();
        }
        // Four people who cheer once the cup has risen.
        int cheer = a.State == LEAVING || a.State == SHOWING && a.Frame > MOVE_FRAMES ? 42 : 37;
        foreach ((int dx, int side, int img) in (ReadOnlySpan<(int, int, int)>)[(70, 1, 37), (88, 1, 28), (153, 2, 34), (171, 2, 38)])
            apdat_.DrawChara(g, x + dx, y + 45, cheer + side, a.Frame, img, 100);
        g.PopClip();
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(a.Trophy.name, x + 120, y + 54, center);
        g.PopFont();
        g.PopOrigin();

        void DrawIcon() => SubForm.DrawTrophyIcon(g, x + 120, iconY, a.Trophy, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, 100);
    }
}
