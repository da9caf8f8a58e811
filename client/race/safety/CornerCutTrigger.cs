using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>An area beside the track that no racing car may drive through, even without gaining time.</summary>
public sealed class CornerCutTrigger : Volume
{
    /// <summary>The time gain, in seconds, that is assumed for a shortcut through this area when the penalty is calculated.</summary>
    [Authored] internal float _gainTime = 0.5f;

    /// <summary>Seconds during which the same shortcut isn't penalised again.</summary>
    [Authored] internal float _durationNotDetectShortCut = 1f;

    /// <summary>
    /// Penalises the player's car for driving through the area. Ignores cars that were placed on the grid or put back on the track.
    /// </summary>
    protected override void OnBodyLeave(RigidBody body)
    {
        if (!DynamicsManager.Instance.TryGetDynamics(body, out Dynamics? car) || !car.IsHero || car.BehaviourAnalyzer is not SafetyRating rating) return;
        if (!car.IsMotionLocked && !car.BackOnTrackContext.IsDoneSuccessfully) rating.ForceShortcutPenalty(_gainTime, _durationNotDetectShortCut);
    }
}
