using Zorvik.Serialization;

namespace Zorvik.Tests.Core;

public class ListTests : EngineTest
{
    [Fact]
    public void ItemsAreRemovedFromBothEndsOfAList()
    {
        List<string> list = ["a", "b", "a", "c"];
        Assert.Equal("a", list.RemoveLast(item => item == "a"));
        Assert.Equal(["a", "b", "c"], list);
        Assert.Null(list.RemoveLast(item => item == "x"));
        Assert.Equal(("a", "c"), (list.RemoveFirst(), list.RemoveLast()));
        Assert.Equal(0f, new List<float>().RemoveLast());
    }

    [Fact]
    public void ListItemsAreMovedAndFilledUp()
    {
        List<int> list = [0, 1, 2, 3];
        list.Move(0, 2);
        Assert.Equal([1, 2, 0, 3], list);
        Assert.Throws<ArgumentOutOfRangeException>(() => list.Move(0, 4));
        Assert.Equal([1, 2, 0, 3], list);

        list.SetMaxSize(2, 9);
        list.Resize(3, 9);
        list.Resize(5, 9);
        list.AddRangeDiscardingDuplicates([2, 7, 7]);
        Assert.Equal([1, 2, 0, 9, 9, 7], list);
    }

    [Fact]
    public void DtdEqualsComparesItems()
    {
        Assert.True(new[] { float.NaN, 0f }.DtdEquals([float.NaN, -0f]));
        Assert.False(new[] { 1, 2 }.DtdEquals([2, 1]));
        Assert.False(((int[]?)null).DtdEquals([]));
        Assert.True(new Dictionary<int, string> { [1] = "a", [2] = "b" }.DtdEquals(new() { [2] = "b", [1] = "a" }));
        Assert.False(new Dictionary<int, string> { [1] = "a" }.DtdEquals(new() { [2] = "a" }));
    }

    [Fact]
    public void ShuffleMovesEachItem()
    {
        for (int round = 0; round < 50; round++)
        {
            int[] values = [0, 1, 2, 3, 4];
            values.Shuffle();
            Assert.Equal([0, 1, 2, 3, 4], values.Order());
            Assert.All(values, (value, index) => Assert.NotEqual(index, value));
        }
    }

    [Fact]
    public void RandomWeightedDrawsIndicesByWeight()
    {
        float[] weights = [1f, 0f, 3f];
        var drawn = new int[3];
        for (int i = 0; i < 4000; i++)
            drawn[weights.RandomWeighted(weight => weight)]++;
        Assert.Equal(0, drawn[1]);
        Assert.InRange(drawn[2], 2800, 3200);

        Assert.Equal(1, new[] { 0f, 0f }.RandomWeighted(weight => weight));
        Assert.Equal(-1, Array.Empty<float>().RandomWeighted(weight => weight));
    }

    [Fact]
    public void DictionariesMergeAndSort()
    {
        var merged = new Dictionary<string, int> { ["a"] = 1 }.MergeLeft(new() { ["a"] = 2, ["b"] = 3 }, new() { ["b"] = 0 });
        Assert.Equal("a", merged.First().Key);
        Assert.Equal(2, merged["a"]);
        Assert.Equal("b", merged.Last().Key);
        Assert.Equal(0, merged["b"]);
        merged.Sort((x, y) => x.Value.CompareTo(y.Value));
        Assert.Equal(["b", "a"], merged.Keys);
        Assert.Equal(2, merged.FindValue(value => value > 1));
        Assert.False(merged.ContainsValue(value => value > 2));
    }

    [Fact]
    public void HasFlagRefusesFlagsOfAnotherType()
    {
        Assert.True(EnumExtensions.HasFlag(FileAttributes.Hidden | FileAttributes.System, FileAttributes.System));
        Assert.False(EnumExtensions.HasFlag(FileAttributes.Hidden, DayOfWeek.Sunday));
        ExpectError("The target flag is not from the same type as the current flags");
    }

    [Fact]
    public void VectorsColorsAndFlagsAreReadBackFromStreams()
    {
        var buffer = new byte[200];
        using SerializationWriter writer = SerializationWriter.CreateInstance(buffer, false, buffer.Length);
        new Vector3(1f, 2f, 3f).Serialize(writer);
        Quaternion.Identity.Serialize(writer);
        new Color32(0x11, 0x22, 0x33, 0x44).Serialize(writer);
        new[] { 1f, 2f }.Serialize(writer);
        var flags = new BitArray64();
        flags.SetBit(1ul << 40, true);
        flags.Serialize(writer);
        Matrix4x4 matrix = Matrix4x4.Translate(new Vector3(4f, 5f, 6f));
        matrix.Serialize(writer);
        Assert.Equal(
            "0000803F0000004000004040"
                + "0000803F000000000000000000000000"
                + "44332211"
                + "0000803F00000040"
                + "0000000000010000"
                + "0000803F000000000000000000008040",
            Convert.ToHexString(buffer, 0, 64)
        );

        using var reader = new SerializationReader(buffer);
        var vector = new Vector3();
        vector.Deserialize(reader);
        var rotation = new Quaternion();
        rotation.Deserialize(reader);
        var color = new Color32();
        color.Deserialize(reader);
        var list = new float[2];
        list.Deserialize(reader);
        var readFlags = new BitArray64();
        readFlags.Deserialize(reader);
        var readMatrix = new Matrix4x4();
        readMatrix.Deserialize(reader);
        Assert.Equal(new Vector3(1f, 2f, 3f), vector);
        Assert.Equal(Quaternion.Identity, rotation);
        Assert.Equal(new Color32(0x11, 0x22, 0x33, 0x44), color);
        Assert.Equal(flags, readFlags);
        Assert.Equal(matrix, readMatrix);
        Assert.Equal([1f, 2f], list);
    }
}
