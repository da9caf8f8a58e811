/*
 * Writes the race as one block of the vehicle's variables, followed by a two-byte word of controls
 * for each later recorded call. TryWriteMotion switches between them by _areVariablesWritten,
 * which a restart resets. DeterministReplayReader relies on this order, and on a full motion after
 * exactly those words whose colliding bit is set.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records the driver's controls in each frame, and the vehicle's motion during collisions.</summary>
public sealed class DeterministReplayWriter(
    Dynamics dynamics,
    SerializationWriter writer,
    IReplayUserData[] userData,
    int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData
) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData)
{
    private bool _areVariablesWritten;

    protected override bool TryWriteMotion(float deltaFrameCount)
    {
        if (!base.TryWriteMotion(deltaFrameCount))
            return false;
        if (_areVariablesWritten)
        {
            WriteControls();
            return true;
        }
        _dynamics.SerializeVariables(_writer);
        _areVariablesWritten = true;
        return true;
    }

    protected override void _Restart()
    {
        base._Restart();
        _areVariablesWritten = false;
    }

    private void WriteControls()
    {
        // Read once, so that the bit in the word and the motion after it agree.
        bool isColliding = _dynamics.Collider.IsColliding;
        // The position must stay within 0 to 4095: 4096 << 3 would be 32768, which is the
        // colliding bit.
        int controls = _dynamics.ConvertedSteeringControlPosition << Replay.SteeringControlPositionShift;
        if (_dynamics.IsMotionLocked)
            controls |= Replay.MotionLockedMask;
        if (_dynamics.Engine.PedalPosition == 1f)
            controls |= Replay.EnginePedalPositionMask;
        if (_dynamics.BrakingControl.PedalPosition == 1f)
            controls |= Replay.BrakingControlPedalPositionMask;
        if (isColliding)
            controls |= Replay.CollidingMask;
        _writer.Write((ushort)controls);
        if (isColliding)
            _dynamics.SerializeMotion(_writer);
    }
}
