namespace Zorvik.Common;

public enum EasingType
{
    Step = 0,
    Linear = 1,
    Sine = 2,
    Quadratic = 3,
    Cubic = 4,
    Quartic = 5,
    Quintic = 6,
    Bounce = 7,
    Elastic = 8,
}

/// <summary>Easing curves for values from 0 to 1. `EaseIn` changes the start of a movement, `EaseOut` the end.</summary>
public static class Easing
{
    public static float EaseIn(float linearStep, EasingType type)
    {
        float s = Maths.Clamp01(linearStep);
        return type switch
        {
            EasingType.Step => StepAt(s),
            EasingType.Linear => s,
            EasingType.Sine => Sine.EaseIn(s),
            >= EasingType.Quadratic and <= EasingType.Quintic => Power.EaseIn(s, PowerOf(type)),
            EasingType.Bounce => Bounce.EaseIn(s),
            EasingType.Elastic => Elastic.EaseIn(s),
            _ => throw Unknown(type),
        };
    }

    public static float EaseOut(float linearStep, EasingType type)
    {
        float s = Maths.Clamp01(linearStep);
        return type switch
        {
            EasingType.Step => StepAt(s),
            EasingType.Linear => s,
            EasingType.Sine => Sine.EaseOut(s),
            >= EasingType.Quadratic and <= EasingType.Quintic => Power.EaseOut(s, PowerOf(type)),
            EasingType.Bounce => Bounce.EaseOut(s),
            EasingType.Elastic => Elastic.EaseOut(s),
            _ => throw Unknown(type),
        };
    }

    public static float EaseInOut(float linearStep, EasingType type)
    {
        float s = Maths.Clamp01(linearStep);
        return type switch
        {
            EasingType.Step => StepAt(s),
            EasingType.Linear => s,
            EasingType.Sine => Sine.EaseInOut(s),
            >= EasingType.Quadratic and <= EasingType.Quintic => Power.EaseInOut(s, PowerOf(type)),
            EasingType.Bounce => Bounce.EaseInOut(s),
            EasingType.Elastic => Elastic.EaseInOut(s),
            _ => throw Unknown(type),
        };
    }

    private static float StepAt(float s) => s < 0.5f ? 0f : 1f;

    private static int PowerOf(EasingType type) => type - EasingType.Quadratic + 2;

    private static NotImplementedException Unknown(EasingType type) => new($"There is no easing of type {type}.");

    // The curves. Their input should be from 0 to 1; it isn't clamped.

    public static class Sine
    {
        public static float EaseIn(float s) => 1f + (float)Math.Sin(s * Constants.Pi_2 - Constants.Pi_2);

        public static float EaseOut(float s) => (float)Math.Sin(s * Constants.Pi_2);

        public static float EaseInOut(float s) => ((float)Math.Sin(Constants.Pi * s - Constants.Pi_2) + 1f) / 2f;
    }

    public static class Power
    {
        public static float EaseIn(float s, int power) => Raise(s, power);

        public static float EaseOut(float s, int power)
        {
            float sign = Sign(power);
            return sign * (Raise(s - 1f, power) + sign);
        }

        public static float EaseInOut(float s, int power)
        {
            if (s < 0.5f)
                return Raise(s * 2f, power) / 2f;
            float sign = Sign(power);
            return sign * (Raise(s * 2f - 2f, power) + sign) / 2f + 0.5f;
        }

        private static float Raise(float s, int power) => (float)Math.Pow(s, power);

        private static float Sign(int power) => power % 2 == 0 ? -1f : 1f;
    }

    /// <summary>Falls and bounces three times, lower each time.</summary>
    public static class Bounce
    {
        private const float Gravity = 7.5625f;

        public static float EaseIn(float s) => 1f - EaseOut(1f - s);

        public static float EaseOut(float s) =>
            s switch
            {
                < 1f / 2.75f => Gravity * s * s,
                < 2f / 2.75f => Gravity * (s - 1.5f / 2.75f).Square() + 0.75f,
                < 2.5f / 2.75f => Gravity * (s - 2.25f / 2.75f).Square() + 0.9375f,
                _ => Gravity * (s - 2.625f / 2.75f).Square() + 0.984375f,
            };

        public static float EaseInOut(float s) => s < 0.5f ? EaseIn(s * 2f) / 2f : EaseOut(s * 2f - 1f) / 2f + 0.5f;
    }

    /// <summary>Overshoots like a spring.</summary>
    public static class Elastic
    {
        private const float Period = 0.3f;
        private const float Shift = Period / 4f;

        public static float EaseIn(float s) => s is 0f or 1f ? s : -(MathF.Pow(2f, 10f * (s - 1f)) * Swing(s - 1f));

        public static float EaseOut(float s) => s is 0f or 1f ? s : MathF.Pow(2f, -10f * s) * Swing(s) + 1f;

        public static float EaseInOut(float s) => s < 0.5f ? EaseIn(s * 2f) / 2f : EaseOut(s * 2f - 1f) / 2f + 0.5f;

        private static float Swing(float s) => MathF.Sin((s - Shift) * Constants._2Pi / Period);
    }
}
