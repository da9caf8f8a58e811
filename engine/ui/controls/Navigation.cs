namespace Engine;

public enum NavigationMode
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>Selects the nearest control in the direction of the move.</summary>
    Automatic = 3,

    /// <summary>Selects the control that is set for the direction.</summary>
    Explicit = 4,
}

/// <summary>Defines which control is selected next in each direction.</summary>
[Storable]
public struct Navigation
{
    [Authored]
    public NavigationMode Mode;

    [Authored]
    public Selectable? SelectOnUp;

    [Authored]
    public Selectable? SelectOnDown;

    [Authored]
    public Selectable? SelectOnLeft;

    [Authored]
    public Selectable? SelectOnRight;

    public static Navigation Default => new() { Mode = NavigationMode.Automatic };
}
