namespace tests.towns;

/// <summary>Letters that are newer than the ranks of an old game.</summary>
public class LetterTests
{
    [Fact]
    public void Late_letters_come_one_by_one()
    {
        using var realm = new Realm(1);
        EventSystem events = Realm.World.GetSystem<EventSystem>();
        EventData[] letters = [.. Data.eventData.Where(row => row is { isExecuted: false, termScript: [[(int)Script.Type.Rank, < 50, ..]] })];
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 50;

        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        EventData first = Assert.Single(letters, IsReady);
        first.AddExeCount(1);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        Assert.DoesNotContain(letters, IsReady);

        // Many wait: all shall come within an evening.
        foreach (EventData late in letters.Skip(letters.Length / 2)) late.AddExeCount(1);
        for (int i = 0; i < EventSystem.LateInterval; i++) events.Update(0);
        events.CheckEvents(EventSystem.EVENT_CHECK_EVERY_FRAME);
        Assert.Single(letters, IsReady);

        // A rank of long ago is no news, and that of today is.
        Assert.Equal(["The cat asks.", "Rank 50! Half way up!"],
            new[] { "Rank 31! The cat asks.", "Rank 50! Half way up!" }.Select(SubForm.WithoutOldRank));

        bool IsReady(EventData row) => events.executableEventIds[EventSystem.EVENT_CHECK_EVERY_FRAME].Contains(row.id);
    }

    /// <summary>Also one that an earlier version has skipped.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_late_letter_only_leaves_out_what_the_realm_has(bool wasSkipped)
    {
        using var realm = new Realm(1);
        EventData letter = Data.eventData.Last(row => Find(row, Script.Type.House) != null
            && Find(row, Script.Type.Building) is { } line && !Data.mapChipData[line[1]].facilityData.infiniteStock);
        int[] behind = [.. letter.execScript!.Where(line => line[0] == (int)Script.Type.Event).Select(line => line[1])];
        MapChipData building = Data.mapChipData[Find(letter, Script.Type.Building)![1]];
        Data.houseData[Find(letter, Script.Type.House)![1]].Find(isNew: false);
        foreach (EventData? row in Data.eventData)
            if (row != letter && !behind.Contains(row?.id ?? -1)) row?.AddExeCount(1);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 90;
        Realm.State.delayEvents_.Clear();
        building.OnCreate();
        int had = building.facilityData.stock;
        if (wasSkipped)
        {
            letter.AddExeCount(1);
            for (int i = 0; i < 2; i++) Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
            Assert.Single(Realm.State.delayEvents_);
            Realm.State.PopAllSubForms();
        }
        else Realm.State.ExecEvent(letter.id);
        for (int i = 0; i < 1000 && !building.isFound; i++)
        {
            if (i % 10 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            realm.Run.Step();
        }
        Assert.Equal(had + Find(letter, Script.Type.Building)![2], building.facilityData.stock);
        Assert.Contains(Realm.State.delayEvents_, waiting => waiting.script!.Any(line => line is [(int)Script.Type.Event, var next] && next == behind[0]));

        static int[]? Find(EventData? row, Script.Type type) => row?.execScript?.FirstOrDefault(line => line.Length > 0 && line[0] == (int)type);
    }
}
