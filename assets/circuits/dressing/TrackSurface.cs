namespace Zorvik.Assets.Circuits;

/// <summary>
/// The effect of a kind of ground or wall on cars. The game reads it from the collider's material, whose name identifies the kind. A grip of -0.05
/// means 5% less grip. Damping is in newtons per m/s.
/// </summary>
internal sealed record TrackSurface(string Name)
{
    public static readonly TrackSurface Asphalt = new("Block_col_KivoAsphalt") { Grip = 0f };
    public static readonly TrackSurface RunOff = new("Block_col_AsphaltOffTrack") { Grip = -0.05f, Damping = 12f };
    public static readonly TrackSurface Kerb = new("Block_col_Rumbles")
    {
        PitchShake = 0.35f,
        RollShake = 0.5f,
        ShakeRate = 17f,
    };
    public static readonly TrackSurface Grass = new("Block_col_KivoGrass")
    {
        Grip = -0.42f,
        Damping = 150f,
        SlowDamping = 75f,
        LateralDamping = 40f,
        PitchShake = 0.35f,
        RollShake = 0.45f,
        ShakeRate = 7f,
        Randomness = 0.6f,
    };
    public static readonly TrackSurface Gravel = new("Block_col_Gravel")
    {
        Grip = -0.3f,
        Damping = 330f,
        SlowDamping = 200f,
        LateralDamping = 260f,
        PitchShake = 0.5f,
        RollShake = 0.6f,
        ShakeRate = 9f,
        Randomness = 0.8f,
    };
    public static readonly TrackSurface Steel = new("Block_col_WallMetal")
    {
        IsGround = false,
        Damping = 180f,
        Friction = 0.25f,
        Bounciness = 0.1f,
    };
    public static readonly TrackSurface Tyres = new("Block_col_WallTyre")
    {
        IsGround = false,
        Damping = 400f,
        Friction = 0.7f,
        Bounciness = 0.05f,
    };
    public static readonly TrackSurface Concrete = new("Block_col_WallConcrete")
    {
        IsGround = false,
        Damping = 220f,
        Friction = 0.35f,
        Bounciness = 0.12f,
    };

    /// <summary>Marks values that aren't set. The game uses the front axle's grip or the general damping instead.</summary>
    private const float Inherited = -1f;

    public bool IsGround { get; init; } = true;
    public float Friction { get; init; } = 0.6f;
    public float Bounciness { get; init; }
    public float Grip { get; init; }
    public float Damping { get; init; }

    /// <summary>Damping below 50 km/h. On grass and gravel it is lower than at speed, so that cars can get back to the road.</summary>
    public float SlowDamping { get; init; } = Inherited;
    public float LateralDamping { get; init; }

    /// <summary>
    /// How much the ground shakes a car at 200 km/h: amplitudes in degrees, and <see cref="ShakeRate"/> in oscillations per second.
    /// </summary>
    public float PitchShake { get; init; }
    public float RollShake { get; init; }
    public float ShakeRate { get; init; }
    public float Randomness { get; init; }

    public Material ToMaterial()
    {
        var material = new Material(BuiltInShaders.Surface) { Name = Name };
        ReadOnlySpan<(string, float)> properties =
        [
            ("IsGround", IsGround ? 1f : 0f),
            ("DynamicFriction", Friction),
            ("StaticFriction", Friction),
            ("Bounciness", Bounciness),
            ("ExtraLateralFrictionScale", Grip),
            ("ExtraLongitudinalFrictionScale", Grip),
            ("RearAxleExtraLateralFrictionScale", Inherited),
            ("RearAxleExtraLongitudinalFrictionScale", Inherited),
            ("MinCurvatureRadius", 0f),
            ("DampingCoefficientAtMinCurvatureRadius", 0f),
            ("MaxCurvatureRadius", 0f),
            ("DampingCoefficient", Damping),
            ("DampingCoefficientBetween100And200Kmph", Inherited),
            ("DampingCoefficientBetween50And100Kmph", Inherited),
            ("DampingCoefficientBetweenBelow50Kmph", SlowDamping),
            ("LateralDampingCoefficient", LateralDamping),
            ("PitchOscillationAmplitudeAt200Kmph", PitchShake),
            ("PitchOscillationFrequencyAt200Kmph", ShakeRate),
            ("RollOscillationAmplitudeAt200Kmph", RollShake),
            ("RollOscillationFrequencyAt200Kmph", ShakeRate),
            ("RandomAmplitudeCoefficient", Randomness),
        ];
        foreach ((string property, float value) in properties)
            material.SetFloat(property, value);
        return material;
    }
}
