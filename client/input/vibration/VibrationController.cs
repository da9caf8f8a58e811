namespace Zorvik.Inputs;

/// <summary>Shakes the device of one player.</summary>
public class VibrationController : Component
{
    public int DeviceId { get; private set; } = -1;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>The player wants to feel his car.</summary>
    public bool IsStarted { get; private set; }

    public void Initialize(int deviceId) => DeviceId = deviceId;

    /// <param name="changeDeviceId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice device, bool changeDeviceId)
    {
        InputDevice = device;
        if (changeDeviceId) DeviceId = device.JoystickId;
    }

    public virtual void StartVibration() => IsStarted = true;
    public virtual void StopVibration() => IsStarted = false;
}
