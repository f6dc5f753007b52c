using lumet.tarn.system;

namespace system;

/// <summary>The game's client of its server.</summary>
public partial class LumetService : LumetBase
{
    public static new LumetService GetInstance() => LumetBase.GetInstance() as LumetService ?? new LumetService();

    public void NewGame(int slot) { }
    public byte[] WriteGame() => [];
    public void LoadGame(byte[] data) { }
}
