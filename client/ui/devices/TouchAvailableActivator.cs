namespace Zorvik.Inputs;

/// <summary>Shows something only to players who use their fingers.</summary>
public sealed class TouchAvailableActivator : Component
{
    [Authored(Optional = true)] internal SceneObject? _objectToActive;

    public void OnTouchActiveChanged(bool isActive)
    {
        if (_objectToActive != null) _objectToActive!.SetActive(isActive);
    }

    protected override void OnFirstFrame()
    {
        OnTouchActiveChanged(InputManager.IsTouchActive);
        InputManager.OnTouchIsActive += OnTouchActiveChanged;
    }

    protected override void OnDestroy() => InputManager.OnTouchIsActive -= OnTouchActiveChanged;
}
