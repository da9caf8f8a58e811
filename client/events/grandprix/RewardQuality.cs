namespace Zorvik.Kivo.Event;

/// <summary>The quality of a reward tier.</summary>
public enum RewardQuality
{
    BRONZE = 0,
    SILVER = 1,
    GOLD = 2,
    NONE = 3,
    Count = 4,
}
