namespace Zorvik.Kivo.Tutorial;

/// <summary>What of a race's display a lesson may show by itself.</summary>
public enum IndicatorType
{
    Undefined = 0,
    CollisionIndicator = 1,
    FollowerIndicators = 2,
}
