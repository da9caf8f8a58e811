namespace Zorvik.UI;

/// <summary>Controls a scene that is displayed outside the game: selects the camera and measures the frame rate.</summary>
public sealed class TempSceneManager : Component
{
    private const int FrameRate = 100;
    private const float NoDrop = 1000f;

    [Authored]
    internal Transform _target = null!;

    [Authored]
    internal Camera _firstCamera = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float updateInterval = 1f;

    private float accum;
    private float timeleft;
    private float fps;
    private float dropFps = NoDrop;
    private float overallFps;
    private int frames;

    static TempSceneManager() =>
        GameLoop.Ended += static () =>
        {
            _carTransform = null;
            _defaultCamera = null;
            _currentCamera = null;
        };

    /// <summary>The target of the scene's cameras.</summary>
    public static Transform? _carTransform { get; private set; }
    public static Camera? _defaultCamera { get; private set; }
    public static Camera? _currentCamera { get; private set; }

    /// <summary>Frames per second: the average of the last interval, the lowest value of the current interval, and a running average.</summary>
    public (float Last, float Worst, float Overall) FrameRates => (fps, dropFps, overallFps);

    /// <summary>Enables a camera and disables the current one.</summary>
    /// <param name="cam">Null selects the first camera.</param>
    public static void SwitchCamera(Camera? cam)
    {
        Enable(_currentCamera, false);
        _currentCamera = cam.Alive ?? _defaultCamera;
        Enable(_currentCamera, true);
    }

    protected override void OnWake()
    {
        _carTransform = _target;
        Clock.TargetFrameRate = FrameRate;
        Shader.GlobalKeywords["MOBILE_LM_ON"] = false;
        Shader.GlobalKeywords["MOBILE_LM_OFF"] = true;
    }

    protected override void OnFirstFrame()
    {
        timeleft = updateInterval;
        _currentCamera = _firstCamera;
        _defaultCamera = _firstCamera;
        if (_defaultCamera != null)
            _defaultCamera.Enabled = true;
    }

    protected override void OnFrame()
    {
        float frame = Clock.FrameTime;
        // The frame rate can't be measured while the game time stands still.
        if (frame <= 0f)
            return;
        float rate = Clock.TimeScale / frame;
        timeleft -= frame;
        accum += rate;
        frames++;
        dropFps = MathF.Min(dropFps, rate);
        if (timeleft > 0f)
            return;
        fps = accum / frames;
        overallFps = overallFps == 0f ? fps : (overallFps + fps) * 0.5f;
        accum = 0f;
        frames = 0;
        dropFps = NoDrop;
        timeleft = updateInterval;
    }

    private static void Enable(Camera? camera, bool isEnabled)
    {
        if (camera == null)
            return;
        camera.Enabled = isEnabled;
        if (camera.GetComponent<SoundListener>() is { } ears)
            ears.Enabled = isEnabled;
    }
}
