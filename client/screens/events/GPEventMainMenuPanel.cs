using SeasonalContent;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The page of the grands prix: the season's calendar, and behind each of its entries what there is to drive.</summary>
public sealed class GPEventMainMenuPanel : EventMainMenu
{
    public enum GPEventSubPanels
    {
        SeasonSubPanel = 0,
        SeriesSubPanel = 1,
    }

    private readonly List<GPEventSeasonAgent> _seasonAgents = [], _filteredAgents = [];

    private GPEventDescription? _left;

    /// <summary>None between two seasons.</summary>
    public GPEventSeasonAgent? CurSeasonAgent { get; private set; }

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
        if (Array.Exists(SubPanels, static panel => panel.SceneObject.ActiveSelf)) return;
        FollowSeasons();
        OpenInitialScreen();
        if (_left is { } grandPrix) OpenSeriesSubPanel(grandPrix);
    }

    public override void Hide()
    {
        base.Hide();
        var series = (GPEventUISeriesSubPanel)SubPanels[(int)GPEventSubPanels.SeriesSubPanel];
        _left = series.SceneObject.ActiveSelf ? series.GrandPrix : null;
        Clear();
        StopListening();
    }

    /// <summary>Who comes from a grand prix finds it open.</summary>
    public override void OpenInitialScreen()
    {
        OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, CurSeasonAgent);
        if (CurSeasonAgent is null || ParentMenu?.CurrentInitialPanelType != InitialPanelType.Event) return;
        if (GPEventManager.TryGetInstance?.CurrentEvent is { } grandPrix) OpenSeriesSubPanel(grandPrix);
    }

    public void OpenSeriesSubPanel(GPEventDescription grandPrix)
    {
        if (grandPrix.GetAgent(SeasonalContentPhase.Ongoing) is not [KivoEventAgent agent]) return;
        ((GPEventUISeriesSubPanel)SubPanels[(int)GPEventSubPanels.SeriesSubPanel]).Choose(grandPrix);
        OpenSubPanel((int)GPEventSubPanels.SeriesSubPanel, agent);
    }

    /// <summary>A season from elsewhere in the menu. One that doesn't run changes nothing.</summary>
    public void OpenSeasonGetProfilesSubPanel(int seasonUId)
    {
        if (_seasonAgents.Find(agent => agent.ContentDescription?.UniqueID == seasonUId) is not { } agent) return;
        Follow(agent);
        Clear();
        OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, agent);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopListening();
        CurSeasonAgent = null;
    }

    private void FollowSeasons()
    {
        CurSeasonAgent = null;
        if (SeasonalManager.TryGetInstance is not { } seasons) return;
        seasons.AgentStarted += OnAgentStarted;
        seasons.AgentEnded += OnAgentEnded;
        if (seasons.RetrieveOngoingSeasonalAgents(_seasonAgents)) Follow(FindSeason());
    }

    private void Follow(GPEventSeasonAgent? agent)
    {
        CurSeasonAgent = agent;
        if (agent is not null) GPEventManager.TryGetInstance?.SetCurSeasonAgent(agent);
    }

    /// <summary>That which the player has left, as long as it can be driven; else the one that has been open longest.</summary>
    private GPEventSeasonAgent? FindSeason()
    {
        int former = GPEventManager.TryGetInstance?.GetCurSeasonID() ?? -1;
        List<GPEventSeasonAgent> open = _seasonAgents.FindAll(static agent => agent.IsInSeasonalContentPhase(SeasonalContentPhase.Ongoing));
        return open.Find(agent => agent.ContentDescription?.UniqueID == former) ?? open.MinBy(static agent => agent.UtcStart)
            ?? GPEventHelper.GetPrioritaryAgent(_filteredAgents, _seasonAgents, out _);
    }

    private void StopListening()
    {
        if (SeasonalManager.TryGetInstance is not { } seasons) return;
        seasons.AgentStarted -= OnAgentStarted;
        seasons.AgentEnded -= OnAgentEnded;
    }

    /// <summary>The next phase of a season takes the place of the one before.</summary>
    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (CurSeasonAgent is not null || agent is not GPEventSeasonAgent season) return;
        Follow(season);
        Clear();
        OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, season);
    }

    /// <summary>Nobody may go on in what is over.</summary>
    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (ReferenceEquals(agent, CurSeasonAgent)) CurSeasonAgent = null;
        if (SubPanels.Length == 0 || PeekSubPanel() is not IGPEventUISubPanel top || !ReferenceEquals(top.CurEventAgent, agent)) return;
        Clear();
        OpenSubPanel((int)GPEventSubPanels.SeasonSubPanel, CurSeasonAgent);
    }
}
