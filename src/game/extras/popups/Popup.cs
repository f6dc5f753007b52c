/*
 * Keeps one message from its rise to its end. PopupSystem takes a new or spare record, calls
 * Start, and then calls Update once a frame from the oldest message on, handing each the height
 * that the one before it returned. Draw only uses the offset, line and frame that Update left
 * behind. Once IsOver holds, the system puts the record among its spares, so Start must set all
 * the state that an earlier message could have left. Serialize and Deserialize have to keep the
 * same order of fields.
 */
namespace game;

/// <summary>One message of the <see cref="PopupSystem"/>.</summary>
public sealed class Popup : ISerializable
{
    /// <summary>
    /// The number goes into the saved stream, so a new order would change the meaning of messages
    /// saved before.
    /// </summary>
    public enum Type
    {
        Assist,
        Mail,
        NewFindResearch,
        Customer,
        ReturnTown,
    }

    public const int EnterLength = 8, LeaveLength = 8, WaitLength = 64, NewLineLength = 10, DisplayLength = EnterLength + WaitLength + LeaveLength, Width = 233,
        Height = 24;

    private const int LineStep = WaitLength + NewLineLength, MailHeight = 32, OtherHeight = 27, SlideWidth = 82;

    public Type type_;
    /// <summary>
    /// offY_ is the height above the bottom line that Draw is given; line_ is the index in
    /// textLays_ of the line on show.
    /// </summary>
    public int id_, chara_, offY_, frame_ = -1, line_;
    public bool infinitely_;
    public string? args_;
    /// <summary><see cref="Type.NewFindResearch"/> has one element here: how many studies it tells of.</summary>
    public object[]? objs_;
    public TextLayout[] textLays_ = [];

    internal void Start(Type type, int id, int chara, string? message, bool infinitely, string? args, object[]? objs)
    {
        (type_, id_, chara_, infinitely_, args_, objs_, frame_, line_, offY_) = (type, id, chara, infinitely, args, objs, 0, 0, 0);
        textLays_ = Array.ConvertAll(StringUtil.Split(message ?? "", "\n"), MakeLayout);
    }

    /// <summary>
    /// Start and Deserialize both build their lines here, so restored text gets the same layout as
    /// new text.
    /// </summary>
    private static TextLayout MakeLayout(string? text)
    {
        var layout = new TextLayout();
        layout.SetSize(Width, Height);
        layout.SetFontSize(10);
        layout.SetAnchor(Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        layout.SetSpeed(layout.GetSpeed());
        layout.SetText(text);
        return layout;
    }

    internal bool IsMessage(string? message) => textLays_.Length > 0 && textLays_[0].GetText() == message;

    /// <summary>
    /// Each line takes 64 + 10 = 74 frames, but the last needs no gap after it: one line gives 74 +
    /// 8 + 8 - 10 = 80, two give 154. A message without lines lasts as long as one with a single
    /// line.
    /// </summary>
    private int Length => Math.Max(textLays_.Length, 1) * LineStep + EnterLength + LeaveLength - NewLineLength;

    internal bool IsOver => !infinitely_ && frame_ > Length;

    /// <summary>One frame; answers how high the next message stands.</summary>
    internal int Update(int below)
    {
        frame_++;
        if (textLays_.Length > 0)
        {
            int typed = frame_ - EnterLength;
            // The second line starts at frame 8 + 74 = 82. Without the test for more than 0, frame
            // 8 would already skip the first line.
            if (typed > 0 && typed % LineStep == 0 && line_ < textLays_.Length - 1) line_++;
            textLays_[line_].Frame();
        }
        // The returned offset is the base of the next message, so those above follow while this
        // one rises or sinks. An Assist upon a resting Mail comes to rest at 32 + 27 = 59.
        int height = below + (type_ == Type.Mail ? MailHeight : OtherHeight), leaves = Length - LeaveLength;
        offY_ = frame_ < leaves ? Graph.Easing(0, height, EnterLength, frame_, 80) : infinitely_ ? height
            : Graph.Easing(height, 0, LeaveLength, frame_ - leaves, 80);
        // Stops the count of a message that stays, which would otherwise grow for as long as it's
        // shown.
        if (infinitely_) frame_ = Math.Min(frame_, Length);
        return offY_;
    }

    internal void Draw(Graphics g, int bottom)
    {
        var apdat = AppData.GetInstance();
        switch (type_)
        {
            case Type.Assist or Type.Customer:
                apdat.resGame.DrawSeb(g, 3, bottom - offY_, ResGame.AssistPopup);
                if (textLays_.Length > 0) textLays_[line_].Draw(g, 3, bottom - offY_);
                if (type_ == Type.Assist) apdat.DrawChara(g, 3 + 228, bottom - offY_ + 35, ResCom2.GuideIdleLeft, 0, chara_);
                break;
            case Type.NewFindResearch:
                // This kind moves sideways instead of using offY_: in from the left over 8 frames,
                // and out again from frame 72.
                int leaves = EnterLength + WaitLength;
                int x = frame_ < leaves ? Graph.Easing(-SlideWidth, 0, EnterLength, frame_, 80)
                    : Graph.Easing(0, -SlideWidth, LeaveLength, frame_ - leaves, 80);
                g.PushOrigin();
                apdat.SetOffsetPos(g, 0, 204, 12, surface.GameView.GetInstance().GetGameHeight(), Lib.ANCHOR_HEIGHT_CENTER);
                // Sets a lower limit for the origin: 49 or less becomes 50.
                if (g.GetOriginY() <= 49) g.SetOrigin(g.GetOriginX(), 50);
                apdat.resGame.DrawSeb(g, x, 49, ResGame.ResearchPopup);
                // Needs a boxed int as the first element of objs_; a null array or another type
                // throws here.
                apdat.DrawNumberCircle(g, x + 71, 49 + 3, (int)objs_![0]);
                g.PopOrigin();
                break;
        }
    }

    public void Serialize(OutputStream stream)
    {
        foreach (int value in (ReadOnlySpan<int>)[(int)type_, id_, chara_, offY_, frame_, line_]) StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteBoolean(stream, infinitely_);
        StreamUtil.WriteString(stream, args_);
        // Null and empty arrays are both written as false. Of a filled one only the length is
        // kept, plus the count for NewFindResearch.
        StreamUtil.WriteBoolean(stream, objs_ is { Length: > 0 });
        if (objs_ is { Length: > 0 })
        {
            StreamUtil.WriteInt(stream, objs_.Length);
            if (type_ == Type.NewFindResearch) StreamUtil.WriteInt(stream, (int)objs_[0]);
        }
        StreamUtil.WriteInt(stream, textLays_.Length);
        foreach (TextLayout line in textLays_) StreamUtil.WriteString(stream, line.GetText());
    }

    public void Deserialize(InputStream stream)
    {
        type_ = (Type)StreamUtil.ReadInt(stream);
        id_ = StreamUtil.ReadInt(stream);
        chara_ = StreamUtil.ReadInt(stream);
        offY_ = StreamUtil.ReadInt(stream);
        frame_ = StreamUtil.ReadInt(stream);
        line_ = StreamUtil.ReadInt(stream);
        infinitely_ = StreamUtil.ReadBoolean(stream);
        args_ = StreamUtil.ReadString(stream);
        if (StreamUtil.ReadBoolean(stream))
        {
            // The length is read just to move the stream on to the next field.
            StreamUtil.ReadInt(stream);
            if (type_ == Type.NewFindResearch) objs_ = [StreamUtil.ReadInt(stream)];
        }
        textLays_ = new TextLayout[StreamUtil.ReadInt(stream)];
        for (int i = 0; i < textLays_.Length; i++)
        {
            textLays_[i] = MakeLayout(StreamUtil.ReadString(stream));
            // How far the typing had come isn't stored, so lines that had begun are flushed, while
            // later ones still wait for their turn.
            if (i <= line_) textLays_[i].Flush();
        }
    }
}
