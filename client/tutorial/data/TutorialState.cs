namespace Zorvik.Kivo.Tutorial;

/// <summary>State of a tutorial or a step.</summary>
public enum TutorialState
{
    Inactive = 0,

    /// <summary>Waiting for its trigger.</summary>
    Registered = 1,
    Active = 2,
    Validated = 3,
}
