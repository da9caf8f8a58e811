namespace Engine;

/// <summary>How a curve continues before its first and after its last key.</summary>
public enum WrapMode
{
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,
    ClampForever = 8,
}

/// <summary>A key of a curve with the slopes on both sides. An infinite slope holds the value until the next key.</summary>
public struct Keyframe(float time, float value, float inTangent = 0f, float outTangent = 0f)
{
    public float Time = time;
    public float Value = value;
    public float InTangent = inTangent;
    public float OutTangent = outTangent;
    public int TangentMode;
}

/// <summary>A value over time, defined by keys. Reading is thread-safe and doesn't allocate.</summary>
public sealed class AnimationCurve
{
    private Keyframe[] _keys;
    private int _count;

    public WrapMode PreWrapMode { get; set; }
    public WrapMode PostWrapMode { get; set; }

    public AnimationCurve(params ReadOnlySpan<Keyframe> keys)
    {
        _keys = new Keyframe[Math.Max(keys.Length, 4)];
        foreach (Keyframe key in keys)
            AddKey(key);
    }

    public int Length => _count;
    public Keyframe this[int index] => index < _count ? _keys[index] : throw new ArgumentOutOfRangeException(nameof(index));
    public ReadOnlySpan<Keyframe> Keys => _keys.AsSpan(0, _count);

    /// <summary>Creates a piecewise linear curve through the points.</summary>
    public static AnimationCurve Linear(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new Keyframe[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float before = i > 0 ? Slope(points[i - 1], points[i]) : 0f;
            float after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : 0f;
            keys[i] = new Keyframe(points[i].Time, points[i].Value, before, after);
        }
        return new AnimationCurve(keys);

        static float Slope((float Time, float Value) a, (float Time, float Value) b) => (b.Value - a.Value) / (b.Time - a.Time);
    }

    /// <summary>Creates a smooth curve through the points, flat at both ends and without overshoot.</summary>
    public static AnimationCurve Smooth(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new Keyframe[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float slope = 0f;
            if (i > 0 && i < points.Length - 1)
            {
                float before = (points[i].Value - points[i - 1].Value) / (points[i].Time - points[i - 1].Time);
                float after = (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time);
                slope = before * after <= 0f ? 0f : 2f * before * after / (before + after);
            }
            keys[i] = new Keyframe(points[i].Time, points[i].Value, slope, slope);
        }
        return new AnimationCurve(keys);
    }

    public static AnimationCurve Constant(float value) => new(new Keyframe(0f, value));

    /// <summary>Adds a key in chronological order. Returns its index, or -1 if there is already a key at that time.</summary>
    public int AddKey(Keyframe key)
    {
        int place = _count;
        while (place > 0 && _keys[place - 1].Time > key.Time)
            place--;
        if (place > 0 && _keys[place - 1].Time == key.Time)
            return -1;
        if (_count == _keys.Length)
            Array.Resize(ref _keys, _count * 2);
        Array.Copy(_keys, place, _keys, place + 1, _count - place);
        _keys[place] = key;
        _count++;
        return place;
    }

    public int AddKey(float time, float value) => AddKey(new Keyframe(time, value));

    public void RemoveKey(int index)
    {
        if ((uint)index >= (uint)_count)
            throw new ArgumentOutOfRangeException(nameof(index));
        Array.Copy(_keys, index + 1, _keys, index, _count - index - 1);
        _count--;
    }

    /// <summary>Replaces a key and returns its new index. If another key already has the new time, the key keeps its old time.</summary>
    public int MoveKey(int index, Keyframe key)
    {
        float oldTime = this[index].Time;
        RemoveKey(index);
        int place = AddKey(key);
        return place >= 0 ? place : AddKey(key with { Time = oldTime });
    }

    public void Clear() => _count = 0;

    public float Evaluate(float time)
    {
        Keyframe[] keys = _keys;
        int last = _count - 1;
        if (last < 0)
            return 0f;
        if (last == 0)
            return keys[0].Value;
        float start = keys[0].Time;
        float end = keys[last].Time;
        if (time < start)
        {
            if (!TryWrap(PreWrapMode, ref time, start, end))
                return keys[0].Value;
        }
        else if (time > end && !TryWrap(PostWrapMode, ref time, start, end))
            return keys[last].Value;

        int low = 0;
        int high = last;
        while (high - low > 1)
        {
            int middle = (low + high) >> 1;
            if (keys[middle].Time > time)
                high = middle;
            else
                low = middle;
        }
        return Hermite(in keys[low], in keys[high], time);
    }

    private static bool TryWrap(WrapMode mode, ref float time, float start, float end)
    {
        switch (mode)
        {
            case WrapMode.Loop:
                time = start + Maths.Repeat(time - start, end - start);
                return true;
            case WrapMode.PingPong:
                time = start + Maths.PingPong(time - start, end - start);
                return true;
            default:
                return false;
        }
    }

    private static float Hermite(in Keyframe a, in Keyframe b, float time)
    {
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent))
            return time < b.Time ? a.Value : b.Value;
        float span = b.Time - a.Time;
        float t = (time - a.Time) / span;
        float t2 = t * t;
        float t3 = t2 * t;
        return (2f * t3 - 3f * t2 + 1f) * a.Value
            + (t3 - 2f * t2 + t) * span * a.OutTangent
            + (-2f * t3 + 3f * t2) * b.Value
            + (t3 - t2) * span * b.InTangent;
    }
}
