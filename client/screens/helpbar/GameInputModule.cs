using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Inputs;

/// <summary>Adds the help bar, which explains the buttons. Each screen chooses the type of help bar when it gets the focus.</summary>
public sealed class GameInputModule : ZorvikStandaloneInputModule
{
    private BundledMenuContainer<UIHelpBar>? _helpbarMenuUIContainer;

    /// <summary>The type that was set last. A help bar that is loaded later shows it.</summary>
    public HelpBarType LastHelpbarType { get; set; }

    public UIHelpBar? HelpBar => _helpbarMenuUIContainer?.ContainedMenu;

    /// <summary>Objects that hide the help bar.</summary>
    public Preventer<object> HelpBarPreventer { get; } = new();

    /// <summary>Returns the current module if it is the game's own, otherwise null.</summary>
    public static new GameInputModule? Module() => EventSystem.Current?.CurrentModule as GameInputModule;

    /// <summary>Sets the type of the help bar. Returns whether the help bar is loaded.</summary>
    public static bool SetHelpBarType(HelpBarType type)
    {
        if (Module() is not { } module)
            return false;
        module.LastHelpbarType = type;
        module.HelpBar?.SetHelpBarType(type);
        return module.HelpBar is not null;
    }

    public override void ShowHelp(bool isShown) => SetHelpBarType(isShown ? HelpBarType.DefaultMenuNoBackground : HelpBarType.None);

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        base.OnFirstFrame();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        _helpbarMenuUIContainer?.Delete();
        _helpbarMenuUIContainer = null;
        HelpBarPreventer.Delete();
        base.OnDestroy();
    }

    /// <summary>Loads the help bar, which only players with an input device need.</summary>
    private void OnGameModeStarted(IGameMode mode)
    {
        if (_helpbarMenuUIContainer is not null || !InputManager.HasMainDevice())
            return;
        _helpbarMenuUIContainer = new BundledMenuContainer<UIHelpBar>(Transform.Parent, BundlePaths.HelpBar, bar =>
            bar.SetHelpBarType(LastHelpbarType)
        );
        _helpbarMenuUIContainer.LoadMenu();
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        HelpBarPreventer.Clear();
        Reset();
    }
}
