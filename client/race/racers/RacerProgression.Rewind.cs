using Vehicle;

// Keeps laps and times correct when the race is rewound or moves forward again.
public partial class RacerProgression
{
    /// <summary>The racer's values before the car crossed a marker. A rewind past the marker swaps them with the current values.</summary>
    /// <param name="LapTime">The lap time that a rewind has removed; null if there is none.</param>
    private readonly record struct Passage(
        int MarkerIndex,
        int LapCount,
        float? LapTime,
        float LastCheckpointTime,
        float LastLapTotalTime,
        float BestLapTime,
        float FinishTime,
        bool ReverseTrack,
        SectorData? Sector,
        float SectorTime,
        float SectorBest,
        bool IsSectorSet
    );

    private readonly List<Passage> _passages = new(64);

    /// <summary>Number of entries in <see cref="_passages"/> that haven't been rewound. All later entries have been rewound.</summary>
    private int _passageCount;

    private void ClearPassages()
    {
        _passages.Clear();
        _passageCount = 0;
    }

    /// <summary>Stores the current values before a crossing changes them.</summary>
    private void RecordPassage(int markerIndex)
    {
        int entry = _chrono.GetCheckpointSequenceIndex(markerIndex);
        SectorData? sector = GetSectorById(_chrono.IsNewLapMarker(entry) ? _sectors.Count - 1 : entry - 1);
        _passages.RemoveRange(_passageCount, _passages.Count - _passageCount);
        _passages.Add(Capture(markerIndex, sector, lapTime: null));
        _passageCount++;
    }

    private void ApplyRewind(RaceMarkerCrossedEventArgs args)
    {
        int marker = args.RaceMarkerIndex;
        int next = args.NextRaceMarkerIndex;
        if (next <= marker)
        {
            while (_passageCount > 0 && _passages[_passageCount - 1].MarkerIndex >= marker)
                SwapPassage(--_passageCount);
        }
        else
        {
            while (_passageCount < _passages.Count && _passages[_passageCount].MarkerIndex <= marker)
                SwapPassage(_passageCount++);
        }
        HasCrossedStartLine = next > 0;
        // Marker 0 is the start line. Before the car crosses it, the next checkpoint is marker 1, as on the grid.
        next = Math.Max(1, next);
        if (NextCheckpointIndex == next)
            return;
        CurrentCheckpointIndex = next - 1;
        NextCheckpointIndex = next;
        CurrentLap = args.RaceLapIndex;
        RaiseNextMarker(_chrono.GetCheckpointSequenceIndex(next), CurrentCheckpointIndex);
    }

    private void SwapPassage(int index)
    {
        Passage other = _passages[index];
        int lapCount = _lapTimes.Count;
        float? takenBack = lapCount > other.LapCount ? _lapTimes[^1] : null;
        _passages[index] = Capture(other.MarkerIndex, other.Sector, takenBack);
        if (takenBack is not null)
            _lapTimes.RemoveAt(lapCount - 1);
        if (other.LapTime is { } again)
            _lapTimes.Add(again);
        LastCheckpointTime = other.LastCheckpointTime;
        _lastLapTotalTime = other.LastLapTotalTime;
        BestLapTime = other.BestLapTime;
        FinishLineCrossTime = other.FinishTime;
        ReverseTrack = other.ReverseTrack;
        other.Sector?.Restore(other.SectorTime, other.SectorBest, other.IsSectorSet);
        LapTimeInSeconds = ComputeLapTime(_racer.Actor!.Dynamics.Time);
    }

    private Passage Capture(int markerIndex, SectorData? sector, float? lapTime) =>
        new(
            markerIndex,
            _lapTimes.Count,
            lapTime,
            LastCheckpointTime,
            _lastLapTotalTime,
            BestLapTime,
            FinishLineCrossTime,
            ReverseTrack,
            sector,
            sector?.SectorTime ?? NoTime,
            sector?.BestTime ?? NoTime,
            sector is { IsSet: true }
        );
}
