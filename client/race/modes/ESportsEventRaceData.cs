using QuorProfile;
using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Kivo.Race;

namespace RaceData;

/// <summary>A race of an e-sports event.</summary>
public sealed class ESportsEventRaceData(
    ESportsEventDescription? description,
    IRaceEvent? raceEvent,
    IRace? race,
    RaceModeModifier modifier,
    RaceModeDataParameters? parameters,
    float wearDownPerBlock,
    QuorVehicleProfile? carProfile
) : RaceModeData(raceEvent, race, modifier, SegmentType.NoSegment, parameters, wearDownPerBlock, new PlayerVehicleData(carProfile))
{
    /// <summary>Details of the event; null if it has none.</summary>
    public ESportsEventDescription? Description { get; } = description;

    /// <summary>Returns null, because ghosts of these events need no further data.</summary>
    public IJSONExportable? GenerateCustomGhostInfo() => null;
}
