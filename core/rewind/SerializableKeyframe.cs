using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A key of an animation curve in a form that catalogs and settings can store.</summary>
public sealed class SerializableKeyframe
{
    // Stored files contain these names.
    [Authored, DtdSerializeField]
    internal float _inTangent;

    [Authored, DtdSerializeField]
    internal float _outTangent;

    [Authored, DtdSerializeField]
    internal int _tangentMode;

    [Authored, DtdSerializeField]
    internal float _time;

    [Authored, DtdSerializeField]
    internal float _value;

    public SerializableKeyframe() { }

    public SerializableKeyframe(Keyframe keyframe)
    {
        _inTangent = keyframe.InTangent;
        _outTangent = keyframe.OutTangent;
        _tangentMode = keyframe.TangentMode;
        _time = keyframe.Time;
        _value = keyframe.Value;
    }

    public Keyframe ToKeyframe() => new(_time, _value, _inTangent, _outTangent) { TangentMode = _tangentMode };

    public static void ExtractFromAnimationCurve(AnimationCurve curve, [NotNull] ref List<SerializableKeyframe>? keyframes)
    {
        keyframes ??= [];
        keyframes.Clear();
        foreach (Keyframe key in curve.Keys)
            keyframes.Add(new SerializableKeyframe(key));
    }

    public static void ApplyToAnimationCurve(ref AnimationCurve curve, List<SerializableKeyframe> keyframes)
    {
        curve = new AnimationCurve();
        foreach (SerializableKeyframe keyframe in keyframes)
            curve.AddKey(keyframe.ToKeyframe());
    }

    public override bool Equals(object? obj) =>
        obj is SerializableKeyframe other
        && _inTangent == other._inTangent
        && _outTangent == other._outTangent
        && _tangentMode == other._tangentMode
        && _time == other._time
        && _value == other._value;

    /// <summary>Returns a hash that stays the same when the values change.</summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
