namespace Engine;

/// <summary>Float functions with the exact edge cases on which game code relies.</summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180f;
    public const float ToDegrees = 57.29578f;

    public static float Clamp(float value, float low, float high) =>
        value < low ? low
        : value > high ? high
        : value;

    public static int Clamp(int value, int low, int high) =>
        value < low ? low
        : value > high ? high
        : value;

    /// <summary>Limits a value to the range from 0 to 1. Returns NaN for NaN.</summary>
    public static float Clamp01(float value) =>
        value < 0f ? 0f
        : value > 1f ? 1f
        : value;

    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    public static float LerpUnclamped(float a, float b, float t) => a + (b - a) * t;

    public static float InverseLerp(float a, float b, float value) => a == b ? 0f : Clamp01((value - a) / (b - a));

    /// <summary>Returns -1 for negative values, otherwise 1. Avoids a branch, which would be hard to predict.</summary>
    public static float Sign(float value) => 1 - 2 * (value < 0f ? 1 : 0);

    public static float Repeat(float value, float length) => Clamp(value - MathF.Floor(value / length) * length, 0f, length);

    public static float PingPong(float value, float length)
    {
        value = Repeat(value, length * 2f);
        return length - MathF.Abs(value - length);
    }

    /// <summary>Rounds to the nearest integer; 1.5 and 2.5 both become 2. Values out of range return the limits of an int.</summary>
    public static int RoundToInt(float value) => Saturate(Math.Round((double)value, MidpointRounding.ToEven));

    public static int FloorToInt(float value) => Saturate(Math.Floor((double)value));

    public static int CeilToInt(float value) => Saturate(Math.Ceiling((double)value));

    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8f * float.Epsilon);

    public static float MoveTowards(float current, float target, float step) =>
        MathF.Abs(target - current) <= step ? target : current + Sign(target - current) * step;

    /// <summary>Returns the shortest signed difference between two angles, in degrees.</summary>
    public static float DeltaAngle(float current, float target)
    {
        float delta = Repeat(target - current, 360f);
        return delta > 180f ? delta - 360f : delta;
    }

    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);

    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        return from + (to - from) * t * t * (3f - 2f * t);
    }

    /// <summary>Moves towards a target like a critically damped spring, without overshooting.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        smoothTime = MathF.Max(0.0001f, smoothTime);
        if (deltaTime <= 0f)
            return current;
        float omega = 2f / smoothTime;
        float x = omega * deltaTime;
        float decay = 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
        float most = maxSpeed * smoothTime;
        float change = Clamp(current - target, -most, most);
        float aim = current - change;
        float temp = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * temp) * decay;
        float result = aim + (change + temp) * decay;
        if ((target - current > 0f) == (result > target))
        {
            result = target;
            velocity = 0f;
        }
        return result;
    }

    /// <inheritdoc cref="SmoothDamp(float, float, ref float, float, float, float)"/>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float deltaTime)
    {
        float x = velocity.X;
        float y = velocity.Y;
        float z = velocity.Z;
        var result = new Vector3(
            SmoothDamp(current.X, target.X, ref x, smoothTime, float.PositiveInfinity, deltaTime),
            SmoothDamp(current.Y, target.Y, ref y, smoothTime, float.PositiveInfinity, deltaTime),
            SmoothDamp(current.Z, target.Z, ref z, smoothTime, float.PositiveInfinity, deltaTime)
        );
        velocity = new Vector3(x, y, z);
        return result;
    }

    private static int Saturate(double value) =>
        double.IsNaN(value) ? 0
        : value >= int.MaxValue ? int.MaxValue
        : value <= int.MinValue ? int.MinValue
        : (int)value;
}
