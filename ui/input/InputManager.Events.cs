namespace Zorvik.Inputs;

// The manager's events, and the input style in use.
public static partial class InputManager
{
    private static Listeners<Action<InputStyle, InputStyle>> _mainInputStyleChanged;
    private static Listeners<Action<bool>> _deviceAvailabilityChanged;
    private static Listeners<Action<bool>> _touchIsActive;
    private static Listeners<Action<bool>> _forceGamepadChanged;
    private static bool _hadDevice;
    private static bool _touchActive = true;
    private static bool _forceGamepadControls = true;

    /// <summary>Raised when the manager is set up. A handler that is added later is called in the next update.</summary>
    public static event Action? OnSetup;
    public static event Action? OnReset;

    /// <summary>Raised in each update, with the tick and the seconds since the previous tick.</summary>
    public static event Action<ulong, float>? OnUpdate;
    public static event Action<ulong, float>? OnUpdateDevices;
    public static event Action<ulong, float>? OnCommitDevices;

    public static event Action<InputDevice>? OnActiveDeviceAttached;
    public static event Action<InputDevice>? OnActiveDeviceDetached;

    /// <summary>Raised with the old and the new device.</summary>
    public static event Action<InputDevice, InputDevice>? OnMainDeviceChanged;

    /// <summary>Raised after <see cref="OnMainDeviceChanged"/>, for handlers that must run last.</summary>
    public static event Action<InputDevice, InputDevice>? OnMainDeviceChangedLast;

    /// <summary>Raised with true when a device is missing, and with false when there are enough devices again.</summary>
    public static event Action<bool>? OnInputDeviceNeeded;
    public static event Action? OnDeviceSystemSelectionShown;

    /// <summary>Raised with the old and the new style.</summary>
    public static event Action<InputStyle, InputStyle> MainInputStyleChangedEvent
    {
        add => _mainInputStyleChanged.Add(value);
        remove => _mainInputStyleChanged.Remove(value);
    }

    public static event Action<bool> OnDeviceAvailabilityChanged
    {
        add => _deviceAvailabilityChanged.Add(value);
        remove => _deviceAvailabilityChanged.Remove(value);
    }

    public static event Action<bool> OnTouchIsActive
    {
        add => _touchIsActive.Add(value);
        remove => _touchIsActive.Remove(value);
    }

    /// <summary>Raised at each assignment of <see cref="ForceGamepadControls"/>, even if the value is the same.</summary>
    public static event Action<bool> ForceGamepadChanged
    {
        add => _forceGamepadChanged.Add(value);
        remove => _forceGamepadChanged.Remove(value);
    }

    /// <summary>The style of the control names and icons on the screen.</summary>
    public static InputStyle CurrentMainInputStyle { get; private set; } = InputStyle.Windows;

    /// <summary>Whether the main device controls the game instead of touch.</summary>
    public static bool ForceGamepadControls
    {
        get => _forceGamepadControls;
        set
        {
            _forceGamepadControls = value;
            _forceGamepadChanged.Alive?.Invoke(value);
        }
    }

    /// <summary>Uses the style of a device, or the platform's default style if there is no device.</summary>
    public static void ChangeInputStyle(InputDevice? device) =>
        SetInputStyle(
            device is null || ReferenceEquals(device, InputDevice.Null)
                ? GetDefaultInputStyleFromPlatform(Device.Platform)
                : device.InputStyle
        );

    public static void SetInputStyle(InputStyle newStyle)
    {
        InputStyle old = CurrentMainInputStyle;
        if (newStyle == old)
            return;
        CurrentMainInputStyle = newStyle;
        _mainInputStyleChanged.Alive?.Invoke(old, newStyle);
    }

    /// <summary>Returns the style of a platform's usual device. On desktops this is the keyboard.</summary>
    public static InputStyle GetDefaultInputStyleFromPlatform(Engine.Platform platform) =>
        platform switch
        {
            Engine.Platform.IPhonePlayer => InputStyle.iOS,
            Engine.Platform.Android => InputStyle.Android,
            _ => IsDesktop ? InputStyle.Windows : InputStyle.Unknown,
        };

    private static void RaiseChanges()
    {
        if (_touchActive != IsTouchActive)
        {
            _touchActive = IsTouchActive;
            _touchIsActive.Alive?.Invoke(_touchActive);
        }
        if (_hadDevice == HasMainDevice())
            return;
        _hadDevice = HasMainDevice();
        _deviceAvailabilityChanged.Alive?.Invoke(_hadDevice);
    }
}
