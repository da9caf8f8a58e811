/// <summary>Activates one of two groups of objects.</summary>
public class SceneObjectSwitcher : Switcher
{
    [Authored]
    internal SceneObject?[]? _onObjects;

    [Authored]
    internal SceneObject?[]? _offObjects;

    [Authored]
    internal bool _startOn;

    [Authored]
    internal bool _startOff;

    public override void Switch(bool isOn)
    {
        base.Switch(isOn);
        SwitchObjects(isOn);
    }

    public virtual void SwitchObjects(bool isOn)
    {
        SetActive(_onObjects, isOn);
        SetActive(_offObjects, !isOn);
    }

    protected override void OnFirstFrame()
    {
        if (_startOff)
            Switch(false);
        if (_startOn)
            Switch(true);
    }

    private static void SetActive(SceneObject?[]? objects, bool isActive)
    {
        foreach (SceneObject? one in objects ?? [])
            if (one != null)
                one.SetActive(isActive);
    }
}

/// <summary>Shows one object of a list. An index beyond the end shows none.</summary>
public class SceneObjectMultiSwitcher : MultiSwitcher
{
    [Authored]
    internal SceneObject?[] _objectsToSwitch = [];

    public override void Switch(int index)
    {
        if (index < _objectsToSwitch.Length)
            base.Switch(index);
        for (int i = 0; i < _objectsToSwitch.Length; i++)
            if (_objectsToSwitch[i] != null)
                _objectsToSwitch[i]!.SetActive(i == index);
    }
}
