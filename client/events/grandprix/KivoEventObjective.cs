using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>What a session measures. Times are in seconds, ranks start at 1.</summary>
public enum KivoEventObjectiveType
{
    Speed = 0,
    Time = 1,
    Rank = 2,
}

/// <summary>An objective of a session, which compares scores according to its type.</summary>
public class KivoEventObjective : StoredRecord
{
    [DtdSerializeField]
    internal KivoEventObjectiveType _objectiveType;

    public KivoEventObjectiveType ObjectiveType => _objectiveType;

    /// <summary>Returns whether a value reaches the objective.</summary>
    public bool IsScoreBetter(float objectiveValue, float value) =>
        _objectiveType switch
        {
            KivoEventObjectiveType.Speed => value >= objectiveValue,
            KivoEventObjectiveType.Time or KivoEventObjectiveType.Rank => value <= objectiveValue,
            _ => LogInvalidType(),
        };

    /// <summary>
    /// Returns whether the time that belongs to a rank reaches the objective. Logs an error and returns false if the session doesn't measure ranks.
    /// </summary>
    public bool IsSubScoreBetter(float objectiveValue, float value) =>
        _objectiveType == KivoEventObjectiveType.Rank ? value <= objectiveValue : LogInvalidType();

    public virtual JSONNode ToJSON() => new JSONClass { ["type"] = _objectiveType.ToString() };

    private bool LogInvalidType()
    {
        Logger.LogError(GetType().Name, $"unknown type : {_objectiveType}");
        return false;
    }
}
