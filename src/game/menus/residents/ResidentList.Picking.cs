/*
 * Carries out what a pick from the list means, which purpose_ decides: opening another screen,
 * changing party_, or settling a matter at once and closing the list. The second half handles
 * explorers, who are sent out, moved, called home or resumed through the dispatch systems.
 * ChooseDispatchPlace is the common way to the choice of a place and closes the list. Questions
 * are answered in callbacks that run later, so what was true when a dialog opened may need another
 * look there.
 */
namespace form;

// What choosing someone from the list of residents does.
public partial class ResidentList
{
    private void PickResident(Entity human)
    {
        switch (purpose_)
        {
            case RESIDENT_LIST_MODE_NORMAL:
                apdat_.Push(CreateResidentProfile(human, RESIDENT_CTRL_NORMAL, residents: residents_));
                break;
            case RESIDENT_LIST_MODE_LAND_GIVE:
                // This purpose needs land_ to be set.
                apdat_.Push(CreateLandSetting(human, land_!));
                break;
            case RESIDENT_LIST_MODE_RESIDENTS_SWAP:
                // Two owners exchange their houses, and nobody loses anything.
                if (LandSystem.IsHouseowner(human)) TakeOver(human);
                else AskToTakeOver(human);
                break;
            case RESIDENT_LIST_MODE_EXPLORER_SELECT:
                PickExplorer(human);
                break;
            case RESIDENT_LIST_MODE_STAFF_SELECT:
                // Has to be set before Pop closes the list.
                Answer = human;
                Pop();
                break;
            case RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT or RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND:
                // The size of the party and the stamina are checked there, and a second pick takes
                // the member out again.
                ToggleConquestMember(human);
                break;
            case RESIDENT_LIST_MODE_LODGER_SELECT:
                // The land may have no living building. Then no post is given, but the resident
                // moves in all the same.
                if (facility_.IsAlive()) facility_!.facility.AssignStaff(human);
                LandPlaceSystem.AddLodger(land_, human);
                InfoSystem.AddPopup(world_, LT("<0> has moved in.", human.human.name));
                apdat_.PlaySe(DoneSe);
                Pop();
                break;
            case RESIDENT_LIST_MODE_PVP_SELECT:
                // A second pick takes somebody out again, before the limit is looked at, so a full
                // party can still be changed.
                if (party_.Remove(human)) break;
                // Entries without a human part don't use up a place.
                if (party_.Count(member => member.hasHuman) >= PvPBattleSystem.PvPJoinMax()) TellPartyFull();
                else
                {
                    party_.Add(human);
                    apdat_.PlaySe(ChosenSe);
                }
                break;
            case RESIDENT_LIST_MODE_INHERRIT_SELECT:
                // The first of party_ gives the experience and the one picked here receives it, so
                // party_ must already hold somebody.
                Entity master = party_[0];
                string question = LT("<0>さんに<br><1>さんの<br>経験値を引き継ぎます", [human.human.name, master.human.name]);
                apdat_.Push(MakeDialog(question, ButtonHaiIIe, method: result =>
                {
                    if (result == Yes) apdat_.Push(CreateInheritProdction(master, human));
                }));
                break;
            case RESIDENT_LIST_MODE_MASTER_CREATE:
                apdat_.Push(CreateResidentProfile(human, RESIDENT_CTRL_MASTER));
                break;
            case RESIDENT_LIST_MODE_RELOCATION_SELECT:
                apdat_.Push(CreateResidentProfile(human, RESIDENT_CTRL_RELOCATION));
                break;
            case RESIDENT_LIST_MODE_ITEM_USE:
                apdat_.Push(CreateResidentProfile(human, RESIDENT_CTRL_ITEM_SELECT, givenId_, givenAmount_, residents: residents_));
                break;
            case RESIDENT_LIST_MODE_EQUIP:
                // For this purpose givenId_ is an index of equipData. The piece is put on at once,
                // and the message only reports it.
                EquipData equip = Data.equipData[givenId_];
                AISystem.PutOn(human, equip);
                // The names are found by the position of the slot, so both arrays must keep the
                // same order and contain the slot of the piece; IndexOf would give -1 otherwise.
                string text = LT("<0> <1>を\n装備しました。", [LT(EQUIP_SLOT_NAMES[Array.IndexOf(EQUIP_SLOTS, equip.slot)]), equip.name]);
                // The list stays until the message is closed and then passes the result on as its
                // own.
                apdat_.Push(CreateMessageBox(text, ChosenSe), result => Pop(result));
                apdat_.ReserveAutoSave();
                break;
        }
    }

    private void AskToTakeOver(Entity human)
    {
        // Reads the present owner of the land, so it may be called only for land that has one.
        string question = LT("Give the house to <0>?<br><co=d94646><1> loses their home.</co>", [human.human.name, land_!.land.owner!.human.name]);
        // Only a lodger leaves somebody. Who has given a house away is still close to its lodgers.
        if (LandSystem.IsLodger(human)) question += world_.GetSystem<CoupleSystem>().TellParting(human);
        apdat_.Push(MakeDialog(question, ButtonHaiIIe, method: result =>
        {
            if (result == Yes) TakeOver(human);
        }));
    }

    private void TakeOver(Entity human)
    {
        // The shared end of both ways to take over a house. The swap comes before the autosave is
        // reserved, so that it is part of what gets saved. At the end all sub forms close, not
        // just this list.
        LandPlaceSystem.SwapResidents(world_, land_, human);
        InfoSystem.AddPopup(world_, LT("<0> has moved in.", human.human.name));
        apdat_.PlaySe(DoneSe);
        apdat_.ReserveAutoSave();
        apdat_.PopAllSubForms();
    }

    // Explorers

    private IEnumerable<Entity> SuspendedExplorers => Towns.currentTown is { } town ? world_.GetSystem<DispatchSystem>().SearchSuspendedExplorers(town) : [];

    private static bool IsOut(Entity human) => human.human.Check(HumanComponent.FLAG_DISPATCH);

    /// <summary>
    /// Somebody who is already out can't set out again; the rest is up to the general rule for
    /// choosing residents.
    /// </summary>
    private bool CanLeave(Entity human) => !IsOut(human) && CanSelectResident(human, land_);

    /// <summary>
    /// All who set out together to explore, the strongest first. From the town those go who are well enough, but never the ruler. If explorers are to
    /// go on from a place that they have reached, all of them go.
    /// </summary>
    private IEnumerable<Entity> Crowd => residents_.Where(e => e.IsAlive()
        && (dispatch_ != null || CanLeave(e) && !e.human.job.isKing && Param.GetRate(e, Param.HP) >= Well)).OrderByDescending(e => e.parameter[Param.HP].level);

    /// <summary>The least HP for setting out together with the others, in percent.</summary>
    private const int Well = 50;

    private void PickExplorer(Entity human)
    {
        // Whoever is at home goes straight on to the choice of a place. Whoever is out brings up a
        // question first: come home, change the place, or follow them with the soft key.
        if (!IsOut(human))
        {
            ChooseDispatchPlace(human, isChangeLocation: false);
            return;
        }
        apdat_.Push(MakeDialog(LT("<0>さんの派遣内容\nを変更しますか?", human.human.name), "帰還する\t場所変更", DispatchSystem.ChangePlace, title: "確認",
            softLabelLeft: AppData.SOFT_FOCUS, onSoftLabelLeft: () => Follow(human), method: result => ChangeDispatch(human, result)));
    }

    /// <summary>
    /// The others are handed over together with the first explorer, so one choice of a place serves
    /// them all.
    /// </summary>
    private void ChooseDispatchPlace(Entity human, bool isChangeLocation, params Entity[] others)
    {
        // The order of the list is handed over before the list closes.
        world_.GetSystem<DispatchSystem>().KeepOrder(residents_);
        world_.GetSystem<DispatchAreaSelectSystem>().SetExplorer(human, isChangeLocation, others);
        apdat_.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        Pop();
    }

    private void ChangeDispatch(Entity human, int result)
    {
        // The explorer may be gone by the time the dialog is answered. An answer other than the
        // two below changes nothing.
        if (!human.IsAlive()) return;
        if (result == DispatchSystem.ChangePlace) ChooseDispatchPlace(human, isChangeLocation: true);
        else if (result == DispatchSystem.ComeHome)
        {
            world_.GetSystem<DispatchAreaSelectSystem>().CancelExplore(human);
            InfoSystem.AddPopup(world_, LT("<0>さんが帰還します。", human.human.name));
            // The order is kept before the refresh rebuilds the list, which is needed because the
            // person's state has changed.
            world_.GetSystem<DispatchSystem>().KeepOrder(residents_);
            RefreshResidentList();
        }
    }

    private void AskToReturnAll()
    {
        // With nobody out there is nothing to ask.
        if (!residents_.Exists(IsOut)) return;
        apdat_.Push(MakeDialog(LT("派遣中の人を全員帰還させます"), "戻る\t帰還する", method: result =>
        {
            if (result != Yes) return;
            // The copy fixes who is called home before the loop starts, since calling somebody
            // home can change the very flag that the query filters by.
            foreach (Entity human in residents_.Where(IsOut).ToArray())
                world_.GetSystem<DispatchSystem>().CancelExplore(human);
            RefreshResidentList();
        }));
    }

    private void AskToResumeAll()
    {
        // Ends quietly without a current town or without suspended explorers. The array keeps the
        // same people for the question and for the answer.
        if (Towns.currentTown is not { } town || SuspendedExplorers.ToArray() is not { Length: > 0 } explorers) return;
        // The player shall not pay to explore places without fog: explorers who have none left around them are sent to other fog, if there's any.
        Entity[] done = world_.GetSystem<AreaSystem>().CountSleeping() > 0 ? Array.FindAll(explorers, e => !DispatchSystem.HasFogLeft(e)) : [];
        // Those who go on where they are. Of 5 explorers with 2 out of fog, 3 stay and 2 need a
        // new place; if no other fog is left, done is empty and all 5 stay.
        Entity[] staying = [.. explorers.Except(done)];
        // There was at least one explorer, so an empty staying means that done[0] exists. No
        // stamina is asked for here, as nobody resumes at their old place.
        if (staying.Length == 0)
        {
            ChooseDispatchPlace(done[0], isChangeLocation: true, done[1..]);
            return;
        }
        DispatchSystem dispatches = world_.GetSystem<DispatchSystem>();
        // Only those who stay are counted. One without a dispatch on record adds 0.
        int cost = staying.Sum(e => dispatches.SearchDispatch(e) is { } place ? DispatchAreaSelectSystem.GetCost(town, place.xi, place.yi, e) : 0);
        string text = LT("<0>の派遣を<br>全員再開します<br><pic=stamina> <1>/<2>", [town.town.shownName, apdat_.GetStamina(), cost]);
        string buttons = LT("<0>\t<po=lm><pic=stamina><1>&<po=rm><bo=fefefe><2></bo>", [LT("戻る"), Lib.NumOnButton(cost), LT("再開")]);
        apdat_.Push(MakeDialog(text, buttons, method: result =>
        {
            if (result != Yes) return;
            // Resuming waits for the callback of the payment, so nobody sets out on the "yes"
            // alone.
            apdat_.PayCost(cost, AppData.CURRENCY_STAMINA, _ =>
            {
                foreach (Entity human in staying) dispatches.ResumeExplore(human);
                // Looks again at who is still alive, as time has passed since the question. If
                // nobody is left, no place is chosen and the list stays open.
                if (Array.FindAll(done, e => e.IsAlive()) is [var first, .. var others]) ChooseDispatchPlace(first, isChangeLocation: true, others);
            });
        }));
    }
}
