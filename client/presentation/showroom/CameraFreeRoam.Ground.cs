using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.TrackNetwork;

namespace DeduzazovudIrad;

public enum AimingPolicy
{
    DontAim = 0,
    ForceAim = 1,
    AimIfOutOfNewBounds = 2,
}

// The ground under the camera, and the bounds of the camera's movement.
public sealed partial class CameraFreeRoam
{
    // Rays towards _aimCollider start behind the camera, because it may be below the ground.
    private const float SafeDistance = -100f;
    private const float RayLength = 1000f;

    private const int FramingSteps = 7;

    [Authored]
    internal MeshCollider _aimCollider = null!;

    /// <summary>The surface that fingers drag. Null if they drag the ground itself.</summary>
    [Authored]
    internal MeshCollider? _gripCollider;

    // Limits of the movement at the smallest and at the largest distance. If both are null, the ground's own bounds apply.
    [Authored]
    internal OrbitalCamLimitsExtern? _cameraLimitsNear;

    [Authored]
    internal OrbitalCamLimitsExtern? _cameraLimitsFar;

    // Margins that are added to the lower and the upper bound.
    [Authored]
    internal Vector2 _boundariesMarginXAtMinDistance;

    [Authored]
    internal Vector2 _boundariesMarginZAtMinDistance;

    [Authored]
    internal Vector2 _boundariesMarginXAtMaxDistance;

    [Authored]
    internal Vector2 _boundariesMarginZAtMaxDistance;

    /// <summary>The point at which the camera looks first, as a fraction of the bounds.</summary>
    [Authored]
    internal Vector3 _startingAimPositionRatio = new(0.5f, 0f, 0.5f);

    [Authored]
    internal bool _useAimColliderBounds = true;

    private Bounds _xzBounds = new(Vector3.Zero, Vector3.One * RayLength);
    private Bounds _currentXZAimedBounds = new(Vector3.Zero, Vector3.One * RayLength);
    private Plane _aimColliderFloorPlane;
    private float _aimColliderHeight;

    private MeshCollider GripCollider => _gripCollider.Alive ?? _aimCollider;

    public void SetBounds(Vector3 min, Vector3 max, AimingPolicy aiming, float travelDuration, bool initDistance)
    {
        if (min.X >= max.X || min.Z >= max.Z)
        {
            Logger.LogWarning(nameof(CameraFreeRoam), "Setting a camera boundaries with inconsistant values !");
            return;
        }
        _useAimColliderBounds = true;
        SetXZBounds(min, max);
        if (initDistance)
            _currentDistance = _wantedDistance = GetDistanceFromRatio(_startingDistanceRatio);
        if (aiming == AimingPolicy.ForceAim || (aiming == AimingPolicy.AimIfOutOfNewBounds && !IsPointInBounds(GetCurrentlyAimedPoint())))
            ResetAim(travelDuration);
    }

    public void SetXZBounds(Vector3 min, Vector3 max)
    {
        _xzBounds = Bounds.FromMinMax(min, max);
        _xzBounds.Size = _xzBounds.Size with { Y = _aimColliderHeight };
        _currentXZAimedBounds = ComputeTargetBounds(_currentDistance);
    }

    public bool IsPointInBounds(Vector3 point) => _xzBounds.Contains(point);

    /// <summary>
    /// Returns the bounds of the points that the camera may look at. Touch input adds margins, because fingers cover the edges of the screen.
    /// </summary>
    public Bounds ComputeTargetBounds(float distance)
    {
        if (!InputManager.IsTouchActive)
            return _xzBounds;
        float ratio = GetRatioFromDistance(distance);
        Vector2 x = Vector2.Lerp(_boundariesMarginXAtMinDistance, _boundariesMarginXAtMaxDistance, ratio);
        Vector2 z = Vector2.Lerp(_boundariesMarginZAtMinDistance, _boundariesMarginZAtMaxDistance, ratio);
        return Bounds.FromMinMax(_xzBounds.Min + new Vector3(x.X, 0f, z.X), _xzBounds.Max + new Vector3(x.Y, 0f, z.Y));
    }

    public void ResetAim(float travelDuration) =>
        AimAt(
            PutOnAimCollider(_currentXZAimedBounds.Min + Vector3.Scale(_currentXZAimedBounds.Size, _startingAimPositionRatio)),
            travelDuration
        );

    public Vector3 PutOnAimCollider(Vector3 point)
    {
        Vector3 inside = _aimCollider.Bounds.ClosestPoint(point);
        return CastDown(inside, out RayHit hit)
            ? hit.Point
            : inside with
            {
                Y = _aimCollider.Mesh!.FindClosestVertice(_aimCollider.Transform, point).Y,
            };
    }

    public Vector3 GetAimColliderNormal(Vector3 point) =>
        CastDown(point, out RayHit hit) ? hit.Normal : _aimCollider.Mesh!.FindClosestVerticeNormal(_aimCollider.Transform, point);

    /// <summary>Returns the point where the line of sight meets the ground, limited to the bounds.</summary>
    public Vector3 GetConstrainedAimTarget(Vector3 position, Vector3 direction, Bounds bounds)
    {
        Vector3 met = RaycastAgainstCollider(new Ray(position, direction), _aimCollider, out RayHit hit, SafeDistance)
            ? hit.Point
            : position;
        return PutOnAimCollider(ConstraintXZInBoundaries(met, bounds));
    }

    public Vector3 ConstraintXZInBoundaries(Vector3 point, Bounds bounds)
    {
        OrbitalCamLimitsExtern? near = _cameraLimitsNear.Alive ?? _cameraLimitsFar;
        OrbitalCamLimitsExtern? far = _cameraLimitsFar.Alive ?? near;
        if (near == null)
            return bounds.ClosestPoint(point);
        float ratio = GetRatioFromDistance(_currentDistance);
        return OrbitalCamLimitsExtern.GetLimitedPosition(
            point,
            Maths.Lerp(near.GetMaxDistance(point), far!.GetMaxDistance(point), ratio),
            Vector3.Lerp(near.Transform.Position, far.Transform.Position, ratio)
        );
    }

    public bool RaycastAgainstCollider(Ray ray, MeshCollider collider, out RayHit hit, float safeDistance) =>
        collider.RayCast(new Ray(ray.GetPoint(safeDistance), ray.Direction), _currentDistance + RayLength, out hit);

    public Vector3 GetScreenPointToAimPoint(Vector2 screenPoint)
    {
        Ray ray = Camera.ScreenPointToRay(screenPoint);
        if (RaycastAgainstCollider(ray, _aimCollider, out RayHit hit, SafeDistance))
            return hit.Point;
        Logger.LogError(
            nameof(CameraFreeRoam),
            $"No aim collider was found when casting {ray}Please make sure that the camera aimed point is rightfully constrained in the aim collider."
        );
        return ProjectOntoFloor(ray);
    }

    /// <summary>
    /// Returns the point at a screen position on the surface that fingers drag. Elsewhere, the point lies on a flat floor and its triangle is -1.
    /// </summary>
    public RayHit GetScreenPointToGripHit(Vector2 screenPoint)
    {
        Ray ray = Camera.ScreenPointToRay(screenPoint);
        return RaycastAgainstCollider(ray, GripCollider, out RayHit hit, 0f)
            ? hit
            : new RayHit
            {
                Point = ProjectOntoFloor(ray),
                Normal = _aimColliderFloorPlane.Normal,
                Triangle = -1,
            };
    }

    public Vector3 GetScreenPointToTrianglePoint(Vector2 screenPoint, RayHit hit) =>
        Camera.ScreenPointToPlanePoint(screenPoint, new Plane(hit.Normal, hit.Point), out Vector3 met) ? met : hit.Point;

    /// <summary>Limits the wanted point and the distance to what the camera allows. Also returns the camera's rotation at this distance.</summary>
    public Vector3 ComputeTargetPosition(Vector3 point, ref float distance, out Quaternion rotation)
    {
        distance = Maths.Clamp(distance, _minDistance, _maxDistance);
        Vector3 right = Transform.Right;
        Vector3 forward = Vector3.Cross(right, Vector3.Up).Rotate(right, GetPitchForDistance(distance));
        rotation = Quaternion.LookRotation(forward);
        return GetConstrainedAimTarget(point, forward, ComputeTargetBounds(distance));
    }

    /// <summary>
    /// Moves the camera if the target is too far from the zone's centre on the screen. Also sets the distance. Returns false if the target is close
    /// enough, or if the camera can't move.
    /// </summary>
    /// <param name="distanceAfterComfort">0 keeps the distance.</param>
    public bool PutInComfortZone(Vector3 target, CameraComfortZone zone, float travelDuration, float distanceAfterComfort)
    {
        if (!CanMove)
            return false;
        float distance = distanceAfterComfort > 0f ? distanceAfterComfort : _currentDistance;
        if (zone.PutInComfortZone(Camera, target, out Vector3 screen))
        {
            AimAt(target + GetCurrentlyAimedPoint() - GetScreenPointToAimPoint(new Vector2(screen.X, screen.Y)), distance, travelDuration);
            return true;
        }
        if (distance != _currentDistance)
            AimAt(GetCurrentlyAimedPoint(), distance, travelDuration);
        return false;
    }

    /// <summary>Returns the point to look at so that the target isn't too far from the zone's centre on the screen.</summary>
    public Vector3 ComputeIdealAimTarget(Vector3 target, CameraComfortZone zone)
    {
        if (!zone.PutInComfortZone(Camera, target, out Vector3 screen))
            return GetCurrentlyAimedPoint();
        float distance = _currentDistance;
        return ComputeTargetPosition(
            target + GetCurrentlyAimedPoint() - GetScreenPointToGripHit(new Vector2(screen.X, screen.Y)).Point,
            ref distance,
            out _
        );
    }

    /// <summary>
    /// Returns the distance from which an object fills the view. If the object's size depends on the camera's distance, its current size counts.
    /// </summary>
    /// <param name="sizeMin">The object's size while the camera is at its smallest distance, in metres.</param>
    /// <param name="sizeMax">The object's size while the camera is at its largest distance, in metres.</param>
    /// <param name="ratio">Factor on the camera's field of view.</param>
    /// <param name="usePitch">True if the size is measured along the ground, away from the camera. False if it is measured across the view.</param>
    public float GetDistanceForTargetSize(float sizeMin, float sizeMax, float ratio, bool usePitch)
    {
        float size = Maths.Lerp(sizeMin, sizeMax, CurrentDistanceRatio);
        float low = 0f;
        float high = 1f;
        float distance = _minDistance;
        for (int i = 0; i < FramingSteps; i++)
        {
            float middle = (low + high) * 0.5f;
            distance = GetDistanceFromRatio(middle);
            float view = FovAt(distance) * ratio * Maths.ToRadians;
            float pitch = GetPitchForDistance(distance) * Maths.ToRadians;
            float covered = usePitch
                ? distance * MathF.Cos(view * 0.5f + pitch) * (MathF.Tan(view + pitch) - MathF.Tan(pitch))
                : 2f * distance * MathF.Tan(view * 0.5f);
            if (covered == size)
                break;
            if (covered < size)
                low = middle;
            else
                high = middle;
        }
        return distance;
    }

    public float GetMinDistanceForTargetSize(float xSizeMin, float xSizeMax, float ySizeMin, float ySizeMax) =>
        MathF.Max(
            GetDistanceForTargetSize(ySizeMin, ySizeMax, 1f, usePitch: true),
            GetDistanceForTargetSize(xSizeMin, xSizeMax, (float)Screen.Width / Screen.Height, usePitch: false)
        );

    private void InitializeFromCollider()
    {
        Bounds box = _aimCollider.Bounds;
        _aimColliderHeight = box.Size.Y;
        if (_useAimColliderBounds)
            SetXZBounds(box.Min, box.Max);
        _aimColliderFloorPlane = new Plane(Vector3.Up, box.Min);
    }

    private bool CastDown(Vector3 point, out RayHit hit) =>
        _aimCollider.RayCast(new Ray(point + Vector3.Up * (_aimColliderHeight + 1f), Vector3.Down), _aimColliderHeight * 2f + 2f, out hit);

    private Vector3 ProjectOntoFloor(Ray ray) =>
        _aimColliderFloorPlane.RayCast(ray, out float distance)
            ? ray.GetPoint(distance)
            : _aimColliderFloorPlane.ClosestPoint(Vector3.Zero);
}
