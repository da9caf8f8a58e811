namespace Engine;

/// <summary>How the program runs: with a window or without, and where its files lie.</summary>
public sealed record GameOptions
{
    /// <summary>The game has a window. Otherwise frames are stepped by hand and draws only recorded.</summary>
    public bool HasWindow { get; init; }
    public string Title { get; init; } = "Kivo Racing";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Unless this is set, the window opens as the player left it.</summary>
    public bool? FullScreen { get; init; }

    /// <summary>Logs what the graphics driver complains about, at some cost in speed.</summary>
    public bool ReportDrawingFaults { get; init; }

    /// <summary>The folder in which the game may write. None means the user's own data folder.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder with what ships with the game: bundles, databases, configuration.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Called just before the window opens, which takes a while: what other threads can do meanwhile begins here.</summary>
    public Action? BeforeWindow { get; init; }
}

/// <summary>Runs the game, one frame after the other, in a fixed order of stages.</summary>
public static partial class GameLoop
{
    private const int MaxStepsPerFrame = 10;

    private static double _pendingSteps, _secondsSinceDraw;

    /// <summary>Raised when the loop has stopped and every scene is gone. Whoever keeps something static lets go of it here.</summary>
    public static event Action? Ended;

    /// <summary>Hears that the player closes the window, and answers whether it stays open for now.</summary>
    public static Func<bool>? Closing { get; set; }

    public static bool IsRunning { get; private set; }
    public static GameOptions Options { get; private set; } = new();

    /// <summary>Set when the game asks to end, or is ended; the frame in work is finished first.</summary>
    public static bool IsQuitting { get; private set; }

    public static void Start(GameOptions options)
    {
        if (IsRunning) throw new InvalidOperationException("The loop runs already");
        Options = options;
        NativeMemory.KeepFreedMemory();
        MainThread.Claim();
        Clock.Reset();
        _pendingSteps = 0;
        IsQuitting = IsPaused = false;
        IsFocused = true;
        options.BeforeWindow?.Invoke();
        if (options.HasWindow) PrepareFirstFrame();
        DrawingStage.Start(options);
        InputDevices.Start(options);
        Sounds.Start(options);
        IsRunning = true;
    }

    public static void Quit() => IsQuitting = true;

    /// <summary>Prepares the first picture, on other threads as well.</summary>
    private static void PrepareFirstFrame()
    {
        Task.Run(Animated.Load);
        Task.Run(Fonts.Load);
    }

    /// <summary>Runs one frame that stands for the given real seconds.</summary>
    public static void Step(double seconds = 1.0 / Clock.StepsPerSecond)
    {
        Clock.BeginFrame(seconds);
        if (Options.HasWindow) NativeEvents.Pump();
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
        if (ShouldDraw(seconds)) DrawingStage.Run();
        ComponentRoutines.Run(atEndOfFrame: true);
    }

    /// <summary>Frames that follow each other faster than the display shows them, as while a level loads, aren't all drawn.</summary>
    private static bool ShouldDraw(double seconds)
    {
        _secondsSinceDraw += seconds;
        if (Options.HasWindow && Clock.TargetFrameRate > Screen.RefreshRate && _secondsSinceDraw < 1.0 / Screen.RefreshRate) return false;
        _secondsSinceDraw = 0.0;
        return true;
    }

    /// <summary>Runs as many fixed steps as real time asks for; after a hitch the rest is dropped. A time scale of 0 means a pause.</summary>
    private static void RunSteps(double seconds)
    {
        if (Clock.TimeScale <= 0f)
        {
            Physics.Sync();
            return;
        }
        _pendingSteps += seconds * Clock.StepsPerSecond;
        // Frames of exactly one step must never alternate between none and two.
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

    /// <summary>Tells everyone, ends every scene and leaves the engine as it was before the start.</summary>
    public static void Stop()
    {
        if (!IsRunning) return;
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
        // Everyone must hear it, or the next start finds leftovers.
        Guard.InvokeEach(Ended);
        UiUpdate.Clear();
        DrawingStage.Stop();
        InputDevices.Stop();
        WebTransfers.Clear();
        Closing = null;
        Device.Close();
        UnregisterEndSignals();
    }

    /// <summary>Saves everything for a program that ends at once, without its window, and leaves out what only clears up.</summary>
    internal static void SaveAndStop()
    {
        if (!IsRunning || !MainThread.IsCurrent) return;
        IsQuitting = true;
        CallHook(Component.Quit);
        IsRunning = false;
        Guard.InvokeEach(Ended);
        Device.Close();
    }

    internal static void CallHook(Action<Component> hook)
    {
        foreach (Component component in Scenes.FindComponents<Component>()) Guard.Run(component, hook);
    }
}
