using main;

namespace form;

public sealed partial class ExpeditionBattleForm() : GameForm(AppData.FORMID_EXPEDITION_BATTLE)
{
}
