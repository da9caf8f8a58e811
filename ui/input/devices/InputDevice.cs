namespace Zorvik.Inputs;

/// <summary>An input device. Its controls have the same indices on all devices.</summary>
public partial class InputDevice
{
    public static readonly InputDevice Null = new("None", "None");

    /// <summary>The value from which a control counts as pressed. Sticks stay below this value at rest.</summary>
    internal const float PressPoint = 0.5f;

    // A control below `RestTolerance` is at rest. A change below `MinMovement` in a frame isn't a movement.
    internal const float RestTolerance = 0.1f;
    internal const float MinMovement = 0.05f;

    /// <summary>After this many real seconds without movement, no control counts as held. The gamepad may be lying on its triggers.</summary>
    private const float MaxIdleSeconds = 10f;

    private float _lastMove = float.MinValue;
    private ulong _ignoredUntil;

    public InputDevice()
        : this("", "") { }

    public InputDevice(string name, string nameProfile)
    {
        Name = name;
        NameProfile = nameProfile;
        VibrationControl = CreateVibrationControl();
    }

    public string Name { get; set; }
    public string NameProfile { get; set; }
    public string Meta { get; set; } = "";

    /// <summary>With several players, this id identifies the player. A replacement device gets the id of the lost device.</summary>
    public int JoystickId { get; set; } = -1;

    /// <summary>The engine's number of the gamepad.</summary>
    internal int Slot { get; private protected set; } = -1;
    public bool IsAttached { get; internal set; }

    /// <summary>The last tick in which any control changed.</summary>
    public ulong LastChangeTick { get; private set; }

    /// <summary>The last tick in which the player pressed something.</summary>
    internal ulong LastUseTick { get; private set; }

    /// <summary>Whether a control is pressed, or was pressed in the previous tick.</summary>
    internal bool IsPressed =>
        HasControlAt(PressPoint) || Array.Exists(Controls, static control => MathF.Abs(control?.LastValue ?? 0f) >= PressPoint);

    /// <summary>Returns whether any control is held.</summary>
    /// <param name="least">The value from which a control counts as held.</param>
    internal bool IsAnyControlHeld(float least) => Clock.RealTime - _lastMove < MaxIdleSeconds && HasControlAt(least);

    /// <summary>Whether menus ignore the device in this tick. Driving isn't affected.</summary>
    internal bool IsIgnoredInMenus => InputManager.CurrentTick <= _ignoredUntil;

    /// <summary>Makes menus ignore the device until the end of the next tick. Controls that are held then must be released before they count.</summary>
    internal void IgnoreInMenus() => _ignoredUntil = InputManager.CurrentTick + 1;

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

    /// <summary>Returns whether any control has at least this value.</summary>
    private protected virtual bool HasControlAt(float least) => Array.Exists(Controls, control => MathF.Abs(control?.Value ?? 0f) >= least);

    public virtual void StartGyroscope() { }

    public virtual void StopGyroscope() { }

    public virtual bool IsGyroscopeActivated() => false;

    /// <summary>Reports the device's input for this tick.</summary>
    public virtual void Update(ulong updateTick, float deltaTime) => VibrationControl?.Update(deltaTime);

    /// <summary>Sets both motors, from 0 to 1, until the next frame.</summary>
    public virtual void Vibrate(float leftMotor, float rightMotor) { }

    public void Vibrate(float intensity) => Vibrate(intensity, intensity);

    public void StopVibration() => Vibrate(0f, 0f);

    public void Setup() => VibrationControl?.Create(this);

    /// <summary>Adds a control to the device. Replaces an existing control of the same type.</summary>
    public InputControl AddControl(InputControlType controlType, string handle) =>
        Controls[(int)controlType] = new InputControl(handle, controlType);

    public InputControl AddControl(InputControlType controlType, string handle, float lowerDeadZone, float upperDeadZone)
    {
        InputControl control = AddControl(controlType, handle);
        control.LowerDeadZone = lowerDeadZone;
        control.UpperDeadZone = upperDeadZone;
        return control;
    }

    public bool HasControl(InputControlType controlType) => Controls[(int)controlType] is not null;

    /// <summary>Returns the device's control, or a control that is never pressed if the device lacks this type.</summary>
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
        foreach (OneAxisInputControl axis in _axes)
            axis.ClearInputState();
        foreach (TwoAxisInputControl stick in _sticks)
            stick.ClearInputState();
        foreach (InputControl? control in Controls)
            control?.ClearInputState();
        Command.ClearInputState();
    }
}
