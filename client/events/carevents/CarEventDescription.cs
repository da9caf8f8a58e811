using QuorProfile;

namespace SeasonalContent;

/// <summary>An event around one car: its races are driven in that car.</summary>
public class CarEventDescription(int uniqueID) : IUnique
{
    internal List<CarEventRaceDescription> _races = [];

    public int UniqueID => uniqueID;

    /// <summary>Counted through the whole event; -1 for a race of another one.</summary>
    public int FindRaceIndex(CarEventRaceDescription raceDesc) => _races.IndexOf(raceDesc);
}

/// <summary>One race of a car event, with what differs from the race on the map.</summary>
public class CarEventRaceDescription
{
    public RaceOverrider Overrider { get; } = new();
}

/// <summary>Leads the player through one phase of a car event.</summary>
public class CarEventAgent(CarEventDescription carEventDescription, QuorCarEventProfile? carEventProfile)
{
    public CarEventDescription CarEventDescription { get; } = carEventDescription;

    /// <summary>None before the player has entered.</summary>
    public QuorCarEventProfile? CarEventProfile { get; } = carEventProfile;
}
