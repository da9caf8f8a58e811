using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Reads the menu keys of each player on screens where several players choose at the same time.</summary>
internal static class PlayerMenuActions
{
    private static StandaloneActionSetBindings? _defaultBindings;

    /// <summary>The player of the last consumed press.</summary>
    private static PlayerActionSet? _lastOwner;
    private static ulong _lastTick;

    static PlayerMenuActions() =>
        GameLoop.Ended += static () =>
        {
            _defaultBindings = null;
            _lastOwner = null;
            _lastTick = 0;
        };

    /// <param name="context">The screen, which may have bindings of its own.</param>
    public static StandaloneActionSet Create(InputDevice device, MenuContext? context)
    {
        ZorvikStandaloneInputModule? module = ZorvikStandaloneInputModule.Module();
        StandaloneActionSetBindings bindings = module?.GetBinding(context, (device as EngineInputDevice)?.Profile)
            ?? (_defaultBindings ??= DataAsset.Create<StandaloneActionSetBindings>());
        StandaloneActionSet actions = StandaloneActionSet.CreateActionSet(
            bindings,
            module?.HoldDuration ?? 0f,
            module?.LongHoldDuration ?? 0f,
            device
        );
        // Ignore keys that were pressed before.
        actions.ClearInputState();
        return actions;
    }

    /// <summary>Returns whether the player's key was pressed in this frame, and consumes the press. Returns false while a dialog is open.</summary>
    public static bool TryConsumePress(PlayerAction action)
    {
        if (
            ConfirmDialogManager.TryGetInstance is { HaveCurrentMessage: true }
            || MenuContext.MenuContextManager.GetLastModalContext() is not null
        )
            return false;
        if (!action.Enabled || !action.WasPressed)
            return false;
        if (InputManager.IsPressConsumed(action) && !IsOtherPlayersPress(action))
            return false;
        InputManager.ConsumePress(action);
        _lastTick = action.PressTick;
        _lastOwner = action.Owner;
        UISoundManager.TryGetInstance?.PlayUIAction(
            action.ActionType switch
            {
                InputActionType.Submit => UISoundManager.UISoundAction.ActionValid,
                InputActionType.Cancel => UISoundManager.UISoundAction.Back,
                _ => UISoundManager.UISoundAction.Navigate,
            }
        );
        return true;
    }

    /// <summary>Returns the name of a device. Controllers keep their number when others are disconnected.</summary>
    public static string GetDeviceName(InputDevice? device)
    {
        if (device is null)
            return "";
        if (device is KeyboardInputDevice)
            return LocalizationTools.GetText("MENUMULTIPLAYER_KEYBOARD");
        return $"{LocalizationTools.GetText("MENUMULTIPLAYER_PAD")} {device.Slot}";
    }

    public static void ShowKeyNames(InputDevice? device, LocalizedRichText? text)
    {
        if (text == null)
            return;
        foreach (TextReplacer? replacer in text.TextReplacerList)
            if (replacer != null)
                replacer.InputDevice = device;
        text.UpdateText();
    }

    /// <summary>Returns whether another player's press was consumed in the same tick. Both presses count then.</summary>
    private static bool IsOtherPlayersPress(PlayerAction action) =>
        action.PressTick == _lastTick && !ReferenceEquals(action.Owner, _lastOwner);
}
