using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>
/// Corrects times that were stored while the clock was wrong. Players could otherwise wait for years, for example until research is finished.
/// </summary>
internal static class Timestamps
{
    /// <summary>Replaces times in the future by the current time.</summary>
    public static void LimitToNow(PlayerChange player)
    {
        long now = player.Time.ToUnixTimeMilliseconds();
        foreach (JsonObject slot in Blueprints.SlotsOf(player.Data))
            Limit(slot, Keys.RnD.ResearchStartTime);
        Limit(Shop.GetShop(player.Data), Keys.Purchase.LatestDailyGiftVIPDate);
        Limit(player.Data[Keys.Player.AdsProfile.Value]?[Keys.Ads.DailyGiftAd.Value] as JsonObject, Keys.Ads.WatchDate);

        void Limit(JsonObject? owner, Server.Parameter key)
        {
            if (owner is not null && JsonValues.Long(owner[key.Value]) > now)
                owner[key.Value] = now;
        }
    }
}
