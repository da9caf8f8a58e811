namespace Engine;

/// <summary>Friction and bounciness of a collider. The game also uses the instance to look up a road's surface data.</summary>
public sealed class PhysicsMaterial : DataAsset
{
    [Authored]
    internal float _dynamicFriction = 0.6f;

    [Authored]
    internal float _staticFriction = 0.6f;

    [Authored]
    internal float _bounciness;

    /// <summary>Friction while sliding; 0 for none. Contacts use the smaller value of both sides.</summary>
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

    /// <summary>Bounciness from 0 to 1. Contacts use the smaller value of both sides.</summary>
    public float Bounciness
    {
        get => _bounciness;
        set => _bounciness = Maths.Clamp01(value);
    }

    internal PhysicsMaterial Copy()
    {
        PhysicsMaterial copy = Create<PhysicsMaterial>();
        copy.Name = Name;
        copy._dynamicFriction = _dynamicFriction;
        copy._staticFriction = _staticFriction;
        copy._bounciness = _bounciness;
        return copy;
    }
}
