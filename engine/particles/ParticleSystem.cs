namespace Engine;

/// <summary>
/// Gives birth to particles, moves them and draws them as soft pictures that face the camera. It costs something only while it plays or
/// particles live.
/// </summary>
public sealed partial class ParticleSystem : Renderer
{
    [Authored] internal float _duration = 5f;
    [Authored] internal bool _loops = true;
    [Authored] internal bool _playsOnActivation = true;
    [Authored] internal int _maxParticles = 1000;
    [Authored] internal float _simulationSpeed = 1f;
    [Authored] internal ParticleSpace _space;

    [Authored] internal ParticleRange _rate = 10f;
    [Authored] internal List<ParticleBurst> _bursts = [];

    [Authored] internal ParticleRange _startLifetime = 5f;
    [Authored] internal ParticleRange _startSpeed = 5f;
    [Authored] internal ParticleRange _startSize = 1f;

    /// <summary>In degrees.</summary>
    [Authored] internal ParticleRange _startRotation;

    /// <summary>How fast particles turn, in degrees a second.</summary>
    [Authored] internal ParticleRange _spin;
    [Authored] internal Color _startColor = Color.White;
    [Authored] internal Color _otherColor = Color.White;

    [Authored] internal ParticleShape _shape = ParticleShape.Cone;

    /// <summary>How far particles of a cone stray from its axis, in degrees.</summary>
    [Authored] internal float _angle = 25f;
    [Authored] internal float _radius = 0.5f;
    [Authored] internal Vector3 _boxSize = Vector3.One;

    [Authored] internal float _gravity;
    [Authored] internal float _drag;

    /// <summary>How much of the emitter's own motion particles take along.</summary>
    [Authored] internal float _inheritedVelocity;
    [Authored(Optional = true)] internal AnimationCurve? _sizeOverLife;
    [Authored(Optional = true)] internal ParticleColors? _colorOverLife;

    /// <summary>Draws pictures along their flight, longer by the way of so many seconds. 0 keeps them square.</summary>
    [Authored] internal float _stretch;

    /// <summary>Seconds of one round. What doesn't loop ends after one.</summary>
    public float Duration { get => _duration; set => _duration = value; }
    public bool Loops { get => _loops; set => _loops = value; }

    /// <summary>Begins by itself whenever its object becomes active.</summary>
    public bool PlaysOnActivation { get => _playsOnActivation; set => _playsOnActivation = value; }

    /// <summary>How many particles live at most. With so many, no more are born.</summary>
    public int MaxParticles { get => _maxParticles; set => _maxParticles = Math.Max(0, value); }

    /// <summary>How fast time runs for the system, beside the game's own time.</summary>
    public float SimulationSpeed { get => _simulationSpeed; set => _simulationSpeed = MathF.Max(0f, value); }
    public ParticleSpace Space { get => _space; set => _space = value; }

    /// <summary>How many particles are born each second.</summary>
    public ParticleRange Rate { get => _rate; set => _rate = value; }
    public List<ParticleBurst> Bursts => _bursts;

    /// <summary>In seconds.</summary>
    public ParticleRange StartLifetime { get => _startLifetime; set => _startLifetime = value; }
    public ParticleRange StartSpeed { get => _startSpeed; set => _startSpeed = value; }

    /// <summary>The width of a particle's picture.</summary>
    public ParticleRange StartSize { get => _startSize; set => _startSize = value; }

    public ParticleShape Shape { get => _shape; set => _shape = value; }

    /// <summary>How fast particles fall, as a part of the earth's pull; less than 0 rises.</summary>
    public float Gravity { get => _gravity; set => _gravity = value; }

    /// <summary>The part of its speed that a particle loses in a second, roughly.</summary>
    public float Drag { get => _drag; set => _drag = value; }

    /// <summary>Multiplies the size, over an age from 0 to 1.</summary>
    public AnimationCurve? SizeOverLife { get => _sizeOverLife; set => _sizeOverLife = value; }

    /// <summary>Gives each particle a colour somewhere between two.</summary>
    public void SetStartColors(Color one, Color other) => (_startColor, _otherColor) = (one, other);
}
