using Zorvik.Common.Player;

/// <summary>How one player drives in a race.</summary>
public sealed class PlayerControls(ISettingsProfile settingsProfile)
{
    public TouchController.Config Config { get; set; } = settingsProfile.ControllerMode switch
    {
        ControllerMode.TiltB or ControllerMode.HorizontalTiltB => TouchController.Config.UseGyro,
        ControllerMode.Buttons or ControllerMode.GamePadA or ControllerMode.GamePadB
            or ControllerMode.VirtualSteeringWheelAutoL or ControllerMode.VirtualSteeringWheelAutoR => TouchController.Config.AutoAcceleration,
        ControllerMode.VirtualSteeringWheelManualL or ControllerMode.VirtualSteeringWheelManualR => TouchController.Config.None,
        _ => TouchController.Config.AutoAcceleration | TouchController.Config.UseGyro,
    };

    /// <summary>None leaves the choice to the race.</summary>
    public AssistancesProfile.Mode? AssistancesMode { get; } = settingsProfile.AssistancesMode;
}
