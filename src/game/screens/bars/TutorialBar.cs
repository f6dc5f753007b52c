/*
 * Shows one tutorial as a popup bar with its text, a guide figure and touch areas. The constructor
 * picks and lays out the text once, while Draw asks isFirstTouch anew each time for the background
 * and the second button. The text doesn't follow that flag by itself: SetSecondText has to be
 * called to change it. Wait moves the text layout on by one frame, and Dispose releases it.
 */
namespace game.popupBar;

/// <summary>A step of the tutorial; it stays until the step is done.</summary>
public sealed class TutorialBar : PopupBar
{
    private readonly TutorialData tutorial_;
    private readonly TextLayout textLayout_ = new(autoScale: true, localizeFontEnable: true);

    public TutorialBar(int id, TutorialData tutorial) : base(id)
    {
        tutorial_ = tutorial;
        textLayout_.SetAnchor(Graphics.ANCHOR_MIDDLE);
        textLayout_.SetColor(AppData.ColorBlack);
        textLayout_.SetFontSize(10);
        // Width and Height are constants here, so the constructor can read them already: the text
        // gets 240 - 56 = 184 by 48 - 6 = 42 dots.
        textLayout_.SetSize(Width - 56, Height - 6);
        textLayout_.SetText(tutorial.isFirstTouch ? tutorial.firstExplain : tutorial.everyExplain);
    }

    public TutorialData tutorial => tutorial_;

    public override int Category => PopupBarIds.CategoryTutorialBar;
    public override int Type => PopupBarIds.TypeTutorial;
    public override int Priority => 1;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 48;
    public override int Duration => DURATION_INFINITE;
    public override bool Emphatic => true;

    public void SetSecondText() => textLayout_.SetText(tutorial_.everyExplain);
    public void ResetTextLayout() => textLayout_.Reset();

    public override void Wait()
    {
        base.Wait();
        textLayout_.Frame();
    }

    public override void Draw(Graphics g)
    {
        Seb ground = apdat_.resGame.seb[tutorial_.isFirstTouch ? ResGame.TutorialBarNew : ResGame.TutorialBarRead];
        ground.Frame();
        ground.Draw(g, x, y);
        textLayout_.Draw(g, x + 33, y + 3);
        DrawAssistant(g, ResCom2.GuideIdleRight, x + 12, y + 45);
        // The command and the tutorial's id share one number, so the id must stay within the bits
        // that the command leaves clear.
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y + 1, Width - 16, Height, GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | tutorial_.id_, CreateOption());
        if (!tutorial_.isFirstTouch)
            apdat_.resCom.DrawTouchButton(
                g, GameView.ID_BUTTON, x + Width - 8, y + 1, ResCom.RemoveSmall, 0, GameView.VALUE_TUTORIAL_COMPLETE_BUTTON | tutorial_.id_,
                Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, option: CreateOption());

        static TouchOption CreateOption() => TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(5, 5, 5, 10);
    }

    public override void Dispose() => textLayout_.Dispose();

    /// <summary>
    /// Two bars are equal when they show the same tutorial, even if their own ids differ.
    /// </summary>
    public override bool Equals(PopupBar? other) => other is TutorialBar bar && bar.tutorial_.id_ == tutorial_.id_;
}
