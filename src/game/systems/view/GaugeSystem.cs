/*
 * Keeps gauge entities at their parents and works out how much of their bars is filled. An update
 * counts their frames, moves them with Follow and, near the view, lets Fill turn the rate from
 * GetRate into two slices of the picture, which it stores in the image component. DrawDynamic
 * itself draws only the icons, words and numbers that go with a bar. Gauges that have run out or
 * lost their parent are gathered during the walk and destroyed after it.
 */
namespace ecs;

/// <summary>Small bars over those who rest, learn or train.</summary>
public sealed partial class GaugeSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    private const int NoLimit = -1;
    private const int MaxExpFrames = 60;
    private const int NearView = 200;

    [NotSerialized]
    private readonly Subset subset_ = world.GetSubSet(
        Filter.And(ComponentType.Gauge, ComponentType.Image, ComponentType.Seb, ComponentType.Position, ComponentType.Cell));
    /// <summary>
    /// The index is the gain itself, from 0 to 999. GetGain fills an entry on first use; its cast
    /// to uint turns a negative gain into a huge number, which therefore bypasses the array.
    /// </summary>
    private static readonly string?[] gains_ = new string?[1000];

    [NotSerialized] private readonly List<Entity> removeEntities_ = [];

    public void Init(World world)
    {
        // Covers the gauges that exist when the system starts. NoLimit is below the cap, so Min
        // leaves it as it is.
        foreach (Entity e in subset_)
            if (e.gauge.gaugeType == GaugeComponent.TYPE_EXP)
                e.gauge.frameMax = Math.Min(e.gauge.frameMax, MaxExpFrames);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        removeEntities_.Clear();
        foreach (Entity e in subset_)
        {
            GaugeComponent gauge = e.gauge;
            // A gauge that has no parent at all is removed too, as there's nothing it could
            // follow.
            if (gauge.parent is not { isDestroyed: false } parent)
            {
                removeEntities_.Add(e);
                continue;
            }
            // With NoLimit the frame isn't even counted. Otherwise the gauge outlives frameMax by
            // DISP_TIME_BUFF frames, in which GetRate holds the final value.
            if (gauge.frameMax != NoLimit && ++gauge.frame > gauge.frameMax + GaugeComponent.DISP_TIME_BUFF) removeEntities_.Add(e);
            Follow(e, parent);
            // Follow has to come first, as the test uses the gauge's own place. Far gauges are
            // still moved, only their slices wait.
            if (IsNearView(e)) Fill(e, parent);
        }
        world_.DestroyEntities(removeEntities_);
    }

    /// <summary>Puts a gauge where its owner is, and fills it.</summary>
    public static void updateDispInfo(Entity e)
    {
        if (e.gauge.parent is not { isDestroyed: false } parent) return;
        Follow(e, parent);
        Fill(e, parent);
    }

    /// <summary>Whether a gauge is so near the view that it could come into sight before the next update.</summary>
    private static bool IsNearView(Entity e)
    {
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
        // A square of 400 by 400 with the gauge in its middle.
        return apdat_.IsInOffscreen(pos.x - NearView, pos.y - NearView, 2 * NearView, 2 * NearView);
    }

    private static void Follow(Entity e, Entity parent)
    {
        GaugeComponent gauge = e.gauge;
        PositionComponent p = parent.position;
        (e.position.x, e.position.y, e.position.z) = ((int)p.x + gauge.offX, (int)p.y + gauge.offY, (int)p.z + gauge.offZ);
        if ((e.cell.xi, e.cell.yi) != (parent.cell.xi, parent.cell.yi))
        {
            // The key has to be taken before the cell is overwritten, as the event tells where the
            // gauge was listed until now.
            int oldKey = CellCullingSystem.GetCellKey(e.world.map, e.cell.xi, e.cell.yi);
            (e.cell.xi, e.cell.yi) = (parent.cell.xi, parent.cell.yi);
            // Without this event the gauge would stay listed at the first cell of its owner, and only be seen while that's in view.
            e.world.Send(EventType.CellChange, e, oldKey);
        }
    }

    private static void Fill(Entity e, Entity parent)
    {
        // Without a picture the slices stay as they were.
        if (apdat_.resGauge?.GetImage(e.image.texId) is not { } picture) return;
        // The empty bar is the upper half of the picture, the full one the lower half.
        int width = picture.GetWidth(), half = picture.GetHeight() / 2;
        ImageComponent image = e.image;
        // Entry 0 of the four lists describes the empty bar, entry 1 the filled part. Both start
        // at the left edge of the picture; only the width of the second depends on the rate.
        Set(ref image.texUList, 0, 0);
        Set(ref image.texVList, 0, half);
        Set(ref image.texWList, width, GetFilledWidth(picture, Math.Clamp(GetRate(e.gauge, parent), 0, 1)));
        Set(ref image.texHList, half, half);
    }

    private static void Set(ref int[] list, int empty, int full)
    {
        // An array of the right length is used again, so that filling gauges in each update
        // doesn't allocate.
        if (list is not { Length: 2 }) list = new int[2];
        (list[0], list[1]) = (empty, full);
    }

    private static float GetRate(GaugeComponent gauge, Entity parent)
    {
        // A linked gauge shows a live value of an equipment or of its parent, and 0 if there's no
        // such parameter. The others run from fromPt to toPt by their frame.
        if (gauge.Check(GaugeComponent.FLAG_LINKAGE))
        {
            if (gauge.gaugeType == GaugeComponent.TYPE_EQUIP_EXP) return Divide(Data.equipData[gauge.option].exp, Data.equipData[gauge.option].maxExp);
            if (!gauge.Check(GaugeComponent.FLAG_PARAMETER) || !parent.hasParameter || parent.parameter.Get(gauge.option) is not { } parameter) return 0;
            // What somebody wears adds to the value that the bar shows.
            return gauge.gaugeType == GaugeComponent.TYPE_EXP ? Divide(parameter.exp, parameter.maxExp)
                : Divide(Param.GetValue(parent, gauge.option), Param.GetMaxValue(parent, gauge.option));
        }
        // With frameMax 11, frame 5 is half of the way: from 20 to 40 that's 30, and with a maxPt
        // of 100 the rate is 0.3. A frameMax of 1 or less, NoLimit included, shows the end value
        // at once and avoids a division by zero.
        float progress = gauge.frameMax > 1 ? (float)gauge.frame / (gauge.frameMax - 1) : 1;
        int value = gauge.fromPt + (int)(progress * (gauge.toPt - gauge.fromPt)), max = Math.Min(gauge.toPt, gauge.maxPt);
        // The frame runs on past frameMax, so progress can exceed 1; this limit stops the bar at
        // toPt, or at maxPt if that's lower.
        return Divide(Math.Min(Math.Max(value, gauge.fromPt), max), gauge.maxPt);
    }

    private static float Divide(int value, int max) => max == 0 ? 0 : (float)value / max;

    /// <summary>A bar looks full or empty only when it is.</summary>
    private static int GetFilledWidth(Image picture, float rate)
    {
        int margin = GetImageOffsetX(picture), length = picture.GetWidth() - 2 * margin, filled = (int)(rate * length);
        // With a length of 56, a rate of 0.01 gives 0 columns and is raised to 1. A rate below 1
        // stays at least one column short of the full length.
        if (rate > 0 && filled == 0) filled = 1;
        else if (filled >= length && rate < 1) filled = length - 1;
        // The slice starts at the picture's edge, so the transparent margin counts towards its
        // width.
        return rate > 0 ? Math.Max(margin + filled, 1) : margin + filled;
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity e in subset_)
        {
            GaugeComponent gauge = e.gauge;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            // Here option is the parameter's id and option2 the gain to print.
            if (gauge.Check(GaugeComponent.FLAG_PARAMETER)) DrawParamGaugeInfo(g, pos.x, pos.y, gauge.gaugeType, gauge.option, gauge.option2);
            if (gauge.gaugeType == GaugeComponent.TYPE_EQUIP_EXP) DrawEquipExpGaugeInfo(g, pos.x, pos.y, gauge.option);
        }
    }

    /// <summary>"+5" for a gain of 5. Texts for gains below 1000 are made only once, as hundreds of people learn all the time.</summary>
    private static string GetGain(int value) => (uint)value < (uint)gains_.Length ? gains_[value] ??= "+" + value : "+" + value;

    public static void DrawParamGaugeInfo(Graphics g, int x, int y, int gaugeType, int paramId, int value)
    {
        bool isExp = gaugeType == GaugeComponent.TYPE_EXP, recovers = !isExp && paramId is (Param.HP or Param.MP or Param.Energy);
        int indent = paramId == Param.Energy ? 6 : 12;
        // Centres icon and word together over the bar. The word starts 13 to the right of the
        // icon, so a bar of 60 and a word of 27 leave 20, which makes an indent of 10. Without the
        // picture the fixed indent stays.
        if (recovers && apdat_.resGauge?.GetImage(ResGauge.Images.BarRecovery) is { } bar)
            indent = (bar.GetWidth() - apdat_.resGame.seb[ResGame.RecoveryWord].GetBRect(0).Width - 13) / 2;
        int left = x + indent;
        SubForm.DrawParameterIcon(g, left, y - 13, paramId);
        if (isExp)
        {
            apdat_.resGame.DrawSeb(g, left + 14, y - 12, ResGame.ExpWord);
            // Centred at a fixed place, whatever the indent. Only experience gauges print the
            // value.
            apdat_.resCom.DrawNum(g, GetGain(value), x + 25, y, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER, layer: -1);
        }
        else if (recovers) apdat_.resGame.DrawSeb(g, left + 13, y - 13, ResGame.RecoveryWord);
    }

    public static void DrawEquipExpGaugeInfo(Graphics g, int x, int y, int equipDataId)
    {
        // The level is read anew at each draw, so a gauge in view shows a level-up at once.
        EquipData equip = Data.equipData[equipDataId];
        SubForm.DrawEquipIcon(g, x, y, equip, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        apdat_.resCom.DrawNum(g, equip.level, x + 50, y + 3, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT, layer: -1);
    }
}
