/*
 * Checks the state of a running realm against rules and hands breaches to findings. Look goes over
 * people, parties and things every few frames, LookAtMap over the ground and the lists kept about
 * it, and LookAtAnyTime over limits that hold even in a menu. Never tells of a breach at once,
 * while NeverLong allows it for some frames. Look has to fill the sets of workers, sleepers and
 * residents and the list of parties before it comes to persons, who are compared with them. Some
 * fields also carry what was seen from one look to the next.
 */
using model.conquest;
using model.research;
using model.resident;
using static data.MapChipData;
using static ecs.HumanComponent;
using static tests.books.Findings;
using ComponentType = ecs.ComponentType;
using HumanComponent = ecs.HumanComponent;
using MonsterComponent = ecs.MonsterComponent;

namespace tests.books;

/// <summary>
/// What must never be so in a realm, whatever its player does. A new rule is a line here, and is called after the fault. What players own stands in
/// <see cref="Ledger"/>.
/// </summary>
internal sealed class Books(Findings findings)
{
    /// <summary>
    /// How long something may be so, in frames, 20 a second: between two steps, on a way through a town, on one from far out, until somebody has slept, and for
    /// ever.
    /// </summary>
    private const int Moment = 60, Way = 1200, LongWay = 2400, Day = 5000, ForEver = 12000;

    /// <summary>
    /// Asked for anew at each use, so that no world of an earlier game is held on to.
    /// </summary>
    private static World World => Worlds.Instance.Main;
    private static T Get<T>() where T : BaseSystem => World.GetSystem<T>();
    /// <summary>
    /// A copy without destroyed entities. It promises the one component asked for, so callers test
    /// for others, such as a cell or a map chip, before they read them.
    /// </summary>
    internal static Entity[] All(int component) => World.GetSubSet(component).entities.Where(e => e is { isDestroyed: false }).ToArray();

    /// <summary>The chests and eggs that somebody carries, each with its place in <see cref="Ledger"/>.</summary>
    public static IEnumerable<(Entity Load, (string Kind, string? Name) Owned, Entity Holder)> GetLoads()
    {
        // Carrier and load have to agree: the person has it as fourth subject, and it hangs on the
        // person. The result is lazy, so whoever wants to compare it with a later moment has to
        // copy it first.
        foreach (Entity e in GetPeople())
            if (e.ai.subject4 is { isDestroyed: false, position: { } place } load && place.parent == e && (load.hasTreasure || load.hasEgg))
                yield return (load, load.hasEgg ? ("egg", null) : ("chest", load.treasure.data.name), e);
    }

    /// <summary>
    /// Residents of the player's own towns. Visitors aren't among them and are looked at
    /// separately.
    /// </summary>
    private static Entity[] GetPeople() => [.. TownSystem.GetOwnResidents(World).entities.Where(e => !e.isDestroyed)];

    // ----- What can be wrong

    private void Never(string rule, Entity about, bool isSo, object? with = null)
    {
        // The description is made only for a breach, but both arguments are worked out at each
        // call. A condition therefore has to guard itself against missing parts, also when all is
        // well.
        if (isSo) findings.TellOnce(rule, about.id, $"{Describe(about)} {Describe(with)}");
    }

    /// <summary>As <see cref="Never"/>, but it may be so while somebody is on their way to mend it.</summary>
    private void NeverLong(string rule, Entity about, bool isSo, int patience = Moment, object? with = null)
    {
        // The condition speaks of this look alone, and findings does the timing. Put such a rule
        // where Look reaches it, since Look closes with EndLook and LookAtMap doesn't.
        if (isSo) findings.TellLasting(rule, about.id, patience, $"{Describe(about)} {Describe(with)}");
    }

    /// <summary>People and Dozers, things and outings. To be asked every few frames.</summary>
    public void Look()
    {
        // Comes first, because the rules for persons ask the three sets that are filled here.
        LookAtPlaces();
        // Copied once for each look, so that persons, parties and Dozers are judged by the same
        // list.
        parties_ = [.. GetParties()];
        foreach (Entity e in GetPeople())
        {
            // Noted for everybody at each look, not just for a breach, so that there is a trail of
            // states when something is found.
            findings.Note(e.id, TellState(e));
            LookAtPerson(e);
            LookAtOutings(e);
            LookAtFamily(e);
        }
        // The check for patience reads human, mind and cell, so visitors without one of them are
        // left out. Residents get the same check in LookAtPerson.
        foreach (Entity e in All(ComponentType.Visitor)) if (e is { hasHuman: true, hasAI: true, hasCell: true }) LookAtPatience(e);
        LookAtParties();
        LookAtDozers();
        LookAtThings();
        LookAtWorks();
        findings.EndLook();
    }

    /// <summary>
    /// Work places whose staff is compared with staffId. Laboratories are kept apart, as a person
    /// remembers theirs under another key.
    /// </summary>
    internal static bool IsPost(Entity building) => building.mapChip.data.category is CATEGORY_TOWER or CATEGORY_MINE or CATEGORY_CART_PARK;
    /// <summary>
    /// Furniture can have the laboratory category, too, but nobody is assigned to it as to a
    /// laboratory building.
    /// </summary>
    internal static bool IsLab(Entity building) => building.mapChip.data is { type: not TYPE_FURNITURE, category: CATEGORY_LAB };

    /// <summary>Those whom a building knows as its workers, a bed as its sleepers, and a house as its residents.</summary>
    private readonly HashSet<Entity> posted_ = [], bedded_ = [], housed_ = [];

    private void LookAtPlaces()
    {
        // Built again from nothing at each look, or people would stay listed in places that they
        // have left.
        posted_.Clear();
        bedded_.Clear();
        housed_.Clear();
        foreach (Entity building in All(ComponentType.Facility))
        {
            if (!building.hasMapChip) continue;
            bool isPost = IsPost(building), isBed = building.mapChip.data is { type: TYPE_FURNITURE, category: CATEGORY_BED };
            foreach (Entity? staff in building.facility.staffs)
            {
                // An empty place in the list is null and no fault.
                if (staff == null) continue;
                NeverLong("A building has somebody who is gone", building, staff.isDestroyed);
                // The rules below read the components of the worker, so one who is gone is told of
                // above and then skipped.
                if (staff.isDestroyed) continue;
                // Add does two things: it fills the set for LookAtPerson, and returns false for a
                // second post. It stands behind isPost so that beds and shops don't get in;
                // changing the order would fill the set wrongly.
                NeverLong("Somebody has two posts", staff, isPost && !posted_.Add(staff), with: building);
                // While a mine recovers its miners may do something else, and are called back afterwards.
                NeverLong("Somebody doesn't know their post", staff, isPost && staff.human.staffId != building.id
                    && !building.facility.isRecovering, with: building);
                NeverLong("Somebody doesn't know their laboratory", staff, IsLab(building) && GetLab(staff) != building.id, with: building);
                // The owner's exemption comes last, so that owners still get into the set, which
                // is asked later whether an owner has a bed.
                NeverLong("Somebody has two beds", staff, isBed && !bedded_.Add(staff) && !LandSystem.IsHouseowner(staff), with: building);
                // Compares the house on whose land the bed stands with the resident's own.
                NeverLong("Somebody has a bed in another house", staff, isBed && staff is { hasResident: true, hasOwnerPlayer: false }
                    && LandSystem.GetLandHits(World, building.cell) != staff.resident.land, with: building);
                NeverLong("A Dozer's home is another one's", staff,
                    staff is { hasMonster: true, hasAlly: true } && MonsterSystem.GetHome(staff) != building, with: building);
            }
        }
        foreach (Entity plot in All(ComponentType.Land))
        {
            // Asked just for plots marked as waiting for an entrance, because the search for room
            // tries each cell in each direction.
            NeverLong("A house can't get a door", plot, plot.land.Check(Land.FLAG_PLACE_ENTRANCE) && !HasRoomForDoor(plot.land), Way);
            foreach (Entity? resident in plot.land.residents)
            {
                if (resident == null) continue;
                // Covers both the destroyed and those who are no longer residents. Neither has a
                // house to compare, so the loop goes on with the next.
                bool isGone = resident is not { isDestroyed: false, hasResident: true };
                NeverLong("A house has somebody who is gone", plot, isGone);
                if (isGone) continue;
                // Fills housed_ on the way, which is the other half of the rule "A house doesn't
                // know who lives there".
                NeverLong("Somebody has two homes", resident, !housed_.Add(resident));
                NeverLong("Somebody doesn't know their house", resident, resident.resident.land != plot);
            }
        }
    }

    /// <summary>
    /// One cell and one direction in which the first kind of entrance may be placed are enough.
    /// </summary>
    private static bool HasRoomForDoor(LandComponent land) => CellUtil.GetRect(land.xi, land.yi, land.width, land.height).Any(cell =>
        Direction.DIRECTIONS.Any(dir => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, dir, MapChipData.FirstDataTypeOf(TYPE_ENTRANCE)!)));

    /// <summary>Those who are up and called home, but explore no more.</summary>
    private readonly HashSet<Entity> called_ = [];

    private void LookAtPerson(Entity e)
    {
        (HumanComponent human, AIComponent ai) = (e.human, e.ai);
        long lab = GetLab(e);
        // This and the rules on beds and posts check from the person's side what LookAtPlaces has
        // checked from the building's. Both are needed, as either side can forget the other.
        NeverLong("A house doesn't know who lives there", e, e.resident.isLivingHouse && !housed_.Contains(e));
        NeverLong("A guest has no bed", e, LandSystem.IsLodger(e) && !bedded_.Contains(e));
        // An owner without a bed is fine as long as the house's own kind of bed isn't standing
        // there. With the bed in place the owner has to be its sleeper.
        NeverLong("An owner has no bed", e, LandSystem.IsHouseowner(e) && !bedded_.Contains(e)
            && e.resident.land!.land is var home && home.furnitures.Exists(piece => !piece.isDestroyed && piece.mapChip.dataId == home.houseData.bedId));
        // A staffId of -1 means no post. Otherwise the building has to exist and have this person
        // in its list; a missing building breaks the rule as well.
        NeverLong("A post doesn't know who works there", e, human.staffId != -1
            && !(World.GetEntity(human.staffId) is { isDestroyed: false, hasFacility: true } post && post.facility.IsAssigned(e)));
        NeverLong("Somebody has a duty without a post", e,
            ai.priorityState is STATE_TRANSPORT or STATE_LOOKOUT or STATE_MINING && !posted_.Contains(e), Way);
        // Tells of somebody whose post is ready but who has nothing urgent to do. Being down, away
        // or on an expedition excuses them, and so does a mine that is recovering.
        NeverLong("Somebody has a post and never goes there", e, posted_.Contains(e) && ai.priorityState == AIComponent.NoState && ai.state != STATE_DOWN
            && !human.Check(AISystem.FlagsAway | FLAG_DISPATCH)
            && World.GetEntity(human.staffId) is { isDestroyed: false, hasMapChip: true, facility.isRecovering: false }, LongWay);
        NeverLong("Somebody's laboratory is gone", e, lab != -1 && !World.GetEntity(lab).IsAlive());
        // True for a study that is running; one that is still being prepared doesn't count.
        bool isStudying = Get<ResearchSystem>().SearchHumanResearch(e) is { state: Research.State.Running };
        NeverLong("Somebody studies without a laboratory", e, lab == -1 && isStudying);
        Never("Somebody studies who has lost the skill", e, isStudying && !e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH));
        NeverLong("Somebody has a tent and doesn't sleep", e, human.Check(FLAG_TENT) && ai.state != STATE_SLEEP);
        // Being unseen is normal in the states of IsInside. Elsewhere it may last 200 frames,
        // which is 10 seconds at 20 a second.
        NeverLong("Somebody is unseen", e, e.hasInvisible && !IsInside(ai), 200);
        NeverLong("Somebody walks about with 0 HP", e, Param.GetValue(e, Param.HP) < 1 && ai.state != STATE_DOWN, Way);
        // Reaching the last step of falling is right just when the count of lives is 0.
        Never("Somebody dies who has lives left", e, ai is { state: STATE_DOWN, phase: AISystem.DownStep.EndOfLife }
            && Param.GetValue(e, Param.Life) != 0);
        NeverLong("Somebody lies about for ever", e, ai.state == STATE_DOWN, ForEver);
        // Two cases are in order: no parent at all, or a living one who is in the rescuing state.
        // Any other parent is a breach and is named.
        NeverLong("Somebody hangs on somebody who doesn't carry them", e,
            e.position.parent is not (null or { isDestroyed: false, hasAI: true, ai.state: STATE_RESCUE }), with: e.position.parent);
        // A pier lifts people, too, but only a little.
        NeverLong("Somebody walks on air", e, e.position.y > 5 && ai.state is not (STATE_LOOKOUT or STATE_DOWN) && !e.hasProjectile
            && !human.Check(FLAG_LOOKOUT | FLAG_HORSE) && GetBuilding(e)?.mapChip.data.category != CATEGORY_TOWER, Way);
        NeverLong("Somebody is called home for ever", e, human.Check(FLAG_RECALL)
            && !human.Check(FLAG_DISPATCH | AISystem.FlagsAway) && ai.state != STATE_DOWN, ForEver);
        bool isCalled = human.Check(FLAG_RECALL) && !human.Check(FLAG_DISPATCH);
        // Asks called_ before it is brought up to date below. So it takes an earlier look at which
        // the person was up and called; whoever was already asleep when the call came breaks
        // nothing.
        Never("Somebody goes to bed who is still called home", e, isCalled && ai.state == STATE_SLEEP && called_.Contains(e));
        if (!isCalled || ai.state == STATE_SLEEP) called_.Remove(e);
        else called_.Add(e);
        LookAtPatience(e);
        // Scripts are steps still to be done. A pile of more than 400 shows that they are added
        // faster than they end.
        NeverLong("Somebody has more and more to do", e, ai.scripts.Count > 400);
    }

    /// <summary>
    /// Null where no building stands on the person's cell, so callers use "?.".
    /// </summary>
    private static Entity? GetBuilding(Entity e) => MapSystem.GetMapChipBuild(World.map, e.cell.xi, e.cell.yi);

    /// <summary>Where everybody stood at the last look.</summary>
    private readonly Dictionary<long, (int, int, int, int)> places_ = [];

    /// <summary>Nobody stands still for a day, but who studies, digs, keeps watch or is out.</summary>
    private void LookAtPatience(Entity e)
    {
        // A change of cell, state or step counts as getting on. Somebody who works in one place is
        // therefore no breach as long as the step changes.
        var place = (e.cell.xi, e.cell.yi, e.ai.state, e.ai.phase);
        NeverLong("Somebody stands still for ever", e, places_.GetValueOrDefault(e.id) == place && !e.human.Check(FLAG_EXPLORE_SUSPENDED)
            && e.ai.state is not (STATE_SURVEYING or STATE_DATING or STATE_CONQUERING or STATE_RESEARCHING or STATE_LOOKOUT or STATE_MINING), Day);
        // Written after the comparison above, which needs the place of the last look.
        places_[e.id] = place;
        // Somebody in the waiting step needs a place in a queue, unless there are still scripts
        // that lead them there.
        NeverLong("Somebody stands in a line that isn't there", e, e.ai is { state: STATE_VISIT_TOWN or STATE_SHOPPING, phase: InQueue, scripts.Count: 0 }
            && !e.hasQueue);
    }

    /// <summary>The step of customers and guests in which they wait for their turn.</summary>
    private const int InQueue = 5;

    /// <summary>
    /// Gives -1 for nobody's laboratory, which LookAtPerson uses as "none".
    /// </summary>
    private static long GetLab(Entity e) => e.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1);

    /// <summary>
    /// States in which somebody may be out of sight without a fault. A new state that hides people
    /// belongs here, or they are told of as unseen.
    /// </summary>
    private static bool IsInside(AIComponent ai) => ai.state is STATE_CONQUERING or STATE_SURVEYING or STATE_DATING or STATE_SLEEP or STATE_DOWN or STATE_MINING
        or STATE_RESEARCHING or STATE_USE_OUTDOOR_FACILITY or STATE_USE_FURNITURE or STATE_RECOVERY;

    private void LookAtFamily(Entity e)
    {
        CoupleSystem couples = Get<CoupleSystem>();
        if (MarriageSystem.IsMarried(e))
        {
            Couple? family = Get<FamilySystem>().SearchFamilyOfResident(e)?.Couple;
            // The first other grown-up resident with the same family number. Null when nobody
            // fits, for example when the other half doesn't live here, and then the rules on
            // couples don't apply.
            Entity? partner = Array.Find(GetPeople(), other => other != e && !FamilySystem.IsChild(other) && GetFamily(other) == GetFamily(e));
            NeverLong("Somebody is married without a family", e, family == null && partner != null);
            NeverLong("Somebody is married into their parents' family", e, FamilySystem.IsChild(e));
            // Both halves of the family have to be alive, and the person has to remember exactly
            // this partner.
            NeverLong("Husband and wife live in the realm and don't know each other", e, partner != null && (family?.Resident1.IsAlive() != true
                || !family.Resident2.IsAlive() || e.ai.bl.Get(BKL.MARRIAGE_PARTNER_ENTITY_ID, defaultValue: -1) != partner.id), with: partner);
        }
        foreach (Couple couple in couples.EnumerateCouplesOfResident(e))
            NeverLong("A couple has somebody who is gone", e, !couple.Resident1.IsAlive() || !couple.Resident2.IsAlive());
        // What follows is about courting in one house, so it is asked once, from the side of the
        // owner.
        if (!LandSystem.IsHouseowner(e) || !CoupleSystem.CanCouple(e)) return;
        List<Entity?> house = [.. e.resident.land!.land.residents];
        // A wedding ends all courting in the house until the next start, also when the two move out.
        if (house.Exists(other => other.IsAlive() && MarriageSystem.IsMarried(other))) weddingGuests_.UnionWith(house);
        // A guest of the other gender who can court has to be in a couple with the owner, on
        // either side of it.
        foreach (Entity? guest in house.Except(weddingGuests_))
            NeverLong("An owner and their guest are no couple", e, CoupleSystem.CanCouple(guest) && guest!.human.gender != e.human.gender
                && !couples.EnumerateCouplesOfResident(e).Any(couple => couple.Resident1 == guest || couple.Resident2 == guest), with: guest);
    }

    /// <summary>
    /// People are only added, so whoever has once lived beside a married person stays exempt after
    /// moving out.
    /// </summary>
    private readonly HashSet<Entity?> weddingGuests_ = [];

    /// <summary>
    /// -1 stands for no family number.
    /// </summary>
    private static int GetFamily(Entity e) => e.ai.bi.Get(BKI.FAMILY_ID, defaultValue: -1);

    private void LookAtOutings(Entity e)
    {
        (HumanComponent human, AIComponent ai) = (e.human, e.ai);
        // Whoever was thrown out of a cave still has their id in the list, so they are taken out
        // here and may go about their day.
        bool isInParty = Array.Exists(parties_, party => party.memberIds?.Contains(e.id) == true && !HasComeOut(party, e));
        NeverLong("Somebody waits for a fight that isn't there", e, !isInParty && ai.state == STATE_CONQUERING, 400);
        NeverLong("Somebody is on a date that isn't there", e, !human.Check(FLAG_DATE) && ai.state == STATE_DATING);
        bool explores = Get<DispatchSystem>().SearchDispatch(e) != null, surveys = Get<SurveySystem>().SearchSurvey(e) != null;
        // Comparing two truths with "!=" finds both faults: a party that lists somebody without
        // the flag, and a flag without a party. The rules for explorers, surveyors and dates below
        // work the same way.
        NeverLong("A party and its member don't know each other", e, isInParty != human.Check(FLAG_CONQUEST));
        // Does also accepts what comes next or has priority, so somebody on the way isn't told of.
        // LongWay gives them 2400 frames.
        NeverLong("A member never goes to the party", e, isInParty && !Does(ai, STATE_CONQUERING), LongWay);
        NeverLong("Somebody goes to a fight that isn't there", e, !isInParty && ai.priorityState == STATE_CONQUERING);
        NeverLong("A flag and its explorer don't know each other", e, explores != human.Check(FLAG_DISPATCH));
        // Who was given a shop, a study or a post meanwhile does that first, and whoever has come home for it rests.
        NeverLong("An explorer never goes there", e, explores && !human.Check(AISystem.FlagsAway) && !posted_.Contains(e)
            && !Does(ai, STATE_EXPLORE, STATE_CRAFTING, STATE_RESEARCHING, STATE_GO_TOWN, STATE_RECOVERY), LongWay);
        // The reverse of the rule above. It has patience because somebody may still be walking
        // when their flag is taken away.
        NeverLong("Somebody explores nowhere", e, !explores && ai.priorityState == STATE_EXPLORE, Way);
        NeverLong("A survey and its surveyor don't know each other", e, surveys != human.Check(FLAG_SURVEY));
        NeverLong("A surveyor never goes there", e, surveys && !Does(ai, STATE_SURVEYING), LongWay);
        NeverLong("A date and who is on it don't know each other", e, Get<DateSystem>().IsDating(e) != human.Check(FLAG_DATE));
        NeverLong("Somebody on a date never goes there", e, human.Check(FLAG_DATE) && !Does(ai, STATE_DATING), LongWay);
    }

    /// <summary>Who has fallen goes on later.</summary>
    private static bool Does(AIComponent ai, params int[] states) =>
        ai.state == STATE_DOWN || Array.Exists(states, state => ai.state == state || ai.priorityState == state || ai.nextState == state);

    /// <summary>
    /// Holds the parties of the latest Look and is empty before the first.
    /// </summary>
    private Conquest[] parties_ = [];

    /// <summary>
    /// Caves count in any state but None, bosses only once they are beyond Found. The two have
    /// different lists of states, so a number has to be compared according to the kind of party.
    /// </summary>
    private static IEnumerable<Conquest> GetParties() => Get<DungeonConquestSystem>().conquests.Where(cave => cave.state != (int)DungeonConquest.State.None)
        .Concat<Conquest>(Get<BossConquestSystem>().conquests.Where(fight => fight.state > (int)BossConquest.State.Found));

    /// <summary>Who has fallen in a cave is thrown out, while the others go on.</summary>
    private static bool HasComeOut(Conquest party, Entity e) => party is DungeonConquest { state: > (int)DungeonConquest.State.WaitingForMember } cave
        && !cave.memberQueue!.Any(member => member.hasHuman && member.human.entity == e);

    private void LookAtParties()
    {
        foreach (Conquest party in parties_)
        {
            Entity[] members = [.. ConquestParty.GetMembers(party)];
            // A member who is past the waiting step while the party still waits has gone in alone.
            foreach (Entity e in members)
                NeverLong("A member goes in without the others", e, e.ai is { state: STATE_CONQUERING, phase: > AISystem.ConquestStep.Waiting }
                    && party.state == (party is BossConquest ? (int)BossConquest.State.WaitingForMember : (int)DungeonConquest.State.WaitingForMember));
            // A party is no entity, so its own id is used. The three cases exclude each other, and
            // the last may take members[0] because an empty party has been dealt with here.
            if (members.Length == 0) findings.TellLasting("A party has nobody", party.id, Moment, $"state {party.state}");
            // Who has fallen in a cave is out, and may leave for good while the others go on.
            else if (members.Length < party.membersNum && party is not DungeonConquest { state: > (int)DungeonConquest.State.WaitingForMember })
                findings.TellLasting("A party has somebody who is gone", party.id, Moment, $"state {party.state}");
            // While they gather, and in a cave also while they walk on.
            else NeverLong("A party never gets on", members[0], party.state <= (party is BossConquest ? (int)BossConquest.State.WaitingForMember
                : (int)DungeonConquest.State.Advancing) && ConquestParty.CountArrived(party) < members.Length, ForEver);
        }
        // A survey can be chosen again when its row is no longer marked as running. A row that is
        // marked while no running survey names it would stay blocked.
        foreach (SurveyData? row in Data.surveyData)
            if (row?.subState == SurveyData.SubState.Running && !Get<SurveySystem>().runningSurveys.Any(survey => survey.DataIds!.Contains(row.id)))
                findings.TellLasting("A survey is over and can't be done again", row.id, Moment, row.name);
        DispatchSystem flags = Get<DispatchSystem>();
        // One living explorer is enough for a flag. Flags have no id, so their cell makes one:
        // 12,7 gives 12007.
        for (int i = 0; i < flags.dispatchsCount; i++)
            if (flags.GetDispatch(i) is { } flag && !flag.explorers.Any(e => e.IsAlive()))
                findings.TellLasting("A flag has nobody", flag.xi * 1000 + flag.yi, Moment, $"{flag.xi},{flag.yi}");
    }

    private void LookAtDozers()
    {
        foreach (Entity dozer in All(ComponentType.Ally))
        {
            // An ally without the monster component has no home to look for.
            if (!dozer.hasMonster) continue;
            // Comparing with true covers both a missing home and one that doesn't list the Dozer.
            NeverLong("A Dozer has no home", dozer, MonsterSystem.GetHome(dozer)?.facility.IsAssigned(dozer) != true);
            // Members of a cave party are inside and rightly unseen, like Dozers that are
            // recovering.
            bool isInCave = parties_.OfType<DungeonConquest>().Any(cave =>
                cave.memberQueue?.Any(member => member.hasMonster && member.monster.entity == dozer) == true);
            NeverLong("A Dozer is unseen", dozer, dozer.hasInvisible && !isInCave && dozer.ai.state != MonsterComponent.STATE_RECOVERY, LongWay);
        }
    }

    /// <summary>Chests of this group and the later ones are won: from landlords, on surveys and on endless stairs.</summary>
    private const int Won = 20;

    /// <summary>Whatever lies about can be fetched, and whoever carries something knows it.</summary>
    private void LookAtThings()
    {
        // Gathered once, as it is searched for many of the things below.
        Entity[] minds = All(ComponentType.AI);
        int[] kinds = [ComponentType.Material, ComponentType.Treasure, ComponentType.Egg, ComponentType.Product];
        foreach (Entity thing in kinds.SelectMany(All))
        {
            // Towns are where a strongbox has to be openable. The rules after this one skip
            // strongboxes.
            Never("A strongbox in a town can't be opened", thing, thing is { hasTreasure: true, treasure: { isOpenable: false, data.isSpecial: true } }
                && Get<TownSystem>().SearchTown(thing.cell.xi, thing.cell.yi) != null);
            // A strongbox waits for explorers, or for the player.
            if (thing.hasMapChip || thing.hasProjectile || thing.hasCell && thing.cell.parent.IsAlive() || thing.hasTreasure && thing.treasure.data.isSpecial
                || Ledger.IsGuests(thing)) continue;
            // What somebody carried who is gone lies there.
            Entity? carrier = thing.position.parent is { isDestroyed: false } holder ? holder : null;
            // Keeps a trail of who had the thing and what they were doing, for the time when it is
            // found lying about.
            if (carrier is { hasAI: true }) findings.Note(thing.id, $"on {carrier.id} {TellState(carrier)}");
            // The thing points to its carrier, and the carrier has to point back. A carrier
            // without a mind can't, and is told of, too.
            NeverLong("Something hangs on somebody who has forgotten it", thing, carrier != null && !(carrier.hasAI && Knows(carrier, thing)), with: carrier);
            // What a miner can't carry waits in the mine for the next one, and is forgotten when the mine moves.
            NeverLong("Something lies where nobody can fetch it", thing, carrier == null && !IsMined(thing) && (thing.hasInvisible
                || !thing.hasGatherable && !thing.hasGarbage
                && !thing.hasModifyAnimation) && !Array.Exists(minds, e => Knows(e, thing)), 200);
            // What was found may vanish when the stores are full. What was won waits.
            Never("A chest that was won will vanish", thing, thing.hasTreasure && thing.treasure.data is { group: >= Won } chest
                && !chest.Check(TreasureData.FLAG_NON_LOST));
        }
    }

    /// <summary>
    /// Goes by the order of the parameters: materials from Iron on count as mined, the ones before
    /// don't.
    /// </summary>
    private static bool IsMined(Entity thing) => thing is { hasMaterial: true, hasGatherable: true } && thing.material.data.GetParamId() >= Param.Iron;

    /// <summary>
    /// A thing can be remembered as one of four subjects, or by its id under one of the keys below.
    /// </summary>
    private static bool Knows(Entity e, Entity thing) => e.ai.subject == thing || e.ai.subject2 == thing || e.ai.subject3 == thing || e.ai.subject4 == thing
        || Array.Exists(belongings_, key => e.ai.bl.Get(key, defaultValue: -1) == thing.id);

    /// <summary>
    /// A new key under which somebody keeps the id of a thing has to be added here. Otherwise the
    /// thing is told of as forgotten.
    /// </summary>
    private static readonly BKL[] belongings_ = [BKL.PRODUCT_ENTITY_ID, BKL.ANIMAL_ENTITY_ID, BKL.GATHERABLE_ENTITY_ID, BKL.TENT_ENTITY_ID, BKL.ZZZ_ENTITY_ID,
        BKL.SWEAT_ENTITY_ID];

    /// <summary>Studies, upgrades and stores.</summary>
    private void LookAtWorks()
    {
        // Before it runs, a study needs its researcher in its own town. Once it is running it is
        // enough that they exist.
        foreach (Research study in Get<ResearchSystem>().researches)
            if (study.state is Research.State.PreparingPoints or Research.State.Startable or Research.State.Running
                && (study.researcher.IsNullOrDestroyed() || study.state != Research.State.Running && study.researcher.resident.town != study.town))
                findings.TellLasting("A study waits for somebody who is gone", study.dataId, Moment,
                    $"{study.state}, {study.data.name} {Describe(study.researcher)}");
        // One of a kind carries the clock of all.
        HashSet<int> upgraded = [.. All(ComponentType.Facility).Where(e => e.hasMapChip && e.facility.Check(FacilityComponent.FLAG_UPGRADING))
            .Select(e => e.facility.dataId)];
        foreach (Entity building in All(ComponentType.Facility))
        {
            // Unfinished buildings have neither upgrades nor stores to compare.
            if (!building.hasMapChip || building.hasConstruction) continue;
            // A building that counts as upgrading needs at least one of the same kind with the
            // flag, or no clock would run for it.
            NeverLong("An upgrade goes on nowhere", building, building.facility.isUpgrading && !upgraded.Contains(building.facility.dataId));
            // The time has run out, yet the upgrade goes on. 400 frames are left for the end to be
            // noticed.
            NeverLong("An upgrade never ends", building, building.facility is { isUpgrading: true, remainingUpgradeTimeMillis: < 1 }, 400);
            // Stores of this structure keep their goods as children of their cell. The number in
            // the parameter is kept apart from them, so the two are counted against each other: 5
            // chests have to give 5.
            if (WarehouseSystem.IsWarehouse(building)
                && WarehouseSystem.GetWarehouseData(building) is { dataStructure: WarehouseData.DATA_STRUCTURE_LIST, materialType: var kind })
                Never("A store has miscounted", building, Param.GetValue(building, kind) != building.cell.children.Count(thing =>
                    kind == Param.Treasure ? thing.hasTreasure : kind == Param.Egg ? thing.hasEgg : thing.hasProduct), Param.GetValue(building, kind));
        }
    }

    // ----- The map and its lists

    /// <summary>Everything that stands on the map, and what knows of it. It takes longer than the rest.</summary>
    public void LookAtMap()
    {
        MapComponent map = World.map;
        // Filled cell by cell in the loop below. The checks on chips, sites and blocks need it
        // complete, so they come afterwards.
        HashSet<Entity> standing = [];
        for (int y = 0; y < map.height; y++)
            for (int x = 0; x < map.width; x++)
                if (MapSystem.GetMapChip(map, x, y, building: false) is { isDestroyed: false } ground) LookAtCell(ground, x, y, standing);
                else findings.Tell("A cell has no ground", $"{x},{y}");
        // The opposite way: each chip that claims a cell has to be reached from the ground. Hidden
        // chips are exempt, and so are those that are not saved, unless they have a facility.
        foreach (Entity chip in All(ComponentType.MapChip))
            Never("Something stands on no cell", chip, chip.hasCell && chip.mapChip.data.type != TYPE_HIDE && !standing.Contains(chip)
                && (chip.hasFacility || !chip.Check(Entity.FLAG_NOT_SERIALIZE)));
        LookAtSites(standing);
        LookAtBlocks(standing);
        LookAtSigns();
        foreach (Entity building in All(ComponentType.Facility)) if (building is { hasMapChip: true, hasCell: true }) LookAtBuilding(building);
        foreach (Entity plot in All(ComponentType.Land)) LookAtPlot(plot);
        foreach (Entity town in Get<TownSystem>().townsCache) LookAtTown(town);
        LookAtAnyTime();
    }

    /// <param name="standing">Gets all that stands on the cell.</param>
    private void LookAtCell(Entity ground, int x, int y, HashSet<Entity> standing)
    {
        // Done before water is left out below, so that what stands on water counts as standing,
        // too.
        Collect(ground);
        // The ground found at x,y has to name the same cell itself.
        Never("A cell has the ground of another one", ground, (ground.cell.xi, ground.cell.yi) != (x, y), $"{x},{y}");
        MapChipData data = ground.mapChip.data;
        Never("A pile is the ground", ground, data.type == TYPE_MATERIAL);
        if (data.category == CATEGORY_WATER) return;
        Entity[] above = [.. ground.cell.children.Where(e => e is { isDestroyed: false, hasMapChip: true, mapChip.data.type: not TYPE_HIDE })];
        // What a save keeps depends on the state of the cell. A serialized cell may hold nothing
        // marked as not saved. For new ground only the ground is kept, so nothing may stand on it.
        // Any other cell has to be empty and have its default ground.
        Never("What stands on a cell won't be saved", ground, MapSystem.GetModifyState(World, x, y) switch
        {
            ModifyState.Serialized => ground.Check(Entity.FLAG_NOT_SERIALIZE) || Array.Exists(above, e => e.Check(Entity.FLAG_NOT_SERIALIZE)),
            ModifyState.NewGround => above.Length > 0 || data.category != CATEGORY_GROUND,
            _ => above.Length > 0 || ground.mapChip.dataId != Get<MapSystem>().GetDefaultMapChipData(x, y).dataId,
        }, above.FirstOrDefault());

        void Collect(Entity e)
        {
            // What was met before ends the descent, so nothing is walked through twice, even if
            // cells should lead back to each other.
            if (!standing.Add(e)) return;
            foreach (Entity child in e.cell.children) if (child is { isDestroyed: false, hasCell: true }) Collect(child);
        }
    }

    private void LookAtSites(HashSet<Entity> standing)
    {
        foreach (Entity site in All(ComponentType.Construction))
        {
            if (!site.hasCell) continue;
            Never("A building site is nowhere", site, !standing.Contains(site));
            // Each site names the first cell of its building. The construction there holds the
            // range of the whole and has to last as long as the other cells.
            Entity? first = MapSystem.GetMapChipBuild(World.map, site.construction.parentXi, site.construction.parentYi);
            Never("A building site has lost its first cell", site,
                first is not { isDestroyed: false, hasConstruction: true, construction.range: not null }, first);
        }
    }

    /// <summary>Stars, tents and the like end by themselves, or with whoever they belong to.</summary>
    private void LookAtSigns()
    {
        Entity[] minds = All(ComponentType.AI);
        foreach (Entity sign in World.GetSubSet(ComponentType.Seb))
        {
            // Leaves effects and marks. Garbage, gauges and fukidashi are passed over, and so is
            // whatever is neither effect nor mark.
            if (sign is not { isDestroyed: false, hasGarbage: false, hasGauge: false, hasFukidashi: false }
                || !sign.hasEffect && sign is not BaseEntity { IsMark: true }) continue;
            // Written down while the owner still exists, since a sign left behind can no longer
            // tell whose it was.
            if (sign.position.parent.IsAlive()) findings.Note(sign.id, Describe(sign.position.parent));
            // A sign is in order with a living parent in its cell, or when some mind knows it or
            // has it among the children of its own cell.
            Never("A sign is left behind", sign, sign.cell?.parent.IsAlive() != true
                && !Array.Exists(minds, e => Knows(e, sign) || e.cell?.children.Contains(sign) == true));
        }
    }

    /// <summary>Pieces of a kind that lie side by side are one block, and help together.</summary>
    private void LookAtBlocks(HashSet<Entity> standing)
    {
        TownSystem towns = Get<TownSystem>();
        // Collects the pieces of all blocks. A second Add of the same piece shows that two blocks
        // share it, and the loop at the end finds the pieces that no block has.
        HashSet<Entity> pieces = [];
        foreach (Entity block in All(ComponentType.Block))
        {
            Never("A block belongs to a town that is gone", block, towns.SearchTown(block.block.townId) == null);
            foreach (Entity piece in block.block.entities)
            {
                Never("A block has something that is gone", block, piece.isDestroyed);
                if (piece.isDestroyed) continue;
                Never("A piece is in two blocks", piece, !pieces.Add(piece));
                // The first piece sets the kind of the whole block.
                Never("A block has pieces of two kinds", piece, piece.mapChip.dataId != block.block.entities[0].mapChip?.dataId);
            }
        }
        // Only finished pieces that merge, stand on the map and lie in a town need a block.
        foreach (Entity piece in All(ComponentType.MapChip))
            Never("A piece is in no block", piece, !piece.hasConstruction && piece.mapChip.data.Check(FLAG_AREA_MERGE) && standing.Contains(piece)
                && towns.SearchTown(piece.cell.xi, piece.cell.yi) != null && !pieces.Contains(piece));
    }

    private void LookAtBuilding(Entity building)
    {
        FacilityComponent facility = building.facility;
        // No town at all is allowed, a destroyed one isn't.
        Never("A building's town is gone", building, facility.belongTown is { isDestroyed: true });
        // A building site has no neighbours' effects and no finished cells yet, so just the rule
        // on its town applies.
        if (building.hasConstruction) return;
        Never("A Fishing Spot stands on dry land", building, building.mapChip.data.category == CATEGORY_FISHING_SPOT
            && MapSystem.GetMapChip(World.map, building.cell.xi, building.cell.yi, building: false)?.mapChip.data.category != CATEGORY_WATER);
        if (building.hasMapChipRect && building.mapChip.data.type == TYPE_BUILDING && facility.parent == null)
            foreach (Vector2D<int> cell in CellUtil.GetRange(building.mapChipRect.ToRect(), Direction.DOWN))
            {
                Entity? there = MapSystem.GetMapChipBuild(World.map, cell.x, cell.y);
                // A cell may show the building itself or a part that has it as parent. Anything
                // else, also nothing at all, is a breach.
                Never("Something else stands on a building's cell", building, there != building && there?.facility?.parent != building, there);
            }
        // Nobody uses or attacks the ground and the door of a house.
        if (MapSystem.GetMapChipBuild(World.map, building.cell.xi, building.cell.yi) != building
            || building.mapChip.data.type is TYPE_FLOOR or TYPE_LAND_BOUNDARY or TYPE_ENTRANCE) return;
        // What the building has stored, written as sorted words of kind, type and value. Zeros are
        // left out on both sides, since a neighbour that has gone may leave a 0 behind.
        string has = string.Join(' ', (building.facility.aroundEffects_ ?? []).SelectMany((effects, kind) =>
            (effects?.ValueTable ?? []).Where(effect => effect.Value != 0).Select(effect => $"{kind}/{effect.Key}={effect.Value}")).Order());
        // The same, worked out afresh from the neighbours. Gifts of one kind are added up, so 2
        // and 3 of kind 1 and type 4 give "1/4=5".
        string gets = string.Join(' ', GetGifts(building).GroupBy(gift => $"{gift.Category}/{gift.Type}", gift => gift.Value)
            .Where(kind => kind.Sum() != 0).Select(kind => $"{kind.Key}={kind.Sum()}").Order());
        Never("A building hasn't what its neighbours give", building, has != gets, $"has {has}, gets {gets}");
    }

    /// <summary>
    /// Nothing for a building that takes no effects. Otherwise each neighbour in range that may
    /// give does so at its present level, and what this building can't take is dropped.
    /// </summary>
    private static IEnumerable<FacilityData.AroundEffect> GetGifts(Entity building) => building.facility.data.Check(FacilityData.FLAG_NO_AROUND_EFFECT) ? []
        : Get<AroundEffectSystem>().EnumerateFacilitiesInEffectRange(building).Where(AroundEffectSystem.CanAffectSurroundingsAroundEffect)
            .SelectMany(giver => giver.facility.data.EnumerateAroundEffects(giver.facility.limitLevel))
            .Where(gift => AroundEffectSystem.CanBeAffectedBySurroundings(building, gift));

    private void LookAtPlot(Entity plot)
    {
        LandComponent land = plot.land;
        // From the list to the map; the loop below goes from the map to the list. Together they
        // find furniture missing on either side.
        foreach (Entity piece in land.furnitures)
            Never("A house has furniture that stands elsewhere", plot,
                piece.isDestroyed || Get<LandSystem>().SearchLand(piece.cell.xi, piece.cell.yi) != plot, piece);
        // Goes by what stands on the cells. Pieces that are still being built aren't expected in
        // the list.
        foreach (Vector2D<int> cell in CellUtil.GetRange(land.xi, land.yi, land.width, land.height, Direction.DOWN))
            if (MapSystem.GetMapChipBuild(World.map, cell.x, cell.y) is { isDestroyed: false, hasMapChip: true, hasConstruction: false } chip)
            {
                Never("A house doesn't know its furniture", chip, chip.mapChip.data.type == TYPE_FURNITURE && !land.furnitures.Contains(chip), plot);
                // Bare ground among the chips that stand in a house means that its floor is
                // missing there.
                Never("A house has a hole", chip, chip.mapChip.data is { type: TYPE_TERRAIN, category: CATEGORY_GROUND }, plot);
            }
    }

    /// <summary>A town's lists and sums are those of its buildings.</summary>
    private void LookAtTown(Entity town)
    {
        WarehouseSystem stores = Get<WarehouseSystem>();
        // Create works the table out from the world, Get gives the one that is kept. A missing
        // kept table counts as empty here, so it is a breach only if there are stores.
        foreach ((int material, EntitySet there) in stores.CreateWarehouseTable(town))
            Never("A town's list of stores is wrong", town, !AreSame(there, stores.GetWarehouseTable(town)?[material].ToArray() ?? []), material);
        // Here a missing table differs from each count, even from 0.
        foreach ((int item, int count) in Get<ItemSystem>().CreateStockTable(town))
            Never("A town has miscounted its goods", town, Get<ItemSystem>().GetStockTable(town)?[item] != count, $"{count} {Data.itemData[item].name}");
        foreach ((ItemData.CoinType coin, EntitySet boxes) in Get<CoinSystem>().CreateCoinBoxTable(town))
            Never("A town's list of boxes is wrong", town, !AreSame(boxes, Get<CoinSystem>().SearchCoinBoxes(town, coin)), coin);
        foreach (Entity building in All(ComponentType.Facility))
        {
            // Parts of a larger building are left to the whole, and sites and other towns'
            // buildings are skipped.
            if (building is not { hasMapChip: true, hasConstruction: false, facility.parent: null } || building.facility.belongTown != town) continue;
            MapChipData data = building.mapChip.data;
            // Stores for materials from Grass to MagicStone have to be among the extras that the
            // town adds up. Stores for other things are not asked about.
            Never("A town's sum lacks a store", building, data.category == CATEGORY_WAREHOUSE && !town.parameter.extras.Contains(building)
                && WarehouseSystem.GetWarehouseData(building)?.materialType is >= Param.Grass and <= Param.MagicStone);
            // Exactly once: 0 means forgotten, and 2 would count it double.
            Never("A town's list of buildings is wrong", building, data.type == TYPE_BUILDING
                && Get<TownSystem>().GetBuildings(town.town.id)?.Count(e => e == building) != 1);
        }
        // The reverse of the loop above: nothing in the lists may be gone or belong to another
        // town. Extras without a facility only have to exist.
        foreach (Entity building in town.parameter.extras.Concat(Get<TownSystem>().GetBuildings(town.town.id)?.Where(e => !e.isDestroyed) ?? []))
            Never("A town counts what isn't its own", town, building.isDestroyed || building.hasFacility && building.facility.belongTown != town, building);
        foreach (Entity chip in town.town.territoryChips) Never("A town reaches as far as something that is gone", town, chip.isDestroyed);
    }

    /// <summary>
    /// Compared as sets, so neither order nor doubles matter.
    /// </summary>
    private static bool AreSame(EntitySet there, IEnumerable<Entity> listed) => there.ToArray().ToHashSet().SetEquals(listed);

    // ----- At any time

    /// <summary>What can't be so even while a menu is open.</summary>
    public void LookAtAnyTime()
    {
        foreach (Entity e in RealmSystem.GetResidents(World, includeFriend: true))
            Never("Somebody has no town", e, !e.isDestroyed && !e.resident.town.IsAlive());
        // Tables have gaps, and not each row has a stock. The pattern in the loop passes over
        // both.
        foreach (BaseData?[] table in (BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.collectionData, Data.jobData,
            Data.mapChipData, Data.monsterData])
            foreach (BaseData? row in table)
                if (row is IStock goods && (goods.stock < 0 || goods.stock > goods.maxStock))
                    findings.Tell("A stock is beyond its limits", $"{row.GetType().Name} {row.id} has {goods.stock} of {goods.maxStock}");
        // Counts everything that is owned and looks for sums below 0, which a single stock
        // wouldn't show.
        foreach (((string Kind, string? Name) owned, long count) in new Ledger(isExact: true))
            if (count < 0) findings.Tell("Somebody owns less than nothing", $"{owned.Kind} {owned.Name}: {count}");
        // A capacity of 0 still allows one resident, as at least 1 is taken.
        foreach (Entity plot in All(ComponentType.Land))
            Never("More live in a house than it has room for", plot, plot.land.residents.Count > Math.Max(plot.land.capacity, 1));
        // Nothing takes longer than weeks, even if the clock was ahead for a while.
        long latest = AppData.GetTimeMillis() + 40L * 24 * 3600 * 1000;
        foreach (Entity egg in All(ComponentType.Egg)) Never("An egg never hatches", egg, egg.egg.hatchTimeMillis > latest);
        foreach (Entity building in All(ComponentType.Facility))
        {
            FacilityComponent facility = building.facility;
            // The later of the two finishing times is enough, since the earlier can't be beyond
            // the limit if this one isn't.
            Never("A building is never ready", building, Math.Max(facility.recoveryFinishTimeMillis, facility.upgradeFinishTimeMillis) > latest);
            // The HP that a neighbour gave stay when it goes.
            foreach (Parameter held in building.hasParameter ? building.parameter.values : [])
                Never("A building has more than it has room for", building, held.value < 0
                    || held.hasMaxValue && held.id != Param.HP && held.value > Param.GetMaxValue(building, held.id), held.name);
        }
        // Frames count from 0, so a picture with 10 of them ends at 9, and 10 is a breach.
        // Whatever has no picture loaded, or follows another's animation, is skipped.
        foreach (Entity e in World.GetSubSet(ComponentType.Seb))
            if (!e.isDestroyed && !e.hasSyncAnimation && AppData.GetInstance().GetResourceManager(e.seb.res)?.seb.ElementAtOrDefault(e.seb.id) is { } picture)
                Never("Something is drawn after its last picture", e, e.seb.frame >= picture.GetMaxFrame(), e.seb.frame);
        MonsterSystem farm = Get<MonsterSystem>();
        // A full farm is in order, and so is a full office below; just one more than the maximum
        // is told.
        if (farm.monstersNumInFarm > farm.farmMaxCapacity) findings.Tell("A farm has too many Dozers", $"{farm.monstersNumInFarm}");
        RelocationSystem office = Get<RelocationSystem>();
        if (office.relocatorsCount > office.RelocationShopMaxCapacity) findings.Tell("Too many wait to move", $"{office.relocatorsCount}");
    }
}
