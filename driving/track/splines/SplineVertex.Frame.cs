using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

// Converts between the world transform and the transform relative to the previous vertex.
public sealed partial class SplineVertex
{
    /// <param name="isNextVertexFixed">If false, all following vertices move along.</param>
    public void SetPosition(Vector3 position, bool isNextVertexFixed)
    {
        _localToWorld.SetPosition(position);
        UpdateLocalPosition(PreviousFrame);
        UpdateFollowers(isNextVertexFixed);
    }

    /// <param name="upToOrthogonalize">The approximate up axis of the vertex; null for the world's up axis.</param>
    public void SetTangentIn(Vector3 tangentIn, bool isNextVertexFixed, Vector3? upToOrthogonalize = null)
    {
        _tangentInLength = SetForward(tangentIn, 1f, upToOrthogonalize);
        UpdateAfterTurn(isNextVertexFixed);
    }

    public void SetTangentOut(Vector3 tangentOut, bool isNextVertexFixed, Vector3? upToOrthogonalize = null)
    {
        _tangentOutLength = SetForward(tangentOut, -1f, upToOrthogonalize);
        UpdateAfterTurn(isNextVertexFixed);
    }

    private float SetForward(Vector3 tangent, float side, Vector3? up)
    {
        if (_spline is not null && IsSlopeLocked(_spline))
            tangent.Y = 0f;
        float length = tangent.Length;
        if (length > 0f)
            _localToWorld.SetForward(tangent * (side / length), up ?? Vector3.Up);
        return length * side;
    }

    private bool IsSlopeLocked(Spline spline) => spline.SlopeLocked(_index) || (_index > 0 && spline.SlopeLocked(_index - 1));

    private void UpdateAfterTurn(bool isNextVertexFixed)
    {
        UpdateLocalRotation(PreviousFrame);
        UpdateFollowers(isNextVertexFixed);
    }

    private void UpdateFollowers(bool isNextVertexFixed)
    {
        if (_spline is null)
            return;
        if (!isNextVertexFixed)
            _spline.UpdateVerticesFrom(_index, computePosition: false);
        else if (_index < _spline.LastVertexIndex)
            _spline.GetNextStoredVertex(_index).UpdateLocalTransform(_localToWorld);
        if (_spline.IsFirstVertex(_index))
            _spline.TryUpdateLastVertex();
    }

    /// <summary>Updates the world transform after a change to the previous vertex.</summary>
    /// <param name="computePosition">
    /// Whether to compute the position from the stored distance and angles. Otherwise the vertex keeps its local position.
    /// </param>
    public void Update(in Matrix4x4 previousVertexLocalToWorld, bool computePosition)
    {
        UpdateRotation(previousVertexLocalToWorld);
        bool hasYawChanged = TryApplyYawAngle();
        bool hasPitchChanged = TryApplyPitchAngle();
        if (hasYawChanged || hasPitchChanged)
        {
            UpdateLocalRotation(previousVertexLocalToWorld);
            UpdateRotation(previousVertexLocalToWorld);
        }
        UpdateEulerAngles();
        if (computePosition)
            ComputePosition(previousVertexLocalToWorld);
        else
            UpdatePosition(previousVertexLocalToWorld);
    }

    public void UpdateRotation(in Matrix4x4 previous)
    {
        _localToWorld.SetRotation(previous.GetRotation());
        Turn(-_localEulerAngles.Y, Up);
        Turn(-_localEulerAngles.X, Right);
        TryResetRollAngle();
        SetInvalid();
    }

    public void UpdatePosition(in Matrix4x4 previous)
    {
        _localToWorld.SetPosition(previous.MultiplyPoint3x4(_localPosition));
        SetInvalid();
    }

    public void ComputePosition(in Matrix4x4 previous)
    {
        Matrix4x4 local = SplineTransformer.GetLocalMatrix(
            _initialLocalForwardPosition,
            _localEulerAngles.Y * Constants.RadToDeg,
            _localEulerAngles.X * Constants.RadToDeg,
            out float handle
        );
        _localPosition = local.Position;
        _tangentOutLength = -handle;
        UpdatePosition(previous);
    }

    public void UpdateLocalTransform(in Matrix4x4 previous)
    {
        UpdateLocalRotation(previous);
        UpdateLocalPosition(previous);
    }

    public void UpdateLocalRotation(in Matrix4x4 previous)
    {
        LocalYawAngle = GetLocalYawAngle(previous);
        LocalPitchAngle = GetLocalPitchAngle(previous);
    }

    public void UpdateLocalPosition(in Matrix4x4 previous)
    {
        _localPosition = previous.PreMultiplyPoint3x4(Position);
        SetInvalid();
    }

    public void UpdateEulerAngles()
    {
        _eulerAngles.Y = GetYawAngle();
        _eulerAngles.X = GetPitchAngle();
    }

    // Some angles are undefined, such as the yaw of a vertical direction. TryGet methods then return false, and Get methods return 0.

    public bool TryGetYawAngle(out float angle) => Vector3.Forward.TryGetAngle(Forward, -Vector3.Up, out angle);

    public bool TryGetPitchAngle(out float angle, out Vector3 axis) => TryGetPitch(Vector3.Up, out angle, out axis);

    public bool TryGetRollAngle(out float angle) => Vector3.Up.TryGetAngle(Up, -Forward, out angle);

    public bool TryGetLocalYawAngle(in Matrix4x4 previous, out float angle) =>
        previous.GetForward().TryGetAngle(Forward, -previous.GetUp(), out angle);

    public bool TryGetLocalPitchAngle(in Matrix4x4 previous, out float angle, out Vector3 axis) =>
        TryGetPitch(previous.GetUp(), out angle, out axis);

    public float GetYawAngle() => TryGetYawAngle(out float angle) ? angle : 0f;

    public float GetPitchAngle() => TryGetPitchAngle(out float angle, out _) ? angle : 0f;

    public float GetLocalYawAngle(in Matrix4x4 previous) => TryGetLocalYawAngle(previous, out float angle) ? angle : 0f;

    public float GetLocalPitchAngle(in Matrix4x4 previous) => TryGetLocalPitchAngle(previous, out float angle, out _) ? angle : 0f;

    private bool TryGetPitch(Vector3 up, out float angle, out Vector3 axis) => Forward.TryGetAngleFromPlane(up, out angle, out axis);

    public bool TryApplyYawAngle()
    {
        if (!_yawAngleUpdated || !TryGetYawAngle(out float angle))
            return false;
        Turn(_eulerAngles.Y - angle, -Vector3.Up);
        _yawAngleUpdated = false;
        return true;
    }

    public bool TryApplyPitchAngle()
    {
        if (!_pitchAngleUpdated || !TryGetPitchAngle(out float angle, out Vector3 axis))
            return false;
        Turn(_eulerAngles.X - angle, axis);
        _pitchAngleUpdated = false;
        return true;
    }

    /// <summary>Removes the roll, so that the vertex doesn't lean to the side.</summary>
    public bool TryResetRollAngle()
    {
        if (!TryGetRollAngle(out float angle))
            return false;
        Turn(-angle, -Forward);
        return true;
    }

    private void Turn(float angle, Vector3 axis)
    {
        if (angle != 0f)
            _localToWorld.Rotate(Quaternion.AngleAxis(angle * Constants.RadToDeg, axis));
    }

    // The yaw and pitch of the next vertex, in degrees. Local angles are relative to this vertex, all others to the world.

    public float GetLocalCurvature() => Next.LocalYawAngle * Constants.RadToDeg;

    public float GetLocalSlope() => Next.LocalPitchAngle * Constants.RadToDeg;

    public float GetCurvature() => Next.YawAngle * Constants.RadToDeg;

    public float GetSlope() => Next.PitchAngle * Constants.RadToDeg;

    /// <summary>Sets the curvature of the segment after this vertex. Only the next vertex is moved.</summary>
    public void SetLocalCurvature(float localYawAngleInDeg)
    {
        if (_spline!.RelativeRotationLocked(_index))
            return;
        Next.LocalYawAngle = localYawAngleInDeg * Constants.DegToRad;
        _spline.UpdateVertex(_index, computePosition: true);
    }

    // The following changes are applied with the next update of the spline.

    public void SetLocalSlope(float localPitchAngleInDeg)
    {
        if (!_spline!.RelativeRotationLocked(_index))
            Next.LocalPitchAngle = localPitchAngleInDeg * Constants.DegToRad;
    }

    public void SetCurvature(float yawAngleInDeg) => Next.YawAngle = yawAngleInDeg * Constants.DegToRad;

    public void SetSlope(float pitchAngleInDeg) => Next.PitchAngle = pitchAngleInDeg * Constants.DegToRad;

    public void SetTwist(float rollAngleInDeg) => RollAngle = rollAngleInDeg * Constants.DegToRad;

    /// <summary>Moves only this vertex.</summary>
    public void Transform(in Matrix4x4 matrix) => _localToWorld = matrix * _localToWorld;

    /// <summary>Moves this vertex and all following ones.</summary>
    /// <param name="undo">Whether tools can undo the change.</param>
    public void Transform(in Matrix4x4 matrix, bool undo)
    {
        if (undo)
            _spline!.UndoRecord("Transform spline");
        Transform(matrix);
        _spline!.UpdateVerticesFrom(_index, computePosition: false);
    }
}
