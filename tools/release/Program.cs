/*
 * Publishes the game with dotnet for one chosen system after another, reads the result back, lets
 * Layout arrange it and writes one archive into "artifacts/release". The paths are relative, so it
 * has to start in the folder that holds "src" and "artifacts". A failed build ends the run with 1,
 * but archives written before it stay.
 */
using System.Diagnostics;
using System.Globalization;
using main;

namespace release;

/// <summary>Makes what players download, for every system or for those that are named.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        Target[] targets = args.Length == 0 ? Target.All : [.. Target.All.Where(target => args.Contains(target.Name))];
        // Fewer targets than arguments means that a name is unknown or given twice: "linux-x64
        // linux-x64" finds one target for two arguments and ends here too.
        if (targets.Length == 0 || targets.Length < args.Length)
        {
            Console.Error.WriteLine("tools/package [SYSTEM …] makes what players download. Systems: "
                + string.Join(", ", Target.All.Select(target => target.Name)));
            return 2;
        }
        // The last two digits follow the point and keep their zero: 105 becomes "1.05".
        string version = $"{AppData.APPLI_VERSION / 100}.{AppData.APPLI_VERSION % 100:00}", folder = Path.Combine("artifacts", "release");
        DateTimeOffset time = GetCommitTime();
        foreach (Target target in targets)
        {
            string published = Path.Combine(folder, "published", target.Name);
            // Layout.Read takes whatever lies in this folder, so files left from an earlier run
            // would get into the archive.
            if (Directory.Exists(published)) Directory.Delete(published, true);
            // The build has a folder of its own: elsewhere it would undo the build that "play" and "test" use.
            if (Run("dotnet", "publish", "src/desktop", "-c", "Release", "--artifacts-path", Path.Combine(folder, "build"), "-o", published,
                "--nologo", "-v", "q", "-clp:ErrorsOnly", "-p:ForPlayers=" + target.Runtime, "-p:ContinuousIntegrationBuild=true", "-p:DebugType=embedded",
                "-p:PlatformTarget=AnyCPU", "-p:Version=" + version) != 0) return 1;
            string archive = Path.Combine(folder, $"velmoria-{version}-{target.Name}{target.Ending}");
            byte[] data = Archive.Write(target, Layout.Arrange(target, Layout.Read(published), Path.Combine("artifacts", "content", "icon"), version), time);
            File.WriteAllBytes(archive, data);
            Console.WriteLine($"{archive}  {data.Length / 1e6:0.0} MB");
        }
        return 0;
    }

    private static int Run(string program, params string[] words)
    {
        using var process = Process.Start(program, words);
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>All files are as old as the commit, so that it always gives the same archives.</summary>
    private static DateTimeOffset GetCommitTime()
    {
        using Process git = Process.Start(new ProcessStartInfo("git", ["log", "-1", "--format=%ct"]) { RedirectStandardOutput = true })!;
        // Reading comes before waiting: if the pipe filled up, git would never exit.
        string said = git.StandardOutput.ReadToEnd();
        git.WaitForExit();
        // Parsing accepts the line break after the number, but throws if git printed nothing.
        return DateTimeOffset.FromUnixTimeSeconds(long.Parse(said, CultureInfo.InvariantCulture));
    }
}
