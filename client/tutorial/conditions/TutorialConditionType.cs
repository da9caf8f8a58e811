namespace Zorvik.Kivo.Tutorial;

/// <summary>What lessons and steps wait for. Stored with the lessons.</summary>
public enum TutorialConditionType
{
    /// <summary>Nothing: shown at once, or ended by the step's own panel, dialog or popup.</summary>
    None = 0,

    /// <summary>Over as soon as it was shown.</summary>
    Auto = 1,
    OnBoarding = 2,
    RaceCountDownCheck = 3,
    OpenMainMenuPage = 4,
    StartGameModeCheck = 5,

    /// <summary>A button of the step's panel.</summary>
    UserAction = 6,
    EquipPart = 7,
    ResearchBlueprint = 8,
    RaceTimeCheck = 9,
    CloseLeagueChangeWidget = 10,
    ResearchFinished = 11,
    SpecialCommandPressed = 12,
    OpenUpgradePartMenu = 13,
    PartUpgraded = 14,
    StartOnboardingRace = 15,
    BackButtonPressed = 16,
    RaceFinish = 17,
    ChangeCamera = 18,
    ClosePlayerInfoWidget = 19,
    StartExplainLeague = 20,
    EndRaceWinSeriesDisplayed = 21,
    RaceCountCheck = 22,
    OpenGPEventSeriesPanel = 23,
    WinLossStreak = 24,
    OnPopupHidden = 25,
    OnTutorialStepCompleted = 26,
}
