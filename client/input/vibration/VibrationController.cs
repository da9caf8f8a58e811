namespace Zorvik.Inputs;

/// <summary>Shakes the device of one player.</summary>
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

    /// <summary>The player wants to feel what happens.</summary>
    public bool IsStarted { get; private set; }

    public void Initialize(int deviceId)
    {
        DeviceId = deviceId;
        if (InputManager.GetActiveDeviceById(deviceId) is { } device) SetInputDevice(device, false);
    }

    /// <param name="bChangeDeviceId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice device, bool bChangeDeviceId)
    {
        if (bChangeDeviceId) DeviceId = device.JoystickId;
        if (ReferenceEquals(InputDevice, device)) return;
        // What the player put down has to rest.
        KillAllVibrations();
        InputDevice = device;
    }

    public void StartVibration() => IsStarted = true;

    public void StopVibration()
    {
        IsStarted = false;
        KillAllVibrations();
    }

    /// <summary>Begins to shake a place. On a device with one motor every place is that one.</summary>
    /// <param name="pitchFactor">How much faster than it was made; for files only.</param>
    public VibrationHandler AddVibrationSource(PositionType posType, VibrationData data, float amplitudeFactor, float pitchFactor, bool isLoop)
    {
        var handler = new VibrationHandler();
        AddVibrationSource(posType, data, amplitudeFactor, pitchFactor, isLoop, handler);
        return handler;
    }

    public virtual void KillAllVibrations()
    {
        foreach (VibrationSource source in InputDevice.VibrationControl?.GetListVibrationSource(this) ?? []) source.Kill();
    }

    public void PauseAllVibration(bool paused)
    {
        foreach (VibrationSource source in InputDevice.VibrationControl?.GetListVibrationSource(this) ?? [])
        {
            if (paused) source.Pause();
            else source.Resume();
        }
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is not { } game) return;
        game.GamePausedEvent += OnGamePaused;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDisable()
    {
        KillAllVibrations();
        if (GameManager.TryGetInstance is not { } game) return;
        game.GamePausedEvent -= OnGamePaused;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    protected override void OnFrame()
    {
        if (IsStarted) UpdateInternal();
    }

    /// <summary>Called once a frame, while the player wants vibration.</summary>
    protected virtual void UpdateInternal()
    {
    }

    protected virtual bool CanAddVibration() => !_gamePaused;

    /// <param name="handler">Takes what is started; none for what nobody will change or end.</param>
    protected void AddVibrationSource(
        PositionType posType, VibrationData data, float amplitudeFactor, float pitchFactor, bool isLoop, VibrationHandler? handler)
    {
        int motors = InputDevice.VibrationControl?.GetNbEngine() ?? 0;
        if (motors == 1 || (motors == 2 && posType != PositionType.Right)) Add(0);
        if (motors == 2 && posType != PositionType.Left) Add(1);

        void Add(int motor)
        {
            if (InputDevice.VibrationControl!.CreateVibrationSource(this, motor, data, amplitudeFactor, pitchFactor, isLoop) is { } source)
                handler?.AddVibrationSource(source);
        }
    }

    protected virtual void OnGamePaused(bool paused)
    {
        _gamePaused = paused;
        PauseAllVibration(paused);
    }

    protected virtual void OnGameModeStarted(IGameMode gameMode)
    {
    }

    protected virtual void OnGameModeStopped(IGameMode gameMode)
    {
    }
}
