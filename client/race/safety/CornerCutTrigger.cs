using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>An area beside the track that the player may not drive through, even without gaining time.</summary>
public sealed class CornerCutTrigger : Volume
{
    /// <summary>The time gain, in seconds, that is assumed for a shortcut through this area when the penalty is calculated.</summary>
    [Authored] internal float _gainTime = 0.5f;

    /// <summary>Seconds after the penalty during which shortcuts aren't penalised.</summary>
    [Authored] internal float _durationNotDetectShortCut = 1f;

    /// <summary>
    /// Penalises the player's car for driving through the area. A car that leaves the area because it is put on the grid or back on the track gets no
    /// penalty.
    /// </summary>
    protected override void OnBodyLeave(RigidBody body)
    {
        if (!DynamicsManager.Instance.TryGetDynamics(body, out Dynamics? car) || !car.IsHero || car.BehaviourAnalyzer is not SafetyRating rating) return;
        if (!car.IsMotionLocked && !car.BackOnTrackContext.IsDoneSuccessfully) rating.ForceShortcutPenalty(_gainTime, _durationNotDetectShortCut);
    }
}
