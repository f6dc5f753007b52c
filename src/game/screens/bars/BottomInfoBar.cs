namespace game.popupBar;

/// <summary>One of the bars of which a single one stands at the foot of the map.</summary>
public abstract class BottomInfoBar(int id) : PopupBar(id)
{
    public override int Category => PopupBarIds.CategoryBottomInfoBar;
    public override int Priority => 98;
    public override bool Single => true;
    public override int Width => 240;
    public override int Height => 38;
    public override int Duration => 100;
    public override bool Emphatic => true;
}
