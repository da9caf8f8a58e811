using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Shown after the last tutorial duel. Unlocks the whole menu.</summary>
public sealed class Tuto_EndCongrats : TutorialCustomPanel
{
    private const float BlackSeconds = 1f, DefaultSeconds = -1f;

    private bool _shouldClearOnDestroy;

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    public override void Show()
    {
        _panel.SetActive(false);
        if (!TutorialManager.IsPlayerInTutorialLeague()) return;
        _shouldClearOnDestroy = true;
        TutorialManager.TryGetInstance?.CancelPlayerCarForTutorial();
        if (MainMenuNavigator.TryGetInstance is not null) Appear();
        else if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
    }

    public override void Hide()
    {
        base.Hide();
        if (!_shouldClearOnDestroy || Menu is not { } menu) return;
        menu.ShowInitialPanel();
        menu.Header?.Unlock();
        MainMenuNavigator.TryGetInstance?.UnlockAllPagesExcept(null);
        if (TutorialManager.TryGetInstance is not { } manager) return;
        manager.ValidateAllOnBoardingTutos();
        // Explains the purpose of the duels to come.
        if (manager.ShouldExplainLeague()) menu.LeagueInfosPanel?.Enqueue();
    }

    // Bound to the button.
    public void OnValidateButtonPressed() => ValidateAction();

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_shouldClearOnDestroy) TutorialManager.TryGetInstance?.ClearRuntimes();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not Common.MainMenu.MainMenu) return;
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        Appear();
    }

    private void Appear() => FadeManager.TryCrossFade(Color.Black, DefaultSeconds, BlackSeconds, _ =>
    {
        if (this == null) return;
        base.Show();
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Duel);
        Tuto_ExplainLeague.Clear(Menu);
    }, null);
}
