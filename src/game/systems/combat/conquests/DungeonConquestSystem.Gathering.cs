using model.conquest;
using resource;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// From the choice of a party until it stands at the entrance.
public sealed partial class DungeonConquestSystem
{
    /// <summary>
    /// Whether somebody can be chosen for a party. Residents, but not friends' characters, mustn't have a ruler's job or be busy with a study.
    /// </summary>
    public static bool CanJoin(Entity resident, bool isFriend) => IsAtHand(resident)
        && (isFriend || resident.human.job.group != 0 && !resident.world.GetSystem<ResearchSystem>().IsAttached(resident));

    /// <summary>False for people who lie wounded or are away: a party would have to wait for them, perhaps for hours.</summary>
    internal static bool IsAtHand(Entity resident) => resident.ai.state != HumanComponent.STATE_DOWN
        && !resident.human.Check(HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DATE);

    public void StartConquest(DungeonConquest? conquest)
    {
        if (conquest is not { state: (int)State.None }) return;
        ChangeState(conquest, State.WaitingForMember);
        ConquestParty.Send(conquest);
        apdat_.save.ints![AppData.SAVEI_DUNGEON_SORTIE_COUNT]++;
    }

    public int CountArrivedMember(Conquest conquest) => ConquestParty.CountArrived(conquest);

    public bool CheckAllMemberArrived(Conquest conquest) => ConquestParty.AreAllThere(conquest);

    public void OnArrivedAtConquestPlace(Entity resident)
    {
        if (ConquestParty.GetConquestId(resident, Conquest.Type.Dungeon) is { } id && SearchConquest(id) is { } conquest)
            EnterIfComplete(conquest);
    }

    private void EnterIfComplete(DungeonConquest conquest)
    {
        if (conquest is { state: (int)State.WaitingForMember, membersNum: > 0 } && CheckAllMemberArrived(conquest))
            StartAdvancing(conquest);
    }

    public void CancelConquest(DungeonConquest conquest)
    {
        if (conquest.state != (int)State.WaitingForMember) return;
        ChangeState(conquest, State.None);
        foreach (Entity member in ConquestParty.GetMembers(conquest))
            if (ConquestParty.GetConquestId(member, Conquest.Type.Dungeon) == conquest.id) ConquestParty.SendHome(member);
    }

    /// <summary>When the last resident of the party has died, the conquest is lost.</summary>
    public void OnHumanDied(HumanDiedEventArgs args)
    {
        if (ConquestParty.Bury(args.Human, Conquest.Type.Dungeon, conquestTable_) is not { } conquest) return;
        if (conquest.membersNum > 0) EnterIfComplete(conquest);
        else Lose(conquest);
    }

    public void OnButtonTouch(TouchEvent touchEvent, Entity entity)
    {
        if (buttons_.GetTouched(touchEvent) is not { } id || SearchConquest(id) is not { } conquest) return;
        switch (touchEvent.component!.value)
        {
            case ButtonIds.CancelConquest when conquest.state == (int)State.WaitingForMember:
                ConquestButtons.AskToCancel(() => CancelConquest(conquest));
                break;
            case ButtonIds.StartConquestNow when conquest.state == (int)State.WaitingForMember && CountArrivedMember(conquest) > 0:
                ConquestParty.LeaveOthersBehind(conquest);
                StartAdvancing(conquest);
                break;
            case ButtonIds.Conquest when conquest.state == (int)State.WaitingForMember:
                buttons_.Focus(conquest);
                break;
            case ButtonIds.Conquest when conquest.state == (int)State.None:
                apdat_.Show(SubForm.CreateConquestMemberSelect(conquest));
                break;
            case ButtonIds.Conquest:
                enlarged_ = enlarged_ == conquest ? null : conquest;
                break;
        }
    }

    /// <summary>The view into a cave gets small again; false when none is large.</summary>
    public bool Shrink()
    {
        DungeonConquest? large = enlarged_;
        enlarged_ = null;
        return large != null && conquestTable_.ContainsValue(large) && HasWindow(large);
    }

    // Offered, but not used by this game.

    public void CancelMemberConquest(Entity member) => ConquestParty.Release(member);
}
