using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Collects the free items of each day, and buys offers, cars, helmets and boxes of parts.</summary>
internal sealed class ShopHabit : ICareerHabit
{
    private const int FreeBox = 2;
    private const int TicketVideo = 0;
    private const int PartsPerEvening = 2;
    private const int FirstLeague = 9;

    /// <summary>The player buys a box of parts only if they own more than this many times its price. The rest is left for upgrades.</summary>
    private const int Reserve = 3;

    private DateTime _day;
    private int _boxes;
    private bool _hasHelmetToday;
    private bool _hasStart;
    private bool _hasPass;

    public void AfterRace(CareerPlayer player)
    {
        if (_day != player.Now.UtcDateTime.Date)
        {
            _day = player.Now.UtcDateTime.Date;
            _boxes = 0;
            _hasHelmetToday = false;
            WatchVideo(player, FreeBox);
            WatchVideo(player, TicketVideo);
        }
        _hasStart = _hasStart || (player.League < FirstLeague && BuyOnce(player, "kivo.offer.season", "a good start"));
        _hasPass = _hasPass || BuyPass(player);
        if (player.BuyNext("Vehicle", "a car"))
            return;
        _hasHelmetToday = _hasHelmetToday || player.BuyNext("OfficialHelmet", "a helmet");
        string box = $"kivo.pack.partcrate.{Math.Min(player.League, GoodsRules.LastLeague)}";
        if (
            _boxes < PartsPerEvening
            && player.Balance(Keys.Wallet.ResourcePoints) > Reserve * player.Rules.Rewards.Goods[box].Prices[0].Value
            && player.Buy(box)
        )
        {
            _boxes++;
            player.RecordPurchase("a box of parts");
        }
    }

    private static bool BuyOnce(CareerPlayer player, string offer, string name)
    {
        if (!player.CanPay(player.Rules.Rewards.Goods[offer]) || !player.Buy(offer))
            return false;
        player.RecordPurchase(name);
        player.RecordNews();
        return true;
    }

    /// <summary>Buys the year pass, and chooses the best car as its gift. The best car has the lowest id.</summary>
    private static bool BuyPass(CareerPlayer player)
    {
        const string offer = "kivo.offer.pass.year";
        if (!BuyOnce(player, offer, "the pass of the year"))
            return false;
        player.SendEvent(
            Keys.SeasonPass.ClaimPendingRewardGiftEventKey,
            new JsonObject
            {
                [Keys.UID.Value] = player.Rules.Rewards.Goods[offer].Pass,
                [Keys.SeasonPass.CarShortCode.Value] = $"{player.Rules.CarModels.Keys.Min()}",
                [Keys.SeasonPass.HelmetShortCode.Value] = "",
            }
        );
        return true;
    }

    private static void WatchVideo(CareerPlayer player, int film) =>
        player.SendEvent(Keys.Ads.AdWatchedEventKey, new JsonObject { [Keys.Type.Value] = film });
}
