/*
 * Turns a tap on the screen into an event when the ray through the tapped point hits one chosen
 * collider. The component listens to the static tap event from waking until it is destroyed, and
 * casts the ray from the current main camera.
 */
namespace Zorvik.Inputs;

/// <summary>Raises an event when an object in the world is tapped.</summary>
public sealed class ColliderRaycaster : Component
{
    [Authored]
    internal Collider _colliderToHit = null!;

    [Authored]
    internal EngineEvent _onHit = new();

    /// <summary>In metres.</summary>
    [Authored]
    internal float _raycastDistance = float.PositiveInfinity;

    private RayHit _raycastHitInfo;

    public Collider ColliderToHit
    {
        get => _colliderToHit;
        set => _colliderToHit = value;
    }

    public float RaycastDistance
    {
        get => _raycastDistance;
        set => _raycastDistance = value;
    }

    public EngineEvent OnHit => _onHit;

    /// <summary>The last tap's hit on the collider; default if the tap missed.</summary>
    public RayHit RaycastHitInfo => _raycastHitInfo;

    /// <summary>
    /// The ray is tested against this collider alone. Without a main camera the cast is skipped, so
    /// the hit of an earlier tap stays stored.
    /// </summary>
    public void OnTap(Vector2 position)
    {
        if (
            CameraManager.MainFrameCurrentCamera is { } camera
            && _colliderToHit.RayCast(camera.ScreenPointToRay(position), _raycastDistance, out _raycastHitInfo)
        )
            _onHit.Invoke();
    }

    protected override void OnWake()
    {
        if (TouchDeviceInputManager.TryGetInstance is null)
        {
            Logger.LogWarning(
                nameof(ColliderRaycaster),
                "Thsi behaviour is meant to be used when a TouchDeviceInputManager is present. It won't work without !",
                this
            );
        }
        // Subscribes even after the warning. The event is static, so OnDestroy must unsubscribe,
        // or it would go on calling a destroyed component.
        TouchDeviceInputManager.Tap += OnTap;
    }

    protected override void OnDestroy() => TouchDeviceInputManager.Tap -= OnTap;
}
