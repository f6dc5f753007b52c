/*
 * Reports a newly built chip and the storage it adds, either in a belt on the screen or as a line
 * of news. Both forms take their words from Text, which looks the chip up by chipId_ each time, so
 * nothing has to be prepared in OnInit.
 */
namespace form;

/// <summary>Tells that the first warehouse of a kind has been built.</summary>
[Menu(SubForm.TYPE_BUILD_COMPLETE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class BuildComplete(int chipId) : SubForm, INews
{
    private readonly int chipId_ = chipId;

    public bool IsNews => true;

    public string Line => Text.Replace("<br>", " ");

    private string Text => LT("<0>完成!!<br>収納上限が<1>UP!", [Data.mapChipData[chipId_].name, GetAddedStorage(Data.mapChipData[chipId_])]);

    public void DrawIcon(Graphics g, int x, int y) => DrawMapChipIcon(g, x, y, Data.mapChipData[chipId_], Centre, 100);

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(Sounds.SeBuilt);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        MapChipData chip = Data.mapChipData[chipId_];
        BeginBelt(g);
        DrawScaledChipModel(g, chip, 53, 43);
        TextLayout.Draw(g, Text, 77, 0, 164, 64, Lib.BLACK, 8, anchor: Centre);
        EndBelt(g);
    }

    /// <summary>
    /// Capacity counts per cell: a warehouse of 2 by 3 cells with a capacity of 50 adds 300. A chip
    /// without facility data, or of another category, adds 0.
    /// </summary>
    private static int GetAddedStorage(MapChipData chip) => chip.facilityData is { type: MapChipData.CATEGORY_WAREHOUSE } facility
        ? Data.warehouseData[facility.dataId].capacity * chip.unitWidth * chip.unitHeight
        : 0;
}
