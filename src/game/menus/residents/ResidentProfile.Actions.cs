/*
 * Supplies the buttons at the foot of a resident's profile and carries them out. profileCtrl_
 * selects the set in GetProfileButtons and again the action in PressProfileButton, so a key
 * changed in one has to be changed in the other. Some actions open a menu on top and leave the
 * profile open, others end it. Those that move somebody out of or into a town close all menus and
 * then open the one that shows the outcome.
 */
using system;
using system.form;
using system.friend;

namespace form;

// The buttons of the profile.
public partial class ResidentProfile
{
    /// <summary>
    /// Key is the canvas key that the button stands for, and PressProfileButton tells the buttons
    /// apart by it alone.
    /// </summary>
    private readonly record struct ProfileButton(string Text, int X, int Y, int Key);

    private ProfileButton[] GetProfileButtons()
    {
        // Centres a button 70 pixels wide. If winW_ were 240, a single button would start at 85
        // and a pair at 40 and 130.
        int middle = (winW_ - 70) / 2;
        return profileCtrl_ switch
        {
            RESIDENT_CTRL_ITEM_SELECT => [new("使用する", middle, 195, Canvas.KEY_USER4)],
            RESIDENT_CTRL_FRIEND_DECIDE => [new("決定", middle, 195, Canvas.KEY_USER4)],
            RESIDENT_CTRL_FRIEND_CHECK => [new("お別れ", middle - 45, 195, Canvas.KEY_USER2), new("閉じる", middle + 45, 195, Canvas.KEY_USER3)],
            RESIDENT_CTRL_INHERIT => [new("お別れ", 16, 188, Canvas.KEY_USER2), new("受け継ぐ", 128, 188, Canvas.KEY_USER3)],
            RESIDENT_CTRL_MASTER => [new("師匠にする", 76, 188, Canvas.KEY_USER1)],
            RESIDENT_CTRL_RELOCATION => [new("戻る", 16, 188, Canvas.KEY_USER2), new("決定", 128, 188, Canvas.KEY_USER3)],
            RESIDENT_CTRL_DECIDE_RELOCATION or RESIDENT_CTRL_DECIDE_ASSIGN_CHILD_TO_TOWN =>
                [new("戻る", 16, 188, Canvas.KEY_USER2), new("決定", 122, 188, Canvas.KEY_USER3)],
            RESIDENT_CTRL_APPLAY or RESIDENT_CTRL_RELOCATOR_DETAIL => [new("閉じる", middle, 195, Canvas.KEY_USER3)],
            _ => [new("仲間ﾒﾆｭｰ", 11, 195, Canvas.KEY_USER1), new("育成", 82, 195, Canvas.KEY_USER2), new("装備", 153, 195, Canvas.KEY_USER3)],
        };
    }

    /// <summary>Answers whether the menu has ended.</summary>
    private bool PressProfileButton(int key)
    {
        // resident_ must be set before a button can be pressed, as the actions rely on it.
        Entity human = resident_!;
        // These purposes are handled before the test for friends. Otherwise the button that
        // decides on a helper would do nothing for a friend's resident, since PressFriendButton
        // doesn't know KEY_USER4.
        switch (profileCtrl_)
        {
            case RESIDENT_CTRL_ITEM_SELECT:
                if (key != Canvas.KEY_USER4) return false;
                // The profile closes whether or not the item worked. UseItemOn reports a failure
                // itself.
                UseItemOn(human);
                return Pop();
            case RESIDENT_CTRL_FRIEND_DECIDE:
                if (key != Canvas.KEY_USER4) return false;
                RegisterHelper(human);
                return Pop();
            case RESIDENT_CTRL_INHERIT:
                // The list of pupils opens on top and the profile stays, because the next line
                // returns false for this key.
                if (key == Canvas.KEY_USER3) apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_INHERRIT_SELECT, members: [human], townSwitch: true));
                if (key != Canvas.KEY_USER2) return false;
                apdat_.Push(MakeDialog(LT("<0>さんと\nお別れします", human.human.name), ButtonHaiIIe, method: result =>
                {
                    // Only Yes removes the master, but both answers close all menus and lead back
                    // to a new selection of masters.
                    if (result == Yes) world_.GetSystem<InheritSystem>().RemoveMasterList(human);
                    apdat_.PopAllSubForms();
                    apdat_.Push(CreateInheritSelect());
                }));
                return Pop();
            case RESIDENT_CTRL_MASTER:
                // Returns false since nothing is settled yet: the menus are closed later, when
                // both dialogs have been answered.
                if (key == Canvas.KEY_USER1) AskToMakeMaster(human);
                return false;
        }
        if (isFriend) return PressFriendButton(key);
        switch (profileCtrl_)
        {
            case RESIDENT_CTRL_RELOCATION or RESIDENT_CTRL_DECIDE_RELOCATION or RESIDENT_CTRL_DECIDE_ASSIGN_CHILD_TO_TOWN:
                if (key == Canvas.KEY_USER2) return Pop();
                if (key != Canvas.KEY_USER3) return false;
                // AskToSendAway only puts a question and changes nothing until Yes. SettleInTown
                // acts at once and closes all menus itself, so no Pop is needed here.
                if (profileCtrl_ == RESIDENT_CTRL_RELOCATION) AskToSendAway(human);
                else SettleInTown(human);
                return true;
            case RESIDENT_CTRL_RELOCATOR_DETAIL:
                // Pop runs only if the key matches, as && stops at the first false. Other keys
                // leave the profile open.
                return key == Canvas.KEY_USER3 && Pop();
            default:
                if (key == Canvas.KEY_USER1) apdat_.Push(CreateResidentMenu(human));
                else if (key == Canvas.KEY_USER2) apdat_.Push(CreateResidentGrow(human, residents_, cacheTry: true));
                else if (key == Canvas.KEY_USER3) apdat_.Push(CreateEquipment(human, residents_));
                return false;
        }
    }

    private bool PressFriendButton(int key)
    {
        // If no friend data is found for the owner, the key falls through to the last line, which
        // gives false, and nothing happens.
        if (key == Canvas.KEY_USER2 && MyFriend.GetInstance().GetFriendData(resident_!.ownerPlayer.GetFrindIdInt()) is { } friend)
        {
            apdat_.Push(new FriendForm(FriendForm.TYPE_REFUSE) { friend_ = friend });
            return Pop();
        }
        return key == Canvas.KEY_USER3 && Pop();
    }

    private void UseItemOn(Entity human)
    {
        ItemData item = Data.itemData[usedItemId_];
        // The item is executed first and its result decides the rest. After a failure only the
        // event is started, with neither a display nor a save.
        ItemUsageResult usage = apdat_.ExecuteItem(world_, item.id, usedItemAmount_, human);
        if (!usage.Succeeded)
        {
            apdat_.ExecEvent(usage.FailedEventId);
            return;
        }
        ShowItemUse(item, usage, [human]);
        apdat_.ReserveAutoSave();
    }

    /// <summary>Somebody only becomes the helper once the server has them, so that friends can see them.</summary>
    private void RegisterHelper(Entity human)
    {
        // Shared by the connection's work and Confirm. It starts as false, so a connection that
        // ends without reporting success counts as a failure.
        bool sent = false;
        // Confirm runs when the connection form closes, because sent isn't settled earlier.
        apdat_.Push(ConnectForm.MakeConnectForm(() => sent = GameNetwork.GetInstance().UpdateUserGameData(human), 0, 0, onPop: _ => Confirm()));

        void Confirm()
        {
            if (sent)
            {
                // Written only after success, so a failed upload keeps the previous helper.
                apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] = human.id;
                apdat_.PlaySe(DoneSe);
                apdat_.ReserveAutoSave();
            }
            apdat_.Push(MakeDialog(LT(sent ? "設定しました" : "ネットワーク接続に失敗しました。<br>電波が無いか、通信が許可されていない可能性があります。")));
        }
    }

    // Leaving the town

    private void AskToMakeMaster(Entity human)
    {
        InheritSystem masters = world_.GetSystem<InheritSystem>();
        // With the list of masters full, the button does nothing and no question appears. If the
        // limit is 3, the third master is still accepted and the fourth isn't.
        if (masters.masterHumans.Count >= InheritSystem.GetMaxMasterHuman()) return;
        apdat_.Push(MakeDialog(AskToLeaveForGood(LT(Define.INHERIT_MASTER_DIALOG), "Make <0> a master?", human), ButtonHaiIIe, method: result =>
        {
            if (result != Yes) return;
            apdat_.PlaySe(DoneSe);
            // The resident leaves town only when this second dialog closes, whatever its result.
            // Until then they are still a resident and the menus are still open.
            apdat_.Push(MakeDialog(LT("<0> packs a bag and<br>a blackboard.<br>Pupils may come.", human.human.name), method: _ =>
            {
                // TakeOut hands over the person who left, and that is who joins the masters. Their
                // things are returned here, unlike in SendToRelocationShop.
                masters.AddMasterList(AISystem.TakeOut(human, returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited));
                apdat_.PopAllSubForms();
                apdat_.Push(CreateInheritSelect());
                apdat_.ReserveAutoSave();
            }));
        }));
    }

    /// <summary>
    /// The question is built by AskToLeave, not by AskToLeaveForGood as for a master. Any answer
    /// but Yes changes nothing.
    /// </summary>
    private void AskToSendAway(Entity human) =>
        apdat_.Push(MakeDialog(AskToLeave(LT("Shall <0> move out?", human.human.name), human), ButtonHaiIIe, method: result =>
        {
            if (result == Yes) SendToRelocationShop(human);
        }));

    private void SendToRelocationShop(Entity human)
    {
        // With returnsThings false, nothing is handed back when somebody goes to the shop. They
        // are put on the shop's list before its menu opens, so that it can show them.
        world_.GetSystem<RelocationSystem>().AddRelocator(AISystem.TakeOut(human, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        apdat_.PopAllSubForms();
        apdat_.Push(CreateRelocationSelect(RELOCATION_SELECT_MODE_NORMAL, null));
    }

    /// <summary>Somebody from the relocation shop or a child that has grown up comes to live in the chosen town.</summary>
    private void SettleInTown(Entity human)
    {
        bool isRelocator = profileCtrl_ == RESIDENT_CTRL_DECIDE_RELOCATION;
        apdat_.PopAllSubForms();
        // A relocator is the person shown in the profile, but for a child it's child_ that moves,
        // so that must be set. town_ is needed in both cases. The event gets the entity that
        // MoveToTown returns, not the one shown before.
        Entity resident = isRelocator ? world_.GetSystem<RelocationSystem>().MoveToTown(human, town_!)
            : world_.GetSystem<FamilySystem>().MoveToTown(child_!, town_!);
        apdat_.Push(CreateEventNewResident(resident, isRelocator ? EVENT_NEW_RESIDENT_MODE_RELOCATION : EVENT_NEW_RESIDENT_MODE_NORMAL));
    }
}
