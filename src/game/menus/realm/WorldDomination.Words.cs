namespace form;

// What can be read at a feast: what the people say, and some numbers about the realm.
public sealed partial class WorldDomination
{
    /// <summary>How many updates a speech lasts, how many pass from one speech to the next, and for how many each number about the realm is shown.</summary>
    private const int SpeechUpdates = 90, SpeechInterval = 130, FigureUpdates = 100;
    /// <summary>
    /// Where the middle of the square lies, how far above the dancers' feet their speech balloons end, and the ribbon's height without its hem, in dots.
    /// </summary>
    private const int Middle = 120, HeadHeight = 38, RibbonHeight = 40;

    /// <summary>Red lacquer with a golden hem.</summary>
    private static readonly int ribbon_ = Graphics.GetColorOfRGB(176, 60, 61);
    private static readonly int[] ribbonEdge_ =
    [
        Graphics.GetColorOfRGB(125, 38, 56), Graphics.GetColorOfRGB(255, 226, 114), Graphics.GetColorOfRGB(213, 153, 44), Graphics.GetColorOfRGB(59, 36, 52),
    ];

    private static readonly string[] speeches_ =
    [
        "Nobody sleeps today!", "My feet are very happy.", "I knew it would end in cake.", "Save me a dance!", "So this is what was under the fog.",
        "I'd move here again.", "Even the Dozers hum along.", "One more song. Then one more.",
    ];

    /// <summary>What the dancers say at the feast of a town that has the highest rank.</summary>
    private static readonly string[] townSpeeches_ =
    [
        "No rank is left. Only cake.", "I knew it as two tents.", "I only came for a bed.", "The hall can rest now.",
        "I counted along. Twice!", "Tomorrow we sleep in.",
    ];

    private string[] figures_ = [];
    private EventResident? speaker_;

    private string Title => town_.IsAlive() ? LT("<bo=1e1e1e><0><br>has the highest rank!</bo>", town_.town.shownName)
        : LT("<bo=1e1e1e>全エリア制覇<br>おめでとう!</bo>");

    private string[] CountRealm()
    {
        Entity[] people = [.. RealmSystem.GetResidents(world_, includeFriend: false)];
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        (string Text, int Count)[] figures =
        [
            ("Towns: <0>", Towns.townsCount),
            ("People: <0>", people.Length),
            ("Children of the realm: <0>", people.Count(FamilySystem.IsChild)),
            ("Landlords sent home: <0>", Data.areaData.Count(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_EXPLORED)),
            ("Buildings: <0>", RealmSystem.CountFacilities(world_, mapChipDataId: -1)),
            ("Studies: <0>", world_.GetSystem<ResearchSystem>().researches.Sum(study => study.researchCount)),
        ];
        return
        [
            .. figures.Where(figure => figure.Count > 0).Select(figure => LT(figure.Text, figure.Count)),
            LT("Time together: <0>", apdat_.GetFormattedPlayTime()),
        ];
    }

    /// <summary>From time to time, lets the dancer who comes to the middle say something.</summary>
    private void ChooseSpeaker()
    {
        if (loopCounter_ % SpeechInterval == 1)
            speaker_ = dancers_.Where(dancer => dancer.IsInFront).MinBy(dancer => Math.Abs(dancer.X + 32 + SpeechUpdates / 2 - Middle));
        else if (loopCounter_ % SpeechInterval > SpeechUpdates) speaker_ = null;
    }

    private void DrawSpeaker(Graphics g)
    {
        if (speaker_ is not { } dancer) return;
        string[] speeches = town_.IsAlive() ? townSpeeches_ : speeches_;
        string speech = LT(speeches[loopCounter_ / SpeechInterval % speeches.Length]);
        FukidashiSystem.DrawFukidashi(g, (int)(dancer.X + 32 + dancer.OffsetX), (int)dancer.Feet - HeadHeight, speech, AppData.ColorBlue, 9);
    }

    /// <summary>Tells what is celebrated. In the line below, figures about the realm take turns.</summary>
    private void DrawRibbon(Graphics g)
    {
        int width = GetGameWidth();
        g.PushOrigin(0, 0, concat: false);
        g.FillRect(0, 0, width, RibbonHeight, ribbon_);
        for (int i = 0; i < ribbonEdge_.Length; i++) g.FillRect(0, RibbonHeight + i, width, 1, ribbonEdge_[i]);
        g.PushFont(16);
        TextLayout.Draw(g, Title.Replace("<br>", " "), 4, 3, width - 8, 20, Lib.WHITE, 0, anchor: Centre);
        g.PopFont();
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(figures_[loopCounter_ / FigureUpdates % figures_.Length], width / 2, 31, Lib.BLACK, Centre);
        g.PopOrigin();
    }
}
