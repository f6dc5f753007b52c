using lumet.tarn.system.lobi;

namespace lobi;

/// <summary>The chat service for players. It ranks them by their high score.</summary>
public sealed class MyLobi : LobiManager
{
    public static readonly bool GLOBAL;
    public static readonly int CHAT_NUMBER_GENERAL, RANKING_NUMBER_PLAY_POINT;

    private MyLobi() { }

    public static new MyLobi GetInstance() => (MyLobi)(instance_ ??= new MyLobi());

    protected override long[][] GetScoreList() => [[RANKING_NUMBER_PLAY_POINT, AppData.GetInstance().GetHighScore()]];

    protected override bool IsGlobal() => GLOBAL;
}
