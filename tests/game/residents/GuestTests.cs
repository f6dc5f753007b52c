using game.friend;
using system.friend;
using static tests.residents.Life;

namespace tests.residents;

/// <summary>Guests in the houses of a town, from door to door.</summary>
public class GuestTests
{
    private static World World => Realm.World;

    /// <summary>A house with a door, through which guests come.</summary>
    private static Entity Open(Realm realm, string kind)
    {
        Entity house = world.LandTests.BuildHouse(realm, realm.People[0], kind);
        (int x, int y) = (house.land.xi + 1, house.land.yi + house.land.height - 1);
        ChipPlaceSystem.PlaceChip(World, x, y, Direction.DOWN, MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!, [new(x, y)], force: true,
            skipConstruction: true);
        return house;
    }

    private static Vector2D<int> Furnish(Entity house, MapChipData thing)
    {
        Vector2D<int> place = CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 2, house.land.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, thing));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, thing, [place], skipConstruction: true));
        return place;
    }

    // A new shop has its till and its shelves.
    private static Entity Find(Entity house, int category) => house.land.furnitures.First(thing => thing.mapChip.data.category == category);

    /// <summary>Somebody who has just come into town.</summary>
    private static Entity Invite(Entity house, Predicate<JobData> who, int flag = 0)
    {
        (int x, int y) = (house.land.xi + 1, house.land.yi + house.land.height);
        Entity guest = World.CreateHuman(x * World.map.stepX, 0, y * World.map.stepZ, Direction.UP, Data.jobData.First(row => row != null && who(row)).id, 0)
            .AddVisitor(0, flag, null);
        AISystem.ChangeState(guest, HumanComponent.STATE_VISIT_TOWN, 0);
        return guest;
    }

    /// <summary>Coins that lie about or are carried.</summary>
    private static int Count(ItemData coin) => World.GetSubSet(ComponentType.Product).entities.ToArray()
        .Where(e => e.product.itemData == coin).Sum(e => e.stock?.num ?? 1);

    /// <summary>Either the keeper takes the money, or there's a till for honest people.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_buys_something_and_takes_it_along(bool isHonest)
    {
        using var realm = new Realm(1);
        Entity shop = Open(realm, "Tool Shop"), keeper = realm.People[0], shelf = Find(shop, MapChipData.CATEGORY_STORE_SHELF);
        if (isHonest) Furnish(shop, Data.mapChipData.First(row => row?.facilityData?.Check(FacilityData.FLAG_AUTO_SERVICE) == true));
        Find(shop, MapChipData.CATEGORY_STUDIO).facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        ItemData tool = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM } && row.GetPrice(SellTarget.Customer) > 0);
        Entity goods = World.CreateProduct(shelf.position.x, 0, shelf.position.z, (int)DataTypes.Item, tool.id, 3);
        CellSystem.AddChild(shelf, goods);
        realm.Open(SubForm.CreateFacilityInfo(shelf));
        string[] page = [.. realm.Read().Select(text => text.Trim())];
        // A shelf tells what its goods cost, and how many there are.
        Assert.Contains(AISystem.GetCustomerPrice(goods).ToString(), page);
        Assert.Contains($"3/{Param.GetMaxValue(shelf, Param.HP)}", page);
        Realm.State.PopAllSubForms();
        Entity guest = Invite(shop, job => job.type == JobData.TYPE_TOURIST && !job.Check(JobData.FLAG_HAS_SILVER_COIN));
        (bool isServed, bool thanksItself, bool liesOnTill) = (false, false, false);
        BalloonFlags[] words = [BalloonFlags.Shopping, BalloonFlags.BeforeBuy, BalloonFlags.AfterBuy, BalloonFlags.CallClerk];
        HashSet<BalloonFlags> said = [];
        // A guest who finds something to buy pays at the till, and goes home with it.
        Await(realm, 12, () =>
        {
            isServed |= keeper.ai.state == HumanComponent.STATE_BILLING;
            thanksItself |= Says(AISystem.GetTill(shop)!, BalloonFlags.Payment);
            liesOnTill |= guest.ai.subject2 is { isDestroyed: false, hasInvisible: false } piece
                && (piece.position.x, piece.position.z) == (AISystem.GetTill(shop)!.position.x, AISystem.GetTill(shop)!.position.z);
            said.UnionWith(words.Where(word => Says(guest, word)));
            if (Says(keeper, BalloonFlags.Payment)) said.Add(BalloonFlags.Payment);
            return guest.ai.state == HumanComponent.STATE_RETURN_EXIT;
        });
        Assert.True(liesOnTill, "What a guest buys isn't seen on the till.");
        // Where nobody serves, the till itself says thanks.
        Assert.Equal((!isHonest, isHonest), (isServed, thanksItself));
        if (isHonest)
        {
            const int atTill = 6, served = 8;
            (keeper.ai.bl[BKL.SHOP_ENTITY_ID], keeper.ai.bl[BKL.REGI_ENTITY_ID], keeper.ai.bl[BKL.PRODUCT_ENTITY_ID]) =
                (shop.id, AISystem.GetTill(shop)!.id, goods.id);
            (keeper.ai.state, keeper.ai.phase) = (HumanComponent.STATE_SHOPPING, atTill);
            World.GetSystem<AISystem>().UpdateShopping(keeper);
            // Residents, too, pay at the till themselves where nobody serves.
            Assert.Equal(served, keeper.ai.phase);
        }
        // Only where a keeper serves at the till do guests call the keeper, who thanks for the money.
        Assert.Equal([.. words.SkipLast(isHonest ? 1 : 0), .. isHonest ? Array.Empty<BalloonFlags>() : [BalloonFlags.Payment]], said.OrderBy(word =>
            word == BalloonFlags.Payment ? words.Length : Array.IndexOf(words, word)));
        // One piece has left the shelf, and what it costs lies there in pennies.
        Assert.Equal((2, tool.GetPrice(SellTarget.Customer)), (goods.stock.num, Count(ItemData.CopperCoinItem!)));
        // The guest takes along what was bought.
        Assert.Equal(tool, guest.ai.subject2?.product?.itemData);
        const int sailingHome = 3;
        Await(realm, 12, () => guest.ai.phase == sailingHome);
        // It's seen that a guest carries something home.
        Assert.Equal(AnimationSet.BEHAVIOR_LIFT, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, guest.seb.id, 0));
    }

    [Fact]
    public void A_guest_goes_into_each_house_once()
    {
        using var realm = new Realm(1);
        Entity shop = Open(realm, "Tool Shop"), guest = Invite(shop, job => job.type == JobData.TYPE_TOURIST);
        // Guests go into a house only once, and then home if there's nothing else to see.
        Assert.Equal([false, true], Enumerable.Range(0, 2).Select(_ =>
        {
            guest.ai.RemoveAllCommands();
            guest.ai.phase = 0;
            Minds.UpdateVisitorVisitTown(guest);
            return guest.ai.HasCommandState(HumanComponent.STATE_RETURN_EXIT);
        }));
    }

    [Fact]
    public void Nobody_buys_where_nothing_is_left_or_the_door_is_closed_or_silver_is_not_taken()
    {
        const int atDoor = 2, movingOn = 3;
        using var realm = new Realm(1);
        Entity shop = Open(realm, "Tool Shop"), guest = Invite(shop, job => job.type == JobData.TYPE_TOURIST && !job.Check(JobData.FLAG_HAS_SILVER_COIN)),
            rich = Invite(shop, job => job.type == JobData.TYPE_TOURIST && job.Check(JobData.FLAG_HAS_SILVER_COIN)),
            shelf = Find(shop, MapChipData.CATEGORY_STORE_SHELF);
        ItemData tool = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM });
        Assert.Null(Enter(guest, 12));
        // Who finds nothing to buy says so.
        Assert.True(Says(guest, BalloonFlags.SoldOut));
        CellSystem.AddChild(shelf, World.CreateProduct(shelf.position.x, 0, shelf.position.z, (int)DataTypes.Item, tool.id, 3));
        // By night the shop is closed, and who has bits buys nothing there.
        Assert.Null(Enter(guest, 22));
        Assert.Null(Enter(rich, 12));
        // By day guests who have pennies go to the shelf.
        Assert.Same(shelf, Enter(guest, 12));
        // Who finds the shelf empty, as somebody was quicker, says so and moves on.
        const int atGoods = 4;
        shelf.cell.children.Clear();
        guest.ai.RemoveAllCommands();
        guest.ai.phase = atGoods;
        World.GetSystem<AISystem>().UpdateVisitorVisitTown(guest);
        Assert.Equal((movingOn, true), (guest.ai.phase, Says(guest, BalloonFlags.SoldOut)));
        // Nobody buys where nobody lives.
        LandPlaceSystem.DetachOwner(shop);
        Assert.Null(Enter(guest, 12));

        Entity? Enter(Entity visitor, int hour)
        {
            SetHour(hour);
            (visitor.cell.xi, visitor.cell.yi) = (shop.land.xi + 1, shop.land.yi + shop.land.height - 1);
            visitor.ai.RemoveAllCommands();
            (visitor.ai.phase, visitor.ai.subject) = (atDoor, null);
            World.GetSystem<AISystem>().UpdateVisitorVisitTown(visitor);
            // Guests never stop in a shop's door: whether they can buy something there or not, they walk on.
            Assert.Equal(movingOn, visitor.ai.phase);
            return visitor.ai.subject;
        }
    }

    [Fact]
    public void The_crown_receives_callers_in_the_palace()
    {
        using var realm = new Realm(1);
        Entity palace = Open(realm, "Palace"), ruler = realm.People[0];
        Entity guest = Invite(palace, job => job.type == JobData.TYPE_TOURIST);
        (bool runs, bool sits, bool greets, bool thanks, bool answers) = (false, false, false, false, false);
        Await(realm, 12, () =>
        {
            runs |= ruler is { ai.state: HumanComponent.STATE_WELCOMING, speed: not { vx: 0, vz: 0 } } && ruler.human.Check(HumanComponent.FLAG_DASH);
            sits |= AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, ruler.seb.id, 0) == AnimationSet.BEHAVIOR_EQUIP_SIT;
            greets |= Says(ruler, BalloonFlags.WelcomeStart);
            thanks |= Says(ruler, BalloonFlags.WelcomeEnd);
            answers |= Says(guest, BalloonFlags.MeetingKing);
            return guest.ai.state == HumanComponent.STATE_RETURN_EXIT;
        });
        // The ruler hurries to the throne, greets and thanks; the guest answers, and pays.
        Assert.Equal((true, true, true, true, true, 1), (runs, sits, greets, thanks, answers, Count(ItemData.CopperCoinItem!)));
        // Once the callers have gone, the ruler leaves the throne, long before the evening.
        SetHour(12);
        realm.Live(250);
        Assert.NotEqual(HumanComponent.STATE_WELCOMING, ruler.ai.state);

        // At night the ruler waits for nobody.
        const int waiting = 3;
        ruler.ai.RemoveAllCommands();
        (ruler.ai.state, ruler.ai.phase) = (HumanComponent.STATE_WELCOMING, waiting);
        SetHour(23);
        Minds.UpdateWelcoming(ruler);
        Assert.NotEqual(HumanComponent.STATE_WELCOMING, ruler.ai.state);

        (ruler.ai.state, ruler.ai.phase) = (HumanComponent.STATE_WELCOMING, waiting);
        ruler.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Minds.UpdateWelcoming(ruler);
        // A ruler who was called from exploring goes out again.
        Assert.Equal(HumanComponent.STATE_EXPLORE, ruler.ai.state);
    }

    [Fact]
    public void Who_has_silver_pays_for_a_look_at_what_a_museum_shows()
    {
        using var realm = new Realm(1);
        Entity museum = Open(realm, "Bug House"), shelf = Find(museum, MapChipData.CATEGORY_EXHIBITION_SHELF);
        CollectionData bug = Data.collectionData.First(row => row is { category: CollectionData.CATEGORY_INSECT, silverPrice: > 5 });
        CellSystem.AddChild(shelf, World.CreateProduct(shelf.position.x, 0, shelf.position.z, (int)DataTypes.Collection, bug.id, 1));
        Entity poor = Invite(museum, job => job.type == JobData.TYPE_TOURIST && !job.Check(JobData.FLAG_HAS_SILVER_COIN)),
            rich = Invite(museum, job => job.type == JobData.TYPE_TOURIST && job.Check(JobData.FLAG_HAS_SILVER_COIN));
        bool admires = false;
        Await(realm, 12, () =>
        {
            admires |= Says(rich, BalloonFlags.Watching);
            return poor.ai.state == HumanComponent.STATE_RETURN_EXIT && rich.ai.state == HumanComponent.STATE_RETURN_EXIT;
        });
        // Guests say how they like what is shown.
        Assert.True(admires);
        // Only guests who have bits look at what a museum shows.
        Assert.Equal(1, Param.GetValue(shelf, Param.UseCount));
        // A look at what a museum shows is paid in bits.
        Assert.True(Count(ItemData.SilverCoinItem!) > 0);

        // A look costs what the piece is worth.
        Assert.Equal(bug.silverPrice, AISystem.GetExhibitSilverPrice(shelf));
        Param.SetValue(shelf, Param.UseCount, bug.watchCountLimit + 1, force: true);
        // Once a piece was seen too often, a look costs only five bits.
        Assert.Equal(5, AISystem.GetExhibitSilverPrice(shelf));
        shelf.cell.children.Clear();
        MonsterData animal = Data.monsterData.First(row => row is { silverPrice: > 0 });
        CellSystem.AddChild(shelf, World.CreateAnimal(0, 0, 0, Direction.DOWN, animal.id, feed: null, 1, 1, maxLevel: 1, 0, areaIndexX: 0, areaIndexY: 0,
            isDraft: false));
        Param.SetValue(shelf, Param.UseCount, 0, force: true);
        // Animals are shown, too, and have a price of their own.
        Assert.Equal(animal.silverPrice, AISystem.GetExhibitSilverPrice(shelf));
        // An animal can be looked at 25 times before people are tired of it.
        Assert.Equal(25, AISystem.GetExhibitWatchCountLimit(AISystem.SearchExhibit(shelf)!));

        // The player chooses what stands on a museum's shelf.
        Realm.Touch(resource.ButtonIds.AssignShelf, shelf);
        realm.Run.Step(3);
        Assert.IsType<CollectionList>(Realm.Top);
    }

    [Fact]
    public void A_hero_sleeps_at_the_inn_for_some_nights_and_pays_in_the_end()
    {
        using var realm = new Realm(1);
        const int atDoor = 2;
        Entity inn = Open(realm, "Inn");
        // The beds of the house are for its people.
        Entity early = Invite(inn, job => job.isWanderer, VisitorComponent.FLAG_ADVENTURER);
        Stand(early, inn.land.xi + 1, inn.land.yi + inn.land.height - 1);
        SetHour(12);
        early.ai.phase = atDoor;
        Find(inn, MapChipData.CATEGORY_BED).facility.UnassignAllStaffs();
        Minds.UpdateVisitorVisitTown(early);
        // Where no bed is meant for heroes none can stay.
        Assert.False(early.ai.bl.ContainsKey(BKL.ADVENTURER_STAYING_INN_ENTITY_ID));
        early.Destroy();
        Vector2D<int> place = Furnish(inn, Data.mapChipData.First(row => row.facilityData.forAdventurer));
        Entity hero = Invite(inn, job => job.isWanderer, VisitorComponent.FLAG_ADVENTURER);
        // A hero who gets a bed at the inn walks about by day, and goes to bed at night.
        Await(realm, 12, () => hero.ai.state == HumanComponent.STATE_WANDER);
        (int xi, int yi) = (hero.cell.xi, hero.cell.yi);
        Await(realm, 12, () => (hero.cell.xi, hero.cell.yi) != (xi, yi));
        bool runs = false;
        Await(realm, 22, () =>
        {
            runs |= hero.ai.state == HumanComponent.STATE_GO_HOME && hero.human.Check(HumanComponent.FLAG_DASH);
            return hero.ai.state == HumanComponent.STATE_SLEEP;
        });
        // People run home when it's time for bed.
        Assert.True(runs);
        // Heroes sleep in the bed that is meant for them.
        Assert.Equal((place.x, place.y), (hero.cell.xi, hero.cell.yi));
        // Heroes get up in the morning, and stay for another night.
        Await(realm, 8, () => hero.ai.state == HumanComponent.STATE_WANDER);
        Await(realm, 22, () => hero.ai.state == HumanComponent.STATE_SLEEP);
        // Heroes pay for all nights together, and only when they leave.
        Assert.Equal(0, Count(ItemData.CopperCoinItem!));
        hero.ai.bi[BKI.ADVENTURER_STAYING_DAY_COUNT] = Define.ADVENTURER_STAYING_DAYS;
        // After some nights a hero goes home.
        Await(realm, 8, () => hero.ai.state == HumanComponent.STATE_RETURN_EXIT, 4000);
        // Heroes pay for the inn on their way out, and only once.
        Await(realm, 8, () => Count(ItemData.CopperCoinItem!) == 1, 4000);
        realm.Live(5);
        Assert.InRange(Count(ItemData.CopperCoinItem!), 0, 1);
        // The bed of a hero who leaves is free again.
        Assert.False(Find(inn, MapChipData.CATEGORY_BED).facility.IsAssigned(hero));

        // The player is told that a hero has left.
        Assert.True(Realm.Tells(Language.LT(Define.ADVENTURER_RETURN_POPUP_TEXT, hero.human.name)));

        Entity next = Invite(inn, job => job.isWanderer, VisitorComponent.FLAG_ADVENTURER);
        Await(realm, 12, () => next.ai.state == HumanComponent.STATE_WANDER);
        // Who has lost the inn goes home as well.
        World.GetSystem<LandSystem>().DestroyLand(inn);
        Await(realm, 22, () => next.ai.state == HumanComponent.STATE_RETURN_EXIT);
    }

    [Fact]
    public void A_friends_character_stays_at_the_inn_for_a_while_and_says_goodbye()
    {
        using var realm = new Realm(1);
        var friend = new GameFriend { friendId_ = 34, name_ = "Ann" };
        friend.DownloadDeserialize(GameFriend.UploadSerialize(realm.People[0]));
        var known = new ByteArrayOutputStream();
        StreamUtil.WriteInt(known, 1);
        friend.Serialize(known);
        StreamUtil.WriteInt(known, 0);
        StreamUtil.WriteInt(known, 0);
        GameFriendManager.GetInstance().Read(known.ToByteArray());
        var friends = MyFriend.GetInstance();
        Entity inn = Open(realm, "Inn");
        Vector2D<int> place = Furnish(inn, Data.mapChipData.First(row => row.facilityData.forFriend));
        Entity bed = MapSystem.GetMapChip(World, place.x, place.y, building: true)!;
        OwnerPlayerSystem guests = World.GetSystem<OwnerPlayerSystem>();

        Entity guest = Invite();
        // Friends' characters stay for 15 minutes.
        Assert.Equal(15 * 60 * Define.UPDATES_PER_SECOND, guest.ownerPlayer.stayLife);
        realm.Calm().LookAt(guest.cell.xi, guest.cell.yi);
        // A mark tells friends' characters from residents.
        Assert.True(realm.CountOnMap(Realm.State.resCom, ResCom.FriendMark) > 0);

        ExpSystem.Give(guest, Param.Attack, 50);
        // A friend's character learns nothing here.
        Assert.Equal(0, guest.parameter[Param.Attack].expBuf);
        AISystem.Sleep(guest);
        // At night a friend's character goes home to the inn.
        Assert.True(guest.ai.HasCommandState(HumanComponent.STATE_GO_HOME));
        guest.ownerPlayer.stayLife = 2;
        guests.Update(0);
        // Friends' characters have their bed as long as they stay.
        Assert.True(bed.facility.IsAssigned(guest));
        guests.Update(0);
        // When a friend's character leaves, the bed is free, and the player is told.
        Assert.Equal((true, false), (guest.isDestroyed, bed.facility.AnyStaff()));
        Assert.IsType<FriendBye>(Realm.Top);

        // When a friendship ends, the friend's character leaves, too.
        guest = Invite();
        friends.friendList_ = [];
        guests.Update(0);
        Assert.True(guest.isDestroyed);

        Entity Invite()
        {
            Realm.State.PopAllSubForms();
            friends.friendList_ = [new() { friendId_ = "34" }];
            World.GetSystem<FacilitySystem>().InviteFriend(bed);
            realm.Run.Step(3);
            realm.Agree();
            Realm.State.PopAllSubForms();
            return bed.facility.GetFirstStaff()!;
        }
    }

    [Fact]
    public void Who_comes_by_ship_walks_into_town()
    {
        using Realm realm = new Realm(0).Calm();
        VisitorSystem harbour = World.GetSystem<VisitorSystem>();
        Entity port = World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        harbour.CallShip(port);
        Entity? guest = null;
        // A ship brings guests.
        Await(realm, 12, () => (guest = World.GetSubSet(ComponentType.Visitor).entities.FirstOrDefault()) != null);
        harbour.ships[0].DepartureTimeMillis = AppData.GetTimeMillis() + 77 * 3_600_000 + 30_000;
        realm.LookAt(port.cell.xi, port.cell.yi);
        // A ship lies at the port, and over the ship stands how long it stays.
        Assert.True(realm.CountOnMap(Realm.State.GetResourceManager(AppData.RSRES_VEHICLE)!, ResVehicle.Ship) > 0);
        Assert.Contains(realm.Read(), text => text.StartsWith("77:00:"));

        // Who has come ashore walks to the gate.
        Assert.Equal(HumanComponent.STATE_GO_GATE, guest!.ai.state);
        World.CreateHuman(port.position.x, 0, port.position.z, Direction.UP, Data.jobData.First(job => job is { isWanderer: true }).id, 0)
            .AddVisitor(0, VisitorComponent.FLAG_ADVENTURER, null);
        // A mark tells heroes from residents.
        Assert.True(realm.CountOnMap(Realm.State.resGame, ResGame.VisitorMark) > 0);
        float x = guest.position.x;
        // Guests walk from the gate into town.
        Await(realm, 12, () => guest.ai.state == HumanComponent.STATE_VISIT_TOWN);
        Assert.True(guest.position.x < x - 5 * World.map.stepX);

        // An airship is seen over its tower, and for how long it stays.
        Entity tower = realm.Build(MapChipData.CATEGORY_AIR_DEPOT);
        harbour.CallShip(tower);
        Await(realm, 12, () => harbour.ships[^1] is { State: VisitorSystem.SHIP_STATE_STAY } ship && ship.PortId == tower.id);
        harbour.ships[^1].DepartureTimeMillis = AppData.GetTimeMillis() + 78 * 3_600_000 + 30_000;
        realm.LookAt(tower.cell.xi, tower.cell.yi);
        Assert.True(realm.CountOnMap(Realm.State.GetResourceManager(AppData.RSRES_VEHICLE)!, ResVehicle.Airship) > 0);
        Assert.Contains(realm.Read(), text => text.StartsWith("78:00:"));
        // While an airship is there, its tower can't be moved.
        Assert.False(ReplaceSystem.CanReplace(tower));
    }

    /// <summary>They would stand there for ever.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("sold")]
    [InlineData("robbed")]
    [InlineData("without a till")]
    public void Nobody_waits_in_a_shop_that_cannot_serve(string reason)
    {
        const int go = 0, movingOn = 3, atTill = 6, calling = 7;
        using var realm = new Realm(2);
        Entity shop = Open(realm, "Weapon Shop"), till = Find(shop, MapChipData.CATEGORY_REGISTER), customer = realm.People[1],
            guest = Invite(shop, job => job.type == JobData.TYPE_TOURIST && !job.Check(JobData.FLAG_HAS_SILVER_COIN));
        Entity[] goods = [.. Enumerable.Range(0, 2).Select(_ => World.CreateProduct(0, 0, 0, (int)DataTypes.Equip, 1, 1))];
        (guest.ai.bl[BKL.VISITING_LAND_ENTITY_ID], guest.ai.subject2, guest.ai.subject3) = (shop.id, goods[0], till);
        (customer.ai.bl[BKL.SHOP_ENTITY_ID], customer.ai.bl[BKL.REGI_ENTITY_ID], customer.ai.bl[BKL.PRODUCT_ENTITY_ID]) = (shop.id, till.id, goods[1].id);
        foreach (Entity e in new[] { guest, customer }) e.ai.RemoveAllCommands();
        int phase = reason == "closed" ? calling : atTill;
        (guest.ai.state, guest.ai.phase, customer.ai.state, customer.ai.phase) = (HumanComponent.STATE_VISIT_TOWN, phase, HumanComponent.STATE_SHOPPING, phase);
        SetHour(reason == "closed" ? 23 : 16);
        if (reason == "sold") LandPlaceSystem.DetachOwner(shop);
        else if (reason == "robbed") foreach (Entity unit in goods) unit.Destroy();
        else if (reason == "without a till") till.Destroy();

        World.GetSystem<AISystem>().UpdateVisitorVisitTown(guest);
        World.GetSystem<AISystem>().UpdateShopping(customer);
        // Nobody waits in a shop that can't serve them: guests and residents go on to another one.
        Assert.Equal((movingOn, go), (guest.ai.phase, customer.ai.phase));
        // Who was in a shop in vain doesn't go there again on the same day.
        Assert.Contains(shop, customer.resident.usedShopsOneday);
    }

    /// <summary>They would stand there for ever.</summary>
    [Fact]
    public void Nobody_waits_where_a_till_was()
    {
        const int inQueue = 5;
        using var realm = new Realm(2);
        Entity shop = Open(realm, "Weapon Shop"), till = Find(shop, MapChipData.CATEGORY_REGISTER), customer = realm.People[1],
            guest = Invite(shop, job => job.type == JobData.TYPE_TOURIST && !job.Check(JobData.FLAG_HAS_SILVER_COIN));
        SetHour(12);
        (guest.ai.bl[BKL.VISITING_LAND_ENTITY_ID], guest.ai.subject3) = (shop.id, till);
        (customer.ai.bl[BKL.SHOP_ENTITY_ID], customer.ai.bl[BKL.REGI_ENTITY_ID]) = (shop.id, till.id);
        foreach (Entity e in new[] { guest, customer })
        {
            e.ai.RemoveAllCommands();
            e.AddQueue(till.mapChip.dataId, QueueSystem.QUEUETYPE_VISIT, till.cell.xi, till.cell.yi, -1);
        }
        (guest.ai.state, guest.ai.phase, customer.ai.state, customer.ai.phase) =
            (HumanComponent.STATE_VISIT_TOWN, inQueue, HumanComponent.STATE_SHOPPING, inQueue);
        LandPlaceSystem tool = World.GetSystem<LandPlaceSystem>();
        tool.SetMode(LandPlaceSystem.MODE_REPLACE);
        tool.SetLandSize(shop.land.width, shop.land.height);
        tool.SetSrcLand(shop);
        // The fence of the plot comes to stand where the till was.
        (int x, int y, int width, int height) = (till.cell.xi, till.cell.yi, shop.land.width, shop.land.height);
        Assert.True(tool.PlaceLand(LandPlaceSystem.MODE_REPLACE, CellUtil.GetRange(x - width + 1, y - height + 1, width, height, Direction.DOWN)
            .Where(corner => corner.x == x || corner.y == y || corner.x == x - width + 1 || corner.y == y - height + 1)
            .Select(corner => CellUtil.GetRange(corner.x, corner.y, width, height, Direction.DOWN)).First(tool.CheckPlace)));
        Assert.True(realm.Live(() => guest.ai.phase != inQueue && customer.ai.phase != inQueue, 100));
    }
}
