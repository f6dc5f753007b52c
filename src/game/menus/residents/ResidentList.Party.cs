using model.conquest;

namespace form;

// Parties for a conquest or the arena, put together from the list of residents.
public partial class ResidentList
{
    /// <summary>Endless dungeons and special bosses take no energy.</summary>
    private bool IsConquestFree => conquest_ is null or DungeonConquest { isEndlessDungeon: true } or BossConquest { spBossDataId: not -1 };

    /// <summary>The energy to send somebody there.</summary>
    private int GetConquestCost(Entity member) =>
        IsConquestFree ? 0 : DispatchAreaSelectSystem.GetCost(member.resident.town!, conquest_!.xi, conquest_.yi, member);

    private void ToggleConquestMember(Entity human)
    {
        if (party_.Remove(human)) return;
        if (party_.Count >= (conquest_?.maxMembersNum ?? 0))
        {
            TellPartyFull();
            return;
        }
        apdat_.PlaySe(ChosenSe);
        if (apdat_.CheckStamina(GetConquestCost(human) + party_.Sum(GetConquestCost))) party_.Add(human);
        else TellStaminaShortage();
    }

    /// <summary>Puts the strongest into the party that the energy allows. Answers how many.</summary>
    public int RandomChoiceResident()
    {
        party_.Clear();
        int room = isPvPMode ? PvPBattleSystem.PvPJoinMax() : conquest_?.maxMembersNum ?? 0;
        foreach (Entity human in residents_.Where(e => e.hasHuman && CanSelectResident(e, land_)).OrderByDescending(ResidentEvaluation))
        {
            if (party_.Count >= room) break;
            if (isPvPMode || apdat_.CheckStamina(GetConquestCost(human) * (party_.Count + 1))) party_.Add(human);
        }
        return party_.Count;
    }
}
