namespace Zorvik.Kivo.Tutorial;

/// <summary>Where a lesson stands, or one of its steps.</summary>
public enum TutorialState
{
    Inactive = 0,

    /// <summary>Waits for what begins it.</summary>
    Registered = 1,
    Active = 2,
    Validated = 3,
}
