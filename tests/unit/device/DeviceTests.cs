using System.Globalization;
using Zorvik.GameManagement;
using Zorvik.Tests.Serialization;

namespace Zorvik.Tests.Devices;

public sealed class DeviceTests : EngineTest
{
    /// <summary>A console whose output is written to a full disk.</summary>
    private sealed class FullConsole : TextWriter
    {
        public override System.Text.Encoding Encoding => System.Text.Encoding.UTF8;

        public override void WriteLine(string? value) => throw new IOException("no room");
    }

    private void Restart()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
    }

    [Fact]
    public void PreferencesAreKeptAfterARestart()
    {
        Preferences.SetText("name", "Zoë \"Z\"\n");
        for (int i = 0; i <= 3; i++)
        {
            Preferences.SetInt("launches", i);
            Preferences.Save();
        }
        Preferences.SetFloat("volume", 1f);
        Preferences.SetText("gone", "soon");
        Preferences.SetInt("name2", 1);
        Preferences.SetText("name2", "text now");
        Preferences.Save();
        Preferences.Delete("gone");
        Restart();

        Assert.Equal("Zoë \"Z\"\n", Preferences.GetText("name"));
        Assert.Equal(3, Preferences.GetInt("launches"));
        Assert.Equal(1f, Preferences.GetFloat("volume"));
        Assert.Equal((0, "text now"), (Preferences.GetInt("name2"), Preferences.GetText("name2")));
        Assert.False(Preferences.Has("gone"));
        Assert.Equal(7, Preferences.GetInt("volume", 7));

        string id = Device.UniqueId;
        Preferences.DeleteAll();
        Restart();
        Assert.False(Preferences.Has("name"));
        Assert.Equal(id, Device.UniqueId);
    }

    /// <summary>Windows can't replace or delete a file while a virus scanner has it open, so the game tries again.</summary>
    [Fact]
    public void FileOpenInAnotherProcessIsReplacedOnceItIsClosed()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows(), "Other systems let a file go while it is open.");
        string file = Path.Combine(DataFolder, "looked into");
        File.WriteAllText(file, "old");
        LookInto(file);
        SafeFile.Write(file, "new"u8);
        Assert.Equal("new", File.ReadAllText(file));
        LookInto(file);
        SafeFile.Delete(file);
        Assert.False(File.Exists(file));

        static void LookInto(string file)
        {
            FileStream look = File.OpenRead(file);
            new Thread(() =>
            {
                Thread.Sleep(200);
                look.Dispose();
            }).Start();
        }
    }

    [Theory]
    [InlineData("{ \"Texts\": { \"a\"")]
    [InlineData("{ \"Texts\": null }")]
    [InlineData("")]
    public void DamagedPreferencesAreSetAside(string content)
    {
        string path = Path.Combine(DataFolder, "preferences.json");
        File.WriteAllText(path, content);
        Restart();
        Assert.Equal("fallback", Preferences.GetText("a", "fallback"));
        Preferences.SetInt("b", 1);
        Preferences.Save();
        // Preferences are written in the background. Restarting waits for that.
        Restart();
        Assert.Equal(content, File.ReadAllText(path + ".damaged"));
        Assert.Equal(1, Preferences.GetInt("b"));
    }

    /// <summary>The damaged file can't be moved, as on a read-only disk.</summary>
    [Fact]
    public void GameStartsIfDamagedPreferencesCannotBeMoved()
    {
        string path = Path.Combine(DataFolder, "preferences.json");
        Directory.CreateDirectory(path + ".damaged");
        File.WriteAllText(path, "{ \"Texts\"");
        Restart();
        Assert.Equal("fallback", Preferences.GetText("a", "fallback"));
    }

    [Fact]
    public void LoginThatCouldNotBeSavedIsSavedWhenTheGameEnds()
    {
        string keys = Path.Combine(DataFolder, "keys.json");
        Directory.CreateDirectory(keys);
        KeyStore.Set("login", "secret");
        ExpectError("KeyStore can't be saved");
        Directory.Delete(keys);
        Restart();
        Assert.Equal("secret", KeyStore.Get("login"));
    }

    /// <summary>The log file contains the causes of an error. The log of the previous start is kept in a second file.</summary>
    [Fact]
    public void LogFileContainsTheCausesOfAnError()
    {
        Log.OpenFile(DataFolder);
        Log.Exception(new InvalidOperationException("outer", new IOException("inner")));
        Log.OpenFile(DataFolder);
        Log.Info("next start");
        ClearErrors();
        string previous = File.ReadAllText(Path.Combine(DataFolder, "log-before.txt"));
        Assert.Matches(@"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3} Exception: InvalidOperationException: outer\n", previous);
        Assert.Contains("IOException: inner", previous);
        Assert.EndsWith(" next start\n", File.ReadAllText(Log.FilePath!));
    }

    /// <summary>An error that is logged in every frame neither fills the disk nor hides a later crash.</summary>
    [Fact]
    public void FullLogKeepsItsStartAndItsEnd()
    {
        Log.OpenFile(DataFolder);
        Log.Info("first");
        string repeated = new('x', 1_000_000);
        for (int i = 0; i < 25; i++)
            Log.Info(repeated);
        Log.Info("last");
        string log = File.ReadAllText(Log.FilePath!);
        Assert.Contains(" first\n", log);
        Assert.EndsWith(" last\n", log);
        Assert.InRange(log.Length, 5_000_000, 12_000_000);
    }

    [Fact]
    public void FailingConsoleDoesNotStopTheLog()
    {
        TextWriter console = Console.Out;
        int heard = 0;
        void Hear(string message, string stackTrace, LogLevel level) => heard++;
        Log.Written += Hear;
        try
        {
            Console.SetOut(new FullConsole());
            Log.ToConsole = true;
            Log.Info("anything");
        }
        finally
        {
            Log.ToConsole = false;
            Console.SetOut(console);
            Log.Written -= Hear;
        }
        Assert.Equal(1, heard);
    }

    [Fact]
    public void PreferenceWithANullValueReturnsTheFallback()
    {
        File.WriteAllText(Path.Combine(DataFolder, "preferences.json"), """{ "Texts": { "a": null, "b": "c" } }""");
        Restart();
        Assert.Equal("fallback", Preferences.GetText("a", "fallback"));
        Assert.Equal("c", Preferences.GetText("b"));
        Preferences.SetText("a", "new");
        Assert.Equal("new", Preferences.GetText("a"));
    }

    [Fact]
    public void KeyFileIsReadableOnlyByItsOwner()
    {
        KeyStore.Set("login", "secret");
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(DataFolder, "keys.json")));
        Restart();
        Assert.Equal("secret", KeyStore.Get("login"));
        KeyStore.Delete("login");
        Restart();
        Assert.Null(KeyStore.Get("login"));
    }

    /// <summary>Older versions of the game write files without a digest. The game uses such a file if it is newer than the copy.</summary>
    [Fact]
    public void NewerPreferencesFromAnOlderGameVersionAreUsed()
    {
        string settings = Path.Combine(DataFolder, "preferences.json");
        Preferences.SetText("name", "Ada");
        Restart();
        File.WriteAllText(settings, """{ "Texts": { "name": "Ben" } }""");
        File.SetLastWriteTimeUtc(settings, DateTime.UtcNow.AddSeconds(5));
        for (int i = 0; i < 2; i++)
        {
            Restart();
            Assert.Equal("Ben", Preferences.GetText("name"));
        }
        // A file without a digest isn't used if it is older than the copy.
        File.WriteAllText(settings, """{ "Texts": { "name": "Cid" } }""");
        File.SetLastWriteTimeUtc(settings, DateTime.UtcNow.AddDays(-1));
        Restart();
        Assert.Equal("Ben", Preferences.GetText("name"));
    }

    /// <summary>If another process has locked the login file, the storage check fails. Otherwise the game would create a new login.</summary>
    [Fact]
    public void StorageCheckFailsWhileTheLoginFileIsLocked()
    {
        string keys = Path.Combine(DataFolder, "keys.json");
        string settings = Path.Combine(DataFolder, "preferences.json");
        KeyStore.Set("login", "secret");
        Preferences.SetText("name", "Ada");
        Restart();
        foreach (string file in new[] { keys, settings })
        {
            File.Delete($"{file}.copy");
            using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            {
                Restart();
                Assert.False(StorageAccess.Check());
                ClearErrors();
            }
            Assert.True(StorageAccess.Check());
            Assert.Equal(("secret", "Ada"), (KeyStore.Get("login"), Preferences.GetText("name")));
        }
    }

    /// <summary>If a file is damaged, its copy is used. If both are damaged, the game remembers that the login was lost.</summary>
    [Fact]
    public void DamagedSettingsAndLoginAreReplacedByTheirCopies()
    {
        string keys = Path.Combine(DataFolder, "keys.json");
        string settings = Path.Combine(DataFolder, "preferences.json");
        KeyStore.Set("login", "secret");
        Preferences.SetText("name", "Ada");
        Restart();
        byte[] soundKeys = File.ReadAllBytes(keys);
        byte[] soundSettings = File.ReadAllBytes(settings);
        var random = new Random(5);
        for (int i = 0; i < 200; i++)
        {
            File.WriteAllBytes(random.Next(2) == 0 ? keys : $"{keys}.copy", Damage.Apply(soundKeys, random));
            File.WriteAllBytes(random.Next(2) == 0 ? settings : $"{settings}.copy", Damage.Apply(soundSettings, random));
            Restart();
            Assert.Equal("secret", KeyStore.Get("login"));
            Assert.Equal("Ada", Preferences.GetText("name"));
            Assert.False(KeyStore.HasLostSecrets);
        }

        // Another process holds both files open.
        using (new FileStream(keys, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (new FileStream($"{keys}.copy", FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Restart();
            KeyStore.Set("login", "new");
            Assert.Equal("new", KeyStore.Get("login"));
            ClearErrors();
        }
        Restart();
        Assert.Equal("secret", KeyStore.Get("login"));
        foreach (string file in new[] { keys, $"{keys}.copy" })
            File.WriteAllText(file, "{ \"login\": ");
        Restart();
        Assert.Equal((null, true), (KeyStore.Get("login"), KeyStore.HasLostSecrets));
        KeyStore.Set("login", "new");
        Restart();
        Assert.Equal(("new", true), (KeyStore.Get("login"), KeyStore.HasLostSecrets));
    }

    [Theory]
    [InlineData("fr-CA", "French", "CA")]
    [InlineData("zh-CN", "ChineseSimplified", "CN")]
    [InlineData("zh-TW", "ChineseTraditional", "TW")]
    [InlineData("ja", "Japanese", "")]
    [InlineData("", "English", "")]
    public void LanguageAndRegionComeFromTheSystem(string culture, string language, string region)
    {
        var system = CultureInfo.GetCultureInfo(culture);
        Assert.Equal((language, region), (Device.LanguageOf(system), Device.RegionOf(system)));
    }

    [Fact]
    public void OpenLinkAcceptsOnlyWebAndMailAddresses()
    {
        var opened = new List<string>();
        Device.LinkOpened = opened.Add;
        Assert.True(Device.OpenLink("https://example.org/a?b=c d"));
        Assert.True(Device.OpenLink("mailto:help@example.org?subject=Hi"));
        foreach (string bad in new[] { "file:///etc/passwd", "/bin/sh", "javascript:alert(1)", "--help", "" })
            Assert.False(Device.OpenLink(bad));
        Assert.Equal(["https://example.org/a?b=c%20d", "mailto:help@example.org?subject=Hi"], opened);
    }

    /// <summary>Only one running game can use a folder. A second game waits briefly, because the first one may be closing.</summary>
    [Fact]
    public void OnlyOneRunningGameCanUseADataFolder()
    {
        string folder = Path.Combine(DataFolder, "new");
        FolderLock first = FolderLock.TryAcquire(folder, TimeSpan.Zero)!;
        Assert.Null(FolderLock.TryAcquire(folder, TimeSpan.Zero));
        using (new Timer(_ => first.Dispose(), null, 200, Timeout.Infinite))
        using (FolderLock? second = FolderLock.TryAcquire(folder, TimeSpan.FromSeconds(30)))
            Assert.NotNull(second);
    }
}
