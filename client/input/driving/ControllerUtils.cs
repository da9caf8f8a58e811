namespace Zorvik.Inputs;

/// <summary>What statistics call the player's controls.</summary>
public enum ControllerType
{
    MFIGamepad = 0,
    SiriRemote = 1,
    Touch = 2,
}

public static class ControllerUtils
{
    /// <summary>Fingers, as long as there is nothing else.</summary>
    public static ControllerType GetCurrentControllerType() => !InputManager.HasMainDevice() ? ControllerType.Touch
        : ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote() ? ControllerType.SiriRemote : ControllerType.MFIGamepad;
}
