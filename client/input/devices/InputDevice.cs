namespace Zorvik.Inputs;

/// <summary>One device that the player holds, with its controls in the places that all devices share.</summary>
public partial class InputDevice
{
    public static readonly InputDevice Null = new("None", "None");

    /// <summary>How far a control must go for a player to mean it: a stick that rests badly never comes so far.</summary>
    internal const float PressPoint = 0.5f;

    /// <summary>How far one may stand off its rest without a hand on it, and how far only a hand moves it in a frame.</summary>
    internal const float Play = 0.1f, Jitter = 0.05f;

    /// <summary>Real seconds after which a device on which nothing moves isn't held: pedals may not rest at zero, and gamepads lie on their triggers.</summary>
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

    /// <summary>While several play it is the player's: whatever he takes up has the number of the device that he has lost.</summary>
    public int JoystickId { get; set; } = -1;

    /// <summary>The engine's number of the gamepad.</summary>
    internal int Slot { get; private protected set; } = -1;
    public bool IsAttached { get; internal set; }

    /// <summary>The last tick in which any control changed.</summary>
    public ulong LastChangeTick { get; private set; }

    /// <summary>The last tick in which the player pressed something.</summary>
    internal ulong LastUseTick { get; private set; }

    /// <summary>Something on it is held, or was until now.</summary>
    internal virtual bool IsPressed =>
        Array.Exists(Controls, static control => control is not null && MathF.Max(MathF.Abs(control.Value), MathF.Abs(control.LastValue)) >= PressPoint);

    /// <summary>Somebody holds a key or a button, or pushes anything that far.</summary>
    internal bool IsAnyControlHeld(float least) => Clock.RealTime - _lastMove < MaxIdleSeconds
        && (IsPressed || Array.Exists(Controls, control => MathF.Abs(control?.Value ?? 0f) >= least));

    public ulong ConnectTick { get; } = InputManager.CurrentTick;

    /// <summary>The controls by their place; empty where the device has none.</summary>
    public InputControl?[] Controls { get; } = new InputControl?[(int)InputControlType.Count + 1];

    public VibrationControl? VibrationControl { get; }

    public virtual InputStyle InputStyle => InputStyle.Unknown;

    /// <summary>Lower numbers come first.</summary>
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

    /// <summary>Reports what the device does in this tick.</summary>
    public virtual void Update(ulong updateTick, float deltaTime) => VibrationControl?.Update(deltaTime);

    /// <summary>Shakes both motors, 0 to 1, until the next frame.</summary>
    public virtual void Vibrate(float leftMotor, float rightMotor)
    {
    }

    public void Vibrate(float intensity) => Vibrate(intensity, intensity);
    public void StopVibration() => Vibrate(0f, 0f);

    public void Setup() => VibrationControl?.Create(this);

    /// <summary>A control of that type that was there before is replaced.</summary>
    public InputControl AddControl(InputControlType controlType, string handle) =>
        Controls[(int)controlType] = new InputControl(handle, controlType);

    public InputControl AddControl(InputControlType controlType, string handle, float lowerDeadZone, float upperDeadZone)
    {
        InputControl control = AddControl(controlType, handle);
        (control.LowerDeadZone, control.UpperDeadZone) = (lowerDeadZone, upperDeadZone);
        return control;
    }

    public bool HasControl(InputControlType controlType) => Controls[(int)controlType] is not null;

    /// <summary>A control that the device lacks always rests.</summary>
    public InputControl GetControl(InputControlType controlType) => Controls[(int)controlType] ?? InputControl.Null;

    public void UpdateWithState(InputControlType controlType, bool state, ulong updateTick, float deltaTime) =>
        Controls[(int)controlType]?.UpdateWithState(state, updateTick, deltaTime);

    public void UpdateWithValue(InputControlType controlType, float value, ulong updateTick, float deltaTime) =>
        Controls[(int)controlType]?.UpdateWithValue(value, updateTick, deltaTime);

    /// <summary>Makes the device look freshly used.</summary>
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
