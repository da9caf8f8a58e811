namespace Zorvik.Inputs;

/// <summary>Names controls as the player's device has them: the keyboard's, or the gamepad's once that is used.</summary>
public sealed class MultiplatformInputsUIManager : Singleton<MultiplatformInputsUIManager>
{
    private const string Marked = "<color=#FFC23D>{0}</color>";

    // What the player can't change.
    private static readonly Dictionary<InputActionType, (Key Key, InputControlType Control)> _fixed = new()
    {
        [InputActionType.Submit] = (Key.Return, InputControlType.Action1),
        [InputActionType.Resume] = (Key.Return, InputControlType.Action1),
        [InputActionType.Cancel] = (Key.Escape, InputControlType.Action2),
    };

    /// <summary>The name, as a tag for texts, of the control that an action is bound to.</summary>
    public string GetIconFromCommand(InputActionType commandType, InputDevice? inputDevice)
    {
        string? name = null;
        if (_fixed.TryGetValue(commandType, out (Key Key, InputControlType Control) known))
            name = ControlBindings.PlaceInUse == ControlBindings.PadPlace ? ControlNames.Of(known.Control) : ControlNames.Of(known.Key);
        else if (ControlBindings.Has(commandType)) name = ControlNames.Of(commandType, ControlBindings.PlaceInUse);
        if (name is not null) return string.Format(System.Globalization.CultureInfo.InvariantCulture, Marked, name);
        Logger.LogError(nameof(GetIconFromCommand), $"InputActionType {commandType} not supported");
        return "";
    }
}
