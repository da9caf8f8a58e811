using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.TargetingMessage;
using Zorvik.Serialization;

namespace Kivo.Catalogs.TargetingMessage;

/// <summary>Detects a move to a lower league, which has a higher number. Never met, because nothing reports such moves.</summary>
public sealed class ChangedLeagueCondition : ITargetingMessageCondition
{
    private protected override bool? WithoutClock => null;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        events.ChangedLeague ? events.NewLeague >= events.PreviousLeague : null;
}

/// <summary>Checks whether the player owns any of the items.</summary>
public sealed class HasItemCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal bool _hasItem;

    [DtdSerializeField]
    internal List<string> _itemIds = [];

    private protected override bool? WithoutClock => !_hasItem;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        _itemIds.Exists(static id => InventoryHelper.IsAlreadyPossessed(id)) == _hasItem;
}

public sealed class HasPurchasedDiscountedItem : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal bool _hasPurchasedDiscountedItem;

    private protected override bool? WithoutClock => true;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        var profile = KivoPlayerProfile.Current?.TargetingProfile as KivoTargetingMessageProfile;
        bool hasPurchased = profile is { HasPurchasedDiscoutedItem: true };
        return hasPurchased == _hasPurchasedDiscountedItem;
    }
}

/// <summary>Met when the player's last purchase in the store was long enough ago.</summary>
public sealed class LastInAppPurchaseCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal int _deltaDays = int.MaxValue;

    [DtdSerializeField]
    internal int _deltaMonths = int.MaxValue;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        KivoPlayerProfile.Current is { ShopProfile.LatestIAPPurchaseDate: var last }
        && (Now - last).Days >= _deltaDays
        && MonthsSince(last) >= _deltaMonths;
}

public sealed class PlayerStatCondition : ITargetingMessageCondition
{
    public enum StatType
    {
        GPJoined = 0,
        ChallengeWon = 1,
        DistanceDriven = 2,
    }

    [DtdSerializeField]
    internal StatType _statType;

    [DtdSerializeField]
    internal int _value;

    private protected override bool? WithoutClock => null;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        long reached = _statType switch
        {
            StatType.GPJoined => KivoPlayerStats.JoinedGPEventsCount,
            StatType.ChallengeWon => KivoPlayerStats.CompletedMissionsCount,
            StatType.DistanceDriven => KivoPlayerStats.TotalDistanceDrivenMeters,
            _ => 0,
        };
        return reached >= _value;
    }
}

public sealed class RankingCondition : ITargetingMessageCondition
{
    public enum RankingTypes
    {
        CupsPoints = 0,
        CupsVariance = 1,
        maxCupsPoints = 2,
        LeagueTier = 3,
        HighestLeagueReached = 4,
        MatchsCount = 5,
        DuelsWon = 6,
        WinsLoseStreak = 7,
    }

    [DtdSerializeField]
    internal RankingTypes _rankingType;

    [DtdSerializeField]
    internal Operator _comparison = Operator.Equal;

    [DtdSerializeField]
    internal int _value;

    private protected override bool? WithoutClock => null;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        KivoPlayerRanking? ranking = KivoPlayerProfile.Current?.Ranking;
        int? number = _rankingType switch
        {
            RankingTypes.CupsPoints => ranking?.CupsPoints,
            RankingTypes.CupsVariance => ranking?.CupsVariance,
            RankingTypes.maxCupsPoints => ranking?.MaxCupsPoints,
            RankingTypes.LeagueTier => ranking?.LeagueTier,
            RankingTypes.HighestLeagueReached => ranking?.HighestLeagueReached,
            RankingTypes.MatchsCount => ranking?.MatchsCount,
            RankingTypes.DuelsWon => ranking?.DuelsWon,
            RankingTypes.WinsLoseStreak => ranking?.WinLoseStreak,
            _ => null,
        };
        return number is { } value && Compare(_comparison, value, _value);
    }
}

/// <summary>Met during a discount on a type of item or on a single one.</summary>
public sealed class ShopPromoCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal ShopContentType _promoContentType;

    [DtdSerializeField]
    internal bool _isGrouped = true;

    [DtdSerializeField]
    internal string _itemUID = "";

    public ShopContentType PromoType => _promoContentType;

    private protected override bool? WithoutClock => true;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        if (!ShopOffersManager.HasInstance)
            return true;
        if (!ShopHelpers.IsUseful(_promoContentType))
            return false;
        if (_isGrouped)
            return ShopHelpers.GetGroupedPromoByContentType(_promoContentType) is not null;
        return ShopHelpers.GetDateBasedPromoByContentId(_itemUID, ignoreDate: false) is not null;
    }
}
