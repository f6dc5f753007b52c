using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>What the assistant says about an area.</summary>
public sealed class AssistCommentBar(int id, string comment) : PopupBar(id)
{
    public readonly string comment = comment;

    public override int Category => PopupBarIds.CategoryBottomInfoBar;
    public override int Type => PopupBarIds.TypeAssistComment;
    public override int Priority => 98;
    public override bool Single => true;
    public override int Width => 240;
    public override int Height => 38;
    public override int Duration => 100;
    public override bool Emphatic => true;

    public override void Draw(Graphics g) { }

    public override bool Equals(PopupBar? other) => other is AssistCommentBar bar && bar.comment == comment;
}
