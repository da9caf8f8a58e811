namespace Zorvik.Inputs;

/// <summary>Shows an object only on touch devices, optionally instead of another one.</summary>
public sealed class TouchAvailableActivator : Component
{
    [Authored(Optional = true)] internal SceneObject? _objectToActive, _objectToHide;

    public void OnTouchActiveChanged(bool isActive)
    {
        if (_objectToActive != null) _objectToActive.SetActive(isActive);
        if (_objectToHide != null) _objectToHide.SetActive(!isActive);
    }

    protected override void OnFirstFrame()
    {
        OnTouchActiveChanged(InputManager.IsTouchActive);
        InputManager.OnTouchIsActive += OnTouchActiveChanged;
    }

    protected override void OnDestroy() => InputManager.OnTouchIsActive -= OnTouchActiveChanged;
}
