namespace ecs;

public sealed partial class FacilityComponent
{
    /// <summary>
    /// What neighbouring facilities do to this one, by category. Not saved: the around-effect system adds
    /// everything again when it starts.
    /// </summary>
    [NotSerialized] public AroundEffectCache?[]? aroundEffects_;

    /// <param name="type">The parameter that the effects are for; -1 when it's no single one, as for recovery.</param>
    public int GetAroundEffectValue(int category, int type) =>
        aroundEffects_?[category]?.ValueTable.GetValueOrDefault(type) ?? 0;

    public int GetRecoveryRate(int paramId) =>
        (GetAroundEffectValue(FacilityData.AroundEffect.CategoryRecovery, type: -1) + 100) * data.GetRecoveryRate(paramId) / 100;

    public int GetBonusParamExp(int paramId) =>
        data.GetBonusParamExp(paramId, limitLevel)
        * (GetAroundEffectValue(FacilityData.AroundEffect.CategoryExp, paramId) + 100) / 100;

    public bool HasBonusParam(int paramId) => GetBonusParamExp(paramId) > 0;

    /// <summary>The parameters that a user gains experience in. The level makes no difference.</summary>
    public IEnumerable<FacilityData.BonusParam> GetAvailableBonusParams(int level)
    {
        for (int i = 0; i < data.bonusParameters.Length; i++)
            if (GetBonusParamExp(i + 10) is var exp and > 0) yield return new FacilityData.BonusParam(i + 10, exp);
    }

    public IEnumerable<FacilityData.BonusParam> GetAvailableBonusParams() => GetAvailableBonusParams(level);

    public int GetAttackPriority() =>
        Math.Max(100 - GetAroundEffectValue(FacilityData.AroundEffect.CategoryTargetCost, type: -1), 0) * data.attackPriority / 100;

    public void AddAroundEffect(FacilityData.AroundEffect effect)
    {
        aroundEffects_ ??= new AroundEffectCache?[FacilityData.AroundEffect.CategoriesNum];
        Dictionary<int, int> values = (aroundEffects_[effect.Category] ??= new AroundEffectCache()).ValueTable;
        values[effect.Type] = values.GetValueOrDefault(effect.Type) + effect.Value;
    }

    public void RemoveAroundEffect(FacilityData.AroundEffect effect)
    {
        if (aroundEffects_?[effect.Category]?.ValueTable is not { } values || !values.TryGetValue(effect.Type, out int value))
            return;
        value = Math.Max(value - effect.Value, 0);
        if (value > 0)
        {
            values[effect.Type] = value;
            return;
        }
        values.Remove(effect.Type);
        if (values.Count > 0) return;
        aroundEffects_[effect.Category] = null;
        if (Array.TrueForAll(aroundEffects_, cache => cache == null)) aroundEffects_ = null;
    }

    public void ClearAroundEffects()
    {
        if (aroundEffects_ != null) Array.Clear(aroundEffects_);
    }
}
