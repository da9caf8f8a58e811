namespace Zorvik.Inputs;

// The action sets, through which the game reads the devices.
public static partial class InputManager
{
    public static void AttachPlayerActionSet(PlayerActionSet playerActionSet)
    {
        if (_playerActionSets.Contains(playerActionSet))
            Logger.LogWarning(Tag, "Player action set is already attached.");
        else
            _playerActionSets.Add(playerActionSet);
    }

    public static void DetachPlayerActionSet(PlayerActionSet playerActionSet) => _playerActionSets.Remove(playerActionSet);

    public static IPlayerAction? GetPlayerAction(int actionId, InputDevice device)
    {
        foreach (PlayerActionSet set in _playerActionSets)
            if (ReferenceEquals(set.Device, device) && set.GetPlayerAction(actionId) is { } action)
                return action;
        return null;
    }

    /// <summary>Returns the first control that an action is bound to.</summary>
    public static InputControlType GetInputControlTypeFromInputActionType(InputActionType actionType, InputDevice device) =>
        GetPlayerAction((int)actionType, device)?.FirstInputControlType ?? InputControlType.None;

    public static InputControlType[]? GetAllInputControlsTypeFromInputActionType(InputActionType actionType, InputDevice device) =>
        GetPlayerAction((int)actionType, device)?.AllInputControlsType;

    /// <summary>Assigns the action sets of the old main device to the new one.</summary>
    private static void ReassignActionSets(InputDevice old, InputDevice main)
    {
        foreach (PlayerActionSet set in _playerActionSets)
            if (ReferenceEquals(set.Device, old))
                set.Device = main;
    }

    private static void UpdatePlayerActionSets(float deltaTime)
    {
        // An action set may be replaced during its update.
        for (int i = 0; i < _playerActionSets.Count; i++)
            _playerActionSets[i].Update(CurrentTick, deltaTime);
    }
}
