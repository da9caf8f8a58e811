using System.Collections.ObjectModel;
using Zorvik.Inputs.Switch;

namespace Zorvik.Inputs;

// Which devices there are, which of them count, and which one names the buttons on the screen.
public static partial class InputManager
{
    /// <summary>The number of no device.</summary>
    private const int NoDevice = 0;

    private static readonly List<InputDevice> _devices = [], _activeDevices = [], _devicesToRemove = [], _devicesToAdd = [];

    private static InputDevice? _mainDevice;

    /// <summary>Nobody's, until whoever has lost his lets go of what he presses on it.</summary>
    private static InputDevice? _claimedDevice;

    private static ulong _lastTouchTick;
    private static bool _deviceNeeded, _deviceSystemSelectionShown;

    /// <summary>The numbers of the players' devices, in their order. A number belongs to a player: it waits for whatever he takes up next.</summary>
    private static readonly List<int> _playersDevices = [];

    public static ReadOnlyCollection<InputDevice> ActiveDevices { get; } = _activeDevices.AsReadOnly();

    /// <summary>The device that was used last; never null.</summary>
    public static InputDevice MainDevice => _mainDevice ?? InputDevice.Null;

    /// <summary>How many devices may be in use: as many as there are players. One player alone may use everything that is plugged in.</summary>
    public static int MaxActiveDevices { get; private set; } = 1;
    public static int MinActiveDevices { get; private set; }

    /// <summary>All devices belong to one player.</summary>
    public static bool HasOnePlayer => MaxActiveDevices <= 1;

    /// <summary>The first of several players who has lost his device and needs one, from 0 on; -1 without any.</summary>
    public static int LostPlayer
    {
        get
        {
            for (int i = 0; i < _playersDevices.Count && !HasOnePlayer; i++)
                if (_playersDevices[i] is var number and not NoDevice && !HasDevice(number) && IsDeviceNeeded(number)) return i;
            return -1;
        }
    }

    /// <summary>The player's fingers are on the screen, or were there last.</summary>
    public static bool IsTouchActive => _lastTouchTick > 0 && _lastTouchTick >= MainDevice.LastUseTick;

    /// <summary>The devices in use, for loops that must not allocate.</summary>
    internal static List<InputDevice> ReadableDevices => _activeDevices;

    /// <summary>What the players hold, once they are chosen.</summary>
    internal static IEnumerable<InputDevice> PlayersDevices => _activeDevices.Where(static device => _playersDevices.Contains(device.JoystickId));

    /// <summary>Somebody who plays holds a key or a button, or pushes a stick or pedal that far.</summary>
    internal static bool IsAnyControlHeld(float least) => HasOnePlayer ? MainDevice.IsAnyControlHeld(least) : _activeDevices.Exists(device => device.IsAnyControlHeld(least));

    private static int DeviceLimit => HasOnePlayer ? int.MaxValue : MaxActiveDevices;

    public static bool HasMainDevice() =>
        IsSetup && !ReferenceEquals(MainDevice, InputDevice.Null) && MainDevice.IsAttached && IsDeviceAllowed();

    public static bool UsesMainDevice() => HasMainDevice() && _forceGamepadControls;
    public static bool IsDeviceAllowed() => MaxActiveDevices > 0;

    public static InputDevice? GetActiveDeviceById(int joystickId)
    {
        foreach (InputDevice device in _activeDevices)
            if (device is EngineInputDevice && device.JoystickId == joystickId) return device;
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
        // A pad that comes is nobody's, wherever it was before.
        while (HasDevice(inputDevice.JoystickId) || (!HasOnePlayer && _playersDevices.Contains(inputDevice.JoystickId))) inputDevice.JoystickId++;
        Insert(_devices, inputDevice);
        SiriRemoteHandler?.AttachDevice(inputDevice);
    }

    public static void DetachDevice(InputDevice inputDevice)
    {
        if (!inputDevice.IsAttached) return;
        inputDevice.IsAttached = false;
        // Whoever still reads it must not find a pedal held for ever.
        inputDevice.ClearInputState();
        // Whoever held it after his last touch doesn't touch the screen now.
        if (inputDevice.LastUseTick > _lastTouchTick) _lastTouchTick = 0;
        _devices.Remove(inputDevice);
        SiriRemoteHandler?.DetachDevice(inputDevice);
    }

    public static void HideDevicesWithProfile(Type type)
    {
        if (type.IsSubclassOf(typeof(EngineInputDeviceProfile))) InputDeviceProfile.Hide(type);
    }

    public static void SetMinMaxActiveDevices(int minValue, int maxValue, bool forceShowSystemDevicesSelection)
    {
        if (minValue == MinActiveDevices && maxValue == MaxActiveDevices) return;
        (MinActiveDevices, MaxActiveDevices, _deviceNeeded) = (minValue, maxValue, false);
        if (!CanUpdateActiveDevices()) return;
        UpdateActiveDevices();
        if (_activeDevices.Count < minValue || forceShowSystemDevicesSelection) ShowSystemDeviceSelection();
    }

    /// <summary>Has the system let the players choose their devices, where it can, and looks again which there are.</summary>
    public static void ShowSystemDeviceSelection()
    {
        if (_deviceSystemSelectionShown)
        {
            Logger.Log(Tag, "[Input Manager] Do not call the SetMinMaxDevice with forceShowSystemDevicesSelection true in a "
                + "OnDeviceSystemSelectionShown event");
            _deviceSystemSelectionShown = false;
            return;
        }
        _deviceSystemSelectionShown = true;
        SwitchInputModule.ShowApplet(MinActiveDevices, MaxActiveDevices, suspend: false);
        foreach (InputDeviceManager manager in _deviceManagers) manager.RefreshDeviceList();
        UpdateActiveDevices();
        OnDeviceSystemSelectionShown?.Invoke();
        _deviceSystemSelectionShown = false;
    }

    /// <summary>Whether devices may change hands. While a mode begins or ends, everybody keeps his. Before the first one there are questions to answer.</summary>
    public static bool CanUpdateActiveDevices() => IsDeviceAllowed()
        && (GameManager.TryGetInstance?.CurrentGameMode is not { } mode || mode == null || mode.CurrentState == IGameMode.State.Active);

    /// <summary>Whether a device may be used. Where several play, one that nobody has taken belongs to nobody.</summary>
    public static bool CanAddDeviceToActiveDeviceList(InputDevice device) => !ReferenceEquals(device, InputDevice.Null)
        && (HasOnePlayer || _playersDevices.Count == 0 || _playersDevices.Contains(device.JoystickId));

    /// <summary>Says which devices the players hold, in their order, while there are several. None leaves it to the order of the devices.</summary>
    public static void ChoosePlayersDevices(params ReadOnlySpan<InputDevice> devices)
    {
        _playersDevices.Clear();
        // Whoever takes up the keys next does so because he wants to.
        if (devices.IsEmpty && FindReplacementKeyboard() is { } keys) Number(keys, keys.Slot);
        foreach (InputDevice device in devices) _playersDevices.Add(device.JoystickId);
        UpdateActiveDevices();
    }

    /// <summary>Nobody waits for him any longer. Until players are chosen again the others keep their places.</summary>
    internal static void ClearLostPlayer()
    {
        if (LostPlayer is var player and >= 0) _playersDevices[player] = NoDevice;
    }

    /// <summary>Everything that is plugged in, whoever may use it.</summary>
    internal static IReadOnlyList<InputDevice> AttachedDevices => _devices;

    public static void UpdateActiveDevices()
    {
        if (!CanUpdateActiveDevices()) return;
        RemoveActiveDevices();
        AddActiveDevices();

        InputDevice old = MainDevice, main = ComputeNewMainDevice();
        if (ReferenceEquals(old, main)) return;
        _mainDevice = main;
        if (HasOnePlayer) FollowMainDevice(old, main);
        Logger.Log(Tag, $"Main Active Device Changed OldId : {old.JoystickId} OldName : {old.Name}");
        Logger.Log(Tag, $"Main Active Device Changed NewId : {main.JoystickId} NewName : {main.Name}");
        OnMainDeviceChanged?.Invoke(old, main);
        OnMainDeviceChangedLast?.Invoke(old, main);
        if (_forceGamepadControls) ChangeInputStyle(MainDevice);
    }

    /// <summary>For one player, the device that he used last, and keys until he has used any. For several players, the first one's.</summary>
    public static InputDevice ComputeNewMainDevice()
    {
        if (_activeDevices.Count == 0) return InputDevice.Null;
        InputDevice main = _activeDevices[0];
        if (!HasOnePlayer) return main;
        foreach (InputDevice device in _activeDevices)
            if (device.LastUseTick >= main.LastUseTick) main = device;
        return main;
    }

    public static void ManageInputNeeded()
    {
        if (!CanUpdateActiveDevices()) return;
        bool isEnough = _activeDevices.Count >= MinActiveDevices;
        if (isEnough != _deviceNeeded) return;
        if (!isEnough)
        {
            ShowSystemDeviceSelection();
            if (_activeDevices.Count >= MinActiveDevices) return;
        }
        _deviceNeeded = !isEnough;
        OnInputDeviceNeeded?.Invoke(_deviceNeeded);
    }

    /// <summary>
    /// Whoever has lost his device goes on with any that is nobody's, once he has pressed something on it. The press is for this alone. When nobody
    /// waits, the next gamepad takes the place of keys that stand in for one, but not while somebody drives with them.
    /// </summary>
    private static void AssignFreeDevices(ulong tick)
    {
        int player = LostPlayer;
        InputDevice? keys = player < 0 && !IsRacing ? FindReplacementKeyboard() : null;
        if (keys is not null) player = _playersDevices.IndexOf(keys.JoystickId);
        if (player < 0)
        {
            _claimedDevice = null;
            return;
        }
        foreach (InputDevice device in _devices)
        {
            // Clicks may answer the question what to do without him.
            if (device.LastUseTick == tick && !_playersDevices.Contains(device.JoystickId) && !(device is KeyboardInputDevice && _isPointing)) _claimedDevice = device;
        }
        if (_claimedDevice is not { IsAttached: true, IsPressed: false } taken) return;
        if (keys is not null) GetDeviceManager<EngineInputDeviceManager>()?.ReattachKeyboards();
        Number(taken, _playersDevices[player]);
        _claimedDevice = null;
        UpdateActiveDevices();
    }

    private static InputDevice? FindReplacementKeyboard()
    {
        foreach (InputDevice device in _devices)
            if (device is KeyboardInputDevice { IsReplacement: true }) return device;
        return null;
    }

    private static void Number(InputDevice device, int number)
    {
        _devices.Remove(device);
        device.JoystickId = number;
        Insert(_devices, device);
    }

    /// <summary>From the lamps to the result, but for pauses.</summary>
    private static bool IsRacing => GameManager.TryGetInstance is { CurrentGameMode: IRaceMode { IsFinished: false, Sequencer.CurrentSequence: IIntroSequence or IRunSequence } } game
        && !game.IsPaused();

    private static bool IsDeviceNeeded(int number) =>
        GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode race || race == null || race.NeedsDevice(number);

    private static bool HasDevice(int number)
    {
        foreach (InputDevice device in _devices)
            if (device.JoystickId == number) return true;
        return false;
    }

    private static void RemoveActiveDevices()
    {
        _devicesToRemove.Clear();
        foreach (InputDevice device in _activeDevices)
            if (!device.IsAttached || !CanAddDeviceToActiveDeviceList(device)) _devicesToRemove.Add(device);
        for (int i = _activeDevices.Count - 1; i >= 0 && _activeDevices.Count - _devicesToRemove.Count > DeviceLimit; i--)
            if (!_devicesToRemove.Contains(_activeDevices[i])) _devicesToRemove.Add(_activeDevices[i]);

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
            if (_activeDevices.Count + _devicesToAdd.Count >= DeviceLimit) break;
            if (CanAddDeviceToActiveDeviceList(device) && !_activeDevices.Contains(device)) _devicesToAdd.Add(device);
        }

        for (int i = 0; i < _devicesToAdd.Count; i++)
        {
            InputDevice device = _devicesToAdd[i];
            Insert(_activeDevices, device);
            Logger.Log(Tag, $"Active Device Attached Id : {device.JoystickId} Name : {device.Name}");
            OnActiveDeviceAttached?.Invoke(device);
        }
    }

    /// <summary>Puts a device behind all that come before it or are its equals.</summary>
    private static void Insert(List<InputDevice> devices, InputDevice device)
    {
        int place = devices.Count;
        while (place > 0 && devices[place - 1].SortOrder > device.SortOrder) place--;
        devices.Insert(place, device);
    }
}
