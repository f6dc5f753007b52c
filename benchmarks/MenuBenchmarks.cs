using BenchmarkDotNet.Attributes;
using tests.screens;

namespace benchmarks;

/// <summary>
/// A frame of a menu in the tallest window: 13 residents or 28 things, as many as it has room for. 40 rows must stay
/// under 2 ms, so a third of that is the limit here.
/// </summary>
[MemoryDiagnoser]
public class MenuBenchmarks
{
    public enum Menu
    {
        Residents,
        Things,
    }

    private GameRun run_ = null!;

    [Params(Menu.Residents, Menu.Things)]
    public Menu Shown { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        run_ = new GameRun(new NullHost(480, 1080) { IsLogging = false });
        World world = GrownRealm.Begin(run_);
        GrownRealm.Grow(run_, world);
        foreach (EquipData equip in Data.equipData.Where(row => row != null)) equip.Find(true);
        AppData.GetInstance().Push(Shown == Menu.Residents
            ? SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true)
            : SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_NORMAL));
        run_.Step(40);
        if (FormManager.GetInstance().GetTopForm() is not SubForm) throw new InvalidOperationException("The menu has closed.");
    }

    [GlobalCleanup]
    public void Cleanup() => run_.Dispose();

    [Benchmark]
    public void Frame() => run_.Step();
}
