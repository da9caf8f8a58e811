/// <summary>The result of comparing a value with another one.</summary>
public enum CompareResult
{
    /// <summary>
    /// These numbers are array indices here and in derived classes, so changing them would assign
    /// the authored entries to other results.
    /// </summary>
    Greater = 0,
    Lesser = 1,
    Equals = 2,
}

/// <summary>Compares a value with a stored value, and activates the object for the result.</summary>
public class ValueComparisonSwitcher : Component
{
    [Authored]
    internal float _valueToCompareTo;

    /// <summary>Indexed by <see cref="CompareResult"/>.</summary>
    [Authored(isOptional: true)]
    internal SceneObject?[] _objectsToSwitch = new SceneObject?[3];

    public float ValueToCompareTo => _valueToCompareTo;
    public SceneObject?[] ObjectsToSwitch => _objectsToSwitch;

    /// <summary>
    /// Large values are rounded by the conversion: 16777217 becomes 16777216.
    /// </summary>
    public void CompareAndSwitch(int value) => CompareAndSwitch((float)value);

    /// <summary>
    /// Hides all objects, then calls exactly one of the virtual methods, which derived classes
    /// extend. With a stored value of 0, 2 is greater, -1 is lesser and 0 is equal. NaN counts as
    /// lesser, since it fails the first test and differs from every number.
    /// </summary>
    public virtual void CompareAndSwitch(float value)
    {
        DisableAll();
        if (value > _valueToCompareTo)
            SwitchToGreater(value);
        else if (value != _valueToCompareTo)
            SwitchToLesser(value);
        else
            SwitchToEquals(value);
    }

    public virtual void DisableAll()
    {
        foreach (SceneObject? shown in _objectsToSwitch)
            if (shown != null)
                shown.SetActive(false);
    }

    protected virtual void SwitchToGreater(float value) => Show(CompareResult.Greater);

    protected virtual void SwitchToEquals(float value) => Show(CompareResult.Equals);

    protected virtual void SwitchToLesser(float value) => Show(CompareResult.Lesser);

    private void Show(CompareResult result)
    {
        // A null entry shows nothing for that result.
        if (_objectsToSwitch[(int)result] is { } shown && shown != null)
            shown.SetActive(true);
    }
}
