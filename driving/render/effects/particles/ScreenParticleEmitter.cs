/*
 * Prepares one particle per call of Emit, which sets its lifetime and then calls a virtual method
 * for each property, so that subclasses can replace single steps. The caller decides when to emit
 * and supplies the particle.
 */
namespace Zorvik.Graphics;

/// <summary>Initializes the position, size and texture of new particles.</summary>
[Storable]
public class ScreenParticleEmitter
{
    [Authored]
    internal bool _unfolded;

    [Authored]
    internal float _particlesEmittedBySeconds = 5f;

    [Authored]
    internal float _lifeTime = 2f;

    [Authored]
    internal ScreenParticleMinMaxVector2 _position = new() { Max = Vector2.One };

    [Authored]
    internal ScreenParticleMinMaxFloat _size = new() { Min = 0.01f, Max = 0.03f };

    /// <summary>
    /// Neither part may be 0, because ShowTile divides by both.
    /// </summary>
    [Authored]
    internal Vector2 _uvTilesCount = Vector2.One;

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    /// <summary>The number of new particles per second. None are emitted at 0 or less.</summary>
    public float ParticlesEmittedBySeconds
    {
        get => _particlesEmittedBySeconds;
        set => _particlesEmittedBySeconds = value;
    }

    /// <summary>In seconds.</summary>
    public float LifeTime
    {
        get => _lifeTime;
        set => _lifeTime = value;
    }

    public ScreenParticleMinMaxVector2 Position
    {
        get => _position;
        set => _position = value;
    }

    public ScreenParticleMinMaxFloat Size
    {
        get => _size;
        set => _size = value;
    }

    /// <summary>The columns and rows of the texture. Each particle shows one tile.</summary>
    public Vector2 UvTilesCount
    {
        get => _uvTilesCount;
        set => _uvTilesCount = value;
    }

    /// <summary>
    /// Speed, stretch, alpha, rotation rate and colours are not set here, so a reused particle
    /// keeps its old ones unless it was cleared. The time is the moment of birth and may differ
    /// from the context's current time.
    /// </summary>
    public virtual void Emit(ScreenParticleRuntimeContext context, ScreenParticle particle, float time)
    {
        particle.isAlive = true;
        particle.BornTime = time;
        // A negative lifetime counts as 0. Such a particle has a life ratio of 1 from its birth.
        particle.DeathTime = time + MathF.Max(0f, _lifeTime);
        SetPosition(particle);
        // Without a usable camera, the aspect ratio is taken as 1.
        SetSize(particle, (context.Camera.Alive ?? Camera.Main)?.Aspect ?? 1f);
        SetVelocity(particle);
        SetRotation(particle);
        SetUV(particle);
    }

    public virtual void SetPosition(ScreenParticle particle) => particle.Position = _position.GetValue();

    /// <summary>Gives the particle a random size. It looks square on the screen.</summary>
    public virtual void SetSize(ScreenParticle particle, float aspectRatio)
    {
        float size = _size.GetValue();
        // Sizes are fractions of the screen's width and height. On a screen of 2000 by 1000, 0.02
        // becomes 0.02 by 0.04, which is 40 pixels both ways.
        particle.Size = new Vector2(size, size * aspectRatio);
    }

    public virtual void SetVelocity(ScreenParticle particle) => particle.Velocity = default;

    public virtual void SetRotation(ScreenParticle particle) => particle.Rotation = 0f;

    public virtual void SetUV(ScreenParticle particle)
    {
        // A single tile needs no random number. Otherwise ShowTile rounds the random place down:
        // with 4 by 2 tiles, 0.6 gives 4.8, so tile 4.
        if (_uvTilesCount == Vector2.One)
            particle.ShowTile(Vector2.One, 0f);
        else
            particle.ShowTile(_uvTilesCount, SharedRandom.Value * _uvTilesCount.X * _uvTilesCount.Y);
    }
}
