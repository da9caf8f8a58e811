using System.Collections.ObjectModel;
using Zorvik.Inputs.Switch;

namespace Zorvik.Inputs;

// Manages which devices are attached, which are active, and which is the main one.
public static partial class InputManager
{
    /// <summary>Device id of a player who has no device.</summary>
    private const int NoDevice = 0;

    private static readonly List<InputDevice> _devices = [];
    private static readonly List<InputDevice> _activeDevices = [];
    private static readonly List<InputDevice> _devicesToRemove = [];
    private static readonly List<InputDevice> _devicesToAdd = [];

    private static InputDevice? _mainDevice;

    /// <summary>The free device that is assigned to a player as soon as all its buttons are released.</summary>
    private static InputDevice? _claimedDevice;

    private static ulong _lastTouchTick;
    private static bool _deviceNeeded;
    private static bool _deviceSystemSelectionShown;

    /// <summary>The id of each player's device, in the order of the players. A replacement device gets the same id.</summary>
    private static readonly List<int> _playersDevices = [];

    public static ReadOnlyCollection<InputDevice> ActiveDevices { get; } = _activeDevices.AsReadOnly();

    /// <summary>The device that a single player used last. With several players, the first active device. Never null.</summary>
    public static InputDevice MainDevice => _mainDevice ?? InputDevice.Null;

    /// <summary>The maximum number of active devices, one per player. The limit doesn't apply to a single player.</summary>
    public static int MaxActiveDevices { get; private set; } = 1;
    public static int MinActiveDevices { get; private set; }

    /// <summary>Whether all devices belong to one player.</summary>
    public static bool HasOnePlayer => MaxActiveDevices <= 1;

    /// <summary>Index of the first player who has lost their device, or -1. Always -1 with a single player.</summary>
    public static int LostPlayer
    {
        get
        {
            for (int i = 0; i < _playersDevices.Count && !HasOnePlayer; i++)
            {
                int number = _playersDevices[i];
                if (number != NoDevice && !HasDevice(number) && GameProxy.Current.IsDeviceNeeded(number))
                    return i;
            }
            return -1;
        }
    }

    /// <summary>Whether the player last used the touch screen instead of the main device.</summary>
    public static bool IsTouchActive => _lastTouchTick > 0 && _lastTouchTick >= MainDevice.LastUseTick;

    /// <summary>The active devices, for loops that must not allocate.</summary>
    internal static List<InputDevice> ActiveDeviceList => _activeDevices;

    /// <summary>The active devices that are assigned to players.</summary>
    internal static IEnumerable<InputDevice> PlayersDevices =>
        _activeDevices.Where(static device => _playersDevices.Contains(device.JoystickId));

    private static int DeviceLimit => HasOnePlayer ? int.MaxValue : MaxActiveDevices;

    public static bool HasMainDevice() =>
        IsSetup && !ReferenceEquals(MainDevice, InputDevice.Null) && MainDevice.IsAttached && IsDeviceAllowed();

    public static bool UsesMainDevice() => HasMainDevice() && _forceGamepadControls;

    public static bool IsDeviceAllowed() => MaxActiveDevices > 0;

    public static InputDevice? GetActiveDeviceById(int joystickId)
    {
        foreach (InputDevice device in _activeDevices)
            if (device is EngineInputDevice && device.JoystickId == joystickId)
                return device;
        return null;
    }

    public static void AttachDevice(InputDevice inputDevice)
    {
        AssertIsSetup();
        if (!inputDevice.IsSupportedOnThisPlatform)
        {
            Logger.Log(Tag, $"Device not supported on this platform  : {inputDevice.Name}");
            inputDevice.IsAttached = false;
            return;
        }
        inputDevice.IsAttached = true;
        if (_devices.Contains(inputDevice))
        {
            Logger.Log(Tag, $"Device already added : {inputDevice.Name}");
            return;
        }
        // A newly attached gamepad gets an id that belongs to no player.
        while (HasDevice(inputDevice.JoystickId) || (!HasOnePlayer && _playersDevices.Contains(inputDevice.JoystickId)))
            inputDevice.JoystickId++;
        Insert(_devices, inputDevice);
        SiriRemoteHandler?.AttachDevice(inputDevice);
    }

    public static void DetachDevice(InputDevice inputDevice)
    {
        if (!inputDevice.IsAttached)
            return;
        inputDevice.IsAttached = false;
        // Code that still reads the device must not find a pedal held for ever.
        inputDevice.ClearInputState();
        // Without this device, an older touch would count as the player's latest input.
        if (inputDevice.LastUseTick > _lastTouchTick)
            _lastTouchTick = 0;
        _devices.Remove(inputDevice);
        SiriRemoteHandler?.DetachDevice(inputDevice);
    }

    public static void HideDevicesWithProfile(Type type)
    {
        if (type.IsSubclassOf(typeof(EngineInputDeviceProfile)))
            InputDeviceProfile.Hide(type);
    }

    public static void SetMinMaxActiveDevices(int minValue, int maxValue, bool forceShowSystemDevicesSelection)
    {
        if (minValue == MinActiveDevices && maxValue == MaxActiveDevices)
            return;
        MinActiveDevices = minValue;
        MaxActiveDevices = maxValue;
        _deviceNeeded = false;
        if (!CanUpdateActiveDevices())
            return;
        UpdateActiveDevices();
        if (_activeDevices.Count < minValue || forceShowSystemDevicesSelection)
            ShowSystemDeviceSelection();
    }

    /// <summary>Opens the system's selection of devices, where there is one, and refreshes the device lists.</summary>
    public static void ShowSystemDeviceSelection()
    {
        if (_deviceSystemSelectionShown)
        {
            Logger.Log(
                Tag,
                "[Input Manager] Do not call the SetMinMaxDevice with forceShowSystemDevicesSelection true in a "
                    + "OnDeviceSystemSelectionShown event"
            );
            _deviceSystemSelectionShown = false;
            return;
        }
        _deviceSystemSelectionShown = true;
        SwitchInputModule.ShowApplet(MinActiveDevices, MaxActiveDevices, suspend: false);
        foreach (InputDeviceManager manager in _deviceManagers)
            manager.RefreshDeviceList();
        UpdateActiveDevices();
        OnDeviceSystemSelectionShown?.Invoke();
        _deviceSystemSelectionShown = false;
    }

    /// <summary>Returns whether the active devices may change. They can't change while a game mode starts or stops.</summary>
    public static bool CanUpdateActiveDevices() => IsDeviceAllowed() && GameProxy.Current.CanChangeDevices;

    /// <summary>Returns whether a device may be active. Once several players have chosen devices, only these may be active.</summary>
    public static bool CanAddDeviceToActiveDeviceList(InputDevice device) =>
        !ReferenceEquals(device, InputDevice.Null)
        && (HasOnePlayer || _playersDevices.Count == 0 || _playersDevices.Contains(device.JoystickId));

    /// <summary>Sets the players' devices, in the order of the players. Without arguments, the manager selects the devices.</summary>
    public static void ChoosePlayersDevices(params ReadOnlySpan<InputDevice> devices)
    {
        _playersDevices.Clear();
        // A keyboard that replaced a lost gamepad becomes an ordinary device again.
        if (devices.IsEmpty && FindReplacementKeyboard() is { } keys)
            SetJoystickId(keys, keys.Slot);
        foreach (InputDevice device in devices)
            _playersDevices.Add(device.JoystickId);
        UpdateActiveDevices();
    }

    /// <summary>Stops waiting for a lost device. The other players keep their indices.</summary>
    internal static void ClearLostPlayer()
    {
        int player = LostPlayer;
        if (player >= 0)
            _playersDevices[player] = NoDevice;
    }

    /// <summary>All attached devices, active or not.</summary>
    internal static IReadOnlyList<InputDevice> AttachedDevices => _devices;

    public static void UpdateActiveDevices()
    {
        if (!CanUpdateActiveDevices())
            return;
        RemoveActiveDevices();
        AddActiveDevices();

        InputDevice old = MainDevice;
        InputDevice main = ComputeNewMainDevice();
        if (ReferenceEquals(old, main))
            return;
        _mainDevice = main;
        if (HasOnePlayer)
            ReassignActionSets(old, main);
        Logger.Log(Tag, $"Main Active Device Changed OldId : {old.JoystickId} OldName : {old.Name}");
        Logger.Log(Tag, $"Main Active Device Changed NewId : {main.JoystickId} NewName : {main.Name}");
        OnMainDeviceChanged?.Invoke(old, main);
        OnMainDeviceChangedLast?.Invoke(old, main);
        if (_forceGamepadControls)
            ChangeInputStyle(MainDevice);
    }

    /// <summary>Returns the device that was used last, initially the keyboard. With several players, returns the first active device.</summary>
    public static InputDevice ComputeNewMainDevice()
    {
        if (_activeDevices.Count == 0)
            return InputDevice.Null;
        InputDevice main = _activeDevices[0];
        if (!HasOnePlayer)
            return main;
        foreach (InputDevice device in _activeDevices)
            if (device.LastUseTick >= main.LastUseTick)
                main = device;
        return main;
    }

    public static void ManageInputNeeded()
    {
        if (!CanUpdateActiveDevices())
            return;
        bool isEnough = _activeDevices.Count >= MinActiveDevices;
        if (isEnough != _deviceNeeded)
            return;
        if (!isEnough)
        {
            ShowSystemDeviceSelection();
            if (_activeDevices.Count >= MinActiveDevices)
                return;
        }
        _deviceNeeded = !isEnough;
        OnInputDeviceNeeded?.Invoke(_deviceNeeded);
    }

    /// <summary>
    /// Lets a player who has lost their device take a free device by pressing a button. A player with a replacement keyboard can do this only while
    /// no race is running.
    /// </summary>
    private static void AssignFreeDevices(ulong tick)
    {
        int player = LostPlayer;
        InputDevice? keys = player < 0 && !GameProxy.Current.IsPlaying ? FindReplacementKeyboard() : null;
        if (keys is not null)
            player = _playersDevices.IndexOf(keys.JoystickId);
        if (player < 0)
        {
            _claimedDevice = null;
            return;
        }
        foreach (InputDevice device in _devices)
        {
            // Ignore mouse clicks, which may be for the dialog about the missing device.
            if (
                device.LastUseTick == tick
                && !_playersDevices.Contains(device.JoystickId)
                && !(device is KeyboardInputDevice && _isPointing)
            )
                _claimedDevice = device;
        }
        if (_claimedDevice is not { IsAttached: true, IsPressed: false } taken)
            return;
        if (keys is not null)
            GetDeviceManager<EngineInputDeviceManager>()?.ReattachKeyboards();
        SetJoystickId(taken, _playersDevices[player]);
        _claimedDevice = null;
        UpdateActiveDevices();
    }

    private static InputDevice? FindReplacementKeyboard()
    {
        foreach (InputDevice device in _devices)
            if (device is KeyboardInputDevice { IsReplacement: true })
                return device;
        return null;
    }

    private static void SetJoystickId(InputDevice device, int number)
    {
        _devices.Remove(device);
        device.JoystickId = number;
        Insert(_devices, device);
    }

    private static bool HasDevice(int number)
    {
        foreach (InputDevice device in _devices)
            if (device.JoystickId == number)
                return true;
        return false;
    }

    private static void RemoveActiveDevices()
    {
        _devicesToRemove.Clear();
        foreach (InputDevice device in _activeDevices)
            if (!device.IsAttached || !CanAddDeviceToActiveDeviceList(device))
                _devicesToRemove.Add(device);
        for (int i = _activeDevices.Count - 1; i >= 0 && _activeDevices.Count - _devicesToRemove.Count > DeviceLimit; i--)
            if (!_devicesToRemove.Contains(_activeDevices[i]))
                _devicesToRemove.Add(_activeDevices[i]);

        for (int i = 0; i < _devicesToRemove.Count; i++)
        {
            InputDevice device = _devicesToRemove[i];
            _activeDevices.Remove(device);
            Logger.Log(Tag, $"Active Device Detached Id : {device.JoystickId} Name : {device.Name}");
            OnActiveDeviceDetached?.Invoke(device);
        }
    }

    private static void AddActiveDevices()
    {
        _devicesToAdd.Clear();
        foreach (InputDevice device in _devices)
        {
            if (_activeDevices.Count + _devicesToAdd.Count >= DeviceLimit)
                break;
            if (CanAddDeviceToActiveDeviceList(device) && !_activeDevices.Contains(device))
                _devicesToAdd.Add(device);
        }

        for (int i = 0; i < _devicesToAdd.Count; i++)
        {
            InputDevice device = _devicesToAdd[i];
            Insert(_activeDevices, device);
            Logger.Log(Tag, $"Active Device Attached Id : {device.JoystickId} Name : {device.Name}");
            OnActiveDeviceAttached?.Invoke(device);
        }
    }

    /// <summary>Inserts a device by its sort order, after those with the same order.</summary>
    private static void Insert(List<InputDevice> devices, InputDevice device)
    {
        int place = devices.Count;
        while (place > 0 && devices[place - 1].SortOrder > device.SortOrder)
            place--;
        devices.Insert(place, device);
    }
}
