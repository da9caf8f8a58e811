/*
 * Takes a tutorial from a race index to a running race. LaunchRace subscribes to the matchmaker
 * and starts the search; a found opponent leads to StartSelectedRace, which looks up the race,
 * builds its data and switches the game mode. Timeout, error and cancel share
 * OnOpponentSearchFailed, which reports the error and aborts the race in the tutorial manager. The
 * handlers are removed when the race starts, when the search fails and when the component is
 * destroyed, so that a later search doesn't reach a finished selector.
 */
using RaceData;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Race;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Finds the duel of a tutorial and starts it. Other players can't join this duel.</summary>
public sealed class TutorialRaceSelector : Component
{
    public const string TUTORIAL_ISOLATION_PREFIX = "onBoarding";

    public void LaunchRace(int raceIndex)
    {
        InitMatchMakingEvents();
        SearchOnboardingDuel(raceIndex);
    }

    /// <summary>
    /// Call RemoveMatchMakingEvents before calling this again, otherwise the handlers are added a
    /// second time.
    /// </summary>
    public void InitMatchMakingEvents()
    {
        if (MatchMaker.TryGetInstance is not { } search)
            return;
        search.OpponentFound += OnOpponentFound;
        search.OpponentSearchTimeout += OnOpponentSearchFailed;
        search.OpponentSearchError += OnOpponentSearchFailed;
        // Also raised when the backend refuses the search.
        search.CancelSuccess += OnOpponentSearchFailed;
    }

    public void RemoveMatchMakingEvents()
    {
        if (MatchMaker.TryGetInstance is not { } search)
            return;
        search.OpponentFound -= OnOpponentFound;
        search.OpponentSearchTimeout -= OnOpponentSearchFailed;
        search.OpponentSearchError -= OnOpponentSearchFailed;
        search.CancelSuccess -= OnOpponentSearchFailed;
    }

    /// <summary>
    /// The player's id makes the search key differ between players. Race index 2 and id 57 give
    /// "onBoarding_2_57".
    /// </summary>
    public void SearchOnboardingDuel(int raceIndex) =>
        MatchMaker.TryGetInstance?.SearchOpponentOnBoarding(
            $"{TUTORIAL_ISOLATION_PREFIX}_{raceIndex}_{KivoPlayerProfile.Current?.ServerUID}",
            raceIndex
        );

    public void StartSelectedRace(int raceUniqueId)
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return;
        KivoRacesCatalog catalog = database.GetCatalog<KivoRacesCatalog>() ?? throw new InvalidOperationException("Catalog was not found.");
        // An older host may send a race that isn't a duel. In this case, use the race from the settings.
        if (catalog.Races.GetValueOrDefault(raceUniqueId) is not { GameMode: GameManager.DunvikGameModes.Duel } race)
        {
            // The id is overwritten too, so that the error below names the race that was really
            // looked up last.
            raceUniqueId = database
                .GetCatalog<KivoGameSettingsCatalog>()!
                .Description!.KivoOnBoardingSettings.GetOnBoardingRaceUID(TutorialManager.Instance.CurrentOnBoardingRaceIndex);
            race = catalog.Races.GetValueOrDefault(raceUniqueId);
        }
        if (race is null || catalog.FindTrack(race.TrackUID) is null)
        {
            Logger.LogError(nameof(TutorialRaceSelector), $"Race {raceUniqueId} or its track is not in the catalog");
            OnOpponentSearchFailed();
            return;
        }
        (KivoPlayerProfile.Current?.SettingsProfile as KivoSettingsProfile)?.Clear();
        RaceModeData data = PlayerRaces.MakeData(race, race.Segment, GameDifficulty.Medium, RaceModeDataParameters.NoBreakPart);
        string scene = TestDriveHelper.GetSceneName(race);
        // Remove the handlers before the mode changes, so that a late cancel or timeout can't
        // abort the race being started.
        RemoveMatchMakingEvents();
        // The player mustn't return to the terms of use.
        if (GameManager.Instance.CurrentGameModeType == GameManager.DunvikGameModes.EULA)
            GameManager.Instance.ReplaceGameMode(scene, race.GameMode, data);
        else
            GameManager.Instance.PushGameMode(scene, race.GameMode, data);
    }

    protected override void OnDestroy() => RemoveMatchMakingEvents();

    private void OnOpponentFound() => StartSelectedRace(MatchMaker.Instance.RaceUID);

    /// <summary>
    /// Also called directly when the race or its track is unknown. The handlers go first, so that
    /// nothing raised by the matchmaker during the abort leads back here.
    /// </summary>
    private void OnOpponentSearchFailed()
    {
        RemoveMatchMakingEvents();
        GameManager.Instance.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkErrorType.MatchmakingError, replaceIfAny: false);
        TutorialManager.TryGetInstance?.AbortRace();
    }
}
