using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Finds the ground below a wheel.</summary>
public sealed partial class Wheel
{
    /// <summary>Surfaces steeper than about 45 degrees don't count as ground.</summary>
    public const float MinGroundNormalY = 0.7f;

    // Rays start this many metres above the wheel's lowest point, because the ground may be higher than the wheel.
    private const float RayHeight = 3f;
    private const float RayLength = 10f;
    private const float MaxLineLengthOffset = 20f;

    /// <summary>Used if there is no ground within reach.</summary>
    private static readonly Plane UnreachableGround = new(Vector3.Up, float.MaxValue);

    private Plane _ground;
    private RayHit _raycastHit;
    private bool _noRaycastHit;
    private bool _isRayFresh;
    private TrackMaterialData? _groundMaterialData;
    private float _groundClearance;

    public Plane Ground => _ground;
    public RayHit RaycastHit => _raycastHit;

    /// <summary>The last surface below the wheel. Null if it is unknown.</summary>
    public TrackMaterialData? GroundMaterialData => _groundMaterialData;
    public bool IsOnOffRoad => _groundMaterialData is { IsOffRoad: true };

    /// <summary>Whether the ground was set from outside, so that the wheel doesn't search for it.</summary>
    public bool IsGroundForced
    {
        get => Has(WheelFlag.GroundForced);
        set => Set(WheelFlag.GroundForced, value);
    }

    /// <summary>In metres.</summary>
    public float GroundClearance
    {
        get => _groundClearance;
        set => _groundClearance = value;
    }

    /// <summary>Searches for the ground in advance, on the main thread. The step itself can run on another thread.</summary>
    public override void PreSimulationUpdate()
    {
        if (IsGroundForced || !_dynamics.IsSimulationModeNormal)
            return;
        CastRay(_dynamics.TimeStep);
        _isRayFresh = true;
    }

    public void UpdateGround(float deltaTime, DynamicsSimulationMode dynamicsSimulationMode)
    {
        Vector3 position = ComputeReferencePosition(out Vector3 approximateContactPosition);
        TryUpdateGround(deltaTime, dynamicsSimulationMode, approximateContactPosition);
        UpdateContactTransformFromGround(position, approximateContactPosition);
    }

    public void ForceGround(Vector3 normal, float distance)
    {
        Vector3 position = ComputeReferencePosition(out Vector3 approximateContactPosition);
        SetGround(normal, distance);
        UpdateContactTransformFromGround(position, approximateContactPosition);
        IsGroundForced = true;
        // Clear the surface, because it is no longer updated. Otherwise the wheel would count as beside the road for ever.
        if (_groundMaterialData is { IsOffRoad: true } or { MaterialCategory: TrackMaterialCategory.RoadSide })
            _groundMaterialData = null;
    }

    public void SetGround(Vector3 normal, float distance) => _ground = new Plane(normal, distance);

    public void SetGround(Vector3 normal, Vector3 point) => _ground.Set(normal, point);

    private bool TryUpdateGround(float deltaTime, DynamicsSimulationMode mode, Vector3 approximateContactPosition)
    {
        if (IsGroundForced)
            return false;
        return mode != DynamicsSimulationMode.Normal && _dynamics.RacingLineAnalyzer is null or { IsInWidthLimit: true }
            ? TryUpdateGroundUsingRacingLineAnalyzer(approximateContactPosition)
            : TryUpdateGroungUsingRaycast(deltaTime);
    }

    private bool TryUpdateGroundUsingRacingLineAnalyzer(Vector3 approximateContactPosition)
    {
        if (_dynamics.RacingLineAnalyzer is not { HasNearestItem: true } analyzer)
        {
            _ground = UnreachableGround;
            return false;
        }
        bool isFound = analyzer.TryGetInterpolatedTransform(
            approximateContactPosition,
            stayOnItemSeries: false,
            isForwardSearch: IsFront,
            MaxLineLengthOffset,
            out _,
            out Vector3 point,
            out Vector3 up,
            out _
        );
        if (isFound)
            SetGround(up, point);
        else
            _ground = UnreachableGround;
        return isFound;
    }

    /// <summary>Searches for the ground with a ray. If no ground is within reach, the wheel uses the ground of the opposite wheel.</summary>
    private bool TryUpdateGroungUsingRaycast(float deltaTime)
    {
        DoRaycast(deltaTime);
        if (_noRaycastHit || MathF.Abs(_raycastHit.Normal.Y) < MinGroundNormalY)
        {
            if (!TrySetGroundFromOppositeSideWheel(isGroundForced: false))
                _ground = UnreachableGround;
            return false;
        }
        if (_groundMaterialData is { IsGround: false })
            return false;
        SetGround(_raycastHit.Normal, _raycastHit.Point);
        return true;
    }

    private bool TrySetGroundFromOppositeSideWheel(bool isGroundForced)
    {
        if (_oppositeSideWheel is not { } other)
            return false;
        _ground = other._ground;
        _groundMaterialData = other._groundMaterialData;
        IsGroundForced = isGroundForced;
        return true;
    }

    /// <summary>Casts a ray, unless <see cref="PreSimulationUpdate"/> has done so. Worker threads use the last result.</summary>
    private void DoRaycast(float deltaTime)
    {
        if (!_isRayFresh && Common.IsOnMainThread())
            CastRay(deltaTime);
        _isRayFresh = false;
    }

    /// <summary>Casts the ray at the position that the wheel will have after this step.</summary>
    private void CastRay(float deltaTime)
    {
        ComputeReferencePosition(out Vector3 contact);
        Vector3 origin = contact + RayHeight * Vector3.Up + _dynamics.Velocity * deltaTime;
        _noRaycastHit = !_dynamics.GroundProbe.Cast(origin, RayLength, out _raycastHit);
        if (!_noRaycastHit && MathF.Abs(_raycastHit.Normal.Y) >= MinGroundNormalY)
            UpdateGroundMaterialData();
    }

    /// <summary>
    /// Finds the surface below the wheel. Only mesh colliders have a surface. Above other colliders, the wheel keeps the previous one.
    /// </summary>
    private void UpdateGroundMaterialData()
    {
        if (_raycastHit.Collider is MeshCollider collider && _dynamics.MeshColliderToMaterial is { } surfaces)
            surfaces.TryGetMaterialDataFromMeshCollider(collider, out _groundMaterialData);
    }

    private void ClearGround()
    {
        if (!IsGroundForced)
            _ground = new Plane(Vector3.Up, 1000f);
        _isRayFresh = false;
    }
}
