using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace SeasonalContent;

public enum SeasonalContentPhase
{
    Preview = 0,
    Ongoing = 1,
    Results = 2,
    Unknown = int.MaxValue,
}

public enum SeasonalPhaseEvent
{
    Start = 0,
    End = 1,
}

/// <summary>The days on which one phase of a seasonal content is open. Without dates it always is.</summary>
public abstract class SeasonalContentAgent : StoredRecord
{
    [DtdSerializeField] internal DateTime _utcStart = DateTime.MinValue;

    /// <summary>No longer part of it.</summary>
    [DtdSerializeField] internal DateTime _utcEnd = DateTime.MaxValue;

    public DateTime UtcStart => _utcStart;
    public DateTime UtcEnd => _utcEnd;
    public bool IsActive { get; private set; }

    /// <summary>While it is active.</summary>
    public ISeasonalContentDescription? ContentDescription { get; private set; }
    public IPlayerProfile? PlayerProfile { get; private set; }

    public bool Matches(DateTime utcTime) => _utcStart <= utcTime && utcTime < _utcEnd;

    public DateTime GetUtcDate(SeasonalPhaseEvent phaseEvent) => phaseEvent switch
    {
        SeasonalPhaseEvent.Start => _utcStart,
        SeasonalPhaseEvent.End => _utcEnd,
        _ => throw new NotImplementedException($"{phaseEvent}"),
    };

    public bool IsInSeasonalContentPhase(SeasonalContentPhase phase) =>
        ContentDescription?.GetAgent(phase).Exists(agent => ReferenceEquals(agent, this)) ?? false;

    /// <summary>False if it has begun already.</summary>
    public bool Start(ISeasonalContentDescription description, IPlayerProfile playerProfile)
    {
        if (IsActive) return false;
        (ContentDescription, PlayerProfile, IsActive) = (description, playerProfile, true);
        return true;
    }

    public bool End()
    {
        if (!IsActive) return false;
        IsActive = false;
        return true;
    }

    public void Delete()
    {
        End();
        (ContentDescription, PlayerProfile) = (null, null);
    }
}
