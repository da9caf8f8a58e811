using Analytics;
using Purchase;
using Zorvik.GameManagement;
using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

/// <param name="silent">Passed to the listeners: whether the displayed counters can stay unchanged.</param>
public delegate void PlayerWalletChangedDelegate(
    float resourcePoints,
    float kivoTickets,
    float xp,
    float oldCurrency1,
    float oldCurrency2,
    bool silent
);

public delegate void PlayerUIntChangedEvent(uint newLevel);

/// <summary>The player's balance of each currency. Balances from the server replace local changes.</summary>
public sealed partial class WalletProfile : IProfile, ISavable
{
    private float _resourcePoints;
    private float _kivoTickets;
    private float _xp;
    private Listeners<PlayerWalletChangedDelegate> _playerWalletChangedEvent;

    public event PlayerWalletChangedDelegate PlayerWalletChangedEvent
    {
        add => _playerWalletChangedEvent.Add(value);
        remove => _playerWalletChangedEvent.Remove(value);
    }

    public float ResourcePoints => _resourcePoints;
    public float KivoTickets => _kivoTickets;

    /// <summary>The total of all experience points so far.</summary>
    public float XP => _xp;

    /// <summary>A currency that no longer exists.</summary>
    public float TicketCoins => 0f;

    /// <summary>Number of rewinds that the player can pay for.</summary>
    public float Rewinds => PurchaseHelper.CountAffordable(this, PurchaseHelper.RewindUnit);

    public float GetCurrency(Consumable currency)
    {
        switch (currency)
        {
            case Consumable.ResourcePoint:
                return _resourcePoints;
            case Consumable.KivoTicket:
                return _kivoTickets;
            case Consumable.XP:
                return _xp;
            default:
                LogUnknownCurrency(currency);
                return 0f;
        }
    }

    /// <summary>Sets the player's balance until the server sends its own.</summary>
    /// <param name="silent">Passed to the listeners: whether the displayed counters can stay unchanged.</param>
    public void ApplyCurrency(Consumable currency, float value, bool silent, bool raiseEvent)
    {
        if (!IsHeld(currency))
            LogUnknownCurrency(currency);
        else if (GetCurrency(currency) != value)
        {
            SetBalance(currency, value);
            if (raiseEvent)
                RaiseWalletChanged(silent);
        }
    }

    /// <summary>Adds to a balance, or subtracts from it. A balance is never negative.</summary>
    /// <param name="silent">Passed to the listeners: whether the displayed counters can stay unchanged.</param>
    public void ApplyAdditiveCurrency(Consumable currency, float value, CurrencyProvider source, bool silent) =>
        Add(currency, value, source, silent, raiseEvent: true);

    /// <summary>Adds several amounts. The event is raised once, even if there are none.</summary>
    /// <param name="silent">Passed to the listeners: whether the displayed counters can stay unchanged.</param>
    public void ApplyAdditiveCurrencies(IEnumerable<KeyValuePair<Consumable, float>> currencies, CurrencyProvider source, bool silent)
    {
        foreach ((Consumable currency, float value) in currencies)
            Add(currency, value, source, silent, raiseEvent: false);
        RaiseWalletChanged(silent);
    }

    public ConsumablesDictionary ToConsumablesDictionary() =>
        new()
        {
            [Consumable.ResourcePoint] = _resourcePoints,
            [Consumable.KivoTicket] = _kivoTickets,
            [Consumable.XP] = _xp,
        };

    /// <summary>Returns the first currency of which the player has too little, with the missing amount.</summary>
    public ConsumablesDictionary ComputeMissingConsumables(ConsumablesDictionary toBePaid)
    {
        foreach ((Consumable currency, float amount) in toBePaid)
        {
            float balance = GetCurrency(currency);
            if (balance < amount)
                return new ConsumablesDictionary { [currency] = (int)(amount - balance) };
        }
        return [];
    }

    public void Clear() => _resourcePoints = _kivoTickets = _xp = 0f;

    /// <param name="profileJSON">The JSON of the whole player, which contains the wallet.</param>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        if (profileJSON?[Keys.Player.Wallet.Value] is not { } wallet)
        {
            Logger.LogError(nameof(WalletProfile), "An error happened while trying to retrieve player currencies JSON.");
            return false;
        }
        if (
            wallet[Keys.Wallet.ResourcePoints.Value] is not { } resources
            || wallet[Keys.Wallet.KivoTickets.Value] is not { } tickets
            || wallet[Keys.Wallet.XP.Value] is not { } xp
        )
        {
            Logger.LogError(nameof(WalletProfile), "An error happened while trying to retrieve a currency from the player currencies.");
            return false;
        }
        ApplyServerValue(Consumable.ResourcePoint, resources.AsInt);
        ApplyServerValue(Consumable.KivoTicket, tickets.AsInt);
        ApplyServerValue(Consumable.XP, xp.AsInt);
        ServerUpdateCount++;
        RaiseWalletChanged(silent: false);
        return true;
    }

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.Player.Wallet.Value] = new JSONClass
            {
                [Keys.Wallet.ResourcePoints.Value] = JSONNode.Text(_resourcePoints),
                [Keys.Wallet.KivoTickets.Value] = JSONNode.Text(_kivoTickets),
                [Keys.Wallet.XP.Value] = JSONNode.Text(_xp),
            },
        };

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    public override string ToString() => $"Kivo Credits : {_kivoTickets}, Resource Points : {_resourcePoints}, XP : {_xp}";

    private static bool IsHeld(Consumable currency) => currency <= Consumable.XP;

    private static void LogUnknownCurrency(Consumable currency) =>
        Logger.LogError(nameof(WalletProfile), $"Currency {currency} is not handled by wallet profile.");

    private void Add(Consumable currency, float value, CurrencyProvider source, bool silent, bool raiseEvent)
    {
        ApplyCurrency(currency, Math.Max(GetCurrency(currency) + value, 0f), silent, raiseEvent);
        PurchaseAnalyticsHelper.SendCurrencyEarnedAnalytics(source.ToString(), currency, (int)value);
    }

    private void SetBalance(Consumable currency, float value)
    {
        if (currency == Consumable.ResourcePoint)
            _resourcePoints = value;
        else if (currency == Consumable.KivoTicket)
            _kivoTickets = value;
        else
            _xp = value;
    }

    private void RaiseWalletChanged(bool silent) =>
        _playerWalletChangedEvent.Alive?.Invoke(_resourcePoints, _kivoTickets, _xp, 0f, 0f, silent);
}
