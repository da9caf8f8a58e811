/*
 * Passes requests for saved files on to the one ISavegameWriter that OnEnable creates. Saves and
 * loads work only between a successful Mount and the next Unmount, and otherwise return
 * NotMounted; deletions skip that check. All three go through RunIfFree, which turns away a
 * request for a filename that another one is still using. The remaining calls reach the inner
 * writer directly, without either check.
 */
using Zorvik.Savegame.Default;

namespace Zorvik.Savegame;

/// <summary>The only access to the saved files. Refuses a file that is being read or written.</summary>
public sealed class SavegameWriter : TrueSingleton<SavegameWriter>
{
    private const string Tag = "Savegame";

    private static volatile bool _isMounted;

    /// <summary>
    /// Names with a save, load or deletion under way. The set also serves as its own lock. Text and
    /// bytes under the same name share one entry, so they exclude each other.
    /// </summary>
    private readonly HashSet<string> _filesInWriting = [];
    private ISavegameWriter _internal = null!;

    public bool Mount()
    {
        bool isMounted = _internal.Mount();
        // With |=, a failed repeat of Mount leaves an earlier successful one in force.
        _isMounted |= isMounted;
        return isMounted;
    }

    public void Unmount()
    {
        if (!_isMounted)
            return;
        // Cleared before the inner unmount, so a save or load that starts meanwhile is refused.
        _isMounted = false;
        _internal.Unmount();
    }

    public SaveResult Save(string data, string filename) => Save(filename, () => _internal.Save(data, filename));

    public SaveResult Save(byte[] data, string filename) => Save(filename, () => _internal.Save(data, filename));

    public LoadResult Load(out string data, string filename)
    {
        // A lambda can't capture an out parameter, so a local receives the text and keeps its
        // initial value if the load is refused.
        string read = "";
        LoadResult result = Load(filename, () => _internal.Load(out read, filename));
        data = read;
        return result;
    }

    public LoadResult Load(out byte[]? data, string filename)
    {
        byte[]? read = null;
        LoadResult result = Load(filename, () => _internal.Load(out read, filename));
        data = read;
        return result;
    }

    public void Delete(string filename) => Delete(filename, _internal.Delete);

    public void DeleteBytes(string filename) => Delete(filename, _internal.DeleteBytes);

    public void SetAside(string filename, string reason) => _internal.SetAside(filename, reason);

    public bool HasSave(string filename) => _internal.HasSave(filename);

    public bool HasBytes(string filename) => _internal.HasBytes(filename);

    public bool GetAuthorizeSave() => _internal.GetAuthorizeSave();

    public void SetAuthorizeSave(bool value) => _internal.SetAuthorizeSave(value);

    protected override void OnEnable() => _internal = new SavegameWriter_default();

    protected override void OnNullify()
    {
        Unmount();
        base.OnNullify();
    }

    private SaveResult Save(string filename, Func<SaveResult> write) =>
        IsMounted() ? RunIfFree(filename, write, SaveResult.NotAvailable) : SaveResult.NotMounted;

    private LoadResult Load(string filename, Func<LoadResult> read) =>
        IsMounted() ? RunIfFree(filename, read, LoadResult.NotAvailable) : LoadResult.NotMounted;

    private void Delete(string filename, Action<string> delete) =>
        RunIfFree(
            filename,
            () =>
            {
                delete(filename);
                return true;
            },
            refusal: false
        );

    private static bool IsMounted()
    {
        if (!_isMounted)
            Logger.LogError(Tag, "Savegame target has not been mounted.");
        return _isMounted;
    }

    private T RunIfFree<T>(string filename, Func<T> work, T refusal)
    {
        // The lock covers only the set, not the work, so different files can be handled at the
        // same time.
        lock (_filesInWriting)
        {
            if (!_filesInWriting.Add(filename))
                return refusal;
        }
        try
        {
            return work();
        }
        finally
        {
            // Frees the name even if the work throws. A refused call has returned before the try
            // block, so it can't remove the entry of the running one.
            lock (_filesInWriting)
                _filesInWriting.Remove(filename);
        }
    }
}
