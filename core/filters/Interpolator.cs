/*
 * Turns one float into another: GetInterpolatedValue is the entry point, and _type chooses the
 * way. In Constants mode the four number fields define an input range and its outcomes; in Curve
 * mode only _curve counts. Nothing is cached between calls, so a changed setting takes effect at
 * the next one.
 */
namespace Zorvik.Common;

/// <summary>Converts a value, for example a speed to an amount of smoke: linearly between a minimum and a maximum, or with a curve.</summary>
public class Interpolator : DataAsset
{
    public enum InterpolatorType
    {
        Constants = 0,
        Curve = 1,
    }

    [Authored]
    internal InterpolatorType _type;

    [Authored]
    internal float _minIncomingValue;

    [Authored]
    internal float _maxIncomingValue = 1f;

    [Authored]
    internal float _outcomeForMinIncome;

    [Authored]
    internal float _outcomeForMaxIncome = 1f;

    [Authored]
    internal AnimationCurve _curve = CreateDefaultCurve();

    /// <summary>How values are converted. Changing the type from `Curve` resets the curve.</summary>
    public InterpolatorType Type
    {
        get => _type;
        set
        {
            if (_type == value)
                return;
            // This check needs the old type, so it must come before the assignment below. A curve
            // obtained earlier from Curve no longer affects the result after the reset.
            if (_type == InterpolatorType.Curve)
                _curve = CreateDefaultCurve();
            _type = value;
        }
    }

    public float MinIncomingValue
    {
        get => _minIncomingValue;
        set => _minIncomingValue = value;
    }

    public float MaxIncomingValue
    {
        get => _maxIncomingValue;
        set => _maxIncomingValue = value;
    }

    public float OutcomeForMinIncome
    {
        get => _outcomeForMinIncome;
        set => _outcomeForMinIncome = value;
    }

    public float OutcomeForMaxIncome
    {
        get => _outcomeForMaxIncome;
        set => _outcomeForMaxIncome = value;
    }

    public AnimationCurve Curve => _curve;

    public float GetInterpolatedValue(float incomeValue)
    {
        // NaN would otherwise pass through the arithmetic into the result.
        if (float.IsNaN(incomeValue))
        {
            Log.Error($"Incoming value is Nan {_type}", this);
            return 0f;
        }
        switch (_type)
        {
            case InterpolatorType.Curve:
                return _curve.Evaluate(incomeValue);
            // The input's position in its range is applied to the outcomes: with inputs from 0 to
            // 50 and outcomes from 2 to 4, an input of 25 gives 0.5 and so 3.
            case InterpolatorType.Constants:
                return Maths.Lerp(
                    _outcomeForMinIncome,
                    _outcomeForMaxIncome,
                    Maths.InverseLerp(_minIncomingValue, _maxIncomingValue, incomeValue)
                );
            default:
                Log.Error($"Interpolator behavior undefined for type {_type}", this);
                return 0f;
        }
    }

    /// <summary>
    /// Input 1 gives 10 here, while the default constants give 1.
    /// </summary>
    private static AnimationCurve CreateDefaultCurve() => new(new Keyframe(0f, 0f), new Keyframe(1f, 10f));
}
