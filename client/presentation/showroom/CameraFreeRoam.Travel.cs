/*
 * Brings the camera to a target, at once or over time. AimAt first calls StopTravel, then uses
 * Arrive for a duration of zero or less and otherwise starts the Travel routine, which blends
 * aimed point, rotation, distance and field of view frame by frame. Both set the view through
 * Show. A stopped and a completed travel both end in TravelRoutineEnded, which releases the
 * control and lifts the block on the player's motion.
 */
using System.Collections;
using Zorvik.Common;

namespace DeduzazovudIrad;

// Moves the camera to another place automatically.
public sealed partial class CameraFreeRoam
{
    private RoutineEx? _travelRoutine;

    public void AimAt(Vector3 target, float travelDuration) => AimAt(target, _currentDistance, travelDuration);

    /// <param name="travelDuration">In seconds. With 0 the camera arrives before the call returns.</param>
    public void AimAt(Vector3 target, float wantedDistance, float travelDuration)
    {
        StopTravel();
        _alreadyAimed = true;
        if (travelDuration <= 0f)
            Arrive(target, wantedDistance);
        else
            _travelRoutine = RoutineManager.Start(Travel(target, wantedDistance, travelDuration));
    }

    public void StopTravel()
    {
        // Without a travel in progress nothing changes, so AimAt and OnDisable can call this
        // unconditionally.
        if (_currentControl != ControlType.Travel)
            return;
        RoutineManager.Stop(_travelRoutine);
        TravelRoutineEnded(fireEvent: false);
    }

    public void TravelRoutineEnded(bool fireEvent)
    {
        _currentControl = ControlType.None;
        _travelRoutine = null;
        // Show changes the distance but not the bounds, so they are recomputed here for the
        // distance reached, even if the travel stopped halfway.
        _currentXZAimedBounds = ComputeTargetBounds(_currentDistance);
        if (fireEvent)
            Utils.InvokeEach(_travelEndedEvent.Alive, static handler => handler());
        // If the game was paused meanwhile, the camera stays blocked.
        if (!_paused)
            RemoveMotionPreventer(this, PreventedMotion.Any);
    }

    public IEnumerator Travel(Vector3 target, float wantedDistance, float duration)
    {
        if (_currentControl == ControlType.Travel)
        {
            Logger.LogWarning(
                nameof(CameraFreeRoam),
                "[CameraFreeRoam] Reentering Travel routine, while we are in a transition already ! Expect issues."
            );
            yield break;
        }
        RemoveMotionPreventer(this, PreventedMotion.Any);
        AddMotionPreventer(this, PreventedMotion.Any);
        // AddMotionPreventer cancels inertia only if a control was active, so a glide after
        // release has to be ended here.
        CancelInertia();
        // Must follow AddMotionPreventer, which resets the current control to None when movement
        // is blocked.
        _currentControl = ControlType.Travel;
        Vector3 fromAimed = GetCurrentlyAimedPoint();
        // The distance is passed by reference and may come back changed, so the final field of
        // view is derived from it afterwards.
        Vector3 toAimed = ComputeTargetPosition(target, ref wantedDistance, out Quaternion toRotation);
        Quaternion fromRotation = Transform.Rotation;
        float fromDistance = _currentDistance;
        float fromFov = Camera.FieldOfView;
        float toFov = FovAt(wantedDistance);
        float ratio = 0f;
        while (ratio < 1f)
        {
            // A paused frame adds no progress but still yields. With a duration of 2 s, a frame of
            // 0.1 s adds 0.05 to the ratio.
            if (!_paused)
            {
                ratio = Maths.Clamp01(ratio + Clock.FrameTime / duration);
                float way = Easing.EaseInOut(ratio, EasingType.Cubic);
                Show(
                    Vector3.Lerp(fromAimed, toAimed, way),
                    Quaternion.Slerp(fromRotation, toRotation, way),
                    Maths.Lerp(fromDistance, wantedDistance, way),
                    Maths.Lerp(fromFov, toFov, way)
                );
            }
            if (ratio < 1f)
                yield return null;
        }
        TravelRoutineEnded(fireEvent: true);
    }

    private void Arrive(Vector3 target, float distance)
    {
        CancelInertia();
        Vector3 aimed = ComputeTargetPosition(target, ref distance, out Quaternion rotation);
        Show(aimed, rotation, distance, FovAt(distance));
        _currentXZAimedBounds = ComputeTargetBounds(distance);
        _travelEndedEvent.Alive?.Invoke();
    }

    /// <summary>
    /// Rotation and distance must be set before LookAt, which computes the position from both.
    /// Setting both distances alike leaves no pending zoom for OnFrame.
    /// </summary>
    private void Show(Vector3 aimed, Quaternion rotation, float distance, float fieldOfView)
    {
        Transform.Rotation = rotation;
        Camera.FieldOfView = fieldOfView;
        _currentDistance = distance;
        _wantedDistance = distance;
        LookAt(aimed);
    }
}
