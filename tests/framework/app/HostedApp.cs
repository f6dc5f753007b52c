/*
 * Supplies small applications and plugins for the tests of ApplicationManager, which look at their
 * counters and return values. The applications do no work of their own beyond counting, so a
 * changed number comes from the host.
 */
using lumet.tarn.plugin;
using lumet.tarn.ui;

// The applications that run in turn are found by their names.
namespace main
{
    /// <summary>Counts what the host does with it.</summary>
    public sealed class Main : IApplication
    {
        /// <summary>
        /// Counts over all instances, while Updates belongs to one.
        /// </summary>
        public static int Made;
        public int Updates;

        public Main()
        {
            Made++;
            Init(this);
        }

        protected override void OnUpdate() => Updates++;
        protected override void OnDraw() { }
    }
}

namespace tests.app
{
    public sealed class FirstApp : IApplication
    {
        public FirstApp() => Init(this);
        protected override void OnUpdate() { }
        protected override void OnDraw() { }
    }

    public sealed class RootPlugin : IRootPlugin
    {
        private int coins_ = 10;
        public int GetCoin() => coins_;
        public bool CheckCoin(int num) => num <= coins_;

        public bool UseCoin(int num)
        {
            // All or nothing: with 6 coins left, a wish for 7 returns false and the 6 remain.
            if (!CheckCoin(num)) return false;
            coins_ -= num;
            return true;
        }
    }

    public sealed class ContainerPlugin : IContainerPlugin
    {
        public static readonly byte[] Key = [1, 2, 3];
        public Dictionary<string, object?> GetGamePlayData(string[] args) =>
            args.Length == 0 ? throw new NotSupportedException() : new() { ["town"] = args[0] };
        /// <summary>
        /// Hands out the shared array itself, so writing into the result would change Key, too.
        /// </summary>
        public byte[] GetEncryptionKey() => Key;
    }
}
