/*
 * Keeps popups, a bar graph and four key icons running together on one screen. Update drives the
 * popups and the graph and counts pulses of KEY_USER1 in pressed_, until the soft key pops the
 * form. Draw then paints that state and lays out the icons again for touch.
 */
using game;

namespace main;

/// <summary>The widgets that no screen of the game uses: people who speak from the foot of the screen, a bar chart, icons that press a key.</summary>
internal sealed class WidgetsForm() : MyFormBase(AppData.FORMID_DEBUG)
{
    private readonly BarGraph graph_ = new([3, 12, -4, 20, -9, 7, 15, 1]);
    private int pressed_;

    public override bool Init()
    {
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_MODORU);
        graph_.SetHighlightValueIndex(3);
        return base.Init();
    }

    public override bool Update()
    {
        // Draw adds the four icons again each time, so the earlier ones have to go first.
        Shortcut.removeAllShortcuts();
        var popups = PopupSystem.GetInstance();
        // One popup of each type is made only once none is left, so the set starts over as a
        // whole.
        if (popups.GetPopupsNum() == 0)
            foreach (Popup.Type type in Enum.GetValues<Popup.Type>()) popups.CreatePopup(type, ResCom2.Images.GuideAssistant, type.ToString(), objs: [3]);
        popups.Update();
        graph_.Update();
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) pressed_++;
        return apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) ? Pop() : base.Update();
    }

    public override void Draw(Graphics g)
    {
        g.FillRect(0, 0, GetGameWidth(), GetGameHeight(), AppData.ColorBrown);
        graph_.Draw(g, 20, 20);
        for (int type = 0; type < 4; type++) Shortcut.AddShortcut(g, type, 20 + 50 * type, 90, Canvas.KEYID_USER1, scaling: false, margin: null);
        g.DrawString2(pressed_.ToString(), 20, 150, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, Lib.WHITE);
        PopupSystem.GetInstance().Draw(g, GetGameHeight() - 40);
        Shortcut.RegisterTouches();
    }
}
