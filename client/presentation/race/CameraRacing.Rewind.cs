using Zorvik.Serialization;

// Stores and restores the camera's state for a rewind. Reading must use the same order as writing, and the size must include all values.
public sealed partial class CameraRacing
{
    private const int REWIND_DATA_SIZE = 193;

    public override int GetRewindDataSize() => REWIND_DATA_SIZE + _accelChangeScanner.GetRewindDataSize() + base.GetRewindDataSize();

    public override bool TryWriteRewindData(SerializationWriter writer)
    {
        base.TryWriteRewindData(writer);
        Write(
            writer,
            _curDragToDampRatio,
            _dragToDampSmoothDampSpeed,
            _currentTargetSpeed,
            _dampedTargetSpeed,
            _targetSpeedDampSpeed,
            _currentCameraAltitude,
            _currentCameraDistance,
            _currentCameraPitch
        );
        _previousDragPosition.Serialize(writer);
        _lookAtPosition.Serialize(writer);
        _pendulumOrigin.Serialize(writer);
        _pendulumPosition.Serialize(writer);
        _pendulumPositionDampVelocity.Serialize(writer);
        _pendulumDir.Serialize(writer);
        Write(
            writer,
            _pendulumAngle,
            _pendulumAltitudeOffset,
            _pendulumDistanceOffset,
            _curYaw,
            _refYaw,
            _curInputYaw,
            _lastInputYaw,
            _axisAlignedTargetYaw,
            _curYawDampSpeed,
            _lookAtTargetPositionRatio
        );
        writer.Write(_wasPlayerIsManipulatingYaw);
        Write(
            writer,
            _roadReaderCurPitchOffset,
            _roadReaderPitchOffsetDampSpeed,
            _roadReaderCurTargetYOffset,
            _roadReaderTargetYOffsetDampSpeed,
            _curSpeed,
            _curAccel,
            _accelCurPitchOffset,
            _accelPitchOffsetDampSpeed,
            _accelCurDistToTargetOffset,
            _accelDistToTargetOffsetDampSpeed,
            _accelCurFovOffset,
            _accelFovOffsetDampSpeed
        );
        return _accelChangeScanner.TryWriteRewindData(writer);
    }

    public override bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        if (!base.TryReadRewindData(reader, timeOffset))
            return false;
        _curDragToDampRatio = Read();
        _dragToDampSmoothDampSpeed = Read();
        _currentTargetSpeed = Read();
        _dampedTargetSpeed = Read();
        _targetSpeedDampSpeed = Read();
        _currentCameraAltitude = Read();
        _currentCameraDistance = Read();
        _currentCameraPitch = Read();
        _previousDragPosition.Deserialize(reader);
        _lookAtPosition.Deserialize(reader);
        _pendulumOrigin.Deserialize(reader);
        _pendulumPosition.Deserialize(reader);
        _pendulumPositionDampVelocity.Deserialize(reader);
        _pendulumDir.Deserialize(reader);
        _pendulumAngle = Read();
        _pendulumAltitudeOffset = Read();
        _pendulumDistanceOffset = Read();
        _curYaw = Read();
        _refYaw = Read();
        _curInputYaw = Read();
        _lastInputYaw = Read();
        _axisAlignedTargetYaw = Read();
        _curYawDampSpeed = Read();
        _lookAtTargetPositionRatio = Read();
        _wasPlayerIsManipulatingYaw = reader.ReadBoolean();
        _roadReaderCurPitchOffset = Read();
        _roadReaderPitchOffsetDampSpeed = Read();
        _roadReaderCurTargetYOffset = Read();
        _roadReaderTargetYOffsetDampSpeed = Read();
        _curSpeed = Read();
        _curAccel = Read();
        _accelCurPitchOffset = Read();
        _accelPitchOffsetDampSpeed = Read();
        _accelCurDistToTargetOffset = Read();
        _accelDistToTargetOffsetDampSpeed = Read();
        _accelCurFovOffset = Read();
        _accelFovOffsetDampSpeed = Read();
        return _accelChangeScanner.TryReadRewindData(reader, timeOffset);

        float Read() => reader.ReadSingle();
    }

    private static void Write(SerializationWriter writer, params ReadOnlySpan<float> values)
    {
        foreach (float value in values)
            writer.Write(value);
    }
}
