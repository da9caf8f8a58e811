namespace Zorvik.Kivo.Player.Ads;

/// <summary>The occasions on which players can or must watch an advert.</summary>
public enum KivoAdType
{
    MainMenu = 0,
    BoostDuelRewards = 1,
    DailyGift = 2,
    SkipChallenge = 3,
    SingleInterstitial = 100,
}

/// <summary>What a player has to wait for until the next advert.</summary>
public enum KivoAdCooldownType
{
    Time = 0,
    Duels = 1,
    Loading = 2,
}

public enum KivoAdRewardType
{
    KivoTickets = 0,
    ResourcePoints = 1,
    BoostDuelRewardsPercentage = 2,
    Part = 3,
    SkipChallenge = 4,
}
