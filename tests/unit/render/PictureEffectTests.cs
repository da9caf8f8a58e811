/*
 * Runs post effects on a real camera and reads back what reaches their materials, the compositer
 * material and the texture allocator. A camera test first calls PlaceLevel, which puts the limits
 * in _allowed into force, then builds effects with Make and hands them to AddCamera. Results
 * appear after the game loop has stepped, and are read through GetInstancePostEffect rather than
 * from the effect that Make returned. Two tests need less: one computes the corners of a flare
 * directly, the other fills a colour lookup table without any camera.
 */
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;
using static Zorvik.Graphics.PostEffectsGraphicsSettings;

namespace Zorvik.Tests.Render;

/// <summary>Tests the post effects of cameras.</summary>
public sealed class PictureEffectTests : GameTest
{
    /// <summary>
    /// PlaceLevel stores this object itself in the quality profile. xUnit creates a new instance of
    /// the class for each test, so a test can change the limits before it calls PlaceLevel without
    /// affecting the others.
    /// </summary>
    private readonly PostEffectsGraphicsSettings _allowed = new()
    {
        _allowRadialBlur = true,
        _allowLightShaft = true,
        _allowDepthOfField = true,
        _allowColorGrading = true,
        _allowVignetting = true,
        _FXAAQuality = FXAAQualitySetting.High,
        _lensFlareMaxCount = 2,
    };

    [Fact]
    public void PostEffectsSendTheirSettingsToTheShaders()
    {
        PlaceLevel();
        // The blur size of 3 arrives doubled in X, while threshold and intensity arrive unchanged
        // in Z and W.
        Sends<BloomPostProcess>("_BloomParameters", new Vector4(6f, 0f, 0.7f, 1.2f), static glow =>
        {
            glow._bloomBlurSize = 3f;
            glow._bloomThreshold = 0.7f;
            glow._bloomIntensity = 1.2f;
        });
        // Fade sizes are kept between 0.01 and 0.99, so the extremes 0 and 1 are not sent as they
        // are.
        Sends<FadePostProcess>("_FadeParameters", new Vector4(0.01f, 0.99f, 0f, 0f), static fade =>
        {
            fade._horizontalFadeSize = 0f;
            fade._verticalFadeSize = 1f;
        });
        Sends<DepthOfFieldPostProcess>("_LensCoeff", new Vector4(0.011614f, 0f, 0f, 0f));
        Sends<DepthOfFieldPostProcess>("_RcpMaxCoC", new Vector4(60f, 0f, 0f, 0f), static focus =>
            focus._kernelSize = DepthOfFieldPostProcess.KernelSize.VeryLarge
        );
        Sends<FXAAPostProcess>("_QualitySettings", new Vector4(1f, 0.125f, 0.0625f, 0f), static smooth =>
        {
            smooth._quality = FXAAQualitySetting.High;
            smooth._highQualityPreset = FXAAPostProcess.FXAAHighPreset.Quality;
        });
        // A preset number given by cast, 7, must still produce a defined vector instead of an
        // exception.
        Sends<FXAAPostProcess>("_QualitySettings", new Vector4(0f, 0f, 1f, 0f), static smooth =>
        {
            smooth._quality = FXAAQualitySetting.High;
            smooth._highQualityPreset = (FXAAPostProcess.FXAAHighPreset)7;
        });

        ZorvikCamera camera = AddCamera(
            Make<FilmGrainPostProcess>(),
            Make<ToneMappingPostProcess>(static tones => tones._operator = (ToneMappingPostProcess.ToneMapOperator)5)
        );
        // 2 squared would be 4, so the expected 1 shows that the variance is limited. The tone
        // operator given by cast, 5, must add no keyword next to FILMGRAIN_ON.
        camera.GetInstancePostEffect<FilmGrainPostProcess>()!.Variance = 2f;
        GameLoop.Step();
        Assert.Equal(1f, camera.DefaultCompositerMaterial!.GetFloat("_GrainVarianceSquared"));
        Assert.Equal(["FILMGRAIN_ON"], camera.DefaultCompositerMaterial!.Keywords.ToArray());
    }

    [Fact]
    public void QualityProfileLimitsPostEffects()
    {
        // These limits have to be set before PlaceLevel and AddCamera, because the effects are
        // checked against them once the camera runs.
        _allowed._allowRadialBlur = false;
        _allowed._allowDepthOfField = false;
        _allowed._FXAAQuality = FXAAQualitySetting.Low;
        PlaceLevel();
        ZorvikCamera camera = AddCamera(
            Make<RadialBlurPostProcess>(),
            Make<DepthOfFieldPostProcess>(),
            Make<FXAAPostProcess>(static smooth => smooth._quality = FXAAQualitySetting.High)
        );
        GameLoop.Step();
        Assert.False(camera.GetInstancePostEffect<RadialBlurPostProcess>()!.Enabled);
        Assert.False(camera.GetInstancePostEffect<DepthOfFieldPostProcess>()!.Enabled);
        // Forbidden effects are switched off, but FXAA is lowered from High to Low and stays on.
        // At Low it sends no _QualitySettings, so the vector keeps its default.
        FXAAPostProcess smooth = camera.GetInstancePostEffect<FXAAPostProcess>()!;
        Assert.Equal((true, FXAAQualitySetting.Low), (smooth.Enabled, smooth.Quality));
        Assert.Equal(default, smooth.Material!.GetVector("_QualitySettings"));
    }

    [Fact]
    public void PostEffectsReleaseTheirTexturesAndDontAllocate()
    {
        PlaceLevel();
        // Measured before the camera exists, so that the last assertion proves that disabling the
        // camera returns everything it borrowed.
        double lentBefore = RenderTextureAllocator.MBAllocated;
        new SceneObject("Sun").AddComponent<Light>().Type = LightType.Directional;
        ZorvikCamera camera = AddCamera(
            Make<BloomPostProcess>(static glow => glow._bloomQuality = BloomPostProcess.BloomQualityLevel.High),
            Make<LightShaftPostProcess>(static shafts => shafts._excludeLensFlare = false),
            Make<DepthOfFieldPostProcess>(),
            Make<RadialBlurPostProcess>(),
            Make<FadePostProcess>(),
            Make<FXAAPostProcess>(),
            Flares(),
            Make<ColorGradingPostProcess>(static grading =>
            {
                grading._grading = new Texture(4, 2);
                grading._gradingEffect = 1f;
            })
        );
        // The first 60 frames let one-time allocations happen. The next 60 must allocate nothing
        // and leave the amount of lent texture memory constant.
        StepFrames(60);
        double lent = RenderTextureAllocator.MBAllocated;
        Assert.Equal(0, Allocations.Of(() => StepFrames(60)));
        Assert.Equal(lent, RenderTextureAllocator.MBAllocated);
        camera.Enabled = false;
        Assert.Equal(lentBefore, RenderTextureAllocator.MBAllocated);
    }

    [Fact]
    public void LensFlaresShowOnlyWhileTheSunIsVisible()
    {
        PlaceLevel();
        Light sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Type = LightType.Directional;
        ZorvikCamera camera = AddCamera(Flares());
        Assert.False(IsShining(2));
        // Unrotated, the sun shines the way the camera looks and is therefore behind it. Turned by
        // 180° it shines towards the camera and comes into view, until the camera turns round as
        // well.
        sun.Transform.Rotation = Quaternion.Euler(0f, 180f, 0f);
        Assert.True(IsShining(3));
        camera.Transform.Rotation = Quaternion.Euler(0f, 180f, 0f);
        Assert.False(IsShining(5));

        // Light shafts replace lens flares.
        camera.Enabled = false;
        // The list is changed while the camera is disabled, so that enabling it sets up the new
        // effect. The camera then faces the sun again, which leaves the light shafts as the reason
        // for the missing flares.
        camera._postProcessEffects.Add(Make<LightShaftPostProcess>());
        camera.Enabled = true;
        camera.Transform.Rotation = Quaternion.Identity;
        Assert.False(IsShining(3));

        bool IsShining(int frames)
        {
            StepFrames(frames);
            return camera.DefaultCompositerMaterial!.IsKeywordEnabled("LENSFLARE_ON");
        }
    }

    [Fact]
    public void LensFlareIsSquareAndLiesOnTheLineThroughTheCentre()
    {
        Screen.SetSize(1920, 1080);
        PlaceLevel();
        ZorvikCamera camera = AddCamera();
        // Position 0 is the sun, 1 the centre of the screen and 2 the sun's mirror image. A sun at
        // (0.8, 0.6) gives x = 0.8 + 2 · (0.5 − 0.8) = 0.2 and y = 0.6 + 2 · (0.5 − 0.6) = 0.4.
        // The half height is 0.1, and the half width is 0.1 · 1080 / 1920 = 0.05625, which makes
        // the flare square in pixels. The screen size must therefore be set first.
        var flare = new Flare { _flarePosition = 2f };
        Vector3[] corners = flare.ComputeFlareVertex(camera, 0.8f, 0.6f, 0f, 1f, 1f);
        Assert.Equal((0.2f - 0.05625f, 0.3f), (corners[0].X, corners[0].Y), Near);
        Assert.Equal((0.2f + 0.05625f, 0.5f), (corners[2].X, corners[2].Y), Near);

        static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 1e-4f;
    }

    [Fact]
    public void DepthOfFieldFocusesOnTheCloseUpTarget()
    {
        PlaceLevel();
        ZorvikCamera camera = AddCamera(Make<DepthOfFieldPostProcess>());
        var orbit = camera.SceneObject.AddComponent<DeduzazovudIrad.CameraCloseUp>();
        camera.SceneObject.AddComponent<global::Graphics.CameraCloseUpDepthOfFieldController>();
        Transform car = new SceneObject("Car").Transform;
        DepthOfFieldPostProcess focus = camera.GetInstancePostEffect<DepthOfFieldPostProcess>()!;
        orbit.LookAtTarget(car, Vector3.Forward, distanceRatio: 1f);
        StepFrames(3);
        Assert.Equal(3f, focus.FocusDistance);
        Assert.Equal(5f, focus.Aperture);
        Assert.Equal(60f, focus.FocalLength);
        orbit.LookAtTarget(car, Vector3.Forward, distanceRatio: 0f);
        // The comparisons below are exact, so the values must have arrived at the near end, not
        // just be approaching it. 200 frames leave time for that.
        StepFrames(200);
        Assert.Equal(0.5f, focus.FocusDistance);
        Assert.Equal(1.8f, focus.Aperture);
        Assert.Equal(12f, focus.FocalLength);
    }

    [Fact]
    public void RadialBlurGrowsWithTheCarsSpeed()
    {
        PlaceLevel();
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        ZorvikCamera camera = AddCamera(Make<RadialBlurPostProcess>());
        // The blur controller gets its speed from the car that the camera follows, so the seat is
        // given its target before the controller is added.
        camera.SceneObject.AddComponent<Seat>().Follow(car.GetComponent<Actor>()!);
        camera.SceneObject.AddComponent<ActorRadialBlurController>();
        RadialBlurPostProcess blur = camera.GetInstancePostEffect<RadialBlurPostProcess>()!;
        // The length rises in proportion to speed up to 0.1 at 150 km/h: 75 km/h gives half of it,
        // and 300 km/h no more than 150.
        foreach ((float kmph, float length) in new[] { (0f, 0f), (75f, 0.05f), (150f, 0.1f), (300f, 0.1f) })
        {
            car.LongitudinalVelocity = kmph / 3.6f;
            GameLoop.Step();
            Assert.Equal(length, blur.Length, 0.002f);
        }
    }

    [Fact]
    public void ColourLookupTableIsFilledByColumnAndRow()
    {
        // Dividing by 3 spreads the four columns from 0 to 1. The table isn't square and red and
        // green differ at (0, 1), so swapped columns and rows would be noticed.
        Texture table = LUTGenerator.GenerateLut(4, 2, static (x, y) => new Color(x / 3f, y, 0f));
        Assert.Equal(new Color(1f, 1f, 0f), table.GetPixel(3, 1));
        Assert.Equal(new Color(0f, 1f, 0f), table.GetPixel(0, 1));
    }

    /// <summary>
    /// Gives a new camera one effect, steps one frame and compares a vector of the effect's
    /// material. Without a change the effect keeps its default settings. The tolerance grows with
    /// the expected vector: 0.006 for a length of 60, but 0.0001 for lengths up to 1. The camera is
    /// destroyed at the end so that it doesn't run along with the next one.
    /// </summary>
    private static void Sends<T>(string property, Vector4 expected, Action<T>? change = null)
        where T : PostProcessEffect, new()
    {
        ZorvikCamera camera = AddCamera(Make(change));
        GameLoop.Step();
        Vector4 sent = camera.GetInstancePostEffect<T>()!.Material!.GetVector(property);
        Assert.True((sent - expected).Length < 1e-4f * Math.Max(1f, expected.Length), $"{typeof(T).Name} sent {sent}");
        EngineObject.DestroyNow(camera.SceneObject);
    }

    private static LensFlarePostProcess Flares() =>
        Make<LensFlarePostProcess>(static flares =>
        {
            flares._lensFlareOccluderShader = Shader.Find(GameShaders.LensFlareOccluder);
            flares._lensFlareTexture = new Texture(4, 4);
            // One flare more than the two that _allowed permits.
            flares._lensFlares = [new Flare(), new Flare(), new Flare()];
        });

    /// <summary>
    /// Creates an effect and assigns its shader before the change runs, so a change can still
    /// replace the shader. Effects without a case of their own, such as radial blur or film grain,
    /// get the Fade shader.
    /// </summary>
    private static T Make<T>(Action<T>? change = null)
        where T : PostProcessEffect, new()
    {
        var effect = DataAsset.Create<T>();
        effect._shader = Shader.Find(
            effect switch
            {
                BloomPostProcess => GameShaders.Bloom,
                LightShaftPostProcess => GameShaders.LightShaft,
                DepthOfFieldPostProcess => GameShaders.DepthOfField,
                FXAAPostProcess => GameShaders.FXAA,
                LensFlarePostProcess => GameShaders.LensFlares,
                _ => GameShaders.Fade,
            }
        );
        change?.Invoke(effect);
        return effect;
    }

    /// <summary>
    /// The holder stays inactive until the list of effects is filled, so the camera finds them when
    /// it wakes. Adding the component to an active object would start it with an empty list.
    /// </summary>
    private static ZorvikCamera AddCamera(params IPostProcessEffect[] effects)
    {
        var holder = new SceneObject("Camera", typeof(Camera));
        holder.SetActive(false);
        var camera = holder.AddComponent<ZorvikCamera>();
        camera._postProcessEffects = [.. effects];
        holder.SetActive(true);
        return camera;
    }

    /// <summary>
    /// Puts a High profile with the limits from _allowed into a manager that is still inactive,
    /// then activates it. The level component comes last because it needs a running manager to take
    /// the profile from.
    /// </summary>
    private void PlaceLevel()
    {
        var holder = new SceneObject("Quality");
        holder.SetActive(false);
        var manager = holder.AddComponent<GraphicsQualityManager>();
        manager._graphicsQualityMode = GraphicsQualityMode.High;
        var profile = DataAsset.Create<IGraphicsQualityProfile>();
        profile._graphicQualityMode = GraphicsQualityMode.High;
        profile._postEffectsProfile._defaultProfile = DataAsset.Create<PostEffectsGraphicsProfile>();
        profile._postEffectsProfile._defaultProfile._postEffectsSettings[GraphicsLevelType.Track] = _allowed;
        manager._graphicsQualityProfiles.Add(GraphicsQualityMode.High, profile);
        holder.SetActive(true);
        new SceneObject("Level").AddComponent<GraphicsQualityLevel>();
    }

    /// <summary>
    /// Sets the followed actor directly, and its empty Initialize leaves out the base class's
    /// setup.
    /// </summary>
    private sealed class Seat : ICameraRacing
    {
        public void Follow(Actor car) => _targetVehicleActor = car;

        protected override void Initialize(bool restart) { }
    }
}
