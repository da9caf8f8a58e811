using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

/// <summary>The course of a race: its markers, and the order in which a lap passes them.</summary>
public sealed class RaceChrono : Engine.Component
{
    private readonly List<IRaceMarker> _markers = [];
    private IRaceMarker[] _checkpointSequence = [];
    private IRaceModeSettings? _settings;
    private IRaceMode? _raceMode;
    private RaceMarkerGraphics? _graphics;

    /// <summary>A copy of the list of markers. The first marker is the start. On an open course, the last marker is the end.</summary>
    public IRaceMarker[] Markers => [.. _markers];
    public int MarkerCount => _markers.Count;
    public RaceStart? Start => _markers[0] as RaceStart;

    /// <summary>A lap's markers in driving order. A marker may occur more than once.</summary>
    public IRaceMarker[] CheckpointSequence => _checkpointSequence;
    public bool IsRaceLooping => _settings is { Mode: RouteMode.RoundaboutLoop };
    public bool IsRaceClosed => _settings is { DontLoop: false } && CurrentTrack.IsClosed;

    /// <summary>The settings of the race; null for a course that was never loaded.</summary>
    public IRaceModeSettings? RaceModeSettings => _settings.Alive;
    public IRaceMode? RaceMode => _raceMode.Alive;

    public void Init(IRaceModeSettings settings, RaceMarkerGraphics? graphics, bool keepRaceMarkers)
    {
        _settings = settings;
        _graphics = graphics;
        if (!keepRaceMarkers)
            RemoveAllMarkers();
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
    }

    public void CreateStart(float time)
    {
        RaceStart start = Create<RaceStart>("Start");
        AddStart(start);
        start.SplineTime = time;
    }

    public void AddStart(RaceStart start)
    {
        AddGraphics(start);
        _markers.Insert(0, start);
    }

    public void CreateEnd(float time)
    {
        RaceEnd end = Create<RaceEnd>("End");
        AddEnd(end);
        end.SplineTime = time;
    }

    public void AddEnd(RaceEnd end)
    {
        AddGraphics(end);
        _markers.Add(end);
    }

    /// <summary>Creates a checkpoint without adding it to the course.</summary>
    public RaceCheckpoint CreateCheckpoint() => Create<RaceCheckpoint>($"Checkpoint#{ComputeCurrentCheckpointCount() + 1}");

    /// <summary>
    /// Adds the checkpoint after the existing ones, but before turning points and the end. If its <see cref="IRaceMarker.SplineTime"/> is already
    /// set, it also comes before markers with a smaller value.
    /// </summary>
    public void AddCheckpoint(RaceCheckpoint checkpoint)
    {
        AddGraphics(checkpoint);
        int place = _markers.FindIndex(Math.Min(1, _markers.Count), marker =>
            marker.IsReturnCheckpoint || marker is RaceEnd || marker.SplineTime < checkpoint.SplineTime
        );
        if (place < 0)
            _markers.Add(checkpoint);
        else
            _markers.Insert(place, checkpoint);
    }

    /// <summary>Removes the last checkpoint, if there is one.</summary>
    public void DestroyCheckpoint()
    {
        int place = _markers.Count - (IsRaceLooping || IsRaceClosed ? 1 : 2);
        if (place < 0 || _markers[place] is not RaceCheckpoint checkpoint)
            return;
        _markers.RemoveAt(place);
        DestroyNow(checkpoint.SceneObject);
    }

    public void SetCheckpointCount(int count)
    {
        int difference = count - ComputeCurrentCheckpointCount();
        for (; difference > 0; difference--)
        {
            RaceCheckpoint checkpoint = CreateCheckpoint();
            AddCheckpoint(checkpoint);
            checkpoint.Init();
        }
        for (; difference < 0; difference++)
            DestroyCheckpoint();
    }

    public int ComputeCurrentCheckpointCount()
    {
        int count = 0;
        foreach (IRaceMarker marker in _markers)
            if (marker is RaceCheckpoint)
                count++;
        return count;
    }

    public void RemoveAllMarkers()
    {
        _markers.Clear();
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
            Destroy(Transform.GetChild(i).SceneObject);
    }

    /// <summary>Returns the marker's index; -1 if the marker isn't part of the course.</summary>
    public int GetMarkerIndex(IRaceMarker marker) => _markers.IndexOf(marker);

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

    public void LogDbg(string text) => Logger.Log(nameof(RaceChrono), text);

    protected override void OnEnable() => ComputeCheckpointSequence();

    protected override void OnDestroy()
    {
        _markers.Clear();
        _checkpointSequence = [];
        _raceMode = null;
        _settings = null;
        _graphics = null;
    }

    private T Create<T>(string name)
        where T : IRaceMarker, new()
    {
        var holder = new SceneObject(name);
        holder.Transform.SetParent(Transform, keepWorldPlace: false);
        return holder.AddComponent<T>();
    }

    private void AddGraphics(IRaceMarker marker)
    {
        SceneObject? template = _graphics.Alive?.GetTemplate(marker.GetType());
        if (template != null)
            Clone(template, marker.Transform).Name = IRaceMarker.GRAPHICS_SCENEOBJECT_NAME;
    }

    private List<IRaceMarker> Ahead(int first, int last) => _markers.GetRange(first, Math.Max(0, last - first + 1));

    private List<IRaceMarker> Back(int first, int last)
    {
        List<IRaceMarker> way = Ahead(last, first);
        way.Reverse();
        return way;
    }
}
