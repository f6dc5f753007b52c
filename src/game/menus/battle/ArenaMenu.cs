/*
 * Gives the arena's menus their common ground: the framed stage, the name and class line, fighters
 * posed by the fight's outcome, and access to the arena system and the opponent held in the Versus
 * cache. The result menus call DrawArenaStage first when drawing, because it sets the centred
 * offset that their later coordinates build on. The cached opponent stays available to them until
 * ForgetOpponent clears it.
 */
namespace form;

/// <summary>What the menus of the arena share.</summary>
public abstract class ArenaMenu(bool hasWon = false) : SubForm
{
    protected const int RewardEntrance = 40;

    private static readonly int arenaBorder_ = Graphics.GetColorOfRGB(183, 120, 54), arenaFill_ = Graphics.GetColorOfRGB(133, 85, 34);

    protected readonly bool hasWon_ = hasWon;
    protected static PvPBattleSystem.PvPUserData Versus => PvPBattleSystem.GetPvPCacheData(PvPBattleSystem.PvPCache.Versus);

    // Drawing

    /// <summary>The stage on which the result of a fight is shown.</summary>
    protected void DrawArenaStage(Graphics g, bool isDark)
    {
        apdat_.SetOffsetPosCenter(g, 236, 216, 0);
        Lib.FillBox2(g, -3, 43, 242, 130, arenaBorder_, arenaFill_);
        if (isDark) g.PushRenderMode(Graphics.OP_REPL, 64, 64);
        DrawEventImage(g, ResEvent.Images.StripNormalPicture, 2, 49, 0, 0, 232, 118);
        if (isDark) g.PopRenderMode();
        if (apdat_.resCom.GetImage(ResCom.Images.TitleFrame) is { } title) g.DrawImage(title, 14, 45, 0, 0, 208, 30);
    }

    protected void DrawFighter(Graphics g, Entity e, int x, int y)
    {
        if (e.hasMonster) DrawListMonster(g, e.monster.data, x, y);
        else DrawHuman(g, e, x, y, 0, hasWon_ ? ResChara.Wait : ResChara.Fallen, Direction.DOWN, loopCounter_);
    }

    protected PvPBattleSystem Arena => world_.GetSystem<PvPBattleSystem>();

    /// <summary>
    /// Gives -1 when no town is current.
    /// </summary>
    protected long ArenaSelectGetTownId() => Towns.currentTown?.id ?? -1;

    protected static void ForgetOpponent()
    {
        // Has to come first, since the id is read from the Versus entry that the next call clears.
        PvPBattleSystem.ClearPvPCacheData(Versus.friendId);
        PvPBattleSystem.ClearPvPCacheData(PvPBattleSystem.PvPCache.Versus);
        PvPBattleSystem.ClearRandomPvPEntity();
    }

    protected static void DrawArenaPlayer(Graphics g, string name, int battleClass)
    {
        g.DrawString2(LT("ﾊﾞﾄﾙﾗﾝｸ"), 127, 54, TopLeft, Lib.WHITE);
        g.DrawString2(name, 25, 54, TopLeft, Lib.WHITE);
        g.DrawString2(battleClass.ToString(), 196, 54, TopLeft, Lib.WHITE);
    }
}
