namespace Zorvik.TrackNetwork;

/// <summary>The parameters for computing racing lines. The first pass finds the shortest path, the second pass smooths its bends.</summary>
public sealed partial class RacingLineBuilder
{
    private static float _vehicleWidth = 2f;
    private static float _wallOffset = 0.5f;
    private static float _simulationTimeStep = 0.005f;
    private static float _maxImpulseMagnitude = 0.1f;
    private static float _turnMinLength = 5f;
    private static float _turnAbsMinAngleInDeg = 5f;
    private static float _turnAbsMaxCurvatureRadius = 150f;

    // For the first pass, in which the line acts like a tight string.
    private static float _stiffnessForShortestPath = 1000f;
    private static float _dampingForShortestPath = 1f;

    private static float _angularStiffnessForShortestPath;
    private static float _angularStiffnessBiasForShortestPath;
    private static float _angularDampingForShortestPath;
    private static int _maxOperationCountForShortestPath = 500;
    private static float _maxWeightVariationForShortestPath;

    // For the second pass, in which the line acts like a flexible rod.
    private static float _stiffness = 0.1f;
    private static float _damping = 1f;

    private static float _angularStiffness = 200f;
    private static float _angularStiffnessBias = 100f;
    private static float _angularDamping = 10f;
    private static int _maxOperationCount = 2000;
    private static float _maxWeightVariation;

    /// <summary>In metres.</summary>
    public static float GlobalVehicleWidth
    {
        get => _vehicleWidth;
        set => _vehicleWidth = MathF.Max(Constants.Epsilon, value);
    }

    public static float GlobalVehicleHalfWidth => _vehicleWidth / 2f;

    /// <summary>The distance that vehicles keep from walls, in metres.</summary>
    public static float GlobalWallOffset
    {
        get => _wallOffset;
        set => _wallOffset = MathF.Max(0f, value);
    }

    /// <summary>The time step of the relaxation in seconds.</summary>
    public static float GlobalSimulationTimeStep
    {
        get => _simulationTimeStep;
        set => _simulationTimeStep = MathF.Max(0f, value);
    }

    /// <summary>In each step, the velocity of a point on the line changes by at most this value plus the point's current speed, in m/s.</summary>
    public static float GlobalMaxImpulseMagnitude
    {
        get => _maxImpulseMagnitude;
        set => _maxImpulseMagnitude = MathF.Max(0f, value);
    }

    // The default limits for turns, in metres and degrees.

    public static float GlobalTurnMinLength
    {
        get => _turnMinLength;
        set => _turnMinLength = MathF.Max(0f, value);
    }

    public static float GlobalTurnAbsMinAngleInDeg
    {
        get => _turnAbsMinAngleInDeg;
        set => _turnAbsMinAngleInDeg = MathF.Max(0f, value);
    }

    public static float GlobalTurnAbsMaxCurvatureRadius
    {
        get => _turnAbsMaxCurvatureRadius;
        set => _turnAbsMaxCurvatureRadius = MathF.Max(0f, value);
    }

    public static float GlobalStiffnessForShortestPath
    {
        get => _stiffnessForShortestPath;
        set => _stiffnessForShortestPath = MathF.Max(0f, value);
    }

    public static float GlobalDampingForShortestPath
    {
        get => _dampingForShortestPath;
        set => _dampingForShortestPath = MathF.Max(0f, value);
    }

    public static float GlobalAngularStiffnessForShortestPath
    {
        get => _angularStiffnessForShortestPath;
        set => _angularStiffnessForShortestPath = MathF.Max(0f, value);
    }

    public static float GlobalAngularStiffnessBiasForShortestPath
    {
        get => _angularStiffnessBiasForShortestPath;
        set => _angularStiffnessBiasForShortestPath = MathF.Max(0f, value);
    }

    public static float GlobalAngularDampingForShortestPath
    {
        get => _angularDampingForShortestPath;
        set => _angularDampingForShortestPath = MathF.Max(0f, value);
    }

    public static int GlobalMaxOperationCountForShortestPath
    {
        get => _maxOperationCountForShortestPath;
        set => _maxOperationCountForShortestPath = Math.Max(0, value);
    }

    /// <summary>The first pass ends when the line's total curvature changes by at most this fraction.</summary>
    public static float GlobalMaxWeightVariationForShortestPath
    {
        get => _maxWeightVariationForShortestPath;
        set => _maxWeightVariationForShortestPath = MathF.Max(0f, value);
    }

    public static float GlobalStiffness
    {
        get => _stiffness;
        set => _stiffness = MathF.Max(0f, value);
    }

    public static float GlobalDamping
    {
        get => _damping;
        set => _damping = MathF.Max(0f, value);
    }

    public static float GlobalAngularStiffness
    {
        get => _angularStiffness;
        set => _angularStiffness = MathF.Max(0f, value);
    }

    /// <summary>The relative increase of the stiffness per radian of the bend.</summary>
    public static float GlobalAngularStiffnessBias
    {
        get => _angularStiffnessBias;
        set => _angularStiffnessBias = MathF.Max(0f, value);
    }

    public static float GlobalAngularDamping
    {
        get => _angularDamping;
        set => _angularDamping = MathF.Max(0f, value);
    }

    public static int GlobalMaxOperationCount
    {
        get => _maxOperationCount;
        set => _maxOperationCount = Math.Max(0, value);
    }

    public static float GlobalMaxWeightVariation
    {
        get => _maxWeightVariation;
        set => _maxWeightVariation = MathF.Max(0f, value);
    }

    public static float GetStiffness(bool isComputingShortestPath) => isComputingShortestPath ? _stiffnessForShortestPath : _stiffness;

    public static float GetDamping(bool isComputingShortestPath) => isComputingShortestPath ? _dampingForShortestPath : _damping;

    public static float GetAngularStiffness(bool isComputingShortestPath) =>
        isComputingShortestPath ? _angularStiffnessForShortestPath : _angularStiffness;

    public static float GetAngularStiffnessBias(bool isComputingShortestPath) =>
        isComputingShortestPath ? _angularStiffnessBiasForShortestPath : _angularStiffnessBias;

    public static float GetAngularDamping(bool isComputingShortestPath) =>
        isComputingShortestPath ? _angularDampingForShortestPath : _angularDamping;

    public static int GetMaxOperationCount(bool isComputingShortestPath) =>
        isComputingShortestPath ? _maxOperationCountForShortestPath : _maxOperationCount;

    public static float GetMaxWeightVariation(bool isComputingShortestPath) =>
        isComputingShortestPath ? _maxWeightVariationForShortestPath : _maxWeightVariation;

    /// <param name="relativeAngle">The angle of the bend in radians.</param>
    public static float GetAngularStiffness(bool isComputingShortestPath, float relativeAngle) =>
        GetAngularStiffness(isComputingShortestPath) * (GetAngularStiffnessBias(isComputingShortestPath) * MathF.Abs(relativeAngle) + 1f);
}
