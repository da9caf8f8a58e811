using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>A place beside the road where no car of a race may drive through, whatever it gains there.</summary>
public sealed class CornerCutTrigger : Volume
{
    /// <summary>Seconds that a cut here is said to save.</summary>
    [Authored] internal float _gainTime = 0.5f;

    /// <summary>Seconds in which the same cut isn't charged again.</summary>
    [Authored] internal float _durationNotDetectShortCut = 1f;

    /// <summary>Who was put onto the grid or back onto the road didn't drive there.</summary>
    protected override void OnBodyLeave(RigidBody body)
    {
        if (!DynamicsManager.Instance.TryGetDynamics(body, out Dynamics? car) || !car.IsHero || car.BehaviourAnalyzer is not SafetyRating rating) return;
        if (!car.IsMotionLocked && !car.BackOnTrackContext.IsDoneSuccessfully) rating.ForceShortcutPenalty(_gainTime, _durationNotDetectShortCut);
    }
}
