/*
 * Turns purchase operations into typed requests and passes their outcome to a callback. An
 * overload taking one context forwards to its array twin, which asks EnsureCanSend first, then has
 * CreatePurchaseRequest build a request with the player attached, and finally calls Perform on it.
 * The callback is therefore reached by one of two routes: the lambda given to EnsureCanSend, or
 * the answer given to the request. The two money methods answer at once and send nothing, and the
 * store configuration request needs neither a player nor the sign-in check.
 */
using Purchase;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>
/// Sends purchase requests to the career's services. Unused, because the game sends its purchases to the backend instead. The only caller,
/// `GodFathersManager`, is never started.
/// </summary>
public class QuorPurchaseService : QuorDomainService
{
    /// <summary>
    /// Shared by purchasing, cancelling and the godfather reward; terminating passes its own text.
    /// </summary>
    private const string NotLoggedIn = "Player needs to be logged in to make purchase";
    private const string Failure = "Fail to purchase item.";

    /// <summary>
    /// Wraps the context in a one-element array, so the checks and callback rules are those of the
    /// array overload.
    /// </summary>
    public void PerformPurchase(
        QuorPurchaseContext context,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary, List<RewardList>>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => PerformPurchase([context], player, callback, delay, requestPool);

    /// <param name="callback">Gets the remaining balances, and the rewards that the caller still has to handle.</param>
    public void PerformPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary, List<RewardList>>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        // The flag that EnsureCanSend supplies becomes the callback's success value. If it is
        // true, the caller sees success with empty balances and rewards, although no request was
        // created here.
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline, [], [])))
            return;
        // Balances and rewards are read from the request when the answer arrives, not now. The
        // result of Perform is dropped, so the callback is the caller's only way to learn the
        // outcome.
        CreatePurchaseRequest<QuorPurchaseRestRequest>(
                player,
                (request, isSuccess) => callback.Alive?.Invoke(isSuccess, request.WalletConsumables, request.Rewards),
                Failure,
                delay
            )
            .Perform(contexts, requestPool);
    }

    /// <summary>
    /// Cancels a single context by way of the array overload.
    /// </summary>
    public void PerformCancelPurchase(
        QuorPurchaseContext context,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => PerformCancelPurchase([context], player, callback, delay, requestPool);

    /// <summary>
    /// Follows the same path as a purchase, but the callback has no rewards argument: a
    /// cancellation reports only the flag and the balances.
    /// </summary>
    public void PerformCancelPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        // As with a purchase, a false result ends the call here, and the lambda decides what the
        // caller hears.
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline, [])))
            return;
        // The request type is what makes this a cancellation; the failure text is the same as for
        // a purchase.
        CreatePurchaseRequest<QuorCancelPurchaseRestRequest>(
                player,
                (request, isSuccess) => callback.Alive?.Invoke(isSuccess, request.WalletConsumables),
                Failure,
                delay
            )
            .Perform(contexts, requestPool);
    }

    /// <summary>
    /// Forwards the ratio unchanged beside the one-element array.
    /// </summary>
    public void PerformTerminatePurchase(
        QuorPurchaseContext context,
        float speedUpRatio,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary, List<RewardList>>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => PerformTerminatePurchase([context], speedUpRatio, player, callback, delay, requestPool);

    /// <summary>Completes the purchases of a finished job, such as a car repair.</summary>
    /// <param name="speedUpRatio">The fraction of the job's duration that was skipped.</param>
    public void PerformTerminatePurchase(
        QuorPurchaseContext[] contexts,
        float speedUpRatio,
        IPlayerProfile player,
        Action<bool, ConsumablesDictionary, List<RewardList>>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        // Kept in a variable only because the call is long; the rule is the same as in the other
        // operations, with a message about terminating.
        bool canSend = EnsureCanSend(player, "Player needs to be logged in to terminate purchase", isOffline =>
            callback.Alive?.Invoke(isOffline, [], [])
        );
        if (!canSend)
            return;
        // One ratio covers the whole array, so contexts with different ratios need separate calls.
        // It is not clamped or checked here. By its description, a 60-minute job with 15 minutes
        // skipped gives 0.25.
        CreatePurchaseRequest<QuorTerminatePurchaseRestRequest>(
                player,
                (request, isSuccess) => callback.Alive?.Invoke(isSuccess, request.WalletConsumables, request.Rewards),
                "Fail to terminate purchase item.",
                delay
            )
            .Perform(contexts, speedUpRatio, requestPool);
    }

    /// <summary>
    /// Reports only a flag, like the array overload that it forwards to.
    /// </summary>
    public void PerformGodFathersPurchase(
        QuorPurchaseContext context,
        IPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => PerformGodFathersPurchase([context], player, callback, delay, requestPool);

    /// <summary>Rewards the player who has invited this one.</summary>
    public void PerformGodFathersPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        // The answer ignores the request object, so any balances it holds don't reach the caller.
        CreatePurchaseRequest<QuorGodFathersPurchaseRestRequest>(
                player,
                (_, isSuccess) => callback.Alive?.Invoke(isSuccess),
                Failure,
                delay
            )
            .Perform(contexts, requestPool);
    }

    /// <summary>Always fails, because players can't change their balance themselves.</summary>
    public void PerformAddMoney(
        IPlayerProfile player,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => callback.Alive?.Invoke(false, null);

    /// <inheritdoc cref="PerformAddMoney"/>
    public void PerformRemoveMoney(
        IPlayerProfile player,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => callback.Alive?.Invoke(false, null);

    /// <param name="previous">Time of the last response.</param>
    public void PerformGetStoreConfiguration(Action<bool, string>? callback, DateTime previous, TimeSpan? delay = null) =>
        Create<QuorGetStoreConfigurationRestRequest>(
                (request, isSuccess) => callback.Alive?.Invoke(isSuccess, request.Configuration),
                "Fail to get store configuration.",
                delay
            )
            .Perform(previous);

    /// <summary>
    /// Returns the request unsent, because the Perform overloads differ: terminating also takes a
    /// ratio. The type constraint is what makes AttachPlayerProfile available here.
    /// </summary>
    private T CreatePurchaseRequest<T>(IPlayerProfile player, Action<T, bool> answer, string complaint, TimeSpan? delay)
        where T : QuorBasePurchaseRestRequest, new()
    {
        T request = Create(answer, complaint, delay);
        // The player has to be attached before the caller runs Perform, so it is done here once
        // for each kind of purchase.
        request.AttachPlayerProfile(player);
        return request;
    }
}
