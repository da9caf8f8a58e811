/*
 * Keeps track of which mesh colliders are ground and which are walls, and finds the surface of a
 * collider through its physics material. OnWake sends the colliders of the object and its children
 * through TryAddMaterial to AddMeshCollider, which marks the collider, files it in one of two sets
 * and raises the matching events. RemoveMeshCollider undoes this for one collider. Code that adds
 * colliders later calls SendUpdatedEvent itself when its group is complete, since adding doesn't
 * raise that event.
 */
namespace Zorvik.TrackNetwork;

/// <summary>
/// Carries no list of changes, so a listener has to query the sender for what it needs.
/// </summary>
public delegate void UpdatedEventHandler(TrackMeshColliderToMaterial sender);
public delegate void AddedGroundMeshColliderEventHandler(TrackMeshColliderToMaterial sender, MeshCollider groundMeshCollider);
public delegate void RemovedGroundMeshColliderEventHandler(TrackMeshColliderToMaterial sender, MeshCollider groundMeshCollider);
/// <summary>
/// Receives a collider that has just entered the set of walls.
/// </summary>
public delegate void AddedWallMeshColliderEventHandler(TrackMeshColliderToMaterial sender, MeshCollider groundMeshCollider);
public delegate void RemovedWallMeshColliderEventHandler(TrackMeshColliderToMaterial sender, MeshCollider groundMeshCollider);

/// <summary>Stores the surface of each mesh collider of a track, by the collider's physics material.</summary>
public sealed partial class TrackMeshColliderToMaterial : Engine.Component
{
    /// <summary>
    /// A collider stores only its physics material, so this is the way back from a collider to its
    /// surface.
    /// </summary>
    private readonly Dictionary<PhysicsMaterial, TrackMaterialData> _physicMaterialToMaterialData = new(capacity: 50);
    /// <summary>
    /// A collider is in at most one of these two sets, because AddMeshCollider takes it out of the
    /// other one first. Colliders are compared by identity.
    /// </summary>
    private readonly HashSet<MeshCollider> _groundMeshColliders = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<MeshCollider> _wallMeshColliders = new(ReferenceEqualityComparer.Instance);
    private Listeners<UpdatedEventHandler> _updatedEventHandler;
    private Listeners<AddedGroundMeshColliderEventHandler> _addedGroundMeshColliderEventHandler;
    private Listeners<RemovedGroundMeshColliderEventHandler> _removedGroundMeshColliderEventHandler;
    private Listeners<AddedWallMeshColliderEventHandler> _addedWallMeshColliderEventHandler;
    private Listeners<RemovedWallMeshColliderEventHandler> _removedWallMeshColliderEventHandler;
    private TrackMaterialData? _defaultMaterialData;
    private TrackMaterialData? _vehicleMaterialData;
    /// <summary>
    /// Cached so that reading it needs no search through the surfaces.
    /// </summary>
    private bool _hasOffRoadMaterial;

    /// <summary>Raised when several colliders have been added to the track, possibly with new surfaces.</summary>
    public event UpdatedEventHandler? UpdatedEventHandler
    {
        add => _updatedEventHandler.Add(value);
        remove => _updatedEventHandler.Remove(value);
    }

    public event AddedGroundMeshColliderEventHandler? AddedGroundMeshColliderEventHandler
    {
        add => _addedGroundMeshColliderEventHandler.Add(value);
        remove => _addedGroundMeshColliderEventHandler.Remove(value);
    }

    public event RemovedGroundMeshColliderEventHandler? RemovedGroundMeshColliderEventHandler
    {
        add => _removedGroundMeshColliderEventHandler.Add(value);
        remove => _removedGroundMeshColliderEventHandler.Remove(value);
    }

    public event AddedWallMeshColliderEventHandler? AddedWallMeshColliderEventHandler
    {
        add => _addedWallMeshColliderEventHandler.Add(value);
        remove => _addedWallMeshColliderEventHandler.Remove(value);
    }

    public event RemovedWallMeshColliderEventHandler? RemovedWallMeshColliderEventHandler
    {
        add => _removedWallMeshColliderEventHandler.Add(value);
        remove => _removedWallMeshColliderEventHandler.Remove(value);
    }

    /// <summary>The surface that was last added as the track's default.</summary>
    public TrackMaterialData? DefaultMaterialData => _defaultMaterialData;

    /// <summary>The surface for contacts between cars. This is the first metal surface that was added, or null if there is none.</summary>
    public TrackMaterialData? VehicleMaterialData => _vehicleMaterialData;
    public bool HasOffRoadMaterial => _hasOffRoadMaterial;

    /// <summary>Adds the surfaces of the mesh colliders on this object and its children.</summary>
    protected override void OnWake()
    {
        // Inactive children are included, so parts that are switched on later already have a
        // surface. Colliders without a renderer or a shared material are passed over.
        foreach (MeshCollider collider in GetComponentsInChildren<MeshCollider>(includeInactive: true))
            if (collider.GetComponent<Renderer>()?.SharedMaterial is { } material)
                TryAddMaterial(collider, material);
        // Sent once after the loop, so listeners see the complete set instead of a half-filled
        // one.
        SendUpdatedEvent();
    }

    protected override void OnDestroy()
    {
        _materialToMaterialData.Clear();
        _physicMaterialToMaterialData.Clear();
        // Clearing the sets directly raises no removed events, unlike RemoveMeshCollider.
        _groundMeshColliders.Clear();
        _wallMeshColliders.Clear();
        _defaultMaterialData = null;
    }

    /// <summary>Assigns a surface to a collider: ground for wheels, or a wall.</summary>
    public void AddMeshCollider(MeshCollider meshCollider, TrackMaterialData materialData)
    {
        // Checked before anything is changed, so a failed call leaves the collider and the sets as
        // they were.
        PhysicsMaterial physicMaterial = materialData.PhysicMaterial
            ?? throw new ArgumentException("The surface has no physics material", nameof(materialData));
        // The collider gets its new surface before any event is raised. A handler that looks the
        // collider up, even in a removed event, finds the new surface.
        meshCollider.SharedMaterial = physicMaterial;
        meshCollider.Surface = materialData.IsGround ? SurfaceKind.Ground : SurfaceKind.Wall;
        _physicMaterialToMaterialData.TryAdd(physicMaterial, materialData);
        // Only the first metal surface is kept; later ones don't replace it.
        if (IsMetalMaterial(materialData.MaterialName))
            _vehicleMaterialData ??= materialData;
        if (materialData.IsGround)
        {
            // A collider that changes from wall to ground raises the removed event for walls
            // first, then the added event for ground, so listeners never count it twice.
            RemoveWall(meshCollider);
            // Add returns false for a collider that is already ground, so a change from one ground
            // surface to another raises no event here.
            if (_groundMeshColliders.Add(meshCollider))
                _addedGroundMeshColliderEventHandler.Alive?.Invoke(this, meshCollider);
        }
        else
        {
            RemoveGround(meshCollider);
            if (_wallMeshColliders.Add(meshCollider))
                _addedWallMeshColliderEventHandler.Alive?.Invoke(this, meshCollider);
        }
    }

    /// <summary>Removes a collider from the track and resets its surface.</summary>
    public void RemoveMeshCollider(MeshCollider meshCollider)
    {
        // Reset before the events are raised, so handlers of the removed events can no longer look
        // up the old surface.
        meshCollider.SharedMaterial = null;
        meshCollider.Surface = SurfaceKind.None;
        RemoveGround(meshCollider);
        RemoveWall(meshCollider);
    }

    /// <summary>
    /// Returns false and null if the collider has no physics material, or one that isn't registered
    /// here, for example after TryRemoveMaterial.
    /// </summary>
    public bool TryGetMaterialDataFromMeshCollider(MeshCollider meshCollider, out TrackMaterialData? materialData)
    {
        materialData = null;
        return meshCollider.SharedMaterial is { } physicMaterial
            && _physicMaterialToMaterialData.TryGetValue(physicMaterial, out materialData);
    }

    public void SendUpdatedEvent() => _updatedEventHandler.Alive?.Invoke(this);

    /// <summary>Sets whether a collider ignores the ground of the track, including ground that is added later.</summary>
    public void IgnoreGroundCollision(Collider collider, bool isGroundCollisionIgnored) =>
        collider.IgnoresGround = isGroundCollisionIgnored;

    /// <summary>
    /// Only sets a flag on the collider; the set of walls and its events stay untouched.
    /// </summary>
    public void IgnoreWallCollision(Collider collider, bool isWallCollisionIgnored) => collider.IgnoresWalls = isWallCollisionIgnored;

    private void RemoveGround(MeshCollider meshCollider)
    {
        if (_groundMeshColliders.Remove(meshCollider))
            _removedGroundMeshColliderEventHandler.Alive?.Invoke(this, meshCollider);
    }

    /// <summary>
    /// Does nothing for a collider that isn't a wall, so callers needn't check first and no false
    /// event is raised.
    /// </summary>
    private void RemoveWall(MeshCollider meshCollider)
    {
        if (_wallMeshColliders.Remove(meshCollider))
            _removedWallMeshColliderEventHandler.Alive?.Invoke(this, meshCollider);
    }
}
