using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One season: its calendar, how the player stands in it, what it brings, and who is ahead.</summary>
public sealed class GPEventUISeasonSubPanel : IGPEventUISubPanel
{
    /// <summary>Covers the screen while the services answer.</summary>
    [Authored] internal SceneObject _loadingPreventer = null!;
    [Authored] internal TabPanelController _tabController = null!;

    /// <summary>Named by their places.</summary>
    [Authored] internal IGPEventUISeasonTab[] _panels = [];

    /// <summary>With "%%year%%".</summary>
    [Authored] internal LocalizedRichText _calendarTabTitle = null!;
    [Authored] internal LocalizedRichText _progress = null!;
    [Authored] internal Label _seasonName = null!;

    /// <summary>The season's own, which can take the place of the menu's.</summary>
    [Authored(Optional = true)] internal SceneObject? _seasonHeaderObject;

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

    /// <summary>The open tab, and the tier whose rewards the player reads about.</summary>
    internal (SeasonalSubCategory Tab, int Tier) ShownPanel
    {
        get => ((SeasonalSubCategory)Math.Max(0, Array.FindIndex(_panels, static tab => tab.SceneObject.ActiveSelf)), Rewards.CurrentRank);
        set
        {
            ShowPanel(value.Tab);
            if (value.Tab == SeasonalSubCategory.RewardsTab) Rewards.SelectRank(value.Tier, silentSelect: false);
        }
    }

    private static GPEventManager? Events => GPEventManager.TryGetInstance;
    private RankTabWidget Rewards => ((GPEventUISeasonTabRewards)_panels[(int)SeasonalSubCategory.RewardsTab])._rankTabWidget;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        foreach (IGPEventUISeasonTab tab in _panels) tab.Init(this);
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        _loadingPreventer.SetActive(false);
        _calendarTabTitle.AddReplacementString("%%year%%", $"{KivoPlayerInfoManager.GetSeasonYear()}");
        var season = agent?.ContentDescription as GPEventSeasonDescription;
        _tabController.ButtonList[(int)SeasonalSubCategory.RewardsTab].SceneObject.SetActive(season?.HasRewards != false);
        _seasonName.Text = season?.LocalizedName ?? "";
        _progress.SceneObject.SetActive(season is not null);
        // As the standings count them.
        _progress.AddReplacementString("%%done%%", $"{season?.GPEventDescriptionUIDs.Count(static uid => Events?.GetCurrentGPEventProfile(uid) is { Points: > 0 } or { BestPoints: > 0 })}");
        _progress.AddReplacementString("%%all%%", $"{season?.GPEventDescriptionUIDs.Count}");
    }

    /// <summary>The next season begins with its calendar, too.</summary>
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
        // Keys may have come from a button that has gone with its tab.
        if (SceneObject.ActiveInHierarchy) GPEventMainMenuPanel?.ParentMenu?.KeepSelection();
    }

    /// <summary>The open tab shows what is new.</summary>
    public void RefreshPanel()
    {
        _panels[(int)ShownPanel.Tab].Open();
        GPEventMainMenuPanel?.ParentMenu?.KeepSelection();
    }

    public void ShowHeader() => SwitchHeader(isOwn: true);
    public void HideHeader() => SwitchHeader(isOwn: false);

    /// <summary>The calendar stands below the menu's: there money counts.</summary>
    public void RefreshHeader(SeasonalSubCategory category)
    {
        if (category == SeasonalSubCategory.CalendarTab) HideHeader();
    }

    // Bound to the button in the season's header.
    public void OnPushButtonBack() => OnBackButtonClicked();

    /// <summary>One at a time.</summary>
    public void LaunchJoinRequest(int seasonUID, GPEventDescription gpEventDescription)
    {
        if (_joinRequest is not null) return;
        _loadingPreventer.SetActive(true);
        _joinRequest = new GSJoinEventRequest(seasonUID, gpEventDescription.UniqueID, OnGPEventJoin);
        GSManager.Instance.AddRequest(_joinRequest);
    }

    /// <summary>False where nobody could ask.</summary>
    public bool OpenRetryPopup(int seasonUID, GPEventDescription gpEventDescription)
    {
        if (GPEventRetryPopup.TryGetInstance is not { } popup) return false;
        popup.Show(GPEventManager.FindSeason(seasonUID), gpEventDescription, OnGPEventRetry);
        return true;
    }

    /// <summary>Opens what the grand prix brings, at the tier that the player has reached.</summary>
    public bool TryOpenRewardsPopup(GPEventDescription eventDesc)
    {
        if (GPEventMainMenuPanel is not { } page) return false;
        page.OpenEventRewardsSubPanel(eventDesc);
        if (Events?.GetCurrentGPEventProfile(eventDesc.UniqueID) is { Points: > 0 } profile && eventDesc.GetRewardTier(Math.Max(profile.Points, profile.BestPoints)) is > 0 and var tier)
            page.SeasonalDataPanel.SelectRewardTier(tier);
        return true;
    }

    private void SwitchHeader(bool isOwn)
    {
        if (SceneObject.ActiveInHierarchy && GPEventMainMenuPanel?.ParentMenu is { } menu)
        {
            if (isOwn) menu.HideHeader();
            else menu.ShowHeader();
        }
        _seasonHeaderObject?.SetActive(isOwn);
    }

    private void OnGPEventJoin(bool result, GPEventProfile? gpEventProfile)
    {
        _joinRequest = null;
        if (this == null) return;
        _loadingPreventer.SetActive(false);
        if (result) OpenGrandPrix(gpEventProfile);
    }

    private void OnGPEventRetry(bool result, GPEventProfile? gpEventProfile, int retryCost)
    {
        if (result) OpenGrandPrix(gpEventProfile);
    }

    /// <summary>Who has gone elsewhere meanwhile stays there.</summary>
    private void OpenGrandPrix(GPEventProfile? profile)
    {
        if (Events is not { } events || profile is null || GPEventHelper.GetEventDescription<GPEventDescription>(profile.DescriptionUID) is not { } grandPrix) return;
        events.UpdatePushBeginRace(grandPrix);
        events.UpdatePushLastChance(grandPrix);
        events.OnGPEventJoined();
        if (GPEventMainMenuPanel is not { SceneObject.ActiveInHierarchy: true } page) return;
        page.OpenSeriesSubPanel(grandPrix);
        page.ParentMenu?.RefreshSelection();
    }
}
