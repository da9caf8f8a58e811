/// <summary>Makes a control usable only while a device for menu control is connected, or only while none is.</summary>
public sealed class InteractionDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored(Optional = true)] internal Selectable? _selectable;
    [Authored] internal bool _stateWhenDeviceAttached;

    protected override void OnFirstDeviceAttached() => Allow(_stateWhenDeviceAttached);
    protected override void OnLastDeviceDetached() => Allow(!_stateWhenDeviceAttached);

    private void Allow(bool isAllowed)
    {
        if (_selectable != null) _selectable.Interactable = isAllowed;
    }
}
