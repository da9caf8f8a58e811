using System.Runtime.InteropServices;
using System.Text.Json;

namespace Zorvik.Assets;

/// <summary>
/// Shares built pieces between all content folders of this machine, so that each piece is only built once. Pieces that haven't been used for some
/// days are deleted.
/// </summary>
internal sealed class ContentStore(string folder)
{
    private const string StateFile = "piece.json";
    private const int MaxAgeInDays = 4;

    public static ContentStore Shared { get; } = new(Path.Combine(GetCacheFolder(), "kivo", "content"));

    /// <summary>
    /// Returns the stored builds of a piece that were made by the code with this fingerprint. Their input files may differ from the current ones.
    /// </summary>
    public IEnumerable<(PieceState State, string Place)> Find(string piece, string fingerprint)
    {
        string places = GetFolder(piece, fingerprint);
        if (!Directory.Exists(places))
            yield break;
        foreach (string place in Directory.GetDirectories(places))
            if (Read(place) is { } state)
                yield return (state, place);
    }

    /// <summary>Links the files of a stored build into a content folder. Returns false if files are missing or damaged.</summary>
    public static bool TryRestore(PieceState state, string place, string contentFolder)
    {
        try
        {
            if (state.Outputs.Any(output => ContentHash.Of(File.ReadAllBytes(Path.Combine(place, output.Key))).ToString() != output.Value))
            {
                Directory.Delete(place, recursive: true);
                return false;
            }
            // Required because Windows can't replace open files.
            Resources.Close();
            foreach (string file in state.Outputs.Keys)
                Link(Path.Combine(place, file), Path.Combine(contentFolder, file));
            Directory.SetLastWriteTimeUtc(place, DateTime.UtcNow);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Adds a built piece to the store. Errors are ignored, because the store only saves time.</summary>
    public void Store(string piece, PieceState state, string contentFolder)
    {
        string places = GetFolder(piece, state.Fingerprint);
        string place = Path.Combine(places, state.OutputHash);
        string beside = $"{place}.{Guid.NewGuid():N}";
        if (Directory.Exists(place))
            return;
        try
        {
            foreach (string file in state.Outputs.Keys)
                Link(Path.Combine(contentFolder, file), Path.Combine(beside, file));
            File.WriteAllBytes(
                Path.Combine(beside, StateFile),
                JsonSerializer.SerializeToUtf8Bytes(state, BuildStateJson.Default.PieceState)
            );
            Directory.Move(beside, place);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TryDelete(beside);
        }
    }

    /// <summary>Returns an unused path for a temporary folder. A later clean-up deletes content that remains there.</summary>
    public string NewWorkFolder() => Path.Combine(folder, $"work.{Guid.NewGuid():N}");

    public void CleanUp()
    {
        if (!Directory.Exists(folder))
            return;
        DateTime oldest = DateTime.UtcNow.AddDays(-MaxAgeInDays);
        try
        {
            foreach (string places in Directory.GetDirectories(folder))
            {
                foreach (string place in Directory.GetDirectories(places))
                    if (Directory.GetLastWriteTimeUtc(place) < oldest)
                        Directory.Delete(place, recursive: true);
                if (!Directory.EnumerateFileSystemEntries(places).Any())
                    Directory.Delete(places);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Another process is cleaning up.
        }
    }

    /// <summary>Tries to delete a folder. A folder that is in use is deleted by a later clean-up.</summary>
    public static void TryDelete(string place)
    {
        try
        {
            if (Directory.Exists(place))
                Directory.Delete(place, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A remaining folder only takes up space.
        }
    }

    private static string GetCacheFolder()
    {
        if (Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } caches)
            return caches;
        return Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache");
    }

    private static PieceState? Read(string place)
    {
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllBytes(Path.Combine(place, StateFile)), BuildStateJson.Default.PieceState);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// Links a file, or copies it where links aren't supported. Links are safe because content files are replaced but never modified.
    /// </summary>
    private static void Link(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        // Replace the file in one step, because another game may be reading it.
        string beside = $"{to}.{Guid.NewGuid():N}";
        if (!OperatingSystem.IsLinux() || MakeLink(from, beside) != 0)
            File.Copy(from, beside);
        SafeFile.Replace(beside, to);
        // If both paths already link to the same file, moving does nothing and the new link remains.
        SafeFile.Delete(beside);
    }

    [DllImport("libc", EntryPoint = "link")]
    private static extern int MakeLink([MarshalAs(UnmanagedType.LPUTF8Str)] string from, [MarshalAs(UnmanagedType.LPUTF8Str)] string to);

    private string GetFolder(string piece, string fingerprint) => Path.Combine(folder, $"{piece}-{fingerprint}");
}
