namespace Zorvik.Kivo.Player.Ads;

/// <summary>The rewarded adverts of a player, as the backend stores them.</summary>
public sealed class KivoAdsProfile
{
    // Created by the first update after each sign-in, so listeners must subscribe again then.
    public KivoMainMenuAdData? MainMenuAd { get; private set; }
    public KivoBoostDuelRewardsAdData? BoostDuelRewardsAd { get; private set; }
    public KivoDailyGiftAdData? DailyGiftAd { get; private set; }
    public KivoSkipChallengeAdData? SkipChallengeAd { get; private set; }

    public KivoAdData? GetAdData(KivoAdType adType) =>
        adType switch
        {
            KivoAdType.MainMenu => MainMenuAd,
            KivoAdType.BoostDuelRewards => BoostDuelRewardsAd,
            KivoAdType.DailyGift => DailyGiftAd,
            KivoAdType.SkipChallenge => SkipChallengeAd,
            _ => throw KivoAdsTools.Unknown(adType),
        };

    public void Clear()
    {
        foreach (KivoAdData? ad in new KivoAdData?[] { MainMenuAd, BoostDuelRewardsAd, DailyGiftAd, SkipChallengeAd })
            ad?.Clear();
        MainMenuAd = null;
        BoostDuelRewardsAd = null;
        DailyGiftAd = null;
        SkipChallengeAd = null;
    }

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (
            (MainMenuAd ??= new()).SetFromJSON(playerJSON)
            && (BoostDuelRewardsAd ??= new()).SetFromJSON(playerJSON)
            && (DailyGiftAd ??= new()).SetFromJSON(playerJSON)
            && (SkipChallengeAd ??= new()).SetFromJSON(playerJSON)
        )
            return true;
        Logger.LogError(nameof(KivoAdsProfile), "An error happened while parsing ads data.");
        return false;
    }
}

/// <summary>Maps the types of adverts to their rewards.</summary>
public static class KivoAdsTools
{
    private static readonly Dictionary<KivoAdType, KivoAdRewardType[]> _rewardsTypes = new()
    {
        [KivoAdType.MainMenu] = [KivoAdRewardType.KivoTickets],
        [KivoAdType.BoostDuelRewards] = [KivoAdRewardType.BoostDuelRewardsPercentage],
        [KivoAdType.DailyGift] = [KivoAdRewardType.Part],
        [KivoAdType.SkipChallenge] = [KivoAdRewardType.SkipChallenge],
        [KivoAdType.SingleInterstitial] = [],
    };

    /// <summary>Returns whether players watch this type of advert for a reward.</summary>
    public static bool IsIncentive(KivoAdType adType) => GetRewardsTypes(adType).Length > 0;

    public static KivoAdRewardType[] GetRewardsTypes(KivoAdType adType) =>
        _rewardsTypes.TryGetValue(adType, out KivoAdRewardType[]? types) ? types : throw Unknown(adType);

    internal static NotImplementedException Unknown(KivoAdType adType) => new($"Ad type {adType} is not handled !");
}
