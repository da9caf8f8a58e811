/*
 * Scales a velocity down by distance: up to the starting distance it stays as it is, beyond that
 * the formula shrinks the excess and Attenuate scales by the shrunken distance over the real one.
 */
namespace DeduzazovudIrad;

/// <summary>Slows the dragging of distant ground, so that the horizon doesn't rush by.</summary>
[Storable]
public sealed class CameraFreeRoamIntentAttenuation
{
    public enum AttenuationFormula
    {
        Pow = 0,
        Linear = 1,
    }

    private const float MinStartDistance = 0.01f;

    /// <summary>In metres.</summary>
    [Authored]
    internal float _attenuationStartingDistance = 10f;

    [Authored]
    internal AttenuationFormula _attenuationFormula;

    /// <summary>The formula's exponent or factor for the distance beyond <see cref="_attenuationStartingDistance"/>.</summary>
    [Authored]
    internal float _formulaParameter = 0.4f;

    public float AttenuationStartingDistance
    {
        get => _attenuationStartingDistance;
        // Values below the minimum are raised, so 0 becomes 0.01.
        set => _attenuationStartingDistance = MathF.Max(value, MinStartDistance);
    }

    public AttenuationFormula Formula
    {
        get => _attenuationFormula;
        set => _attenuationFormula = value;
    }

    public float FormulaParameter
    {
        get => _formulaParameter;
        set => _formulaParameter = value;
    }

    public Vector3 Attenuate(Vector3 velocity, float distance)
    {
        float further = distance - _attenuationStartingDistance;
        if (further <= 0f)
            return velocity;
        further = _attenuationFormula == AttenuationFormula.Pow ? MathF.Pow(further, _formulaParameter) : further * _formulaParameter;
        // Start 10, distance 20, parameter 0.4: Linear turns the excess of 10 into 4, giving 14 /
        // 20 = 0.7, and Pow gives about 0.63. Pow enlarges an excess below 1, so the clamp
        // prevents a speed-up.
        return velocity * Maths.Clamp01((_attenuationStartingDistance + further) / distance);
    }
}
