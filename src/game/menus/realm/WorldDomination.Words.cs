namespace form;

// What is said at a feast: by the people, and by the realm's own figures.
public sealed partial class WorldDomination
{
    /// <summary>In updates: for how long somebody speaks, and how often; for how long a figure is shown.</summary>
    private const int Speech = 90, SpeechInterval = 130, FigureLength = 100;
    private const int BoardWidth = 190, BoardHeight = 66, Middle = 120, Near = 80, HeadHeight = 38;

    private static readonly string[] speeches_ =
    [
        "Nobody sleeps today!", "My feet are very happy.", "I knew it would end in cake.", "Save me a dance!", "So this is what was under the fog.",
        "I'd move here again.", "Even the Dozers hum along.", "One more song. Then one more.",
    ];

    private string[] figures_ = [];
    private EventResident? speaker_;

    private string Title => town_.IsAlive() ? LT("<bo=1e1e1e><0><br>has the highest rank!</bo>", town_.town.shownName)
        : LT("<bo=1e1e1e>全エリア制覇<br>おめでとう!</bo>");

    private string[] CountRealm()
    {
        Entity[] people = [.. RealmSystem.GetResidents(world_, includeFriend: false)];
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        return
        [
            LT("Towns: <0>", Towns.townsCount),
            LT("People: <0>", people.Length),
            LT("Children of the realm: <0>", people.Count(FamilySystem.IsChild)),
            LT("Landlords sent home: <0>", Data.areaData.Count(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_EXPLORED)),
            LT("Buildings: <0>", RealmSystem.CountFacilities(world_, mapChipDataId: -1)),
            LT("Studies: <0>", world_.GetSystem<ResearchSystem>().researches.Sum(study => study.researchCount)),
            LT("Time together: <0>", apdat_.GetFormattedPlayTime()),
        ];
    }

    /// <summary>Whoever dances in the middle has a word to say.</summary>
    private void ChooseSpeaker()
    {
        if (loopCounter_ % SpeechInterval == 1)
            speaker_ = dancers_.Where(dancer => Math.Abs(dancer.X + 32 - Middle) < Near).MinBy(dancer => Math.Abs(dancer.X + 32 - Middle));
        else if (loopCounter_ % SpeechInterval > Speech) speaker_ = null;
    }

    private void DrawSpeaker(Graphics g)
    {
        if (speaker_ is not { } dancer) return;
        string speech = LT(speeches_[loopCounter_ / SpeechInterval % speeches_.Length]);
        FukidashiSystem.DrawFukidashi(g, (int)(dancer.X + 32 + dancer.OffsetX), (int)(dancer.Y + 203 + dancer.OffsetY) - HeadHeight, speech, AppData.ColorBlue, 9);
    }

    /// <summary>What is celebrated, and below it the realm's figures, one after the other.</summary>
    private void DrawBoard(Graphics g)
    {
        int top = Math.Max(-44, 4 - (int)g.GetOriginY());
        DrawGoldBox(g, Middle - BoardWidth / 2, top, BoardWidth, BoardHeight);
        g.PushFont(16);
        TextLayout.Draw(g, Title, Middle - BoardWidth / 2, top + 4, BoardWidth, 42, Lib.WHITE, 4, anchor: Centre);
        g.PopFont();
        DrawInk(g, figures_[loopCounter_ / FigureLength % figures_.Length], Middle, top + 54, Centre);
    }
}
