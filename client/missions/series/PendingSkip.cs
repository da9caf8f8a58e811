using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Missions;

/// <summary>The mission that the player pays to be rid of. It waits on this device for the services' answer: the game may end before that.</summary>
public static class PendingSkip
{
    private const string StoredName = "UnheardSkip";

    public static void Store(IMission mission, KivoPlayerProfile player) => StoredPrefsHelper.SetString(StoredName, new JSONClass
    {
        [Keys.UID.Value] = player.ServerUID, [Keys.Missions.CollectedMissionId.Value] = mission.UniqueID, [Keys.Wallet.KivoTickets.Value] = player.WalletProfile.KivoTickets,
    }.ToString());

    /// <summary>The answer has come.</summary>
    public static void Clear()
    {
        StoredPrefsHelper.EmptyString(StoredName);
        StoredPrefsHelper.Save();
    }

    /// <summary>After a sign-in: the number of the mission that the last launch has paid for. The tickets tell whether it has.</summary>
    public static int? TakePendingMission(KivoPlayerProfile player)
    {
        if (!StoredPrefsHelper.TryGetString(StoredName, out string stored)) return null;
        Clear();
        return JSONNode.Parse(stored) is { } kept && kept[Keys.UID.Value].AsText == player.ServerUID
            && player.WalletProfile.KivoTickets < kept[Keys.Wallet.KivoTickets.Value].AsFloat ? kept[Keys.Missions.CollectedMissionId.Value].AsInt : null;
    }
}
