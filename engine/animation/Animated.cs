/*
 * Defines how animations reach the components' properties: each entry ties a name to a delegate
 * that writes the value and, except for the sprite, one that reads it. The entries are static
 * fields, so they are created and registered together when the class is initialized, which a call
 * of Load brings about. Load therefore has to run before a property is looked up by its name.
 * Boolean states are represented as floats, with 1 for on and 0 for off.
 */
namespace Engine;

/// <summary>Animated properties of the engine's components. The game adds its own with <see cref="AnimatedProperty.Define"/>.</summary>
public static class Animated
{
    public static readonly AnimatedProperty<Transform, Vector3> LocalPosition = Of<Transform, Vector3>(
        "localPosition",
        static t => t.LocalPosition,
        static (t, value) => t.LocalPosition = value
    );
    public static readonly AnimatedProperty<Transform, Vector3> LocalScale = Of<Transform, Vector3>(
        "localScale",
        static t => t.LocalScale,
        static (t, value) => t.LocalScale = value
    );
    public static readonly AnimatedProperty<Transform, Vector3> Position = Of<Transform, Vector3>(
        "position",
        static t => t.Position,
        static (t, value) => t.Position = value
    );
    /// <summary>
    /// Calls Define directly, because Of has no parameter for isAngle. The flag marks the three
    /// components as angles, which differ from plain numbers in that they wrap around: 350 and 10
    /// degrees are just 20 degrees apart.
    /// </summary>
    public static readonly AnimatedProperty<Transform, Vector3> LocalEulerAngles = AnimatedProperty.Define<Transform, Vector3>(
        "localEulerAngles",
        static t => t.LocalEulerAngles,
        static (t, value) => t.LocalEulerAngles = value,
        isAngle: true
    );

    public static readonly AnimatedProperty<UiRect, Vector2> AnchoredPosition = Of<UiRect, Vector2>(
        "m_AnchoredPosition",
        static r => r.AnchoredPosition,
        static (r, value) => r.AnchoredPosition = value
    );
    public static readonly AnimatedProperty<UiRect, Vector2> Size = Of<UiRect, Vector2>(
        "m_SizeDelta",
        static r => r.SizeDelta,
        static (r, value) => r.SizeDelta = value
    );

    public static readonly AnimatedProperty<Graphic, Color> Color = Of<Graphic, Color>(
        "m_Color",
        static g => g.Color,
        static (g, value) => g.Color = value
    );

    /// <summary>
    /// Separate from Color because it is registered for another component type and under another
    /// name, m_fontColor instead of m_Color.
    /// </summary>
    public static readonly AnimatedProperty<TextGraphic, Color> TextColor = Of<TextGraphic, Color>(
        "m_fontColor",
        static t => t.Color,
        static (t, value) => t.Color = value
    );

    public static readonly AnimatedProperty<TextGraphic, float> FontSize = Of<TextGraphic, float>(
        "fontSize",
        static t => t.FontSize,
        static (t, value) => t.FontSize = value
    );

    public static readonly AnimatedProperty<CanvasGroup, float> Alpha = Of<CanvasGroup, float>(
        "alpha",
        static g => g.Alpha,
        static (g, value) => g.Alpha = value
    );

    public static readonly AnimatedProperty<Image, float> FillAmount = Of<Image, float>(
        "fillAmount",
        static i => i.FillAmount,
        static (i, value) => i.FillAmount = value
    );

    /// <summary>
    /// A sprite is an object reference, which the unmanaged constraint of Of rules out, so it has
    /// its own kind of definition. There is no delegate for reading, just one that assigns the
    /// sprite.
    /// </summary>
    public static readonly AnimatedReference<Image, Sprite> Sprite = AnimatedProperty.DefineReference<Image, Sprite>(
        "m_Sprite",
        static (i, value) => i.Sprite = value
    );

    public static readonly AnimatedProperty<Camera, float> FieldOfView = Of<Camera, float>(
        "fieldOfView",
        static c => c.FieldOfView,
        static (c, value) => c.FieldOfView = value
    );

    /// <summary>Activates the object for values from 0.5 upwards.</summary>
    public static readonly AnimatedProperty<Transform, float> IsActive = Of<Transform, float>(
        "isActive",
        static t => t.SceneObject.ActiveSelf ? 1f : 0f,
        static (t, value) => t.SceneObject.SetActive(value >= 0.5f)
    );

    /// <summary>Enables the component for values from 0.5 upwards.</summary>
    public static readonly AnimatedProperty<Component, float> IsEnabled = Of<Component, float>(
        "isEnabled",
        static c => c.Enabled ? 1f : 0f,
        static (c, value) => c.Enabled = value >= 0.5f
    );

    // Without this static constructor, a call of `Load` might not register the properties.
    static Animated() { }

    /// <summary>Registers the properties above: a call runs the static constructor.</summary>
    internal static void Load() { }

    /// <summary>
    /// Shortens the definitions above by leaving the optional settings of Define, such as isAngle,
    /// at their defaults. The constraints limit it to components and to value types without
    /// references, such as float, Vector3 and Color.
    /// </summary>
    private static AnimatedProperty<TComponent, TValue> Of<TComponent, TValue>(
        string name,
        Func<TComponent, TValue> read,
        Action<TComponent, TValue> write
    )
        where TComponent : Component
        where TValue : unmanaged
    {
        return AnimatedProperty.Define(name, read, write);
    }
}
