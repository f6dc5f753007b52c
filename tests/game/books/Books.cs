using model.conquest;
using model.research;
using model.resident;
using model.survey;
using static data.MapChipData;
using static ecs.HumanComponent;
using static tests.books.Findings;
using ComponentType = ecs.ComponentType;
using HumanComponent = ecs.HumanComponent;
using MonsterComponent = ecs.MonsterComponent;

namespace tests.books;

/// <summary>
/// What a realm holds, and what must be so in it. A new rule adds a line: <see cref="Count"/> has what players own, the rest what is true of everybody and
/// everything. All of it is asked of a realm that lives while somebody plays, at any moment.
/// </summary>
internal sealed class Books(Findings findings)
{
    /// <summary>How long something may be so, in frames: while a step is taken, on the way through a town, in an hour on the way home from far out.</summary>
    private const int AtOnce = 0, Moment = 60, Way = 1200, LongWay = 2400, Hours = 6000;

    private static World World => Worlds.Instance.Main;
    private static T Get<T>() where T : BaseSystem => World.GetSystem<T>();
    private static Entity[] All(int component) => World.GetSubSet(component).entities.Where(e => e is { isDestroyed: false }).ToArray();

    // ----- What players own

    /// <summary>All that a realm holds, by kind and name. What a deed may change of it, the deed says.</summary>
    public static Dictionary<string, long> Count()
    {
        Dictionary<string, long> all = [];
        void Add(string kind, string? name, long count)
        {
            if (count != 0) all[$"{kind} {name}"] = all.GetValueOrDefault($"{kind} {name}") + count;
        }

        Add("glint", null, AppData.GetInstance().GetCoin());
        foreach (Entity town in Get<TownSystem>().townsCache)
            for (int material = Param.Grass; material <= Param.MagicStone; material++)
                Add("material", Param.PicKeys[material], town.parameter.GetValue(material));
        foreach (Research study in Get<ResearchSystem>().researches)
            if (study.state is not (Research.State.Running or Research.State.Rebirth))
                for (int i = 0; i < study.points?.Length; i++)
                    if (study.points[i] != 0) Add("material", Param.PicKeys[study.data.GetCostType(i)], study.points[i]);
        // What a party finds in a cave is lost with it. From endless stairs it comes out in any case.
        foreach (DungeonConquest stairs in Get<DungeonConquestSystem>().conquests.Where(cave => cave.isEndlessDungeon))
            foreach (int chest in stairs.gotTreasureDataIds ?? []) Add("find", Data.treasureData[chest].name, 1);
        foreach (Entity e in World.entityManager.entities.ToArray())
        {
            if (e.isDestroyed) continue;
            int count = e.hasStock ? e.stock.num : 1;
            // What stands on a shelf belongs to it: it's gone with the furniture. What guests have bought is theirs.
            if (e.hasProduct && !IsOnShelf(e) && !IsGuests(e)) Add("goods", e.product.name, count);
            if (e.hasMaterial && !e.hasMapChip) Add("material", Param.PicKeys[e.material.data.GetParamId()], count);
            if (e.hasTreasure) Add("chest", e.treasure.data.name, 1);
            if (e.hasEgg) Add("egg", null, 1);
            if (e.hasMapChip && e.hasParameter) Add("pep", null, Param.GetValue(e, Param.Stamina));
            if (e.hasMapChip && CoinSystem.IsCoinBox(e)) Add("goods", Data.itemData[e.facility.data.dataId].name, CoinSystem.GetDeposit(e));
        }
        Add("dozer", null, Get<MonsterSystem>().monstersNumInFarm + All(ComponentType.Ally).Count(e => e.hasMonster));
        foreach (Entity e in GetEverybody())
        {
            Add("person", null, 1);
            if (MarriageSystem.IsMarried(e)) Add("married", null, 1);
            if (e is { hasResident: true, resident.isLivingHouse: true }) Add("home", null, 1);
            if (e.human.staffId != -1) Add("post", null, 1);
            if (e.hasEquip) foreach (EquipData piece in e.equip.EnumerateEquip()) if (!piece.Check(EquipData.FLAG_EMPTY)) Add("gear", piece.name, 1);
            if (e.hasSkill) foreach (int id in e.skill.dataIds) if (id != -1) Add("skill", Data.skillData[id].name, 1);
        }
        Add("child", null, Get<FamilySystem>().EnumerateAllChildren().Count());
        foreach (EquipData? row in Data.equipData) if (row?.Check(EquipData.FLAG_EMPTY) == false) Add("gear", row.name, row.stock);
        foreach (SkillData? row in Data.skillData) if (row != null) Add("skill", row.name, row.stock);
        foreach (ValuableData? row in Data.valuableData) if (row != null) Add("curio", row.name, row.stock);
        foreach ((MapChipData chip, int count) in CountBuildings())
            // Each town brings hedges, and gates take their place: what there's no room for is gone.
            if (chip.Check(FLAG_PLACABLE) && !chip.facilityData.infiniteStock && chip.type != TYPE_BARRIER) Add("building", chip.name, count);
        return all;
    }

    private static bool IsOnShelf(Entity goods) =>
        goods.hasCell && goods.cell.parent is { isDestroyed: false, hasMapChip: true } shelf && MapChipData.IsShelfForStore(shelf.mapChip.data.category);

    private static bool IsGuests(Entity thing) => thing.position?.parent is { isDestroyed: false, hasVisitor: true };

    /// <summary>In stock, standing, and being built.</summary>
    private static IEnumerable<(MapChipData, int)> CountBuildings()
    {
        foreach (MapChipData? row in Data.mapChipData) if (row?.Check(FLAG_PLACABLE) == true) yield return (row, row.facilityData.stock);
        foreach (Entity plot in All(ComponentType.Land)) if (LandSystem.FindLandChip(plot.land) is { } chip) yield return (chip, 1);
        foreach (Entity e in All(ComponentType.MapChip))
            if (e.hasConstruction)
            {
                if (ConstructionSystem.IsConstructionParent(e)) yield return (e.construction.data, 1);
            }
            // What comes with a house stays as long as the house.
            else if (!(e.hasFacility && e.facility.Check(FacilityComponent.FLAG_FIXTURE))) yield return (e.mapChip.data, 1);
    }

    /// <summary>Those who live in the realm, who wait to move, who have become masters, and grown children who haven't moved in yet.</summary>
    private static IEnumerable<Entity> GetEverybody() => GetPeople().Concat(Get<RelocationSystem>().relocators).Concat(Get<InheritSystem>().masterHumans)
        .Concat(Get<FamilySystem>().EnumerateAllChildren().Where(child => child.State == Child.STATE_WAITING).Select(child => child.Entity).OfType<Entity>());

    private static Entity[] GetPeople() => [.. TownSystem.GetOwnResidents(World).entities.Where(e => !e.isDestroyed)];

    /// <summary>What becomes less only when somebody does something about it, or the realm tells of it.</summary>
    public static readonly string[] Lasting = ["gear", "skill", "curio", "person", "married", "child", "home", "dozer", "building"];

    // ----- What must be so

    /// <summary>What a second look finds again after so many frames is told.</summary>
    private void Never(string rule, Entity about, bool isSo, int patience = Moment, object? with = null)
    {
        if (isSo) findings.TellLasting(rule, about.id, patience, $"{Describe(about)} {Describe(with)}");
    }

    /// <summary>People and Dozers, things and outings.</summary>
    public void Look()
    {
        LookAtPosts();
        parties_ = [.. GetParties()];
        foreach (Entity e in GetPeople())
        {
            findings.Note(e.id, TellState(e));
            LookAtPerson(e);
            LookAtOutings(e);
            LookAtFamily(e);
        }
        LookAtDozers();
        LookAtThings();
        LookAtWorks();
        LookAtParties();
        findings.EndLook();
    }

    internal static bool IsPost(Entity building) =>
        building.mapChip.data.category is CATEGORY_TOWER or CATEGORY_MINE or CATEGORY_CART_PARK;
    internal static bool IsLab(Entity building) => building.mapChip.data is { type: not TYPE_FURNITURE, category: CATEGORY_LAB };

    private readonly HashSet<Entity> posted_ = [], bedded_ = [], housed_ = [];

    private void LookAtPosts()
    {
        posted_.Clear();
        bedded_.Clear();
        housed_.Clear();
        foreach (Entity building in All(ComponentType.Facility))
        {
            if (!building.hasMapChip) continue;
            bool isPost = IsPost(building), isBed = building.mapChip.data is { type: TYPE_FURNITURE, category: CATEGORY_BED };
            foreach (Entity? staff in building.facility.staffs ?? [])
            {
                if (staff == null) continue;
                Never("A building has somebody who is gone", building, staff.isDestroyed);
                if (staff.isDestroyed) continue;
                Never("Somebody has two posts", staff, isPost && !posted_.Add(staff), with: building);
                Never("Somebody doesn't know their post", staff, isPost && staff.human.staffId != building.id, with: building);
                Never("Somebody doesn't know their laboratory", staff, IsLab(building)
                    && staff.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1) != building.id, with: building);
                Never("Somebody has two beds", staff, isBed && !bedded_.Add(staff) && !LandSystem.IsHouseowner(staff), with: building);
                Never("Somebody has a bed in another house", staff, isBed && staff is { hasResident: true, hasOwnerPlayer: false }
                    && LandSystem.GetLandHits(World, building.cell) != staff.resident.land, with: building);
                Never("A Dozer's home is another one's", staff,
                    staff is { hasMonster: true, hasAlly: true } && MonsterSystem.GetHome(staff) != building, with: building);
            }
        }
        foreach (Entity plot in All(ComponentType.Land))
            foreach (Entity? resident in plot.land.residents)
            {
                if (resident == null) continue;
                Never("A house has somebody who is gone", plot, resident is not { isDestroyed: false, hasResident: true });
                if (resident is not { isDestroyed: false, hasResident: true }) continue;
                Never("Somebody has two homes", resident, !housed_.Add(resident));
                Never("Somebody doesn't know their house", resident, resident.resident.land != plot);
            }
    }

    private void LookAtPerson(Entity e)
    {
        HumanComponent human = e.human;
        AIComponent ai = e.ai;
        int duty = ai.priorityState;
        Never("A house doesn't know who lives there", e, e.resident.isLivingHouse && !housed_.Contains(e));
        Never("A guest has no bed", e, LandSystem.IsLodger(e) && !bedded_.Contains(e));
        Never("An owner has no bed", e, LandSystem.IsHouseowner(e) && !bedded_.Contains(e)
            && e.resident.land!.land is var home && home.furnitures.Exists(piece => !piece.isDestroyed && piece.mapChip.dataId == home.houseData.bedId));
        Never("A post doesn't know who works there", e, human.staffId != -1 && !IsAssigned(human.staffId, e));
        Never("Somebody has a duty without a post", e,
            duty is STATE_TRANSPORT or STATE_LOOKOUT or STATE_MINING && !posted_.Contains(e));
        Never("Somebody has a post and never goes there", e, posted_.Contains(e) && duty == AIComponent.NoState && ai.state != STATE_DOWN
            && !human.Check(AISystem.FlagsAway | FLAG_DISPATCH) && World.GetEntity(human.staffId) is { isDestroyed: false, hasMapChip: true } work
            && !work.facility.isRecovering, LongWay);
        Never("Somebody has a tent and doesn't sleep", e, human.Check(FLAG_TENT) && ai.state != STATE_SLEEP);
        Never("Somebody is unseen", e, e.hasInvisible && !IsInside(ai), 200);
        Never("Somebody walks about with 0 HP", e, Param.GetValue(e, Param.HP) < 1 && ai.state != STATE_DOWN, Way);
        Never("Somebody hangs on somebody who doesn't carry them", e,
            e.position.parent is { } carrier && carrier is not { isDestroyed: false, hasAI: true, ai.state: STATE_RESCUE },
            with: e.position.parent);
        Never("Somebody has more and more to do", e, ai.scripts.Count > 400);
        Never("Somebody lies about for ever", e, ai.state == STATE_DOWN, 2 * Hours);
        long lab = ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1);
        Never("Somebody's laboratory is gone", e, lab != -1 && World.GetEntity(lab) is not { isDestroyed: false });
        Never("Somebody studies without a laboratory", e, lab == -1 && Get<ResearchSystem>().SearchHumanResearch(e) is { state: Research.State.Running });
    }

    private static bool IsAssigned(long building, Entity e) =>
        World.GetEntity(building) is { isDestroyed: false, hasFacility: true } post && post.facility.IsAssigned(e);

    private static bool IsInside(AIComponent ai) => ai.state is STATE_CONQUERING or STATE_SURVEYING or STATE_DATING
        or STATE_SLEEP or STATE_DOWN or STATE_MINING or STATE_RESEARCHING
        or STATE_USE_OUTDOOR_FACILITY or STATE_USE_FURNITURE or STATE_RECOVERY;

    private void LookAtOutings(Entity e)
    {
        (HumanComponent human, AIComponent ai) = (e.human, e.ai);
        bool isInParty = FindParty(e) != null, explores = Get<DispatchSystem>().SearchDispatch(e) != null;
        bool surveys = Get<SurveySystem>().SearchSurvey(e) != null;
        Never("A party has somebody who doesn't know it", e, isInParty && !human.Check(FLAG_CONQUEST));
        Never("Somebody is in a party that doesn't know them", e, !isInParty && human.Check(FLAG_CONQUEST));
        Never("A party waits for somebody who never comes", e, isInParty && !Does(ai, STATE_CONQUERING), LongWay);
        Never("Somebody goes to a fight that isn't there", e, !isInParty && ai.priorityState == STATE_CONQUERING);
        Never("A flag stands for somebody who doesn't explore, or somebody explores without one", e, explores != human.Check(FLAG_DISPATCH));
        // Who was given a shop, a study or a post meanwhile does that first.
        Never("An explorer has forgotten it", e, explores && !human.Check(AISystem.FlagsAway) && !Does(ai, STATE_EXPLORE)
            && !Does(ai, STATE_CRAFTING) && !Does(ai, STATE_RESEARCHING) && !posted_.Contains(e), Way);
        Never("Somebody explores nowhere", e, !explores && ai.priorityState == STATE_EXPLORE, Way);
        Never("A survey and its surveyor don't know each other", e, surveys != human.Check(FLAG_SURVEY));
        Never("A surveyor never goes there", e, surveys && !Does(ai, STATE_SURVEYING), LongWay);
        Never("A date and who is on it don't know each other", e, Get<DateSystem>().IsDating(e) != human.Check(FLAG_DATE));
        Never("Somebody on a date never goes there", e, human.Check(FLAG_DATE) && !Does(ai, STATE_DATING), LongWay);
    }

    /// <summary>Who has fallen goes on later.</summary>
    private static bool Does(AIComponent ai, int state) =>
        ai.state == state || ai.state == STATE_DOWN || ai.priorityState == state || ai.nextState == state;

    private Conquest[] parties_ = [];

    private static IEnumerable<Conquest> GetParties() => Get<DungeonConquestSystem>().conquests.Where(cave => cave.state != (int)DungeonConquest.State.None)
        .Concat<Conquest>(Get<BossConquestSystem>().conquests.Where(fight => fight.state > (int)BossConquest.State.Found));

    private Conquest? FindParty(Entity e) => Array.Find(parties_, party => party.memberIds?.Contains(e.id) == true && !HasComeOut(party, e));

    /// <summary>Who has fallen in a cave is thrown out, while the others go on.</summary>
    private static bool HasComeOut(Conquest party, Entity e) => party is DungeonConquest { state: > (int)DungeonConquest.State.WaitingForMember } cave
        && !cave.memberQueue!.Any(member => member.hasHuman && member.human.entity == e);

    private void LookAtParties()
    {
        foreach (Conquest party in parties_)
        {
            Entity[] members = [.. ConquestParty.GetMembers(party)];
            if (members.Length == 0) findings.TellLasting("A party has nobody", party.id, Moment, $"state {party.state}");
            else Never("A party waits for ever", members[0], party.state <= 2 && ConquestParty.CountArrived(party) < members.Length, 2 * Hours);
        }
        foreach (Survey survey in Get<SurveySystem>().runningSurveys)
            if (survey.Surveyor.IsNullOrDestroyed())
                findings.TellLasting("A survey has nobody", survey.SurveyorEntityId, Moment, $"{survey.Location.x},{survey.Location.y}");
        foreach (SurveyData? row in Data.surveyData)
            if (row?.subState == SurveyData.SubState.Running && !Get<SurveySystem>().runningSurveys.Any(survey => survey.DataIds!.Contains(row.id)))
                findings.TellLasting("A survey is over and can't be done again", row.id, Moment, row.name);
        DispatchSystem flags = Get<DispatchSystem>();
        for (int i = 0; i < flags.dispatchsCount; i++)
            if (flags.GetDispatch(i) is { } flag && !flag.explorers.Any(e => e.IsAlive()))
                findings.TellLasting("A flag has nobody", flag.xi * 1000 + flag.yi, Moment, $"{flag.xi},{flag.yi}");
    }

    private void LookAtFamily(Entity e)
    {
        CoupleSystem couples = Get<CoupleSystem>();
        if (MarriageSystem.IsMarried(e))
        {
            Couple? family = Get<FamilySystem>().SearchFamilyOfResident(e)?.Couple;
            Entity? partner = Array.Find(GetPeople(), other => other != e && !FamilySystem.IsChild(other) && GetFamily(other) == GetFamily(e));
            Never("Somebody is married without a family", e, family == null && partner != null);
            Never("Somebody is married to their parent", e, FamilySystem.IsChild(e));
            Never("Husband and wife live in the realm and don't know each other", e, partner != null && (family?.Resident1.IsAlive() != true
                || !family.Resident2.IsAlive() || e.ai.bl.Get(BKL.MARRIAGE_PARTNER_ENTITY_ID, defaultValue: -1) != partner.id), with: partner);
        }
        foreach (Couple couple in couples.EnumerateCouplesOfResident(e))
            Never("A couple has somebody who is gone", e, !couple.Resident1.IsAlive() || !couple.Resident2.IsAlive());
        if (!LandSystem.IsHouseowner(e) || !CoupleSystem.CanCouple(e)) return;
        foreach (Entity? guest in e.resident.land!.land.residents)
            Never("Two under one roof are no couple", e, guest is { isDestroyed: false } && guest != e && CoupleSystem.CanCouple(guest)
                && guest.human.gender != e.human.gender
                && !couples.EnumerateCouplesOfResident(e).Any(couple => couple.Resident1 == guest || couple.Resident2 == guest), with: guest);
    }

    private static int GetFamily(Entity e) => e.ai.bi.Get(BKI.FAMILY_ID, defaultValue: -1);

    private void LookAtDozers()
    {
        foreach (Entity dozer in All(ComponentType.Ally))
        {
            if (!dozer.hasMonster) continue;
            Never("A Dozer has no home", dozer, MonsterSystem.GetHome(dozer) is not { } home || !home.facility.IsAssigned(dozer));
            bool isInCave = parties_.OfType<DungeonConquest>().Any(cave =>
                cave.memberQueue?.Any(member => member.hasMonster && member.monster.entity == dozer) == true);
            Never("A Dozer is unseen", dozer, dozer.hasInvisible && !isInCave && dozer.ai.state != MonsterComponent.STATE_RECOVERY, LongWay);
        }
    }

    /// <summary>Whose chests are in these groups.</summary>
    private const int Landlords = 20, Stairs = 23;

    /// <summary>Whatever lies about can be fetched, and whoever carries something knows it.</summary>
    private void LookAtThings()
    {
        Entity[] minds = All(ComponentType.AI);
        int[] kinds = [ComponentType.Material, ComponentType.Treasure, ComponentType.Egg, ComponentType.Product];
        foreach (Entity thing in kinds.SelectMany(All))
        {
            // A strongbox waits for explorers, or for the player.
            if (thing.hasMapChip || thing.hasProjectile || thing.hasCell && thing.cell.parent.IsAlive() || thing.hasTreasure && thing.treasure.data.isSpecial
                || IsGuests(thing)) continue;
            Entity? carrier = thing.position.parent;
            if (carrier is { isDestroyed: false, hasAI: true }) findings.Note(thing.id, $"on {carrier.id} {TellState(carrier)}");
            Never("Something hangs on somebody who has forgotten it", thing,
                carrier != null && !(carrier is { isDestroyed: false, hasAI: true } && Knows(carrier, thing)), 200, carrier);
            Never("Something lies where nobody can fetch it", thing, carrier == null && (thing.hasInvisible || !thing.hasGatherable && !thing.hasGarbage
                && !thing.hasModifyAnimation) && !Array.Exists(minds, e => Knows(e, thing)), 200);
            // What was found may vanish when the stores are full. What was won waits.
            Never("A chest that was won will vanish", thing, thing.hasTreasure && thing.treasure.data is { group: Landlords or >= Stairs } chest
                && !chest.Check(TreasureData.FLAG_NON_LOST), AtOnce);
        }
    }

    private void LookAtWorks()
    {
        foreach (Research study in Get<ResearchSystem>().researches)
            if (study.state is Research.State.PreparingPoints or Research.State.Startable or Research.State.Running
                && (study.researcher.IsNullOrDestroyed() || study.state != Research.State.Running && study.researcher.resident.town != study.town))
                findings.TellLasting("A study waits for somebody who is gone", study.dataId, Moment,
                    $"{study.state}, {study.data.name} {Describe(study.researcher)}");
        foreach (Entity building in All(ComponentType.Facility))
        {
            if (!building.hasMapChip || building.hasConstruction) continue;
            Never("An upgrade never ends", building, building.facility is { isUpgrading: true, remainingUpgradeTimeMillis: < 1 }, 400);
            if (WarehouseSystem.IsWarehouse(building)
                && WarehouseSystem.GetWarehouseData(building) is { dataStructure: WarehouseData.DATA_STRUCTURE_LIST, materialType: var kind })
                Never("A store has miscounted", building, Param.GetValue(building, kind) != building.cell.children.Count(thing =>
                    kind == Param.Treasure ? thing.hasTreasure : kind == Param.Egg ? thing.hasEgg : thing.hasProduct), AtOnce, Param.GetValue(building, kind));
        }
    }

    private static bool Knows(Entity e, Entity thing) => e.ai.subject == thing || e.ai.subject2 == thing || e.ai.subject3 == thing || e.ai.subject4 == thing
        || e.ai.bl.Get(BKL.PRODUCT_ENTITY_ID, defaultValue: -1) == thing.id || e.ai.bl.Get(BKL.ANIMAL_ENTITY_ID, defaultValue: -1) == thing.id
        || e.ai.bl.Get(BKL.GATHERABLE_ENTITY_ID, defaultValue: -1) == thing.id;

    // ----- The map and its lists

    /// <summary>Everything that stands on the map, and what knows of it. It takes longer than the rest.</summary>
    public void LookAtMap()
    {
        MapComponent map = World.map;
        HashSet<Entity> standing = [];
        for (int y = 0; y < map.height; y++)
            for (int x = 0; x < map.width; x++)
                if (MapSystem.GetMapChip(map, x, y, building: false) is { isDestroyed: false } ground) LookAtCell(ground, x, y, standing);
                else findings.Tell("A cell has no ground", $"{x},{y}");
        foreach (Entity chip in All(ComponentType.MapChip))
        {
            if (!chip.hasCell || chip.mapChip.data.type == TYPE_HIDE) continue;
            Must("Something stands on no cell", chip, standing.Contains(chip) || chip.Check(Entity.FLAG_NOT_SERIALIZE) && !chip.hasFacility);
        }
        LookAtSites(standing);
        LookAtBlocks(standing);
        foreach (Entity building in All(ComponentType.Facility)) if (building is { hasMapChip: true, hasCell: true }) LookAtBuilding(building);
        foreach (Entity plot in All(ComponentType.Land)) LookAtPlot(plot);
        LookAtAnyTime();
        foreach (Entity town in Get<TownSystem>().townsCache) LookAtTown(town);
    }

    /// <summary>On the map nothing is on its way: whatever is wrong is told, once.</summary>
    private void Must(string rule, Entity about, bool isWell, object? with = null)
    {
        if (!isWell) findings.TellOnce(rule, about.id, $"{Describe(about)} {Describe(with)}");
    }

    private void LookAtCell(Entity ground, int x, int y, HashSet<Entity> standing)
    {
        Collect(ground);
        Must("A cell has the ground of another one", ground, ground.cell.xi == x && ground.cell.yi == y, $"{x},{y}");
        Must("A pile is the ground", ground, ground.mapChip.data.type != TYPE_MATERIAL);
        MapChipData data = ground.mapChip.data;
        if (data.category == CATEGORY_WATER) return;
        Entity[] above = [.. ground.cell.children.Where(e => e is { isDestroyed: false, hasMapChip: true, mapChip.data.type: not TYPE_HIDE })];
        Must("What stands on a cell won't be saved", ground, MapSystem.GetModifyState(World, x, y) switch
        {
            ModifyState.Serialized => !ground.Check(Entity.FLAG_NOT_SERIALIZE) && !Array.Exists(above, e => e.Check(Entity.FLAG_NOT_SERIALIZE)),
            ModifyState.NewGround => above.Length == 0 && data.category == CATEGORY_GROUND,
            _ => above.Length == 0 && ground.mapChip.dataId == Get<MapSystem>().GetDefaultMapChipData(x, y).dataId,
        }, above.FirstOrDefault());

        void Collect(Entity e)
        {
            if (!standing.Add(e)) return;
            foreach (Entity child in e.cell.children) if (child is { isDestroyed: false, hasCell: true }) Collect(child);
        }
    }

    private void LookAtSites(HashSet<Entity> standing)
    {
        foreach (Entity site in All(ComponentType.Construction))
        {
            if (!site.hasCell) continue;
            Must("A building site is nowhere", site, standing.Contains(site));
            Entity? first = MapSystem.GetMapChipBuild(World.map, site.construction.parentXi, site.construction.parentYi);
            Must("A building site has lost its first cell", site, first is { isDestroyed: false, hasConstruction: true, construction.range: not null }, first);
        }
    }

    /// <summary>Pieces of a kind that lie side by side are one block, and help together.</summary>
    private void LookAtBlocks(HashSet<Entity> standing)
    {
        Dictionary<Entity, Entity> blocks = [];
        foreach (Entity block in All(ComponentType.Block))
        {
            Must("A block belongs to a town that is gone", block, Get<TownSystem>().SearchTown(block.block.townId) != null);
            foreach (Entity piece in block.block.entities)
            {
                Must("A block has something that is gone", block, !piece.isDestroyed);
                if (piece.isDestroyed) continue;
                Must("A piece is in two blocks", piece, blocks.TryAdd(piece, block));
                Must("A block has pieces of two kinds", piece, piece.mapChip.dataId == block.block.entities[0].mapChip.dataId);
            }
        }
        foreach (Entity piece in All(ComponentType.MapChip))
            if (!piece.hasConstruction && piece.mapChip.data.Check(FLAG_AREA_MERGE) && standing.Contains(piece)
                && Get<TownSystem>().SearchTown(piece.cell.xi, piece.cell.yi) != null)
                Must("A piece is in no block", piece, blocks.ContainsKey(piece));
    }

    private void LookAtBuilding(Entity building)
    {
        FacilityComponent facility = building.facility;
        Must("A building's town is gone", building, facility.belongTown is not { isDestroyed: true });
        if (building.hasConstruction) return;
        if (building.hasMapChipRect && building.mapChip.data.type == TYPE_BUILDING && facility.parent == null)
            foreach (Vector2D<int> cell in CellUtil.GetRange(building.mapChipRect.ToRect(), Direction.DOWN))
            {
                Entity? there = MapSystem.GetMapChipBuild(World.map, cell.x, cell.y);
                Must("Something else stands on a building's cell", building, there == building || there?.facility?.parent == building, there);
            }
        // Nobody uses or attacks the ground and the door of a house.
        if (MapSystem.GetMapChipBuild(World.map, building.cell.xi, building.cell.yi) != building
            || building.mapChip.data.type is TYPE_FLOOR or TYPE_LAND_BOUNDARY or TYPE_ENTRANCE) return;
        string has = TellEffects(building);
        var kept = facility.aroundEffects_;
        facility.aroundEffects_ = null;
        Get<AroundEffectSystem>().AddAroundEffectsToFacility(building, showsEffect: false);
        string gets = TellEffects(building);
        facility.aroundEffects_ = kept;
        Must("A building hasn't what its neighbours give", building, has == gets, $"has {has}, gets {gets}");
    }

    private static string TellEffects(Entity building) => string.Join(' ', (building.facility.aroundEffects_ ?? []).SelectMany((effects, place) =>
        (effects?.ValueTable ?? []).Where(effect => effect.Value != 0).Select(effect => $"{place}/{effect.Key}={effect.Value}")).Order());

    private void LookAtPlot(Entity plot)
    {
        LandComponent land = plot.land;
        foreach (Entity piece in land.furnitures)
            Must("A house has furniture that stands elsewhere", plot,
                !piece.isDestroyed && Get<LandSystem>().SearchLand(piece.cell.xi, piece.cell.yi) == plot, piece);
        foreach (Vector2D<int> cell in CellUtil.GetRange(land.xi, land.yi, land.width, land.height, Direction.DOWN))
            if (MapSystem.GetMapChipBuild(World.map, cell.x, cell.y) is { isDestroyed: false, hasMapChip: true, hasConstruction: false } chip)
            {
                Must("A house doesn't know its furniture", chip, chip.mapChip.data.type != TYPE_FURNITURE || land.furnitures.Contains(chip), plot);
                Must("A house has a hole", chip, chip.mapChip.data is not { type: TYPE_TERRAIN, category: CATEGORY_GROUND }, plot);
            }
    }

    /// <summary>A town's lists and sums are those of its buildings.</summary>
    private void LookAtTown(Entity town)
    {
        WarehouseSystem stores = Get<WarehouseSystem>();
        foreach ((int material, EntitySet there) in stores.CreateWarehouseTable(town))
            Must("A town's list of stores is wrong", town, AreSame(there, stores.GetWarehouseTable(town)?[material].ToArray() ?? []), material);
        foreach ((int item, int count) in Get<ItemSystem>().CreateStockTable(town))
            Must("A town has miscounted its goods", town, Get<ItemSystem>().GetStockTable(town)?[item] == count, $"{count} {Data.itemData[item].name}");
        foreach ((ItemData.CoinType coin, EntitySet boxes) in Get<CoinSystem>().CreateCoinBoxTable(town))
            Must("A town's list of boxes is wrong", town, AreSame(boxes, Get<CoinSystem>().SearchCoinBoxes(town, coin)), coin);
        foreach (Entity building in All(ComponentType.Facility))
        {
            if (building is not { hasMapChip: true, hasConstruction: false, facility.parent: null } || building.facility.belongTown != town) continue;
            MapChipData data = building.mapChip.data;
            if (data.category == CATEGORY_WAREHOUSE && WarehouseSystem.GetWarehouseData(building)?.materialType is >= Param.Grass and <= Param.MagicStone)
                Must("A town's sum lacks a store", building, town.parameter.extras.Contains(building));
            // Harbours and signposts were there before a town reached them.
            if (data.type == TYPE_BUILDING && !data.Check(FLAG_OUT_TERRITORY_OK))
                Must("A town's list of buildings is wrong", building, Get<TownSystem>().GetBuildings(town.town.id)?.Count(e => e == building) == 1);
        }
        foreach (Entity store in town.parameter.extras)
            Must("A town counts what isn't its own", town, !store.isDestroyed && (!store.hasFacility || store.facility.belongTown == town), store);
        foreach (Entity chip in town.town.territoryChips) Must("A town reaches as far as something that is gone", town, !chip.isDestroyed);
    }

    private static bool AreSame(EntitySet there, IEnumerable<Entity> listed) => there.ToArray().ToHashSet().SetEquals(listed);

    // ----- At any time

    /// <summary>What is so at every moment, also while a menu is open.</summary>
    public void LookAtAnyTime()
    {
        foreach (Entity e in RealmSystem.GetResidents(World, includeFriend: true)) Must("Somebody has no town", e, e.isDestroyed || e.resident.town.IsAlive());
        foreach (BaseData?[] table in (BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.collectionData, Data.jobData,
            Data.mapChipData, Data.monsterData])
            foreach (BaseData? row in table)
                if (row is IStock goods && (goods.stock < 0 || goods.stock > goods.maxStock))
                    findings.Tell("A stock is beyond its limits", $"{row.GetType().Name} {row.id} has {goods.stock} of {goods.maxStock}");
        for (int type = 0; type < Param.Stamina; type++)
            if (AppData.GetInstance().GetPoint(type) is var points and < 0) findings.Tell("A material is below zero", $"{Param.PicKeys[type]}: {points}");
        foreach (Entity plot in All(ComponentType.Land))
            Must("More live in a house than it has room for", plot, plot.land.residents.Count <= Math.Max(plot.land.capacity, 1));
        // A clock that was ahead leaves nothing that takes longer than weeks.
        long latest = AppData.GetTimeMillis() + 40L * 24 * 3600 * 1000;
        foreach (Entity egg in All(ComponentType.Egg)) Must("An egg never hatches", egg, egg.egg.hatchTimeMillis <= latest);
        foreach (Entity building in All(ComponentType.Facility))
        {
            FacilityComponent facility = building.facility;
            Must("A building is never ready", building, Math.Max(facility.recoveryFinishTimeMillis, facility.upgradeFinishTimeMillis) <= latest);
            // The HP that a neighbour gave stay when it goes.
            foreach (Parameter held in building.hasParameter ? building.parameter.values : [])
                Must("A building has more than it has room for", building, held.value >= 0
                    && (!held.hasMaxValue || held.id == Param.HP || held.value <= Param.GetMaxValue(building, held.id)), held.name);
        }
        foreach (Entity e in All(ComponentType.Seb))
            if (!e.hasSyncAnimation && AppData.GetInstance().GetResourceManager(e.seb.res)?.seb.ElementAtOrDefault(e.seb.id) is { } picture)
                Must("Something is drawn after its last picture", e, e.seb.frame < picture.GetMaxFrame(), e.seb.frame);
        MonsterSystem farm = Get<MonsterSystem>();
        if (farm.monstersNumInFarm > farm.farmMaxCapacity) findings.Tell("A farm has too many Dozers", $"{farm.monstersNumInFarm}");
        RelocationSystem office = Get<RelocationSystem>();
        if (office.relocatorsCount > office.RelocationShopMaxCapacity) findings.Tell("Too many wait to move", $"{office.relocatorsCount}");
    }
}
