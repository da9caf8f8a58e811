using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Pays players and takes from them. Experience lifts them to new levels.</summary>
internal sealed class Wallets(ExperienceRules rules)
{
    /// <summary>Below 0 for what is paid. Nobody has less than nothing.</summary>
    public static void Add(PlayerChange player, Server.Parameter currency, int amount)
    {
        JsonObject wallet = Of(player);
        wallet[currency.Value] = Math.Clamp(Balance(player, currency) + amount, 0, int.MaxValue);
    }

    public static bool TryPay(PlayerChange player, Server.Parameter currency, int price)
    {
        if (Balance(player, currency) < price) return false;
        Add(player, currency, -price);
        return true;
    }

    public static long Balance(PlayerChange player, Server.Parameter currency) => Told.Long(Of(player)[currency.Value]);

    /// <summary>For what the game doesn't count by itself: the menu shows how it grows.</summary>
    public void Reward(PlayerChange player, Server.Parameter currency, int amount)
    {
        if (amount == 0) return;
        Add(player, currency, amount);
        player.Tell(Keys.Wallet.CurrencyBalanceChangedExtensionCode.Value,
            new JsonObject { [currency.Value] = amount, [Keys.Wallet.Balance.Value] = Balance(player, currency) });
        if (currency == Keys.Wallet.XP) TellLevel(player, amount);
    }

    /// <param name="gained">The experience that the player has had for a moment.</param>
    public void TellLevel(PlayerChange player, int gained)
    {
        long experience = Balance(player, Keys.Wallet.XP);
        int before = rules.FindLevel(experience - gained), level = rules.FindLevel(experience);
        if (level <= before) return;
        player.Tell(Keys.Experience.LevelChangedExtensionCode.Value, new JsonObject
        {
            [Keys.Experience.Level.Value] = level,
            [Keys.RnD.RndPoints.Value] = rules.Levels[level].RndPoints - rules.Levels[before].RndPoints,
            [Keys.RnD.DeckCount.Value] = rules.Levels[level].DeckCount - rules.Levels[before].DeckCount,
            [Keys.Rewards.Value] = new JsonArray(),
        });
    }

    private static JsonObject Of(PlayerChange player) => player.Data[Keys.Player.Wallet.Value]!.AsObject();
}
