using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.VIP;

/// <summary>Checks the temporary VIP status of the player, and requests the parts that VIPs receive.</summary>
public static class VIPHelper
{
    /// <summary>Returns whether the game supports the VIP status.</summary>
    public static bool IsVIPEnabled()
    {
        if (DatabaseManager.TryGetInstance is not { IsDatabaseLoaded: true } database)
            return LogMissing("Database is either null or not loaded");
        return database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoVIPSettings is { } settings
            ? settings.IsVIPEnabled
            : LogMissing("Failed to retrieve VIP toggle from catalog");
    }

    public static bool IsPlayerVIP() =>
        GameManager.TryGetInstance is { } game ? game.PlayerProfile?.IsVIP == true : LogMissing("GameManager has no instance");

    /// <summary>Requests the parts that a VIP receives each day.</summary>
    public static void SendDailyPremiumPackCollect(KivoPlayerProfile player, Action<bool, int[]?>? callback)
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSGetDailyGiftVIPRequest(player, callback));
        else
            LogMissing("GSManager has no instance ! Did you launch this outside runtime ?");
    }

    /// <param name="index">The unique id of the <see cref="VIPPartsChoice"/>, not its position.</param>
    /// <param name="uid">The id of the part that the player takes.</param>
    public static void PerformPartChoice(KivoPlayerProfile player, int index, int uid, Action<bool, int>? callback) =>
        GSManager.Instance.AddRequest(new GSChoosePartRequest(player, index, uid, callback));

    private static bool LogMissing(string what)
    {
        Logger.LogError(nameof(VIPHelper), what);
        return false;
    }
}
