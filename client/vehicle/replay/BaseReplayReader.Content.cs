using Zorvik.Serialization;

namespace Zorvik.Vehicle;

// What a recording holds, with or without a vehicle to play it. It is read through once before anything moves: afterwards nothing can fail.
public abstract partial class BaseReplayReader
{
    /// <summary>Opens a recording, or a part of a larger array.</summary>
    /// <param name="contentSize">-1 for all the rest.</param>
    public static SerializationReader CreateReaderInstance(byte[] content, int contentIndex, int contentSize)
    {
        if (contentSize == -1) contentSize = content.Length - contentIndex;
        var stream = new MemoryStream(content, contentIndex, contentSize, writable: false);
        var reader = new SerializationReader(stream, length: -1);
        if (reader.BytesRemaining > stream.Length - stream.Position) throw new EndOfStreamException("A recording that was cut off");
        return reader;
    }

    public static int ReadVersion(byte[] content)
    {
        using SerializationReader reader = CreateReaderInstance(content, 0, -1);
        reader.ReadByte();
        return reader.ReadInt32();
    }

    /// <summary>The frames at which the vehicle crossed its checkpoints. False for one old version that hides them.</summary>
    public static bool TryReadCheckpointFrameCounts(byte[] content, out float[]? checkpointFrameCounts)
    {
        checkpointFrameCounts = null;
        if (ReadVersion(content) == ReplayHeader.FirstWithUserData) return false;
        using SerializationReader reader = CreateReaderInstance(content, 0, -1);
        checkpointFrameCounts = ReplayHeader.Read(reader, []).ReadCheckpointFrameCounts(reader);
        return true;
    }

    /// <summary>Skips one record of the countdown. False at their end.</summary>
    public static bool TrySeekNextLockedMotion(SerializationReader reader) =>
        reader.ReadBoolean() && reader.TrySeek(LockedMotion.DataBufferSize + sizeof(byte));

    public static void SeekAllNextLockedMotion(SerializationReader reader)
    {
        while (TrySeekNextLockedMotion(reader))
        {
        }
    }

    /// <summary>Reads over the mode's records.</summary>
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
        for (int i = 0; i < count; i++) _reader.ReadNumber();
    }

    protected void CheckGear() => _reader.ReadId((int)GearBoxRatio.Count);

    protected void CheckLiteMotion()
    {
        CheckNumbers(9);
        CheckRotation();
    }

    /// <summary>Engine, gear, place and speed, then pedals, steering and whatever else the kind of vehicle has.</summary>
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
        if (!rotation.GetNormalized().IsFinite()) throw new InvalidDataException("A recording with a rotation that is none");
    }

    private void ReadContent(IReplayUserData[] userData)
    {
        CheckMotion();
        _checkpointFrameCounts = _header.ReadCheckpointFrameCounts(_reader);
        if (Version >= ReplayHeader.FirstWithUserDataPosition)
        {
            _reader.BaseStream.Position = _header.UserDataPosition;
            foreach (IReplayUserData data in userData) data.TryReadReplayData(_reader);
        }
        _reader.BaseStream.Position = _header.MotionPosition;
    }
}
