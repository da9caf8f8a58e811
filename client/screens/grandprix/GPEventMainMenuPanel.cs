using System.Collections;
using SeasonalContent;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The page of the grands prix: all seasons, the calendar of one, and behind each of its entries what there is to drive.</summary>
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

    /// <summary>Lies over all of them.</summary>
    [Authored] internal SeasonalDataPanel _seasonalDataPanel = null!;

    private const int None = -1;

    private GPEventSeasonAgent? _curSeasonAgent;

    /// <summary>The season whose phase has just ended while the player was in it.</summary>
    private int _lastSeasonUID = None;

    /// <summary>What was open when something else came over the page.</summary>
    private GPEventSubPanels _lastPanel;
    private (GPEventUISeasonSubPanel.SeasonalSubCategory Tab, int Tier) _lastTab;

    /// <summary>Agent of the band of rewards, if the calendar had led there.</summary>
    private KivoEventAgent? _lastRewards;

    /// <summary>The season whose screens are shown. None before the player has opened one, and between two phases.</summary>
    public GPEventSeasonAgent? CurSeasonAgent => _curSeasonAgent;
    public SeasonalDataPanel SeasonalDataPanel => _seasonalDataPanel;
    public GPEventUISeasonSubPanel Season => (GPEventUISeasonSubPanel)SubPanels[(int)GPEventSubPanels.SeasonSubPanel];

    private static GPEventManager? Events => GPEventManager.TryGetInstance;
    private GPEventUISeriesSubPanel Series => (GPEventUISeriesSubPanel)SubPanels[(int)GPEventSubPanels.SeriesSubPanel];

    /// <summary>With the seasons that everybody sees first.</summary>
    public override IEnumerator Prepare()
    {
        var seasons = (GPEventUISeasonOverviewSubPanel)SubPanels[(int)GPEventSubPanels.SeasonsOverviewSubPanel];
        for (IEnumerator tiles = seasons.Prepare(); tiles.MoveNext();) yield return null;
        ActivateBriefly(SceneObject, () => ActivateBriefly(seasons.SceneObject));
    }

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        FollowSeasons();
        parentMenu.SetCameraInitialPosition(false);
        base.InitializePanel(parentMenu);
    }

    /// <summary>Settings and popups hide the panel. Who comes back from them finds what he has left.</summary>
    public override void Show()
    {
        base.Show();
        if (Array.Exists(SubPanels, static panel => panel != null && panel.SceneObject.ActiveSelf)) return;
        FollowSeasons();
        OpenInitialScreen();
        if (_lastPanel == GPEventSubPanels.SeasonsOverviewSubPanel || _curSeasonAgent is null || ReferenceEquals(PeekSubPanel(), Series)) return;
        if (_lastPanel == GPEventSubPanels.SeasonGetProfilesSubPanel)
        {
            // He was on his way into the season.
            OpenSubPanel((int)GPEventSubPanels.SeasonGetProfilesSubPanel, _curSeasonAgent);
            return;
        }
        OpenSeasonSubPanel();
        if (_lastPanel == GPEventSubPanels.SeasonSubPanel) Season.ShownPanel = _lastTab;
        if (_lastRewards is { } rewards)
        {
            if (rewards.IsActive) OpenFriezeRewardSubPanel(rewards, 0);
            return;
        }
        if (_lastPanel < GPEventSubPanels.SeriesSubPanel || Series.GrandPrix is not { } grandPrix) return;
        OpenSeriesSubPanel(grandPrix);
        // New points lead there by themselves.
        if (_lastPanel == GPEventSubPanels.FriezeRewardSubPanel && ReferenceEquals(PeekSubPanel(), Series)) Series.OpenFriezeRewardPanel(-1);
    }

    public override void Hide()
    {
        // Tabs forget their tiers as they go.
        _lastTab = Season.ShownPanel;
        base.Hide();
        // It may be just about to open, where the way back from one brings a reward that is revealed first.
        _lastPanel = (GPEventSubPanels)Math.Max(0, Array.IndexOf(SubPanels, TopSubPanel));
        _lastRewards = _lastPanel == GPEventSubPanels.FriezeRewardSubPanel && !Contains(Series) ? ((IGPEventUISubPanel)PeekSubPanel()).CurEventAgent : null;
        Clear();
        StopListening();
    }

    /// <summary>Who comes from a grand prix finds it open.</summary>
    public override void OpenInitialScreen()
    {
        OpenSeasonPreviewSubPanel();
        if (ParentMenu?.CurrentInitialPanelType != InitialPanelType.Event || _curSeasonAgent is null) return;
        OpenSeasonSubPanel();
        if (Events?.CurrentEvent is { } grandPrix) OpenSeriesSubPanel(grandPrix);
    }

    public void OpenSeasonPreviewSubPanel() => OpenSubPanel((int)GPEventSubPanels.SeasonsOverviewSubPanel, null);
    public void OpenSeasonSubPanel() => OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, _curSeasonAgent);

    /// <summary>One that is over shows what was driven there.</summary>
    public void OpenSeriesSubPanel(GPEventDescription grandPrix)
    {
        if (grandPrix.GetAgent(SeasonalContentPhase.Ongoing) is not [KivoEventAgent agent]) return;
        if (!agent.IsActive && grandPrix.FindActiveAgents() is [KivoEventAgent other, ..]) agent = other;
        Series.Choose(grandPrix);
        OpenSubPanel((int)GPEventSubPanels.SeriesSubPanel, agent);
    }

    /// <summary>For who comes from its circuit. Back leads to its season.</summary>
    public void OpenGrandPrix(GPEventDescription grandPrix)
    {
        if (Events?.FindSeason(grandPrix) is not { } season || !InitializeSeasonAgent(season.UniqueID)) return;
        OpenSeasonSubPanel();
        OpenSeriesSubPanel(grandPrix);
        ParentMenu?.RefreshSelection();
    }

    /// <param name="indiceReward">The one that comes into the middle, -1 for the player's points.</param>
    public void OpenFriezeRewardSubPanel(KivoEventAgent? agent, int indiceReward)
    {
        OpenSubPanel((int)GPEventSubPanels.FriezeRewardSubPanel, agent);
        ((GPEventFriezeRewardSubPanel)SubPanels[(int)GPEventSubPanels.FriezeRewardSubPanel]).ScrollToItem(indiceReward);
    }

    /// <summary>The season's pass has opened some of them.</summary>
    public void RefreshRewards()
    {
        if (_seasonalDataPanel.ModalPanel.ActiveInHierarchy) _seasonalDataPanel.OnRewardsButtonPressed();
        if (TopSubPanel is GPEventFriezeRewardSubPanel rewards) OpenFriezeRewardSubPanel(rewards.CurEventAgent, 0);
        else if (TopSubPanel is GPEventUISeriesSubPanel grandPrix) OpenSubPanel(grandPrix, grandPrix.CurEventAgent);
        else if (ReferenceEquals(TopSubPanel, Season)) Season.RefreshPanel();
    }

    /// <summary>Leads into a season. One that isn't there changes nothing.</summary>
    public void OpenSeasonGetProfilesSubPanel(int seasonUId)
    {
        if (!InitializeSeasonAgent(seasonUId)) return;
        OpenSubPanel((int)GPEventSubPanels.SeasonGetProfilesSubPanel, _curSeasonAgent);
    }

    /// <summary>Who only looks at a season stays in his own.</summary>
    /// <param name="poolId">Whose rewards are shown.</param>
    public void OpenSeasonLeaderboardSubPanel(int seasonUId, int poolId) =>
        _seasonalDataPanel.ShowCurrentSeasonLeaderboard(Events?.GetActiveSeasonAgent(seasonUId), poolId, 0);

    /// <inheritdoc cref="OpenSeasonLeaderboardSubPanel"/>
    public void OpenSeasonRewardsSubPanel(int seasonUId, int poolId) =>
        _seasonalDataPanel.ShowCurrentSeasonRewards(Events?.GetActiveSeasonAgent(seasonUId), poolId, 0);

    public void OpenEventRewardsSubPanel(GPEventDescription grandPrix) => _seasonalDataPanel.ShowGPEventRewards(grandPrix);

    /// <summary>The players of a grand prix.</summary>
    public void OpenLeaderboardsSubPanel(KivoEventAgent? agent) => OpenSubPanel((int)GPEventSubPanels.LeaderboardSubPanel, agent);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopListening();
        (_curSeasonAgent, _lastRewards) = (null, null);
    }

    private bool InitializeSeasonAgent(int seasonUId)
    {
        if (Events?.GetActiveSeasonAgent(seasonUId) is not { } agent) return false;
        _curSeasonAgent = agent;
        Events.SetCurSeasonAgent(agent);
        return true;
    }

    private void FollowSeasons()
    {
        _curSeasonAgent = Events?.CurSeasonAgent;
        if (SeasonalManager.TryGetInstance is not { } seasons) return;
        seasons.AgentStarted += OnAgentStarted;
        seasons.AgentEnded += OnAgentEnded;
    }

    private void StopListening()
    {
        if (SeasonalManager.TryGetInstance is not { } seasons) return;
        seasons.AgentStarted -= OnAgentStarted;
        seasons.AgentEnded -= OnAgentEnded;
    }

    /// <summary>The next phase of a season has come: who looks at all of them sees it.</summary>
    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (agent is not GPEventSeasonAgent season) return;
        int uid = season.ContentDescription?.UniqueID ?? None;
        if (_curSeasonAgent is null && uid == Events?.GetCurSeasonID()) _curSeasonAgent = season;
        if (!SceneObject.ActiveInHierarchy || !SubPanels[(int)GPEventSubPanels.SeasonsOverviewSubPanel].SceneObject.ActiveSelf) return;
        OpenSeasonPreviewSubPanel();
        if (uid == _lastSeasonUID && _curSeasonAgent is not null) OpenSeasonSubPanel();
    }

    /// <summary>Nobody may go on in what is over: he stands before all seasons, and in his own as soon as its next phase runs.</summary>
    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (agent is not KivoEventAgent) return;
        bool isShown = SubPanels.Length > 0 && PeekSubPanel() is IGPEventUISubPanel { CurEventAgent: { } shown } && ReferenceEquals(shown, agent);
        if (ReferenceEquals(agent, _curSeasonAgent))
        {
            _lastSeasonUID = SubPanels.Length > 0 && PeekSubPanel() is GPEventUISeasonOverviewSubPanel ? None : agent.ContentDescription?.UniqueID ?? None;
            _curSeasonAgent = null;
        }
        // When the game ends all of them do.
        if (GSManager.TryGetInstance is not { SceneObject.ActiveInHierarchy: true }) return;
        // One that has gone for good leaves the page of all seasons, too.
        if (!isShown)
        {
            if (agent is GPEventSeasonAgent && SceneObject.ActiveInHierarchy && PeekSubPanel() is GPEventUISeasonOverviewSubPanel) OpenSeasonPreviewSubPanel();
            return;
        }
        Clear();
        OpenSeasonPreviewSubPanel();
        if (_curSeasonAgent is not null) OpenSeasonSubPanel();
    }
}
