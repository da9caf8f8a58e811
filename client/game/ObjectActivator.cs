using System.Collections;

/// <summary>Switches objects on and off, at once or after some seconds of game time.</summary>
public sealed class ObjectActivator : Component
{
    [Authored(Optional = true)] internal SceneObject[] _objectsToActivate = [];
    [Authored(Optional = true)] internal SceneObject[] _objectsToDeactivate = [];
    [Authored] internal float _activateDelay;
    [Authored] internal float _deactivateDelay;
    [Authored] internal bool _startActivationOnEnable;
    [Authored] internal bool _startActivationOnDisable;
    [Authored] internal bool _startDeactivationOnEnable;
    [Authored] internal bool _startDeactivationOnDisable;

    // Asked for while the component's own object slept.
    private bool _isPendingActivationRoutine, _isPendingDeactivationRoutine;

    public void ActivateObjects() => Switch(_objectsToActivate, true, _activateDelay, ref _isPendingActivationRoutine);
    public void DeactivateObjects() => Switch(_objectsToDeactivate, false, _deactivateDelay, ref _isPendingDeactivationRoutine);

    protected override void OnEnable()
    {
        if (_startActivationOnEnable) ActivateObjects();
        if (_startDeactivationOnEnable) DeactivateObjects();
        if (_isPendingActivationRoutine) StartRoutine(SwitchLater(_objectsToActivate, true, _activateDelay));
        if (_isPendingDeactivationRoutine) StartRoutine(SwitchLater(_objectsToDeactivate, false, _deactivateDelay));
        _isPendingActivationRoutine = _isPendingDeactivationRoutine = false;
    }

    protected override void OnDisable()
    {
        if (_startActivationOnDisable) ActivateObjects();
        if (_startDeactivationOnDisable) DeactivateObjects();
    }

    private void Switch(SceneObject[] objects, bool isActive, float delay, ref bool isPending)
    {
        if (delay <= 0f) SetActive(objects, isActive);
        else if (IsActiveAndEnabled) StartRoutine(SwitchLater(objects, isActive, delay));
        else isPending = true;
    }

    private static IEnumerator SwitchLater(SceneObject[] objects, bool isActive, float delay)
    {
        yield return new WaitSeconds(delay);
        SetActive(objects, isActive);
    }

    private static void SetActive(SceneObject[] objects, bool isActive)
    {
        foreach (SceneObject one in objects)
            if (one != null) one.SetActive(isActive);
    }
}
