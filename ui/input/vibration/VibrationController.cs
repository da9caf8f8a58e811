namespace Zorvik.Inputs;

/// <summary>Controls the vibration of one player's device.</summary>
[FrameOrder(20)]
public class VibrationController : Component
{
    public enum PositionType
    {
        All = 0,
        Right = 1,
        Left = 2,
    }

    private bool _gamePaused;

    public int DeviceId { get; private set; } = -1;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>Whether vibration is enabled.</summary>
    public bool IsStarted { get; private set; }

    public void Initialize(int deviceId)
    {
        DeviceId = deviceId;
        if (InputManager.GetActiveDeviceById(deviceId) is { } device)
            SetInputDevice(device, false);
    }

    /// <param name="bChangeDeviceId">Whether <see cref="DeviceId"/> changes to the ID of the new device.</param>
    public void SetInputDevice(InputDevice device, bool bChangeDeviceId)
    {
        if (bChangeDeviceId)
            DeviceId = device.JoystickId;
        if (ReferenceEquals(InputDevice, device))
            return;
        // Stop the device that the player no longer uses.
        KillAllVibrations();
        InputDevice = device;
    }

    public void StartVibration() => IsStarted = true;

    public void StopVibration()
    {
        IsStarted = false;
        KillAllVibrations();
    }

    /// <summary>Starts a vibration on the left side, the right side or both. A device with a single motor uses it for both sides.</summary>
    /// <param name="pitchFactor">Playback speed. Only for vibration files.</param>
    public VibrationHandler AddVibrationSource(
        PositionType posType,
        VibrationData data,
        float amplitudeFactor,
        float pitchFactor,
        bool isLoop
    )
    {
        var handler = new VibrationHandler();
        AddVibrationSource(posType, data, amplitudeFactor, pitchFactor, isLoop, handler);
        return handler;
    }

    public virtual void KillAllVibrations()
    {
        foreach (VibrationSource source in InputDevice.VibrationControl?.GetListVibrationSource(this) ?? [])
            source.Kill();
    }

    public void PauseAllVibration(bool paused)
    {
        foreach (VibrationSource source in InputDevice.VibrationControl?.GetListVibrationSource(this) ?? [])
        {
            if (paused)
                source.Pause();
            else
                source.Resume();
        }
    }

    protected override void OnDisable() => KillAllVibrations();

    protected override void OnFrame()
    {
        if (IsStarted)
            UpdateInternal();
    }

    /// <summary>Called once per frame while vibration is enabled.</summary>
    protected virtual void UpdateInternal() { }

    protected virtual bool CanAddVibration() => !_gamePaused;

    /// <param name="handler">Receives the started vibrations. Null if they needn't be changed or stopped.</param>
    protected void AddVibrationSource(
        PositionType posType,
        VibrationData data,
        float amplitudeFactor,
        float pitchFactor,
        bool isLoop,
        VibrationHandler? handler
    )
    {
        int motors = InputDevice.VibrationControl?.GetNbEngine() ?? 0;
        if (motors == 1 || (motors == 2 && posType != PositionType.Right))
            Add(0);
        if (motors == 2 && posType != PositionType.Left)
            Add(1);

        void Add(int motor)
        {
            if (InputDevice.VibrationControl!.CreateVibrationSource(this, motor, data, amplitudeFactor, pitchFactor, isLoop) is { } source)
                handler?.AddVibrationSource(source);
        }
    }

    protected void OnGamePaused(bool paused)
    {
        _gamePaused = paused;
        PauseAllVibration(paused);
    }
}
