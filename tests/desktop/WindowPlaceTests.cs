/*
 * Checks that a window's place survives being written and read, and is moved and shrunk to fit a
 * screen.
 */
using desktop;

namespace tests;

public class WindowPlaceTests
{
    [Fact]
    public void A_window_opens_where_it_was_left_as_far_as_the_screen_reaches()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        var place = new WindowPlace(-40, 900, 1600, 900, IsMaximized: true);
        Assert.Null(WindowPlace.Read(folder));
        place.Write(folder);
        Assert.Equal(place, WindowPlace.Read(folder));
        // The size fits, so only the corner moves: x from -40 to 0, y from 900 to 20 + 1000 - 900
        // = 120.
        Assert.Equal(new WindowPlace(0, 120, 1600, 900, IsMaximized: true), place.FitInto(0, 20, 1920, 1000));
        Assert.Equal(new WindowPlace(1920, 0, 1280, 720, IsMaximized: true), place.FitInto(1920, 0, 1280, 720));
        // Damage has to give null, not an exception, even for 99999999999, which is beyond an int.
        foreach (string damaged in (string[])["", "1 2 3", "a b c d e", "0 0 1 1 0", "0 0 99999999999 1 0"])
        {
            File.WriteAllText(Path.Combine(folder, "window.txt"), damaged);
            Assert.Null(WindowPlace.Read(folder));
        }
        Directory.Delete(folder, true);
    }
}
