using Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Measures the lap and sector times of a racer, and raises events when the player may use DRS.</summary>
public partial class KivoRacerProgression : RacerProgression
{
    private const int NotMeasured = -1;

    private static Listeners<Action<Actor>> _prepareDRSEvent;
    private static Listeners<Action<Actor>> _enableDRSEvent;
    private static Listeners<Action<Actor>> _disableDRSEvent;
    private static Listeners<Action<TrackDRSDetectionMarker>> _prepareDRSMarkerEvent;

    private IKivoRaceMode? _raceMode;
    private bool _allowedDRS = true;
    private bool _isDRSAlwaysOn;
    private bool _raceOver;
    private int _minLapForDRS = int.MaxValue;
    private int _playerStartGridPosition = NotMeasured;
    private int _drsZonesLeft = NotMeasured;
    private float _playerSplineTime = NotMeasured;
    private TrackDRSDetectionMarker? _lastDrsDetectMarker;
    private TrackDRSZone? _nextDrsZone;

    /// <summary>Raised when the player may use DRS in the next zone.</summary>
    public static event Action<Actor> PrepareDRSEvent
    {
        add => _prepareDRSEvent.Add(value);
        remove => _prepareDRSEvent.Remove(value);
    }

    public static event Action<TrackDRSDetectionMarker> PrepareDRSMarkerEvent
    {
        add => _prepareDRSMarkerEvent.Add(value);
        remove => _prepareDRSMarkerEvent.Remove(value);
    }

    /// <summary>Raised when the player may start to use DRS.</summary>
    public static event Action<Actor> EnableDRSEvent
    {
        add => _enableDRSEvent.Add(value);
        remove => _enableDRSEvent.Remove(value);
    }

    /// <summary>Raised when a racer reaches the end of a DRS zone, and when a rewind restores an earlier DRS state.</summary>
    public static event Action<Actor> DisableDRSEvent
    {
        add => _disableDRSEvent.Add(value);
        remove => _disableDRSEvent.Remove(value);
    }

    private bool IsMainRacer => _raceMode?.MainRacer is { } main && ReferenceEquals(main, Racer);
    private bool IsQualifying => _raceMode?.RaceModeData?.SegmentType == SegmentType.Qualifying;

    public bool IsDRSAvailableForCurrentLap() => _isDRSAlwaysOn || CurrentLap >= _minLapForDRS;

    public bool CanActivateDrsNow() => _raceMode is { IsRaceStarted: true } mode && (!IsQualifying || mode.HasCrossedStartingLine);

    protected override void OnCinematicStarted(bool started)
    {
        if (!started || Racer.RaceMode is not { } mode)
            return;
        mode.CinematicStartedEvent -= OnCinematicStarted;
        _raceMode = mode as IKivoRaceMode;
        if (_raceMode is null)
            return;
        _minLapForDRS = _raceMode.MinLapForDRS;
        _isDRSAlwaysOn = _raceMode.IsDRSAlwaysOn;
        _allowedDRS = _minLapForDRS != int.MaxValue;
        SubscribeToTrack();
        ArmAtStart();
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += OnRewind;
    }

    protected override void OnStartLineCrossed(IRaceMarker marker, bool isRollingStartEnabled, float time)
    {
        // In qualifying, the race time starts at the line. Reset it before the base method raises the event, because listeners read it.
        if (IsQualifying)
            SetRaceTimeZero(time);
        base.OnStartLineCrossed(marker, isRollingStartEnabled, time);
    }

    protected override void OnRaceFinished(FinishState state)
    {
        UnsubscribeFromTrack();
        _raceOver = true;
        base.OnRaceFinished(state);
    }

    protected override void OnRaceRestarted()
    {
        base.OnRaceRestarted();
        _lastDrsDetectMarker = null;
        if (_raceOver)
            SubscribeToTrack();
        _raceOver = false;
        ArmAtStart();
    }

    protected override void OnDestroy()
    {
        _lastDrsDetectMarker = null;
        UnsubscribeFromTrack();
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= OnRewind;
        if (_raceMode != null)
            _raceMode.RaceStartedEvent -= OnStartedWithDRS;
        StartLineCrossedEvent -= OnLineCrossedWithDRS;
        _enableDRSEvent = default;
        _disableDRSEvent = default;
        base.OnDestroy();
    }
}
