namespace ecs;

// The guide's words move aside, so that they don't cover what the player has to see or touch.
internal sealed partial class GuideBalloon
{
    private const int AsideStep = 6, AsideFrames = 40, SightsMax = 50;

    /// <summary>How far her words have moved from their usual place, so that they hide nothing that matters.</summary>
    private (int X, int Y) aside_;
    private int asideFrames_, asideZoom_;
    /// <summary>What her words have to leave free, in dots of the screen.</summary>
    private readonly List<(int X, int Y, int Width, int Height)> sights_ = [];
    /// <summary>The building to which a menu has led.</summary>
    private Entity? shown_;

    public void LeaveInSight(Entity building) => shown_ = building;

    /// <summary>Answers how far the guide's words move aside from their usual place. They return when that place has been free for a while.</summary>
    private (int X, int Y) StepAside(int x, int y, int width, int height, int right, Pos sheep)
    {
        FindSights(sheep);
        // When the zoom has changed, everything lies elsewhere: her words begin at their usual place again.
        if (asideZoom_ != apdat_.frmGame.scale_) (aside_, asideZoom_) = (default, apdat_.frmGame.scale_);
        asideFrames_ = aside_ == default || !IsFree(default) ? 0 : asideFrames_ + 1;
        if (asideFrames_ > AsideFrames) aside_ = default;
        if (!IsFree(aside_))
        {
            (int X, int Y) best = default;
            int way = int.MaxValue;
            for (int toX = 4; toX <= right; toX += AsideStep)
                for (int toY = PanelHeight; toY <= GetLowest(toX, height); toY += AsideStep)
                    if (Math.Abs(toX - x) + Math.Abs(toY - y) is var far && far < way && IsFree((toX - x, toY - y))) (best, way) = ((toX - x, toY - y), far);
            aside_ = best;
        }
        return (x + aside_.X, y + aside_.Y);

        bool IsFree((int X, int Y) to)
        {
            // The view may have moved since the words were moved aside: they could lie outside it by now.
            if (to != default && (x + to.X < 4 || x + to.X > right || y + to.Y < PanelHeight || y + to.Y > GetLowest(x + to.X, height))) return false;
            foreach ((int left, int top, int w, int h) in sights_)
                if (LumetMath.CheckHitRect(x + to.X, y + to.Y, width, height, left, top, w, h)) return false;
            if (IsLookedOver && GameView.HasMapButtonIn(x + to.X + PeekX - 14, y + to.Y - 28, 28, 28)) return false;
            return !GameView.HasMapButtonIn(x + to.X - 3, y + to.Y - 3, width + 6, height + 6);
        }
    }

    /// <summary>Finds what the guide's words mustn't hide, such as the sheep, the hall, landlords, fights, and places where something is being built.</summary>
    private void FindSights(Pos sheep)
    {
        sights_.Clear();
        int scale = apdat_.frmGame.scale_;
        sights_.Add(((sheep.x - 14) * scale / 100, (sheep.y - 30) * scale / 100, 28 * scale / 100, 34 * scale / 100));
        // The card of a Dozer beaten for the first time.
        if (world.GetSystem<DefeatBonusSystem>() is var bonus && bonus.NeedsDraw()) sights_.Add((0, bonus.CardTop, 68, 92));
        sights_.AddRange(world.GetSystem<DungeonConquestSystem>().Windows);
        if (world.GetSystem<TrophySystem>().BannerPlace is { } banner) sights_.Add(banner);
        if (world.GetSystem<TownSystem>().townsCache is [{ isDestroyed: false, town.townhall: { isDestroyed: false } hall }, ..]) Add(hall, 80, 70, -70);
        if (shown_ is { isDestroyed: false, hasPosition: true }) Add(shown_, 60, 60, -44);
        foreach (Entity site in world.GetSubSet(ComponentType.Construction))
            if (sights_.Count < SightsMax && site.hasPosition) Add(site, 48, 32, -8);
        foreach (Entity monster in world.GetSubSet(ComponentType.Monster))
            if (monster is { hasPosition: true, monster.isBoss: true }) Add(monster, 60, 54, -50);

        void Add(Entity e, int width, int height, int offsetY)
        {
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            if (apdat_.IsInOffscreen(pos.x - width / 2, pos.y + offsetY, width, height))
                sights_.Add(((pos.x - width / 2) * scale / 100, (pos.y + offsetY) * scale / 100, width * scale / 100, height * scale / 100));
        }
    }
}
