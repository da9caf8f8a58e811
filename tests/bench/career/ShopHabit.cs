using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Takes what is free each day, buys a helmet an evening, saves for the next team's car, and gets parts with what is left over.</summary>
internal sealed class ShopHabit : ICareerHabit
{
    private const int FreeBox = 2, TicketFilm = 0, PartsPerEvening = 2;

    /// <summary>So much of what a box of parts costs he keeps for improving them.</summary>
    private const int Reserve = 3;

    private DateTime _day;
    private int _boxes;
    private bool _hasTreat;

    public void AfterRace(CareerPlayer player)
    {
        if (_day != player.Now.UtcDateTime.Date)
        {
            (_day, _boxes, _hasTreat) = (player.Now.UtcDateTime.Date, 0, false);
            Watch(player, FreeBox);
            Watch(player, TicketFilm);
        }
        if (player.BuyNext("Vehicle", "a car")) return;
        _hasTreat = _hasTreat || player.BuyNext("OfficialHelmet", "a helmet");
        string box = $"kivo.pack.partcrate.{Math.Min(player.League, GoodsRules.LastLeague)}";
        if (_boxes < PartsPerEvening && player.Balance(Keys.Wallet.ResourcePoints) > Reserve * player.Rules.Rewards.Goods[box].Prices[0].Value && player.Buy(box))
        {
            _boxes++;
            player.Note("a box of parts");
        }
    }

    private static void Watch(CareerPlayer player, int film) => player.Do(Keys.Ads.AdWatchedEventKey, new JsonObject { [Keys.Type.Value] = film });
}
