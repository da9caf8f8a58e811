namespace Zorvik.UI;

/// <summary>Runs a scene that is looked at outside of the game: which camera shows it, and how many pictures a second there are.</summary>
public sealed class TempSceneManager : Component
{
    private const int FrameRate = 100;
    private const float NoDrop = 1000f;

    [Authored] internal Transform? _target;
    [Authored] internal Camera? _firstCamera;

    /// <summary>Seconds.</summary>
    [Authored] internal float updateInterval = 1f;

    private float accum, timeleft, fps, dropFps = NoDrop, overallFps;
    private int frames;

    static TempSceneManager() => GameLoop.Ended += static () => (_carTransform, _defaultCamera, _currentCamera) = (null, null, null);

    /// <summary>What the scene's cameras look at.</summary>
    public static Transform? _carTransform { get; private set; }
    public static Camera? _defaultCamera { get; private set; }
    public static Camera? _currentCamera { get; private set; }

    /// <summary>Pictures a second: in the last interval, at worst, and on the whole.</summary>
    public (float Last, float Worst, float Overall) FrameRates => (fps, dropFps, overallFps);

    /// <param name="cam">None means the first one.</param>
    public static void SwitchCamera(Camera? cam)
    {
        Enable(_currentCamera, false);
        _currentCamera = cam != null ? cam : _defaultCamera;
        Enable(_currentCamera, true);
    }

    protected override void OnWake()
    {
        _carTransform = _target;
        Clock.TargetFrameRate = FrameRate;
        (Shader.GlobalKeywords["MOBILE_LM_ON"], Shader.GlobalKeywords["MOBILE_LM_OFF"]) = (false, true);
    }

    protected override void OnFirstFrame()
    {
        timeleft = updateInterval;
        _currentCamera = _defaultCamera = _firstCamera;
        if (_defaultCamera != null) _defaultCamera.Enabled = true;
    }

    protected override void OnFrame()
    {
        float frame = Clock.FrameTime;
        // A clock that stands still says nothing about pictures.
        if (frame <= 0f) return;
        float rate = Clock.TimeScale / frame;
        (timeleft, accum, frames, dropFps) = (timeleft - frame, accum + rate, frames + 1, MathF.Min(dropFps, rate));
        if (timeleft > 0f) return;
        fps = accum / frames;
        overallFps = overallFps == 0f ? fps : (overallFps + fps) * 0.5f;
        (accum, frames, dropFps, timeleft) = (0f, 0, NoDrop, updateInterval);
    }

    private static void Enable(Camera? camera, bool isEnabled)
    {
        if (camera == null) return;
        camera.Enabled = isEnabled;
        if (camera.GetComponent<SoundListener>() is { } ears) ears.Enabled = isEnabled;
    }
}
