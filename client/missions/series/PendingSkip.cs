using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Missions;

/// <summary>Stores which mission the player is paying to skip, in case the game ends before the backend has responded.</summary>
public static class PendingSkip
{
    private const string StoredName = "UnheardSkip";

    public static void Store(IMission mission, KivoPlayerProfile player) => StoredPrefsHelper.SetString(StoredName, new JSONClass
    {
        [Keys.UID.Value] = player.ServerUID, [Keys.Missions.CollectedMissionId.Value] = mission.UniqueID, [Keys.Wallet.KivoTickets.Value] = player.WalletProfile.KivoTickets,
    }.ToString());

    /// <summary>Clears the stored mission after the response.</summary>
    public static void Clear()
    {
        StoredPrefsHelper.EmptyString(StoredName);
        StoredPrefsHelper.Save();
    }

    /// <summary>
    /// Returns the id of the mission whose skip was paid in the last session, or null if there is none. Clears the stored mission. The skip counts as
    /// paid if the player has fewer tickets than before. Called after signing in.
    /// </summary>
    public static int? TakePendingMission(KivoPlayerProfile player)
    {
        if (!StoredPrefsHelper.TryGetString(StoredName, out string stored)) return null;
        Clear();
        return JSONNode.Parse(stored) is { } kept && kept[Keys.UID.Value].AsText == player.ServerUID
            && player.WalletProfile.KivoTickets < kept[Keys.Wallet.KivoTickets.Value].AsFloat ? kept[Keys.Missions.CollectedMissionId.Value].AsInt : null;
    }
}
