using System.Globalization;
using Purchase;
using Zorvik.Notifications;

/// <summary>What defines the price of a discounted item.</summary>
public enum DiscountType
{
    /// <summary>The store, for one of its offers.</summary>
    InAppPurchase = 0,

    /// <summary>The purchase catalog, for a bundle.</summary>
    InGame = 1,

    /// <summary>The creator of the discount, which also runs the purchase.</summary>
    Custom = 2,
}

/// <summary>An item that costs less until a date.</summary>
public class DiscountContainer
{
    public const char FieldSeparator = ';';
    public const char IdSeparator = '_';

    private const string ReminderUID = "DISCOUNTENDSOON";

    /// <summary>Seconds between the reminder and the end of the discount.</summary>
    private const int ReminderSeconds = 3600;

    private bool _isRunning;
    private bool _isReminderSet;

    /// <param name="packID">Id of a bundle or an offer.</param>
    /// <param name="extraPackID">Id of an included item; empty if there is none.</param>
    /// <param name="endDate">In UTC. A date in the past ends the discount immediately.</param>
    /// <param name="discountPercent">0 isn't displayed.</param>
    /// <param name="localizedTitle">The id of a text, or the title itself.</param>
    public DiscountContainer(
        DiscountType type,
        string packID,
        string extraPackID,
        string imageID,
        DateTime endDate,
        int discountPercent,
        string localizedTitle
    )
    {
        Type = type;
        PackID = packID;
        ExtraPackID = extraPackID;
        ImageID = imageID;
        EndDate = endDate;
        DiscountPercent = discountPercent;
        LocalizedTitle = localizedTitle;
        _isRunning = true;
        CheckTime();
    }

    public DiscountType Type { get; private protected set; }
    public string PackID { get; }
    public string ExtraPackID { get; }
    public string ImageID { get; }
    public DateTime EndDate { get; }
    public int DiscountPercent { get; }
    public string LocalizedTitle { get; }
    public string DiscountContainerID => MakeID(PackID, ExtraPackID);

    private string ReminderValue => $"{PackID}/{ExtraPackID}";

    public static string MakeID(string packID, string extraPackID) => $"{packID}{IdSeparator}{extraPackID}";

    /// <summary>Returns the remaining time in whole seconds; negative when it is over.</summary>
    public int GetDuration() => (int)Math.Clamp((EndDate - ZorvikTime.UtcNow).TotalSeconds, int.MinValue, int.MaxValue);

    /// <param name="shouldRemoveDiscount">Whether the discount is also removed from the player's discounts.</param>
    public void StopTimer(bool shouldRemoveDiscount)
    {
        _isRunning = false;
        if (shouldRemoveDiscount)
            DiscountManager.TryGetInstance?.MarkDiscountToRemove(this);
    }

    /// <summary>Returns the discount as it is stored on the device.</summary>
    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{ExtraPackID}{FieldSeparator}{ImageID}{FieldSeparator}{EndDate.ToBinary()}{FieldSeparator}{DiscountPercent}{FieldSeparator}{LocalizedTitle}"
        );

    /// <summary>Called once per second while the discount is active.</summary>
    internal void CheckTime()
    {
        if (!_isRunning)
            return;
        if (EndDate <= ZorvikTime.UtcNow)
            StopTimer(shouldRemoveDiscount: true);
        else if (!_isReminderSet && PushManager.NotifAgreed)
            ScheduleReminder(PushManager.Instance);
    }

    internal void CancelReminder() => PushManager.TryGetInstance?.CancelPush(DiscountManager.DiscountEndPushKey, ReminderValue);

    private void ScheduleReminder(PushManager pushes)
    {
        _isReminderSet = true;
        int delay = GetDuration() - ReminderSeconds;
        if (delay >= 1)
            pushes.Push(ReminderUID, delay, DiscountManager.DiscountEndPushKey, ReminderValue);
    }
}

/// <summary>A discount whose creator defines both prices and runs the purchase.</summary>
public sealed class CustomDiscount(DiscountContainer container)
    : DiscountContainer(
        container.Type,
        container.PackID,
        container.ExtraPackID,
        container.ImageID,
        container.EndDate,
        container.DiscountPercent,
        container.LocalizedTitle
    )
{
    /// <summary>Buys the item, and calls the given callback once with the result.</summary>
    public Action<CustomDiscount, Action<PurchaseResult>>? DiscountPurchaseCallback { get; private set; }

    public QuorPurchaseContext? PurchaseContext { get; private set; }

    /// <summary>The same purchase at its usual price.</summary>
    public QuorPurchaseContext? UnmodifiedPurchaseContext { get; private set; }

    public void SetupCustomDiscount(
        Action<CustomDiscount, Action<PurchaseResult>> purchaseCallback,
        QuorPurchaseContext purchaseContext,
        QuorPurchaseContext unmodifiedPurchaseContext
    )
    {
        DiscountPurchaseCallback = purchaseCallback;
        PurchaseContext = purchaseContext;
        UnmodifiedPurchaseContext = unmodifiedPurchaseContext;
        Type = DiscountType.Custom;
    }
}

/// <summary>Meant to check for discounts. It always behaves as if there were none.</summary>
public sealed class DiscountCondition : Condition
{
    public enum ValidationType
    {
        LastDiscountSeen = 0,
        CurrentActiveDiscount = 1,
    }

    public override bool Evaluate() => InvertCondition;
}
