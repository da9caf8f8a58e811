namespace Zorvik.Kivo.Race;

/// <summary>The part of a race weekend that is driven.</summary>
public enum SegmentType
{
    Qualifying = 0,
    RaceStart = 1,
    Overtaking = 2,
    PitStop = 3,
    RaceFinish = 4,

    /// <summary>One of the others, chosen at random.</summary>
    Random = 5,
    NoSegment = 6,
    Count = 7,
}
