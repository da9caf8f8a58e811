using Zorvik.Common.MainMenu;

namespace Zorvik.Brenik.UI;

/// <summary>Reopens the local multiplayer menu when players return from their race.</summary>
public sealed class SharedScreenEntry : Component
{
    [Authored]
    internal UIMainMenu _menu = null!;

    protected override void OnWake()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is MainMenu { MainMenuData: { IsLeft: false, PlayerInformations.Length: > 0 } })
            _menu.Open();
    }
}
