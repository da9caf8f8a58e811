/*
 * Tests the maps that list files with their id, version, state and category: the exact bytes they
 * store, how one map builds on a base map, and how damaged data is read. BytesOf and Read turn a
 * map into bytes and back in memory, which lets a test run the same checks on a map and on its
 * reread copy. The expected bytes pin the format, so a change in the order or width of a field
 * shows up here before it makes stored maps unreadable.
 */
using Zorvik.Serialization;
using Zorvik.Tests.Serialization;
using static IFileCategory;
using static IFileDirtyStatus;

namespace Zorvik.Tests.Storage;

public sealed class FilesMapTests : StorageTest
{
    private static byte[] BytesOf(IFilesMap map)
    {
        using var content = new MemoryStream();
        map.Write(new System.IO.BinaryWriter(content));
        return content.ToArray();
    }

    private static T Read<T>(byte[] content)
        where T : IFilesMap, new()
    {
        T map = DataAsset.Create<T>();
        map.Read(new SafeBinaryReader(new MemoryStream(content)));
        return map;
    }

    [Fact]
    public void FilesMapStoresNameIdVersionStateAndCategory()
    {
        VolatileFilesMap map = VolatileFilesMap.CreateInstance();
        Assert.Equal([0, 0, 0, 0], BytesOf(map));
        Assert.True(map.TryRegisterFile("ab", 258, "12", CarGhost, Dirty));
        // After the number of entries in four bytes come name, id and version. The last two bytes
        // are the state, 10 for Dirty, and the category, 50 for CarGhost.
        Assert.Equal([1, 0, 0, 0, 2, (byte)'a', (byte)'b', 2, 1, 0, 0, 2, (byte)'1', (byte)'2', 10, 50], BytesOf(map));

        // If a name appears twice, the last entry counts. An update without a version keeps the old version.
        byte[] twice = [2, .. BytesOf(map)[1..], 2, (byte)'a', (byte)'b', 3, 0, 0, 0, 1, (byte)'9', 0, 160];
        // The second entry for "ab" has id 3, version "9", state 0 for Clean and category 160 for
        // LogFile.
        map = Read<VolatileFilesMap>(twice);
        Assert.Equal(
            "UID : 3 - Name : ab - Version : 9 - Protected : False - Category : LogFile - Dirty : Clean",
            map.GetFiles().Single().ToString()
        );
        Assert.True(map.TryUpdateFile("ab", 4, "", CarGhost, Clean));
        Assert.Equal(("9", 4), (map.GetVersion("ab"), map.GetUniqueId("ab")));
        // An unknown name raises no error: its version reads as "0" and its state as Deleted.
        Assert.Equal(("0", Deleted), (map.GetVersion("other"), map.GetDirtyStatus("other")));
        Assert.False(map.TryRegisterFile("", 1, "1", CarGhost, Clean));
        ExpectError("[VolatileFilesMap] You cannot register a versioned file with empty name, version or path!");
    }

    [Fact]
    public void FilesMapOverridesAndExcludesFilesOfItsBaseMap()
    {
        VersionedFilesMap below = DataAsset.Create<VersionedFilesMap>();
        VersionedFilesMap map = DataAsset.Create<VersionedFilesMap>();
        // This map also stores its excluded names, database version and base map, so it needs nine
        // bytes when empty, not four.
        Assert.Equal([0, 0, 0, 0, 0, 0, 0, 0, 0], BytesOf(map));
        Assert.Equal(int.MinValue, map.GetMaxUniqueId());
        below.TryRegisterFile("track", 1, "1", KivoTrack, Clean);
        below.TryRegisterFile("race", 9, "1", KivoRace, Clean);
        below.TryRegisterFile("old", 5, "1", KivoRace, Clean);
        map.TryRegisterFile("race", 2, "2", KivoRace, Dirty);
        map.BaseFilesMap = below;
        map.ClientDatabaseVersion = 7;
        Assert.True(map.AddExcludedFile("old"));
        // Excluding succeeds once for a known file. Repeating it, or naming an unknown file,
        // returns false.
        Assert.False(map.AddExcludedFile("old") || map.AddExcludedFile("none"));

        foreach (VersionedFilesMap each in new[] { map, Read<VersionedFilesMap>(BytesOf(map)) })
        {
            Assert.Equal(
                ["race Overridden", "track Inherited", "old Excluded", "none Unknown"],
                new[] { "race", "track", "old", "none" }.Select(name => $"{name} {each.GetVersionedFileState(name)}")
            );
            Assert.False(each._IsFilePresent("old") || each._IsFilePresent("track", false, onlySelfFiles: true));
            Assert.True(each._IsFilePresent("old", alsoExcludedFiles: true, false) && each.GetFile("old") is not null);
            // The map's own files come first, then those of the base map without excluded ones. An
            // overridden file is listed twice, once from either map.
            Assert.Equal(["race", "track", "race"], each.GetFiles().Select(file => file.Name));
            // The highest id, 9, belongs to the overridden "race" of the base map, although the
            // map's own "race" has id 2.
            Assert.Equal((9, 7), (each.GetMaxUniqueId(), each.ClientDatabaseVersion));
            Assert.Equal(["race"], each.GetFilesNameFromCategory(KivoRace));
            Assert.Equal(["race", "old"], each.GetFilesNameFromCategory(KivoRace, alsoExcludedFiles: true));
            // Here and in the next check Default matches files of other categories, whereas
            // GetFilesNameFromCategory takes it literally and finds none.
            Assert.Equal(["race"], each.GetDirtyFilesName(Default));
            Assert.Equal(["race", "track"], each.GetNotDeletedFilesName(Default));
            Assert.Empty(each.GetFilesNameFromCategory(Default));
        }
        // The map refers to the base map itself, so a later change below shows through it.
        below._SetDirtyStatus("track", Deleted);
        Assert.False(map._IsFileAvailable("track"));
        Assert.True(map.RestoreExcludedFile("old") && !map.RestoreExcludedFile("old"));
        Assert.True(map._HandleCategory(KivoRace) && !map._HandleCategory(CarGhost) && !map._HandleCategory((IFileCategory)7));
    }

    [Fact]
    public void DamagedMapsAndFilesAreReadWithoutExceptions()
    {
        VersionedFilesMap below = DataAsset.Create<VersionedFilesMap>();
        VersionedFilesMap map = DataAsset.Create<VersionedFilesMap>();
        map.BaseFilesMap = below;
        // Files 0, 2 and 4 go into the map and 1, 3 and 5 into its base, so the damage can hit
        // both levels.
        for (int i = 0; i < 6; i++)
            (i % 2 == 0 ? map : below).TryRegisterFile($"file {i}", i, "1", KivoRace, Clean);
        byte[] stored = BytesOf(map);
        var file = new IFile
        {
            Name = "ghost",
            Category = CarGhost,
            BytesContent = new byte[60],
        };
        IFile._SaveToDisk(PathOf("whole"), file);
        byte[] container = File.ReadAllBytes(PathOf("whole"));

        // The fixed seed repeats the same damage in each run, so a failure can be reproduced.
        var random = new Random(11);
        for (int i = 0; i < 10_000; i++)
        {
            // Each invalid entry is logged, which takes time.
            if (i % 10 == 0)
                Read<VersionedFilesMap>(Damage.Apply(stored, random));
            // Damaged data may be refused or still load, but content must never be empty or longer
            // than the 60 bytes stored.
            if (IFile.TryLoadFileFromBytes(Damage.Apply(container, random), out IFile? read) && read!.BytesContent is { } content)
                Assert.InRange(content.Length, 1, 60);
        }
        // The number of errors depends on the damage, so they are taken off until none is left. An
        // error with another text fails the test.
        while (Errors.Count > 0)
            ExpectError("You cannot register");
    }
}
