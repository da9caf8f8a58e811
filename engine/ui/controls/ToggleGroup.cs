namespace Engine;

/// <summary>Allows only one of its toggles to be on at a time.</summary>
public class ToggleGroup : UiBehaviour
{
    [Authored]
    internal bool _allowsNone;

    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether all toggles can be off.</summary>
    public bool AllowsNone
    {
        get => _allowsNone;
        set => _allowsNone = value;
    }

    public IReadOnlyList<Toggle> Toggles => _toggles;

    public Toggle? On => _toggles.Find(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (!_toggles.Contains(toggle))
            _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal bool IsAnyOtherOn(Toggle toggle)
    {
        foreach (Toggle other in _toggles)
            if (other.IsOn && !ReferenceEquals(other, toggle))
                return true;
        return false;
    }

    internal void SwitchOthersOff(Toggle toggle, bool tells)
    {
        for (int i = 0; i < _toggles.Count; i++)
        {
            Toggle other = _toggles[i];
            if (ReferenceEquals(other, toggle))
                continue;
            if (tells)
                other.IsOn = false;
            else
                other.SetWithoutNotify(false);
        }
    }
}
