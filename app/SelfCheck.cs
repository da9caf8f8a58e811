using System.Diagnostics;
using System.Globalization;
using Analytics;
using Transitions;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

/// <summary>Plays the game automatically in its real window, and counts the steps that succeed.</summary>
internal static partial class SelfCheck
{
    /// <summary>The maximum time from the splash screen to the menu in seconds. The target is 8, but test machines may be slower.</summary>
    private const double MaxStartSeconds = 20.0;

    private const double MaxFrameSeconds = 0.25;

    private static readonly List<string> _errors = [];
    private static string _folder = "";
    private static int _passed;
    private static int _failed;
    private static int _screenshots;
    private static long _lastFrame;

    public static int Run(string folder)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        Log.Written += RecordError;
        // Without a window manager, the game's window can't fill the screen.
        using Process manager = Process.Start("evilwm", "-bw 0 -fn fixed");
        PlayFirstTime();
        PlayAgain();
        CheckFailedStarts();
        if (!manager.HasExited)
            manager.Kill();
        Console.WriteLine($"{_passed} passed, {_failed} failed");
        return _failed == 0 ? 0 : 1;
    }

    private static void PlayFirstTime()
    {
        Try("the window opens", () => Start("data"));
        if (!GameLoop.IsRunning)
            return;
        Try("the splash screen shows the title", () =>
        {
            Await("the title", () => Scenes.FindObject("Title") is { ActiveInHierarchy: true });
            RunFor(0.8);
            SaveScreenshot("splash");
        });
        Try("the terms of use appear first", () =>
        {
            AwaitMode(DunvikGameModes.EULA);
            SaveScreenshot("terms");
        });
        Try("accepting them loads the circuit", () =>
        {
            Press("EULA_ACCEPT");
            Await("the loading screen", () => Scenes.FindComponent<TransitionContent>() is not null && Scenes.FindObject("Cover") is null);
            SaveScreenshot("loading");
        });
        PlayLesson();
        Try("the player agrees to analytics", () =>
        {
            Start("data");
            AwaitMode(DunvikGameModes.MainMenu);
            bool isKept = false;
            AnalyticsManager.Instance.TogglePlayerAnalyticsEnabled(denyAnalytics: false, isDone => isKept = isDone);
            Await("the services", () => isKept);
        });
        Try("the garage starts a test drive", () =>
        {
            Press("GARAGE_TITLE");
            RunFor(0.5);
            Press("GARAGE_TEST_DRIVE");
            AwaitMode(DunvikGameModes.TimeAttack);
            SaveScreenshot("driving");
        });
        Try("keys and clicks arrive", UseRealDevices);
        Drive();
        Try("Escape pauses", () =>
        {
            InputDriver.Tap(Key.Escape);
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            RunFor(0.4);
            SaveScreenshot("pause");
        });
        Try("Escape continues the race", () =>
        {
            InputDriver.Tap(Key.Escape);
            Await("the race", IsDriving);
        });
        Try("a gamepad button pauses and continues the race", () =>
        {
            const int pad = 1;
            InputDriver.PlugIn(pad);
            Await("the gamepad", () => Zorvik.Inputs.InputManager.GetActiveDeviceById(pad) is not null);
            PressStart();
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            PressStart();
            Await("the race", IsDriving);
            InputDriver.Unplug(pad);
            Await("the pause menu without it", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            RunFor(0.4);
            InputDriver.Tap(Key.Escape);
            Await("the race", IsDriving);
            RunFor(0.4);

            static void PressStart()
            {
                InputDriver.Press(pad, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
                Step();
                InputDriver.Release(pad, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
                Step();
            }
        });
        VisitScreens();
        Try("the game ends", () =>
        {
            PressKeys("alt+Return", isFull: true);
            GameLoop.Stop();
        });
        Try("analytics contain the session and each race", () =>
        {
            string notes = File.ReadAllText(Path.Combine(_folder, "data", AnalyticsManager.LogFolder, "notes.jsonl"));
            foreach (string eventName in new[] { "zv_session_start", "missionStarted", "race", "session_aggregation" })
                if (!notes.Contains($"\"{eventName}\""))
                    throw new InvalidOperationException($"{eventName} is missing");
        });
    }

    private static void PlayAgain()
    {
        Try("the next launch starts in full screen, too", () =>
        {
            Start("data");
            AwaitSize(isFull: true);
            PressKeys("F11", isFull: false);
        });
        Try("a second launch remembers the player and starts quickly", () =>
        {
            Start("data");
            Await("the end of the splash", () => GameManager.HasInstance);
            long start = Stopwatch.GetTimestamp();
            AwaitMode(DunvikGameModes.MainMenu);
            double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            SaveScreenshot("second-launch");
            Console.WriteLine($"       {seconds:0.0} s from the splash screen to the menu");
            if (seconds > MaxStartSeconds)
                throw new TimeoutException($"The start took longer than {MaxStartSeconds} s");
        });
        End();
    }

    /// <summary>Restarts the game.</summary>
    private static void Start(string data, ServicePlace services = ServicePlace.InProcess)
    {
        End();
        Game.Start(
            new GameOptions
            {
                HasWindow = true,
                ReportDrawingFaults = true,
                DataFolder = Path.Combine(_folder, data),
            },
            services
        );
    }

    private static void End()
    {
        if (GameLoop.IsRunning)
            GameLoop.Stop();
    }

    /// <summary>Runs a step. It fails if it throws or if an error is logged meanwhile.</summary>
    /// <param name="complaints">The beginnings of error lines that the step causes on purpose.</param>
    private static void Try(string step, Action action, params string[] complaints)
    {
        long start = Stopwatch.GetTimestamp();
        try
        {
            action();
        }
        catch (Exception error)
        {
            _errors.Add(error.ToString());
        }
        lock (_errors)
        {
            _errors.RemoveAll(error => Array.Exists(complaints, error.StartsWith));
            string result = _errors.Count == 0 ? "ok    " : "FAILED";
            Console.WriteLine(FormattableString.Invariant($"{result} {step} ({Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s)"));
            foreach (string error in _errors)
                Console.WriteLine($"       {error}");
            if (_errors.Count == 0)
                _passed++;
            else
                _failed++;
            _errors.Clear();
        }
    }

    private static void AwaitMode(DunvikGameModes mode) =>
        Await($"{mode}", () =>
            GameManager.HasInstance
            && GameManager.Instance.CurrentGameModeType == mode
            && GameManager.Instance.CurrentGameLoopState == GameLoopState.Running
            && !TransitionManager.Instance.IsInTransition
        );

    private static void Await(string what, Func<bool> isThere, double seconds = 40.0)
    {
        long start = Stopwatch.GetTimestamp();
        int firstFrame = Clock.FrameCount;
        while (!isThere())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > seconds)
            {
                SaveScreenshot("missing");
                throw new TimeoutException($"Timed out waiting for {what}, after {Clock.FrameCount - firstFrame} frames");
            }
            Step();
        }
    }

    /// <summary>Runs a frame. The game's clock advances by the real time, but at most by <see cref="MaxFrameSeconds"/>.</summary>
    private static void Step()
    {
        long now = Stopwatch.GetTimestamp();
        double seconds = Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        GameLoop.Step(Math.Min(seconds, MaxFrameSeconds));
    }

    /// <summary>Returns whether the race is running and the pause menu has closed. A closing menu ignores keys.</summary>
    private static bool IsDriving() =>
        GameManager.Instance.CurrentGameLoopState == GameLoopState.Running && Scenes.FindComponent<UIPauseMenu>() is null;

    private static void RunFor(double seconds)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < seconds)
            Step();
    }

    /// <summary>Saves a screenshot. It must have more than one colour.</summary>
    private static void SaveScreenshot(string name)
    {
        Step();
        Texture picture = Screen.Capture();
        string file = $"{++_screenshots:00}-{name}.png";
        File.WriteAllBytes(Path.Combine(_folder, file), picture.EncodePng());
        Color32[] pixels = picture.GetPixels32();
        if (Array.TrueForAll(pixels, pixel => pixel.Equals(pixels[0])))
            _errors.Add($"{file} is empty");
    }

    /// <summary>Clicks the main button of a panel as soon as no other element covers it.</summary>
    private static void Press(SceneObject panel)
    {
        var button = (UiRect)panel.GetComponentInChildren<Button>()!.Transform;
        Vector2 place = default;
        Await("a button within reach", () =>
        {
            Vector3 centre = button.TransformPoint(new Vector3(button.Rect.Center.X, button.Rect.Center.Y, 0f));
            place = new Vector2(centre.X, centre.Y);
            return EventSystem.HitAt(place).Target?.Transform.IsChildOf(button) == true;
        });
        InputDriver.Click(place);
    }

    /// <summary>Checks that the game receives real input events. Most other checks simulate them.</summary>
    private static void UseRealDevices()
    {
        // The window is centred on the virtual screen.
        Use("mousemove 960 540 keydown a mousedown 1", "arrive", () => Keyboard.IsHeld(Key.A) && Mouse.IsHeld(0));
        Use("keyup a mouseup 1", "end", () => !Keyboard.IsHeld(Key.A) && !Mouse.IsHeld(0));

        static void Use(string devices, string expected, Func<bool> isSeen)
        {
            UseDevices(devices);
            Await($"key and click to {expected}", isSeen, seconds: 5.0);
        }
    }

    private static void RecordError(string message, string stackTrace, LogLevel level)
    {
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert))
            return;
        lock (_errors)
            _errors.Add(message);
    }
}
