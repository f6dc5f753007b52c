/*
 * Keeps count of how long afflictions last and draws the marks over fighters. Init must run first,
 * as it fetches the subset that drawing walks through and fills the list that Update works on.
 * Watch puts fighters on that list, and Update takes them off once their affliction is over.
 */
using model.battle;

namespace ecs;

/// <summary>The special moves of fighters: who may use which, what they do, and how long their effects last.</summary>
public sealed partial class SkillSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    /// <summary>
    /// Updates that make up one turn of an affliction.
    /// </summary>
    private const int TurnFrames = 20;
    private const int MarkOfInvoking = 0;
    private const int MarkOfDefenseDown = 1;
    private const int MarkSize = 32;

    private Subset subset = null!;
    private int loopCounter;

    /// <summary>The fighters who bear an affliction. This list spares each update a search through thousands of others.</summary>
    [NotSerialized] private readonly List<Entity> afflicted_ = [];

    public void Init(World world)
    {
        subset = world.GetSubSet(ComponentType.Skill);
        // The list isn't saved, so it's built anew from the fighters' own state.
        afflicted_.Clear();
        foreach (Entity e in subset) Watch(e);
        subset.OnEntityAdded += (e, type, _) =>
        {
            if (type is ComponentType.Skill or ComponentType.AI) Watch(e);
        };
    }

    /// <summary>From now on the turns of somebody's affliction are counted.</summary>
    internal void Watch(Entity e)
    {
        // A second entry for the same fighter would make their turns pass twice as fast.
        if (BattleHelper.IsAfflicted(e)) afflicted_.AddOnce(e);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        loopCounter = (loopCounter + 1) % int.MaxValue;
        // Runs backwards so that RemoveAt doesn't make the loop skip anybody. The counter rises
        // before the test: from 0, the first turn ends at the 20th update, the next at the 40th.
        for (int i = afflicted_.Count - 1; i >= 0; i--)
            if (!BattleHelper.IsAfflicted(afflicted_[i])) afflicted_.RemoveAt(i);
            else if (++afflicted_[i].ai.bi[BKI.CURRENT_AFFECTED_SKILL_ELAPSED_FRAMES] % TurnFrames == 0) BattleHelper.EndTurnOfAffliction(afflicted_[i]);
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity e in subset)
            if (e.hasPosition && (e.skill.invokingSkills.Count > 0 || BattleHelper.IsAfflicted(e))) DrawMarks(g, e);
    }

    private void DrawMarks(Graphics g, Entity e)
    {
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
        // Moves the mark by one pixel every 10 updates: counts 0 to 9 add 0, 10 to 19 add 1.
        int y = pos.y - 25 + loopCounter / 10 % 2;
        // Despite its sound, a true answer lets the mark be drawn. The box matches the anchor:
        // centred on x, with its foot at y.
        if (!apdat_.IsInOffscreen(pos.x - MarkSize / 2, y - MarkSize, MarkSize, MarkSize)) return;
        const int Foot = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
        if (e.skill.invokingSkills.Count > 0)
            apdat_.resGame.DrawSebAnchor(g, pos.x, y, ResGame.FighterMarks, MarkOfInvoking, Foot);
        // Without an affliction the type is null and no case fits.
        switch (BattleHelper.GetAffliction(e)?.type)
        {
            case SkillData.TYPE_DEFENSE_DOWN:
                apdat_.resGame.DrawSebAnchor(g, pos.x, y, ResGame.FighterMarks, MarkOfDefenseDown, Foot);
                break;
            case SkillData.TYPE_SLEEP:
                apdat_.resGame.DrawSeb(g, pos.x, y + 5, ResGame.SleepMark, loopCounter);
                break;
        }
    }
}
