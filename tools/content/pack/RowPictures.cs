/*
 * Lists, for a person to read, the pictures and animations that table rows refer to and that
 * nobody has made. GetMissing pairs each table with a column that names its resource set and with
 * the columns that hold numbers. Look walks the table's rows, and Need drops what is unset or made
 * and words a line for the rest. IsMade leaves the verdict to a SetPacker for the set.
 */
using content.check;
using data;
using main;
using painter;

namespace content.pack;

/// <summary>
/// Rows of the tables name pictures by their numbers, but the pictures are made elsewhere. Tells which rows show something that nobody has made.
/// </summary>
internal sealed class RowPictures(string source, CatalogueRow[] catalogue, Work[] works)
{
    /// <summary>
    /// An index into RSFILENAMESS[1], like the values of the res columns. Impacts of skills are
    /// looked up in this set, whatever set the skill's own row names.
    /// </summary>
    private const int Effects = 28;

    /// <summary>
    /// Packers by set name, kept because many rows share a set and each new packer filters the
    /// whole catalogue and all works.
    /// </summary>
    private readonly Dictionary<string, SetPacker> sets_ = [];

    private bool IsMade(int res, bool isPicture, int id)
    {
        string set = ResourceIds.RSFILENAMESS[1][res];
        // The archive stays empty: only Pack fills it, and HasArt needs just the catalogue, the
        // files and the works.
        if (!sets_.TryGetValue(set, out SetPacker? packer))
            sets_[set] = packer = new SetPacker(source, set, catalogue, works, new Archive());
        return packer.HasArt(isPicture, id);
    }

    /// <summary>The pictures and animations that rows of the data tables show and nobody has made. The tables must have been loaded.</summary>
    public List<string> GetMissing()
    {
        var missing = new List<string>();
        Look<MapChipData>(row => row.res, row => [row.img], row => [row.seb]);
        Look<TerrainData>(row => row.res, row => [row.img], row => [row.seb]);
        Look<TerrainData>(row => row.res2, row => [row.shoesImg], _ => []);
        Look<WallData>(row => row.res, row => [row.img], row => [row.seb]);
        Look<HouseData>(row => row.res, row => [row.img], _ => []);
        // Clothes, hats and trinkets are only seen as icons.
        Look<EquipData>(row => row.res, row => row.type < EquipData.TYPE_BODY ? [row.img] : [], _ => []);
        Look<MonsterData>(row => row.res, row => [row.img], _ => []);
        Look<MaterialData>(row => row.res, row => row.imgs, row => [row.seb]);
        Look<EggData>(row => row.res, row => [row.img], _ => []);
        Look<TreasureData>(row => row.res, row => [row.img], _ => []);
        Look<VehicleData>(row => row.res, row => [row.img], _ => []);
        Look<VehicleData>(row => row.res2, _ => [], row => [row.seb, row.sebLoad]);
        Look<CollectionData>(row => row.res, _ => [], row => [row.seb]);
        Look<SurveyData>(row => row.res, row => [row.img], _ => []);
        Look<CharaData>(row => row.res, row => [row.img], _ => []);
        Look<SkillData>(row => row.res, row => [row.img], row => [row.seb]);
        Look<SkillData>(_ => Effects, row => [row.impactImg], row => [row.impactSeb]);
        Look<JobData>(row => row.resHead, row => row.imgHeads, _ => []);
        Look<JobData>(row => row.resBody, row => row.imgBodys, _ => []);
        Look<JobData>(row => row.resHand, row => row.imgHands, _ => []);
        Look<JobData>(row => row.resFoot, row => row.imgFoots, _ => []);
        return missing;

        void Look<T>(Func<T, int> set, Func<T, int[]> pictures, Func<T, int[]> animations) where T : BaseData, new()
        {
            foreach (T row in TableSet.Rows<T>().Where(row => !TableSet.IsSpare(row)))
            {
                int res = set(row);
                foreach (int id in pictures(row)) Need(row, res, isPicture: true, id);
                foreach (int id in animations(row)) Need(row, res, isPicture: false, id);
            }
        }

        void Need(BaseData row, int res, bool isPicture, int id)
        {
            // A negative set or number counts as showing nothing. The test of res must come first,
            // since IsMade uses it as an array index.
            if (res < 0 || id < 0 || IsMade(res, isPicture, id)) return;
            string set = ResourceIds.RSFILENAMESS[1][res], what = $"{RowPrinter.Describe(row)}: {(isPicture ? "picture" : "animation")} {id} of {set}";
            // A number without a catalogue row has no file name yet, hence the other advice. The
            // PNG path suits animations too: HasArt accepts a drawn sheet there.
            missing.Add(Array.Find(catalogue, entry => entry.Set == set && entry.IsPicture == isPicture && entry.Numbers.Contains(id)) is { } entry
                ? $"{what}, to be painted or drawn as content/pictures/{set}/{entry.GetFileName(id)}.png"
                : $"{what}, which content/pictures/catalogue.tsv has to name first");
        }
    }
}
