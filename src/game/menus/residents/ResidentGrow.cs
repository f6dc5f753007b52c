/*
 * Turns items and job rights into experience for one resident. A touch on a material leads to
 * Feed, which refuses or asks, then to Give, which takes the pieces from the stock and throws
 * them. On each update Grow moves the flights on; LandOnResident turns a landed one into entries
 * of fillings_, and Fill hands their experience to ExpSystem in small steps. The stock is thus
 * charged well before the experience arrives, and Fill returns job rights that found no use. All
 * of this works on resident_, so the resident must not change while feeding runs.
 */
using game.ui;

namespace form;

/// <summary>Trains residents. Items raise their abilities, and rights to call new residents raise their potential.</summary>
[Menu(SubForm.TYPE_RESIDENT_GROW, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed partial class ResidentGrow(Entity? resident, List<Entity> residents, bool cacheTry) : FeedingMenu(resident, residents)
{
    /// <summary>
    /// ExperienceWidth is the length of the small bar at an expRate of 100.
    /// </summary>
    private const int FillFrames = 10, ExperienceWidth = 27;

    private static readonly int experience_ = Graphics.GetColorOfRGB(255, 203, 78);

    // Whom this menu showed last, and the amount that was chosen there: an index of RESIDENT_GROW_ITEM_NUMS.
    private static long residentGrowCache_;
    private static int dropItemCache_;

    /// <summary>
    /// Matters only when no resident was handed to the constructor, for a given resident goes
    /// before the remembered one.
    /// </summary>
    private readonly bool remembersLast_ = cacheTry;
    /// <summary>
    /// -1 means that nobody cheers. From 0 on it is the frame of the cheering pose.
    /// </summary>
    private int poseFrame_ = -1;

    public bool IsParamMax(int paramId) => IsParamMax(paramId, resident_!);

    /// <summary>
    /// An item is of use as long as one of the parameters it raises is below a levelRate of 100;
    /// those that the resident lacks don't count. Job rights depend on potential alone.
    /// </summary>
    public bool CheckGrowEnable(GrowItems_t grow) => grow.IsItem
        ? Param.GetMatchsParams(Data.itemData[grow.id].bonusType).Any(id => Param.Get(resident_!, id) is { levelRate: not 100 })
        : grow.IsJob && !IsParamMax(Param.Potential);

    /// <summary>
    /// Needs resident_, whose job decides which job rights can awaken them, so it has to run again
    /// whenever another resident is shown. The sort is stable: materials in stock come first, and
    /// within both groups items stay ahead of jobs in the order of the data.
    /// </summary>
    public void ResetGrowItemScrollList()
    {
        JobData job = resident_!.human.job;
        IEnumerable<GrowItems_t> items = from item in Data.itemData
                                         where item is { isFound: true, category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET }
                                         select new GrowItems_t(GROW_TYPE_ITEM, item.id);
        IEnumerable<GrowItems_t> jobs = from other in Data.jobData
                                        where other is { isFound: true, isKing: false } && other.CanAwaken(job)
                                        select new GrowItems_t(GROW_TYPE_JOB, other.id);
        materials_ = [.. items.Concat(jobs).OrderByDescending(material => GetStock(material) > 0)];
    }

    protected override void OnInit()
    {
        // Fills shownResidents_, which the lines below search, so it has to come first.
        ResidentGrowRefreshResidentList(true);
        if (resident_ == null && remembersLast_)
        {
            // Somebody who is no longer on the list isn't found. Then the amount isn't restored
            // either, and the first resident shown is taken, which needs a list that isn't empty.
            resident_ = shownResidents_.Find(e => e.id == residentGrowCache_);
            if (resident_ != null) AmountStep = dropItemCache_;
        }
        resident_ ??= shownResidents_[0];
        // IndexOf gives -1 for a resident who isn't among those shown, and the page then starts at
        // 0.
        page_ = Math.Max(shownResidents_.IndexOf(resident_), 0);
        ResetGrowItemScrollList();
    }

    // Training

    protected override void OnUpdate()
    {
        // Turning pages waits until feeding is over, because flights and fillings go to whoever is
        // resident_ when they arrive.
        if (!IsFeeding && LeafThrough(Canvas.KEY_USER1, Canvas.KEY_USER2)) ResetGrowItemScrollList();
        (residentGrowCache_, dropItemCache_) = (resident_!.id, AmountStep);
        UpdateMaterials();
        if (!IsFeeding && canvas_.CheckKeyPulse(Canvas.KEY_USER4)) resident_.human.flag ^= HumanComponent.FLAG_FAVORITE;
        Grow();
        // The pose plays once up to the last frame of its animation and then goes back to -1.
        if (poseFrame_ >= 0 && ++poseFrame_ > apdat_.resChara.seb[ResChara.Cheer].GetMaxFrame()) poseFrame_ = -1;
        Advance(levelUps_, LandingFrames);
        if (IsLeft()) Pop();
    }

    protected override void Grow()
    {
        // Landings come first, so the entries they queue are already there for UpdateFillings in
        // the same call.
        UpdateFlights(LandOnResident);
        UpdateFillings(Fill);
    }

    private void LandOnResident(Flight flight)
    {
        bool isJob = flight.Material.IsJob;
        int id = flight.Material.id, perPiece = isJob ? Data.jobData[id].awakeningExp : Data.itemData[id].bonusMinValue;
        // Each parameter gets the full amount, not a share: 3 pieces of 50 for an item that raises
        // two parameters queue two entries of 150.
        foreach (int paramId in isJob ? [Param.Potential] : Param.GetMatchsParams(Data.itemData[id].bonusType))
            fillings_.Enqueue(new Filling(paramId, flight.Count * perPiece, flight.Material, flight.Count, perPiece));
    }

    private void Fill(Filling filling)
    {
        // What is left after this step. The difference from the previous rest is learnt now: if
        // 100 were left and the easing gives 70, the step brings 30.
        int left = Graph.Easing(filling.Total, 0, FillFrames, filling.Frame, 80);
        if (Param.Get(resident_!, filling.ParamId) is { } param)
        {
            // The need of the present level is read before Learn, because a level-up changes
            // maxExp and Unused must be charged with the old value.
            int levelUps = levelUps_.Count, needed = param.maxExp;
            for (int exp = filling.Left - left; ExpSystem.Learn(resident_!, filling.ParamId, exp); exp = 0)
            {
                // One step can bring several levels. After the first, the loop calls Learn with 0
                // so that experience carried over can raise the next level without being added
                // twice. With 250 unused and a need of 100, 150 remain.
                filling.Unused -= needed;
                needed = param.maxExp;
                levelUps_.Add(0);
                if (IsParamMax(filling.ParamId)) left = 0;
            }
            if (levelUps_.Count > levelUps)
            {
                // Sounds once for a step, however many levels it brought.
                apdat_.PlaySe(LevelUpSe);
                poseFrame_ = 0;
                // The scene of an awakening takes the release of what is in hand.
                if (!IsOnTop) EndHold();
            }
        }
        filling.Left = left;
        // Frame is compared before it goes up, so the steps run from 0 to 10 and the eleventh call
        // is the one that ends the entry.
        if (filling.Frame++ < FillFrames) return;
        // Only whole pieces can be returned below: 130 unused at 50 a piece give 130 / 50 = 2.
        fillings_.Dequeue();
        // The job rights that are left over once the resident's potential is at its maximum come back to the player.
        if (filling.Material.IsJob && IsParamMax(Param.Potential) && filling.Unused / filling.PerPiece is > 0 and var pieces)
            Data.jobData[filling.Material.id].AddStock(pieces);
    }

    protected override bool OnTouch(TouchEvent e)
    {
        if (SwitchLocking(e)) return true;
        if (e is { type: TouchEvent.TYPE_CLICK, component.id: GameView.ID_BUTTON }
            && (e.component.value & Kind) == GameView.VALUE_GROW_SUB_MENU_BUTTON && !IsFeeding)
            ChooseGrowSubMenu(e.component.value & Number);
        // A click on the sub menu comes through here too, as only SwitchLocking ends the method
        // early.
        OnTouchMaterial(e, _ => true, Feed);
        return true;
    }

    private void ChooseGrowSubMenu(int button)
    {
        switch (button)
        {
            case ListButton: apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_NORMAL, townSwitch: true)); break;
            case EquipmentButton: apdat_.Push(CreateEquipment(resident_!, residents_)); break;
            case SkillsButton: apdat_.Push(CreateSkillSlot(resident_!, residents_)); break;
            case LockButton: apdat_.ExecEvent(EVENT_RESIDENT_GROW_LOCK_EXPLAIN); break;
            // The guard itself does the switching, and the materials are listed anew only if it
            // answers true.
            case FightersButton when SwitchFighters(): ResetGrowItemScrollList(); break;
        }
    }

    /// <summary>
    /// Nothing leaves the stock before Give, so a refusal or a "no" costs nothing. Rights count as
    /// the last when the stock is no larger than the count: with 5 in stock, feeding 5 brings the
    /// stronger warning, feeding 4 the plain question.
    /// </summary>
    private void Feed(GrowItems_t material, int count, int x, int y)
    {
        if (!CheckGrowEnable(material))
        {
            Toast.Clear();
            Toast.Add(LT("上限に達しています"), Toast.COLOR_AQUA, x, y);
            return;
        }
        // The player is asked once before rights to call people of a job are used up, and once more before the last ones are: without any, nobody
        // with that job can be called.
        if (material.IsJob && Data.jobData[material.id] is var job && job.stock <= count is var isLast && !(isLast ? isWarned_ : isAsked_))
            apdat_.Push(MakeDialog(isLast ? LT("Nobody could be called as<br><0> any more. Awaken<br><1> with it?", [job.name, resident_!.human.name])
                : LT("Awaken <0><br>with <1>?", [resident_!.human.name, $"{job.name} x {count}"]), ButtonHaiIIe, method: result =>
            {
                // The answer comes later than the question, so the stock is compared again before
                // it is charged.
                if (result != Yes || job.stock < count) return;
                (isAsked_, isWarned_) = (true, isWarned_ || isLast);
                Give(material, count, x, y);
            }));
        else Give(material, count, x, y);
    }

    /// <summary>
    /// Set by a "yes" alone, so whoever declines is asked again. Agreeing to the plain question
    /// leaves the warning about the last rights in force, while agreeing to the warning settles
    /// both.
    /// </summary>
    private bool isAsked_, isWarned_;

    private void Give(GrowItems_t material, int count, int x, int y)
    {
        // Items come out of the store of the resident's town, whereas job rights are counted in
        // the job's own data. Charging them before the throw keeps pieces in flight from being
        // spent twice.
        if (material.IsItem) apdat_.SubItem(resident_!.resident.town, Data.itemData[material.id], count);
        else Data.jobData[material.id].SubStock(count);
        Throw(material, count, x, y);
    }

    public const int EVENT_RESIDENT_GROW_LOCK_EXPLAIN = 95;
    // The small buttons at the edge of the screen.
    private const int ListButton = 0, EquipmentButton = 1, SkillsButton = 2;

    // Offered, but not used by this game.

    public bool IsResidentGrowBusy() => IsFeeding;

    public static void ResidentGrowLevelLimit(Entity resident) => ExpSystem.RaiseLimits(resident);
}
