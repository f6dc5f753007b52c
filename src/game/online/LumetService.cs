using java.io;
using lumet.tarn.system;
using lumet.tarn.util;
using system.coin;

namespace system;

/// <summary>The game's client of its server. It keeps the ledger of premium coins in the game's save.</summary>
public partial class LumetService : LumetBase
{
    public static new LumetService GetInstance() => LumetBase.GetInstance() as LumetService ?? new LumetService();

    protected override void OnNewGame(bool take) => MyCoin.GetInstance().NewGame(take);

    /// <summary>Four blocks: nothing, friends, bonuses for other games, coins.</summary>
    protected override void OnWriteGame(OutputStream os)
    {
        for (int i = 0; i < 3; i++) StreamUtil.Write(os, [], true);
        StreamUtil.Write(os, MyCoin.GetInstance().WriteGame(), true);
    }

    protected override void OnLoadGame(InputStream stream)
    {
        for (int i = 0; i < 3; i++) StreamUtil.Read(stream, true);
        if (StreamUtil.Read(stream, true) is { } coins) MyCoin.GetInstance().LoadGame(coins);
    }
}
