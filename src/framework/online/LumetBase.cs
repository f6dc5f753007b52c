namespace lumet.tarn.system;

/// <summary>The client of the game's server. Without a server the game doesn't notice it.</summary>
public partial class LumetBase
{
    private static LumetBase? instance_;

    /// <summary>A failed frame saves what the client knows at the next chance.</summary>
    public bool reserveSaveEnable;
    /// <summary>The player is in the game, not in its title.</summary>
    public bool isPlaying_;

    public LumetBase() => instance_ = this;

    public static LumetBase? GetInstance() => instance_;

    public virtual void Update() { }

    public virtual void SetGameState(bool playing) => isPlaying_ = playing;

    public virtual void Finish() { }

    public virtual bool IsLogin() => false;

    public virtual int GetAsyncConnectNum() => 0;

    public virtual void ExecuteAsyncConnects() { }

    /// <summary>What the client keeps in the shared record.</summary>
    public virtual byte[] Write() => [];

    public virtual void Save() { }

    /// <summary>Counts how often something is used.</summary>
    public virtual void AccessCounter(int type, string name) { }

    /// <summary>Sets the clock by the server.</summary>
    public virtual void ConnectTime() { }

    public virtual void OnSaveGameBegin() { }

    public virtual void OnSaveGameEnd() { }
}
