using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>Finished single races that wait on this device until the services have counted them: the game may end just at the finish.</summary>
public static class UnconfirmedRaces
{
    private const string StoredName = "UnconfirmedRaces";

    /// <param name="callback">Hears of the one end.</param>
    public static void Add(Action<bool>? callback)
    {
        string race = Guid.NewGuid().ToString("N");
        if (KivoPlayerProfile.Current is { ServerUID.Length: > 0 } player)
        {
            JSONClass waiting = Read();
            waiting[race] = player.ServerUID;
            Store(waiting);
        }
        Send(race, callback);
    }

    /// <summary>Sends after a sign-in what earlier connections have left.</summary>
    public static void SendAll(IPlayerProfile player)
    {
        if (!player.IsSigned()) return;
        foreach ((string race, JSONNode? driver) in Read().ToArray())
            if (driver.AsText == player.ServerUID) Send(race, null);
    }

    /// <summary>Sends a race. Each has a number of its own, so that it counts once.</summary>
    private static void Send(string race, Action<bool>? callback) => GSManager.TryGetInstance?.AddRequest(new GSSingleRaceEndedRequest(success =>
    {
        if (success) Remove(race);
        callback.Alive?.Invoke(success);
    }, race));

    private static void Remove(string race)
    {
        JSONClass waiting = Read();
        if (waiting.Remove(race)) Store(waiting);
    }

    /// <summary>The players' ids by race.</summary>
    private static JSONClass Read() => StoredPrefsHelper.TryGetString(StoredName, out string stored) && JSONNode.Parse(stored) is JSONClass waiting ? waiting : [];

    private static void Store(JSONClass waiting)
    {
        if (waiting.Count == 0) StoredPrefsHelper.EmptyString(StoredName);
        else StoredPrefsHelper.SetString(StoredName, waiting.ToString());
        StoredPrefsHelper.Save();
    }
}
