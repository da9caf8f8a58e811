/*
 * Tests how the game chooses between the database shipped with it and its own stored copy, and how
 * downloaded file changes are merged in. The constructor builds a minimal scene and ships a first
 * database. Each test then ships other data, loads through the manager and looks at the catalogs
 * to see which source was used. Unloading empties the catalogs but keeps the stored file, which
 * imitates a restart. Loading runs as a routine, so the tests have to wait for its callback.
 */
using Database;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Localization;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Catalogs;

public sealed class DatabaseManagerTests : GameTest
{
    private readonly DatabaseManager _manager;
    private readonly LocalizationCatalog _texts;
    private readonly KivoRacesCatalog _races;
    private readonly ServerSettings _settings;

    private string PackageFile => _manager.GetPackageDatabaseFilePath();
    private static string OwnFile => DatabaseManager.GetPersistentDatabaseFilePath();

    public DatabaseManagerTests()
    {
        // Restarts the loop with a content folder inside the test's own data folder. This comes
        // first because the objects created below belong to the running game.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = Path.Combine(DataFolder, "content") });
        StaticConstructorAttribute.Initialize();
        _texts = DataAsset.Create<LocalizationCatalog>();
        _races = DataAsset.Create<KivoRacesCatalog>();
        _settings = DataAsset.Create<ServerSettings>();
        _settings.ClientVersion = "1.0.0";

        // The game manager needs its settings when it is activated. Disable the manager afterwards, so that the game doesn't start.
        var holder = new SceneObject("game");
        holder.SetActive(false);
        GameManager game = holder.AddComponent<GameManager>();
        game.ServerSettings = _settings;
        holder.SetActive(true);
        game.Enabled = false;
        new SceneObject("files").AddComponent<FileManager>()._standaloneVersionedFiles = DataAsset.Create<VersionedFilesMap>();
        _manager = new SceneObject("database").AddComponent<DatabaseManager>();
        // The empty entry checks that loading copes with gaps in the list.
        _manager.Catalogs = [_texts, null, _races];
        // Shipping asks the manager for the package path, so the manager must exist by now.
        Ship("shipped");
    }

    [Fact]
    public void DatabaseIsReadFromItsStoredCopyUnlessThatIsOutdated()
    {
        int heard = 0;
        LocalizationCatalogBuilder.CatalogLoadedEvent += _ => heard++;
        Load();
        Assert.True(_manager.IsDatabaseLoaded);
        Assert.Equal("shipped", Title);
        Assert.Equal(1, heard);

        // The shipped file has the same length and date as before, so it isn't read again.
        Ship("ignored");
        Load();
        Assert.Equal("shipped", Title);
        // With empty catalogs, the title can only come from a file. The package says "ignored" by
        // now, so "shipped" proves that the stored copy was read.
        UnloadDatabase();
        Load();
        Assert.Equal("shipped", Title);

        // A stored copy of another game version is never read.
        UnloadDatabase();
        _settings.ClientVersion = "1.1.0";
        Load();
        Assert.Equal("ignored", Title);

        // A copy that is older than the shipped data isn't read either.
        Ship("updated", day: 2);
        UnloadDatabase();
        Load();
        Assert.Equal("updated", Title);

        // A damaged copy is rebuilt, even if only one character is wrong.
        UnloadDatabase();
        byte[] own = File.ReadAllBytes(OwnFile);
        // Changes one byte of the title and keeps the length, so the damage shows only in the
        // content.
        own[own.AsSpan().IndexOf("updated"u8)]++;
        File.WriteAllBytes(OwnFile, own);
        Ship("renewed", day: 2);
        Load();
        Assert.Equal("renewed", Title);
        // The rebuilt copy must have been stored as well: the next load finds "renewed" there,
        // although the package has changed again under the same date.
        UnloadDatabase();
        Ship("ignored", day: 2);
        Load();
        Assert.Equal("renewed", Title);
    }

    [Fact]
    public void CorruptShippedDatabaseIsReportedAndNotLoaded()
    {
        int heard = 0;
        File.WriteAllText(PackageFile, "no database");
        // The callback must also run when loading fails, otherwise the wait below would not end
        // normally.
        RoutineManager.Start(_manager.LoadingOperation(forceRebuild: false, () => heard++));
        Await(() => heard > 0, pause: 1);
        Assert.Equal((true, false), (_manager.IsDatabaseCorrupt, _manager.IsDatabaseLoaded));
        // Nothing may be stored from a corrupt package, since a later start could take it for a
        // valid copy.
        Assert.False(File.Exists(OwnFile));
        ExpectError("Cannot load database from package location.");
    }

    [Fact]
    public void ReloadAppliesUpdatedFilesAndSkipsDamagedOnes()
    {
        _manager.Catalogs.Remove(null);
        Load();
        FileManager files = FileManager.Instance;
        // German isn't in the shipped data, so the reload has to add a language and leave the
        // English title alone.
        var german = new Zorvik.Localization.Localization(2, "ger");
        german.Strings["TITLE"] = "neu";
        files.StandaloneFilesMap!.ClientDatabaseVersion = 5;
        Update(files, IFileCategory.Localization, "texts_ger", DtdTools.Serialize(german));
        Update(files, IFileCategory.KivoRace, "race_7", DtdTools.Serialize(new KivoRace(7) { _name = "changed" }));
        // These three bytes are no serialized track. The file must be reported and skipped without
        // stopping the other updates.
        Update(files, IFileCategory.KivoTrack, "track_broken", [1, 2, 3]);
        ((Dictionary<IFileCategory, List<MetaFile>>)files.FilesDeleted)[IFileCategory.KivoRace] =
        [
            new MetaFile(8, "race_8", IFileCategory.KivoRace),
        ];

        bool done = false;
        RoutineManager.Start(Reload());
        Await(() => done, pause: 1);
        Assert.True(_manager.IsDatabaseLoaded);
        Assert.Equal(("neu", "shipped"), (_texts.Localizations["ger"].Strings["TITLE"], Title));
        // Race 7 is replaced, race 8 is deleted and race 9 stays as shipped.
        Assert.Equal([(7, "changed"), (9, "r9")], _races.ConstructRacesArray().Select(static race => (race.UniqueID, race.Name)));
        Assert.Single(_races.Tracks);
        // The version stays 0 although the files map says 5; one of the updated files couldn't be
        // read.
        Assert.Equal(0, _manager.Database.Version);
        ExpectError("Can't read file track_broken");

        // The next start loads the changes.
        ((Dictionary<IFileCategory, HashSet<IFile>>)files.FilesUpdated).Clear();
        ((Dictionary<IFileCategory, List<MetaFile>>)files.FilesDeleted).Clear();
        // The lists of changes are empty now, so the changed name can only come from the stored
        // copy.
        UnloadDatabase();
        Load();
        Assert.Equal("changed", _races.FindRace(7).Name);

        // Wraps the reload, which takes no callback here, so that the flag is set once it has
        // finished.
        System.Collections.IEnumerator Reload()
        {
            yield return _manager.ReloadDatabaseIfUpdated();
            done = true;
        }
    }

    private string Title => _texts.Localizations["eng"].Strings["TITLE"];

    /// <summary>
    /// Replaces the whole set of the category, so a second call for the same category drops the
    /// file of the first.
    /// </summary>
    private static void Update(FileManager files, IFileCategory category, string name, byte[] content) =>
        ((Dictionary<IFileCategory, HashSet<IFile>>)files.FilesUpdated)[category] = [
            new IFile
            {
                Name = name,
                Category = category,
                BytesContent = content,
            },
        ];

    private void Load()
    {
        bool done = false;
        _manager.LoadDatabase(forceRebuild: false, () => done = true);
        Await(() => done, pause: 1);
    }

    /// <summary>Resets the catalogs, as if the game had just started.</summary>
    private void UnloadDatabase()
    {
        // The catalogs hold their own data, so unloading the database alone would leave the old
        // texts and races visible.
        _manager.Database.Unload();
        _texts.SetDatabaseData(new LocalizationCatalogData());
        _races.SetDatabaseData(new KivoRacesCatalogData());
    }

    /// <summary>
    /// Writes a package from separate catalogs, so that the manager's own ones change only by
    /// loading. The titles used all have seven letters, which keeps the file length equal and
    /// leaves the day as the visible difference.
    /// </summary>
    private void Ship(string title, int day = 1)
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(texts, "eng", ("TITLE", title));
        var races = DataAsset.Create<KivoRacesCatalog>();
        races.AddTrack(new KivoTrack(1));
        foreach (int id in new[] { 7, 8, 9 })
            races.AddRace(new KivoRace(id) { _name = $"r{id}" });

        // Files of other versions may contain catalogs that this game doesn't list.
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(new KivoExperienceDescription(1) { _levels = [new()] });
        texts.IsCatalogLoaded = true;
        races.IsCatalogLoaded = true;
        levels.IsCatalogLoaded = true;
        // The catalogs are in another order than in the manager's list, so they can't be matched
        // by position. The date is set after writing, because writing would replace it.
        FileUtils.SaveBytesToDisk(PackageFile, Database.Database.Serialize(new Database.Database { Catalogs = [levels, texts, races] })!);
        File.SetLastWriteTimeUtc(PackageFile, new DateTime(2020, 3, day));
    }
}
