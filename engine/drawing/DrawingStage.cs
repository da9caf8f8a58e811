using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>An object that is drawn over the whole screen, such as a canvas without a camera.</summary>
internal interface IOverlay
{
    /// <summary>Drawing order: lower values are drawn first.</summary>
    int Order { get; }

    void Draw();
}

/// <summary>Draws the cameras and overlays in order of depth, and presents the image.</summary>
internal static class DrawingStage
{
    /// <summary>The depth of the overlays among the cameras. Cameras of a lower depth are drawn before the overlays, all others after them.</summary>
    public const float OverlayDepth = 2147483648f;

    private static readonly PropertyId _time = "_Time";
    private static readonly PropertyId _sunDirection = "_SunDirection";
    private static readonly List<Camera> _cameras = [];
    private static readonly List<IOverlay> _overlays = [];

    private static bool _isPresentPending;

    /// <summary>Seconds spent waiting for images since the last call of <see cref="TakeWaitSeconds"/>.</summary>
    private static double _waitSeconds;

    public static void Start(GameOptions options)
    {
        Drawing.Reset();
        if (!options.HasWindow)
        {
            Screen.SetSize(options.Width, options.Height);
            GraphicsDevice.Current = new RecordingDevice();
            return;
        }
        NativeWindow.Open(options);
        Screen.Measure();
        GraphicsDevice.Current = new GlDevice(GL.GetApi(NativeWindow.FindFunction), options.ReportDrawingFaults);
    }

    public static void Add(IOverlay overlay) => _overlays.Add(overlay);

    /// <summary>Whether an image may be presented as late as the next frame. A software renderer uses this time to finish the image.</summary>
    public static bool CanPresentLater { get; set; }

    /// <summary>Draws a frame.</summary>
    /// <param name="isShown">If false, the image is only read back and never presented.</param>
    public static void Run(bool isShown = true)
    {
        PresentPending();
        GraphicsDevice device = GraphicsDevice.Current;
        device.BeginFrame();
        Shader.WarmUpUsed();
        RenderTexture.FreePooled();
        Shader.Globals.SetVector(_time, new Vector4(Clock.GameTime, Clock.AnimationTime, Clock.RealTime, Clock.FrameCount));
        Drawing.SetTarget(null);
        Drawing.Clear(color: true, depth: true, Color.Black);

        SortCameras();
        int next = 0;
        for (; next < _cameras.Count && _cameras[next].Depth < OverlayDepth; next++)
            _cameras[next].RenderGuarded();
        DrawOverlays();
        for (; next < _cameras.Count; next++)
            _cameras[next].RenderGuarded();
        _cameras.Clear();
        _isPresentPending = isShown;
        if (CanPresentLater && GraphicsCard.IsSoftwareRenderer)
            device.StartDrawing();
        else
            PresentPending();
    }

    /// <summary>Presents the last image unless that has been done.</summary>
    public static void PresentPending()
    {
        if (!_isPresentPending)
            return;
        _isPresentPending = false;
        long start = Stopwatch.GetTimestamp();
        GraphicsDevice.Current.Present();
        _waitSeconds += Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>
    /// Waits until everything is drawn, to measure the waiting time. Call this only before reading the image, which would wait anyway.
    /// </summary>
    public static void WaitForDevice()
    {
        long start = Stopwatch.GetTimestamp();
        GraphicsDevice.Current.Finish();
        _waitSeconds += Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    public static double TakeWaitSeconds()
    {
        double waiting = _waitSeconds;
        _waitSeconds = 0;
        return waiting;
    }

    /// <summary>Passes the direction of the sun to the shaders. The sun is the first active, enabled directional light.</summary>
    public static void UploadSunDirection()
    {
        Light? sun = Light.Sun;
        if (sun != null)
            Shader.Globals.SetVector(_sunDirection, -sun.Transform.Forward);
    }

    public static void Stop()
    {
        _overlays.Clear();
        RenderTexture.FreePooled(all: true);
        Shader.Globals.Clear();
        Shader.GlobalKeywords.Clear();
        QualitySettings.Reset();
        DynamicResolution.Reset();
        _isPresentPending = false;
        Camera.IsScreenCovered = false;
        Lightmaps.All = [];
        GraphicsDevice.Current.Close();
        GraphicsDevice.Current = new RecordingDevice();
        if (NativeWindow.IsOpen)
            NativeWindow.Close();
    }

    /// <summary>Sorts the cameras by depth, then in the order in which they were enabled.</summary>
    private static void SortCameras()
    {
        _cameras.Clear();
        IReadOnlyList<Camera> all = Camera.All;
        for (int i = 0; i < all.Count; i++)
        {
            Camera camera = all[i];
            if (Camera.IsScreenCovered && (camera.IsShownOnScreen || camera.Target.IsScreen))
                continue;
            int place = _cameras.Count;
            while (place > 0 && _cameras[place - 1].Depth > camera.Depth)
                place--;
            _cameras.Insert(place, camera);
        }
    }

    private static void DrawOverlays()
    {
        if (_overlays.Count == 0)
            return;
        for (int i = 1; i < _overlays.Count; i++)
        {
            for (int k = i; k > 0 && _overlays[k - 1].Order > _overlays[k].Order; k--)
                (_overlays[k - 1], _overlays[k]) = (_overlays[k], _overlays[k - 1]);
        }
        Drawing.SetTarget(null);
        for (int i = 0; i < _overlays.Count; i++)
        {
            try
            {
                _overlays[i].Draw();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
