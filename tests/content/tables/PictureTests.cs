/*
 * Checks that the tables, the painted pictures and the names in the code belong together. The
 * first test goes from the rows to the pictures they show, the second from the catalogues to the
 * generated file of names.
 */
using content.check;
using content.pack;
using painter;

namespace tests.tables;

public class PictureTests
{
    [Fact]
    public void What_the_rows_show_is_painted()
    {
        Assert.Empty(Checker.Check(Repository.Path("content", "tables")).Faults);
        CatalogueRow[] catalogue = CatalogueRow.Read(Repository.Path("content", "pictures", "catalogue.tsv"));
        List<string> missing = new RowPictures(Repository.Path("content"), catalogue, [.. Gallery.All]).GetMissing();
        // Joins the list into the message, so a failure names each missing picture.
        Assert.True(missing.Count == 0, string.Join("\n", missing));
    }

    [Fact]
    public void The_code_knows_pictures_and_sounds_by_the_names_of_the_catalogues() =>
        Assert.True(File.ReadAllText(Repository.Path(NamesFile.Place))
            == NamesFile.Write(Repository.Path("content", "pictures", "catalogue.tsv"), Repository.Path("content", "sounds", "catalogue.tsv")),
            "A catalogue has changed: \"dotnet run --project tools/content names\" writes the names anew.");
}
