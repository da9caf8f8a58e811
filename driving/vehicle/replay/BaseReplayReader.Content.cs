using Zorvik.Serialization;

namespace Zorvik.Vehicle;

// Opens recordings. Validates the whole content first, so that the playback can't fail.
public abstract partial class BaseReplayReader
{
    /// <summary>Opens a recording, which may be a part of a larger array.</summary>
    /// <param name="contentSize">-1 for the rest of the array.</param>
    public static SerializationReader CreateReaderInstance(byte[] content, int contentIndex, int contentSize)
    {
        if (contentSize == -1)
            contentSize = content.Length - contentIndex;
        var stream = new MemoryStream(content, contentIndex, contentSize, writable: false);
        var reader = new SerializationReader(stream, length: -1);
        if (reader.BytesRemaining > stream.Length - stream.Position)
            throw new EndOfStreamException("The recording is incomplete");
        return reader;
    }

    public static int ReadVersion(byte[] content)
    {
        using SerializationReader reader = CreateReaderInstance(content, 0, -1);
        reader.ReadByte();
        return reader.ReadInt32();
    }

    /// <summary>
    /// Reads the frames at which the vehicle has crossed its checkpoints. Returns false for recordings of version 3, because this method can't skip
    /// the user data in their header.
    /// </summary>
    public static bool TryReadCheckpointFrameCounts(byte[] content, out float[]? checkpointFrameCounts)
    {
        checkpointFrameCounts = null;
        if (ReadVersion(content) == ReplayHeader.FirstWithUserData)
            return false;
        using SerializationReader reader = CreateReaderInstance(content, 0, -1);
        checkpointFrameCounts = ReplayHeader.Read(reader, []).ReadCheckpointFrameCounts(reader);
        return true;
    }

    /// <summary>Skips one record of the countdown. Returns false after the last one.</summary>
    public static bool TrySeekNextLockedMotion(SerializationReader reader) =>
        reader.ReadBoolean() && reader.TrySeek(LockedMotion.DataBufferSize + sizeof(byte));

    public static void SeekAllNextLockedMotion(SerializationReader reader)
    {
        while (TrySeekNextLockedMotion(reader)) { }
    }

    /// <summary>Validates the initial motion and the countdown. Derived classes also validate their own records.</summary>
    protected virtual void CheckMotion()
    {
        CheckFullMotion();
        while (_reader.ReadBoolean())
        {
            CheckNumbers(1);
            CheckGear();
            CheckNumbers(4);
            _reader.ReadByte();
        }
    }

    protected void CheckNumbers(int count)
    {
        for (int i = 0; i < count; i++)
            _reader.ReadNumber();
    }

    protected void CheckGear() => _reader.ReadId((int)GearBoxRatio.Count);

    protected void CheckLiteMotion()
    {
        CheckNumbers(9);
        CheckRotation();
    }

    /// <summary>Validates a complete motion, in the order of <see cref="BaseMotion.Serialize"/>.</summary>
    protected void CheckFullMotion()
    {
        CheckNumbers(1);
        CheckGear();
        CheckNumbers(9);
        CheckRotation();
        CheckNumbers((_dynamics.GetMotionInstanceSize() - BaseMotion.DataBufferSize) / sizeof(float) + 4);
    }

    private void CheckRotation()
    {
        var rotation = new Quaternion(_reader.ReadFinite(), _reader.ReadFinite(), _reader.ReadFinite(), _reader.ReadFinite());
        if (!rotation.GetNormalized().IsFinite())
            throw new InvalidDataException("Invalid rotation in the recording");
    }

    private void ReadContent(IReplayUserData[] userData)
    {
        CheckMotion();
        _checkpointFrameCounts = _header.ReadCheckpointFrameCounts(_reader);
        if (Version >= ReplayHeader.FirstWithUserDataPosition)
        {
            _reader.BaseStream.Position = _header.UserDataPosition;
            foreach (IReplayUserData data in userData)
                data.TryReadReplayData(_reader);
        }
        _reader.BaseStream.Position = _header.MotionPosition;
    }
}
