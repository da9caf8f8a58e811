using Zorvik.Serialization;

/// <summary>Conditions in a data asset, which must all be met. <see cref="DtdTools"/> stores them together with their types.</summary>
[Storable]
public sealed class ConditionValidator : IBeforeStore, IAfterLoad
{
    /// <summary>The condition types that authors can choose from.</summary>
    public static readonly IReadOnlyList<Type> ConditionTypes =
    [
        typeof(NumericCondition),
        typeof(PayerCondition),
        typeof(VehicleCondition),
        typeof(WorkshopCondition),
        typeof(RaceCondition),
        typeof(MapCondition),
        typeof(UpdateCondition),
        typeof(GameModeCondition),
        typeof(TargetingMessageCondition),
        typeof(DiscountCondition),
        typeof(LeagueCondition),
        typeof(CarEventCondition),
        typeof(PlatformCondition),
        typeof(DefineCondition),
    ];

    [Authored]
    internal byte[] _conditionsByteArray = [];

    [DtdSerializeField]
    internal List<Condition> _conditions = [];

    public bool EvaluateConditions()
    {
        foreach (Condition condition in _conditions)
            if (!condition.Evaluate())
                return false;
        return true;
    }

    public void RemoveCondition(Condition condition) => _conditions.Remove(condition);

    void IBeforeStore.BeforeStore() => _conditionsByteArray = _conditions.Count > 0 ? DtdTools.Serialize(_conditions) : [];

    void IAfterLoad.AfterLoad() =>
        _conditions = _conditionsByteArray.Length > 0 ? DtdTools.Deserialize<List<Condition>>(_conditionsByteArray) ?? [] : [];
}
