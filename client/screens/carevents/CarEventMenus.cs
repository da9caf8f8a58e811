using Analytics;
using SeasonalContent;
using Zorvik.GameManagement;

namespace Zorvik.UI;

/// <summary>Creates the screen of the current event.</summary>
public sealed class CarEventMenus : Component
{
    // Templates.
    [Authored]
    internal CarEventUI _carEventUI = null!;

    [Authored]
    internal CarEventTestDriveUI _testDriveUI = null!;

    private ICarEventMenu? _shown;

    /// <summary>The screen while the event's races are open, otherwise null.</summary>
    public CarEventUI? CarEventUI => _shown != null ? _shown as CarEventUI : null;

    /// <summary>The screen before the event begins, otherwise null.</summary>
    public CarEventTestDriveUI? TestDriveUI => _shown != null ? _shown as CarEventTestDriveUI : null;

    /// <summary>Creates the screen of the current event and replaces it in the next phase. Called each time the map opens.</summary>
    public void Follow()
    {
        Close();
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.AgentStarted -= OnAgentStarted;
        seasons.AgentStarted += OnAgentStarted;
        seasons.AgentEnded -= OnAgentEnded;
        seasons.AgentEnded += OnAgentEnded;
        List<CarEventAgent> agents = [];
        seasons.RetrieveOngoingSeasonalAgents(agents);
        agents.ForEach(Open);
        CarEventHelpers.GrantFinishedTiers();
    }

    protected override void OnDisable()
    {
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.AgentStarted -= OnAgentStarted;
        seasons.AgentEnded -= OnAgentEnded;
    }

    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (agent is not CarEventAgent cars)
            return;
        Open(cars);
        if (cars is CarEventAgentResults)
            CarEventHelpers.GrantFinishedTiers();
    }

    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (_shown != null && ReferenceEquals(_shown.Agent, agent))
            Close();
    }

    private void Open(CarEventAgent agent)
    {
        if (!agent.Join())
            return;
        if (agent is not (CarEventAgentPreview or CarEventAgentOngoing))
            return;
        Close();
        _shown = agent is CarEventAgentPreview ? Clone(_testDriveUI, Transform) : Clone(_carEventUI, Transform);
        _shown.Bind(agent);
        if (_shown is CarEventUI races)
            races.RaceLaunchRequestedEvent += (_, _, _) => OnRaceLaunchRequested(races);
        _shown.SceneObject.SetActive(true);
    }

    /// <summary>Remembers the event, so that the map returns to it after the race.</summary>
    private static void OnRaceLaunchRequested(CarEventUI screen)
    {
        StoredPrefsHelper.SetInt(Map.Map.LastCarEventKey, screen.CarEventDesc.UniqueID);
        // The player may have used the button beside the map instead of the event's icon.
        if (Map.Map.Current is { } map)
            map.SetLastSelectedMapInfo(map.MapInfoList.Find(static place => place.Type == Map.MapInfo.MapInfoType.CarEvent));
        AnalyticsManager
            .TryGetInstance?.GetService<ShopService>()
            ?.EnterCarEvent(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsEnterCarEventParameters
                {
                    CarEventId = $"{screen.CarEventDesc.UniqueID}",
                    Phase = $"{screen.CarEventProfile.Phase}",
                }
            );
    }

    private void Close()
    {
        if (_shown != null)
            Destroy(_shown.SceneObject);
        _shown = null;
    }
}
