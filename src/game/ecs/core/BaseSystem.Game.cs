namespace lumet.tarn.ecs;

// Shortcuts to the game's objects that systems often use.
public abstract partial class BaseSystem
{
    protected static AppData apdat_ => AppData.GetInstance();

    protected static Canvas canvas_ => Canvas.GetInstance();

    protected static GameView view_ => GameView.GetInstance();

    // Offered, but not used by this game.

    protected static FormManager formMan_ => FormManager.GetInstance();

    protected static string LT(string text, object[] args) => MyFormBase.LT(text, args);
}
