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
public static partial class Easing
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
}
