namespace Engine;

/// <summary>What a surface is for the bodies above it. Colliders can ignore all of one kind at once.</summary>
public enum SurfaceKind
{
    None,
    Ground,
    Wall,
}

/// <summary>A shape that bodies and rays meet. It belongs to the body on its object or the nearest one above; without one it stands still.</summary>
public abstract partial class Collider : Component
{
    [Authored(Optional = true)] internal PhysicsMaterial? _material;
    [Authored] internal SurfaceKind _surface;

    private bool _ownsMaterial;

    /// <summary>The body that this collider is a part of, or null.</summary>
    public RigidBody? Body { get; internal set; }

    /// <summary>The material itself, which other colliders may share.</summary>
    public PhysicsMaterial? SharedMaterial
    {
        get => _material == null ? null : _material;
        set
        {
            _material = value;
            _ownsMaterial = false;
        }
    }

    /// <summary>This collider's own material: a copy of the shared one, made when first read.</summary>
    public PhysicsMaterial Material
    {
        get
        {
            if (_ownsMaterial && _material != null) return _material!;
            _material = _material == null ? DataAsset.Create<PhysicsMaterial>() : _material!.Copy();
            _ownsMaterial = true;
            return _material;
        }
        set
        {
            _material = value;
            _ownsMaterial = true;
        }
    }

    public SurfaceKind Surface
    {
        get => _surface;
        set => _surface = value;
    }

    /// <summary>Passes through everything that counts as ground, also through what is added later.</summary>
    public bool IgnoresGround { get; set; }

    /// <summary>Passes through everything that counts as a wall, also through what is added later.</summary>
    public bool IgnoresWalls { get; set; }

    /// <summary>The box along the world's axes around this collider.</summary>
    public abstract Bounds Bounds { get; }
}
