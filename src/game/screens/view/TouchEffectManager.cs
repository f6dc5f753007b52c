/*
 * Keeps the running effects in a list and the finished ones on a stack for the next touch.
 * AddEffect takes an object from the stack or makes one, fills it and appends it; Draw paints from
 * the oldest to the newest, and Frame drops those whose time is up. Removals go through Remove,
 * which puts the object back on the stack, so a reference got from AddEffect may later stand for
 * another touch.
 */
namespace surface;

/// <summary>The effects of touches that are on the screen at the moment. Effect objects are used again.</summary>
public sealed class TouchEffectManager
{
    private static TouchEffectManager? instance_;

    private readonly List<TouchEffect> effects_ = [];
    private readonly Stack<TouchEffect> free_ = new();

    private TouchEffectManager()
    {
    }

    public IReadOnlyList<TouchEffect> effects => effects_;

    public static TouchEffectManager GetInstance() => instance_ ??= new TouchEffectManager();

    public TouchEffect AddEffect(SurfaceBase surface, int id, float x, float y, TouchComponent? component) =>
        AddEffect(surface, id, x, y, component, arg: null);

    /// <param name="arg">What the effect shows: a picture, a resident, or the rectangle of a tab.</param>
    public TouchEffect AddEffect(SurfaceBase surface, int id, float x, float y, TouchComponent? component, object? arg)
    {
        if (!free_.TryPop(out TouchEffect? effect)) effect = new TouchEffect();
        effect.Init(surface, id, x, y, component, arg);
        effects_.Add(effect);
        return effect;
    }

    public void Clear() => Remove(_ => true);
    public void RemoveSurface(SurfaceBase surface) => Remove(effect => effect.surface_ == surface);

    private void Remove(Predicate<TouchEffect> match)
    {
        // Backwards, so that RemoveAt only shifts entries that were already checked. Frame passes
        // a match that also moves the effect, so it must run just once for each.
        for (int i = effects_.Count - 1; i >= 0; i--)
        {
            TouchEffect effect = effects_[i];
            if (!match(effect)) continue;
            (effect.surface_, effect.arg_) = (null!, null);
            free_.Push(effect);
            effects_.RemoveAt(i);
        }
    }

    public void Draw(Graphics g)
    {
        foreach (TouchEffect effect in effects_)
        {
            try
            {
                // An effect that throws is logged and the rest are still drawn; it stays in the
                // list until its time is up.
                effect.Draw(g);
            }
            catch (Exception e)
            {
                Log.Error(e);
            }
        }
    }

    public void Frame()
    {
        if (effects_.Count > 0) Remove(effect => effect.Frame());
    }

    // Offered, but not used by this game.

    public void RemoveEffect(TouchEffect effect) => Remove(other => other == effect);
    public void RemoveId(int id) => Remove(effect => effect.id_ == id);

    public void RemoveComponentId(SurfaceBase surface, int componentId) =>
        Remove(effect => effect.surface_ == surface && TouchComponent.GetId(effect.key_) == componentId);

    public void RemoveComponentKey(SurfaceBase surface, long key) => Remove(effect => effect.surface_ == surface && effect.key_ == key);
}
