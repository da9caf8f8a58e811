namespace Zorvik.Inputs;

/// <summary>Is there only with a device, or only without.</summary>
public sealed class ActiveInactiveDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored] internal bool _stateWhenHasDevice;

    public bool StateWhenHasDevice { get => _stateWhenHasDevice; set => _stateWhenHasDevice = value; }

    protected override void OnFirstDeviceAttached() => SceneObject.SetActive(_stateWhenHasDevice);
    protected override void OnLastDeviceDetached() => SceneObject.SetActive(!_stateWhenHasDevice);
}
