/// <summary>Enables or disables a UI element while a keyboard or gamepad is connected.</summary>
public sealed class InteractionDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored]
    internal Selectable? _selectable;

    [Authored]
    internal bool _stateWhenDeviceAttached;

    protected override void OnFirstDeviceAttached() => Allow(_stateWhenDeviceAttached);

    protected override void OnLastDeviceDetached() => Allow(!_stateWhenDeviceAttached);

    private void Allow(bool isAllowed)
    {
        if (_selectable != null)
            _selectable.Interactable = isAllowed;
    }
}
