namespace Zorvik.Kivo.Analytics;

/// <summary>The first steps of new players that are reported to analytics.</summary>
public enum OnboardingStepTracking
{
    FirstRaceStart = 0,
    ControlChosen = 1,
    FirstRaceEnd = 2,
    blueprintOpen = 3,
    RnDPartEquip = 4,
    SecondRaceStart = 5,
    ClutchComplete = 6,
    SecondRaceEnd = 7,
    RnDLevelUpPart = 8,
    ThirdRaceStart = 9,
    DRSActivation = 10,
    ThirdRaceEnd = 11,
    League8Reached = 12,
    AdjustAssists = 13,

    /// <summary>The terms of use are shown.</summary>
    DisplayEULA = 14,
    BrakesActivation = 15,
}
