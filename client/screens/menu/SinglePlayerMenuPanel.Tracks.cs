using Zorvik.AsyncResources;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Kivo.Single.UI;

/// <summary>Shifts the picture of a track horizontally, so that its important part is visible.</summary>
[Storable]
public struct TrackPreviewUiData
{
    [Authored]
    internal int _trackId;

    [Authored]
    internal float _horizontalOffset;
}

// The tracks with their pictures and unlock conditions.
public sealed partial class SinglePlayerMenuPanel
{
    /// <summary>The background of the toggle is the picture of the track.</summary>
    [Authored]
    internal MultiStateToggleButton _tracksToggle = null!;

    // Detect swipes over the picture, which select the next or the previous track.
    [Authored]
    internal DragIntention _swipeOn = null!;

    [Authored]
    internal DragIntention _swipeBack = null!;

    [Authored]
    internal MainMenuUITrackData _trackData = null!;

    [Authored]
    internal TrackRibbon? _trackRibbon;

    [Authored]
    internal Image _lockedTrackIcon = null!;

    [Authored]
    internal LocalizedRichText _lockedTrackText = null!;

    [Authored]
    internal Color _lockedTrackBackgroundColor = Color.Grey;

    [Authored]
    internal bool _hideLockedTracks = true;

    [Authored]
    internal List<TrackPreviewUiData> _tracksPreviewUiData = [];

    /// <summary>Id of the event that contains the races.</summary>
    [Authored]
    internal int _singleModeEventId = 20378;

    /// <summary>Pictures by race. They are kept until the menu is destroyed.</summary>
    private readonly Dictionary<int, ResourceData> _trackPreviewsData = [];
    private bool _isTrackLocked;

    public MultiStateToggleButton TracksToggle => _tracksToggle;

    private static KivoRacesCatalog? Races => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();

    /// <summary>The best league that the player has reached. Lower numbers are better.</summary>
    private static int BestLeague =>
        KivoPlayerProfile.Current?.Ranking is { } ranking
            ? Math.Min(ranking.HighestLeagueReached, ranking.LeagueTier)
            : KivoConstants.TUTORIAL_LEAGUE;

    /// <param name="minLeague">The league that unlocks the track. The graphics quality may lock the track regardless of the league.</param>
    public static bool IsRaceUnlocked(KivoRace race, out int minLeague)
    {
        minLeague = Races?.RacesConfiguration?.SingleModeTrackConfiguration?.GetMinLeague(race.TrackUID) ?? 0;
        return FindTrack(race)?.IsAllowedInQuality(GraphicsQualityManager.QualityMode) != false && BestLeague <= minLeague;
    }

    /// <summary>Updates the tracks, because a new league may have unlocked some.</summary>
    public void OnLeagueTierChanged(int previousLeagueTier, int leagueTier, bool newHighestLeague)
    {
        if (BestLeague < KivoConstants.TUTORIAL_LEAGUE)
            UpdateTracksToggleStates();
    }

    private static KivoTrack? FindTrack(KivoRace? race) => race is null ? null : Races?.FindTrack(race.TrackUID);

    private static KivoRace? FindRace(int raceId) => Races?.FindRace(raceId) as KivoRace;

    private void CreateTracksToggleStates()
    {
        if (Races is not { } catalog || !catalog.RaceEvents.TryGetValue(_singleModeEventId, out KivoRaceEvent? races))
            return;
        foreach (KivoRace race in catalog.GetEventRaceList(races))
        {
            if (FindTrack(race) is not { } track)
                Logger.LogError(nameof(SinglePlayerMenuPanel), $"Unable to CreateTracksToggleStates:\nno track {race.TrackUID}");
            else if (track.AllowInBuild && (!_hideLockedTracks || IsRaceUnlocked(race, out _)))
                _tracksToggle.AddState(null, track.LocationKey ?? new(), race.UniqueID);
        }
    }

    /// <summary>Updates the list of tracks. Keeps the selected track if it's still available.</summary>
    private void UpdateTracksToggleStates()
    {
        _tracksToggle.ClearStates();
        CreateTracksToggleStates();
        _tracksToggle.ForceActivateState(Math.Max(_tracksToggle.FindStateWithCustomData(_chosenRaceId), 0));
        OnDisplayedTrackChanged(_tracksToggle.ActiveStateIndex);
    }

    private void OnDisplayedTrackChanged(int index)
    {
        if (_tracksToggle.GetState(index) is not { CustomData: int raceId } state)
            return;
        _chosenRaceId = raceId;
        KivoTrack? track = FindTrack(FindRace(raceId));
        _trackData.Initialize(track);
        if (_trackRibbon != null)
            _trackRibbon.Show(track?.LevelName, FindRace(raceId));
        _grandPrix.Show(track);
        ShowTrackPreview(state, raceId);
        // The player will probably look at the neighbouring tracks next.
        int count = _tracksToggle.States.Count;
        Preload(_tracksToggle.States[(index + 1) % count]);
        Preload(_tracksToggle.States[(index + count - 1) % count]);
        UpdateLockTrackStatus(raceId);
    }

    private void UpdateLockTrackStatus(int raceId)
    {
        int minLeague = 0;
        _isTrackLocked = FindRace(raceId) is not { } race || !IsRaceUnlocked(race, out minLeague);
        _lockedTrackIcon.Enabled = _isTrackLocked;
        _lockedTrackText.SceneObject.SetActive(_isTrackLocked);
        if (_isTrackLocked)
            _lockedTrackText.AddReplacementString("%%leagueTier%%", $"{minLeague}");
        _playButton.Interactable = !_isTrackLocked;
        TintPreview();
    }

    private void ShowTrackPreview(ToggleState state, int raceId)
    {
        if (state.BackgroundSprite is null)
        {
            ResourceData preview = GetPreview(raceId, out _);
            if (!preview.IsAssetLoaded())
            {
                Load(preview, raceId, OnTrackPreviewLoaded, state);
                return;
            }
            _tracksToggle.ChangeBackgroundSprite(state, preview.GetAsset<Sprite>());
        }
        CenterTrackPreview(raceId);
    }

    private void OnTrackPreviewLoaded(Sprite? sprite, object? data)
    {
        if (_tracksToggle == null || data is not ToggleState { CustomData: int raceId } state)
            return;
        _tracksToggle.ChangeBackgroundSprite(state, sprite);
        if (raceId != _chosenRaceId)
            return;
        CenterTrackPreview(raceId);
        TintPreview();
    }

    private void CenterTrackPreview(int raceId)
    {
        int track = FindRace(raceId)?.TrackUID ?? 0;
        _tracksToggle.MoveImage(new Vector2(_tracksPreviewUiData.Find(entry => entry._trackId == track)._horizontalOffset, 0f));
    }

    /// <summary>Sets the tint of the preview. An image without a sprite would be white, so it becomes transparent.</summary>
    private void TintPreview() =>
        _tracksToggle.ChangeBackgroundTint(
            _tracksToggle.GetState(_tracksToggle.ActiveStateIndex)?.BackgroundSprite is null ? Color.Clear
            : _isTrackLocked ? _lockedTrackBackgroundColor
            : Color.White
        );

    private void Preload(ToggleState state)
    {
        if (state.CustomData is not int raceId)
            return;
        ResourceData preview = GetPreview(raceId, out bool isNew);
        if (isNew)
            Load(preview, raceId, null, null);
    }

    private ResourceData GetPreview(int raceId, out bool isNew)
    {
        isNew = !_trackPreviewsData.TryGetValue(raceId, out ResourceData? preview);
        if (preview is null)
        {
            preview = new ResourceData();
            _trackPreviewsData[raceId] = preview;
        }
        return preview;
    }

    private static void Load(ResourceData preview, int raceId, Action<Sprite?, object?>? callback, ToggleState? state)
    {
        if (FindTrack(FindRace(raceId)) is { } track)
            RoutineManager.Start(preview.LoadAssetRoutine(track.GetTrackPreviewPath(KivoWeather.None), callback, state));
    }
}
