/*
 * Carries each setting to the places that need it: the car in the current race, the saved settings
 * and the control on the page. The event handlers and ApplyAssitancesMode pass normalized values
 * to the Apply methods, which call the matching ToDynamics and Save methods. Two of the ToDynamics
 * overrides let the base class act first and then, if progressive settings exist, set a value
 * scaled by the coefficient for the player's car. The racing line takes its own path, because its
 * type and its visibility are separate settings.
 */
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs.AssistanceSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using static AssistancesProfile;

namespace Zorvik.Kivo.MainMenu.UI;

// Applies the settings to the current race, the player's profile and the page.
public sealed partial class KivoUIAssistanceMenu
{
    /// <summary>
    /// The type of the visible racing line, or None if the line is hidden. The pause menu can hide the line without changing the stored type.
    /// </summary>
    private static RacingLineDrawMode ShownRacingLineMode =>
        Settings is { ShowRacingLine: true } settings ? settings.RacingLineDrawMode : RacingLineDrawMode.None;

    /// <summary>Settings that scale the assists by the stats of the player's car.</summary>
    private static KivoAssistanceSettingsDescription? ProgressiveSettings =>
        GameManager.TryGetInstance?.CurrentGameMode is null
            ? null
            : DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoAssistanceSettings;

    public void ApplyBrakingAssistance(float value)
    {
        ApplyBrakingAssistanceToDynamics(value);
        SaveBrakingAssistance(value);
        // Moving the slider this way raises no change event, so the slider's own handler can call
        // this method without being called again.
        SetSlider(_brakeAssistSlider, value);
    }

    /// <summary>
    /// Callers also pass the braking value here, since the brake slider drives both assists. The
    /// acceleration slider isn't moved; UpdateUI sets it from the settings.
    /// </summary>
    public void ApplyAccelerationAssistance(float value)
    {
        ApplyAccelerationAssistanceToDynamics(value);
        SaveAccelerationAssistance(value);
    }

    public void ApplyStabilityAssistance(float value)
    {
        ApplyStabilityAssistanceToDynamics(value);
        SaveStabilityAssistance(value);
        SetSlider(_stabilityAssistSlider, value);
    }

    public void ApplySteeringAssitance(float value)
    {
        ApplySteeringAssistanceToDynamics(value);
        SaveSteeringAssistance(value);
        SetSlider(_steeringAssistSlider, value);
    }

    /// <summary>
    /// Passed as 1 or -1 rather than 1 or 0, so a test for nonzero would take off for on.
    /// </summary>
    public void ApplyBrakesAIAwareness(bool on) => SaveAssistanceAIAwareness(on ? 1 : -1);

    /// <param name="value">From 0 to 1, between the minimum and maximum of the game settings.</param>
    public void ApplySteeringSensitivity(float value)
    {
        // Without the limits the value can't be converted, so neither the device nor the settings
        // change.
        if (Sensitivities is not { } range)
            return;
        // With limits of 2 and 6, a value of 0.25 gives 3. UpdateUI converts back with the same
        // two limits, so both places must change together.
        float sensitivity = Maths.Lerp(range.DefaultMinSteeringSensitivity, range.DefaultMaxSteeringSensitivity, value);
        // The sensitivity is saved along with the change to the touch input. The settings object
        // below gets it in either case.
        if (TouchDeviceInputManager.TryGetInstance is { } touch)
        {
            touch.AccelerometerSettings.Sensitivity = sensitivity;
            SaveSteeringSensitivity(sensitivity);
        }
        if (Settings is { } settings)
            settings.AccelerometerSensitivity = sensitivity;
    }

    /// <summary>Selects the type of the racing line, and shows the line unless the type is None.</summary>
    public void ApplyRacingLineType(RacingLineDrawMode value)
    {
        if (RaceFxManager.GetRacingLineDrawOptions() is { } line)
            line.Mode = value;
        SaveRacingLineType(value);
        // Choosing a type also ends the hiding of the line: any type but None sets the flag, even
        // if the line was hidden before.
        if (Settings is { } settings)
            settings.ShowRacingLine = value != RacingLineDrawMode.None;
        SetRacingLineTypeDisplay(value);
        (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.EnableAllRacingLines(value != RacingLineDrawMode.None);
    }

    public void SetRacingLineTypeDisplay(RacingLineDrawMode mode)
    {
        // Name and icon are changed together or not at all. If one is missing, the colour legend
        // isn't updated either.
        if (_racingLineTypeName == null || _racingLineIcon == null)
            return;
        // A new type needs an entry here. The button steps through the values below Count, so it
        // would reach the new type and throw.
        OptionDisplayInfos display = mode switch
        {
            RacingLineDrawMode.Colored3d => _racingLine3DColored,
            RacingLineDrawMode.Colored2d => _racingLine2DColored,
            RacingLineDrawMode.SingleColor2d => _racingLine2D,
            RacingLineDrawMode.None => _racingLineNone,
            _ => throw new NotImplementedException($"There is no racing line {mode}."),
        };
        _racingLineTypeName.SetUniqueId(display.Label.Identifier);
        _racingLineIcon.Sprite = display.Icon;
        // The legend is hidden for the single-colour line and for None, which have no colours to
        // explain.
        if (_racingLineColors != null)
            _racingLineColors.SetActive(mode is RacingLineDrawMode.Colored3d or RacingLineDrawMode.Colored2d);
    }

    protected override void ApplyAccelerationAssistanceToDynamics(float value)
    {
        // The base class runs first, so that the coefficient assigned below is the one that
        // remains.
        base.ApplyAccelerationAssistanceToDynamics(value);
        if (PlayerDynamics is { } car && ProgressiveSettings is { } progressive)
        {
            // A progressive coefficient of 0.5 and an evaluated coefficient of 0.8 give 0.4.
            car.AutoBrakingCoefficient =
                progressive.GetProgressiveBrakingAssistanceCoefficient() * AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        }
    }

    protected override void ApplyStabilityAssistanceToDynamics(float value)
    {
        base.ApplyStabilityAssistanceToDynamics(value);
        // The scaled value goes to the car alone. With a coefficient of 0.5 and a value of 0.8,
        // stability is chosen for 0.4, while ApplyStabilityAssistance still saves 0.8. Without
        // progressive settings, the result of the base class stands.
        if (ProgressiveSettings is { } progressive)
            ChooseStability(progressive.GetProgressiveStabilityAssistanceCoefficient() * value);
    }

    /// <summary>Applies the values of the sliders. Assists without a slider on the page don't change.</summary>
    protected override void ApplyAssitancesMode(Mode mode)
    {
        if (_brakeAssistSlider != null)
        {
            // The brake slider supplies both values, so the acceleration slider isn't read here.
            ApplyBrakingAssistance(_brakeAssistSlider.NormalizedValue);
            ApplyAccelerationAssistance(_brakeAssistSlider.NormalizedValue);
        }
        if (_stabilityAssistSlider != null)
            ApplyStabilityAssistance(_stabilityAssistSlider.NormalizedValue);
        if (_steeringAssistSlider != null)
            ApplySteeringAssitance(_steeringAssistSlider.NormalizedValue);
        if (_brakesAIAwareness != null)
            ApplyBrakesAIAwareness(_brakesAIAwareness.IsOn);
        // Runs last, so the base class finds the values of the controls already applied and saved.
        base.ApplyAssitancesMode(mode);
    }
}
