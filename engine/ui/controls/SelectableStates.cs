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

/// <summary>Colours that are multiplied with the target's own colour in each state.</summary>
[Storable]
public struct StateColors
{
    [Authored]
    public Color Normal;

    [Authored]
    public Color Highlighted;

    [Authored]
    public Color Pressed;

    [Authored]
    public Color Disabled;

    /// <summary>Duration of a colour change in seconds.</summary>
    [Authored]
    public float FadeSeconds;

    public static StateColors Default =>
        new()
        {
            Normal = Color.White,
            Highlighted = new Color(0.96f, 0.96f, 0.96f),
            Pressed = new Color(0.78f, 0.78f, 0.78f),
            Disabled = new Color(0.78f, 0.78f, 0.78f, 0.5f),
            FadeSeconds = 0.1f,
        };
}

/// <summary>Sprites that replace the target's own in each state. Null keeps the target's own.</summary>
[Storable]
public struct StateSprites
{
    [Authored]
    public Sprite? Highlighted;

    [Authored]
    public Sprite? Pressed;

    [Authored]
    public Sprite? Disabled;
}
