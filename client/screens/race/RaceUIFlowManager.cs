using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Brings the race's menus: the pause menu is there only while the race waits.</summary>
public sealed class RaceUIFlowManager : BaseUIFlowManager<MenuContextManager>
{
    private BundledMenuContainer<UIPauseMenu>? _pauseMenuUIContainer;
    private PauseUIMenuContext? _pauseContext;

    public BundledMenuContainer<UIPauseMenu>? PauseMenuUIContainer => _pauseMenuUIContainer;

    protected override void OnWake()
    {
        _pauseMenuUIContainer = new BundledMenuContainer<UIPauseMenu>(Transform.Parent, BundlePaths.PauseMenu);
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent += OnGamePaused;
    }

    protected override void OnFrame()
    {
        // Over a running race no menu has the focus that could hear the key.
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is not { pause: { WasPressed: true } pause } || InputManager.IsPressUsed(pause)
            || GameManager.TryGetInstance is not { CurrentGameLoopState: GameManager.GameLoopState.Running, CanPause: true } game
            || MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet) return;
        InputManager.UsePress(pause);
        game.PauseGame();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent -= OnGamePaused;
        _pauseContext?.Leave();
        _pauseMenuUIContainer?.Delete();
        _pauseMenuUIContainer = null;
        base.OnDestroy();
    }

    private void OnGamePaused(bool paused)
    {
        if (paused == _pauseMenuUIContainer!.ContainedMenuEnabled) return;
        if (paused)
        {
            _pauseMenuUIContainer.LoadMenu();
            _pauseContext = new PauseUIMenuContext(null, null);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_pauseContext);
        }
        else
        {
            _pauseContext?.Leave();
            _pauseContext = null;
            _pauseMenuUIContainer.UnloadMenu(fade: false);
        }
    }
}
