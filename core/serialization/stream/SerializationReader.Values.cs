/*
 * Decodes single values of a compact stream: numbers, texts, type names, dates, spans, decimals
 * and bit arrays. Every call moves the shared stream position, so the calls must follow the order
 * of writing. Texts start with a type code, and repeated ones are looked up in a token list that
 * grows with each new text, so skipping a new text leaves later numbers without an entry. Type
 * names are read as such texts, and dates and spans share one packed layout for the time of day.
 */
using System.Collections.Specialized;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationReader
{
    /// <summary>The largest absolute value that <see cref="ReadSingle"/> accepts. Once it is set, larger numbers and NaN throw.</summary>
    public float MaxNumber { get; set; } = float.PositiveInfinity;

    public override float ReadSingle()
    {
        float value = base.ReadSingle();
        // NaN compares as false, so it throws under a finite limit. The test for infinity comes
        // first, so that a reader without a limit still returns NaN.
        return float.IsPositiveInfinity(MaxNumber) || MathF.Abs(value) <= MaxNumber
            ? value
            : throw new InvalidDataException($"The number {value} exceeds the limit of {MaxNumber}");
    }

    public SerializedType ReadTypeCode() => (SerializedType)ReadByte();

    public override string ReadString() => ReadOptimizedString()!;

    /// <summary>Reads a text. Returns null if it was null when written.</summary>
    public string? ReadOptimizedString()
    {
        SerializedType code = ReadTypeCode();
        return code switch
        {
            < SerializedType.NullType => ReadTokenizedString((byte)code),
            SerializedType.NullType => null,
            SerializedType.EmptyStringType => "",
            SerializedType.SingleSpaceType => " ",
            SerializedType.SingleCharStringType => ReadChar().ToString(),
            SerializedType.YStringType => "Y",
            SerializedType.NStringType => "N",
            _ => throw new InvalidOperationException("Unrecognized TypeCode"),
        };
    }

    public string ReadStringDirect() => base.ReadString();

    private string ReadTokenizedString(int bucket)
    {
        // The code holds the low part of the text's number: code 5 followed by 2 means text 5 +
        // 128 * 2 = 261.
        long index = bucket + 128L * ReadVarint32();
        long position = BaseStream.Position;
        if (index < _stringTokenList.Count)
        {
            StringToken token = _stringTokenList[(int)index];
            // After seeking back to the first occurrence of the text, skip its characters again.
            if (token.Position == position)
                ReadStringDirect();
            return token.Text;
        }
        string text = ReadStringDirect();
        // A new text must take the next free number. With 5 texts in the list, 5 adds one and 9
        // throws.
        if (index > _stringTokenList.Count)
            throw new ArgumentOutOfRangeException(nameof(bucket), $"Text {index} of {_stringTokenList.Count}");
        _stringTokenList.Add(new StringToken(text, position));
        return text;
    }

    public Type ReadOptimizedType() => ReadOptimizedType(throwOnError: true)!;

    public Type? ReadOptimizedType(bool throwOnError)
    {
        string? name = ReadOptimizedString();
        Type? type = name is null ? null : StreamTypes.Find(StreamTypes.Migrate(name));
        // A null name and an unknown name both end as null, so a caller that suppresses the
        // exception can't tell them apart.
        return type is null && throwOnError ? throw new TypeLoadException($"Compact streams have no type \"{name}\"") : type;
    }

    public DateTime ReadDateTime() => DateTime.FromBinary(ReadInt64());

    public TimeSpan ReadTimeSpan() => new(ReadInt64());

    public BitVector32 ReadBitVector32() => new(ReadInt32());

    public void ReadOwnedData(IOwnedDataSerializable target, object? context) => target.DeserializeOwnedData(this, context);

    public short ReadOptimizedInt16() => (short)ReadVarint32();

    public ushort ReadOptimizedUInt16() => (ushort)ReadVarint32();

    public int ReadOptimizedInt32() => (int)ReadVarint32();

    public uint ReadOptimizedUInt32() => ReadVarint32();

    public long ReadOptimizedInt64() => (long)ReadVarint64();

    public ulong ReadOptimizedUInt64() => ReadVarint64();

    public Guid ReadGuid()
    {
        Span<byte> bytes = stackalloc byte[16];
        BaseStream.ReadExactly(bytes);
        return new Guid(bytes);
    }

    public BitArray ReadOptimizedBitArray()
    {
        int length = (int)ReadVarint32();
        if (length == 0)
            return new BitArray(0);
        // Rounds up to whole bytes, using long so that adding 7 can't overflow. For 10 bits it
        // reads 2 bytes, and setting Length then cuts the 16 bits to 10.
        int byteCount = CheckCount((int)((length + 7L) / 8), leastBytesEach: 1);
        return new BitArray(ReadBytes(byteCount)) { Length = length };
    }

    public decimal ReadOptimizedDecimal()
    {
        // Bit 0 is the sign, bit 1 announces a scale byte, bits 2 to 4 mark parts that are zero
        // and absent, and bits 5 to 7 mark parts in short form. Flags 56 followed by 5 give the
        // number 5.
        int flags = ReadByte();
        byte scale = (flags & 2) != 0 ? ReadByte() : (byte)0;
        Span<int> parts = stackalloc int[3];
        for (int i = 0; i < 3; i++)
        {
            if ((flags & (4 << i)) == 0)
                parts[i] = (flags & (32 << i)) != 0 ? (int)ReadVarint32() : ReadInt32();
        }
        return new decimal(parts[0], parts[1], parts[2], (flags & 1) != 0, scale);
    }

    public DateTime ReadOptimizedDateTime()
    {
        // The year takes bits 0 to 13, the month 14 to 17 and the day 18 to 22. Bit 23 tells that
        // a time follows; without it, the Kind stays unspecified.
        int date = ReadByte() | (ReadByte() << 8) | (ReadByte() << 16);
        var value = new DateTime(date & 0x3FFF, (date >> 14) & 0xF, (date >> 18) & 0x1F);
        if ((date & (1 << 23)) == 0)
            return value;

        byte first = ReadByte();
        return DateTime.SpecifyKind(value, (DateTimeKind)(first & 3)) + ReadTimeOfDay(first);
    }

    public TimeSpan ReadOptimizedTimeSpan() => DecodeTimeSpan(ReadByte());

    private TimeSpan DecodeTimeSpan(byte initialByte)
    {
        // The time of day precedes the days in the stream, and the sign applies to their sum.
        // Limiting the days to int.MaxValue keeps the cast from turning them negative; the
        // TimeSpan constructor throws for so many.
        TimeSpan time = ReadTimeOfDay(initialByte);
        if ((initialByte & 2) != 0)
            time += new TimeSpan((int)Math.Min(ReadVarint32(), int.MaxValue), 0, 0, 0);
        return (initialByte & 1) != 0 ? -time : time;
    }

    /// <summary>Reads hours, minutes, seconds and milliseconds. The caller decodes the lowest two bits of the first byte.</summary>
    private TimeSpan ReadTimeOfDay(byte initialByte)
    {
        bool hasTime = (initialByte & 4) != 0;
        bool hasSeconds = (initialByte & 8) != 0;
        bool hasMilliseconds = (initialByte & 16) != 0;
        // Hours start at bit 5, minutes at 10, seconds at 16 and milliseconds at 22, so short
        // times need fewer bytes. The bytes 0x44 0x79 give 10:30.
        int word = initialByte | (ReadByte() << 8);
        if (hasMilliseconds || (hasTime && hasSeconds))
            word |= ReadByte() << 16;
        if (hasMilliseconds)
            word |= ReadByte() << 24;

        int hours = (word >> 5) & 0x1F;
        int minutes = (word >> 10) & 0x3F;
        int seconds = (word >> 16) & 0x3F;
        int milliseconds = (word >> 22) & 0x3FF;
        if (hasSeconds && !hasTime && !hasMilliseconds)
        {
            // Seconds without hours and minutes are stored in the place of the minutes, which
            // saves the third byte.
            seconds = minutes;
            minutes = 0;
        }
        return new TimeSpan(0, hours, minutes, seconds, milliseconds);
    }
}
