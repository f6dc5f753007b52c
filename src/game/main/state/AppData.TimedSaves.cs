using lumet.tarn.form;

namespace main;

// Nobody loses more than a minute: who stays in a menu, builds or only watches is saved all the same.
public sealed partial class AppData
{
    private const int SaveEverySeconds = 45;

    /// <summary>The menus in which players stay. What they do there is done at once, so a save finds nothing half finished; while something flies or counts,
    /// their way back is hidden.</summary>
    private static readonly HashSet<int> quietMenus_ =
    [
        SubForm.TYPE_CONFIG, SubForm.TYPE_MANUAL, SubForm.TYPE_BUILD, SubForm.TYPE_MENU, SubForm.TYPE_SUB_MENU, SubForm.TYPE_REALM_INFO, SubForm.TYPE_TROPHY,
        SubForm.TYPE_MISSION_SELECT,
        SubForm.TYPE_RESIDENT_LIST, SubForm.TYPE_RESIDENT_LIST_SORT_CONFIG, SubForm.TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT, SubForm.TYPE_RESIDENT_MENU,
        SubForm.TYPE_RESIDENT_PROFILE,
        SubForm.TYPE_RESIDENT_GROW, SubForm.TYPE_SKILL_SLOT, SubForm.TYPE_SKILL_SELECT, SubForm.TYPE_EQUIPMENT, SubForm.TYPE_EQUIP_GROW,
        SubForm.TYPE_EQUIP_EXCHANGE, SubForm.TYPE_ITEM_BOX,
        SubForm.TYPE_LOOKOUT_SETTING, SubForm.TYPE_MINER_SETTING, SubForm.TYPE_CART_SETTING, SubForm.TYPE_CART_SETTING_TARGET, SubForm.TYPE_CART_SETTING_RES,
        SubForm.TYPE_RESEARCHER_SETTING,
        SubForm.TYPE_RESEARCHER_SELECT, SubForm.TYPE_RESEARCH_SELECT, SubForm.TYPE_HOUSE_POLICY, SubForm.TYPE_LAND_SETTING, SubForm.TYPE_FACILITY_INFO,
        SubForm.TYPE_FACILITY_LVUP_CONFIRM,
        SubForm.TYPE_BUILDING_LIST, SubForm.TYPE_BELONG_TOWN_SELECT, SubForm.TYPE_COLLECTION_LIST, SubForm.TYPE_DAY_CARE_CENTER, SubForm.TYPE_MARRIAGE_SELECT,
        SubForm.TYPE_DATE_SPOT,
        SubForm.TYPE_SHOP_SELECT, SubForm.TYPE_TOWN_SHOP, SubForm.TYPE_COIN_SHOP, SubForm.TYPE_JOB_SHOP_LIST, SubForm.TYPE_MATERIAL_SHOP_LIST,
        SubForm.TYPE_MATERIAL_BUY,
        SubForm.TYPE_COIN_TRADE_SHOP, SubForm.TYPE_COIN_HISTORY, SubForm.TYPE_BUYER_SHOP, SubForm.TYPE_RELOCATION_SHOP, SubForm.TYPE_VALUABLE_LIST,
        SubForm.TYPE_VALUABLE_CONFIRM,
        SubForm.TYPE_GACHA_TYPE_SELECT, SubForm.TYPE_GACHA_COUNT_SELECT, SubForm.TYPE_GACHA_PRIZE_LIST, SubForm.TYPE_MONSTER_FRAM_LIST,
        SubForm.TYPE_MONSTER_LIST, SubForm.TYPE_MONSTER_GROW,
        SubForm.TYPE_MONSTER_SHOP, SubForm.TYPE_ALLY_MONSTER_PROFILE, SubForm.TYPE_EGG_LIST, SubForm.TYPE_SURVEY_SELECT, SubForm.TYPE_INHERIT_SELECT,
    ];

    /// <summary>Counted in frames, and by the clock for a computer that doesn't keep up with them.</summary>
    private int framesSinceSave_;
    private long lastSave_ = Environment.TickCount64;

    internal static IEnumerable<int> QuietMenus => quietMenus_;

    private void RestartSaveClock() => (framesSinceSave_, lastSave_) = (0, Environment.TickCount64);

    /// <summary>After each frame, on every screen.</summary>
    internal void SaveInTime()
    {
        if (!IsPlaying)
        {
            RestartSaveClock();
            return;
        }
        bool isDue = ++framesSinceSave_ >= SaveEverySeconds * Define.UPDATES_PER_SECOND || Environment.TickCount64 - lastSave_ >= SaveEverySeconds * 1000L;
        if (!isDue || debugAutoSaveOff) return;
        if (frmGame.state_ == GameForm.STATE_MAIN && IsTopForm(frmGame))
        {
            // The map shows a mark while it saves.
            if (!autoSave_) ReserveAutoSave();
        }
        else if (IsQuiet() && IsTimeToSave()) Save();
    }

    /// <summary>A game of the player's own, past its loading.</summary>
    private bool IsPlaying =>
        save_ != null && !IsVisiting && !formMan_.IsFormChanging() && frmGame_ is { } map && formMan_.GetFormIndex(map) >= 0 && map.IsAlive();

    /// <summary>Nothing is being paid, given or told: the game can be left as it is.</summary>
    internal bool IsQuiet()
    {
        foreach (FormBase form in formMan_.EnumerateForms())
            if (!form.IsAlive() || !(form is GameForm map ? IsQuiet(map) : form is SubForm menu && IsQuiet(menu))) return false;
        return true;
    }

    private static bool IsQuiet(GameForm map) => map.GetId() == FORMID_GAME
        && map.state_ is GameForm.STATE_MAIN or GameForm.STATE_BUILD or GameForm.STATE_DESTRUCT or GameForm.STATE_REPLACE or GameForm.STATE_LAND_PLACE
        or GameForm.STATE_DISPATCH;

    private static bool IsQuiet(SubForm menu) => quietMenus_.Contains(menu.type_) && menu.GetRightSoftLabel() is { Length: > 0 };
}
