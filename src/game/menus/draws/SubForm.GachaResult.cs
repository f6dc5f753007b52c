namespace form;

// Offered, but not used by this game: draws end with the list in their own scene.
public sealed partial class SubForm
{
    private static readonly MenuMode gachaResult_ = new(TYPE_GACHA_RESULT)
    {
        Window = AppData.WINDOW_NONE,
        Update = form =>
        {
            if (form.apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) form.Pop();
        },
    };

    public static SubForm CreateGachaResult() => new(TYPE_GACHA_RESULT);
}
