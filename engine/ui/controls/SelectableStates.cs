namespace Engine;

public enum SelectionState
{
    Normal = 0,
    Highlighted = 1,
    Pressed = 2,
    Disabled = 3,
}

/// <summary>How a control shows its state.</summary>
public enum Transition
{
    None = 0,
    ColorTint = 1,
    SpriteSwap = 2,
}

/// <summary>The colours with which the target's own is multiplied in each state.</summary>
[Storable]
public struct StateColors
{
    [Authored] public Color Normal;
    [Authored] public Color Highlighted;
    [Authored] public Color Pressed;
    [Authored] public Color Disabled;

    /// <summary>Seconds from one colour to the next.</summary>
    [Authored] public float FadeSeconds;

    public static StateColors Default => new()
    {
        Normal = Color.White,
        Highlighted = new Color(0.96f, 0.96f, 0.96f),
        Pressed = new Color(0.78f, 0.78f, 0.78f),
        Disabled = new Color(0.78f, 0.78f, 0.78f, 0.5f),
        FadeSeconds = 0.1f,
    };
}

/// <summary>The sprites that the target shows instead of its own in each state; none keeps that one.</summary>
[Storable]
public struct StateSprites
{
    [Authored(Optional = true)] public Sprite? Highlighted;
    [Authored(Optional = true)] public Sprite? Pressed;
    [Authored(Optional = true)] public Sprite? Disabled;
}
