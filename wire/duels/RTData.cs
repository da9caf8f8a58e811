/*
 * Keeps each value in the slot of its key, as a kind plus either raw bits or a text. The setters
 * fill slots, Write turns the filled ones into bytes in ascending key order, and TryRead parses
 * that layout back into slots. An entry is a key byte, a kind byte and the value: four bytes for
 * an int or float, eight for a long, or a four-byte length and UTF-8 for a text.
 */
using System.Buffers.Binary;
using System.Text;

namespace Zorvik.Network;

/// <summary>Up to six values of a message, under the keys 1 to 6. One instance can be reused for many messages.</summary>
public sealed class RTData
{
    private const int LastKey = 6;
    private const int MaxTextBytes = 64 * 1024;

    private enum Kind : byte
    {
        None = 0,
        Int = 1,
        Long = 2,
        Float = 3,
        Text = 4,
    }

    /// <summary>
    /// Indexed directly by key. Write starts at 1, so slot 0 is never sent.
    /// </summary>
    private readonly (Kind Kind, long Bits, string Text)[] _values = new (Kind, long, string)[LastKey + 1];

    public RTData SetInt(uint key, int value) => Set(key, Kind.Int, value);

    public RTData SetLong(uint key, long value) => Set(key, Kind.Long, value);

    /// <summary>
    /// Stores the bit pattern, which GetFloat reverses: 1.0f is kept as 0x3F800000.
    /// </summary>
    public RTData SetFloat(uint key, float value) => Set(key, Kind.Float, BitConverter.SingleToInt32Bits(value));

    public RTData SetString(uint key, string value) => Set(key, Kind.Text, 0L, value);

    /// <summary>Returns an integer, even if it was written as a long. Throws if the key has no integer.</summary>
    public int GetInt(uint key) => (int)GetLong(key);

    public long GetLong(uint key) => Get(key, Kind.Int, Kind.Long).Bits;

    public float GetFloat(uint key) => BitConverter.Int32BitsToSingle((int)Get(key, Kind.Float, Kind.Float).Bits);

    public string GetString(uint key) => Get(key, Kind.Text, Kind.Text).Text;

    /// <summary>
    /// The range check comes first, so a key above 6 gives false, whereas the getters would index
    /// past the array.
    /// </summary>
    public bool Has(uint key) => key <= LastKey && _values[key].Kind != Kind.None;

    public void Clear() => Array.Clear(_values);

    internal void Write(PacketWriter writer)
    {
        for (int key = 1; key <= LastKey; key++)
        {
            (Kind kind, long bits, string text) = _values[key];
            if (kind == Kind.None)
                continue;
            Span<byte> head = writer.Take(2);
            head[0] = (byte)key;
            head[1] = (byte)kind;
            switch (kind)
            {
                case Kind.Long:
                    BinaryPrimitives.WriteInt64LittleEndian(writer.Take(sizeof(long)), bits);
                    break;
                case Kind.Text:
                    int length = Encoding.UTF8.GetByteCount(text);
                    writer.WriteInt(length);
                    Encoding.UTF8.GetBytes(text, writer.Take(length));
                    break;
                default:
                    writer.WriteInt((int)bits);
                    break;
            }
        }
    }

    /// <summary>Reads the values of a message, which replace the previous ones. Returns false if the bytes aren't valid.</summary>
    internal bool TryRead(ReadOnlySpan<byte> bytes)
    {
        // Values read before a failure stay set, so the data is only meaningful after true.
        Clear();
        while (bytes.Length >= 2)
        {
            byte key = bytes[0];
            var kind = (Kind)bytes[1];
            bytes = bytes[2..];
            // For a text, these four bytes are its length: "abc" takes 2 + 4 + 3 = 9 bytes in all.
            int size = kind == Kind.Long ? sizeof(long) : sizeof(int);
            if (key is 0 or > LastKey || kind is Kind.None or > Kind.Text || bytes.Length < size)
                return false;
            long bits = kind == Kind.Long ? BinaryPrimitives.ReadInt64LittleEndian(bytes) : BinaryPrimitives.ReadInt32LittleEndian(bytes);
            bytes = bytes[size..];
            // If a key occurs twice, the later value replaces the earlier one.
            if (kind != Kind.Text)
                Set(key, kind, bits);
            else if (bits < 0 || bits > Math.Min(bytes.Length, MaxTextBytes))
                return false;
            else
            {
                SetString(key, Encoding.UTF8.GetString(bytes[..(int)bits]));
                bytes = bytes[(int)bits..];
            }
        }
        // One leftover byte is too short for a key and a kind, so the message is invalid. Empty
        // input is valid and has no values.
        return bytes.IsEmpty;
    }

    private RTData Set(uint key, Kind kind, long bits, string text = "")
    {
        _values[key] = (kind, bits, text);
        return this;
    }

    private (Kind Kind, long Bits, string Text) Get(uint key, Kind kind, Kind otherKind) =>
        _values[key] is var value && (value.Kind == kind || value.Kind == otherKind)
            ? value
            : throw new InvalidDataException($"The message has no {kind} under {key}");
}
