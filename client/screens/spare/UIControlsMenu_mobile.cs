using Zorvik.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;

namespace Zorvik.UI;

/// <summary>A menu for touch controls: a button for each control mode, and the tilt sensitivity.</summary>
public sealed class UIControlsMenu_mobile : IControlsMenu
{
    private static readonly ControllerMode[] _modes = Enum.GetValues<ControllerMode>()
        .Where(static mode => mode < ControllerMode._count)
        .ToArray();

    /// <summary>The highlights of the modes that aren't in `_unusedMod`, in the order of <see cref="ControllerMode"/>.</summary>
    [Authored]
    internal Image?[] _highlights = new Image?[(int)ControllerMode._count];

    [Authored]
    internal List<ControllerMode>? _unusedMod = [];

    /// <summary>From 0 to 1.</summary>
    [Authored]
    internal Slider? _sensitivitySlider;

    private Racer? _racer;

    /// <summary>null outside a race.</summary>
    private TouchController? _controller;

    public Image?[] Highlights => _highlights;
    public List<ControllerMode>? UnusedMod => _unusedMod;
    public Slider? SensitivitySlider => _sensitivitySlider;

    private static KivoSettingsProfile? Settings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile as KivoSettingsProfile;

    // Bound to the buttons.

    public void SelectTiltAMode() => Select(ControllerMode.TiltA, KivoConstants.TILT_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectTiltBMode() => Select(ControllerMode.TiltB, KivoConstants.TILT_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectHorizontalTiltAMode() => Select(ControllerMode.HorizontalTiltA, KivoConstants.TILT_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectHorizontalTiltBMode() => Select(ControllerMode.HorizontalTiltB, KivoConstants.TILT_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectButtonsMode() => Select(ControllerMode.Buttons, KivoConstants.BUTTONS_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectSteeringWheelMode() =>
        Select(ControllerMode.VirtualSteeringWheelAutoR, KivoConstants.STEERING_WHEEL_DEFAULT_NORMALIZED_SENSITIVITY);

    public void SelectGamepadAMode() => SelectMode(ControllerMode.GamePadA);

    public void SelectGamepadBMode() => SelectMode(ControllerMode.GamePadB);

    public void UpdateSensitivitySlider(float value)
    {
        if (_sensitivitySlider is { } slider)
            slider.Value = value;
    }

    /// <summary>Returns the highlight of a mode, or null if the mode isn't available.</summary>
    internal Image? FindHighlight(ControllerMode mode)
    {
        int place =
            _unusedMod is { } unused && !unused.Contains(mode) ? _modes.Where(each => !unused.Contains(each)).ToList().IndexOf(mode) : -1;
        return place >= 0 && place < _highlights.Length ? _highlights[place] : null;
    }

    /// <summary>Returns the mode that is in use. If a keyboard or gamepad is connected, this is a gamepad mode instead of a touch mode.</summary>
    internal static ControllerMode GetActiveMode(ControllerMode mode, bool hasMainDevice) =>
        !hasMainDevice ? mode
        : mode is ControllerMode.TiltA or ControllerMode.Buttons or ControllerMode.GamePadA ? ControllerMode.GamePadA
        : ControllerMode.GamePadB;

    public override SceneObject? GetFirstSelectable() =>
        Settings is { } settings
        && FindHighlight(settings.ControllerMode)?.GetComponentInParent<Selectable>(includeInactive: true) is { } chosen
            ? chosen.SceneObject
            : base.GetFirstSelectable();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { MainRacer: { } racer })
        {
            _racer = racer;
            racer.GameControllerCreated += OnGameControllerCreated;
            _controller = racer.TouchController as TouchController;
        }
        LoadSettings();
        _sensitivitySlider?.ValueChanged.AddListener(OnSensitivityChanged);
    }

    protected override void OnDisable()
    {
        _sensitivitySlider?.ValueChanged.RemoveListener(OnSensitivityChanged);
        if (_racer is not null)
            _racer.GameControllerCreated -= OnGameControllerCreated;
        _racer = null;
        _controller = null;
        base.OnDisable();
    }

    private void Select(ControllerMode mode, float sensitivity)
    {
        SelectMode(mode);
        OnSensitivityChanged(sensitivity);
    }

    private void SelectMode(ControllerMode mode)
    {
        Apply(mode);
        if (Settings is not { } settings)
            return;
        settings.ControllerMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_MODE_KEY, (int)mode);
    }

    private void LoadSettings()
    {
        if (Settings is not { } settings)
            return;
        settings.GetAssistsAndControls();
        Apply(settings.ControllerMode);
    }

    private void Apply(ControllerMode mode)
    {
        if (_controller != null)
            _controller.SetMode(GetActiveMode(mode, InputManager.HasMainDevice()));
        Image? chosen = FindHighlight(mode);
        foreach (Image? highlight in _highlights)
            if (highlight != null)
                highlight.SceneObject.SetActive(ReferenceEquals(highlight, chosen));
    }

    private static void OnSensitivityChanged(float share)
    {
        if (AssistanceBindings.GetAssistanceDesctiption() is not { } range)
            return;
        float sensitivity = Maths.Lerp(range.DefaultMinSteeringSensitivity, range.DefaultMaxSteeringSensitivity, share);
        if (TouchDeviceInputManager.TryGetInstance is { } touch)
        {
            touch.AccelerometerSettings.Sensitivity = sensitivity;
            StoredPrefsHelper.SetFloat(KivoConstants.SENSITIVITY_KEY, sensitivity);
        }
        if (Settings is { } settings)
            settings.AccelerometerSensitivity = sensitivity;
    }

    private void OnGameControllerCreated()
    {
        _controller = _racer?.TouchController as TouchController;
        LoadSettings();
    }
}
