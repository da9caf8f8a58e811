using MessageBoard;
using RaceSettings;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;
using static AssistancesProfile;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// How much the game helps, on one slider from the player's own mixture to the most, and which line it draws on the road. A part of the
/// settings, and a menu of its own while a race waits.
/// </summary>
public sealed partial class KivoUIAssistanceMenu : IUIAssistancesMenu
{
    /// <summary>Off lies past the end.</summary>
    private const float ModeSteps = 4f;

    /// <summary>Where the pages of these settings lie, if there are several.</summary>
    [Authored(Optional = true)] internal SlideShow? _slideShow;

    /// <summary>Over the modes, <see cref="Mode.Custom"/> first.</summary>
    [Authored(Optional = true)] internal KivoUIAssistanceMenuSlider? _unifiedAssistSlider;

    /// <summary>Holds the sliders of the player's own mixture.</summary>
    [Authored(Optional = true)] internal SceneObject? _customAssistsSlidersRoot;
    [Authored(Optional = true)] internal KivoUIAssistanceMenuSlider? _brakeAssistSlider, _accelerationAssistSlider;
    [Authored(Optional = true)] internal KivoUIAssistanceMenuSlider? _stabilityAssistSlider, _steeringAssistSlider;

    /// <summary>Sets how strongly the car answers when the device is tilted.</summary>
    [Authored(Optional = true)] internal KivoUIAssistanceMenuSlider? _steeringSensitivitySlider;

    /// <summary>Who is helped to brake heeds the other cars too.</summary>
    [Authored(Optional = true)] internal Toggle? _brakesAIAwareness;
    [Authored(Optional = true)] internal Button? _racingLineTypeButton;
    [Authored(Optional = true)] internal LocalizedRichText? _racingLineTypeName;
    [Authored(Optional = true)] internal Image? _racingLineIcon;

    /// <summary>Says what the line's colours mean.</summary>
    [Authored(Optional = true)] internal SceneObject? _racingLineColors;
    [Authored] internal OptionDisplayInfos _racingLine3DColored = new(), _racingLine2DColored = new(), _racingLine2D = new(), _racingLineNone = new();

    /// <summary>The player moves the controls now, so they are heard.</summary>
    private bool _initialized;

    private static AssistanceSettingsDescription? Sensitivities => AssistanceBindings.GetAssistanceDesctiption();

    private (KivoUIAssistanceMenuSlider? Slider, Action<float> Changed)[] Handlers =>
    [
        (_unifiedAssistSlider, OnUnifiedAssistSliderChanged), (_brakeAssistSlider, OnBrakeAssistSliderChanged),
        (_accelerationAssistSlider, OnAccelerationAssistSliderChanged), (_stabilityAssistSlider, OnStabilityAssistSliderChanged),
        (_steeringAssistSlider, OnSteeringAssistSliderChanged), (_steeringSensitivitySlider, OnSteeringSensitivitySliderChanged),
    ];

    /// <summary>As a menu of its own it is awake only while it is shown, so that it shows and applies everything anew.</summary>
    public override void Show(BaseUIHandler? parentMenu)
    {
        SceneObject.SetActive(true);
        base.Show(parentMenu);
    }

    public override void Hide()
    {
        base.Hide();
        SceneObject.SetActive(false);
    }

    // Each handler reads its own control.

    public void OnUnifiedAssistSliderChanged(float value)
    {
        PlaySound();
        var mode = (Mode)(int)(_unifiedAssistSlider!.NormalizedValue * ModeSteps);
        SaveAssistancesMode(mode);
        ShowCustomSliders(mode == Mode.Custom);
        if (mode == Mode.Custom && Settings is { } settings)
        {
            // Who has never mixed anything begins with the help that he has.
            if (StoredPrefsHelper.TryGetFloat(KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY, out _))
                Apply(settings.CustomAssistBrakes, settings.CustomAssistStability, settings.CustomAssistSteering);
            else Apply(settings.BrakingAssistance, settings.AntiSkiddingAssistance, settings.SteeringAssistance);
        }
        else if (mode != Mode.Custom && GetAssistancesProfileFromCatalog(mode) is { } chosen)
            Apply(chosen.BrakeAssistance / ModeSteps, chosen.AntiSkiddingAssistance / ModeSteps, chosen.SteeringAssistance / ModeSteps);
        AssistsHaveChanged = true;

        void Apply(float braking, float stability, float steering)
        {
            ApplyBrakingAssistance(braking);
            ApplyAccelerationAssistance(braking);
            ApplyStabilityAssistance(stability);
            ApplySteeringAssitance(steering);
        }
    }

    public void OnBrakeAssistSliderChanged(float value) => Change(_brakeAssistSlider!, braking =>
    {
        ApplyBrakingAssistance(braking);
        ApplyAccelerationAssistance(braking);
    });

    public void OnAccelerationAssistSliderChanged(float value) => Change(_accelerationAssistSlider!, ApplyAccelerationAssistance);
    public void OnStabilityAssistSliderChanged(float value) => Change(_stabilityAssistSlider!, ApplyStabilityAssistance);
    public void OnSteeringAssistSliderChanged(float value) => Change(_steeringAssistSlider!, ApplySteeringAssitance);

    public void OnSteeringSensitivitySliderChanged(float value)
    {
        PlaySound();
        ApplySteeringSensitivity(_steeringSensitivitySlider!.NormalizedValue);
        AssistsHaveChanged = true;
    }

    public void OnToggleAssistAIAwareness(bool isOn)
    {
        PlaySound();
        ApplyBrakesAIAwareness(_brakesAIAwareness!.IsOn);
        AssistsHaveChanged = true;
    }

    public void OnRacinglineTypeButtonClicked()
    {
        PlaySound();
        ApplyRacingLineType((RacingLineDrawMode)(((int)ShownLine + 1) % (int)RacingLineDrawMode.Count));
    }

    public void OnSlideChanged() => UpdateUI();

    protected override void OnWake()
    {
        base.OnWake();
        _initialized = false;
        if (_slideShow != null) _slideShow.OnSlideChanged += OnSlideChanged;
    }

    protected override void OnEnable()
    {
        _initialized = false;
        foreach ((KivoUIAssistanceMenuSlider? slider, Action<float> changed) in Handlers)
            if (slider != null) slider.Slider.ValueChanged.AddListener(changed);
        if (_brakesAIAwareness != null) _brakesAIAwareness.ValueChanged.AddListener(OnToggleAssistAIAwareness);
        if (_racingLineTypeButton != null) _racingLineTypeButton.Clicked.AddListener(OnRacinglineTypeButtonClicked);
        UpdateUI();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach ((KivoUIAssistanceMenuSlider? slider, Action<float> changed) in Handlers)
            if (slider != null) slider.Slider.ValueChanged.RemoveListener(changed);
        if (_brakesAIAwareness != null) _brakesAIAwareness.ValueChanged.RemoveListener(OnToggleAssistAIAwareness);
        if (_racingLineTypeButton != null) _racingLineTypeButton.Clicked.RemoveListener(OnRacinglineTypeButtonClicked);
        StoredPrefsHelper.Save();
    }

    protected override void OnDestroy()
    {
        _initialized = false;
        if (_slideShow != null) _slideShow.OnSlideChanged -= OnSlideChanged;
        base.OnDestroy();
    }

    protected override void UpdateUI()
    {
        if (Settings is { } settings)
        {
            settings.GetAssistsAndControls();
            // Who has all aids off from an earlier day finds them off in his own mixture.
            Mode mode = settings.AssistancesMode == Mode.Off ? Mode.Custom : settings.AssistancesMode;
            SetSlider(_unifiedAssistSlider, (int)mode / ModeSteps);
            ShowCustomSliders(mode == Mode.Custom);
            SetSlider(_brakeAssistSlider, settings.BrakingAssistance);
            SetSlider(_stabilityAssistSlider, settings.AntiSkiddingAssistance);
            SetSlider(_steeringAssistSlider, settings.SteeringAssistance);
            SetSlider(_accelerationAssistSlider, settings.AccelerationAssistance);
            if (_brakesAIAwareness != null) _brakesAIAwareness.SetWithoutNotify(settings.AssistAIAwareness);
            if (Sensitivities is { } range)
                SetSlider(_steeringSensitivitySlider, Maths.InverseLerp(range.DefaultMinSteeringSensitivity,
                    range.DefaultMaxSteeringSensitivity, settings.AccelerometerSensitivity));
            SetRacingLineTypeDisplay(ShownLine);
        }
        _initialized = true;
    }

    /// <summary>The usual help, as for every new player.</summary>
    protected override void OnDefaultValueConfirm(MessageBoardButton button)
    {
        if (button.Result == DialogButtonResult.Confirm && _unifiedAssistSlider != null) _unifiedAssistSlider.Slider.Value = (int)Mode.Novice;
    }

    private static void SetSlider(KivoUIAssistanceMenuSlider? slider, float normalizedValue)
    {
        if (slider != null) slider.Set(normalizedValue);
    }

    /// <summary>A slider of the player's own mixture, which begins with what he has.</summary>
    private void Change(KivoUIAssistanceMenuSlider slider, Action<float> apply)
    {
        PlaySound();
        if (Settings is { AssistancesMode: not Mode.Custom } settings)
        {
            (float braking, float stability, float steering) = (settings.BrakingAssistance, settings.AntiSkiddingAssistance, settings.SteeringAssistance);
            SaveAssistancesMode(Mode.Custom);
            SaveBrakingAssistance(braking);
            SaveStabilityAssistance(stability);
            SaveSteeringAssistance(steering);
        }
        apply(slider.NormalizedValue);
        AssistsHaveChanged = true;
    }

    private void ShowCustomSliders(bool isShown)
    {
        if (_customAssistsSlidersRoot != null) _customAssistsSlidersRoot.SetActive(isShown);
    }

    private void PlaySound()
    {
        if (_initialized) UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Slider);
    }
}
