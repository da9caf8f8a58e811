using System.Collections;
using Analytics;
using Purchase;
using Zorvik.GameManagement;

namespace QuorPlayer.Operations;

public enum PurchaseEnding
{
    Success = 0,
    Fail = 1,

    /// <summary>The player's balance is too low.</summary>
    User_Cancel = 2,
    Count = 3,
}

/// <summary>Exchange rates between currencies. Nothing uses them.</summary>
public static class Constants
{
    public static readonly float DollarToGold = 0.01f;
    public static readonly float TicketToGold = 1f;
    public static readonly float GoldToReal = 0.01f;
    public static readonly float GoldToTicket = 1f;
    public static readonly float SecondToDollar = 2f;
    public static readonly float SecondToGold = 0.1f;
}

/// <summary>
/// Buys something with the player's balance. The price is deducted here, or by the services if <see cref="WaitNetworkAnswer"/> returns true.
/// </summary>
public abstract class QuorPlayerPurchaseOperation : IAsyncOperation
{
    private bool _networkAnswered;
    private bool _networkSuccess;
    private bool _hasPaid;

    public PurchaseEnding PurchaseEnding { get; set; } = PurchaseEnding.Fail;
    public Consumable Currency { get; set; } = Consumable.KivoTicket;
    public float Cost { get; set; }

    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();
    private static WalletProfile? Wallet => GameManager.TryGetInstance?.PlayerProfile?.WalletProfile;

    public override IEnumerator OnExecute()
    {
        _networkAnswered = false;
        _networkSuccess = false;
        _hasPaid = false;
        Cost = GetCost(out Consumable currency);
        Currency = currency;
        if (GetWallet(currency) - Cost < 0f)
        {
            Logger.LogWarning(GetType().Name, $"Not enough {currency} ! Imagine nice screen asking for your real money.");
            HandleInsufficientMoney();
            PurchaseEnding = PurchaseEnding.User_Cancel;
            yield break;
        }
        if (!WaitNetworkAnswer() && !_networkAnswered)
        {
            Pay(currency, Cost);
            _hasPaid = true;
            PurchaseEnding = PurchaseEnding.Success;
            yield break;
        }
        // Without a connection there will be no response.
        if (Connection is { } connection)
            connection.DisconnectionHandler += OnDisconnection;
        while (!_networkAnswered)
            yield return null;
        StopListening();
        PurchaseEnding = _networkSuccess ? PurchaseEnding.Success : PurchaseEnding.Fail;
    }

    public override void Abort()
    {
        StopListening();
        base.Abort();
    }

    /// <summary>Called by the sender of the request when the services have accepted or refused the purchase.</summary>
    /// <param name="walletConsumables">Ignored, because the services send the balances separately.</param>
    public void OnNetworkMoneyPerformed(bool success, ConsumablesDictionary? walletConsumables)
    {
        _networkSuccess = success;
        _networkAnswered = true;
        if (success)
            HandleNetworkSuccess();
        else if (_hasPaid)
        {
            Logger.LogError(
                GetType().Name,
                "Network responded with a fail while we went ahead and made a purchase ! Normally we would have to kick the player & restart the game !"
            );
            // Nothing was bought, so refund the payment.
            _hasPaid = false;
            Pay(Currency, -Cost);
            PurchaseEnding = PurchaseEnding.Fail;
        }
    }

    /// <summary>Returns whether the services deduct the price, so that nothing is paid here.</summary>
    public virtual bool WaitNetworkAnswer() => false;

    public abstract float GetCost(out Consumable currency);

    public virtual void HandleInsufficientMoney() { }

    public virtual void HandleNetworkSuccess() { }

    protected static float GetWallet(Consumable currency) =>
        currency switch
        {
            Consumable.ResourcePoint => Wallet?.ResourcePoints ?? 0f,
            Consumable.KivoTicket => Wallet?.KivoTickets ?? 0f,
            _ => 0f,
        };

    protected void Pay(Consumable currency, float cost)
    {
        if (currency is Consumable.ResourcePoint or Consumable.KivoTicket)
        {
            Wallet?.ApplyAdditiveCurrency(currency, -cost, CurrencyProvider.Purchase, silent: false);
        }
        else
        {
            Logger.LogError(
                GetType().Name,
                $"Trying to make the player pay {JSONNode.Text(cost)} {currency}, but that currency has no defined behavior !"
            );
        }
    }

    private void OnDisconnection() => _networkAnswered = true;

    private void StopListening()
    {
        if (Connection is { } connection)
            connection.DisconnectionHandler -= OnDisconnection;
    }
}
