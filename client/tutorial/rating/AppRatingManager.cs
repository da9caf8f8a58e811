using Support;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Social;

/// <summary>Asks players to rate the game when they leave the beginners' league, and after every few wins.</summary>
public sealed class AppRatingManager : Component
{
    public const string WIN_COUNTER_FOR_REVIEW_KEY = "REQUIRED_WINS_FOR_RATING_COUNT";

    // Indices of the first two leagues after the tutorial. Players who are promoted from one to the other are asked for a rating.
    private const int BeginnerLeague = 8;
    private const int NextLeague = 7;

    private DuelRaceMode? _raceMode;
    private bool _shouldAskForReview;

    public DuelRaceMode? RaceMode => _raceMode;

    /// <summary>Whether the player is asked at the next start of the main menu.</summary>
    public bool ShouldAskForReview => _shouldAskForReview;

    public void OnLeagueChanged(int previousLeague, int newLeague, bool newHighestLeague)
    {
        if (previousLeague == BeginnerLeague && newLeague == NextLeague)
            ScheduleReview();
    }

    public void OnGameModeStarted(IGameMode gameMode)
    {
        // Clear the reference, or the last race would stay in memory until the next one.
        _raceMode = null;
        if (gameMode is Common.MainMenu.MainMenu)
            HandleMainMenuMode();
        else if (gameMode is DuelRaceMode duel)
            HandleDuelRaceMode(duel);
    }

    public void HandleMainMenuMode()
    {
        if (_shouldAskForReview)
            AskReview();
        _shouldAskForReview = false;
    }

    /// <summary>Called when a duel starts. Only wins against human rivals are counted.</summary>
    public void HandleDuelRaceMode(DuelRaceMode duelRaceMode)
    {
        _raceMode = duelRaceMode;
        if (duelRaceMode.IsRivalHuman)
            duelRaceMode.RaceFinishedEvent += OnRaceFinished;
    }

    /// <summary>Asks for a rating, if the game has a web page where players can rate it.</summary>
    public void AskReview()
    {
        if (GamePage.IsAvailable)
            AppRatingMenu.TryGetInstance?.Popup.ShowQueued(ModalWindowOrder.Message);
    }

    protected override void OnFirstFrame()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent += OnLeagueChanged;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent -= OnLeagueChanged;
        if (_raceMode != null)
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
    }

    private void ScheduleReview()
    {
        if (!StoredPrefsHelper.HasKey(KivoConstants.APP_RATED_KEY))
            _shouldAskForReview = true;
    }

    private void OnRaceFinished(FinishState state)
    {
        if (_raceMode == null)
            return;
        _raceMode.RaceFinishedEvent -= OnRaceFinished;
        if (state == FinishState.RaceComplete)
            HandleFinishLineCrossed(_raceMode);
    }

    /// <summary>Counts a win, and schedules the request for a rating after enough wins.</summary>
    private void HandleFinishLineCrossed(DuelRaceMode duel)
    {
        if (!(DistanceOf(duel.MainRacer) > DistanceOf(duel.RivalRacer)))
            return;
        int wins = StoredPrefsHelper.TryGetInt(WIN_COUNTER_FOR_REVIEW_KEY, out int counted) ? counted + 1 : 1;
        int required = DatabaseManager
            .TryGetInstance?.GetCatalog<Catalogs.GameSettings.KivoGameSettingsCatalog>()
            ?.Description?.RequiredWinCountForRating
            ?? int.MaxValue;
        if (wins >= required)
        {
            ScheduleReview();
            wins = 0;
        }
        StoredPrefsHelper.SetInt(WIN_COUNTER_FOR_REVIEW_KEY, wins);

        static float? DistanceOf(Racer? racer) => racer?.Actor?.RacingLineDistance;
    }
}
