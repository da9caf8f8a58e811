/*
 * Keeps the list of active discounts, calls CheckTime on them about once a second and mirrors
 * their ids in the stored preferences. After a signed connection, Restore runs as soon as the
 * database is loaded: it first reads the stored discounts, then offers the current one. Discounts
 * to be removed are only marked; OnFrame then takes them off the list, notifies the listeners and
 * stores the list again. Storage has two levels: CurrentDiscountsKey contains the ids, and each id
 * is the key of an entry with the details.
 */
using System.Globalization;
using Database;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

/// <summary>Manages temporary discounts. They are stored on the device, so that they continue after a restart.</summary>
public sealed partial class DiscountManager : Singleton<DiscountManager>
{
    public const string CurrentDiscountsKey = "CurrentDiscounts";
    public const string DiscountEndPushKey = "DiscountEnd";

    /// <summary>Mask that removes the two bits in which a stored date contains its <see cref="DateTimeKind"/>.</summary>
    private const long TicksMask = 0x3FFF_FFFF_FFFF_FFFF;

    private const float CheckSeconds = 1f;

    private readonly List<DiscountContainer> _activeDiscounts = [];
    private readonly List<DiscountContainer> _discountsToRemove = [];
    private float _secondsToCheck;
    private Listeners<Action<DiscountContainer>> _onNewDiscountAppeared;
    private Listeners<Action<DiscountContainer>> _onDiscountFinished;

    public event Action<DiscountContainer> OnNewDiscountAppeared
    {
        add => _onNewDiscountAppeared.Add(value);
        remove => _onNewDiscountAppeared.Remove(value);
    }

    public event Action<DiscountContainer> OnDiscountFinished
    {
        add => _onDiscountFinished.Add(value);
        remove => _onDiscountFinished.Remove(value);
    }

    /// <summary>The current discounts, without duplicates.</summary>
    public IReadOnlyList<DiscountContainer> ActiveDiscounts => _activeDiscounts;

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;
    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Returns whether general offers may be advertised. Discounts take precedence.</summary>
    public bool CanDisplayGenericDiscount() => _activeDiscounts.Count == 0;

    public DiscountContainer? FindActive(string discountId) =>
        _activeDiscounts.Find(discount => discount.DiscountContainerID == discountId);

    public void OnConnectionEstablished(IPlayerProfile? profile, bool isSigned)
    {
        if (!isSigned || DatabaseManager.TryGetInstance is not { } database)
            return;
        // Restore reads the discounts from storage again. Entries left in the list would make it
        // skip the stored ones with the same id.
        _activeDiscounts.Clear();
        // Unsubscribing first keeps Restore registered at most once when connections are
        // established repeatedly before the database is loaded.
        database.LoadedEvent -= Restore;
        if (database.IsDatabaseLoaded)
            Restore();
        else
            database.LoadedEvent += Restore;
    }

    /// <summary>Restores the stored discounts. Invalid entries are ignored.</summary>
    public void RetrieveActiveDiscounts()
    {
        if (!StoredPrefsHelper.TryGetString(CurrentDiscountsKey, out string? stored))
            return;
        foreach (string id in stored.Split(DiscountContainer.FieldSeparator))
        {
            // The stored list ends with a separator, so the last id is empty; ReadStored returns
            // null for it.
            if (FindActive(id) is not null || ReadStored(id) is not { } discount || IsForEvent(discount))
                continue;
            if (discount.EndDate > ZorvikTime.UtcNow)
                AddContainerToActive(discount);
            else
                StoredPrefsHelper.DeleteKey(id);
        }
        // Writes back only what is active now, so the ids of ended, unreadable and event discounts
        // leave the stored list.
        SetActiveDiscountsToStoredPrefs();
    }

    /// <summary>
    /// Ignores a discount whose id is already active. The list isn't stored here; the caller does
    /// that with SetActiveDiscountsToStoredPrefs.
    /// </summary>
    public void AddContainerToActive(DiscountContainer container)
    {
        if (FindActive(container.DiscountContainerID) is null)
            _activeDiscounts.Add(container);
    }

    public void SetActiveDiscountsToStoredPrefs() =>
        StoredPrefsHelper.SetString(
            CurrentDiscountsKey,
            string.Concat(_activeDiscounts.Select(static discount => discount.DiscountContainerID + DiscountContainer.FieldSeparator))
        );

    /// <summary>Removes the discount in this frame or the next one.</summary>
    public void MarkDiscountToRemove(DiscountContainer container)
    {
        container.CancelReminder();
        // Only queued, because OnFrame may be enumerating _activeDiscounts when this is called.
        _discountsToRemove.Add(container);
    }

    public static void RemoveDiscount(DiscountContainer? container) => container?.StopTimer(shouldRemoveDiscount: true);

    /// <summary>Replaces a discount with a custom one, which the caller has to set up.</summary>
    public CustomDiscount ReplaceDiscountWithCustomVersion(DiscountContainer container)
    {
        // A container that was never in the list is accepted too, as Remove then does nothing. The
        // list isn't stored here.
        _activeDiscounts.Remove(container);
        container.StopTimer(shouldRemoveDiscount: false);
        var custom = new CustomDiscount(container);
        _activeDiscounts.Add(custom);
        return custom;
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        if (Connection is not { } connection)
            return;
        connection.ConnectionHandler += OnConnectionEstablished;
        connection.DisconnectionHandler += OnDisconnection;
        // The player may already have signed in before the handler was registered, and the event
        // for that connection would have been missed.
        if (game.PlayerProfile is { } player && player.IsSigned())
            OnConnectionEstablished(player, isSigned: true);
    }

    protected override void OnFrame()
    {
        _secondsToCheck -= Clock.FrameTime;
        if (_secondsToCheck <= 0f)
        {
            _secondsToCheck = CheckSeconds;
            foreach (DiscountContainer discount in _activeDiscounts)
                discount.CheckTime();
        }
        // Comes after the loop, since removing an entry during the enumeration would make it
        // throw.
        if (_discountsToRemove.Count > 0)
            RemoveMarked();
        if (_isMessagePending)
            ShowDiscount();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        if (Connection is { } connection)
        {
            connection.ConnectionHandler -= OnConnectionEstablished;
            connection.DisconnectionHandler -= OnDisconnection;
        }
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= Restore;
        base.OnDestroy();
    }

    /// <summary>Reads a stored discount. Returns null if the entry is missing or can't be read.</summary>
    private static DiscountContainer? ReadStored(string id)
    {
        if (id.Length == 0 || !StoredPrefsHelper.TryGetString(id, out string? entry))
            return null;
        // Entries from older versions lack the first field, the id of an included item.
        string[] fields = entry.Split(DiscountContainer.FieldSeparator);
        if (fields.Length == 4)
            fields = ["", .. fields];
        // Both formats now have the same order: extra pack, image, end date, percentage, title.
        // The range is checked because the DateTime constructor throws for more than
        // MaxValue.Ticks.
        if (
            fields.Length != 5
            || !long.TryParse(fields[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out long date)
            || (date & TicksMask) > DateTime.MaxValue.Ticks
        )
            return null;
        // An unreadable percentage becomes 0 and doesn't invalidate the entry; FindOldPrice then
        // returns the price unchanged.
        _ = int.TryParse(fields[3], NumberStyles.Integer, CultureInfo.InvariantCulture, out int percent);
        string pack = id.Split(DiscountContainer.IdSeparator)[0];
        // The type isn't part of the entry. It is InAppPurchase only if the catalog knows the pack
        // as a store offer and not as a bundle; without a catalog, it is InGame.
        DiscountType type =
            Purchases is { } catalog && !catalog.ContainsBundle(pack) && catalog.ContainsStore(pack)
                ? DiscountType.InAppPurchase
                : DiscountType.InGame;
        return new DiscountContainer(
            type,
            pack,
            fields[0],
            fields[1],
            new DateTime(date & TicksMask, DateTimeKind.Utc),
            percent,
            fields[4]
        );
    }

    /// <summary>Returns whether the discount belongs to an event. After a restart, the event itself offers the discount again.</summary>
    private static bool IsForEvent(DiscountContainer discount) =>
        Purchases is { } catalog
        && catalog.ContainsBundle(discount.PackID)
        && catalog.GetModifierInput(discount.PackID) == ModifierInputType.EventTier;

    private void Restore()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= Restore;
        RetrieveActiveDiscounts();
        // Comes second, so that Offer finds a restored discount and rebuilds it instead of
        // creating another.
        RetrieveCurrentDiscounts();
    }

    private void RemoveMarked()
    {
        // Handlers may mark further discounts. Thanks to the copy, those go into the emptied list
        // and are handled in a later frame.
        DiscountContainer[] ended = [.. _discountsToRemove];
        _discountsToRemove.Clear();
        foreach (DiscountContainer discount in ended)
        {
            // A discount that was marked twice, or replaced in the meantime, is no longer in the
            // list and isn't reported again.
            if (!_activeDiscounts.Remove(discount))
                continue;
            Utils.InvokeEach(_onDiscountFinished.Alive, handler => handler(discount));
            // A purchase in progress keeps the message open, because its result is still shown
            // there.
            if (!_isPurchaseOngoing)
                CloseMessage();
            // The discount's own entry isn't deleted; Offer reads it to refuse the same offer
            // again.
            SetActiveDiscountsToStoredPrefs();
        }
    }
}
