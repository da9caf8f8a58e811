/*
 * Connects the controls of the settings page to the player's driving assists. OnEnable registers
 * the handlers and calls UpdateUI, which fills the controls without raising their change events;
 * OnDisable removes the same handlers and saves the preferences. The mode slider applies a whole
 * set of assists, either the player's custom values or a profile from the catalog. Moving the
 * slider of a single assist goes through Change, which first turns the current values into custom
 * ones. The handlers of the sliders and the toggle also set AssistsHaveChanged.
 */
using MessageBoard;
using RaceSettings;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;
using static AssistancesProfile;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The settings of the driving assists and the racing line. During races, they open as a separate menu.</summary>
public sealed partial class KivoUIAssistanceMenu : IUIAssistancesMenu
{
    /// <summary>
    /// Number of steps on the mode slider, which doesn't contain <see cref="Mode.Off"/>. Also the highest level of an assist in a mode.
    /// </summary>
    private const float ModeSteps = 4f;

    /// <summary>Contains the pages of these settings, if there are several.</summary>
    [Authored]
    internal SlideShow? _slideShow;

    /// <summary>Selects the mode, starting with <see cref="Mode.Custom"/>.</summary>
    [Authored]
    internal KivoUIAssistanceMenuSlider? _unifiedAssistSlider;

    /// <summary>Parent of the sliders for the custom mode.</summary>
    [Authored]
    internal SceneObject? _customAssistsSlidersRoot;

    /// <summary>
    /// Sets the braking and the acceleration assist together.
    /// </summary>
    [Authored]
    internal KivoUIAssistanceMenuSlider? _brakeAssistSlider;

    /// <summary>
    /// Changes the acceleration assist alone. A later move of the brake slider overwrites that
    /// value.
    /// </summary>
    [Authored]
    internal KivoUIAssistanceMenuSlider? _accelerationAssistSlider;

    /// <summary>
    /// Shows the setting that the profile calls AntiSkiddingAssistance.
    /// </summary>
    [Authored]
    internal KivoUIAssistanceMenuSlider? _stabilityAssistSlider;

    [Authored]
    internal KivoUIAssistanceMenuSlider? _steeringAssistSlider;

    /// <summary>How strongly the car reacts to tilting the device.</summary>
    [Authored]
    internal KivoUIAssistanceMenuSlider? _steeringSensitivitySlider;

    /// <summary>Whether the braking assist also reacts to other cars.</summary>
    [Authored]
    internal Toggle? _brakesAIAwareness;

    /// <summary>
    /// Each click selects the next type of racing line.
    /// </summary>
    [Authored]
    internal Button? _racingLineTypeButton;

    /// <summary>
    /// SetRacingLineTypeDisplay does nothing unless both this label and _racingLineIcon are
    /// assigned.
    /// </summary>
    [Authored]
    internal LocalizedRichText? _racingLineTypeName;

    [Authored]
    internal Image? _racingLineIcon;

    /// <summary>Explains the colours of the racing line.</summary>
    [Authored]
    internal SceneObject? _racingLineColors;

    /// <summary>
    /// This and the next three fields hold the name and icon for one type of racing line each;
    /// SetRacingLineTypeDisplay picks among them.
    /// </summary>
    [Authored]
    internal OptionDisplayInfos _racingLine3DColored = new();

    [Authored]
    internal OptionDisplayInfos _racingLine2DColored = new();

    [Authored]
    internal OptionDisplayInfos _racingLine2D = new();

    [Authored]
    internal OptionDisplayInfos _racingLineNone = new();

    /// <summary>Whether changing a control plays a sound. False until the controls show the current settings.</summary>
    private bool _initialized;

    /// <summary>
    /// Supplies the limits of the steering sensitivity. While it is null, the sensitivity slider is
    /// neither filled nor applied.
    /// </summary>
    private static AssistanceSettingsDescription? Sensitivities => AssistanceBindings.GetAssistanceDesctiption();

    /// <summary>
    /// Used for both adding and removing listeners, so a new slider has to be entered just once.
    /// Each call creates new delegates, but removal still finds the old ones, because delegates for
    /// the same object and method are equal.
    /// </summary>
    private (KivoUIAssistanceMenuSlider? Slider, Action<float> Changed)[] Handlers =>
        [
            (_unifiedAssistSlider, OnUnifiedAssistSliderChanged),
            (_brakeAssistSlider, OnBrakeAssistSliderChanged),
            (_accelerationAssistSlider, OnAccelerationAssistSliderChanged),
            (_stabilityAssistSlider, OnStabilityAssistSliderChanged),
            (_steeringAssistSlider, OnSteeringAssistSliderChanged),
            (_steeringSensitivitySlider, OnSteeringSensitivitySliderChanged),
        ];

    /// <summary>Activates and shows the menu. <see cref="Hide"/> deactivates it, which applies the settings to the current race.</summary>
    public override void Show(BaseUIHandler? parentMenu)
    {
        // Activating first lets OnEnable fill the controls before the base class shows the menu.
        // Hide goes in the reverse order.
        SceneObject.SetActive(true);
        base.Show(parentMenu);
    }

    public override void Hide()
    {
        base.Hide();
        SceneObject.SetActive(false);
    }

    // These handlers ignore their parameter and read the value from the control.

    public void OnUnifiedAssistSliderChanged(float value)
    {
        PlaySound();
        // The slider's position counts quarters: 0.75 times 4 is mode 3. The cast drops fractions,
        // so a position between two steps would give the lower mode.
        var mode = (Mode)(int)(_unifiedAssistSlider!.NormalizedValue * ModeSteps);
        SaveAssistancesMode(mode);
        ShowCustomSliders(mode == Mode.Custom);
        if (mode == Mode.Custom && Settings is { } settings)
        {
            // Without custom settings, start with the current ones.
            if (StoredPrefsHelper.TryGetFloat(KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY, out _))
                Apply(settings.CustomAssistBrakes, settings.CustomAssistStability, settings.CustomAssistSteering);
            else
                Apply(settings.BrakingAssistance, settings.AntiSkiddingAssistance, settings.SteeringAssistance);
        }
        else if (mode != Mode.Custom && GetAssistancesProfileFromCatalog(mode) is { } chosen)
            Apply(chosen.BrakeAssistance / ModeSteps, chosen.AntiSkiddingAssistance / ModeSteps, chosen.SteeringAssistance / ModeSteps);
        // Set even if the catalog has no profile for the mode, because the mode itself has been
        // saved.
        AssistsHaveChanged = true;

        // Takes values from 0 to 1, which is why levels from the catalog are divided by ModeSteps
        // first: level 3 becomes 0.75. Acceleration has no value of its own here and follows
        // braking.
        void Apply(float braking, float stability, float steering)
        {
            ApplyBrakingAssistance(braking);
            ApplyAccelerationAssistance(braking);
            ApplyStabilityAssistance(stability);
            ApplySteeringAssitance(steering);
        }
    }

    /// <summary>
    /// Both assists are set within one call of Change, so the switch to the custom mode happens
    /// before either of them is saved.
    /// </summary>
    public void OnBrakeAssistSliderChanged(float value) => Change(_brakeAssistSlider!, braking =>
        {
            ApplyBrakingAssistance(braking);
            ApplyAccelerationAssistance(braking);
        });

    public void OnAccelerationAssistSliderChanged(float value) => Change(_accelerationAssistSlider!, ApplyAccelerationAssistance);

    public void OnStabilityAssistSliderChanged(float value) => Change(_stabilityAssistSlider!, ApplyStabilityAssistance);

    public void OnSteeringAssistSliderChanged(float value) => Change(_steeringAssistSlider!, ApplySteeringAssitance);

    /// <summary>
    /// Doesn't go through Change, because the sensitivity isn't part of an assistance mode. The
    /// chosen mode stays.
    /// </summary>
    public void OnSteeringSensitivitySliderChanged(float value)
    {
        PlaySound();
        ApplySteeringSensitivity(_steeringSensitivitySlider!.NormalizedValue);
        AssistsHaveChanged = true;
    }

    /// <summary>
    /// Leaves the assistance mode as it is, like the sensitivity.
    /// </summary>
    public void OnToggleAssistAIAwareness(bool isOn)
    {
        PlaySound();
        ApplyBrakesAIAwareness(_brakesAIAwareness!.IsOn);
        AssistsHaveChanged = true;
    }

    public void OnRacinglineTypeButtonClicked()
    {
        PlaySound();
        // Starts from the visible type, so a hidden line counts as None. The remainder wraps
        // around: if Count is 4, type 3 is followed by type 0. This needs enum values without
        // gaps, starting at 0, with Count last.
        ApplyRacingLineType((RacingLineDrawMode)(((int)ShownRacingLineMode + 1) % (int)RacingLineDrawMode.Count));
    }

    /// <summary>
    /// Refreshes the controls from the settings whenever another page of the slide show appears.
    /// </summary>
    public void OnSlideChanged() => UpdateUI();

    protected override void OnWake()
    {
        base.OnWake();
        _initialized = false;
        // Lasts until OnDestroy, unlike the listeners of the controls, which are added and removed
        // with each enabling and disabling.
        if (_slideShow != null)
            _slideShow.OnSlideChanged += OnSlideChanged;
    }

    protected override void OnEnable()
    {
        _initialized = false;
        foreach ((KivoUIAssistanceMenuSlider? slider, Action<float> changed) in Handlers)
            if (slider != null)
                slider.Slider.ValueChanged.AddListener(changed);
        if (_brakesAIAwareness != null)
            _brakesAIAwareness.ValueChanged.AddListener(OnToggleAssistAIAwareness);
        if (_racingLineTypeButton != null)
            _racingLineTypeButton.Clicked.AddListener(OnRacinglineTypeButtonClicked);
        UpdateUI();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach ((KivoUIAssistanceMenuSlider? slider, Action<float> changed) in Handlers)
            if (slider != null)
                slider.Slider.ValueChanged.RemoveListener(changed);
        if (_brakesAIAwareness != null)
            _brakesAIAwareness.ValueChanged.RemoveListener(OnToggleAssistAIAwareness);
        if (_racingLineTypeButton != null)
            _racingLineTypeButton.Clicked.RemoveListener(OnRacinglineTypeButtonClicked);
        // The handlers here don't save the preferences to storage themselves, so dragging a slider
        // doesn't request a save at each step.
        StoredPrefsHelper.Save();
    }

    protected override void OnDestroy()
    {
        _initialized = false;
        if (_slideShow != null)
            _slideShow.OnSlideChanged -= OnSlideChanged;
        base.OnDestroy();
    }

    protected override void UpdateUI()
    {
        if (Settings is { } settings)
        {
            // Called for its effect on the settings, so it has to come before they are read below.
            settings.GetAssistsAndControls();
            // Earlier versions had a mode without assists. Show it as custom.
            Mode mode = settings.AssistancesMode == Mode.Off ? Mode.Custom : settings.AssistancesMode;
            // The reverse of OnUnifiedAssistSliderChanged: mode 3 puts the slider at 0.75.
            SetSlider(_unifiedAssistSlider, (int)mode / ModeSteps);
            ShowCustomSliders(mode == Mode.Custom);
            SetSlider(_brakeAssistSlider, settings.BrakingAssistance);
            SetSlider(_stabilityAssistSlider, settings.AntiSkiddingAssistance);
            SetSlider(_steeringAssistSlider, settings.SteeringAssistance);
            SetSlider(_accelerationAssistSlider, settings.AccelerationAssistance);
            // Setting the toggle with notification would run its handler, which would save the
            // value again and mark the assists as changed.
            if (_brakesAIAwareness != null)
                _brakesAIAwareness.SetWithoutNotify(settings.AssistAIAwareness);
            // The reverse of ApplySteeringSensitivity. Without the limits, the slider keeps its
            // position.
            if (Sensitivities is { } range)
            {
                SetSlider(
                    _steeringSensitivitySlider,
                    Maths.InverseLerp(
                        range.DefaultMinSteeringSensitivity,
                        range.DefaultMaxSteeringSensitivity,
                        settings.AccelerometerSensitivity
                    )
                );
            }
            SetRacingLineTypeDisplay(ShownRacingLineMode);
        }
        // Set even if no settings were found, so the controls have their sounds in that case too.
        _initialized = true;
    }

    /// <summary>Resets to the default mode of new players.</summary>
    protected override void OnDefaultValueConfirm(MessageBoardButton button)
    {
        // Unlike SetSlider, assigning the value raises the change event, and
        // OnUnifiedAssistSliderChanged then saves and applies the mode. The slider's own scale
        // must run from 0 to ModeSteps, so that the number of the mode is also its position.
        if (button.Result == DialogButtonResult.Confirm && _unifiedAssistSlider != null)
            _unifiedAssistSlider.Slider.Value = (int)Mode.Novice;
    }

    /// <summary>
    /// Sliders are optional, so one that the page doesn't have is skipped.
    /// </summary>
    private static void SetSlider(KivoUIAssistanceMenuSlider? slider, float normalizedValue)
    {
        if (slider != null)
            slider.Set(normalizedValue);
    }

    /// <summary>Applies the new value of an assist's slider and switches to the custom mode. The other assists keep their values.</summary>
    private void Change(KivoUIAssistanceMenuSlider slider, Action<float> apply)
    {
        PlaySound();
        // Needed just for the first change after a predefined mode. In the custom mode, the saved
        // values are already the player's own.
        if (Settings is { AssistancesMode: not Mode.Custom } settings)
        {
            // Read before the mode changes, so that the values saved below are those of the mode
            // the player is leaving.
            float braking = settings.BrakingAssistance;
            float stability = settings.AntiSkiddingAssistance;
            float steering = settings.SteeringAssistance;
            SaveAssistancesMode(Mode.Custom);
            SaveBrakingAssistance(braking);
            SaveStabilityAssistance(stability);
            SaveSteeringAssistance(steering);
        }
        // Comes after the copy, so the moved slider overwrites its old value. If a mode had 0.75
        // for braking and 0.5 for stability, moving stability to 1 leaves 0.75 and 1.
        apply(slider.NormalizedValue);
        AssistsHaveChanged = true;
    }

    private void ShowCustomSliders(bool isShown)
    {
        if (_customAssistsSlidersRoot != null)
            _customAssistsSlidersRoot.SetActive(isShown);
    }

    private void PlaySound()
    {
        if (_initialized)
            UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Slider);
    }
}
