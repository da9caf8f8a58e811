namespace Zorvik.TrackNetwork;

// What a surface does is written into the material that it is seen with, and its kind into that material's name.
public sealed partial class TrackMeshColliderToMaterial
{
    /// <summary>Tells the rear axle to take the front axle's value.</summary>
    private const float AsInFront = -1f;

    private static readonly (string Text, TrackMaterialCategory Category)[] _categories =
    [
        ("Wall", TrackMaterialCategory.Wall), ("Obstacle", TrackMaterialCategory.Obstacle), ("Asphalt", TrackMaterialCategory.Road),
        ("Rumble", TrackMaterialCategory.Rumble),
    ];

    private readonly Dictionary<Material, TrackMaterialData> _materialToMaterialData = new(capacity: 50);

    /// <summary>Makes a collider the surface that a material describes. True when that surface is new.</summary>
    public bool TryAddMaterial(MeshCollider meshCollider, Material? material)
    {
        if (material == null)
        {
            Logger.LogWarning("Zorvik.TrackNetwork", $"Null material on meshCollider {meshCollider.Name}");
            return false;
        }
        bool isNew = !_materialToMaterialData.TryGetValue(material!, out TrackMaterialData? data);
        if (isNew) _materialToMaterialData[material!] = data = CreateMaterialData(material!);
        AddMeshCollider(meshCollider, data!);
        return isNew;
    }

    /// <summary>The first text that the name contains counts.</summary>
    public static TrackMaterialCategory GetMaterialCategory(Material material)
    {
        foreach ((string text, TrackMaterialCategory category) in _categories)
            if (material.Name.Contains(text, StringComparison.Ordinal)) return category;
        return TrackMaterialCategory.RoadSide;
    }

    public static TrackMaterialData CreateMaterialData(Material material)
    {
        PhysicsMaterial physicMaterial = DataAsset.Create<PhysicsMaterial>();
        physicMaterial.Name = material.Name;
        physicMaterial.DynamicFriction = Read("DynamicFriction");
        physicMaterial.StaticFriction = Read("StaticFriction");
        physicMaterial.Bounciness = Read("Bounciness");
        float lateral = Read("ExtraLateralFrictionScale"), longitudinal = Read("ExtraLongitudinalFrictionScale");
        float rearLateral = Read("RearAxleExtraLateralFrictionScale"), rearLongitudinal = Read("RearAxleExtraLongitudinalFrictionScale");
        return new TrackMaterialData
        {
            MaterialName = material.Name,
            MaterialCategory = GetMaterialCategory(material),
            PhysicMaterial = physicMaterial,
            IsGround = Read("IsGround") == 1f,
            IsOffRoad = material.Name.Contains("AsphaltOR", StringComparison.Ordinal),
            IsPenalty = material.Name.Contains("_Penalty", StringComparison.Ordinal),
            FrontAxleExtraLateralFrictionScale = lateral,
            FrontAxleExtraLongitudinalFrictionScale = longitudinal,
            RearAxleExtraLateralFrictionScale = rearLateral == AsInFront ? lateral : rearLateral,
            RearAxleExtraLongitudinalFrictionScale = rearLongitudinal == AsInFront ? longitudinal : rearLongitudinal,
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
}
