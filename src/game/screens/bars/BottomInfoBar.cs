namespace game.popupBar;

/// <summary>A bar at the foot of the map, where only one of these stands at a time.</summary>
public abstract class BottomInfoBar(int id) : PopupBar(id)
{
    /// <summary>
    /// If the player is still reading the bar when it would go, it stays for so many updates more. Texts that it shows by turns go on changing meanwhile.
    /// </summary>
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
