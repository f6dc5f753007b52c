using System.Threading;
using lumet.host;

namespace tests.screens;

/// <summary>The whole game without a screen, frame by frame. Saves go to a folder of its own.</summary>
internal sealed class GameRun : IDisposable
{
    public GameRun()
    {
        Host = new NullHost(480, 800) { IsLogging = false };
        Platform.Host = Host;
        App = new global::main.Main();
        IHostApp app = App;
        app.Wake();
        app.Start();
        app.Focus(true);
    }

    public NullHost Host { get; }

    public global::main.Main App { get; }

    /// <summary>What went wrong in a frame; empty when all is well.</summary>
    public string Errors => global::main.AppData.GetInstance().sysSave.strs![global::main.AppData.SYSSAVES_ERROR]! is var errors && errors.Length > 3000 ? errors[..3000] : errors;

    public void Step(int frames = 1)
    {
        IHostApp app = App;
        for (int i = 0; i < frames; i++)
        {
            app.Update();
            app.LateUpdate();
            app.Repaint();
        }
    }

    /// <summary>Until something is so; false when it isn't within so many frames.</summary>
    public bool Await(Func<bool> condition, int frames = 2000)
    {
        for (int i = 0; i < frames && !condition(); i++)
        {
            Step();
            if (i % 10 == 0) Thread.Sleep(1);
        }
        return condition();
    }

    public void Dispose() => ((IHostApp)App).Quit();
}
