using Zorvik.Inputs;
using Zorvik.Kivo.Player;

namespace Zorvik.UI;

/// <summary>The controls menu of a handheld console: four options and an image of the current controller.</summary>
public sealed class UIControlsMenu_switch : IControlsMenu
{
    /// <summary>
    /// The controllers in use: both attached to the console (Handheld), both detached (Dual), only the right one (Plus), only the left one (Minus),
    /// or a separate gamepad (Pro).
    /// </summary>
    public enum InputSetup
    {
        Handheld = 0,
        Dual = 1,
        Pro = 2,
        Plus = 3,
        Minus = 4,
    }

    private const int Setups = 5;

    // The sheets and icons are indexed by setup.
    [Authored]
    internal SceneObject?[] _bindingSheets = new SceneObject?[Setups];

    [Authored]
    internal SceneObject?[] _tiltIcons = new SceneObject?[Setups];

    [Authored]
    internal SceneObject?[] _vibrationIcons = new SceneObject?[Setups];

    [Authored]
    internal ControlToggle _tiltButton = new();

    [Authored]
    internal ControlToggle _autoAccelerationButton = new();

    [Authored]
    internal ControlToggle _manualTransmissionButton = new();

    [Authored]
    internal ControlToggle _vibrationButton = new();

    [Authored]
    internal Sprite? _disabledButtonSprite;

    [Authored]
    internal Sprite? _enabledButtonSprite;

    [Authored]
    internal UIControlsMenuTextSwitcher?[] _switchers = [];

    private KivoSettingsProfile? _settings;

    // The two enums named InputSetup have the same members in the same order.
    public static InputSetup StyleToSetup(InputStyle style) => (InputSetup)style.ToSetup();

    // Bound to the buttons.

    public void ToggleTilt() => Flip(TouchController.Config.UseGyro);

    public void ToggleAutoAcceleration() => Flip(TouchController.Config.AutoAcceleration);

    public void ToggleManualTransmission() => Flip(TouchController.Config.ManualTransmission);

    public void ToggleVibration() => Flip(TouchController.Config.UseVibration);

    protected override void OnEnable()
    {
        base.OnEnable();
        _settings = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile as KivoSettingsProfile;
        ShowStates();
        ShowBindings(InputManager.MainDevice);
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
    }

    protected override void OnDisable()
    {
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        _settings = null;
        base.OnDisable();
    }

    private bool IsOn(TouchController.Config flag) => _settings is { } settings && (settings.ControllerConfig & flag) != 0;

    private void Flip(TouchController.Config flag)
    {
        if (_settings is not { } settings)
            return;
        settings.ControllerConfig ^= flag;
        ShowStates();
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { MainRacer: { } racer })
            racer.ChangeConfig(settings.ControllerConfig);
    }

    /// <summary>
    /// Shows the state of each button. The button of automatic acceleration is inverted: it's on if the player accelerates manually.
    /// </summary>
    private void ShowStates()
    {
        bool isManual = IsOn(TouchController.Config.ManualTransmission);
        Show(_tiltButton, IsOn(TouchController.Config.UseGyro));
        Show(_autoAccelerationButton, !IsOn(TouchController.Config.AutoAcceleration));
        Show(_manualTransmissionButton, isManual);
        Show(_vibrationButton, IsOn(TouchController.Config.UseVibration));
        foreach (UIControlsMenuTextSwitcher? texts in _switchers)
            if (texts != null)
                texts.ToggleTransmission(isManual);
    }

    private void Show(ControlToggle toggle, bool isOn)
    {
        toggle.TextON?.SetActive(isOn);
        toggle.TextOFF?.SetActive(!isOn);
        if (toggle.Button?.Image is { } image)
            image.Sprite = isOn ? _enabledButtonSprite : _disabledButtonSprite;
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice now) => ShowBindings(now);

    private void ShowBindings(InputDevice device)
    {
        var shown = (int)StyleToSetup(device.InputStyle);
        foreach (SceneObject?[] pictures in (SceneObject?[][])[_bindingSheets, _tiltIcons, _vibrationIcons])
        {
            for (int i = 0; i < pictures.Length; i++)
                pictures[i]?.SetActive(i == shown);
        }
    }

    [Storable]
    public sealed class ControlToggle
    {
        [Authored]
        internal Button? _button;

        [Authored]
        internal SceneObject? _textON;

        [Authored]
        internal SceneObject? _textOFF;

        public Button? Button => _button;
        public SceneObject? TextON => _textON;
        public SceneObject? TextOFF => _textOFF;
    }
}

/// <summary>Texts that depend on whether the transmission is manual.</summary>
public sealed class UIControlsMenuTextSwitcher : Component
{
    [Authored]
    internal SceneObject[] _manualTransmission = [];

    [Authored]
    internal SceneObject[] _autoTransmission = [];

    public void ToggleTransmission(bool isManual)
    {
        foreach (SceneObject text in _manualTransmission)
            text.SetActive(isManual);
        foreach (SceneObject text in _autoTransmission)
            text.SetActive(!isManual);
    }
}
