namespace Zorvik.TrackNetwork;

/// <summary>How strongly the chain of items is pulled tight and kept straight in one pass of the relaxation.</summary>
public sealed class RelaxationTuning
{
    public float Stiffness { get; set => field = MathF.Max(0f, value); }
    public float Damping { get; set => field = MathF.Max(0f, value); }
    public float AngularStiffness { get; set => field = MathF.Max(0f, value); }

    /// <summary>How much stiffer the chain gets with each radian of bend.</summary>
    public float AngularStiffnessBias { get; set => field = MathF.Max(0f, value); }
    public float AngularDamping { get; set => field = MathF.Max(0f, value); }
    public int MaxOperationCount { get; set => field = Math.Max(0, value); }

    /// <summary>The pass may end early when the line's weight varies no more than this share.</summary>
    public float MaxWeightVariation { get; set => field = MathF.Max(0f, value); }
}

/// <summary>The numbers behind every racing line, one set for the whole program.</summary>
public sealed partial class RacingLineBuilder
{
    /// <summary>Pulls the line tight like a string.</summary>
    public static RelaxationTuning GlobalShortestPathTuning { get; } = new() { Stiffness = 1000f, Damping = 1f, MaxOperationCount = 500 };

    /// <summary>Takes the sharpness out of its bends.</summary>
    public static RelaxationTuning GlobalTuning { get; } = new()
    {
        Stiffness = 0.1f,
        Damping = 1f,
        AngularStiffness = 200f,
        AngularStiffnessBias = 100f,
        AngularDamping = 10f,
        MaxOperationCount = 2000,
    };

    /// <summary>In metres: what the middle of a vehicle keeps from the limits of the road, and the distance to walls.</summary>
    public static float GlobalVehicleWidth { get; set => field = MathF.Max(Constants.Epsilon, value); } = 2f;
    public static float GlobalVehicleHalfWidth => GlobalVehicleWidth / 2f;
    public static float GlobalWallOffset { get; set => field = MathF.Max(0f, value); } = 0.5f;

    /// <summary>Of the relaxation, in seconds.</summary>
    public static float GlobalSimulationTimeStep { get; set => field = MathF.Max(0f, value); } = 0.005f;

    /// <summary>How much an item's speed may grow in a step, in m/s.</summary>
    public static float GlobalMaxImpulseMagnitude { get; set => field = MathF.Max(0f, value); } = 0.1f;

    // What counts as a turn, in metres and degrees, for those who have no limits of their own.
    public static float GlobalTurnMinLength { get; set => field = MathF.Max(0f, value); } = 5f;
    public static float GlobalTurnAbsMinAngleInDeg { get; set => field = MathF.Max(0f, value); } = 5f;
    public static float GlobalTurnAbsMaxCurvatureRadius { get; set => field = MathF.Max(0f, value); } = 150f;

    public static float GetStiffness(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).Stiffness;
    public static float GetDamping(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).Damping;
    public static float GetAngularStiffness(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).AngularStiffness;
    public static float GetAngularStiffnessBias(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).AngularStiffnessBias;
    public static float GetAngularDamping(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).AngularDamping;
    public static int GetMaxOperationCount(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).MaxOperationCount;
    public static float GetMaxWeightVariation(bool isComputingShortestPath) => GetTuning(isComputingShortestPath).MaxWeightVariation;

    /// <param name="relativeAngle">Of the bend, in radians.</param>
    public static float GetAngularStiffness(bool isComputingShortestPath, float relativeAngle) =>
        GetAngularStiffness(isComputingShortestPath) * (GetAngularStiffnessBias(isComputingShortestPath) * MathF.Abs(relativeAngle) + 1f);

    private static RelaxationTuning GetTuning(bool isComputingShortestPath) =>
        isComputingShortestPath ? GlobalShortestPathTuning : GlobalTuning;
}
