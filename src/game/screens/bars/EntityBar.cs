using lumet.tarn.ecs;

namespace game.popupBar;

/// <summary>A bar about something in the world; it goes when that is gone.</summary>
public abstract class EntityBar(int id, Entity subject) : PopupBar(id)
{
    private readonly Entity subject_ = subject;

    public override int Category => PopupBarIds.CategoryBottomInfoBar;
    public override int Priority => 98;
    public override bool Single => true;
    public override int Width => 240;
    public override int Height => 38;
    public override int Duration => 100;
    public override bool Emphatic => true;

    public override void Wait()
    {
        base.Wait();
        if (subject_.IsNullOrDestroyed()) Drop();
    }

    public override bool Equals(PopupBar? other) => other is EntityBar bar && bar.GetType() == GetType() && bar.subject_ == subject_;
}
