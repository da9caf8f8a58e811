/*
 * Holds a manufacturer's id, name, tooltip and icon name, and compares two manufacturers by these
 * four values. The id has no public setter, whereas the texts can be changed at any time.
 */
using System.Runtime.CompilerServices;

namespace Vehicle;

/// <summary>A car manufacturer.</summary>
[Storable]
public sealed class ConstructorDescription : IEquatable<ConstructorDescription>
{
    [Authored]
    internal int _uniqueID;

    [Authored]
    internal string _name = "Unamed";

    [Authored]
    internal string _tooltip = "";

    [Authored]
    internal string _iconName = "";

    public ConstructorDescription(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>
    /// Leaves the id at 0 and the texts at the defaults of their fields.
    /// </summary>
    private ConstructorDescription() { }

    public int UniqueID => _uniqueID;
    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public string Tooltip
    {
        get => _tooltip;
        set => _tooltip = value;
    }

    public string IconName
    {
        get => _iconName;
        set => _iconName = value;
    }

    /// <summary>
    /// The same id isn't enough: two records with id 5 but different icon names are unequal.
    /// </summary>
    public bool Equals(ConstructorDescription? other) =>
        other is not null
        && _uniqueID == other._uniqueID
        && _name == other._name
        && _tooltip == other._tooltip
        && _iconName == other._iconName;

    public override bool Equals(object? obj) => Equals(obj as ConstructorDescription);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
