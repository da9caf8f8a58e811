using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A tier of the elite league, with a button for its season rewards.</summary>
public sealed class LeagueRewardItemElite : LeagueRewardItem
{
    [Authored]
    internal Label _leagueTitle = null!;

    [Authored]
    internal Button _rewardButton = null!;

    /// <summary>Images of the elite tiers, starting with tier 1.</summary>
    [Authored]
    internal List<Image> _eliteImages = [];

    /// <summary>Text with the placeholder "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedString _leagueNameText = new();

    private int _leagueIndex = -1;

    public void SetLeague(int leagueIndex)
    {
        _leagueIndex = leagueIndex;
        SetTitle(TextIcon.KIVOMR_ESPORT);
        _leagueTitle.Text = _leagueNameText.Text.Replace("%%leagueTier%%", leagueIndex.ToString(CultureInfo.InvariantCulture));
        SetEliteImages(leagueIndex);
        _rewardButton.Clicked.AddListener(OnRewardButtonClicked);
    }

    public void SetEliteImages(int leagueIndex)
    {
        // The catalog also contains tier 0, which players can't reach.
        int tiers = (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Description?.GetEliteLeaguesCount() ?? 0) - 1;
        if (_eliteImages.Count != tiers)
        {
            Logger.LogError(nameof(LeagueRewardItemElite), "Unable to init elite league item");
            _rewardButton.SceneObject.SetActive(false);
            return;
        }
        for (int i = 0; i < tiers; i++)
            _eliteImages[i].Enabled = leagueIndex == i + 1;
    }

    public void OnRewardButtonClicked() =>
        Common.MainMenu.MainMenu.Current?.UIMainMenu?.LeagueInfosPanel?.OpenRewardDetailsPanelByLeagueIndex(_leagueIndex);
}
