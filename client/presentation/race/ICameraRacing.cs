/// <summary>A camera that films one racer.</summary>
public abstract class ICameraRacing : Component
{
    private Camera? _camera;

    protected Racer? _targetRacer;

    /// <summary>The engine's camera on the same object.</summary>
    public Camera Camera => _camera != null ? _camera : _camera = GetComponent<Camera>()!;

    public virtual void SetTargetRacer(Racer? racer) => _targetRacer = racer;
}
