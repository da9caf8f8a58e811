namespace Zorvik.Savegame;

/// <summary>
/// Stores the player's data in files on this device. Runs on the main thread. Unreadable files are renamed, so that they are never overwritten.
/// </summary>
public static partial class Savegame
{
    private const string PlayerProfileFile = "savegame";
    private const string StoredPrefsFile = "storedprefs";
    private const string MissionsFile = "missions";
    private const string ClaimedDlcsFile = "dlcs";
    private const string OdrProgressionFile = "odrsdownloadprogression";

    // Existing files that couldn't be read.
    private static readonly HashSet<string> _unreadableFiles = [];

    private static Listeners<Action> _onSaveBegin;
    private static Listeners<Action> _onSaveEnd;

    static Savegame() =>
        GameLoop.Ended += static () =>
        {
            Unmount();
            _unreadableFiles.Clear();
            _onSaveBegin = default;
            _onSaveEnd = default;
            CreatePostponers();
        };

    /// <summary>
    /// Raised when a save begins, to show that the game is saving. Some saves don't raise it, such as immediate saves of the profile.
    /// </summary>
    public static event Action OnSaveBegin
    {
        add => _onSaveBegin.Add(value);
        remove => _onSaveBegin.Remove(value);
    }

    public static event Action OnSaveEnd
    {
        add => _onSaveEnd.Add(value);
        remove => _onSaveEnd.Remove(value);
    }

    private static SavegameWriter Writer => SavegameWriter.Instance;

    /// <summary>Enables saving and loading. Saves what was postponed until now.</summary>
    public static bool Mount()
    {
        if (!Writer.Mount())
            return false;
        SavePostponed();
        return true;
    }

    /// <summary>Saves everything that is pending, and disables saving and loading.</summary>
    public static void Unmount()
    {
        SavePostponed();
        while (_pendingGhosts.Count > 0)
            _pendingGhosts[0].Save();
        if (SavegameWriter.HasInstance)
            Writer.Unmount();
    }

    public static bool GetAuthorizeSave() => Writer.GetAuthorizeSave();

    public static void SetAuthorizeSave(bool value) => Writer.SetAuthorizeSave(value);

    public static SaveResult Save<T>(T root)
        where T : ISavableRoot
    {
        return GetAuthorizeSave()
            ? WithSaveEvents(() => SaveJSON((JSONClass)root.SaveToJSON(null), GetFilename(root.SaveType)))
            : SaveResult.SaveNotAuthorized;
    }

    /// <summary>Loads an object. If it has no file, an empty one is created.</summary>
    public static LoadResult Load<T>(T root)
        where T : ISavableRoot
    {
        LoadResult result = LoadOrCreate(out JSONClass? json, GetFilename(root.SaveType));
        root.LoadFromJSON(json, null);
        return result;
    }

    public static void ClearSave(SaveType type) => Writer.Delete(GetFilename(type));

    public static bool HasSaveFile(SaveType type) => Writer.HasSave(GetFilename(type));

    internal static string GetFilename(SaveType type)
    {
        string name = type.ToString();
        return char.ToLowerInvariant(name[0]) + name[1..];
    }

    internal static SaveResult SaveJSON(JSONClass json, string filename) => Write(filename, () => Writer.Save(json.ToString(), filename));

    /// <summary>Loads a JSON object. A text that isn't a JSON object counts as damaged.</summary>
    internal static LoadResult LoadJSON(out JSONClass? json, string filename)
    {
        string text = "";
        LoadResult result = Read(filename, () => Writer.Load(out text, filename));
        json = result == LoadResult.Success ? JSONNode.Parse(text) as JSONClass : null;
        if (result != LoadResult.Success || json is not null)
            return result;
        SetAside(filename, "no JSON object");
        return LoadResult.Error;
    }

    private static LoadResult LoadOrCreate(out JSONClass? json, string filename)
    {
        LoadResult result = LoadJSON(out json, filename);
        if (result == LoadResult.NoFile)
        {
            json = [];
            SaveJSON(json, filename);
        }
        return result;
    }

    private static SaveResult SaveBytes(byte[] data, string filename) => Write(filename, () => Writer.Save(data, filename));

    private static LoadResult LoadBytes(out byte[]? data, string filename)
    {
        byte[]? read = null;
        LoadResult result = Read(filename, () => Writer.Load(out read, filename));
        data = read;
        return result;
    }

    private static SaveResult Write(string filename, Func<SaveResult> write)
    {
        try
        {
            if (_unreadableFiles.Contains(filename))
                Writer.SetAside(filename, "it could not be read before");
            _unreadableFiles.Remove(filename);
            return write();
        }
        catch (Exception error) when (IsFileError(error))
        {
            Logger.LogError(nameof(Savegame), $"\"{filename}\" can't be saved : {error.Message}", error);
            return SaveResult.Error;
        }
    }

    private static LoadResult Read(string filename, Func<LoadResult> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (IsFileError(error))
        {
            _unreadableFiles.Add(filename);
            Logger.LogError(nameof(Savegame), $"\"{filename}\" can't be loaded : {error.Message}", error);
            return LoadResult.Error;
        }
    }

    /// <summary>Renames a file so that it isn't overwritten. If this fails, the next save tries to rename the file again.</summary>
    private static void SetAside(string filename, string reason)
    {
        try
        {
            Writer.SetAside(filename, reason);
        }
        catch (Exception error) when (IsFileError(error))
        {
            _unreadableFiles.Add(filename);
            Logger.LogWarning(nameof(Savegame), $"\"{filename}\" can't be put aside : {error.Message}", error);
        }
    }

    /// <summary>Returns whether the error has an external cause, such as a full disk, missing permission or an invalid path.</summary>
    private static bool IsFileError(Exception error) => error is IOException or UnauthorizedAccessException or ArgumentException;

    private static SaveResult WithSaveEvents(Func<SaveResult> save)
    {
        Utils.InvokeEach(_onSaveBegin.Alive, static handler => handler());
        try
        {
            return save();
        }
        finally
        {
            Utils.InvokeEach(_onSaveEnd.Alive, static handler => handler());
        }
    }
}
