namespace Zorvik.Inputs;

/// <summary>An input device. Its controls have the same indices on all devices.</summary>
public partial class InputDevice
{
    public static readonly InputDevice Null = new("None", "None");

    /// <summary>Value from which a press counts as intended. Sticks that don't return exactly to zero stay below this value at rest.</summary>
    internal const float PressPoint = 0.5f;

    /// <summary>
    /// How far a control may be off its rest position without counting as held, and how far it must move in a frame to count as moved.
    /// </summary>
    internal const float RestTolerance = 0.1f, MinMovement = 0.05f;

    /// <summary>
    /// Seconds of real time without movement after which nothing counts as held, because some pedals rest at a value other than zero, and a gamepad
    /// may be lying on its triggers.
    /// </summary>
    private const float MaxIdleSeconds = 10f;

    private float _lastMove = float.MinValue;

    public InputDevice() : this("", "")
    {
    }

    public InputDevice(string name, string nameProfile)
    {
        (Name, NameProfile) = (name, nameProfile);
        VibrationControl = CreateVibrationControl();
    }

    public string Name { get; set; }
    public string NameProfile { get; set; }
    public string Meta { get; set; } = "";

    /// <summary>Id of the device. With several players it stands for the player, so a device that replaces a lost one gets its id.</summary>
    public int JoystickId { get; set; } = -1;

    /// <summary>The engine's number of the gamepad.</summary>
    internal int Slot { get; private protected set; } = -1;
    public bool IsAttached { get; internal set; }

    /// <summary>The last tick in which any control changed.</summary>
    public ulong LastChangeTick { get; private set; }

    /// <summary>The last tick in which the player pressed something.</summary>
    internal ulong LastUseTick { get; private set; }

    /// <summary>Whether a control is pressed, or was pressed in the previous tick.</summary>
    internal virtual bool IsPressed =>
        Array.Exists(Controls, static control => control is not null && MathF.Max(MathF.Abs(control.Value), MathF.Abs(control.LastValue)) >= PressPoint);

    /// <summary>Returns whether a key or a button is held, or any control is moved at least this far.</summary>
    internal bool IsAnyControlHeld(float least) => Clock.RealTime - _lastMove < MaxIdleSeconds
        && (IsPressed || Array.Exists(Controls, control => MathF.Abs(control?.Value ?? 0f) >= least));

    public ulong ConnectTick { get; } = InputManager.CurrentTick;

    /// <summary>The controls by type. Null for those that the device lacks.</summary>
    public InputControl?[] Controls { get; } = new InputControl?[(int)InputControlType.Count + 1];

    public VibrationControl? VibrationControl { get; }

    public virtual InputStyle InputStyle => InputStyle.Unknown;

    /// <summary>Devices with lower values come first.</summary>
    public virtual float SortOrder => float.MaxValue;
    public virtual bool IsSupportedOnThisPlatform => true;
    public virtual bool IsKnown => true;

    public static implicit operator bool(InputDevice? device) => device is not null;

    public virtual void Destroy() => VibrationControl?.Destroy();

    protected virtual VibrationControl? CreateVibrationControl() => null;

    public virtual void StartGyroscope()
    {
    }

    public virtual void StopGyroscope()
    {
    }

    public virtual bool IsGyroscopeActivated() => false;

    /// <summary>Reports the device's input for this tick.</summary>
    public virtual void Update(ulong updateTick, float deltaTime) => VibrationControl?.Update(deltaTime);

    /// <summary>Sets both motors, from 0 to 1, until the next frame.</summary>
    public virtual void Vibrate(float leftMotor, float rightMotor)
    {
    }

    public void Vibrate(float intensity) => Vibrate(intensity, intensity);
    public void StopVibration() => Vibrate(0f, 0f);

    public void Setup() => VibrationControl?.Create(this);

    /// <summary>Adds a control to the device. Replaces an existing control of the same type.</summary>
    public InputControl AddControl(InputControlType controlType, string handle) =>
        Controls[(int)controlType] = new InputControl(handle, controlType);

    public InputControl AddControl(InputControlType controlType, string handle, float lowerDeadZone, float upperDeadZone)
    {
        InputControl control = AddControl(controlType, handle);
        (control.LowerDeadZone, control.UpperDeadZone) = (lowerDeadZone, upperDeadZone);
        return control;
    }

    public bool HasControl(InputControlType controlType) => Controls[(int)controlType] is not null;

    /// <summary>Returns the device's control of this type, or a control that is never pressed if the device has none.</summary>
    public InputControl GetControl(InputControlType controlType) => Controls[(int)controlType] ?? InputControl.Null;

    public void UpdateWithState(InputControlType controlType, bool state, ulong updateTick, float deltaTime) =>
        Controls[(int)controlType]?.UpdateWithState(state, updateTick, deltaTime);

    public void UpdateWithValue(InputControlType controlType, float value, ulong updateTick, float deltaTime) =>
        Controls[(int)controlType]?.UpdateWithValue(value, updateTick, deltaTime);

    /// <summary>Makes the device count as just used.</summary>
    public void RequestActivation()
    {
        LastChangeTick = LastUseTick = InputManager.CurrentTick;
        _lastMove = Clock.RealTime;
    }

    public bool LastChangedAfter(InputDevice otherDevice) => LastChangeTick > otherDevice.LastChangeTick;

    public void ClearInputState()
    {
        foreach (OneAxisInputControl axis in _axes) axis.ClearInputState();
        foreach (TwoAxisInputControl stick in _sticks) stick.ClearInputState();
        foreach (InputControl? control in Controls) control?.ClearInputState();
        Command.ClearInputState();
    }
}
