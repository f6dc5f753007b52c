/*
 * Lets the player feed items or job rights to the resident in entity1_, which InitResidentGrow has
 * to set before anything else runs. Feed takes the material from stock at once and throws it; when
 * the flight lands, LandOnResident queues fillings, and UpdateResidentGrow passes the head of that
 * queue to Fill, which pours in the experience over several frames and calls RaiseLevel. Since
 * Fill reads entity1_ anew in each frame, leafing, leaving and the sub menus are shut while
 * IsFeeding holds.
 */
using game.ui;

namespace form;

// Trains residents: items give experience, and rights to a job their potential. entities_ are all whom the caller gave, entities2_ those to
// leaf through.
public sealed partial class SubForm
{
    /// <summary>
    /// IsParamMax tests for a level above HighestLevel, so 998 can still rise once and 999 is full.
    /// </summary>
    private const int HighestLevel = 998, FillFrames = 10;

    private static readonly MenuMode residentGrow_ = new(TYPE_RESIDENT_GROW)
    {
        Window = AppData.WINDOW_BASE,
        Init = form => form.InitResidentGrow(),
        Update = form => form.UpdateResidentGrow(),
        Draw = (form, g) => form.DrawResidentGrow(g),
        Touch = (form, e) => form.OnResidentGrowTouchEvent(e),
    };

    // Whom the player trained last, and in which steps.
    private static long residentGrowCache_;
    /// <summary>
    /// Copied from select2_ together with the id in each update, and used again only if that
    /// resident is found.
    /// </summary>
    private static int dropItemCache_;

    /// <summary>
    /// Counts only when the caller gives no resident.
    /// </summary>
    private bool remembersLast_;
    /// <summary>
    /// −1 while no pose runs. RaiseLevel sets 0, and the update counts on until the last frame of
    /// Cheer has passed.
    /// </summary>
    private int poseFrame_ = -1;

    /// <param name="resident">Null for the first, or for the one of last time.</param>
    /// <param name="cacheTry">Goes on where the player left off.</param>
    public static SubForm CreateResidentGrow(Entity? resident, List<Entity> residents, bool cacheTry) =>
        new(TYPE_RESIDENT_GROW) { entity1_ = resident, entities_ = residents, remembersLast_ = cacheTry };

    // Rules of growing

    public static int GetMaxPotentialUpCount() => ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_POTENTIAL_UP) + Define.DEFAULT_POTENTIAL_VALUE;

    /// <summary>
    /// A parameter the resident lacks counts as full. For potential, level less one is the number
    /// of awakenings: if 5 are allowed, level 6 is full.
    /// </summary>
    public bool IsParamMax(int paramId) => IsParamMax(paramId, entity1_!);

    /// <summary>Potential is used up when no more awakenings are allowed, or nothing can rise by them.</summary>
    public static bool IsParamMax(int paramId, Entity e) => Param.Get(e, paramId) is not { } param || (paramId == Param.Potential
        ? param.level - 1 >= GetMaxPotentialUpCount() || !CanLimitsRise(e)
        : param.levelRate == 100 || param.level > HighestLevel);

    /// <summary>
    /// One parameter whose limit differs from the maximum is enough to keep potential open;
    /// parameters the resident lacks don't count.
    /// </summary>
    private static bool CanLimitsRise(Entity e) => JobData.PARAM_IDS.Any(id => Param.Get(e, id) is { maxLevel: not JobData.PARAMETER_MAX_LEVEL });

    /// <summary>What an awakening does: all parameters can grow further.</summary>
    public static void ResidentGrowLevelLimit(Entity resident)
    {
        foreach (int id in JobData.PARAM_IDS)
        {
            if (Param.Get(resident, id) is not { } param) continue;
            param.AddMaxLevel(Define.POTENTIAL_UP_LEVEL_LIMIT);
            // CanLimitsRise compares with exactly this maximum, so a limit beyond it would look as
            // if it could still rise.
            if (param.maxLevel > JobData.PARAMETER_MAX_LEVEL) param.SetMaxLevel(JobData.PARAMETER_MAX_LEVEL);
        }
    }

    /// <summary>
    /// An item is accepted as long as one of the parameters it feeds is below 100 percent, even if
    /// the others are full. Gear is neither item nor job and is refused.
    /// </summary>
    public bool CheckGrowEnable(GrowItems_t grow) => grow.IsItem
        ? Param.GetMatchsParams(Data.itemData[grow.id].bonusType).Any(id => Param.Get(entity1_!, id) is { levelRate: not 100 })
        : grow.IsJob && !IsParamMax(Param.Potential);

    // Lists

    /// <summary>Favourites first, then the most experienced.</summary>
    public void ResidentGrowRefreshResidentList(bool isInit)
    {
        // A new list, so the caller's entities_ keeps its order; residents equal in both keys stay
        // in that order, too.
        entities2_ =
        [
            .. entities_.Where(e => !showsFightersOnly_ || IsFighter(e)).OrderByDescending(e => e.human.isFavorite).ThenByDescending(Param.AverageHumanParamLevels),
        ];
        pagesNum_ = entities2_.Count;
        // IndexOf gives −1 for a resident whom the filter hides, which becomes page 0.
        page_ = isInit && entity1_ != null ? Math.Max(entities2_.IndexOf(entity1_), 0) : 0;
        if (!isInit) entity1_ = entities2_.FirstOrDefault();
    }

    public void ResetGrowItemScrollList()
    {
        // The job decides which rights are offered, so the list has to be built again whenever
        // entity1_ changes.
        JobData job = entity1_!.human.job;
        IEnumerable<GrowItems_t> items = from item in Data.itemData
                                         where item is { isFound: true, category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET }
                                         select new GrowItems_t(GROW_TYPE_ITEM, item.id);
        IEnumerable<GrowItems_t> jobs = from other in Data.jobData
                                        where other is { isFound: true, isKing: false } && (other.@group == job.@group || other.Check(JobData.FLAG_ALL_JOB_AWAKABLE))
                                        select new GrowItems_t(GROW_TYPE_JOB, other.id);
        // The sort is stable: within those in stock, and within those out of stock, items still
        // come before jobs.
        materials_ = [.. items.Concat(jobs).OrderByDescending(material => GetStock(material) > 0)];
    }

    private void InitResidentGrow()
    {
        // With true, entity1_ stays null if nobody was given, which leaves room for the remembered
        // resident below.
        ResidentGrowRefreshResidentList(true);
        if (entity1_ == null && remembersLast_)
        {
            entity1_ = entities2_.Find(e => e.id == residentGrowCache_);
            if (entity1_ != null) select2_ = dropItemCache_;
        }
        // Needs at least one resident in the list, as the index fails on an empty one.
        entity1_ ??= entities2_[0];
        page_ = Math.Max(entities2_.IndexOf(entity1_), 0);
        ResetGrowItemScrollList();
    }

    // Training

    public bool IsResidentGrowBusy() => IsFeeding;

    private void UpdateResidentGrow()
    {
        // Changing the resident during a feeding would give the rest of the experience to somebody
        // else.
        if (!IsFeeding && LeafThrough(Canvas.KEY_USER1, Canvas.KEY_USER2)) ResetGrowItemScrollList();
        (residentGrowCache_, dropItemCache_) = (entity1_!.id, select2_);
        UpdateMaterials();
        if (!IsFeeding && canvas_.CheckKeyPulse(Canvas.KEY_USER4)) entity1_.human.flag ^= HumanComponent.FLAG_FAVORITE;
        // Comes before the filling, so that what lands now begins to fill in this same frame.
        UpdateFlights(LandOnResident);
        // Only the head of the queue is worked on, so an item for several parameters fills them
        // one after another.
        if (fillings_.TryPeek(out Filling? filling)) Fill(filling);
        if (poseFrame_ >= 0 && ++poseFrame_ > apdat_.resChara.seb[ResChara.Cheer].GetMaxFrame()) poseFrame_ = -1;
        Advance(levelUps_, LandingFrames);
        if (!IsFeeding && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void LandOnResident(Flight flight)
    {
        bool isJob = flight.Material.IsJob;
        int id = flight.Material.id, perPiece = isJob ? Define.POTENTIAL_EXP_VALUE[Data.jobData[id].jobRank] : Data.itemData[id].bonusMinValue;
        // Each matching parameter gets the whole amount, not a share: 3 pieces worth 20 queue 60
        // for every one of them.
        foreach (int paramId in isJob ? [Param.Potential] : Param.GetMatchsParams(Data.itemData[id].bonusType)) fillings_.Enqueue(new Filling(paramId, flight.Count * perPiece, flight.Material, flight.Count, perPiece));
    }

    private void Fill(Filling filling)
    {
        // What shall still be left after this frame. The difference to filling.Left is poured in:
        // from 70 down to 55 gives 15 experience.
        int left = Graph.Easing(filling.Total, 0, FillFrames, filling.Frame, 80);
        Parameter? param = Param.Get(entity1_!, filling.ParamId);
        if (param != null && !IsParamMax(filling.ParamId))
        {
            param.exp += filling.Left - left;
            if (param.exp >= param.maxExp) apdat_.PlaySe(LevelUpSe);
            // One frame can pay for several levels, while the sound above plays once for all of
            // them.
            while (param.exp >= param.maxExp)
            {
                // Has to come before RaiseLevel, while maxExp is still the price of the level
                // being paid.
                filling.Unused -= param.maxExp;
                RaiseLevel(param);
                if (!IsParamMax(filling.ParamId)) continue;
                // Nothing more can be taken in, so the rest is dropped instead of being poured in
                // during the next frames.
                left = 0;
                if (filling.ParamId == Param.Potential) param.exp = 0;
                break;
            }
        }
        filling.Left = left;
        if (filling.Frame++ < FillFrames) return;
        // For job rights, whole pieces left over when potential is full return to stock: 25 unused
        // at 10 a piece give back 2. What is left of an item is lost.
        fillings_.Dequeue();
        // Rights that could not be used any more come back.
        if (filling.Material.IsJob && IsParamMax(Param.Potential) && filling.Unused / filling.PerPiece is > 0 and var pieces) Data.jobData[filling.Material.id].AddStock(pieces);
    }

    private void RaiseLevel(Parameter param)
    {
        Entity human = entity1_!;
        ExpSystem.LevelUp(human, param.id);
        levelUps_.Add(0);
        poseFrame_ = 0;
        // The new level and limits must be in place before the scene is pushed: CreatePotentialUp
        // reads the level at once, and Fill then asks IsParamMax, which looks at the limits.
        if (param.id != Param.Potential) return;
        ResidentGrowLevelLimit(human);
        apdat_.Push(CreatePotentialUp(human, human.human.jobId, human.human.gender));
    }

    private bool OnResidentGrowTouchEvent(TouchEvent e)
    {
        // While this takes the touch, neither the buttons nor the materials see it.
        if (SwitchLocking(e)) return true;
        if (e is { type: TouchEvent.TYPE_CLICK, component.id: GameView.ID_BUTTON } && (e.component.value & Kind) == GameView.VALUE_GROW_SUB_MENU_BUTTON && !IsFeeding)
            ChooseGrowSubMenu(e.component.value & Number);
        OnTouchMaterial(e, _ => true, Feed);
        return true;
    }

    private void ChooseGrowSubMenu(int button)
    {
        switch (button)
        {
            case ListButton: apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_NORMAL, townSwitch: true)); break;
            case EquipmentButton: apdat_.Push(CreateEquipment(entity1_!, entities_)); break;
            case SkillsButton: apdat_.Push(CreateSkillSlot(entity1_!, entities_)); break;
            case LockButton: apdat_.ExecEvent(EVENT_RESIDENT_GROW_LOCK_EXPLAIN); break;
            // The guard itself does the switching. If it answers false, no case matches and the
            // materials stay as they are.
            case FightersButton when SwitchFighters(): ResetGrowItemScrollList(); break;
        }
    }

    private void Feed(GrowItems_t material, int count, int x, int y)
    {
        // Checked before the stock is touched, so a refused material costs nothing.
        if (!CheckGrowEnable(material))
        {
            Toast.Clear();
            Toast.Add(LT("上限に達しています"), Toast.COLOR_AQUA, x, y);
            return;
        }
        // Items are taken from the town where the resident lives, rights from the stock kept with
        // the job. Both go when thrown, not when they land.
        if (material.IsItem) apdat_.SubItem(entity1_!.resident.town, Data.itemData[material.id], count);
        else Data.jobData[material.id].SubStock(count);
        Throw(material, count, x, y);
    }
}
