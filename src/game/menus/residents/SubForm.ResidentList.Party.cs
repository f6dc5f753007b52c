using game.ui;
using model.conquest;

namespace form;

// Parties for a conquest or the arena, put together from the list of residents.
public sealed partial class SubForm
{
    // How much the strength of a fighter counts.
    private static readonly (int Id, int Weight)[] fightingParams_ =
        [(Param.HP, 100), (Param.MP, 50), (Param.Attack, 150), (Param.Defense, 150), (Param.Agility, 150), (Param.Luck, 50)];

    private static void TellPartyFull()
    {
        Toast.Clear();
        Toast.Add(LT("最大人数に達しています"), Toast.COLOR_AQUA);
    }

    /// <summary>Endless dungeons and special bosses take no energy.</summary>
    private bool IsConquestFree => conquest_ is null or DungeonConquest { isEndlessDungeon: true } or BossConquest { spBossDataId: not -1 };

    /// <summary>The energy to send somebody there.</summary>
    private int GetConquestCost(Entity member) =>
        IsConquestFree ? 0 : DispatchAreaSelectSystem.GetCost(member.resident.town!, conquest_!.xi, conquest_.yi, member);

    private void ToggleConquestMember(Entity human)
    {
        if (entities2_.Remove(human)) return;
        if (entities2_.Count >= (conquest_?.maxMembersNum ?? 0))
        {
            TellPartyFull();
            return;
        }
        apdat_.PlaySe(ChosenSe);
        if (apdat_.CheckStamina(GetConquestCost(human) + entities2_.Sum(GetConquestCost))) entities2_.Add(human);
        else TellStaminaShortage();
    }

    /// <summary>Offers to fill it up, unless it is full.</summary>
    private void TellStaminaShortage()
    {
        if (world_.realmEntity.parameter.GetRate(Param.Stamina) < 100)
            apdat_.Push(MakeStaminaRecoverDialog(LT("<0>が不足しています。<br>最大まで回復します", LT(Param.Names[Param.Stamina])), StaminaSystem.CalcRecoverCost()));
        else
        {
            Toast.Clear();
            Toast.Add(LT("<0>が不足しています", StaminaPicture), Toast.COLOR_AQUA);
        }
    }

    /// <summary>Puts the strongest into the party that the energy allows. Answers how many.</summary>
    public int RandomChoiceResident()
    {
        entities2_.Clear();
        int room = isPvPMode ? PvPBattleSystem.PvPJoinMax() : conquest_?.maxMembersNum ?? 0;
        foreach (Entity human in entities_.Where(e => e.hasHuman && CanSelectResident(e, entity1_)).OrderByDescending(ResidentEvaluation))
        {
            if (entities2_.Count >= room) break;
            if (isPvPMode || apdat_.CheckStamina(GetConquestCost(human) * (entities2_.Count + 1))) entities2_.Add(human);
        }
        return entities2_.Count;
    }

    public static int ResidentEvaluation(Entity e) => fightingParams_.Sum(param => Param.Get(e, param.Id) switch
    {
        null => 0,
        { hasMaxValue: true } => param.Weight * Param.GetMaxValue(e, param.Id),
        _ => param.Weight * Param.GetValue(e, param.Id),
    });
}
