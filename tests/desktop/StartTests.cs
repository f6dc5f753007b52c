using System.Diagnostics;
using desktop;

namespace tests;

/// <summary>The program as a player starts it.</summary>
public class StartTests
{
    [Theory]
    // Only Mesa can be told to hide what it has.
    [InlineData("MESA_GL_VERSION_OVERRIDE", "2.1", "The graphics card offers no OpenGL 3.3")]
    [InlineData("XDG_CONFIG_HOME", "/dev/null/saves", "The game can't keep its saves")]
    public void What_makes_a_game_impossible_ends_the_start_with_one_sentence(string setting, string value, string sentence)
    {
        if (!OperatingSystem.IsLinux()) return;
        var start = new ProcessStartInfo("dotnet", [typeof(SdlHost).Assembly.Location]) { RedirectStandardError = true };
        start.Environment["SDL_VIDEODRIVER"] = "offscreen";
        start.Environment[setting] = value;
        using Process program = Process.Start(start)!;
        string said = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        Assert.StartsWith(sentence, said);
        Assert.Single(said.Trim().Split('\n'));
    }
}
