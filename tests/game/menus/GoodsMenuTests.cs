namespace tests.menus;

/// <summary>The boxes of what the realm owns, and where a press on each thing leads.</summary>
public class GoodsMenuTests
{
    private static ItemBox Open(Realm realm, int tab, int mode = SubForm.ITEM_BOX_MODE_NORMAL) =>
        (ItemBox)realm.Open(SubForm.CreateItemBox(tab, mode, townSwitch: true));

    [Fact]
    public void A_thing_from_the_box_leads_to_whom_it_is_for()
    {
        using var realm = new Realm();
        Realm.State.AddItem(realm.Town, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }), 3);
        (int Tab, Type Menu)[] ways =
        [
            (SubForm.ITEM_BOX_TAB_ITEM, typeof(ResidentGrow)), (SubForm.ITEM_BOX_TAB_EQUIP, typeof(ResidentList)),
            (SubForm.ITEM_BOX_TAB_SKILL, typeof(SkillSlot)),
        ];
        foreach ((int tab, Type menu) in ways)
        {
            ItemBox box = Open(realm, tab);
            realm.ChooseEntry(0);
            // Before a thing from the box is used the player is asked, and whoever says no is back in the box.
            Assert.IsType<MessageDialog>(Realm.Top).select_ = 1;
            realm.Press(Canvas.KEY_SELECT);
            Assert.Same(box, Realm.Top);
            realm.ChooseEntry(0);
            Realm.Top!.select_ = 0;
            realm.Press(Canvas.KEY_SELECT);
            // Food leads to training, gear to the people, and a skill to what somebody has learnt.
            Assert.IsType(menu, Realm.Top);
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
        }
        // What helps one person asks whom, and what would help nobody is kept.
        ItemData life = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_LIFE_UP, bonusType: ItemData.BONUS_TYPE_LIFE_UP }),
            cure = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_RECOVERY, bonusType: ItemData.BONUS_TYPE_RCV_HP_ALL });
        foreach (Entity human in realm.People) Param.SetValue(human, Param.HP, Param.GetMaxValue(human, Param.HP), force: true);
        int stock = cure.stock;
        Use(life);
        Assert.IsType<ResidentList>(Realm.Top);
        Use(cure);
        Assert.Equal((SubForm.TYPE_TALK, stock), (Realm.Top?.type_, cure.stock));

        void Use(ItemData item)
        {
            Realm.State.PopAllSubForms();
            foreach (ItemData other in Data.itemData.Where(row => row is { category: ItemData.CATEGORY_GLOBAL_ITEM, isFound: true }))
                if (other != item) other.ChangeState(BaseData.STATE_UNFOUND);
            item.Find(false);
            Open(realm, SubForm.ITEM_BOX_TAB_GENERAL_ITEM);
            realm.ChooseEntry(0);
            Realm.Top!.select_ = 0;
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(3);
        }
    }

    [Fact]
    public void Food_leads_to_somebody_of_the_town_that_has_it()
    {
        using var realm = new Realm();
        RealmSystem.GetResidents(Realm.World, includeFriend: false).First().resident.town = realm.FoundNeighbour();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET });
        food.Find(false);
        Realm.State.AddItem(realm.Town, food, 3);
        Open(realm, SubForm.ITEM_BOX_TAB_ITEM);
        realm.ChooseEntry(0);
        Realm.Top!.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // Everybody eats what their own town has: what was chosen in a town's box is there for whom the training shows.
        Assert.Contains("x" + Realm.State.GetItemStock(realm.Town, food), realm.Read());

        // Nobody is offered a coin to eat.
        Realm.State.PopAllSubForms();
        foreach (ItemData other in Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM, isFound: true }))
            other.ChangeState(BaseData.STATE_UNFOUND);
        ItemData.SilverCoinItem!.Find(false);
        Realm.State.AddItem(realm.Town, ItemData.SilverCoinItem, 3);
        Open(realm, SubForm.ITEM_BOX_TAB_ITEM);
        realm.ChooseEntry(0);
        Assert.False(Assert.IsType<ItemBox>(Realm.Top).IsSelectableItem(SubForm.ITEM_BOX_TAB_ITEM, ItemData.SilverCoinItem.id));
    }

    [Fact]
    public void Who_has_eaten_an_evergreen_leaf_never_dies_and_needs_no_second_one()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        ItemData leaf = Data.itemData.First(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_LIFE_UP, bonusType: ItemData.BONUS_TYPE_LIFE_UNLIMITED });
        leaf.Find(false);
        leaf.AddStock(2 - leaf.stock);
        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_ITEM_USE, townSwitch: true, dataId: leaf.id, amount: 1));
        // An evergreen leaf is for whoever would die one day.
        Assert.True(list.CanSelectResident(human, land: null));
        realm.Choose(list.residents_.IndexOf(human));
        realm.Press(Canvas.KEY_USER4);
        // Whoever has eaten an evergreen leaf never dies.
        Assert.Equal(-1, Param.GetValue(human, Param.Life));
        // An evergreen leaf that was eaten is used up.
        Assert.Equal(1, leaf.stock);
        // Nobody eats a second evergreen leaf in vain.
        Assert.False(list.CanSelectResident(human, land: null));
    }

    [Fact]
    public void Gear_is_put_on_when_there_is_some_left_and_it_fits()
    {
        using var realm = new Realm();
        Entity man = realm.People.First(e => e.human.gender == JobData.Man);
        int slot = SubForm.EQUIP_SLOTS[0];
        EquipData worn = man.equip.GetEquipData(slot)!;
        int chosen = -1;
        EquipData[] pieces = [.. Data.equipData.Where(row => row is { isFound: true } && row != worn && row.slot == slot && EquipData.CanEquip(man, row)
            && !row.Check(EquipData.FLAG_EMPTY | EquipData.FLAG_FOR_WOMEN) && row.category == worn.category).Take(2)];
        foreach (EquipData? other in Data.equipData)
            if (other != worn && !pieces.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        worn.Find(false);
        pieces[1].SubStock(pieces[1].stock);
        // What can be put on stands first, and a press chooses it.
        Press(0);
        Assert.Equal((null, pieces[0].id), (Realm.Top, chosen));
        for (int entry = 1; entry < 3; entry++)
        {
            chosen = -1;
            Press(entry);
            // Nobody can put on what they wear already, nor what nobody has left: the player hears so.
            Assert.Equal((SubForm.TYPE_TALK, -1), (Realm.Top?.type_, chosen));
        }
        pieces[0].flag |= EquipData.FLAG_FOR_WOMEN;
        pieces[1].AddStock(1);
        Press(1);
        Press(2);
        // A man can't put on gear for women.
        Assert.Equal((SubForm.TYPE_TALK, -1), (Realm.Top?.type_, chosen));
        // Gear that somebody is no good with says so.
        man.human.job.GetJobGroup()!.equipAffinity[pieces[1].type] = JobGroupData.EQUIPMENT_AFFINITY_WEAK;
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, man, slot));
        Assert.Contains(Language.LT("苦手"), realm.Read());
        // Gear that somebody can't use at all says so, too.
        man.human.job.GetJobGroup()!.equipAffinity[pieces[1].type] = JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE;
        Assert.Contains(Language.LT("扱えない"), realm.Read());
        man.human.job.GetJobGroup()!.equipAffinity[pieces[1].type] = JobGroupData.EQUIPMENT_AFFINITY_WEAK;
        ((ItemBox)Realm.Top!).OpenTab(SubForm.ITEM_BOX_TAB_SKILL);
        realm.Run.Step(2);
        realm.ChooseEntry(0);
        // Whoever chooses a skill where gear is put on hears that a skill can't be worn.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top!.type_);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, man, slot));
        // Before gear is chosen the player sees what it would change.
        Realm.Top!.select2_ = 0;
        realm.Run.Step();
        Assert.Contains("+" + EquipData.Diff(worn, pieces[1], Param.Defense, man), realm.Read());
        int left = worn.stock;
        AISystem.PutOn(man, pieces[1]);
        // When somebody puts on other gear, what they wore before is in stock again.
        Assert.Equal(left + 1, worn.stock);
        // The page of somebody's clothes says, too, what they're no good with.
        realm.Open(SubForm.CreateEquipment(man, realm.People));
        Assert.Single(realm.Read(), text => text == Language.LT("苦手"));

        void Press(int entry)
        {
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
            var box = SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, man, slot);
            Realm.State.Push(box, result => chosen = result);
            realm.Run.Step(5);
            realm.ChooseEntry(entry);
        }
    }

    [Fact]
    public void The_arrows_of_the_box_lead_to_the_next_town()
    {
        using var realm = new Realm();
        Entity neighbour = realm.FoundNeighbour();
        ItemBox box = Open(realm, SubForm.ITEM_BOX_TAB_ITEM);
        box.SetTouchValue(GameView.VALUE_TOWN, 1);
        realm.Run.Step(3);
        Assert.Same(neighbour, Realm.World.GetSystem<TownSystem>().currentTown);
        // A shop says how much there is in the town that's shown.
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        Data.materialShopData.First(row => row is { isOnSale: true }).saleItemId = food.id;
        int stock = Realm.State.GetItemStock(realm.Town, food);
        Realm.State.AddItem(neighbour, food, stock + 7);
        SubForm shop = realm.Open(SubForm.CreateMaterialShopList());
        Assert.Contains(Language.LT("所持 <0>", stock + 7), realm.Read());
        shop.SetTouchValue(GameView.VALUE_TOWN, 0);
        realm.Run.Step(3);
        Assert.Contains(Language.LT("所持 <0>", stock), realm.Read());
    }

    [Fact]
    public void The_box_offers_only_what_goes_where_somebody_wants_to_wear_it()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        EquipData[] armour = [.. Data.equipData.Where(row => row is { category: EquipData.CATEGORY_ARMOR, isFound: true }
            && !row.Check(EquipData.FLAG_EMPTY)).DistinctBy(row => row.type).Take(2)];
        foreach (EquipData? other in Data.equipData)
            if (!armour.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        human.equip.dataIds[armour[0].slot] = armour[0].id;
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, human, armour[0].slot));
        string page = string.Join(' ', realm.Read());
        Assert.Contains(armour[0].name, page);
        // Who chooses a hat for somebody sees only hats, and so it is with all other gear.
        Assert.DoesNotContain(armour[1].name, page);
    }

    [Fact]
    public void The_smith_works_on_whatever_somebody_has_also_what_is_worn()
    {
        using var realm = new Realm(1);
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL }
            && !row.Check(EquipData.FLAG_EMPTY));
        foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
        sword.Find(false);
        sword.SubStock(sword.stock);
        foreach (Entity human in Realm.World.GetSubSet(ComponentType.Equip)) human.equip.SetEquipEmpty(EquipComponent.SLOT_WEAPON);
        ItemBox box = Open(realm, SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_BLACK_SMITH);
        realm.ChooseEntry(0);
        // The smith doesn't work on what nobody has.
        Assert.Same(box, Realm.Top);
        realm.People[0].equip.dataIds[EquipComponent.SLOT_WEAPON] = sword.id;
        realm.ChooseEntry(0);
        // The smith works on what somebody wears.
        Assert.IsType<EquipGrow>(Realm.Top);

        // Glints open the lock of a piece, too.
        Realm.RepeatWhile(() => !sword.IsGrowLock, () => sword.AddExpAndLevelup(sword.maxExp));
        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        (int glints, int price, int limit) = (Realm.State.GetCoin(), sword.GetOpenCoinCost(), sword.maxLevel);
        realm.Press(Canvas.KEY_USER5);
        realm.Agree();
        Assert.Equal((false, glints - price), (sword.IsGrowLock, Realm.State.GetCoin()));
        // A piece of gear whose lock has been opened can reach a higher level.
        Assert.True(sword.maxLevel > limit || sword.level < sword.maxLevel);
    }

    [Fact]
    public void An_egg_takes_ten_or_fifty_at_once()
    {
        using var realm = new Realm();
        Entity egg = realm.Sample!.MakeEgg();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true, feedsEggs: true });
        foreach (ItemData other in Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM } && row != food))
            other.ChangeState(BaseData.STATE_UNFOUND);
        int room = Realm.State.GetRoom(realm.Town, food);
        Realm.State.AddItem(realm.Town, food, Math.Min(room, 30));
        Dictionary<int, int> inside = [];
        SubForm box = realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_EGG_HATCH, egg, intTable: inside));
        // Food that does an egg good isn't dark.
        Assert.True(((ItemBox)box).IsSelectableItem(SubForm.ITEM_BOX_TAB_ITEM, food.id));
        realm.Press(Canvas.KEY_SOFT1);
        int owned = Realm.State.GetItemStock(realm.Town, food);
        Assert.True(owned > 10);
        realm.ChooseEntry(0);
        // One button changes how many go into the egg at once, from one to ten and to fifty: now a press puts in ten.
        Assert.Equal(10, inside[food.id]);
        // Food that was put into the egg has a tick.
        Assert.Equal(1, realm.CountSigns(ResCom.TickCross));
        realm.Press(Canvas.KEY_USER1);
        // Another button takes as much food out of the egg as a press puts in.
        Assert.Empty(inside);
        realm.Press(Canvas.KEY_SOFT1);
        realm.ChooseEntry(0);
        // When fifty go into the egg at once, a press puts in fifty, or all there are.
        Assert.Equal(Math.Min(owned, 50), inside[food.id]);
        realm.Press(Canvas.KEY_SOFT1);
        realm.Press(Canvas.KEY_USER1);
        // After fifty at once, food is moved piece by piece again: a press takes a single piece out of the egg.
        Assert.Equal(Math.Min(owned, 50) - 1, inside[food.id]);
    }
}
