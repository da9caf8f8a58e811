/*
 * Fills the calendar with a season's grands prix and leads from a card, or from the next button,
 * to the page of one of them. Open builds the list of events, and the grid then calls FillCell for
 * its cells. Cards, OpenEvent and the remembered choice all use an index into that list, so the
 * list has to be set before the grid is refreshed. A change of language refills the cells without
 * rebuilding the list.
 */
using SeasonalContent;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The season's grands prix side by side.</summary>
public sealed class GPEventUISeasonSubPanel : IGPEventUISubPanel
{
    [Authored] internal GridLayoutGroupDynamic _calendar = null!;
    [Authored] internal LocalizedRichText _progress = null!;
    [Authored] internal Label _seasonName = null!;

    [Authored] internal Button _nextButton = null!;

    /// <summary>In the calendar's place while no season runs.</summary>
    [Authored] internal SceneObject _noSeason = null!;

    private List<GPEventDescription> _events = [];
    private bool _isFilled;

    /// <summary>None after the button.</summary>
    private int _lastChosen = -1;

    /// <summary>Who comes back from a grand prix goes on at its card.</summary>
    public override SceneObject? FirstSelectable => _calendar.GetActiveChildById(_lastChosen)?.SceneObject ?? base.FirstSelectable;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: true, showHeader: true, showResearchSlots: false);
        string former = _seasonName.Text;
        _seasonName.Text = (agent?.ContentDescription as GPEventSeasonDescription)?.LocalizedName ?? "";
        // An index only means something within its own season, so another season's name forgets
        // the choice. Coming back to the same season keeps it.
        if (_seasonName.Text != former) _lastChosen = -1;
        // Ids that the catalog doesn't know as a grand prix, and grands prix without a track, are
        // left out. An index here can therefore differ from the position in the season's own id
        // list.
        _events = agent?.ContentDescription is GPEventSeasonDescription season && GPEventManager.TryGetInstance is { } manager
            ? [.. season.GPEventDescriptionUIDs.Select(manager.SeasonalContentCatalog.FindSeasonalContent).OfType<GPEventDescription>()
                .Where(static grandPrix => grandPrix.GetFirstTrack(out _) is not null)] : [];
        _noSeason.SetActive(_events.Count == 0);
        _calendar.SceneObject.SetActive(_events.Count > 0);
        _nextButton.SceneObject.SetActive(_events.Count > 0);
        // Open runs each time the page is shown, but the handler may be added only once, or each
        // cell would be filled several times. It has to be there before the grid is refreshed or
        // rebuilt below.
        if (!_isFilled) _calendar.InitCell += FillCell;
        _isFilled = true;
        // With the same number of cards new contents are enough; another number needs the grid
        // rebuilt.
        if (_calendar.NbVirtualChildren == _events.Count) _calendar.RefreshItems();
        else
        {
            _calendar.NbVirtualChildren = _events.Count;
            _calendar.Reinit(false);
        }
        _progress.SceneObject.SetActive(_events.Count > 0);
        _progress.AddReplacementString("%%done%%", $"{_events.Count(IsCompleted)}");
        _progress.AddReplacementString("%%all%%", $"{_events.Count}");
    }

    public void OpenEvent(int index)
    {
        // Its card says when it opens.
        if (SeasonalManager.GetSeasonalUTCNow() < _events[index].GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start)) return;
        _lastChosen = index;
        Show(index);
    }

    // Bound to the button: the first that isn't over, or the season from its beginning.
    public void OpenNextEvent()
    {
        _lastChosen = -1;
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        // With the first completed and the second open, FindIndex gives 1. If none fits it gives
        // -1, which Max turns into 0, the first card.
        if (_events.Count > 0) Show(Math.Max(_events.FindIndex(each => !IsCompleted(each) && each.IsOpen(now)), 0));
    }

    protected override void OnEnable()
    {
        if (LanguageManager.TryGetInstance is { } languages) languages.LanguageChangedEvent += OnLanguageChanged;
    }

    protected override void OnDisable()
    {
        if (LanguageManager.TryGetInstance is { } languages) languages.LanguageChangedEvent -= OnLanguageChanged;
    }

    /// <summary>The settings lie over the page.</summary>
    private void OnLanguageChanged(string language) => _calendar.RefreshItems();

    private void Show(int index) => GPEventMainMenuPanel?.OpenSeriesSubPanel(_events[index]);

    /// <summary>
    /// A grand prix without a profile has not been driven and counts as not completed.
    /// </summary>
    private static bool IsCompleted(GPEventDescription grandPrix) =>
        GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID) is { Completed: true };

    /// <summary>
    /// The cell's prefab must carry a GPEventCalendarItem; the null check is suppressed here.
    /// </summary>
    private void FillCell(UiRect cell, int item) => cell.GetComponent<GPEventCalendarItem>()!.Init(item, _events[item]);
}
