using GameSettings;
using Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes what players are asked to share, and what they would post.</summary>
internal static class IncentiveRecords
{
    private const string LevelPost = "LEVELUP", ChampionshipPost = "CHAMPIONSHIP";

    public static List<PublicationParameters> Posts =>
        [.. new[] { LevelPost, ChampionshipPost }.Select(static name => new PublicationParameters
        {
            _uniqueID = name, _shouldUseMessage = true, _messageText = new LocalizedString($"SOCIAL_POST_{name}"),
        })];

    /// <summary>Nobody is asked for anything: there is no page to follow, and no place for posts.</summary>
    public static IncentivizationSettings Build() => new();
}
