namespace Zorvik.Kivo.Tutorial;

/// <summary>What tutorials and steps can wait for. Stored with the tutorials.</summary>
public enum TutorialConditionType
{
    /// <summary>
    /// Without a display condition, the step is shown immediately. Without a validation condition, the step ends with its panel, dialog or popup.
    /// </summary>
    None = 0,

    /// <summary>Met as soon as the step is shown.</summary>
    Auto = 1,
    OnBoarding = 2,
    RaceCountDownCheck = 3,
    OpenMainMenuPage = 4,
    StartGameModeCheck = 5,

    /// <summary>Met when the player presses a button of the step's panel.</summary>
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
