using System.Globalization;
using Purchase;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>Shows the player's result, reward and new league at the end of an elite season. Also lists the rewards of each tier.</summary>
public sealed class EliteLeagueRewardPopup : PopupWidget
{
    // The first three are shown one after the other.
    [Authored]
    internal EliteResultPopup _resultPopup = null!;

    [Authored]
    internal EliteRewardPanel _rewardPanel = null!;

    [Authored]
    internal EliteResetPanel _resetPanel = null!;

    [Authored]
    internal GPEventNoRewardPanel _noRewardPopup = null!;

    [Authored]
    internal EliteRewardDetailPanel _detailsPopup = null!;

    private Listeners<Action> _onClose;

    public event Action OnClose
    {
        add => _onClose.Add(value);
        remove => _onClose.Remove(value);
    }

    /// <summary>Shows the result, and prepares the panels for the reward and the new league.</summary>
    /// <param name="partitionCode">Code of the season: its year and month.</param>
    public void OpenSeasonEnd(string partitionCode, EliteSeasonResult result)
    {
        OpenEliteResultPanel(partitionCode, result);
        OpenRewardPanel(partitionCode, result);
        OpenResetPanel();
    }

    public void OpenEliteResultPanel(string partitionCode, EliteSeasonResult result)
    {
        _resetPanel.SceneObject.SetActive(false);
        _rewardPanel.SceneObject.SetActive(false);
        _resultPopup.Show();
        _resultPopup.OpenResultPanel(partitionCode, result, ShowReward);
        ShowOnly();
    }

    /// <summary>Prepares the panel, which is shown after the result.</summary>
    public void OpenRewardPanel(string partitionCode, EliteSeasonResult result)
    {
        _rewardPanel.OpenRewardPanel(partitionCode, result, ShowReset);
        ShowOnly();
    }

    /// <summary>Prepares the panel, which is shown when the reward has been collected.</summary>
    public void OpenResetPanel()
    {
        _resetPanel.OpenResetPanel(Close);
        ShowOnly();
    }

    public void OpenEventNoRewardPanel(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile)
    {
        _noRewardPopup.Show();
        _noRewardPopup.InitializePanelForEvent(eventDescription, eventProfile, Close);
        _detailsPopup.Hide();
        Show();
        RefreshSelection();
    }

    /// <param name="tierId">Id of the tier's season pack.</param>
    /// <param name="tierIndex">From 1. A lower value keeps the previously selected tab.</param>
    public void OpenRewardDetailsPanel(int tierId, int tierIndex)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Description is not { } leagues)
        {
            Logger.LogWarning(nameof(EliteLeagueRewardPopup), "Unable to fetch League Catalog data, Can't Open Reward Details Panel!");
            return;
        }
        HidePanels();
        _detailsPopup.Show();
        _detailsPopup.InitializeReward(leagues, Close, tierIndex - 1);
        _detailsPopup.SelectItem(tierId);
        Show();
        RefreshSelection();
    }

    public void OpenRewardDetailsPanelByLeagueIndex(int leagueIndex)
    {
        if (
            DatabaseManager
                .TryGetInstance?.GetCatalog<KivoLeagueCatalog>()
                ?.Description?.GetEliteLeague(leagueIndex, clampEliteLeagueIndex: true) is
            { } tier
        )
            OpenRewardDetailsPanel(tier.SeasonRewardShopUID, leagueIndex);
    }

    // Bound to the buttons.
    public void Close()
    {
        Hide();
        HidePanels();
        _onClose.Alive?.Invoke();
    }

    /// <summary>Closes the popup. A reward that wasn't collected remains available.</summary>
    public override void OnBack() => Close();

    /// <summary>Returns the continue button if it's visible. Without this method, the selection would start on the help button.</summary>
    public override SceneObject? GetFirstSelectable() =>
        _resultPopup._closeButton.SceneObject is { ActiveInHierarchy: true } goOn ? goOn : base.GetFirstSelectable();

    private void ShowReward()
    {
        _resultPopup.SceneObject.SetActive(false);
        _rewardPanel.Show();
        RefreshSelection();
    }

    private void ShowReset()
    {
        _resetPanel.Show();
        RefreshSelection();
    }

    private void ShowOnly()
    {
        _detailsPopup.Hide();
        _noRewardPopup.Hide();
        Show();
        RefreshSelection();
    }

    private void HidePanels()
    {
        ReadOnlySpan<Component> panels = [_resultPopup, _rewardPanel, _resetPanel, _noRewardPopup, _detailsPopup];
        foreach (Component panel in panels)
            panel.SceneObject.SetActive(false);
    }
}
