namespace Zorvik.UI;

/// <summary>Brings the race's menus: the pause menu is there only while the race waits.</summary>
public sealed class RaceUIFlowManager : BaseUIFlowManager<MenuContextManager>
{
    private const string _pauseMenuUIBundlePath = "GUI/Templates/Common/Pause/PauseMenuBundle";

    private BundledMenuContainer<UIPauseMenu>? _pauseMenuUIContainer;

    protected override void OnWake()
    {
        _pauseMenuUIContainer = new BundledMenuContainer<UIPauseMenu>(Transform.Parent, _pauseMenuUIBundlePath, OnPauseMenuLoaded);
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent += OnGamePaused;
    }

    protected override void OnFrame()
    {
        // Over a running race no menu has the focus that could hear the key.
        GameManager game = GameManager.Instance;
        if (Keyboard.WentDown(Key.Escape) && game.CurrentGameLoopState == GameManager.GameLoopState.Running
            && !MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet) game.PauseGame();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent -= OnGamePaused;
        _pauseMenuUIContainer?.Delete();
        base.OnDestroy();
    }

    private static void OnPauseMenuLoaded(UIPauseMenu menu) =>
        MenuContextContainer.Instance.MenuContextManager.PushContext(new PauseUIMenuContext(menu, null));

    private void OnGamePaused(bool paused)
    {
        if (paused != _pauseMenuUIContainer!.ContainedMenuEnabled)
        {
            if (paused) _pauseMenuUIContainer.LoadMenu();
            else _pauseMenuUIContainer.UnloadMenu(fade: false);
        }
    }
}
