using System.Globalization;
using Zorvik.Localization;

// Display of a car's statistics in menus: positions on gauges, and texts.
public sealed partial class VehicleStatisticsSettings
{
    // Ranges of the gauges. Speed is in km/h, acceleration in seconds to 100 km/h, and braking in metres from 100 km/h.
    [Authored]
    internal float _gaugeSpeedMin;

    [Authored]
    internal float _gaugeSpeedMax = 450f;

    [Authored]
    internal float _gaugeAccelerationMin = 2f;

    [Authored]
    internal float _gaugeAccelerationMax = 10f;

    [Authored]
    internal float _gaugeBrakeMin = 15f;

    [Authored]
    internal float _gaugeBrakeMax = 50f;

    [Authored]
    internal float _gaugeAgilityMin;

    [Authored]
    internal float _gaugeAgilityMax = 2f;

    [Authored]
    internal float _gaugeFiabilityMin;

    [Authored]
    internal float _gaugeFiabilityMax = 5000f;

    [Authored]
    internal float _sliderOversteeringMin;

    [Authored]
    internal float _sliderOversteeringMiddle = 0.5f;

    [Authored]
    internal float _sliderOversteeringMax = 3f;

    // Number of decimals of each value.
    [Authored]
    internal int _nbDigitSpeed;

    [Authored]
    internal int _nbDigitAcceleration = 2;

    [Authored]
    internal int _nbDigitBrake = 1;

    [Authored]
    internal int _nbDigitAgility = 2;

    [Authored]
    internal int _nbDigitIP = 1;

    [Authored]
    internal int _nbDigitFiability;

    /// <summary>
    /// Returns the position of each value on its gauge, from 0 to 1. If lower values are better, the gauge's minimum can be greater than its maximum.
    /// </summary>
    public void GetGaugeValues(
        float speed,
        float acceleration,
        float brake,
        float agility,
        float fiability,
        out float speedGauge,
        out float accelerationGauge,
        out float brakeGauge,
        out float agilityGauge,
        out float fiabilityGauge
    )
    {
        speedGauge = GetGaugeRatio(speed, _gaugeSpeedMin, _gaugeSpeedMax);
        accelerationGauge = GetGaugeRatio(acceleration, _gaugeAccelerationMin, _gaugeAccelerationMax);
        brakeGauge = GetGaugeRatio(brake, _gaugeBrakeMin, _gaugeBrakeMax);
        agilityGauge = GetGaugeRatio(agility, _gaugeAgilityMin, _gaugeAgilityMax);
        fiabilityGauge = GetGaugeRatio(fiability, _gaugeFiabilityMin, _gaugeFiabilityMax);
    }

    /// <summary>Returns the position on the slider, from -1 to 1.</summary>
    public float GetOversteeringSliderPosition(float value) =>
        value < _sliderOversteeringMiddle
            ? GetGaugeRatio(value, _sliderOversteeringMin, _sliderOversteeringMiddle) - 1f
            : GetGaugeRatio(value, _sliderOversteeringMiddle, _sliderOversteeringMax);

    // These return how far the gauge moves for the smallest change that the text can show. `valueDeviation` is this change.
    public float GetSpeedGaugeDeviation(out float valueDeviation) =>
        GetGaugeDeviation(_gaugeSpeedMin, _gaugeSpeedMax, _nbDigitSpeed, out valueDeviation);

    public float GetAccelerationGaugeDeviation(out float valueDeviation) =>
        GetGaugeDeviation(_gaugeAccelerationMin, _gaugeAccelerationMax, _nbDigitAcceleration, out valueDeviation);

    public float GetBrakeGaugeDeviation(out float valueDeviation) =>
        GetGaugeDeviation(_gaugeBrakeMin, _gaugeBrakeMax, _nbDigitBrake, out valueDeviation);

    public float GetAgilityGaugeDeviation(out float valueDeviation) =>
        GetGaugeDeviation(_gaugeAgilityMin, _gaugeAgilityMax, _nbDigitAgility, out valueDeviation);

    public float GetFiabilityGaugeDeviation(out float valueDeviation) =>
        GetGaugeDeviation(_gaugeFiabilityMin, _gaugeFiabilityMax, _nbDigitFiability, out valueDeviation);

    public static float GetGaugeDeviation(float min, float max, int nbDigits, out float valueDeviation)
    {
        valueDeviation = 1f / MathF.Pow(10f, nbDigits);
        return valueDeviation / MathF.Abs(max - min);
    }

    /// <param name="value">Speed in km/h. The text gives it in mph if the player has selected miles.</param>
    public string GetStringSpeedValue(float value, float fontSize) =>
        (IsInMiles ? $"{LocalizationTools.ToMph(value)}" : Write(value, _nbDigitSpeed)) + GetUnitWithSize($" {GetUnitSpeed()}", fontSize);

    public string GetStringAccelerationValue(float value, float fontSize) =>
        Write(value, _nbDigitAcceleration) + GetUnitWithSize($" {GetUnitAcceleration()}", fontSize);

    public string GetStringBrakeValue(float value, float fontSize) =>
        IsInMiles
            ? LocalizationTools.ToFeet(value) + GetUnitWithSize(" ft", fontSize)
            : Write(value, _nbDigitBrake) + GetUnitWithSize($" {GetUnitBrake()}", fontSize);

    // These values have no unit, so the font size isn't used.
    public string GetStringAgilityValue(float value, float fontSize) => Write(value, _nbDigitAgility);

    public string GetStringIPValue(float value, float fontSize) => Write(value, _nbDigitIP);

    public string GetStringFiabilityValue(float value, float fontSize) => Write(value, _nbDigitFiability);

    public void GetStringValues(
        float speed,
        float acceleration,
        float brake,
        float agility,
        float fiability,
        out string speedText,
        out string accelerationText,
        out string brakeText,
        out string agilityText,
        out string fiabilityText,
        float fontSize
    )
    {
        speedText = GetStringSpeedValue(speed, fontSize);
        accelerationText = GetStringAccelerationValue(acceleration, fontSize);
        brakeText = GetStringBrakeValue(brake, fontSize);
        agilityText = GetStringAgilityValue(agility, fontSize);
        fiabilityText = GetStringFiabilityValue(fiability, fontSize);
    }

    // Units in the current language.
    public static string GetUnitSpeed() =>
        IsInMiles ? LocalizationTools.GetSpeedUnit(SpeedUnit.MPH) : LocalizationTools.GetText("MENUSTATISTICS_SPEED_IU");

    public static string GetUnitAcceleration() => LocalizationTools.GetText("MENUSTATISTICS_ACCELERATION");

    public static string GetUnitBrake() => LocalizationTools.GetText("MENUSTATISTICS_BRAKE");

    /// <summary>Returns the unit with a tag for its font size. The size applies up to the end of the label.</summary>
    public static string GetUnitWithSize(string text, float fontSize) =>
        string.Create(CultureInfo.InvariantCulture, $"<size={fontSize}>{text}");

    private static bool IsInMiles => GameTerms.PlayerSpeedUnit == SpeedUnit.MPH;

    private static float GetGaugeRatio(float value, float min, float max) => min == max ? 0f : Maths.Clamp01((value - min) / (max - min));

    /// <summary>Formats a value with a decimal point in all languages, as the garage does.</summary>
    private static string Write(float value, int decimals) =>
        Math.Round((double)value, decimals, MidpointRounding.ToEven).ToString(CultureInfo.InvariantCulture);
}
