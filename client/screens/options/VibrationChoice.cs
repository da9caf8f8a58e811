using Zorvik.Common.Player;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Turns the gamepad's vibration on or off. In local multiplayer, each player selects this together with their car.</summary>
public sealed class VibrationChoice : Component
{
    [Authored]
    internal Toggle _choice = null!;

    private static PreferencesProfile? Preferences => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    /// <summary>Bound to the toggle.</summary>
    public void OnChosen(bool isOn)
    {
        if (Preferences is not { } preferences)
            return;
        preferences.UseHapticFeedbacks = isOn;
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { IsLocalMultiplayer: false, MainRacer: { } racer })
            return;
        TouchController.Config others = racer.Config & ~TouchController.Config.UseVibration;
        racer.ChangeConfig(isOn ? others | TouchController.Config.UseVibration : others);
    }

    protected override void OnEnable() => _choice.SetWithoutNotify(Preferences?.UseHapticFeedbacks != false);
}
