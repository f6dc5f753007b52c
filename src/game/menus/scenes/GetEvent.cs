/*
 * Shows a present, or tells of it as a line of news, and hands it over. GetPresent turns kind_ and
 * rowId_ into a row of data, whose type decides how it's drawn; for coins and points it is null
 * and kind_ decides. OnInit fixes the title and text, OnUpdate waits for UpdateWipe, then calls
 * Give before SaveAndPop so that the present is there when the game is saved. OnDraw has two
 * pictures: a full-screen one for a valuable and a window for the rest.
 */
namespace form;

/// <summary>The player gets something. It's given when the screen closes, however that happens.</summary>
[Menu(SubForm.TYPE_GET_EVENT)]
public sealed class GetEvent(GetEventType kind, int rowId, int count, int messageId) : SubForm, IGift, INews
{
    private const int PresentCoins = 4, PlotScale = 45;

    private readonly GetEventType kind_ = kind;
    private readonly int rowId_ = rowId, count_ = count, messageId_ = messageId;
    /// <summary>The present can be built for the first time: the title says that rather than where it comes from.</summary>
    private bool isNewChip_;

    /// <summary>Says who the present is from, or what it's for; null where that isn't known.</summary>
    internal string? Source { get; set; }

    /// <summary>The character who has just announced the present; null for none. An announced present needs no window of its own.</summary>
    internal CharaData? Giver { get; set; }

    /// <summary>The row of what's got; null for glints and points.</summary>
    private BaseData? GetPresent() => kind_ switch
    {
        GetEventType.Chip => Data.mapChipData[rowId_],
        GetEventType.Item => Data.itemData[rowId_],
        GetEventType.valuable => Data.valuableData[rowId_],
        GetEventType.Equip => Data.equipData[rowId_],
        GetEventType.Skill => Data.skillData[rowId_],
        _ => null,
    };

    /// <summary>
    /// The message row is looked up first whatever the present, so messageId_ must name a row even
    /// when its words go unused. That happens for a chip already found: one reads "One more
    /// &lt;0&gt;!", three read "&lt;0&gt; x 3!". A valuable gets an empty name here;
    /// DrawGottenValuable draws the name itself.
    /// </summary>
    private (string Title, string Text) DescribePresent()
    {
        EventMessageData message = Data.eventMessageData[messageId_];
        string name = kind_ switch
        {
            GetEventType.Coin => count_.ToString(),
            GetEventType.Point => Param.Names[rowId_],
            GetEventType.valuable => "",
            _ => (GetPresent() as IName)?.name ?? "",
        };
        return kind_ == GetEventType.Chip && GetPresent() is { isFound: true }
            ? (LT("Received"), count_ == 1 ? LT("One more <0>!", name) : LT("<0> x <1>!", [name, count_]))
            : (LT(GetPresent() is MapChipData { type: MapChipData.TYPE_FURNITURE } ? "New furniture" : message.title), LT(message.text, name + "\t" + count_));
    }

    protected override void OnInit()
    {
        (title_, text_) = DescribePresent();
        // Kept from the moment of opening, so that the choice of title can't switch if isFound
        // changes while the window is up.
        isNewChip_ = kind_ == GetEventType.Chip && GetPresent() is not { isFound: true };
        InitPaperStorm(null);
        if (kind_ == GetEventType.valuable) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
    }

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(GiftSe);
        if (!UpdateWipe(() => UpdatePaperStorm(true))) return;
        Give();
        SaveAndPop();
    }

    /// <summary>
    /// Nothing here remembers an earlier call, so whoever calls this must close the menu straight
    /// after, as OnUpdate does. Rows of data go to apdat_.Give; without one, coins are told apart
    /// by kind_ and the rest is stored as points, with rowId_ as the kind of point.
    /// </summary>
    public void Give()
    {
        if (GetPresent() is { } present) apdat_.Give(present, count_);
        else if (kind_ == GetEventType.Coin) apdat_.AddCoin(count_, PresentCoins, system.coin.MyCoin.FindPurpose() is [var menu] ? menu : type_);
        else apdat_.StorePoint(rowId_, count_);
    }

    // A line of news

    public bool IsNews => kind_ != GetEventType.valuable;

    /// <summary>Only what can be built, worn or learnt for the first time needs a window of its own.</summary>
    public bool IsSmall => Giver != null || kind_ is GetEventType.Coin or GetEventType.Point or GetEventType.Item || GetPresent() is { isFound: true };

    /// <summary>
    /// Worked out anew instead of read from text_, so the line doesn't depend on OnInit having run.
    /// </summary>
    public string Line => DescribePresent().Text;

    /// <summary>Who has just read a letter knows whose present it is; the lines of all other presents say where these come from.</summary>
    internal string LineWithSource => Giver != null || Source == null ? Line : $"{Line} ({Source})";

    public void DrawIcon(Graphics g, int x, int y)
    {
        // The first match wins, so TYPE_COMMAND has to be tested before the general MapChipData
        // case; the other way round such a chip would be drawn as a map chip.
        if (GetPresent() is MapChipData { type: MapChipData.TYPE_COMMAND } plot) apdat_.resCom.DrawSebEx(g, x, y, plot.seb, plot.frame, PlotScale, Centre);
        else if (GetPresent() is MapChipData chip) DrawMapChipIcon(g, x, y, chip, Centre, 100);
        else if (GetPresent() is ItemData item) DrawItemIcon(g, x, y, item, Centre, item.category == ItemData.CATEGORY_GLOBAL_ITEM ? 50 : 100);
        else if (GetPresent() is EquipData equip) DrawEquipIcon(g, x, y, equip, Centre);
        else if (GetPresent() is SkillData skill) DrawSkillIcon(g, x, y, skill, Centre);
        else if (kind_ == GetEventType.Coin) apdat_.resCom.DrawSebAnchor(g, x, y, ResCom.CoinSmall, 0, Centre);
        else apdat_.resCom.DrawSebAnchor(g, x, y, ResCom.MaterialIcons, rowId_, Centre);
    }

    // The screen

    protected override void OnDraw(Graphics g)
    {
        if (GetPresent() is ValuableData valuable) DrawGottenValuable(g, valuable);
        else DrawPresent(g);
        AddWipeTouch(g);
    }

    private void DrawPresent(Graphics g)
    {
        bool chip = kind_ == GetEventType.Chip;
        int centre = winW_ / 2;
        DrawWindow(g, isNewChip_ ? title_ : Source ?? title_, WINDOW_FLAG_CLOSE);
        apdat_.resEvent.DrawSeb(g, 2, 29, ResEvent.StripGet);
        DrawFlash(g, centre, chip ? 110 : 89, loopCounter_, Graph.Easing(0, chip ? 150 : 100, 10, loopCounter_, 80), 96);
        g.ClipRect(3, 32, 230, 112);
        // A giver who isn't animated is shown as a portrait that hops 3 pixels: loopCounter_ 0 to
        // 5 gives 146, 6 to 11 gives 143. With no giver, or an animated one, GuideCourtier jumps
        // in that place.
        if (Giver is { isAnimation: false } giver) apdat_.DrawChara(g, 38, 146 - loopCounter_ / 6 % 2 * 3, ResCom2.TalkPortrait, 0, giver.img, 200);
        else apdat_.DrawChara(g, 38, 152, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideCourtier, 200);
        apdat_.DrawChara(g, 196, 152, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideAssistant, 200);
        switch (GetPresent())
        {
            case MapChipData { type: MapChipData.TYPE_COMMAND } command:
                apdat_.resCom.DrawSebEx(g, centre, 101, command.seb, command.frame,
                anchor: Centre); break;
            case MapChipData model: DrawScaledChipModel(g, model, centre, 129); break;
            case ItemData item: DrawItemIcon(g, centre, 75, item, Graphics.ANCHOR_CENTER, 200); break;
            case EquipData equip: DrawEquipIcon(g, centre, 75, equip, Graphics.ANCHOR_CENTER, 200); break;
            case SkillData skill: DrawSkillIcon(g, centre, 75, skill, Graphics.ANCHOR_CENTER, 200); break;
            case null when kind_ == GetEventType.Coin: apdat_.resCom.DrawScaledSeb(g, centre - 10, 79, ResCom.CoinSmall, loopCounter_, 200); break;
            case null: apdat_.resCom.DrawScaledSeb(g, centre - 14, 79, ResCom.MaterialIcons, rowId_, 200); break;
        }
        g.PopClip();
        DrawPanelBox(g, 3, 148, 230, 66);
        g.ClipRect(3, 148, 230, Graph.Easing(0, 66, EventTextWipeLength, frame_));
        TextLayout.Draw(g, text_, 7, 150, 222, 62, Lib.BLACK, 6, anchor: Centre);
        g.PopClip();
        // Starts as solid white at frame 0 and is gone by 10, so the picture strip appears out of
        // a flash.
        Lib.FillAlpha(g, Lib.WHITE, 2, 29, 232, 118, Graph.Easing(255, 0, 10, frame_, -100));
        if (frame_ >= EventTextWipeLength) DrawNextMarker(g, 219, 205);
    }

    /// <summary>A treasure fills the screen: it swells up, a flash, then its name and "GET!".</summary>
    private void DrawGottenValuable(Graphics g, ValuableData valuable)
    {
        int x = GetGameWidth() / 2, bottom = GetGameHeight();
        g.PushOrigin(0, 0, concat: false);
        DrawCurtain(g);
        // The steps overlap by frame_: the treasure grows and fades in up to 15, white flashes
        // from 9 to 15, the name follows from 16 and "GET!" from 26.
        if (frame_ > 15)
        {
            DrawRising(g, LT(valuable.name), x, 35, 8, frame_ - 15);
            DrawFlash(g, x, 110, loopCounter_, 250, 96);
        }
        g.PushRenderMode(Graphics.OP_ADD, Graph.Easing(0, 255, 15, frame_), 255 - Graph.Easing(0, 255, 15, frame_));
        // BackOut shoots past its goal before it settles; Min holds the frame at 15 so that the
        // size stays put afterwards.
        DrawValuable(g, x, 110, valuable, Centre, 2 * Easing.BackOut(10, 100, 15, Math.Min(frame_, 15)));
        g.PopRenderMode();
        if (frame_ > 25) DrawRising(g, "GET!", x, 185, -8, frame_ - 25);
        // BackIn dips below its start before it climbs, so the result is clamped to a valid alpha.
        if (frame_ is >= 9 and <= 15) Lib.DrawScreenFilter(g, Lib.WHITE, Math.Clamp(Easing.BackIn(0, 255, 6, frame_ - 9), 0, 255));
        apdat_.DrawChara(g, x - 92, bottom, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideCourtier, 200);
        apdat_.DrawChara(g, x + 90, bottom, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideAssistant, 200);
        TextLayout.Draw(g, Latin() ? valuable.explain.Replace("<br>", " ") : valuable.explain, x - 60, bottom - 88, 116, 80, Lib.WHITE, 6, anchor: Centre);
        DrawPaperStorm(g, origin: false);
        g.PopOrigin();
    }

    /// <summary>
    /// Fades a text in over ten frames while it moves by way: 8 takes the name from 35 down to 43,
    /// -8 takes "GET!" from 185 up to 177. Callers subtract their starting frame, so frame begins
    /// at 1.
    /// </summary>
    private static void DrawRising(Graphics g, string text, int x, int y, int way, int frame)
    {
        int alpha = Graph.Easing(0, 255, 10, frame, -50);
        // One size larger on the single frame where the text arrives, which gives a brief pulse.
        g.PushFont(frame == 10 ? 21 : 20);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(text, x, y + Graph.Easing(0, way, 10, frame, 100), Lib.BLACK, Centre);
        g.PopRenderMode();
        g.PopFont();
    }
}
