using Zorvik.Common.Player;

/// <summary>One player's control settings for a race.</summary>
/// <param name="assistancesMode">Null turns the player's braking, steering and stability assistance off.</param>
public sealed class PlayerControls(TouchController.Config config, AssistancesProfile.Mode? assistancesMode)
{
    public PlayerControls(ISettingsProfile settingsProfile)
        : this(FindConfig(settingsProfile.ControllerMode), settingsProfile.AssistancesMode) { }

    public TouchController.Config Config { get; set; } = config;
    public AssistancesProfile.Mode? AssistancesMode { get; } = assistancesMode;

    /// <summary>Returns the configuration for a mode. Modes from other versions of the game get the default configuration.</summary>
    private static TouchController.Config FindConfig(ControllerMode mode) =>
        mode switch
        {
            ControllerMode.TiltB or ControllerMode.HorizontalTiltB => TouchController.Config.UseGyro,
            ControllerMode.Buttons
            or ControllerMode.GamePadA
            or ControllerMode.GamePadB
            or ControllerMode.VirtualSteeringWheelAutoL
            or ControllerMode.VirtualSteeringWheelAutoR => TouchController.Config.AutoAcceleration,
            ControllerMode.VirtualSteeringWheelManualL or ControllerMode.VirtualSteeringWheelManualR => TouchController.Config.None,
            _ => TouchController.Config.AutoAcceleration | TouchController.Config.UseGyro,
        };
}
