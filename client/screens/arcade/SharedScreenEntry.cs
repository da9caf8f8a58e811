using Zorvik.Common.MainMenu;

namespace Zorvik.Brenik.UI;

/// <summary>Opens the menu for one screen by itself when players come back from their race.</summary>
public sealed class SharedScreenEntry : Component
{
    [Authored] internal UIMainMenu _menu = null!;

    protected override void OnWake()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is MainMenu { MainMenuData: { IsLeft: false, PlayerInformations.Length: > 0 } }) _menu.Open();
    }
}
