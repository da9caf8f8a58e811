using Social;
using Zorvik.Kivo.Analytics;

namespace Analytics;

/// <summary>Counts what players do outside of races.</summary>
public abstract class UserService
{
    /// <summary>The backend has a new account for this device.</summary>
    public abstract void UserRegistration(string userId);

    public abstract void SocialNetworkConnected(PlayerData player, SocialType network, SocialConnectionContext context);

    /// <summary>The player has accepted the terms of use.</summary>
    public abstract void AcceptEULA(PlayerData player);

    public abstract void UserMessageOpened(PlayerData player, AnalyticsUserMessageParameters message);

    public abstract void UserProgression(PlayerData player, AnalyticsRaceProgressionParameters parameters);

    public abstract void LeagueChanged(PlayerData player, LeagueChange change);

    public abstract void LevelUp(PlayerData player, int newLevel);
    public abstract void WatchVideoAd(PlayerData player, AnalyticsWatchVideoAdParameters parameters, string attributionEventToken);
    public abstract void ClickedAd(PlayerData player, AnalyticsWatchVideoAdParameters parameters);

    public abstract void EquipPart(PlayerData player, RnDPartParameters part);
    public abstract void UpgradePart(PlayerData player, RnDPartUpgradedParameters part);
    public abstract void RecyclePart(PlayerData player, RnDPartRecycledParameters part);
}

/// <summary>Who stays in his league counts as one who fell.</summary>
public enum LeagueChange
{
    Up = 0,
    Down = 1,
}

/// <summary>A message to the player, and what the player did with it.</summary>
public sealed record AnalyticsUserMessageParameters(string MessageName, UserMessageResponseType Response);

public enum UserMessageResponseType
{
    /// <summary>The player followed its link.</summary>
    Accepted = 0,
    Closed = 1,
}

/// <summary>What a post was about, in the words of the analytics.</summary>
public sealed record SocialCarouselContext
{
    private SocialCarouselContext(string value) => Value = $"CONTEXT_{value}";

    public static SocialCarouselContext ChampionshipWon { get; } = new("CHAMPIONSHIPWON");
    public static SocialCarouselContext LevelUp { get; } = new("LEVELUP");

    public string Value { get; }
}

/// <summary>Where a network was connected, in the words of the analytics.</summary>
public sealed record SocialConnectionContext
{
    private SocialConnectionContext(string value) => Value = $"SOCIALCONNECTION_{value}";

    public static SocialConnectionContext Header { get; } = new("HEADER");
    public static SocialConnectionContext Share { get; } = new("SHARE");
    public static SocialConnectionContext SocialMenu { get; } = new("SOCIALMENU");

    public string Value { get; }
}
