/*
 * Builds a small level with a sun, changes its render settings and reads the values that arrive in
 * the global shader properties and keywords. Fields with an underscore take effect with the next
 * frame or ApplySettings, while FogStartDistance and Fog act as soon as they are set. The Weather
 * class counts its calls, which shows when the settings apply and disable it.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>Tests the light, sky, fog and weather of a level.</summary>
public sealed class LightOfALevelTests : GameTest
{
    private static PropertyBlock Globals => Shader.Globals;

    [Fact]
    public void SunAndSkyColoursReachTheShadersSquared()
    {
        RenderSettings settings = AddLevel(new Color(1f, 0.5f, 0.2f), 0.8f);
        settings._upSkyColor = new Color(0.4f, 0.6f, 0.8f);
        settings._downSkyColor = new Color(0.5f, 0.5f, 0.5f);
        settings._rimLightIntensity = 5f;
        GameLoop.Step();
        // The colour is multiplied by the intensity and then squared: green is (0.5 x 0.8)² =
        // 0.16.
        Same(new Color(0.64f, 0.16f, 0.0256f), Globals.GetColor("_SunLightColor"));
        Same(new Color(0.16f, 0.36f, 0.64f), Globals.GetColor("_UpSkyColor"));
        Assert.True(settings.OnNight);
        Assert.Equal(0.2f, Globals.GetFloat("_UOPower"));
        // The rim light's 5 is limited to 3 and then multiplied by the sun's intensity: 3 x 0.8 =
        // 2.4.
        Assert.Equal(2.4f, Globals.GetFloat("_RimLightIntensity"), 4);

        // Without a high dynamic range, the sun's intensity is limited to 2.
        settings.SunLight!.Intensity = 3f;
        settings.ApplySettings();
        // The intensity of 3 counts as 2, so green is (0.5 x 2)² = 1. The clamped colour below
        // limits the intensity to 1, which gives 0.25.
        Same(new Color(4f, 1f, 0.16f), Globals.GetColor("_SunLightColor"));
        Same(new Color(1f, 0.25f, 0.04f), Globals.GetColor("_ClampedSunLightColor"));
        Assert.Equal(6f, Globals.GetFloat("_RimLightIntensity"), 4);
        Assert.False(settings.OnNight);
    }

    [Fact]
    public void LevelWithoutSunUsesWhiteLightAndCountsAsNight()
    {
        RenderSettings settings = AddLevel(Color.White, 1f);
        settings.SunLight!.Enabled = false;
        settings._sunLight = null;
        GameLoop.Step();
        // White replaces the missing sun's colour, but the rim light has no such replacement and
        // goes out.
        Same(Color.White, Globals.GetColor("_SunLightColor"));
        Assert.Equal(0f, Globals.GetFloat("_RimLightIntensity"));
        Assert.True(settings.OnNight);
    }

    [Fact]
    public void UnsupportedFogModeFallsBackToLinear()
    {
        RenderSettings settings = AddLevel(Color.White, 1f);
        settings._fog = true;
        settings._fogMode = FogMode.ExponentialSquared;
        settings._fogDensity = 0.01f;
        settings._fogStartDistance = 10f;
        settings._fogEndDistance = 110f;
        settings._backgroundFogEndDistance = 510f;
        settings._fogTransitionRatio = 0.25f;
        settings._fogRatioMax = 2f;
        settings.ApplySettings();
        Assert.Equal((true, false, false), Modes(Shader.GlobalKeywords));
        // The first two values serve exponential fog: 0.01 divided by the square root of ln 2, and
        // by ln 2. The last two serve linear fog from 10 to 110 m: -1/100 and 110/100.
        Same(new Vector4(0.012011f, 0.014427f, -0.01f, 1.1f), Globals.GetVector("zorvik_FogParams"));
        // The background fog runs from 10 to 510 m, which gives -1/500 and 510/500. The third
        // value is one minus the transition ratio.
        Same(new Vector4(-0.002f, 1.02f, 0.75f, 0f), Globals.GetVector("_fogAdditionalParams"));

        // Fog that starts and ends at the same distance must not cause a division by zero.
        settings.FogStartDistance = 110f;
        Vector4 wall = Globals.GetVector("zorvik_FogParams");
        // Distance times Z plus W is the share of the scene that shows through. It must be full at
        // 109 m and gone at 111 m, so the fog becomes a wall at 110 m.
        Assert.True(109f * wall.Z + wall.W >= 1f && 111f * wall.Z + wall.W <= 0f);

        var own = new Material(BuiltInShaders.Surface);
        settings.ApplyFog(own);
        // Switching the fog off clears the global keywords, but a material that already received
        // the fog keeps its own.
        settings.Fog = false;
        Assert.Equal((false, false, false), Modes(Shader.GlobalKeywords));
        Assert.Equal((true, false, false), Modes(own.Keywords));

        static (bool, bool, bool) Modes(KeywordSet keywords) =>
            (keywords["ZORVIK_FOG_LINEAR"], keywords["ZORVIK_FOG_EXP"], keywords["ZORVIK_FOG_EXP2"]);
    }

    [Fact]
    public void SkydomeIsCreatedOnceAndDestroyedWithItsLevel()
    {
        RenderSettings settings = AddLevel(Color.White, 1f);
        settings._skydomeModel = new SceneObject("Model", typeof(MeshFilter), typeof(MeshRenderer));
        settings._skydomeModel.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface);
        // A child dome that is already there must be removed, as the level may have just one child
        // afterwards.
        new SceneObject("SkyDome").Transform.SetParent(settings.Transform);
        settings._useSkydomeRotation = true;
        settings._skydomeRotation = new Vector3(0f, 30f, 0f);
        GameLoop.Step();
        SceneObject dome = settings.Skydome!;
        Assert.Equal("Skydome", dome.Name);
        Assert.Equal("DontSave", dome.Tag);
        Assert.Equal(Skydome.SkyboxLayer, dome.Layer);
        Assert.Equal(1000, dome.GetComponent<MeshRenderer>()!.SharedMaterial!.Queue);
        Assert.Equal(100f, dome.Transform.LossyScale.X, 2);
        // The dome's rotation also sets the sun's yaw, here 150 degrees for a rotation of 30.
        Assert.Equal(150f, settings.SunLight!.Transform.LocalEulerAngles.Y, 2);

        settings.SkydomeRotation = new Vector3(0f, 90f, 0f);
        settings.ApplySettings();
        // Applying a new rotation must turn the existing dome and not build a second one.
        Assert.Same(dome, settings.Skydome);
        Assert.Equal(1, settings.Transform.ChildCount);
        Assert.Equal(90f, dome.Transform.EulerAngles.Y, 2);
        EngineObject.DestroyNow(settings);
        // The variable still holds a reference, so this relies on the engine's own comparison,
        // which treats a destroyed object as null. Assert.Null would fail here.
        Assert.True(dome == null);
    }

    [Fact]
    public void WeatherIsAppliedAndDisabledWithTheRenderSettings()
    {
        TrackRenderSettings settings = AddLevel(Color.White, 1f);
        var weather = new Weather();
        settings.WeatherManager.Weather = weather;
        GameLoop.Step();
        settings.ApplySettings();
        // The first frame applies the weather once and ApplySettings a second time, without
        // disabling it in between.
        Assert.Equal((2, 0), (weather.Applied, weather.Disabled));
        settings.Enabled = false;
        // Disabling takes effect at once, without another frame.
        Assert.Equal(1, weather.Disabled);
    }

    /// <summary>
    /// The hue is a fraction of a full turn and may be negative: for the first colour it is (0 -
    /// 0.5) / 1 / 6 = -1/12, and the way back must accept that. Grey has no hue, so hue and
    /// saturation are zero.
    /// </summary>
    [Theory]
    [InlineData(1f, 0f, 0.5f, -1f / 12f, 1f, 1f)]
    [InlineData(0.2f, 0.4f, 0.1f, 5f / 18f, 0.75f, 0.4f)]
    [InlineData(0.3f, 0.3f, 0.3f, 0f, 0f, 0.3f)]
    [InlineData(0.1f, 0.2f, 0.9f, 0.6458333f, 0.8888889f, 0.9f)]
    public void HsvColoursConvertBackToRgb(float r, float g, float b, float hue, float saturation, float value)
    {
        var color = new ColorHSV(new Color(r, g, b));
        Same(new Vector4(hue, saturation, value, 1f), new Vector4(color.h, color.s, color.v, color.a));
        Same(new Color(r, g, b), color.ToColor());
    }

    /// <summary>
    /// The light is a child of the level and also carries the settings. The caller can still change
    /// fields before the first frame applies them.
    /// </summary>
    private static TrackRenderSettings AddLevel(Color sun, float intensity)
    {
        var level = new SceneObject("Level", typeof(LevelBehaviour));
        var holder = new SceneObject("Light", typeof(Light));
        holder.Transform.SetParent(level.Transform);
        var settings = holder.AddComponent<TrackRenderSettings>();
        settings.SunLight = holder.GetComponent<Light>();
        settings.SunLight!.Color = sun;
        settings.SunLight.Intensity = intensity;
        return settings;
    }

    /// <summary>
    /// Colours convert to vectors here, so one length check covers all four components.
    /// </summary>
    private static void Same(Vector4 expected, Vector4 actual) =>
        Assert.True((expected - actual).Length < 1e-4f, $"{expected} and {actual}");

    private sealed class Weather : IWeather
    {
        public int Applied { get; private set; }
        public int Disabled { get; private set; }

        public override void Apply() => Applied++;

        public override void ApplyWeatherOnActor(global::Vehicle.Actor actor) { }

        public override void Disable() => Disabled++;
    }
}
