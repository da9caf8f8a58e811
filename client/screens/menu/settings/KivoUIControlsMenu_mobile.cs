/*
 * Lets the player choose a driving mode for touch and whether a gamepad may take over. One
 * ControllerMode value combines steering and acceleration, so each switch button computes the next
 * combined mode and passes it to SelectMode, which saves, applies and displays it in that order.
 * OnEnable attaches to the racer of a current race and to the device events, then loads the
 * settings. Changes of device or touch activity choose the mode again through
 * UpdateGamepadTouchControls, and a new touch controller reloads the settings. OnDisable removes
 * these subscriptions.
 */
using Zorvik.Inputs;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Selects how the player drives on a touch screen: by tilting the device, with arrows or with a steering wheel.</summary>
public sealed class KivoUIControlsMenu_mobile : IControlsMenu
{
    /// <summary>
    /// Shown while the gamepad is forced and a device is present. In all other cases,
    /// _gamepadOffControls is shown.
    /// </summary>
    [Authored]
    internal OptionDisplayInfos _gamepadOnControls = new();

    [Authored]
    internal OptionDisplayInfos _gamepadOffControls = new();

    [Authored]
    internal OptionDisplayInfos _steeringGyro = new();

    [Authored]
    internal OptionDisplayInfos _steeringArrows = new();

    [Authored]
    internal OptionDisplayInfos _virtualSteering = new();

    /// <summary>
    /// Shown for TiltA and Buttons. The steering wheel modes use the four options further down,
    /// which also tell the side.
    /// </summary>
    [Authored]
    internal OptionDisplayInfos _AccelerationAuto = new();

    [Authored]
    internal OptionDisplayInfos _AccelerationManual = new();

    // Manual and automatic acceleration, each with the side of the steering wheel.
    [Authored]
    internal OptionDisplayInfos _manualLeft = new();

    [Authored]
    internal OptionDisplayInfos _autoLeft = new();

    [Authored]
    internal OptionDisplayInfos _manualRight = new();

    [Authored]
    internal OptionDisplayInfos _autoRight = new();

    [Authored]
    internal LocalizedRichText _steeringLabel = null!;

    [Authored]
    internal LocalizedRichText _accelerationLabel = null!;

    [Authored]
    internal LocalizedRichText _gamepadLabel = null!;

    [Authored]
    internal Image? _steeringIcon;

    [Authored]
    internal Image? _accelerationIcon;

    [Authored]
    internal Image? _gamepadIcon;

    /// <summary>
    /// Disabled for the gamepad and for Buttons, the modes for which NextAcceleration has no other
    /// choice.
    /// </summary>
    [Authored]
    internal Button _accelerationSwitchButton = null!;

    [Authored]
    internal Button _steeringSwitchButton = null!;

    [Authored]
    internal Button _forceGamepadEnabler = null!;

    /// <summary>Shows the functions of the gamepad's buttons. Not used by the game's content.</summary>
    [Authored]
    internal Button? _bindingsTooltipButton;

    // The first is for players who only have a touch screen, the second for players with another device.
    [Authored]
    internal SceneObject? _gamepadContainerToDisable;

    [Authored]
    internal SceneObject? _gamepadContainerToEnable;

    /// <summary>
    /// Remembered so that OnDisable unsubscribes from the same racer, even if the game mode has
    /// changed since.
    /// </summary>
    private Racer? _racer;

    /// <summary>Only set during a race.</summary>
    private TouchController? _controller;

    public SceneObject? GamepadContainerToDisable => _gamepadContainerToDisable;
    public SceneObject? GamepadContainerToEnable => _gamepadContainerToEnable;

    /// <summary>
    /// Whether the player uses a gamepad or keyboard instead of the touch screen. False after a touch, until one of them is used again.
    /// </summary>
    private static bool UsesMainDevice => InputManager.UsesMainDevice() && !InputManager.IsTouchActive;

    /// <summary>
    /// Null if there is no game manager or profile, or if its settings have another type. Nothing
    /// is saved then.
    /// </summary>
    private static KivoSettingsProfile? Settings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile as KivoSettingsProfile;

    // Bound to the buttons.

    public void SwitchSteeringMode()
    {
        // Starts from the stored touch mode, not from the displayed one, which can be the gamepad
        // mode.
        if (Settings is { } settings)
            Choose(NextSteering(settings.ControllerMode));
    }

    public void SwitchAccelerationMode()
    {
        if (Settings is { } settings)
            Choose(NextAcceleration(settings.ControllerMode));
    }

    public void SwitchUserAllowGamepad()
    {
        // Must change first, because UpdateGamepadTouchControls reads the flag and saves it
        // through SelectMode.
        InputManager.ForceGamepadControls = !InputManager.ForceGamepadControls;
        UpdateGamepadTouchControls(InputManager.HasMainDevice());
        TrackChoice();
    }

    public void SelectMode(ControllerMode mode)
    {
        // Saving comes first, because the touch controller takes the stored mode and not the one
        // passed to ApplyControllerMode.
        SaveControllerMode(mode);
        ApplyControllerMode(mode);
        UpdateDisplay(mode);
    }

    public void LoadSettings()
    {
        if (Settings is not { } settings)
            return;
        settings.GetAssistsAndControls();
        // A device in use replaces the touch mode for the display. Nothing is saved here, so the
        // stored mode survives.
        ControllerMode mode = UsesMainDevice ? ControllerMode.GamePadA : settings.ControllerMode;
        ApplyControllerMode(mode);
        UpdateDisplay(mode);
    }

    /// <summary>Updates the touch controller during a race. It uses the stored mode and the player's current device, and ignores `mode`.</summary>
    public void ApplyControllerMode(ControllerMode mode)
    {
        if (_controller != null)
            _controller.UpdateInputMode();
    }

    /// <summary>Stores the mode. The gamepad mode isn't stored, because the stored mode is for touch.</summary>
    public void SaveControllerMode(ControllerMode mode)
    {
        if (Settings is not { } settings)
            return;
        if (mode != ControllerMode.GamePadA)
        {
            settings.ControllerMode = mode;
            // The number of the enum value is stored, so renumbering ControllerMode would change
            // the meaning of saved preferences.
            StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_MODE_KEY, (int)mode);
        }
        // Stands outside the check above, so that the forced gamepad is saved even if the mode
        // isn't.
        StoredPrefsHelper.SetInt(KivoConstants.FORCE_GAMEPAD_CONTROL, InputManager.ForceGamepadControls ? 1 : 0);
    }

    /// <summary>
    /// The gamepad mode has no entry of its own, so the labels keep the last touch mode and both
    /// switch buttons are disabled. An unknown mode changes neither labels nor buttons.
    /// </summary>
    public void UpdateDisplay(ControllerMode mode)
    {
        (OptionDisplayInfos? steering, OptionDisplayInfos? acceleration) = mode switch
        {
            ControllerMode.TiltA => (_steeringGyro, _AccelerationAuto),
            ControllerMode.TiltB => (_steeringGyro, _AccelerationManual),
            ControllerMode.Buttons => (_steeringArrows, _AccelerationAuto),
            ControllerMode.VirtualSteeringWheelAutoL => (_virtualSteering, _autoLeft),
            ControllerMode.VirtualSteeringWheelAutoR => (_virtualSteering, _autoRight),
            ControllerMode.VirtualSteeringWheelManualL => (_virtualSteering, _manualLeft),
            ControllerMode.VirtualSteeringWheelManualR => (_virtualSteering, _manualRight),
            _ => ((OptionDisplayInfos?)null, (OptionDisplayInfos?)null),
        };
        if (steering is not null)
            Show(steering, _steeringLabel, _steeringIcon);
        if (acceleration is not null)
            Show(acceleration, _accelerationLabel, _accelerationIcon);
        if (steering is null && mode != ControllerMode.GamePadA)
            return;
        _steeringSwitchButton.Interactable = mode != ControllerMode.GamePadA;
        _accelerationSwitchButton.Interactable = mode is not (ControllerMode.GamePadA or ControllerMode.Buttons);
    }

    /// <param name="deviceOptions">Whether the player has a device other than the touch screen.</param>
    public void UpdateGamepadTouchControls(bool deviceOptions)
    {
        ShowContainers(deviceOptions);
        _forceGamepadEnabler.Interactable = deviceOptions;
        // Without a device, a flag that is still set has no effect on the display or the mode.
        bool isForced = deviceOptions && InputManager.ForceGamepadControls;
        Show(isForced ? _gamepadOnControls : _gamepadOffControls, _gamepadLabel, _gamepadIcon);
        // Buttons is the fallback if there are no settings to read.
        ControllerMode chosenMode = Settings?.ControllerMode ?? ControllerMode.Buttons;
        // Forcing the gamepad isn't enough; the device must also be in use. After a touch, the
        // stored mode is selected again, and saving it writes back the same value.
        SelectMode(isForced && UsesMainDevice ? ControllerMode.GamePadA : chosenMode);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { MainRacer: { } racer })
        {
            _racer = racer;
            // The touch controller may be created after the menu is enabled. The event then
            // delivers it.
            racer.GameControllerCreated += OnGameControllerCreated;
            _controller = racer.TouchController as TouchController;
        }
        if (_bindingsTooltipButton != null)
            _bindingsTooltipButton.Clicked.AddListener(ShowBindings);
        _forceGamepadEnabler.Clicked.AddListener(SwitchUserAllowGamepad);
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        InputManager.OnTouchIsActive += OnTouchActiveChanged;
        // Must run before the next call, which reads the controller mode from the settings and
        // saves it back.
        LoadSettings();
        UpdateGamepadTouchControls(InputManager.HasMainDevice());
    }

    protected override void OnDisable()
    {
        if (_bindingsTooltipButton != null)
            _bindingsTooltipButton.Clicked.RemoveListener(ShowBindings);
        _forceGamepadEnabler.Clicked.RemoveListener(SwitchUserAllowGamepad);
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        InputManager.OnTouchIsActive -= OnTouchActiveChanged;
        if (_racer is not null)
            _racer.GameControllerCreated -= OnGameControllerCreated;
        // Cleared so that enabling the menu later outside a race doesn't use the old controller.
        _racer = null;
        _controller = null;
        base.OnDisable();
    }

    /// <summary>
    /// Cycles through tilt, arrows and steering wheel, and doesn't remember the variant: TiltB
    /// leads to Buttons, then VirtualSteeringWheelAutoR, then TiltA. The range needs the four
    /// steering wheel modes to be adjacent in the enum, with AutoL first and ManualR last.
    /// </summary>
    private static ControllerMode NextSteering(ControllerMode mode) =>
        mode switch
        {
            ControllerMode.TiltA or ControllerMode.TiltB => ControllerMode.Buttons,
            ControllerMode.Buttons => ControllerMode.VirtualSteeringWheelAutoR,
            >= ControllerMode.VirtualSteeringWheelAutoL and <= ControllerMode.VirtualSteeringWheelManualR => ControllerMode.TiltA,
            _ => mode,
        };

    /// <summary>Returns the next mode. For the steering wheel, every second step also switches its side.</summary>
    private static ControllerMode NextAcceleration(ControllerMode mode) =>
        mode switch
        {
            ControllerMode.TiltA => ControllerMode.TiltB,
            ControllerMode.TiltB => ControllerMode.TiltA,
            ControllerMode.VirtualSteeringWheelAutoL => ControllerMode.VirtualSteeringWheelManualL,
            ControllerMode.VirtualSteeringWheelManualL => ControllerMode.VirtualSteeringWheelAutoR,
            ControllerMode.VirtualSteeringWheelAutoR => ControllerMode.VirtualSteeringWheelManualR,
            ControllerMode.VirtualSteeringWheelManualR => ControllerMode.VirtualSteeringWheelAutoL,
            _ => mode,
        };

    /// <summary>
    /// Reports a choice to the tutorial. It is called for the player's clicks and not when settings
    /// are loaded or the device changes, because those aren't choices.
    /// </summary>
    private static void TrackChoice() => TutorialManager.TryGetInstance?.TrackDiscovery(OnboardingStepTracking.ControlChosen);

    private static void Show(OptionDisplayInfos option, LocalizedRichText label, Image? icon)
    {
        label.SetUniqueId(option.Label.Identifier);
        if (icon != null)
            icon.Sprite = option.Icon;
    }

    private static void ShowBindings() => GamepadConnectionUI.TryGetInstance?.ShowBindings();

    /// <summary>
    /// For choices by button. Automatic changes call SelectMode directly and so aren't tracked.
    /// </summary>
    private void Choose(ControllerMode mode)
    {
        SelectMode(mode);
        TrackChoice();
    }

    /// <summary>
    /// Shows one container and hides the other. Either may be missing.
    /// </summary>
    private void ShowContainers(bool hasDevice)
    {
        if (_gamepadContainerToEnable != null)
            _gamepadContainerToEnable.SetActive(hasDevice);
        if (_gamepadContainerToDisable != null)
            _gamepadContainerToDisable.SetActive(!hasDevice);
    }

    /// <summary>
    /// The devices passed in aren't used. InputManager is asked instead, so each cause of an update
    /// leads to the same result.
    /// </summary>
    private void OnMainDeviceChanged(InputDevice old, InputDevice now) => UpdateGamepadTouchControls(InputManager.HasMainDevice());

    /// <summary>
    /// Touch activity changes UsesMainDevice, so the mode has to be chosen again even though the
    /// device is the same.
    /// </summary>
    private void OnTouchActiveChanged(bool isActive) => UpdateGamepadTouchControls(InputManager.HasMainDevice());

    private void OnGameControllerCreated()
    {
        // Set before the settings are loaded, because LoadSettings updates the input mode of this
        // controller.
        _controller = _racer?.TouchController as TouchController;
        LoadSettings();
    }
}
