using System.Collections;
using Zorvik.Catalogs;
using Zorvik.Race;
using Zorvik.TrackCommon;

/// <summary>The rules of a race, and its course once the race is loaded.</summary>
public abstract class IRaceModeSettings : IGameModeSettings
{
    // The usual range of the number of checkpoints. It isn't enforced.
    public const int MIN_CHECKPOINT_COUNT = 2;
    public const int MAX_CHECKPOINT_COUNT = 16;

    /// <summary>In seconds.</summary>
    private const float MaxTrackWait = 60f;

    /// <summary>The look of markers by type of road. Without it they are invisible.</summary>
    [Authored]
    internal RaceMarkerGraphicsCollection? _markerGraphicsCollection;

    /// <summary>Whether the race uses the existing markers of its course instead of creating new ones.</summary>
    [Authored]
    internal bool _keepRaceMarkers;

    private RaceChrono? _chrono;
    private SceneObject? _replaySequencer;
    private RaceMarkerGraphics? _graphics;
    private RoadType _roadType;
    private bool _areGraphicsLoading;

    public int RaceUniqueId { get; set; }
    public RouteMode Mode { get; set; }

    /// <summary>Whether a closed track is raced from end to end instead of in laps.</summary>
    public bool DontLoop { get; set; }
    public bool ReverseTrack { get; set; }

    /// <summary>Number of laps. It is 1 if <see cref="IsRaceMultiLap"/> returns false.</summary>
    public int LapCount { get; set; } = 1;
    public ClimateFilterSettings ClimateFilterSettings { get; private set; } = new();
    public bool KeepRaceMarkers
    {
        get => _keepRaceMarkers;
        set => _keepRaceMarkers = value;
    }

    public RaceChrono? Chrono
    {
        get => _chrono.Alive;
        set => _chrono = value;
    }

    /// <summary>The object that contains the replay's cameras.</summary>
    public SceneObject? ReplaySequencer => _replaySequencer.Alive;

    /// <summary>The start line; null before the course is loaded.</summary>
    public Transform? VehicleSpawnPoint => Chrono is { MarkerCount: > 0 } chrono ? chrono.Start?.Transform : null;

    public bool IsRaceMultiLap() => IsRaceClosed() || IsRaceLooping();

    public bool IsRaceClosed() => CurrentTrack.IsClosed && !DontLoop;

    public bool IsRaceLooping() => Mode == RouteMode.RoundaboutLoop;

    /// <summary>Applies the rules of a race and creates its course as soon as the track is built.</summary>
    public IAsyncOperation Load(IRace race) => new(LoadingRoutine(race), "LoadRaceModeSettingsOperation");

    public void InitializeChrono(IRace race)
    {
        RaceChrono chrono = Chrono ?? FindOrCreateChrono();
        _chrono = chrono;
        chrono.Init(this, _graphics, KeepRaceMarkers);
        if (KeepRaceMarkers)
            return;
        chrono.CreateStart(0f);
        chrono.SetCheckpointCount(race.CheckpointCount);
        // MarkerTimes contains the positions of the start and the checkpoints. On an open course, it also contains the end.
        if (race.MarkerTimes.Count - race.CheckpointCount == 2)
            chrono.CreateEnd(0f);
        IRaceMarker[] markers = chrono.Markers;
        if (markers.Length != race.MarkerTimes.Count)
            Logger.LogError(GetType().Name, "Error while initializing the race chrono, race settings are probably corrupted.");
        for (int i = 0; i < Math.Min(markers.Length, race.MarkerTimes.Count); i++)
            markers[i].LoadTime(race.MarkerTimes[i]);
        foreach (int index in race.ReturnCheckpointIndices ?? [])
            if (index >= 0 && index < markers.Length)
                markers[index].IsReturnCheckpoint = true;
        chrono.ComputeCheckpointSequence();
    }

    public void LoadGraphics(RoadType roadType)
    {
        if (_markerGraphicsCollection == null)
            return;
        if (_markerGraphicsCollection.IsMarkerGraphicsLoaded(roadType))
        {
            _graphics = _markerGraphicsCollection.GetMarkerGraphics(roadType);
            return;
        }
        _areGraphicsLoading = true;
        _markerGraphicsCollection.GraphicsLoadedEvent += OnGraphicsLoaded;
        _markerGraphicsCollection.LoadMarkerGraphics(roadType);
    }

    public void UnloadGraphics(RoadType roadType)
    {
        _graphics = null;
        if (_markerGraphicsCollection != null)
            _markerGraphicsCollection.UnloadMarkerGraphics(roadType);
    }

    /// <summary>Releases the course. Its graphics stay loaded for the next race on the same type of road.</summary>
    public override void Delete()
    {
        StopListening();
        _replaySequencer = null;
        _graphics = null;
        _chrono = null;
    }

    protected override void OnEnable()
    {
        if (!GameManager.HasInstance)
            return;
        ReplayCameraSequencer? sequencer = Transform.Root.GetComponentInChildren<ReplayCameraSequencer>(includeInactive: true);
        _replaySequencer = sequencer.Alive?.SceneObject;
        if (_replaySequencer is null)
            Log.Warning("No SequencerCameraReplay found in this scene");
    }

    protected override void OnDestroy()
    {
        Delete();
        UnloadGraphics(_roadType);
    }

    private IEnumerator LoadingRoutine(IRace race)
    {
        Mode = race.Mode;
        ReverseTrack = race.ReverseTrack;
        DontLoop = race.DontLoop;
        LapCount = race.LapCount;
        if (race.ClimateSettings is { } climate)
        {
            ClimateFilterSettings = climate.Clone();
            ClimateFilterSettings.Load(tryClimate: false);
        }
        else
            Logger.LogWarning(nameof(IRaceModeSettings), "No ClimateFilterSettings has been found in this race.");
        if (!IsRaceMultiLap())
            LapCount = 1;
        float latest = Clock.RealTime + MaxTrackWait;
        while (!CurrentTrack.Deformed && Clock.RealTime < latest && Zorvik.TrackNetwork.Track.Current is not { Deformer.HasFailed: true })
            yield return null;
        if (!CurrentTrack.Deformed)
            Logger.LogError(GetType().Name, "The track wasn't built in time: the markers are placed later.");
        yield return LoadGraphicsRoutine();
        InitializeChrono(race);
    }

    private IEnumerator LoadGraphicsRoutine()
    {
        if (_graphics != null)
            yield break;
        _roadType = RoadInfoHelper.GetCurrentTrackRoadType();
        LoadGraphics(_roadType);
        while (_areGraphicsLoading)
            yield return null;
    }

    private void OnGraphicsLoaded(RaceMarkerGraphics? graphics)
    {
        StopListening();
        _graphics = graphics;
    }

    private void StopListening()
    {
        _areGraphicsLoading = false;
        if (_markerGraphicsCollection != null)
            _markerGraphicsCollection.GraphicsLoadedEvent -= OnGraphicsLoaded;
    }

    private RaceChrono FindOrCreateChrono()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).GetComponent<RaceChrono>() is { } found)
                return found;
        var holder = new SceneObject(nameof(RaceChrono));
        holder.Transform.SetParent(Transform, keepWorldPlace: false);
        return holder.AddComponent<RaceChrono>();
    }
}
