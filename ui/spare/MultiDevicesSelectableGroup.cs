namespace Zorvik.UI;

/// <summary>The controls that can be selected when several players share a screen.</summary>
[Storable]
public sealed class MultiDevicesSelectableGroup
{
    [Authored]
    internal bool _mainGroup;

    [Authored]
    internal List<MultiDeviceSelectableContainer> _restrictedSelectables = [];

    public bool MainGroup => _mainGroup;
    public List<MultiDeviceSelectableContainer> RestrictedSelectables => _restrictedSelectables;

    public MultiDeviceSelectableContainer? GetDefaultSelectable() => _restrictedSelectables.Find(static container => container.Default);
}

[Storable]
public sealed class MultiDeviceSelectableContainer
{
    [Authored]
    internal Selectable? _selectable;

    /// <summary>Whether the control is selected first.</summary>
    [Authored]
    internal bool _default;

    /// <summary>Stored; nothing reads it.</summary>
    [Authored]
    internal bool _mainDeviceValidationRestricted;

    public Selectable? Selectable => _selectable;
    public bool Default => _default;
    public bool MainDeviceValidationRestricted => _mainDeviceValidationRestricted;
}
