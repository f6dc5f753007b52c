/*
 * Facilities give bonuses to other facilities within a set radius, and the totals lie in each
 * receiver's facility component. Init counts all totals from scratch, then event handlers keep
 * them up to date: placing chips adds gains both ways, destruction takes the chip's gifts back
 * from its neighbours, and a level rise recounts the neighbours. Both directions of giving end in
 * AddAroundEffects, which filters what the receiver can use. If the gain is to be shown, it also
 * queues a cue, and Update later merges the queued cues, displays them and empties the queue.
 */
using AroundEffect = data.FacilityData.AroundEffect;
using Rect = ext.util.Rect;

namespace ecs;

/// <summary>Facilities make those around them better. Each keeps the totals of what it gains.</summary>
public sealed class AroundEffectSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    /// <summary>When a facility gains several things, they are shown one after another, so many updates apart.</summary>
    private const int CueFrames = 40;

    /// <summary>
    /// One gain waiting to be shown. Depth is the receiver's screen y when the gain was queued, and
    /// serves only to sort the cues. In Update the same type also carries the sum of several gains.
    /// </summary>
    public readonly record struct AroundEffectEffect(Entity Entity, AroundEffect AroundEffect, int Depth);

    /// <summary>
    /// Filled by AddAroundEffects and emptied by Update. Only the display depends on it, so losing
    /// it changes no totals.
    /// </summary>
    [NotSerialized] private readonly List<AroundEffectEffect> aroundEffectEffects_ = [];

    public void Init(World world)
    {
        // Clears before it counts, so totals that the facilities already hold aren't added a
        // second time.
        RenewAll();
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        // The chips must not be marked destroyed yet when this runs, because
        // CanAffectSurroundingsAroundEffect refuses destroyed ones and their gifts would stay with
        // the neighbours.
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, (chips, _) => chips.ForEach(RemoveAroundEffectsFromAroundFacilities));
        world.AddEventHandler<LeveledFacilityUpEventArgs>(EventType.LeveledFacilityUp, OnLeveledFacilityUp);
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity e in chips)
        {
            AddAroundEffectsToFacility(e, showsEffect: true);
            AddAroundEffectsToAroundFacitilies(e, showsEffect: true);
        }
        // Ground that is paved anew had gifts already, and what is placed together gives to each other twice.
        Renew(chips.FindAll(e => e is { isDestroyed: false, hasFacility: true }));
    }

    /// <summary>All facilities of a kind share one level. When it rises, the effects of all of them on their neighbours are updated.</summary>
    private void OnLeveledFacilityUp(LeveledFacilityUpEventArgs args)
    {
        // The neighbours are recounted rather than added to, since their totals already contain
        // what the old level gave.
        foreach (Entity e in world_.GetSubSet(ComponentType.Facility))
            if (e.facility.dataId == args.Entity.facility.dataId && CanAffectSurroundingsAroundEffect(e)) UpdateAroundEffects(e);
    }

    /// <summary>
    /// Chips that merge into areas count as single cells here even if they have a rect, so each of
    /// them spreads effects by itself.
    /// </summary>
    private static bool HasOwnRect(Entity e) => e.hasMapChipRect && !(e.hasMapChip && e.mapChip.data.Check(MapChipData.FLAG_AREA_MERGE));

    public static bool CanAffectSurroundingsAroundEffect(Entity srcFacility)
    {
        if (srcFacility is not { isDestroyed: false, hasFacility: true, facility.isLocked: false } || !srcFacility.facility.data.HasAroundEffect) return false;
        if (!HasOwnRect(srcFacility)) return true;
        // Of a facility that covers several cells, only one cell spreads its effects.
        MapChipRectComponent rect = srcFacility.mapChipRect;
        // The cell with the highest x and y is the one. With a rect at (4, 7), 2 wide and 3 high,
        // only the chip at (5, 9) passes; without this test the building would give its effects
        // six times.
        return srcFacility.cell.xi == rect.xi + rect.width - 1 && srcFacility.cell.yi == rect.yi + rect.height - 1;
    }

    /// <summary>
    /// A gain counts only where there is something to improve at the facility's limitLevel, for
    /// example a maximum of HP above 0. Categories without a case of their own are accepted. The
    /// entity must have a facility, which GetApplicable checks first.
    /// </summary>
    public static bool CanBeAffectedBySurroundings(Entity dstFacility, AroundEffect effect)
    {
        FacilityComponent facility = dstFacility.facility;
        return effect.Category switch
        {
            AroundEffect.CategoryExp => facility.data.GetBonusParamExp(effect.Type, facility.limitLevel) > 0,
            AroundEffect.CategoryRecovery => facility.data.HasAvailableRecoveryRate,
            AroundEffect.CategoryHpMax => facility.data.GetMaxHp(facility.limitLevel) > 0,
            _ => true,
        };
    }

    public IEnumerable<Entity> EnumerateFacilitiesInEffectRange(Entity srcFacility)
    {
        // The range is measured from the edges of the whole building, whichever of its cells was
        // passed in.
        Rect rect = HasOwnRect(srcFacility) ? srcFacility.mapChipRect.ToRect() : new Rect(srcFacility.cell.xi, srcFacility.cell.yi, 1, 1);
        // Cells without a building yield null, which OfType drops. Distinct keeps a facility found
        // through several cells from being counted more than once.
        return RectUtil.EnumerateLocationsInRangeRect(rect.x, rect.y, rect.width, rect.height, Define.FACILITY_EFFECT_RANGE_RADIUS, excludeCenter: true)
            .Select(cell => MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true)).OfType<Entity>()
            .Where(e => e is { isDestroyed: false, hasFacility: true } && e != srcFacility && !IsSameBuilding(e, srcFacility)).Distinct();
    }

    /// <summary>
    /// Cells of one building share the rect's origin. Without this test they would be taken for
    /// each other's neighbours.
    /// </summary>
    private static bool IsSameBuilding(Entity a, Entity b) =>
        a.hasMapChipRect && b.hasMapChipRect && a.mapChipRect.xi == b.mapChipRect.xi && a.mapChipRect.yi == b.mapChipRect.yi;

    private static IEnumerable<AroundEffect> GetEffects(Entity facility) => facility.facility.data.EnumerateAroundEffects(facility.facility.limitLevel);

    public void AddAroundEffectsToAroundFacitilies(Entity srcFacility, bool showsEffect)
    {
        if (!CanAffectSurroundingsAroundEffect(srcFacility)) return;
        foreach (Entity e in EnumerateFacilitiesInEffectRange(srcFacility)) AddAroundEffects(GetEffects(srcFacility), e, showsEffect);
    }

    /// <summary>
    /// The reverse direction: the range is searched around the receiver, and each neighbour found
    /// must itself be able to give.
    /// </summary>
    public void AddAroundEffectsToFacility(Entity dstFacility, bool showsEffect)
    {
        if (dstFacility is not { isDestroyed: false, hasFacility: true }) return;
        foreach (Entity e in EnumerateFacilitiesInEffectRange(dstFacility))
            if (CanAffectSurroundingsAroundEffect(e)) AddAroundEffects(GetEffects(e), dstFacility, showsEffect);
    }

    public void RemoveAroundEffectsFromAroundFacilities(Entity srcFacility)
    {
        if (!CanAffectSurroundingsAroundEffect(srcFacility)) return;
        foreach (Entity e in EnumerateFacilitiesInEffectRange(srcFacility)) RemoveAroundEffects(GetEffects(srcFacility), e);
    }

    /// <summary>
    /// An empty list means that the receiver gains nothing, either because its data opts out by
    /// flag or because no effect suits it.
    /// </summary>
    private static List<AroundEffect> GetApplicable(IEnumerable<AroundEffect> effects, Entity dst) =>
        !dst.hasFacility || dst.facility.data.Check(FacilityData.FLAG_NO_AROUND_EFFECT) ? []
            : [.. effects.Where(effect => CanBeAffectedBySurroundings(dst, effect))];

    public void AddAroundEffects(IEnumerable<AroundEffect> effects, Entity dstFacility, bool showsEffect)
    {
        List<AroundEffect> applicable = GetApplicable(effects, dstFacility);
        if (applicable.Count == 0) return;
        foreach (AroundEffect effect in applicable) dstFacility.facility.AddAroundEffect(effect);
        if (!showsEffect) return;
        // Taken once for the whole batch, as all its cues belong to the same receiver.
        int depth = AppData.ToScreenPos(dstFacility, offsetsByCamera: true).y;
        foreach (AroundEffect effect in applicable) aroundEffectEffects_.Add(new AroundEffectEffect(dstFacility, effect, depth));
    }

    public void RemoveAroundEffects(IEnumerable<AroundEffect> effects, Entity dstFacility)
    {
        // Copied because the sequence is read twice, once for the check and once for the removal.
        AroundEffect[] all = [.. effects];
        if (GetApplicable(all, dstFacility).Count == 0) return;
        foreach (AroundEffect effect in all) dstFacility.facility.RemoveAroundEffect(effect);
    }

    /// <summary>
    /// Only the neighbours are recounted; the totals of srcFacility itself stay as they are.
    /// </summary>
    public void UpdateAroundEffects(Entity srcFacility) => Renew([.. EnumerateFacilitiesInEffectRange(srcFacility)]);

    /// <summary>Counts anew what facilities gain from their neighbours.</summary>
    internal void Renew(IReadOnlyCollection<Entity> facilities)
    {
        // The component is read without a check, so callers must pass only entities that have a
        // facility.
        foreach (Entity e in facilities) e.facility.ClearAroundEffects();
        foreach (Entity e in facilities) AddAroundEffectsToFacility(e, showsEffect: false);
    }

    /// <summary>The same for the whole realm. Of its thousands of facilities only some dozens give anything, so these are asked.</summary>
    internal void RenewAll()
    {
        // Clearing needs a pass of its own. Each source writes into its neighbours, so clearing in
        // the same loop would wipe gifts that were just given.
        foreach (Entity e in world_.GetSubSet(ComponentType.Facility)) e.facility.ClearAroundEffects();
        foreach (Entity e in world_.GetSubSet(ComponentType.Facility)) AddAroundEffectsToAroundFacitilies(e, showsEffect: false);
    }

    /// <summary>
    /// Cues wait for a call with frameCount 0, so gains from several placements in between are
    /// merged into one display.
    /// </summary>
    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_ && aroundEffectEffects_.Count > 0;

    /// <summary>Shows what facilities have gained, one gain after another.</summary>
    public void Update(int frameCount)
    {
        if (!apdat_.IsPriorityPerformance())
        {
            // Gains of the same kind for the same facility become one: 3 and 5 are shown as 8.
            // Receivers destroyed in the meantime are left out. GroupBy keeps the order, so
            // facilities higher on the screen come first.
            var cues = aroundEffectEffects_.Where(cue => !cue.Entity.isDestroyed)
                .GroupBy(cue => (cue.Entity, cue.AroundEffect.Category, cue.AroundEffect.Type))
                .Select(group => new AroundEffectEffect(group.Key.Entity,
                    new AroundEffect(group.Key.Category, group.Key.Type, group.Sum(cue => cue.AroundEffect.Value)), group.First().Depth))
                .OrderBy(cue => cue.Depth).GroupBy(cue => cue.Entity).Select(group => group.ToArray()).ToArray();
            // The delay counts within one facility: its first gain pulses at once, its third after
            // 80 frames, while other facilities pulse at the same time.
            foreach (AroundEffectEffect[] ofOne in cues)
                for (int i = 0; i < ofOne.Length; i++)
                    Show(ofOne[i], 0, 0, 0, AppData.RSRES_EFFECT, ResEffect.FacilityPulse, 0, CueFrames * i);
            // One board for each gain: where all pieces of a fence gain the same, a board for each piece would hide everything.
            AroundEffectEffect[] boards = [.. cues.SelectMany(ofOne => ofOne).GroupBy(cue => (cue.AroundEffect.Category, cue.AroundEffect.Type))
                .Select(group => group.ElementAt(group.Count() / 2))];
            for (int i = 0; i < boards.Length; i++)
                Show(boards[i], EffectComponent.TYPE_AROUND_EFFECT, BitUtil.Join((short)boards[i].AroundEffect.Category, (short)boards[i].AroundEffect.Type),
                    boards[i].AroundEffect.Value, res: -1, 0, 40, CueFrames * i);
        }
        // Outside the condition, so that when performance has priority the cues are dropped
        // instead of piling up.
        aroundEffectEffects_.Clear();
    }

    private void Show(AroundEffectEffect cue, int type, int value1, int value2, int res, int sebId, int maxFrame, int delay)
    {
        PositionComponent at = cue.Entity.position;
        // The pulse that shows a gain is drawn among the buildings. The board that names the gain is drawn over all of them.
        Entity effect = world_.CreateEffect(at.x, at.y, at.z, type, value1, res, sebId, depth: type == EffectComponent.TYPE_NORMAL, maxFrame: maxFrame,
            parent: cue.Entity, value2: value2);
        // A negative start makes the effect wait: with a delay of 80 it begins at frame -80. The
        // garbage frame moves by the same amount, so that waiting doesn't use up the effect's
        // lifetime.
        effect.effect.frame = -delay;
        if (effect.hasGarbage) effect.garbage.frame += delay;
    }
}
