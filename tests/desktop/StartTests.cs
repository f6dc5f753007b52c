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

    /// <summary>Such a file comes with a restored backup.</summary>
    [Fact]
    public void A_guard_that_cant_be_opened_keeps_nobody_from_playing()
    {
        if (!OperatingSystem.IsLinux()) return;
        DirectoryInfo settings = Directory.CreateTempSubdirectory();
        Directory.CreateDirectory(Path.Combine(settings.FullName, "Velmoria", "running"));
        var start = new ProcessStartInfo("dotnet", [typeof(SdlHost).Assembly.Location]) { RedirectStandardError = true };
        (start.Environment["SDL_VIDEODRIVER"], start.Environment["XDG_CONFIG_HOME"]) = ("offscreen", settings.FullName);
        // The start gets as far as the graphics card.
        start.Environment["MESA_GL_VERSION_OVERRIDE"] = "2.1";
        using Process program = Process.Start(start)!;
        Assert.Contains("The graphics card offers no OpenGL 3.3", program.StandardError.ReadToEnd());
        settings.Delete(recursive: true);
    }
}
