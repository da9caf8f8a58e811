/*
 * Maps each filename to a path under the persistent folder, then reads, writes or deletes the file
 * there. Text and binary data have separate methods, and the noExt argument of FormatPath is what
 * separates their paths. Loading a missing file gives NoFile instead of an exception, while Write
 * returns Success unless the call beneath it throws.
 */
using System.Text;

namespace Zorvik.Savegame.Default;

/// <summary>Stores saved files in the game's own folder. Each write replaces the whole file atomically.</summary>
public sealed class SavegameWriter_default : ISavegameWriter
{
    private const string TextEnding = ".json";

    private static string ROOT_FOLDER => Device.PersistentFolder + "/";

    public bool HasSave(string filename) => File.Exists(FormatPath(filename, noExt: false));

    public bool HasBytes(string filename) => File.Exists(FormatPath(filename, noExt: true));

    public SaveResult Save(string data, string filename) => Write(FormatPath(filename, noExt: false), Encoding.UTF8.GetBytes(data));

    public SaveResult Save(byte[] data, string filename) => Write(FormatPath(filename, noExt: true), data);

    public LoadResult Load(out string data, string filename)
    {
        string path = FormatPath(filename, noExt: false);
        bool isThere = File.Exists(path);
        data = isThere ? File.ReadAllText(path) : "";
        return isThere ? LoadResult.Success : LoadResult.NoFile;
    }

    public LoadResult Load(out byte[]? data, string filename) =>
        FileUtils.TryReadBytesFromDisk(FormatPath(filename, noExt: true), out data) ? LoadResult.Success : LoadResult.NoFile;

    /// <summary>
    /// File.Delete ignores a missing file, so callers needn't check HasSave first.
    /// </summary>
    public void Delete(string filename) => File.Delete(FormatPath(filename, noExt: false));

    public void DeleteBytes(string filename) => File.Delete(FormatPath(filename, noExt: true));

    public void SetAside(string filename, string reason)
    {
        // The values are passed as noExt, so the text path is tried first. Only the first file
        // found is set aside: if both "a.json" and "a" exist, "a" stays.
        ReadOnlySpan<bool> textThenBytes = [false, true];
        foreach (bool isBytes in textThenBytes)
        {
            string path = FormatPath(filename, isBytes);
            if (!File.Exists(path))
                continue;
            SafeFile.SetAside(path, reason);
            return;
        }
    }

    /// <summary>Deletes incomplete files, which remain if the game was killed while saving.</summary>
    public bool Mount()
    {
        SafeFile.ClearLeftovers(ROOT_FOLDER);
        return true;
    }

    public void Unmount() { }

    public bool GetAuthorizeSave() => true;

    public void SetAuthorizeSave(bool value) { }

    /// <summary>Returns the path of a saved file. Text files without an extension get one; binary files keep their names.</summary>
    private static string FormatPath(string filepath, bool noExt)
    {
        // As text, "profile" becomes "profile.json" and "profile.txt" stays as it is; as bytes,
        // "profile" stays "profile". A name that already has an extension therefore leads to the
        // same path for both kinds.
        string name = noExt || Path.HasExtension(filepath) ? filepath : filepath + TextEnding;
        // A null path means the name leads out of the root folder. The exception reaches callers
        // of the existence checks too.
        return ContentFolder.GetPathWithin(ROOT_FOLDER, name)
            ?? throw new ArgumentException($"\"{filepath}\" lies outside the saved files");
    }

    private static SaveResult Write(string path, byte[] data)
    {
        FileUtils.SaveBytesToDisk(path, data);
        return SaveResult.Success;
    }
}
