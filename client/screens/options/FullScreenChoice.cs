namespace Zorvik.UI;

/// <summary>Switches to full screen and back. The toggle also shows changes that the player makes with a keyboard shortcut.</summary>
public sealed class FullScreenChoice : Component
{
    [Authored]
    internal Toggle _choice = null!;

    /// <summary>Bound to the toggle.</summary>
    public void OnChosen(bool isOn) => Screen.FullScreen = isOn;

    protected override void OnFrame() => _choice.SetWithoutNotify(Screen.FullScreen);
}
