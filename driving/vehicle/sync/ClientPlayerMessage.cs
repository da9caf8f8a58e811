using Zorvik.Serialization;

namespace Zorvik.Network;

/// <summary>
/// A message about one player's car or about the whole race, with the sender's times and latency. Derived messages write their own fields after these
/// common fields, which take up 18 bytes.
/// </summary>
public class ClientPlayerMessage : ClientMessage
{
    public new const int DataBufferSize = ClientMessage.DataBufferSize + sizeof(byte) + 3 * sizeof(float);

    private byte _clientPlayerMessageType;
    private float _unscaledTime = -1f;
    private float _time = -1f;
    private float _lagTimeWithServer = -1f;

    // All bytes from which this message was last read, including those after its own fields.
    private byte[]? _clientPlayerMessageDataBuffer;

    /// <param name="clientPlayerMessageType">The type: 0 to 8 for messages about cars, from 9 for messages about the race.</param>
    public ClientPlayerMessage(byte clientPlayerMessageType, int id, bool isReliable, bool isTemporary, int dataBufferSize)
        : base(MessageType.ClientPlayer, id, isReliable, isTemporary, dataBufferSize)
    {
        _clientPlayerMessageType = clientPlayerMessageType;
        _clientPlayerMessageDataBuffer = DataBuffer;
    }

    /// <summary>Reads the same bytes as another message.</summary>
    public ClientPlayerMessage(ClientPlayerMessage message)
        : base(message.ReceivedBytes) { }

    public byte ClientPlayerMessageType => _clientPlayerMessageType;

    // In seconds; -1 if not set.

    public float UnscaledTime
    {
        get => _unscaledTime;
        set => _unscaledTime = Math.Max(0f, value);
    }

    public float Time
    {
        get => _time;
        set => _time = Math.Max(0f, value);
    }

    /// <summary>Latency between the sender and the server.</summary>
    public float LagTimeWithServer
    {
        get => _lagTimeWithServer;
        set => _lagTimeWithServer = Math.Max(0f, value);
    }

    /// <summary>Size of the whole message in bytes, as it was received.</summary>
    public int Size => ReceivedBytes.Length;

    private byte[] ReceivedBytes => _clientPlayerMessageDataBuffer ?? throw new ObjectDisposedException(GetType().Name);

    /// <summary>Copies a received message into this one. Receivers use this to read the fields of a derived message.</summary>
    public void Set(ClientPlayerMessage message) => SetFromDataBuffer(message.ReceivedBytes);

    public override void SetFromDataBuffer(byte[] dataBuffer)
    {
        base.SetFromDataBuffer(dataBuffer);
        _clientPlayerMessageDataBuffer = dataBuffer;
    }

    public override string ToString() =>
        $"{base.ToString()}, ClientPlayerMessageType: {_clientPlayerMessageType}, "
        + $"UnscaledTime: {_unscaledTime}, Time: {_time}, LagTimeWithServer: {_lagTimeWithServer}";

    protected override void Dispose(bool disposing)
    {
        _clientPlayerMessageDataBuffer = null;
        base.Dispose(disposing);
    }

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(_clientPlayerMessageType);
        writer.Write(_unscaledTime);
        writer.Write(_time);
        writer.Write(_lagTimeWithServer);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        _clientPlayerMessageType = reader.ReadByte();
        _unscaledTime = reader.ReadSingle();
        _time = reader.ReadSingle();
        _lagTimeWithServer = reader.ReadSingle();
    }
}
