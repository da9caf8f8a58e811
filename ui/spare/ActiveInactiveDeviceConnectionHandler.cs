namespace Zorvik.Inputs;

/// <summary>Shows or hides its object while a device for menu control is connected.</summary>
public sealed class ActiveInactiveDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored]
    internal bool _stateWhenHasDevice;

    public bool StateWhenHasDevice
    {
        get => _stateWhenHasDevice;
        set => _stateWhenHasDevice = value;
    }

    protected override void OnFirstDeviceAttached() => SceneObject.SetActive(_stateWhenHasDevice);

    protected override void OnLastDeviceDetached() => SceneObject.SetActive(!_stateWhenHasDevice);
}
