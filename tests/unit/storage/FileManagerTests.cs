/*
 * Tests versioned files on two levels: the binary container of a single file, and the FileManager
 * that finds, creates, saves and deletes files by name. The constructor registers the server file
 * "thornwick" in _map and initializes a manager with it, so a test starts with a ready manager and
 * one known file. Tests hand RecordResult to the manager and then compare the lines in _results by
 * index, so inserting a call with that callback shifts the later indexes.
 */
using Network;
using static IFileCategory;

namespace Zorvik.Tests.Storage;

public sealed class FileManagerTests : StorageTest
{
    private readonly FileManager _files;
    private readonly VersionedFilesMap _map = DataAsset.Create<VersionedFilesMap>();
    private readonly List<string> _results = [];

    public FileManagerTests()
    {
        _map.TryRegisterFile("thornwick", 5, "3", KivoTrack, IFileDirtyStatus.Clean);
        _files = new SceneObject("Files").AddComponent<FileManager>();
        _files._standaloneVersionedFiles = _map;
        _files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
    }

    /// <summary>
    /// A null file leaves its two fields empty while the spaces stay, so a failed request is
    /// recorded as " False False ".
    /// </summary>
    private FileProcessAsyncCallback RecordResult =>
        new((file, isSuccess, isNew, _, _) => _results.Add($"{file?.Name} {isSuccess} {isNew} {file?.TextContent}"));

    private string Container(string name) => PathOf($"VersionedFiles/{name}.nfi");

    [Fact]
    public void FileContainerStoresNameVersionAndContent()
    {
        // The id 258 is 0x0102, so its stored bytes 2, 1, 0, 0 also prove the little-endian order.
        var file = new IFile
        {
            Name = "a",
            UniqueId = 258,
            Category = IFileCategory.Localization,
            TextContent = "hi",
        };
        Assert.Equal("49F68A5C8493EC2C0BF489821C21FC3B", file.Md5Hash);
        string path = PathOf("new/a.nfi");
        IFile._SaveToDisk(path, file);
        byte[] stored = File.ReadAllBytes(path);
        // The order is: marker with its length 10, id in four bytes, name and version with a
        // length byte each, category in one byte, content length in four bytes, content.
        Assert.Equal([10, .. "ZorvikFile"u8, 2, 1, 0, 0, 1, (byte)'a', 1, (byte)'1', 140, 2, 0, 0, 0, .. "hi"u8], stored);
        Assert.True(IFile._TryLoadFileAtPath(path, out IFile? read));
        Assert.Equal("a", read!.Name);
        Assert.Equal(258, read.UniqueId);
        // No version was set above, so "1" is what a new IFile starts with.
        Assert.Equal("1", read.Version);
        Assert.Equal("140", read.CategoryString);
        Assert.Equal("hi", read.TextContent);
        // The stored bytes contain no hash, so the loaded file must derive it from its content.
        Assert.Equal(file.Md5Hash, read.Md5Hash);

        // Truncated data isn't a file; anything after the content is ignored.
        for (int length = 0; length < stored.Length; length++)
            Assert.False(IFile.TryLoadFileFromBytes(stored[..length], out _));
        Assert.True(IFile.TryLoadFileFromBytes([.. stored, 1, 2], out _));
        // Bytes 20 to 23 hold the content length. 0xFFFFFFFB is -5 as a signed number, and such a
        // file still loads, but without content or hash.
        stored[20] = 0xFB;
        stored[21] = 0xFF;
        stored[22] = 0xFF;
        stored[23] = 0xFF;
        Assert.True(IFile.TryLoadFileFromBytes(stored, out read) && read!.BytesContent is null && read.Md5Hash.Length == 0);
        // This changes the first letter of the marker, which makes the data unreadable as a file.
        stored[1]++;
        Assert.False(IFile.TryLoadFileFromBytes(stored, out _));
        Assert.False(IFile._TryLoadFileAtPath(PathOf("none"), out _));

        // A category is stored in one byte, and larger numbers wrap around: 396 - 256 = 140, which
        // is Localization.
        file.CategoryString = "396";
        Assert.Equal(IFileCategory.Localization, file.Category);
        file.CategoryString = "";
        Assert.Equal(Default, file.Category);
        IFileCategory[] all = IFile.GetAllCategories();
        Assert.Equal(38, all.Length);
        Assert.Equal(CarDesc, all[0]);
        Assert.Equal(IFileCategory.SeasonalContent, all[^1]);
    }

    [Fact]
    public void LocalGhostFileIsFoundAfterARestart()
    {
        _files.Local.GetOrCreateFileAsync("Ghosts/best", CarGhost, saveFile: true, RecordResult);
        // No frame is stepped before this check, so the callback has already run when the call
        // returns. The text of a new file is empty, hence the space at the end.
        Assert.Equal(["Ghosts/best True True "], _results);
        Assert.True(_files.TryGetFileInLoadedCache("Ghosts/best", out IFile? ghost));
        ghost!.TextContent = "lap";
        _files.Local.SaveLocalFile(ghost, IFileDirtyStatus.Dirty);

        // Simulate the next launch with the same manager, because a second one destroys itself. The file is found even if the game ended abruptly.
        FileManager next = new SceneObject("Next").AddComponent<FileManager>();
        Assert.True(next == null);
        // With the cache emptied, the next request can get "lap" only from the disk.
        _files.UnloadAllFilesFromLoadedCache();
        _files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
        _files.Local.GetOrCreateFileAsync("Ghosts/best", CarGhost, saveFile: true, RecordResult);
        Assert.Equal("Ghosts/best True False lap", _results[1]);
        _files.Local.GetFileAsync("Ghosts/best", RecordResult);
        Assert.Equal(_results[1], _results[2]);

        Assert.True(_files.Local.TryDeleteLocalFile("Ghosts/best"));
        // A second delete finds nothing and returns false instead of failing.
        Assert.False(File.Exists(Container("Ghosts/best")) || _files.Local.TryDeleteLocalFile("Ghosts/best"));
        _files.Local.GetFileAsync("Ghosts/best", RecordResult);
        Assert.Equal(" False False ", _results[3]);

        foreach (string name in new[] { "one", "two", "three" })
            _files.Local.GetOrCreateFileAsync(name, CarGhost, saveFile: true, null);
        _files.VolatileFiles!.Clear(deleteFiles: true);
        // Only the list itself remains. Even the Ghosts subfolder of the earlier file is gone.
        Assert.Equal(["VolatileFilesMap"], Directory.GetFileSystemEntries(PathOf("VersionedFiles")).Select(Path.GetFileName));
    }

    [Fact]
    public void ServerFilesAreNotStoredLocally()
    {
        _files.Local.GetOrCreateFileAsync("thornwick", KivoTrack, saveFile: true, RecordResult, uniqueId: 5);
        Assert.Equal(["thornwick True True "], _results);
        _files.TryGetFileInLoadedCache("thornwick", out IFile? track);
        track!.Version = "4";
        // For a file registered in _map, saving updates the version there and writes no container.
        _files.Local.SaveLocalFile(track, IFileDirtyStatus.Clean);
        Assert.Equal("4", _map.GetVersion("thornwick"));
        Assert.False(File.Exists(Container("thornwick")));
        Assert.Equal(["thornwick"], _files.GetVersionedFilesNameFromCategory(KivoTrack, alsoExcludedFiles: false));
        // Id 5 belongs to thornwick, so a set of ids containing it is invalid. Passing no ids is
        // valid.
        Assert.True(_files.CheckUniqueIdsValidity(6, 7) && !_files.CheckUniqueIdsValidity(5, 7) && _files.CheckUniqueIdsValidity());

        // The file's container isn't on the disk.
        _files.UnloadAllFilesFromLoadedCache();
        _files.Local.GetFileAsync("thornwick", RecordResult);
        // Unlike the local requests above, this one needs some frames before it fails, and the
        // manager counts it as loading until then.
        Assert.True(_files.HasLoadingFiles);
        StepFrames(5);
        Assert.Equal(" False False ", _results[1]);
        Assert.False(_files.HasLoadingFiles);
    }

    [Fact]
    public void FileManagerIsReadyEvenIfItsFileListCannotBeSaved()
    {
        string list = PathOf("VersionedFiles/VolatileFilesMap");
        File.Delete(list);
        // A folder that isn't empty occupies the path of the list, so the list can't be written
        // there.
        Directory.CreateDirectory(Path.Combine(list, "in the way"));
        _files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
        Assert.Equal(FileManagerState.ReadyAndUpToDate, _files.State);
        Directory.Delete(list, recursive: true);
        ClearErrors();
    }

    [Fact]
    public void FileNamesOutsideTheFolderAreRefused()
    {
        foreach (string name in new[] { "../outside", "/tmp/outside", "a/../../outside" })
        {
            _files.Local.GetOrCreateFileAsync(name, CarGhost, saveFile: true, null);
            // Creating the file logs the refusal twice, and asking for its path logs it once more.
            ExpectError($"\"{name}\" lies outside");
            ExpectError($"\"{name}\" lies outside");
            Assert.Equal("", FileManager.GetDiskVersionedFilePath(name, _files.VolatileFiles));
            ExpectError($"\"{name}\" lies outside");
        }
        // Containers belong in VersionedFiles, so "../outside" would have appeared directly in the
        // data folder.
        Assert.Equal(["VersionedFiles"], Directory.GetFileSystemEntries(DataFolder).Select(Path.GetFileName));
        _files.Local.GetOrCreateFileAsync("x", (IFileCategory)7, saveFile: true, RecordResult);
        Assert.Equal([" False False "], _results);
    }
}
