/// <summary>Shows two developer buttons that change the resolution. Also disables the frame limit.</summary>
public sealed class ResolutionModifier : Component
{
    private const float Step = 1.1f;
    private const float Gap = 132f;

    private static readonly Vector2 _rightEdge = new(1f, 0.5f);

    private SceneObject? _screen;

    protected override void OnEnable()
    {
        _screen = DeveloperOverlay.Open("Resolution");
        DeveloperOverlay.AddButton(_screen, "Resolution Up", _rightEdge, default, static () => Resize(Step));
        // The inverse of the step up, so the two buttons undo each other except for rounding.
        DeveloperOverlay.AddButton(_screen, "Resolution Down", _rightEdge, new Vector2(0f, -Gap), static () => Resize(1f / Step));
    }

    /// <summary>
    /// Sets both values in each frame, so they win over code that changes them in between. Vertical
    /// sync has to be off too, because it would pace the frames by itself.
    /// </summary>
    protected override void OnFrame()
    {
        QualitySettings.VSyncCount = 0;
        Clock.TargetFrameRate = -1;
    }

    protected override void OnDisable() => DestroyNow(_screen);

    private static void Resize(float scale)
    {
        // Cuts off fractions of a pixel: 1920 x 1080 becomes 2112 x 1188 one step up.
        int width = (int)(Screen.Width * scale);
        int height = (int)(Screen.Height * scale);
        Logger.Log(nameof(ResolutionModifier), $"Set resolution : {width} x {height}");
        Screen.SetSize(width, height);
    }
}
