using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>Stores finished single races on the device until the backend has counted them.</summary>
public static class UnconfirmedRaces
{
    private const string StoredName = "UnconfirmedRaces";

    /// <param name="callback">Called with the result of sending this race.</param>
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

    /// <summary>Sends the races left over from earlier connections. Called after a sign-in.</summary>
    public static void SendAll(IPlayerProfile player)
    {
        if (!player.IsSigned())
            return;
        foreach ((string race, JSONNode? driver) in Read().ToArray())
            if (driver.AsText == player.ServerUID)
                Send(race, null);
    }

    /// <summary>Sends a race. Its unique id ensures that it is only counted once.</summary>
    private static void Send(string race, Action<bool>? callback)
    {
        GSManager.TryGetInstance?.AddRequest(new GSSingleRaceEndedRequest(OnAnswer, race));

        void OnAnswer(bool success)
        {
            if (success)
                Remove(race);
            callback.Alive?.Invoke(success);
        }
    }

    private static void Remove(string race)
    {
        JSONClass waiting = Read();
        if (waiting.Remove(race))
            Store(waiting);
    }

    /// <summary>Returns the stored races. The keys are race IDs, the values are player IDs.</summary>
    private static JSONClass Read() =>
        StoredPrefsHelper.TryGetString(StoredName, out string stored) && JSONNode.Parse(stored) is JSONClass waiting ? waiting : [];

    private static void Store(JSONClass waiting)
    {
        if (waiting.Count == 0)
            StoredPrefsHelper.EmptyString(StoredName);
        else
            StoredPrefsHelper.SetString(StoredName, waiting.ToString());
        StoredPrefsHelper.Save();
    }
}
