namespace Zorvik.Inputs;

/// <summary>Detects the attached gamepads and creates a device for each. The keyboard is always available.</summary>
public sealed class EngineInputDeviceManager : InputDeviceManager
{
    public const float REFRESH_INTERVAL = 1f;

    private const string Tag = nameof(EngineInputDeviceManager);

    /// <summary>The keyboard's id, higher than that of any gamepad.</summary>
    public const int KeyboardId = 100;

    /// <summary>The engine's number of a gamepad, from 1, and its name.</summary>
    public readonly record struct JoystickInfo(int id, string name);

    private static readonly VersionInfo _firstWithMacNames = new(4, 5);
    private static readonly VersionInfo _firstWithoutEmptyNames = new(4, 6, 3);

    private readonly List<InputDeviceProfile> _customDeviceProfiles = new(32);
    private readonly List<InputDeviceProfile> _systemDeviceProfiles = new(32);
    private readonly List<JoystickInfo> _joystickInfo = new(16);
    private readonly List<InputDevice> _devicesToAttach = new(16);
    private readonly List<InputDevice> _devicesToDetach = new(16);
    private float _deviceRefreshTimer;
    private int _lastJoystickCount;
    private int _lastJoystickHash;
    private int _joystickCount;
    private int _joystickHash;

    public EngineInputDeviceManager()
    {
        AddSystemDeviceProfiles();
        QueryJoystickInfo();
        AttachKeyboardDevices();
        CreateJoystickDeviceListToAttach(_devicesToAttach);
        AttachDevices(_devicesToAttach);
        // Refresh as soon as a gamepad is unplugged. A gamepad that is plugged in before the refresh could get the same number and name, and would be
        // mistaken for the old one.
        Joysticks.Changed += RefreshDeviceList;
    }

    public bool JoystickInfoHasChanged => _joystickHash != _lastJoystickHash || _joystickCount != _lastJoystickCount;

    public override void Update(ulong updateTick, float deltaTime)
    {
        _deviceRefreshTimer += deltaTime;
        if (_deviceRefreshTimer < REFRESH_INTERVAL)
            return;
        _deviceRefreshTimer = 0f;
        RefreshDeviceList();
    }

    public override void RefreshDeviceList()
    {
        QueryJoystickInfo();
        CreateJoystickDeviceListToDetach(_devicesToDetach);
        DetachDevices(_devicesToDetach);
        CreateJoystickDeviceListToAttach(_devicesToAttach);
        AttachDevices(_devicesToAttach);
        _lastJoystickCount = _joystickCount;
        _lastJoystickHash = _joystickHash;
    }

    /// <summary>Replaces all devices with new ones.</summary>
    public void ReloadDevices()
    {
        QueryJoystickInfo();
        ClearAllDevices();
        AttachKeyboardDevices();
        CreateJoystickDeviceListToAttach(_devicesToAttach);
        AttachDevices(_devicesToAttach);
    }

    /// <summary>Replaces the keyboards with new devices that belong to no player.</summary>
    internal void ReattachKeyboards()
    {
        foreach (InputDevice keys in _devices.FindAll(static device => device is KeyboardInputDevice))
            Detach(keys);
        AttachKeyboardDevices();
    }

    public override void Destroy()
    {
        Joysticks.Changed -= RefreshDeviceList;
        ClearAllDevices();
        base.Destroy();
    }

    public static void GetJoystickNamesAndIds(List<JoystickInfo> joysticks)
    {
        joysticks.Clear();
        IReadOnlyList<string> names = Joysticks.Names;
        for (int slot = 0; slot < names.Count; slot++)
            if (!string.IsNullOrEmpty(names[slot]))
                joysticks.Add(new JoystickInfo(slot + 1, names[slot]));
    }

    public bool HasAttachedDeviceWithJoystickId(int joystickId)
    {
        foreach (InputDevice device in _devices)
            if (device is EngineInputDevice && device.Slot == joystickId)
                return true;
        return false;
    }

    /// <summary>Returns a device for a new gamepad. Returns null if the gamepad is already attached or can't be used.</summary>
    public InputDevice? DetectNewJoystickDevice(int joystickId, string joystickName)
    {
        if (HasAttachedDeviceWithJoystickId(joystickId) || IsOtherDevice(joystickName))
            return null;
        if (FindProfile(joystickName) is not { } profile)
        {
            Logger.LogWarning(
                Tag,
                $"Device {joystickId} with name \"{joystickName}\" does not match any "
                    + "supported profiles and will be considered an unknown controller."
            );
            var unknown = new UnknownEngineInputDevice();
            unknown.Setup(new UnknownEngineDeviceProfile(joystickName), joystickId, joystickName);
            return unknown;
        }
        string kind = $"{profile.GetType().Name} ({profile.Name})";
        if (profile.IsHidden)
        {
            Logger.Log(Tag, $"Device {joystickId} matching profile {kind} is hidden and will not be attached.");
            return null;
        }
        InputDevice device = CreateDevice(profile, joystickId, joystickName);
        Logger.Log(Tag, $"Device {joystickId} matched profile {kind}");
        return device;
    }

    private static EngineInputDevice CreateDevice(InputDeviceProfile profile, int joystickId, string name)
    {
        var device = (EngineInputDevice)Activator.CreateInstance(profile.GetWantedDeviceType)!;
        device.Setup(profile, joystickId, name);
        return device;
    }

    /// <summary>Returns whether this isn't a gamepad. Some systems list fingerprint readers or cameras as gamepads.</summary>
    private static bool IsOtherDevice(string name)
    {
        if (name.Contains("uinput-fpc", StringComparison.Ordinal))
            return true;
        if (name.Contains("webcam", StringComparison.OrdinalIgnoreCase))
            return true;
        VersionInfo engine = InputManager.EngineVersion;
        return Device.Platform switch
        {
            Engine.Platform.OSXEditor or Engine.Platform.OSXPlayer => engine < _firstWithMacNames && name == "Unknown Wireless Controller",
            Engine.Platform.WindowsEditor or Engine.Platform.WindowsPlayer => engine >= _firstWithoutEmptyNames && name.Length == 0,
            _ => false,
        };
    }

    /// <summary>Finds the profile for a gamepad's name. Known names take precedence over guesses.</summary>
    private InputDeviceProfile? FindProfile(string name) =>
        _customDeviceProfiles.Find(profile => profile.HasJoystickName(name))
        ?? _systemDeviceProfiles.Find(profile => profile.HasJoystickName(name))
        ?? _customDeviceProfiles.Find(profile => profile.HasLastResortRegex(name))
        ?? _systemDeviceProfiles.Find(profile => profile.HasLastResortRegex(name));

    private void AddSystemDeviceProfiles()
    {
        foreach (string name in EngineInputDeviceProfileList.Profiles)
        {
            if (typeof(InputDeviceProfile).Assembly.GetType(name) is not { } type)
                continue;
            var profile = (InputDeviceProfile)Activator.CreateInstance(type)!;
            if (profile.IsSupportedOnThisPlatform)
                _systemDeviceProfiles.Add(profile);
        }
    }

    private void QueryJoystickInfo()
    {
        GetJoystickNamesAndIds(_joystickInfo);
        _joystickCount = _joystickInfo.Count;
        _joystickHash = 527 + _joystickCount;
        foreach (JoystickInfo joystick in _joystickInfo)
            _joystickHash = unchecked(_joystickHash * 31 + joystick.name.GetHashCode(StringComparison.Ordinal));
    }

    private void AttachKeyboardDevices()
    {
        foreach (InputDeviceProfile profile in _systemDeviceProfiles)
            if (profile.IsNotJoystick)
                Attach(CreateDevice(profile, KeyboardId, "Keyboard"));
    }

    private void CreateJoystickDeviceListToAttach(List<InputDevice> devices)
    {
        devices.Clear();
        foreach (JoystickInfo joystick in _joystickInfo)
            if (DetectNewJoystickDevice(joystick.id, joystick.name) is { } device)
                devices.Add(device);
    }

    /// <summary>Finds the gamepads that were disconnected. Compares the names too, because a new gamepad may have the same number.</summary>
    private void CreateJoystickDeviceListToDetach(List<InputDevice> devices)
    {
        devices.Clear();
        foreach (InputDevice device in _devices)
            if (device is EngineInputDevice { Profile.IsJoystick: true } && !_joystickInfo.Contains(new(device.Slot, device.Name)))
                devices.Add(device);
    }

    private void AttachDevices(List<InputDevice> devices)
    {
        foreach (InputDevice device in devices)
            Attach(device);
        devices.Clear();
    }

    private void Attach(InputDevice device)
    {
        _devices.Add(device);
        InputManager.AttachDevice(device);
    }

    private void DetachDevices(List<InputDevice> devices)
    {
        foreach (InputDevice device in devices)
            Detach(device);
        devices.Clear();
    }

    private void ClearAllDevices()
    {
        while (_devices.Count > 0)
            Detach(_devices[0]);
    }

    private void Detach(InputDevice device)
    {
        _devices.Remove(device);
        InputManager.DetachDevice(device);
        device.Destroy();
    }
}
