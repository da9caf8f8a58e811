namespace Engine;

/// <summary>Start options, such as whether there is a window and where the files are.</summary>
public sealed record GameOptions
{
    /// <summary>Whether the game has a window. Without a window, frames run as fast as possible and aren't drawn.</summary>
    public bool HasWindow { get; init; }
    public string Title { get; init; } = "Kivo Racing";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Overrides the window mode that the player used last.</summary>
    public bool? FullScreen { get; init; }

    /// <summary>Logs errors that the graphics driver reports. This costs some speed.</summary>
    public bool ReportDrawingFaults { get; init; }

    /// <summary>The folder for saved data; null for the user's own data folder.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder of the content that ships with the game: bundles, databases, configuration.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Called just before the window opens. Opening takes a while, so other threads can start their work here.</summary>
    public Action? BeforeWindow { get; init; }
}

/// <summary>Runs the frames of the game, each in a fixed order of stages.</summary>
public static partial class GameLoop
{
    private const int MaxStepsPerFrame = 10;

    private static double _pendingSteps;
    private static double _secondsSinceDraw;

    /// <summary>Raised when the loop has stopped, so that listeners can clear their static state.</summary>
    public static event Action? Ended;

    /// <summary>Called when the player closes the window. Returns whether it stays open for now.</summary>
    public static Func<bool>? Closing { get; set; }

    public static bool IsRunning { get; private set; }
    public static GameOptions Options { get; private set; } = new();

    /// <summary>Whether the game is about to end. The current frame is finished first.</summary>
    public static bool IsQuitting { get; private set; }

    public static void Start(GameOptions options)
    {
        if (IsRunning)
            throw new InvalidOperationException("The loop is already running");
        Options = options;
        NativeMemory.KeepFreedMemory();
        MainThread.Claim();
        Clock.Reset();
        _pendingSteps = 0;
        IsPaused = false;
        IsQuitting = false;
        IsFocused = true;
        options.BeforeWindow?.Invoke();
        if (options.HasWindow)
            PrepareFirstFrame();
        DrawingStage.Start(options);
        InputDevices.Start(options);
        Sounds.Start(options);
        IsRunning = true;
    }

    public static void Quit() => IsQuitting = true;

    /// <summary>Loads what the first frame needs, on other threads.</summary>
    private static void PrepareFirstFrame()
    {
        Task.Run(Animated.Load);
        Task.Run(Fonts.Load);
    }

    /// <summary>Runs a frame that lasts the given number of real seconds.</summary>
    public static void Step(double seconds = 1.0 / Clock.StepsPerSecond)
    {
        Clock.BeginFrame(seconds);
        if (Options.HasWindow)
            NativeEvents.Pump();
        InputDevices.Read();
        WebTransfers.Report(seconds);
        Sounds.Advance(seconds);
        FrameLists.RunFirstFrames();
        RunSteps(seconds);
        FrameLists.RunFirstFrames();
        FrameLists.RunFrames();
        ComponentRoutines.Run(atEndOfFrame: false);
        AnimationStage.Run();
        MainThread.RunPosted();
        FrameLists.RunLateFrames();
        DestructionQueue.Run();
        ParticleStage.Run();
        Sounds.UpdateVoices();
        UiUpdate.Run();
        if (ShouldDraw(seconds))
            DrawingStage.Run();
        ComponentRoutines.Run(atEndOfFrame: true);
    }

    /// <summary>Returns whether to draw this frame. False if frames run faster than the display can show them, for example during loading.</summary>
    private static bool ShouldDraw(double seconds)
    {
        _secondsSinceDraw += seconds;
        if (Options.HasWindow && Clock.TargetFrameRate > Screen.RefreshRate && _secondsSinceDraw < 1.0 / Screen.RefreshRate)
            return false;
        _secondsSinceDraw = 0.0;
        return true;
    }

    /// <summary>Runs the physics steps that are due in real time, up to a maximum per frame. A time scale of 0 pauses them.</summary>
    private static void RunSteps(double seconds)
    {
        if (Clock.TimeScale <= 0f)
        {
            Physics.Sync();
            return;
        }
        _pendingSteps += seconds * Clock.StepsPerSecond;
        // The tolerance keeps frames of exactly one step from alternating between zero and two steps.
        int steps = (int)(_pendingSteps + 1e-4);
        _pendingSteps -= steps;
        steps = Math.Min(steps, MaxStepsPerFrame);
        for (int i = 0; i < steps; i++)
        {
            Clock.CountStep();
            FrameLists.RunSteps();
            Physics.Step(Clock.FixedStep);
        }
        Physics.Sync();
        Physics.Show((float)_pendingSteps * Clock.FixedStep, (float)_pendingSteps);
    }

    /// <summary>Calls the quit hooks, unloads all scenes and resets the engine to its initial state.</summary>
    public static void Stop()
    {
        if (!IsRunning)
            return;
        IsQuitting = true;
        CallHook(Component.Quit);
        IsRunning = false;
        Scenes.Reset();
        Physics.Reset();
        Sounds.Stop();
        ComponentRoutines.Clear();
        DestructionQueue.Clear();
        FrameLists.Clear();
        AnimationStage.Clear();
        ParticleStage.Clear();
        MainThread.Clear();
        // Exceptions must not stop the other listeners, or the next start finds old state.
        Guard.InvokeEach(Ended);
        UiUpdate.Clear();
        DrawingStage.Stop();
        InputDevices.Stop();
        WebTransfers.Clear();
        Closing = null;
        Device.Close();
        UnregisterEndSignals();
    }

    /// <summary>Saves everything when the process ends in the middle of a frame, for example at a system shutdown. Skips the cleanup.</summary>
    internal static void SaveAndStop()
    {
        if (!IsRunning || !MainThread.IsCurrent)
            return;
        IsQuitting = true;
        CallHook(Component.Quit);
        IsRunning = false;
        Guard.InvokeEach(Ended);
        Device.Close();
    }

    internal static void CallHook(Action<Component> hook)
    {
        foreach (Component component in Scenes.FindComponents<Component>())
            Guard.Run(component, hook);
    }
}
