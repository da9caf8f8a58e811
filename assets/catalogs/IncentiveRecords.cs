using GameSettings;
using Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes what players are asked to follow and share, and what they then post.</summary>
internal static class IncentiveRecords
{
    private const string Site = "https://www.kivo.invalid/", LevelPost = "LEVELUP", ChampionshipPost = "CHAMPIONSHIP";

    public static List<PublicationParameters> Posts =>
        [.. new[] { LevelPost, ChampionshipPost }.Select(static name => new PublicationParameters
        {
            _uniqueID = name, _shouldUseMessage = true, _messageText = new LocalizedString($"SOCIAL_POST_{name}"),
        })];

    public static IncentivizationSettings Build() => new()
    {
        _incentives =
        [
            Follow(IncentiveType.FacebookLike, SocialType.Facebook), Follow(IncentiveType.TwitterFollow, SocialType.Twitter),
            Follow(IncentiveType.InstagramFollow, SocialType.Instagram), Follow(IncentiveType.YoutubeSubscription, SocialType.Youtube),
            new(IncentiveType.FacebookShare) { _agent = new FacebookShareAgent() },
        ],
        _contexts =
        [
            new() { _context = IncentiveContext.LevelUp, _publicationContext = PublicationContext.LevelUp, _publicationUID = LevelPost,
                _socialActionType = SocialActionType.PublicationLevelUp },
            new() { _context = IncentiveContext.PerfectChampionship, _publicationContext = PublicationContext.MediumImportant,
                _publicationUID = ChampionshipPost, _socialActionType = SocialActionType.MediumImportantShare },
        ],
    };

    private static ISocialNetworkIncentive Follow(IncentiveType type, SocialType network) => new(type)
    {
        _agent = new SocialNetworkFollowAgent { _socialType = network, _socialNetworkURL = $"{Site}follow/{(int)network}" },
    };
}
