namespace game.popupBar;

/// <summary>One line of text, with a picture before it or without.</summary>
public sealed class Popup : PopupBar
{
    private readonly TextLayout textLayout_ = new();
    private readonly Header? header_;

    /// <summary>The picture to the left of the text: a sprite that is drawn with the image imgId in place of its own.</summary>
    public sealed class Header(int resId, int sebId, int imgId)
    {
        public readonly int ResId = resId, SebId = sebId, ImgId = imgId;
        public int Width;
    }

    public Popup(int id, string text, Header? header) : base(id)
    {
        header_ = header;
        if (header != null && apdat_.GetResourceManager(header.ResId)?.seb[header.SebId].GetSprite(0, 0) is { } cell)
            header.Width = cell[Seb.SP_W] + cell[Seb.SP_TRANS_X] - 5;
        textLayout_.SetAnchor(Graphics.ANCHOR_MIDDLE);
        textLayout_.SetColor(AppData.ColorBlack);
        textLayout_.SetFontSize(10);
        textLayout_.SetSize(Width - (header?.Width ?? 0), Height);
        textLayout_.SetText(text);
    }

    public override int Category => PopupBarIds.CategoryPopup;
    public override int Type => PopupBarIds.TypePopup;
    public override int Priority => 0;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 24;
    public override int Duration => 80;
    public override bool Emphatic => false;

    public override void Wait()
    {
        base.Wait();
        textLayout_.Frame();
    }

    public override void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, x, y, ResGame.NoticeBar);
        if (header_ != null)
            apdat_.GetResourceManager(header_.ResId)?.DrawSebImg(
                g, x + 5, y + 6, header_.SebId, 0, header_.ImgId, layer: -1, scale: 100, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        // The text begins to the right of the picture. The picture's width doesn't include the margins beside it, so they're added here.
        textLayout_.Draw(g, x + (header_ != null ? header_.Width + 10 : 16), y + 1);
        g.PushImageClip(x + 220, y, 20, 23);
        DrawAssistant(g, ResCom2.GuideIdleLeft, x + 228, y + 28);
        g.PopImageClip();
    }

    public override void Dispose() => textLayout_.Dispose();

    public override bool Equals(PopupBar? other) => other is Popup bar && bar.textLayout_.GetText() == textLayout_.GetText();
}
