using resource;

namespace ecs;

// Advice about people: whom to call, where to send them, and what they can learn.
internal sealed partial class GuideAdvice
{
    private const int LeastFood = 5;
    /// <summary>From this level on somebody has something to teach.</summary>
    private const int VeteransLevel = 30;
    /// <summary>A town with no more people than this is too weak if all of them have fallen within so many frames.</summary>
    private const int SmallTown = 3, FallsTime = 6000;

    /// <summary>The residents who were wounded lately, each with the frame in which it happened.</summary>
    private readonly Queue<(Entity Who, int Time)> falls_ = [];

    private static SubForm OpenExplorers() => SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true);

    /// <summary>Whoever has sent everybody out waits in vain for what is built and reaped at home.</summary>
    private Advice? FindNobodyHome()
    {
        EntitySet people = People;
        // She doesn't mind a single person who is away: the very first explorer may be the only resident.
        if (people.Count(IsAway) <= 1 || !people.All(e => e.human.job.isKing || IsAway(e))) return null;
        bool isBuilding = people.All(IsAway) && !world_.GetSubSet(ComponentType.Construction).Span.IsEmpty;
        if (!isBuilding && !Array.Exists(Towns, town => apdat_.GetPoint(Param.Food, town) < LeastFood)) return null;
        return new(Language.LT(isBuilding ? "Everybody is out, and<br>nobody builds. Call<br>somebody home."
            : "Your people are out, and the<br>larder is empty. Call<br>somebody home."), Opens: OpenExplorers);
    }

    /// <summary>Only its own people build in a town.</summary>
    internal Advice? FindTownWithoutBuilders()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity site in world_.GetSubSet(ComponentType.Construction))
            if (ConstructionSystem.IsConstructionParent(site) && site.construction.workerId == -1
                && towns.SearchTown(site.cell.xi, site.cell.yi) is { isDestroyed: false } town && IsEmptied(town))
                return new(Language.LT("<0> waits for builders:<br>all are out. Call<br>somebody home.", town.town.shownName), Opens: () =>
                {
                    towns.SetCurrentTown(town);
                    return OpenExplorers();
                });
        return null;

        // Whether everybody is away except perhaps the ruler, who would have to build alone. If only one person is away, that's no reason to worry yet.
        bool IsEmptied(Entity town) => TownSystem.GetResidents(world_, town, inFrined: false) is var people
            && people.Any(IsExploring) && people.Count(IsAway) > 1 && people.All(e => e.human.job.isKing || IsAway(e));
    }

    private void OnWound(Entity e)
    {
        if (e is { hasHuman: true, hasResident: true }) falls_.Enqueue((e, frames_));
        while (falls_.TryPeek(out var first) && first.Time < frames_ - FallsTime) falls_.Dequeue();
    }

    /// <summary>Advice for a town whose people do nothing but fall and carry each other home, as happens in a young town beside strong Dozers.</summary>
    internal Advice? FindWeakTown()
    {
        if (HasOneTown || Array.Find(Towns, IsWeak) is not { } town) return null;
        string name = town.town.shownName;
        if (TownSystem.IsResidentsFull(world_, town))
            return new(Language.LT("In <0> all only fall and<br>carry each other home. Food<br>and better gear help.", name), Opens: () =>
            {
                world_.GetSystem<TownSystem>().SetCurrentTown(town);
                return SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true);
            });
        // Newcomers can't fight yet, so the guide first proposes that two residents of other towns move to the weak town.
        return world_.GetSystem<RelocationSystem>().relocatorsCount == 0 && FindBuilding(MapChipData.CATEGORY_RELOCATION_SHOP) is { } office
            ? At(office, "In <0> all only fall and<br>carry each other home. Send two<br>fighters there: touch the <1>.",
                name + "\t" + office.mapChip.data.name)
            : new(Language.LT("In <0> all only fall and<br>carry each other home. Call two<br>fighters: touch the sign there.", name),
                Place: GetHallCell(town), Sign: ButtonIds.AddResident << 16);

        bool IsWeak(Entity town)
        {
            Entity[] people = [.. TownSystem.GetResidents(world_, town, inFrined: false)];
            if (people.Length > SmallTown) return false;
            Entity[] fallen = [.. falls_.Where(fall => fall.Time >= frames_ - FallsTime && people.Contains(fall.Who)).Select(fall => fall.Who)];
            // A single fall doesn't make a town weak, even if it's that of its only resident.
            return fallen.Length > 1 && people.All(fallen.Contains);
        }
    }

    private static bool IsAway(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_SURVEY);

    private static bool IsExploring(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH);

    /// <summary>Advice for when a town has room, but nobody is left whom the player could call.</summary>
    internal Advice? FindJob()
    {
        if (TownSystem.IsAnybodyWaiting(world_) || FindRoomyTown() == null) return null;
        if (JobData.FindOffer(world_) is { } offer && FindBuilding(MapChipData.CATEGORY_JOB) is { } shop)
            return apdat_.CheckCoin(offer.GetCoinPrice())
                ? At(shop, "There's room, but nobody to<br>call. The <0> sells<br>new jobs.", shop.mapChip.data.name) : null;
        return apdat_.CheckStartFlag(AppData.StartFlag.GachaStart) && (apdat_.GetGachaTicketsNum((int)game.gacha.GachaType.Job) > 0
            || apdat_.CheckCoin(GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1)))
            ? new(Language.LT("There's room, but nobody to<br>call. The draws have jobs."), Opens: SubForm.CreateGachaTypeSelect) : null;
    }

    private Advice? FindJobToBuy() => TownSystem.CanRecruit ? null : FindJob();

    /// <summary>Suggests a survey, until there was one.</summary>
    private Advice? FindSurvey() => FindFirstSurveyor() is { } surveyor
        ? new(Language.LT("<0> can survey the land.<br>Send them out like an explorer<br>and touch the tent.", surveyor.human.name),
            Opens: OpenExplorers) : null;

    /// <summary>Somebody who could make the first survey. It costs a silver coin of their town.</summary>
    private Entity? FindFirstSurveyor()
    {
        if (Array.Exists(Data.surveyData, row => row is { cooldownFinishTimeMillis: > 0 })) return null;
        foreach (LandComponent plot in world_.GetSubSet(ComponentType.Land).Components<LandComponent>())
            if (plot is { isHouseSetupFinished: true, owner: { isDestroyed: false } owner } && SurveySystem.IsLivingInAvailableSurveyRoom(owner)
                && DispatchSystem.CanDispatch(owner) && apdat_.CheckCoinDeposit(owner.resident.town, ItemData.SilverCoinItem!, 1)) return owner;
        return null;
    }

    private Advice? FindAwakening() => FindWhoCanAwaken() is { } expert
        ? new(Language.LT("<0> has reached a limit.<br>Give them a trade instead of<br>food, and they awaken.", expert.human.name),
            Opens: () => FindWhoCanAwaken() is { } e ? SubForm.CreateResidentGrow(e, [e], cacheTry: false) : null) : null;

    /// <summary>Somebody who has reached a limit of their trade, while the player has a trade in stock that would lift it. It may be the same trade.</summary>
    private Entity? FindWhoCanAwaken() => People.FirstOrDefault(e => ExpSystem.IsHeldBack(e)
        && Array.Exists(Data.jobData, job => job is { isFound: true, isKing: false, stock: > 0 } && job.CanAwaken(e.human.job)));

    private Advice? FindFirstMaster()
    {
        EntitySet people = People;
        return FindBuilding(MapChipData.CATEGORY_INHERIT) is { } hall && world_.GetSystem<InheritSystem>().masterHumans.Count == 0
            && people.All(e => Param.GetValue(e, Param.InhertNum) == 0)
            && people.Any(e => !e.human.job.isKing && e.parameter[Param.HP].level >= VeteransLevel)
            ? At(hall, "A veteran can leave three<br>lessons for beginners. Touch<br>the <0>.", hall.mapChip.data.name) : null;
    }

    /// <summary>Finds a study for which all is paid, so that it only has to be begun.</summary>
    internal Advice? FindPaidStudy() => world_.GetSystem<ResearchSystem>().researches.FirstOrDefault(study =>
        study is { state: model.research.Research.State.Startable, researcher: { isDestroyed: false } thinker } && !IsAway(thinker)) is { } paid
        ? new(Language.LT("<0> is paid.<br>Let it begin.", paid.data.nameText), Study: paid.data) : null;

    /// <summary>Proposes a study that nobody has done yet, when somebody has time for it.</summary>
    private Advice? FindStudy()
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        if (studies.GetResearchers(inRunning: false).FirstOrDefault(IsIdle) is not { } thinker) return null;
        Entity? town = thinker.resident.town;
        if (studies.researches.Where(study => study is { researchCount: 0, state: model.research.Research.State.None, data.isFound: true })
            .OrderBy(study => ResearchSystem.FindLacks(study, town).Any()).FirstOrDefault() is not { } next) return null;
        // When the player can't pay any study, it's more use to hear what to gather for one.
        return new(ResearchSystem.FindLacks(next, town).ToArray() is { Length: > 0 } lacks
            ? next.data.name + ":<br>" + Language.LT("<0>が不足しています", ListMaterials(lacks))
            : Language.LT("<0> has time to think.<br>Nobody has studied<br><1> yet.", thinker.human.name + "\t" + next.data.nameText), Study: next.data);
    }

    private bool IsIdle(Entity thinker) =>
        !thinker.human.Check(HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DATE)
        && !(HasNewChests && CanOpenChests(thinker));
}
