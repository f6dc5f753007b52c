using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace game.slideBar;

/// <summary>A town is under attack.</summary>
public sealed class AttackNoticeBar(int id, Entity town) : SlideBar(id)
{
    public readonly Entity town = town;

    public override int Category => SlideBarIds.CategorySlideBar;
    public override int Type => SlideBarIds.TypeTownAttackNotice;
    public override int Width => 120;
    public override int Height => 30;
    public override int Duration => 100;

    public override void Draw(Graphics g) { }

    public override bool Equals(SlideBar? other) => other is AttackNoticeBar bar && bar.town == town;
}
