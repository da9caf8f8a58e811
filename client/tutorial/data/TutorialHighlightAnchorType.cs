namespace Zorvik.Kivo.Tutorial;

/// <summary>What a tutorial can highlight. Stored with the tutorials and the screens.</summary>
public enum TutorialHighlightAnchorType
{
    NONE = 0,
    firstResearchSlot = 1,
    startDuelButton = 2,
    firstInventorySlot = 3,
    firstDeckSlot = 4,
    RnDPowerTrain = 5,
    RaceSpecialCommands = 6,
    DuelNavButton = 7,
    RnDNavButton = 8,
    MainMenuBackButton = 9,
    RnDStats = 10,
    RaceScreenCenterLow = 11,
    RaceCamera = 12,
    MainMenuSettings = 13,
    EquipPartButton = 14,
    RaceWinSeries = 15,
    SettingsMenuAssistanceTab = 16,
    RacePositionWidget = 17,
    RaceSectorWidget = 18,
    RaceCollisionIndicatorWidget = 19,
}
