/*
 * Lists the masters as rows and sends the player's choice on to another menu. OnInit copies the
 * system's list, and the update and drawing methods compare a row's index with the length of that
 * copy to tell a taken place from a free one.
 */
namespace form;

/// <summary>The hall of the masters: eight places, each with a veteran who teaches a few pupils, or free.</summary>
[Menu(SubForm.TYPE_INHERIT_SELECT, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class InheritSelect : SubForm
{
    private List<Entity> masters_ = [];

    protected override void OnInit()
    {
        InheritSystem masters = world_.GetSystem<InheritSystem>();
        // This comes before the copy below, or masters it drops would still fill rows.
        masters.CheckAndRemoveMasterList();
        masters_ = [.. masters.masterHumans];
        scrollList_ = CreatePlaceList(InheritSystem.GetMaxMasterHuman());
        ScrollListElementRender = DrawInheritSelectListBox;
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        // With three masters, rows 0 to 2 open a profile, and row 3 opens the resident list to
        // choose a new master.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
            apdat_.Push(select_ < masters_.Count ? CreateResidentProfile(masters_[select_], RESIDENT_CTRL_INHERIT)
                : CreateResidentList(RESIDENT_LIST_MODE_MASTER_CREATE, townSwitch: true));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("師匠の部屋"), WINDOW_FLAG_CLOSE);
        DrawHallBox(g, 11, 28, 214, 174);
        DrawScrollList(g, 14, 30);
        DrawAssistCaption(g, LT("師匠から能力を引き継げます"), 8, 198);
    }

    private void DrawInheritSelectListBox(Graphics g, int index, int x, int y)
    {
        // Null stands for a free place and decides each text of the row.
        Entity? master = index < masters_.Count ? masters_[index] : null;
        if (master != null) DrawHumanListBox(g, x, y, master, rank: -1, master.human.name);
        else DrawHumanListBoxEmpty(g, x, y, LT("空き"));
        g.DrawString2(master != null ? LT("あと<0>回", master.ai.bi.Get(BKI.INHERIT_COUNT, 0)) : LT("師匠を作成"), x + 202, y + 8, TopRight, Lib.BLACK);
        DrawRequestButton(g, LT(master != null ? "詳細" : "担当選択"), x + 145, y + 22, 0);
    }
}
