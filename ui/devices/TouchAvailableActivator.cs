namespace Zorvik.Inputs;

/// <summary>Shows one object while the player uses touch, and hides another object.</summary>
public sealed class TouchAvailableActivator : Component
{
    [Authored]
    internal SceneObject? _objectToActive;

    [Authored]
    internal SceneObject? _objectToHide;

    public void OnTouchActiveChanged(bool isActive)
    {
        if (_objectToActive != null)
            _objectToActive.SetActive(isActive);
        if (_objectToHide != null)
            _objectToHide.SetActive(!isActive);
    }

    protected override void OnFirstFrame()
    {
        OnTouchActiveChanged(InputManager.IsTouchActive);
        InputManager.OnTouchIsActive += OnTouchActiveChanged;
    }

    protected override void OnDestroy() => InputManager.OnTouchIsActive -= OnTouchActiveChanged;
}
