using game.ui;
using model.conquest;

namespace form;

// Parties for a conquest or the arena, put together from the list of residents.
public partial class ResidentList
{
    /// <summary>The least HP, in percent, with which the game itself puts somebody into a party. The player may choose weaker ones.</summary>
    private const int WeakRate = 20;

    /// <summary>Endless dungeons and special bosses take no stamina.</summary>
    private bool IsConquestFree => conquest_ is null or DungeonConquest { isEndlessDungeon: true } or BossConquest { spBossDataId: not -1 };

    /// <summary>The stamina that it takes to send somebody into the fight.</summary>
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

    /// <summary>
    /// Fills the party with those who are strongest in their present state, as far as the stamina suffices, and with nobody who would fall at once.
    /// Answers how many.
    /// </summary>
    public int RandomChoiceResident()
    {
        party_.Clear();
        int room = isPvPMode ? PvPBattleSystem.PvPJoinMax() : conquest_?.maxMembersNum ?? 0;
        foreach (Entity human in residents_.Where(CanFight).OrderByDescending(e => isPvPMode ? ResidentEvaluation(e) : GetPresentStrength(e)))
        {
            if (party_.Count >= room) break;
            if (isPvPMode || apdat_.CheckStamina(GetConquestCost(human) + party_.Sum(GetConquestCost))) party_.Add(human);
        }
        return party_.Count;
    }

    /// <summary>In the arena people can fight however badly they are hurt.</summary>
    private bool CanFight(Entity e) => e.hasHuman && CanSelectResident(e, land_) && (isPvPMode || Param.GetRate(e, Param.HP) >= WeakRate);

    private void ChooseParty()
    {
        if (RandomChoiceResident() == 0 && residents_.Count > 0)
            Toast.Add(residents_.Exists(CanFight) ? LT("<0>が足りません", StaminaPicture) : LT("Nobody is fit to fight now."));
        apdat_.PlaySe(ChosenSe);
    }
}
