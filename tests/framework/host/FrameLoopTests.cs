using lumet.host;

namespace tests.host;

public class FrameLoopTests
{
    private sealed class Recorder : IHostApp
    {
        public readonly List<string> Calls = [];
        public bool MayQuit;
        public bool IsQuitting => false;
        public int FrameRate { get; set; } = 1000;
        public bool MovesOn { get; set; }
        public bool RepaintMoving() => true;
        public void Wake() => Calls.Add("wake");
        public void Start() => Calls.Add("start");
        public void Update() => Calls.Add("update");
        public void LateUpdate() => Calls.Add("late");
        public void Gui(in InputEvent e) => Calls.Add("gui " + e.Kind);
        public void Repaint() => Calls.Add("repaint");
        public void Focus(bool on) => Calls.Add("focus " + on);
        public void Pause(bool on) => Calls.Add("pause " + on);
        public bool WantsToQuit() => MayQuit;
        public void Quit() => Calls.Add("quit");
    }

    [Fact]
    public void What_moves_on_is_shown_between_two_updates()
    {
        var host = new NullHost();
        var app = new Recorder { FrameRate = 4 };
        var loop = new FrameLoop(host, app);
        loop.Start();
        loop.Step();
        // The first ones are late already.
        for (int i = 0; i < 3; i++) loop.Wait();
        Assert.Equal(1, host.Frames);
        app.MovesOn = true;
        // A busy machine may have no time for it at first.
        for (int i = 0; i < 100 && host.Frames < 3; i++) loop.Wait();
        Assert.True(host.Frames >= 3);
        Assert.Single(app.Calls, "update");
    }

    [Fact]
    public void One_frame_after_another()
    {
        var host = new NullHost();
        var app = new Recorder();
        var loop = new FrameLoop(host, app);
        loop.Start();
        host.Script.Enqueue([new(InputKind.KeyDown, 'a'), new(InputKind.MouseDown, 0, 1, 1), new(InputKind.MouseUp, 0, 1, 1)]);
        host.Script.Enqueue([new(InputKind.FocusLost)]);
        host.Script.Enqueue([new(InputKind.FocusGained), new(InputKind.Quit)]);
        loop.Step();
        Assert.Equal(["wake", "start", "focus True", "update", "late", "gui MouseDown", "gui MouseUp", "repaint"], app.Calls);
        loop.Step();
        Assert.True(host.Muted);
        // The game may keep the window open.
        loop.Step();
        Assert.Equal((false, true), (host.Muted, loop.IsRunning));
        app.MayQuit = true;
        host.Script.Enqueue([new(InputKind.Quit)]);
        app.Calls.Clear();
        loop.Step();
        Assert.Equal(["quit"], app.Calls);
        Assert.False(loop.IsRunning);
        Assert.Equal(3, host.Frames);
    }
}
