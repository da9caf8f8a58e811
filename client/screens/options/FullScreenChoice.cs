namespace Zorvik.UI;

/// <summary>Whether the game fills the screen. Keys change it too.</summary>
public sealed class FullScreenChoice : Component
{
    [Authored] internal Toggle _choice = null!;

    /// <summary>Bound to the toggle.</summary>
    public void OnChosen(bool isOn) => Screen.FullScreen = isOn;

    protected override void OnFrame() => _choice.SetWithoutNotify(Screen.FullScreen);
}
