using System.Collections;

/// <summary>Activates objects one after the other.</summary>
public sealed class ChildObjectsEnabler : Component
{
    [Authored]
    internal bool _startActivationOnEnable = true;

    // In seconds.
    [Authored]
    internal float _timeBetweenEachEnable = 0.1f;

    [Authored]
    internal float _delayBeforeFirstEnable;

    /// <summary>Whether to skip the child objects.</summary>
    [Authored]
    internal bool _onlySelectedObjects;

    /// <summary>Activated before the child objects.</summary>
    [Authored]
    internal SceneObject?[] _selectedObjects = [];

    private readonly List<SceneObject?> _objects = [];
    private bool _isPendingEnable;
    private Routine? _enableRoutine;

    /// <summary>Restarts from the first object. If this object is inactive, waits until it is activated.</summary>
    public void StartEnablingChildren()
    {
        FindObjects();
        StopRoutine(_enableRoutine);
        _isPendingEnable = !SceneObject.ActiveInHierarchy;
        if (!_isPendingEnable)
            _enableRoutine = StartRoutine(EnableObjects());
    }

    public void DisableObjects()
    {
        FindObjects();
        HideAll();
    }

    protected override void OnEnable()
    {
        if (_startActivationOnEnable || _isPendingEnable)
            StartEnablingChildren();
    }

    protected override void OnDisable()
    {
        StopRoutine(_enableRoutine);
        _enableRoutine = null;
    }

    private void FindObjects()
    {
        _objects.Clear();
        _objects.AddRange(_selectedObjects);
        if (_onlySelectedObjects)
            return;
        for (int i = 0; i < Transform.ChildCount; i++)
            _objects.Add(Transform.GetChild(i).SceneObject);
    }

    private void HideAll()
    {
        foreach (SceneObject? one in _objects)
            if (one != null)
                one.SetActive(false);
    }

    private IEnumerator EnableObjects()
    {
        HideAll();
        if (_delayBeforeFirstEnable > 0f)
            yield return new WaitSeconds(_delayBeforeFirstEnable);
        for (int i = 0; i < _objects.Count; i++)
        {
            if (_objects[i] != null)
                _objects[i]!.SetActive(true);
            yield return new WaitSeconds(_timeBetweenEachEnable);
        }
    }
}
