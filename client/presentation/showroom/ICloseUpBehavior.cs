namespace DeduzazovudIrad;

/// <summary>Something about a car that lives only while it is seen from close by.</summary>
public abstract class ICloseUpBehavior : Component
{
    private CameraCloseUp? _cameraCloseUp;

    public CameraCloseUp? CameraCloseUp => _cameraCloseUp != null ? _cameraCloseUp : null;

    public void StartCloseUp(CameraCloseUp camera)
    {
        if (Enabled) return;
        (_cameraCloseUp, Enabled) = (camera, true);
        OnCloseUpStart();
    }

    public void EndCloseUp(bool forceClose)
    {
        if (!Enabled) return;
        OnCloseUpEnd(forceClose);
        (Enabled, _cameraCloseUp) = (false, null);
    }

    protected virtual void OnCloseUpStart()
    {
    }

    /// <param name="forceClose">At once, without a movement.</param>
    protected virtual void OnCloseUpEnd(bool forceClose)
    {
    }
}
