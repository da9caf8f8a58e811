using Vehicle;

/// <summary>Shakes the racing camera on the same object, after it was positioned.</summary>
public abstract class ICameraShake : Component
{
    public ICameraRacing? CameraRacing { get; private set; }
    public Actor? PlayerActor { get; private set; }

    /// <summary>Returns the car's speed in km/h. It is positive in reverse too.</summary>
    public float GetActorSpeed() =>
        PlayerActor is { HasDynamics: true } car ? MathF.Abs(car.Dynamics.DisplayedLongitudinalVelocity) * Constants.MpsToKmph : 0f;

    protected override void OnEnable()
    {
        CameraRacing = GetComponent<ICameraRacing>();
        if (CameraRacing is { } camera)
            PlayerActor = camera.TargetVehicleActor;
        else
            Logger.LogWarning("CameraShake", "Could not find a CameraRacing on the game object");
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent += OnGamePaused;
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent -= OnGamePaused;
        Tween.KillAll(this);
    }

    protected abstract void OnGamePaused(bool isPaused);
}
