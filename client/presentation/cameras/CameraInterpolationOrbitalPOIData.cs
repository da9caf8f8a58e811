/// <summary>Describes how a camera orbits from one view of a point to another.</summary>
public sealed class CameraInterpolationOrbitalPOIData
{
    /// <summary>Maximum difference from 180 degrees at which two views count as opposite. The camera may then orbit the long way round.</summary>
    private const float OppositeMaximumDelta = 20f;

    /// <summary>
    /// Decided once in the constructor and applied again by each Refresh, so that a camera moving
    /// during the blend cannot flip the orbit to the other side halfway.
    /// </summary>
    private readonly bool _inverseAxisAngle;

    public CameraInterpolationOrbitalPOIData(CameraInterpolationData start, CameraInterpolationData target)
    {
        // Compares both distances to the target's point: true when the target camera is nearer to
        // it than the start camera is. Blend then shortens the distance early instead of late.
        ClosingUp = target.POIHitInfo.Distance < (target.POIHitInfo.Point - start.Position).Length;
        UpdateAngleAxis(start, target);
        OrbitingFaceToFace =
            Vector3.Dot(target.Rotation * Vector3.Forward, start.Rotation * Vector3.Forward) < 0.5f
            && MathF.Abs(TransitionFullAngle) > 180f - OppositeMaximumDelta;
        if (!OrbitingFaceToFace)
            return;
        bool isRight = Vector3.Dot(target.POIHitInfo.Point - start.POIHitInfo.Point, start.Rotation * Vector3.Right) > 0f;
        _inverseAxisAngle = (Maths.Sign(TransitionAxis.Y) != Maths.Sign(TransitionFullAngle)) ^ isRight ^ ClosingUp;
        if (_inverseAxisAngle)
            ReverseDirection();
    }

    public bool ClosingUp { get; }
    public bool OrbitingFaceToFace { get; }
    public float TransitionFullAngle { get; private set; }
    public Vector3 TransitionAxis { get; private set; }

    public void Refresh(CameraInterpolationData start, CameraInterpolationData target)
    {
        UpdateAngleAxis(start, target);
        if (_inverseAxisAngle)
            ReverseDirection();
    }

    private void UpdateAngleAxis(CameraInterpolationData start, CameraInterpolationData target)
    {
        // The swing is expressed in the start camera's own axes, so the start rotation followed by
        // the full swing gives the target rotation.
        Quaternion swing = start.Rotation.Inverse * target.Rotation;
        var axis = new Vector3(swing.X, swing.Y, swing.Z);
        TransitionAxis = axis.Normalized;
        // Twice the Atan2 lies between 0 and 360 degrees. DeltaAngle wraps it to the short way
        // round, so 270 becomes -90. Equal rotations give 0.
        TransitionFullAngle = Maths.DeltaAngle(0f, 2f * MathF.Atan2(axis.Length, swing.W) * Constants.RadToDeg);
    }

    /// <summary>
    /// Reaches the same rotation the other way round: 170 becomes -190, and -170 becomes 190.
    /// </summary>
    private void ReverseDirection() => TransitionFullAngle = -Maths.Sign(TransitionFullAngle) * (360f - MathF.Abs(TransitionFullAngle));
}
