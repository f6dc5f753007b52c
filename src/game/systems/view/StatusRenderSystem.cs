/*
 * Draws the current town's panel at the right edge of the view and opens the coin shop when its
 * plus button is clicked. Draw(g) finds the left edge, has the positioned Draw paint rank, name,
 * coins and goods, and then lays the note for the value below the mouse beside it. The layout
 * constants and the way DrawGoods numbers the goods are shared with FindValue, which turns a point
 * back into a value, so the two must change together.
 */
namespace ecs;

/// <summary>The panel of the current town: its rank and what it owns.</summary>
public sealed partial class StatusRenderSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem
{
    /// <summary>
    /// The button is drawn with this value and the touch handler compares against it.
    /// </summary>
    public const int CoinButton = GameView.VALUE_UI_BUTTON + 4;
    private const int PanelWidth = 128, PanelHeight = 64;
    private const int RankWidth = 45;
    /// <summary>
    /// FindValue splits the panel at these heights too, so moving one moves what a touch explains.
    /// </summary>
    private const int GoodsTop = 13, GoodsHeight = 12, PepTop = 50;
    private const int Small = 25;

    public void Init(World world) => world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, (e, _) =>
    {
        if (e is { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: CoinButton } }) apdat_.Push(SubForm.CreateCoinShop());
    });

    public bool NeedsDraw() => enabled_ && !apdat_.frmGame.IsCaptureState();

    /// <summary>Whether the panel or the gauge below it hides this point of the view.</summary>
    public bool Covers(int x, int y) => enabled_ && x >= view_.GetGameWidth() - PanelWidth && y < PanelHeight && world_.GetSystem<TownSystem>().townsCount > 0;

    public void Draw(Graphics g)
    {
        Draw(g, view_.GetGameWidth() - PanelWidth, 0);
        DrawNote(g);
    }

    public void Draw(Graphics g, int x, int y)
    {
        // Without a living current town nothing is drawn, the plus button included.
        if (world_.GetSystem<TownSystem>().currentTown is not { isDestroyed: false } town) return;
        // The picture alternates with the parity of the id: town 1 gets frame 0, town 2 frame 1.
        apdat_.resGame2.DrawScaledSeb(g, x, y, ResGame2.StatusPanel, (town.town.id + 1) % 2, 50);
        DrawRank(g, town, x, y);
        g.PushClip(x + 2, y + 14, 60, 10);
        g.PushFont(8);
        g.SetColor(30, 30, 30, 255);
        g.DrawText(town.town.name, x + 3, y + 18, 58, Graphics.ANCHOR_MIDDLE);
        g.PopFont();
        g.PopClip();
        // The limit 0 means that none is shown. The digits then end at x + 80 - 13 + 47 = x + 114,
        // just before the plus button at x + 115.
        DrawStatus(g, (int)apdat_.GetCoin(), 0, x + 80, y + 2, -13);
        DrawGoods(g, town.parameter, x, y);
        apdat_.resCom.DrawTouchButton(
            g, GameView.ID_BUTTON, x + 115, 0, ResCom.PlusButton, 0, CoinButton, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP,
            option: TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(5, 5, 5, 5), resize: false);
        if (apdat_.IsTopFormGame()) apdat_.resGame.DrawSeb(g, x, y + 50, ResGame.SeasonPicture, apdat_.GetShownSeason());
        if (Config.DEBUG)
            apdat_.DrawNumImage(g, $"{apdat_.GetHour()}:{apdat_.GetMinute():D2}", ResCom.DigitsClock, x + 2, 0, Graphics.ANCHOR_RIGHT);
    }

    private void DrawRank(Graphics g, Entity town, int x, int y)
    {
        Parameter rank = town.parameter[Param.Rank];
        int number = apdat_.DrawNumImage(g, apdat_.resNum, rank.value, ResNum.DigitsPanel, x + 62, y + 2, padding: -2, Graphics.ANCHOR_RIGHT,
            lineNo: -1, addWidth: 0, sign: true, Small);
        // The rank's bar ends where its digits begin: what shone through between them would look like one more digit.
        int width = RankWidth - 2 - number;
        // The rate is scaled down to the shortened bar: if the digits take 10, width is 33, and a
        // rate of 100 is passed as about 73.
        Gauge.Draw(g, x + 18, y + 2, AppData.RSRES_GAME, ResGame.RankGauge, rank.expRate * width / RankWidth, 50);
        if (rank.expRate >= 100)
        {
            // The full bar's picture doesn't scale with the rate, so it's clipped to the same
            // width.
            g.PushClip(x + 18, y + 2, width, 9);
            apdat_.resGame.DrawScaledSeb(g, x + 18, y + 2, ResGame.RankGaugeFull, 0, 50);
            g.PopClip();
        }
        if (TownSystem.IsMaxTownRank(town)) apdat_.resCom.DrawScaledSeb(g, x + 19, y + 2, ResCom.MaxMark, 0, Small);
    }

    /// <summary>The first material stands at the right of the town's name, the others in two columns below it.</summary>
    private static void DrawGoods(Graphics g, ParameterComponent parameters, int x, int y)
    {
        // Counts from 1 for the first good: 1 lands at x + 80, y + 13, then 2 at x + 18, y + 25
        // and 3 at x + 80, y + 25.
        int k = 0;
        for (int i = 0; i < parameters.count; i++)
        {
            int id = parameters.paramSet.GetIdAt(i);
            if (id is Param.Coin or Param.Rank) continue;
            k++;
            int left = x + 18 + k % 2 * 62, top = y + GoodsTop + k / 2 * GoodsHeight, value = parameters.GetValue(id), max = parameters.GetMaxValue(id);
            DrawStatus(g, value, max, left, top, 0);
            // A limit of 0 means no limit: there's no gauge, and the division below would fail.
            if (max == 0) continue;
            // Multiplied as long so that large stocks don't overflow, and capped: 150 of 100 still
            // gives 100.
            int rate = (int)Math.Min(value * 100L / max, 100);
            Gauge.Draw(g, left + 1, top + 9, 45, 2, Graphics.GetColorOfRGB(28, 255, 138), Graphics.GetColorOfRGB(39, 46, 66), rate);
            // When the store is full, this mark covers the limit, which is the same number as the amount.
            if (rate >= 100) apdat_.resCom.DrawScaledSeb(g, left + 27, top, ResCom.MaxMark, 0, Small);
        }
    }

    public static void DrawStatus(Graphics g, int value, int max, int x, int y, int offsetX)
    {
        x += offsetX;
        // The digits end at 24 when a slash and a limit follow, and at 47, where the limit would
        // end, when none does.
        apdat_.resNum.DrawNum(g, value, x + (max == 0 ? 47 : 24), y, ResNum.DigitsPanel, Graphics.ANCHOR_RIGHT, -2, Small, layer: -1);
        if (max == 0) return;
        apdat_.resNum.DrawNum(g, "/", x + 30, y + 2, ResNum.DigitsPanelTiny, Graphics.ANCHOR_RIGHT, -2, Small, layer: -1);
        apdat_.resNum.DrawNum(g, max, x + 47, y + 2, ResNum.DigitsPanelTiny, Graphics.ANCHOR_RIGHT, padding: -1, Small, layer: -1);
    }
}
