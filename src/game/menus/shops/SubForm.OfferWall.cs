using system.form;

namespace form;

// Saves and leaves for the offers of an outside service. Without one the player is back at once.
public sealed partial class SubForm
{
    public const int TAPJOY_SHOW_OFFERWALL = 0;

    private static readonly MenuMode offerWall_ = new(TYPE_TAPJOY)
    {
        SoftRight = AppData.SOFT_NONE,
        Init = form => form.blur_ = false,
        Update = form =>
        {
            if (form.processStep_++ == 0 && form.value1_ == TAPJOY_SHOW_OFFERWALL)
            {
                AppData.GetInstance().Save();
                TapjoyForm.ShowOfferwall();
            }
            else form.Pop();
        },
    };

    public static SubForm CreateTapjoy(int contentType) => new(TYPE_TAPJOY) { value1_ = contentType };
}
