using static tests.residents.Life;

namespace tests.residents;

/// <summary>What people make and open in their houses and at the benches of the town.</summary>
public class HomeworkTests
{
    private static World World => Realm.World;

    [Fact]
    public void A_painter_brings_pictures_to_the_collection()
    {
        using var realm = new Realm(1);
        Entity painter = realm.People[0];
        realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        foreach (int id in (int[])[Param.Gathering, Param.Intelligence]) painter.parameter[id].Set(999, 999, force: true);
        Realm.State.AddPoint(Data.houseData.First(row => row?.name == "Art House").materialType, 50, realm.Town);
        SetHour(9);
        world.LandTests.BuildHouse(realm, painter, "Art House");
        int before = Count();
        // Works of art are carried to the Finders' Hall.
        Await(realm, 9, () =>
        {
            // Many come to nothing. It needn't take days.
            painter.ai.bi[BKI.CRAFT_ELAPSED_TIME_FRAME] = 1_000_000;
            painter.ai.bi[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = 0;
            // Once a picture has been taken to the hall, the painter begins the next one.
            return Count() > before + 1;
        });

        static int Count() => Data.collectionData.Where(row => row?.category == CollectionData.CATEGORY_ART).Sum(row => row.stock);
    }

    /// <summary>From the meadow into the hall, and from there onto the bench.</summary>
    [Fact]
    public void Who_knows_how_opens_the_chests_that_others_have_found()
    {
        using var realm = new Realm(2);
        Entity thinker = realm.People[0];
        Entity desk = realm.Build(Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING }
            && row.facilityData?.Check(FacilityData.FLAG_TREASURE_ANALYZABLE) == true));
        CellComponent hall = realm.Town.town.townhall.cell;
        World.CreateTreasure((hall.xi + 6) * World.map.stepX, 0, (hall.yi + 6) * World.map.stepZ, 1);
        // People bring the chests that lie about into a store.
        Await(realm, 12, () => CountStored() > 0);
        Teach(thinker, SkillData.TYPE_TREASURE_ANALYSIS);
        thinker.parameter[Param.Intelligence].Set(999, 999, force: true);
        const int analysing = 4;
        (bool isAtDesk, int stored, int taken) = (false, 0, 0);
        // Who has learnt how takes chests to the desk and opens them.
        Await(realm, 12, () =>
        {
            isAtDesk |= desk.facility.IsAssigned(thinker) && thinker.ai is { phase: analysing, subject3: { hasInvisible: false } chest }
                && (chest.position.x, chest.position.z) == (desk.position.x, desk.position.z);
            int now = CountStored();
            if (now < stored) taken++;
            stored = now;
            return Realm.Counts(ext.util.Script.Type.TreasureAnalysisCount);
        });
        // Chests are opened at the desk.
        Assert.True(isAtDesk);
        // Each chest is taken out of its store once.
        Assert.Equal(1, taken);

        static int CountStored() => World.GetSubSet(ComponentType.Facility).entities.ToArray()
            .Where(e => e.mapChip?.data.category == MapChipData.CATEGORY_WAREHOUSE).Sum(e => Param.GetValue(e, Param.Treasure));
    }

    [Fact]
    public void An_armchair_trains_its_owner_in_the_evening()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0], house = world.LandTests.BuildHouse(realm, owner, "Cottage");
        Entity chair = house.land.furnitures.First(thing => thing.mapChip.dataId == house.land.houseData.studioId);
        SetHour(12);
        // At noon nobody uses the furniture at home.
        Assert.False(AISystem.DecideUseFurniture(owner));
        // In the evening people use what stands in their house.
        Await(realm, 18, () => owner.resident.usedFurnituresOneday.Contains(chair), 6000);
        // Nobody uses the same piece of furniture twice a day.
        Assert.DoesNotContain(Enumerable.Range(0, 50), _ => AISystem.DecideUseFurniture(owner) && owner.ai.bl[BKL.USE_FURNITURE_ENTITY_ID] == chair.id);
        // Whoever has used a piece of furniture learns what it teaches.
        Assert.True(realm.Live(
            () => chair.facility.GetAvailableBonusParams().Any(bonus => owner.parameter[bonus.ParamId] is { expBuf: > 0 } or { exp: > 0 }), 300));
    }

    [Fact]
    public void What_is_made_at_a_bench_goes_into_the_stores()
    {
        const int arrived = 2, inUse = 3;
        using var realm = new Realm(1);
        Entity maker = realm.People[0], bench = realm.Build("Odds and Ends");
        realm.Build("Parcel Store");
        foreach (ItemData? row in Data.itemData) row?.Find(false);
        int[] terms = [.. new[] { 1, 999 }.Select(cleverness =>
        {
            maker.parameter[Param.Intelligence].Set(cleverness, cleverness, force: true);
            return Enumerable.Range(0, 200).Max(_ => Begin()?.CraftTermIntelligence ?? 0);
        })];
        // Who isn't clever makes only simple things.
        Assert.InRange(terms[0], 0, 1);
        // The clever make harder things, too.
        Assert.True(terms[1] > 1);
        // Some finish a piece at once, when they're lucky.
        Teach(maker, SkillData.TYPE_CRAFT_SKIP);
        Assert.Contains(Enumerable.Range(0, 1000), _ =>
        {
            Param.Full(maker, Param.MP);
            return Begin() is { } piece && maker.ai.loopCounter >= AISystem.CalcCraftTimeFrame(maker, piece);
        });
        maker.skill.RemoveAllSkills(maker, force: true);
        ItemData? item = null;
        for (int i = 0; i < 100 && item == null; i++) item = Begin();
        // What nobody has made yet doesn't count as made.
        Assert.False(item!.IsCrafted);
        int before = World.GetSystem<ItemSystem>().GetItemStock(realm.Town, item!);
        maker.position.Set(bench.position.x, 0, bench.position.z);
        foreach (int updates in new[] { Define.UPDATES_PER_SECOND, int.MaxValue - 10 })
        {
            // Whatever is made at a bench takes its time.
            Assert.Equal(inUse, maker.ai.phase);
            maker.ai.loopCounter = updates;
            Minds.UpdateUseOutdoorFacility(maker);
        }
        // Who makes something says when it's done.
        Assert.True(Says(maker, BalloonFlags.CraftEnd));
        // What is made comes into the store.
        Await(realm, 12, () => World.GetSystem<ItemSystem>().GetItemStock(realm.Town, item!) > before);
        // What has come into the store once counts as made.
        Assert.True(item!.IsCrafted);

        ItemData? Begin()
        {
            AISystem.ChangeState(maker, HumanComponent.STATE_WANDER, 0);
            maker.ai.bl[BKL.USE_FACILITY_ENTITY_ID] = bench.id;
            AISystem.ChangeState(maker, HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived);
            Minds.UpdateUseOutdoorFacility(maker);
            // Who comes to the bench begins to make something.
            Assert.Equal(inUse, maker.ai.phase);
            return maker.ai.bi.Get(BKI.CRAFT_DATA_ID, defaultValue: -1) is var id and not -1 ? Data.itemData[id] : null;
        }
    }

    [Fact]
    public void The_clever_are_sooner_done_with_chests_and_some_finish_everything_at_once()
    {
        const int atDesk = 3, atStudio = 2;
        using var realm = new Realm(1);
        Entity thinker = realm.People[0], chest = World.CreateTreasure(0, 0, 0, 1), bench = realm.Town.town.townhall,
            studio = realm.Build(MapChipData.CATEGORY_STUDIO, type: MapChipData.TYPE_FURNITURE);
        chest.treasure.data.hp = 1000;
        thinker.skill.RemoveAllSkills(thinker, force: true);
        Assert.True(Open(bench, 10).Frames > 2 * Open(bench, 100).Frames);
        // At a studio chests are opened twice as fast as elsewhere.
        Assert.Equal(2 * Open(bench, 10).Done, Open(studio, 10).Done);
        Teach(thinker, SkillData.TYPE_TREASURE_ANALYSIS_SKIP);
        // With some skills a chest is open at once.
        Assert.Contains(Enumerable.Range(0, 500), _ => Open(bench, 10).Frames == 0);

        world.LandTests.BuildHouse(realm, thinker, "Weapon Shop");
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, craftTimeSeconds: > 0 }
            && !row.Check(EquipData.FLAG_EMPTY));
        thinker.skill.RemoveAllSkills(thinker, force: true);
        // Smiths say a word when they begin a piece, and swing a hammer at it.
        Assert.Contains(Enumerable.Range(0, 500), _ =>
        {
            thinker.ai.RemoveAllCommands();
            Forge();
            return Says(thinker, BalloonFlags.CraftStart);
        });
        for (int i = 0; i < 5; i++) AISystem.Script(thinker);
        Assert.Equal((AnimationSet.BEHAVIOR_ATTACK, DataCache.hammer!.img),
            (AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, thinker.seb.id, 0), thinker.human.imgIds[HumanComponent.IMG_WEAPON]));
        // With some skills a piece is finished at once.
        Teach(thinker, SkillData.TYPE_CRAFT_SKIP);
        Assert.Contains(Enumerable.Range(0, 500), _ =>
        {
            Forge();
            return thinker.ai.bi.Get(BKI.CRAFT_ELAPSED_TIME_FRAME, 0) >= AISystem.CalcCraftTimeFrame(thinker, sword);
        });

        void Forge()
        {
            Param.Full(thinker, Param.MP);
            (thinker.ai.state, thinker.ai.phase) = (HumanComponent.STATE_CRAFTING, atStudio);
            (thinker.ai.work1, thinker.ai.work2) = ((int)DataTypes.Equip, sword.id);
            Minds.UpdateCraft(thinker);
        }

        (int Frames, int Done) Open(Entity desk, int cleverness)
        {
            thinker.parameter[Param.Intelligence].Set(cleverness, cleverness, force: true);
            Param.Full(thinker, Param.MP);
            thinker.ai.RemoveAllCommands();
            chest.treasure.resultQueue = new([new(new((int)DataTypes.Equip, 1), 1)]);
            (thinker.ai.state, thinker.ai.phase) = (HumanComponent.STATE_TREASURE_ANALYSING, atDesk);
            (thinker.ai.subject2, thinker.ai.subject3) = (desk, chest);
            Minds.UpdateTreasureAnalysing(thinker);
            int frames = thinker.ai.work2;
            Minds.UpdateTreasureAnalysing(thinker);
            return (frames, thinker.ai.work1);
        }
    }

    [Fact]
    public void Food_from_a_chest_lies_beside_it_and_the_rest_waits_for_who_has_time()
    {
        using var realm = new Realm(1);
        Entity thinker = realm.People[0], chest = World.CreateTreasure(realm.Town.town.townhall.position.x, 0, 0, 1);
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, type: ItemData.TYPE_FOOD });
        Queue<TreasureData.TreasureResult> inside = chest.treasure.resultQueue = new(Enumerable.Repeat<TreasureData.TreasureResult>(
            new(new((int)DataTypes.Item, food.id), 2), 2));
        AISystem.TreasureBoxResult(inside, chest, addsPopup: false);
        Entity lies = Assert.Single(World.GetSubSet(ComponentType.Product).entities, e => e.product.itemData == food);
        // Food from a chest lies beside it until somebody fetches it.
        Assert.Equal((2, true), (lies.stock.num, lies.hasGatherable && lies.gatherable.isFree));

        // What comes out of a chest in a menu goes into the stores at once.
        realm.Build("Parcel Store");
        AISystem.TreasureBoxResult(new([new(new((int)DataTypes.Item, food.id), 2)]), null, addsPopup: false);
        Assert.Equal(2, World.GetSystem<ItemSystem>().GetItemStock(realm.Town, food));
        ItemData wood = Data.itemData.First(row => row is { category: ItemData.CATEGORY_POINT, type: ItemData.TYPE_DIA + Param.Wood });
        Param.SetValue(realm.Town, Param.Wood, 0, force: true);
        AISystem.TreasureBoxResult(new([new(new((int)DataTypes.Item, wood.id), 3)]), null, addsPopup: false);
        Assert.Equal(3, Param.GetValue(realm.Town, Param.Wood));

        if (!chest.hasGatherable) chest.AddGatherable(thinker, 100, null);
        chest.gatherable.Reserve(thinker);
        (thinker.ai.state, thinker.ai.subject3) = (HumanComponent.STATE_TREASURE_ANALYSING, chest);
        AISystem.ChangeState(thinker, HumanComponent.STATE_WANDER, 0);
        Assert.Equal((false, true, 1), (chest.isDestroyed, chest.gatherable.isFree, inside.Count));
    }
}
