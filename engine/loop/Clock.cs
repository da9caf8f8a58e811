namespace Engine;

/// <summary>The clock for frames, routines, transfers and sounds. Tests advance it manually.</summary>
public static class Clock
{
    /// <summary>Physics steps per real second at any time scale above 0. At 0, physics is paused.</summary>
    public const int StepsPerSecond = 60;

    private const float MaxFrameSeconds = 1f / 3f;

    private static double _realTime;
    private static double _gameTime;
    private static double _fixedTime;
    private static double _unscaledTime;
    private static double _animationTime;
    private static float _timeScale = 1f;

    /// <summary>Real seconds since the program started.</summary>
    public static float RealTime => (float)_realTime;
    public static double RealTimeExact => _realTime;

    /// <summary>Game time in seconds, which follows the time scale.</summary>
    public static float GameTime => (float)_gameTime;
    public static float UnscaledTime => (float)_unscaledTime;

    /// <summary>Game time simulated by physics steps, in seconds. Stops while the time scale is 0.</summary>
    public static float FixedTime => (float)_fixedTime;

    /// <summary>Time for animations in shaders, such as rain and clouds, in seconds. It can stop or run backwards.</summary>
    public static float AnimationTime => (float)_animationTime;

    /// <summary>Seconds of <see cref="AnimationTime"/> per game second.</summary>
    public static float AnimationTimeScale { get; set; } = 1f;

    public static float FrameTime { get; private set; }
    public static float UnscaledFrameTime { get; private set; }
    public static float SmoothedFrameTime { get; private set; }
    public static int FrameCount { get; private set; }

    /// <summary>Game time of one physics step, in seconds.</summary>
    public static float FixedStep { get; set; } = 1f / StepsPerSecond;

    /// <summary>Target frames per second; 0 or less means the display's refresh rate.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>Game seconds per real second; 0 pauses physics. Other values change the length of the physics steps, not their number.</summary>
    public static float TimeScale
    {
        get => _timeScale;
        set
        {
            _timeScale = MathF.Max(0f, value);
            if (_timeScale > 0f)
                FixedStep = _timeScale / StepsPerSecond;
        }
    }

    internal static void BeginFrame(double realSeconds)
    {
        _realTime += realSeconds;
        FrameCount++;
        UnscaledFrameTime = (float)realSeconds;
        FrameTime = MathF.Min(UnscaledFrameTime, MaxFrameSeconds) * _timeScale;
        SmoothedFrameTime = FrameCount <= 1 ? FrameTime : SmoothedFrameTime + (FrameTime - SmoothedFrameTime) * 0.2f;
        _gameTime += FrameTime;
        _animationTime += FrameTime * AnimationTimeScale;
        _unscaledTime += UnscaledFrameTime;
    }

    internal static void CountStep() => _fixedTime += FixedStep;

    internal static void Reset()
    {
        _realTime = 0;
        _gameTime = 0;
        _fixedTime = 0;
        _unscaledTime = 0;
        _animationTime = 0;
        SmoothedFrameTime = 0f;
        UnscaledFrameTime = 0f;
        FrameTime = 0f;
        FrameCount = 0;
        AnimationTimeScale = 1f;
        TimeScale = 1f;
        TargetFrameRate = -1;
    }
}
