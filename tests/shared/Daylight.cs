/// <summary>The light of a sunny afternoon, for scenes without their own light.</summary>
internal sealed class Daylight : Component
{
    private static readonly PropertyId _sunLight = "_SunLightColor";
    private static readonly PropertyId _up = "_UpSkyColor";
    private static readonly PropertyId _down = "_DownSkyColor";
    private static readonly PropertyId _shadow = "_ShadowGlobalIntensity";
    private static readonly PropertyId _fogParams = "zorvik_FogParams";
    private static readonly PropertyId _fogColor = "zorvik_FogColor";
    private static readonly PropertyId _zenith = "_ZenithColor";
    private static readonly PropertyId _horizon = "_HorizonColor";

    private Material? _sky;

    public Color SunColor { get; set; } = new(1f, 0.91f, 0.76f);
    public float SunIntensity { get; set; } = 1.05f;
    public Color UpColor { get; set; } = Color.FromHex(0x8CA4C6);
    public Color DownColor { get; set; } = Color.FromHex(0x8A7A6E);
    public Color ZenithColor { get; set; } = Color.FromHex(0x3C86D6);
    public Color HorizonColor { get; set; } = Color.FromHex(0xD5E6EF);
    public float FogStart { get; set; } = 40f;
    public float FogEnd { get; set; } = 420f;

    /// <summary>Adds a sun, a sky and this component to the scene.</summary>
    public static Daylight Create(float sunHeightDegrees = 42f, float sunTurnDegrees = -38f)
    {
        var holder = new SceneObject("Daylight");
        holder.Transform.Rotation = Quaternion.Euler(sunHeightDegrees, sunTurnDegrees, 0f);
        holder.AddComponent<Light>();
        return holder.AddComponent<Daylight>();
    }

    /// <summary>Passes the colours to the shaders. Call it after changing them.</summary>
    public void Apply()
    {
        PropertyBlock globals = Shader.Globals;
        globals.SetColor(_sunLight, Linear(SunColor) * SunIntensity);
        globals.SetColor(_up, Linear(UpColor));
        globals.SetColor(_down, Linear(DownColor));
        globals.SetFloat(_shadow, 0.9f);
        globals.SetColor(_fogColor, HorizonColor);
        float length = FogEnd - FogStart;
        globals.SetVector(_fogParams, new Vector4(0f, 0f, -1f / length, FogEnd / length));
        Shader.GlobalKeywords["ZORVIK_FOG_LINEAR"] = FogEnd > 0f;
        _sky?.SetColor(_zenith, ZenithColor);
        _sky?.SetColor(_horizon, HorizonColor);
    }

    protected override void OnWake()
    {
        _sky = new Material(BuiltInShaders.Sky);
        var sky = new SceneObject("Sky", typeof(MeshFilter), typeof(MeshRenderer));
        sky.Transform.SetParent(Transform, keepWorldPlace: false);
        Mesh dome = Shapes.Sphere(1f, 24, 12);
        // The shader centres the sky on each camera, so it must never be culled.
        dome.Bounds = new Bounds(default, new Vector3(1e6f, 1e6f, 1e6f));
        sky.GetComponent<MeshFilter>()!.SharedMesh = dome;
        sky.GetComponent<MeshRenderer>()!.SharedMaterial = _sky;
    }

    protected override void OnEnable() => Apply();

    private static Color Linear(Color c) => new(c.R * c.R, c.G * c.G, c.B * c.B, c.A);
}
