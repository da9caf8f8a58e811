namespace Engine;

/// <summary>Whether a collider is part of the ground or a wall. Other colliders can ignore either kind.</summary>
public enum SurfaceKind
{
    None,
    Ground,
    Wall,
}

/// <summary>
/// A shape for collisions and rays. It belongs to the nearest body on its object or an ancestor. Without a body, it is static. Mesh colliders are
/// always static.
/// </summary>
public abstract partial class Collider : Component
{
    [Authored]
    internal PhysicsMaterial? _material;

    [Authored]
    internal SurfaceKind _surface;

    [Authored]
    internal bool _ignoresGround;

    [Authored]
    internal bool _ignoresWalls;

    /// <summary>Index among the static colliders, or -1.</summary>
    internal int Slot = -1;

    private bool _ownsMaterial;
    private HashSet<Collider>? _ignoredWallColliders;

    /// <summary>The body to which this collider belongs; null if it is static.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>The material, which other colliders may share.</summary>
    public PhysicsMaterial? SharedMaterial
    {
        get => _material.Alive;
        set
        {
            _material = value;
            _ownsMaterial = false;
        }
    }

    /// <summary>A copy of the material for this collider only, created by the first access.</summary>
    public PhysicsMaterial Material
    {
        get
        {
            if (_ownsMaterial && _material != null)
                return _material;
            _material = _material == null ? DataAsset.Create<PhysicsMaterial>() : _material.Copy();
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
        set
        {
            if (_surface == value)
                return;
            _surface = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Whether the collider passes through all ground surfaces, including those that are added later.</summary>
    public bool IgnoresGround
    {
        get => _ignoresGround;
        set
        {
            if (_ignoresGround == value)
                return;
            _ignoresGround = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Whether the collider passes through all walls. Setting it to false also undoes <see cref="IgnoreWall"/>.</summary>
    public bool IgnoresWalls
    {
        get => _ignoresWalls;
        set
        {
            if (!value)
                _ignoredWallColliders = null;
            if (_ignoresWalls == value)
                return;
            _ignoresWalls = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Lets the collider pass through this wall until <see cref="IgnoresWalls"/> is set to false.</summary>
    public void IgnoreWall(Collider wall) => (_ignoredWallColliders ??= []).Add(wall);

    /// <summary>The axis-aligned bounding box in world space.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Casts a ray against this collider and all others of its body.</summary>
    public bool RayCast(Ray ray, float length, out RayHit hit) => Physics.RayCast(this, ray, length, out hit);

    internal bool Ignores(Collider other) =>
        (_ignoresGround && other._surface == SurfaceKind.Ground)
        || (_ignoresWalls && other._surface == SurfaceKind.Wall)
        || _ignoredWallColliders?.Contains(other) == true;

    /// <summary>Adds the collider to the nearest live body, or to the static colliders.</summary>
    internal void Attach()
    {
        Detach();
        if (!IsActiveAndEnabled)
            return;
        Body = FindBody();
        if (Body is not null)
            Body.Add((SolidCollider)this);
        else
            Physics.AddStatic(this);
    }

    internal void Detach()
    {
        if (Body is not null)
            Body.Remove((SolidCollider)this);
        else
            Physics.RemoveStatic(this);
        Body = null;
    }

    /// <summary>Updates the physics after a change of the shape.</summary>
    private protected void Reshape()
    {
        if (Body is not null)
            Body.MarkReshaped();
        else
            Physics.MarkReshaped(this);
    }

    private protected virtual RigidBody? FindBody() => null;

    protected override void OnEnable() => Attach();

    protected override void OnDisable() => Detach();

    protected override void OnParentChanged()
    {
        if (IsActiveAndEnabled && !ReferenceEquals(FindBody(), Body))
            Attach();
    }
}

/// <summary>A collider with a volume, which can be part of a moving body.</summary>
public abstract class SolidCollider : Collider
{
    /// <summary>The shape in the physics library; null while the collider isn't part of the simulation.</summary>
    internal ColliderShape? Shape;

    public sealed override Bounds Bounds =>
        Body is null
            ? OwnSolid.RelativeTo(Transform, null).Bounds
            : OwnSolid.RelativeTo(Transform, Body.Transform).WithPose(Body.Position, Body.Rotation).Bounds;

    /// <summary>The shape relative to its object. The object's scale is applied to the size, but not to the centre.</summary>
    internal abstract Solid OwnSolid { get; }

    private protected sealed override RigidBody? FindBody()
    {
        for (Transform? at = Transform; at is not null; at = at.Parent)
            if (at.SceneObject.GetComponent<RigidBody>() is { IsLive: true } body)
                return body;
        return null;
    }

    private protected static Vector3 Absolute(Vector3 v) => new(MathF.Abs(v.X), MathF.Abs(v.Y), MathF.Abs(v.Z));
}
