using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The reference points of a car on its path: where it should be now, and where it aims.</summary>
public sealed partial class RacePathTarget
{
    /// <summary>
    /// Cars faster than this, in metres per second, aim beside the path to correct their distance from it. Slower cars aim at the path.
    /// </summary>
    private const float MinCorrectedSpeed = 5f;

    /// <summary>A position between two nodes.</summary>
    public struct SteeringTargetData
    {
        internal int _fromNodeIndex;
        internal int _toNodeIndex;
        internal float _t;

        public void Init(int fromIndex, int toIndex, float t)
        {
            _fromNodeIndex = fromIndex;
            _toNodeIndex = toIndex;
            _t = t;
        }

        public void Init(int index) => Init(index, index, 1f);
    }

    private Vector3 _steeringTargetPosition;
    private SteeringTargetData _steeringTargetData;
    private float _steeringMinAbsCurvatureRadius;

    /// <summary>Steers the car back to its path.</summary>
    private AiPidController? _steeringPidController;
    private Vector3 _farSteeringTargetPosition;
    private SteeringTargetData _farSteeringTargetData;
    private float _farSteeringMinAbsCurvatureRadius;

    private Vector3 _vehiclePosition;
    private Vector3 _idealVehicleTargetPosition;
    private float _idealVehicleTargetToVehicleDistance;
    private Vector3 _vehicleTargetPosition;
    private float _vehicleTargetToVehicleDistance;
    private float _previousVehicleTargetToVehicleDistance;
    private Vector3 _vehicleTargetRight;
    private Vector3 _vehicleTargetForward;
    private float _vehicleTargetPathNodesCoef;

    private float _steeringTargetOffset;
    private Vector2 _steeringTargetOffsetRange;
    private Vector3 _finalSteeringTarget;
    private Vector3 _steeringTargetRight;

    public Vector3 SteeringTargetPosition => _steeringTargetPosition;
    public int SteeringTargetMaxNodeIndex => _steeringTargetData._toNodeIndex;

    /// <summary>The smallest radius on the way to the target.</summary>
    public float SteeringMinAbsCurvatureRadius
    {
        get => _steeringMinAbsCurvatureRadius;
        set => _steeringMinAbsCurvatureRadius = value;
    }

    /// <summary>A target farther ahead, to anticipate what comes.</summary>
    public Vector3 FarSteeringTargetPosition => _farSteeringTargetPosition;
    public float FarSteeringMinAbsCurvatureRadius => _farSteeringMinAbsCurvatureRadius;

    /// <summary>The point of the path beside the car.</summary>
    public Vector3 IdealVehicleTargetPosition => _idealVehicleTargetPosition;
    public float IdealVehicleTargetToVehicleDistance => _idealVehicleTargetToVehicleDistance;

    /// <summary>Like <see cref="IdealVehicleTargetPosition"/>, but follows sideways movements of the path at a limited speed.</summary>
    public Vector3 VehicleTargetPosition => _vehicleTargetPosition;

    /// <summary>Metres from the target to the car, positive to the right.</summary>
    public float VehicleTargetToVehicleDistance => _vehicleTargetToVehicleDistance;
    public float PreviousVehicleTargetToVehicleDistance => _previousVehicleTargetToVehicleDistance;
    public Vector3 VehiclePosition => _vehiclePosition;
    public Vector3 VehicleTargetRight => _vehicleTargetRight;
    public Vector3 VehicleTargetForward => _vehicleTargetForward;

    /// <summary>The car's position between two nodes of the path, from 0 to 1.</summary>
    public float VehicleTargetPathNodesCoef => _vehicleTargetPathNodesCoef;
    public float SteeringTargetOffset => _steeringTargetOffset;

    /// <summary>The point to which the car steers.</summary>
    public Vector3 FinalSteeringTarget => _finalSteeringTarget;
    public Vector3 SteeringTargetRight => _steeringTargetRight;

    public void Delete() => _steeringPidController = null;

    public void OnStart(Dynamics dynamics, PathfollowingSettings pathFollowingSettings)
    {
        _steeringPidController ??= new AiPidController(
            pathFollowingSettings.PidProportional,
            pathFollowingSettings.PidIntegral,
            pathFollowingSettings.PidDerivative
        );
        _steeringPidController.Reset(0f);
        _vehiclePosition = _vehicleTargetPosition = _idealVehicleTargetPosition = dynamics.Position;
        _idealVehicleTargetToVehicleDistance = 0f;
        _vehicleTargetToVehicleDistance = 0f;
        _previousVehicleTargetToVehicleDistance = 0f;
        _finalSteeringTarget = dynamics.Position + dynamics.ForwardVector;
        _steeringMinAbsCurvatureRadius = float.MaxValue;
        _vehicleTargetRight = dynamics.RightVector;
        _vehicleTargetForward = dynamics.ForwardVector;
        _vehicleTargetPathNodesCoef = 0f;
    }

    /// <summary>Resets the target for a car that was moved elsewhere.</summary>
    public void ResetTargetPosition(Dynamics dynamics) => _vehiclePosition = _vehicleTargetPosition = dynamics.Position;

    /// <param name="distanceToCrossedNode">How far the car is past the node.</param>
    public Vector3 ComputeIdealVehicleTarget(
        RacePathNode[] nodes,
        int nodesInPath,
        int crossedNodeIndex,
        float distanceToCrossedNode,
        Vector3 pathRight,
        Vector3 pathForward
    )
    {
        _vehicleTargetRight = pathRight;
        _vehicleTargetForward = pathForward;
        _vehicleTargetPathNodesCoef = 0f;
        int next = crossedNodeIndex + 1;
        if (next >= nodesInPath)
        {
            _idealVehicleTargetPosition = nodes[crossedNodeIndex]._position;
            return _idealVehicleTargetPosition;
        }
        float length = nodes[next]._distance - nodes[crossedNodeIndex]._distance;
        _vehicleTargetPathNodesCoef = length > 0f ? Maths.Clamp01(distanceToCrossedNode / length) : 0f;
        _idealVehicleTargetPosition = GetPoint(nodes, nodesInPath, crossedNodeIndex, next, _vehicleTargetPathNodesCoef, isSmooth: true);
        return _idealVehicleTargetPosition;
    }

    /// <summary>Measures how far the car is from its path.</summary>
    public void ComputeVehicleTargetDistance(Vector3 vehiclePosition, float deltaTime, PathfollowingSettings pathFollowingSettings)
    {
        ComputeIdealVehicleTargetPostion(vehiclePosition);
        float gap = Vector3.Dot(_vehicleTargetRight, _vehicleTargetPosition - _idealVehicleTargetPosition);
        gap = Maths.MoveTowards(gap, 0f, pathFollowingSettings.VehicleTargetChangeSpeed * deltaTime);
        _vehicleTargetPosition = _idealVehicleTargetPosition + _vehicleTargetRight * gap;
        _previousVehicleTargetToVehicleDistance = _vehicleTargetToVehicleDistance;
        _idealVehicleTargetToVehicleDistance = Vector3.Dot(_vehicleTargetRight, vehiclePosition - _idealVehicleTargetPosition);
        _vehicleTargetToVehicleDistance = Vector3.Dot(_vehicleTargetRight, vehiclePosition - _vehicleTargetPosition);
        _vehiclePosition = vehiclePosition;
    }

    /// <summary>Moves the ideal target along the path, so that it is exactly beside the car.</summary>
    public void ComputeIdealVehicleTargetPostion(Vector3 vehiclePosition) =>
        _idealVehicleTargetPosition =
            vehiclePosition + _vehicleTargetRight * Vector3.Dot(_idealVehicleTargetPosition - vehiclePosition, _vehicleTargetRight);
}
