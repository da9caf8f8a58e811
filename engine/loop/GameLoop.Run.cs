using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class GameLoop
{
    /// <summary>Frames a second while the game is minimised: nobody sees pictures, but clocks, transfers and saved games go on.</summary>
    private const double PausedFrameRate = 20;

    /// <summary>Ctrl+C, a shutdown, a closed terminal or logging out.</summary>
    private static readonly PosixSignal[] _endSignals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];

    /// <summary>How long a game may take to react to Ctrl+C before the next one ends it as it is.</summary>
    private static readonly TimeSpan _interruptTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Set when the loop has stopped, and all is saved.</summary>
    private static readonly ManualResetEventSlim _hasStopped = new();

    private static PosixSignalRegistration[] _signalRegistrations = [];
    private static long? _firstInterrupt;

    /// <summary>A frame may be in work. Afterwards everything is saved, however long that takes.</summary>
    private static volatile bool _isFrameRunning;

    /// <summary>The program is minimised or suspended.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>The window has the keyboard. Losing it is no pause of the program.</summary>
    public static bool IsFocused { get; private set; } = true;

    /// <summary>Runs frames until the game or the player ends it: in real time with a window, else as fast as the processor allows.</summary>
    public static void Run()
    {
        RegisterEndSignals();
        long before = Stopwatch.GetTimestamp();
        double frame = 1.0 / Clock.StepsPerSecond;
        DrawingStage.CanPresentLater = _isFrameRunning = true;
        while (!IsQuitting)
        {
            Step(frame);
            if (!Options.HasWindow) continue;
            DynamicResolution.Follow(Stopwatch.GetElapsedTime(before).TotalSeconds, DrawingStage.TakeWaitSeconds());
            WaitForNextFrame(before);
            long now = Stopwatch.GetTimestamp();
            frame = Stopwatch.GetElapsedTime(before, now).TotalSeconds;
            before = now;
        }
        DrawingStage.CanPresentLater = _isFrameRunning = false;
    }

    /// <summary>The system may end the program, too, but not before it has saved: until it has stopped, nothing cuts that short.</summary>
    private static void RegisterEndSignals()
    {
        _hasStopped.Reset();
        _signalRegistrations = [.. _endSignals.Select(static signal => PosixSignalRegistration.Create(signal, static context =>
        {
            context.Cancel = context.Signal != PosixSignal.SIGINT || !IsHanging();
            Quit();
            // Windows lets nobody refuse these: it ends the program as soon as this returns, or after some seconds.
            if (OperatingSystem.IsWindows() && context.Signal != PosixSignal.SIGINT) _hasStopped.Wait();
        }))];
    }

    /// <summary>Asked at each Ctrl+C.</summary>
    private static bool IsHanging()
    {
        _firstInterrupt ??= Stopwatch.GetTimestamp();
        return _isFrameRunning && Stopwatch.GetElapsedTime(_firstInterrupt.Value) >= _interruptTimeout;
    }

    private static void UnregisterEndSignals()
    {
        _hasStopped.Set();
        foreach (PosixSignalRegistration ending in _signalRegistrations) ending.Dispose();
        (_signalRegistrations, _firstInterrupt) = ([], null);
    }

    /// <summary>To the game, focus is lost only when nobody can see it: a glance at another window must not cost a duel.</summary>
    internal static void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        if (paused) CallHook(Component.Focus(false));
        CallHook(Component.Pause(paused));
        if (!paused) CallHook(Component.Focus(true));
    }

    internal static void SetFocused(bool focused) => IsFocused = focused;

    private static void WaitForNextFrame(long frameStart)
    {
        // Where the display doesn't hold the pictures back, the loop does so itself, a little faster than the display.
        double rate = IsPaused ? PausedFrameRate : Clock.TargetFrameRate > 0 ? Clock.TargetFrameRate
            : Screen.RefreshRate * 1.05 / Math.Max(1, QualitySettings.VSyncCount);
        double left = 1.0 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left <= 0) return;
        // There is time to wait for the picture, too.
        DrawingStage.PresentPending();
        left = 1.0 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left > 0) SDL.SDL3.SDL_DelayPrecise((ulong)(left * 1e9));
    }
}
