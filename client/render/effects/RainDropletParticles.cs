using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>New drops run away from the middle of the picture.</summary>
[Storable]
public sealed class RainDropletParticleEmitter : ScreenParticleEmitter
{
    [Authored] internal ScreenParticleMinMaxFloat _radialSpeed = new();
    [Authored] internal Vector2 _radialVelocityCenter = new(0.5f, 0.5f);

    /// <summary>How fast drops run outwards, in screens a second.</summary>
    public ScreenParticleMinMaxFloat RadialSpeed { get => _radialSpeed; set => _radialSpeed = value; }
    public Vector2 RadialVelocityCenter { get => _radialVelocityCenter; set => _radialVelocityCenter = value; }

    public override void SetVelocity(ScreenParticle particle)
    {
        Vector2 way = particle.Position - _radialVelocityCenter;
        float length = way.Length;
        particle.Velocity = length > 1e-5f ? way * (_radialSpeed.GetValue() / length) : default;
    }

    /// <summary>Turns a drop so that its upper end goes ahead.</summary>
    public override void SetRotation(ScreenParticle particle) =>
        particle.Rotation = Maths.Repeat(MathF.Atan2(particle.Velocity.X, particle.Velocity.Y) * Maths.ToDegrees, 360f);
}

/// <summary>Drops get longer with speed, sink with age, and are pushed by the wind.</summary>
[Storable]
public sealed class RainDropletParticleUpdater : ScreenParticleUpdater
{
    public RainDropletParticleUpdater()
    {
        Effectors.Add(new ScreenParticleStretchFromVelocityEffector());
        Effectors.Add(new ScreenParticleGravityOverLifeEffector());
        Effectors.Add(new ScreenParticleAccelerationFromWind());
    }
}
