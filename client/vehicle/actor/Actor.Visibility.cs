using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Vehicle;

// Determines whether the car is visible, and from which side. Invisible cars are cheaper to simulate.
public sealed partial class Actor
{
    /// <summary>Seconds in which a car that is out of the race fades out.</summary>
    private const float FadeTime = 1f;

    /// <summary>Opacity of a car that has just been put back on the track.</summary>
    private const float MinRescueOpacity = 0.25f;

    /// <summary>How far behind the camera a car still counts as visible, in metres.</summary>
    private const float NearDistance = 5f;

    /// <summary>How far beside the screen a car still counts as visible, as a fraction of the screen.</summary>
    private const float Margin = 0.2f;

    [Authored]
    internal bool _areAllWheelsVisible = true;

    private float _ghostitude = 1f;
    private float _fadeTimer;
    private bool _forceHideGhost;
    private bool _isSimplifiedAtEnd;

    /// <summary>Whether the wheels on the far side are visible as well, as on open-wheel cars.</summary>
    public bool AreAllWheelsVisible
    {
        get => _areAllWheelsVisible;
        set => _areAllWheelsVisible = value;
    }

    /// <summary>Whether the race mode controls the car's opacity. The car then doesn't fade out when it is removed from the race.</summary>
    public bool DisableGhostitudeUpdate
    {
        get => _disableGhostitudeUpdate;
        set => _disableGhostitudeUpdate = value;
    }

    public bool ForceHideGhost
    {
        get => _forceHideGhost;
        set
        {
            _forceHideGhost = value;
            _ghostitude = value ? 0f : 0.01f;
            GhostRenderManager.TryGetInstance?.FadeActor(Transform, _ghostitude);
        }
    }

    /// <summary>Updates how the car is displayed. Called once per frame.</summary>
    public void UpdateVisibility()
    {
        Dynamics car = Dynamics;
        GhostRenderManager? ghosts = GhostRenderManager.TryGetInstance;
        bool isShown = !(_forceHideGhost && _ghostitude == 0f);
        if (isShown && car.BackOnTrackContext is { IsDoneSuccessfully: true, IsDeactivating: true } rescue)
            ghosts?.FadeActor(Transform, 1f - (1f - MinRescueOpacity) * rescue.ActivationCoefficient);
        if (!_disableGhostitudeUpdate && _forceInactive)
        {
            if (car.IsOpponent && _ghostitude != 0f && !VehicleManager.Instance.IsRewinding)
            {
                _fadeTimer += Clock.FrameTime;
                _ghostitude = Maths.Clamp01(1f - _fadeTimer / FadeTime);
                if (car.HasCollision)
                    car.HasCollision = false;
            }
            ghosts?.FadeActor(Transform, _ghostitude);
            isShown = _ghostitude != 0f;
        }
        else if (
            !_disableGhostitudeUpdate
            && car is { IsOpponent: true, IsReadingReplay: false, IsSimulationModeSimplified: false }
            && (car.IsRaceFinished || _isNetworkClientPlayerDisconnected)
        )
        {
            // The car doesn't race any more.
            car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
            _isSimplifiedAtEnd = true;
        }
        else if (
            !_disableGhostitudeUpdate
            && isShown
            && car.BackOnTrackContext is not { IsActive: true }
            && ghosts?.IsGamePlayDrivenGhost(Transform) == true
        )
            ghosts.ShowActor(Transform);
        UpdateDynamicsVisibility(car, isShown);
    }

    /// <summary>Applies the simulated pitch and roll to the car's visible body. Returns false if the body isn't loaded yet.</summary>
    public bool TryUpdateVibrations()
    {
        if (_hierarchyObject is null)
            return false;
        _hierarchyObject.Transform.LocalRotation = Quaternion.Euler(Dynamics.PitchAngleInDeg, 0f, Dynamics.RollAngleInDeg);
        return true;
    }

    /// <summary>Makes the car visible again for a restart.</summary>
    private void ResetVisibility()
    {
        _ghostitude = 1f;
        _fadeTimer = 0f;
        if (_isSimplifiedAtEnd)
        {
            _isSimplifiedAtEnd = false;
            Dynamics.IsSimulationModeLocked = false;
        }
    }

    private void UpdateDynamicsVisibility(Dynamics car, bool isShown)
    {
        if (GraphicsQualityManager.IsScreenShared || CameraManager.MainFrameCurrentCamera is not { } camera || camera == null)
        {
            car.HasVisibilityChanged = false;
            car.IsVisible = true;
            car.DistanceFromCamera = 1f;
            car.VisibleSide = AxleSide.Count;
            car.IsSteeringControlReversed = false;
            return;
        }
        Vector3 inView = camera.WorldToViewportPoint(car.Position);
        bool isVisible = isShown && IsInView(inView);
        car.HasVisibilityChanged = isVisible != car.IsVisible;
        car.IsVisible = isVisible;
        car.DistanceFromCamera = isVisible ? inView.Z : float.MinValue;
        if (_areAllWheelsVisible)
            car.VisibleSide = AxleSide.Count;
        else if (inView.Z >= -NearDistance && Vector3.Dot(camera.Transform.Position - car.Position, car.RightVector) >= 0f)
            car.VisibleSide = AxleSide.Right;
        else
            car.VisibleSide = AxleSide.Left;
        car.IsSteeringControlReversed = car.LongitudinalVelocity < 0f && Vector3.Dot(camera.Transform.Forward, car.ForwardVector) < 0f;
    }

    /// <summary>Returns whether a position on the screen counts as visible. Positions close to the camera are always visible.</summary>
    internal static bool IsInView(Vector3 inView) =>
        inView.Z >= -NearDistance && (inView.Z < NearDistance || (IsInScreenRange(inView.X) && IsInScreenRange(inView.Y)));

    private static bool IsInScreenRange(float share) => share is >= -Margin and <= 1f + Margin;
}
