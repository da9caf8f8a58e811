namespace Zorvik.Kivo.Tutorial;

/// <summary>How a condition compares a measured value with its goal. Stored with the tutorials.</summary>
public enum TutorialOperator
{
    EQUALS = 0,
    GREATER = 1,
    GREATER_EQUALS = 2,
    LESSER = 3,
    LESSER_EQUALS = 4,
    NOT_EQUALS = 5,
}
