/*
 * Fills a league's card from two sources: the league database gives the names, and the map catalog
 * gives the points and rewards. Both Init overloads end in the one that takes a level, so a card
 * can show any league and not just the player's own. Unassigned widgets are skipped, and if a
 * source has no entry for the level, the names or rewards keep what they showed before.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A league with its name, the points needed to reach it, and the rewards.</summary>
public sealed class UILeagueInfo : ILeagueUIBehaviour
{
    [Authored]
    internal LeagueImage? _leagueImage;

    [Authored]
    internal LocalizedRichText? _leagueText;

    [Authored]
    internal LocalizedRichText? _shortLeagueText;

    [Authored]
    internal Label? _leagueUpPoints;

    [Authored]
    internal Label?[] _accessRewardsTexts = [];

    [Authored]
    internal Color _highlightColor = Color.White;

    [Authored]
    internal Image? _highlightImage;

    [Authored]
    internal LeagueBackgroundImage? _backgroundImage;

    public override void Init(QuorLeagueProfile? leagueProfile)
    {
        // Without a profile the card is left unchanged.
        if (leagueProfile is not null)
            Init(leagueProfile.LeagueLevel, isHighlighted: false);
    }

    public void Init(LeagueLevel level, bool isHighlighted)
    {
        if (_leagueImage != null)
            _leagueImage.SetupLeagueImage(isActive: true, level);
        if (_backgroundImage != null)
            _backgroundImage.SetupLeagueBackground(isActive: true, level);
        if (LeagueDatabase?.GetLeagueData(active: true, level) is { } look)
        {
            if (_leagueText != null)
                _leagueText.SetUniqueId(look.LeagueLocalizedString.Identifier);
            if (_shortLeagueText != null)
                _shortLeagueText.SetUniqueId(look.LeagueShortLocalizedString.Identifier);
        }
        MapElementCatalog? map = MapElementCatalog.Current;
        // A league's entry price is stored as the UpPoints of the league below it, so the card for
        // level 3 reads level 2. The first league has none below; it passes null, as does a
        // missing catalog entry, and the points are hidden.
        ShowEntryPoints(level > LeagueLevel.Starter ? map?.FindLeague(level - 1) : null);
        if (map?.FindLeague(level) is { } league)
            ShowRewards(league.Rewards);
        if (isHighlighted && _highlightImage != null)
            _highlightImage.Color = _highlightColor;
    }

    /// <summary>Shows the points needed to reach the league. Hides them for the first league, where all players start.</summary>
    private void ShowEntryPoints(League? below)
    {
        if (_leagueUpPoints == null)
            return;
        _leagueUpPoints.SceneObject.SetActive(below is not null);
        if (below is not null)
        {
            _leagueUpPoints.Text =
                $"{FormatHelper.GetConsumableIcon(Consumable.CupPoint)} {FormatHelper.FormatLeaguePoints(below.UpPoints)}+";
        }
    }

    /// <summary>
    /// Rewards fill the labels in order. With three labels and two rewards the third label is
    /// hidden; with five rewards the last two aren't shown.
    /// </summary>
    private void ShowRewards(List<Reward> rewards)
    {
        for (int i = 0; i < _accessRewardsTexts.Length; i++)
        {
            if (_accessRewardsTexts[i] is not { } text || text == null)
                continue;
            text.SceneObject.SetActive(i < rewards.Count);
            if (i < rewards.Count)
                text.Text = rewards[i].GetRewardStringWithIcon();
        }
    }
}
