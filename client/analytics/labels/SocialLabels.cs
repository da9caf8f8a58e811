/*
 * Defines the fixed names for social networks, invitations, posts and connections in analytics.
 * The types follow one pattern: a private constructor, and static instances that callers choose
 * from. Some constructors put a prefix before the text, so the reported value can be longer than
 * the one written in the field. SocialPlatformType.Of is the bridge from the game's own SocialType
 * to these names.
 */
using Social;

namespace Analytics;

/// <summary>Networks and ways of communication.</summary>
public sealed record SocialPlatformType : AnalyticsLabel
{
    /// <summary>
    /// Also the result of Of for each network that has no case of its own there.
    /// </summary>
    public static readonly SocialPlatformType Dunvik = new("DUNVIK");
    public static readonly SocialPlatformType Facebook = new("FACEBOOK");
    public static readonly SocialPlatformType GameCenter = new("GAMECENTER");
    public static readonly SocialPlatformType GooglePlay = new("GOOGLEPLAY");
    public static readonly SocialPlatformType GetSocial = new("GETSOCIAL");
    public static readonly SocialPlatformType Twitter = new("TWITTER");
    public static readonly SocialPlatformType Instagram = new("INSTAGRAM");
    public static readonly SocialPlatformType Youtube = new("YOUTUBE");
    public static readonly SocialPlatformType Line = new("LINE");
    public static readonly SocialPlatformType Email = new("EMAIL");
    public static readonly SocialPlatformType Sms = new("SMS");
    public static readonly SocialPlatformType WhatsApp = new("WHATSAPP");
    public static readonly SocialPlatformType Kik = new("KIK");

    private SocialPlatformType(string value)
        : base(value) { }

    /// <summary>
    /// Translates by name, one case per network, and returns the shared instances without creating
    /// new ones. A value without a case doesn't throw but is reported as "DUNVIK", so a network
    /// added to SocialType needs both a field and a case here to show up under its own name.
    /// </summary>
    public static SocialPlatformType Of(SocialType network) =>
        network switch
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
    /// <summary>
    /// Shares its text with SocialPlatformType.Facebook, but being of another type, it can't be
    /// passed where a platform is expected.
    /// </summary>
    public static readonly SmartInviteHandler Facebook = new("FACEBOOK");
    public static readonly SmartInviteHandler GetSocial = new("GETSOCIAL");

    private SmartInviteHandler(string value)
        : base(value) { }
}

/// <summary>What the player did when the game suggested visiting a social network or sharing a post.</summary>
public sealed record SocialCarouselAction : AnalyticsLabel
{
    public static readonly SocialCarouselAction Visit = new("VISIT");
    public static readonly SocialCarouselAction Share = new("SHARE");
    /// <summary>
    /// Reported as plain "UNKNOWN", while SocialCarouselContext.Unknown gets a prefix.
    /// </summary>
    public static readonly SocialCarouselAction Unknown = new("UNKNOWN");

    private SocialCarouselAction(string value)
        : base(value) { }
}

/// <summary>The player's gender; empty if a network doesn't provide it.</summary>
public sealed record GenderType : AnalyticsLabel
{
    public static readonly GenderType Male = new("MALE");
    public static readonly GenderType Female = new("FEMALE");
    public static readonly GenderType Unknown = new("");

    private GenderType(string value)
        : base(value) { }
}

/// <summary>An interaction between two players.</summary>
public sealed record AnalyticsSocialInteractionType : AnalyticsLabel
{
    /// <summary>
    /// None is an ordinary label with the text "None", not a null, so it is reported like the
    /// others. The texts here match the field names in case.
    /// </summary>
    public static readonly AnalyticsSocialInteractionType None = new("None");
    public static readonly AnalyticsSocialInteractionType InviteSent = new("InviteSent");
    public static readonly AnalyticsSocialInteractionType InviteAccepted = new("InviteAccepted");
    public static readonly AnalyticsSocialInteractionType Share = new("Share");

    private AnalyticsSocialInteractionType(string value)
        : base(value) { }
}

/// <summary>The subject of a post.</summary>
public sealed record SocialCarouselContext : AnalyticsLabel
{
    public static readonly SocialCarouselContext SoloRaceThreeStars = new("SOLORACETHREESTARS");
    public static readonly SocialCarouselContext ChampionshipWon = new("CHAMPIONSHIPWON");
    public static readonly SocialCarouselContext LevelUp = new("LEVELUP");
    public static readonly SocialCarouselContext Unknown = new("UNKNOWN");

    /// <summary>
    /// The prefix applies to each field, including the fallback: LevelUp becomes "CONTEXT_LEVELUP"
    /// and Unknown becomes "CONTEXT_UNKNOWN".
    /// </summary>
    private SocialCarouselContext(string value)
        : base("CONTEXT_" + value) { }
}

/// <summary>The part of the game from which a social network was connected.</summary>
public sealed record SocialConnectionContext : AnalyticsLabel
{
    public static readonly SocialConnectionContext AutoConnect = new("AUTOCONNECT");
    public static readonly SocialConnectionContext SocialMenu = new("SOCIALMENU");
    public static readonly SocialConnectionContext OptionMenu = new("OPTIONMENU");
    /// <summary>
    /// The text alone also occurs in SocialCarouselAction and, in another case, in
    /// AnalyticsSocialInteractionType. The prefix added below makes this one
    /// "SOCIALCONNECTION_SHARE".
    /// </summary>
    public static readonly SocialConnectionContext Share = new("SHARE");
    public static readonly SocialConnectionContext SocialEngineerMenu = new("SOCIALENGINEERMENU");
    public static readonly SocialConnectionContext FriendLeaderboard = new("FRIENDLEADERBOARD");
    public static readonly SocialConnectionContext Tutorial = new("TUTORIAL");
    public static readonly SocialConnectionContext Header = new("HEADER");
    public static readonly SocialConnectionContext LoyaltyProgram = new("LOYALTYPROGRAM");
    public static readonly SocialConnectionContext VsFriends = new("VSFRIENDS");

    /// <summary>
    /// Changing the prefix renames all the values of this type at once in the reported data.
    /// </summary>
    private SocialConnectionContext(string value)
        : base("SOCIALCONNECTION_" + value) { }
}

/// <summary>The part of the game from which a friend was invited.</summary>
public sealed record SocialInviteContext : AnalyticsLabel
{
    public static readonly SocialInviteContext SocialMenu = new("SOCIALMENU");

    /// <summary>
    /// The prefix separates an invitation from a connection made in the same menu: SocialMenu is
    /// "SOCIALINVITE_SOCIALMENU" here and "SOCIALCONNECTION_SOCIALMENU" in SocialConnectionContext.
    /// </summary>
    private SocialInviteContext(string value)
        : base("SOCIALINVITE_" + value) { }
}
