using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>A point before a bend. The car must have finished braking there.</summary>
public sealed class RacePathBrakingPoint
{
    private Vector3 _position;

    /// <summary>The node before the point; -1 beyond the path.</summary>
    private int _brakingPointPathNodeIndex;

    /// <summary>The point's position along the lap, in metres. Beyond the end of the lap, it continues to increase.</summary>
    private float _pathDistance;
    private float _velocity;
    private float _curvatureRadius;
    private RacingLineItem? _brakingPointItem;
    private bool _hasStartedBraking;
    private bool _isZigZag;
    private bool _isValid = true;

    public Vector3 Position => _position;
    public int BrakingPointPathNodeIndex => _brakingPointPathNodeIndex;
    public float PathDistance => _pathDistance;
    public RacingLineItem? BrakingPointItem => _brakingPointItem;
    public bool HasStartedBraking => _hasStartedBraking;
    public bool IsValid => _isValid;

    // Set by the driver: the planned speed at the point, and the radius of the bend.
    public float Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    public float CurvatureRadius
    {
        get => _curvatureRadius;
        set => _curvatureRadius = value;
    }

    /// <summary>Whether a bend to the other side follows closely.</summary>
    public bool IsZigZag
    {
        get => _isZigZag;
        set => _isZigZag = value;
    }

    public void Init(Vector3 position, int brakingPointPathNodeIndex, float pathDistance, RacingLineItem brakingPointItem, bool isValid)
    {
        _position = position;
        _brakingPointPathNodeIndex = brakingPointPathNodeIndex;
        _pathDistance = pathDistance;
        _brakingPointItem = brakingPointItem;
        _isValid = isValid;
        _velocity = 0f;
        _curvatureRadius = 0f;
        _hasStartedBraking = false;
        _isZigZag = false;
    }

    public void OnBrakingStarted() => _hasStartedBraking = true;

    public void CancelEarlyBraking() => _hasStartedBraking = false;

    public void Invalidate() => _isValid = false;

    public void Delete() => _brakingPointItem = null;
}
