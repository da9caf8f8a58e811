/// <summary>Where a change of the player's balances comes from.</summary>
public enum CurrencyProvider
{
    Debug = 0,
    Challenge = 1,
    LevelUp = 2,
    Purchase = 3,
    VideoAds = 4,
    LoyaltyProgram = 5,
    Tutorial = 6,
    EventComplete = 7,
    EventDailyReward = 8,
    EventFinalReward = 9,
    RaceReward = 10,
    Achievement = 11,
    League = 12,
    PreRegistration = 13,
    GrandPrix = 14,
}
