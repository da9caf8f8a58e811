using System.Collections;

namespace Database;

// Where the database comes from: the copy that ships with the game, or the one that this version of the game has written since.
public sealed partial class DatabaseManager
{
    private const string DatabaseFolder = "Database";
    private const string DatabaseFileName = "Database.db";

    private DatabaseStreamLoadingResult _databaseLoadingResult;

    /// <summary>What became of the copy that ships with the game.</summary>
    public enum DatabaseStreamLoadingResult
    {
        Loading = 0,
        Fail = 1,
        Success = 2,
    }

    public void LoadDatabase(bool forceRebuild, Action? loadedEvent) => RoutineManager.Start(LoadingOperation(forceRebuild, loadedEvent));

    /// <summary>The start-up's step. Afterwards ask <see cref="IsDatabaseCorrupt"/>.</summary>
    public IEnumerator LoadingOperation(bool forceRebuild, Action? loadedEvent)
    {
        if (loadedEvent is not null) LoadedEvent += loadedEvent;
        _isDatabaseLoading = true;
        yield return StandaloneLoadingOperation();
        _isDatabaseLoading = false;
        if (!Utils.IsActionValid(ref _loadedEvent)) yield break;
        Logger.Log(nameof(DatabaseManager), "LOADED !");
        _loadedEvent();
        _loadedEvent -= loadedEvent;
    }

    public static string GetPersistentDatabaseFolder() => Path.Combine(Device.PersistentFolder, "Configs", DatabaseFolder) + "/";
    public static string GetPersistentDatabaseFilePath() => GetPersistentDatabaseFolder() + DatabaseFileName;
    public string GetPackageDatabaseFilePath() => Path.Combine(Device.ReadOnlyFolder, "Configs", DatabaseFolder, DatabaseFileName);

    private IEnumerator StandaloneLoadingOperation()
    {
        ReadDatabaseFromPackageFile();
        while (_databaseLoadingResult == DatabaseStreamLoadingResult.Loading) yield return null;
        if (_databaseLoadingResult == DatabaseStreamLoadingResult.Fail)
        {
            Logger.LogError(nameof(DatabaseManager), "Cannot load database from package location.");
            _isDatabaseCorrupt = true;
        }
    }

    private void ReadDatabaseFromPackageFile()
    {
        _databaseLoadingResult = DatabaseStreamLoadingResult.Loading;
        new DatabaseStreamLoader(OnDatabaseLoadedFromPackage, GetPackageDatabaseFilePath(), Catalogs).Run();
    }

    private void OnDatabaseLoadedFromPackage(bool isSuccess, Database? database)
    {
        _databaseLoadingResult = isSuccess ? DatabaseStreamLoadingResult.Success : DatabaseStreamLoadingResult.Fail;
        if (isSuccess) _database = database!;
    }
}
