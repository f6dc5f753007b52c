/*
 * Checks that presses between two frames aren't lost: PadButtons gathers changes in Take and shows
 * them step by step with each Update.
 */
using desktop;

namespace tests;

public class PadButtonsTests
{
    [Fact]
    public void The_quickest_press_is_held_for_one_frame()
    {
        var buttons = new PadButtons();
        // All three changes come before the first Update, yet frames 0, 1 and 2 show down, up,
        // down.
        foreach (bool down in new[] { true, false, true }) buttons.Take(3, down);
        buttons.Take(40, down: true);
        List<(bool, bool)> seen = [];
        for (int frame = 0; frame < 4; frame++)
        {
            buttons.Update();
            seen.Add((buttons[3], buttons[40]));
        }
        Assert.Equal([(true, true), (false, true), (true, true), (true, true)], seen);
    }
}
