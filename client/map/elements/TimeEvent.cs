using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>An event with a beginning and an end.</summary>
public class TimeEvent : Event;

/// <summary>One race for a day, which the server hands out. It is never stored with the map.</summary>
public class DailyEvent : TimeEvent
{
    public DailyEvent() => _type = MapElementType.DailyEvent;

    // Universal time.
    public DateTime StartDate { get; set; } = DateTime.MinValue;
    public DateTime EndDate { get; set; } = DateTime.MaxValue;
    public RaceModeType RaceMode { get; set; }
    public List<Reward> Rewards { get; set; } = [];
}

public sealed class DailyEventSolo : DailyEvent
{
    public DailyEventSolo() => _type = MapElementType.DailyEventSolo;
}

/// <summary>Against other players.</summary>
public sealed class DailyEventPvP : DailyEvent
{
    public DailyEventPvP() => _type = MapElementType.DailyEventPvP;
}

/// <summary>Players race each other's times.</summary>
public class EventPvP : TimeEvent
{
    [DtdSerializeField] internal RewardPool _dailyRewards = new();
    [DtdSerializeField] internal RewardPool _finalRewards = new();

    public EventPvP() => _type = MapElementType.EventPvP;

    // By rank.
    public RewardPool DailyRewards { get => _dailyRewards; set => _dailyRewards = value; }
    public RewardPool FinalRewards { get => _finalRewards; set => _finalRewards = value; }
}

/// <summary>Its places count for the leagues.</summary>
public sealed class EventRanked : EventPvP
{
    public EventRanked() => _type = MapElementType.EventRanked;
}

/// <summary>What an e-sports event races.</summary>
public sealed class ESportsEvent : EventPvP
{
    public ESportsEvent() => _type = MapElementType.ESportsEvent;
}
