using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>One line of text, with a picture before it or without.</summary>
public sealed class Popup(int id, string text, Popup.Header? header) : PopupBar(id)
{
    private readonly string text_ = text;
    private readonly Header? header_ = header;

    /// <summary>A picture in the shape of a sprite.</summary>
    public sealed class Header(int resId, int sebId, int imgId)
    {
        public readonly int ResId = resId, SebId = sebId, ImgId = imgId;
        public int Width;
    }

    public override int Category => PopupBarIds.CategoryPopup;
    public override int Type => PopupBarIds.TypePopup;
    public override int Priority => 0;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 24;
    public override int Duration => 80;
    public override bool Emphatic => false;

    public override void Draw(Graphics g) { }

    public override bool Equals(PopupBar? other) => other is Popup bar && bar.text_ == text_;
}
