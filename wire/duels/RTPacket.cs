using System.Buffers.Binary;

namespace Zorvik.Network;

public enum DeliveryIntent : byte
{
    RELIABLE = 0,
    UNRELIABLE = 1,
    UNRELIABLE_SEQUENCED = 2,
}

/// <summary>A message of a duel, which contains an <see cref="RTData"/> or plain bytes. One instance can be reused for many packets.</summary>
public sealed class RTPacket
{
    /// <summary>Maximum number of targets: more than a duel has peers.</summary>
    private const int MaxTargets = 8;

    /// <summary>Offset of the byte with the delivery intent.</summary>
    private const int IntentOffset = 2 * sizeof(int);

    private readonly PacketWriter _writer = new();
    private readonly int[] _targets = new int[MaxTargets];
    private int _targetCount;

    public int OpCode { get; private set; }

    /// <summary>The sender's ID. The server sets it, regardless of what the player sends.</summary>
    public int Sender { get; private set; }

    public DeliveryIntent Intent { get; private set; }

    /// <summary>The IDs of the receivers. Valid until the next packet is read.</summary>
    public ReadOnlySpan<int> Targets => _targets.AsSpan(0, _targetCount);

    /// <summary>The values of the message. Empty for a message of plain bytes.</summary>
    public RTData Data { get; } = new();

    /// <summary>The plain bytes, which are a part of the packet that was read.</summary>
    public ReadOnlyMemory<byte> Payload { get; private set; }

    /// <summary>Seconds between the packet's arrival and its reading, because packets wait for the next frame.</summary>
    public double SecondsWaited { get; set; }

    /// <summary>Returns whether the packet says that it must arrive.</summary>
    public static bool IsReliable(ReadOnlySpan<byte> packet) =>
        packet.Length > IntentOffset && packet[IntentOffset] == (byte)DeliveryIntent.RELIABLE;

    /// <summary>Creates a packet. The returned bytes are valid until the next call.</summary>
    public ReadOnlySpan<byte> Write(int opCode, int sender, DeliveryIntent intent, ReadOnlySpan<int> targets, RTData data)
    {
        WriteHead(opCode, sender, intent, targets, isRecord: true);
        data.Write(_writer);
        return _writer.Written;
    }

    public ReadOnlySpan<byte> Write(int opCode, int sender, DeliveryIntent intent, ReadOnlySpan<int> targets, ReadOnlySpan<byte> payload)
    {
        WriteHead(opCode, sender, intent, targets, isRecord: false);
        payload.CopyTo(_writer.Take(payload.Length));
        return _writer.Written;
    }

    /// <summary>Reads a packet. Returns false if the bytes aren't valid.</summary>
    public bool TryRead(ReadOnlyMemory<byte> packet)
    {
        const int headLength = IntentOffset + 3;
        Data.Clear();
        Payload = default;
        ReadOnlySpan<byte> bytes = packet.Span;
        if (bytes.Length < headLength)
            return false;
        OpCode = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        Sender = BinaryPrimitives.ReadInt32LittleEndian(bytes[sizeof(int)..]);
        Intent = (DeliveryIntent)bytes[IntentOffset];
        _targetCount = bytes[IntentOffset + 1];
        byte form = bytes[IntentOffset + 2];
        int start = headLength + _targetCount * sizeof(int);
        if (Intent > DeliveryIntent.UNRELIABLE_SEQUENCED || _targetCount > MaxTargets || form > 1 || bytes.Length < start)
        {
            _targetCount = 0;
            return false;
        }
        for (int i = 0; i < _targetCount; i++)
            _targets[i] = BinaryPrimitives.ReadInt32LittleEndian(bytes[(headLength + i * sizeof(int))..]);
        if (form == 1)
            return Data.TryRead(bytes[start..]);
        Payload = packet[start..];
        return true;
    }

    private void WriteHead(int opCode, int sender, DeliveryIntent intent, ReadOnlySpan<int> targets, bool isRecord)
    {
        _writer.Reset();
        _writer.WriteInt(opCode);
        _writer.WriteInt(sender);
        Span<byte> head = _writer.Take(3);
        head[0] = (byte)intent;
        head[1] = (byte)targets.Length;
        head[2] = isRecord ? (byte)1 : (byte)0;
        foreach (int target in targets)
            _writer.WriteInt(target);
    }
}
