/*
 * Advances one particle by one frame. ScreenParticleUpdater integrates the motion, lets
 * ScreenParticleShape adjust the rotation and then runs the active effectors in list order, so a
 * later one sees the changes of those before it. The collection keeps its effectors in a normal
 * list while in use and converts them to a byte array for storage.
 */
using Zorvik.Serialization;

namespace Zorvik.Graphics;

/// <summary>Changes one property of each particle in each frame.</summary>
public abstract class IScreenParticleEffector
{
    [DtdSerializeField]
    private bool _unfolded;

    [DtdSerializeField]
    private bool _isActive;

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    /// <summary>Whether the effector is applied. Content has to enable it.</summary>
    public bool IsActive
    {
        get => _isActive;
        set => _isActive = value;
    }

    public abstract void ApplyEffect(ScreenParticle particle, ScreenParticleRuntimeContext context);
}

/// <summary>A list of effectors of different classes that content can store.</summary>
[Storable]
public sealed class ScreenParticleEffectorCollection : IBeforeStore, IAfterLoad
{
    [Authored]
    internal bool _unfolded;

    /// <summary>
    /// Stored form of the effector list. It is rewritten only in BeforeStore, so it lags behind
    /// changes to the list until then.
    /// </summary>
    [Authored]
    internal byte[] _byteContent = [];

    private List<IScreenParticleEffector> _effectors = [];

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    /// <summary>
    /// Returns the working list itself, so changes made through it also affect Count, Get and what
    /// gets stored.
    /// </summary>
    public List<IScreenParticleEffector> Content => _effectors;
    public int Count => _effectors.Count;

    public void Add(IScreenParticleEffector effector) => _effectors.Add(effector);

    public IScreenParticleEffector Get(int index) => _effectors[index];

    void IBeforeStore.BeforeStore() => _byteContent = NewSerializer().Serialize(_effectors);

    void IAfterLoad.AfterLoad()
    {
        // An empty array, as in a new collection, keeps the current list. A null result is
        // replaced with an empty list, because Count and the other members access the list without
        // a check.
        if (_byteContent.Length > 0)
            _effectors = NewSerializer().Deserialize<List<IScreenParticleEffector>>(_byteContent) ?? [];
    }

    private static EngineDtdSerializer NewSerializer() => new(buildMode: false, inGameEditor: false, version: 1);
}

/// <summary>Rotates particles.</summary>
[Storable]
public class ScreenParticleShape
{
    [Authored]
    internal bool _unfolded;

    [Authored]
    internal bool _alignWithDirection;

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    /// <summary>Whether particles rotate so that their lower end points in the direction of movement.</summary>
    public bool AlignWithDirection
    {
        get => _alignWithDirection;
        set => _alignWithDirection = value;
    }

    public virtual void Update(ScreenParticle particle, ScreenParticleRuntimeContext context)
    {
        if (!_alignWithDirection)
            return;
        Vector2 velocity = particle.Velocity;
        // Wraps the angle into one turn: a velocity of (1, 0) gives -90 degrees, which becomes
        // 270. A particle at rest has no direction and gets 0.
        particle.Rotation = velocity == default ? 0f : Maths.Repeat(MathF.Atan2(-velocity.X, -velocity.Y) * Maths.ToDegrees, 360f);
    }
}

/// <summary>Moves a particle, then applies the effectors in order.</summary>
[Storable]
public class ScreenParticleUpdater
{
    [Authored]
    internal bool _unfolded;

    [Authored]
    internal int _indexAction; // Stored; nothing reads it.

    [Authored]
    internal ScreenParticleEffectorCollection _effectors = new();

    [Authored]
    internal ScreenParticleShape _shape = new();

    public bool Unfolded
    {
        get => _unfolded;
        set => _unfolded = value;
    }

    public int IndexAction
    {
        get => _indexAction;
        set => _indexAction = value;
    }

    public ScreenParticleEffectorCollection Effectors => _effectors;
    public ScreenParticleShape Shape => _shape;

    public virtual void Update(ScreenParticle particle, ScreenParticleRuntimeContext context)
    {
        UpdateCoreParameters(particle, context);
        // Null entries are skipped as well as inactive ones, since the pattern matches neither.
        for (int i = 0; i < _effectors.Count; i++)
            if (_effectors.Get(i) is { IsActive: true } effector)
                effector.ApplyEffect(particle, context);
    }

    /// <summary>Moves and rotates the particle. The effectors then set its acceleration for the next frame.</summary>
    public virtual void UpdateCoreParameters(ScreenParticle particle, ScreenParticleRuntimeContext context)
    {
        // The velocity has to change before the position, so that FinalVelocity is read after this
        // step. An acceleration of 10 over 0.1 s adds 1 to the velocity.
        particle.Velocity += particle.Acceleration * context.DeltaTime;
        particle.Position += particle.FinalVelocity * context.DeltaTime;
        particle.Rotation += particle.RotationRate * context.DeltaTime;
        // Comes after the rotation rate, so an aligned shape overrides the spin that was just
        // added.
        _shape.Update(particle, context);
        // Cleared after it was used and before the effectors run. Otherwise contributions that
        // effectors add would pile up from frame to frame.
        particle.Acceleration = default;
    }
}
