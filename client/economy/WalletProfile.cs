using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

/// <summary>What the player has of each currency. The server knows better: whatever it says replaces this.</summary>
public sealed class WalletProfile : ISavable
{
    public float ResourcePoints { get; private set; }
    public float KivoTickets { get; private set; }

    /// <summary>All experience points so far.</summary>
    public float XP { get; private set; }

    /// <summary>How often the player may take a race back in time. No service gives any yet.</summary>
    public float Rewinds { get; internal set; }

    public bool TryTakeRewinds(int count)
    {
        if (Rewinds < count) return false;
        Rewinds -= count;
        return true;
    }

    public float GetCurrency(Consumable currency)
    {
        switch (currency)
        {
            case Consumable.ResourcePoint:
                return ResourcePoints;
            case Consumable.KivoTicket:
                return KivoTickets;
            case Consumable.XP:
                return XP;
            default:
                Logger.LogError(nameof(WalletProfile), $"Currency {currency} is not handled by wallet profile.");
                return 0f;
        }
    }

    public void Clear() => ResourcePoints = KivoTickets = XP = Rewinds = 0f;

    /// <param name="playerJSON">The whole player, in which the wallet has its place.</param>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Wallet.Value] is not JSONClass wallet) return false;
        ResourcePoints = wallet[Keys.Wallet.ResourcePoints.Value].AsInt;
        KivoTickets = wallet[Keys.Wallet.KivoTickets.Value].AsInt;
        XP = wallet[Keys.Wallet.XP.Value].AsInt;
        return true;
    }

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    public JSONNode SaveToJSON(Savegame.Param? param) => new JSONClass
    {
        [Keys.Player.Wallet.Value] = new JSONClass
        {
            [Keys.Wallet.ResourcePoints.Value] = JSONNode.Text(ResourcePoints),
            [Keys.Wallet.KivoTickets.Value] = JSONNode.Text(KivoTickets),
            [Keys.Wallet.XP.Value] = JSONNode.Text(XP),
        },
    };

    public override string ToString() => $"Kivo Credits : {KivoTickets}, Resource Points : {ResourcePoints}, XP : {XP}";
}
