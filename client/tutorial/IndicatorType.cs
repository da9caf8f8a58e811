namespace Zorvik.Kivo.Tutorial;

/// <summary>Parts of the race HUD that a tutorial can show or hide.</summary>
public enum IndicatorType
{
    Undefined = 0,
    CollisionIndicator = 1,
    FollowerIndicators = 2,
}
