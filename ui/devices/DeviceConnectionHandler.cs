/*
 * Turns the input manager's device change event into three overridable hooks, from OnWake until
 * OnDestroy. Subclasses that override either method must call the base, or the subscription is
 * never made or never ended.
 */
using Zorvik.Inputs;

/// <summary>Base class for components that react when the main input device changes.</summary>
public abstract class DeviceConnectionHandler : Component
{
    protected virtual void OnFirstDeviceAttached() { }

    protected virtual void OnLastDeviceDetached() { }

    protected virtual void OnActiveDeviceChanged(InputDevice oldDevice, InputDevice newDevice) { }

    protected override void OnWake()
    {
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        // A device that is already present causes no change event, so report it here.
        // OnActiveDeviceChanged isn't called for it.
        if (InputManager.HasMainDevice())
            OnFirstDeviceAttached();
    }

    protected override void OnDestroy() => InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;

    private void OnMainDeviceChanged(InputDevice oldDevice, InputDevice newDevice)
    {
        bool hadDevice = !ReferenceEquals(oldDevice, InputDevice.Null);
        bool hasDevice = !ReferenceEquals(newDevice, InputDevice.Null);
        if (!hadDevice && hasDevice)
            OnFirstDeviceAttached();
        else if (hadDevice && !hasDevice)
            OnLastDeviceDetached();
        // Runs after the attach or detach hook, and alone when one real device replaces another.
        OnActiveDeviceChanged(oldDevice, newDevice);
    }
}
