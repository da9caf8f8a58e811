namespace Zorvik.UI.Animation;

/// <summary>Creates and transforms the curves of generated animations. Predefined curves run from 0 to 1 in one second.</summary>
public static class GeneratedAnimationCurveTools
{
    private static readonly Keyframe[] _linear = [new(0f, 0f, 0f, 1f), new(1f, 1f, 1f, 0f)];

    private static readonly Dictionary<CurveType, Keyframe[]> _shapes = new()
    {
        [CurveType.Linear] = _linear,
        [CurveType.EaseIn] = [new(0f, 0f), new(1f, 1f, 2f, 0f)],
        [CurveType.EaseOut] = [new(0f, 0f, 0f, 2f), new(1f, 1f)],
        [CurveType.EaseInOut] = [new(0f, 0f), new(1f, 1f)],
        [CurveType.EaseBackIn] = [new(0f, 0f), new(0.4f, -0.2f), new(1f, 1f)],
        [CurveType.EaseBackOut] = [new(0f, 0f), new(0.6f, 1.2f), new(1f, 1f)],
        [CurveType.EaseBackInOut] = [new(0f, 0f), new(0.3f, -0.2f), new(0.7f, 1.2f), new(1f, 1f)],
        [CurveType.ElasticIn] =
        [
            new(0f, 0f),
            new(0.1f, -0.025f),
            new(0.2f, 0.05f),
            new(0.4f, -0.1f),
            new(0.6f, 0.2f),
            new(0.8f, -0.4f),
            new(1f, 1f, 4f, 0f),
        ],
        [CurveType.ElasticOut] =
        [
            new(0f, 0f, 0f, 4f),
            new(0.2f, 1.4f),
            new(0.4f, 0.8f),
            new(0.6f, 1.1f),
            new(0.8f, 0.95f),
            new(0.9f, 1.025f),
            new(1f, 1f),
        ],
        [CurveType.BounceIn] =
        [
            new(0f, 0f, 0f, 5f),
            new(0.075f, 0f, -5f, 5f),
            new(0.225f, 0f, -5f, 5f),
            new(0.525f, 0f, -5f, 5f),
            new(1f, 1f),
        ],
        [CurveType.BounceOut] =
        [
            new(0f, 0f),
            new(0.475f, 1f, 5f, -5f),
            new(0.775f, 1f, 5f, -5f),
            new(0.925f, 1f, 5f, -5f),
            new(1f, 1f, 5f, 0f),
        ],
    };

    public static Keyframe[] GetAnimationTypesFrameKeys(CurveType curveType)
    {
        if (_shapes.TryGetValue(curveType, out Keyframe[]? keys))
            return [.. keys];
        Logger.Log(nameof(GeneratedAnimationCurveTools), "Default animation type used !");
        return [.. _linear];
    }

    public static AnimationCurve ApplyGeneratedAnimationSettingsToAnimationCurve(
        GeneratedAnimation description,
        AnimationCurve curve,
        int propertyIndex
    )
    {
        AnimatedProperty settings = description.AnimatedProperties[propertyIndex]!;
        if (settings.Revert)
            curve = ReverseAnimationCurve(curve);
        if (settings.AnimationDelay != 0f)
            curve = OffsetAnimationCurve(curve, settings.AnimationDelay);
        return settings.PingPong ? MirrorAnimationCurve(curve) : curve;
    }

    /// <summary>Returns the curve played backwards.</summary>
    public static AnimationCurve ReverseAnimationCurve(AnimationCurve curve)
    {
        var reversed = new AnimationCurve();
        foreach (Keyframe key in curve.Keys)
            reversed.AddKey(new Keyframe(curve[^1].Time - key.Time, key.Value, -key.OutTangent, -key.InTangent));
        return reversed;
    }

    /// <summary>Returns the curve with a delay, during which it stays at its first value.</summary>
    public static AnimationCurve OffsetAnimationCurve(AnimationCurve curve, float timeOffset)
    {
        var later = new AnimationCurve(new Keyframe(0f, curve[0].Value));
        for (int i = 0; i < curve.Length; i++)
        {
            Keyframe key = curve[i];
            later.AddKey(new Keyframe(key.Time + timeOffset, key.Value, i == 0 ? 0f : key.InTangent, key.OutTangent));
        }
        return later;
    }

    /// <summary>Appends the reversed curve to the curve itself.</summary>
    public static AnimationCurve MirrorAnimationCurve(AnimationCurve curve)
    {
        AnimationCurve back = OffsetAnimationCurve(ReverseAnimationCurve(curve), curve[^1].Time);
        for (int i = 1; i < back.Length; i++)
            curve.AddKey(back[i]);
        return curve;
    }
}
