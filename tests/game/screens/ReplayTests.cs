/*
 * Records a session, plays it again on the same host, and compares what the residents did at each
 * moment of the game's time. Reach brings both runs to the map in the same way, and Watch steps
 * them and writes the story down. Only the recorded run gets input from the test. The switches are
 * stored in PlayerPrefs before the run that they are for is started.
 */
using lumet.tarn.io;

namespace tests.screens;

public class ReplayTests
{
    /// <summary>
    /// Compared with the game's own time, not with frames, so both runs ask at the same moment. It
    /// has to come before frame 150, when the name is typed.
    /// </summary>
    private const int NameTime = 27000;

    private static AppData State => AppData.GetInstance();

    /// <summary>Starts the game, or goes on with it, until the map is there.</summary>
    private static GameRun Reach(NullHost host)
    {
        var run = new GameRun(host);
        run.AwaitTitle();
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run.Step(5);
        if (FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_NEW_GAME } newGame) newGame.Pop(0);
        Assert.True(run.Await(() => GameRun.IsOnMap), run.Errors);
        return run;
    }

    private static void Click(NullHost host, float x, float y)
    {
        // Each event is an entry of its own, and the first move brings the pointer there before
        // the press.
        foreach (InputKind kind in (InputKind[])[InputKind.MouseMove, InputKind.MouseDown, InputKind.MouseMove, InputKind.MouseUp])
            host.Script.Enqueue([new InputEvent(kind, 0, x, y)]);
    }

    /// <summary>What the people do, by the time of the game. In the middle the town wants another name.</summary>
    private static Dictionary<int, string> Watch(GameRun run, Action<int>? act)
    {
        // When several frames share one time, the last of them is kept.
        Dictionary<int, string> story = [];
        bool isAsked = false;
        for (int i = 0; i < 400; i++)
        {
            act?.Invoke(i);
            run.Step();
            // Closes what a click may have opened, in both runs alike.
            State.PopAllSubForms();
            int time = State.save.ints![AppData.SAVEI_TIME];
            Entity town = Worlds.Instance.Main.GetSystem<TownSystem>().towns[0];
            story[time] = string.Join(' ',
                RealmSystem.GetResidents(Worlds.Instance.Main, includeFriend: true).Select(e => $"{e.position.x},{e.position.z}:{e.ai.state}"))
                + town.town.name;
            if (isAsked || time < NameTime) continue;
            isAsked = true;
            SubForm.ShowTownNameInputPanel(town, null);
        }
        return story;
    }

    [Fact]
    public void A_recorded_session_plays_again_exactly()
    {
        var first = new Realm(6);
        NullHost host = first.Run.Host;
        // Stored at once, as the next run on this host begins from the save.
        State.SaveGame(auto: false, immediate: true);
        PlayerPrefs.SetString(ActionReplay.RECORD_SWITCH, "on");
        PlayerPrefs.Save();
        first.Dispose();

        GameRun recorded = Reach(host);
        Dictionary<int, string> story = Watch(recorded, frame =>
        {
            if (frame == 100) Click(host, 300, 500);
            if (frame == 150) host.Script.Enqueue([new InputEvent(InputKind.Text, Text: "Nap")]);
            if (frame == 160) host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Return)]);
        });
        recorded.Dispose();
        PlayerPrefs.SetString(ActionReplay.PLAY_SWITCH, "default");
        PlayerPrefs.Save();

        GameRun played = Reach(host);
        Dictionary<int, string> again = Watch(played, null);
        // Taken away again, so that a later run doesn't start as a replay.
        PlayerPrefs.DeleteKey(ActionReplay.PLAY_SWITCH);
        PlayerPrefs.Save();
        played.Dispose();
        // The runs needn't see the same times, so only shared ones are compared, without the last
        // ten.
        int[] common = [.. story.Keys.Intersect(again.Keys).SkipLast(10)];
        // With no shared times the comparison below would pass without comparing anything.
        Assert.True(common.Length > 300);
        // The town has the name that was typed.
        Assert.EndsWith("Nap\b", story[common[^1]]);
        // At each moment everybody is where they were, and at what they were.
        Assert.All(common, time => Assert.Equal(story[time], again[time]));
    }
}
