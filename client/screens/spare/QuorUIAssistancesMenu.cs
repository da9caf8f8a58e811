using MessageBoard;
using Vehicle;
using static AssistancesProfile;

namespace Zorvik.UI;

/// <summary>The framework's own aids menu: a slider for each aid, and three mixtures that a press brings.</summary>
public class QuorUIAssistancesMenu : IUIAssistancesMenu
{
    /// <summary>Levels of the mixtures go from 0 to 4.</summary>
    private const float Levels = 4f;

    [Authored] internal Slider _brakeSlider = null!, _steeringSlider = null!, _antiSkiddingSlider = null!;
    [Authored(Optional = true)] internal Button? _brakesMinButton;

    /// <summary>Each lies on the button of its mixture.</summary>
    [Authored] internal SceneObject _noviceHighlight = null!, _expertHighlight = null!, _proHighlight = null!;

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
        if (!SceneObject.ActiveInHierarchy) return base.GetFirstSelectable();
        SceneObject chosen = Settings?.AssistancesMode switch { Mode.Pro => _proHighlight, Mode.Novice => _noviceHighlight, _ => _expertHighlight };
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

    /// <summary>Only the player moves sliders: nobody is told of this.</summary>
    protected override void UpdateUI()
    {
        if (Settings is not { } settings) return;
        Set(_brakeSlider, settings.BrakingAssistance);
        Set(_steeringSlider, settings.SteeringAssistance);
        Set(_antiSkiddingSlider, settings.AntiSkiddingAssistance);

        static void Set(Slider slider, float share) => slider.SetWithoutNotify(Maths.Lerp(slider.MinValue, slider.MaxValue, share));
    }

    /// <summary>The player's own mixture, if he had one, becomes this one: its mode is stored last.</summary>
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
        if (PlayerDynamics is not { } car) return;
        float coefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        (car.AutoBrakingCoefficient, car.AutoVelocityCoefficient) = (coefficient, coefficient);
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(coefficient);
    }

    /// <summary>What is stored may not be what its mode says.</summary>
    protected override bool CheckAssistanceModeConsistency() => Settings is { AssistancesMode: not Mode.Custom } settings
        && GetAssistancesProfileFromCatalog(settings.AssistancesMode) is { } named && named.AntiSkiddingAssistance == settings.AntiSkiddingAssistance * Levels
        && named.BrakeAssistance == settings.BrakingAssistance * Levels && named.SteeringAssistance == settings.SteeringAssistance * Levels;

    protected override void OnDefaultValueConfirm(MessageBoardButton button)
    {
        if (button.Result != DialogButtonResult.Confirm || _noviceHighlight.GetComponentInParent<Button>(includeInactive: true) is not { } novice) return;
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

    /// <summary>The mode first: the player's own mixture is remembered only as long as it counts.</summary>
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

/// <summary>The same aids for as long as the game runs: nothing of them is stored.</summary>
public sealed class UIAssistancesMenu : QuorUIAssistancesMenu
{
    /// <summary>Each aid by its own curve.</summary>
    protected override void ApplyBrakingAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car) return;
        car.AutoBrakingCoefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(value);
    }

    /// <summary>What was moved counts already.</summary>
    protected override void ApplyStoredValues()
    {
    }

    protected override void SaveAssistancesMode(Mode mode)
    {
        if (Settings is { } settings) settings.AssistancesMode = mode;
    }

    protected override void SaveBrakingAssistance(float value)
    {
        if (Settings is { } settings) settings.BrakingAssistance = value;
    }

    protected override void SaveSteeringAssistance(float value)
    {
        if (Settings is { } settings) settings.SteeringAssistance = value;
    }

    protected override void SaveStabilityAssistance(float value)
    {
        if (Settings is { } settings) settings.AntiSkiddingAssistance = value;
    }
}
