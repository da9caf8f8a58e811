namespace Zorvik.Inputs;

/// <summary>The type of the player's controls, for analytics.</summary>
public enum ControllerType
{
    MFIGamepad = 0,
    SiriRemote = 1,
    Touch = 2,
}

public static class ControllerUtils
{
    /// <summary>Returns the type of the current controls, or touch if there is no device.</summary>
    public static ControllerType GetCurrentControllerType() =>
        !InputManager.HasMainDevice() ? ControllerType.Touch
        : ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote() ? ControllerType.SiriRemote
        : ControllerType.MFIGamepad;
}
