/*
 * Fills the card of one league with images, name, entry points and rewards, from LeagueDatabase
 * and the current MapElementCatalog. The profile overload passes the player's level on without a
 * highlight. Where the catalog has no data, the labels for points and rewards are hidden.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>One league: its name, the points that lead into it, and what reaching it brings.</summary>
public sealed class UILeagueInfo : ILeagueUIBehaviour
{
    [Authored] internal LeagueImage _leagueImage = null!;
    [Authored] internal LocalizedRichText _leagueText = null!;
    [Authored] internal Label _leagueUpPoints = null!;
    [Authored] internal Label[] _accessRewardsTexts = [];
    [Authored] internal Color _highlightColor = Color.White;
    [Authored] internal Image _highlightImage = null!;
    [Authored] internal LeagueBackgroundImage _backgroundImage = null!;

    public override void Init(QuorLeagueProfile? leagueProfile)
    {
        if (leagueProfile is not null) Init(leagueProfile.LeagueLevel, isHighlighted: false);
    }

    public void Init(LeagueLevel level, bool isHighlighted)
    {
        _leagueImage.SetupLeagueImage(isActive: true, level);
        _backgroundImage.SetupLeagueBackground(isActive: true, level);
        if (LeagueDatabase?.GetLeagueData(active: true, level) is { } look) _leagueText.SetUniqueId(look.LeagueLocalizedString.Identifier);
        MapElementCatalog? map = MapElementCatalog.Current;
        // The points that lead into a league are the UpPoints of the one below it, hence level -
        // 1. Starter has none below, so its label is hidden.
        League? below = level > LeagueLevel.Starter ? map?.FindLeague(level - 1) : null;
        _leagueUpPoints.SceneObject.SetActive(below is not null);
        if (below is not null) _leagueUpPoints.Text = $"{FormatHelper.GetConsumableIcon(Consumable.CupPoint)} {FormatHelper.FormatLeaguePoints(below.UpPoints)}+";
        List<Reward> rewards = map?.FindLeague(level)?.Rewards ?? [];
        // The number of labels is fixed: with 3 labels and 2 rewards the third is hidden, and with
        // 4 rewards the fourth isn't shown.
        for (int i = 0; i < _accessRewardsTexts.Length; i++)
        {
            _accessRewardsTexts[i].SceneObject.SetActive(i < rewards.Count);
            if (i < rewards.Count) _accessRewardsTexts[i].Text = rewards[i].GetRewardStringWithIcon();
        }
        if (isHighlighted) _highlightImage.Color = _highlightColor;
    }
}
