using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A season: its calendar, the player's rank, the rewards and the standings.</summary>
public sealed class GPEventUISeasonSubPanel : IGPEventUISubPanel
{
    /// <summary>Blocks the screen during a request.</summary>
    [Authored]
    internal SceneObject _loadingPreventer = null!;

    [Authored]
    internal TabPanelController _tabController = null!;

    /// <summary>Indexed by <see cref="SeasonalSubCategory"/>.</summary>
    [Authored]
    internal IGPEventUISeasonTab[] _panels = [];

    /// <summary>May contain "%%year%%".</summary>
    [Authored]
    internal LocalizedRichText _calendarTabTitle = null!;

    [Authored]
    internal LocalizedRichText _progress = null!;

    [Authored]
    internal Label _seasonName = null!;

    /// <summary>The season's own header, which can replace the menu's header.</summary>
    [Authored]
    internal SceneObject? _seasonHeaderObject;

    private GSJoinEventRequest? _joinRequest;

    public enum SeasonalSubCategory
    {
        CalendarTab = 0,
        MyRankTab = 1,
        RewardsTab = 2,
        StandingsTab = 3,
    }

    public GPEventUISeasonTabCalendar Calendar => (GPEventUISeasonTabCalendar)_panels[(int)SeasonalSubCategory.CalendarTab];

    public override SceneObject? FirstSelectable
    {
        get
        {
            int open = (int)ShownPanel.Tab;
            return _panels[open].FirstSelectable ?? _tabController.ButtonList[open].SceneObject;
        }
    }

    /// <summary>The open tab, and the tier that is selected in the reward tab.</summary>
    internal (SeasonalSubCategory Tab, int Tier) ShownPanel
    {
        get => ((SeasonalSubCategory)Math.Max(0, Array.FindIndex(_panels, static tab => tab.SceneObject.ActiveSelf)), Rewards.CurrentRank);
        set
        {
            ShowPanel(value.Tab);
            if (value.Tab == SeasonalSubCategory.RewardsTab)
                Rewards.SelectRank(value.Tier, silentSelect: false);
        }
    }

    private static GPEventManager? Events => GPEventManager.TryGetInstance;
    private RankTabWidget Rewards => ((GPEventUISeasonTabRewards)_panels[(int)SeasonalSubCategory.RewardsTab])._rankTabWidget;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        foreach (IGPEventUISeasonTab tab in _panels)
            tab.Init(this);
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        _loadingPreventer.SetActive(false);
        _calendarTabTitle.AddReplacementString("%%year%%", $"{KivoPlayerInfoManager.GetSeasonYear()}");
        var season = agent?.ContentDescription as GPEventSeasonDescription;
        _tabController.ButtonList[(int)SeasonalSubCategory.RewardsTab].SceneObject.SetActive(season?.HasRewards != false);
        _seasonName.Text = season?.LocalizedName ?? "";
        _progress.SceneObject.SetActive(season is not null);
        // Count each grand prix in which the player has scored points, as the standings do.
        _progress.AddReplacementString(
            "%%done%%",
            $"{season?.GPEventDescriptionUIDs.Count(static uid => Events?.GetCurrentGPEventProfile(uid) is { Points: > 0 } or { BestPoints: > 0 })}"
        );
        _progress.AddReplacementString("%%all%%", $"{season?.GPEventDescriptionUIDs.Count}");
    }

    /// <summary>Closes the season and selects its calendar tab, so that the next season opens with the calendar.</summary>
    public override void Close()
    {
        base.Close();
        _loadingPreventer.SetActive(false);
        ShowPanel(SeasonalSubCategory.CalendarTab);
    }

    public void ShowPanel(SeasonalSubCategory category)
    {
        _tabController.SelectPanel(_panels[(int)category].SceneObject);
        RefreshHeader(category);
        // The selected button may have been hidden with its tab.
        if (SceneObject.ActiveInHierarchy)
            GPEventMainMenuPanel?.ParentMenu?.KeepSelection();
    }

    /// <summary>Updates the open tab.</summary>
    public void RefreshPanel()
    {
        _panels[(int)ShownPanel.Tab].Open();
        GPEventMainMenuPanel?.ParentMenu?.KeepSelection();
    }

    public void ShowHeader() => SwitchHeader(isOwn: true);

    public void HideHeader() => SwitchHeader(isOwn: false);

    /// <summary>Hides the season's own header on the calendar tab. The menu's header shows the player's money there.</summary>
    public void RefreshHeader(SeasonalSubCategory category)
    {
        if (category == SeasonalSubCategory.CalendarTab)
            HideHeader();
    }

    // Bound to the button in the season's header.
    public void OnPushButtonBack() => OnBackButtonClicked();

    /// <summary>Requests to join a grand prix. Ignored while another request is pending.</summary>
    public void LaunchJoinRequest(int seasonUID, GPEventDescription gpEventDescription)
    {
        if (_joinRequest is not null)
            return;
        _loadingPreventer.SetActive(true);
        _joinRequest = new GSJoinEventRequest(seasonUID, gpEventDescription.UniqueID, OnGPEventJoin);
        GSManager.Instance.AddRequest(_joinRequest);
    }

    /// <summary>Asks for confirmation before a grand prix is restarted. Returns false if there is no popup.</summary>
    public bool OpenRetryPopup(int seasonUID, GPEventDescription gpEventDescription)
    {
        if (GPEventRetryPopup.TryGetInstance is not { } popup)
            return false;
        popup.Show(GPEventManager.FindSeason(seasonUID), gpEventDescription, OnGPEventRetry);
        return true;
    }

    /// <summary>Opens the rewards of the grand prix, at the tier that the player has reached.</summary>
    public bool TryOpenRewardsPopup(GPEventDescription eventDesc)
    {
        if (GPEventMainMenuPanel is not { } page)
            return false;
        page.OpenEventRewardsSubPanel(eventDesc);
        if (
            Events?.GetCurrentGPEventProfile(eventDesc.UniqueID) is { Points: > 0 } profile
            && eventDesc.GetRewardTier(Math.Max(profile.Points, profile.BestPoints)) is > 0 and var tier
        )
            page.SeasonalDataPanel.SelectRewardTier(tier);
        return true;
    }

    private void SwitchHeader(bool isOwn)
    {
        if (SceneObject.ActiveInHierarchy && GPEventMainMenuPanel?.ParentMenu is { } menu)
        {
            if (isOwn)
                menu.HideHeader();
            else
                menu.ShowHeader();
        }
        _seasonHeaderObject?.SetActive(isOwn);
    }

    private void OnGPEventJoin(bool result, GPEventProfile? gpEventProfile)
    {
        _joinRequest = null;
        if (this == null)
            return;
        _loadingPreventer.SetActive(false);
        if (result)
            OpenGrandPrix(gpEventProfile);
    }

    private void OnGPEventRetry(bool result, GPEventProfile? gpEventProfile, int retryCost)
    {
        if (result)
            OpenGrandPrix(gpEventProfile);
    }

    /// <summary>Opens the grand prix, unless the player has left the page.</summary>
    private void OpenGrandPrix(GPEventProfile? profile)
    {
        if (
            Events is not { } events
            || profile is null
            || GPEventHelper.GetEventDescription<GPEventDescription>(profile.DescriptionUID) is not { } grandPrix
        )
            return;
        events.UpdatePushBeginRace(grandPrix);
        events.UpdatePushLastChance(grandPrix);
        events.OnGPEventJoined();
        if (GPEventMainMenuPanel is not { SceneObject.ActiveInHierarchy: true } page)
            return;
        page.OpenSeriesSubPanel(grandPrix);
        page.ParentMenu?.RefreshSelection();
    }
}
