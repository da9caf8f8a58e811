using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Stores the player's decks on this device if the game is closed before they are uploaded. Sends them after the next sign-in.</summary>
public static class UnsentDecks
{
    private const string StoredName = "UnsentDecks";

    public static void Store(KivoPlayerProfile player) =>
        StoredPrefsHelper.SetString(
            StoredName,
            new JSONClass
            {
                [Keys.UID.Value] = player.ServerUID,
                [Keys.RnD.Decks.Value] = GSUpdateDecksRequest.WriteDecks(player.RndProfile),
            }.ToString()
        );

    /// <summary>Deletes the stored decks. Called when the backend has accepted or refused the player's decks.</summary>
    public static void Clear() => StoredPrefsHelper.EmptyString(StoredName);

    /// <summary>Sends the decks that are stored for this player, if there are any. Called after sign-in.</summary>
    public static void Send(IPlayerProfile player)
    {
        if (player is not KivoPlayerProfile driver || !driver.IsSigned() || !StoredPrefsHelper.TryGetString(StoredName, out string stored))
            return;
        if (
            JSONNode.Parse(stored) is { } unsent
            && unsent[Keys.UID.Value].AsText == driver.ServerUID
            && unsent[Keys.RnD.Decks.Value] is JSONClass decks
        )
            GSManager.TryGetInstance?.AddRequest(new GSUpdateDecksRequest(driver, callback: null, decks));
    }
}
