using MessageBoard;
using Vehicle;
using static AssistancesProfile;

namespace Zorvik.UI;

/// <summary>An assist menu with a slider for each assist and three presets.</summary>
public class QuorUIAssistancesMenu : IUIAssistancesMenu
{
    /// <summary>Highest level of an assist in the presets.</summary>
    private const float Levels = 4f;

    [Authored]
    internal Slider _brakeSlider = null!;

    [Authored]
    internal Slider _steeringSlider = null!;

    [Authored]
    internal Slider _antiSkiddingSlider = null!;

    [Authored]
    internal Button? _brakesMinButton;

    // Each one is placed on the button of its preset.
    [Authored]
    internal SceneObject _noviceHighlight = null!;

    [Authored]
    internal SceneObject _expertHighlight = null!;

    [Authored]
    internal SceneObject _proHighlight = null!;

    public Slider BrakeSlider => _brakeSlider;
    public Slider SteeringSlider => _steeringSlider;
    public Slider AntiSkiddingSlider => _antiSkiddingSlider;
    public Button? BrakesMinButton => _brakesMinButton;

    // Bound to the buttons.

    public void OnNoviceProfileButtonClicked() => ApplyAssitancesMode(Mode.Novice);

    public void OnExpertProfileButtonClicked() => ApplyAssitancesMode(Mode.Expert);

    public void OnProProfileButtonClicked() => ApplyAssitancesMode(Mode.Pro);

    public override SceneObject? GetFirstSelectable()
    {
        if (!SceneObject.ActiveInHierarchy)
            return base.GetFirstSelectable();
        SceneObject chosen = Settings?.AssistancesMode switch
        {
            Mode.Pro => _proHighlight,
            Mode.Novice => _noviceHighlight,
            _ => _expertHighlight,
        };
        return chosen.GetComponentInParent<Selectable>(includeInactive: true)?.SceneObject ?? base.GetFirstSelectable();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _brakeSlider.ValueChanged.AddListener(OnBrakeSliderChanged);
        _steeringSlider.ValueChanged.AddListener(OnSteeringSliderChanged);
        _antiSkiddingSlider.ValueChanged.AddListener(OnAntiSkiddingSliderChanged);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _brakeSlider.ValueChanged.RemoveListener(OnBrakeSliderChanged);
        _steeringSlider.ValueChanged.RemoveListener(OnSteeringSliderChanged);
        _antiSkiddingSlider.ValueChanged.RemoveListener(OnAntiSkiddingSliderChanged);
    }

    /// <summary>Shows the stored values. Doesn't raise change events, because only the player's changes count.</summary>
    protected override void UpdateUI()
    {
        if (Settings is not { } settings)
            return;
        Set(_brakeSlider, settings.BrakingAssistance);
        Set(_steeringSlider, settings.SteeringAssistance);
        Set(_antiSkiddingSlider, settings.AntiSkiddingAssistance);

        static void Set(Slider slider, float share) => slider.SetWithoutNotify(Maths.Lerp(slider.MinValue, slider.MaxValue, share));
    }

    /// <summary>
    /// Applies and stores the values of a preset. If the custom mode was active, these values also overwrite the player's custom values.
    /// </summary>
    protected override void ApplyAssitancesMode(Mode mode)
    {
        if (GetAssistancesProfileFromCatalog(mode) is { } chosen)
        {
            float braking = chosen.BrakeAssistance / Levels;
            ApplyBraking(braking);
            ApplyAccelerationAssistanceToDynamics(braking);
            ApplySteering(chosen.SteeringAssistance / Levels);
            ApplyStability(chosen.AntiSkiddingAssistance / Levels);
            UpdateUI();
        }
        Highlight(mode);
        SaveAssistancesMode(mode);
    }

    protected override void ApplyCustomAssistancesMode()
    {
        Highlight(Mode.Custom);
        SaveAssistancesMode(Mode.Custom);
    }

    protected override void ApplyBrakingAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        float coefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        car.AutoBrakingCoefficient = coefficient;
        car.AutoVelocityCoefficient = coefficient;
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(coefficient);
    }

    /// <summary>Returns whether the stored values still match the stored mode. Always false for the custom mode.</summary>
    protected override bool CheckAssistanceModeConsistency() =>
        Settings is { AssistancesMode: not Mode.Custom } settings
        && GetAssistancesProfileFromCatalog(settings.AssistancesMode) is { } named
        && named.AntiSkiddingAssistance == settings.AntiSkiddingAssistance * Levels
        && named.BrakeAssistance == settings.BrakingAssistance * Levels
        && named.SteeringAssistance == settings.SteeringAssistance * Levels;

    protected override void OnDefaultValueConfirm(MessageBoardButton button)
    {
        if (
            button.Result != DialogButtonResult.Confirm
            || _noviceHighlight.GetComponentInParent<Button>(includeInactive: true) is not { } novice
        )
            return;
        SetCurrentSelectable(novice.SceneObject);
        novice.Clicked.Invoke();
    }

    private void ApplyBraking(float value)
    {
        ApplyBrakingAssistanceToDynamics(value);
        SaveBrakingAssistance(value);
        SaveAccelerationAssistance(value);
    }

    private void ApplySteering(float value)
    {
        ApplySteeringAssistanceToDynamics(value);
        SaveSteeringAssistance(value);
    }

    private void ApplyStability(float value)
    {
        ApplyStabilityAssistanceToDynamics(value);
        SaveStabilityAssistance(value);
    }

    private void OnBrakeSliderChanged(float value) => Change(ApplyBraking, _brakeSlider);

    private void OnSteeringSliderChanged(float value) => Change(ApplySteering, _steeringSlider);

    private void OnAntiSkiddingSliderChanged(float value) => Change(ApplyStability, _antiSkiddingSlider);

    /// <summary>Applies the value of a slider. Selects the custom mode first, because custom values are only stored in that mode.</summary>
    private void Change(Action<float> apply, Slider slider)
    {
        ApplyCustomAssistancesMode();
        apply(slider.NormalizedValue);
        AssistsHaveChanged = true;
    }

    private void Highlight(Mode mode)
    {
        _noviceHighlight.SetActive(mode == Mode.Novice);
        _expertHighlight.SetActive(mode == Mode.Expert);
        _proHighlight.SetActive(mode == Mode.Pro);
    }
}

/// <summary>A version of the menu that changes the player's settings without storing them itself.</summary>
public sealed class UIAssistancesMenu : QuorUIAssistancesMenu
{
    /// <summary>Applies the braking assist to the car. Unlike in the base class, the acceleration assist stays unchanged.</summary>
    protected override void ApplyBrakingAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        car.AutoBrakingCoefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(value);
    }

    /// <summary>Does nothing, because changes have already been applied.</summary>
    protected override void ApplyStoredValues() { }

    protected override void SaveAssistancesMode(Mode mode)
    {
        if (Settings is { } settings)
            settings.AssistancesMode = mode;
    }

    protected override void SaveBrakingAssistance(float value)
    {
        if (Settings is { } settings)
            settings.BrakingAssistance = value;
    }

    protected override void SaveSteeringAssistance(float value)
    {
        if (Settings is { } settings)
            settings.SteeringAssistance = value;
    }

    protected override void SaveStabilityAssistance(float value)
    {
        if (Settings is { } settings)
            settings.AntiSkiddingAssistance = value;
    }
}
