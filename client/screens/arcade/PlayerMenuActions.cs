using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>The keys of one player, where several choose at the same time.</summary>
internal static class PlayerMenuActions
{
    private static StandaloneActionSetBindings? _defaultBindings;

    /// <summary>Who pressed last.</summary>
    private static PlayerActionSet? _lastOwner;
    private static ulong _lastTick;

    static PlayerMenuActions() => GameLoop.Ended += static () => (_defaultBindings, _lastOwner, _lastTick) = (null, null, 0);

    /// <param name="context">The screen, which may have keys of its own.</param>
    public static StandaloneActionSet Create(InputDevice device, MenuContext? context)
    {
        ZorvikStandaloneInputModule? module = ZorvikStandaloneInputModule.Module();
        StandaloneActionSetBindings bindings = module?.GetBinding(context, (device as EngineInputDevice)?.Profile)
            ?? (_defaultBindings ??= DataAsset.Create<StandaloneActionSetBindings>());
        StandaloneActionSet actions = StandaloneActionSet.CreateActionSet(bindings, module?.HoldDuration ?? 0f, module?.LongHoldDuration ?? 0f, device);
        // What is held now was pressed for somebody else.
        actions.ClearInputState();
        return actions;
    }

    /// <summary>Pressed in this frame, by him alone. Nobody else hears it then. A question, or a window that has come by itself, is answered first.</summary>
    public static bool ConsumePress(PlayerAction action)
    {
        if (ConfirmDialogManager.TryGetInstance is { HaveCurrentMessage: true } || MenuContext.MenuContextManager.GetLastModalContext() is not null) return false;
        if (!action.Enabled || !action.WasPressed || (InputManager.IsPressConsumed(action) && !IsOtherPlayersPress(action))) return false;
        InputManager.ConsumePress(action);
        (_lastTick, _lastOwner) = (action.PressTick, action.Owner);
        UISoundManager.TryGetInstance?.PlayUIAction(action.ActionType switch
        {
            InputActionType.Submit => UISoundManager.UISoundAction.ActionValid,
            InputActionType.Cancel => UISoundManager.UISoundAction.Back,
            _ => UISoundManager.UISoundAction.Navigate,
        });
        return true;
    }

    /// <summary>A controller keeps its number when others are unplugged.</summary>
    public static string NameOf(InputDevice? device)
    {
        if (device is null) return "";
        if (device is KeyboardInputDevice) return LocalizationTools.GetText("MENUMULTIPLAYER_KEYBOARD");
        return $"{LocalizationTools.GetText("MENUMULTIPLAYER_PAD")} {device.Slot}";
    }

    public static void NameKeysOf(InputDevice? device, LocalizedRichText? text)
    {
        if (text == null) return;
        foreach (TextReplacer? replacer in text.TextReplacerList)
            if (replacer != null) replacer.InputDevice = device;
        text.UpdateText();
    }

    /// <summary>Two players have pressed in the same moment: each means his own press.</summary>
    private static bool IsOtherPlayersPress(PlayerAction action) => action.PressTick == _lastTick && !ReferenceEquals(action.Owner, _lastOwner);
}
