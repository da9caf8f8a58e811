namespace Engine;

/// <summary>What a surface is for the bodies above it. Colliders can ignore all of one kind at once.</summary>
public enum SurfaceKind
{
    None,
    Ground,
    Wall,
}

/// <summary>A shape that bodies and rays meet. It belongs to the nearest body on its object or above; without one it stands still.</summary>
public abstract partial class Collider : Component
{
    [Authored(Optional = true)] internal PhysicsMaterial? _material;
    [Authored] internal SurfaceKind _surface;
    [Authored] internal bool _ignoresGround, _ignoresWalls;

    /// <summary>Place among the things that stand still, or -1.</summary>
    internal int Slot = -1;

    private bool _ownsMaterial;
    private HashSet<Collider>? _ignoredWallColliders;

    /// <summary>The body that this collider is a part of, or null.</summary>
    public RigidBody? Body { get; private set; }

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
            if (_ownsMaterial && _material != null) return _material;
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
            if (_surface == value) return;
            _surface = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Passes through everything that counts as ground, also through what is added later.</summary>
    public bool IgnoresGround
    {
        get => _ignoresGround;
        set
        {
            if (_ignoresGround == value) return;
            _ignoresGround = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Passes through everything that counts as a wall, also through what is added later. Who doesn't passes through no single one either.</summary>
    public bool IgnoresWalls
    {
        get => _ignoresWalls;
        set
        {
            if (!value) _ignoredWallColliders = null;
            if (_ignoresWalls == value) return;
            _ignoresWalls = value;
            Physics.ClearContacts(this);
        }
    }

    /// <summary>Passes through this wall, whatever holds for others.</summary>
    public void IgnoreWall(Collider wall) => (_ignoredWallColliders ??= []).Add(wall);

    /// <summary>The box along the world's axes around this collider.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Casts a ray against this collider alone.</summary>
    public bool RayCast(Ray ray, float length, out RayHit hit) => Physics.RayCast(this, ray, length, out hit);

    internal bool Ignores(Collider other) =>
        (_ignoresGround && other._surface == SurfaceKind.Ground) || (_ignoresWalls && other._surface == SurfaceKind.Wall)
        || _ignoredWallColliders?.Contains(other) == true;

    /// <summary>Joins the nearest live body, or the things that stand still.</summary>
    internal void Attach()
    {
        Detach();
        if (!IsActiveAndEnabled) return;
        Body = FindBody();
        if (Body is not null) Body.Add((SolidCollider)this);
        else Physics.AddStatic(this);
    }

    internal void Detach()
    {
        if (Body is not null) Body.Remove((SolidCollider)this);
        else Physics.RemoveStatic(this);
        Body = null;
    }

    /// <summary>Takes over a changed shape.</summary>
    private protected void Reshape()
    {
        if (Body is not null) Body.MarkReshaped();
        else Physics.MarkReshaped(this);
    }

    private protected virtual RigidBody? FindBody() => null;

    protected override void OnEnable() => Attach();
    protected override void OnDisable() => Detach();

    protected override void OnParentChanged()
    {
        if (IsActiveAndEnabled && !ReferenceEquals(FindBody(), Body)) Attach();
    }
}

/// <summary>A collider with an inside, which may be part of a moving body.</summary>
public abstract class SolidCollider : Collider
{
    /// <summary>This collider's place within its body.</summary>
    internal ColliderShape? Shape;

    public sealed override Bounds Bounds => Body is null
        ? OwnSolid.RelativeTo(Transform, null).Bounds
        : OwnSolid.RelativeTo(Transform, Body.Transform).WithPose(Body.Position, Body.Rotation).Bounds;

    /// <summary>The shape around the object's origin and along its axes, with the object's scale in its sizes only.</summary>
    internal abstract Solid OwnSolid { get; }

    private protected sealed override RigidBody? FindBody()
    {
        for (Transform? at = Transform; at is not null; at = at.Parent)
            if (at.SceneObject.GetComponent<RigidBody>() is { IsLive: true } body) return body;
        return null;
    }

    private protected static Vector3 Absolute(Vector3 v) => new(MathF.Abs(v.X), MathF.Abs(v.Y), MathF.Abs(v.Z));
}
