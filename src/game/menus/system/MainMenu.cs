/*
 * Lists screens in two columns and opens the chosen one on top of this menu, which stays open
 * below it. OnInit builds entries_ from the two tables. OnUpdate and the drawing callback
 * DrawMenuListBox both use a list position directly as an index into it, so the order of entries_
 * is the order on the screen. The current town can change while the menu is open, so OnInit keeps
 * the town it started with and Leave compares the two.
 */
namespace form;

/// <summary>The list of screens behind the menu button.</summary>
[Menu(SubForm.TYPE_MENU, SoftLeft = AppData.SOFT_SAVE, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class MainMenu : SubForm
{
    private static readonly (string Text, int Type)[] playerEntries_ =
    [
        ("セーブ", TYPE_SAVE), ("住民一覧", TYPE_RESIDENT_LIST), ("設定変更", TYPE_CONFIG), ("遊び方", TYPE_MANUAL), ("王国の情報", TYPE_REALM_INFO),
        ("秘宝", TYPE_VALUABLE_LIST), ("名前変更", TYPE_NAME_CHANGE), ("ハイスコア", TYPE_HIGHSCORE_RESIGSTER), ("サイトへ", TYPE_SITE), ("ﾓﾝｽﾀｰ図鑑", TYPE_MONSTER_LIST),
        ("ゲーム終了", TYPE_EXIT),
    ];

    // For developers, to open what the map offers only later.
    private static readonly (string Text, int Type)[] developerEntries_ =
    [
        ("D:民家ｽﾛｯﾄ", TYPE_SLOT_HOUSE), ("D:伝説の洞窟", TYPE_CONQUEST_MEMBER_SELECT), ("D:ルメットの間", TYPE_GUERRILLA_DUNGEON),
            ("D:ﾓﾝｽﾀｰ合成", TYPE_MONSTER_GROW), ("D:ﾓﾝｽﾀｰｼｮｯﾌﾟ", TYPE_MONSTER_SHOP), ("D:ﾓﾝｽﾀｰ牧場", TYPE_MONSTER_FRAM_LIST),
        ("D:金貨ｼｮｯﾌﾟ", TYPE_COIN_TRADE_SHOP), ("D:師匠の部屋", TYPE_INHERIT_SELECT), ("D:地下闘技場", TYPE_ARENA_SELECT), ("D:ﾌﾚﾝﾄﾞ", TYPE_FRIEND),
        ("D:鍛冶屋", TYPE_EQUIP_GROW), ("D:ﾐｯｼｮﾝ", TYPE_MISSION_SELECT), ("D:週間討伐", TYPE_CAMPAIGN), ("D:ﾄﾛﾌｨ", TYPE_TROPHY), ("D:ﾗﾝｷﾝｸﾞ", TYPE_BATTLE_SCORE_SEND),
        ("D:お試しﾌﾚﾝﾄﾞ", TYPE_TRIAL_SHOP_SELECT), ("D:職業紹介", TYPE_JOB_SHOP_LIST), ("D:素材屋", TYPE_MATERIAL_SHOP_LIST), ("D:引越し屋", TYPE_RELOCATION_SHOP),
        ("D:装備交換所", TYPE_EQUIP_EXCHANGE), ("D:買取所", TYPE_BUYER_SHOP), ("D:保育所", TYPE_DAY_CARE_CENTER),
    ];

    /// <summary>
    /// Filled by OnInit with texts that have already gone through LT, so DrawMenuListBox draws them
    /// as they are.
    /// </summary>
    private (string Text, int Type)[] entries_ = [];
    private Entity? shownTown_;

    protected override void OnInit()
    {
        shownTown_ = Towns.currentTown;
        // The entry that opens the game's website is left out when no address is set.
        entries_ = [.. Array.ConvertAll(Array.FindAll(playerEntries_, e => e.Type != TYPE_SITE || HasSite), e => (LT(e.Text), e.Type)),
            .. Config.DEBUG && !Config.PTW ? developerEntries_ : []];
        // The whole rows of 24 that fit: a height of 130 gives 5. A height below 24 would give 0,
        // so at least one row is kept.
        int lines = Math.Max(GetMaxListHeight() / 24, 1);
        ShowList(DrawMenuListBox, entries_.Length, width: 94, height: 24, area: GetMaxListHeight(), lines: lines, columns: 2, lineSpace: 4, columnSpace: 4)
            .SetScrollBarOffset(5);
    }

    /// <summary>If the player has chosen another town here, or in a list that was opened from here, the map then shows that town.</summary>
    private void Leave()
    {
        // The map is moved only if there is one and it belongs to the same world_ as this menu.
        // Otherwise the menu just closes.
        if (Towns.currentTown != shownTown_ && apdat_.frmGame_ is { } map && world_ == map.world_) map.LookAtTown(Towns.currentTown);
        Pop();
    }

    /// <summary>
    /// The address has to parse as an absolute one and name a host. A relative address fails in
    /// TryCreate, and its host is then not read.
    /// </summary>
    private static bool HasSite => !string.IsNullOrEmpty(Config.URL_SITE) && Uri.TryCreate(Config.URL_SITE, UriKind.Absolute, out Uri? site) && site.Host != "";

    protected override void OnUpdate()
    {
        // UpdateList can change select_ by reference, so it runs before the select key is read and
        // the key acts on the current entry.
        SwitchTown(UpdateList(ref select_));
        // Eleven entries in two columns leave a free place in the last row, index 11. The length
        // check keeps such an index from reading past the array.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && select_ < entries_.Length)
        {
            int type = entries_[select_].Type;
            if (type is TYPE_CONQUEST_MEMBER_SELECT or TYPE_GUERRILLA_DUNGEON)
            {
                // Both dungeons are made from the current town's hall. Without a current town
                // nothing opens, and the menu stays.
                if (Towns.currentTown is { town.townhall: var hall })
                    apdat_.Show(type == TYPE_GUERRILLA_DUNGEON ? FacilitySystem.CreateSurpriseDungeon(hall) : FacilitySystem.CreateEndlessDungeon(hall));
                return;
            }
            Push(type switch
            {
                TYPE_VALUABLE_LIST => CreateValuableListShop(),
                TYPE_MONSTER_SHOP => CreateSelectMonsterShop(),
                TYPE_EQUIP_GROW => CreateItemBox(ITEM_BOX_TAB_EQUIP, ITEM_BOX_MODE_BLACK_SMITH, townSwitch: true),
                _ => Create(type),
            });
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_SAVE)) Push(new Save());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Leave();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        bool arena = apdat_.CheckStartFlag(AppData.StartFlag.ArenaStart);
        g.SetColor(Lib.WHITE);
        // The name is centred at 120, or at 60 when the battle rank needs the room around 180.
        g.DrawStringBold(GetPlayerName(), arena ? 60 : 120, 58, brownEdge_, Graphics.ANCHOR_CENTER);
        if (arena) DrawBattleRank(g);
        DrawTownStatusBar(g, arrows: true);
        DrawScrollList(g, 24, 78);
    }

    private void DrawBattleRank(Graphics g)
    {
        int rank = apdat_.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE];
        g.PushFont(10);
        g.DrawStringBold(LT("ﾊﾞﾄﾙﾗﾝｸ : <0>", rank), 180, 60, brownEdge_, Graphics.ANCHOR_CENTER);
        g.PopFont();
        if (rank > 99)
        {
            g.PushFont(8);
            g.DrawStringBold(LT("最大"), 197, 58, brownEdge_, Graphics.ANCHOR_BOTTOM);
            g.PopFont();
        }
        GaugeSystem.DrawBothGauge(g, 128, 55, ResGauge.Images.BarGain, ResGauge.Images.BarLoss,
            PvPBattleData.GetRate(rank, apdat_.save.ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT]));
    }

    private void DrawMenuListBox(Graphics g, int index, int x, int y)
    {
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.MenuButton, frame: -1);
        g.SetColor(Lib.WHITE);
        // The text is centred in the 94 by 24 cell that OnInit asked for: 47 across and 12 down.
        g.DrawStringBoldFast(entries_[index].Text, x + 47, y + 12, Lib.BLACK, Centre);
    }
}
