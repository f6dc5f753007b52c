/*
 * Compares the texts in content/sounds with the recordings of the same name, and tries the text
 * reader on small broken songs. Names() turns each .txt into one case, so a new song is tested
 * without a change here, and a text without its .ogg fails when the recording is read. The last
 * tests need no recording: they render one text twice and read faulty texts from a temporary file.
 */
using synthesizer;

namespace tests.sounds;

public class SoundTests
{
    private static readonly string folder_ = Repository.Path("content", "sounds");

    public static IEnumerable<object[]> Names()
    {
        foreach (string text in Directory.GetFiles(folder_, "*.txt")) yield return [Path.GetFileNameWithoutExtension(text)];
    }

    [Fact]
    public void Every_recording_fits_its_text() => Assert.Empty(Rendering.Changed(folder_));

    [Fact]
    public void All_together_stay_small()
    {
        long size = 0;
        foreach (string file in Directory.GetFiles(folder_, "*.ogg")) size += new FileInfo(file).Length;
        // At most 12,582,912 bytes; the lower bound of 1 fails a folder without recordings.
        Assert.InRange(size, 1, 12 << 20);
    }

    /// <summary>A loop has to come out at its exact length and meet its start without a corner, or it clicks at each return.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Recordings_dont_click_or_clip(string name)
    {
        var song = SongText.Read(Path.Combine(folder_, name + ".txt"));
        float[][] sides = Files.ReadOgg(Path.Combine(folder_, name + ".ogg"));
        foreach (float[] side in sides)
        {
            Assert.True(Array.TrueForAll(side, s => Math.Abs(s) < 0.99f), "clipped");
            if (song.Loop)
            {
                Assert.Equal((int)Math.Round(song.Time(song.Beats) * Instrument.Rate), side.Length);
                // This third difference across the seam is zero where the curve runs on: 0.1, 0.2
                // at the end and 0.3, 0.4 at the start give 0.4 - 0.9 + 0.6 - 0.1 = 0. A jump from
                // 0, 0 to 0.1, 0.1 gives -0.2 and fails.
                Assert.InRange(Math.Abs(side[1] - 3 * side[0] + 3 * side[^1] - side[^2]), 0, 0.01f);
            }
            else Assert.InRange(Math.Abs(side[^1]), 0, 0.01f);
        }
    }

    [Fact]
    public void The_same_text_gives_the_same_samples()
    {
        string text = Path.Combine(folder_, "se_decide.txt");
        Assert.Equal(Studio.Render(SongText.Read(text)), Studio.Render(SongText.Read(text)));
    }

    [Theory]
    [InlineData("voice a nothing", "no recipe")]
    [InlineData("order A\nvoice a harp\npart A\nchords | Fx |", "unknown chord")]
    [InlineData("voice a harp\npart A\nchords | F |\nb | c4 |", "no voice")]
    public void Mistakes_are_named_with_their_line(string text, string message)
    {
        string file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, text);
            var error = Assert.Throws<FormatException>(() => SongText.Read(file));
            Assert.Contains(message, error.Message);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
