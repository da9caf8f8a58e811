using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>What a driver can do while the race waits.</summary>
public sealed class UIPauseMenu : IMenu
{
    // Bound to the buttons.

    public void ResumeGame()
    {
        if (!IsEnabled()) return;
        Hide();
        GameManager.Instance.ResumeGame();
    }

    /// <summary>Begins the same race anew.</summary>
    public void Retry()
    {
        GameManager game = GameManager.Instance;
        if (!IsEnabled() || game.StackedGameModes is not [var race, ..]) return;
        ResumeGame();
        game.ReplaceGameMode(race.RawSceneName, race.ModeType);
    }

    public void QuitGame() => NetworkErrorHelper.QuitGame();
}
