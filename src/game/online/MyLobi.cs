using lumet.tarn.system.lobi;
using main;

namespace lobi;

/// <summary>The game's entry to the chat service: it tells the player's best score.</summary>
public sealed class MyLobi : LobiManager
{
    /// <summary>Open in all countries.</summary>
    public static readonly bool GLOBAL;
    public static readonly int CHAT_NUMBER_GENERAL, RANKING_NUMBER_PLAY_POINT;

    private readonly AppData apdat_ = AppData.GetInstance();

    private MyLobi() { }

    public static new MyLobi GetInstance() => (MyLobi)(instance_ ??= new MyLobi());

    protected override long[][] GetScoreList() => [[RANKING_NUMBER_PLAY_POINT, apdat_.GetHighScore()]];

    protected override bool IsGlobal() => GLOBAL;
}
