using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>An area beside the track in which driving is penalised.</summary>
public sealed class CornerCutTrigger : Volume
{
    /// <summary>The assumed time gain of a shortcut through this area, in seconds.</summary>
    [Authored]
    internal float _gainTime = 0.5f;

    /// <summary>Seconds after the penalty during which shortcuts aren't penalised.</summary>
    [Authored]
    internal float _durationNotDetectShortCut = 1f;

    /// <summary>Penalises the player for driving through the area. Being put on the grid or back on the track doesn't count.</summary>
    protected override void OnBodyLeave(RigidBody body)
    {
        if (
            !DynamicsManager.Instance.TryGetDynamics(body, out Dynamics? car)
            || !car.IsHero
            || car.BehaviourAnalyzer is not SafetyRating rating
        )
            return;
        if (!car.IsMotionLocked && !car.BackOnTrackContext.IsDoneSuccessfully)
            rating.ForceShortcutPenalty(_gainTime, _durationNotDetectShortCut);
    }
}
