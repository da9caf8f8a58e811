namespace Zorvik.UI;

/// <summary>Marks images and videos of test versions with the player's id.</summary>
public sealed class WatermarkHandler : Component
{
    [Authored] internal Label _playerIDText = null!;

    public void Init(IGameMode gameMode) => _playerIDText.Text = $"Player UID : {GameManager.TryGetInstance?.PlayerProfile?.ServerUID}";

    protected override void OnFirstFrame()
    {
        _playerIDText.SceneObject.SetActive(Device.IsDebugBuild);
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += Init;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= Init;
        _playerIDText = null!;
    }
}
