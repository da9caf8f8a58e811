namespace Zorvik.UI;

/// <summary>Displays the player's id in test versions, so that it can be seen in screenshots and videos.</summary>
public sealed class WatermarkHandler : Component
{
    [Authored]
    internal Label _playerIDText = null!;

    public void Init(IGameMode gameMode) => _playerIDText.Text = $"Player UID : {GameManager.TryGetInstance?.PlayerProfile?.ServerUID}";

    protected override void OnFirstFrame()
    {
        _playerIDText.SceneObject.SetActive(Device.IsDebugBuild);
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += Init;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= Init;
        _playerIDText = null!;
    }
}
