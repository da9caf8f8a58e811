using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>The condition for a reward tier: a range of ranks or points, or a percentage of players.</summary>
public sealed class GPEventValueCondition : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal ConditionType _conditionType = ConditionType.Percent;

    /// <summary>Lower limit of the range, which is exclusive.</summary>
    [DtdSerializeField]
    internal int _minValue;

    [DtdSerializeField]
    internal int _maxValue = int.MaxValue;

    [DtdSerializeField]
    internal int _maxPlayers = int.MaxValue;

    public enum ConditionType
    {
        Rank = 0,
        Points = 1,
        Percent = 2,
    }

    public ConditionType RewardConditionType => _conditionType;
    public int MinValue => _minValue;
    public int MaxValue => _maxValue;

    /// <summary>Has no effect, because the services ignore it.</summary>
    public int MaxPlayers => _maxPlayers;

    public bool IsValid(double value) => _minValue < value && value <= _maxValue;

    public void Delete() { }
}
