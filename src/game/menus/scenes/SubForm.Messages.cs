/*
 * Shows two kinds of short notice. The box goes through the steps coming, waiting and leaving in
 * processStep_, with frame_ counting within a slide; the belt only fades in and leaves its content
 * to a delegate of the caller. Both close on a key press, the box after sliding out and the belt
 * once a short wait is over.
 */
namespace form;

// Short notices: a box that drops in, and a belt across the screen whose content the caller draws.
public sealed partial class SubForm
{
    private const int BoxSlide = 3, BeltWait = 10;
    /// <summary>
    /// Values of processStep_. Their order matters, as UpdateMessageBox goes from one to the next
    /// by adding 1.
    /// </summary>
    private const int BoxComes = 0, BoxWaits = 1, BoxLeaves = 2;

    /// <summary>
    /// Both &lt;br&gt; and a plain line break start a new line.
    /// </summary>
    private static readonly MenuMode messageBox_ = new(TYPE_MESSAGE_BOX)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.textAry_ = form.text_.Replace("<br>", "\n").Split('\n'),
        Update = form => form.UpdateMessageBox(),
        Draw = (form, g) => form.DrawMessageBox(g),
    };

    private static readonly MenuMode messageBelt_ = new(TYPE_MESSAGE_BELT)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Update = form => form.UpdateMessageBelt(),
        Draw = (form, g) => form.DrawMessageBelt(g),
    };

    private Action<Graphics, int, int, int>? drawBelt_;
    private int ArrivalSe => value1_;

    /// <param name="se">Played when the box has arrived; −1 for none.</param>
    public static SubForm CreateMessageBox(string text, int se) => new(TYPE_MESSAGE_BOX) { text_ = text, value1_ = se };

    /// <summary>
    /// Wraps the delegate for the fuller overload and drops the frame.
    /// </summary>
    public static SubForm CreateMessageBelt(Action<Graphics, int, int> drawContent) => CreateMessageBelt((g, x, y, _) => drawContent(g, x, y));

    /// <param name="drawContent">Also gets the belt's frame.</param>
    public static SubForm CreateMessageBelt(Action<Graphics, int, int, int> drawContent) => new(TYPE_MESSAGE_BELT) { drawBelt_ = drawContent };

    private void UpdateMessageBox()
    {
        // frame_ rests at 0 while the box waits, so the way out starts from its beginning.
        if (processStep_ == BoxWaits)
        {
            if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) processStep_ = BoxLeaves;
            return;
        }
        // Counts 1, 2 and 3 go on sliding; the fourth update ends the slide.
        if (++frame_ <= BoxSlide) return;
        frame_ = 0;
        // Compares the step before it's raised: a box that was leaving is closed, while one that
        // was coming now waits and plays its sound.
        if (processStep_++ == BoxLeaves) Pop();
        else if (ArrivalSe != -1) apdat_.PlaySe(ArrivalSe);
    }

    private void DrawMessageBox(Graphics g)
    {
        bool waits = processStep_ == BoxWaits, comes = processStep_ == BoxComes;
        // Comes from 10 above its place and leaves to 10 below, so it moves downwards both times.
        int slide = waits ? 0 : Graph.Easing(comes ? -10 : 0, comes ? 0 : 10, BoxSlide, frame_, -100);
        int alpha = waits ? 255 : Graph.Easing(comes ? 0 : 255, comes ? 255 : 0, BoxSlide, frame_, -100);
        apdat_.SetOffsetPosCenter(g, 225, 48);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawNoteBox(g, 0, slide, 225, 48);
        // Centres the lines, 15 apart, around the box's middle: one stands at 24, two at 17 and
        // 32, three at 10, 25 and 40.
        for (int i = 0; i < textAry_.Length; i++) DrawInk(g, textAry_[i], 112, slide + 31 - 7 * textAry_.Length + 15 * i, Centre);
        g.PopRenderMode();
        AddScreenTouch(g);
    }

    private void UpdateMessageBelt()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        // A press in the first ten updates is ignored, so one meant for what came before doesn't
        // close the belt unread.
        if (++frame_ > BeltWait && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    private void DrawMessageBelt(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 240, 64);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        // If the caller's drawing throws, the error is logged and the render mode pushed above is
        // still popped.
        try
        {
            apdat_.resCom.DrawSebAcross(g, 0, 0, ResCom.MessageBand);
            drawBelt_?.Invoke(g, 0, 0, loopCounter_);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
