/*
 * Builds two menu panels from the race catalog for one event, whose ID is an authored field.
 * InitializePanel runs the base setup and then Fill in both panels. The selector clones a start
 * item per race ID, and keeps the clones in a list so that the next Fill can destroy them. The
 * previewer owns no rows itself: it passes the races to a race data panel and a track to a track
 * data panel.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.GrandPrix.UI;

/// <summary>For testing tracks: lists all races of an event in the catalog, each with a start button.</summary>
public sealed class MainMenuGrandPrixRaceSelectorPanel : MainMenuPanel
{
    [Authored]
    internal Label _grandPrixEventTitle = null!;

    [Authored]
    internal Transform? _raceGridRoot;

    [Authored]
    internal GrandPrixRaceSelectorItem? _raceGridItemTemplate;

    [Authored]
    internal int _gpEventId = 20322;

    private readonly List<GrandPrixRaceSelectorItem> _raceGridItems = [];

    public IReadOnlyList<GrandPrixRaceSelectorItem> RaceGridItems => _raceGridItems;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        Fill();
    }

    public void SetGrandPrixEventTitle(string text) => _grandPrixEventTitle.Text = text;

    // Bound to the button.
    public void OnBackButtonPressed() => Back();

    /// <summary>Lists the races of the event. The list stays empty if the catalog doesn't contain the event.</summary>
    internal void Fill()
    {
        // Clearing comes before the catalog lookup, so a repeated call leaves no old items behind
        // even when the catalog is missing.
        ClearRaceList();
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races)
            return;
        foreach (int race in races.FindEvent(_gpEventId)?.RacesUIDs ?? [])
            if (CreateRaceSegmentItem() is { } item && races.ContainsRace(race))
                item.Initialize(races.FindRace(race));
    }

    private void ClearRaceList()
    {
        if (_raceGridItemTemplate != null)
            _raceGridItemTemplate.Hide();
        foreach (GrandPrixRaceSelectorItem item in _raceGridItems)
            item.Destroy();
        _raceGridItems.Clear();
    }

    private GrandPrixRaceSelectorItem? CreateRaceSegmentItem()
    {
        if (_raceGridRoot == null || _raceGridItemTemplate == null)
        {
            Logger.LogWarning(
                nameof(MainMenuGrandPrixRaceSelectorPanel),
                "Try to add segment item but missing inspector reference link : Abort"
            );
            return null;
        }
        GrandPrixRaceSelectorItem item = Clone(_raceGridItemTemplate, _raceGridRoot);
        item.Show();
        // The list is what ClearRaceList walks, so an item that isn't added here would stay in the
        // grid after a refill.
        _raceGridItems.Add(item);
        return item;
    }
}

/// <summary>Shows an event with a list of its races and their track.</summary>
public sealed class MainMenuGrandPrixPreviewer : MainMenuPanel
{
    [Authored]
    internal Label _grandPrixEventTitle = null!;

    [Authored]
    internal MainMenuUIRaceData _raceDataPanel = null!;

    [Authored]
    internal MainMenuUITrackData _trackDataPanel = null!;

    [Authored]
    internal int _gpEventId = 20322;

    [Authored]
    internal string _title = "ROUND 5/21 - GRAND PRIX";

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        Fill();
    }

    internal void Fill()
    {
        // Removes the rows of an earlier call, since the loop below only appends.
        _raceDataPanel.Initialize();
        _grandPrixEventTitle.Text = _title;
        var races = DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();
        // A missing catalog and an unknown event both end in an empty array. IDs that the catalog
        // doesn't contain are dropped before the lookup, and the order of the event is kept.
        KivoRace[] shown = [.. races?.FindEvent(_gpEventId)?.RacesUIDs.Where(races.ContainsRace).Select(races.FindRace) ?? []];
        if (shown.Length == 0)
        {
            Logger.LogWarning(nameof(MainMenuGrandPrixPreviewer), "There is no race in this Event");
            return;
        }
        foreach (KivoRace race in shown)
            _raceDataPanel.AddSegmentItemNotRacedYet(race.Segment);
        // The track comes from the last race shown. The catalog can't be null here, because a race
        // was found in it.
        _trackDataPanel.Initialize(races!.FindTrack(shown[^1].TrackUID));
    }
}
