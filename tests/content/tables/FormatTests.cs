/*
 * Pins down how table files are written and read. Sources in short form go through TableText and
 * must come out as the exact cells of the game's files; broken files go through Checker and must
 * give one fault with file, line and column. The remaining tests hold the reader of lists to its
 * brackets and the headers to the columns in the code.
 */
using content.check;
using data;

namespace tests.tables;

public class FormatTests
{
    [Fact]
    public void Sources_become_the_lines_that_the_game_reads()
    {
        // In the sources an underscore is a space, a bar parts the pages of a text, and a
        // semicolon parts rows.
        TableSet tables = TableText.Check("""
            Talk: id=0 charaId=2 text=Good_morning,_Majesty._|_Second_page.; id=3
            Event: id=0 onceLimit=0 termScript=- execScript=[[31,0],[32,_1],[]]
            GachaJob: id=0 groupRateTable=[[[1,500],[13,_-20]]] groupSRankExtraRate=[[]]
            """, "none");
        Assert.Empty(tables.Faults);
        var files = tables.Files.ToDictionary(file => file.File, file => file.Text);
        // A list is written as its length and then its entries: two pages give 2 and both texts,
        // and the row without a text gives 0.
        Assert.Equal("0\t2\t2\tGood morning, Majesty.\tSecond page.\n3\t0\t0", files["Talk.txt"]);
        // The lone dash becomes -1, no list at all; the three commands become 3, then 2 31 0, 2 32
        // 1, and 0 for the empty one.
        Assert.Equal("0\t0\t-1\t3\t2\t31\t0\t2\t32\t1\t0", files["Event.txt"]);
        Assert.Equal("", files["Item.txt"]);
        Assert.Equal([[[1, 500], [13, -20]]], Data.gachaJobData[0].groupRateTable);
        // Tables that the source doesn't name are written too, as Item.txt shows with its empty
        // text.
        Assert.Equal(50, files.Count);
    }

    [Theory]
    [InlineData("id\tdate\thour\tterrain\n0\t1\t17\tgrass", "Guerrilla.txt:2: terrain: \"grass\" is no whole number of the game's size. [format]")]
    [InlineData("id\tdate\thour\tterrain\n0\t1\t17\t3000000000", "Guerrilla.txt:2: terrain: \"3000000000\" is no whole number of the game's size. [format]")]
    [InlineData("id\tdate\thour\tterrain\n0\t1\t17\t2\n\n1\t1\t17", "Guerrilla.txt:4: has 3 cells for 4 columns. [format]")]
    [InlineData("id\tdate\thour\tterrain\n4\t1\t17\t2\n4\t2\t18\t2", "Guerrilla.txt:3: id: Line 2 has the id 4 already. [format]")]
    [InlineData("id\tday\thour\tterrain\n0\t1\t17\t2",
        "Guerrilla.txt:1: The header needs \"date\" at column 2; \"columns Guerrilla\" prints the right one. [format]")]
    [InlineData("id\tdate\thour\tterrain\n-1\t1\t17\t2", "Guerrilla.txt:2: id: An id can't be below zero. [format]")]
    [InlineData("id\tdate\thour\tterrain\r\n", "Guerrilla.txt:1: has a carriage return. [format]")]
    [InlineData(null, "Guerrilla.txt: The file is missing. [format]")]
    public void Broken_rows_are_named(string? text, string fault)
    {
        // The other tables get an empty but valid file, so the one fault must come from this text;
        // null stands for a missing file.
        TableSet tables = Checker.Check(file => file == "Guerrilla.txt" ? text : TableText.Write(file[..^4], ""), "none");
        Assert.Equal(fault, Assert.Single(tables.Faults).ToString());
    }

    [Theory]
    [InlineData("3,4")]
    [InlineData("[3;4]")]
    [InlineData("[3,4")]
    [InlineData("[3,4]]")]
    [InlineData("[[3]]")]
    [InlineData("[,3]")]
    [InlineData("[--3]")]
    public void Lists_need_their_brackets(string cell) =>
        Assert.Throws<FormatException>(() => CellReader.Read(ColumnKind.Numbers, cell, []));

    /// <summary>The columns come from the code, so a change there shows at once in the tables.</summary>
    [Fact]
    public void Headers_name_the_columns_of_the_code()
    {
        Assert.Equal("id\tdate\thour\tterrain", Array.Find(TableFormat.All, format => format.Name == "Guerrilla")!.Header);
        // The check for doubled ids and the references between tables lean on this column.
        Assert.All(TableFormat.All, format => Assert.Equal("id", format.Columns[0].Name));
        Assert.All(TableFormat.All, format => Assert.Distinct(format.Columns.Select(column => column.Name)));
    }
}
