using System.Security.Cryptography;

namespace Zorvik.GameManagement;

/// <summary>Checks whether the game can write the player's data on this machine and read the existing data, and if not, why.</summary>
public static class StorageAccess
{
    private const int ProbeSize = 1024 * 1024;

    /// <summary>The system's error code for a read-only disk.</summary>
    private const int ReadOnlyDisk = 30;

    /// <summary>Whether the last check failed because the user has no access to the folder, which only the user can change.</summary>
    public static bool IsForbidden { get; private set; }

    /// <summary>
    /// Tests whether a file can be written, and whether the stored settings and keys can be read. One of the keys is the player's login: without it,
    /// the game would create a new player, and the old one would seem lost.
    /// </summary>
    public static bool Check()
    {
        string probe = Path.Combine(Device.PersistentFolder, "probe.tmp");
        IsForbidden = false;
        try
        {
            Directory.CreateDirectory(Device.PersistentFolder);
            File.WriteAllBytes(probe, RandomNumberGenerator.GetBytes(ProbeSize));
            SafeFile.Delete(probe);
            KeyStore.ThrowIfUnreadable();
            Preferences.ThrowIfUnreadable();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            IsForbidden = error is UnauthorizedAccessException or { HResult: ReadOnlyDisk };
            Logger.LogWarning(nameof(StorageAccess), $"The game can't read or write: {error.Message}", error);
            TryDelete(probe);
            return false;
        }
    }

    private static void TryDelete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Most likely, the file was never written.
        }
    }
}
