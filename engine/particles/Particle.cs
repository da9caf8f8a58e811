namespace Engine;

/// <summary>One particle of a system. Angles are in degrees, lengths in the units of the system's space.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>Rotation about the three axes. Billboards only use z.</summary>
    public Vector3 Rotation3D;
    public Vector3 AngularVelocity3D;
    public Vector3 AxisOfRotation;

    public float RemainingLifetime;
    public float StartLifetime;
    public float StartSize;
    public Color32 StartColor;

    /// <summary>A random number that never changes. On software renderers, it decides which large particles fade out.</summary>
    public uint RandomSeed;

    public float Rotation
    {
        readonly get => Rotation3D.Z;
        set => Rotation3D.Z = value;
    }

    public float AngularVelocity
    {
        readonly get => AngularVelocity3D.Z;
        set => AngularVelocity3D.Z = value;
    }

    /// <summary>Age of the particle, from 0 at its birth to 1 at its end.</summary>
    public readonly float Age => StartLifetime > 0f ? Maths.Clamp01(1f - RemainingLifetime / StartLifetime) : 1f;
}
