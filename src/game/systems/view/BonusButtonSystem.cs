/*
 * Picks up to two bonus buttons by lot, slides them in and opens what a clicked one stands for.
 * LotExContents sets a chosen kind's counter to 0, Update counts it up, and Draw turns it into a
 * position and registers the touch area. A click comes back through the ButtonTouch event, which
 * hides the button and notes the time; that time locks its kind in later draws. Only the click
 * times are saved.
 */
using cfg;
using system.form;
using Lib = ext.util.Lib;

namespace ecs;

/// <summary>A few extra buttons that now and then slide in at the left edge.</summary>
public sealed class BonusButtonSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    /// <summary>
    /// Only the first four kinds take part in the lot, though the arrays have room for nine.
    /// </summary>
    private const int Kinds = 9, LotteryKinds = 4, MaxShown = 2;
    /// <summary>
    /// Can't be 0, as that is the counter of a button that has just appeared.
    /// </summary>
    private const int Hidden = -1;
    private const int Install = 0, Offers = 1, Share = 2, Portal = 3;

    /// <summary>When a button of each kind was last clicked, in seconds; 0 for never.</summary>
    private long[] lastClickDate_ = new long[Kinds];
    /// <summary>For how long each button has been shown.</summary>
    [NotSerialized] private int[] exContentsList_ = MakeHidden();

    private static int[] MakeHidden() => Lib.CreateArray(Kinds, Hidden);

    public void Init(World world)
    {
        // A loaded world keeps the times that Deserialize has read.
        if (!world.isLoaded) lastClickDate_ = new long[Kinds];
        InitArray();
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public void InitArray() => exContentsList_ = MakeHidden();

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        // The length goes first, so that Deserialize knows how many times follow.
        StreamUtil.WriteInt(stream, lastClickDate_.Length);
        foreach (long date in lastClickDate_) StreamUtil.WriteLong(stream, date);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        // Keeps the count within 0 to 9. If 4 times were saved, they fill the first four kinds and
        // the other five stay 0, never clicked.
        long[] dates = new long[Math.Clamp(StreamUtil.ReadInt(stream), 0, Kinds)];
        for (int i = 0; i < dates.Length; i++) dates[i] = StreamUtil.ReadLong(stream);
        lastClickDate_ = new long[Kinds];
        dates.CopyTo(lastClickDate_, 0);
    }

    public static ItemData? SearchAvailableShareBonusItem() => Array.Find(Data.itemData,
        item => item is { category: ItemData.CATEGORY_BONUS, type: ItemData.TYPE_SHARE, bonusMaxValue: >= 1, purcahsed: false });

    /// <summary>
    /// Gives the row in the Define tables: kinds 0 to 3 have their own, 6 uses row 4, and the rest
    /// fall back to row 0.
    /// </summary>
    public static int GetDefineNum(int kind) => kind switch { >= 0 and <= 3 => kind, 6 => 4, _ => 0 };

    /// <summary>
    /// A time of −1 stands for now. The kind must be from 0 to 8, or the index throws.
    /// </summary>
    public void SetLastClickDate(int kind, long time) => lastClickDate_[kind] = time == -1 ? AppData.GetTimeSeconds() : time;

    /// <summary>Chooses anew, at random, which buttons are shown.</summary>
    public void LotExContents()
    {
        InitArray();
        long now = AppData.GetTimeSeconds();
        int shown = 0;
        // A time in the future, as after the clock was set back, would lock the kind until then,
        // so it's forgotten.
        for (int kind = 0; kind < Kinds; kind++)
            if (lastClickDate_[kind] > now) lastClickDate_[kind] = 0;
        // Kinds are tried in order and the loop ends at two, so if 0 and 1 are both drawn, 2 and 3
        // get no try.
        for (int kind = 0; kind < LotteryKinds && shown < MaxShown; kind++)
        {
            int row = GetDefineNum(kind);
            // The lock holds up to and including its last second: with 2 hours, 7200 seconds are
            // still too few and 7201 are enough.
            if (!LeadsAnywhere(kind) || now - lastClickDate_[kind] <= Define.EX_CONTENTS_LOCK_HOUR[row] * 3600
                || !Lib.Hits(Define.EX_CONTENTS_RATE[row])) continue;
            exContentsList_[kind] = 0;
            shown++;
        }
    }

    private static bool LeadsAnywhere(int kind) => kind switch
    {
        Install => InstallForm.IsAvailable,
        Offers => TapjoyForm.IsAvailable,
        Share => SearchAvailableShareBonusItem() != null,
        _ => MyConfig.PORTAL_URL.Length > 0,
    };

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        for (int i = 0; i < exContentsList_.Length; i++)
            if (exContentsList_[i] != Hidden) exContentsList_[i]++;
    }

    public bool NeedsDraw() => enabled_ && !AppData.formMan.IsCapturing;

    public void Draw(Graphics g)
    {
        if (!apdat_.IsTopFormGame()) return;
        int y = apdat_.IsPortrait() ? 95 : 45;
        for (int kind = 0; kind < exContentsList_.Length; kind++)
        {
            if (exContentsList_[kind] is var frame && frame == Hidden) continue;
            // Slides from −40 to 0 in the first 20 frames, then shifts by one dot every 25: frame
            // 30 gives −1, frame 60 gives 0.
            int x = frame <= 20 ? Graph.Easing(-40, 0, 20, frame, 100) : -(frame % 50 / 25);
            apdat_.resCom.DrawButton(g, GameView.ID_BUTTON, x, y, ResCom.BonusButtons, kind, GameView.VALUE_BONUS_BUTTON | kind,
                Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, scale: 100,
                alignment: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, optionKey: -1, dark: false, resize: false, layer: -1);
            g.PushFont(8);
            g.SetColor(AppData.ColorWhite);
            TextLayout.Draw(g, Language.LT(Define.EX_CONTENTS_TEXT[kind]), x + 14, y + 3, 30, 18, AppData.ColorWhite, 0,
                anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, ruby: true);
            g.PopFont();
            GameView.AddTouch(g, GameView.ID_BUTTON, x, y, 50, 25, GameView.VALUE_BONUS_BUTTON | kind, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY));
            // Moves down only after a button that is shown, so hidden kinds leave no gap.
            y += 25;
        }
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }
            || (value & ~0xFFFF) != GameView.VALUE_BONUS_BUTTON) return;
        // The low 16 bits carry the kind, as Draw put them there; the bits above have just been
        // checked to mark a bonus button.
        int kind = value & 0xFFFF;
        if (kind is not (<= Portal or 6 or 7)) return;
        SetLastClickDate(kind, time: -1);
        exContentsList_[kind] = Hidden;
        switch (kind)
        {
            case Install: InstallForm.Show(); break;
            case Offers: apdat_.Push(SubForm.CreateTapjoy(0)); break;
            // The item is searched again, as it may be gone since the lot was drawn; then the
            // click opens nothing.
            case Share when SearchAvailableShareBonusItem() is { } item: apdat_.Push(SubForm.CreateCapture(item)); break;
            case Portal: Canvas.OpenBrowser(MyConfig.PORTAL_URL); break;
        }
    }
}
