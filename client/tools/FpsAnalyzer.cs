using System.Globalization;

/// <summary>Measures the frame rate, shows it in a window, and can write a report about each race.</summary>
public sealed partial class FpsAnalyzer : Component
{
    private const string FLOAT_FORMAT = "F1";

    private static readonly int[] FPS_RANGES = [10, 20, 30, 40, 50, 60];
    private static readonly Vector2 _position = new(620f, -20f);
    private static readonly Vector2 _size = new(330f, 290f);

    [Authored]
    internal bool _autoStartRecording;

    [Authored]
    internal bool _recordOnlyDuringRace;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _mainFpsUpdateInterval = 0.5f;

    private readonly int[] _fpsDistributionCount = new int[(int)FpsRange._count];
    private IRaceMode? _raceMode;
    private float _currentFps;
    private float _minFps = float.MaxValue;
    private float _maxFps = float.MinValue;
    private float _averageFps;
    private float _timeSampled;
    private float _lastFrameTime;
    private float _updateTime;
    private float _accum;
    private int _ticks;
    private int _updateFrames;
    private bool _isRecording = true;
    private SceneObject? _screen;
    private DeveloperWindow _window = null!;

    public enum FpsRange
    {
        Fps0To10 = 0,
        Fps10To20 = 1,
        Fps20To30 = 2,
        Fps30To40 = 3,
        Fps40To50 = 4,
        Fps50To60 = 5,
        FpsSuperiorTo60 = 6,
        _count = 7,
    }

    /// <summary>Raised with the frame rate of each recorded frame.</summary>
    internal event Action<float>? Recorded;

    /// <summary>The average over the last update interval.</summary>
    public float CurrentFps => _currentFps;
    public bool IsRecording => _isRecording;
    public float MinFps => _minFps;
    public float MaxFps => _maxFps;

    /// <summary>The mean of all frame rates, not weighted by time.</summary>
    public float AverageFps => _averageFps;

    /// <summary>Recorded game time in seconds.</summary>
    public float TimeSampled => _timeSampled;
    public int Ticks => _ticks;

    /// <summary>Returns the share of frames in this range, from 0 to 1.</summary>
    public float GetRatio(FpsRange range) => _ticks == 0 ? 0f : (float)_fpsDistributionCount[(int)range] / _ticks;

    public void ToggleRecording() => _isRecording = !_isRecording;

    public void StartRecording() => _isRecording = true;

    public void StopRecording() => _isRecording = false;

    public void ResetRecording()
    {
        _currentFps = 0f;
        _minFps = float.MaxValue;
        _maxFps = float.MinValue;
        _averageFps = 0f;
        _timeSampled = 0f;
        _ticks = 0;
        _updateTime = 0f;
        _accum = 0f;
        _updateFrames = 0;
        Array.Clear(_fpsDistributionCount);
    }

    /// <param name="seconds">Real time since the last frame. Frames with 0 are ignored.</param>
    /// <param name="gameSeconds">Game time since the last frame.</param>
    internal void Measure(float seconds, float gameSeconds)
    {
        if (seconds <= 0f)
            return;
        _updateTime += seconds;
        _accum += seconds;
        _updateFrames++;
        if (_updateTime >= _mainFpsUpdateInterval)
        {
            _updateTime -= _mainFpsUpdateInterval;
            _currentFps = _updateFrames / _accum;
            _updateFrames = 0;
            _accum = 0f;
        }
        if (!_isRecording)
            return;
        float rate = 1f / seconds;
        _ticks++;
        _timeSampled += gameSeconds;
        _minFps = MathF.Min(_minFps, rate);
        _maxFps = MathF.Max(_maxFps, rate);
        int range = Array.FindIndex(FPS_RANGES, bound => bound > rate);
        _fpsDistributionCount[range < 0 ? (int)FpsRange.FpsSuperiorTo60 : range]++;
        _averageFps += (rate - _averageFps) / _ticks;
        Recorded?.Invoke(rate);
    }

    protected override void OnEnable()
    {
        _lastFrameTime = Clock.RealTime;
        _screen = DeveloperOverlay.Open(nameof(FpsAnalyzer));
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        _screen.GetComponent<Canvas>()!.SortingOrder = DeveloperDesk.SortingOrder - 2;
        _window = new DeveloperWindow(_screen, "Frame rate", _position, _size);
        _window.Text(Describe, lines: 7);
        _window.Buttons(("Record", ToggleRecording), ("Reset", ResetRecording));
        _window.Buttons(("Write a report", () => WriteLog()));
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        if (game.CurrentGameMode is { } mode)
            OnGameModeStarted(mode);
    }

    protected override void OnFirstFrame() => _isRecording = _autoStartRecording && !_recordOnlyDuringRace;

    protected override void OnFrame()
    {
        float now = Clock.RealTime;
        Measure(now - _lastFrameTime, Clock.FrameTime);
        _lastFrameTime = now;
        if (_updateFrames == 0)
            _window.Refresh();
    }

    protected override void OnDisable()
    {
        if (_raceMode is { } race)
            OnGameModeStopped(race);
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        Destroy(_screen);
    }

    private static string Write(float value) => value.ToString(FLOAT_FORMAT, CultureInfo.InvariantCulture);

    private string Describe()
    {
        string text = $"""
            {Write(_currentFps)} fps
            VSync : {QualitySettings.VSyncCount}, requested was : {VSync}
            Target frame rate : {Clock.TargetFrameRate} fps
            """;
        if (_ticks > 0)
        {
            text += $"""

                Min : {Write(_minFps)} fps / Max : {Write(_maxFps)} fps
                Average : {Write(_averageFps)} fps
                Time : {Write(_timeSampled)} sec
                """;
        }
        if (!_isRecording)
            text += "\nNothing is recorded now.";
        return text;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        _raceMode = mode as IRaceMode;
        if (_raceMode is not { } race)
            return;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is not IRaceMode race)
            return;
        race.RaceStartedEvent -= OnRaceStarted;
        race.RaceFinishedEvent -= OnRaceFinished;
        _raceMode = null;
    }

    private void OnRaceStarted()
    {
        if (!_autoStartRecording || !_recordOnlyDuringRace)
            return;
        ResetRecording();
        StartRecording();
    }

    private void OnRaceFinished(FinishState state)
    {
        if (!_autoStartRecording || !_recordOnlyDuringRace || !_isRecording)
            return;
        StopRecording();
        WriteLog();
    }
}
