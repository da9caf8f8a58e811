namespace Database;

/// <summary>Owns the catalog database and makes it available to the whole game.</summary>
public sealed partial class DatabaseManager : Singleton<DatabaseManager>
{
    [Authored]
    internal Database _database = new();

    [Authored]
    internal List<DataAsset?> _dataAssets = [];

    [Authored]
    internal List<CameraRacingSettings?> _racingCameraSettings = [];

    [Authored]
    internal bool _debugMode;

    private FlagDatabase? _flagDatabase;
    private bool _isDatabaseLoading;
    private bool _isDatabaseCorrupt;
    private Listeners<Action> _loadedEvent;

    /// <summary>Raised at the end of loading, even after a failure.</summary>
    public event Action? LoadedEvent
    {
        add => _loadedEvent.Add(value);
        remove => _loadedEvent.Remove(value);
    }

    /// <summary>All game data. Replaced by a new object whenever a database file is read.</summary>
    public Database Database => _database;

    public List<ICatalog?> Catalogs
    {
        get => _database.Catalogs;
        set => _database.Catalogs = value;
    }

    public List<DataAsset?> DataAssets
    {
        get => _dataAssets;
        set => _dataAssets = value;
    }

    public List<CameraRacingSettings?> RacingCameraSettings
    {
        get => _racingCameraSettings;
        set => _racingCameraSettings = value;
    }

    public bool IsDatabaseLoaded => !_isDatabaseLoading && _database.AreAllCatalogsLoaded();

    /// <summary>Whether the database file that ships with the game is unusable. Only a new installation can fix this.</summary>
    public bool IsDatabaseCorrupt => _isDatabaseCorrupt;

    /// <summary>Whether loading is logged in detail. Always true while log files are written.</summary>
    public bool DebugMode
    {
        get => _debugMode || (GameLoop.IsRunning && Logger.EnableFileLog);
        set => _debugMode = value;
    }

    public FlagDatabase? FlagDatabase
    {
        get
        {
            if (_flagDatabase == null)
                _flagDatabase = GetDataAsset<FlagDatabase>();
            return _flagDatabase;
        }
    }

    public ChampionshipDiapoNames? ChampionshipDiapoNames => GetDataAsset<ChampionshipDiapoNames>();

    /// <summary>Returns the first catalog of this class or a derived one.</summary>
    public T? GetCatalog<T>()
        where T : class, IBaseCatalog
    {
        return _database.GetCatalog<T>();
    }

    /// <summary>Returns the first asset of exactly this class.</summary>
    public T? GetDataAsset<T>()
        where T : DataAsset
    {
        foreach (DataAsset? asset in _dataAssets)
            if (asset != null && asset.GetType() == typeof(T))
                return (T)asset;
        return null;
    }

    public bool HasCameraRacingSettings(int uniqueID) => FindCameraRacingSettings(uniqueID) != null;

    /// <summary>Returns the camera settings with this id, or the default settings if the id is unknown.</summary>
    public CameraRacingSettings GetCameraRacingSettingsById(int uniqueID)
    {
        CameraRacingSettings? settings = FindCameraRacingSettings(uniqueID);
        if (settings != null)
            return settings;
        Logger.LogError(
            nameof(DatabaseManager),
            $"CameraRacingSettings with that Unique ID ({uniqueID}) was not found in the database ! Default settings will be returned."
        );
        return CameraRacingSettings.Default;
    }

    /// <summary>Logs a message, but only in debug mode.</summary>
    internal static void LogDebug(string tag, string message)
    {
        if (TryGetInstance is { DebugMode: true })
            Logger.Log(tag, message);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    private CameraRacingSettings? FindCameraRacingSettings(int uniqueID)
    {
        foreach (CameraRacingSettings? settings in _racingCameraSettings)
            if (settings != null && settings.UniqueID == uniqueID)
                return settings;
        return null;
    }
}
