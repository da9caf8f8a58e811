/*
 * Checks the engine's collections at their edges: reads past the end, duplicates, invalid entries,
 * change tracking and cloning. Each test builds its own collection. Where a collection logs an
 * error instead of throwing, the test calls ExpectError after the step that logs it.
 */
namespace Zorvik.Tests.Core;

public class CollectionTests : EngineTest
{
    /// <summary>
    /// The arguments are masks, not indices: 6 sets the bits 2 and 4. GetBit(12) is true because
    /// one shared bit, 4, is enough, and clearing 12 removes that bit and leaves 2.
    /// </summary>
    [Fact]
    public void BitArrayReadsAndSetsBitsByMask()
    {
        var flags = new BitArray();
        flags.SetBit(6, true);
        Assert.True(flags.GetBit(2));
        Assert.True(flags.GetBit(12));
        Assert.False(flags.GetBit(8));
        flags.SetBit(12, false);
        Assert.Equal(new BitArray(2), flags);
    }

    [Fact]
    public void ExtendedBitArrayConvertsToCompactText()
    {
        var flags = new ExtendedBitArray();
        // Here the argument is an index, and reading far past the stored bits gives false.
        Assert.False(flags.GetBit(1000));
        flags.SetBit(31, true);
        // Index 31 appears as 2 in the second number, its second bit, so the first number covers
        // the indices 0 to 29.
        Assert.Equal("0#2#", flags.ToCompactString());
        // Integrating an empty array at position 5 adds nothing to the text, while -1 at position
        // 2 becomes the third number.
        flags.IntegrateAdditive(new BitArray(), 5);
        flags.IntegrateAdditive(new BitArray(-1), 2);
        Assert.Equal("0#2#-1#", flags.ToCompactString());

        var copy = new ExtendedBitArray();
        // Empty pieces are skipped and the closing separator may be missing when text is read.
        copy.SetFromCompactString("0##2#-1");
        Assert.Equal("0#2#-1#", copy.ToCompactString());
        Assert.True(copy.GetBit(31));
        copy.Clear();
        Assert.True(copy.IsZero());
    }

    [Fact]
    public void RingBuffersOverwriteTheOldestValue()
    {
        var ring = new FloatRingBuffer(3);
        ring.Add(5f);
        // The mean covers only values added so far, 5 / 1 rather than 5 / 3, while an unfilled
        // slot reads as 0.
        Assert.Equal(5f, ring.Mean);
        Assert.Equal(5f, ring[0]);
        Assert.Equal(0f, ring[2]);
        foreach (float value in new[] { 1f, 2f, 3f, 4f })
            ring.Add(value);
        // Index 0 is the newest value. After 5, 1, 2, 3, 4 only the last three remain, with the
        // mean (2 + 3 + 4) / 3 = 3.
        Assert.Equal(4f, ring[0]);
        Assert.Equal(3f, ring[1]);
        Assert.Equal(2f, ring[2]);
        Assert.Equal(3f, ring.Mean);
        Assert.Equal("Cannot access index 3. Buffer size is 3", Assert.Throws<IndexOutOfRangeException>(() => ring[3]).Message);
        ring.Reset();
        Assert.Equal((0f, 0f), (ring.Mean, ring[0]));
        Assert.Equal(
            "Cannot access index 0. Buffer is empty",
            Assert.Throws<IndexOutOfRangeException>(() => new IntRingBuffer(0)[0]).Message
        );
    }

    [Fact]
    public void DirtyListIsDirtyAfterChanges()
    {
        var list = new DirtyList<string>(["a", "b"]);
        Check(false, () => list[0] = "a");
        Check(true, () => list[0] = "c");
        Check(false, () => list._CleanAdd("d"));
        // Removing a missing value marks the list dirty, and so does a RemoveAt that throws. Clear
        // does so only if there was something to clear.
        Check(true, () => list.Remove("x"));
        Check(true, () => Assert.Throws<ArgumentOutOfRangeException>(() => list.RemoveAt(9)));
        Check(true, list.Clear);
        Check(false, list.Clear);
        Check(true, list.DirtyClear);
        // A list made from another DirtyList starts dirty, even though Check has just cleaned the
        // source.
        Assert.True(new DirtyList<string>(list).IsDirty());

        void Check(bool expected, Action change)
        {
            change();
            Assert.Equal(expected, list.IsDirty());
            // Cleaning after each check keeps one change from affecting the next result.
            list.CleanDirty();
        }
    }

    [Fact]
    public void PreventerRaisesChangedOnlyWhenItsStateChanges()
    {
        int changes = 0;
        var preventer = new Preventer<object>();
        void Count(bool _) => changes++;
        preventer.Changed += Count;
        // The second subscription of the same handler has no effect, otherwise the first Add would
        // count two changes.
        preventer.Changed += Count;
        preventer.Add("menu");
        preventer.Add("menu");
        Assert.Equal(1, changes);
        Assert.Equal(1, preventer.Count());
        Assert.False(preventer.IsEmpty());
        preventer.Remove("menu");
        preventer.Remove("menu");
        Assert.Equal((2, true), (changes, preventer.IsEmpty()));
        preventer.Add("menu");
        preventer.Delete();
        // Delete ends the notifications: this Add would otherwise raise the count to 4.
        preventer.Add("menu");
        Assert.Equal(3, changes);
    }

    [Fact]
    public void StoredDictionarySkipsInvalidEntries()
    {
        var dictionary = new StringDictionary { keysList = ["A", "B", "A", null!], valuesList = ["1", "2", "3", "4"] };
        dictionary.OnAfterDeserialize();
        Assert.Equal("1", dictionary["A"]);
        Assert.Equal("2", dictionary["B"]);
        Assert.Equal(2, dictionary.Count);
        // The first value of a duplicate key wins. The later one and the entry with a null key are
        // logged and dropped.
        ExpectError("[StringDictionary] The key A is already contained in the Dictionary. Value : 3");
        ExpectError("[StringDictionary] The key does not exists for value : 4");

        // A pair is removed only if its value matches too, and A holds 1.
        Assert.False(dictionary.Remove(new KeyValuePair<string, string>("A", "2")));
        var error = Assert.Throws<ArgumentException>(() => dictionary.CopyTo(new KeyValuePair<string, string>[4], 3));
        // The reported array size is the room left after the start index: 4 - 3 = 1.
        Assert.Equal("Not enough space available in array. Array size is 1 - Dictionary size is 2", error.Message);
    }

    private sealed class Settings : DataAsset
    {
        [Authored]
        internal StringDictionary texts = new();

        [Authored]
        internal Pair<int, string> pair = new(1, "one");

        [Authored]
        internal DirtyList<int> list = new([1, 2]);
    }

    [Fact]
    public void ClonedAssetHasItsOwnCopiesOfItsCollections()
    {
        var settings = new Settings();
        // The texts start out empty and the keys go in unsorted, so the copy can only have them,
        // in this order, from the clone.
        settings.texts["C"] = "3";
        settings.texts["A"] = "1";
        Settings copy = EngineObject.Clone(settings);
        Assert.Equal(["C", "A"], copy.texts.Keys);
        Assert.Equal("3", copy.texts["C"]);
        Assert.Equal(settings.pair, copy.pair);
        Assert.NotSame(settings.pair, copy.pair);
        Assert.Equal([1, 2], copy.list.ToArray());
    }
}
