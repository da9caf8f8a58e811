using GameSettings;
using Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the requests to share something, and the texts of the posts.</summary>
internal static class IncentiveRecords
{
    private const string LevelPost = "LEVELUP", ChampionshipPost = "CHAMPIONSHIP";

    public static List<PublicationParameters> Posts =>
        [.. new[] { LevelPost, ChampionshipPost }.Select(static name => new PublicationParameters
        {
            _uniqueID = name, _shouldUseMessage = true, _messageText = new LocalizedString($"SOCIAL_POST_{name}"),
        })];

    /// <summary>Creates empty settings, because there is no page to follow and no platform for posts.</summary>
    public static IncentivizationSettings Build() => new();
}
