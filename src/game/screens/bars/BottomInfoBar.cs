namespace game.popupBar;

/// <summary>One of the bars of which a single one stands at the foot of the map.</summary>
public abstract class BottomInfoBar(int id) : PopupBar(id)
{
    /// <summary>So many updates longer the bar stays each time it would go while somebody reads it. What it shows by turns goes on meanwhile.</summary>
    private const int RestFrames = 50;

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
        if (StartPopDownFrame - frame < RestFrames && IsRead()) frame -= RestFrames;
    }

    protected virtual bool IsRead() => IsUnderMouse;
}
