using RaceData;
using Vehicle;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The player chooses a track, and off they go.</summary>
public sealed class SinglePlayerMenuPanel : MainMenuPanel
{
    private const string SINGLE_RACE_KEY = "SingleRaceId", SINGLE_SEGMENT_KEY = "SingleSegment", SINGLE_LAPS_KEY = "SingleLaps",
        SINGLE_DIFFICULTY_KEY = "SingleDifficulty", LastCarKey = "LastCar";

    [Authored] internal MainMenuUITrackData _trackData = null!;
    [Authored] internal Image _preview = null!;

    [Authored] internal Button _race = null!;
    [Authored] internal Label _carName = null!;
    [Authored] internal MultiStateToggleButton _raceTypeToggle = null!, _lapsNumberToggle = null!, _difficultyToggle = null!;
    [Authored] internal List<int> _lapNumbers = [];
    [Authored] internal GrandPrixEntry _grandPrix = null!;

    private readonly ResourceData _previewData = new();
    private List<KivoRace> _races = [];
    private List<ModelDescription> _cars = [];
    private int _chosen, _chosenCar;

    public KivoRace? Chosen => _races.Count > 0 ? _races[_chosen] : null;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        _races = [.. DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.Races.Values
            .Where(static race => race.GameMode == GameManager.DunvikGameModes.Single) ?? []];
        Choose(FindFirstChoice());
        _cars = [.. DatabaseManager.Instance.GetCatalog<Catalog>()?.Models.OrderBy(static car => car.UniqueID)
            .DistinctBy(static car => car.GetLocalizedName()) ?? []];
        PrepareChoices();
        ChooseCar(StoredPrefsHelper.TryGetInt(LastCarKey, out int id) ? Math.Max(_cars.FindIndex(car => car.UniqueID == id), 0) : 0);
    }

    // Bound to the buttons.

    public void ShowNext() => Choose(_chosen + 1);

    public void ShowPrevious() => Choose(_chosen - 1);

    public void ShowNextCar() => ChooseCar(_chosenCar + 1);

    public void ShowPreviousCar() => ChooseCar(_chosenCar - 1);

    public void Race()
    {
        if (!_race.Interactable) return;
        (SegmentType type, int laps, GameDifficulty difficulty) = (Get<SegmentType>(_raceTypeToggle), Get<int>(_lapsNumberToggle),
            Get<GameDifficulty>(_difficultyToggle));
        StoredPrefsHelper.SetInt(SINGLE_RACE_KEY, _races[_chosen].UniqueID);
        StoredPrefsHelper.SetInt(SINGLE_SEGMENT_KEY, (int)type);
        StoredPrefsHelper.SetInt(SINGLE_LAPS_KEY, laps);
        StoredPrefsHelper.SetInt(SINGLE_DIFFICULTY_KEY, (int)difficulty);
        StoredPrefsHelper.Save();
        TakeCar();
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Single);
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(_races[_chosen].UniqueID, type, laps, difficulty);
    }

    public void RaceGrandPrix()
    {
        TakeCar();
        _grandPrix.Begin();
    }

    // Bound to the choice of laps.
    public void OnCurrentLapsNumberChanged(int stateIndex) =>
        _lapsNumberToggle.LocalizedText.AddReplacementString("%%lapNumber%%", $"{_lapsNumberToggle.GetState(stateIndex)?.CustomData}");

    protected override void OnDestroy()
    {
        _previewData.Delete();
        base.OnDestroy();
    }

    private void TakeCar() =>
        MainMenuRaceSelector.Instance.PlayerVehicle = _cars.ElementAtOrDefault(_chosenCar)?.CreateDefaultProfile(randomPaint: false);

    private static T Get<T>(MultiStateToggleButton toggle) => (T)toggle.GetState(toggle.ActiveStateIndex)!.CustomData!;

    private void PrepareChoices()
    {
        Prepare(_raceTypeToggle, SINGLE_SEGMENT_KEY, SegmentType.RaceStart, SegmentType.Overtaking, SegmentType.Qualifying);
        Prepare(_difficultyToggle, SINGLE_DIFFICULTY_KEY, GameDifficulty.Easy, GameDifficulty.Medium, GameDifficulty.Hard);
        Prepare(_lapsNumberToggle, SINGLE_LAPS_KEY, [.. _lapNumbers]);
        OnCurrentLapsNumberChanged(_lapsNumberToggle.ActiveStateIndex);
    }

    /// <summary>Begins with what was chosen last.</summary>
    private static void Prepare<T>(MultiStateToggleButton toggle, string key, params T[] choices) where T : struct
    {
        for (int i = 0; i < choices.Length; i++) toggle.GetState(i)!.CustomData = choices[i];
        int last = StoredPrefsHelper.TryGetInt(key, out int stored) ? Array.FindIndex(choices, choice => Convert.ToInt32(choice) == stored) : 0;
        toggle.Init(Math.Max(last, 0));
    }

    private static KivoTrack? FindTrack(KivoRace race) =>
        DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack(race.TrackUID);

    /// <summary>Where the player raced last, else a track that is open.</summary>
    private int FindFirstChoice()
    {
        int last = StoredPrefsHelper.TryGetInt(SINGLE_RACE_KEY, out int id) ? _races.FindIndex(race => race.UniqueID == id) : -1;
        return Math.Max(last >= 0 ? last : _races.FindIndex(static race => FindTrack(race) is { AllowInBuild: true }), 0);
    }

    private void Choose(int index)
    {
        if (_races.Count == 0) return;
        _chosen = (index + _races.Count) % _races.Count;
        KivoTrack? track = FindTrack(_races[_chosen]);
        _trackData.Initialize(track);
        _grandPrix.Show(track);
        _race.Interactable = track is { AllowInBuild: true };
        _race.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!.SetUniqueId(_race.Interactable ? "MENU_RACE" : "MENU_NOT_OPEN");
        if (track is not null)
            RoutineManager.Start(_previewData.LoadAssetRoutine<Sprite>(track.GetTrackPreviewPath(_races[_chosen]), ShowPreview, null));
    }

    private void ChooseCar(int index)
    {
        if (_cars.Count == 0) return;
        _chosenCar = (index + _cars.Count) % _cars.Count;
        _carName.Text = _cars[_chosenCar].GetLocalizedName();
        StoredPrefsHelper.SetInt(LastCarKey, _cars[_chosenCar].UniqueID);
    }

    private void ShowPreview(Sprite? picture, object? data)
    {
        if (_preview != null) _preview.Sprite = picture;
    }
}
