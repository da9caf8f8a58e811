/*
 * Records the particles of a ParticleSystem in a frame and puts them back when the frame is read.
 * A frame begins with the active and stopped flags; only a system that isn't stopped adds its
 * time, the particle count and the particles. During a rewind the system is paused or stopped, and
 * its particles are replaced with those of each frame. StopRewinding then plays or clears the
 * system, depending on the last frame and on _stopAfterRewinding. Writing and reading share one
 * particle buffer and must keep to the same order of fields.
 */
using System.Diagnostics.CodeAnalysis;
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Rewinds smoke, dust and sparks particle by particle.</summary>
public sealed class ParticleSystemRewindUserData : IRewinderUserData
{
    /// <summary>
    /// The bytes that Write produces for one particle: five vectors of 12, five floats of 4, the
    /// seed with 4 and the color with 4 make 88. Must change with the fields in Write and Read.
    /// </summary>
    private const int ParticleSize = 88;

    // Two flags, the system's time and the particle count.
    private const int HeaderSize = 10;

    private readonly bool _stopAfterRewinding;
    /// <summary>
    /// Taken once at creation. Both the buffer and the reported data size follow from it, and a
    /// later change of MaxParticles alters neither.
    /// </summary>
    private readonly int _maxParticleCount;
    private readonly Particle[] _particles;
    private ParticleSystem? _particleSystem;
    /// <summary>
    /// This flag and the next describe the frame that was last written or read. StopRewinding uses
    /// them to decide how the system goes on.
    /// </summary>
    private bool _isActive;
    /// <summary>
    /// Until a frame has been written or read, the system counts as stopped, so StopRewinding would
    /// clear it and not play it.
    /// </summary>
    private bool _isStopped = true;

    private ParticleSystemRewindUserData(ParticleSystem particleSystem, bool stopAfterRewinding)
    {
        _particleSystem = particleSystem;
        _stopAfterRewinding = stopAfterRewinding;
        _maxParticleCount = particleSystem.MaxParticles;
        _particles = new Particle[_maxParticleCount];
        _isActive = particleSystem.SceneObject.ActiveInHierarchy;
    }

    public static ParticleSystemRewindUserData[] Create(
        ParticleSystem?[] particleSystems,
        bool excludeInactiveSceneObjects,
        bool stopAfterRewinding
    )
    {
        var created = new List<ParticleSystemRewindUserData>(particleSystems.Length);
        foreach (ParticleSystem? system in particleSystems)
            if (TryCreate(system, excludeInactiveSceneObjects, stopAfterRewinding, out ParticleSystemRewindUserData? one))
                created.Add(one);
        return [.. created];
    }

    /// <summary>Creates a recorder for a particle system. Returns false for a system that can't show any particles.</summary>
    /// <param name="particleSystem">The system to record.</param>
    /// <param name="excludeInactiveSceneObjects">Whether to refuse systems on inactive objects.</param>
    /// <param name="stopAfterRewinding">Whether the system is cleared and stopped after a rewind instead of continuing.</param>
    /// <param name="userData">The recorder.</param>
    public static bool TryCreate(
        ParticleSystem? particleSystem,
        bool excludeInactiveSceneObjects,
        bool stopAfterRewinding,
        [NotNullWhen(true)] out ParticleSystemRewindUserData? userData
    )
    {
        userData = null;
        if (particleSystem == null || particleSystem.MaxParticles == 0)
            return false;
        if (excludeInactiveSceneObjects && !particleSystem.SceneObject.ActiveInHierarchy)
            return false;
        userData = new ParticleSystemRewindUserData(particleSystem, stopAfterRewinding);
        return true;
    }

    /// <summary>
    /// The maximum: 100 particles need 88 * 100 + 10 = 8810 bytes. A stopped system writes only its
    /// two flags, 2 bytes.
    /// </summary>
    public int GetRewindDataSize() => ParticleSize * _maxParticleCount + HeaderSize;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        if (_particleSystem == null)
            return false;
        _isActive = _particleSystem.SceneObject.ActiveInHierarchy;
        _isStopped = _particleSystem.IsStopped;
        writer.Write(_isActive);
        writer.Write(_isStopped);
        // TryReadRewindData must return at the same point, since a stopped frame has no time,
        // count or particles.
        if (_isStopped)
            return true;
        writer.Write(_particleSystem.Time);
        // Fills the start of the buffer and returns the number of particles. Entries from that
        // number on are left from earlier frames and must not be written.
        int count = _particleSystem.GetParticles(_particles);
        writer.Write(count);
        for (int i = 0; i < count; i++)
            Write(writer, in _particles[i]);
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        if (_particleSystem == null)
            return false;
        _isActive = reader.ReadBoolean();
        _isStopped = reader.ReadBoolean();
        // Removes the particles of the frame shown before. This matters most for a stopped frame,
        // where no SetParticles follows to replace them.
        _particleSystem.Clear(withChildren: false);
        if (_isStopped)
        {
            _particleSystem.Stop();
            return true;
        }
        // If the system was stopped in the previously loaded frame, it is no longer paused. Pause it again, so that the particles don't move on their
        // own.
        if (!_particleSystem.IsPaused)
            _particleSystem.Pause(withChildren: false);
        _particleSystem.Time = reader.ReadSingle();
        int count = reader.ReadInt32();
        for (int i = 0; i < count; i++)
            Read(reader, ref _particles[i]);
        // Passes only the entries just read. If the frame before had 50 particles and this one has
        // 20, entries 20 to 49 still hold old particles.
        _particleSystem.SetParticles(_particles.AsSpan(0, count));
        return true;
    }

    public void StartRewinding()
    {
        if (_particleSystem != null && !_particleSystem.IsPaused)
            _particleSystem.Pause();
    }

    public void StopRewinding()
    {
        if (_particleSystem == null)
            return;
        // Reading a frame only stores the active flag. It is applied here, once, with the value of
        // the last frame, before the system is played or stopped.
        _particleSystem.SceneObject.SetActive(_isActive);
        // Play needs both conditions: the system may continue after a rewind, and it was running
        // in the last frame. Otherwise it is stopped and its particles are removed, including
        // those of its children.
        if (!_stopAfterRewinding && !_isStopped)
            _particleSystem.Play();
        else
            _particleSystem.Stop(withChildren: true, clear: true);
    }

    public void DestroyRewindData() => _particleSystem = null;

    /// <summary>
    /// Read takes the fields in exactly this order. A swapped or missing field would shift all data
    /// after it, including that of the following particles.
    /// </summary>
    private static void Write(SerializationWriter writer, in Particle particle)
    {
        writer.Write(particle.AngularVelocity);
        particle.AngularVelocity3D.Serialize(writer);
        particle.AxisOfRotation.Serialize(writer);
        writer.Write(particle.RemainingLifetime);
        particle.Position.Serialize(writer);
        writer.Write(particle.RandomSeed);
        writer.Write(particle.Rotation);
        particle.Rotation3D.Serialize(writer);
        particle.StartColor.Serialize(writer);
        writer.Write(particle.StartLifetime);
        writer.Write(particle.StartSize);
        particle.Velocity.Serialize(writer);
    }

    /// <summary>
    /// Overwrites an existing buffer entry. Fields that aren't listed here keep the values the
    /// entry had before.
    /// </summary>
    private static void Read(SerializationReader reader, ref Particle particle)
    {
        particle.AngularVelocity = reader.ReadSingle();
        particle.AngularVelocity3D.Deserialize(reader);
        particle.AxisOfRotation.Deserialize(reader);
        particle.RemainingLifetime = reader.ReadSingle();
        particle.Position.Deserialize(reader);
        particle.RandomSeed = reader.ReadUInt32();
        particle.Rotation = reader.ReadSingle();
        particle.Rotation3D.Deserialize(reader);
        particle.StartColor.Deserialize(reader);
        particle.StartLifetime = reader.ReadSingle();
        particle.StartSize = reader.ReadSingle();
        particle.Velocity.Deserialize(reader);
    }
}
