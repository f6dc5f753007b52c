using System.Diagnostics;
using desktop;

namespace tests;

/// <summary>The program as a player starts it.</summary>
public class StartTests
{
    [Theory]
    [InlineData("SDL_VIDEODRIVER", "none", "There is no screen")]
    [InlineData("XDG_CONFIG_HOME", "/dev/null/saves", "The game can't keep its saves")]
    public void What_makes_a_game_impossible_ends_the_start_with_one_sentence(string setting, string value, string sentence)
    {
        if (!OperatingSystem.IsLinux()) return;
        ProcessStartInfo start = Prepare();
        start.Environment[setting] = value;
        using Process program = Process.Start(start)!;
        string said = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        Assert.StartsWith(sentence, said);
        Assert.Single(said.Trim().Split('\n'));
    }

    private static ProcessStartInfo Prepare(params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(SdlHost).Assembly.Location, .. words]) { RedirectStandardError = true };
        (start.Environment["SDL_VIDEODRIVER"], start.Environment["SDL_AUDIODRIVER"]) = ("offscreen", "dummy");
        // The developer's own saves may be held by a game that runs.
        start.Environment["XDG_CONFIG_HOME"] = AppContext.BaseDirectory;
        return start;
    }

    /// <summary>Such a file comes with a restored backup.</summary>
    [Fact]
    public void A_guard_that_cant_be_opened_keeps_nobody_from_playing()
    {
        if (!OperatingSystem.IsLinux()) return;
        DirectoryInfo settings = Directory.CreateTempSubdirectory();
        Directory.CreateDirectory(Path.Combine(settings.FullName, "Velmoria", "running"));
        ProcessStartInfo start = Prepare();
        // The start gets as far as the screen.
        (start.Environment["SDL_VIDEODRIVER"], start.Environment["XDG_CONFIG_HOME"]) = ("none", settings.FullName);
        using Process program = Process.Start(start)!;
        Assert.Contains("There is no screen", program.StandardError.ReadToEnd());
        settings.Delete(recursive: true);
    }

    /// <summary>Then the processor draws, and the menu has a picture as everywhere.</summary>
    [Fact]
    public void A_computer_without_OpenGL_shows_the_game()
    {
        if (!OperatingSystem.IsLinux()) return;
        DirectoryInfo pictures = Directory.CreateTempSubdirectory();
        ProcessStartInfo start = Prepare("debug", "tour", pictures.FullName, "size", "480x800", "only", "trophy");
        // Only Mesa can be told to hide what it has.
        start.Environment["MESA_GL_VERSION_OVERRIDE"] = "2.1";
        using Process program = Process.Start(start)!;
        program.StandardError.ReadToEnd();
        byte[] pixels = lumet.tarn.ui.Image.Decode(File.ReadAllBytes(Path.Combine(pictures.FullName, "trophy.png")), out _, out _)!;
        Assert.InRange(pixels.Distinct().Count(), 30, 256);
        pictures.Delete(recursive: true);
    }
}
