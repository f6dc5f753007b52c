using model.conquest;
using resource;

namespace ecs;

/// <summary>
/// The button over a cave or boss. A touch on it shows two more for a while: one starts the conquest at once, the other calls the party back.
/// A cave and a boss can have the same number, so each button also holds which of the two it belongs to.
/// </summary>
internal sealed class ConquestButtons(Conquest.Type type)
{
    public const int HIDE_CONQUEST_MENU_FRAME = 100;

    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int IdArgument = 4;
    private const int TypeArgument = 5;
    private const int ButtonHeight = 40, ChoiceHeight = 16, PlateWidth = 58, PlateHeight = 14;
    /// <summary>Room for the focus frame around the button, and for the picture of the key at the frame's corner.</summary>
    private const int FrameRoom = 15;

    private static AppData apdat_ => AppData.GetInstance();

    private Conquest? focus_;
    private int counter_;

    /// <summary>No buttons while something is being built or a picture of the realm taken.</summary>
    public static bool AreHidden(World world) => world.GetSystem<ChipPlaceSystem>().enabled || apdat_.frmGame.IsCaptureState();

    /// <summary>How high above the foot of a cave or landlord its button begins.</summary>
    internal static int GetHeight(Entity owner) =>
        owner.hasMonster ? MonsterData.IMAGE_HEIGHTS[owner.monster.data.size] : owner.hasMapChip ? owner.mapChip.data.height : 0;

    /// <summary>The middle of the button, on the map.</summary>
    internal static Pos GetMiddle(Entity owner)
    {
        Pos foot = AppData.ToScreenPos(owner, offsetsByCamera: false);
        return new Pos(foot.x, foot.y - GetHeight(owner) - ButtonHeight / 2);
    }

    public static bool IsChoice(long key) =>
        key >> 32 == surface.GameView.ID_BUTTON && (int)key is ButtonIds.StartConquestNow or ButtonIds.CancelConquest;

    public void Focus(Conquest conquest)
    {
        focus_ = conquest;
        counter_ = HIDE_CONQUEST_MENU_FRAME;
    }

    /// <summary>Hides the buttons that start or cancel a conquest after a while, but not while the focus frame of the arrow keys is on one of them.</summary>
    public void Update()
    {
        if (focus_ != null && !IsChoice(surface.GameView.GetInstance().FocusKey) && --counter_ <= 0)
        {
            focus_ = null;
            counter_ = 0;
        }
    }

    /// <summary>The id of the conquest whose button was touched; null when it was another button.</summary>
    public int? GetTouched(TouchEvent touch) =>
        touch.type == TouchEvent.TYPE_CLICK && touch.component is { id: surface.GameView.ID_BUTTON, option.args: { Length: > TypeArgument } args }
            && args[TypeArgument] == (int)type ? args[IdArgument] : null;

    /// <summary>Asks before the party is called back, as the stamina spent on sending the party is lost.</summary>
    public static void AskToCancel(Action cancel) => apdat_.Show(SubForm.MakeDialog(
        Language.LT("Call the party back?<br><co=d94646>What the way cost is lost.</co>"), SubForm.ButtonHaiIIe, method: result =>
        {
            if (result == SubForm.Yes) cancel();
        }));

    /// <summary>Draws the button wherever the button itself is in sight, even if the feet of the landlord below it aren't.</summary>
    public void Draw(Graphics g, Conquest conquest, int x, int y, int value)
    {
        if (apdat_.IsInOffscreen(x - ButtonHeight / 2, y - ButtonHeight, ButtonHeight, ButtonHeight))
            DrawButton(g, conquest, x, y, ResGame.ConquestButton, 0, value, isEnabled: true, isOnMap: true);
    }

    /// <summary>
    /// The two buttons that start or cancel the conquest whose button was touched. They lie over the map and its marks, and have the same size at every zoom.
    /// </summary>
    /// <param name="x">Where the conquest's button is on the map.</param>
    public void DrawChoices(Graphics g, Conquest conquest, int x, int y)
    {
        if (conquest != focus_) return;
        bool canStart = ConquestParty.CountArrived(conquest) > 0;
        Pos foot = AppData.ToViewPos(x, y - ButtonHeight);
        if (surface.GameView.IsPlayedWithKeys) foot.y -= FrameRoom;
        g.StandOnGround(foot.x, foot.y);
        g.PushFont(8);
        DrawButton(g, conquest, foot.x, foot.y - ChoiceHeight, ResGame.ConquestChoices, 0, ButtonIds.StartConquestNow, canStart, isOnMap: false);
        DrawLabel(g, "すぐ開始", foot.x, foot.y - ChoiceHeight * 3 / 2, canStart);
        DrawButton(g, conquest, foot.x, foot.y, ResGame.ConquestChoices, 1, ButtonIds.CancelConquest, isEnabled: true, isOnMap: false);
        DrawLabel(g, "キャンセル", foot.x, foot.y - ChoiceHeight / 2, isEnabled: true);
        g.PopFont();
    }

    /// <summary>Lets the player touch something of a conquest that isn't a button, such as the window over a cave.</summary>
    public void AddTouch(Graphics g, Conquest conquest, int x, int y, int w, int h, int value) =>
        surface.GameView.AddTouch(g, surface.GameView.ID_BUTTON, x, y, w, h, value,
            TouchOption.Create([-2, 0, 0, 0, conquest.id, (int)type]).Margin(0, 0, 0, 0));

    private void DrawButton(Graphics g, Conquest conquest, int x, int y, int sprite, int frame, int value, bool isEnabled, bool isOnMap) =>
        ButtonSystem.DrawGameButton(g, x, y, sprite, frame, value, isEnabled, [AppData.RSRES_GAME, sprite, 0, 0, conquest.id, (int)type], dynamic: isOnMap);

    private static void DrawLabel(Graphics g, string text, int x, int y, bool isEnabled)
    {
        g.SetColor(isEnabled ? AppData.ColorWhite : AppData.ColorGray);
        g.DrawString(Language.LT(text), x + 5, y, Center);
    }

    /// <summary>How many of a party have gathered, and when the others come.</summary>
    public static void DrawGathering(Graphics g, Conquest conquest, Pos pos)
    {
        // For plates out of sight the members needn't be counted.
        if (!IsPlateSeen(pos.x, pos.y) && !IsPlateSeen(pos.x, pos.y + PlateHeight)) return;
        DrawPlate(g, Language.LT("<0>/<1> there", ConquestParty.CountArrived(conquest) + "\t" + conquest.membersNum), pos.x, pos.y);
        if (ConquestParty.GetMinutesLeft(conquest) is > 0 and var minutes) DrawPlate(g, Language.LT("in <0> min", minutes), pos.x, pos.y + PlateHeight);
    }

    public static bool IsPlateSeen(int x, int y) => apdat_.IsInOffscreen(x, y - 30, 60, 40);

    public static void DrawPlate(Graphics g, string text, int x, int y)
    {
        if (!IsPlateSeen(x, y)) return;
        apdat_.resGame.DrawSebAnchor(g, x, y + 1, ResGame.ExplainPlate, Center);
        bool isLong = g.StringWidth(text) > PlateWidth;
        if (isLong) g.PushFont(10);
        g.DrawString(text, x, y + 1, Center, AppData.ColorWhite);
        if (isLong) g.PopFont();
    }

    /// <summary>The marks over the party's members, on their way to the fight and while they wait there for the others.</summary>
    public static void DrawMembers(Graphics g, Conquest conquest)
    {
        foreach (Entity member in ConquestParty.GetMembers(conquest))
        {
            if (!member.human.Check(HumanComponent.FLAG_CONQUEST)) continue;
            Pos pos = AppData.ToScreenPos(member, offsetsByCamera: true);
            if (apdat_.IsInOffscreen(pos.x - 11, pos.y - 47, 22, 21))
                apdat_.resGame.DrawSebAnchor(g, pos.x, pos.y - 47, ResGame.ConquestMember, Graphics.ANCHOR_CENTER);
        }
    }
}
