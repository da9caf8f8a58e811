using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A grand prix in the season's calendar: its dates, the player's result, and the button to enter it.</summary>
public sealed class GPEventUISeasonCalendarItem : GPEventUIItem
{
    private const string Live = "LIVE";
    private const string Open = "OPEN";

    [Authored]
    internal AsyncSpriteLoader _picture = null!;

    // Grey covers grands prix that have ended or begin much later. Blue covers grands prix that begin soon.
    [Authored]
    internal Image _greyFilterImage = null!;

    [Authored]
    internal Image _blueFilterImage = null!;

    /// <summary>Highlights grands prix that can be driven and aren't completed.</summary>
    [Authored]
    internal SceneObject _flare = null!;

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal LocationWidget _location = null!;

    /// <summary>Countdown to the start of the grand prix, with "%%time%%".</summary>
    [Authored]
    internal LocalizedRichText _contentCountdown = null!;

    [Authored]
    internal Button _rewardsButton = null!;

    [Authored]
    internal SceneObject _pointsContainer = null!;

    [Authored]
    internal Label _pointsText = null!;

    [Authored]
    internal Label _completion = null!;

    /// <summary>A row of dots, one for each session. The colour of a dot shows whether the session is done, next or still to come.</summary>
    [Authored]
    internal DynamicPointProgressBar _sessions = null!;

    [Authored]
    internal List<Graphic> _colorableItems = [];

    /// <summary>Shown to owners of the season pass.</summary>
    [Authored]
    internal SceneObject _seasonPassMark = null!;

    /// <summary>The player's league in this grand prix, with its icon. The text contains "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedRichText? _leagueText;

    [Authored]
    internal SceneObject? _leagueInfoObject;

    [Authored]
    internal LocalizedString _improveButtonText = new();

    [Authored]
    internal LocalizedString _unlockForPriceButtonText = new();

    private GPEventProfile? _gpEventProfile;
    private GPEventDescription? _gpEventDescription;
    private int _price;
    private long _shownSeconds = -1;

    public EventStatus Status { get; private set; }
    public GPEventDescription? GrandPrix => _gpEventDescription;

    /// <summary>The action button, or the rewards button while the action button is hidden.</summary>
    public SceneObject FirstSelectable => (_actionButton.SceneObject.ActiveSelf ? _actionButton : _rewardsButton).SceneObject;

    private GPEventUISeasonSubPanel? SeasonPanel => _parentSubPanel as GPEventUISeasonSubPanel;
    private bool IsPassOwned =>
        GpEventSeasonDescription is { UseSeasonPass: true } season && SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID);

    public override void Initialize(IEventUISubPanel parentSubPanel, IKivoEventDescription? eventDescription)
    {
        base.Initialize(parentSubPanel, CalendarTab?.CurSeasonDescription);
        GPEventDescription? former = _gpEventDescription;
        _gpEventDescription = eventDescription as GPEventDescription;
        if (_gpEventDescription is not { } grandPrix)
            return;
        InitializeDate(grandPrix);
        if (!ReferenceEquals(former, grandPrix) && grandPrix.GetFirstTrack(out KivoRace? race) is { } track)
        {
            _picture.LoadSprite(track.GetTrackPreviewPath(race).AssetPath);
            _location.SetFlagImageByPath(track.FlagSpritePath);
        }
        Refresh();
    }

    public override void InitializeDate(IKivoEventDescription eventDescription)
    {
        base.InitializeDate(eventDescription);
        // A grand prix without an end shows no dates.
        if (_date != null)
        {
            _date!.Text =
                EventEndDate == DateTime.MaxValue
                    ? ""
                    : $"{ComputeUTCDateToLocalText(EventDate)} - {ComputeUTCDateToLocalText(EventEndDate)}";
        }
    }

    public override EventStatus ComputeEventStatus(IKivoEventDescription? eventDescription, IKivoEventProfile? profile)
    {
        if (eventDescription is null)
            return EventStatus.NotAvailable;
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (now < eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.End))
        {
            return eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.Start) <= now
                ? EventStatus.ComingSoon
                : EventStatus.NotAvailable;
        }
        if (!eventDescription.IsOpen(now))
            return EventStatus.Finished;
        if (profile is GPEventProfile grandPrixProfile)
        {
            return grandPrixProfile.Series is [.., { SessionProfiles: [.., { HasScored: true }] }]
                ? EventStatus.ToRetry
                : EventStatus.ToResume;
        }
        _price = GpEventSeasonDescription is { } season ? GPEventHelper.GetEntryCost(season) : 0;
        return _price > 0 ? EventStatus.ToPurchase : EventStatus.ToJoin;
    }

    public override void UpdateInfos(EventStatus status)
    {
        base.UpdateInfos(status);
        Status = status;
        _shownSeconds = -1;
        GPEventDescription grandPrix = _gpEventDescription!;
        _title.Text = grandPrix.LocalizedName;
        _location.SetLocationText(grandPrix.GetFirstTrack(out _)?.LocationKey?.Text ?? "");
        SetLayoutColors(GetLayoutColor(IsPassOwned, status));
        SetupEvent(status, IsEventLive(grandPrix));
        ShowSessions(grandPrix);
        InitButtons(status);
    }

    private Color GetLayoutColor(bool seasonPassOwned, EventStatus status) =>
        seasonPassOwned ? _eventColorPalette.OwnSeasonPass
        : IsLive(status) || status == EventStatus.ToPurchase ? _eventColorPalette.LiveEventColor
        : _eventColorPalette.LackSeasonPass;

    private void SetLayoutColors(Color color)
    {
        foreach (Graphic item in _colorableItems)
            item.Color = color;
    }

    private static bool IsEventLive(GPEventDescription grandPrix) =>
        grandPrix.IsOpen(SeasonalManager.GetSeasonalUTCNow()) && SeasonalManager.GetSeasonalUTCNow() < grandPrix.UTCLiveEnd;

    private void DisplayLive(bool show) => InitializedTootips(Live, _eventColorPalette.LiveEventColor, show);

    private void DisplayInProgress(bool show) => InitializedTootips(Open, _eventColorPalette.OpenEventColor, show);

    private void SetupEvent(EventStatus status, bool isLive)
    {
        if (status == EventStatus.ToResume)
            DisplayInProgress(true);
        else
            DisplayLive(isLive);
        _greyFilterImage.Enabled = status is EventStatus.NotAvailable or EventStatus.Finished;
        _blueFilterImage.Enabled = status == EventStatus.ComingSoon;
        _flare.SetActive(status is EventStatus.ToJoin or EventStatus.ToPurchase or EventStatus.ToResume);
        _contentCountdown.SceneObject.SetActive(status == EventStatus.ComingSoon);
        _rewardsButton.SceneObject.SetActive(status != EventStatus.NotAvailable);
        DisplayLeagueText(false);
        DisplayPoints(status is EventStatus.ToResume or EventStatus.ToRetry or EventStatus.Finished);
    }

    public override void InitButtons(EventStatus status)
    {
        base.InitButtons(status);
        _seasonPassMark.SetActive(IsPassOwned);
        string? text = status switch
        {
            EventStatus.ToJoin => _joinButtonString.Identifier,
            EventStatus.ToPurchase => _unlockForPriceButtonText.Identifier,
            EventStatus.ToResume => _resumeButtonString.Identifier,
            EventStatus.ToRetry => _improveButtonText.Identifier,
            _ => null,
        };
        // Hidden before the start and after the end.
        _actionButton.SceneObject.SetActive(text is not null);
        if (text is null)
            return;
        _actionButtonLocalizedString.SetUniqueId(text);
        _actionButtonLocalizedString.AddReplacementString("%%price%%", $"{_price}{FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}");
    }

    /// <summary>Handles the card's button. Updates the status first, because the grand prix may have ended since it was shown.</summary>
    public override void OnActionButtonClick()
    {
        if (_gpEventDescription is not { } grandPrix)
            return;
        Refresh();
        CalendarTab?.Choose(grandPrix);
        switch (Status)
        {
            case EventStatus.ToJoin:
                Join();
                break;
            case EventStatus.ToPurchase:
                GPEventJoinPopup.TryGetInstance?.ConfirmPrice(grandPrix, _price, Join);
                break;
            case EventStatus.ToResume or EventStatus.ToRetry:
                SeasonPanel?.GPEventMainMenuPanel?.OpenSeriesSubPanel(grandPrix);
                break;
        }
    }

    // Bound to the button.

    /// <summary>Opens the reward panel, or only the list of rewards if the grand prix isn't active.</summary>
    public void OnRewardsButtonClick()
    {
        if (_gpEventDescription is not { } grandPrix)
            return;
        CalendarTab?.Choose(grandPrix);
        if (grandPrix.FindActiveAgents().FirstOrDefault() is not KivoEventAgent agent)
            SeasonPanel?.TryOpenRewardsPopup(grandPrix);
        else if (SeasonPanel?.GPEventMainMenuPanel is { } page)
        {
            page.OpenFriezeRewardSubPanel(agent, 0);
            page.ParentMenu?.RefreshSelection();
        }
    }

    /// <summary>Shows or hides the player's league. The league stays hidden if all leagues compete together.</summary>
    public void DisplayLeagueText(bool show)
    {
        bool isShown = show && !GPEventHelper.AreAllCurrentSeasonLeaguesIDInTheSameLeaguePool();
        if (_leagueInfoObject != null)
            _leagueInfoObject.SetActive(isShown);
        if (_leagueText == null)
            return;
        _leagueText.SceneObject.SetActive(isShown);
        _leagueText.AddReplacementString(
            "%%leagueTier%%",
            $"{_gpEventProfile?.LeagueTier ?? Math.Max(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, 1)}"
        );
    }

    /// <summary>Restarts the grand prix immediately. Call this after the player has confirmed it.</summary>
    public void OnConfirmRetry()
    {
        if (GpEventSeasonDescription is { } season && _gpEventDescription is { } grandPrix)
            GSManager.Instance.AddRequest(new GSRetryGPEventRequest(season.UniqueID, grandPrix.UniqueID, OnRetryRequestReceived));
    }

    protected override void OnFrame()
    {
        if (Status != EventStatus.ComingSoon)
            return;
        TimeSpan left = EventDate - SeasonalManager.GetSeasonalUTCNow();
        if ((long)left.TotalSeconds == _shownSeconds)
            return;
        _shownSeconds = (long)left.TotalSeconds;
        if (left <= TimeSpan.Zero)
        {
            Refresh();
        }
        else
        {
            _contentCountdown.AddReplacementString(
                "%%time%%",
                LocalizationTools.WriteDDHHMMSS(left, LocalizationTools.TimeSeparator.NonBreakingSpace)
            );
        }
    }

    private void OnRetryRequestReceived(bool success, GPEventProfile? profile)
    {
        if (success && this != null && SceneObject.ActiveInHierarchy)
            SeasonPanel?.GPEventMainMenuPanel?.OpenSeriesSubPanel(_gpEventDescription!);
    }

    private void Refresh()
    {
        _gpEventProfile = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(_gpEventDescription!.UniqueID);
        UpdateInfos(ComputeEventStatus(_gpEventDescription, _gpEventProfile));
    }

    private void Join()
    {
        if (GpEventSeasonDescription is { } season && _gpEventDescription is { } grandPrix)
            SeasonPanel?.LaunchJoinRequest(season.UniqueID, grandPrix);
    }

    /// <summary>Shows the points of the best attempt.</summary>
    private void DisplayPoints(bool show)
    {
        _pointsContainer.SetActive(show);
        int points = Math.Max(_gpEventProfile?.BestPoints ?? 0, _gpEventProfile?.Points ?? 0);
        int most = _gpEventDescription!.GPEventRewardsWithCondition.Select(static tier => tier.MinValue).DefaultIfEmpty().Max();
        _pointsText.Text = points > 0 ? StringFormattingTools.DotThousandSeparator(GPEventHelper.GetGPPointToShow(points)) : "  ---  ";
        _completion.Text = most > 0 ? $"{Math.Clamp((int)(100L * points / most), 0, 100)} %" : "";
    }

    private void ShowSessions(GPEventDescription grandPrix)
    {
        int driven = 0;
        int all = 0;
        foreach (GPEventSerie serie in grandPrix.GPEventSeries)
        {
            all += serie.SessionUIDs.Count;
            driven += serie.SessionUIDs.Count(session =>
                _gpEventProfile?.GetSerieProfile(serie.Id)?.GetSessionProfile(session) is { HasScored: true }
            );
        }
        _sessions.SetProgress(driven, Math.Min(driven + 1, all), all);
    }
}
