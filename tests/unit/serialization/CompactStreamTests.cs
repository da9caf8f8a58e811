/*
 * Checks the compact binary format of SerializationWriter and SerializationReader, mostly by
 * comparing hex text. Written runs an action on a fresh writer and returns its bytes as hex, and
 * Reader turns such hex back into a reader, so a test can fix the exact bytes, the round trip or
 * both. The static constructor registers test types that the streams would otherwise refuse. Later
 * tests feed in forged and randomly damaged bytes and limit both the exceptions and the memory
 * allocated. Some tests change static defaults of SerializationWriter and set them back, since
 * these outlive a single test.
 */
using System.Collections;
using System.Collections.Specialized;
using Zorvik.Common;
using Zorvik.Serialization;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Tests.Serialization;

public class CompactStreamTests
{
    private enum Small : byte
    {
        Low = 3,
        High = 200,
    }

    /// <summary>
    /// The members cover a negative number, zero and a number that needs three bytes.
    /// </summary>
    private enum Wide
    {
        Negative = -2,
        Zero = 0,
        Big = 3_000_000,
    }

    /// <summary>
    /// The struct writes its own content, so reading must take the same fields in the same order.
    /// </summary>
    private struct Corner : IOwnedDataSerializable
    {
        public float Angle;

        public readonly void SerializeOwnedData(SerializationWriter writer, object? context) => writer.Write(Angle);

        public void DeserializeOwnedData(SerializationReader reader, object? context) => Angle = reader.ReadSingle();
    }

    /// <summary>
    /// Left unsealed so that LastLap can derive from it: an array declared as Lap can then hold
    /// elements of another type.
    /// </summary>
    private class Lap : IOwnedDataSerializableAndRecreatable
    {
        public int Number;

        public void SerializeOwnedData(SerializationWriter writer, object? context) => writer.Write(Number);

        public void DeserializeOwnedData(SerializationReader reader, object? context) => Number = reader.ReadInt32();
    }

    private sealed class LastLap : Lap;

    /// <summary>
    /// Runs before the first test of this class. Without it, writing or reading these types fails
    /// as in UnregisteredTypesAreRefused.
    /// </summary>
    static CompactStreamTests()
    {
        foreach (Type type in new[] { typeof(Small), typeof(Wide), typeof(Corner), typeof(Lap), typeof(LastLap) })
            StreamTypes.Register(type);
    }

    /// <summary>
    /// The array is sized after the action has run, from the writer's position, so the result holds
    /// just the bytes written and no unused buffer space.
    /// </summary>
    private static string Written(Action<SerializationWriter> write)
    {
        using SerializationWriter writer = SerializationWriter.CreateInstance(64, false, 0);
        write(writer);
        var bytes = new byte[writer.PositionFromHeader];
        writer.ContentToArray(bytes);
        return Hex(bytes);
    }

    /// <summary>
    /// The upper-case digits and single spaces must match the literals in the tests, because the
    /// texts are compared exactly.
    /// </summary>
    private static string Hex(byte[] bytes) => string.Join(' ', bytes.Select(value => value.ToString("X2")));

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    private static SerializationReader Reader(string hex) => new(Bytes(hex));

    /// <summary>
    /// The first byte is the type code and the rest the payload. Small integers use seven bits per
    /// byte, lowest group first: 300 is 2 * 128 + 44, so it becomes AC 02. Negative ones store
    /// their complement: -5 becomes 04. The short form is used only if it saves space: 3,000,000
    /// would need four such bytes, so it gets code 8E and its four plain bytes. The last TimeSpan
    /// isn't a whole number of milliseconds and is stored as an eight-byte tick count.
    /// </summary>
    public static TheoryData<object?, string> Values =>
        new()
        {
            { null, "80" },
            { 5, "B1 05" },
            { -5, "B2 04" },
            { 300, "B1 AC 02" },
            { 3_000_000, "8E C0 C6 2D 00" },
            { 0, "9A" },
            { 1, "A6" },
            { -1, "AC" },
            { (short)-128, "AF 7F" },
            { (short)128, "8D 80 00" },
            { (ushort)2, "B0 02" },
            { -562_949_953_421_312L, "B5 FF FF FF FF FF FF 7F" },
            { ulong.MaxValue, "92 FF FF FF FF FF FF FF FF" },
            { 1.5f, "8C 00 00 C0 3F" },
            { 1.0, "A3" },
            { 'é', "89 C3 A9" },
            { "", "B9" },
            { " ", "BA" },
            { "Y", "BC" },
            { "N", "BD" },
            { "x", "BB 78" },
            { "abc", "00 00 03 61 62 63" },
            { new TimeSpan(1, 30, 0), "B8 24 78" },
            { TimeSpan.FromSeconds(90), "B8 0C 04 1E" },
            { TimeSpan.FromSeconds(45), "B8 08 B4" },
            { TimeSpan.FromSeconds(1.5), "B8 18 00 01 7D" },
            { TimeSpan.FromDays(-2), "B8 03 00 02" },
            { new TimeSpan(-12_345_678_912_345), "C1 A7 A4 31 8C C5 F4 FF FF" },
            { new DateTime(2020, 3, 15, 0, 0, 0, DateTimeKind.Utc), "B7 E4 C7 BC 01 00" },
            { new DateTime(2020, 3, 15), "B7 E4 C7 3C" },
            { new object?[] { null, null, null, 7, 7 }, "CC 05 81 02 C7 B1 07 01" },
            { new object?[] { 1, 2 }, "CC 02 A6 B1 02" },
            { new[] { 1, 2, 3 }, "DC D0 03 01 02 03" },
            { new[] { -1, 5 }, "DC D1 02 02 02 FF FF FF FF 05" },
            { new[] { -1, -2 }, "DC CF 02 FF FF FF FF FE FF FF FF" },
            { new[] { true, false, true }, "D3 03 05" },
            { Array.Empty<object>(), "CE" },
        };

    /// <summary>
    /// The array rows show how runs and mixed numbers are packed. In CC 05 81 02 C7 B1 07 01, a
    /// run's count leaves out its first element: 81 02 stands for three nulls, and C7 B1 07 01 for
    /// two sevens. In DC D1 02 02 02 FF FF FF FF 05, the length 2 is followed by two flag bits,
    /// binary 10: the element at index 1 is in the short form, and -1 is stored in full.
    /// </summary>
    [Theory, MemberData(nameof(Values), DisableDiscoveryEnumeration = true)]
    public void ValuesAreWrittenInTheirShortestFormAndReadBack(object? value, string hex)
    {
        Assert.Equal(hex, Written(writer => writer.WriteObject(value)));
        // Reads the expected hex, not the writer's output, so an error made alike by writer and
        // reader can't cancel out.
        Assert.Equal(value, Reader(hex).ReadObject());
    }

    /// <summary>
    /// Several values sit at an edge: a lone surrogate that has no valid UTF-8 form, a DateTime
    /// with a single odd tick, nine bits that spill into a second byte, and a text of 300
    /// characters. DamagedStreamsFailWithExpectedExceptions also uses these rows as its source
    /// data.
    /// </summary>
    public static TheoryData<object> Kinds =>
        [
            true,
            (byte)200,
            (sbyte)-3,
            12.34m,
            -79_228_162_514_264_337_593_543_950_335m,
            0.000_1m,
            double.NegativeInfinity,
            long.MinValue,
            uint.MaxValue,
            '\ud800',
            new DateTime(2021, 2, 3, 4, 5, 6, 7, DateTimeKind.Utc),
            new DateTime(637_000_000_000_000_001),
            DateTime.MaxValue,
            TimeSpan.MinValue,
            new Guid("00112233-4455-6677-8899-aabbccddeeff"),
            new BitVector32(77),
            new BitArray([true, false, true, true, false, false, false, false, true]),
            new ArrayList { 1, "two", null },
            typeof(Vector3),
            Small.High,
            Wide.Negative,
            Wide.Big,
            new string('k', 300),
            new byte[] { 1, 2 },
            new[] { 'a', 'é', '語' },
            new[] { 1.5, 2.5 },
            new[] { 1f },
            new[] { 1m, 2.5m },
            new[] { Guid.Empty },
            new sbyte[] { -1 },
            new[] { "a", null, "bb", "bb" },
            new ushort[] { 1, 60_000 },
            new[] { long.MaxValue, 3 },
            new[] { DateTime.MinValue, new DateTime(5) },
            new[] { TimeSpan.Zero, new TimeSpan(5) },
            new[] { Wide.Zero, Wide.Big },
            new[] { new Vector3(1, 2, 3), default },
            new[] { new Corner { Angle = 2f } },
            new[] { new[] { 1f, 2f }, null },
            Array.Empty<Lap>(),
            new Quaternion(1, 2, 3, 4),
            new Bounds(new Vector3(1, 2, 3), new Vector3(4, 5, 6)),
            new Common.BitArray(0x55),
            new Corner { Angle = 1f },
        ];

    [Theory, MemberData(nameof(Kinds), DisableDiscoveryEnumeration = true)]
    public void ValuesOfAllTypesAreReadBack(object value)
    {
        foreach (bool optimize in new[] { true, false })
        {
            SerializationWriter.DefaultOptimizeForSize = optimize;
            string hex;
            try
            {
                hex = Written(writer => writer.WriteObject(value));
            }
            finally
            {
                // The default is static, so it has to be restored even if writing throws. It is
                // also back to true before the bytes are read, which shows that the reader needs
                // no hint about how they were written.
                SerializationWriter.DefaultOptimizeForSize = true;
            }
            SerializationReader reader = Reader(hex);
            object? read = reader.ReadObject();
            // Assert.Equal compares collections by their elements, so a list in place of an array
            // would pass without this check of the type.
            Assert.Equal(value.GetType(), read?.GetType());
            Assert.Equal(value, read);
            // Unread bytes would shift the next value in a longer stream.
            Assert.Equal(0, reader.BytesRemaining);
        }
    }

    [Fact]
    public void ObjectArraysKeepNullsAndDerivedTypes()
    {
        Lap?[] stored = [new Lap { Number = 4 }, null];
        var laps = (Lap?[])Reader(Written(writer => writer.WriteObject(stored))).ReadObject()!;
        Assert.Equal(4, laps[0]!.Number);
        Assert.Null(laps[1]);

        // With a derived element, the declared element type no longer describes the whole array,
        // so the stream has to keep the type of single elements.
        Lap?[] storedMix = [new LastLap { Number = 9 }, null, new Lap()];
        var mixed = (Lap?[])Reader(Written(writer => writer.WriteObject(storedMix))).ReadObject()!;
        Assert.Equal(9, Assert.IsType<LastLap>(mixed[0]).Number);

        Lap?[] both = [new LastLap { Number = 9 }, new Lap { Number = 8 }];
        // An array written by the typed Write and one written by WriteObject must both be readable
        // with ReadObjectArray.
        Assert.Equal([9, 8], Reader(Written(writer => writer.Write(both))).ReadObjectArray<Lap>()!.Select(lap => lap.Number));
        Assert.Equal([9, 8], Reader(Written(writer => writer.WriteObject(both))).ReadObjectArray<Lap>()!.Select(lap => lap.Number));
    }

    [Fact]
    public void VectorsCurvesAndMatricesAreWrittenInTheExpectedOrder()
    {
        // The name has 77 characters, hence 4D. The first vector carries 00 00 and the full name;
        // the second carries only 00 00, the index of the known name, before its three floats.
        string name = Hex("Engine.Vector3, Engine, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null"u8.ToArray());
        Assert.Equal(
            $"E7 00 00 4D {name} 00 00 80 3F 00 00 00 40 00 00 40 40 E7 00 00 00 00 80 3F 00 00 00 40 00 00 40 40",
            Written(writer =>
            {
                writer.WriteObject(new Vector3(1, 2, 3));
                writer.WriteObject(new Vector3(1, 2, 3));
            })
        );

        var curve = new AnimationCurve(new Keyframe(0f, 1f, 2f, 3f), new Keyframe(4f, 5f))
        {
            PreWrapMode = WrapMode.Loop,
            PostWrapMode = WrapMode.ClampForever,
        };
        string written = Written(writer => new SerializationTypeSurrogate().Serialize(writer, curve));
        // After the count of two keys, the tangents 2 and 3 of the first key come before its value
        // 1. The last two bytes of the data hold the wrap modes.
        Assert.StartsWith("02 00 00 00 00 00 00 40 00 00 40 40 00 00 00 00 00 00 00 00 00 00 80 3F", written);
        Assert.EndsWith("08 02", written);
        var read = (AnimationCurve)new SerializationTypeSurrogate().Deserialize(Reader(written), typeof(AnimationCurve))!;
        Assert.Equal(2, read.Length);
        Assert.Equal(WrapMode.Loop, read.PreWrapMode);
        Assert.Equal(5f, read[1].Value);

        var matrix = new Matrix4x4 { M01 = 1f };
        // M01 is the second number here, so the matrix is stored row by row. The quaternion starts
        // with the 1 of its W component.
        Assert.StartsWith("00 00 00 00 00 00 80 3F", Written(writer => new SerializationTypeSurrogate().Serialize(writer, matrix)));
        Assert.StartsWith("00 00 80 3F", Written(writer => new SerializationTypeSurrogate().Serialize(writer, Quaternion.Identity)));
    }

    [Fact]
    public void DecimalKeepsItsScaleOnlyIfRequested()
    {
        Assert.Equal("5", Reader(Written(writer => writer.WriteObject(5.00m))).ReadObject()!.ToString());
        SerializationWriter.DefaultPreserveDecimalScale = true;
        string written = Written(writer => writer.WriteObject(5.00m));
        // Set back before reading: the scale has to come from the bytes, not from the setting.
        SerializationWriter.DefaultPreserveDecimalScale = false;
        Assert.Equal(2, ((decimal)Reader(written).ReadObject()!).Scale);
    }

    [Fact]
    public void StreamHeaderContainsLengthAndTextCount()
    {
        var stream = new MemoryStream();
        var writer = new SerializationWriter(stream, allowUpdateHeader: true, length: -1);
        writer.WriteObject(7);
        // The header takes 12 bytes and the value B1 07 two, so the total is 14, or 0E. The reader
        // then reports 14 - 12 = 2 bytes remaining.
        Assert.Equal(14, writer.UpdateHeader());
        Assert.Equal("0E 00 00 00 00 00 00 00 00 00 00 00 B1 07", Hex(stream.ToArray()));

        var reader = new SerializationReader(new MemoryStream(stream.ToArray()), -1);
        Assert.Equal(2, reader.BytesRemaining);
        Assert.Equal(7, reader.ReadObject());
        Assert.Equal(0, reader.BytesRemaining);
        // Seeking to before the start returns false, yet leaves the reader at the first value, as
        // the next read shows.
        Assert.False(reader.TrySeek(-10));
        Assert.Equal(7, reader.ReadObject());

        // A length of zero means that the length is unknown: the header is then only four bytes
        // long and BytesRemaining is -1.
        reader = new SerializationReader(new MemoryStream(Bytes("00 00 00 00 B1 07")), -1);
        Assert.Equal(-1, reader.BytesRemaining);
        Assert.Equal(7, reader.ReadObject());
    }

    [Fact]
    public void WriterAndReaderReuseTheirBuffers()
    {
        using SerializationWriter writer = SerializationWriter.CreateInstance(new byte[8], false, 8);
        var reader = new SerializationReader(new byte[8]);
        var message = new byte[8];
        for (int i = 0; i < 3; i++)
        {
            // Going back to the start lets each round overwrite the previous number in the same
            // buffer.
            writer.SeekAfterHeader();
            writer.Write(i);
            Assert.Equal(4, writer.ContentToArray(message));
            // Only four of the eight bytes are valid, so the following ReadByte must fail although
            // the array goes on.
            reader.Initialize(message, 4);
            Assert.Equal(i, reader.ReadInt32());
            Assert.Throws<EndOfStreamException>(() => reader.ReadByte());
        }
        // The loop leaves the writer at position 4. This number fills the eight bytes, and the
        // next write fails because a buffer passed in from outside can't grow.
        writer.Write(0);
        Assert.Throws<NotSupportedException>(() => writer.Write(1f));
        Assert.Throws<InvalidOperationException>(() => writer.ContentToArray(new byte[3]));
    }

    [Fact]
    public void RepeatedTextsAreWrittenOnce()
    {
        string hex = Written(writer =>
        {
            foreach (string text in new[] { "abc", "abc", "xy", "abc" })
                writer.Write(text);
            for (int i = 2; i <= 200; i++)
                writer.Write("t" + i);
        });
        // Each text is written as an index in two bytes, and the text itself follows only on first
        // use: abc is 00 00 with its text, then just 00 00, and xy is 01 00.
        Assert.StartsWith("00 00 03 61 62 63 00 00 01 00 02 78 79 00 00", hex);
        // The text t200 is the 201st distinct one, so its index is 200 = 1 * 128 + 72, written as
        // 48 01.
        Assert.EndsWith("48 01 04 74 32 30 30", hex);

        SerializationReader reader = Reader(hex);
        for (int pass = 0; pass < 2; pass++)
        {
            // The second pass meets the inline texts again after the reader has already seen them.
            // If it took them for known and didn't step over them, the later reads would be
            // shifted.
            reader.PositionFromHeader = 0;
            Assert.Equal(["abc", "abc", "xy", "abc", "t2"], Enumerable.Range(0, 5).Select(_ => reader.ReadString()));
        }
    }

    [Fact]
    public void StandaloneArraysDistinguishNullFromEmpty()
    {
        Assert.Equal(
            "80 CD CF 02 01 02",
            Written(writer =>
            {
                writer.Write((byte[]?)null);
                writer.Write(Array.Empty<byte>());
                writer.Write(new byte[] { 1, 2 });
            })
        );
        Assert.Null(Reader("80").ReadObjectArray<string>());
        Assert.Empty(Reader("CE").ReadObjectArray<string>()!);
        // CD is the code that an empty byte array gets above; asking for texts instead must fail
        // and name the wanted type.
        Assert.Contains("System.String", Assert.Throws<InvalidDataException>(() => Reader("CD").ReadObjectArray<string>()).Message);
        Assert.Equal([1f, 2f], Reader(Written(writer => writer.Write([1f, 2f]))).ReadSingleArray()!);
        Assert.Equal([3, -4], Reader(Written(writer => writer.Write([3, -4]))).ReadInt32Array()!);
    }

    /// <summary>
    /// These codes don't start a value. For example, 81 stands for a run of nulls inside an object
    /// array.
    /// </summary>
    [Theory]
    [InlineData("C6", "DuplicateValueType")]
    [InlineData("E8", "ObjectTableType")]
    [InlineData("FF", "Reserved1")]
    [InlineData("81", "NullSequenceType")]
    public void UnknownTypeCodesAreNamedInTheError(string hex, string code) =>
        Assert.Equal($"Unrecognized TypeCode: {code}", Assert.Throws<InvalidOperationException>(() => Reader(hex).ReadObject()).Message);

    [Fact]
    public void UnregisteredTypesAreRefused()
    {
        // Builds a value that begins with a type name: the code, the index 00 00 of a new text,
        // its length and its characters. The length is a single byte, so names must be ASCII and
        // shorter than 128 characters.
        string Named(byte code, string name, string rest = "") =>
            $"{code:X2} 00 00 {name.Length:X2} {Hex(System.Text.Encoding.UTF8.GetBytes(name))} {rest}";

        Assert.Throws<TypeLoadException>(() => Reader(Named(228, typeof(FileStream).FullName!)).ReadObject());
        Assert.Throws<TypeLoadException>(() => Reader(Named(231, "System.Diagnostics.Process")).ReadObject());
        // A stored Type value that can't be resolved is read as null, whereas an object of such a
        // type throws.
        Assert.Null(Reader(Named(201, "System.IO.File")).ReadObject());
        Assert.Throws<InvalidCastException>(() => Reader(Named(228, "System.String")).ReadObject());
        Assert.Throws<InvalidOperationException>(() => Written(writer => writer.WriteObject(new Version(1, 2))));
        Assert.Throws<InvalidOperationException>(() => Reader("84 00 01").ReadObject());
    }

    [Fact]
    public void ForgedArrayLengthsDoNotAllocateMuchMemory()
    {
        // FF FF FF FF 07 decodes to 2,147,483,647 and FF FF FF 7F to 268,435,455, with hardly any
        // data behind them. In the last entry, FF FF 03 is 65,535: one such array of references
        // takes about 0.5 MB, but 60 of them would take over 30 MB.
        string[] inflated =
        [
            "D8 FF FF FF FF 07",
            "D9 FF FF FF 7F",
            "DA FF FF FF 7F",
            "D4 FF FF FF FF 07",
            "D5 FF FF FF FF 07",
            "D3 FF FF FF FF 07",
            "CC FF FF FF 7F 81 FE FF FF 7F",
            "DC D0 FF FF FF 7F",
            "CF FF FF FF 7F 00 00 0D 53 79 73 74 65 6D 2E 4F 62 6A 65 63 74",
            // Nested arrays that each claim 65,535 elements. A single array of this length would be allowed.
            "CC 02 " + string.Concat(Enumerable.Repeat("CC FF FF 03 ", 60)),
        ];
        foreach (string hex in inflated)
        {
            SerializationReader reader = Reader(hex);
            // This counter includes memory that has already been collected, so short-lived large
            // arrays are noticed too.
            long before = GC.GetAllocatedBytesForCurrentThread();
            Exception? error = Record.Exception(() => reader.ReadObject());
            Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 2_000_000, hex);
            // Codes D4 and D5 may return without an error, but the memory limit holds for them as
            // well.
            Assert.True(error is not null || hex.StartsWith("D4") || hex.StartsWith("D5"), hex);
        }
        // Deep nesting must end in an exception: a stack overflow can't be caught and would end
        // the whole test run.
        Assert.Throws<InvalidDataException>(() => Reader(string.Concat(Enumerable.Repeat("CC 01 ", 100_000))).ReadObject());
    }

    [Fact]
    public void DamagedStreamsFailWithExpectedExceptions()
    {
        object?[] everything = Kinds.Select(row => (object?)row.Data).Append(new[] { new Lap(), null }).ToArray();
        byte[] whole = Bytes(Written(writer => writer.WriteObject(everything)));
        // The fixed seed makes failures repeatable, and the message gives the round.
        var random = new Random(7);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10_000; i++)
        {
            byte[] damaged = Damage.Apply(whole, random);
            Exception? error = Record.Exception(() => new SerializationReader(damaged).ReadObject());
            // Other exceptions are accepted; these four would mean that damaged data got past the
            // reader's own checks.
            Assert.False(
                error is OutOfMemoryException or NullReferenceException or IndexOutOfRangeException or AccessViolationException,
                $"{i}: {error}"
            );
        }
        Assert.True((GC.GetAllocatedBytesForCurrentThread() - before) / 10_000 < 100_000);
    }

    [Fact]
    public void SafeBinaryReaderReturnsDefaultsAtTheEnd()
    {
        var reader = new SafeBinaryReader(new MemoryStream([1, 2, 3, 0, 0, 0]));
        Assert.Equal(0x0201, reader.ReadInt16(9));
        // Two bytes are gone, so this takes the last four, 03 00 00 00. From here on the stream is
        // empty and each read returns the default passed to it.
        Assert.Equal(3, reader.ReadInt32(7));
        Assert.Equal(7, reader.ReadInt32(7));
        Assert.Equal(1.5f, reader.ReadSingle(1.5f));
        Assert.Equal("none", reader.ReadString("none"));
        Assert.True(reader.ReadBoolean(true));
    }
}
