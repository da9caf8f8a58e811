namespace Engine;

/// <summary>Emits particles, moves them and draws them as soft billboards. Only costs time while it plays or particles exist.</summary>
public sealed partial class ParticleSystem : Renderer
{
    [Authored]
    internal float _duration = 5f;

    [Authored]
    internal bool _loops = true;

    [Authored]
    internal bool _playsOnActivation = true;

    [Authored]
    internal int _maxParticles = 1000;

    [Authored]
    internal float _simulationSpeed = 1f;

    [Authored]
    internal ParticleSpace _space;

    [Authored]
    internal ParticleRange _rate = 10f;

    [Authored]
    internal List<ParticleBurst> _bursts = [];

    [Authored]
    internal ParticleRange _startLifetime = 5f;

    [Authored]
    internal ParticleRange _startSpeed = 5f;

    [Authored]
    internal ParticleRange _startSize = 1f;

    /// <summary>Initial rotation in degrees.</summary>
    [Authored]
    internal ParticleRange _startRotation;

    /// <summary>Angular velocity in degrees per second.</summary>
    [Authored]
    internal ParticleRange _spin;

    [Authored]
    internal Color _startColor = Color.White;

    [Authored]
    internal Color _otherColor = Color.White;

    [Authored]
    internal ParticleShape _shape = ParticleShape.Cone;

    /// <summary>Largest angle between the directions of a cone's particles and its axis, in degrees.</summary>
    [Authored]
    internal float _angle = 25f;

    [Authored]
    internal float _radius = 0.5f;

    [Authored]
    internal Vector3 _boxSize = Vector3.One;

    [Authored]
    internal float _gravity;

    [Authored]
    internal float _drag;

    /// <summary>Fraction of the emitter's velocity that particles inherit.</summary>
    [Authored]
    internal float _inheritedVelocity;

    [Authored]
    internal AnimationCurve? _sizeOverLife;

    [Authored]
    internal ParticleColors? _colorOverLife;

    /// <summary>Stretches each particle by the distance that it covers in this many seconds; 0 keeps particles square.</summary>
    [Authored]
    internal float _stretch;

    /// <summary>Duration of one loop in seconds. Without looping, emission ends after it.</summary>
    public float Duration
    {
        get => _duration;
        set => _duration = value;
    }

    public bool Loops
    {
        get => _loops;
        set => _loops = value;
    }

    /// <summary>Whether the system starts when its object is activated.</summary>
    public bool PlaysOnActivation
    {
        get => _playsOnActivation;
        set => _playsOnActivation = value;
    }

    /// <summary>Maximum number of particles. No more are emitted while it is reached.</summary>
    public int MaxParticles
    {
        get => _maxParticles;
        set => _maxParticles = Math.Max(0, value);
    }

    /// <summary>Speed of the system's time relative to game time.</summary>
    public float SimulationSpeed
    {
        get => _simulationSpeed;
        set => _simulationSpeed = MathF.Max(0f, value);
    }

    public ParticleSpace Space
    {
        get => _space;
        set => _space = value;
    }

    /// <summary>Particles emitted per second.</summary>
    public ParticleRange Rate
    {
        get => _rate;
        set => _rate = value;
    }

    public List<ParticleBurst> Bursts => _bursts;

    /// <summary>Lifetime of a particle in seconds.</summary>
    public ParticleRange StartLifetime
    {
        get => _startLifetime;
        set => _startLifetime = value;
    }

    public ParticleRange StartSpeed
    {
        get => _startSpeed;
        set => _startSpeed = value;
    }

    /// <summary>Width of a particle.</summary>
    public ParticleRange StartSize
    {
        get => _startSize;
        set => _startSize = value;
    }

    public ParticleShape Shape
    {
        get => _shape;
        set => _shape = value;
    }

    /// <summary>Gravity as a fraction of the earth's. Particles rise if it is negative.</summary>
    public float Gravity
    {
        get => _gravity;
        set => _gravity = value;
    }

    /// <summary>At a drag of 1, a particle keeps 37 % of its speed after one second.</summary>
    public float Drag
    {
        get => _drag;
        set => _drag = value;
    }

    /// <summary>Factor for a particle's size, depending on its age from 0 to 1.</summary>
    public AnimationCurve? SizeOverLife
    {
        get => _sizeOverLife;
        set => _sizeOverLife = value;
    }

    /// <summary>Gives each particle a random colour between these two.</summary>
    public void SetStartColors(Color one, Color other)
    {
        _startColor = one;
        _otherColor = other;
    }
}
