/*
 * Plays short movements by changing offset, scale, angle and alpha in an entity's ModifyAnimation
 * component. RenderSystem applies these values when it draws, so the entity's position stays as it
 * is. Play adds the component, Update takes each one a frame further through Move and Step, and
 * End removes it or destroys the entity. Init has to run before Update or IsBuildingAppearing, as
 * it fetches the subset both walk through.
 */
namespace ecs;

/// <summary>Small movements on top of a sprite: things pop up, shake, blink and fade.</summary>
public sealed class ModifyAnimatinSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private readonly List<Entity> removeList_ = [];

    /// <summary>Starts a movement in place of the one that an entity may have.</summary>
    /// <param name="frame">Below 0 to start later.</param>
    public static void Play(
        Entity e, ModifyAnimationComponent.Type type, int maxFrame, int frame = 0, int anchor = 0, bool destroy = false, bool loop = false, float scaleY = 1)
    {
        // The old movement goes without End, so the destroying or hiding that it would have
        // finished with doesn't happen.
        if (e.hasModifyAnimation) e.RemoveModifyAnimation();
        e.AddModifyAnimation(type, scaleY: scaleY, frame: frame, maxFrame: maxFrame, anchor: anchor, destroy: destroy, loop: loop);
    }

    /// <summary>Lets something new pop up.</summary>
    /// <param name="frame">Below 0 to start later.</param>
    public static void PopIn(Entity e, int frame = 0, int maxFrame = 20) => Play(e, ModifyAnimationComponent.Type.Pop, maxFrame, frame, scaleY: 0);

    /// <summary>Whether something that was built is still popping up.</summary>
    public bool IsBuildingAppearing
    {
        get
        {
            // Buildings whose pop is still waiting to start count too, because they have the
            // component already.
            foreach (Entity e in subset_)
                if (e.hasMapChip && e.modifyAnimation is { type: ModifyAnimationComponent.Type.Pop, loop: false }) return true;
            return false;
        }
    }

    public void Init(World world) => subset_ = world.GetSubSet(ComponentType.ModifyAnimation);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Finished movements are gathered first and ended afterwards, because End takes away the
        // very component that puts an entity into this subset.
        foreach (Entity e in subset_)
            if (!Move(e, e.modifyAnimation)) removeList_.Add(e);
        foreach (Entity e in removeList_) End(e);
        removeList_.Clear();
    }

    /// <returns>False when the movement is over.</returns>
    private static bool Move(Entity e, ModifyAnimationComponent m)
    {
        if (!m.loop && m.maxFrame == 0) return false;
        // A start at -5 waits for five updates, and the sixth makes step 0.
        if (m.frame < 0)
        {
            m.frame++;
            return true;
        }
        Step(e, m, m.frame, m.maxFrame);
        // Compares before it counts up, so step maxFrame is still made: a maxFrame of 20 gives 21
        // steps, 0 to 20, and a loop repeats every 21 updates.
        if (m.frame++ < m.maxFrame) return true;
        m.frame = 0;
        return m.loop;
    }

    private static void Step(Entity e, ModifyAnimationComponent m, int f, int max)
    {
        switch (m.type)
        {
            case ModifyAnimationComponent.Type.Pop:
                // At least 1, since a maxFrame of 1 would otherwise make the divisions below
                // divide by zero.
                int half = Math.Max(max / 2, 1);
                // One hop in the first half of the time. With max 20, half is 10: step 5 is at 90
                // degrees and 13 pixels up, and from step 10 on the sprite is down again.
                m.y = -13 * Sin(Math.Min(f * 100 / half, 100) * 180 / 100);
                m.scaleY = Graph.Easing(0.25f, 1f, 7f, f, -80);
                m.angle = (int)(4 * Sin((f - max / 2) * 100 / half * 360 / 100));
                break;
            case ModifyAnimationComponent.Type.Swing:
                // Five full swings of up to 3 degrees. With max 40, step 2 is 5 percent, which is
                // 90 degrees of the sine and so the first peak.
                m.angle = (int)(3 * Sin(Math.Min(f * 100 / max, 100) * 1800 / 100));
                break;
            case ModifyAnimationComponent.Type.Fold:
                m.scaleX = Graph.Easing(1f, 0f, max, f, 100);
                m.scaleY = Graph.Easing(1f, 1.5f, max, f, 100);
                m.alpha = Graph.Easing(255, 0, max, f, 100);
                break;
            case ModifyAnimationComponent.Type.Blink:
                m.scaleX = f % 2;
                break;
            case ModifyAnimationComponent.Type.Shake:
                // Jumps from side to side and dies down: with max 20, the offsets run -10, 9, -9,
                // 8 and reach 0 at step 20.
                m.x = f % 2 == 1 ? (max - f) / 2 : -((max - f) / 2);
                break;
            case ModifyAnimationComponent.Type.FadeOut or ModifyAnimationComponent.Type.FadeOutAndHide:
                m.alpha = Graph.Easing(255, 0, max, f, -100);
                break;
            case ModifyAnimationComponent.Type.FadeIn:
                m.alpha = Graph.Easing(0, 255, max, f, 100);
                break;
            case ModifyAnimationComponent.Type.ShowAndFadeIn:
                m.alpha = Graph.Easing(0, 255, max, f, -100);
                // Waits for step 0, so an entity hidden beforehand stays hidden during a delayed
                // start.
                if (f == 0) e.Show();
                break;
            case ModifyAnimationComponent.Type.Jump:
                // The picture leaps up and comes down in the first four fifths of the time. Then the landing squashes it for a moment.
                int air = max * 80 / 100;
                m.y = Math.Clamp(Easing.Parabola(-20, air, f), -20, 0);
                m.scaleY = 1 - Math.Clamp(Easing.Parabola(0.3f, max - air, f - air), 0, 0.3f);
                break;
        }
    }

    private static float Sin(int degrees) => MathF.Sin(degrees * MathF.PI / 180);

    private void End(Entity e)
    {
        if (e.modifyAnimation.destroy)
        {
            e.Destroy();
            return;
        }
        // Without the component a sprite is drawn at its usual alpha again. A fade-out that should
        // last therefore needs this type or destroy.
        if (e.modifyAnimation.type == ModifyAnimationComponent.Type.FadeOutAndHide) e.Hide();
        e.RemoveModifyAnimation();
        // A moving entity is listed as dynamic. Without the component it may belong to the still
        // layer, which has to be drawn anew to include it.
        if (world_.visibleEntities_.Contains(e)) apdat_.frmGame.UpdateStaticRender();
    }
}
