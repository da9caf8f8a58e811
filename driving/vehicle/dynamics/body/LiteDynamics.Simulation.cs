using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Movement of a broken-off part on the ground and between the road's edges. A broken-off wheel is still connected to the vehicle by a spring, so the
/// vehicle drags it along.
/// </summary>
public sealed partial class LiteDynamics
{
    /// <summary>Range along the racing line in which the ground is searched, in metres.</summary>
    private const float MaxLineLengthOffset = 20f;
    private const float RayLength = 10f;

    private RacingLineAnalyzer? _racingLineAnalyzer;
    private RayHit _raycastHit;

    // Whether the last ray found no ground. Also true before the first ray.
    private bool _noRaycastHit = true;

    /// <summary>Runs one step. Skips a body at rest, unless it is still attached to the vehicle.</summary>
    public bool TrySimulate(float timeStep)
    {
        if (_joints.Count == 0 && Velocity.SquareLength < MinSquareVelocity)
            return false;
        Simulate(timeStep);
        return true;
    }

    public void Simulate(float timeStep)
    {
        AddImpulse(_weightImpulse);
        TryUpdateContactSurfaces();
        Geometry!.SimulateSurfacesContacts();
        foreach (IJoint joint in _joints)
            joint.TryApplyImpulse(timeStep);

        Position += (Velocity + VelocityError) * timeStep;
        Vector3 turning = AngularVelocity + AngularVelocityError;
        AngularVelocityError = Vector3.Zero;
        VelocityError = Vector3.Zero;
        float speed = turning.Length;
        if (speed > Constants.Epsilon)
            Rotation = Quaternion.AngleAxis(speed * timeStep * Constants.RadToDeg, turning / speed) * Rotation;
    }

    /// <summary>Finds the ground below the body. If there is none, returns false and keeps the previous ground.</summary>
    public bool TryUpdateContactSurfaces()
    {
        BaseGeometry geometry = Geometry!;
        if (TryFindGroundOnRacingLine(out RacingLineItem? item, out Vector3 point, out Vector3 up))
        {
            geometry.SetGroundSurface(up, point);
        }
        else
        {
            item = null;
            DoRaycast();
            if (_noRaycastHit)
                return false;
            geometry.SetGroundSurface(_raycastHit.Normal, _raycastHit.Point);
        }
        if (NoWallCollision)
            geometry.InvalidateWallSurface();
        else if (item is not null)
            SetRoadEdge(geometry, item);
        if (_joints.Count == 1)
            SetJointWall(geometry, _joints[0]);
        return true;
    }

    private bool TryFindGroundOnRacingLine(out RacingLineItem? item, out Vector3 point, out Vector3 up)
    {
        item = null;
        point = Vector3.Zero;
        up = Vector3.Zero;
        if (_racingLineAnalyzer is not { } analyzer)
            return false;
        return analyzer.TryGetInterpolatedTransform(
            _body.Position,
            stayOnItemSeries: false,
            isForwardSearch: true,
            MaxLineLengthOffset,
            analyzer.LateralCoefficient,
            analyzer.LateralDeviationCoefficient,
            out item,
            out point,
            out up,
            out _
        );
    }

    /// <summary>Searches for the ground with a ray. Can run on any thread.</summary>
    public void DoRaycast() => _noRaycastHit = !Physics.RayCast(_body.Position + Vector3.Up, Vector3.Down, RayLength, out _raycastHit);

    /// <summary>Uses the nearer edge of the road as a wall.</summary>
    private void SetRoadEdge(BaseGeometry geometry, RacingLineItem item)
    {
        Vector3 right = item.Right;
        Vector3 leftEdge = item.ExtremeLeftPosition;
        Vector3 rightEdge = item.ExtremeRightPosition;
        float fromLeft = MathF.Max(0f, Vector3.Dot(_body.Position - leftEdge, right));
        float fromRight = MathF.Max(0f, Vector3.Dot(rightEdge - _body.Position, right));
        if (fromLeft < fromRight)
            geometry.SetWallSurface(right, leftEdge);
        else
            geometry.SetWallSurface(-right, rightEdge);
    }

    /// <summary>Stops a wheel that still hangs on the vehicle from moving to the vehicle's other side.</summary>
    private static void SetJointWall(BaseGeometry geometry, IJoint joint)
    {
        if (joint.SecondDynamics is not { } vehicle)
            return;
        Vector3 anchor = joint.SecondLocalAnchor;
        geometry.SetWallSurface(vehicle.GetVector(anchor.X > 0f ? Vector3.Right : Vector3.Left), vehicle.GetPoint(0.5f * anchor));
    }
}
