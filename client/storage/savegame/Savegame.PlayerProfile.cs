using System.Text;
using Zorvik.Common.Player;

namespace Zorvik.Savegame;

// The framework's earlier player profile lives on this device; the series' own lives with the backend.
public static partial class Savegame
{
    private static string PlayerProfilePath => Path.Combine(Device.PersistentFolder, "savegame.json");

    /// <summary>Writes a profile that has changed. One that can't be written stays marked as changed.</summary>
    public static void SavePlayerProfile(QuorPlayerProfile profile, bool createPlayerProfile, bool ignoreDirty, bool ignoreAccessLapse)
    {
        if (!ignoreDirty && !profile.IsProfileDirty()) return;
        var save = new JSONClass { [nameof(IPlayerProfile)] = profile.SaveToJSON(null) };
        try
        {
            FileUtils.SaveBytesToDisk(PlayerProfilePath, Encoding.UTF8.GetBytes(save.ToString()));
            profile._ResetDirtyFlags();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(Savegame), $"The player's profile can't be saved: {error.Message}");
        }
    }
}
