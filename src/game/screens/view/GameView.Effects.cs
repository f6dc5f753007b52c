namespace surface;

// Starting the effects of touches.
public sealed partial class GameView
{
    private static readonly TouchEffectManager effMan_ = TouchEffectManager.GetInstance();

    /// <param name="tex">One of the controls' pictures, or −1.</param>
    public static TouchEffect AddEffect(int id, float x, float y, int tex, TouchComponent? c)
    {
        if (tex == -1) return effMan_.AddEffect(GetInstance(), id, x, y, c);
        (int index, int dx, int dy, int u, int v, int w, int h) = TEXTURES[tex];
        float k = (float)(images_[index]?.GetWidth() ?? 0) / IMAGE_WIDTH[index];
        return effMan_.AddEffect(
            GetInstance(), id, x + dx * DesignScale, y + dy * DesignScale, c,
            new TouchEffect.Picture(images_[index], w * DesignScale, h * DesignScale, u * k, v * k, w * k, h * k));
    }

    /// <summary>Lets the picture of a button's sprite grow and fade.</summary>
    public static TouchEffect? AddButtonEffect(TouchComponent c, Seb seb, int frame, int layer)
    {
        if (seb.GetSprite(frame, Math.Max(layer, 0)) is not { } cell || cell[Seb.SP_TEX_ID] == -1) return null;
        int w = cell[Seb.SP_W], h = cell[Seb.SP_H];
        return effMan_.AddEffect(
            GetInstance(), TouchEffect.ID_BUTTON, c.paintX, c.paintY, c,
            new TouchEffect.Picture(seb.GetImage(cell[Seb.SP_TEX_ID]), w, h, cell[Seb.SP_U], cell[Seb.SP_V], w, h));
    }

    /// <summary>Starts the effect for a pressed button. The button's option names the picture for it: set, sprite, frame, layer.</summary>
    private static void AddPressEffect(TouchComponent c)
    {
        if (c.option?.args is [var res, var seb, var frame, var layer, ..] && AppData.GetInstance().GetResourceManager(res) is { } set)
            AddButtonEffect(c, set.seb[seb], frame, layer);
    }
}
