using System.Collections;
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the flag of the current track and a countdown on the button that opens the grand prix page.</summary>
public sealed class KivoEventButtonInfos : Component
{
    private const string TimePlaceholder = "%%time%%";

    // Countdown texts: until the next grand prix, until the end of the current grand prix, and until the season begins.
    [Authored]
    internal LocalizedString _previewLocalizedUID = new();

    [Authored]
    internal LocalizedString _endLocalizedUID = new();

    [Authored]
    internal LocalizedString _previewSeasonLocalizedUID = new();

    [Authored]
    internal Image? _flag;

    [Authored]
    internal Image? _flagHighLighted;

    private readonly List<GPEventSeasonAgent> _currentSeasonAgents = [];
    private readonly List<GPEventSeasonAgent> _tmpSeasonAgents = [];
    private MainMenuNavigatorButton _mainMenubutton = null!;
    private RoutineEx? _timeRemainingRoutine;

    /// <summary>The current phase of the season that the button shows; null if there is no season.</summary>
    public GPEventSeasonAgent? CurSeasonAgent { get; private set; }

    public void ForceUpdateButtonStatus()
    {
        SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: false);
        UpdateButtonStatus();
    }

    public void UpdateButtonStatus()
    {
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.RetrieveOngoingSeasonalAgents(_currentSeasonAgents);
        // Seasons without an end have no countdown: prefer the others.
        if (_currentSeasonAgents.Exists(static agent => agent.UtcEnd < DateTime.MaxValue))
            _currentSeasonAgents.RemoveAll(static agent => agent.UtcEnd == DateTime.MaxValue);
        CurSeasonAgent = GPEventHelper.GetPrioritaryAgent(_tmpSeasonAgents, _currentSeasonAgents, out SeasonalContentPhase phase);
        _mainMenubutton._button.Interactable = CurSeasonAgent is not null;
        // Remove the flag of the previous event.
        if (phase != SeasonalContentPhase.Ongoing)
            SetFlagImageByTrack(null);
        switch (phase)
        {
            case SeasonalContentPhase.Ongoing:
                ShowEvent();
                break;
            case SeasonalContentPhase.Preview:
                CountDown(CurSeasonAgent!.UtcEnd, _previewSeasonLocalizedUID);
                break;
            default:
                HideAll();
                break;
        }
    }

    protected override void OnWake()
    {
        _mainMenubutton = GetComponent<MainMenuNavigatorButton>()!;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted += OnAgentStarted;
            seasons.AgentRemoved += UpdateButtonStatus;
        }
        if (GPEventManager.TryGetInstance is not { } events)
            return;
        events.SeriesEventSendScore += UpdateButtonStatus;
        events.SeriesEventJoined += UpdateButtonStatus;
    }

    protected override void OnFirstFrame() => UpdateButtonStatus();

    protected override void OnDestroy()
    {
        StopCountdown();
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted -= OnAgentStarted;
            seasons.AgentRemoved -= UpdateButtonStatus;
        }
        if (GPEventManager.TryGetInstance is not { } events)
            return;
        events.SeriesEventSendScore -= UpdateButtonStatus;
        events.SeriesEventJoined -= UpdateButtonStatus;
    }

    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (agent is KivoEventAgent)
            UpdateButtonStatus();
    }

    /// <summary>
    /// Shows the live grand prix, or else the next one, or else the newest one that can still be driven. Players can drive a grand prix for some time
    /// after it has stopped being live.
    /// </summary>
    private void ShowEvent()
    {
        if (CurSeasonAgent?.ContentDescription is not GPEventSeasonDescription season || GPEventManager.TryGetInstance is not { } events)
            return;
        SeasonalContentCatalog catalog = events.SeasonalContentCatalog;
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        bool isAhead = false;
        GPEventDescription? shown = season.GetLastLiveEventDescription(catalog, now);
        if (shown is null)
        {
            shown = season.GetNextEventDescription(catalog, now, SeasonalContentPhase.Preview);
            isAhead = shown is not null;
        }
        shown ??= season.GetLastEventDescription(catalog, now, SeasonalContentPhase.Ongoing);
        if (shown is null)
        {
            HideAll();
            SetFlagImageByTrack(null);
            return;
        }
        SetFlagImageByTrack(shown.GetFirstTrack(out _));
        DateTime date = shown.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, isAhead ? SeasonalPhaseEvent.Start : SeasonalPhaseEvent.End);
        if (CountDown(date, isAhead ? _previewLocalizedUID : _endLocalizedUID))
            _mainMenubutton.ShowButtonGlow();
    }

    private void SetFlagImageByTrack(KivoTrack? track)
    {
        ReadOnlySpan<Image?> flags = [_flag, _flagHighLighted];
        foreach (Image? flag in flags)
        {
            if (flag == null)
                continue;
            flag.SceneObject.SetActive(track is not null);
            if (track is not null)
                UIHelpers.LoadImage(track.FlagSpritePath, flag, null, typeof(KivoEventButtonInfos), PriorityLoad.High);
        }
    }

    private void HideAll()
    {
        StopCountdown();
        _mainMenubutton.HideMessage();
        _mainMenubutton.HideButtonGlow();
    }

    /// <summary>Starts the countdown to a date. Returns false if there is no text, or if the event never ends.</summary>
    private bool CountDown(DateTime date, LocalizedString text)
    {
        StopCountdown();
        if (text.Identifier.Length == 0 || date == DateTime.MaxValue)
        {
            _mainMenubutton.HideMessage();
            return false;
        }
        _timeRemainingRoutine = RoutineManager.Start(UpdateRemainingTimeRoutine(date, text));
        return true;
    }

    /// <summary>Updates the countdown. The last text remains until the next phase has started.</summary>
    private IEnumerator UpdateRemainingTimeRoutine(DateTime date, LocalizedString text)
    {
        object second = 1f;
        TimeSpan remaining = date - SeasonalManager.GetSeasonalUTCNow();
        while (remaining > TimeSpan.Zero)
        {
            remaining = date - SeasonalManager.GetSeasonalUTCNow();
            _mainMenubutton.ShowMessage(
                TimePlaceholder,
                LocalizationTools.WriteDDHHMMSS(remaining, LocalizationTools.TimeSeparator.NonBreakingSpace),
                "",
                text.Identifier
            );
            yield return second;
        }
    }

    private void StopCountdown()
    {
        RoutineManager.Stop(_timeRemainingRoutine);
        _timeRemainingRoutine = null;
    }
}
