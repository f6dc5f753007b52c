using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

if (args is ["limits", ..])
{
    benchmarks.Limits.Show(args.Length > 1 ? args[1] : "");
    return;
}
// The benchmarks run in this process: otherwise each would get a build of its own, which packs the game's files every time.
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly)
    .Run(args, DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance)));
