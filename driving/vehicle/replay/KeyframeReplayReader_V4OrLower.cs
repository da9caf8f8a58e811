/*
 * Adapts the generic keyframe playback to BaseMotion, the format before version 5, by passing the
 * operations on to the motion objects. Keyframes are applied with ApplyMotion and checked with
 * CheckFullMotion, where KeyframeReplayReader uses the lite counterparts.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Plays old recordings, whose keyframes contain the complete motion of the vehicle.</summary>
public sealed class KeyframeReplayReader_V4OrLower : BaseKeyframeReplayReader<BaseMotion>
{
    /// <summary>
    /// The factory captures the constructor's parameter, because the _dynamics field can't be used
    /// in an argument of the base constructor. CreateMotionInstance must not return null for this
    /// vehicle.
    /// </summary>
    internal KeyframeReplayReader_V4OrLower(
        Dynamics dynamics,
        SerializationReader reader,
        ReplayHeader header,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData
    )
        : base(dynamics, reader, header, rewinderBufferSize, rewinderUserData, () => dynamics.CreateMotionInstance()!) { }

    protected override void Serialize(BaseMotion motion, SerializationWriter writer) => motion.Serialize(writer);

    protected override void Deserialize(BaseMotion motion, SerializationReader reader) => motion.Deserialize(reader);

    protected override void Lerp(BaseMotion motion, BaseMotion previous, BaseMotion next, float coefficient) =>
        motion.Lerp(previous, next, coefficient);

    protected override (Vector3 Position, Vector3 Velocity) GetPositionAndVelocity(BaseMotion motion) => (motion.Position, motion.Velocity);

    protected override void SetPosition(BaseMotion motion, Vector3 position) => motion.Position = position;

    protected override void Apply(BaseMotion motion) => _dynamics.ApplyMotion(motion);

    protected override void CheckKeyframeMotion() => CheckFullMotion();
}
