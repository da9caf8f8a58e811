using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A button on the duel page that opens the Halloween season while it's running.</summary>
public sealed class HalloweenGyroButton : Component
{
    public const int HALLOWEEN_SEASON_UID = 72100;

    private GPEventSeasonDescription? _halloweenSeasonDescription;

    /// <summary>Whether the player has pressed the button and the event page hasn't opened yet.</summary>
    private bool _eventFocusAsked;

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    public bool CanPlayerEnterHalloweenEvent() =>
        _halloweenSeasonDescription?.IsAnyRestrictionBlocking(KivoPlayerProfile.Current, defaultReturnValue: true) == false;

    // Bound to the button.
    public void OnButtonClicked()
    {
        _eventFocusAsked = true;
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Event);
    }

    protected override void OnFirstFrame()
    {
        if (GPEventManager.TryGetInstance is not { } events || GameManager.TryGetInstance is null)
        {
            Logger.LogError(nameof(HalloweenGyroButton), "No GP Event manager or game manager found");
            EngineObject.Destroy(SceneObject);
            return;
        }
        _halloweenSeasonDescription = GPEventManager.FindSeason(HALLOWEEN_SEASON_UID);
        if (_halloweenSeasonDescription is null)
        {
            Logger.LogError(nameof(HalloweenGyroButton), $"No season description found for UID {HALLOWEEN_SEASON_UID}");
            EngineObject.Destroy(SceneObject);
            return;
        }
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentEnded += OnAgentEnded;
            seasons.AgentStarted += OnAgentStarted;
        }
        else
            Logger.LogError(nameof(HalloweenGyroButton), "No seasonal manager found to link agent start event");
        if (events.IsSeasonOnGoing(_halloweenSeasonDescription))
            InitializeButton();
        else
            SceneObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        _halloweenSeasonDescription = null;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentEnded -= OnAgentEnded;
            seasons.AgentStarted -= OnAgentStarted;
        }
        if (MainMenuNavigator.TryGetInstance is { } navigator)
            navigator.ChangeFocusEvent -= OnNavigatorFocusChangedEvent;
        if (GPEventManager.TryGetInstance is { } events)
            events.SeasonOverviewProfilesRetrieved -= OnSeasonOverviewProfilesRetrieved;
    }

    private void InitializeButton()
    {
        SceneObject.SetActive(true);
        if (MainMenuNavigator.TryGetInstance is { } navigator)
            navigator.ChangeFocusEvent += OnNavigatorFocusChangedEvent;
        else
            Logger.LogError(nameof(HalloweenGyroButton), "No main menu navigator found to link focus changed event");
    }

    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (IsOfSeason(agent))
            InitializeButton();
    }

    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (IsOfSeason(agent))
            EngineObject.Destroy(SceneObject);
    }

    /// <summary>Returns whether the agent belongs to the ongoing phase of the Halloween season.</summary>
    private bool IsOfSeason(SeasonalContentAgent agent) => ReferenceEquals(agent, _halloweenSeasonDescription?.AgentsOngoing);

    private void OnNavigatorFocusChangedEvent(MainMenuNavigatorButton? button)
    {
        SceneObject.SetActive(button?.Page == MainMenuPage.Duel);
        if (GPEventManager.TryGetInstance is not { } events)
            return;
        // Don't open the season after the player has gone to another page.
        events.SeasonOverviewProfilesRetrieved -= OnSeasonOverviewProfilesRetrieved;
        if (button?.Page != MainMenuPage.Event || !_eventFocusAsked)
            return;
        _eventFocusAsked = false;
        if (events.AreSeasonOverviewProfilesRetrieved)
            OnSeasonOverviewProfilesRetrieved();
        else
            events.SeasonOverviewProfilesRetrieved += OnSeasonOverviewProfilesRetrieved;
    }

    private void OnSeasonOverviewProfilesRetrieved()
    {
        if (GPEventManager.TryGetInstance is not { } events || _halloweenSeasonDescription is not { } season)
            return;
        events.SeasonOverviewProfilesRetrieved -= OnSeasonOverviewProfilesRetrieved;
        GPEventSeasonOverviewProfile? profile = events.GetSeasonOverviewProfile(HALLOWEEN_SEASON_UID);
        if (profile is not { IsRegistered: true } && !CanPlayerEnterHalloweenEvent())
            return;
        Menu?.GPEventPanel?.OpenSeasonGetProfilesSubPanel(HALLOWEEN_SEASON_UID);
        if (profile is not { SeasonPassAcquired: true } && SeasonPassHelper.IsEventPassForSale(season))
            SeasonPassHelper.OpenShopPopUpForSeasonPass(HALLOWEEN_SEASON_UID);
    }
}
