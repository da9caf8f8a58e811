using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Shown after the last tutorial duel. Unlocks the whole menu.</summary>
public sealed class Tuto_EndCongrats : QueuedTutorialPanel
{
    private bool _shouldClearOnDestroy;

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    public override void Show()
    {
        _panel.SetActive(false);
        if (!TutorialManager.IsPlayerInTutorialLeague())
            return;
        _shouldClearOnDestroy = true;
        TutorialManager.TryGetInstance?.CancelPlayerCarForTutorial();
        Enqueue();
    }

    // Bound to the button.
    public void OnValidateButtonPressed() => ValidateAction();

    protected override void Open()
    {
        base.Open();
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Duel);
        Tuto_ExplainLeague.Clear(Menu);
    }

    protected override void OnClosed()
    {
        if (!_shouldClearOnDestroy || Menu is not { } menu)
            return;
        menu.ShowInitialPanel();
        menu.Header?.Unlock();
        MainMenuNavigator.TryGetInstance?.UnlockAllPagesExcept(null);
        if (TutorialManager.TryGetInstance is not { } manager)
            return;
        manager.ValidateAllOnBoardingTutos();
        // Explains the purpose of the duels to come.
        if (manager.ShouldExplainLeague())
            menu.LeagueInfosPanel?.Enqueue();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_shouldClearOnDestroy)
            TutorialManager.TryGetInstance?.ClearRuntimes();
    }
}
