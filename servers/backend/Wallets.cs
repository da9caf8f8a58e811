using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Changes players' balances of money and experience.</summary>
internal sealed class Wallets(Rewards rewards)
{
    /// <summary>Adds an amount, which is negative for payments. Balances never fall below 0.</summary>
    public static void Add(PlayerChange player, Server.Parameter currency, int amount)
    {
        JsonObject wallet = GetWallet(player);
        wallet[currency.Value] = Math.Clamp(Balance(player, currency) + amount, 0, int.MaxValue);
    }

    /// <summary>Subtracts a price. Returns false if it's negative or the player can't afford it.</summary>
    public static bool TryPay(PlayerChange player, Server.Parameter currency, int price)
    {
        if (price < 0 || Balance(player, currency) < price)
            return false;
        Add(player, currency, -price);
        return true;
    }

    public static long Balance(PlayerChange player, Server.Parameter currency) => JsonValues.Long(GetWallet(player)[currency.Value]);

    /// <summary>Adds an amount and, unlike <see cref="Add"/>, notifies the game. Added experience can raise the player to a new level.</summary>
    public void Reward(PlayerChange player, Server.Parameter currency, int amount)
    {
        if (amount == 0)
            return;
        Add(player, currency, amount);
        player.AddMessage(
            Keys.Wallet.CurrencyBalanceChangedExtensionCode.Value,
            new JsonObject { [currency.Value] = amount, [Keys.Wallet.Balance.Value] = Balance(player, currency) }
        );
        if (currency == Keys.Wallet.XP)
            rewards.UpdateLevel(player, amount);
    }

    private static JsonObject GetWallet(PlayerChange player) => player.Data[Keys.Player.Wallet.Value]!.AsObject();
}
