using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Header of a recording, with the positions of its parts. Everything is validated, because recordings can come from other players.
/// </summary>
/// <param name="MotionPosition">Start of the motion. All positions are relative to the first byte of the recording.</param>
internal readonly record struct ReplayHeader(
    ReplayMode Mode,
    int Version,
    float Duration,
    int MotionPosition,
    int CheckpointFrameCountsPosition,
    int UserDataPosition
)
{
    // Versions in which the format has changed.
    public const int FirstWithSingleFrameCounts = 2;
    public const int FirstWithUserData = 3;
    public const int FirstWithUserDataPosition = 4;
    public const int FirstWithLiteKeyframes = 5;
    public const int FirstWithReservedByte = 6;
    public const int FirstWithKeyframeControls = 7;
    public const int FirstWithKeyframeSteering = 8;

    /// <summary>Reads the header. The reader is then at the beginning of the motion.</summary>
    /// <param name="userData">Reads the data that an old version stores in the header.</param>
    public static ReplayHeader Read(SerializationReader reader, IReplayUserData[] userData)
    {
        var mode = (ReplayMode)reader.ReadByte();
        int version = reader.ReadInt32();
        if (version is < 1 or > Replay.Version)
            throw new InvalidDataException($"Unknown version of the recording: {version}");
        float duration = reader.ReadFinite();
        if (version >= FirstWithReservedByte)
            reader.ReadByte();
        if (version == FirstWithUserData)
            foreach (IReplayUserData data in userData)
                data.TryReadReplayData(reader);
        int checkpoints = reader.ReadInt32();
        int end = (int)reader.BaseStream.Length;
        int user = version >= FirstWithUserDataPosition ? reader.ReadInt32() : end;
        int motion = (int)reader.BaseStream.Position;
        if (checkpoints < motion || user < checkpoints || end < user)
            throw new InvalidDataException($"Invalid positions in the recording: {motion}, {checkpoints} and {user} of {end}");
        return new ReplayHeader(mode, version, duration, motion, checkpoints, user);
    }

    /// <summary>Reads the frames at which the vehicle has crossed checkpoints, in order.</summary>
    public float[] ReadCheckpointFrameCounts(SerializationReader reader)
    {
        reader.BaseStream.Position = CheckpointFrameCountsPosition;
        float[] frameCounts =
            Version >= FirstWithSingleFrameCounts
                ? reader.ReadSingleArray() ?? []
                : Array.ConvertAll(reader.ReadInt32Array() ?? [], static frameCount => (float)frameCount);
        return Array.TrueForAll(frameCounts, float.IsFinite)
            ? frameCounts
            : throw new InvalidDataException("Invalid checkpoint times in the recording");
    }
}
