namespace Engine;

public enum NavigationMode
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>The selection goes to whatever lies in the direction of the move.</summary>
    Automatic = 3,

    /// <summary>The selection goes to the controls that content names.</summary>
    Explicit = 4,
}

/// <summary>Where the selection goes from a control.</summary>
[Storable]
public struct Navigation
{
    [Authored] public NavigationMode Mode;
    [Authored(Optional = true)] public Selectable? SelectOnUp;
    [Authored(Optional = true)] public Selectable? SelectOnDown;
    [Authored(Optional = true)] public Selectable? SelectOnLeft;
    [Authored(Optional = true)] public Selectable? SelectOnRight;

    public static Navigation Default => new() { Mode = NavigationMode.Automatic };
}
