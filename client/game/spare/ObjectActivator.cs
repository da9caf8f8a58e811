using System.Collections;

/// <summary>Activates and deactivates objects, either immediately or after some seconds of game time.</summary>
public sealed class ObjectActivator : Component
{
    [Authored]
    internal SceneObject[] _objectsToActivate = [];

    [Authored]
    internal SceneObject[] _objectsToDeactivate = [];

    [Authored]
    internal float _activateDelay;

    [Authored]
    internal float _deactivateDelay;

    [Authored]
    internal bool _startActivationOnEnable;

    [Authored]
    internal bool _startActivationOnDisable;

    [Authored]
    internal bool _startDeactivationOnEnable;

    [Authored]
    internal bool _startDeactivationOnDisable;

    // Whether a delayed change was requested while this component was inactive or disabled.
    private bool _isPendingActivationRoutine;
    private bool _isPendingDeactivationRoutine;

    public void ActivateObjects()
    {
        if (_activateDelay <= 0f)
            SetActive(_objectsToActivate, true);
        else if (IsActiveAndEnabled)
            StartRoutine(ActivateObjectsRoutine());
        else
            _isPendingActivationRoutine = true;
    }

    public void DeactivateObjects()
    {
        if (_deactivateDelay <= 0f)
            SetActive(_objectsToDeactivate, false);
        else if (IsActiveAndEnabled)
            StartRoutine(DeactivateObjectsRoutine());
        else
            _isPendingDeactivationRoutine = true;
    }

    protected override void OnEnable()
    {
        if (_startActivationOnEnable)
            ActivateObjects();
        if (_startDeactivationOnEnable)
            DeactivateObjects();
        if (_isPendingActivationRoutine)
            StartRoutine(ActivateObjectsRoutine());
        if (_isPendingDeactivationRoutine)
            StartRoutine(DeactivateObjectsRoutine());
        _isPendingActivationRoutine = false;
        _isPendingDeactivationRoutine = false;
    }

    protected override void OnDisable()
    {
        if (_startActivationOnDisable)
            ActivateObjects();
        if (_startDeactivationOnDisable)
            DeactivateObjects();
    }

    private IEnumerator ActivateObjectsRoutine()
    {
        yield return new WaitSeconds(_activateDelay);
        SetActive(_objectsToActivate, true);
    }

    private IEnumerator DeactivateObjectsRoutine()
    {
        yield return new WaitSeconds(_deactivateDelay);
        SetActive(_objectsToDeactivate, false);
    }

    private static void SetActive(SceneObject[] objects, bool isActive)
    {
        foreach (SceneObject one in objects)
            if (one != null)
                one.SetActive(isActive);
    }
}
