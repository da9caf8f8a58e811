/*
 * Turns render materials into surface data for colliders and keeps the registry of what has been
 * turned. TryAddMaterial builds the data on a material's first use, then AddMeshCollider gives the
 * collider that data's physics material, through which its surface is later found. Two
 * dictionaries share the same data objects, one keyed by material and one by physics material, so
 * adding and removing must touch both. Flags are drawn from the material's name, while friction,
 * damping, oscillation and whether it is ground come from its float properties.
 */
namespace Zorvik.TrackNetwork;

// What a surface does is written into the material that it is seen with, and its kind into that material's name.
public sealed partial class TrackMeshColliderToMaterial
{
    /// <summary>Tells the rear axle to take the front axle's value.</summary>
    private const float SameAsFront = -1f;

    private readonly Dictionary<Material, TrackMaterialData> _materialToMaterialData = new(capacity: 50);

    /// <summary>Every look of the track that cars can touch.</summary>
    public Material[] Materials => [.. _materialToMaterialData.Keys];
    /// <summary>
    /// Different materials can share a name, hence Distinct. A vehicle material counts here even if
    /// no collider has it.
    /// </summary>
    public IReadOnlyCollection<string> MaterialNames => [.. _physicMaterialToMaterialData.Values.Select(static data => data.MaterialName).Distinct()];

    /// <summary>Makes a collider the surface that a material describes. True when that surface is new.</summary>
    /// <param name="isDefaultMaterial">It becomes the track's usual one.</param>
    public bool TryAddMaterial(MeshCollider meshCollider, Material? material, bool isDefaultMaterial = false)
    {
        if (material == null)
        {
            Logger.LogWarning("Zorvik.TrackNetwork", $"Null material on meshCollider {meshCollider.Name}");
            return false;
        }
        // Turned away before anything is recorded, so the collider keeps the physics material it
        // had.
        if (IsDefaultMaterial(material.Name))
        {
            Logger.LogWarning("Zorvik.TrackNetwork", $"MeshCollider {meshCollider.Name} has default material");
            return false;
        }
        bool isNew = !_materialToMaterialData.TryGetValue(material, out TrackMaterialData? data);
        if (isNew)
        {
            // Recorded before AddMeshCollider raises its events, so a handler that reads Materials
            // already finds the new one.
            _materialToMaterialData[material] = data = CreateMaterialData(material);
            _hasOffRoadMaterial |= data.IsOffRoad;
        }
        // Runs for known materials too, because each collider has to be given the physics material
        // itself.
        AddMeshCollider(meshCollider, data!);
        // Set after those events, so their handlers still meet the previous default.
        if (isDefaultMaterial) _defaultMaterialData = data;
        // False for a known material as well, although its collider has been taken in.
        return isNew;
    }

    /// <summary>Settles what vehicles are made of, unless that is known already.</summary>
    public bool TryAddVehicleMaterial(Material? vehicleMaterial)
    {
        // The first vehicle material stays; later calls change nothing and return false.
        if (vehicleMaterial == null || _vehicleMaterialData is not null) return false;
        if (!_materialToMaterialData.TryGetValue(vehicleMaterial, out TrackMaterialData? data))
            _materialToMaterialData[vehicleMaterial] = data = CreateMaterialData(vehicleMaterial);
        // No collider passes through AddMeshCollider here, so the physics material is entered
        // directly. TryAdd keeps the entry of a material that the track already uses.
        _physicMaterialToMaterialData.TryAdd(data.PhysicMaterial!, data);
        _vehicleMaterialData = data;
        return true;
    }

    /// <summary>Colliders that were this surface are none from now on.</summary>
    public bool TryRemoveMaterial(Material material)
    {
        // Colliders keep their physics material, but it no longer leads to any data. Adding the
        // material again creates another physics material, so its colliders must be added again
        // too.
        if (!_materialToMaterialData.Remove(material, out TrackMaterialData? removed)) return false;
        _physicMaterialToMaterialData.Remove(removed.PhysicMaterial!);
        // Another off-road surface may remain, so the rest are searched; removing any other kind
        // can't change the flag.
        if (removed.IsOffRoad) _hasOffRoadMaterial = _materialToMaterialData.Values.Any(static data => data.IsOffRoad);
        if (_defaultMaterialData == removed) _defaultMaterialData = null;
        return true;
    }

    // These read the names of materials.

    /// <summary>Whether nobody has chosen a surface.</summary>
    public static bool IsDefaultMaterial(string name) => ContainsText(name, "Default");
    public static bool IsObstacleMaterial(string name) => ContainsText(name, "Obstacle");
    public static bool IsWallMaterial(string name) => ContainsText(name, "Wall");
    public static bool IsMetalMaterial(string name) => ContainsText(name, "Metal");
    public static bool IsOffRoadMaterial(string name) => ContainsText(name, "AsphaltOR");
    public static bool IsPenaltyMaterial(string name) => ContainsText(name, "_Penalty");
    /// <summary>
    /// "AsphaltOR" contains "Asphalt", so off-road surfaces also land in the Road category, whereas
    /// "Asphalt_Wall" becomes Wall because walls are tested earlier.
    /// </summary>
    public static bool IsRoadMaterial(string name) => ContainsText(name, "Asphalt");
    public static bool IsRumbleMaterial(string name) => ContainsText(name, "Rumble");
    /// <summary>
    /// Judges by name alone; CreateMaterialData uses the overload that reads the material's
    /// property, and the two may disagree.
    /// </summary>
    public static bool IsGroundMaterial(string name) => ContainsText(name, "_col_") && !IsObstacleMaterial(name) && !IsWallMaterial(name);

    /// <summary>Whether a surface carries wheels.</summary>
    public static bool IsGroundMaterial(Material material) => material.GetFloat("IsGround") == 1f;

    public static string GetMaterialName(Material? material) => material == null ? "" : material.Name;

    /// <summary>The first that fits counts.</summary>
    public static TrackMaterialCategory GetMaterialCategory(Material material) => material.Name switch
    {
        var name when IsWallMaterial(name) => TrackMaterialCategory.Wall,
        var name when IsObstacleMaterial(name) => TrackMaterialCategory.Obstacle,
        var name when IsRoadMaterial(name) => TrackMaterialCategory.Road,
        var name when IsRumbleMaterial(name) => TrackMaterialCategory.Rumble,
        _ => TrackMaterialCategory.RoadSide,
    };

    /// <summary>
    /// Makes a new physics material at each call and registers nothing; that is left to the caller.
    /// </summary>
    public static TrackMaterialData CreateMaterialData(Material material)
    {
        PhysicsMaterial physicMaterial = DataAsset.Create<PhysicsMaterial>();
        physicMaterial.Name = material.Name;
        physicMaterial.DynamicFriction = Read("DynamicFriction");
        physicMaterial.StaticFriction = Read("StaticFriction");
        physicMaterial.Bounciness = Read("Bounciness");
        float lateral = Read("ExtraLateralFrictionScale"), longitudinal = Read("ExtraLongitudinalFrictionScale");
        // A rear value of exactly -1 copies the front: front 0.8 with rear -1 gives 0.8, with rear
        // 0.5 it stays 0.5.
        float rearLateral = Read("RearAxleExtraLateralFrictionScale"), rearLongitudinal = Read("RearAxleExtraLongitudinalFrictionScale");
        // Negative curvature radii are raised to 0. Property keys need not match the field names:
        // damping at the maximum radius is read from "DampingCoefficient".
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

        // Values are copied once, so later changes to the material don't reach data already made.
        float Read(string property) => material.GetFloat(property);
    }

    /// <summary>
    /// Ordinal comparison minds case: "asphalt" is not a road.
    /// </summary>
    private static bool ContainsText(string name, string text) => name.Contains(text, StringComparison.Ordinal);
}
