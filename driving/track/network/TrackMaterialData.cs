namespace Zorvik.TrackNetwork;

/// <summary>The type of a surface, derived from the name of its material.</summary>
public enum TrackMaterialCategory
{
    Obstacle = 0,
    Penalty = 1,
    Road = 2,
    RoadSide = 3,

    /// <summary>Kerbs.</summary>
    Rumble = 4,
    Wall = 5,

    /// <summary>Represents all categories.</summary>
    Count = 6,
}

/// <summary>The friction, damping and shaking of a surface. Instances are compared by reference.</summary>
public sealed class TrackMaterialData
{
    /// <summary>Marks a speed range without its own damping.</summary>
    private const float NotSet = -1f;

    /// <summary>The visible material from which the surface was created; null if there is none.</summary>
    public Material? Material { get; init; }
    public string MaterialName { get; init; } = "";
    public TrackMaterialCategory MaterialCategory { get; init; } = TrackMaterialCategory.RoadSide;

    /// <summary>The physics material of the surface. Colliders with exactly this material have this surface.</summary>
    public PhysicsMaterial? PhysicMaterial { get; init; }

    /// <summary>Whether wheels can drive on the surface. If not, it is a wall.</summary>
    public bool IsGround { get; init; }
    public bool IsOffRoad { get; init; }
    public bool IsPenalty { get; init; }

    public float FrontAxleExtraLateralFrictionScale { get; init; }
    public float FrontAxleExtraLongitudinalFrictionScale { get; init; }
    public float RearAxleExtraLateralFrictionScale { get; init; }
    public float RearAxleExtraLongitudinalFrictionScale { get; init; }

    /// <summary>The two radii between which the damping is interpolated, in metres.</summary>
    public float MinCurvatureRadius { get; init; }
    public float DampingCoefficientAtMinCurvatureRadius { get; init; }
    public float MaxCurvatureRadius { get; init; }

    /// <summary>The damping in wide bends, and for speed ranges without their own value.</summary>
    public float DampingCoefficientAtMaxCurvatureRadius { get; init; }

    public float DampingCoefficientBetween100And200Kmph { private get; init; } = NotSet;
    public float DampingCoefficientBetween50And100Kmph { private get; init; } = NotSet;
    public float DampingCoefficientBelow50Kmph { private get; init; } = NotSet;
    public float LateralDampingCoefficient { get; init; }

    /// <summary>How the surface shakes a car. Amplitudes are in degrees.</summary>
    public float PitchOscillationAmplitudeAt200Kmph { get; init; }
    public float PitchOscillationFrequencyAt200Kmph { get; init; }
    public float RollOscillationAmplitudeAt200Kmph { get; init; }
    public float RollOscillationFrequencyAt200Kmph { get; init; }

    /// <summary>The shaking is the sum of two oscillations. This is the share of the second one, from 0 to 1.</summary>
    public float RandomAmplitudeCoefficient { get; init; }

    /// <param name="curvatureRadius">The radius of the driven path in metres. The sign is ignored.</param>
    public float GetDampingCoefficientFromCurvatureRadius(float curvatureRadius) =>
        DampingCoefficientAtMinCurvatureRadius <= 0f
            ? DampingCoefficientAtMaxCurvatureRadius
            : Utils.ClampedIntervalLerp(
                MathF.Abs(curvatureRadius),
                MinCurvatureRadius,
                MaxCurvatureRadius,
                DampingCoefficientAtMinCurvatureRadius,
                DampingCoefficientAtMaxCurvatureRadius
            );

    /// <param name="longitudinalVelocity">In m/s. Negative values use the lowest speed range.</param>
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
