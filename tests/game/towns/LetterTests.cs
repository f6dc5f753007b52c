namespace tests.towns;

/// <summary>Letters that are newer than the ranks of an old game.</summary>
public class LetterTests
{
    [Fact]
    public void Late_letters_come_one_by_one_and_bring_no_house_twice()
    {
        using var realm = new Realm(1);
        EventSystem events = Realm.World.GetSystem<EventSystem>();
        EventData[] letters = [.. Data.eventData.Where(row => row is { isExecuted: false, termScript: [[(int)ext.util.Script.Type.Rank, < 50, ..]] })];
        EventData withHouse = letters.First(row => Array.Exists(row.execScript!, line => line[0] == (int)ext.util.Script.Type.House));
        Data.houseData[withHouse.execScript!.First(line => line[0] == (int)ext.util.Script.Type.House)[1]].Find(isNew: false);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 50;

        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        EventData first = Assert.Single(letters, IsReady);
        first.AddExeCount(1);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        Assert.DoesNotContain(letters, IsReady);
        Assert.True(withHouse.isExecuted);

        for (int i = 0; i < EventSystem.LateInterval; i++) events.Update(0);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        Assert.Single(letters, IsReady);

        // A rank of long ago is no news, and that of today is.
        Assert.Equal(["The cat asks.", "Rank 50! Half way up!"],
            new[] { "Rank 31! The cat asks.", "Rank 50! Half way up!" }.Select(SubForm.WithoutOldRank));

        bool IsReady(EventData row) => events.executableEventIds[EventSystem.EVENT_CHECK_EVERY_FRAME].Contains(row.id);
    }
}
