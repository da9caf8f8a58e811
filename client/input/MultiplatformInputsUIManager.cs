namespace Zorvik.Inputs;

/// <summary>One device that the player holds or touches.</summary>
public abstract class InputDevice;

/// <summary>Shows controls as the player's device has them.</summary>
public abstract class MultiplatformInputsUIManager : Singleton<MultiplatformInputsUIManager>
{
    /// <summary>The picture, as a tag for texts, of the control that an action is bound to; on the main device when none is given.</summary>
    public abstract string GetIconFromCommand(InputActionType commandType, InputDevice? inputDevice);
}
