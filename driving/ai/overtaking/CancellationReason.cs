namespace Zorvik.Ai;

/// <summary>Why a driver cancels an overtaking manoeuvre.</summary>
public enum CancellationReason
{
    None = 0,
    ObsoleteOvertaking = 1,
    NoCorridors = 2,
    NoOvertakingSide = 3,
    NoOvertakingTarget = 4,
    Danger = 5,
    PathGoingThin = 6,
}
