namespace Zorvik.TrackNetwork;

/// <summary>What a surface is, as the name of its material tells.</summary>
public enum TrackMaterialCategory
{
    Obstacle = 0,
    Penalty = 1,
    Road = 2,
    RoadSide = 3,

    /// <summary>Kerbs.</summary>
    Rumble = 4,
    Wall = 5,

    /// <summary>Stands for any of them.</summary>
    Count = 6,
}

/// <summary>How a surface slides, slows and shakes a car. Compared by identity.</summary>
public sealed class TrackMaterialData
{
    /// <summary>Says that a band has no damping of its own.</summary>
    private const float NotSet = -1f;

    /// <summary>What the surface looks like; none for one that was only described.</summary>
    public Material? Material { get; init; }
    public string MaterialName { get; init; } = "";
    public TrackMaterialCategory MaterialCategory { get; init; } = TrackMaterialCategory.RoadSide;

    /// <summary>The colliders that have this very material are this surface.</summary>
    public PhysicsMaterial? PhysicMaterial { get; init; }

    /// <summary>Carries wheels; everything else is a wall.</summary>
    public bool IsGround { get; init; }
    public bool IsOffRoad { get; init; }
    public bool IsPenalty { get; init; }

    public float FrontAxleExtraLateralFrictionScale { get; init; }
    public float FrontAxleExtraLongitudinalFrictionScale { get; init; }
    public float RearAxleExtraLateralFrictionScale { get; init; }
    public float RearAxleExtraLongitudinalFrictionScale { get; init; }

    /// <summary>Between the two radii the damping goes from one value to the other. In metres.</summary>
    public float MinCurvatureRadius { get; init; }
    public float DampingCoefficientAtMinCurvatureRadius { get; init; }
    public float MaxCurvatureRadius { get; init; }

    /// <summary>The damping in wide bends, and of everything that has none of its own.</summary>
    public float DampingCoefficientAtMaxCurvatureRadius { get; init; }

    public float DampingCoefficientBetween100And200Kmph { private get; init; } = NotSet;
    public float DampingCoefficientBetween50And100Kmph { private get; init; } = NotSet;
    public float DampingCoefficientBelow50Kmph { private get; init; } = NotSet;
    public float LateralDampingCoefficient { get; init; }

    /// <summary>How the surface shakes a car: amplitudes in degrees.</summary>
    public float PitchOscillationAmplitudeAt200Kmph { get; init; }
    public float PitchOscillationFrequencyAt200Kmph { get; init; }
    public float RollOscillationAmplitudeAt200Kmph { get; init; }
    public float RollOscillationFrequencyAt200Kmph { get; init; }

    /// <summary>The share of the shaking that is left to chance.</summary>
    public float RandomAmplitudeCoefficient { get; init; }

    /// <param name="curvatureRadius">The radius of the way that is driven, in metres, with either sign.</param>
    public float GetDampingCoefficientFromCurvatureRadius(float curvatureRadius) => DampingCoefficientAtMinCurvatureRadius <= 0f
        ? DampingCoefficientAtMaxCurvatureRadius
        : Utils.ClampedIntervalLerp(MathF.Abs(curvatureRadius), MinCurvatureRadius, MaxCurvatureRadius,
            DampingCoefficientAtMinCurvatureRadius, DampingCoefficientAtMaxCurvatureRadius);

    /// <param name="longitudinalVelocity">In m/s; backwards counts as slow.</param>
    public float GetDampingCoefficientFromVelocity(float longitudinalVelocity)
    {
        float band = (longitudinalVelocity * Constants.MpsToKmph) switch
        {
            >= 200f => NotSet,
            >= 100f => DampingCoefficientBetween100And200Kmph,
            >= 50f => DampingCoefficientBetween50And100Kmph,
            _ => DampingCoefficientBelow50Kmph,
        };
        return band == NotSet ? DampingCoefficientAtMaxCurvatureRadius : band;
    }
}
