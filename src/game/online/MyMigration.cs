using system.migration.ui;

namespace system.migration;

/// <summary>The transfer of this game to another device.</summary>
public sealed class MyMigration : Migration
{
    private MyMigration()
    {
    }

    public static new MyMigration GetInstance() => (MyMigration)(instance_ ??= new MyMigration());

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;

    public override void Init()
    {
        base.Init();
        CANCEL_SOFT_KEY = AppData.SOFT_CANCEL;
    }
}
