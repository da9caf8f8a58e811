/*
 * Latches a condition once the focused button of the main menu navigator belongs to the configured
 * page. The data asset creates the condition and passes the page on before registration, because
 * the comparison may run during registration itself. If the navigator already exists, the current
 * focus is tested at once; otherwise the check waits for a main menu game mode to start and then
 * takes the same path.
 */
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Tutorial;

public sealed class OpenMainMenuPageCheckData : TutorialConditionData
{
    [Authored]
    internal MainMenuPage _mainMenuPage = MainMenuPage.Undefined;

    public override TutorialConditionType ConditionType => TutorialConditionType.OpenMainMenuPage;

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new OpenMainMenuPageCheck();
        made.SetPage(_mainMenuPage);
        return made;
    }
}

/// <summary>Met when the main menu shows the given page.</summary>
public sealed class OpenMainMenuPageCheck() : TutorialCondition(TutorialConditionType.OpenMainMenuPage)
{
    private MainMenuPage _mainMenuPage = MainMenuPage.Undefined;

    public void SetPage(MainMenuPage page) => _mainMenuPage = page;

    public override void RegisterCondition()
    {
        if (MainMenuNavigator.TryGetInstance is null)
        {
            if (GameManager.TryGetInstance is { } game)
                game.GameModeStarted += OnGameModeStarted;
        }
        else
            Subscribe();
        base.RegisterCondition();
    }

    /// <summary>
    /// Tries both sources, because registration may have used either path and keeps no record of
    /// which.
    /// </summary>
    public override void Delete()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        if (MainMenuNavigator.TryGetInstance is { } navigator)
            navigator.ChangeFocusEvent -= OnFocusChanged;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is Common.MainMenu.MainMenu)
            Subscribe();
    }

    private void Subscribe()
    {
        if (MainMenuNavigator.TryGetInstance is not { } navigator)
            return;
        // Without a focused button this compares null with the page, which is false even for
        // Undefined, so the check waits for a focus change.
        if (navigator.FocusedButton?.Page == _mainMenuPage)
            Latch();
        else
            navigator.ChangeFocusEvent += OnFocusChanged;
    }

    private void OnFocusChanged(MainMenuNavigatorButton? button)
    {
        if (button?.Page == _mainMenuPage)
            Latch();
    }
}
