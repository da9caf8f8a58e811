using System.Runtime.CompilerServices;
using Transitions;
using Zorvik.Localization;

/// <summary>Tells menus and input devices about the game's texts, its current mode and its pauses.</summary>
internal sealed class GameManagerProxy : GameProxy
{
    public override Localization? Texts => DatabaseManager.Instance?.Database.LocalizationCatalog?.CurrentLocalization;
    public override bool IsInTransition => TransitionManager.TryGetInstance is { IsInTransition: true };
    public override bool CanChangeDevices => Mode == null || Mode.CurrentState == IGameMode.State.Active;
    public override bool RunsBehindMenu => IRaceMode.RunsBehindMenu;
    public override bool IsPauseMenuOpen => IsPaused && Mode is not IRaceMode { IsFinished: true };

    /// <summary>Whether a race is running, from the start lights to the finish, and isn't paused.</summary>
    public override bool IsPlaying =>
        Mode is IRaceMode { IsFinished: false } race && race.Sequencer?.CurrentSequence is IIntroSequence or IRunSequence && !IsPaused;

    private static bool IsPaused => GameManager.TryGetInstance is { } game && game.IsPaused();
    private static IGameMode? Mode => GameManager.TryGetInstance?.CurrentGameMode;

    public override bool IsDeviceNeeded(int deviceId) => Mode is not IRaceMode race || race == null || race.NeedsDevice(deviceId);

    /// <summary>Sets this as the proxy before any code in `client/` runs.</summary>
    [ModuleInitializer]
    internal static void Install() => Current = new GameManagerProxy();
}
