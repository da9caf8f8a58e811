/*
 * Holds what is known about the deformation of one scene object: its side, its part of the block,
 * a set of flags, and its renderer with the materials. The bool properties are views of bits in
 * DeformFlags, so merging or copying that one field carries all of them. CreateCache and Create
 * fill the data, CopyTo hands it to a BlockModel, and Reset empties it. The name is fetched on
 * first use and kept until the object is set again or the data is reset.
 */
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>The data that the deformers need about an object in a block.</summary>
public partial class BlockData : IEquatable<BlockData>
{
    /// <summary>
    /// The kind of decor, for example "Barrier". Set for locators, which mark positions for decor, and for the objects that are placed there.
    /// </summary>
    public string? BankName;
    /// <summary>
    /// Undefined means that the name gives no side; Create then takes the parent's.
    /// </summary>
    public DeformLocation DeformLocation = DeformLocation.Undefined;
    /// <summary>
    /// If this is Undefined in the cache, Create uses the parent's part, or Side if there is no
    /// parent.
    /// </summary>
    public DeformPart DeformPart = DeformPart.Undefined;
    public DeformFlags DeformFlags;

    [DtdSerializeField, DontWrite]
    private SceneObject? _sceneObject;
    private string? _name;
    private Renderer? _renderer;
    /// <summary>
    /// Create and CopyTo pass on the reference, so several instances can share this array. Replace
    /// the array instead of changing its elements.
    /// </summary>
    private Material?[] _rendererMaterials = [];

    public SceneObject? SceneObject => _sceneObject;
    /// <summary>
    /// Renaming the scene object later has no effect here until _SetSceneObject clears the kept
    /// name.
    /// </summary>
    public string Name => _name ??= _sceneObject == null ? "" : _sceneObject.Name;
    public Renderer? Renderer => _renderer;

    /// <summary>The object's materials, with the replacement textures of the track's environment.</summary>
    public Material?[] RendererMaterials => _rendererMaterials;
    public Transform? Transform => _sceneObject?.Transform;

    public bool NotMergeable
    {
        get => HasFlag(DeformFlags.NotMergeable);
        set => SetFlag(DeformFlags.NotMergeable, value);
    }

    public bool IsLocator
    {
        get => HasFlag(DeformFlags.IsLocator);
        set => SetFlag(DeformFlags.IsLocator, value);
    }

    /// <summary>
    /// Create sets this below a locator, and the merged flags carry it on to deeper descendants.
    /// </summary>
    public bool IsLocatorChild
    {
        get => HasFlag(DeformFlags.IsLocatorChild);
        set => SetFlag(DeformFlags.IsLocatorChild, value);
    }

    public bool LockY
    {
        get => HasFlag(DeformFlags.LockY);
        set => SetFlag(DeformFlags.LockY, value);
    }

    public bool Objects
    {
        get => HasFlag(DeformFlags.Objects);
        set => SetFlag(DeformFlags.Objects, value);
    }

    public bool Transition
    {
        get => HasFlag(DeformFlags.Transition);
        set => SetFlag(DeformFlags.Transition, value);
    }

    public bool Scale
    {
        get => HasFlag(DeformFlags.Scale);
        set => SetFlag(DeformFlags.Scale, value);
    }

    public bool AmbiantOccluder
    {
        get => HasFlag(DeformFlags.AmbiantOccluder);
        set => SetFlag(DeformFlags.AmbiantOccluder, value);
    }

    public bool NotDeformable
    {
        get => HasFlag(DeformFlags.NotDeformable);
        set => SetFlag(DeformFlags.NotDeformable, value);
    }

    public bool Pivot
    {
        get => HasFlag(DeformFlags.Pivot);
        set => SetFlag(DeformFlags.Pivot, value);
    }

    /// <summary>
    /// Set for locators, animated objects and objects with a LodGroup. Create takes it from the
    /// object's own cache, not from the parent.
    /// </summary>
    public bool NoChildren
    {
        get => HasFlag(DeformFlags.NoChildren);
        set => SetFlag(DeformFlags.NoChildren, value);
    }

    public bool Animated
    {
        get => HasFlag(DeformFlags.Animated);
        set => SetFlag(DeformFlags.Animated, value);
    }

    public bool Collision
    {
        get => HasFlag(DeformFlags.Collision);
        set => SetFlag(DeformFlags.Collision, value);
    }

    public bool LocWater
    {
        get => HasFlag(DeformFlags.LocWater);
        set => SetFlag(DeformFlags.LocWater, value);
    }

    public bool Audio
    {
        get => HasFlag(DeformFlags.Audio);
        set => SetFlag(DeformFlags.Audio, value);
    }

    public bool LodGroup
    {
        get => HasFlag(DeformFlags.LodGroup);
        set => SetFlag(DeformFlags.LodGroup, value);
    }

    /// <summary>Returns whether any of the flags is set.</summary>
    public bool HasFlag(DeformFlags flags) => (DeformFlags & flags) != 0;

    /// <summary>
    /// Only adds flags, so those from an earlier object stay until Reset or an assignment to
    /// DeformFlags.
    /// </summary>
    public void SetFlag(DeformFlags flags) => DeformFlags |= flags;

    /// <summary>
    /// Changes only the given bits: with Pivot and LockY set, disabling Pivot leaves LockY.
    /// </summary>
    public void SetFlag(DeformFlags flags, bool enable) => DeformFlags = enable ? DeformFlags | flags : DeformFlags & ~flags;

    public T? GetComponent<T>()
        where T : class
    {
        return _sceneObject?.GetComponent<T>();
    }

    public T[] GetComponents<T>()
        where T : class
    {
        return _sceneObject?.GetComponents<T>() ?? [];
    }

    /// <summary>
    /// Clears the name so that the next access reads the new object's. Flags, renderer and
    /// materials still describe the previous object until the caller updates them.
    /// </summary>
    internal void _SetSceneObject(SceneObject? sceneObject)
    {
        _sceneObject = sceneObject;
        _name = null;
    }

    /// <summary>
    /// Resets the same fields that CopyTo copies. A new field belongs in both, or old values remain
    /// after a reset or a copy.
    /// </summary>
    public virtual void Reset()
    {
        BankName = null;
        _name = null;
        _sceneObject = null;
        _renderer = null;
        _rendererMaterials = [];
        DeformLocation = DeformLocation.Undefined;
        DeformPart = DeformPart.Undefined;
        DeformFlags = DeformFlags.None;
    }

    public virtual void CopyTo(BlockModel target)
    {
        BlockData data = target;
        data._sceneObject = _sceneObject;
        data._name = _name;
        data.BankName = BankName;
        data.DeformLocation = DeformLocation;
        data.DeformPart = DeformPart;
        data.DeformFlags = DeformFlags;
        data._renderer = _renderer;
        data._rendererMaterials = _rendererMaterials;
    }

    /// <summary>
    /// Bank name, renderer and materials aren't compared, so two instances that differ only in
    /// these are equal.
    /// </summary>
    public bool Equals(BlockData? other) =>
        other is not null
        && _sceneObject == other._sceneObject
        && (DeformLocation, DeformPart, DeformFlags) == (other.DeformLocation, other.DeformPart, other.DeformFlags);

    public override bool Equals(object? obj) => Equals(obj as BlockData);

    /// <summary>
    /// Built from the same four values as Equals, which can all change. An instance that is changed
    /// while it is a key in a hash table can no longer be found reliably.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(_sceneObject?.InstanceId, DeformLocation, DeformPart, DeformFlags);
}
