using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Emits drops that move away from a centre.</summary>
[Storable]
public sealed class RainDropletParticleEmitter : ScreenParticleEmitter
{
    [Authored]
    internal ScreenParticleMinMaxFloat _radialSpeed = new();

    [Authored]
    internal Vector2 _radialVelocityCenter = new(0.5f, 0.5f);

    /// <summary>The outward speed of drops, in screens per second.</summary>
    public ScreenParticleMinMaxFloat RadialSpeed
    {
        get => _radialSpeed;
        set => _radialSpeed = value;
    }

    public Vector2 RadialVelocityCenter
    {
        get => _radialVelocityCenter;
        set => _radialVelocityCenter = value;
    }

    public override void SetVelocity(ScreenParticle particle)
    {
        Vector2 way = particle.Position - _radialVelocityCenter;
        float length = way.Length;
        particle.Velocity = length > 1e-5f ? way * (_radialSpeed.GetValue() / length) : default;
    }

    /// <summary>Rotates a drop so that its upper end points in the direction of movement.</summary>
    public override void SetRotation(ScreenParticle particle) =>
        particle.Rotation = Maths.Repeat(MathF.Atan2(particle.Velocity.X, particle.Velocity.Y) * Maths.ToDegrees, 360f);
}

/// <summary>Updates drops: they stretch with speed, sink with age and are pushed by the wind.</summary>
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
