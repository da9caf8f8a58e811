using System.Buffers.Binary;

namespace Zorvik.Network;

public enum DeliveryIntent : byte
{
    RELIABLE = 0,
    UNRELIABLE = 1,
    UNRELIABLE_SEQUENCED = 2,
}

/// <summary>
/// A message of a duel on its way: its number, who sent it, for whom it is, and a record or plain bytes. One object serves for many packets.
/// </summary>
public sealed class RTPacket
{
    /// <summary>More peers than a duel has.</summary>
    private const int MaxTargets = 8;

    /// <summary>The byte that says how a packet is to be delivered.</summary>
    private const int IntentOffset = 2 * sizeof(int);

    private readonly PacketWriter _writer = new();
    private readonly int[] _targets = new int[MaxTargets];
    private int _targetCount;

    public int OpCode { get; private set; }

    /// <summary>The server writes it, whatever the player says.</summary>
    public int Sender { get; private set; }

    public DeliveryIntent Intent { get; private set; }

    /// <summary>Only as long as the packet that came last.</summary>
    public ReadOnlySpan<int> Targets => _targets.AsSpan(0, _targetCount);

    /// <summary>Empty for a message of plain bytes.</summary>
    public RTData Data { get; } = new();

    /// <summary>The plain bytes; they stay as they are.</summary>
    public ReadOnlyMemory<byte> Payload { get; private set; }

    /// <summary>When it arrived, in seconds before it was read: packets wait for the next frame.</summary>
    public double SecondsWaited { get; set; }

    /// <summary>Whether the packet must arrive, by its own word.</summary>
    public static bool IsReliable(ReadOnlySpan<byte> packet) =>
        packet.Length > IntentOffset && packet[IntentOffset] == (byte)DeliveryIntent.RELIABLE;

    /// <summary>The bytes hold until the next call.</summary>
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

    /// <summary>Answers false for bytes that are no packet.</summary>
    public bool TryRead(ReadOnlyMemory<byte> packet)
    {
        const int headLength = IntentOffset + 3;
        Data.Clear();
        Payload = default;
        ReadOnlySpan<byte> bytes = packet.Span;
        if (bytes.Length < headLength) return false;
        (OpCode, Sender) = (BinaryPrimitives.ReadInt32LittleEndian(bytes), BinaryPrimitives.ReadInt32LittleEndian(bytes[sizeof(int)..]));
        (Intent, _targetCount) = ((DeliveryIntent)bytes[IntentOffset], bytes[IntentOffset + 1]);
        byte form = bytes[IntentOffset + 2];
        int start = headLength + _targetCount * sizeof(int);
        if (Intent > DeliveryIntent.UNRELIABLE_SEQUENCED || _targetCount > MaxTargets || form > 1 || bytes.Length < start)
        {
            _targetCount = 0;
            return false;
        }
        for (int i = 0; i < _targetCount; i++)
            _targets[i] = BinaryPrimitives.ReadInt32LittleEndian(bytes[(headLength + i * sizeof(int))..]);
        if (form == 1) return Data.TryRead(bytes[start..]);
        Payload = packet[start..];
        return true;
    }

    private void WriteHead(int opCode, int sender, DeliveryIntent intent, ReadOnlySpan<int> targets, bool isRecord)
    {
        _writer.Reset();
        _writer.WriteInt(opCode);
        _writer.WriteInt(sender);
        Span<byte> head = _writer.Take(3);
        (head[0], head[1], head[2]) = ((byte)intent, (byte)targets.Length, isRecord ? (byte)1 : (byte)0);
        foreach (int target in targets) _writer.WriteInt(target);
    }
}
