using Zorvik.Serialization;

namespace Zorvik.Network;

/// <summary>What a message between racing players is about. On the wire it is the first byte.</summary>
public enum MessageType
{
    /// <summary>The server ends the race.</summary>
    ServerDisconnection = 0,
    ClientPlayer = 1,
    Count = 2,
}

/// <summary>
/// A small message of a race over the network: exactly its buffer, without header or length. It is written and read again and again through
/// the same buffers, so it holds plain values only, and the transport must have taken one sending before the next.
/// Windows about rewards have another one.
/// </summary>
public class Message : IDisposable
{
    public const int DataBufferSize = 1;

    private readonly bool _isReliable = true, _isTemporary;
    private MessageType _type = MessageType.Count;
    private SerializationWriter? _writer;
    private SerializationReader? _reader;
    private byte[]? _dataBuffer;

    /// <param name="isTemporary">It serves once: whoever sends or hands it out last disposes it.</param>
    public Message(MessageType type, bool isReliable, bool isTemporary, int dataBufferSize)
    {
        (_type, _isReliable, _isTemporary) = (type, isReliable, isTemporary);
        TrySetDataBufferSize(dataBufferSize);
    }

    /// <summary>Reads received bytes, and keeps them as its own buffer.</summary>
    public Message(byte[] dataBuffer)
    {
        TrySetDataBufferSize(dataBuffer.Length);
        _dataBuffer = dataBuffer;
        SetFromDataBuffer(dataBuffer);
    }

    public MessageType Type => _type;

    /// <summary>Whether the transport must see to it that the message arrives.</summary>
    public bool IsReliable => _isReliable;
    public bool IsTemporary => _isTemporary;

    protected byte[] DataBuffer => _dataBuffer ?? throw new ObjectDisposedException(GetType().Name);

    /// <summary>Writes the message and answers what is sent: the whole buffer, always the same one.</summary>
    public byte[] ToDataBuffer() => ToDataBuffer(out _);

    public byte[] ToDataBuffer(out int dataBufferSize)
    {
        byte[] buffer = DataBuffer;
        _writer!.SeekAfterHeader();
        Serialize(_writer);
        dataBufferSize = _writer.ContentToArray(buffer);
        return buffer;
    }

    /// <summary>Reads as much as has room here. Too few bytes throw.</summary>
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

    /// <summary>A buffer that doesn't grow, for writing and reading, and one of the same size for sending.</summary>
    private bool TrySetDataBufferSize(int dataBufferSize)
    {
        if (dataBufferSize < 1) return false;
        byte[] scratch = new byte[dataBufferSize];
        _writer = CreateWriterInstance(scratch);
        _reader = new SerializationReader(scratch);
        _dataBuffer = new byte[dataBufferSize];
        return true;
    }

    /// <summary>Without a header: the buffer is all there is.</summary>
    private static SerializationWriter CreateWriterInstance(byte[] buffer) =>
        SerializationWriter.CreateInstance(buffer, allowUpdateHeader: false, buffer.Length);
}
