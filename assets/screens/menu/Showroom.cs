using DeduzazovudIrad;
using Graphics;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Effects;
using Zorvik.Assets.Ui;
using Zorvik.Common.Camera;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Screens;

/// <summary>The room behind the main menu with the player's car, its lights and the orbiting camera.</summary>
internal static class Showroom
{
    // In metres.
    internal const float StandHeight = 0.08f;
    private const float StandRadius = 4f;
    private const float WallRadius = 15f;
    private const float WallHeight = 8f;

    /// <summary>Distance from the centre when two cars are side by side.</summary>
    private const float BesideRival = 1.6f;

    private const int WallPanels = 40;
    private const int Around = 96;

    private static readonly Color _dark = Color.FromHex(0x0D1222);
    private static readonly Color _floor = Color.FromHex(0x3C4560);
    private static readonly Color _wall = Color.FromHex(0x1C2440);

    public static void Add(SceneObject level, UIMainMenu menu, InputPanel touchArea, GarageCloseUpPanel closeUp, ContentOutput content)
    {
        SceneObject room = level.Child("Showroom");
        AddLight(room, fogEnd: 34f, PictureEffects.Focus(7f, 4f));
        AddWalls(room, WallRadius);
        AddFloor(room, WallRadius, [(StandRadius, 0.62f), (5.5f, 0.46f), (8f, 0.24f), (11f, 0.1f), (WallRadius + 1f, 0.02f)]);
        AddStand(room, StandRadius, mirrors: true);

        SceneObject cars = room.Child("Cars", new Vector3(0f, StandHeight, 0f));
        var garage = cars.GetOrAdd<VehicleGarage>();
        garage._actorTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Menu).GetComponent<Actor>()!;
        garage._rivalActorTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.MenuRival).GetComponent<Actor>()!;
        // The car is turned towards the camera's position at angle 0.
        SceneObject place = room.Child("Player's car", new Vector3(0f, StandHeight, 0f), new Vector3(0f, 180f, 0f));
        place.Layer = SceneLayers.Car;
        var player = place.GetOrAdd<MainMenuPlayerGarage>();
        player._preloadAllCars = false;
        player._unloadUnusedCars = true;
        player._inputPanel = touchArea;
        SceneObject rivals = room.Child("Rival's car", new Vector3(BesideRival, StandHeight, 0f), new Vector3(0f, 180f, 0f));
        rivals.Layer = SceneLayers.Car;
        var rival = rivals.GetOrAdd<MatchMakerRivalGarage>();
        rival._menu = menu;
        rival._playerAnchor = place.Transform;
        rival._playerOffset = new Vector3(-BesideRival, 0f, 0f);
        ((MainMenuMatchMakerPanel)menu._matchMakerPanel!)._matchMakerRivalGarage = rival;
        player._camera = menu._carCamera = AddCamera(room);
        closeUp._cameraAnchor = place.Transform;
        closeUp._touchArea = touchArea.SceneObject;
        AddCloseUp(room, closeUp);
    }

    /// <summary>Blurs the background of these pages. Must be called after the page bar has been created.</summary>
    public static void AddBackgroundBlur(UIMainMenu menu, params ReadOnlySpan<MainMenuPage> pages)
    {
        OrbitCamera camera = menu._carCamera!;
        SceneObject soft = camera
            .SceneObject.Child("Soft")
            .With<SoftFocus>(focus => focus._camera = camera._camera.GetComponent<ZorvikCamera>()!)
            .Deactivate();
        var blur = camera.SceneObject.Child("Behind pages").GetOrAdd<GarageBlur>();
        blur._navigator = menu._navigator;
        blur._blur = soft;
        for (var page = MainMenuPage.Custo; page <= MainMenuPage.Undefined; page++)
            blur._pageBlurSettings.Add(pages.Contains(page));
    }

    internal static void AddLight(SceneObject room, float fogEnd, params PostProcessEffect[] effects)
    {
        SceneObject light = room.Child("Light", turned: new Vector3(52f, 158f, 0f));
        light
            .With<Light>(static sun =>
            {
                sun._color = new Color(1f, 0.96f, 0.9f);
                sun._intensity = 1.1f;
            })
            .With<RenderSettings>(look =>
            {
                look._sunLight = light.GetComponent<Light>();
                look._upSkyColor = Color.FromHex(0x8C9CC8);
                look._downSkyColor = Color.FromHex(0x4A4E68);
                look._shadowIntensity = 0.85f;
                look._rimLightIntensity = 1.2f;
                look._fog = true;
                look._fogColor = _dark;
                look._fogStartDistance = fogEnd * 0.27f;
                look._fogEndDistance = fogEnd;
                look._globalReflection = MakeEnvironmentMap();
                look._postProcessEffects = [PictureEffects.Glow(0.985f, 0.5f), .. effects, PictureEffects.Vignette(0.9f)];
            });
    }

    /// <summary>Creates the car's reflections: the lit floor, walls with lamps, and two long ceiling lights.</summary>
    internal static Texture MakeEnvironmentMap() => Texture.MakeCube("Showroom", 128, static way =>
        {
            float around = MathF.Atan2(way.X, way.Z) / MathF.Tau * WallPanels;
            float height = way.Y;
            if (height < -0.05f)
                return Color.Lerp(_dark, _floor, Maths.Clamp01(-height * 1.3f));
            Color color = Color.Lerp(_wall, _dark, Maths.Clamp01(height * 2f));
            // Every fifth panel has a lamp.
            int lamp = Maths.RoundToInt(around / 5f);
            float aside = MathF.Abs(around - lamp * 5f);
            Color lampColor =
                lamp % 4 == 2 ? UiStyle.Accent
                : lamp % 4 == 0 ? UiStyle.Gold
                : UiStyle.Sky;
            if (height < 0.45f && aside < 0.35f)
                color = Color.Lerp(lampColor, color, aside * 2f);
            if (height < 0.2f)
                return color;
            float x = way.X / height;
            float z = way.Z / height;
            float light =
                Maths.SmoothStep(0f, 1f, (0.22f - MathF.Abs(MathF.Abs(x) - 0.75f)) * 9f)
                * Maths.SmoothStep(0f, 1f, (2.4f - MathF.Abs(z)) * 2f);
            return Color.Lerp(color, new Color(0.95f, 0.97f, 1f), light * 0.65f);
        });

    /// <summary>Adds a wall of slanted panels around the room, with a lamp beside every fifth one.</summary>
    internal static void AddWalls(SceneObject room, float radius)
    {
        var wall = new MeshBuilder();
        var lamps = new MeshBuilder();
        float width = MathF.Tau * radius / WallPanels;
        for (int i = 0; i < WallPanels; i++)
        {
            Quaternion turn = Quaternion.Euler(0f, i * 360f / WallPanels, 0f);
            Matrix4x4 place = Matrix4x4.Compose(
                turn * new Vector3(0f, WallHeight * 0.5f, radius),
                turn * Quaternion.Euler(0f, 0f, -UiStyle.Slant),
                Vector3.One
            );
            wall.Color = Color.Lerp(_wall, _dark, i % 3 * 0.3f);
            wall.Add(Shapes.Box(width * 0.94f, WallHeight * 1.2f, 0.3f, 0.05f), place);
            if (i % 5 != 0)
                continue;
            lamps.Color =
                i % 20 == 10 ? UiStyle.Accent
                : i % 20 == 0 ? UiStyle.Gold
                : UiStyle.Sky;
            lamps.Add(Shapes.Box(0.1f, WallHeight * 1.2f, 0.3f), place * Matrix4x4.Translate(new Vector3(width * 0.5f, 0f, -0.1f)));
        }
        // The wall uses the shader for glass, which casts no shadow on the floor.
        Material pane = Matte(0.1f, 0.05f);
        pane.Shader = BuiltInShaders.Glass;
        room.Child("Wall").WithMesh(wall.Build("Wall"), pane);
        room.Child("Lamps").WithMesh(lamps.Build("Lamps"), new Material(BuiltInShaders.UnlitTransparent) { Name = "Lamps" });
    }

    /// <param name="rings">Brightness of the floor by its distance from the centre.</param>
    internal static SceneObject AddFloor(SceneObject room, float radius, (float Radius, float Light)[] rings)
    {
        var floor = new MeshBuilder();
        AddRings(floor, 0f, rings);
        return room.Child("Floor").WithMesh(floor.Build($"Floor of {radius} m"), Matte(0.5f, 0.18f));
    }

    /// <summary>Adds a lit strip of floor for a row of cars. The light fades in front of the cars and behind them.</summary>
    internal static SceneObject AddRunway(SceneObject room, float width)
    {
        var floor = new MeshBuilder();
        (float Z, float Light)[] lines = [(-9f, 0f), (-3f, 0.4f), (0f, 0.8f), (2.5f, 0.55f), (7f, 0f)];
        for (int i = 1; i < lines.Length; i++)
        {
            int a = Corner(lines[i - 1], -width);
            int b = Corner(lines[i], -width);
            int c = Corner(lines[i], width);
            int d = Corner(lines[i - 1], width);
            floor.Face(a, b, c).Face(a, c, d);
        }
        return room.Child("Runway").WithMesh(floor.Build($"Runway of {width} m"), Matte(0.1f, 0f));

        int Corner((float Z, float Light) line, float x)
        {
            floor.Color = Color.Lerp(_dark, _floor, line.Light);
            return floor.Add(new Vector3(x, 0f, line.Z), Vector3.Up, default);
        }
    }

    /// <param name="mirrors">Whether the stand reflects the car, which is then drawn twice.</param>
    internal static void AddStand(SceneObject room, float radius, bool mirrors)
    {
        var stand = new MeshBuilder();
        AddRings(stand, 0f, [(0f, 1f), (radius * 0.4f, 0.97f), (radius * 0.75f, 0.86f), (radius, 0.7f)]);
        Material polished = Matte(0.7f, 0.3f);
        SceneObject top = room.Child("Stand", new Vector3(0f, StandHeight, 0f)).WithMesh(stand.Build("Stand"), polished);
        if (mirrors)
        {
            polished.Shader = Shader.Find(GameShaders.MirrorFloor)!;
            top.With<PlanarReflection>(static mirror => mirror._clipPlaneOffset = 0.005f);
        }
        var edge = new MeshBuilder { Color = UiStyle.Accent };
        edge.Add(
            Shapes.Cylinder(radius + 0.035f, StandHeight - 0.005f, Around),
            Matrix4x4.Translate(new Vector3(0f, StandHeight * 0.5f - 0.0025f, 0f))
        );
        room.Child("Edge").WithMesh(edge.Build("Edge"), new Material(BuiltInShaders.Unlit) { Name = "Edge" });
    }

    /// <summary>Adds a flat disc. Its brightness depends on the distance from the centre.</summary>
    private static void AddRings(MeshBuilder floor, float height, (float Radius, float Light)[] rings)
    {
        for (int ring = 1; ring < rings.Length; ring++)
        {
            for (int i = 0; i < Around; i++)
            {
                int a = Corner(rings[ring - 1], i);
                int b = Corner(rings[ring], i);
                int c = Corner(rings[ring], i + 1);
                int d = Corner(rings[ring - 1], i + 1);
                floor.Face(a, b, c).Face(a, c, d);
            }
        }

        int Corner((float Radius, float Light) ring, int turn)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * turn / Around);
            floor.Color = Color.Lerp(_dark, _floor, ring.Light);
            return floor.Add(new Vector3(sin * ring.Radius, height, cos * ring.Radius), Vector3.Up, default);
        }
    }

    private static Material Matte(float gloss, float shine)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = "Showroom" };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        return material;
    }

    /// <summary>Adds the close-up camera. It can move neither into the car nor through the walls.</summary>
    private static void AddCloseUp(SceneObject room, GarageCloseUpPanel panel)
    {
        SceneObject eye = MakeCameraObject(room.Child("Close-up"), nearPlane: 0.05f).With<SoundListener>().Deactivate();
        eye.GetComponent<Camera>()!._fieldOfView = 46f;
        panel._closeUp = eye.GetOrAdd<CameraCloseUp>();
        panel._partPrompt = CarDealerScreen.AddPartPrompt(panel, panel._closeUp);
        panel._closeUp._minPitch = -2f;
        panel._closeUp._maxPitch = 70f;
        panel._closeUp._startingPitchRatio = 0.2f;
        panel._closeUp._YOffset = 0.45f;
        panel._closeUp._worldMinAltitude = 0.25f;
        panel._closeUp._enableCollisionTest = false;
        panel._closeUp._inertiaDuration = 0.45f;
        eye.With<CameraCloseUpDepthOfFieldController>(static focus =>
        {
            focus._minFocusDistance = 0.3f;
            focus._maxFocusDistance = 4.5f;
            focus._minAperture = 5f;
            focus._maxAperture = 6f;
            focus._minFocalLength = 25f;
            focus._maxFocalLength = 45f;
        });
        SceneObject limits = room.Child("Limits");
        panel._outerLimits = limits.GetOrAdd<OrbitalCamLimitsExtern>();
        panel._innerLimits = limits.GetOrAdd<OrbitalCamLimitsIntern>();
        panel._innerLimits._nearMinHeight = 1.6f;
        Enclose(panel._outerLimits, 6.4f, 7.2f);
        Enclose(panel._innerLimits, 1.5f, 3.1f);
    }

    /// <summary>Adds an oval around the car to the camera's limits. Its corners are in clockwise order.</summary>
    internal static void Enclose(OrbitalCamLimits shape, float halfWidth, float halfLength)
    {
        const int Corners = 8;
        for (int i = 0; i < Corners; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Corners);
            shape._vertexList.Add(new OrbitalCamLimitsVertex { Pos = new Vector3(sin * halfWidth, 0f, cos * halfLength) });
        }
        shape.ComputeBezierList(shape.BezierList);
    }

    /// <summary>
    /// Creates a camera that doesn't show the split-screen layers, because some menus show other cars in the same place on these layers.
    /// </summary>
    internal static SceneObject MakeCameraObject(SceneObject eye, float nearPlane) =>
        eye.With<Camera>(camera =>
            {
                camera._near = nearPlane;
                camera._far = 60f;
                camera._fieldOfView = 42.5f;
                camera._background = _dark;
                camera._cullingMask = ~SceneLayers.AllSplits;
            })
            .With<SunShadows>(static shadows =>
            {
                shadows._distance = 16f;
                shadows._resolution = 2048;
            })
            .With<ZorvikCamera>();

    private static OrbitCamera AddCamera(SceneObject room)
    {
        SceneObject target = room.Child("Target", new Vector3(0f, 0.5f, 0f));
        SceneObject turning = room.Child("Camera");
        SceneObject eye = MakeCameraObject(turning.Child("Eye"), nearPlane: 0.2f);
        // Shows the car to the right of the centre, because pages need room on the left.
        eye.GetOrAdd<OffCentreView>();
        eye.Tag = Camera.MainTag;
        var orbit = turning.GetOrAdd<OrbitCamera>();
        orbit._camera = eye.GetComponent<Camera>()!;
        orbit._target = target.Transform;
        orbit._carBoundsCube = room.Child("Car's box", new Vector3(0f, 0.55f, 0f));
        orbit._carBoundsCube.Transform.LocalScale = new Vector3(2f, 1.1f, 5.4f);
        orbit._config = orbit._defaultConfig = new OrbitCameraConfig
        {
            Name = "Home",
            minHeight = 8f,
            maxHeight = 35f,
            distance = 7.6f,
            targetUpOffset = 0.5f,
            enableAttractMode = true,
            // The press that ends the attract mode has no other effect. The mode starts late, so that players rarely lose a press.
            attractModeTimer = 60f,
        };
        orbit._navCustoConfig = new OrbitCameraConfig
        {
            Name = "Garage",
            angle = -42f,
            minHeight = 4f,
            maxHeight = 45f,
            distance = 7f,
            fov = 40f,
            targetUpOffset = 0.5f,
            enableZoom = true,
            minZoomFov = 18f,
            autoRotate = true,
            autoRotateSpeed = 1.2f,
            enableAutoRotateTime = 4f,
        };
        orbit._navResearchConfig = new OrbitCameraConfig
        {
            Name = "Research",
            angle = 58f,
            minHeight = 8f,
            maxHeight = 40f,
            distance = 7.9f,
            targetUpOffset = -0.42f,
            targetForwardOffset = -0.65f,
        };
        orbit._matchMakingConfig = new OrbitCameraConfig
        {
            Name = "Search",
            lockMotion = true,
            angle = 0f,
            minHeight = 9f,
            maxHeight = 12f,
            distance = 8.6f,
            targetSideOffset = 0.85f,
            targetUpOffset = 1.6f,
        };
        return orbit;
    }
}
