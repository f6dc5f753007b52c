/*
 * Brings a friend's character to stay at an inn bed. CallFriend turns away a bed with no free
 * staff slot and, until one fetch has succeeded, loads the friend list through a connecting
 * screen. InviteFriend then asks the player, and a yes leads to AddFriend, which creates the
 * resident and assigns it to the bed.
 */
using game.friend;
using system.form;
using system.friend.ui;

namespace ecs;

// Friends' characters can be asked to stay in the realm's inns.
public sealed partial class FacilitySystem
{
    /// <summary>Whether a touch on a friend's bed has fetched the list of friends from the server since this save was loaded.</summary>
    [NotSerialized] private bool isTouchedFriendBedButton_;

    private void CallFriend(Entity bed)
    {
        if (!bed.facility.HasEmptyStaffSlot()) return;
        if (isTouchedFriendBedButton_)
        {
            InviteFriend(bed);
            return;
        }
        // The first lambda stores the outcome that onPop reads. A failed fetch leaves the flag
        // false, so the next touch connects again.
        apdat_.Show(ConnectForm.MakeConnectForm(() => isTouchedFriendBedButton_ = RefreshFriends(), dateCheck: false, onPop: _ =>
        {
            if (isTouchedFriendBedButton_)
            {
                FriendForm.CountFriends();
                InviteFriend(bed);
            }
            else apdat_.Show(SubForm.MakeDialog(0, Language.LT("通信に失敗しました"), Language.LT("了解")));
        }));
    }

    /// <summary>Runs on the connecting screen's thread.</summary>
    private static bool RefreshFriends()
    {
        try
        {
            var friends = FriendData.GetInstance();
            friends.RefreshFriendList();
            GameFriendManager.GetInstance().CgiRefreshFriend(true);
            GameFriendManager.GetInstance().RemoveNotFriend();
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
    }

    public void InviteFriend(Entity friendBed)
    {
        if (FriendData.GetInstance().friendList_.Count == 0)
            apdat_.Show(SubForm.MakeDialog(0, Language.LT("フレンドを招待することが出来ます<br>フレンドを探そう"), Language.LT("了解")));
        else
            apdat_.Show(SubForm.MakeDialog(0, Language.LT("フレンドを招待しますか"), Language.LT("いいえ\tはい"), method: result =>
            {
                if (result == SubForm.Yes) AddFriend(friendBed);
            }));
    }

    private void AddFriend(Entity bed)
    {
        // The player answers some time after the touch, so the bed is checked again here: it may
        // have been destroyed or have lost its town.
        if (bed.IsNullOrDestroyed() || bed.facility.belongTown is not { } town) return;
        (int xi, int yi) = bed.mapChipRect is { } rect ? (rect.xi + rect.width, rect.yi + rect.height / 2) : (bed.cell.xi + 1, bed.cell.yi);
        // The cell lies just past the bed's right column, half way down: a rectangle at (10, 5), 2
        // wide and 3 high, gives (12, 6). Without land there, nobody is invited.
        if (world_.GetSystem<LandSystem>().SearchLand(xi, yi) is not { } land) return;
        if (world_.GetSystem<TownSystem>().AddRandomFriendResident(xi * world_.map.stepX, yi * world_.map.stepZ, town) is not { } friend)
        {
            apdat_.Show(SubForm.MakeDialog(0, Language.LT("招待できる人がいませんでした"), Language.LT("了解")));
            return;
        }
        // This holds the id of the land, not of the bed.
        friend.ai.bl[BKL.FRIEND_STAYING_INN_ENTITY_ID] = land.id;
        bed.facility.AssignStaff(friend);
        apdat_.PlaySe(Sounds.SeKiran2);
        apdat_.Show(SubForm.CreateEventNewResident(friend, SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL));
    }
}
