using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Shows all leagues side by side, or the details of one league. The player's own league is highlighted.</summary>
public sealed class AllLeaguesPanel : ILeagueUIBehaviour
{
    /// <summary>The distance between two leagues, as a fraction of the scroll range.</summary>
    private const float LevelOffset = 0.125f;

    [Authored]
    internal SceneObject? _overviewGroup;

    [Authored]
    internal SceneObject? _detailsGroup;

    /// <summary>Indexed by level.</summary>
    [Authored]
    internal UILeagueInfo?[] _leagueInfoPreviews = new UILeagueInfo?[(int)LeagueLevel.Count];

    [Authored]
    internal ScrollView? _scrollRect;

    [Authored]
    internal UILeagueInfo? _detailedLeagueInfo;

    [Authored]
    internal LeagueProgressionPanel? _progressionPanel;

    public bool IsInitialized { get; private set; }

    public override void Init(QuorLeagueProfile? profile)
    {
        IsInitialized = false;
        if (profile is null)
            return;
        for (int i = 0; i < _leagueInfoPreviews.Length; i++)
            if (_leagueInfoPreviews[i] is { } preview && preview != null)
                preview.Init((LeagueLevel)i, isHighlighted: (int)profile.LeagueLevel == i);
        // Scroll to the left or the right end, whichever is nearer to the player's league.
        if (_scrollRect != null)
            _scrollRect.HorizontalNormalizedPosition = MathF.Round((float)profile.LeagueLevel * LevelOffset);
        if (_progressionPanel != null)
            _progressionPanel.Init(profile);
        DisplayOverview();
        IsInitialized = true;
    }

    // Bound to buttons.

    public void DisplayOverview() => Show(isOverview: true);

    public void DisplayDetails(int leagueLevel)
    {
        if (_detailedLeagueInfo != null)
            _detailedLeagueInfo.Init((LeagueLevel)leagueLevel, isHighlighted: false);
        Show(isOverview: false);
    }

    public SceneObject? GetFirstSelectable() => null;

    private void Show(bool isOverview)
    {
        if (_detailsGroup != null)
            _detailsGroup.SetActive(!isOverview);
        if (_overviewGroup != null)
            _overviewGroup.SetActive(isOverview);
    }
}
