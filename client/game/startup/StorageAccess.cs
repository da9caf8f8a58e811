using System.Security.Cryptography;

namespace Zorvik.GameManagement;

/// <summary>Checks whether the game can read and write the player's data on this machine.</summary>
public static class StorageAccess
{
    private const int ProbeSize = 1024 * 1024;

    /// <summary>The system's error code for a read-only disk.</summary>
    private const int ReadOnlyDisk = 30;

    /// <summary>Whether the last check failed because the game may not access its data folder, or because the disk is read-only.</summary>
    public static bool IsForbidden { get; private set; }

    /// <summary>
    /// Tests whether the game can write files and read the stored settings and keys. A game that can't read the player's login would create a new
    /// player.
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
