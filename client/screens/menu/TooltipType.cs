namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Topics that are explained in the main menu.</summary>
public enum TooltipType
{
    ResearchPoints = 0,
    KivoCredits = 1,
    CupPoints = 2,
    Performance = 3,
    BrakingAssist = 4,
    SteeringAssist = 5,
    StabilityAssist = 6,
    SteeringSensitivity = 7,
    ExperiencePoints = 8,
    RnDPower = 9,
    RnDAero = 10,
    RnDLightweight = 11,
    RnDHandling = 12,
    RnDBraking = 13,
    GPEventLeague = 14,
    AssistanceMode = 15,
    Confirm = 16,
}
