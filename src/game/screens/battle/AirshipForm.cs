using main;

namespace form;

public sealed partial class AirshipForm() : GameForm(AppData.FORMID_AIRSHIP)
{
}
