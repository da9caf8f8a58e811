using Zorvik.Inputs;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

// The first duels of a new player. Each duel is a tutorial. The duels take place in a separate league.
public sealed partial class TutorialManager
{
    public const string FIRST_RACE_NOTIFY_KEY = "FIRSTRACEREMINDER";
    public const string SECOND_RACE_NOTIFY_KEY = "SECONDRACEREMINDER";
    public const string THIRD_RACE_NOTIFY_KEY = "THIRDRACEREMINDER";
    public const string PUSH_HASH_KEY = "TutorialPushHash";
    public const int PUSH_TIME_SECONDS = 1800;

    private const string PushHashValue = "OnboardingRaceWaiting";
    private const float FadeSeconds = 0.5f;
    private const int None = -1;

    private static readonly string[] _reminders = [FIRST_RACE_NOTIFY_KEY, SECOND_RACE_NOTIFY_KEY, THIRD_RACE_NOTIFY_KEY];

    private bool _isOnBoardingCompleted;
    private bool _isCarCurrentlyCancelled;
    private bool _inOnBoardingRaceMode;
    private int _currentOnBoardingRaceIndex = None;

    public bool IsOnBoardingCompleted => _isOnBoardingCompleted;
    public int CurrentOnBoardingRaceIndex => _currentOnBoardingRaceIndex;

    private static KivoOnBoardingSettingsDescription? Settings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoOnBoardingSettings;

    /// <summary>Returns whether the player is in the league for new players. Without a profile the player counts as new.</summary>
    public static bool IsPlayerInTutorialLeague() =>
        KivoPlayerProfile.Current is not { } player || player.Ranking.LeagueTier >= KivoConstants.TUTORIAL_LEAGUE;

    /// <summary>Returns whether the game must start with the terms of use or the next tutorial duel.</summary>
    public bool ShouldLaunchOnboardingRace()
    {
        if (!Preferences.Has(KivoConstants.EULA_ACCEPTED_KEY))
            return true;
        return _onBoardingRaceTutos.Count > 0
            && IsPlayerInTutorialLeague()
            && (!StoredPrefsHelper.TryGetInt(IS_IN_ONBOARDING_RACE_KEY, out int isIn) || isIn == 1);
    }

    /// <summary>Called when the player has accepted the terms of use.</summary>
    public void AllowMatchMaking()
    {
        if (ShouldLaunchOnboardingRace() && IsOnboardingInProgress())
            LaunchNextOnBoardingTutorial();
        else
            GameManager.Instance.PopCurrentGameMode();
    }

    public void StartOnBoarding() => LaunchNextOnBoardingTutorial();

    /// <summary>Starts the next tutorial duel. If one is already active, its trigger is raised again, which has no effect.</summary>
    public void LaunchNextOnBoardingTutorial() =>
        _onBoardingRaceTutos
            .Find(static tutorial =>
                tutorial.State == TutorialState.Registered
                || tutorial is { State: TutorialState.Active, TriggerCondition.ConditionType: TutorialConditionType.OnBoarding }
            )
            ?.TriggerCondition?.RaiseValidationEvent();

    public void LoadTutorialRace(int raceIndex)
    {
        SetInRaceState(raceIndex);
        if (GameManager.Instance.CurrentGameMode is Common.MainMenu.MainMenu)
            FadeManager.TryFadeOut(Color.Black, FadeSeconds, null);
        OverridePlayerCarForTutorial();
        if (_tutorialRaceSelector != null)
        {
            _tutorialRaceSelector.InitMatchMakingEvents();
            _tutorialRaceSelector.SearchOnboardingDuel(raceIndex);
        }
        _launchOnBoardingRaceEvent.Alive?.Invoke();
        if (raceIndex == 0)
            ScheduleReminder(raceIndex);
    }

    public void SetInRaceState(int raceIndex)
    {
        StoredPrefsHelper.SetInt(IS_IN_ONBOARDING_RACE_KEY, 1);
        _currentOnBoardingRaceIndex = raceIndex;
        _inOnBoardingRaceMode = true;
        SafetyRating.IsEnginePenaltyDisabled = true;
    }

    public void SetOutRaceState()
    {
        StoredPrefsHelper.SetInt(IS_IN_ONBOARDING_RACE_KEY, 0);
        SafetyRating.IsEnginePenaltyDisabled = false;
    }

    /// <summary>Returns whether the player is in a tutorial race. Stays true until the next main menu.</summary>
    public bool IsPlayerInOnBoardingRace() => _inOnBoardingRaceMode;

    public bool IsOnboardingInProgress() =>
        _onBoardingRaceTutos.Exists(static tutorial => tutorial.State is TutorialState.Registered or TutorialState.Active);

    /// <summary>Returns to the menu when a tutorial race can't be started. The duel button there starts the tutorial again.</summary>
    public void AbortRace()
    {
        ResetTutorials();
        CancelLoanCar();
        if (GameManager.Instance.CurrentGameMode is Common.MainMenu.MainMenu)
            EnterMenu();
        else
            GameManager.Instance.PopCurrentGameMode();
        FadeManager.TryFadeIn(Color.Black, FadeSeconds, null);
    }

    /// <summary>Lends the player a car for a tutorial race. The player's own choice of car doesn't change.</summary>
    public void OverridePlayerCarForTutorial()
    {
        if (
            KivoPlayerProfile.Current is not { } player
            || DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is null
            || Settings is not { } settings
        )
        {
            Logger.LogWarning(LogTag, "Override Player Car For Tutorial aborted because data couldn't be loaded");
            return;
        }
        int car = settings.TutorialVehicleDescUID;
        if (car == None || !IsPlayerInTutorialLeague() || _isCarCurrentlyCancelled)
            CancelPlayerCarForTutorial();
        else if (player.Car.ModelDescriptionUID != car)
            player.Car.OverrideCarModelDescriptionUID(car);
    }

    /// <summary>Ends the loan of the tutorial car. From now on, the player drives their own car.</summary>
    public void CancelPlayerCarForTutorial()
    {
        CancelLoanCar();
        _isCarCurrentlyCancelled = true;
    }

    public void CheckOnBoardingCompletion()
    {
        if (!_isOnBoardingCompleted)
        {
            _isOnBoardingCompleted = true;
            foreach (DynamicTutorial tutorial in _onBoardingRaceTutos)
            {
                Logger.Log(LogTag, $"check {tutorial.Name}...");
                bool isOpen = tutorial.State is TutorialState.Registered or TutorialState.Active;
                Logger.Log(LogTag, $"\t{tutorial.Name} is {(isOpen ? "NOT " : "")}complete");
                if (!isOpen)
                    continue;
                _isOnBoardingCompleted = false;
                return;
            }
        }
        MarkOnBoardingAsCompleted();
    }

    /// <summary>Reports the completed onboarding to the backend, unless it has already been confirmed.</summary>
    public void MarkOnBoardingAsCompleted()
    {
        if (StoredPrefsHelper.TryGetInt(ONBOARDING_COMPLETE_KEY, out int value) && value == ONBOARDING_COMPLETE_VALUE)
            return;
        if (_tutorialRaceSelector != null)
            _tutorialRaceSelector.RemoveMatchMakingEvents();
        CleanTutorialNotifs();
        GSManager.TryGetInstance?.AddRequest(new GSUpdateTutorialProgressionRequest(_isOnBoardingCompleted, OnTutorialProgressionUpdated));
    }

    /// <summary>Completes all onboarding tutorials, even those that haven't started.</summary>
    public void ValidateAllOnBoardingTutos()
    {
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            if (tutorial.IsOnBoardingTutorial)
                tutorial.CompleteSequence();
        CheckOnBoardingCompletion();
    }

    /// <summary>Returns whether the player was fast enough in the first two races to need less help.</summary>
    public static bool IsPlayerAnExpert()
    {
        if (
            KivoPlayerProfile.Current is not { } player
            || DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races
            || Settings is not { } settings
        )
            throw new InvalidOperationException("Problem loading catalogs.");
        return IsFast(0) && IsFast(1);

        bool IsFast(int raceIndex)
        {
            if (raceIndex >= settings.OnBoardingRacesCount || races.FindRace(settings.GetOnBoardingRaceUID(raceIndex)) is not { } race)
                return false;
            float seconds = (player.DrivingRecords.Find(race.TrackUID)?.LapTimeMS ?? 0) / 1000f;
            return seconds > 0f && seconds < settings.GetExpertTime(raceIndex);
        }
    }

    public bool ShouldExplainLeague() => !StoredPrefsHelper.HasKey(LEAGUE_EXPLAINED);

    public void StartExplainLeague()
    {
        StoredPrefsHelper.SetInt(LEAGUE_EXPLAINED, 1);
        _startExplainLeagueEvent.Alive?.Invoke();
    }

    public void SendOnboardingRacePush(int raceIndex)
    {
        if (raceIndex >= 0 && raceIndex < _reminders.Length)
            PushManager.TryGetInstance?.Push(_reminders[raceIndex], PUSH_TIME_SECONDS, PUSH_HASH_KEY, PushHashValue);
    }

    public void SendOnboardingCurrentRacePush()
    {
        CleanTutorialNotifs();
        SendOnboardingRacePush(_currentOnBoardingRaceIndex);
    }

    public void CleanTutorialNotifs() => PushManager.TryGetInstance?.CancelPush(PUSH_HASH_KEY, PushHashValue);

    private static void CancelLoanCar() => KivoPlayerProfile.Current?.Car.CancelOverriddenCar();

    private void EnterMenu()
    {
        _inOnBoardingRaceMode = false;
        SafetyRating.IsEnginePenaltyDisabled = false;
        CancelLoanCar();
    }

    private void SetNextOnBoardingRace(DynamicTutorial tutorial)
    {
        if (!_onBoardingRaceTutos.Remove(tutorial) || tutorial.RuntimeObject is not OnBoardingTutorial race)
            return;
        _currentOnBoardingRaceIndex = race.OnBoardingRaceIndex + 1;
        // After the last race there is nothing to remind the player of.
        if (_currentOnBoardingRaceIndex < _reminders.Length)
            ScheduleReminder(_currentOnBoardingRaceIndex);
        else
            CleanTutorialNotifs();
    }

    private void ScheduleReminder(int raceIndex)
    {
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        if (pushes.IsTokenGenerated)
        {
            CleanTutorialNotifs();
            SendOnboardingRacePush(raceIndex);
        }
        else
            pushes.TokenGeneratedEvent += OnPushTokenGeneratedEvent;
    }

    private void OnPushTokenGeneratedEvent(bool isGenerated)
    {
        if (PushManager.TryGetInstance is { } pushes)
            pushes.TokenGeneratedEvent -= OnPushTokenGeneratedEvent;
        if (isGenerated)
            SendOnboardingCurrentRacePush();
        else
            Logger.LogWarning(LogTag, "Push token could not be generated, tutorial notifications won't work");
    }

    private void OnTutorialProgressionUpdated(bool isUpdated)
    {
        if (!isUpdated)
            return;
        StoredPrefsHelper.SetInt(ONBOARDING_COMPLETE_KEY, ONBOARDING_COMPLETE_VALUE);
        // The player has left the tutorial league. Complete the remaining onboarding tutorials, because they are no longer needed.
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            if (tutorial is { IsOnBoardingTutorial: true, State: TutorialState.Registered })
                tutorial.CompleteSequence();
        TrackStep(OnboardingStepTracking.League8Reached);
        _onBoardingTutorialFinishedEvent.Alive?.Invoke();
    }
}
