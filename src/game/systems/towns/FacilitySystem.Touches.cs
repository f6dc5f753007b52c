/*
 * Carries out what the buttons drawn over facilities promise. The event handler accepts only
 * clicks on the game view's buttons, finds the facility from the button's arguments, makes its
 * town current, and serves the few buttons that need no facility. The rest go to the second
 * OnButtonTouch, which mostly opens a form. UseCountUnlock is the longer path: it takes the price
 * from the town's items, then resets each cell of the facility through Unlock.
 */
using game.ui;
using resource;

namespace ecs;

// What the buttons over facilities do.
public sealed partial class FacilitySystem
{
    private static readonly int noticeColor_ = Graphics.GetColorOfRGB(255, 228, 0);

    /// <summary>The facility whose button was touched.</summary>
    private Entity? GetFacilityFromButton(TouchComponent? component) =>
        component?.option?.args is { Length: >= 6 } args ? world_.GetEntity(BitUtil.Join(args[4], args[5])) : null;

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        // The id is joined from arguments 4 and 5, so a button with fewer than six arguments gives
        // no facility.
        Entity? facility = GetFacilityFromButton(e.component);
        if (facility.IsNullOrDestroyed() || !facility.hasFacility) facility = null;
        TownSystem towns = world_.GetSystem<TownSystem>();
        // Done before the button is looked at, so the forms below open with the facility's own
        // town as the current one.
        if (facility?.facility.belongTown is { isDestroyed: false } town) towns.SetCurrentTown(town);
        switch (value)
        {
            case ButtonIds.Research:
                apdat_.Show(SubForm.CreateResearchSelect(1));
                return;
            case ButtonIds.RankingBoard:
                apdat_.Show(SubForm.CreateBattleScoreRankingSend());
                return;
            case ButtonIds.Campaign:
                SubForm.PushSubFormWithCheckVersionUp(SubForm.CreateCampaign);
                return;
        }
        // These buttons all need a living facility; if it has gone since the button was drawn, the
        // touch does nothing.
        if (facility != null) OnButtonTouch(value, facility);
    }

    private void OnButtonTouch(int button, Entity facility)
    {
        // Null when the facility's cell isn't on any land. Each case that uses it has to allow for
        // that: lodgers and births need a land, while the shelf and marriage forms are opened
        // without one.
        Entity? land = world_.GetSystem<LandSystem>().SearchLand(facility.cell.xi, facility.cell.yi);
        switch (button)
        {
            case ButtonIds.BelongTown:
                if (world_.GetSystem<TownSystem>().townsCount == 0) return;
                if (facility.mapChip.data.category == MapChipData.CATEGORY_WAREHOUSE) Toast.Add(Language.LT("街の領域外です"));
                else apdat_.Show(SubForm.CreateBelongTownSelect(facility));
                return;
            case ButtonIds.Unlock or ButtonIds.Lvup:
                apdat_.Show(SubForm.CreateFacilityLvupConfirm(facility));
                return;
            case ButtonIds.UseCountUnlock:
                // UseCountUnlock takes items without a further question, so IsMeant has to let the
                // touch through first.
                if (GameView.IsMeant) UseCountUnlock(facility);
                return;
            case ButtonIds.Unassigned:
                apdat_.Show(SubForm.CreateStaffAssignForm(facility));
                return;
            case ButtonIds.FriendCall:
                CallFriend(facility);
                return;
            case ButtonIds.SpFacility:
                OpenSpecialFacility(facility);
                return;
            case ButtonIds.AssignLodger:
                if (land != null)
                    apdat_.Show(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_LODGER_SELECT, land, facility, townSwitch: true));
                return;
            case ButtonIds.FacilityHint:
                if (facility.facility.hintEvent is { } hint) apdat_.ExecEvent(hint.id);
                return;
            case ButtonIds.SetMonsterEgg:
                // Looks at the room as it is now: an egg or a staff member already there means no
                // egg can be chosen.
                if (FindEgg(facility) == null && facility.facility.NotAnyStaff())
                    apdat_.Show(SubForm.CreateSelectEggRoom(facility));
                return;
            case ButtonIds.GrowMonsterEgg:
                if (FindEgg(facility) is { } egg) apdat_.Show(SubForm.CreateEggHatching(egg));
                return;
            case ButtonIds.HatchingMonsterEgg:
                if (FindEgg(facility) is { } ready) apdat_.Show(SubForm.CreateMonsterBorn(ready));
                return;
            case ButtonIds.AdventurerBed:
                if (facility.facility.NotAnyStaff()) Toast.Add(Language.LT("観光船を呼びましょう"), noticeColor_);
                return;
            case ButtonIds.AssignShelf:
                apdat_.Show(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, facility, land));
                return;
            case ButtonIds.MarriageSelect:
                apdat_.Show(SubForm.CreateMarriageSelect(facility.facility.belongTown, land?.land.owner));
                return;
            case ButtonIds.GiveBirth:
                FamilySystem families = world_.GetSystem<FamilySystem>();
                // A birth needs a living land with a family on it that is expecting; otherwise the
                // touch is ignored.
                if (land.IsAlive() && families.SearchFamilyInLand(land, isExpecting: true) is { } family) families.GiveBirth(family);
                return;
            case ButtonIds.Grown:
                apdat_.Show(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
                return;
        }
    }

    /// <summary>Pays the items that a worn facility asks for, so that it can be used again.</summary>
    internal void UseCountUnlock(Entity facility)
    {
        FacilityData data = facility.facility.data;
        // An item id of -1 means there is no price to pay, so this way of unlocking doesn't apply.
        // Without a town there are no items to pay from.
        if (data.useCountLimitUnlockItemId == -1 || facility.facility.belongTown is not { } town) return;
        ItemData item = Data.itemData[data.useCountLimitUnlockItemId];
        // SubItem both checks and takes the items. When it returns false, the player gets a
        // message and nothing is unlocked.
        if (!apdat_.SubItem(town, item, data.useCountLimitUnlockItemNum))
        {
            // The shop is named only if some material shop offer sells the item. The name comes
            // from the data tables, so it doesn't tell whether the player has built one.
            string? shop = Array.Exists(Data.materialShopData, offer => offer?.saleItemId == item.id)
                ? Array.Find(Data.mapChipData, chip => chip?.category == MapChipData.CATEGORY_MATRIAL_SHOP)?.name : null;
            Toast.Add(shop == null ? Language.LT("<0>が足りません", item.name) : Language.LT("No <0> left. Sold here: <1>", item.name + "\t" + shop),
                AppData.ColorAqua);
            return;
        }
        (int width, int height) = (1, 1);
        // One payment covers the whole rectangle. Cells without a facility are skipped, and a
        // facility without a rectangle counts as 1 by 1.
        if (facility.mapChipRect is { } rect)
        {
            (width, height) = (rect.width, rect.height);
            foreach (Vector2D<int> cell in CellUtil.GetRange(rect.ToRect(), Direction.DOWN))
                if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is { hasFacility: true } chip) Unlock(chip);
        }
        else Unlock(facility);
        // One padlock is shown for the whole group. width / 2 drops the remainder, so widths 1, 2,
        // 3 and 4 move it by zero, half, half and one stepX; the height works likewise along z.
        PositionComponent position = facility.position;
        world_.CreateEffect(
            position.x + world_.map.stepX * (width / 2) / 2, position.y, position.z + world_.map.stepZ * (height / 2) / 2, EffectComponent.TYPE_HOWAN, 0,
            AppData.RSRES_COM, ResCom.Padlock, maxFrame: 20, anim: false);
    }

    private void Unlock(Entity chip)
    {
        // Count and flag are reset together: with the flag alone cleared, the old count would
        // still stand.
        Param.SetValue(chip, Param.UseCount, 0, force: true);
        chip.facility.FlagOff(FacilityComponent.FLAG_USE_COUNT_LOCK);
        // A farm goes back to its first frame, and a feed place gets an animal. This runs per
        // cell, so a 2 by 2 feed place whose cells all have a facility calls GenerateAnimal four
        // times.
        if (chip.mapChip.data.category == MapChipData.CATEGORY_FARM) chip.seb.frame = 0;
        else if (chip.mapChip.data.category == MapChipData.CATEGORY_FEED)
            world_.GetSystem<AnimalSystem>().GenerateAnimal(chip.cell.xi, chip.cell.yi, chip, forZoo: true);
        world_.CreateEffect(chip.position.x, chip.position.y + 10, chip.position.z, EffectIds.KIRAKIRA);
    }
}
