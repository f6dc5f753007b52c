/*
 * Saves the rows of the data tables into numbered blocks and reads them back into the same row
 * objects. GetDataList ties each table to its block; WriteTable looks a block up there and hands
 * the rows to WriteRows, while DeserializeData goes through a list it is given and lets ReadRows
 * take each block apart. WriteRows and ReadRows share one layout, so a change to one needs the
 * same change in the other.
 */
namespace main;

// What a game changes in the rows of the data tables.
public sealed partial class AppData
{
    /// <summary>A table that each game saves: its rows, the number of its block in the save, and the first version that saved it.</summary>
    public readonly record struct SavedTable(BaseData?[] Rows, int Block, int Since);

    public static SavedTable[] GetDataList() =>
    [
        new(Data.facilityData, SAVEB_FACILITY, 100),
        new(Data.jobData, SAVEB_JOB, 100),
        new(Data.eventData, SAVEB_EVENT, 100),
        new(Data.itemData, SAVEB_ITEM, 100),
        new(Data.mapChipData, SAVEB_CHIP, 100),
        new(Data.researchData, SAVEB_RESEARCH, 100),
        new(Data.valuableData, SAVEB_VALUABLE, 100),
        new(Data.tutorialData, SAVEB_TUTORIAL, 100),
        new(Data.equipData, SAVEB_EQUIP, 100),
        new(Data.skillData, SAVEB_SKILL, 100),
        new(Data.campaignData, SAVEB_CAMPAIGN, 100),
        new(Data.monsterData, SAVEB_MONSTER, 100),
        new(Data.missionData, SAVEB_MISSION, 100),
        new(Data.materialShopData, SAVEB_MATERIAL_SHOP, 100),
        new(Data.trophyData, SAVEB_TROPY, 100),
        new(Data.specialBossData, SAVEB_SPECIAL_BOSS, 100),
        new(Data.exchangeData, SAVEB_EXCHANGE, 125),
        new(Data.houseData, SAVEB_HOUSE, 140),
        new(Data.surveyData, SAVEB_SURVEY, 140),
        new(Data.collectionData, SAVEB_COLLECTION, 152),
    ];

    private static void WriteTable(int block, OutputStream stream)
    {
        foreach (SavedTable table in GetDataList())
            if (table.Block == block)
                WriteRows(table.Rows, stream, static (row, data) =>
                {
                    row.Serialize(data);
                    row.SerializeExtra(data);
                });
    }

    private static void WriteRows(BaseData?[] rows, OutputStream stream, Action<BaseData, OutputStream> write)
    {
        // Only rows that exist are counted and written, each with its index and byte length. With
        // rows 0 and 2 set and 1 null, the block holds the count 2, then entries for 0 and 2.
        StreamUtil.WriteShort(stream, (short)rows.Count(row => row != null));
        var data = new ByteArrayOutputStream();
        for (int i = 0; i < rows.Length; i++)
        {
            if (rows[i] is not { } row) continue;
            // The row goes into a buffer first, as its length must stand before its bytes.
            data.Reset();
            write(row, data);
            StreamUtil.WriteShort(stream, (short)i);
            StreamUtil.WriteInt(stream, (int)data.Size());
            stream.Write(data.WrittenBytes);
        }
    }

    /// <summary>Saved rows that a table no longer has are skipped. A table that the save doesn't have stays as it is.</summary>
    public void DeserializeData(SavedTable[] list, Property property, bool share)
    {
        foreach (SavedTable table in list)
        {
            if (!share && !SaveHolds(table.Since)) continue;
            if (property.bins![table.Block] is not { Length: > 0 } block) continue;
            try
            {
                ReadRows(table.Rows, new ByteArrayInputStream(block), share);
            }
            catch (Exception)
            {
                Log.Println("data type = " + table.Rows.GetType().GetElementType()!.Name);
                throw;
            }
        }
    }

    private static void ReadRows(BaseData?[] rows, InputStream stream, bool share)
    {
        for (int i = StreamUtil.ReadShort(stream); i > 0; i--)
        {
            int index = StreamUtil.ReadShort(stream), length = StreamUtil.ReadInt(stream);
            // As uint a negative index becomes huge, so one comparison covers both ends. Skipping
            // by the stored length leaves the stream at the next row's index; rows that are read
            // must consume exactly their own bytes, as nothing realigns the stream after them.
            if ((uint)index >= (uint)rows.Length || rows[index] is not { } row) stream.Skip(length);
            else if (share) row.DeserializeShare(stream);
            else
            {
                // The same order as in WriteTable; Deserialized is called once both parts are in.
                row.Deserialize(stream);
                row.DeserializeExtra(stream);
                row.Deserialized();
            }
        }
    }
}
