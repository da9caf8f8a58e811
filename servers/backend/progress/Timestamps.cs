using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>
/// When players have done what takes or needs its time. While the machine's clock was wrong that may have been written years ahead, and they would
/// wait for them to pass.
/// </summary>
internal static class Timestamps
{
    /// <summary>Nothing can have happened later than now.</summary>
    public static void LimitToNow(PlayerChange player)
    {
        long now = player.Time.ToUnixTimeMilliseconds();
        foreach (JsonObject slot in Blueprints.SlotsOf(player.Data)) Limit(slot, Keys.RnD.ResearchStartTime);
        Limit(Shop.GetShop(player.Data), Keys.Purchase.LatestDailyGiftVIPDate);
        Limit(player.Data[Keys.Player.AdsProfile.Value]?[Keys.Ads.DailyGiftAd.Value] as JsonObject, Keys.Ads.WatchDate);

        void Limit(JsonObject? owner, Server.Parameter key)
        {
            if (owner is not null && JsonValues.Long(owner[key.Value]) > now) owner[key.Value] = now;
        }
    }
}
