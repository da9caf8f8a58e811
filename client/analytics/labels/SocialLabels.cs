using Social;

namespace Analytics;

/// <summary>Networks and ways of communication.</summary>
public sealed record SocialPlatformType : AnalyticsLabel
{
    public static readonly SocialPlatformType Dunvik = new("DUNVIK"), Facebook = new("FACEBOOK"), GameCenter = new("GAMECENTER"),
        GooglePlay = new("GOOGLEPLAY"), GetSocial = new("GETSOCIAL"), Twitter = new("TWITTER"), Instagram = new("INSTAGRAM"),
        Youtube = new("YOUTUBE"), Line = new("LINE"), Email = new("EMAIL"), Sms = new("SMS"), WhatsApp = new("WHATSAPP"), Kik = new("KIK");

    private SocialPlatformType(string value) : base(value)
    {
    }

    public static SocialPlatformType Of(SocialType network) => network switch
    {
        SocialType.Facebook => Facebook,
        SocialType.GameCenter => GameCenter,
        SocialType.GooglePlay => GooglePlay,
        SocialType.GetSocial => GetSocial,
        SocialType.Twitter => Twitter,
        SocialType.Instagram => Instagram,
        SocialType.Youtube => Youtube,
        SocialType.Line => Line,
        SocialType.Email => Email,
        SocialType.Sms => Sms,
        SocialType.WhatsApp => WhatsApp,
        SocialType.Kik => Kik,
        _ => Dunvik,
    };
}

/// <summary>The service that sends an invitation.</summary>
public sealed record SmartInviteHandler : AnalyticsLabel
{
    public static readonly SmartInviteHandler Facebook = new("FACEBOOK"), GetSocial = new("GETSOCIAL");

    private SmartInviteHandler(string value) : base(value)
    {
    }
}

/// <summary>What the player did when the game suggested visiting a social network or sharing a post.</summary>
public sealed record SocialCarouselAction : AnalyticsLabel
{
    public static readonly SocialCarouselAction Visit = new("VISIT"), Share = new("SHARE"), Unknown = new("UNKNOWN");

    private SocialCarouselAction(string value) : base(value)
    {
    }
}

/// <summary>The player's gender; empty if a network doesn't provide it.</summary>
public sealed record GenderType : AnalyticsLabel
{
    public static readonly GenderType Male = new("MALE"), Female = new("FEMALE"), Unknown = new("");

    private GenderType(string value) : base(value)
    {
    }
}

/// <summary>An interaction between two players.</summary>
public sealed record AnalyticsSocialInteractionType : AnalyticsLabel
{
    public static readonly AnalyticsSocialInteractionType None = new("None"), InviteSent = new("InviteSent"), InviteAccepted = new("InviteAccepted"),
        Share = new("Share");

    private AnalyticsSocialInteractionType(string value) : base(value)
    {
    }
}

/// <summary>The subject of a post.</summary>
public sealed record SocialCarouselContext : AnalyticsLabel
{
    public static readonly SocialCarouselContext SoloRaceThreeStars = new("SOLORACETHREESTARS"), ChampionshipWon = new("CHAMPIONSHIPWON"),
        LevelUp = new("LEVELUP"), Unknown = new("UNKNOWN");

    private SocialCarouselContext(string value) : base("CONTEXT_" + value)
    {
    }
}

/// <summary>The part of the game from which a social network was connected.</summary>
public sealed record SocialConnectionContext : AnalyticsLabel
{
    public static readonly SocialConnectionContext AutoConnect = new("AUTOCONNECT"), SocialMenu = new("SOCIALMENU"), OptionMenu = new("OPTIONMENU"),
        Share = new("SHARE"), SocialEngineerMenu = new("SOCIALENGINEERMENU"), FriendLeaderboard = new("FRIENDLEADERBOARD"),
        Tutorial = new("TUTORIAL"), Header = new("HEADER"), LoyaltyProgram = new("LOYALTYPROGRAM"), VsFriends = new("VSFRIENDS");

    private SocialConnectionContext(string value) : base("SOCIALCONNECTION_" + value)
    {
    }
}

/// <summary>The part of the game from which a friend was invited.</summary>
public sealed record SocialInviteContext : AnalyticsLabel
{
    public static readonly SocialInviteContext SocialMenu = new("SOCIALMENU");

    private SocialInviteContext(string value) : base("SOCIALINVITE_" + value)
    {
    }
}
