/*
 * Tests how a game runs its scripts, which are lists of commands, each an int array with a
 * Script.Type first and its arguments after it. The tests run a script directly or through an
 * event row, then look at what it leaves behind: start flags, open forms or a present. What
 * follows a Delay comes only through repeated calls of ExecDelayEvent, each of which is one pass.
 * Tests that need rows of their own put them into the tables first, and the last test checks the
 * comparisons used for conditions.
 */
using static main.AppData;

namespace tests.data;

public class ScriptTests
{
    /// <summary>
    /// The three Enable commands serve as visible marks, since each turns on a start flag:
    /// DungeonGeneration, VisitorGeneration and RankPointGet in this order.
    /// </summary>
    private const int EnableDangeon = (int)Script.Type.EnableDangeon, EnableVisitor = (int)Script.Type.EnableVisitor,
        EnableRankExpGet = (int)Script.Type.EnableRankExpGet, Delay = (int)Script.Type.Delay;

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each one starts with empty tables
    /// and a reset game.
    /// </summary>
    private readonly AppData game_ = Tables.StartGame();

    [Fact]
    public void A_script_goes_on_after_its_pause()
    {
        game_.ExecuteScript([[EnableDangeon], [Delay, 2], [EnableVisitor]]);
        Assert.True(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        for (int pass = 0; pass < 5 && !game_.CheckStartFlag(StartFlag.VisitorGeneration); pass++)
        {
            // A pause of 2 may take three passes at most: if the flag is still off when pass is 3,
            // the test fails here.
            Assert.True(pass < 3);
            game_.ExecDelayEvent();
        }
        Assert.True(game_.CheckStartFlag(StartFlag.VisitorGeneration));
        Assert.Empty(game_.delayEvents_);
    }

    [Fact]
    public void Some_events_run_once()
    {
        Data.Set([
            new EventData { id = 0, onceLimit = true, execScript = [[EnableDangeon]] }, new EventData { id = 1, execScript = [[EnableVisitor]] },
        ]);
        const int both = (int)(StartFlag.DungeonGeneration | StartFlag.VisitorGeneration);
        game_.ExecEvent(0);
        game_.ExecEvent(1);
        Assert.True(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        // Both flags are cleared by hand, so that a flag seen after the second round can only come
        // from that round.
        game_.SetStartFlag(both, on: false);
        Assert.True(Data.eventData[0].isExecuted);
        game_.ExecEvent(0);
        game_.ExecEvent(1);
        Assert.False(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        Assert.True(game_.CheckStartFlag(StartFlag.VisitorGeneration));
    }

    [Fact]
    public void Stories_can_be_skipped_but_not_what_they_bring_nor_answers()
    {
        int[][] script = [[(int)Script.Type.Talk, 0], [EnableDangeon]];
        Data.Set([new TalkData { id = 0, text = ["Hi"] }]);
        Data.Set([new CharaData { id = 0 }]);
        // The two events share one script and differ in the condition: only event 0 has a
        // termScript, and only its talk is left out when called directly.
        Data.Set([new EventData { id = 0, termScript = [[0]], execScript = script }, new EventData { id = 1, execScript = script }]);
        game_.sysSave.ints![SYSSAVEI_EVENT_CUT] = 1;
        // Forms may be open already, so the test counts from here.
        int open = formMan.GetFormsNum();
        game_.ExecEvent(0);
        // Who skips the stories is told nothing.
        Assert.Equal(open, formMan.GetFormsNum());
        // Who skips the stories still gets what they bring.
        Assert.True(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        game_.ExecEvent(1);
        Assert.Equal(open + 1, formMan.GetFormsNum());
        // What another event brings comes by itself, too.
        game_.ExecuteScript([[(int)Script.Type.Event, 1]]);
        // Event 1 opened a form when it was called directly, but called from a script it adds
        // none, so the count stays.
        Assert.Equal(open + 1, formMan.GetFormsNum());
    }

    [Fact]
    public void Stories_that_waited_come_one_after_the_other()
    {
        Data.Set([new TalkData { id = 0, text = ["Hi"] }]);
        Data.Set([new CharaData { id = 0 }]);
        int open = formMan.GetFormsNum();
        // Both talks wait from the start, yet a pass may open only one form: the count goes to
        // open + 1, then to open + 2.
        for (int i = 0; i < 2; i++) game_.delayEvents_.Add(new DelayEvent([[(int)Script.Type.Talk, 0]], 0, 0, null));
        for (int i = 1; i <= 2; i++)
        {
            game_.ExecDelayEvent();
            Assert.Equal(open + i, formMan.GetFormsNum());
        }
    }

    /// <summary>Two ranks in a row bring two chains.</summary>
    [Fact]
    public void One_chain_of_gifts_ends_before_the_next_begins()
    {
        const int wait = DelayEvent.LongPause;
        // The first chain has a short pause between two long ones, so its second gift must still
        // wait for a full long pause. The second chain is started right away and has to queue
        // behind the first.
        int[][] first = [[Delay, wait], [EnableDangeon], [Delay, 1], [Delay, wait], [EnableVisitor]], second = [[Delay, wait], [EnableRankExpGet]];
        game_.ExecuteScript(first);
        game_.ExecuteScript(second);
        List<StartFlag> given = [];
        // Three long pauses and the short one have to fit in here; the fourth wait leaves room to
        // spare.
        for (int pass = 0; pass < 4 * wait; pass++)
        {
            game_.ExecDelayEvent();
            // Flags stay on once set, so those already in given are left out and news holds what
            // this pass has brought.
            StartFlag[] news = [.. new[] { StartFlag.DungeonGeneration, StartFlag.VisitorGeneration,
                StartFlag.RankPointGet }.Where(flag => game_.CheckStartFlag(flag) && !given.Contains(flag))];
            Assert.True(news.Length <= 1);
            // Each gift needs a long pause of its own, with two passes of tolerance. If wait were
            // 100, the gifts could come from passes 98, 198 and 298 on.
            Assert.True(news.Length == 0 || pass >= (given.Count + 1) * wait - 2);
            given.AddRange(news);
        }
        Assert.Equal([StartFlag.DungeonGeneration, StartFlag.VisitorGeneration, StartFlag.RankPointGet], given);
    }

    [Fact]
    public void A_gift_waits_for_the_end_of_fast_forward()
    {
        game_.ExecuteScript([[Delay, DelayEvent.LongPause], [EnableDangeon]]);
        game_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_HIGH_SPEED;
        // Twice the pause goes by at high speed without a gift. After the return to normal speed a
        // single pass is enough, so the pause isn't started afresh.
        for (int pass = 0; pass < 2 * DelayEvent.LongPause; pass++) game_.ExecDelayEvent();
        Assert.False(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        game_.sysSave.ints[AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_NORMAL;
        game_.ExecDelayEvent();
        Assert.True(game_.CheckStartFlag(StartFlag.DungeonGeneration));
    }

    [Fact]
    public void A_present_waits_for_a_while_after_a_letter()
    {
        game_.ExecuteScript([[Delay, DelayEvent.LongPause], [EnableDangeon]]);
        // The letter comes ten passes before the present is due. The next wait ends ten passes
        // short of LetterPause, and the 20 after it go ten beyond.
        Pass(DelayEvent.LongPause - 10);
        game_.NoteLetter();
        Pass(AppData.LetterPause - 10);
        // Who has just had a letter plays on for a while before a present comes.
        Assert.False(game_.CheckStartFlag(StartFlag.DungeonGeneration));
        Pass(20);
        // A present that has waited after a letter still comes.
        Assert.True(game_.CheckStartFlag(StartFlag.DungeonGeneration));

        void Pass(int passes)
        {
            for (int i = 0; i < passes; i++) game_.ExecDelayEvent();
        }
    }

    [Fact]
    public void A_present_says_whose_it_is()
    {
        Data.Set([new TalkData { id = 0, text = ["Hi"] }]);
        Data.Set([new CharaData { id = 0, name = "Pim", type = CharaData.TYPE_SPECIAL }]);
        // The result of the script is the present itself, so its source can be read without going
        // through a form.
        var present = (GetEvent)game_.ExecuteScript([[(int)Script.Type.Talk, 0], [(int)Script.Type.Coin, 5]])!;
        // A present tells whom it's from: who has written the letter before it.
        Assert.Equal("From Pim", present.Source);
    }

    [Fact]
    public void Of_a_choice_of_lines_only_some_run()
    {
        game_.ExecuteScript(
            [[(int)Script.Type.RandomPickupBegin, 1], [EnableDangeon], [EnableVisitor], [EnableRankExpGet], [(int)Script.Type.RandomPickupEnd]]);
        // Which of the three lines runs is left to chance, so only their number is checked: the 1
        // after RandomPickupBegin lets one run.
        Assert.Single(new[] { StartFlag.DungeonGeneration, StartFlag.VisitorGeneration, StartFlag.RankPointGet }, game_.CheckStartFlag);
    }

    /// <summary>
    /// The three results are for a value equal to, above and below the limit. COMPARA_OVER and
    /// COMPARA_UNDER include the limit; COMPARA_OVER_UP and COMPARA_LESS don't.
    /// </summary>
    [Theory]
    [InlineData(Script.COMPARA_OVER_UP, false, true, false)]
    [InlineData(Script.COMPARA_OVER, true, true, false)]
    [InlineData(Script.COMPARA_UNDER, true, false, true)]
    [InlineData(Script.COMPARA_LESS, false, false, true)]
    [InlineData(Script.COMPARA_EQUAL, true, false, false)]
    [InlineData(Script.COMPARA_NOT_EQUAL, false, true, true)]
    public void Conditions_compare(int comparator, bool equal, bool above, bool below)
    {
        // Compare takes this array by reference; the test has to supply it but looks only at the
        // results.
        long[] progress = new long[2];
        Assert.Equal([equal, above, below], new long[] { 5, 6, 4 }.Select(x => game_.Compare(x, 5, comparator, ref progress)));
    }
}
