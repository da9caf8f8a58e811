using Purchase;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

// A screen that animates a reward can hold back new balances from the server until the animation ends. This affects all wallets.
public sealed partial class WalletProfile
{
    private const float None = -1f;

    // Indexed by currency.
    private static readonly bool[] _enableSetFromServer = [true, true, true];
    private readonly float[] _latestServerValues = [None, None, None];

    static WalletProfile() => GameLoop.Ended += static () => Array.Fill(_enableSetFromServer, true);

    public static void EnableSetResourcePointsFromServer(bool enable) =>
        EnableSetFromServer(Consumable.ResourcePoint, "Resource points", enable);

    public static void EnableSetKivoTicketsFromServer(bool enable) => EnableSetFromServer(Consumable.KivoTicket, "Kivo tickets", enable);

    public static void EnableSetXPFromServer(bool enable) => EnableSetFromServer(Consumable.XP, "XP", enable);

    public static bool IsConsumableSetFromServerEnabled(Consumable currency) => !IsHeld(currency) || _enableSetFromServer[(int)currency];

    /// <summary>Returns the key of a currency in the backend's wallet data.</summary>
    public static string GetServerKeyFromConsumable(Consumable currency) =>
        currency switch
        {
            Consumable.ResourcePoint => Keys.Wallet.ResourcePoints.Value,
            Consumable.KivoTicket => Keys.Wallet.KivoTickets.Value,
            Consumable.XP => Keys.Wallet.XP.Value,
            Consumable.CupPoint or Consumable.Count => "",
            _ => throw new NotImplementedException($"Consumable {currency} is not handled"),
        };

    public static Consumable GetConsumableFromServerKey(string serverKey)
    {
        if (serverKey == Keys.Wallet.KivoTickets.Value)
            return Consumable.KivoTicket;
        if (serverKey == Keys.Wallet.ResourcePoints.Value)
            return Consumable.ResourcePoint;
        if (serverKey == Keys.Wallet.XP.Value)
            return Consumable.XP;
        Logger.LogError(nameof(WalletProfile), $"Server key {serverKey} doesn't match any handled consumable.");
        return Consumable.Count;
    }

    /// <summary>
    /// The number of updates from the server. An update replaces the balances, including all changes that the game had made to them.
    /// </summary>
    public int ServerUpdateCount { get; private set; }

    /// <summary>Applies balances that a response contains in addition to other data.</summary>
    public void ApplyServerBalances(ConsumablesDictionary balances)
    {
        foreach ((Consumable currency, float value) in balances)
            if (IsHeld(currency))
                ApplyServerValue(currency, (int)value);
        ServerUpdateCount++;
        RaiseWalletChanged(silent: false);
    }

    /// <summary>Applies the values that were held back, even for currencies whose updates are still disabled.</summary>
    public void RestoreLatestCurrenciesServerValues(bool triggerWalletChangedEvent)
    {
        bool hasChanged = false;
        for (Consumable currency = Consumable.ResourcePoint; IsHeld(currency); currency++)
        {
            float value = _latestServerValues[(int)currency];
            if (value < 0f)
                continue;
            _latestServerValues[(int)currency] = None;
            hasChanged |= value != GetCurrency(currency);
            SetBalance(currency, value);
        }
        if (triggerWalletChangedEvent && hasChanged)
            RaiseWalletChanged(silent: false);
    }

    private static void EnableSetFromServer(Consumable currency, string name, bool enable)
    {
        _enableSetFromServer[(int)currency] = enable;
        Logger.Log(nameof(WalletProfile), $"{name} set from server {enable}");
    }

    private void ApplyServerValue(Consumable currency, int value)
    {
        bool isHeldBack = !_enableSetFromServer[(int)currency];
        if (!isHeldBack)
            SetBalance(currency, value);
        _latestServerValues[(int)currency] = isHeldBack ? value : None;
    }
}
