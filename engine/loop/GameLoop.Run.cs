using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class GameLoop
{
    /// <summary>Frames per second while the game is minimised. Clocks, transfers and saving must continue.</summary>
    private const double PausedFrameRate = 20;

    /// <summary>Ctrl+C, a shutdown, a closed terminal or a logout.</summary>
    private static readonly PosixSignal[] _endSignals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];

    /// <summary>If the game doesn't react to Ctrl+C within this time, a second Ctrl+C kills it.</summary>
    private static readonly TimeSpan _interruptTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Set when the loop has stopped and everything is saved.</summary>
    private static readonly ManualResetEventSlim _hasStopped = new();

    private static PosixSignalRegistration[] _signalRegistrations = [];
    private static long? _firstInterrupt;

    /// <summary>Whether frames are running. Once they have ended, the game saves, which Ctrl+C doesn't interrupt.</summary>
    private static volatile bool _areFramesRunning;

    /// <summary>Whether the program is minimised or suspended.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Whether the window has the keyboard focus. Losing it doesn't pause the program.</summary>
    public static bool IsFocused { get; private set; } = true;

    /// <summary>Runs frames until the game quits: in real time with a window, otherwise as fast as possible.</summary>
    public static void Run()
    {
        RegisterEndSignals();
        long before = Stopwatch.GetTimestamp();
        double frame = 1.0 / Clock.StepsPerSecond;
        _areFramesRunning = true;
        DrawingStage.CanPresentLater = true;
        while (!IsQuitting)
        {
            Step(frame);
            if (!Options.HasWindow)
                continue;
            DynamicResolution.AddFrame(Stopwatch.GetElapsedTime(before).TotalSeconds, DrawingStage.TakeWaitSeconds());
            WaitForNextFrame(before);
            long now = Stopwatch.GetTimestamp();
            frame = Stopwatch.GetElapsedTime(before, now).TotalSeconds;
            before = now;
        }
        _areFramesRunning = false;
        DrawingStage.CanPresentLater = false;
    }

    /// <summary>Makes the game save before it ends because of Ctrl+C, a shutdown or a logout.</summary>
    private static void RegisterEndSignals()
    {
        _hasStopped.Reset();
        _signalRegistrations = [.. _endSignals.Select(static signal => PosixSignalRegistration.Create(signal, static context =>
                {
                    context.Cancel = context.Signal != PosixSignal.SIGINT || !IsHanging();
                    Quit();
                    // On Windows, the process ends when this handler returns, so wait until the game is saved.
                    if (OperatingSystem.IsWindows() && context.Signal != PosixSignal.SIGINT)
                        _hasStopped.Wait();
                }))];
    }

    /// <summary>Returns whether the game hasn't reacted to an earlier Ctrl+C. Called for every Ctrl+C.</summary>
    private static bool IsHanging()
    {
        _firstInterrupt ??= Stopwatch.GetTimestamp();
        return _areFramesRunning && Stopwatch.GetElapsedTime(_firstInterrupt.Value) >= _interruptTimeout;
    }

    private static void UnregisterEndSignals()
    {
        _hasStopped.Set();
        foreach (PosixSignalRegistration ending in _signalRegistrations)
            ending.Dispose();
        _signalRegistrations = [];
        _firstInterrupt = null;
    }

    /// <summary>
    /// Pauses or resumes the game. Don't call this when the player only switches to another window: a pause can make them lose a running duel.
    /// </summary>
    internal static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        if (paused)
            CallHook(Component.Focus(false));
        CallHook(Component.Pause(paused));
        if (!paused)
            CallHook(Component.Focus(true));
    }

    internal static void SetFocused(bool focused) => IsFocused = focused;

    private static void WaitForNextFrame(long frameStart)
    {
        // Without a target frame rate, limit the rate to just above the display's, because vertical synchronisation may be off.
        double rate =
            IsPaused ? PausedFrameRate
            : Clock.TargetFrameRate > 0 ? Clock.TargetFrameRate
            : Screen.RefreshRate * 1.05 / Math.Max(1, QualitySettings.VSyncCount);
        double left = 1.0 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left <= 0)
            return;
        // A software renderer may still be drawing the image. Use the remaining time to wait for the image and present it.
        DrawingStage.PresentPending();
        left = 1.0 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left > 0)
            SDL.SDL3.SDL_DelayPrecise((ulong)(left * 1e9));
    }
}
