using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lists races from the catalog, with filters.</summary>
public sealed class MainMenuRaceSelectorPanel : MainMenuPanel
{
    private const int _unknownRaceID = -1;
    private const string _unknownRaceName = "UNKNOWN";
    private const string _filterAllOptionLabel = "All";

    [Authored]
    internal DropDown _trackFilterDropDown = null!;

    [Authored]
    internal DropDown _gameModeFilterDropDown = null!;

    [Authored]
    internal DropDown _segmentFilterDropDown = null!;

    [Authored]
    internal Transform _raceListGridRoot = null!;

    /// <summary>Template for each race.</summary>
    [Authored]
    internal RaceSelectorItem _raceGridItemTemplate = null!;

    [Authored]
    internal Button _startRaceButton = null!;

    [Authored]
    internal MainMenuRaceSelector _raceSelector = null!;

    private readonly List<RaceSelectorItem> _raceGridItems = [];

    // The values of the filters' options, by index. The first option, "All", has no value.
    private readonly Dictionary<int, KivoTrack> _tracksData = [];
    private readonly Dictionary<int, DunvikGameModes> _gameModesData = [];
    private readonly Dictionary<int, SegmentType> _segmentsData = [];
    private int _selectedRaceId = _unknownRaceID;
    private bool _initialized;

    public IReadOnlyList<RaceSelectorItem> RaceGridItems => _raceGridItems;

    /// <summary>Fills the filters and the list when the panel opens for the first time.</summary>
    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        if (_initialized)
            return;
        _initialized = true;
        _raceSelector.UpdateDataFromCatalogValues();
        Fill(_trackFilterDropDown, _tracksData, _raceSelector.TrackList, static track => track.Name);
        Fill(_gameModeFilterDropDown, _gameModesData, [DunvikGameModes.Single, DunvikGameModes.GrandPrix], static mode => $"{mode}");
        Fill(
            _segmentFilterDropDown,
            _segmentsData,
            Enumerable.Range(0, (int)SegmentType.Count).Select(static segment => (SegmentType)segment),
            static segment => $"{segment}"
        );
        PopulateRaceList();
    }

    public void PopulateRaceList()
    {
        ClearRaceList();
        UpdateTrackFilterValue(_trackFilterDropDown.Value);
        UpdateGameModeFilterValue(_gameModeFilterDropDown.Value);
        foreach (KivoRace race in _raceSelector.FindRacesWithFilters() ?? [])
            AddRaceListItem(race);
    }

    public void ClearRaceList()
    {
        _raceGridItemTemplate.Hide();
        foreach (RaceSelectorItem item in _raceGridItems)
            item.Destroy();
        _raceGridItems.Clear();
        SelectRace(_unknownRaceID);
    }

    public void AddRaceListItem(KivoRace? race)
    {
        RaceSelectorItem item = Clone(_raceGridItemTemplate, _raceListGridRoot);
        item.SetRaceId(race?.UniqueID ?? _unknownRaceID);
        item.SetRaceName(race?.Name ?? _unknownRaceName);
        item.Show();
        _raceGridItems.Add(item);
    }

    public void SelectRace(int raceId)
    {
        _selectedRaceId = raceId;
        _startRaceButton.Interactable = raceId != _unknownRaceID;
    }

    public void UpdateTrackFilterValue(int value)
    {
        if (_tracksData.TryGetValue(value, out KivoTrack? track))
            _raceSelector.SetTrackFilter(track.UniqueID);
        else
            _raceSelector.RemoveTrackFilter();
    }

    public void UpdateGameModeFilterValue(int value)
    {
        if (_gameModesData.TryGetValue(value, out DunvikGameModes mode))
            _raceSelector.SetGameModeFilter(mode);
        else
            _raceSelector.RemoveGameModeFilter();
    }

    public void UpdateSegmentFilterValue(int value)
    {
        if (_segmentsData.TryGetValue(value, out SegmentType segment))
            _raceSelector.SetSegmentFilter(segment);
        else
            _raceSelector.RemoveSegmentFilter();
    }

    // Bound to the controls.

    public void OnTrackFilterValueChange(int value) => PopulateRaceList();

    public void OnGameModeFilterValueChange(int value) => PopulateRaceList();

    public void OnSegmentFilterValueChange(int value)
    {
        UpdateSegmentFilterValue(value);
        PopulateRaceList();
    }

    public void OnStartRaceButtonPressed() => _raceSelector.StartSelectedRace(_selectedRaceId);

    public void OnBackPressed() => Back();

    protected override void OnDestroy()
    {
        _raceGridItems.Clear();
        base.OnDestroy();
    }

    private static void Fill<T>(DropDown choice, Dictionary<int, T> data, IEnumerable<T> values, Func<T, string> name)
    {
        var options = new List<DropDownOption> { new(_filterAllOptionLabel) };
        foreach (T value in values)
        {
            data.Add(options.Count, value);
            options.Add(new DropDownOption(name(value)));
        }
        choice.Options = options;
    }
}

/// <summary>A race in the list.</summary>
public sealed class RaceSelectorItem : Component
{
    [Authored]
    internal MainMenuRaceSelectorPanel _raceSelectorPanel = null!;

    [Authored]
    internal Label _raceNameText = null!;

    private string _raceName = "Unnamed";
    private int _raceId = -1;

    public string RaceName => _raceName;
    public int RaceId => _raceId;

    public void SetRaceId(int id) => _raceId = id;

    public void SetRaceName(string name) => _raceNameText.Text = _raceName = name;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    // Bound to the button.
    public void SelectRace() => _raceSelectorPanel.SelectRace(_raceId);

    public void Destroy() => Destroy(SceneObject);
}
