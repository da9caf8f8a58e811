namespace Engine;

/// <summary>Easing of a value's change: slow at the start (In), at the end (Out), or both.</summary>
public enum Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InExpo,
    OutExpo,
    InOutExpo,

    /// <summary>Overshoots at the start (In) or the end (Out).</summary>
    InBack,
    OutBack,
    InOutBack,

    /// <summary>Oscillates like a spring.</summary>
    InElastic,
    OutElastic,
    InOutElastic,

    /// <summary>Bounces like a falling ball.</summary>
    InBounce,
    OutBounce,
    InOutBounce,
}

/// <summary>The functions of the easing types.</summary>
public static class Eases
{
    private const float Overshoot = 1.70158f;
    private const float ElasticPeriod = 0.3f;
    private const float BounceWidth = 2.75f;

    /// <summary>Times at which the segments of OutBounce meet. For InBounce, they count from the end.</summary>
    private static readonly float[] _bounces = [1f / BounceWidth, 2f / BounceWidth, 2.5f / BounceWidth];

    /// <summary>Returns the eased progress for a linear one. Both run from 0 to 1.</summary>
    public static float Evaluate(this Ease ease, float t)
    {
        if (ease is Ease.Linear)
            return t;
        int kind = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(kind, t),
            1 => 1f - In(kind, 1f - t),
            _ => t < 0.5f ? In(kind, t * 2f) * 0.5f : 1f - In(kind, 2f - t * 2f) * 0.5f,
        };
    }

    /// <summary>Appends an eased change of a value to a curve. Until the change starts, the curve holds its last value.</summary>
    public static void AddTo(this Ease ease, AnimationCurve curve, float start, float seconds, float from, float to)
    {
        float[] places = GetKeyTimes(ease);
        for (int i = 0; i < places.Length; i++)
        {
            float time = start + places[i] * seconds;
            float value = from + (to - from) * ease.Evaluate(places[i]);
            float before = i == 0 ? float.PositiveInfinity : SlopeAt(places[i], -1f);
            float after = i == places.Length - 1 ? 0f : SlopeAt(places[i], 1f);
            if (i > 0 || curve.Length == 0 || curve[^1].Time < time)
            {
                curve.AddKey(new Keyframe(time, value, i == 0 && curve.Length == 0 ? 0f : before, after));
                continue;
            }
            // Two changes meet here. Merge their keys if the values are equal. Otherwise, let the curve jump to the new value.
            Keyframe last = curve[^1];
            if (last.Value == value)
                curve.MoveKey(curve.Length - 1, last with { OutTangent = after });
            else
                curve.AddKey(new Keyframe(MathF.BitIncrement(last.Time), value, 0f, after));
        }

        float SlopeAt(float place, float side)
        {
            const float step = 1f / 4096f;
            return (ease.Evaluate(place + side * step) - ease.Evaluate(place)) / (side * step) * (to - from) / seconds;
        }
    }

    private static float In(int kind, float t) =>
        kind switch
        {
            0 => 1f - MathF.Cos(t * MathF.PI * 0.5f),
            1 => t * t,
            2 => t * t * t,
            3 => t * t * t * t,
            4 => Exponential(t),
            5 => t * t * ((Overshoot + 1f) * t - Overshoot),
            6 => -Exponential(t) * MathF.Sin((t - 1f - ElasticPeriod / 4f) * 2f * MathF.PI / ElasticPeriod),
            _ => 1f - Bounce(1f - t),
        };

    /// <summary>Returns 2^(10t), scaled to the range from 0 to 1.</summary>
    private static float Exponential(float t) => (MathF.Pow(2f, 10f * t) - 1f) / 1023f;

    private static float Bounce(float t)
    {
        const float gravity = BounceWidth * BounceWidth;
        if (t < _bounces[0])
            return gravity * t * t;
        (float middle, float height) =
            t < _bounces[1] ? (1.5f, 0.75f)
            : t < _bounces[2] ? (2.25f, 0.9375f)
            : (2.625f, 0.984375f);
        t -= middle / BounceWidth;
        return gravity * t * t + height;
    }

    /// <summary>Returns the times at which a curve needs keys to follow the easing closely.</summary>
    private static float[] GetKeyTimes(Ease ease)
    {
        if (ease is Ease.Linear)
            return [0f, 1f];
        int kind = ((int)ease - 1) / 3;
        int side = ((int)ease - 1) % 3;
        float[] places = kind switch
        {
            1 or 2 or 5 => [0f, 1f],
            0 or 3 => [0f, 0.5f, 1f],
            7 => [0f, .. _bounces.Reverse().Select(static place => 1f - place), 1f],
            _ => [.. Enumerable.Range(0, 17).Select(static i => i / 16f)],
        };
        return side switch
        {
            0 => places,
            1 => [.. places.Reverse().Select(static place => 1f - place)],
            _ => [.. places.Select(static place => place * 0.5f), .. places.Reverse().Skip(1).Select(static place => 1f - place * 0.5f)],
        };
    }
}
