/*
 * Moves, removes and emits the particles of a running system, one step per call of Advance. Move
 * ages the existing particles first, then Emit adds new ones through Spawn, which moves each by
 * its own share of the frame; the other order would move newborns twice. MeasureBounds then renews
 * the bounds and raises _version, by which the drawing code notices the change. Live particles
 * fill the front of _particles, up to ParticleCount, in no lasting order. Once none are left and
 * none will come, Advance takes the system off the stage.
 */
namespace Engine;

public sealed partial class ParticleSystem
{
    /// <summary>In metres per frame. An emitter that moves further was teleported, and leaves no trail.</summary>
    private const float MaxTrailDistance = 20f;

    private Particle[] _particles = [];
    /// <summary>
    /// Fraction of a particle carried over to the next frame. At a rate of 10 and frames of 0.02 s,
    /// each frame adds 0.2, so about every fifth one emits a particle.
    /// </summary>
    private float _emissionRemainder;

    /// <summary>All bursts up to this time in the loop have been emitted. Negative at the very start.</summary>
    private float _lastBurst;
    private uint _random;
    private Vector3 _lastPosition;
    /// <summary>
    /// Set by Register, so also when resuming after a pause: movement made in the meantime leaves
    /// no trail.
    /// </summary>
    private bool _isNew;
    private Bounds _localBounds;
    private int _version;

    internal ReadOnlySpan<Particle> LiveParticles => _particles.AsSpan(0, ParticleCount);

    internal void Advance()
    {
        // The first frame has no movement, because the emitter may only just have been placed.
        float seconds = _isNew ? 0f : Clock.FrameTime * _simulationSpeed;
        Vector3 place = Transform.Position;
        Vector3 way = _isNew ? default : place - _lastPosition;
        _isNew = false;
        _lastPosition = place;
        if (way.SquareLength > MaxTrailDistance * MaxTrailDistance)
            way = default;
        Move(seconds);
        if (_state is State.Playing)
            Emit(seconds, way);
        MeasureBounds();
        if (ParticleCount > 0 || IsEmitting)
            return;
        _state = State.Stopped;
        Time = 0f;
        ParticleStage.Systems.Remove(this, 0);
    }

    private void Begin()
    {
        _emissionRemainder = 0f;
        Time = 0f;
        _lastBurst = -1f;
        // The state survives a restart, so a replay differs from the run before. The last bit is
        // set because the generator could never leave 0.
        if (_random == 0)
            _random = (uint)InstanceId * 0x9E3779B9u | 1u;
    }

    private void Move(float seconds)
    {
        Particle[] particles = _particles;
        Vector3 pull = Physics.Gravity * (_gravity * seconds);
        if (_space is ParticleSpace.Local)
            pull = Transform.InverseTransformDirection(pull);
        // Exponential, so that two steps of 0.01 s slow a particle as much as one of 0.02 s.
        float damping = MathF.Exp(-_drag * seconds);
        int count = ParticleCount;
        int i = 0;
        while (i < count)
        {
            ref Particle particle = ref particles[i];
            particle.RemainingLifetime -= seconds;
            if (particle.RemainingLifetime <= 0f)
            {
                // The last live particle fills the gap. The index stays, because that particle has
                // not been moved yet.
                particle = particles[--count];
                continue;
            }
            particle.Velocity = (particle.Velocity + pull) * damping;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation3D += particle.AngularVelocity3D * seconds;
            i++;
        }
        SetCount(count);
    }

    private void Emit(float seconds, Vector3 way)
    {
        Vector3 motion = seconds > 0f ? way / seconds * _inheritedVelocity : default;

        float from = Time;
        float to = from + seconds;
        if (from < _duration || _loops)
        {
            // Without looping, only the part before the end counts: at 4.99 s of 5 s, a frame of
            // 0.02 s emits for 0.01 s.
            float lasting = _loops ? seconds : MathF.Min(seconds, _duration - from);
            _emissionRemainder += Sample(_rate) * lasting;
            int born = (int)_emissionRemainder;
            _emissionRemainder -= born;
            // Spread the new particles over the frame's duration, so that fast emitters leave an even trail.
            for (int i = 0; i < born; i++)
                Spawn((i + NextRandom()) / born, seconds, way, motion);
        }
        foreach (ParticleBurst burst in _bursts)
        {
            // Begin sets _lastBurst to -1, so a burst at 0 is due even in a first frame that lasts
            // 0 s.
            bool isDue = burst.Time > _lastBurst && burst.Time <= to;
            // This frame may reach the beginning of the next loop.
            bool isDueInNextLoop = _loops && burst.Time <= to - _duration;
            int count = isDue || isDueInNextLoop ? (int)MathF.Round(Sample(burst.Count)) : 0;
            for (int i = 0; i < count; i++)
                Spawn(1f, seconds, way, motion);
        }
        Time = _loops && _duration > 0f ? Maths.Repeat(to, _duration) : to;
        // If a frame runs from 4.99 s to 5.01 s in a loop of 5 s, a burst at 0 has just been
        // emitted. Both values become 0.01, so the next frame doesn't repeat it.
        _lastBurst = Time;
    }

    /// <summary>Emits a particle. The moment runs from 0 at the start of the frame to 1 at its end.</summary>
    private void Spawn(float moment, float seconds, Vector3 way, Vector3 motion)
    {
        // Emit has already deducted these particles from its remainder, so those refused here are
        // lost, not made up for later.
        if (ParticleCount >= _maxParticles)
            return;
        Reserve(ParticleCount + 1);
        (Vector3 at, Vector3 direction) = ChooseStart();
        Vector3 velocity = direction * Sample(_startSpeed);
        if (_space is ParticleSpace.World)
        {
            // Goes back to where the emitter was at that moment: at 0.25 of a move of 4 m, that is
            // 3 m behind.
            at = Transform.TransformPoint(at) - way * (1f - moment);
            velocity = Transform.TransformDirection(velocity) + motion;
        }
        float lived = seconds * (1f - moment);
        float lifetime = Sample(_startLifetime);
        _particles[ParticleCount] = new Particle
        {
            Position = at + velocity * lived,
            Velocity = velocity,
            StartLifetime = lifetime,
            RemainingLifetime = lifetime - lived,
            StartSize = Sample(_startSize),
            StartColor = Color.Lerp(_startColor, _otherColor, NextRandom()),
            AxisOfRotation = Vector3.Up,
            Rotation = Sample(_startRotation),
            AngularVelocity = Sample(_spin),
            RandomSeed = _random,
        };
        // A particle that would have died within this frame is not counted, and the next one
        // overwrites it.
        if (lifetime > lived)
            SetCount(ParticleCount + 1);
    }

    private (Vector3 Place, Vector3 Direction) ChooseStart()
    {
        switch (_shape)
        {
            case ParticleShape.Cone:
            {
                (float sin, float cos) = MathF.SinCos(NextRandom() * 2f * MathF.PI);
                // The root spreads particles evenly over the disc. The same number sets the angle,
                // so those at the rim lean outwards the most.
                float out01 = MathF.Sqrt(NextRandom());
                (float spread, float ahead) = MathF.SinCos(_angle * out01 * Maths.ToRadians);
                return (new Vector3(cos, sin, 0f) * (_radius * out01), new Vector3(cos * spread, sin * spread, ahead));
            }
            case ParticleShape.Sphere or ParticleShape.HalfSphere:
            {
                float z = NextRandom() * 2f - 1f;
                if (_shape is ParticleShape.HalfSphere)
                    z = MathF.Abs(z);
                (float sin, float cos) = MathF.SinCos(NextRandom() * 2f * MathF.PI);
                float side = MathF.Sqrt(MathF.Max(0f, 1f - z * z));
                var direction = new Vector3(cos * side, sin * side, z);
                // The cube root spreads particles evenly through the volume: an eighth of them
                // start within half the radius.
                return (direction * (_radius * MathF.Cbrt(NextRandom())), direction);
            }
            case ParticleShape.Box:
            {
                float x = NextRandom() - 0.5f;
                float y = NextRandom() - 0.5f;
                float z = NextRandom() - 0.5f;
                return (new Vector3(x * _boxSize.X, y * _boxSize.Y, z * _boxSize.Z), Vector3.Forward);
            }
            default:
                return (default, Vector3.Forward);
        }
    }

    /// <summary>
    /// Returns a random number from 0 to 1. Uses a separate generator, so that particles don't change the random numbers of the game.
    /// </summary>
    private float NextRandom()
    {
        _random ^= _random << 13;
        _random ^= _random >> 17;
        _random ^= _random << 5;
        // Keeps the upper 24 bits, which a float holds exactly, so the result stays below 1.
        return (_random >> 8) / 16777216f;
    }

    private float Sample(ParticleRange range) => range.Min == range.Max ? range.Min : range.Min + (range.Max - range.Min) * NextRandom();

    private void Reserve(int count)
    {
        if (count <= _particles.Length)
            return;
        int room = Math.Min(Math.Max(16, _particles.Length * 2), _maxParticles);
        Array.Resize(ref _particles, Math.Max(count, room));
    }

    private void MeasureBounds()
    {
        _version++;
        if (ParticleCount == 0)
            return;
        Vector3 low = _particles[0].Position;
        Vector3 high = low;
        float size = 0f;
        float speed = 0f;
        foreach (ref readonly Particle particle in LiveParticles)
        {
            low = Vector3.Min(low, particle.Position);
            high = Vector3.Max(high, particle.Position);
            size = MathF.Max(size, particle.StartSize);
            speed = MathF.Max(speed, particle.Velocity.SquareLength);
        }
        _localBounds = Bounds.FromMinMax(low, high);
        float growth = 1f;
        if (_sizeOverLife is not null)
            foreach (Keyframe key in _sizeOverLife.Keys)
                growth = MathF.Max(growth, key.Value);
        // A rotating particle extends as far as its corners.
        _localBounds.Expand(size * growth * 1.5f + MathF.Sqrt(speed) * _stretch);
    }
}
