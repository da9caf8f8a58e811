using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Arguments for a car that has crossed a race marker. Each car reuses the same object, so copy what you keep.</summary>
public class RaceMarkerCrossedEventArgs() : BaseEventArgs(EventType.CheckpointCrossed)
{
    /// <summary>Time of the crossing, in seconds of the car's own clock.</summary>
    public float Time { get; private set; } = float.MinValue;
    public int RaceLapCount { get; private set; } = int.MinValue;
    public int RaceLapIndex { get; private set; } = int.MinValue;

    /// <summary>Index of the marker. Indices continue across laps.</summary>
    public int RaceMarkerIndex { get; private set; } = int.MinValue;
    public IRaceMarker? RaceMarker { get; private set; }
    public bool IsLapFinished { get; private set; }
    public bool IsRaceFinished { get; private set; }
    public int NextRaceMarkerIndex { get; private set; } = int.MinValue;

    /// <summary>The next marker for the car. Null after the last lap.</summary>
    public IRaceMarker? NextRaceMarker { get; private set; }
    public bool WillStartNewLap { get; private set; }
    public bool WillFinishRace { get; private set; }
    public int FarthestRaceMarkerCrossedIndex { get; private set; } = int.MinValue;
    public IRaceMarker? FarthestRaceMarkerCrossed { get; private set; }

    public void Set(CheckpointCrossedEventArgs crossing, IRaceMarker[] raceMarkers)
    {
        Time = crossing.Time;
        RaceLapCount = crossing.RaceLapCount;
        RaceLapIndex = crossing.RaceLapIndex;
        IsLapFinished = crossing.IsLapFinished;
        IsRaceFinished = crossing.IsRaceFinished;
        WillStartNewLap = crossing.WillStartNewLap;
        WillFinishRace = crossing.WillFinishRace;
        RaceMarkerIndex = crossing.CheckpointIndex;
        NextRaceMarkerIndex = crossing.NextCheckpointIndex;
        FarthestRaceMarkerCrossedIndex = crossing.FarthestCheckpointCrossedIndex;
        TryGetRaceMarker(raceMarkers, RaceMarkerIndex, out IRaceMarker? marker);
        TryGetRaceMarker(raceMarkers, RaceLapIndex < RaceLapCount ? NextRaceMarkerIndex : int.MinValue, out IRaceMarker? next);
        TryGetRaceMarker(raceMarkers, FarthestRaceMarkerCrossedIndex, out IRaceMarker? farthest);
        RaceMarker = marker;
        NextRaceMarker = next;
        FarthestRaceMarkerCrossed = farthest;
    }

    /// <summary>
    /// Finds a race marker by its index. Indices continue across laps: with 5 markers, the indices -5, 0 and 5 all return the first one.
    /// </summary>
    public static bool TryGetRaceMarker(IRaceMarker[]? raceMarkers, int raceMarkerIndex, out IRaceMarker? raceMarker)
    {
        raceMarker = null;
        if (raceMarkerIndex == int.MinValue || raceMarkers is not { Length: > 0 and int length })
            return false;
        raceMarker = raceMarkers[MathHelper.PositiveModulo(raceMarkerIndex, length)];
        return true;
    }

    public override void Clear()
    {
        base.Clear();
        Time = float.MinValue;
        RaceLapCount = int.MinValue;
        RaceLapIndex = int.MinValue;
        RaceMarkerIndex = int.MinValue;
        NextRaceMarkerIndex = int.MinValue;
        FarthestRaceMarkerCrossedIndex = int.MinValue;
        IsLapFinished = false;
        IsRaceFinished = false;
        WillStartNewLap = false;
        WillFinishRace = false;
        RaceMarker = null;
        NextRaceMarker = null;
        FarthestRaceMarkerCrossed = null;
    }
}
