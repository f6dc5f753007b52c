/*
 * Presents the first showable game with its picture and a description that is uncovered step by
 * step, above a button that leads on to the title screen. Update counts frames and handles keys,
 * while Draw lays out the text on its first call and derives the steps from its height; until both
 * have got far enough, CanChoose holds back keys and touch areas. The selection is an index into
 * the games, with their count standing for the button. Keys and touches share it through select_,
 * and Finish releases what Init and Draw have made.
 */
using lumet.tarn.io;
using lumet.tarn.system.lineup.ui;
using system.lineup;

namespace system.form;

/// <summary>Recommends one of the maker's other games. Push it once <see cref="MyLineup"/> has something to show.</summary>
public sealed class LineupForm() : MyFormBase(FORMID_LINEUP)
{
    public const int FORMID_LINEUP = 914;

    private const int M3dVersion = 3, SebBg = 0, WIDTH = 240, TextWidth = 160, TextHeight = 58, Line = 10;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const string Archive = "lineup_layout.dat";

    /// <summary>
    /// Shared by the selection mark, the description and the button.
    /// </summary>
    private static readonly int markColor_ = Graphics.GetColorOfRGB(255, 187, 76), textColor_ = Graphics.GetColorOfRGB(255, 255, 254),
        edgeColor_ = Graphics.GetColorOfRGB(79, 79, 79), lightColor_ = Graphics.GetColorOfRGB(217, 237, 255),
        faceColor_ = Graphics.GetColorOfRGB(108, 167, 255);

    private ResourceManager? resLineupLayout_;
    private LineupData[] linups_ = [];
    private TextLayout? lay_;
    /// <summary>How many dots of the description's height are shown at each step. The player can choose once the whole description is shown.</summary>
    private int[] clip_ = [];
    private int select_, frame_;

    /// <summary>
    /// True one step after the last part was uncovered: with three steps from frame 40, with two
    /// from frame 30. Before the first Draw there's no layout, so it's false.
    /// </summary>
    private bool CanChoose => lay_ != null && frame_ / Line > clip_.Length;

    public override string ToString() => nameof(LineupForm);

    public override bool CheckMainWindow() => false;

    public override bool Init()
    {
        base.Init();
        // Without the archive the form still works: the plate isn't drawn, and Draw falls back on
        // a height of 77.
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } archive)
        {
            resLineupLayout_ = new ResourceManager();
            resLineupLayout_.Load(archive, M3dVersion);
        }
        linups_ = MyLineup.GetInstance().GetShowableLineups();
        // One past the last game means the button, so leaving is selected at first.
        select_ = linups_.Length;
        apdat_.SaveSettings();
        SetSoftLabel("", "", null, null);
        return true;
    }

    public override bool Update()
    {
        base.Update();
        // The remainder keeps the counter from overflowing into negative numbers, which would
        // break the index into clip_.
        frame_ = (frame_ + 1) % int.MaxValue;
        // Without a game to recommend there would be no way on.
        if (linups_.Length == 0) Pop();
        // Also ends the update for an empty list, as Draw then never makes a layout.
        if (!CanChoose) return true;
        int count = linups_.Length + 1;
        // Adding count before taking the remainder avoids -1. With one game, count is 2, and up
        // leads from 0 to 1 and from 1 to 0.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + count - 1) % count;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % count;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Opening the game's page leaves this form where it is, so the player finds it again
            // on coming back.
            if (select_ == linups_.Length) Pop();
            else Canvas.OpenBrowser(linups_[select_].GetURL());
        }
        formMan_.DrawAllForms();
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (linups_ is not [var game, ..]) return;
        int[]? plate = resLineupLayout_?.seb[SebBg].GetSprite(0, 0);
        // The plate is centred together with 30 dots of extra room for the button below. At a
        // height of 240 with a plate of 77, top is (240 - 77 - 30) / 2 = 66.
        int height = plate?[5] ?? 77, left = (GetGameWidth() - WIDTH) / 2, top = (GetGameHeight() - height - 30) / 2;
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LumetText.LT("オススメアプリ情報"), left + WIDTH / 2, top - 31, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        resLineupLayout_?.DrawSeb(g, left, top, SebBg);
        g.DrawImage(game.GetImage(), left + 5, top + 9);
        // Has to come before the text, which would otherwise be covered.
        if (CanChoose && select_ < linups_.Length) g.FillRect(left + 73, top + 8, TextWidth, 61, markColor_);
        // Laid out once and kept, because Draw runs again and again and the steps depend on the
        // finished height.
        if (lay_ == null)
        {
            lay_ = new TextLayout();
            lay_.SetSize(TextWidth, TextHeight);
            lay_.SetAnchor(Centred);
            lay_.SetColor(textColor_);
            lay_.SetLineSpace(8);
            lay_.SetText(game.GetExplain());
            lay_.Flush();
            // A text 37 to 46 dots high appears in two steps, any other in three. The last step is
            // the full height, so nothing stays hidden.
            clip_ = lay_.GetHeight() is >= 37 and <= 46 ? [29, TextHeight] : [19, 38, TextHeight];
        }
        if (frame_ >= Line)
        {
            // Frames 10 to 19 show the first step, 20 to 29 the second; after the last, Min holds
            // the index there.
            g.PushClip(0, top + 10, GetGameWidth(), clip_[Math.Min(frame_ / Line, clip_.Length) - 1]);
            lay_.Draw(g, left + 73, top + 10);
            g.PopClip();
        }
        if (CanChoose) DrawCommands(g, left, top);
    }

    private void DrawCommands(Graphics g, int left, int top)
    {
        // The value has no index in its low bits, which means game 0, the one shown.
        GameView.AddTouch(g, GameView.ID_DLGSEL, left, top, WIDTH, 77, GameView.VALUE_SELECT);
        // Each rectangle lies on the one before: the edge stays visible as a frame one dot wide,
        // with a light line under its top.
        g.FillRect(left + 49, top + 109, 148, 37, edgeColor_);
        g.FillRect(left + 50, top + 110, 146, 1, lightColor_);
        g.FillRect(left + 50, top + 111, 146, 34, faceColor_);
        apdat_.DrawCommand(g, LumetText.LT("タイトル画面へ"), left + WIDTH / 2, top + 123, Centred, select_ == linups_.Length, 4, cursor: false, form: this);
        // The low 16 bits carry the index of the button, the same number that select_ has for it.
        GameView.AddTouch(g, GameView.ID_DLGSEL, left + 49, top + 109, 148, 37, GameView.VALUE_SELECT | linups_.Length,
            TouchOption.Create(TouchOption.FLAG_TOUCH_F_RECT).Margin(50, 50, 10, 20));
    }

    public override bool Finish()
    {
        base.Finish();
        resLineupLayout_?.Dispose();
        resLineupLayout_ = null;
        lay_?.Dispose();
        // Null again, so that CanChoose is false and a later Draw would make a new layout instead
        // of using the disposed one.
        lay_ = null;
        MyLineup.GetInstance().UnloadImage();
        return true;
    }

    /// <summary>
    /// The low 16 bits may hold an index, so they're masked off before the kind of value is
    /// compared.
    /// </summary>
    public override int GetTouchValue(int type, int index) => (type & ~0xFFFF) == GameView.VALUE_SELECT ? select_ : base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        if ((type & ~0xFFFF) == GameView.VALUE_SELECT) select_ = value;
        else base.SetTouchValue(type & ~0xFFFF, value);
    }
}
