using lumet.tarn.ui;
using tests.menus;

namespace tests.main;

public class TuneTests
{
    /// <summary>The title's went on under that of the day: all sounds are read anew when a realm is loaded.</summary>
    [Fact]
    public void One_tune_plays_at_a_time()
    {
        using var realm = new Realm(0);
        Assert.Equal(1, SoundPlayer.GetInstance().GetPlayingList().Size());
    }
}
