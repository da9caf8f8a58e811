namespace Zorvik.Graphics;

/// <summary>Finds out at the start what this machine can do.</summary>
public sealed class GraphicsQualityManager : Singleton<GraphicsQualityManager>
{
    public const GraphicsQualityMode DEFAULT_QUALITY_MODE = GraphicsQualityMode.VeryHigh;

    /// <summary>Set to leave the machine no choice.</summary>
    [Authored] internal GraphicsQualityMode _graphicsQualityMode;
    [Authored] internal int _requiredMemoryMegabytes = 2000;

    private GraphicsQualityMode _currentGraphicsQualityMode;

    public static bool IsReady => HasInstance && Instance.CurrentGraphicsQualityMode != GraphicsQualityMode.AutomaticOrDefault;
    public static bool IsObsolete => HasInstance && Instance.CurrentGraphicsQualityMode == GraphicsQualityMode.Obsolete;

    public GraphicsQualityMode CurrentGraphicsQualityMode => _currentGraphicsQualityMode;

    /// <summary>How many players share the screen in the mode that is loaded.</summary>
    public MultiPlayerMode CurrentMultiPlayerMode { get; private set; }

    /// <summary>The screen's own size in pixels, and its pictures a second.</summary>
    public static (int Width, int Height, float RefreshRate) GetNativeResolution() => (Screen.Width, Screen.Height, Screen.RefreshRate);

    /// <summary>The screen's diagonal in inches; -1 when the system doesn't know.</summary>
    public static float ComputeScreenPhysicalSize()
    {
        if (Screen.Dpi == 0f) return -1f;
        (int width, int height, _) = GetNativeResolution();
        return new Vector2(width / Screen.Dpi, height / Screen.Dpi).Length;
    }

    /// <summary>Pixels to an inch in the resolution that the game draws in.</summary>
    public static float GetCurrentDpi() => new Vector2(Screen.Width, Screen.Height).Length / ComputeScreenPhysicalSize();

    public void SetMultiplayerMode(MultiPlayerMode multiPlayerMode) => CurrentMultiPlayerMode = multiPlayerMode;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize() => _currentGraphicsQualityMode =
        _graphicsQualityMode != GraphicsQualityMode.AutomaticOrDefault ? _graphicsQualityMode
        : Device.MemoryMegabytes < _requiredMemoryMegabytes ? GraphicsQualityMode.Obsolete : DEFAULT_QUALITY_MODE;
}
