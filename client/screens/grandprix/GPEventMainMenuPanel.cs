using System.Collections;
using SeasonalContent;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The grand prix page, with an overview of all seasons. From there, players open a season and its grands prix.</summary>
public sealed class GPEventMainMenuPanel : EventMainMenu
{
    public enum GPEventSubPanels
    {
        SeasonsOverviewSubPanel = 0,
        SeasonGetProfilesSubPanel = 1,
        SeasonSubPanel = 2,
        SeriesSubPanel = 3,
        LeaderboardSubPanel = 4,
        FriezeRewardSubPanel = 5,
    }

    /// <summary>A popup in front of the subpanels.</summary>
    [Authored]
    internal SeasonalDataPanel _seasonalDataPanel = null!;

    private const int None = -1;

    private GPEventSeasonAgent? _curSeasonAgent;

    /// <summary>The season that was open when one of its phases ended, or -1. It is opened again when the next phase starts.</summary>
    private int _lastSeasonUID = None;

    /// <summary>The subpanel that was open when the page was hidden.</summary>
    private GPEventSubPanels _lastPanel;
    private (GPEventUISeasonSubPanel.SeasonalSubCategory Tab, int Tier) _lastTab;

    /// <summary>The event whose rewards were open when the page was hidden, if they were opened from the season's calendar.</summary>
    private KivoEventAgent? _lastRewards;

    /// <summary>The season that the player has opened last, or null if there is none. Also null between two phases of the season.</summary>
    public GPEventSeasonAgent? CurSeasonAgent => _curSeasonAgent;
    public SeasonalDataPanel SeasonalDataPanel => _seasonalDataPanel;
    public GPEventUISeasonSubPanel Season => (GPEventUISeasonSubPanel)SubPanels[(int)GPEventSubPanels.SeasonSubPanel];

    private static GPEventManager? Events => GPEventManager.TryGetInstance;
    private GPEventUISeriesSubPanel Series => (GPEventUISeriesSubPanel)SubPanels[(int)GPEventSubPanels.SeriesSubPanel];

    /// <summary>Prepares the page and the overview of seasons, which is shown first.</summary>
    public override IEnumerator Prepare()
    {
        var seasons = (GPEventUISeasonOverviewSubPanel)SubPanels[(int)GPEventSubPanels.SeasonsOverviewSubPanel];
        IEnumerator tiles = seasons.Prepare();
        while (tiles.MoveNext())
            yield return null;
        ActivateBriefly(SceneObject, () => ActivateBriefly(seasons.SceneObject));
    }

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        FollowSeasons();
        parentMenu.SetCameraInitialPosition(false);
        base.InitializePanel(parentMenu);
    }

    /// <summary>Shows the page with its previous subpanel, because settings and popups hide the page.</summary>
    public override void Show()
    {
        base.Show();
        if (Array.Exists(SubPanels, static panel => panel != null && panel.SceneObject.ActiveSelf))
            return;
        FollowSeasons();
        OpenInitialScreen();
        if (_lastPanel == GPEventSubPanels.SeasonsOverviewSubPanel || _curSeasonAgent is null || ReferenceEquals(PeekSubPanel(), Series))
            return;
        if (_lastPanel == GPEventSubPanels.SeasonGetProfilesSubPanel)
        {
            // The season's profiles were still being requested when the page was hidden. Request them again.
            OpenSubPanel((int)GPEventSubPanels.SeasonGetProfilesSubPanel, _curSeasonAgent);
            return;
        }
        OpenSeasonSubPanel();
        if (_lastPanel == GPEventSubPanels.SeasonSubPanel)
            Season.ShownPanel = _lastTab;
        if (_lastRewards is { } rewards)
        {
            if (rewards.IsActive)
                OpenFriezeRewardSubPanel(rewards, 0);
            return;
        }
        if (_lastPanel < GPEventSubPanels.SeriesSubPanel || Series.GrandPrix is not { } grandPrix)
            return;
        OpenSeriesSubPanel(grandPrix);
        // Reopen the rewards, unless the grand prix has already opened them to show new points.
        if (_lastPanel == GPEventSubPanels.FriezeRewardSubPanel && ReferenceEquals(PeekSubPanel(), Series))
            Series.OpenFriezeRewardPanel(-1);
    }

    public override void Hide()
    {
        // Store the open tab first, because hiding the tabs resets their tiers.
        _lastTab = Season.ShownPanel;
        base.Hide();
        // Don't check whether the subpanel is active. A reward may hide the page while the subpanels are changing.
        _lastPanel = (GPEventSubPanels)Math.Max(0, Array.IndexOf(SubPanels, TopSubPanel));
        _lastRewards =
            _lastPanel == GPEventSubPanels.FriezeRewardSubPanel && !Contains(Series)
                ? ((IGPEventUISubPanel)PeekSubPanel()).CurEventAgent
                : null;
        Clear();
        StopListening();
    }

    /// <summary>Opens the overview of seasons. If the player returns from a session, also opens the current grand prix.</summary>
    public override void OpenInitialScreen()
    {
        OpenSeasonPreviewSubPanel();
        if (ParentMenu?.CurrentInitialPanelType != InitialPanelType.Event || _curSeasonAgent is null)
            return;
        OpenSeasonSubPanel();
        if (Events?.CurrentEvent is { } grandPrix)
            OpenSeriesSubPanel(grandPrix);
    }

    public void OpenSeasonPreviewSubPanel() => OpenSubPanel((int)GPEventSubPanels.SeasonsOverviewSubPanel, null);

    public void OpenSeasonSubPanel() => OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, _curSeasonAgent);

    /// <summary>Opens a grand prix. If it's over, its results are shown.</summary>
    public void OpenSeriesSubPanel(GPEventDescription grandPrix)
    {
        if (grandPrix.GetAgent(SeasonalContentPhase.Ongoing) is not [KivoEventAgent agent])
            return;
        if (!agent.IsActive && grandPrix.FindActiveAgents() is [KivoEventAgent other, ..])
            agent = other;
        Series.Choose(grandPrix);
        OpenSubPanel((int)GPEventSubPanels.SeriesSubPanel, agent);
    }

    /// <summary>Opens a grand prix from another page. The back button then leads to the season.</summary>
    public void OpenGrandPrix(GPEventDescription grandPrix)
    {
        if (Events?.FindSeason(grandPrix) is not { } season || !InitializeSeasonAgent(season.UniqueID))
            return;
        OpenSeasonSubPanel();
        OpenSeriesSubPanel(grandPrix);
        ParentMenu?.RefreshSelection();
    }

    /// <param name="indiceReward">Index of the reward to centre, or -1 for the player's points.</param>
    public void OpenFriezeRewardSubPanel(KivoEventAgent? agent, int indiceReward)
    {
        OpenSubPanel((int)GPEventSubPanels.FriezeRewardSubPanel, agent);
        ((GPEventFriezeRewardSubPanel)SubPanels[(int)GPEventSubPanels.FriezeRewardSubPanel]).ScrollToItem(indiceReward);
    }

    /// <summary>Updates the open panel after the season pass was bought, because it unlocks rewards.</summary>
    public void RefreshRewards()
    {
        if (_seasonalDataPanel.ModalPanel.ActiveInHierarchy)
            _seasonalDataPanel.OnRewardsButtonPressed();
        if (TopSubPanel is GPEventFriezeRewardSubPanel rewards)
            OpenFriezeRewardSubPanel(rewards.CurEventAgent, 0);
        else if (TopSubPanel is GPEventUISeriesSubPanel grandPrix)
            OpenSubPanel(grandPrix, grandPrix.CurEventAgent);
        else if (ReferenceEquals(TopSubPanel, Season))
            Season.RefreshPanel();
    }

    /// <summary>Opens a season. Does nothing if the season isn't active.</summary>
    public void OpenSeasonGetProfilesSubPanel(int seasonUId)
    {
        if (!InitializeSeasonAgent(seasonUId))
            return;
        OpenSubPanel((int)GPEventSubPanels.SeasonGetProfilesSubPanel, _curSeasonAgent);
    }

    /// <summary>Shows a season's leaderboard without changing the current season.</summary>
    /// <param name="poolId">League pool whose rewards are shown.</param>
    public void OpenSeasonLeaderboardSubPanel(int seasonUId, int poolId) =>
        _seasonalDataPanel.ShowCurrentSeasonLeaderboard(Events?.GetActiveSeasonAgent(seasonUId), poolId, 0);

    /// <summary>Shows a season's rewards without changing the current season.</summary>
    /// <param name="poolId">League pool whose rewards are shown.</param>
    public void OpenSeasonRewardsSubPanel(int seasonUId, int poolId) =>
        _seasonalDataPanel.ShowCurrentSeasonRewards(Events?.GetActiveSeasonAgent(seasonUId), poolId, 0);

    public void OpenEventRewardsSubPanel(GPEventDescription grandPrix) => _seasonalDataPanel.ShowGPEventRewards(grandPrix);

    /// <summary>Opens the leaderboard of a grand prix.</summary>
    public void OpenLeaderboardsSubPanel(KivoEventAgent? agent) => OpenSubPanel((int)GPEventSubPanels.LeaderboardSubPanel, agent);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopListening();
        _curSeasonAgent = null;
        _lastRewards = null;
    }

    private bool InitializeSeasonAgent(int seasonUId)
    {
        if (Events?.GetActiveSeasonAgent(seasonUId) is not { } agent)
            return false;
        _curSeasonAgent = agent;
        Events.SetCurSeasonAgent(agent);
        return true;
    }

    private void FollowSeasons()
    {
        _curSeasonAgent = Events?.CurSeasonAgent;
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.AgentStarted += OnAgentStarted;
        seasons.AgentEnded += OnAgentEnded;
    }

    private void StopListening()
    {
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.AgentStarted -= OnAgentStarted;
        seasons.AgentEnded -= OnAgentEnded;
    }

    /// <summary>Updates the overview when the next phase of a season has started. If the player was in this season, reopens the season.</summary>
    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (agent is not GPEventSeasonAgent season)
            return;
        int uid = season.ContentDescription?.UniqueID ?? None;
        if (_curSeasonAgent is null && uid == Events?.GetCurSeasonID())
            _curSeasonAgent = season;
        if (!SceneObject.ActiveInHierarchy || !SubPanels[(int)GPEventSubPanels.SeasonsOverviewSubPanel].SceneObject.ActiveSelf)
            return;
        OpenSeasonPreviewSubPanel();
        if (uid == _lastSeasonUID && _curSeasonAgent is not null)
            OpenSeasonSubPanel();
    }

    /// <summary>
    /// Closes the screens of an event that has ended. After a grand prix, its season is shown. After a phase of a season, the overview is shown.
    /// </summary>
    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (agent is not KivoEventAgent)
            return;
        bool isShown =
            SubPanels.Length > 0 && PeekSubPanel() is IGPEventUISubPanel { CurEventAgent: { } shown } && ReferenceEquals(shown, agent);
        if (ReferenceEquals(agent, _curSeasonAgent))
        {
            _lastSeasonUID =
                SubPanels.Length > 0 && PeekSubPanel() is GPEventUISeasonOverviewSubPanel
                    ? None
                    : agent.ContentDescription?.UniqueID ?? None;
            _curSeasonAgent = null;
        }
        // The game is being closed, which ends all agents.
        if (GSManager.TryGetInstance is not { SceneObject.ActiveInHierarchy: true })
            return;
        // A season that has ended for good is removed from the overview.
        if (!isShown)
        {
            if (agent is GPEventSeasonAgent && SceneObject.ActiveInHierarchy && PeekSubPanel() is GPEventUISeasonOverviewSubPanel)
                OpenSeasonPreviewSubPanel();
            return;
        }
        Clear();
        OpenSeasonPreviewSubPanel();
        if (_curSeasonAgent is not null)
            OpenSeasonSubPanel();
    }
}
