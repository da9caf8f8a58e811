using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>A car has crossed one of the race's markers. Each car fills the same object every time: copy what you keep.</summary>
public class RaceMarkerCrossedEventArgs() : BaseEventArgs(EventType.CheckpointCrossed)
{
    /// <summary>When the car crossed the marker, on its own clock in seconds.</summary>
    public float Time { get; private set; } = float.MinValue;
    public int RaceLapCount { get; private set; } = int.MinValue;
    public int RaceLapIndex { get; private set; } = int.MinValue;

    /// <summary>The marker's number, which runs on over the laps.</summary>
    public int RaceMarkerIndex { get; private set; } = int.MinValue;
    public IRaceMarker? RaceMarker { get; private set; }
    public bool IsLapFinished { get; private set; }
    public bool IsRaceFinished { get; private set; }
    public int NextRaceMarkerIndex { get; private set; } = int.MinValue;

    /// <summary>The marker to which the car drives next; none after the last lap.</summary>
    public IRaceMarker? NextRaceMarker { get; private set; }
    public bool WillStartNewLap { get; private set; }
    public bool WillFinishRace { get; private set; }
    public int FarthestRaceMarkerCrossedIndex { get; private set; } = int.MinValue;
    public IRaceMarker? FarthestRaceMarkerCrossed { get; private set; }

    public void Set(CheckpointCrossedEventArgs crossing, IRaceMarker[] raceMarkers)
    {
        Time = crossing.Time;
        (RaceLapCount, RaceLapIndex) = (crossing.RaceLapCount, crossing.RaceLapIndex);
        (IsLapFinished, IsRaceFinished) = (crossing.IsLapFinished, crossing.IsRaceFinished);
        (WillStartNewLap, WillFinishRace) = (crossing.WillStartNewLap, crossing.WillFinishRace);
        RaceMarkerIndex = crossing.CheckpointIndex;
        NextRaceMarkerIndex = crossing.NextCheckpointIndex;
        FarthestRaceMarkerCrossedIndex = crossing.FarthestCheckpointCrossedIndex;
        TryGetRaceMarker(raceMarkers, RaceMarkerIndex, out IRaceMarker? marker);
        TryGetRaceMarker(raceMarkers, RaceLapIndex < RaceLapCount ? NextRaceMarkerIndex : int.MinValue, out IRaceMarker? next);
        TryGetRaceMarker(raceMarkers, FarthestRaceMarkerCrossedIndex, out IRaceMarker? farthest);
        (RaceMarker, NextRaceMarker, FarthestRaceMarkerCrossed) = (marker, next, farthest);
    }

    /// <summary>Indices run round the lap in both directions.</summary>
    public static bool TryGetRaceMarker(IRaceMarker[]? raceMarkers, int raceMarkerIndex, out IRaceMarker? raceMarker)
    {
        raceMarker = null;
        if (raceMarkerIndex == int.MinValue || raceMarkers is not { Length: > 0 and int length }) return false;
        raceMarker = raceMarkers[(raceMarkerIndex % length + length) % length];
        return true;
    }

    public override void Clear()
    {
        base.Clear();
        Time = float.MinValue;
        RaceLapCount = RaceLapIndex = RaceMarkerIndex = NextRaceMarkerIndex = FarthestRaceMarkerCrossedIndex = int.MinValue;
        IsLapFinished = IsRaceFinished = WillStartNewLap = WillFinishRace = false;
        RaceMarker = NextRaceMarker = FarthestRaceMarkerCrossed = null;
    }
}
