/*
 * Turns visible materials into surfaces and keeps one TrackMaterialData for each material.
 * TryAddMaterial looks the material up, has CreateMaterialData build the data if it is new, and
 * passes the collider to AddMeshCollider, which registers the same data under its physics
 * material. A surface can therefore be in two dictionaries, and TryRemoveMaterial has to take it
 * out of both. The category and the off-road and penalty flags come from text in the material's
 * name, while friction, damping and IsGround come from its float properties.
 */
namespace Zorvik.TrackNetwork;

// Surface properties are stored in the visible materials. The names of these materials contain the category.
public sealed partial class TrackMeshColliderToMaterial
{
    /// <summary>Marks that the rear axle has the same value as the front axle.</summary>
    private const float SameAsFront = -1f;

    /// <summary>
    /// Reusing the stored data gives all colliders of a material the same PhysicsMaterial instance,
    /// which is the key for finding the surface again.
    /// </summary>
    private readonly Dictionary<Material, TrackMaterialData> _materialToMaterialData = new(capacity: 50);

    /// <summary>The visible materials of all surfaces that cars can touch.</summary>
    public Material[] Materials => [.. _materialToMaterialData.Keys];
    /// <summary>
    /// Built anew on each read. Different materials can share a name, so duplicates are dropped.
    /// </summary>
    public IReadOnlyCollection<string> MaterialNames =>
        [.. _physicMaterialToMaterialData.Values.Select(static data => data.MaterialName).Distinct()];

    /// <summary>Assigns the surface of a material to a collider. Returns true if the surface is new.</summary>
    /// <param name="isDefaultMaterial">Whether it becomes the track's default surface.</param>
    public bool TryAddMaterial(MeshCollider meshCollider, Material? material, bool isDefaultMaterial = false)
    {
        if (material == null)
        {
            Logger.LogWarning("Zorvik.TrackNetwork", $"Null material on meshCollider {meshCollider.Name}");
            return false;
        }
        // Rejected before anything is changed, so the collider keeps the physics material and
        // surface kind it had.
        if (IsDefaultMaterial(material.Name))
        {
            Logger.LogWarning("Zorvik.TrackNetwork", $"MeshCollider {meshCollider.Name} has default material");
            return false;
        }
        bool isNew = !_materialToMaterialData.TryGetValue(material, out TrackMaterialData? data);
        if (isNew)
        {
            data = CreateMaterialData(material);
            _materialToMaterialData[material] = data;
            // Adding a surface can only turn the flag on; TryRemoveMaterial is where it can go off
            // again.
            _hasOffRoadMaterial |= data.IsOffRoad;
        }
        // Runs for known materials too: a false result means that the surface was already known,
        // not that the collider was skipped.
        AddMeshCollider(meshCollider, data!);
        if (isDefaultMaterial)
            _defaultMaterialData = data;
        return isNew;
    }

    /// <summary>Sets the surface of vehicles, unless it is already set.</summary>
    public bool TryAddVehicleMaterial(Material? vehicleMaterial)
    {
        // The first vehicle surface wins, whether it was set here or by a metal surface in
        // AddMeshCollider. The name isn't checked here, so the material needn't be metal.
        if (vehicleMaterial == null || _vehicleMaterialData is not null)
            return false;
        if (!_materialToMaterialData.TryGetValue(vehicleMaterial, out TrackMaterialData? data))
        {
            data = CreateMaterialData(vehicleMaterial);
            _materialToMaterialData[vehicleMaterial] = data;
        }
        // No collider is involved here, so AddMeshCollider may not have registered the surface
        // yet. If it has, TryAdd leaves the entry as it is.
        _physicMaterialToMaterialData.TryAdd(data.PhysicMaterial!, data);
        _vehicleMaterialData = data;
        return true;
    }

    /// <summary>Removes a surface. Colliders that used it have none afterwards.</summary>
    public bool TryRemoveMaterial(Material material)
    {
        if (!_materialToMaterialData.Remove(material, out TrackMaterialData? removed))
            return false;
        // Colliders aren't visited. Their lookup fails from now on because their physics material
        // is no longer a key.
        _physicMaterialToMaterialData.Remove(removed.PhysicMaterial!);
        // Other off-road surfaces may remain, so the flag is recomputed from those that are left.
        // Removing any other surface can't change it.
        if (removed.IsOffRoad)
            _hasOffRoadMaterial = _materialToMaterialData.Values.Any(static data => data.IsOffRoad);
        if (_defaultMaterialData == removed)
            _defaultMaterialData = null;
        return true;
    }

    // The following methods read the names of materials.

    /// <summary>
    /// Returns whether the name contains "Default". Colliders with such a material get no surface, not even <see cref="DefaultMaterialData"/>.
    /// </summary>
    public static bool IsDefaultMaterial(string name) => ContainsText(name, "Default");

    public static bool IsObstacleMaterial(string name) => ContainsText(name, "Obstacle");

    /// <summary>
    /// GetMaterialCategory tests this first, so a name with both "Wall" and "Asphalt" is a wall,
    /// not a road.
    /// </summary>
    public static bool IsWallMaterial(string name) => ContainsText(name, "Wall");

    public static bool IsMetalMaterial(string name) => ContainsText(name, "Metal");

    /// <summary>
    /// Such names also contain "Asphalt", so an off-road surface still gets the category Road. Only
    /// the IsOffRoad flag tells the two apart.
    /// </summary>
    public static bool IsOffRoadMaterial(string name) => ContainsText(name, "AsphaltOR");

    public static bool IsPenaltyMaterial(string name) => ContainsText(name, "_Penalty");

    public static bool IsRoadMaterial(string name) => ContainsText(name, "Asphalt");

    public static bool IsRumbleMaterial(string name) => ContainsText(name, "Rumble");

    /// <summary>
    /// Judges by the name alone. The overload below reads the material's IsGround property instead,
    /// and that one decides whether AddMeshCollider treats a collider as ground or wall.
    /// </summary>
    public static bool IsGroundMaterial(string name) => ContainsText(name, "_col_") && !IsObstacleMaterial(name) && !IsWallMaterial(name);

    /// <summary>Returns whether wheels can drive on a surface.</summary>
    public static bool IsGroundMaterial(Material material) => material.GetFloat("IsGround") == 1f;

    public static string GetMaterialName(Material? material) => material == null ? "" : material.Name;

    /// <summary>Returns the category that a material's name describes. The first match is used.</summary>
    public static TrackMaterialCategory GetMaterialCategory(Material material) =>
        material.Name switch
        {
            var name when IsWallMaterial(name) => TrackMaterialCategory.Wall,
            var name when IsObstacleMaterial(name) => TrackMaterialCategory.Obstacle,
            var name when IsRoadMaterial(name) => TrackMaterialCategory.Road,
            var name when IsRumbleMaterial(name) => TrackMaterialCategory.Rumble,
            _ => TrackMaterialCategory.RoadSide,
        };

    /// <summary>
    /// Each call creates another PhysicsMaterial, so callers store the result instead of calling
    /// this again for the same material.
    /// </summary>
    public static TrackMaterialData CreateMaterialData(Material material)
    {
        PhysicsMaterial physicMaterial = DataAsset.Create<PhysicsMaterial>();
        physicMaterial.Name = material.Name;
        physicMaterial.DynamicFriction = Read("DynamicFriction");
        physicMaterial.StaticFriction = Read("StaticFriction");
        physicMaterial.Bounciness = Read("Bounciness");
        // The front values are read first because they also serve as fallback for the rear axle.
        // With a lateral value of 0.8, a rear value of -1 becomes 0.8, while a rear value of 0
        // stays 0.
        float lateral = Read("ExtraLateralFrictionScale");
        float longitudinal = Read("ExtraLongitudinalFrictionScale");
        float rearLateral = Read("RearAxleExtraLateralFrictionScale");
        float rearLongitudinal = Read("RearAxleExtraLongitudinalFrictionScale");
        // Negative curvature radii are raised to 0, so -5 is stored as 0. The other numbers are
        // stored as read, apart from the rear axle's fallback.
        return new TrackMaterialData
        {
            Material = material,
            MaterialName = material.Name,
            MaterialCategory = GetMaterialCategory(material),
            PhysicMaterial = physicMaterial,
            IsGround = IsGroundMaterial(material),
            IsOffRoad = IsOffRoadMaterial(material.Name),
            IsPenalty = IsPenaltyMaterial(material.Name),
            FrontAxleExtraLateralFrictionScale = lateral,
            FrontAxleExtraLongitudinalFrictionScale = longitudinal,
            RearAxleExtraLateralFrictionScale = rearLateral == SameAsFront ? lateral : rearLateral,
            RearAxleExtraLongitudinalFrictionScale = rearLongitudinal == SameAsFront ? longitudinal : rearLongitudinal,
            MinCurvatureRadius = MathF.Max(0f, Read("MinCurvatureRadius")),
            DampingCoefficientAtMinCurvatureRadius = Read("DampingCoefficientAtMinCurvatureRadius"),
            MaxCurvatureRadius = MathF.Max(0f, Read("MaxCurvatureRadius")),
            DampingCoefficientAtMaxCurvatureRadius = Read("DampingCoefficient"),
            DampingCoefficientBetween100And200Kmph = Read("DampingCoefficientBetween100And200Kmph"),
            DampingCoefficientBetween50And100Kmph = Read("DampingCoefficientBetween50And100Kmph"),
            DampingCoefficientBelow50Kmph = Read("DampingCoefficientBetweenBelow50Kmph"),
            LateralDampingCoefficient = Read("LateralDampingCoefficient"),
            PitchOscillationAmplitudeAt200Kmph = Read("PitchOscillationAmplitudeAt200Kmph"),
            PitchOscillationFrequencyAt200Kmph = Read("PitchOscillationFrequencyAt200Kmph"),
            RollOscillationAmplitudeAt200Kmph = Read("RollOscillationAmplitudeAt200Kmph"),
            RollOscillationFrequencyAt200Kmph = Read("RollOscillationFrequencyAt200Kmph"),
            RandomAmplitudeCoefficient = Read("RandomAmplitudeCoefficient"),
        };

        float Read(string property) => material.GetFloat(property);
    }

    /// <summary>
    /// Ordinal comparison is case-sensitive and independent of the culture: "asphalt" doesn't count
    /// as "Asphalt".
    /// </summary>
    private static bool ContainsText(string name, string text) => name.Contains(text, StringComparison.Ordinal);
}
