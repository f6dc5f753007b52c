namespace tests.main;

public sealed class TuneTests : IDisposable
{
    private readonly GameRun run_ = new();
    private int most_;

    private static AppData State => AppData.GetInstance();

    public TuneTests() => run_.BeforeFrame = () => most_ = Math.Max(most_, run_.Host.Heard.Count(sound => sound.Loop));

    public void Dispose() => run_.Dispose();

    private NullHost.SilentSound AssertHears(int tune)
    {
        Assert.True(run_.Await(() => State.resSound_!.sound[tune]!.GetState() == SoundBase.PLAYING, 100, seconds: 20),
            $"Tune {tune} never begins. {run_.Errors}");
        return Assert.Single(run_.Host.Heard, sound => sound.Loop);
    }

    [Fact]
    public void One_tune_plays_at_a_time_and_goes_on_where_it_was()
    {
        run_.AwaitTitle();
        // The title has a tune of its own.
        AssertHears(Sounds.Title);
        var realm = Realm.MakeSample(run_);
        GrownRealm.Settle(run_, GameRun.Look);
        // By day another tune than the title's plays on the map.
        AssertHears(Sounds.Main).Time = 20;
        State.save.ints![AppData.SAVEI_TIME] = 22 * 3600;
        // Nights have a tune of their own.
        AssertHears(Sounds.Melancholic).Time = 30;
        var fight = BattleForm.CreateBossBattle(new World(Systems.Battle), realm.MakeConquest(5), guerrilla: true);
        State.Push(fight);
        // In a fight the music of battle plays.
        AssertHears(Sounds.Battle);
        FormManager.GetInstance().Pop(fight);
        // After a fight the music of the map comes back, and goes on where it was.
        Assert.Equal(30, AssertHears(Sounds.Melancholic).Time);
        State.save.ints[AppData.SAVEI_TIME] = 12 * 3600;
        Assert.Equal(20, AssertHears(Sounds.Main).Time);
        // Never do two tunes play at once.
        Assert.Equal((1, ""), (most_, run_.Errors));
    }

    [Fact]
    public void By_day_two_tunes_take_turns_and_in_between_only_the_town_is_heard()
    {
        run_.ReachMap().Step(GameRun.Look);
        foreach (int tune in new[] { Sounds.Main, Sounds.Title, Sounds.Main })
        {
            State.save.ints![AppData.SAVEI_TIME] = 9 * 3600;
            NullHost.SilentSound heard = AssertHears(tune);
            (heard.Length, heard.Time) = (90, 89);
            run_.Step(2);
            heard.Time = 0.1;
            run_.Step(2);
            Assert.DoesNotContain(run_.Host.Heard, sound => sound.Loop);
            run_.Step(AppData.TownAlone);
        }
    }

    [Fact]
    public void Only_a_jingle_that_is_heard_silences_the_music()
    {
        run_.ReachMap().Step(GameRun.Look);
        NullHost.SilentSound tune = AssertHears(Sounds.Main);
        float volume = tune.Volume;
        SoundPlayer.GetInstance().SetMute(SoundPlayer.TYPE_SE, mute: true);
        State.PlayJingle(Sounds.JingleSad);
        run_.Step();
        Assert.Equal(volume, tune.Volume);
        SoundPlayer.GetInstance().SetMute(SoundPlayer.TYPE_SE, mute: false);
        // Whatever else is asked for in the frame of a jingle gives way to it.
        State.PlayJingle(Sounds.JingleHappy);
        State.PlaySe(Sounds.SeKiran1);
        run_.Step();
        // While a jingle is heard the music is silent.
        Assert.Equal(0, tune.Volume);
        foreach (NullHost.SilentSound effect in run_.Host.Heard.Where(sound => !sound.Loop)) effect.Stop();
        // After a jingle the music is as loud as before.
        Assert.True(run_.Await(() => tune.Volume == volume, 60, seconds: 20));
    }

    [Fact]
    public void A_jingle_is_heard_amid_blows()
    {
        run_.ReachMap().Step(GameRun.Look);
        NullHost.SilentSound tune = AssertHears(Sounds.Main);
        foreach (int blow in (int[])[Sounds.SeBtlSlash, Sounds.SeBtlCritical, Sounds.SeBtlMagic, Sounds.SeBtlAttackEnemy, Sounds.SeHeal])
            SoundPlayer.GetInstance().Play(State.resSound_!.sound[blow]!);
        State.PlayJingle(Sounds.JingleFanfareMae);
        run_.Step();
        Assert.Equal(SoundBase.PLAYING, State.resSound_!.sound[Sounds.JingleFanfareMae]!.GetState());
        // While a jingle is heard the music is silent.
        Assert.Equal(0, tune.Volume);
    }

    [Fact]
    public void The_tune_of_a_victory_waits_for_its_fanfare()
    {
        run_.ReachMap().Step(GameRun.Look);
        State.PlayJingle(Sounds.JingleFanfareMae);
        run_.Step();
        State.PlayBgm(Sounds.JingleFanfareUshiro);
        Assert.Equal(0, AssertHears(Sounds.JingleFanfareUshiro).Volume);
    }
}
