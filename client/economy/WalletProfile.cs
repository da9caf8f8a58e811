using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

/// <param name="silent">Counters need not move.</param>
public delegate void PlayerWalletChangedDelegate(
    float resourcePoints, float kivoTickets, float xp, float oldCurrency1, float oldCurrency2, bool silent);

/// <summary>What the player has of each currency. The server knows better: whatever it says replaces this.</summary>
public sealed class WalletProfile : ISavable
{
    private Listeners<PlayerWalletChangedDelegate> _playerWalletChangedEvent;

    public event PlayerWalletChangedDelegate PlayerWalletChangedEvent
    {
        add => _playerWalletChangedEvent.Add(value);
        remove => _playerWalletChangedEvent.Remove(value);
    }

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

    /// <summary>Takes over what the player has now. The server's word follows and counts.</summary>
    /// <param name="silent">Counters need not move.</param>
    public void ApplyCurrency(Consumable currency, float newBalance, bool silent, bool raiseEvent)
    {
        (float resources, float tickets) = (ResourcePoints, KivoTickets);
        switch (currency)
        {
            case Consumable.ResourcePoint:
                ResourcePoints = newBalance;
                break;
            case Consumable.KivoTicket:
                KivoTickets = newBalance;
                break;
            case Consumable.XP:
                XP = newBalance;
                break;
            default:
                Logger.LogError(nameof(WalletProfile), $"Currency {currency} is not handled by wallet profile.");
                return;
        }
        if (raiseEvent) _playerWalletChangedEvent.Alive?.Invoke(ResourcePoints, KivoTickets, XP, resources, tickets, silent);
    }

    public void Clear() => ResourcePoints = KivoTickets = XP = Rewinds = 0f;

    /// <param name="playerJSON">The whole player, in which the wallet has its place.</param>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Wallet.Value] is not { } wallet)
        {
            Logger.LogError(nameof(WalletProfile), "An error happened while trying to retrieve player currencies JSON.");
            return false;
        }
        if (wallet[Keys.Wallet.ResourcePoints.Value] is not { } resources || wallet[Keys.Wallet.KivoTickets.Value] is not { } tickets
            || wallet[Keys.Wallet.XP.Value] is not { } xp)
        {
            Logger.LogError(nameof(WalletProfile), "An error happened while trying to retrieve a currency from the player currencies.");
            return false;
        }
        (ResourcePoints, KivoTickets, XP) = (resources.AsInt, tickets.AsInt, xp.AsInt);
        _playerWalletChangedEvent.Alive?.Invoke(ResourcePoints, KivoTickets, XP, 0f, 0f, false);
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
