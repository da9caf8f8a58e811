namespace Zorvik.Network;

/// <summary>Rounds prices and rewards to steps. A step of 0 leaves a number unchanged.</summary>
public static class PriceSteps
{
    /// <summary>Rounds a value to a multiple of the step. Halves are rounded to the even step.</summary>
    public static float Round(float value, float step) => step == 0f ? value : MathF.Round(value / step) * step;

    public static float Ceil(float value, float step) => step == 0f ? value : MathF.Ceiling(value / step) * step;

    /// <summary>Rounds a price to the whole number that the player pays.</summary>
    public static float RoundPrice(float price) => MathF.Round(price, MidpointRounding.ToEven);

    /// <summary>Returns whether the value is a valid price, which is never negative.</summary>
    public static bool IsPrice(float value) => float.IsFinite(value) && value >= 0f;
}

/// <summary>A cubic Bézier curve with four control values, from an input range to an output range.</summary>
public readonly record struct PriceCurve(
    float Exponent,
    float P1,
    float P2,
    float P3,
    float P4,
    float InputMin,
    float InputMax,
    float OutputMin,
    float OutputMax,
    float Modulo
)
{
    /// <summary>
    /// Returns the output for an input. The output range extends upwards from <see cref="OutputMin"/>, even if <see cref="OutputMax"/> is smaller.
    /// </summary>
    public float Compute(float t)
    {
        float within =
            t < InputMin ? InputMin
            : t > InputMax ? InputMax
            : t;
        float u = MathF.Pow((within - InputMin) / MathF.Abs(InputMax - InputMin), Exponent);
        float v = 1f - u;
        float height = v * v * v * P1 + 3f * u * v * v * P2 + 3f * u * u * v * P3 + u * u * u * P4;
        return OutputMin + height * MathF.Abs(OutputMax - OutputMin);
    }

    public float Round(float value) => PriceSteps.Round(value, Modulo);
}

/// <summary>
/// A power curve for the price of several units. <paramref name="Units"/> units cost <paramref name="Cost"/>. <see cref="Compute"/> receives the
/// price of one unit.
/// </summary>
public readonly record struct PivotCurve(float Cost, float Units, float Modulo)
{
    public float Compute(float t, float unitCost) => MathF.Pow(t, 1f - MathF.Log(unitCost / (Cost / Units)) / MathF.Log(Units)) * unitCost;

    public float Ceil(float value) => PriceSteps.Ceil(value, Modulo);
}
