using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Driving;

/// <summary>Who drives alone has the races' pause menu too. Over the running drive no screen has the keys, so this looks for the one that pauses.</summary>
public sealed class DrivePause : Component
{
    private BundledMenuContainer<UIPauseMenu>? _menu;
    private PauseUIMenuContext? _context;

    protected override void OnWake()
    {
        _menu = new BundledMenuContainer<UIPauseMenu>(Transform.Parent, BundlePaths.PauseMenu, menu => _context?.OnHandlerLoaded(menu));
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent += OnGamePaused;
    }

    protected override void OnFrame()
    {
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is not { pause: { WasPressed: true } pause } || InputManager.IsPressUsed(pause)
            || GameManager.TryGetInstance is not { CurrentGameLoopState: GameManager.GameLoopState.Running, CanPause: true } game
            || MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet) return;
        InputManager.UsePress(pause);
        game.PauseGame();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent -= OnGamePaused;
        _context?.Leave();
        _menu?.Delete();
        _menu = null;
    }

    private void OnGamePaused(bool paused)
    {
        if (paused == _menu!.ContainedMenuEnabled) return;
        if (paused)
        {
            // A menu whose bundle is still there comes within the call.
            _context = new PauseUIMenuContext(null, null);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_context);
            _menu.LoadMenu();
        }
        else
        {
            _context?.Leave();
            _context = null;
            _menu.UnloadMenu(fade: false);
        }
    }
}
