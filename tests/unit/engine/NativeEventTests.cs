using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Zorvik.Tests.Engine;

public class NativeEventTests : EngineTest
{
    private sealed class Listener : Component
    {
        public readonly List<string> Received = [];

        protected override void OnAppPause(bool paused) => Received.Add($"pause {paused}");

        protected override void OnAppFocus(bool focused) => Received.Add($"focus {focused}");
    }

    /// <summary>The game continues behind another window, because pausing would end the player's duel.</summary>
    [Fact]
    public void MinimisedWindowPausesTheGameButLostFocusDoesnt()
    {
        var listener = new SceneObject().AddComponent<Listener>();
        Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        Assert.False(GameLoop.IsPaused);
        Assert.Empty(listener.Received);
        Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Assert.True(GameLoop.IsPaused);
        Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
        Assert.Equal(["focus False", "pause True", "pause False", "focus True"], listener.Received);
    }

    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED)]
    [InlineData(SDL_EventType.SDL_EVENT_QUIT)]
    public void ClosingTheWindowEndsTheGameLoopAfterTheFrame(SDL_EventType how)
    {
        var frames = 0;
        new SceneObject().AddComponent<Closer>().EachFrame = () =>
        {
            if (++frames == 3)
                Send(how);
        };
        GameLoop.Run();
        Assert.Equal(3, frames);
    }

    /// <summary>The game saves its data before it ends, even if the system shuts down or the terminal is closed.</summary>
    [Theory]
    [InlineData(PosixSignal.SIGTERM, 15)]
    [InlineData(PosixSignal.SIGHUP, 1)]
    public void TerminationSignalsQuitTheGameNormally(PosixSignal signal, int number)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "No program can send these there.");
        // Keep the test run alive if the game doesn't handle the signal. Handlers run in reverse order, so this one runs after the game's.
        using var heard = new CountdownEvent(2);
        using PosixSignalRegistration net = PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            heard.Signal();
        });
        var begin = Stopwatch.StartNew();
        var leaver = new SceneObject().AddComponent<Leaver>();
        bool isSent = false;
        bool isHeard = true;
        new SceneObject().AddComponent<Closer>().EachFrame = () =>
        {
            if (!isSent)
            {
                isSent = true;
                SendSignal();
            }
            if (begin.Elapsed.TotalSeconds < 20)
                return;
            isHeard = false;
            GameLoop.Quit();
        };
        leaver.Leaving = SendSignal;
        GameLoop.Run();
        GameLoop.Stop();
        Assert.True(isHeard && leaver.HasLeft);
        // A late signal would end the game loop of the next test.
        Assert.True(heard.Wait(TimeSpan.FromSeconds(20)));

        void SendSignal() => Assert.Equal(0, Kill(Environment.ProcessId, number));
    }

    [DllImport("libc", EntryPoint = "kill")]
    private static extern int Kill(int process, int signal);

    private sealed class Leaver : Component
    {
        public Action Leaving = null!;
        public bool HasLeft;

        protected override void OnAppQuit()
        {
            Leaving();
            HasLeft = true;
        }
    }

    private sealed class Closer : Component
    {
        public Action EachFrame = null!;

        protected override void OnFrame() => EachFrame();
    }

    private static void Send(SDL_EventType type) => NativeEvents.Raise(new SDL_Event { type = (uint)type });
}
