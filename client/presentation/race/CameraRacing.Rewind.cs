using Zorvik.Serialization;

// Stores and restores the camera's state for a rewind. Reading must use the same order as writing, and the size must include all values.
public sealed partial class CameraRacing
{
    private const int REWIND_DATA_SIZE = 193;

    public override int GetRewindDataSize() => REWIND_DATA_SIZE + _accelChangeScanner.GetRewindDataSize() + base.GetRewindDataSize();

    public override bool TryWriteRewindData(SerializationWriter writer)
    {
        base.TryWriteRewindData(writer);
        Write(writer, _curDragToDampRatio, _dragToDampSmoothDampSpeed, _currentTargetSpeed, _dampedTargetSpeed, _targetSpeedDampSpeed,
            _currentCameraAltitude, _currentCameraDistance, _currentCameraPitch);
        foreach (Vector3 vector in (ReadOnlySpan<Vector3>)[_previousDragPosition, _lookAtPosition, _pendulumOrigin, _pendulumPosition,
            _pendulumPositionDampVelocity, _pendulumDir]) vector.Serialize(writer);
        Write(writer, _pendulumAngle, _pendulumAltitudeOffset, _pendulumDistanceOffset, _curYaw, _refYaw, _curInputYaw, _lastInputYaw,
            _axisAlignedTargetYaw, _curYawDampSpeed, _lookAtTargetPositionRatio);
        writer.Write(_wasPlayerIsManipulatingYaw);
        Write(writer, _roadReaderCurPitchOffset, _roadReaderPitchOffsetDampSpeed, _roadReaderCurTargetYOffset, _roadReaderTargetYOffsetDampSpeed,
            _curSpeed, _curAccel, _accelCurPitchOffset, _accelPitchOffsetDampSpeed, _accelCurDistToTargetOffset,
            _accelDistToTargetOffsetDampSpeed, _accelCurFovOffset, _accelFovOffsetDampSpeed);
        return _accelChangeScanner.TryWriteRewindData(writer);
    }

    public override bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        if (!base.TryReadRewindData(reader, timeOffset)) return false;
        (_curDragToDampRatio, _dragToDampSmoothDampSpeed, _currentTargetSpeed, _dampedTargetSpeed) = (Read(), Read(), Read(), Read());
        (_targetSpeedDampSpeed, _currentCameraAltitude, _currentCameraDistance, _currentCameraPitch) = (Read(), Read(), Read(), Read());
        _previousDragPosition.Deserialize(reader);
        _lookAtPosition.Deserialize(reader);
        _pendulumOrigin.Deserialize(reader);
        _pendulumPosition.Deserialize(reader);
        _pendulumPositionDampVelocity.Deserialize(reader);
        _pendulumDir.Deserialize(reader);
        (_pendulumAngle, _pendulumAltitudeOffset, _pendulumDistanceOffset, _curYaw, _refYaw) = (Read(), Read(), Read(), Read(), Read());
        (_curInputYaw, _lastInputYaw, _axisAlignedTargetYaw, _curYawDampSpeed, _lookAtTargetPositionRatio) = (Read(), Read(), Read(), Read(), Read());
        _wasPlayerIsManipulatingYaw = reader.ReadBoolean();
        (_roadReaderCurPitchOffset, _roadReaderPitchOffsetDampSpeed, _roadReaderCurTargetYOffset, _roadReaderTargetYOffsetDampSpeed) =
            (Read(), Read(), Read(), Read());
        (_curSpeed, _curAccel, _accelCurPitchOffset, _accelPitchOffsetDampSpeed) = (Read(), Read(), Read(), Read());
        (_accelCurDistToTargetOffset, _accelDistToTargetOffsetDampSpeed, _accelCurFovOffset, _accelFovOffsetDampSpeed) = (Read(), Read(), Read(), Read());
        return _accelChangeScanner.TryReadRewindData(reader, timeOffset);

        float Read() => reader.ReadSingle();
    }

    private static void Write(SerializationWriter writer, params ReadOnlySpan<float> values)
    {
        foreach (float value in values) writer.Write(value);
    }
}
