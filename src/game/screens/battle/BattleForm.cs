using main;

namespace form;

public sealed partial class BattleForm() : GameForm(AppData.FORMID_BATTLE)
{
}
