using System.Security.Cryptography;

namespace Zorvik.GameManagement;

/// <summary>Whether the game can keep the player's things on this machine and read those of before, and if not, why.</summary>
public static class StorageAccess
{
    private const int ProbeSize = 1024 * 1024;

    /// <summary>The system's error code for a disk on which nothing at all may be written.</summary>
    private const int ReadOnlyDisk = 30;

    /// <summary>The folder is closed to this user: trying again alone won't help.</summary>
    public static bool IsForbidden { get; private set; }

    /// <summary>Finds out by writing a little. Whoever began anew without his login would seem to have lost everything.</summary>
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
            // It was never written, then.
        }
    }
}
