/// <summary>Lists the levels that have their own content bundle.</summary>
public sealed class LevelList : DataAsset
{
    public static readonly string LevelListFileName = "LevelList";

    private static LevelList? _instance;

    [Authored]
    internal List<Level> _levelsTaggedAssetBundle = [];

    [Storable]
    public sealed class Level
    {
        /// <summary>The level's name. Must be in lower case, otherwise the level isn't found.</summary>
        [Authored]
        internal string _name = "";

        [Authored]
        internal string _path = "";

        [Authored]
        internal string _guid = "";

        [Authored]
        internal bool _enabled;

        public string Name
        {
            get => _name;
            set => _name = value;
        }

        public string Path
        {
            get => _path;
            set => _path = value;
        }

        public string Guid
        {
            get => _guid;
            set => _guid = value;
        }

        public bool Enabled
        {
            get => _enabled;
            set => _enabled = value;
        }
    }

    static LevelList() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>The list that ships with the game; empty if there is none.</summary>
    public static LevelList Instance
    {
        get
        {
            if (_instance == null)
                _instance = Resources.Load<LevelList>(LevelListFileName);
            if (_instance == null)
                _instance = Create<LevelList>();
            return _instance;
        }
    }

    public List<Level> LevelsTaggedAssetBundle => _levelsTaggedAssetBundle;

    public bool IsLevel(string path) =>
        _levelsTaggedAssetBundle.Exists(level => level.Path.Equals(path, StringComparison.OrdinalIgnoreCase));

    public bool IsEnabled(string levelName) => Find(levelName.ToLowerInvariant())?.Enabled ?? false;

    /// <summary>
    /// Returns whether a level is listed and enabled. Also gets the path of the level's bundle, or the level's name if it isn't listed.
    /// </summary>
    public bool GetLevelPath(string levelName, out string levelPath)
    {
        string name = levelName.ToLowerInvariant();
        Level? level = Find(name);
        levelPath = level?.Path ?? name;
        return level?.Enabled ?? false;
    }

    private Level? Find(string name) => _levelsTaggedAssetBundle.Find(level => level.Name == name);
}
