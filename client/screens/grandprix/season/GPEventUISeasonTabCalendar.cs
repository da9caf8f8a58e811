using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The season's grands prix in their order, and the special rewards for completing several of them.</summary>
public sealed class GPEventUISeasonTabCalendar : IGPEventUISeasonTab
{
    private const int MinLeftAlignedItems = 4;
    private const int None = -1;

    [Authored]
    internal GPEventUISeasonCalendarItem _seasonCalendarItemTemplate = null!;

    [Authored]
    internal GPEventUIMidSeasonCalendarItem? _midSeasonCalendarItemTemplate;

    [Authored]
    internal GPEventUIEndSeasonCalendarItem? _endSeasonCalendarItemTemplate;

    [Authored]
    internal HorizontalLayout _itemRootLayout = null!;

    /// <summary>The card of the season itself, before its grands prix.</summary>
    [Authored]
    internal GPEventUISeasonOverviewItem _overviewSeasonTab = null!;

    [Authored]
    internal SceneObject _itemList = null!;

    /// <summary>Replaces the calendar if the player's league is too low.</summary>
    [Authored]
    internal LocalizedRichText _leagueMinimumText = null!;

    [Authored]
    internal SceneObject _noSeason = null!;

    private readonly GPEventHelper.KivoEventDescriptionComparer _kivoEventDescriptionComparer = new();

    /// <summary>The cards by the ID of their event. The event descriptions can't be the keys, because reloading the catalog replaces them.</summary>
    private readonly Dictionary<int, IGPEventUISeasonCalendarItem> _seasonCalendarItems = [];
    private int _seasonUID = None;
    private int _lastChosen = None;

    public GPEventSeasonDescription? CurSeasonDescription { get; private set; }

    public IEnumerable<GPEventUISeasonCalendarItem> Items =>
        _seasonCalendarItems.Values.OfType<GPEventUISeasonCalendarItem>().OrderBy(static item => item.Transform.SiblingIndex);

    /// <summary>The button of the card that was used last, or of the next grand prix to drive.</summary>
    public override SceneObject? FirstSelectable
    {
        get
        {
            GPEventUISeasonCalendarItem? lastUsed = Items.FirstOrDefault(item => item.GrandPrix?.UniqueID == _lastChosen);
            GPEventUISeasonCalendarItem? first = lastUsed ?? Items.FirstOrDefault(CanBeDriven) ?? Items.FirstOrDefault();
            return first?.FirstSelectable;
        }
    }

    public override void Open()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        if (GPEventManager.TryGetInstance is { } events)
            events.SeasonOverviewProfilesRetrieved += ShowOverview;
        Refresh();
    }

    public override void Close()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        if (GPEventManager.TryGetInstance is { } events)
            events.SeasonOverviewProfilesRetrieved -= ShowOverview;
        if (_overviewSeasonTab != null)
        {
            _overviewSeasonTab.Clear();
            _overviewSeasonTab.OnParentDestroyed();
        }
        foreach (IGPEventUISeasonCalendarItem item in _seasonCalendarItems.Values)
            if (item != null)
                item.Clear();
    }

    public void Choose(GPEventDescription grandPrix) => _lastChosen = grandPrix.UniqueID;

    public void OpenRewardsTab() => SeasonSubPanel?.ShowPanel(GPEventUISeasonSubPanel.SeasonalSubCategory.RewardsTab);

    protected override void OnDestroy()
    {
        _seasonCalendarItems.Clear();
        CurSeasonDescription = null;
        base.OnDestroy();
    }

    private static bool CanBeDriven(GPEventUISeasonCalendarItem item) =>
        item.Status
            is IGPEventUISeasonCalendarItem.EventStatus.ToJoin
                or IGPEventUISeasonCalendarItem.EventStatus.ToPurchase
                or IGPEventUISeasonCalendarItem.EventStatus.ToResume;

    private void OnLanguageChanged(string language) => Refresh();

    private void Refresh()
    {
        CurSeasonDescription = Season;
        if (CurSeasonDescription is not { } season)
        {
            DestroyItems(None);
            ShowPart(_noSeason);
            return;
        }
        if (season.UniqueID != _seasonUID)
            DestroyItems(season.UniqueID);
        bool isLocked = IsLeagueTooLow(season, _leagueMinimumText) && GPEventHelper.GetEventSeasonProfile(season.UniqueID) is null;
        ShowPart(isLocked ? _leagueMinimumText.SceneObject : _itemList);
        if (isLocked)
            return;
        InitCalendarItems(season);
        ShowOverview();
    }

    /// <summary>Shows the season's card once the season's profile is known. After a race, the profile may arrive late.</summary>
    private void ShowOverview()
    {
        GPEventSeasonOverviewProfile? profile = CurSeasonDescription is { } season
            ? GPEventManager.TryGetInstance?.GetSeasonOverviewProfile(season.UniqueID)
            : null;
        _overviewSeasonTab.SceneObject.SetActive(profile is not null);
        if (profile is null)
            return;
        _overviewSeasonTab.Initialize(SeasonSubPanel!, CurSeasonDescription);
        _overviewSeasonTab.RefreshUIWithProfile(profile);
    }

    private void ShowPart(SceneObject part)
    {
        ReadOnlySpan<SceneObject> parts = [_itemList, _leagueMinimumText.SceneObject, _noSeason];
        foreach (SceneObject each in parts)
            each.SetActive(ReferenceEquals(each, part));
    }

    private void DestroyItems(int seasonUID)
    {
        foreach (IGPEventUISeasonCalendarItem item in _seasonCalendarItems.Values)
            EngineObject.DestroyNow(item.SceneObject);
        _seasonCalendarItems.Clear();
        _seasonUID = seasonUID;
        _lastChosen = None;
    }

    private void InitCalendarItems(GPEventSeasonDescription season)
    {
        var shown = new List<IKivoEventDescription>();
        foreach (int uid in season.GPEventDescriptionUIDs)
            if (GPEventHelper.GetEventDescription<GPEventDescription>(uid) is { } grandPrix && grandPrix.GetFirstTrack(out _) is not null)
                Show(grandPrix, _seasonCalendarItemTemplate);
        // The last special event is the reward at the end of the season. The first one is the reward in the middle.
        if (GPEventHelper.GetEventDescription<GPEventSpecialDescription>(season.GetLastSpecialEvent()) is { } last)
            Show(last, _endSeasonCalendarItemTemplate);
        if (
            season.GetFirstSpecialEvent() != season.GetLastSpecialEvent()
            && GPEventHelper.GetEventDescription<GPEventSpecialDescription>(season.GetFirstSpecialEvent()) is { } first
        )
            Show(first, _midSeasonCalendarItemTemplate);
        shown.Sort(Compare);
        for (int i = 0; i < shown.Count; i++)
            _seasonCalendarItems[shown[i].UniqueID].Transform.SiblingIndex = i + 1;
        _itemRootLayout.ChildAlignment = shown.Count < MinLeftAlignedItems ? UiAnchor.MiddleCenter : UiAnchor.MiddleLeft;

        void Show(IKivoEventDescription description, IGPEventUISeasonCalendarItem? template)
        {
            if (template == null)
                return;
            if (!_seasonCalendarItems.TryGetValue(description.UniqueID, out IGPEventUISeasonCalendarItem? item))
            {
                item = EngineObject.Clone(template, _itemRootLayout.Transform);
                _seasonCalendarItems[description.UniqueID] = item;
                item.SceneObject.Name = description.Name;
                item.SceneObject.SetActive(true);
            }
            item.Initialize(this, SeasonSubPanel!, description);
            shown.Add(description);
        }
    }

    /// <summary>Sorts a special reward after the grands prix that it requires.</summary>
    private int Compare(IKivoEventDescription x, IKivoEventDescription y)
    {
        int byPlace = GetSortIndex(x).CompareTo(GetSortIndex(y));
        return byPlace != 0 ? byPlace : _kivoEventDescriptionComparer.Compare(x, y);
    }

    /// <summary>
    /// Returns even numbers for grands prix. Special rewards get the odd numbers between them, except the last one: it stays at the end, although it
    /// may not require all grands prix.
    /// </summary>
    private int GetSortIndex(IKivoEventDescription description)
    {
        GPEventSeasonDescription season = CurSeasonDescription!;
        if (description.UniqueID == season.GetLastSpecialEvent())
            return int.MaxValue;
        return description is GPEventSpecialDescription prize
            ? 2 * prize._gpEventDescriptionToFinishUIDs.Count - 1
            : 2 * season.GPEventDescriptionUIDs.IndexOf(description.UniqueID);
    }
}
