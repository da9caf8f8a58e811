/*
 * Sends purchases, cancellations and early completions to the services and keeps the profile
 * consistent meanwhile. Perform in a subclass may first change the profile so that the player sees
 * the result immediately; Send then stores the contexts and starts the request. On completion,
 * _OnHttpComplete removes temporary records, lets the base class handle the response, and calls
 * Revert on failure. Read passes the parsed data to _ReadData, which fills WalletConsumables and,
 * except for cancellations, Rewards. New balances are only collected there for the caller.
 * PlayerProfile must be attached before anything is performed.
 */
using System.Collections;
using System.Globalization;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>A purchase with the game's own currencies. Changes that the player sees immediately are reverted if the purchase fails.</summary>
public abstract class QuorBasePurchaseRestRequest(string action)
    : QuorPlayerRestRequest<IPlayerProfile>(
        QuorHttpRestRequest.ReadState.Write,
        HttpTimeOut.Long,
        QuorServer.EndPoints.PurchaseEndPoint,
        action
    )
{
    /// <summary>
    /// The contexts of the current request, set by Send. They are needed again for the response, to
    /// match rewards with items and to check for consumables.
    /// </summary>
    private QuorPurchaseContext[] _purchaseContexts = [];
    /// <summary>
    /// The same objects that were added to the profile, because they are later found again by
    /// reference. Empty if the request added none.
    /// </summary>
    private QuorPurchasedContextProfile[] _temporaryPurchasedContexts = [];

    /// <summary>The player's balances after the purchase.</summary>
    public ConsumablesDictionary WalletConsumables { get; } = [];

    /// <summary>Rewards that the caller still has to handle.</summary>
    public List<RewardList> Rewards { get; } = [];

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        // The temporary contexts only mark the items as bought while the request is running.
        RemoveTemporaryPurchasedContextsFromProfile();
        // Runs after the temporary records are gone, since the services' records are merged into
        // the profile's existing ones and would otherwise stand beside the temporary ones. Revert
        // comes last and only has to undo a subclass's own changes.
        base._OnHttpComplete(httpResponse, httpSuccess);
        if (!HasSucceeded(httpResponse))
            Revert();
    }

    /// <summary>
    /// A response that can't be parsed counts as failed; otherwise the subclass's _ReadData
    /// decides.
    /// </summary>
    protected override bool Read(HttpResponse response) => Parse(response) is { } data && _ReadData(response, data);

    protected virtual bool _ReadData(HttpResponse response, JSONNode data) => true;

    /// <summary>Undoes the changes that were made to the player's profile before the request was sent.</summary>
    protected virtual void Revert() { }

    /// <summary>
    /// Subclasses make their immediate changes to the profile before they call this. Without a
    /// speedUpRatio the parameter is left out, whereas a ratio of 0 is sent.
    /// </summary>
    protected bool Send(QuorPurchaseContext[] contexts, QuorHttpRestRequestPool? requestPool, float? speedUpRatio = null)
    {
        // Stored before the request starts, because handling the response depends on it.
        _purchaseContexts = contexts;
        var parameters = new Hashtable { [Keys.Items.Value] = ContextsToJson(contexts) };
        if (speedUpRatio is { } ratio)
            parameters[Keys.SpeedUpRatio.Value] = ratio;
        SetParameters(parameters);
        return Perform(requestPool);
    }

    /// <summary>
    /// Missing rewards are a valid response and give true. An unreadable entry gives false, but the
    /// remaining entries are still read: with three entries of which the second is broken, Rewards
    /// holds two lists and the result is false.
    /// </summary>
    protected virtual bool ReadRewardsFromJson(JSONNode? json)
    {
        if (json is not JSONArray entries)
            return true;
        if (Rewards.Count > 0)
        {
            Logger.LogError(
                GetType().Name,
                "Rewards are already parsed. It means the request has been processed twice, which can cause futur desynchronization in wallets and purchase."
            );
            // The earlier rewards are dropped so that they can't be handed out together with the
            // new ones.
            Rewards.Clear();
        }
        bool areRead = true;
        foreach (JSONNode? entry in entries)
        {
            if (entry is not null && RewardListFactory.InstantiateFromJson(entry) is { } list && list.SetFromJSON(entry))
                Rewards.Add(list);
            else
                areRead = false;
        }
        return areRead;
    }

    /// <summary>Gives the player the rewards of the purchased items immediately, or stores the rewards for later.</summary>
    protected virtual void ApplyInstantRewards()
    {
        // Loops over a copy, because the body removes lists from Rewards, and changing a list
        // while enumerating it throws an exception. Rewards that aren't a RewardListPurchase stay
        // in Rewards untouched.
        foreach (RewardListPurchase list in Rewards.OfType<RewardListPurchase>().ToArray())
        {
            // Rewards for an item that isn't part of this request are discarded.
            if (GetContextFromItem(list.ItemId) is not { } bought)
                Rewards.Remove(list);
            else if (bought.Purchasable!.IsInstantRewards())
            {
                // Instant rewards go straight to the profile and are then removed from Rewards, so
                // that the caller doesn't handle them a second time. Other lists are stored in the
                // profile and also stay in Rewards.
                list.ApplyRewardsToProfile(PlayerProfile!, silent: false);
                list.AlreadyConsumed = true;
                Rewards.Remove(list);
            }
            else
                PlayerProfile!.AddReward(list);
        }
    }

    /// <summary>
    /// Returns the first context with this item ID, or null. A context without a Purchasable can't
    /// match a non-null ID, which is why ApplyInstantRewards can dereference Purchasable.
    /// </summary>
    protected virtual QuorPurchaseContext? GetContextFromItem(string itemId) =>
        Array.Find(_purchaseContexts, context => context.Purchasable?.GetItemId() == itemId);

    /// <summary>
    /// Without an array of currencies, it returns false and leaves the old balances alone.
    /// Otherwise it replaces them and keeps the readable entries even if another one makes the
    /// result false. Enum.TryParse also accepts numbers as text, so IsDefined is needed to reject a
    /// number that belongs to no currency.
    /// </summary>
    protected virtual bool ReadWalletsFromJson(JSONNode json)
    {
        if (json[Keys.Currencies.Value] is not JSONArray currencies)
            return false;
        WalletConsumables.Clear();
        bool areRead = true;
        foreach (JSONNode? entry in currencies)
        {
            // A currency that this game doesn't support makes the response invalid.
            if (
                entry?[Keys.Currency.Value] is { } name
                && entry[Keys.Value.Value] is { } value
                && Enum.TryParse(name.AsText, ignoreCase: true, out Consumable currency)
                && Enum.IsDefined(currency)
            )
                WalletConsumables[currency] = value.AsFloat;
            else
                areRead = false;
        }
        return areRead;
    }

    /// <summary>Marks the items as bought while the services are handling the request.</summary>
    protected virtual void AddTemporaryPurchasedContextsToProfile(QuorPurchaseContext[] contexts, bool terminatePurchase)
    {
        // The records are kept in the field as well as in the profile, so that exactly these can
        // be removed when the request completes.
        _temporaryPurchasedContexts = CreatedContextProfiles(contexts, terminatePurchase);
        foreach (QuorPurchasedContextProfile bought in _temporaryPurchasedContexts)
            PlayerProfile!.AddPurchasedContext(bought);
    }

    protected virtual void RemoveTemporaryPurchasedContextsFromProfile()
    {
        // Compares by reference, so other records of the same items, such as earlier purchases,
        // remain in the profile.
        PlayerProfile!.PurchasedContexts.RemoveAll(context =>
            Array.Exists(_temporaryPurchasedContexts, bought => ReferenceEquals(bought, context))
        );
        // Makes a repeated call harmless, as there is nothing left to remove.
        _temporaryPurchasedContexts = [];
    }

    /// <param name="terminatePurchase">Whether to mark purchases as finished even if they take some time.</param>
    protected virtual QuorPurchasedContextProfile[] CreatedContextProfiles(QuorPurchaseContext[] contexts, bool terminatePurchase) =>
        Array.ConvertAll(contexts, context => CreateContextProfile(context, context.InstantPurchase || terminatePurchase));

    /// <summary>Reads the services' records of the purchases. They replace earlier records of the same purchases.</summary>
    protected virtual bool ReadContextReturnsFromJson(JSONNode json) => PlayerProfile!.SetPurchasedContextsFromJSON(json, clear: false);

    /// <summary>
    /// Converts each context through ContextToJson, which the cancel and terminate requests
    /// override to send their own form.
    /// </summary>
    protected virtual JSONArray ContextsToJson(QuorPurchaseContext[] contexts) => new(contexts.Select(ContextToJson));

    /// <summary>Returns what the services need to know about one of the items.</summary>
    protected virtual JSONNode ContextToJson(QuorPurchaseContext context) => context.ToJSONString();

    /// <summary>Returns whether no item is consumable. The response then needn't contain the player's balances.</summary>
    protected virtual bool CheckAllItemsNonConsumables() =>
        !Array.Exists(_purchaseContexts, static context => context.Purchasable?.GetConsumableState() == ConsumableState.Consumable);

    /// <summary>Reads the rewards and the purchase records. Applies the rewards only if the balances could also be read.</summary>
    protected bool ReadRewardsAndContexts(JSONNode data, bool areWalletsRead)
    {
        // Uses & instead of && so that the rewards are parsed even if the balances couldn't be
        // read. They then remain in Rewards without being applied.
        bool areRead = areWalletsRead & ReadRewardsFromJson(data[Keys.Rewards.Value]);
        if (areRead)
            ApplyInstantRewards();
        // The purchase records are read before areRead is checked, so they reach the profile even
        // if balances or rewards were invalid, although the result is false then. A response
        // without records is accepted.
        return (!data.HasKey(Keys.Contexts.Value) || ReadContextReturnsFromJson(data)) && areRead;
    }

    /// <summary>
    /// Builds a local record from the context. Without a Purchasable, the item ID is empty and the
    /// purchase type is the default.
    /// </summary>
    private static QuorPurchasedContextProfile CreateContextProfile(QuorPurchaseContext context, bool isDone)
    {
        var bought = new QuorPurchasedContextProfile
        {
            Item = context.Purchasable?.GetItemId() ?? "",
            Context = context.GenerateContext(),
            Done = isDone,
            Count = context.Count,
            PurchaseType = context.Purchasable?.GetPurchasableType() ?? default,
            Bundle = context.Purchasable?.GetPurchasableType() == PurchaseType.Bundle,
        };
        foreach ((ModifierInputType type, float value) in context.GetModifierInputs() ?? new Dictionary<ModifierInputType, float>())
            bought.Inputs[type] = value;
        // Prices are only filled in if the database exists; until then the record is returned
        // without them.
        if (DatabaseManager.TryGetInstance is null)
            return bought;
        foreach ((Consumable currency, float price) in context.GetPrices(disregardPurchaseHistory: false))
            bought.Prices[currency] = price;
        return bought;
    }
}

public sealed class QuorPurchaseRestRequest() : QuorBasePurchaseRestRequest(QuorServer.Actions.PurchaseAction)
{
    public bool Perform(QuorPurchaseContext[] contexts, QuorHttpRestRequestPool? requestPool)
    {
        // Only contexts with InstantPurchase are marked as done here; the others appear as
        // running. No Revert is needed, because the base class removes these records on
        // completion, whether the purchase succeeded or not.
        AddTemporaryPurchasedContextsToProfile(contexts, terminatePurchase: false);
        return Send(contexts, requestPool);
    }

    /// <summary>
    /// Without balances, the response is valid only if no item is consumable, and neither rewards
    /// nor records are read from it.
    /// </summary>
    protected override bool _ReadData(HttpResponse response, JSONNode data) =>
        data[Keys.Wallets.Value] is { } wallets
            ? ReadRewardsAndContexts(data, ReadWalletsFromJson(wallets))
            : CheckAllItemsNonConsumables();
}

public sealed class QuorCancelPurchaseRestRequest() : QuorBasePurchaseRestRequest(QuorServer.Actions.CancelPurchaseAction)
{
    /// <summary>
    /// The records that Perform took out of the profile, kept so that Revert can put them back.
    /// </summary>
    private QuorPurchasedContextProfile[] _removed = [];

    public bool Perform(QuorPurchaseContext[] contexts, QuorHttpRestRequestPool? requestPool)
    {
        // A copy is needed because the next call changes the profile's own list.
        List<QuorPurchasedContextProfile> before = [.. PlayerProfile!.PurchasedContexts];
        PlayerProfile.RemovePurchasedContexts(contexts.Select(static context => context.GenerateContext()), mostRecentOnly: true);
        // The difference between both lists gives the removed records: [A, B, C] before and [A, C]
        // after leave B. Comparing by reference keeps apart records with equal contents.
        _removed = before
            .Except(PlayerProfile.PurchasedContexts, ReferenceEqualityComparer.Instance)
            .Cast<QuorPurchasedContextProfile>()
            .ToArray();
        return Send(contexts, requestPool);
    }

    protected override JSONNode ContextToJson(QuorPurchaseContext context) => context.ToCancelJSONString();

    protected override void Revert()
    {
        foreach (QuorPurchasedContextProfile cancelled in _removed)
            PlayerProfile!.AddPurchasedContext(cancelled);
        // The records were added again without regard to their former positions, so sorting
        // restores the order by date.
        PlayerProfile!.SortPurchaseContextsByDate();
    }

    protected override bool _ReadData(HttpResponse response, JSONNode data) =>
        data[Keys.Wallets.Value] is { } wallets ? ReadWalletsFromJson(wallets) : CheckAllItemsNonConsumables();
}

/// <summary>Finishes a purchase that takes some time, perhaps earlier than planned.</summary>
public sealed class QuorTerminatePurchaseRestRequest() : QuorBasePurchaseRestRequest(QuorServer.Actions.TerminatePurchaseAction)
{
    /// <summary>
    /// Only records that weren't done before. If the request fails, Revert therefore doesn't reopen
    /// purchases that had already finished.
    /// </summary>
    private QuorPurchasedContextProfile[] _terminated = [];

    public float SpeedUpRatio { get; set; }
    public bool HasSpeedUp => SpeedUpRatio > 0f;

    /// <param name="speedUpRatio">Fraction of the purchase's duration that was still left.</param>
    public bool Perform(QuorPurchaseContext[] contexts, float speedUpRatio, QuorHttpRestRequestPool? requestPool)
    {
        var ended = new List<QuorPurchasedContextProfile>();
        foreach (string name in contexts.Select(static context => context.GenerateContext()))
        {
            // A context without a record in the profile is only logged. It is still sent to the
            // services with the others.
            if (PlayerProfile!.GetPurchaseContext(name) is not { } bought)
            {
                Logger.Log(
                    GetType().Name,
                    $"A coreesponding purchase profile has not been found in the TemporaryTerminateContexts. Context is {name}"
                );
            }
            else if (!bought.Done)
            {
                ended.Add(bought);
            }
        }
        _terminated = [.. ended];
        // Marks the records before sending, so that the purchases count as finished while the
        // request is running.
        SetDone(isDone: true);
        return Send(contexts, requestPool, speedUpRatio);
    }

    protected override JSONNode ContextToJson(QuorPurchaseContext context) => context.ToTerminateJSONString();

    protected override void Revert() => SetDone(isDone: false);

    /// <summary>
    /// Missing balances count as read here, without the check for consumables that the other
    /// requests make, so rewards and records are read in that case too.
    /// </summary>
    protected override bool _ReadData(HttpResponse response, JSONNode data) =>
        ReadRewardsAndContexts(data, data[Keys.Wallets.Value] is not { } wallets || ReadWalletsFromJson(wallets));

    private void SetDone(bool isDone)
    {
        foreach (QuorPurchasedContextProfile bought in _terminated)
            bought.Done = isDone;
    }
}

/// <summary>Rewards the friends who invited the player.</summary>
public sealed class QuorGodFathersPurchaseRestRequest() : QuorBasePurchaseRestRequest(QuorServer.Actions.PurchaseGodFathersAction)
{
    /// <summary>
    /// Changes nothing in the profile beforehand, so there is nothing to revert on failure.
    /// </summary>
    public bool Perform(QuorPurchaseContext[] contexts, QuorHttpRestRequestPool? requestPool) => Send(contexts, requestPool);

    /// <summary>Accepts every response, because there is nothing to read.</summary>
    protected override bool Read(HttpResponse response) => true;
}

/// <summary>Asks the services to add to the player's balance.</summary>
public sealed class QuorAddMoneyRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.MoneyEndPoint,
        QuorServer.Actions.AddMoneyAction
    )
{
    /// <summary>
    /// Remembered from Perform, because Read takes only an amount from the response and needs to
    /// know which currency it belongs to.
    /// </summary>
    private Consumable _currency;

    public ConsumablesDictionary WalletConsumables { get; } = [];

    public bool Perform(Consumable currency, float amount, QuorHttpRestRequestPool? requestPool)
    {
        _currency = currency;
        SetParameters(new Hashtable { [Keys.Value.Value] = amount, [Keys.Currency.Value] = currency });
        return Perform(requestPool);
    }

    protected override bool Read(HttpResponse response)
    {
        // A response that can't be parsed or has no value fails and leaves WalletConsumables as it
        // was.
        if (Parse(response)?[Keys.Value.Value] is not { } value)
            return false;
        // Replaces the entry for the currency instead of adding to it: a response with 500 gives
        // 500, whatever amount was requested.
        WalletConsumables[_currency] = value.AsFloat;
        return true;
    }
}
