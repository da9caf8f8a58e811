using Purchase;
using Zorvik.Serialization;

/// <summary>Distinguishes players who have paid from those who haven't.</summary>
public sealed class PayerCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal bool _hasPaid;

    [DtdSerializeField]
    internal float _hoursSinceLastPayment;

    public enum ValidationType
    {
        Payment = 0,

        /// <summary>The last purchase was less than the set number of hours ago.</summary>
        LastPurchase = 1,
    }

    public override bool Evaluate() =>
        _invertCondition
        ^ _validationType switch
        {
            ValidationType.Payment => _hasPaid == PurchaseHelper.HasMadeRealPurchase(GameManager.TryGetInstance?.PlayerProfile),
            ValidationType.LastPurchase => HasPaidRecently(),
            _ => false,
        };

    private bool HasPaidRecently()
    {
        DateTime date = PurchaseHelper.GetLastRealPurchaseDate(GameManager.TryGetInstance?.PlayerProfile);
        return date > DateTime.MinValue && (ZorvikTime.UtcNow - date).TotalHours < _hoursSinceLastPayment;
    }
}
