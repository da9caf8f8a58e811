/*
 * Keeps a pair of bounds that content can store and draws random values between them, for a float
 * or for vectors of two to four components. The generic base class holds the bounds and leaves the
 * draw to its sealed subclasses, which use SharedRandom. The bounds are stored as given; nothing
 * here checks their order.
 */
using Zorvik.Serialization;

namespace Zorvik.Graphics;

/// <summary>A range of values. <see cref="GetValue"/> returns a random one.</summary>
[Storable]
public abstract class IScreenParticleMinMax<T>
{
    [Authored, DtdSerializeField]
    internal bool _unfolded;

    [Authored(isOptional: false), DtdSerializeField]
    internal T _min = default!;

    [Authored(isOptional: false), DtdSerializeField]
    internal T _max = default!;

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    public T Min
    {
        get => _min;
        set => _min = value;
    }

    public T Max
    {
        get => _max;
        set => _max = value;
    }

    public void SetRange(T min, T max)
    {
        _min = min;
        _max = max;
    }

    public abstract T GetValue();
}

[Storable]
public sealed class ScreenParticleMinMaxFloat : IScreenParticleMinMax<float>
{
    public override float GetValue() => SharedRandom.Range(_min, _max);

    /// <summary>Returns where a value lies in the range: 0 at the minimum, 1 at the maximum.</summary>
    public float GetRatio(float baseValue)
    {
        // Equal bounds would lead to a division by zero, so the range becomes a step: with both at
        // 2, a value of 1.9 gives 0 and 2 gives 1.
        if (_min == _max)
            return baseValue >= _min ? 1f : 0f;
        // With bounds 2 and 6, a value of 3 gives (3 - 2) / (6 - 2) = 0.25.
        return Maths.Clamp01((baseValue - _min) / (_max - _min));
    }
}

[Storable]
public sealed class ScreenParticleMinMaxVector2 : IScreenParticleMinMax<Vector2>
{
    /// <summary>
    /// The axes are drawn separately, so the result can lie anywhere in the rectangle between the
    /// bounds, not just on the line that joins them.
    /// </summary>
    public override Vector2 GetValue() => new(SharedRandom.Range(_min.X, _max.X), SharedRandom.Range(_min.Y, _max.Y));
}

[Storable]
public sealed class ScreenParticleMinMaxVector3 : IScreenParticleMinMax<Vector3>
{
    public override Vector3 GetValue() =>
        new(SharedRandom.Range(_min.X, _max.X), SharedRandom.Range(_min.Y, _max.Y), SharedRandom.Range(_min.Z, _max.Z));
}

[Storable]
public sealed class ScreenParticleMinMaxVector4 : IScreenParticleMinMax<Vector4>
{
    public override Vector4 GetValue() =>
        new(
            SharedRandom.Range(_min.X, _max.X),
            SharedRandom.Range(_min.Y, _max.Y),
            SharedRandom.Range(_min.Z, _max.Z),
            SharedRandom.Range(_min.W, _max.W)
        );
}
