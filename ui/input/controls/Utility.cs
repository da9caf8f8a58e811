namespace Zorvik.Inputs;

/// <summary>Calculations for the values of controls.</summary>
public static class Utility
{
    public const float Epsilon = 1e-7f;

    /// <summary>Maximum change of a smoothed value per second. It is multiplied by the sensitivity.</summary>
    private const float SmoothingRate = 100f;

    public static float Abs(float value) => MathF.Abs(value);

    public static bool IsZero(float value) => value is >= -Epsilon and <= Epsilon;

    public static bool IsNotZero(float value) => !IsZero(value);

    public static bool Approximately(float value1, float value2) => IsZero(value1 - value2);

    public static bool AbsoluteIsOverThreshold(float value, float threshold) => value < -threshold || value > threshold;

    public static float Min(float v0, float v1, float v2, float v3) => MathF.Min(MathF.Min(v0, v1), MathF.Min(v2, v3));

    public static float Max(float v0, float v1, float v2, float v3) => MathF.Max(MathF.Max(v0, v1), MathF.Max(v2, v3));

    /// <summary>Returns the stronger of two opposed inputs. The negative side gives a negative value, and equal inputs give 0.</summary>
    public static float ValueFromSides(float negativeSide, float positiveSide)
    {
        float negative = MathF.Abs(negativeSide);
        float positive = MathF.Abs(positiveSide);
        if (Approximately(negative, positive))
            return 0f;
        return negative > positive ? -negative : positive;
    }

    public static float ValueFromSides(float negativeSide, float positiveSide, bool invertSides) =>
        invertSides ? ValueFromSides(positiveSide, negativeSide) : ValueFromSides(negativeSide, positiveSide);

    /// <summary>Maps values between the two limits to the range from 0 to 1. Keeps the sign.</summary>
    public static float ApplyDeadZone(float value, float lowerDeadZone, float upperDeadZone)
    {
        float way = MathF.Abs(value);
        float result =
            way <= lowerDeadZone ? 0f
            : way >= upperDeadZone ? 1f
            : (way - lowerDeadZone) / (upperDeadZone - lowerDeadZone);
        return value < 0f ? -result : result;
    }

    /// <summary>Applies a dead zone to the distance of a stick from its centre. The direction stays the same.</summary>
    public static Vector2 ApplyCircularDeadZone(Vector2 v, float lowerDeadZone, float upperDeadZone) =>
        v.Normalized * Maths.InverseLerp(lowerDeadZone, upperDeadZone, v.Length);

    public static Vector2 ApplyCircularDeadZone(float x, float y, float lowerDeadZone, float upperDeadZone) =>
        ApplyCircularDeadZone(new Vector2(x, y), lowerDeadZone, upperDeadZone);

    /// <summary>Limits how fast a value changes. When the sign changes, the value restarts from 0.</summary>
    public static float ApplySmoothing(float thisValue, float lastValue, float deltaTime, float sensitivity)
    {
        if (Approximately(sensitivity, 1f))
            return thisValue;
        float start = Maths.Sign(lastValue) == Maths.Sign(thisValue) ? lastValue : 0f;
        return Maths.MoveTowards(start, thisValue, deltaTime * sensitivity * SmoothingRate);
    }

    public static float ApplySnapping(float value, float threshold) =>
        value < -threshold ? -1f
        : value > threshold ? 1f
        : 0f;

    /// <summary>Returns the direction of a vector in degrees: up is 0, right is 90.</summary>
    public static float VectorToAngle(Vector2 vector) =>
        IsZero(vector.X) && IsZero(vector.Y) ? 0f : NormalizeAngle(MathF.Atan2(vector.X, vector.Y) * (180f / MathF.PI));

    public static float NormalizeAngle(float angle)
    {
        while (angle < 0f)
            angle += 360f;
        while (angle > 360f)
            angle -= 360f;
        return angle;
    }

    /// <summary>Returns whether a control is digital on every device. Others may be analogue.</summary>
    public static bool TargetIsButton(InputControlType target) =>
        target switch
        {
            >= InputControlType.Action1 and <= InputControlType.Action4 => true,
            InputControlType.LeftBumper or InputControlType.RightBumper => true,
            >= InputControlType.Command and <= InputControlType.Power => true,
            >= InputControlType.Button0 and <= InputControlType.Button19 => true,
            _ => false,
        };

    /// <summary>Returns whether every gamepad has this control.</summary>
    public static bool TargetIsStandard(InputControlType target) =>
        target is >= InputControlType.LeftStickUp and <= InputControlType.RightBumper;
}
