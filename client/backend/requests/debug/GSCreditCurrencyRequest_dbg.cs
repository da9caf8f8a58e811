/*
 * Sends a currency and a whole amount, then updates the player's wallet from the response. The
 * callback gets the requested amount, not a difference calculated from the wallet.
 */
using Purchase;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Gives currency to developers. Backends for players don't support it.</summary>
/// <param name="amount">Negative amounts are deducted. Fractions are rounded up.</param>
public sealed class GSCreditCurrencyRequest_dbg(
    IPlayerProfile player,
    Consumable currency,
    float amount,
    Action<bool, ConsumablesDictionary?>? callback
) : IGSRequest
{
    /// <summary>
    /// Rounds towards positive infinity: 2.1 becomes 3, but -2.7 becomes -2, so a fractional
    /// deduction takes less than was asked.
    /// </summary>
    private readonly int _amount = (int)MathF.Ceiling(amount);

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    /// <summary>
    /// Another currency throws before anything is sent. Perform catches this, and the attempt fails
    /// like one without a response.
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Debug.CreditCurrencyEventKey.Value,
            new JSONClass
            {
                [Keys.Type.Value] = currency switch
                {
                    Consumable.ResourcePoint => Keys.Wallet.ResourcePoints.Value,
                    Consumable.KivoTicket => Keys.Wallet.KivoTickets.Value,
                    Consumable.XP => Keys.Wallet.XP.Value,
                    _ => throw new NotImplementedException($"Currency type {currency} is not handled"),
                },
                [Keys.Value.Value] = _amount,
            }
        );

    /// <summary>
    /// If the wallet refuses the data, the attempt fails and OnSuccess isn't called.
    /// </summary>
    protected override bool Read(JSONNode data) => player.WalletProfile.SetFromJSON(data[Keys.JsonKey.Value]);

    protected override void OnSuccess(JSONNode response) =>
        callback.Alive?.Invoke(true, new ConsumablesDictionary { [currency] = _amount });

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}
