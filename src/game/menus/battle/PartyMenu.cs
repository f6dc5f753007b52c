namespace form;

/// <summary>Menus in which each town puts a party together for a fight.</summary>
public abstract class PartyMenu : SubForm
{
    protected const int MembersInRow = 6;

    private static readonly int memberBorder_ = Lib.GetColorOfRGB(192, 192, 192, 192), memberInner_ = Lib.GetColorOfRGB(255, 255, 255, 192);

    protected List<List<Entity>> entitiesList_ = [];

    /// <summary>The index of the town whose party is shown.</summary>
    protected ref int TownIndex => ref select_;

    protected List<Entity> Party => entitiesList_[TownIndex];

    protected List<List<Entity>> CreateParties() => [.. Towns.towns.Select(_ => new List<Entity>())];

    /// <summary>The gauge stands in the corner of the screen, or below the realm's values where these are shown.</summary>
    protected void DrawStaminaGauge(Graphics g, bool isAlone)
    {
        int windowTop = g.GetOriginY();
        g.PushOrigin(0, 0, concat: false);
        // In a low screen the menu's window leaves no room below the realm's values at the top: then the gauge stands beside these.
        if (!isAlone && windowTop < 64) world_.GetSystem<StaminaSystem>().DrawStaminaGauge(g, Math.Min(GetGameWidth() - 242, 2), windowTop - 16);
        else world_.GetSystem<StaminaSystem>().DrawStaminaGauge(g, GetGameWidth() - 115, isAlone ? 6 : 50);
        g.PopOrigin();
    }

    /// <summary>The button that opens the choice of members. It shows how many are chosen.</summary>
    protected static void DrawMemberBox(Graphics g, int x, int y, int count, int max, int key)
    {
        Lib.FillBox3(g, x, y, 120, 37, memberBorder_, memberInner_, memberBorder_);
        DrawBoxLabels(g, LT("出撃メンバーを選択"), count + " / " + max, x + 60, y + 5);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, 120, 37, GameView.VALUE_KEY | key);
    }

    protected static void DrawBoxLabels(Graphics g, string label, string count, int x, int y)
    {
        DrawInk(g, label, x, y, Graphics.ANCHOR_CENTER);
        DrawInk(g, count, x, y + 16, Graphics.ANCHOR_CENTER);
    }

    /// <summary>The button is dark while the player has less stamina than the challenge costs.</summary>
    protected void DrawChallengeButton(Graphics g, int cost, int key)
    {
        bool isShort = !apdat_.CheckStamina(cost);
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 120, 164, ResCom.PushButton, 0, GameView.VALUE_KEY | key, Graphics.ANCHOR_CENTER, dark: isShort);
        g.SetColor(isShort ? AppData.ColorGray : AppData.ColorWhite);
        g.DrawStringBold(LT("挑戦する"), 120, 172, AppData.ColorBlack, Graphics.ANCHOR_CENTER);
        DrawStamina(g, cost, 120, 196, Centre);
    }
}
