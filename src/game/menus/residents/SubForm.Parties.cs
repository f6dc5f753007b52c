using game.ui;

namespace form;

// What is shared by all menus in which the player puts a party together.
public abstract partial class SubForm
{
    protected const string StaminaPicture = "<pic=stamina>";

    // How much each parameter counts for the strength of a fighter.
    private static readonly (int Id, int Weight)[] fightingParams_ =
        [(Param.HP, 100), (Param.MP, 50), (Param.Attack, 150), (Param.Defense, 150), (Param.Agility, 150), (Param.Luck, 50)];

    protected static void TellPartyFull()
    {
        Toast.Clear();
        Toast.Add(LT("最大人数に達しています"), Toast.COLOR_AQUA);
    }

    /// <summary>Tells the player that there's too little stamina, and offers to fill it up unless it's full already.</summary>
    protected void TellStaminaShortage()
    {
        if (world_.realmEntity.parameter.GetRate(Param.Stamina) < 100)
            apdat_.Push(MakeStaminaRecoverDialog(LT("<0>が不足しています。<br>最大まで回復します", LT(Param.Names[Param.Stamina])), StaminaSystem.CalcRecoverCost()));
        else
        {
            Toast.Clear();
            Toast.Add(LT("<0>が不足しています", StaminaPicture), Toast.COLOR_AQUA);
        }
    }

    /// <summary>The strength of a fighter with the health that they have now.</summary>
    protected static long GetPresentStrength(Entity e) => (long)ResidentEvaluation(e) * Param.GetRate(e, Param.HP);

    public static int ResidentEvaluation(Entity e) => fightingParams_.Sum(param => Param.Get(e, param.Id) switch
    {
        null => 0,
        { hasMaxValue: true } => param.Weight * Param.GetMaxValue(e, param.Id),
        _ => param.Weight * Param.GetValue(e, param.Id),
    });
}
