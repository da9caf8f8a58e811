using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Moves of parts that wait on this device until the services know them: the game may be closed among them.</summary>
public static class UnsentDecks
{
    private const string StoredName = "UnsentDecks";

    public static void Store(KivoPlayerProfile player) => StoredPrefsHelper.SetString(StoredName, new JSONClass
    {
        [Keys.UID.Value] = player.ServerUID, [Keys.RnD.Decks.Value] = GSUpdateDecksRequest.WriteDecks(player.RndProfile),
    }.ToString());

    /// <summary>The services know later ones.</summary>
    public static void Clear() => StoredPrefsHelper.EmptyString(StoredName);

    /// <summary>After a sign-in: what the last launch has left.</summary>
    public static void Send(IPlayerProfile player)
    {
        if (player is not KivoPlayerProfile driver || !driver.IsSigned() || !StoredPrefsHelper.TryGetString(StoredName, out string stored)) return;
        if (JSONNode.Parse(stored) is { } kept && kept[Keys.UID.Value].AsText == driver.ServerUID && kept[Keys.RnD.Decks.Value] is JSONClass decks)
            GSManager.TryGetInstance?.AddRequest(new GSUpdateDecksRequest(driver, callback: null, decks));
    }
}
