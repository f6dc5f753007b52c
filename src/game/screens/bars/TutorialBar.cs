using data;
using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>A step of the tutorial; it stays until the step is done.</summary>
public sealed class TutorialBar(int id, TutorialData tutorial) : PopupBar(id)
{
    private readonly TutorialData tutorial_ = tutorial;

    public TutorialData tutorial => tutorial_;

    public override int Category => PopupBarIds.CategoryTutorialBar;
    public override int Type => PopupBarIds.TypeTutorial;
    public override int Priority => 1;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 48;
    public override int Duration => DURATION_INFINITE;
    public override bool Emphatic => true;

    public void SetSecondText() { }
    public void ResetTextLayout() { }

    public override void Draw(Graphics g) { }

    public override bool Equals(PopupBar? other) => other is TutorialBar bar && bar.tutorial_.id_ == tutorial_.id_;
}
