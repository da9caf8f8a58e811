using Zorvik.Kivo.Player;
using Zorvik.Kivo.Transition.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The strip on top of the main menu: who plays, and how he stands.</summary>
public sealed class MainMenuHeader : Component
{
    [Authored] internal LoadingScreenPlayerPresentation _player = null!;

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);

    public void UpdateHeader() => _player.Initialize(GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile);

    /// <summary>The menu may know the player's standing already.</summary>
    protected override void OnFirstFrame()
    {
        if (Common.MainMenu.MainMenu.Current is { } menu) menu.PlayerProfileUpdated += UpdateHeader;
        UpdateHeader();
    }

    protected override void OnDestroy()
    {
        if (Common.MainMenu.MainMenu.Current is { } menu) menu.PlayerProfileUpdated -= UpdateHeader;
    }
}
