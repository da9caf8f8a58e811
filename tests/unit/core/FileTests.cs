namespace Zorvik.Tests.Core;

public sealed class FileTests : GameTest
{
    private readonly List<string> _warnings = [];

    public FileTests() => Log.Written += RecordWarning;

    public override void Dispose()
    {
        Log.Written -= RecordWarning;
        base.Dispose();
    }

    private string PathOf(string name) => Path.Combine(DataFolder, name);

    private void RecordWarning(string message, string stackTrace, LogLevel level)
    {
        if (level is LogLevel.Warning)
            _warnings.Add(message);
    }

    [Fact]
    public void SavedFileReplacesEvenAReadOnlyFile()
    {
        string file = PathOf("new/folder/car.bin");
        Assert.False(FileUtils.TryReadBytesFromDisk(file, out byte[]? content));
        Assert.Null(content);
        FileUtils.SaveBytesToDisk(file, [1, 2, 3]);
        File.SetAttributes(file, FileAttributes.ReadOnly);
        FileUtils.SaveBytesToDisk(file, [4]);
        Assert.Equal(
            "[FileUtils] The file car.bin readOnly status has been remove automatically.\n"
                + " You need to checkout the file to ensure coherency.",
            _warnings.Single()
        );
        Assert.True(FileUtils.TryReadBytesFromDisk(file, out content));
        Assert.Equal([4], content);
        Assert.Equal(["car.bin"], Directory.GetFiles(Path.GetDirectoryName(file)!).Select(Path.GetFileName));

        // Saving fails if the path uses a file as a folder. The file keeps its content.
        Directory.CreateDirectory(PathOf("taken"));
        Assert.ThrowsAny<Exception>(() => FileUtils.SaveBytesToDisk(PathOf("new/folder/car.bin/inside"), [5]));
        Assert.Equal([4], FileUtils.ReadBytesFromDisk(file));
    }

    [Fact]
    public void DeletingAMissingFileLogsAWarning()
    {
        FileUtils.SaveBytesToDisk(PathOf("a/b/file.txt"), [1]);
        Assert.True(FileUtils.TryDeleteFromDisk(PathOf("a")));
        Assert.False(FileUtils.IsDirectoryPresent(PathOf("a")));
        Assert.False(FileUtils.TryDeleteFromDisk(PathOf("a.txt")) || FileUtils.TryDeleteFromDisk(PathOf("a.meta")));
        Assert.Equal(2, _warnings.Count);
        Assert.Contains("The directory a readOnly", _warnings[0]);
        Assert.Equal($"[FileUtils] Cannot delete {PathOf("a.txt")}. Not found.", _warnings[1]);
    }

    [Fact]
    public void EmptyFoldersAreDeletedRecursively()
    {
        FileUtils.SaveBytesToDisk(PathOf("A/f"), [1]);
        foreach (string folder in new[] { "A/B", "A/C/D" })
            FileUtils.CreateDirectory(PathOf(folder));
        FileUtils.ClearEmptyDirectories(PathOf("A"));
        Assert.Equal(["f"], Directory.EnumerateFileSystemEntries(PathOf("A")).Select(Path.GetFileName));
    }

    [Fact]
    public void AsynchronousReadReturnsTheFileOrReportsItsAbsence()
    {
        var read = new List<string>();
        FileUtils.SaveBytesToDisk(PathOf("a"), [7]);
        foreach (string name in new[] { "a", "none" })
        {
            RoutineManager.Start(
                FileUtils.ReadBytesFromDiskAsync(PathOf(name), (bytes, isRead) => read.Add($"{name} {bytes?.Length} {isRead}"))
            );
        }
        Assert.True(RoutineManager.Start(FileUtils.ReadBytesFromDiskAsync(PathOf("a"), null)).IsDone);
        for (int i = 0; i < 200 && read.Count < 2; i++)
            GameLoop.Step();
        Assert.Equal(["a 1 True", "none  False"], read.Order());
        Assert.StartsWith($"[FileUtils] ReadBytesFromDiskAsync : {PathOf("none")} : ", _warnings.Single());
    }

    [Fact]
    public void StoredPrefsKeepTypesAndWarnAboutTheirSize()
    {
        Assert.False(StoredPrefsHelper.HasKey("a"));
        Assert.False(StoredPrefsHelper.TryGetInt("a", out _) || StoredPrefsHelper.TryGetString("a", out _));
        StoredPrefsHelper.SetInt("a", 5);
        StoredPrefsHelper.SetInt("a", 2);
        Assert.True(StoredPrefsHelper.TryGetInt("a", out int number) && StoredPrefsHelper.TryGetBool("a", out bool isSet) && isSet);
        Assert.Equal((2, 5), (number, Preferences.GetInt("ZV_STORAGE")));
        StoredPrefsHelper.SetString("name", "abc");
        StoredPrefsHelper.SetString("name", "abcd");
        Assert.Equal(5 + 7 + 5, Preferences.GetInt("ZV_STORAGE"));
        StoredPrefsHelper.SetString("blank", "  ");
        Assert.False(StoredPrefsHelper.TryGetString("blank", out string text));
        Assert.Equal("  ", text);

        Assert.Empty(_warnings);
        StoredPrefsHelper.SetString("map", new string('x', 300000));
        Assert.StartsWith("[StoredPrefsHelper] Be careful, you're approaching the size limit of player prefs : 300", _warnings.Single());
        StoredPrefsHelper.SetString("other", new string('x', 300000));
        ExpectError("You have reach the limit size of player prefs : 600");
        StoredPrefsHelper.DeleteKey("blank");
        Preferences.PendingWrite.Wait();
        Assert.DoesNotContain("blank", File.ReadAllText(PathOf("preferences.json")));
        Preferences.Close();
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(PathOf("preferences.json")));
        StoredPrefsHelper.ResetAll();
        Assert.False(StoredPrefsHelper.HasKey("name") || StoredPrefsHelper.HasKey("ZV_STORAGE"));

        // Texts that are set and cleared again don't fill the storage.
        _warnings.Clear();
        for (int i = 0; i < 250; i++)
        {
            StoredPrefsHelper.SetString("run", new string('x', 1000));
            StoredPrefsHelper.EmptyString("run");
        }
        Assert.Equal((false, 0), (StoredPrefsHelper.TryGetString("run", out _), _warnings.Count));
    }
}
