namespace Zorvik.Inputs;

/// <summary>Describes a type of device: its platforms, and the controls for its buttons and axes.</summary>
public abstract class InputDeviceProfile
{
    protected static readonly InputControlSource MouseButton0 = new EngineMouseButtonSource(0);
    protected static readonly InputControlSource MouseButton1 = new EngineMouseButtonSource(1);
    protected static readonly InputControlSource MouseButton2 = new EngineMouseButtonSource(2);
    protected static readonly InputControlSource MouseXAxis = new EngineMouseAxisSource(MouseAxis.X);
    protected static readonly InputControlSource MouseYAxis = new EngineMouseAxisSource(MouseAxis.Y);
    protected static readonly InputControlSource MouseScrollWheel = new EngineMouseAxisSource(MouseAxis.ScrollWheel);

    private static readonly HashSet<Type> _hideList = [];

    private float _sensitivity = 1f;
    private float _lowerDeadZone;
    private float _upperDeadZone = 1f;

    static InputDeviceProfile() => GameLoop.Ended += _hideList.Clear;

    public string Name { get; protected init; } = "";
    public string Meta { get; protected init; } = "";
    public InputControlMapping[] AnalogMappings { get; protected init; } = [];
    public InputControlMapping[] ButtonMappings { get; protected init; } = [];

    /// <summary>Parts of platform names. If empty, all platforms are supported.</summary>
    public string[] SupportedPlatforms { get; protected init; } = [];
    public string[] ExcludePlatforms { get; protected init; } = [];
    public VersionInfo MinEngineVersion { get; protected init; } = new(3);
    public VersionInfo MaxEngineVersion { get; protected init; } = new(3000);

    public float Sensitivity
    {
        get => _sensitivity;
        protected init => _sensitivity = Maths.Clamp01(value);
    }

    public float LowerDeadZone
    {
        get => _lowerDeadZone;
        protected init => _lowerDeadZone = Maths.Clamp01(value);
    }

    public float UpperDeadZone
    {
        get => _upperDeadZone;
        protected init => _upperDeadZone = Maths.Clamp01(value);
    }

    public int AnalogCount => AnalogMappings.Length;
    public int ButtonCount => ButtonMappings.Length;

    public abstract bool IsKnown { get; }
    public abstract bool IsJoystick { get; }
    public bool IsNotJoystick => !IsJoystick;

    /// <summary>The input style of the devices.</summary>
    public virtual InputStyle Platform => InputStyle.Unknown;
    public virtual Type GetWantedDeviceType => typeof(EngineInputDevice);

    public bool IsHidden => _hideList.Contains(GetType());

    public bool IsSupportedOnThisVersionOfEngine =>
        InputManager.EngineVersion >= MinEngineVersion && InputManager.EngineVersion <= MaxEngineVersion;

    public bool IsSupportedOnThisPlatform =>
        IsSupportedOnThisVersionOfEngine
        && !ExcludePlatforms.Any(IsThisPlatform)
        && (SupportedPlatforms.Length == 0 || SupportedPlatforms.Any(IsThisPlatform));

    /// <summary>Excludes all devices with this type of profile.</summary>
    public static void Hide(Type type) => _hideList.Add(type);

    public abstract bool HasJoystickName(string joystickName);
    public abstract bool HasLastResortRegex(string joystickName);
    public abstract bool HasJoystickOrRegexName(string joystickName);

    private static bool IsThisPlatform(string name) => InputManager.Platform.Contains(name.ToUpperInvariant(), StringComparison.Ordinal);
}
