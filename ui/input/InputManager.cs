/*
 * Runs the input system through static state: SetupInternal starts it, UpdateInternal advances it
 * and ResetInternal ends it. An update lets the device managers run, reads and commits the
 * devices, and only then updates the action sets and the active devices, which depend on the
 * committed input. CurrentTick numbers the updates, so presses and last uses can be compared by
 * tick. UpdateInternal needs a prior SetupInternal, because AssertIsSetup throws otherwise. When
 * the game loop ends, ClearState resets the state that would otherwise reach the next game.
 */
namespace Zorvik.Inputs;

/// <summary>Detects the input devices, reads them in each frame, and determines which device the player uses.</summary>
public static partial class InputManager
{
    private const string Tag = nameof(InputManager);

    private static readonly List<InputDeviceManager> _deviceManagers = [];
    private static readonly Dictionary<Type, InputDeviceManager> _deviceManagerTable = [];
    private static readonly List<PlayerActionSet> _playerActionSets = [];

    /// <summary>
    /// Zero means that the clock has not started. The first update stores the real time here, and
    /// _currentTime counts seconds from it.
    /// </summary>
    private static double _initialTime;
    private static double _currentTime;
    private static double _lastUpdateTime;
    private static VersionInfo? _engineVersion;
    private static bool _isUpdating;

    static InputManager() => GameLoop.Ended += ClearState;

    public static VersionInfo Version { get; } = VersionInfo.ZorvikInputVersion();
    public static VersionInfo EngineVersion => _engineVersion ??= VersionInfo.EngineVersion();

    /// <summary>
    /// The platform and the model of this machine, in upper case. All desktops count as Windows, because gamepads work the same on them.
    /// </summary>
    public static string Platform { get; private set; } = "";

    public static bool IsSetup { get; private set; }

    /// <summary>The number of updates so far.</summary>
    public static ulong CurrentTick { get; private set; }

    public static bool InvertYAxis { get; set; }

    /// <summary>Whether a menu button was pressed on any device in this tick.</summary>
    public static bool MenuWasPressed { get; private set; }

    /// <summary>Whether any key other than a modifier is pressed.</summary>
    public static bool AnyKeyIsPressed => KeyCombo.Detect(true).Count > 0;

    public static SiriRemoteHandler? SiriRemoteHandler { get; private set; }

    private static bool IsDesktop =>
        Device.Platform
            is Engine.Platform.WindowsEditor
                or Engine.Platform.WindowsPlayer
                or Engine.Platform.OSXEditor
                or Engine.Platform.OSXPlayer
                or Engine.Platform.LinuxPlayer;

    /// <summary>Sets the manager up. Returns false if it is set up already.</summary>
    public static bool SetupInternal()
    {
        if (IsSetup)
            return false;
        // On LinuxPlayer with the model "Abc" this gives "WINDOWS ABC"; on Android it gives
        // "ANDROID ABC".
        Platform = $"{(IsDesktop ? "Windows" : Device.Platform)} {Device.Model}".ToUpperInvariant();
        Logger.Log(Tag, $"Platform: {Platform}");
        _initialTime = 0;
        _currentTime = 0;
        _lastUpdateTime = 0;
        CurrentTick = 0;
        MinActiveDevices = 0;
        MaxActiveDevices = 1;
        _deviceManagers.Clear();
        _deviceManagerTable.Clear();
        _devices.Clear();
        _mainDevice = null;
        _playerActionSets.Clear();
        ClearPresses();
        SiriRemoteHandler ??= new SiriRemoteHandler();
        // Must be set before the next two calls: AddDeviceManager throws while this is false, and
        // OnSetup handlers may add managers too.
        IsSetup = true;
        RaiseSetup();
        AddDeviceManager<EngineInputDeviceManager>();
        ChangeInputStyle(null);
        _hadDevice = HasMainDevice();
        return true;
    }

    /// <summary>Updates all devices, then the actions, so that these see the current input.</summary>
    public static void UpdateInternal()
    {
        // Ignore nested calls: a level that is loaded during an update calls this method again.
        if (!IsDeviceAllowed() || _isUpdating)
            return;
        AssertIsSetup();
        _isUpdating = true;
        try
        {
            Update();
        }
        finally
        {
            _isUpdating = false;
        }
    }

    /// <summary>
    /// Raises OnReset while managers and devices still exist, then drops them along with the
    /// handlers of setup, update and device changes. Handlers of OnInputDeviceNeeded and of the
    /// style, touch and pointing events stay until ClearState. A handler that is added to OnSetup
    /// during OnReset is lost, because OnSetup is cleared afterwards.
    /// </summary>
    public static void ResetInternal()
    {
        OnReset?.Invoke();
        OnReset = null;
        OnSetup = null;
        OnCommitDevices = null;
        OnUpdateDevices = null;
        OnUpdate = null;
        OnMainDeviceChangedLast = null;
        OnMainDeviceChanged = null;
        OnActiveDeviceDetached = null;
        OnActiveDeviceAttached = null;
        foreach (InputDeviceManager manager in _deviceManagers)
            manager.Destroy();
        _deviceManagers.Clear();
        _deviceManagerTable.Clear();
        foreach (InputDevice device in _devices)
        {
            device.StopVibration();
            device.IsAttached = false;
        }
        _devices.Clear();
        _mainDevice = null;
        _playerActionSets.Clear();
        SiriRemoteHandler?.Delete();
        SiriRemoteHandler = null;
        IsSetup = false;
    }

    /// <summary>
    /// Code that uses OnUpdate or another event cleared by the reset must subscribe again
    /// afterwards. A handler added to OnSetup after this call runs in the next update.
    /// </summary>
    public static void Reload()
    {
        ResetInternal();
        SetupInternal();
    }

    public static void AssertIsSetup()
    {
        if (!IsSetup)
            throw new InvalidOperationException("InputManager is not initialized. Call InputManager.Setup() first.");
    }

    public static void OnApplicationFocus(bool focusState)
    {
        if (!focusState)
            SetZeroTickOnAllControls();
    }

    public static void OnApplicationPause(bool pauseState) { }

    public static void OnApplicationQuit() => ResetInternal();

    public static void OnLevelWasLoaded()
    {
        SetZeroTickOnAllControls();
        UpdateInternal();
    }

    public static void AddDeviceManager<T>()
        where T : InputDeviceManager, new()
    {
        AddDeviceManager(new T());
    }

    /// <summary>
    /// Takes over the manager: one per exact runtime type is kept, and a duplicate is destroyed, so
    /// the caller must not go on using it. The list gives the update order and the table finds a
    /// manager by type, so both must change together.
    /// </summary>
    public static void AddDeviceManager(InputDeviceManager deviceManager)
    {
        AssertIsSetup();
        Type type = deviceManager.GetType();
        if (!_deviceManagerTable.TryAdd(type, deviceManager))
        {
            Logger.LogError(Tag, $"A device manager of type '{type.Name}' already exists; cannot add another.");
            deviceManager.Destroy();
            return;
        }
        _deviceManagers.Add(deviceManager);
        // Setup sets both times to 0 and each update leaves them equal, so the seconds passed here
        // are 0.
        deviceManager.Update(CurrentTick, (float)(_currentTime - _lastUpdateTime));
    }

    /// <summary>
    /// Compares exact types: asking for a base class doesn't find a manager of a derived class.
    /// </summary>
    public static bool HasDeviceManager<T>()
        where T : InputDeviceManager
    {
        return _deviceManagerTable.ContainsKey(typeof(T));
    }

    public static T? GetDeviceManager<T>()
        where T : InputDeviceManager
    {
        return _deviceManagerTable.GetValueOrDefault(typeof(T)) as T;
    }

    public static void ClearInputState()
    {
        foreach (InputDevice device in _devices)
            device.ClearInputState();
        foreach (PlayerActionSet set in _playerActionSets)
            set.ClearInputState();
    }

    /// <summary>Makes all controls count as unused until they change.</summary>
    public static void SetZeroTickOnAllControls()
    {
        foreach (InputDevice device in _devices)
        {
            foreach (InputControl? control in device.Controls)
                control?.SetZeroTick();
        }
    }

    private static void Update()
    {
        // Handlers added since setup run before the tick advances, so they see the number of the
        // previous update.
        if (OnSetup is not null)
            RaiseSetup();
        CurrentTick++;
        if (_initialTime <= 0)
            _initialTime = Clock.RealTimeExact;
        // If the first update runs at 12.5 seconds, its time is 0; the next one at 12.52 gets
        // 0.02, which is also the time since the previous tick. Max keeps the result from going
        // below zero.
        _currentTime = Math.Max(0, Clock.RealTimeExact - _initialTime);
        ulong tick = CurrentTick;
        float seconds = (float)(_currentTime - _lastUpdateTime);
        _lastUpdateTime = _currentTime;

        foreach (InputDeviceManager manager in _deviceManagers)
            manager.Update(tick, seconds);
        ReadDevices(tick, seconds);
        if (Touches.HasFinger)
            _lastTouchTick = tick;
        UpdatePlayerActionSets(seconds);
        UpdateActiveDevices();
        UpdatePointing(tick);
        AssignFreeDevices(tick);
        ManageInputNeeded();
        OnUpdate?.Invoke(tick, seconds);
        RaiseChanges();
    }

    /// <summary>
    /// Works in two passes, so that OnUpdateDevices handlers run after all devices are read and
    /// before any is committed. OnCommitDevices is raised outside the finally block, so it is
    /// skipped if reading throws.
    /// </summary>
    private static void ReadDevices(ulong tick, float seconds)
    {
        try
        {
            foreach (InputDevice device in _devices)
                device.Update(tick, seconds);
            OnUpdateDevices?.Invoke(tick, seconds);
        }
        finally
        {
            // Commit even after an exception. Otherwise no device could be read again.
            MenuWasPressed = false;
            foreach (InputDevice device in _devices)
            {
                device.Commit(tick, seconds);
                MenuWasPressed |= device.MenuWasPressed;
            }
        }
        OnCommitDevices?.Invoke(tick, seconds);
    }

    /// <summary>
    /// Clears the event before the call, so each handler runs once, and one that subscribes again
    /// during the call waits for the next update instead of being lost.
    /// </summary>
    private static void RaiseSetup()
    {
        Action? handlers = OnSetup;
        OnSetup = null;
        handlers?.Invoke();
    }

    /// <summary>Clears everything for the next game in the same process.</summary>
    private static void ClearState()
    {
        if (IsSetup)
            ResetInternal();
        _activeDevices.Clear();
        _playersDevices.Clear();
        _claimedDevice = null;
        OnDeviceSystemSelectionShown = null;
        // ResetInternal clears this event and OnSetup only if the manager was set up, but handlers
        // can be added before that.
        OnReset = null;
        OnSetup = null;
        OnInputDeviceNeeded = null;
        _mainInputStyleChanged = default;
        _deviceAvailabilityChanged = default;
        _touchIsActive = default;
        _forceGamepadChanged = default;
        _pointingChanged = default;
        ClearPresses();
        CurrentTick = 0;
        // The style, _forceGamepadControls and _touchActive must match their initializers, so that
        // the next game starts as in a fresh process. Assigning them directly raises no events.
        CurrentMainInputStyle = InputStyle.Windows;
        _forceGamepadControls = true;
        _deviceNeeded = false;
        _hadDevice = false;
        MenuWasPressed = false;
        InvertYAxis = false;
        _touchActive = true;
        _lastTouchTick = 0;
    }
}
