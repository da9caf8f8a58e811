using Purchase;
using Zorvik.Common.Player;
using Zorvik.Serialization;

/// <summary>Compares the player's level, stars or balance, or the current date, with a threshold.</summary>
public sealed class NumericCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal NumericComparison _comparison;

    [DtdSerializeField]
    internal float _level;

    [DtdSerializeField]
    internal float _stars;

    [DtdSerializeField]
    internal float _currencyAmount;

    [DtdSerializeField]
    internal Consumable _currencyType = Consumable.Count;

    [DtdSerializeField]
    internal string _purchasableUniqueId = "";

    [DtdSerializeField]
    internal PurchasableComparison _purchasableComparison;

    [DtdSerializeField]
    internal DateTime _date = DateTime.Now;

    public enum ValidationType
    {
        Level = 0,
        Stars = 1,
        CurrencyInWallet = 2,
        CurrencyInWalletComparedToPurchasable = 3,
        Date = 4,
    }

    public enum NumericComparison
    {
        Equals = 0,
        Greater = 1,
        GreaterOrEquals = 2,
        Less = 3,
        LessOrEquals = 4,
    }

    public enum PurchasableComparison
    {
        Less = 0,
        Greater = 1,
    }

    private static IPlayerProfile Player => GameManager.Instance.PlayerProfile!;

    public override bool Evaluate() =>
        _validationType switch
        {
            ValidationType.Level => EvaluateComparison(_comparison, QuorPlayerHelper.GetCurrentLevel(), _level) ^ _invertCondition,
            ValidationType.Stars => EvaluateStars() ^ _invertCondition,
            ValidationType.CurrencyInWallet => EvaluateBalance() ^ _invertCondition,
            ValidationType.Date => EvaluateDate(_comparison, ZorvikTime.UtcNow, _date) ^ _invertCondition,
            ValidationType.CurrencyInWalletComparedToPurchasable => EvaluatePurchasable() ^ _invertCondition,
            _ => false,
        };

    public static bool EvaluateComparison(NumericComparison comparison, float x, float y) => Compare(comparison, x, y);

    public static bool EvaluateDate(NumericComparison comparison, DateTime a, DateTime b) => Compare(comparison, a, b);

    private static bool Compare<T>(NumericComparison comparison, T x, T y)
        where T : struct, IComparable<T>
    {
        return comparison switch
        {
            NumericComparison.Equals => x.CompareTo(y) == 0,
            NumericComparison.Greater => x.CompareTo(y) > 0,
            NumericComparison.GreaterOrEquals => x.CompareTo(y) >= 0,
            NumericComparison.Less => x.CompareTo(y) < 0,
            NumericComparison.LessOrEquals => x.CompareTo(y) <= 0,
            _ => false,
        };
    }

    private bool EvaluateBalance() => EvaluateComparison(_comparison, Player.WalletProfile.GetCurrency(_currencyType), _currencyAmount);

    /// <summary>Compares the player's balance with an item's price. The difference must be at least `_currencyAmount`.</summary>
    private bool EvaluatePurchasable()
    {
        if (!PurchaseHelper.GetPrices(_purchasableUniqueId).TryGetValue(_currencyType, out float price))
            return false;
        float owned = Player.WalletProfile.GetCurrency(_currencyType);
        return _purchasableComparison == PurchasableComparison.Greater
            ? owned >= price + _currencyAmount
            : owned <= price - _currencyAmount;
    }

    /// <summary>Compares the player's stars. The number is 0 until the career has been loaded.</summary>
    private bool EvaluateStars() => EvaluateComparison(_comparison, QuorPlayerProgressionHelper.FindProfile()?.Stars ?? 0, _stars);
}
