using System.Collections;
using System.Security.Cryptography;
using Zorvik.GameManagement;

namespace Database;

// The database has two snapshots: an original that ships with the game, and a newer copy on the device.
public sealed partial class DatabaseManager
{
    private const string DatabaseFolder = "Database";
    private const string DatabaseFileName = "Database.db";

    /// <summary>
    /// The preference that stores the shipped file's length and modification time. If the shipped file has changed, the device's copy isn't used.
    /// </summary>
    private const string ShippedKey = "shippedDatabase";

    /// <summary>The preference that stores the digest of the device's copy. A damaged copy may be readable, but its digest is different.</summary>
    private const string DigestKey = "databaseDigest";

    private DatabaseStreamLoadingResult _databaseLoadingResult;
    private bool _isCopyUsable;

    /// <summary>The result of loading the snapshot that ships with the game.</summary>
    public enum DatabaseStreamLoadingResult
    {
        Loading = 0,
        Fail = 1,
        Success = 2,
    }

    private static IServerInfoGameContext? ServerInfo => GameManager.TryGetInstance?.GetGameContext<IServerInfoGameContext>();

    public static string GetPersistentDatabaseFolder() =>
        FileManager.GetPersistentDataFilePath(FileManager.ConfigFilesFolder, DatabaseFolder) + "/";

    public static string GetPersistentDatabaseFilePath() => GetPersistentDatabaseFolder() + DatabaseFileName;

    public string GetPackageDatabaseFilePath() =>
        $"{FileManager.GetStreamingAssetsFilePath(FileManager.ConfigFilesFolder, DatabaseFolder)}/{DatabaseFileName}";

    public string GetUrlPackageDatabaseFilePath() => FileManager.AddUrlPrefix(GetPackageDatabaseFilePath());

    public bool IsDatabaseFilePresentInPersistent() => FileUtils.IsFilePresent(GetPersistentDatabaseFilePath());

    /// <summary>Returns whether this is the first start of a new version of the game.</summary>
    public static bool NewClientVersion() => ServerInfo?.ClientVersionStatus == ClientVersionStatus.NewVersionOnClient;

    /// <summary>Returns whether this version of the game has written the device's copy. Copies of other versions aren't used.</summary>
    public static bool IsClientVersionUsable(Database database) =>
        ServerInfo?.ServerSettings is { } settings && settings.ClientVersion == database.ClientVersion;

    public static string GetClientVersion() => GameManager.TryGetInstance?.ServerSettings is { } settings ? settings.ClientVersion : "";

    /// <summary>Returns whether it makes sense to ask the servers for changed files.</summary>
    public static bool FilesServerCheckNeeded()
    {
        if (!GameManager.HasInstance)
            return false;
        return ServerInfo is not { } info
            || (
                info.ServerRootState.State == ServerRootState.ServerState.Running
                && info.ClientVersionStatus != ClientVersionStatus.NewVersionOnServer
            );
    }

    public void WriteDatabaseToPackageFile(Database database) =>
        Logger.LogError(nameof(DatabaseManager), "Cannot write database to package while not in editor.");

    public bool IsDatabaseFilePresentInPackage()
    {
        Logger.LogError(nameof(DatabaseManager), "Cannot test database presence in package while not in editor.");
        return false;
    }

    private static string ComputeDigest(byte[] bytes) => Convert.ToHexString(SHA256.HashData(bytes));

    /// <summary>Describes the shipped file by its length and modification time. Empty if there is no file.</summary>
    private string DescribeShippedFile()
    {
        var file = new FileInfo(GetPackageDatabaseFilePath());
        return file.Exists ? $"{file.Length} {file.LastWriteTimeUtc.Ticks}" : "";
    }

    /// <summary>Stores a copy of the database on the device. Keeps the old copy if catalogs are missing.</summary>
    public void WriteDatabaseToPersistentFile(Database database)
    {
        if (!FileManager.CanWritePersistentData())
            return;
        database.ClientVersion = GetClientVersion();
        if (Database.Serialize(database) is not { Length: > 0 } bytes)
        {
            Logger.LogError(
                nameof(DatabaseManager),
                $"The database isn't saved, since these catalogs are missing : {database.ListMissingCatalogs()}"
            );
            return;
        }
        try
        {
            FileUtils.SaveBytesToDisk(GetPersistentDatabaseFilePath(), bytes);
            StoredPrefsHelper.SetString(ShippedKey, DescribeShippedFile());
            StoredPrefsHelper.SetString(DigestKey, ComputeDigest(bytes));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(DatabaseManager), $"The database can't be saved : {error.Message}", error);
        }
    }

    /// <summary>
    /// Reads the device's copy, and sets <see cref="_isCopyUsable"/>. The copy isn't usable if it is damaged, or if the game's version or the shipped
    /// database has changed since the last save.
    /// </summary>
    private IEnumerator ReadUsableCopy()
    {
        _isCopyUsable = false;
        if (!FileManager.CanWritePersistentData() || NewClientVersion())
        {
            LogDebug(nameof(DatabaseManager), "New client version detected : Take package database.");
            yield break;
        }
        if (!IsDatabaseFilePresentInPersistent())
        {
            LogDebug(nameof(DatabaseManager), "No database found on client persistent data : Take package database.");
            yield break;
        }
        if (!StoredPrefsHelper.TryGetString(ShippedKey, out string shipped) || shipped != DescribeShippedFile())
        {
            LogDebug(nameof(DatabaseManager), "Other data ship with the game than before : Take package database.");
            yield break;
        }
        if (!_database.AreAllCatalogsLoaded())
            yield return ReadDatabaseFromPersistentFile();
        _isCopyUsable = _database.AreAllCatalogsLoaded() && IsClientVersionUsable(_database);
        if (_isCopyUsable)
        {
            LogDebug(nameof(DatabaseManager), "Database found on client persistent data and client version is usable. So take this one.");
            yield break;
        }
        LogDebug(
            nameof(DatabaseManager),
            $"Database has been found on the client, but its client version is not usable : {_database.ClientVersion}"
        );
        _database.Unload();
    }

    /// <summary>Reads the copy from the last start. An unreadable copy changes nothing.</summary>
    private IEnumerator ReadDatabaseFromPersistentFile()
    {
        byte[] bytes;
        try
        {
            bytes = FileUtils.ReadBytesFromDisk(GetPersistentDatabaseFilePath());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(DatabaseManager), $"The device's database can't be opened : {error.Message}", error);
            yield break;
        }
        if (!StoredPrefsHelper.TryGetString(DigestKey, out string digest) || digest != ComputeDigest(bytes))
        {
            Logger.LogWarning(nameof(DatabaseManager), "The device's database is damaged : Take package database.");
            yield break;
        }
        var reader = new DatabaseAsyncDeserializer(bytes, Catalogs);
        yield return reader.Deserialize();
        if (reader.Database is { } database)
            _database = database;
    }

    private void ReadDatabaseFromPackageFile()
    {
        _databaseLoadingResult = DatabaseStreamLoadingResult.Loading;
        new DatabaseStreamLoader(OnDatabaseLoadedFromPackage, GetUrlPackageDatabaseFilePath(), Catalogs).Run();
    }

    private void OnDatabaseLoadedFromPackage(bool isSuccess, Database? database)
    {
        _databaseLoadingResult = isSuccess ? DatabaseStreamLoadingResult.Success : DatabaseStreamLoadingResult.Fail;
        if (isSuccess)
            _database = database!;
    }
}
