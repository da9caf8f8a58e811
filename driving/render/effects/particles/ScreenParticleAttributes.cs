/*
 * Provides values of one to four components that vary with a time between 0 and 1. The base class
 * holds the type, and each subclass holds one curve per component, which stores the numbers for
 * all types. GetValue reads each curve through ValueOf, which interprets its keys according to the
 * type; SetConstant and SetRange write to the keys through Set. Choose the type before setting
 * values, because a change of type resets the keys.
 */
using Zorvik.Serialization;

namespace Zorvik.Graphics;

/// <summary>
/// The number 2 is not defined. With an undefined type, SetAttributeType leaves the keys alone and
/// GetValue returns 0.
/// </summary>
public enum ScreenParticleAttributeType
{
    Constant = 0,
    Range = 1,
    Curve = 3,
}

/// <summary>A value that depends on a time between 0 and 1: a constant, a linear range or a curve.</summary>
public abstract class IScreenParticleAttribute<T>
{
    [DtdSerializeField]
    private bool _unfolded;

    [DtdSerializeField]
    private ScreenParticleAttributeType _type;

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    public ScreenParticleAttributeType Type
    {
        get => _type;
        set => SetAttributeType(value);
    }

    /// <summary>
    /// One curve per component. SetAttributeType changes the keys of these curves and also uses
    /// their number to choose the reset.
    /// </summary>
    private protected abstract ReadOnlySpan<AnimationCurve> Curves { get; }

    public ScreenParticleAttributeType GetAttributeType() => _type;

    public abstract T GetValue(float time);

    /// <summary>Resets the curves if the type changes.</summary>
    public virtual void SetAttributeType(ScreenParticleAttributeType type)
    {
        // Setting the same type again must keep the keys, or the values would be lost.
        if (type == _type)
            return;
        foreach (AnimationCurve curve in Curves)
        {
            // An undefined type is still stored below, but the curves keep their keys.
            if (!Enum.IsDefined(type))
                break;
            curve.Clear();
            // A single curve is left empty for the Curve type, so its value is 0 until keys are
            // added. Attributes with several curves get the keys (0, 0) and (1, 1) in each of them
            // instead.
            if (type is ScreenParticleAttributeType.Curve && Curves.Length == 1)
                break;
            // Constant needs only this key. Range and Curve get a second one, so that the value
            // rises from 0 to 1 until other values are set.
            curve.AddKey(0f, 0f);
            if (type is not ScreenParticleAttributeType.Constant)
                curve.AddKey(1f, 1f);
        }
        _type = type;
    }

    /// <summary>
    /// Changes only the first key, not the type. That key must exist, so a curve without keys can't
    /// be set this way.
    /// </summary>
    public void SetConstant(T constant) => Set(0, constant);

    /// <summary>
    /// Needs at least two keys in each curve, which a change to Range provides. The type itself
    /// isn't changed here. After SetRange(2, 6) with type Range, GetValue(0.25) is 2 + 0.25 * 4 =
    /// 3.
    /// </summary>
    public void SetRange(T valueA, T valueB)
    {
        Set(0, valueA);
        Set(1, valueB);
    }

    private protected abstract void Set(int key, T value);

    /// <summary>
    /// The empty curve has to be handled first, because Constant and Range read keys by index.
    /// Constant ignores the time. Range uses only the values of the first and last keys; their
    /// times and any keys between them have no effect.
    /// </summary>
    protected static float GetValue(AnimationCurve curve, ScreenParticleAttributeType type, float time) =>
        type switch
        {
            _ when curve.Length == 0 => 0f,
            ScreenParticleAttributeType.Constant => curve[0].Value,
            ScreenParticleAttributeType.Range => LerpInterval.Lerp(time, 0f, 1f, curve[0].Value, curve[curve.Length - 1].Value),
            ScreenParticleAttributeType.Curve => curve.Evaluate(time),
            _ => 0f,
        };

    protected float ValueOf(AnimationCurve curve, float time) => GetValue(curve, _type, time);

    protected static AnimationCurve NewCurve() => AnimationCurve.Constant(0f);

    /// <summary>
    /// Replaces the key with a copy that differs only in its value, so its time stays the same.
    /// </summary>
    protected static void SetKey(AnimationCurve curve, int index, float value) => curve.MoveKey(index, curve[index] with { Value = value });
}

public sealed class ScreenParticleAttributeFloat : IScreenParticleAttribute<float>
{
    [DtdSerializeField]
    private AnimationCurve _curve = NewCurve();

    public AnimationCurve Curve
    {
        get => _curve;
        // The new curve is used as it is, without a reset. The current type decides how its keys
        // are read.
        set => _curve = value;
    }

    /// <summary>
    /// A span over the field itself, with a length of 1, which SetAttributeType treats as a special
    /// case.
    /// </summary>
    private protected override ReadOnlySpan<AnimationCurve> Curves => new(in _curve);

    public override float GetValue(float time) => ValueOf(_curve, time);

    private protected override void Set(int key, float value) => SetKey(_curve, key, value);
}

public sealed class ScreenParticleAttributeVector2 : IScreenParticleAttribute<Vector2>
{
    [DtdSerializeField]
    private AnimationCurve _curveX = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveY = NewCurve();

    public AnimationCurve CurveX
    {
        get => _curveX;
        set => _curveX = value;
    }

    public AnimationCurve CurveY
    {
        get => _curveY;
        set => _curveY = value;
    }

    /// <summary>
    /// Both curves are reset together, so X and Y have matching keys after a change of type.
    /// </summary>
    private protected override ReadOnlySpan<AnimationCurve> Curves => new[] { _curveX, _curveY };

    public override Vector2 GetValue(float time) => new(ValueOf(_curveX, time), ValueOf(_curveY, time));

    private protected override void Set(int key, Vector2 value)
    {
        SetKey(_curveX, key, value.X);
        SetKey(_curveY, key, value.Y);
    }
}

public sealed class ScreenParticleAttributeVector3 : IScreenParticleAttribute<Vector3>
{
    [DtdSerializeField]
    private AnimationCurve _curveX = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveY = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveZ = NewCurve();

    public AnimationCurve CurveX
    {
        get => _curveX;
        set => _curveX = value;
    }

    public AnimationCurve CurveY
    {
        get => _curveY;
        set => _curveY = value;
    }

    public AnimationCurve CurveZ
    {
        get => _curveZ;
        set => _curveZ = value;
    }

    private protected override ReadOnlySpan<AnimationCurve> Curves => new[] { _curveX, _curveY, _curveZ };

    public override Vector3 GetValue(float time) => new(ValueOf(_curveX, time), ValueOf(_curveY, time), ValueOf(_curveZ, time));

    /// <summary>
    /// The same key index is written in all three curves, so each of them must have that key.
    /// </summary>
    private protected override void Set(int key, Vector3 value)
    {
        SetKey(_curveX, key, value.X);
        SetKey(_curveY, key, value.Y);
        SetKey(_curveZ, key, value.Z);
    }
}

public sealed class ScreenParticleAttributeVector4 : IScreenParticleAttribute<Vector4>
{
    [DtdSerializeField]
    private AnimationCurve _curveX = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveY = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveZ = NewCurve();

    [DtdSerializeField]
    private AnimationCurve _curveW = NewCurve();

    public AnimationCurve CurveX
    {
        get => _curveX;
        set => _curveX = value;
    }

    public AnimationCurve CurveY
    {
        get => _curveY;
        set => _curveY = value;
    }

    public AnimationCurve CurveZ
    {
        get => _curveZ;
        set => _curveZ = value;
    }

    public AnimationCurve CurveW
    {
        get => _curveW;
        set => _curveW = value;
    }

    /// <summary>
    /// The order X, Y, Z, W doesn't affect the reset, but a curve left out here would keep its old
    /// keys when the type changes.
    /// </summary>
    private protected override ReadOnlySpan<AnimationCurve> Curves => new[] { _curveX, _curveY, _curveZ, _curveW };

    public override Vector4 GetValue(float time) =>
        new(ValueOf(_curveX, time), ValueOf(_curveY, time), ValueOf(_curveZ, time), ValueOf(_curveW, time));

    private protected override void Set(int key, Vector4 value)
    {
        SetKey(_curveX, key, value.X);
        SetKey(_curveY, key, value.Y);
        SetKey(_curveZ, key, value.Z);
        SetKey(_curveW, key, value.W);
    }
}
