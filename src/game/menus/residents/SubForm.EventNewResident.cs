/*
 * Welcomes a new resident with a full scene of confetti, jingle and a line of greeting, for people
 * who settle, move over from elsewhere or stay as a friend's guest. CreateEventNewResident sets
 * the person and the mode, InitEventNewResident makes title_ and text_ from them once, and drawing
 * only reads these. The select key saves and closes.
 */
namespace form;

// A town welcomes somebody.
public sealed partial class SubForm
{
    public const int EVENT_NEW_RESIDENT_MODE_NORMAL = 0, EVENT_NEW_RESIDENT_MODE_RELOCATION = 1;

    private const int GreetingFrame = 20;

    private static readonly MenuMode eventNewResident_ = new(TYPE_EVENT_NEW_RESIDENT)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitEventNewResident(),
        Update = form => form.UpdateEventNewResident(),
        Draw = (form, g) => form.DrawEventNewResident(g),
    };

    /// <summary>
    /// The index is taken modulo the length, so lines can be added freely, though residents may
    /// then get another line than before.
    /// </summary>
    private static readonly string[] greetings_ =
    [
        "I brought my own spoon.", "Is that town hall always this blue?", "I can start tomorrow. Or now!", "Nobody told me there'd be sheep.",
        "Where do I put my hat?", "I heard there's soup.",
    ];

    public static SubForm CreateEventNewResident(Entity resident, int mode) => new(TYPE_EVENT_NEW_RESIDENT) { entity1_ = resident, mode_ = mode };

    private void InitEventNewResident()
    {
        Entity newcomer = entity1_!;
        EventMessageData message = Data.eventMessageData[EventMessageData.ID_NEW_RESIDENT];
        string town = newcomer.resident.town?.town.name ?? "", job = newcomer.human.job.name, name = newcomer.human.name;
        // The newcomer is left out of the count and added as 1, so the number is the same whether
        // or not the town lists them already: two others with the job make 3.
        int number = 1 + TownSystem.GetResidents(world_, newcomer.resident.town, false).Count(e => e != newcomer && e.human.jobId == newcomer.human.jobId);
        // A friend's resident gets the text for guests whatever mode_ says.
        if (newcomer.hasOwnerPlayer) (title_, text_) = (LT("フレンドがしばらく<br>滞在してくれるようです!"), LT("<0>さん<br><1>", [name, job]));
        else (title_, text_) = (mode_ == EVENT_NEW_RESIDENT_MODE_RELOCATION ? LT("<0>に<br>引越ししてきました", town) : LT(message.title, town), LT(message.text, [number, job, name]));
        InitPaperStorm(null);
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    private void UpdateEventNewResident()
    {
        UpdatePaperStorm(false);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        SaveAndPop();
    }

    private void DrawEventNewResident(Graphics g)
    {
        // At least 1, because the frame counter is divided by it below. The figure turns after
        // each full run of its animation: with 40 frames it looks right for 0 to 39 and down for
        // 40 to 79.
        int width = GetGameWidth(), height = GetGameHeight(), left = (width - 196) / 2, turn = Math.Max(apdat_.resChara.seb[ResChara.Celebrate].GetMaxFrame(), 1);
        g.PushOrigin(0, 0, false);
        DrawMeadow(g);
        DrawHuman(g, entity1_, width / 2, height - 75, 0, ResChara.Celebrate, loopCounter_ / turn % 2 == 0 ? Direction.RIGHT : Direction.DOWN, loopCounter_, 300);
        DrawPaperStorm(g, false);
        DrawSparkle(g);
        // The bubble waits until the counter has passed GreetingFrame. The line depends on the id
        // alone, so a resident keeps it: with six lines, id 8 gives index 2.
        if (loopCounter_ > GreetingFrame)
            FukidashiSystem.DrawFukidashi(g, width / 2, height - 166 + Bob, LT(greetings_[(int)(entity1_!.id % greetings_.Length)]), Lib.BLACK, 9);
        apdat_.resCom.DrawSeb(g, (width - 208) / 2, 9, ResCom.TitlePlate);
        TextLayout.Draw(g, title_, (width - 200) / 2, 10, 200, 28, Lib.WHITE, 2, Centre);
        DrawNoteBox(g, left, height - 50, 196, 42);
        TextLayout.Draw(g, text_, left, height - 50, 196, 42, Lib.BLACK, 5, Centre);
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
