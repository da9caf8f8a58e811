/*
 * Checks a binary format that stores names of types and fields along with the values, so that data
 * survives changes to the classes. The nested classes are the data: MakeCar fills a CarA graph
 * with a shared part, and Renamed patches names inside serialized bytes to imitate classes or enum
 * members that have changed since. LinesOf captures the console to check what is logged. DtdTools
 * covers plain data, EngineBaseDtdTools adds vectors and curves, and EngineDtdSerializer adds
 * references to engine objects. The last test feeds damaged data to both serializers and allows
 * only InvalidDataException.
 */
using System.Text;
using Zorvik.Common;
using Zorvik.Serialization;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Tests.Serialization;

/// <summary>
/// A minimal chain, used for the byte-by-byte comparison and to reach a great depth.
/// </summary>
public class Link
{
    public Link? Next;
}

public class DescribedFormatTests : EngineTest
{
    /// <summary>
    /// Slick and Wet are combined although the enum has no Flags attribute. The data holds the
    /// combination as the text "Slick, Wet", which RemovedEnumMembersBecomeTheDefault edits.
    /// </summary>
    public enum Grip
    {
        Low = -1,
        None = 0,
        Slick = 1,
        Wet = 2,
    }

    public struct Corner
    {
        public float Angle;

        /// <summary>
        /// The attribute gets a private field stored; a private field without it, such as _unstored
        /// in Part, is left out.
        /// </summary>
        [DtdSerializeField]
        private int _gear;
        public int Gear
        {
            readonly get => _gear;
            set => _gear = value;
        }
    }

    public interface IRule;

    public class Part : IRule
    {
        public int Id;

        [DtdSerializeField]
        protected string? _label;
        /// <summary>
        /// Isn't stored, so an object read back has the 7 from this initializer, whatever the
        /// written object held.
        /// </summary>
        private int _unstored = 7;
        public string? Label
        {
            get => _label;
            set => _label = value;
        }

        public int Unstored
        {
            get => _unstored;
            set => _unstored = value;
        }
    }

    public class Wing : Part
    {
        public float Angle = 3f;
    }

    /// <summary>
    /// Its name must have as many bytes as CarB and None, which replace it in the data. The initial
    /// values differ from those in MakeCar, so a field that was read can be told from one that was
    /// skipped.
    /// </summary>
    public class CarA
    {
        public int Speed = 1;
        public string? Name;
        public Part? Front;
        public Part? Rear;
        public IRule? Rule;
        public object? Anything;
        public Grip Tyres;
        public Corner Corner;
        public List<Part?> Parts = [];
        public List<Corner> Corners = [];
        public List<byte> Bytes = [];
        public Dictionary<Grip, string> Texts = [];
        public Dictionary<string, List<int>> Numbers = [];
        public DateTime Built;
        public decimal Price;
        public char Letter;

        [DontRead]
        public int Unread = 5;

        [DontWrite]
        public int Unwritten = 6;
    }

    /// <summary>A class with fields of types that the format doesn't support.</summary>
    public class Misfits
    {
        public int[]? Array = [1];
        public int? Maybe = 4;
        public List<int[]?> Arrays = [];
        /// <summary>
        /// Comes after the unsupported fields: it is only read correctly if those leave nothing
        /// behind in the data that shifts it.
        /// </summary>
        public int After;
    }

    /// <summary>`CarB` is the later version of `CarA`. There, the field `Rear` has moved to this base class.</summary>
    public class OldCar
    {
        public Part? Rear;
    }

    /// <summary>
    /// Compared with CarA, Colour is new, Name has become a number and many fields are gone. Data
    /// of a CarA must still load into it.
    /// </summary>
    public class CarB : OldCar
    {
        public int Speed = 1;
        public string Colour = "red";
        public int Name = 9;
        public Grip Tyres;
    }

    public class Values
    {
        public Vector2 Vector2;
        public Vector3 Vector3;
        public Vector4 Vector4;
        public Matrix4x4 Matrix;
        public Bounds Bounds;
        public AnimationCurve? Curve;
        public List<Vector4> Vectors = [];
        public List<byte> Bytes = [];
    }

    /// <summary>
    /// Compares by name, so a new Key finds an equal one in a set or dictionary. The hash depends
    /// on Name, so a reader has to fill in the name before it adds the key to a collection.
    /// </summary>
    public sealed class Key
    {
        public string? Name;

        public override bool Equals(object? other) => other is Key key && key.Name == Name;

        public override int GetHashCode() => HashCode.Combine(Name);
    }

    public class Road
    {
        public DataAsset? Sign;
        public DataAsset? SameSign;
        public DataAsset? NoSign;
        public DtdHashSet<int> Lanes = [];
        public DtdHashSet<Key> Names = [];
        public Dictionary<Key, int> Lengths = [];
        public Road? Next;

        [DtdEditorSerializeField]
        public int ForEditor;

        [DtdEditorSerializeFieldNotInBuild]
        public int ForAuthors;
    }

    public sealed class Sign : DataAsset;

    /// <summary>
    /// The same wing is in Front, Rear, Rule and the first place of Parts, which lets tests check
    /// that it is read back as one object.
    /// </summary>
    private static CarA MakeCar()
    {
        var wing = new Wing
        {
            Id = 1,
            Label = "w",
            Angle = 12f,
            Unstored = 99,
        };
        return new CarA
        {
            Speed = 300,
            Name = "é",
            Front = wing,
            Rear = wing,
            Rule = wing,
            Anything = 42,
            Tyres = Grip.Slick | Grip.Wet,
            Corner = new Corner { Angle = 1f, Gear = 3 },
            Parts = [wing, null, new Part { Id = 2 }],
            Corners = [new Corner { Gear = 1 }, new Corner { Gear = 2 }],
            Bytes = [1, 2, 3],
            Texts = { [Grip.Wet] = "rain", [Grip.None] = "" },
            Numbers = { ["a"] = [1, 2] },
            Built = new DateTime(2020, 1, 2, 3, 4, 5, DateTimeKind.Utc),
            Price = 1.50m,
            Letter = 'é',
            Unread = 50,
            Unwritten = 60,
        };
    }

    /// <summary>
    /// Replaces only the first occurrence, in a copy. Both names must have the same number of
    /// bytes, because texts are stored with their length and a different size would shift all that
    /// follows.
    /// </summary>
    private static byte[] Renamed(byte[] data, string from, string to)
    {
        byte[] old = Encoding.UTF8.GetBytes(from);
        byte[] now = Encoding.UTF8.GetBytes(to);
        Assert.Equal(old.Length, now.Length);
        int place = data.AsSpan().IndexOf(old);
        Assert.True(place >= 0);
        var copy = (byte[])data.Clone();
        now.CopyTo(copy, place);
        return copy;
    }

    /// <summary>
    /// Console.Out is shared by the whole process, so it is restored even if the action throws.
    /// </summary>
    private static string LinesOf(Action action)
    {
        TextWriter console = Console.Out;
        var lines = new StringWriter();
        Console.SetOut(lines);
        try
        {
            action();
        }
        finally
        {
            Console.SetOut(console);
        }
        return lines.ToString();
    }

    [Fact]
    public void SerializedBytesFollowTheFormat()
    {
        // The parts are the version 4, a text count of 0, another zero and -1 in place of the
        // object.
        Assert.Equal("04000000 00000000 00000000 FFFFFFFF".Replace(" ", ""), Convert.ToHexString(DtdTools.Serialize<Link?>(null)));
        Assert.Null(DtdTools.Deserialize<Link>(DtdTools.Serialize<Link?>(null)));

        using var expected = new MemoryStream();
        var writer = new BinaryWriter(expected);
        writer.Write(4);
        // The number of texts that follow: class, namespace, assembly and field name.
        writer.Write(4);
        foreach (string text in new[] { "Link", "Zorvik.Tests.Serialization", "Zorvik.Tests", "Next" })
            writer.Write(text);
        foreach (int number in new[] { 1, 0, 0, 0, 1, 2, -1, -1, -1, 0, 0, 0, 1, 3, 0, 0, 0, 1, 0, 0, 0 })
            writer.Write(number);
        writer.Write(true);
        // Next is null, which is again written as -1.
        writer.Write(-1);
        Assert.Equal(expected.ToArray(), DtdTools.Serialize(new Link()));
    }

    [Fact]
    public void ObjectGraphIsReadBackWithSharedReferences()
    {
        CarA car = DtdTools.Deserialize<CarA>(DtdTools.Serialize(MakeCar()))!;
        Assert.Equal(300, car.Speed);
        Assert.Equal("é", car.Name);
        Assert.Equal(42, car.Anything);
        Assert.Equal(Grip.Slick | Grip.Wet, car.Tyres);
        Assert.Equal(3, car.Corner.Gear);
        Assert.Equal("w", car.Front!.Label);
        Assert.Equal(12f, ((Wing)car.Front).Angle);
        // MakeCar set 99, which isn't stored.
        Assert.Equal(7, car.Front.Unstored);
        Assert.Same(car.Front, car.Rear);
        Assert.Same(car.Front, car.Rule);
        Assert.Same(car.Front, car.Parts[0]);
        Assert.Null(car.Parts[1]);
        Assert.Equal([1, 2], car.Corners.Select(corner => corner.Gear));
        Assert.Equal([1, 2, 3], car.Bytes);
        Assert.Equal([(Grip.Wet, "rain"), (Grip.None, "")], car.Texts.Select(text => (text.Key, text.Value)));
        Assert.Equal([1, 2], car.Numbers["a"]);
        Assert.Equal(new DateTime(2020, 1, 2, 3, 4, 5), car.Built);
        Assert.Equal(DateTimeKind.Utc, car.Built.Kind);
        Assert.Equal("1.50", car.Price.ToString(System.Globalization.CultureInfo.InvariantCulture));
        Assert.Equal('é', car.Letter);
        // Written as 50 and 60, but DontRead and DontWrite each leave the initial value in place.
        Assert.Equal((5, 6), (car.Unread, car.Unwritten));
    }

    [Fact]
    public void ArrayAndNullableFieldsAreNotSerializedButLogged()
    {
        byte[] data = [];
        string lines = LinesOf(() =>
            data = DtdTools.Serialize(
                new Misfits
                {
                    Array = [2],
                    Maybe = 3,
                    Arrays =
                    [
                        [1],
                    ],
                    After = 8,
                }
            )
        );
        Assert.Contains("Dtd array not supported (parent = Zorvik.Tests.Serialization.DescribedFormatTests+Misfits field = Array", lines);
        Misfits read = DtdTools.Deserialize<Misfits>(data)!;
        Assert.Equal(1, read.Array![0]);
        Assert.Equal(4, read.Maybe);
        Assert.Equal(8, read.After);
        // The list itself is supported, so it keeps its length, but its array element is read back
        // as null.
        Assert.Equal([null], read.Arrays);
    }

    [Fact]
    public void SerializedDataIsReadAfterFieldsOrClassesHaveChanged()
    {
        byte[] data = Renamed(DtdTools.Serialize(MakeCar()), "CarA", "CarB");
        CarB car = DtdTools.Deserialize<CarB>(data)!;
        Assert.Equal(300, car.Speed);
        Assert.Equal("red", car.Colour);
        // The data holds a text under this name. It doesn't fit the number, so the initial value
        // stays.
        Assert.Equal(9, car.Name);
        Assert.Equal(Grip.Slick | Grip.Wet, car.Tyres);
        // This object first appears in a field that no longer exists.
        Assert.Equal("w", car.Rear!.Label);

        car = new CarB
        {
            Colour = "blue",
            Rear = new Wing { Unstored = 8 },
        };
        CarB same = car;
        Part rear = car.Rear!;
        // Reads into an existing object: fields missing from the data, such as Colour, keep their
        // values, but Rear gets a new object instead of having the old one filled. That is why
        // Unstored is 7 and not 8.
        new DtdSerializer().Deserialize(data, ref car!);
        Assert.Same(same, car);
        Assert.Equal("blue", car.Colour);
        Assert.Equal((1, 7), (car.Rear!.Id, car.Rear.Unstored));
        Assert.NotSame(rear, car.Rear);

        // If a class is gone, references to its objects become null. The objects stored after them
        // must still be read, as Parts[2] shows.
        data = Renamed(DtdTools.Serialize(MakeCar()), "Wing", "Gone");
        CarA without = DtdTools.Deserialize<CarA>(data)!;
        Assert.Null(without.Front);
        Assert.Null(without.Parts[0]);
        Assert.Equal((2, "rain"), (without.Parts[2]!.Id, without.Texts[Grip.Wet]));
        // With the class of the outermost object gone, there is nothing to create and the result
        // is null.
        Assert.Null(DtdTools.Deserialize<CarA>(Renamed(data, "CarA", "None")));
    }

    [Fact]
    public void RemovedEnumMembersBecomeTheDefault()
    {
        // The character 3 is the length in front of the text Wet, so the second change hits the
        // dictionary key and not the end of a longer text.
        byte[] data = Renamed(Renamed(DtdTools.Serialize(MakeCar()), "Slick, Wet", "Slick, Old"), "\x03Wet", "\x03Old");
        string lines = LinesOf(() =>
        {
            CarA car = DtdTools.Deserialize<CarA>(data)!;
            // One unknown name spoils the whole combination: Slick still exists but isn't kept.
            Assert.Equal(Grip.None, car.Tyres);
            // The key Wet turns into None and then collides with the real None entry. The first
            // one wins, so "rain" stays and the empty text is skipped.
            Assert.Equal([(Grip.None, "rain")], car.Texts.Select(text => (text.Key, text.Value)));
        });
        Assert.Contains("The requested value 'Old' was not found in the enumeration: Grip, default enumeration value applied.", lines);
        Assert.Contains("skipped an entry", lines);
    }

    [Fact]
    public void OlderFormatVersionsAreRead()
    {
        byte[] data = DtdTools.Serialize(new Wing { Id = 5, Angle = 6f });
        data[0] = 1;
        // Version 1 has the parent's fields first; today the class's own fields come first.
        byte[] moved = data[..^9].Concat(data[^5..]).Concat(data[^9..^5]).ToArray();
        Wing wing = DtdTools.Deserialize<Wing>(moved)!;
        Assert.Equal((5, 6f), (wing.Id, wing.Angle));

        data = EngineBaseDtdTools.Serialize(new Values { Bytes = [1, 2], Vectors = [Vector4.One] });
        // Only the version number changes, so version 3 must read these lists in the same layout
        // as version 4.
        data[0] = 3;
        Values values = EngineBaseDtdTools.Deserialize<Values>(data)!;
        Assert.Equal([1, 2], values.Bytes);
        Assert.Equal([Vector4.One], values.Vectors);
    }

    [Fact]
    public void VectorsMatricesBoundsAndCurvesAreReadBackUnchanged()
    {
        var matrix = new Matrix4x4 { M01 = 1f, M33 = 2f };
        var curve = new AnimationCurve(new Keyframe(0f, 1f, 2f, 3f), new Keyframe(1f, 5f)) { PostWrapMode = WrapMode.Loop };
        var bounds = new Bounds(Vector3.One, Vector3.Up);
        byte[] data = EngineBaseDtdTools.Serialize(
            new Values
            {
                Vector2 = Vector2.One,
                Vector3 = Vector3.Up,
                Vector4 = Vector4.One,
                Matrix = matrix,
                Bounds = bounds,
                Curve = curve,
            }
        );
        Values values = EngineBaseDtdTools.Deserialize<Values>(data)!;
        Assert.Equal(Vector2.One, values.Vector2);
        Assert.Equal(Vector3.Up, values.Vector3);
        Assert.Equal(Vector4.One, values.Vector4);
        Assert.Equal(matrix, values.Matrix);
        Assert.Equal(bounds, values.Bounds);
        Assert.Equal(2, values.Curve!.Length);
        Assert.Equal(WrapMode.Loop, values.Curve.PostWrapMode);
        Assert.Equal(WrapMode.Default, values.Curve.PreWrapMode);
        Assert.Equal(3f, values.Curve[0].OutTangent);
        // The matrix is stored column by column: M01 is the fifth number.
        byte[] column = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 128, 63, 0, 0, 0, 0];
        Assert.True(data.AsSpan().IndexOf(column) > 0);
    }

    [Fact]
    public void EngineObjectsAreReferencedNotSerialized()
    {
        Sign sign = DataAsset.Create<Sign>();
        var road = new Road
        {
            Sign = sign,
            SameSign = sign,
            Lanes = [3, 4],
            Names = [new Key { Name = "a" }, new Key { Name = "b" }],
            Lengths = { [new Key { Name = "c" }] = 7 },
        };
        // The road refers to itself, so copying only ends if an object already met is recognised.
        road.Next = road;
        var writer = new EngineDtdSerializer(false, false, 1);
        byte[] data = writer.Serialize(road);
        // The asset is listed once although two fields refer to it.
        Assert.Equal([sign], writer.EngineObjects);

        Road copy = EngineDtdSerializer.Clone(road)!;
        Assert.NotSame(road, copy);
        // The cycle must lead to the copy and not back to the source road.
        Assert.Same(copy, copy.Next);
        Assert.Same(sign, copy.SameSign);
        Assert.True(copy.NoSign == null);
        Assert.Equal([3, 4], copy.Lanes);
        Assert.Contains(new Key { Name = "b" }, copy.Names);
        Assert.Equal(7, copy.Lengths[new Key { Name = "c" }]);

        // Field names are part of the data, so finding the name in the bytes tells whether the
        // field was included.
        bool Has(bool build, bool inGame, string field) =>
            new EngineDtdSerializer(build, inGame, 1).Serialize(road).AsSpan().IndexOf(Encoding.UTF8.GetBytes(field)) >= 0;
        Assert.True(Has(false, false, "ForEditor"));
        Assert.True(Has(false, false, "ForAuthors"));
        Assert.False(Has(true, false, "ForEditor"));
        Assert.False(Has(true, false, "ForAuthors"));
        Assert.Equal((true, false), (Has(true, true, "ForEditor"), Has(true, true, "ForAuthors")));
    }

    [Fact]
    public void VeryLongObjectChainsDoNotOverflowTheStack()
    {
        var first = new Road();
        Road last = first;
        for (int i = 0; i < 100_000; i++)
        {
            last.Next = new Road { ForEditor = i };
            last = last.Next;
        }
        Road copy = EngineDtdSerializer.Clone(first)!;
        int length = 0;
        for (Road? road = copy; road is not null; road = road.Next)
            length++;
        // The first road plus the 100,000 added to it.
        Assert.Equal(100_001, length);

        // Built from the end, so each new link holds the chain so far. At a million links the
        // serializer must give up with an exception that can be caught, unlike a stack overflow.
        var chain = new Link();
        for (int i = 0; i < 1_000_000; i++)
            chain = new Link { Next = chain };
        Assert.Throws<InsufficientExecutionStackException>(() => DtdTools.Serialize(chain));
    }

    [Fact]
    public void BindEventCallsARepeatedHandlerOnce()
    {
        int calls = 0;
        void Count(EngineDtdBinder binder) => calls++;
        EngineDtdBinder.BindEvent += Count;
        EngineDtdBinder.BindEvent += Count;
        _ = new EngineDtdBinder(false, false, 1);
        // A single removal has to undo both subscriptions: the second binder must not raise the
        // count to 2.
        EngineDtdBinder.BindEvent -= Count;
        _ = new EngineDtdBinder(false, false, 1);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void SerializerWritesTheCurrentVersionAfterOldData()
    {
        var serializer = new EngineDtdSerializer(false, false, 1);
        byte[] old = serializer.Serialize(new Part { Id = 3 });
        // Marks the data as version 2. Reading it must not make the same serializer write version
        // 2 afterwards, which the check of data[0] against 4 shows.
        old[0] = 2;
        // Version 2 stores several objects in another order, but a single object looks the same.
        Assert.Equal(3, serializer.Deserialize<Part>(old)!.Id);
        byte[] data = serializer.Serialize(new Road { Next = new Road { ForEditor = 8 } });
        Assert.Equal(4, data[0]);
        Assert.Equal(8, serializer.Deserialize<Road>(data)!.Next!.ForEditor);
    }

    /// <summary>
    /// Each object allocates 4,096 bytes when created but stores none of them, so little data can
    /// claim much memory: 1,000 objects take about 4 MB and are allowed, while 40,000 would take
    /// about 164 MB.
    /// </summary>
    public sealed class Roomy
    {
        [NonSerialized]
        public byte[] Room = new byte[4096];
    }

    /// <summary>Tests that reading fails if a small amount of data would fill a lot of memory with objects.</summary>
    [Fact]
    public void SmallDataThatCreatesTooManyObjectsIsRejected()
    {
        byte[] some = DtdTools.Serialize(Enumerable.Range(0, 1000).Select(static _ => new Roomy()).ToList());
        byte[] many = DtdTools.Serialize(Enumerable.Range(0, 40_000).Select(static _ => new Roomy()).ToList());
        Assert.Equal(1000, DtdTools.Deserialize<List<Roomy>>(some)!.Count);
        // Makes sure that the data itself is small, so the rejection is due to the objects and not
        // to the size of the input.
        Assert.InRange(many.Length, 1000, 1_000_000);
        Assert.Throws<InvalidDataException>(() => DtdTools.Deserialize<List<Roomy>>(many));
    }

    [Fact]
    public void ValuesOfUnsupportedTypesAreReadBackAsNull()
    {
        // The element type is only an interface, so the class has to come from the data.
        Assert.IsType<Wing>(DtdTools.Deserialize<List<IRule>>(DtdTools.Serialize<List<IRule>>([new Wing()]))![0]);
        byte[] data = DtdTools.Serialize(new CarA { Anything = new Part() });
        Assert.IsType<Part>(DtdTools.Deserialize<CarA>(data)!.Anything);
        string lines = LinesOf(() => data = DtdTools.Serialize(new CarA { Anything = new Version(1, 2), Rule = null }));
        Assert.Null(DtdTools.Deserialize<CarA>(data)!.Anything);
        lines = LinesOf(() => data = DtdTools.Serialize(new CarA { Anything = new Stranger() }));
        // An object whose type name can't be composed is logged and written as null, and doesn't
        // stop the rest.
        Assert.Contains("Failed to compose type name", lines);
        Assert.Null(DtdTools.Deserialize<CarA>(data)!.Anything);
    }

    public sealed class Stranger
    {
        public int Number = 1;
    }

    [Fact]
    public void DamagedSerializedDataThrowsOnlyInvalidDataException()
    {
        var road = new Road
        {
            Lanes = [3, 4],
            Names = [new Key { Name = "a" }],
            Next = new Road(),
        };
        // Used here only to keep the many logged lines off the console.
        LinesOf(() =>
        {
            Try(DtdTools.Serialize(MakeCar()), data => new DtdSerializer().Deserialize<CarA>(data));
            // Each round gets a new serializer, so a failed read can't affect the next one.
            Try(new EngineDtdSerializer(false, false, 1).Serialize(road), data =>
                new EngineDtdSerializer(false, false, 1).Deserialize<Road>(data)
            );
        });

        static void Try(byte[] whole, Action<byte[]> read)
        {
            var random = new Random(3);
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 10_000; i++)
            {
                byte[] damaged = Damage.Apply(whole, random);
                Exception? error = Record.Exception(() => read(damaged));
                // An InvalidDataException that merely wraps a null or index error doesn't count as
                // a proper check of the data.
                Assert.True(
                    error is null or InvalidDataException { InnerException: not (NullReferenceException or IndexOutOfRangeException) },
                    $"{i}: {error}"
                );
            }
            // The average covers the damaged copy and the exception of each round too, not just
            // the objects read.
            Assert.True((GC.GetAllocatedBytesForCurrentThread() - before) / 10_000 < 500_000);
        }
    }
}
