using RaceData;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Single.UI;

/// <summary>The page for single races, with the track, type, laps and difficulty. Stores the last selection.</summary>
public sealed partial class SinglePlayerMenuPanel : MainMenuPanel, IBackButtonUser
{
    private const string SINGLE_RACE_KEY = "SingleRaceId";
    private const string SINGLE_SEGMENT_KEY = "SingleSegment";
    private const string SINGLE_LAPS_KEY = "SingleLaps";
    private const string SINGLE_DIFFICULTY_KEY = "SingleDifficulty";
    private const string SINGLE_LAPS_CHOICE_KEY = "SINGLE_LAP_CHOICE_X";

    [Authored]
    internal MultiStateToggleButton _raceTypeToggle = null!;

    [Authored]
    internal MultiStateToggleButton _lapsNumberToggle = null!;

    [Authored]
    internal MultiStateToggleButton _difficultyToggle = null!;

    /// <summary>The number of active points shows the difficulty.</summary>
    [Authored]
    internal MultiPointProgressBar _difficultyPoints = null!;

    [Authored]
    internal Button _playButton = null!;

    [Authored]
    internal List<int> _lapNumbers = [];

    [Authored]
    internal Sprite? _lapChoiceBackground;

    [Authored]
    internal GrandPrixEntry _grandPrix = null!;

    private int _chosenRaceId = -1;
    private int _chosenLapsCount;
    private SegmentType _chosenSegmentType = SegmentType.Count;
    private GameDifficulty _chosenDifficulty = GameDifficulty.Easy;

    /// <summary>Initializes the controls. Called when the menu is activated.</summary>
    public void OnMenuAwake()
    {
        CreateTracksToggleStates();
        _swipeOn.DragOccured += _ => _tracksToggle.ActivateNextState(1);
        _swipeBack.DragOccured += _ => _tracksToggle.ActivateNextState(-1);
        _tracksToggle.Init(0);
        OnDisplayedTrackChanged(0);
        _chosenSegmentType = InitToggle(_raceTypeToggle, SegmentType.RaceStart, SegmentType.Overtaking, SegmentType.Qualifying);
        InitLapsNumberToggle();
        InitToggle(_difficultyToggle, GameDifficulty.Easy, GameDifficulty.Medium, GameDifficulty.Hard);
        OnCurrentDifficultyChanged(0);
        InitTogglesFromSave();
        if (_hideLockedTracks && KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent += OnLeagueTierChanged;
    }

    public override void OnMenuDestroyed()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent -= OnLeagueTierChanged;
    }

    /// <summary>Shows the page and hides the car, because the picture of the track covers the whole screen.</summary>
    public override void Show()
    {
        base.Show();
        ParentMenu?.HideVehicle();
    }

    public override void Hide()
    {
        base.Hide();
        ParentMenu?.ShowVehicle();
    }

    public void OnBackButtonClicked() => BackButton.TryGetInstance?.UnregisterUser(this);

    // Bound to the controls.

    public void OnPlayButtonClicked()
    {
        if (_isTrackLocked)
            return;
        if (_chosenRaceId < 0 || _chosenSegmentType == SegmentType.Count || _chosenLapsCount == 0)
        {
            Logger.LogError(GetType().FullName, "Some parameters are incorrect");
            return;
        }
        StoreChoices();
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Single);
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(_chosenRaceId, _chosenSegmentType, _chosenLapsCount, _chosenDifficulty);
    }

    public void RaceGrandPrix()
    {
        StoreChoices();
        if (ParentMenu is { } menu)
            _grandPrix.Open(menu);
    }

    /// <summary>Stores the selection for the next time.</summary>
    private void StoreChoices()
    {
        StoredPrefsHelper.SetInt(SINGLE_RACE_KEY, _chosenRaceId);
        StoredPrefsHelper.SetInt(SINGLE_SEGMENT_KEY, (int)_chosenSegmentType);
        StoredPrefsHelper.SetInt(SINGLE_LAPS_KEY, _chosenLapsCount);
        StoredPrefsHelper.SetInt(SINGLE_DIFFICULTY_KEY, (int)_chosenDifficulty);
        StoredPrefsHelper.Save();
    }

    public void OnCurrentTrackChanged(int stateIndex) => OnDisplayedTrackChanged(stateIndex);

    public void OnCurrentRaceTypeChanged(int stateIndex) => _chosenSegmentType = Get<SegmentType>(_raceTypeToggle, stateIndex);

    public void OnCurrentDifficultyChanged(int stateIndex)
    {
        _chosenDifficulty = Get<GameDifficulty>(_difficultyToggle, stateIndex);
        _difficultyPoints.SetProgress(stateIndex + 1, stateIndex + 1);
    }

    public void OnCurrentLapsNumberChanged(int stateIndex)
    {
        _chosenLapsCount = Get<int>(_lapsNumberToggle, stateIndex);
        _lapsNumberToggle.LocalizedText.AddReplacementString("%%lapNumber%%", $"{_chosenLapsCount}");
    }

    protected override void OnDestroy()
    {
        foreach (AsyncResources.ResourceData preview in _trackPreviewsData.Values)
            preview.Delete();
        _trackPreviewsData.Clear();
        base.OnDestroy();
    }

    private static T Get<T>(MultiStateToggleButton toggle, int index) => (T)toggle.GetState(index)!.CustomData!;

    /// <summary>Assigns the choices to the toggle's states and returns the first choice. The scene defines the texts of the states.</summary>
    private static T InitToggle<T>(MultiStateToggleButton toggle, params ReadOnlySpan<T> choices)
        where T : struct, Enum
    {
        for (int i = 0; i < choices.Length; i++)
            toggle.GetState(i)!.CustomData = choices[i];
        toggle.Init(0);
        return choices[0];
    }

    /// <summary>Restores a stored choice. Does nothing if the choice is no longer available.</summary>
    private static void Restore<T>(MultiStateToggleButton toggle, string key, Func<int, T> read, Action<int> tell)
    {
        if (
            !StoredPrefsHelper.TryGetInt(key, out int stored)
            || stored < 0
            || toggle.FindStateWithCustomData(read(stored)) is not (>= 0 and int index)
        )
            return;
        toggle.ForceActivateState(index);
        tell(index);
    }

    private void InitLapsNumberToggle()
    {
        if (_lapNumbers.Count == 0)
        {
            Logger.LogError(nameof(SinglePlayerMenuPanel), "Laps have not been configured in the Single Panel");
            return;
        }
        for (int i = 0; i < _lapNumbers.Count; i++)
        {
            if (_lapsNumberToggle.GetState(i) is { } state)
                state.CustomData = _lapNumbers[i];
            else
                _lapsNumberToggle.AddState(_lapChoiceBackground, new LocalizedString(SINGLE_LAPS_CHOICE_KEY), _lapNumbers[i]);
        }
        _lapsNumberToggle.Init(0);
        OnCurrentLapsNumberChanged(0);
    }

    private void InitTogglesFromSave()
    {
        if (!StoredPrefsHelper.TryGetInt(SINGLE_RACE_KEY, out int race) || race < 0)
            return;
        Restore(_tracksToggle, SINGLE_RACE_KEY, static id => id, OnDisplayedTrackChanged);
        Restore(_raceTypeToggle, SINGLE_SEGMENT_KEY, static type => (SegmentType)type, OnCurrentRaceTypeChanged);
        Restore(_lapsNumberToggle, SINGLE_LAPS_KEY, static laps => laps, OnCurrentLapsNumberChanged);
        Restore(_difficultyToggle, SINGLE_DIFFICULTY_KEY, static difficulty => (GameDifficulty)difficulty, OnCurrentDifficultyChanged);
    }
}
