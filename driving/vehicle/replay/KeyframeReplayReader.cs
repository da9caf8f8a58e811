/*
 * Supplies the LiteMotion operations that the generic base class needs to read, check, interpolate
 * and apply keyframes. Separately from playback, ReadRacingLineDistances walks the same format
 * without a vehicle: it skips the motions and turns the distances of successive keyframes into one
 * value per frame. Its reads have to follow the order in which KeyframeReplayWriter writes a
 * keyframe.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Plays recordings of a <see cref="KeyframeReplayWriter"/>.</summary>
public sealed class KeyframeReplayReader : BaseKeyframeReplayReader<LiteMotion>
{
    public const int RewinderBufferSize = 378;

    internal KeyframeReplayReader(
        Dynamics dynamics,
        SerializationReader reader,
        ReplayHeader header,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData
    )
        : base(dynamics, reader, header, rewinderBufferSize, rewinderUserData, static () => new LiteMotion()) { }

    /// <summary>Returns the distance on the racing line at each recorded frame, in metres.</summary>
    public static float[] ReadRacingLineDistances(byte[] content)
    {
        using SerializationReader reader = CreateReaderInstance(content, 0, -1);
        // No user data is needed here: only version 3 stores it in the header, and versions below
        // 5 are refused next.
        ReplayHeader header = ReplayHeader.Read(reader, []);
        if (header is not { Mode: ReplayMode.Keyframe, Version: >= ReplayHeader.FirstWithLiteKeyframes })
            throw new InvalidDataException($"The recording contains no distances: {header.Mode}, version {header.Version}");
        // The initial motion and the countdown come before the first keyframe.
        reader.TrySeek(CarMotion.DataBufferSize);
        SeekAllNextLockedMotion(reader);

        // Size of the controls that end a keyframe: two bytes for brake and gear, then a float for
        // the steering. The first keyframe has neither controls nor an interval, so it is read
        // before the loop.
        int controlsSize = header.Version switch
        {
            >= ReplayHeader.FirstWithKeyframeSteering => 2 + sizeof(float),
            >= ReplayHeader.FirstWithKeyframeControls => 2,
            _ => 0,
        };
        var distances = new List<float>();
        float distance = ReadDistance();
        do
        {
            float next = ReadDistance();
            byte frames = reader.ReadByte();
            reader.TrySeek(controlsSize);
            // Adds the start of the interval but not its end, which the next round adds. From 10 m
            // to 16 m in 3 frames, this gives 10, 12 and 14. An interval of 0 frames adds nothing.
            for (int i = 0; i < frames; i++)
                distances.Add(distance + (next - distance) * i / frames);
            distance = next;
        } while (reader.BaseStream.Position < header.CheckpointFrameCountsPosition);
        distances.Add(distance);
        return [.. distances];

        float ReadDistance()
        {
            float value = reader.ReadFinite();
            reader.TrySeek(LiteMotion.DataBufferSize);
            return value;
        }
    }

    protected override void Serialize(LiteMotion motion, SerializationWriter writer) => motion.Serialize(writer);

    protected override void Deserialize(LiteMotion motion, SerializationReader reader) => motion.Deserialize(reader);

    protected override void Lerp(LiteMotion motion, LiteMotion previous, LiteMotion next, float coefficient) =>
        motion.Lerp(previous, next, coefficient);

    protected override (Vector3 Position, Vector3 Velocity) GetPositionAndVelocity(LiteMotion motion) => (motion.Position, motion.Velocity);

    protected override void SetPosition(LiteMotion motion, Vector3 position) => motion.Position = position;

    protected override void Apply(LiteMotion motion) => _dynamics.SetLiteMotion(motion);

    protected override void CheckKeyframeMotion() => CheckLiteMotion();
}
