using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Stores moves of parts on this device until the backend has received them, in case the game is closed first.</summary>
public static class UnsentDecks
{
    private const string StoredName = "UnsentDecks";

    public static void Store(KivoPlayerProfile player) => StoredPrefsHelper.SetString(StoredName, new JSONClass
    {
        [Keys.UID.Value] = player.ServerUID, [Keys.RnD.Decks.Value] = GSUpdateDecksRequest.WriteDecks(player.RndProfile),
    }.ToString());

    /// <summary>Deletes the stored moves. Called when the backend has accepted or refused them.</summary>
    public static void Clear() => StoredPrefsHelper.EmptyString(StoredName);

    /// <summary>Sends moves that the last session left behind. Called after sign-in.</summary>
    public static void Send(IPlayerProfile player)
    {
        if (player is not KivoPlayerProfile driver || !driver.IsSigned() || !StoredPrefsHelper.TryGetString(StoredName, out string stored)) return;
        if (JSONNode.Parse(stored) is { } kept && kept[Keys.UID.Value].AsText == driver.ServerUID && kept[Keys.RnD.Decks.Value] is JSONClass decks)
            GSManager.TryGetInstance?.AddRequest(new GSUpdateDecksRequest(driver, callback: null, decks));
    }
}
