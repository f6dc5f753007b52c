using form;
using main;

namespace system.form;

public partial class TapjoyForm() : MyFormBase(AppData.FORMID_DIALOG)
{
    /// <summary>Whether a balance is on its way.</summary>
    public static bool AcquireBalance() => false;

    public static void ShowCurrencySale(string value) { }

    public static void ShowOfferwall() { }
}
