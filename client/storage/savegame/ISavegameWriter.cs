namespace Zorvik.Savegame;

public enum SaveResult
{
    Success = 0,
    NotMounted = 1,
    Error = 2,

    /// <summary>The file is in use; try again.</summary>
    NotAvailable = 3,
    UnsupportedType = 4,
    GhostTooBig = 5,
    SaveNotAuthorized = 6,
}

public enum LoadResult
{
    Success = 0,
    NoFile = 1,
    NotMounted = 2,
    Error = 3,

    /// <summary>The file is in use; try again.</summary>
    NotAvailable = 4,
    UnsupportedType = 5,
}

/// <summary>
/// Reads and writes saved files. Their names are relative, with "/" between folders. File errors cause exceptions, not the result `Error`.
/// </summary>
public interface ISavegameWriter
{
    bool HasSave(string filename);
    SaveResult Save(string data, string filename);
    SaveResult Save(byte[] data, string filename);
    LoadResult Load(out string data, string filename);
    LoadResult Load(out byte[]? data, string filename);
    void Delete(string filename);
    bool Mount();
    void Unmount();
    bool GetAuthorizeSave();
    void SetAuthorizeSave(bool value);

    // HasSave and Delete for binary files.

    bool HasBytes(string filename);
    void DeleteBytes(string filename);

    /// <summary>Renames a text or binary file, so that it isn't overwritten.</summary>
    void SetAside(string filename, string reason);
}
