/*
 * Builds the menu of an e-sports event from an agent and switches between its main panel,
 * description and reward list. Init looks up the matching event on the world map, hands the agent
 * to the sub-panels, starts the countdown and creates an item for each visible race. It can be
 * called again, since it replaces the countdown and the race items. The context class at the end
 * keeps the agent and lets the menu close itself from below other screens.
 */
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>
/// The menu of an e-sports event with its races, the player's tickets and the leaderboard. The game's content doesn't use this menu.
/// </summary>
public sealed class ESportsEventMenu : IMenu
{
    /// <summary>
    /// Hidden while the description or the reward list is open. SwitchPanel keeps the two sides
    /// opposite.
    /// </summary>
    [Authored]
    internal SceneObject? _mainPanel;

    [Authored]
    internal ESportsRaceItem? _raceItemTemplate;

    [Authored]
    internal Transform? _raceItemsParent;

    [Authored]
    internal ESportsTicketsPanel? _ticketsPanel;

    [Authored]
    internal UIEventLeaderboard? _eventLeaderboard;

    [Authored]
    internal Label? _remainingTimeText;

    // These buttons are only available through properties. The menu itself doesn't use them.
    [Authored]
    internal Button? _goToPlayerLeaderboardButton;

    [Authored]
    internal Button? _goToTopLeaderboardButton;

    [Authored]
    internal Button? _goToEventDescriptionButton;

    [Authored]
    internal Button? _tierRewardsInfoButton;

    /// <summary>Pictures in the order of the races.</summary>
    [Authored]
    internal Sprite?[] _racePictures = [];

    [Authored]
    internal UIESportsEventRewardListPanel? _rewardListPanel;

    /// <summary>If false, the rewards are loaded each time they are opened.</summary>
    [Authored]
    internal bool _loadRewardListPanelAtInit = true;

    [Authored]
    internal ESportsEventDescriptionPanel? _descriptionPanel;

    /// <summary>
    /// In the order of the visible races, which is also the order of the pictures. Init destroys
    /// and replaces the items.
    /// </summary>
    private readonly List<ESportsRaceItem> _raceItems = [];
    private Listeners<Action> _rewardListPanelOpened;

    public event Action RewardListPanelOpened
    {
        add => _rewardListPanelOpened.Add(value);
        remove => _rewardListPanelOpened.Remove(value);
    }

    public SceneObject? MainPanel => _mainPanel;
    public ESportsEventDescriptionPanel? DescriptionPanel => _descriptionPanel;
    public UIESportsEventRewardListPanel? RewardListPanel => _rewardListPanel;
    public ESportsTicketsPanel? TicketsPanel => _ticketsPanel;
    public UIEventLeaderboard? EventLeaderboard => _eventLeaderboard;
    public Button? GoToPlayerLeaderboardButton => _goToPlayerLeaderboardButton;
    public Button? GoToTopLeaderboardButton => _goToTopLeaderboardButton;
    public Button? GoToEventDescriptionButton => _goToEventDescriptionButton;
    public Button? TierRewardsInfoButton => _tierRewardsInfoButton;
    /// <summary>
    /// This is the live list, so a caller that keeps it sees its content change with the next Init.
    /// </summary>
    public IReadOnlyList<ESportsRaceItem> RaceItems => _raceItems;

    public void Init(ESportsEventAgent agent)
    {
        // Null if the world map has no such event. The menu then has no race items, and the
        // leaderboard gets -1 as the event id.
        EventPvP? contest = ESportsEventTexts.FindEvent(agent);
        if (_descriptionPanel != null)
            _descriptionPanel.Init(agent);
        if (_ticketsPanel != null)
            _ticketsPanel.Init(agent);
        if (_eventLeaderboard != null)
            _eventLeaderboard.InitializeLeaderboard(contest?.UniqueID ?? -1);
        // Ends the countdown of an earlier Init. It loops without end, so two of them would write
        // to the same label.
        StopAllRoutines();
        StartRoutine(ESportsEventTexts.CountDown(agent, _remainingTimeText));
        foreach (ESportsRaceItem item in _raceItems)
            Destroy(item.SceneObject);
        // Must be emptied before AddRace runs, because AddRace uses the count as the index of the
        // picture.
        _raceItems.Clear();
        // The body only runs if the event was found, which is why the null-forgiving operator
        // holds.
        foreach (MapRace race in contest?.ConstructVisibleRacesList() ?? [])
            AddRace(agent, contest!.UniqueID, race);
        // The rank isn't known here, so -1 is passed and the panel is told to load it. The last
        // argument decides whether the items are loaded now or in ShowRewardListPanel.
        if (_rewardListPanel != null)
            _rewardListPanel.Init(agent, contest, playerRank: -1, loadPlayerRank: true, _loadRewardListPanelAtInit);
    }

    /// <summary>
    /// Returns null if the race isn't visible in the event or if Init hasn't created the items.
    /// </summary>
    public ESportsRaceItem? GetRaceItem(int raceId) => _raceItems.Find(item => item.RaceId == raceId);

    public void ShowDescriptionPanel() => SwitchPanel(_descriptionPanel, isOpen: true);

    public void HideDescriptionPanel() => SwitchPanel(_descriptionPanel, isOpen: false);

    /// <summary>
    /// Also false if the panel itself is active but one of its parents isn't, for example while the
    /// whole menu is hidden.
    /// </summary>
    public bool IsDescriptionPanelActive() => _descriptionPanel != null && _descriptionPanel.SceneObject.ActiveInHierarchy;

    public void ShowRewardListPanel()
    {
        SwitchPanel(_rewardListPanel, isOpen: true);
        // The items are requested only after the panel has been activated. If Init has loaded them
        // already, they are kept.
        if (!_loadRewardListPanelAtInit && _rewardListPanel != null)
            _rewardListPanel.LoadItems();
        // Raised last, so listeners find the panel open and its loading requested.
        _rewardListPanelOpened.Alive?.Invoke();
    }

    public void HideRewardListPanel()
    {
        SwitchPanel(_rewardListPanel, isOpen: false);
        // Counterpart of the loading in ShowRewardListPanel: the items are dropped so that the
        // next opening starts from an empty list.
        if (!_loadRewardListPanelAtInit && _rewardListPanel != null)
            _rewardListPanel.ResetItems();
    }

    public bool IsRewardListPanelActive() => _rewardListPanel != null && _rewardListPanel.SceneObject.ActiveInHierarchy;

    /// <summary>Closes the menu even if other screens are open above it.</summary>
    public void ForceCloseMenu()
    {
        // Only the menu's own context can close past other screens. With another context, or none,
        // the menu closes as if the player had cancelled.
        if (MenuContext is ESportsEventMenuContext context)
            context.ForceClose();
        else
            OnCancel(null);
    }

    protected override void OnDestroy()
    {
        // Drops the subscribers, so that the destroyed menu no longer refers to them.
        _rewardListPanelOpened = default;
        base.OnDestroy();
    }

    private void SwitchPanel(Component? panel, bool isOpen)
    {
        if (_mainPanel != null)
            _mainPanel.SetActive(!isOpen);
        if (panel != null)
            panel.SceneObject.SetActive(isOpen);
    }

    private void AddRace(ESportsEventAgent agent, int eventId, MapRace race)
    {
        // Without a template the list stays empty, and GetRaceItem finds nothing.
        if (_raceItemTemplate == null)
            return;
        ESportsRaceItem item = Clone(_raceItemTemplate, _raceItemsParent);
        // The copy takes over the active state of the template, which may be kept inactive in the
        // scene.
        item.SceneObject.SetActive(true);
        // The count before the item is added is its zero-based position: the third race gets
        // picture 2. If there are fewer pictures, null is passed and the item keeps the picture it
        // has.
        item.Init(agent, eventId, race.UniqueID, _racePictures.ElementAtOrDefault(_raceItems.Count));
        _raceItems.Add(item);
    }
}

/// <param name="agent">Agent of the event that is open.</param>
public sealed class ESportsEventMenuContext(BaseUIHandler? handler, ESportsEventAgent? agent, MenuContext? ownerContext)
    : MenuContext(handler, ownerContext)
{
    public ESportsEventAgent? Agent { get; } = agent;

    public void ForceClose()
    {
        // Returns to this context first, even past modal screens, so that the Pop below removes
        // this menu and not a screen above it.
        MenuContextManager.GoToContext(this, ignoreModal: true);
        Pop();
    }
}
