using system.migration.ui;

namespace system.migration;

/// <summary>The transfer as this game has it.</summary>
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
