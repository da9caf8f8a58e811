using Zorvik.Inputs;
using Zorvik.Vehicle;

/// <summary>Hears from one player's device when he wants to see the race from elsewhere.</summary>
public sealed class RaceCamController : Component
{
    private readonly Preventer<object> _inputPreventer = new();

    public event Action? OnChangeCam;
    public event Action? OnRearviewStartCam;
    public event Action? OnRearviewEndCam;

    public int DeviceId { get; private set; } = -1;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;
    public GearBoxType GearBoxType { get; private set; }

    /// <summary>Nobody holds the camera back.</summary>
    public bool IsFree => _inputPreventer.IsEmpty();

    public void Initialize(int deviceId) => DeviceId = deviceId;
    /// <param name="changeDeviceId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice device, bool changeDeviceId)
    {
        InputDevice = device;
        if (changeDeviceId) DeviceId = device.JoystickId;
    }
    public void SetGearBoxType(GearBoxType type) => GearBoxType = type;
    public void AddPreventerInput(object preventer) => _inputPreventer.Add(preventer);
    public void RemovePreventerInput(object preventer) => _inputPreventer.Remove(preventer);

    protected override void OnDestroy() => (OnChangeCam, OnRearviewStartCam, OnRearviewEndCam) = (null, null, null);
}
