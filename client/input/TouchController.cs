using Zorvik.Inputs;

/// <summary>The player's pedals and wheel, whichever device moves them.</summary>
public class TouchController : ITouchController
{
    [Flags]
    public enum Config
    {
        None = 0,
        AutoAcceleration = 1,
        ManualTransmission = 2,
        UseVibration = 4,
        UseGyro = 8,
    }

    public int DeviceId { get; private set; } = -1;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>Where the controls are shown; none for who isn't seen.</summary>
    public RacerView? RacerView { get; private set; }

    public void Initialize(int deviceId, RacerView? racerView)
    {
        (DeviceId, RacerView) = (deviceId, racerView);
        Initialize();
    }

    /// <param name="changeDeviceId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice inputDevice, bool changeDeviceId)
    {
        InputDevice = inputDevice;
        if (changeDeviceId) DeviceId = inputDevice.JoystickId;
    }

    /// <summary>Who accelerates by himself does so at once.</summary>
    public virtual void ForceAccelerate()
    {
    }

    /// <summary>The wheel stands straight again.</summary>
    public void Retry() => SteeringControlPosition = 0f;
}
