/*
 * Encodes single values as bytes, either in a plain fixed-size form or in a shorter form whose
 * size depends on the value. The WriteOptimized overloads that have limits check them first and
 * throw InvalidOperationException before anything is written. Texts and type names share one
 * lookup that numbers them in order of first use, so the order of writes is part of the format.
 * Dates and time spans both end in WritePackedTime, whose flag bits tell a reader which bytes
 * follow.
 */
using System.Collections;
using System.Collections.Specialized;
using System.Runtime.InteropServices;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationWriter
{
    /// <summary>Writes a text. Texts of two or more characters are stored once; later occurrences take about two bytes.</summary>
    public override void Write(string? value) => WriteOptimized(value);

    /// <summary>
    /// Null and texts of up to one character get a code instead of an index, so they don't take up
    /// a place in the lookup.
    /// </summary>
    public void WriteOptimized(string? value)
    {
        switch (value)
        {
            case null:
                WriteCode(SerializedType.NullType);
                break;
            case "":
                WriteCode(SerializedType.EmptyStringType);
                break;
            case " ":
                WriteCode(SerializedType.SingleSpaceType);
                break;
            case "Y":
                WriteCode(SerializedType.YStringType);
                break;
            case "N":
                WriteCode(SerializedType.NStringType);
                break;
            case { Length: 1 }:
                WriteCode(SerializedType.SingleCharStringType);
                Write(value[0]);
                break;
            default:
                // The reference points into the dictionary, so the index must be set through it
                // before anything else is added.
                ref int index = ref CollectionsMarshal.GetValueRefOrAddDefault(_stringLookup, value, out bool isKnown);
                // The new entry is already counted here, so the first text gets index 0.
                if (!isKnown)
                    index = _stringLookup.Count - 1;
                // The low seven bits go first, which keeps this byte below 128, and the rest
                // follows as a varint. Index 300 is written as 44 and then 2.
                Write((byte)(index & 0x7F));
                WriteVarint((uint)index >> 7);
                if (!isKnown)
                    WriteStringDirect(value);
                break;
        }
    }

    /// <summary>
    /// Uses the length-prefixed form of BinaryWriter and leaves the lookup alone. Calling this
    /// class's own Write instead would find the text that was just added and store its index again,
    /// so the text itself would be lost.
    /// </summary>
    public void WriteStringDirect(string value)
    {
        CheckOptimizable(value is not null, "Cannot directly write a null string");
        base.Write(value!);
    }

    /// <summary>
    /// Stores the registered name as a text, so a repeated type costs only an index. An int array
    /// becomes "System.Int32[]". Unregistered types throw before anything is written.
    /// </summary>
    public void WriteOptimized(Type type)
    {
        CheckOptimizable(type is not null, "Cannot optimize a null Type");
        WriteOptimized(StreamTypes.NameOf(type!) ?? throw new InvalidOperationException($"{type} isn't registered for compact streams"));
    }

    /// <summary>
    /// Keeps full tick precision and the kind, so it also takes values that the optimized overload
    /// rejects.
    /// </summary>
    public void Write(DateTime value) => Write(value.ToBinary());

    public void Write(TimeSpan value) => Write(value.Ticks);

    public void Write(BitVector32 value) => Write(value.Data);

    /// <summary>
    /// The target writes its own content. No type or null marker is added here, so the reader must
    /// already know what to expect.
    /// </summary>
    public void Write(IOwnedDataSerializable target, object? context) => target.SerializeOwnedData(this, context);

    public void Write(Guid value)
    {
        Span<byte> bytes = stackalloc byte[16];
        value.TryWriteBytes(bytes);
        WriteRaw(bytes);
    }

    public void WriteOptimized(ulong value)
    {
        CheckOptimizable(value < 1UL << 56, "ulong value is not optimizable");
        WriteVarint(value);
    }

    /// <summary>
    /// The number of bits goes first because the bytes alone don't show how much of the last one is
    /// used. Ten bits take (10 + 7) / 8 = 2 bytes.
    /// </summary>
    public void WriteOptimized(BitArray value)
    {
        CheckOptimizable(value is not null, "Cannot optimize a null BitArray");
        WriteVarint((uint)value!.Length);
        var bytes = new byte[(value.Length + 7) / 8];
        value.CopyTo(bytes, 0);
        WriteRaw(bytes);
    }

    public void WriteOptimized(ArrayList value)
    {
        CheckOptimizable(value is not null, "Cannot optimize a null ArrayList");
        WriteObjectArray(value!.ToArray());
    }

    public void WriteOptimized(decimal value)
    {
        // Drops a fraction that consists only of zeros: 5.00 is held as 500 with scale 2 and
        // becomes 5 with scale 0. The value stays equal, but its scale is lost, which is why
        // _preserveDecimalScale can prevent it.
        if (value.Scale != 0 && _optimizeForSize && !_preserveDecimalScale && decimal.Truncate(value) == value)
            value = decimal.Truncate(value);
        Span<int> parts = stackalloc int[4];
        decimal.GetBits(value, parts);

        // Bit 0 is the sign and bit 1 says that a scale byte follows. Bits 2 to 4 mark words that
        // are zero and left out, bits 5 to 7 words stored as varints. 1.5 gives 2 + 8 + 16 + 32 =
        // 58, so its bytes are 58, 1 and 15.
        int flags = (decimal.IsNegative(value) ? 1 : 0) | (value.Scale != 0 ? 2 : 0);
        for (int i = 0; i < 3; i++)
        {
            if (parts[i] == 0)
                flags |= 4 << i;
            else if (IsVarintWord(parts[i]))
                flags |= 32 << i;
        }
        Write((byte)flags);
        if (value.Scale != 0)
            Write(value.Scale);
        for (int i = 0; i < 3; i++)
        {
            if (parts[i] == 0)
                continue;
            if (IsVarintWord(parts[i]))
                WriteVarint((uint)parts[i]);
            else
                Write(parts[i]);
        }

        // The limit is 2^21 - 1, the most that three groups of seven bits can hold. Larger words,
        // and those with the top bit set, which look negative here, are written as four plain
        // bytes.
        static bool IsVarintWord(int part) => part is > 0 and <= 2_097_151;
    }

    /// <summary>Writes three bytes for the date, followed by the time of day and the kind if either is set.</summary>
    public void WriteOptimized(DateTime value)
    {
        CheckOptimizable(value.Ticks % TimeSpan.TicksPerMillisecond == 0, "Cannot optimize a DateTime with sub-millisecond accuracy");
        bool hasTimeOrKind = value.Kind != DateTimeKind.Unspecified || value.TimeOfDay != TimeSpan.Zero;
        // The year takes bits 0 to 13, the month 14 to 17 and the day 18 to 22, which leaves bit
        // 23 to say that a time follows. 15 March 2024 becomes 0x3CC7E8, written lowest byte
        // first.
        int date = value.Year | (value.Month << 14) | (value.Day << 18) | (hasTimeOrKind ? 1 << 23 : 0);
        Write((byte)date);
        Write((byte)(date >> 8));
        Write((byte)(date >> 16));
        if (hasTimeOrKind)
            WritePackedTime(value.TimeOfDay, (uint)value.Kind);
    }

    public void WriteOptimized(TimeSpan value)
    {
        CheckOptimizable(value.Ticks % TimeSpan.TicksPerMillisecond == 0, "Cannot optimize a TimeSpan with sub-millisecond accuracy");
        // The parts of a negative time span are all negative or zero, so the sign is kept once in
        // bit 0 and the parts are stored as absolute values.
        WritePackedTime(value, (value.Ticks < 0 ? 1u : 0u) | (value.Days != 0 ? 2u : 0u));
        if (value.Days != 0)
            WriteVarint((uint)Math.Abs(value.Days));
    }

    /// <param name="time">Only hours and smaller units are used.</param>
    /// <param name="lowBits">Bits 0 and 1. For a time span: whether it is negative, and whether it has days. For a date: its kind.</param>
    private void WritePackedTime(TimeSpan time, uint lowBits)
    {
        uint hours = (uint)Math.Abs(time.Hours);
        uint minutes = (uint)Math.Abs(time.Minutes);
        uint seconds = (uint)Math.Abs(time.Seconds);
        uint milliseconds = (uint)Math.Abs(time.Milliseconds);
        bool hasTime = (hours | minutes) != 0;
        // Whole seconds without hours or minutes move into the minute bits, which saves the third
        // byte. A reader can tell by the flags: bit 3 is set while bits 2 and 4 are clear. 30
        // seconds give 8 + (30 << 10) = 30728, in two bytes.
        bool secondsAsMinutes = seconds != 0 && !hasTime && milliseconds == 0;

        uint word = lowBits | (hasTime ? 4u : 0u) | (seconds != 0 ? 8u : 0u) | (milliseconds != 0 ? 16u : 0u) | (hours << 5);
        if (secondsAsMinutes)
            word |= seconds << 10;
        else
            word |= (minutes << 10) | (seconds << 16) | (milliseconds << 22);
        Write((byte)word);
        Write((byte)(word >> 8));
        // The third byte holds the seconds and the lowest two bits of the milliseconds, so it is
        // needed for either of them.
        if (milliseconds != 0 || (seconds != 0 && !secondsAsMinutes))
            Write((byte)(word >> 16));
        if (milliseconds != 0)
            Write((byte)(word >> 24));
    }
}
