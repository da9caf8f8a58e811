/// <summary>The occasion on which rewards are given.</summary>
public enum RewardDeliveryType : byte
{
    Instant = 0,
    Daily = 1,
    Final = 2,
    Challenge = 3,
    Purchase = 4,
    Social = 5,
    Complete = 6,
    LevelUp = 7,
    Achievement = 8,
    Tutorial = 9,
    LoyaltyProgram = 10,
    League = 11,
    PreRegistration = 12,
    LeagueLegend = 13,
    GPEvent = 14,

    /// <summary>Not specified.</summary>
    Count = 15,
}
