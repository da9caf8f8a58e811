/*
 * Changes single particles during their life, with one effector for each kind of change.
 * ApplyEffect turns an input such as age, speed or wind into a ratio, looks up a strength in an
 * attribute and writes it to the particle. Gravity and the car's acceleration add to the velocity,
 * so their effects build up; the others replace a value, so the last one to write it wins. The
 * car's acceleration and the wind must be set on their effectors before these are applied.
 */
using Zorvik.Serialization;

namespace Zorvik.Graphics;

/// <summary>Moves drops over the image when the car's velocity changes sideways or vertically. Large drops move more.</summary>
public sealed class ScreenParticleAccelerationFromAcceleration : IScreenParticleEffector
{
    [DtdSerializeField]
    private ScreenParticleAttributeFloat _force = new();

    [DtdSerializeField]
    private ScreenParticleMinMaxVector2 _range = new();

    public ScreenParticleAttributeFloat Force
    {
        get => _force;
        set => _force = value;
    }

    /// <summary>The range of the car's velocity changes that the <see cref="Force"/> curve covers. X is horizontal, Y vertical.</summary>
    public ScreenParticleMinMaxVector2 Range
    {
        get => _range;
        set => _range = value;
    }

    /// <summary>The car's velocity in the previous frame minus its current velocity, in world space.</summary>
    public Vector3 CurrentAcceleration { get; set; }

    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context)
    {
        // The directions on the screen come from the camera, so nothing happens without one.
        if (context.Camera is not { } camera)
            return;
        Vector3 push = CurrentAcceleration;
        // The sign is reversed because the input is the previous velocity minus the current one:
        // -2 along the camera's right axis gives x = 2.
        float x = -Vector3.Dot(push, camera.Transform.Right);
        float y = -Vector3.Dot(push, camera.Transform.Up);
        float size = particle.Size.Length;
        // Not multiplied by the frame time, because the input is already the change within one
        // frame.
        particle.Velocity += new Vector2(Change(x, _range.Min.X, _range.Max.X), Change(y, _range.Min.Y, _range.Max.Y));

        float Change(float part, float min, float max)
        {
            // The size of the change selects the force: with a range of 1 to 5, a part of -3 gives
            // (3 - 1) / 4 = 0.5. If min equals max, the division gives NaN when the part matches
            // them, which counts as 0, or an infinity, which is clamped to 0 or 1.
            float ratio = (MathF.Abs(part) - min) / (max - min);
            float force = _force.GetValue(float.IsNaN(ratio) ? 0f : Maths.Clamp01(ratio));
            // The curve sees only the magnitude, so the sign is put back here. Below the minimum,
            // the force is the curve's value at 0, which need not be 0.
            return size * (part >= 0f ? force : -force);
        }
    }
}

/// <summary>Pushes drops away from the point where the wind hits the glass. The force depends on the car's speed.</summary>
public sealed class ScreenParticleAccelerationFromWind : IScreenParticleEffector
{
    [DtdSerializeField]
    private ScreenParticleAttributeFloat _force = new();

    [DtdSerializeField]
    private ScreenParticleMinMaxFloat _wind = new();

    [DtdSerializeField]
    private ScreenParticleMinMaxVector2 _windOrigin = new();

    public ScreenParticleAttributeFloat Force
    {
        get => _force;
        set => _force = value;
    }

    public ScreenParticleMinMaxFloat Wind
    {
        get => _wind;
        set => _wind = value;
    }

    public ScreenParticleMinMaxVector2 WindOrigin
    {
        get => _windOrigin;
        set => _windOrigin = value;
    }

    /// <summary>
    /// Compared with the Wind range, so it must be in the same unit.
    /// </summary>
    public float CurrentWind { get; set; }

    /// <summary>
    /// Normalizing keeps only the direction, so the distance from the origin doesn't change the
    /// force. The acceleration counts for one update only and has to be set again each time.
    /// </summary>
    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context) =>
        particle.Acceleration = (particle.Position - _windOrigin.GetValue()).Normalized * _force.GetValue(_wind.GetRatio(CurrentWind));
}

public sealed class ScreenParticleAlphaOverLife : IScreenParticleEffector
{
    [DtdSerializeField]
    private ScreenParticleAttributeFloat _alpha = new();

    public ScreenParticleAttributeFloat Alpha
    {
        get => _alpha;
        set => _alpha = value;
    }

    /// <summary>
    /// Replaces the particle's alpha, which UpdateMesh then writes to all four corners.
    /// </summary>
    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context) =>
        particle.Alpha = _alpha.GetValue(particle.GetLifeRatio(context.CurrentTime));
}

public sealed class ScreenParticleGravityOverLifeEffector : IScreenParticleEffector
{
    [DtdSerializeField]
    private ScreenParticleAttributeFloat _gravity = new();

    public ScreenParticleAttributeFloat Gravity
    {
        get => _gravity;
        set => _gravity = value;
    }

    /// <summary>
    /// Positive values push up, so falling needs negative ones. A gravity of -0.5 changes the
    /// vertical velocity by -0.01 in a step of 0.02 s.
    /// </summary>
    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context) =>
        particle.Velocity += Vector2.Up * (_gravity.GetValue(particle.GetLifeRatio(context.CurrentTime)) * context.DeltaTime);
}

/// <summary>Stretches fast particles.</summary>
public sealed class ScreenParticleStretchFromVelocityEffector : IScreenParticleEffector
{
    [DtdSerializeField]
    private ScreenParticleAttributeFloat _stretch = new();

    [DtdSerializeField]
    private ScreenParticleMinMaxFloat _velocity = new();

    public ScreenParticleAttributeFloat Stretch
    {
        get => _stretch;
        set => _stretch = value;
    }

    public ScreenParticleMinMaxFloat Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    /// <summary>
    /// Uses the velocity at this moment, so effectors that change it have to run earlier to count
    /// in this update. The stretch is added to the half height: 0.02 makes the particle 0.04
    /// taller.
    /// </summary>
    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context) =>
        particle.Stretch = _stretch.GetValue(_velocity.GetRatio(particle.FinalVelocity.Length));
}

/// <summary>Plays the tiles of the texture one after the other.</summary>
public sealed class ScreenParticleUVTilingOverLife : IScreenParticleEffector
{
    [DtdSerializeField]
    private Vector2 _uvTilesCount = Vector2.One;

    [DtdSerializeField]
    private int _cycleCount = 1;

    public Vector2 UVTilesCount
    {
        get => _uvTilesCount;
        set => _uvTilesCount = value;
    }

    /// <summary>The number of repetitions in a particle's lifetime.</summary>
    public int CycleCount
    {
        get => _cycleCount;
        set => _cycleCount = value;
    }

    /// <summary>
    /// ShowTile rounds down to whole tiles. With 4 by 2 tiles and one cycle, a ratio of 0.5 gives
    /// place 4, the first column of the second row. With two cycles, a ratio of 0.75 gives 12 and a
    /// texture coordinate of 1.5, which shows the second row again if the texture repeats.
    /// </summary>
    public override void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context) =>
        particle.ShowTile(_uvTilesCount, particle.GetLifeRatio(context.CurrentTime) * _uvTilesCount.X * _uvTilesCount.Y * _cycleCount);
}
