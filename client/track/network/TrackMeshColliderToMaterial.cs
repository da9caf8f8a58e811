namespace Zorvik.TrackNetwork;

/// <summary>Knows the surface of every mesh collider of a track, by the collider's physics material.</summary>
public sealed partial class TrackMeshColliderToMaterial : Engine.Component
{
    private readonly Dictionary<PhysicsMaterial, TrackMaterialData> _physicMaterialToMaterialData = new(capacity: 50);

    /// <summary>A wall has joined the track.</summary>
    public event Action<TrackMeshColliderToMaterial, MeshCollider>? AddedWallMeshColliderEventHandler;

    /// <summary>The track has got another kind of surface.</summary>
    public event Action<TrackMeshColliderToMaterial>? UpdatedEventHandler;

    /// <summary>Of all surfaces that the track has.</summary>
    public IReadOnlyCollection<string> MaterialNames => [.. _physicMaterialToMaterialData.Values.Select(static data => data.MaterialName).Distinct()];

    /// <summary>The surface of vehicles, for contacts with them.</summary>
    public TrackMaterialData? VehicleMaterialData { get; private set; }

    /// <summary>All that lies below belongs to the track from the start.</summary>
    protected override void OnWake()
    {
        foreach (MeshCollider collider in GetComponentsInChildren<MeshCollider>(includeInactive: true))
            if (collider.GetComponent<Renderer>()?.SharedMaterial is { } material) TryAddMaterial(collider, material);
    }

    /// <summary>Makes a collider the given surface: ground that carries wheels, or a wall.</summary>
    public void AddMeshCollider(MeshCollider meshCollider, TrackMaterialData materialData)
    {
        PhysicsMaterial physicMaterial = materialData.PhysicMaterial
            ?? throw new ArgumentException("The surface has no physics material", nameof(materialData));
        meshCollider.SharedMaterial = physicMaterial;
        meshCollider.Surface = materialData.IsGround ? SurfaceKind.Ground : SurfaceKind.Wall;
        bool isNew = _physicMaterialToMaterialData.TryAdd(physicMaterial, materialData);
        if (materialData.MaterialName.Contains("Metal", StringComparison.Ordinal)) VehicleMaterialData ??= materialData;
        if (!materialData.IsGround) AddedWallMeshColliderEventHandler?.Invoke(this, meshCollider);
        if (isNew) UpdatedEventHandler?.Invoke(this);
    }

    public bool TryGetMaterialDataFromMeshCollider(MeshCollider meshCollider, out TrackMaterialData? materialData)
    {
        materialData = null;
        return meshCollider.SharedMaterial is { } physicMaterial
            && _physicMaterialToMaterialData.TryGetValue(physicMaterial, out materialData);
    }

    /// <summary>Holds for every ground of the track, also for what is added later.</summary>
    public void IgnoreGroundCollision(Collider collider, bool isGroundCollisionIgnored) =>
        collider.IgnoresGround = isGroundCollisionIgnored;

    public void IgnoreWallCollision(Collider collider, bool isWallCollisionIgnored) => collider.IgnoresWalls = isWallCollisionIgnored;
}
