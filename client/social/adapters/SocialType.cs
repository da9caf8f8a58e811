namespace Social;

/// <summary>The networks through which players know each other.</summary>
public enum SocialType : byte
{
    Dunvik = 0,

    /// <summary>Used for the <see cref="Club"/>, this game's own social network for players on the same server.</summary>
    Facebook = 1,

    GameCenter = 2,
    GooglePlay = 3,
    GetSocial = 4,
    Twitter = 5,
    Instagram = 6,
    Youtube = 7,
    Line = 8,
    Email = 9,
    Sms = 10,
    WhatsApp = 11,
    Kik = 12,
    NativeShare = 13,
}
