using GameSettings;
using Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// Creates the texts of posts about the player's success, and the settings for incentives on social networks. The texts are unused, because the
/// settings contain no incentives.
/// </summary>
internal static class IncentiveRecords
{
    private const string LevelPost = "LEVELUP";
    private const string ChampionshipPost = "CHAMPIONSHIP";

    public static List<PublicationParameters> Posts =>
        new[] { LevelPost, ChampionshipPost }
            .Select(static name => new PublicationParameters
            {
                _uniqueID = name,
                _shouldUseMessage = true,
                _messageText = new LocalizedString($"SOCIAL_POST_{name}"),
            })
            .ToList();

    /// <summary>
    /// Creates settings without incentives, because players can't follow pages or publish posts in the club, the game's social network.
    /// </summary>
    public static IncentivizationSettings Build() => new();
}
