using Zorvik.Serialization;

namespace Zorvik.Network;

/// <summary>The type of a message between racing players. It is sent as the first byte.</summary>
public enum MessageType
{
    /// <summary>The server ends the race.</summary>
    ServerDisconnection = 0,
    ClientPlayer = 1,
    Count = 2,
}

/// <summary>A small message of a race over the network. Its buffer is reused each time the message is written.</summary>
public class Message : IDisposable
{
    public const int DataBufferSize = 1;

    private readonly bool _isReliable = true;
    private readonly bool _isTemporary;
    private MessageType _type = MessageType.Count;
    private SerializationWriter? _writer;
    private SerializationReader? _reader;
    private byte[]? _dataBuffer;

    /// <param name="isTemporary">Whether the message is disposed after it was sent or delivered.</param>
    public Message(MessageType type, bool isReliable, bool isTemporary, int dataBufferSize)
    {
        _type = type;
        _isReliable = isReliable;
        _isTemporary = isTemporary;
        TrySetDataBufferSize(dataBufferSize);
    }

    /// <summary>Reads received bytes, and uses them as its own buffer.</summary>
    public Message(byte[] dataBuffer)
    {
        TrySetDataBufferSize(dataBuffer.Length);
        _dataBuffer = dataBuffer;
        SetFromDataBuffer(dataBuffer);
    }

    public MessageType Type => _type;

    /// <summary>Whether the transport must ensure that the message arrives.</summary>
    public bool IsReliable => _isReliable;
    public bool IsTemporary => _isTemporary;

    protected byte[] DataBuffer => _dataBuffer ?? throw new ObjectDisposedException(GetType().Name);

    /// <summary>Writes the message, and returns the whole buffer, which is always the same one.</summary>
    public byte[] ToDataBuffer() => ToDataBuffer(out _);

    public byte[] ToDataBuffer(out int dataBufferSize)
    {
        byte[] buffer = DataBuffer;
        _writer!.SeekAfterHeader();
        Serialize(_writer);
        dataBufferSize = _writer.ContentToArray(buffer);
        return buffer;
    }

    /// <summary>Reads the message from received bytes. Ignores surplus bytes, but throws if there are too few.</summary>
    public virtual void SetFromDataBuffer(byte[] dataBuffer)
    {
        _reader!.Initialize(dataBuffer, Math.Min(DataBuffer.Length, dataBuffer.Length));
        Deserialize(_reader);
    }

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        _dataBuffer = null;
        _writer = null;
        _reader = null;
    }

    protected virtual void Serialize(SerializationWriter writer) => writer.Write((byte)_type);

    protected virtual void Deserialize(SerializationReader reader) => _type = (MessageType)reader.ReadByte();

    /// <summary>Creates a fixed buffer for writing and reading, and one of the same size for sending.</summary>
    private bool TrySetDataBufferSize(int dataBufferSize)
    {
        if (dataBufferSize < 1)
            return false;
        byte[] scratch = new byte[dataBufferSize];
        _writer = CreateWriterInstance(scratch);
        _reader = new SerializationReader(scratch);
        _dataBuffer = new byte[dataBufferSize];
        return true;
    }

    /// <summary>Creates a writer without a header, because the buffer is the whole message.</summary>
    private static SerializationWriter CreateWriterInstance(byte[] buffer) =>
        SerializationWriter.CreateInstance(buffer, allowUpdateHeader: false, buffer.Length);
}
