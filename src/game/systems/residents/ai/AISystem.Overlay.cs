namespace ecs;

// The marks over people while all of them are quicker than usual, and the gauges of those who fight.
public sealed partial class AISystem
{
    /// <summary>So many updates before people get slower again, the mark over them begins to blink.</summary>
    private const int BlinkingFrames = 60;

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        int frames = apdat_.save.ints![AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES];
        if (frames > BlinkingFrames || (frames > 0 && frames % 2 == 0))
            foreach (Entity e in residents_.Span) DrawSpeedUpIcon(g, e);
        foreach (Entity e in subset_.Span)
            if (e.ai.state == (e.hasHuman ? HumanComponent.STATE_BATTLE : MonsterComponent.STATE_BATTLE))
                DrawBattleGauges(g, e);
    }

    private void DrawSpeedUpIcon(Graphics g, Entity e)
    {
        if (e.hasInvisible || Param.GetValue(e, Param.HP) < 1) return;
        PositionComponent position = e.position;
        Pos pos = AppData.ToScreenPos(world_, position.x, position.y + 57, position.z);
        int y = e.human.Check(HumanComponent.FLAG_CONQUEST) ? pos.y - 24 : pos.y;
        if (apdat_.IsInOffscreen(pos.x - 16, y, 32, 32))
            apdat_.resGame.DrawSebAnchor(g, pos.x, y, ResGame.SpeedUpIcon, Graphics.ANCHOR_CENTER);
    }

    private static void DrawBattleGauges(Graphics g, Entity e)
    {
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
        if (apdat_.IsInOffscreen(pos.x - 9, pos.y + 1, 18, 3)) FighterSystem.DrawGauges(g, pos.x, pos.y + 1, e);
    }
}
