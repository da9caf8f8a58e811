using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

// Determines the order of the markers in a lap: straight through, there and back, or with a turn at both ends.
public sealed partial class RaceChrono
{
    private IRaceMarker[] _checkpointSequence = [];

    /// <summary>A lap's markers in driving order. A marker may occur more than once.</summary>
    public IRaceMarker[] CheckpointSequence => _checkpointSequence;
    public bool IsRaceLooping => _settings is { Mode: RouteMode.RoundaboutLoop };
    public bool IsRaceClosed => _settings is { DontLoop: false } && CurrentTrack.IsClosed;

    public void ComputeCheckpointSequence()
    {
        if (RaceModeSettings is not { } settings)
            return;
        int last = _markers.Count - 1;
        if (last < 1 || settings.Mode is not (RouteMode.RoundTrip or RouteMode.RoundaboutLoop))
        {
            _checkpointSequence = Markers;
            return;
        }
        int turn = settings.Mode == RouteMode.RoundTrip ? last : ComputePivotCheckpointIndex();
        _checkpointSequence = [.. Ahead(0, turn), .. Back(turn - 1, 0), .. Ahead(turn + 1, last), .. Back(last - 1, turn + 1)];
    }

    /// <summary>Returns the index of the marker at the first turning point. Only for courses with a turning point at both ends.</summary>
    public int ComputePivotCheckpointIndex() => (int)Maths.Lerp(1f, _markers.Count - 1, Maths.Clamp01(_markers[0].SplineTime));

    /// <summary>Returns whether crossing the start line again finishes a lap.</summary>
    public bool EndIsStart() =>
        (RaceMode is not { } mode || mode.AllowEndAsStart())
        && _settings!.Mode switch
        {
            RouteMode.RoundaboutLoop or RouteMode.RoundTrip => true,
            RouteMode.Normal => IsRaceClosed,
            _ => throw new InvalidOperationException($"There is no route mode {_settings.Mode}"),
        };

    public bool IsCheckpoint(int checkpointSequenceIndex) =>
        _checkpointSequence[checkpointSequenceIndex] switch
        {
            RaceCheckpoint => true,
            RaceStart => checkpointSequenceIndex != 0 && IsRaceLooping,
            _ => false,
        };

    public bool IsNewLapMarker(int checkpointSequenceIndex)
    {
        if (IsRaceLooping)
            return checkpointSequenceIndex == 0;
        IRaceMarker marker = _checkpointSequence[checkpointSequenceIndex];
        return EndIsStart() ? marker is RaceStart : marker is RaceEnd;
    }

    public IRaceMarker GetLapMarker() => _markers[IsRaceLooping || IsRaceClosed ? 0 : ^1];

    /// <summary>Converts a checkpoint index that increases over the laps to an index within the lap.</summary>
    public int GetCheckpointSequenceIndex(int checkpointIndex) =>
        _checkpointSequence.Length == 0 ? checkpointIndex : checkpointIndex % _checkpointSequence.Length;

    /// <summary>Creates the lap's checkpoints for the cars' simulation. Each race needs new ones, because cars write to them.</summary>
    public Checkpoint[] MakeCheckpoints() =>
        Array.ConvertAll(_checkpointSequence, static marker => new Checkpoint(
            marker.Transform.Position,
            marker.Plane,
            marker is RaceStart,
            marker is RaceEnd,
            marker.IsReturnCheckpoint
        ));

    private List<IRaceMarker> Ahead(int first, int last) => _markers.GetRange(first, Math.Max(0, last - first + 1));

    private List<IRaceMarker> Back(int first, int last)
    {
        List<IRaceMarker> way = Ahead(last, first);
        way.Reverse();
        return way;
    }
}
