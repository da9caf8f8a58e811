namespace Zorvik.Inputs;

// How the rest of the game learns that devices came, went or changed their part.
public static partial class InputManager
{
    private static Listeners<Action<InputStyle, InputStyle>> _mainInputStyleChanged;
    private static Listeners<Action<bool>> _deviceAvailabilityChanged, _touchIsActive, _forceGamepadChanged;
    private static bool _hadDevice, _touchActive = true, _forceGamepadControls = true;

    /// <summary>The devices are set up. Each handler is called once, as soon as everything is.</summary>
    public static event Action? OnSetup;
    public static event Action? OnReset;

    /// <summary>The tick and the seconds since the last one.</summary>
    public static event Action<ulong, float>? OnUpdate;
    public static event Action<ulong, float>? OnUpdateDevices;
    public static event Action<ulong, float>? OnCommitDevices;

    public static event Action<InputDevice>? OnActiveDeviceAttached;
    public static event Action<InputDevice>? OnActiveDeviceDetached;

    /// <summary>The old device and the new one.</summary>
    public static event Action<InputDevice, InputDevice>? OnMainDeviceChanged;

    /// <summary>The main device has changed, for those who must hear it after all others.</summary>
    public static event Action<InputDevice, InputDevice>? OnMainDeviceChangedLast;

    /// <summary>Tells with true that there are fewer devices than players.</summary>
    public static event Action<bool>? OnInputDeviceNeeded;
    public static event Action? OnDeviceSystemSelectionShown;

    /// <summary>The old style and the new one.</summary>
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

    /// <summary>Playing with gamepads alone was switched on or off. Told at each assignment, also when nothing changed.</summary>
    public static event Action<bool> ForceGamepadChanged
    {
        add => _forceGamepadChanged.Add(value);
        remove => _forceGamepadChanged.Remove(value);
    }

    /// <summary>The style whose names and pictures of controls the player reads.</summary>
    public static InputStyle CurrentMainInputStyle { get; private set; } = InputStyle.Windows;

    /// <summary>The game is driven by the main device, not by fingers.</summary>
    public static bool ForceGamepadControls
    {
        get => _forceGamepadControls;
        set
        {
            _forceGamepadControls = value;
            _forceGamepadChanged.Alive?.Invoke(value);
        }
    }

    /// <summary>The style of a device; without one, what the machine suggests.</summary>
    public static void ChangeInputStyle(InputDevice? device) => SetInputStyle(device is null || ReferenceEquals(device, InputDevice.Null)
        ? GetDefaultInputStyleFromPlatform(Device.Platform) : device.InputStyle);

    public static void SetInputStyle(InputStyle newStyle)
    {
        InputStyle old = CurrentMainInputStyle;
        if (newStyle == old) return;
        CurrentMainInputStyle = newStyle;
        _mainInputStyleChanged.Alive?.Invoke(old, newStyle);
    }

    /// <summary>The style of a platform's usual device. At a desk there are always keys.</summary>
    public static InputStyle GetDefaultInputStyleFromPlatform(Engine.Platform platform) => platform switch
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
        if (_hadDevice == HasMainDevice()) return;
        _hadDevice = HasMainDevice();
        _deviceAvailabilityChanged.Alive?.Invoke(_hadDevice);
    }
}
