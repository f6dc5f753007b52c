using System.Diagnostics;
using desktop;

namespace tests;

/// <summary>The program as a player starts it.</summary>
public class StartTests
{
    [Fact]
    public void ACardWithoutOpenGL33EndsTheStartWithOneSentence()
    {
        if (!OperatingSystem.IsLinux()) return; // Only Mesa can be told to hide what it has.
        var start = new ProcessStartInfo("dotnet", [typeof(SdlHost).Assembly.Location]) { RedirectStandardError = true };
        start.Environment["SDL_VIDEODRIVER"] = "offscreen";
        start.Environment["MESA_GL_VERSION_OVERRIDE"] = "2.1";
        using Process program = Process.Start(start)!;
        string said = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        Assert.StartsWith("The graphics card offers no OpenGL 3.3", said);
        Assert.Single(said.Trim().Split('\n'));
    }
}
