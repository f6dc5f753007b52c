using System.Reflection;

namespace tests.data;

/// <summary>Loading tables, resetting them for a game, and the form in which rows are saved.</summary>
public class TablesTests
{
    [Fact]
    public void Rows_stand_at_their_ids()
    {
        StringData[] rows = Data.GetInstance().LoadData<StringData>(["5\tfive", "1\tone", "0\tzero", "1\tuno"]);
        Assert.Equal(["zero", "uno", null, null, null, "five"], rows.Select(row => row?.text));
        Assert.Null(Assert.Single(Data.GetInstance().LoadData<StringData>([])));
    }

    [Fact]
    public void Loading_counts_tables_and_names_the_broken_line()
    {
        string[][] lines = [.. Enumerable.Repeat<string[]>([], Data.num)];
        int counter = 3;
        Data.GetInstance().Load(lines, ref counter);
        Assert.Equal(3 + 50, counter);
        Assert.Same(Data.collectionData, Data.GetData(48));
        Assert.Same(Data.facilityData, Data.GetData((int)DataTypes.Facility));
        Assert.Null(Data.GetData(50));
        Assert.Null(Data.GetData(-1));

        // The eleventh table is the campaigns.
        lines[10] = ["0\tYawn Patrol\t0\t7\t0\t0", "1\tTidy Week\t0\tseven\t0\t0"];
        counter = 0;
        var error = Assert.Throws<TableException>(() => Data.GetInstance().Load(lines, ref counter));
        Assert.StartsWith("Campaign.txt, line 2 (id 1), field 4: ", error.Message);
        // Loading ends at the broken table.
        Assert.Equal(10, counter);

        lines[10] = ["0\tYawn Patrol\t0"];
        Assert.Contains("field 4", Assert.Throws<TableException>(() => Data.GetInstance().Load(lines, ref counter)).Message);
    }

    [Fact]
    public void Found_and_new_marks()
    {
        var row = new StringData();
        // What nobody has found yet isn't new.
        Assert.Equal((-1, true, false, false), (row.id, row.isUnfound, row.isFound, row.isNew));
        // What has just been found is new, also in what is saved of it.
        row.Find(true);
        Assert.Equal([0, 0, 0, 1, 1], Save(row));
        Load(row, [0, 0, 0, 1, 2]);
        // What has been found and looked at isn't new any more.
        Assert.True(row.isFound && !row.isNew);
        // There are states in which something is neither found nor to be found.
        row.ChangeState(2);
        Assert.False(row.isFound || row.isUnfound);
        // One of several marks is enough.
        row.flag = 4;
        Assert.True(row.Check(6) && !row.Check(0));
    }

    /// <summary>Nothing of one game may reach the next one of the same run.</summary>
    [Fact]
    public void New_game_takes_back_what_the_last_one_left()
    {
        Tables.StartGame();
        CollectionData collection = Data.Set(new CollectionData { id = 0 })[0];
        TrophyData trophy = Data.Set(new TrophyData { id = 0 })[0];
        MonsterData monster = Data.Set(new MonsterData { id = 0 })[0];
        ValuableData valuable = Data.Set(new ValuableData { id = 0, flag = 1 | 2 })[0];
        byte[] fresh = Save(monster);

        collection.AddStock(3);
        collection.AddCraftCount(1);
        trophy.ChangeState(TrophyData.STATE_REWARD_RECEIVED);
        monster.AddDefeatCount(9);
        monster.AddStock(2);
        valuable.AddPurchaseCount();
        Data.GetInstance().InitAllData();

        // What was collected and made in the last game is gone.
        Assert.True(collection is { stock: 0, IsCrafted: false, isUnfound: true });
        // No trophy is left from the last game.
        Assert.True(trophy.isUnfound);
        // Defeats and stocks of Dozers are those of a new game.
        Assert.Equal(fresh, Save(monster));
        // In a new game a curio that can be bought only once is on sale again.
        Assert.True(valuable.EnableSale());
    }

    /// <summary>Every saved table writes and reads the same bytes, also when rows of other versions follow.</summary>
    [Fact]
    public void Saved_rows_read_exactly_what_they_wrote()
    {
        Tables.StartGame();
        AppData.GetInstance().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION;
        foreach ((DataTypes type, Type rowType) in Data.EnumerateTables())
        {
            var row = (BaseData)Activator.CreateInstance(rowType)!;
            row.ChangeState(3);
            row.new_ = true;
            // Each field gets a number of its own: if a number that is 0 anyway got lost, nobody would notice.
            int number = 40;
            foreach (FieldInfo field in rowType.GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
                if (field.Name.EndsWith('_') && field.FieldType == typeof(int)) field.SetValue(row, ++number);
                else if (field.Name.EndsWith('_') && field.FieldType == typeof(bool)) field.SetValue(row, true);
            byte[] saved = Save(row);
            var other = (BaseData)Activator.CreateInstance(rowType)!;
            using var stream = new ByteArrayInputStream([.. saved, 77]);
            other.Deserialize(stream);
            other.DeserializeExtra(stream);
            Assert.True(stream.Read() == 77, $"{type} reads another length than it writes.");
            IEnumerable<string> lost = rowType.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                .Where(field => field.FieldType.IsPrimitive && !Equals(field.GetValue(row), field.GetValue(other))).Select(field => field.Name.Trim('_'));
            // What the player has or has done comes back from a save: curios, finds, trophies, letters, errands and all else.
            Assert.True(saved.SequenceEqual(Save(other)), $"A loaded game has forgotten this of {type}: {string.Join(", ", lost)}.");
        }
    }

    internal static byte[] Save(BaseData row)
    {
        using var stream = new ByteArrayOutputStream();
        row.Serialize(stream);
        row.SerializeExtra(stream);
        return stream.ToByteArray();
    }

    internal static void Load(BaseData row, byte[] saved)
    {
        using var stream = new ByteArrayInputStream(saved);
        row.Deserialize(stream);
        row.DeserializeExtra(stream);
        row.Deserialized();
    }
}
