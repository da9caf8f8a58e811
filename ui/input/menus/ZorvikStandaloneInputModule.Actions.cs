namespace Zorvik.Inputs;

// Chooses the controls for menu navigation. Screens and devices may have their own bindings.
public partial class ZorvikStandaloneInputModule
{
    private StandaloneActionSetBindings? _currentBindings;

    public StandaloneActionSetBindings? GetBinding(MenuContext? currentContext, InputDeviceProfile? currentDeviceProfile)
    {
        if (currentDeviceProfile is null)
            return _defaultBindings;
        string context = currentContext?.GetType().Name ?? "";
        foreach (BindingRuleInputStyleMenuContext rule in _bindingsRules)
        {
            bool isForContext = rule.ContextTypeName.Length == 0 || rule.ContextTypeName == context;
            if (isForContext && rule.HasDeviceInputStyle(currentDeviceProfile.Platform))
                return rule.Binding as StandaloneActionSetBindings;
        }
        return _defaultBindings;
    }

    private void CreateActionSet(InputDevice? device)
    {
        if (device is null || ReferenceEquals(device, InputDevice.Null))
            return;
        InputDeviceProfile? profile = (device as EngineInputDevice)?.Profile;
        StandaloneActionSetBindings? bindings = GetBinding(MenuContextContainer.Instance.MenuContextManager.GetLastContext(), profile);
        if (bindings is null)
            return;
        if (ActionSet is { } present && ReferenceEquals(bindings, _currentBindings) && ReferenceEquals(present.Device, device))
            return;
        Logger.Log(GetType().Name, $"StandaloneActionSetBindings found : {bindings.Name} for profile : {profile?.Name}");
        DestroyActionSet();
        ActionSet = StandaloneActionSet.CreateActionSet(
            bindings,
            _holdDuration,
            _longHoldDuration,
            InputManager.MainDevice,
            hearsAll: true
        );
        // Ignore controls that are already held, because the player pressed them for something else.
        ActionSet.ClearInputState();
        ActionSet.OnSwipeNavigation += OnSwipe;
        _currentBindings = bindings;
    }

    private void DestroyActionSet()
    {
        if (ActionSet is { } old)
        {
            old.OnSwipeNavigation -= OnSwipe;
            old.Destroy();
        }
        ActionSet = null;
        _currentBindings = null;
    }
}
