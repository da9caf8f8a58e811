/*
 * Defines reward lists that add no data of their own to RewardList and leave reading, writing and
 * comparing to it. The achievement, tutorial and grand prix lists differ only in the delivery type
 * they accept and the currency provider they report. The elite league list is instead built from a
 * pack description and has no delivery type check, as RewardListFactory doesn't create it.
 */
using Purchase;

/// <summary>The rewards of an achievement.</summary>
public sealed class RewardListAchievement : RewardList
{
    public RewardListAchievement() { }

    public RewardListAchievement(RewardListAchievement other)
        : base(other) { }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.Achievement;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.Achievement;
}

/// <summary>The rewards of a tutorial.</summary>
public sealed class RewardListTutorial : RewardList
{
    public RewardListTutorial() { }

    public RewardListTutorial(RewardListTutorial other)
        : base(other) { }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.Tutorial;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.Tutorial;
}

/// <summary>The rewards of a grand prix.</summary>
public sealed class RewardListGrandPrix : RewardList
{
    public RewardListGrandPrix() { }

    public RewardListGrandPrix(RewardListGrandPrix other)
        : base(other) { }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.GPEvent;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.GrandPrix;
}

/// <summary>The rewards of a season in the elite league. They come from the catalog, not from the servers.</summary>
public sealed class RewardListEliteLeague : RewardList
{
    public RewardListEliteLeague() { }

    public RewardListEliteLeague(SpecialEventPackDescription pack)
    {
        // Both currencies are added in this order even if the pack's amount is 0, so the list has
        // two rewards for any pack.
        Rewards = [new Reward(Consumable.ResourcePoint, pack.ResourcePoints), new Reward(Consumable.KivoTicket, pack.KivoCredits)];
        // The spread makes a new collection, so adding or removing items here doesn't change the
        // pack.
        Items = [.. pack.Items];
    }

    public RewardListEliteLeague(RewardListEliteLeague other)
        : base(other) { }

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.League;
}
