using Zorvik.Assets.Effects;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Assets.Circuits;

/// <summary>The landscape around a circuit and its light. The defaults are a green landscape and a summer afternoon. Lengths are in metres.</summary>
internal sealed record Landscape
{
    /// <summary>In degrees. Above this, the sun is never visible when looking along the road.</summary>
    private const float MaxVisibleSunHeight = 28f;

    public Color Grass { get; init; } = Color.FromHex(0x84B64A);

    /// <summary>The colour of broad patches in the grass, and of leaves.</summary>
    public Color Leaf { get; init; } = Color.FromHex(0x4C9A40);

    /// <summary>The colour of steep slopes.</summary>
    public Color Rock { get; init; } = Palette.Sand;

    /// <summary>The colour beside the road: of grass, or of a street's paving.</summary>
    public Color Verge { get; init; } = Color.FromHex(0x8ABF4A);
    public Color VergeStripes { get; init; } = Color.FromHex(0x68A53C);

    /// <summary>The colour of the worn edge along the road.</summary>
    public Color Soil { get; init; } = Color.FromHex(0x94804F);

    /// <summary>The kerbs alternate between this colour and white.</summary>
    public Color Kerbs { get; init; } = Palette.Signal;

    /// <summary>The colour painted on run-off areas and behind kerbs.</summary>
    public Color Paint { get; init; } = Palette.Sea;
    public Color Gravel { get; init; } = Color.FromHex(0xD9C08E);
    public Color Beach { get; init; } = Palette.Sand;

    /// <summary>The height of the hills near the circuit, and of the mountains behind them.</summary>
    public float Hills { get; init; } = 118f;
    public float Mountains { get; init; }

    /// <summary>Whether the mountains have flat tops and steep sides.</summary>
    public bool HasTables { get; init; }

    /// <summary>A single high mountain behind the others.</summary>
    public Summit? Summit { get; init; }

    /// <summary>The height above which snow lies.</summary>
    public float SnowLine { get; init; } = float.MaxValue;

    /// <summary>The height of all lakes, and their places.</summary>
    public float WaterLevel { get; init; } = -3f;
    public Lake[] Lakes { get; init; } = [];
    public Color Shallows { get; init; } = Color.FromHex(0x46C2C4);
    public Color Depths { get; init; } = Color.FromHex(0x1B6E9E);
    public int Boats { get; init; }

    public int Trees { get; init; } = 1100;

    /// <summary>The kinds of plants; one that is listed twice is twice as frequent.</summary>
    public Plant[] Plants { get; init; } =
    [Plant.Fir, Plant.Fir, Plant.Fir, Plant.Leafy, Plant.Leafy, Plant.Leafy, Plant.Leafy, Plant.Bush, Plant.Bush];

    /// <summary>The kinds of plants in the woods on the hills. By default, these are all trees in <see cref="Plants"/>.</summary>
    public Plant[]? WoodPlants { get; init; }

    /// <summary>The colours of leafy crowns. If empty, they are between <see cref="Leaf"/> and <see cref="Grass"/>.</summary>
    public Color[] Crowns { get; init; } = [];

    /// <summary>The low plants behind the barriers, and the colours of their blossoms.</summary>
    public Plant[] Undergrowth { get; init; } = [Plant.Shrub, Plant.Shrub, Plant.Flowers, Plant.Reeds, Plant.Fern];
    public Color[] Flowers { get; init; } = [Palette.Paper, Palette.Sun];

    /// <summary>The share of the hills that is covered with woods.</summary>
    public float WoodCover { get; init; } = 0.5f;
    public Color[] Walls { get; init; } = [Palette.Paper, Color.FromHex(0xEADFC8)];
    public Color[] Roofs { get; init; } = [Palette.Clay];

    /// <summary>Rotation of the sunlight in degrees: downwards from the horizon, and clockwise from north.</summary>
    public float SunHeight { get; init; } = 38f;
    public float SunAzimuth { get; init; } = 160f;
    public Color Sun { get; init; } = new(1f, 0.9f, 0.72f);
    public float SunStrength { get; init; } = 1.3f;
    public Color LightFromAbove { get; init; } = Color.FromHex(0x7A96C2);
    public Color LightFromBelow { get; init; } = Color.FromHex(0x8A7A6E);
    public Color Zenith { get; init; } = Color.FromHex(0x1F66C4);
    public Color Horizon { get; init; } = Color.FromHex(0xCBE3F2);
    public float FogStart { get; init; } = 90f;
    public float FogEnd { get; init; } = 2000f;

    /// <summary>The landscape for night races, or null.</summary>
    public Landscape? Floodlit { get; init; }

    /// <summary>From 0 to 1. Rain makes the road shine, and drops run over the screen.</summary>
    public float Rain { get; init; }
    public float Clouds { get; init; } = 0.5f;

    /// <summary>The brightness above which things glow, from 0 to 1.</summary>
    public float GlowFrom { get; init; } = 0.96f;

    /// <summary>Returns the density of woods at a point, up to 1.</summary>
    public float WoodAt(float x, float z)
    {
        float broad = Noise.Cloudy(x / 310f + 40f, z / 310f + 40f, 3, seed: 27);
        float fine = Noise.Cloudy(x / 70f + 9f, z / 70f + 9f, 3, seed: 21);
        return Maths.SmoothStep(0f, 1f, (broad * 0.6f + fine * 0.4f - 0.72f + WoodCover * 0.5f) * 7f);
    }

    /// <summary>Creates the sky, the fog and, as a child, the sun. The game turns only the sun.</summary>
    public SceneObject MakeLight()
    {
        var light = new SceneObject("Light");
        // The colour is multiplied by the intensity, and shaders get the square of the result.
        float intensity = MathF.Sqrt(SunStrength);
        if (Rain > 0f)
        {
            SceneObject rain = light.Child("Rain").With<RainFall>(fall => fall._level = Rain);
            rain.Layer = SceneLayers.IgnoreReflection;
        }
        SceneObject sunlight = light
            .Child("Sun", Vector3.Zero, new Vector3(SunHeight, SunAzimuth, 0f))
            .With<Light>(sun =>
            {
                sun._color = Sun;
                sun._intensity = intensity;
            });
        return light.With<TrackRenderSettings>(look =>
        {
            look._sunLight = sunlight.GetComponent<Light>();
            look._upSkyColor = LightFromAbove;
            look._downSkyColor = LightFromBelow;
            look._skydomeModel = Dome();
            look._shadowIntensity = 0.9f;
            look._rimLightIntensity = 0.6f / intensity;
            look._globalReflection = MakeEnvironmentMap();
            if (Rain > 0f)
            {
                look._weatherManager._weather = new RainWeather
                {
                    Name = "Rain",
                    _rainLevel = Rain,
                    _wetTexture = Puddles(),
                    _wetTextureTiling = Vector2.One * 0.045f,
                };
                look._postProcessEffects.Add(MakeRaindrops());
            }
            look._postProcessEffects.Add(PictureEffects.Glow(GlowFrom, 0.7f));
            if (SunHeight < MaxVisibleSunHeight)
                look._postProcessEffects.AddRange([PictureEffects.Shafts(), PictureEffects.Flares()]);
            look._postProcessEffects.AddRange([
                PictureEffects.ColorGrading(Sun, LightFromAbove, Maths.Lerp(1.16f, 0.95f, Rain)),
                PictureEffects.Smooth(),
            ]);
            look._fog = true;
            look._fogColor = Horizon;
            look._fogStartDistance = FogStart;
            look._fogEndDistance = FogEnd;
        });
    }

    /// <summary>Creates a simple environment map of sky over land, for objects without a better one.</summary>
    private Texture MakeEnvironmentMap()
    {
        float sun = MathF.Sin(SunHeight * Maths.ToRadians) * SunStrength;
        // As in the shaders, the squares of the light colours are added.
        Color land = Lit(Color.Lerp(Verge, Palette.Asphalt, 0.6f));
        Color hills = Lit(Color.Lerp(Leaf, Horizon, 0.35f));
        return Texture.MakeCube("Surroundings", 64, way =>
        {
            float height = way.Y;
            if (height < 0f)
                return Color.Lerp(hills, land, Maths.Clamp01(-height * 5f));
            Color sky = Color.Lerp(Horizon, Zenith, 1f - MathF.Pow(1f - height, 3f));
            float ridge =
                0.05f + 0.03f * MathF.Sin(MathF.Atan2(way.X, way.Z) * 3f) + 0.015f * MathF.Sin(MathF.Atan2(way.X, way.Z) * 7f + 1f);
            return Color.Lerp(hills, sky, Maths.SmoothStep(0f, 1f, (height - ridge) * 25f + 0.5f));
        });

        Color Lit(Color color) =>
            new(Shade(color.R, Sun.R, LightFromAbove.R), Shade(color.G, Sun.G, LightFromAbove.G), Shade(color.B, Sun.B, LightFromAbove.B));
        float Shade(float color, float light, float sky) => MathF.Min(1f, color * MathF.Sqrt(light * light * sun + sky * sky));
    }

    private RainDropletPostProcess MakeRaindrops()
    {
        // Red and green hold the slope of the drop's surface.
        Texture drop = Picture.Compute("Drop", 64, 64, static (x, y) =>
        {
            float away = new Vector2(x * 2f - 1f, y * 2f - 1f).Length;
            return new Color(x, y, 1f, Maths.SmoothStep(0f, 1f, (1f - away) * 4f));
        });
        drop.Wrap = WrapMode2D.Clamp;
        var rain = new RainDropletPostProcess { Name = "Drops on the glass", _particleTexture = drop };
        rain._maxParticlesCount = 90;
        rain._densityThreshold = 0.5f;
        RainDropletParticleEmitter drops = rain._particleEmitter;
        drops._particlesEmittedBySeconds = 30f * Rain;
        drops._lifeTime = 2.4f;
        drops._size.SetRange(0.003f, 0.011f);
        drops._radialSpeed.SetRange(0.01f, 0.06f);
        rain._particleUpdater.Effectors.Add(new ScreenParticleAccelerationFromAcceleration());
        ConfigureRaindrops(rain._particleUpdater.Effectors);
        return rain;
    }

    /// <summary>
    /// Configures the raindrops on the screen. They crawl while the car stands, streak outwards at speed, and run to the outside of corners.
    /// </summary>
    private static void ConfigureRaindrops(ScreenParticleEffectorCollection effectors)
    {
        foreach (IScreenParticleEffector effector in effectors.Content)
        {
            effector.IsActive = true;
            switch (effector)
            {
                case ScreenParticleStretchFromVelocityEffector longer:
                    longer.Velocity.SetRange(0.05f, 1f);
                    Rise(longer.Stretch, 0f, 0.035f);
                    break;
                case ScreenParticleGravityOverLifeEffector gravity:
                    Rise(gravity.Gravity, -0.02f, -0.06f);
                    break;
                case ScreenParticleAccelerationFromWind wind:
                    wind.Wind.SetRange(20f, 280f);
                    wind.WindOrigin.SetRange(new Vector2(0.45f, 0.4f), new Vector2(0.55f, 0.5f));
                    Rise(wind.Force, 0f, 1.1f);
                    break;
                case ScreenParticleAccelerationFromAcceleration push:
                    // The change of the car's speed per frame, in m/s.
                    push.Range.SetRange(default, new Vector2(0.8f, 0.8f));
                    Rise(push.Force, 0f, -0.9f);
                    break;
            }
        }

        static void Rise(ScreenParticleAttributeFloat attribute, float from, float to)
        {
            attribute.Type = ScreenParticleAttributeType.Range;
            attribute.SetRange(from, to);
        }
    }

    /// <summary>Draws the water on the ground: a thin layer everywhere, and more in broad hollows.</summary>
    private static Texture Puddles()
    {
        Texture flat = Picture.Compute("Puddles", 256, 256, static (x, y) =>
        {
            float water = 0.45f + 0.55f * Maths.SmoothStep(0f, 1f, (CircuitMaterials.Tiled(x, y, 5f, 23) - 0.46f) * 6f);
            return new Color(water, water, water);
        });
        return CircuitMaterials.Smooth(flat);
    }

    private SceneObject Dome()
    {
        var dome = new SceneObject("Sky");
        Mesh ball = Shapes.Sphere(1f, 24, 12);
        // The shader moves the sky to each camera. Bounds this large prevent the sky from being culled.
        ball.Bounds = new Bounds(default, Vector3.One * 100f);
        var sky = new Material(BuiltInShaders.Sky) { Name = "Sky" };
        sky.SetColor("_ZenithColor", Zenith);
        sky.SetColor("_HorizonColor", Horizon);
        sky.SetFloat("_Clouds", Clouds);
        dome.GetOrAdd<MeshFilter>().SharedMesh = ball;
        dome.GetOrAdd<MeshRenderer>().SharedMaterial = sky;
        return dome;
    }
}

/// <summary>A round lake beside the road; a very large one serves as the sea.</summary>
/// <param name="Distance">Position along the lap where the shore is closest to the road.</param>
/// <param name="Side">1 for right, -1 for left.</param>
/// <param name="Away">Distance from the middle of the road to the shore.</param>
internal readonly record struct Lake(float Distance, int Side, float Away, float Radius)
{
    public Vector3 GetCenter(Road road) => road.At(Distance).Beside(Side * (Away + Radius));
}

/// <summary>A mountain. Its middle is measured from a point of the road, in a straight line ahead and to the right.</summary>
internal readonly record struct Summit(float Distance, float Ahead, float Aside, float Height, float Radius);

internal enum Plant
{
    Fir,
    Leafy,
    Bush,
    Cypress,
    Palm,
    Pine,
    Acacia,
    Birch,
    Poplar,
    Cactus,
    Boulder,
    Crag,

    // Undergrowth.
    Shrub,
    Flowers,
    Reeds,
    Fern,
    Agave,
}
