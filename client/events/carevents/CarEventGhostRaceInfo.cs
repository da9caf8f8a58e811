/*
 * Identifies the race by its event's UID and its index, both read once at construction, and writes
 * them to JSON.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>The race of a car event in which a ghost was driven.</summary>
public sealed class CarEventGhostRaceInfo(CarEventDescription eventDescription, CarEventRaceDescription eventRaceDescription)
    : IJSONExportable
{
    private readonly int _eventDescriptionUID = eventDescription.UniqueID;
    /// <summary>
    /// Counts across tiers: after a tier of 3 races, the next tier's first race has index 3.
    /// </summary>
    private readonly int _eventRaceIndex = eventDescription.FindRaceIndex(eventRaceDescription);

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(_eventDescriptionUID),
            [Keys.CurrentRaceIndex.Value] = JSONNode.Text(_eventRaceIndex),
        };
}
