namespace Zorvik.Kivo.Tutorial;

/// <summary>What a step does when it is displayed. Stored with the tutorials.</summary>
public enum TutorialStepType
{
    Undefined = 0,
    Dialog = 1,
    CustomPanel = 2,
    OpenMenuPage = 3,
    OpenResearchTab = 4,
    FastTrackBlueprint = 5,
    AutoUpgradePart = 6,
    OpenPlayerPanel = 7,

    /// <summary>Does nothing when displayed. When the step is done, the tutorial race counts as over.</summary>
    WinOrResetRace = 8,
    OpenUpgradePanel = 9,
    StartRace = 10,
    PushBackButton = 11,
    OpenSettingsMenu = 12,
    RegisterExplainLeagueEvent = 13,
    OpenAssistsSettingsTab = 14,
    LoadPopup = 15,
    ShowPopup = 16,
    TriggerLeagueProgAnimation = 17,
    HideCustomPanel = 18,
    OpenMenuPanel = 19,
    ShowMenuWidgets = 20,
    RegisterPopupBackButton = 21,
    ToggleUIIndicator = 22,
}
