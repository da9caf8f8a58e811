using QuorProfile;
using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Kivo.Race;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace RaceData;

/// <summary>A race of a car event, driven in the event's car.</summary>
public sealed class CarEventRaceData(
    CarEventAgent agent,
    CarEventRaceDescription? eventRaceDescription,
    IRaceEvent? raceEvent,
    IRace? race,
    RaceModeModifier modifier,
    RaceModeDataParameters? parameters,
    float wearDownPerBlock
)
    : RaceModeData(
        raceEvent,
        race,
        modifier,
        SegmentType.NoSegment,
        parameters,
        wearDownPerBlock,
        new PlayerVehicleData(agent.CarEventProfile?.Vehicles.Find(static _ => true))
    )
{
    public CarEventAgent? Agent { get; private set; } = agent;
    public CarEventRaceDescription? EventRaceDescription { get; private set; } = eventRaceDescription;
    public QuorCarEventProfile? EventProfile { get; private set; } = agent.CarEventProfile;
    public CarEventDescription? EventDescription { get; private set; } = agent.CarEventDescription;

    public override IJobsOwnerProfile? GetOwnerProfile() => EventProfile;

    public void ApplyRaceModeOverrides()
    {
        if (Race is MapRace race)
            EventRaceDescription?.Overrider.ApplyOverrides(race);
    }

    public void ClearRaceModeOverrides()
    {
        if (Race is MapRace race)
            EventRaceDescription?.Overrider.RemoveOverrides(race);
    }

    /// <summary>Moves the player on to the event's next race.</summary>
    public void IncrementRaceIndex()
    {
        if (EventProfile is not null)
            EventProfile.CurrentRaceIndex++;
    }

    /// <summary>Whether this is the player's next race in the event. Repeats of earlier races don't count.</summary>
    public bool IsNextRace =>
        EventRaceDescription is { } driven
        && EventProfile is { } progress
        && ReferenceEquals(EventDescription?.FindRaceFromGlobalIndex(progress.CurrentRaceIndex), driven);

    /// <summary>Returns the data that is stored with the player's ghost.</summary>
    public IJSONExportable? GenerateCustomGhostInfo() =>
        EventRaceDescription is null || EventDescription is null ? null : new CarEventGhostRaceInfo(EventDescription, EventRaceDescription);

    public override void Delete()
    {
        base.Delete();
        Agent = null;
        EventRaceDescription = null;
        EventProfile = null;
        EventDescription = null;
    }
}
