using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Missions;

/// <summary>Stores which mission the player is paying to skip, in case the game ends before the backend has responded.</summary>
public static class PendingSkip
{
    private const string StoredName = "UnheardSkip";

    public static void Store(IMission mission, KivoPlayerProfile player) =>
        StoredPrefsHelper.SetString(
            StoredName,
            new JSONClass
            {
                [Keys.UID.Value] = player.ServerUID,
                [Keys.Missions.CollectedMissionId.Value] = mission.UniqueID,
                [Keys.Wallet.KivoTickets.Value] = player.WalletProfile.KivoTickets,
            }.ToString()
        );

    /// <summary>Returns whether the player is paying to skip this mission.</summary>
    public static bool Contains(IMission mission) =>
        StoredPrefsHelper.TryGetString(StoredName, out string stored)
        && JSONNode.Parse(stored)?[Keys.Missions.CollectedMissionId.Value].AsInt == mission.UniqueID;

    /// <summary>Clears the stored mission after the response.</summary>
    public static void Clear()
    {
        StoredPrefsHelper.EmptyString(StoredName);
        StoredPrefsHelper.Save();
    }

    /// <summary>
    /// Returns the id of the mission that the player paid to skip in the last session, or null. The skip was paid if the player now has fewer
    /// tickets.
    /// </summary>
    public static int? TakePendingMission(KivoPlayerProfile player)
    {
        if (!StoredPrefsHelper.TryGetString(StoredName, out string stored))
            return null;
        Clear();
        if (JSONNode.Parse(stored) is not { } skip || skip[Keys.UID.Value].AsText != player.ServerUID)
            return null;
        bool hasPaid = player.WalletProfile.KivoTickets < skip[Keys.Wallet.KivoTickets.Value].AsFloat;
        return hasPaid ? skip[Keys.Missions.CollectedMissionId.Value].AsInt : null;
    }
}
