namespace DeduzazovudIrad;

/// <summary>Base class for behaviour of a car that is only active in the close-up view.</summary>
public abstract class ICloseUpBehavior : Component
{
    private CameraCloseUp? _cameraCloseUp;

    public CameraCloseUp? CameraCloseUp => _cameraCloseUp.Alive;

    public void StartCloseUp(CameraCloseUp camera)
    {
        if (Enabled)
            return;
        _cameraCloseUp = camera;
        Enabled = true;
        OnCloseUpStart();
    }

    public void EndCloseUp(bool forceClose)
    {
        if (!Enabled)
            return;
        OnCloseUpEnd(forceClose);
        Enabled = false;
        _cameraCloseUp = null;
    }

    protected virtual void OnCloseUpStart() { }

    /// <param name="forceClose">Whether to end immediately, without an animation.</param>
    protected virtual void OnCloseUpEnd(bool forceClose) { }
}
