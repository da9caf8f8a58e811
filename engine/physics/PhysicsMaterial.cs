namespace Engine;

/// <summary>How a collider's surface slides and bounces. The game finds a road's surface data by this very object.</summary>
public sealed class PhysicsMaterial : DataAsset
{
    [Authored] internal float _dynamicFriction = 0.6f;
    [Authored] internal float _staticFriction = 0.6f;
    [Authored] internal float _bounciness;

    /// <summary>0 slides freely. A contact takes the smaller friction of its two sides.</summary>
    public float DynamicFriction
    {
        get => _dynamicFriction;
        set => _dynamicFriction = MathF.Max(0f, value);
    }

    public float StaticFriction
    {
        get => _staticFriction;
        set => _staticFriction = MathF.Max(0f, value);
    }

    /// <summary>0 to 1. A contact takes the smaller bounce of its two sides.</summary>
    public float Bounciness
    {
        get => _bounciness;
        set => _bounciness = Maths.Clamp01(value);
    }

    internal PhysicsMaterial Copy()
    {
        PhysicsMaterial copy = Create<PhysicsMaterial>();
        copy.Name = Name;
        (copy._dynamicFriction, copy._staticFriction, copy._bounciness) = (_dynamicFriction, _staticFriction, _bounciness);
        return copy;
    }
}
