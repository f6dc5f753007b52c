/*
 * Announces a finished building on a band across the screen, with the storage it adds.
 * CreateBuildComplete puts the chip's id into value1_, and the drawing looks up everything else
 * from it; a press saves and closes.
 */
namespace form;

// The first warehouse of a kind stands.
public sealed partial class SubForm
{
    private static readonly MenuMode buildComplete_ = new(TYPE_BUILD_COMPLETE)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Update = form => form.UpdateBuildComplete(),
        Draw = (form, g) => form.DrawBuildComplete(g),
    };

    private int BuiltChipId => value1_;

    public static SubForm CreateBuildComplete(int chipId) => new(TYPE_BUILD_COMPLETE) { value1_ = chipId };

    private void UpdateBuildComplete()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SaveAndPop();
    }

    private void DrawBuildComplete(Graphics g)
    {
        // The id is used as an index, so it must lie within mapChipData.
        MapChipData chip = Data.mapChipData[BuiltChipId];
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 240, 64);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resCom.DrawSebAcross(g, 0, 0, ResCom.MessageBand);
        DrawScaledChipModel(g, chip, 53, 43);
        TextLayout.Draw(g, LT("<0>完成!!<br>収納上限が<1>UP!", [chip.name, GetAddedStorage(chip)]), 77, 0, 164, 64, Lib.BLACK, 8, Centre);
        g.PopRenderMode();
        AddScreenTouch(g);
    }

    /// <summary>
    /// Capacity counts for each unit of ground: 50 on 2 by 2 units adds 200. The type is checked
    /// first because dataId is looked up among the warehouses here; other buildings add 0.
    /// </summary>
    private static int GetAddedStorage(MapChipData chip) => chip.facilityData is { type: MapChipData.CATEGORY_WAREHOUSE } facility
        ? Data.warehouseData[facility.dataId].capacity * chip.unitWidth * chip.unitHeight
        : 0;
}
