namespace Engine;

public enum LightType
{
    Spot,
    Directional,
    Point,
    Area,
}

/// <summary>Stores the properties of a light for game code. The sun is the first active, enabled directional light.</summary>
public sealed class Light : Component
{
    private static readonly List<Light> _enabled = [];

    [Authored]
    internal LightType _type = LightType.Directional;

    [Authored]
    internal Color _color = Color.White;

    [Authored]
    internal float _intensity = 1f;

    [Authored]
    internal float _range = 10f;

    [Authored]
    internal float _spotAngle = 30f;

    public LightType Type
    {
        get => _type;
        set => _type = value;
    }

    public Color Color
    {
        get => _color;
        set => _color = value;
    }

    public float Intensity
    {
        get => _intensity;
        set => _intensity = value;
    }

    public float Range
    {
        get => _range;
        set => _range = value;
    }

    /// <summary>The full cone angle of a spot light, in degrees.</summary>
    public float SpotAngle
    {
        get => _spotAngle;
        set => _spotAngle = value;
    }

    public static Light? Sun
    {
        get
        {
            foreach (Light light in _enabled)
                if (light._type is LightType.Directional)
                    return light;
            return null;
        }
    }

    protected override void OnEnable() => _enabled.Add(this);

    protected override void OnDisable() => _enabled.Remove(this);
}
