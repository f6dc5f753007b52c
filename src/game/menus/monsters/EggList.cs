/*
 * Lets the player pick an egg from the current town's warehouses and hands it, with the given
 * room, to EggSystem.Lay, then closes. OnInit searches the eggs once and sizes the list by their
 * number. select_ and the index that EggList_DrawScrollListElement gets both point into eggs_, so
 * its order must not change while the menu is open.
 */
using lumet.tarn.graphics;

namespace form;

/// <summary>Which egg of the town's warehouses shall grow.</summary>
[Menu(SubForm.TYPE_EGG_LIST, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class EggList(Entity room) : SubForm
{
    private static readonly int eggListFill_ = Graphics.GetColorOfRGB(238, 243, 250), eggCardBorder_ = Graphics.GetColorOfRGB(233, 180, 80),
        eggCardInner_ = Graphics.GetColorOfRGB(236, 220, 173), eggCardFill_ = Graphics.GetColorOfRGB(247, 252, 255),
        eggCardBottom_ = Graphics.GetColorOfRGB(255, 233, 163);

    private readonly Entity room_ = room;
    private List<Entity> eggs_ = [];

    protected override void OnInit()
    {
        // Without a current town the list stays empty, and OnDraw shows a notice in its place.
        eggs_ = Towns.currentTown is { } town ? [.. world_.GetSystem<EggSystem>().SearchEggsInWarehouse(town)] : [];
        ShowList(EggList_DrawScrollListElement, eggs_.Count, width: 52, height: 48, area: 150, columns: 4).MarkFirst();
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The search isn't repeated, so an egg may have been destroyed since, and in an empty
            // list no index fits. ElementAtOrDefault gives null there instead of throwing, and the
            // menu stays open.
            if (eggs_.ElementAtOrDefault(select_) is not { isDestroyed: false } egg) return;
            world_.GetSystem<EggSystem>().Lay(egg, room_);
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("タマゴ一覧"));
        Lib.FillBox2(g, 12, 43, 212, 152, cardFrame_, eggListFill_);
        g.PushFont(12);
        g.DrawString2(LT("街名 <0>", Towns.currentTown?.town.shownName ?? ""), 120, 29, Graphics.ANCHOR_CENTER, Lib.BLACK);
        if (eggs_.Count > 0) DrawScrollList(g, 14, 44);
        else g.DrawString2(LT("選択できるタマゴはありません"), 118, 82, Graphics.ANCHOR_CENTER, AppData.ColorRed);
        g.DrawString2(LT("育成するタマゴを選んで下さい"), 120, 199, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
    }

    private void EggList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        EggComponent egg = eggs_[index].egg;
        g.PushOrigin(x, y, concat: true);
        // Keeps the drawing one pixel inside the 52 by 48 card on each side.
        g.ClipRect(1, 1, 50, 46);
        Lib.FillBox3(g, 0, 0, 52, 48, eggCardBorder_, eggCardInner_, eggCardFill_);
        Shape.FillGradationRectV(g, 2, 2, 48, 44, Lib.WHITE, eggCardBottom_, 5);
        DrawEggMaterial(g, 26, 44, 0, egg.data, grass: true);
        DrawMonsterStarRank(g, 28, 2, egg.rank);
        g.PopClip();
        g.PopOrigin();
    }
}
