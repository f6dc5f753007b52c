/*
 * Keeps the passing effects of a dungeon in one list, ages them and paints them. Objects added
 * here must carry an EffectComponent, as Update and Draw read it unasked. Each Update moves the
 * frames on by one, and the public Draw adds the given origin to an object's own place before the
 * effect type decides how it looks.
 */
namespace model.conquest;

/// <summary>Blows, numbers and words that show for a moment.</summary>
public sealed class EffectManager
{
    private const int TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly AppData apdat_ = AppData.GetInstance();
    private readonly List<GameObject> effects_ = [];

    public List<GameObject> effects => effects_;

    public void Add(GameObject effect) => effects_.Add(effect);

    /// <summary>
    /// Counts up before it compares, so an effect with maxFrame 3 goes at the third update, and one
    /// with 0 at the first.
    /// </summary>
    public void Update() => effects_.RemoveAll(e => ++e.effect.frame >= e.effect.maxFrame);

    public void Draw(Graphics g, int x, int y)
    {
        foreach (GameObject thing in effects_) Draw(g, thing.effect, x + thing.x, y + thing.y);
    }

    private void Draw(Graphics g, EffectComponent effect, int x, int y)
    {
        switch (effect.effectType)
        {
            case EffectComponent.EffectType.Normal:
                int width = apdat_.resEffect.seb[effect.sebId].GetSprite(0, 0)![Seb.SP_W];
                // Scales about the middle: width 40 at scale 150 gives (60 - 40) / -2 = -10. The
                // width sets the vertical shift too.
                int shift = (width * effect.scale / 100 - width) / -2;
                apdat_.resEffect.DrawSebImg(
                    g, x + shift, y + shift, effect.sebId, effect.frame, effect.imgId, effect.layer, effect.scale, anchor: TopLeft);
                break;
            case EffectComponent.EffectType.DamageValue:
                // Here sebId picks the digits, and two percentages multiply: scale 200 while
                // BackOut gives 50 draws at 100.
                apdat_.resCom.DrawNum(
                    g, effect.value, x, y + (int)Easing.ElasticOut(0, -15, 20, effect.frame), effect.sebId, Center, 0,
                    effect.scale * Easing.BackOut(0, 100, 15, effect.frame) / 100, effect.layer);
                break;
            case EffectComponent.EffectType.AttackStr:
                apdat_.resGame.DrawSebAnchor(g, x, y + GetShiftOfWord(effect), effect.sebId, effect.value, Center);
                break;
        }
    }

    /// <summary>The word for a miss drops into place, other words rise.</summary>
    private static int GetShiftOfWord(EffectComponent effect) => effect.value switch
    {
        SkillData.STR_MISS => (int)Easing.ElasticOut(0, 10, 15, effect.frame),
        <= SkillData.STR_CRITICAL => (int)Easing.ElasticOut(10, 0, 15, effect.frame),
        _ => 0,
    };
}
