/*
 * Builds a small car out of bare scene objects and checks three components that change its model:
 * one hides wheels depending on the camera, one darkens wheels, and one sorts body parts into
 * levels of detail. The constructor makes the wheel hierarchy and records its renderers in
 * _wheels. A test adds a component to the car, lets it run by calling it directly or stepping
 * frames, and then checks the renderers or materials.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests components that adapt a car's model while the game runs: they hide or darken wheels, and set up the levels of detail.</summary>
public sealed class WheelHelpersTests : GameTest
{
    private static readonly Shader _shader = Shader.Define(
        new ShaderDefinition("Tests/Dimmed wheel", "unlit.glsl")
        {
            Properties = [ShaderProperty.Float("_selfShadow")],
            Passes = [new("Main")],
        }
    );

    private readonly SceneObject _car = new("Car");
    /// <summary>
    /// Tyres are stored under their place, such as "FL", and brakes under "Brake FL".
    /// </summary>
    private readonly Dictionary<string, Renderer> _wheels = [];

    /// <summary>Makes a car with four wheels, each with a brake that doesn't turn.</summary>
    public WheelHelpersTests()
    {
        (string Place, Vector3 At)[] wheels =
        [
            ("FL", new(-1f, 0f, 2f)),
            ("FR", new(1f, 0f, 2f)),
            ("RL", new(-1f, 0f, -2f)),
            ("RR", new(1f, 0f, -2f)),
        ];
        foreach ((string place, Vector3 at) in wheels)
        {
            Transform stator = Add(Add(_car.Transform, $"H_Wheel{place}", at), $"Stator{place}", default);
            Renderer brake = Show(Add(stator, "Brake", default));
            _wheels[place] = Show(Add(Add(stator, $"Rotor{place}", default), "Tyre", default));
            _wheels[$"Brake {place}"] = brake;
        }
    }

    [Fact]
    public void FarthestWheelFromCameraIsHidden()
    {
        Camera camera = new SceneObject("Camera", typeof(Camera)).GetComponent<Camera>()!;
        var hider = _car.AddComponent<FourWheelsHider>();
        (Vector3 Eye, FourWheel Hidden, string Name)[] cases =
        [
            (new(-5f, 1f, 6f), FourWheel.RearRight, "RR"),
            (new(5f, 1f, -6f), FourWheel.FrontLeft, "FL"),
            // Both rear wheels are equally far away.
            (new(0f, 1f, 9f), FourWheel.RearLeft, "RL"),
        ];
        // From (-5, 1, 6), the squared distance to the rear right wheel is 36 + 1 + 64 = 101,
        // against 81 for the rear left. The brakes are hidden in all three cases, even on near
        // wheels.
        foreach ((Vector3 eye, FourWheel hidden, string name) in cases)
        {
            camera.Transform.Position = eye;
            hider.UpdateGraphics();
            hider.BeforeCullingCamera(camera);
            Assert.Equal(hidden, hider.HiddenWheel);
            Assert.Equal(
                [name, .. Brakes],
                _wheels.Where(static wheel => !wheel.Value.Enabled).Select(static wheel => wheel.Key).Order(new TyresFirst())
            );
        }
        hider.Enabled = false;
        // Disabling the component brings back the hidden tyre but not the brakes. The keys aren't
        // sorted here, so they must come in the order in which the constructor added them.
        Assert.Equal(Brakes, _wheels.Where(static wheel => !wheel.Value.Enabled).Select(static wheel => wheel.Key));
    }

    private static string[] Brakes => ["Brake FL", "Brake FR", "Brake RL", "Brake RR"];

    /// <summary>The sunlight points along the x axis.</summary>
    [Theory]
    [InlineData(0f, 1f, 0f)]
    [InlineData(90f, 0f, 0f)]
    [InlineData(180f, 0f, 1f)]
    public void WheelsOnTheSideFacingTheSunAreDarkened(float heading, float left, float right)
    {
        var sun = new SceneObject("Sun").AddComponent<Light>();
        // The light travels towards positive x, so it reaches a car with heading 0 from the left
        // and darkens the left wheels. At 180 degrees the sides swap. At 90 degrees the light runs
        // along the car and darkens neither side.
        sun.Transform.Rotation = Quaternion.LookRotation(new Vector3(1f, -1f, 0f));
        new SceneObject("Level").AddComponent<Rendering.RenderSettings>().SunLight = sun;
        _car.Transform.Rotation = Quaternion.Euler(0f, heading, 0f);
        _car.AddComponent<FourWheelsDimmer>();
        StepFrames(12);
        Assert.Equal(
            [left, right, left, right],
            ((string[])["FL", "FR", "RL", "RR"]).Select(place => MathF.Round(_wheels[place].SharedMaterial!.GetFloat("_selfShadow"), 4))
        );
    }

    [Fact]
    public void PartNamesDefineLevelsOfDetail()
    {
        Renderer near = Show(Add(_car.Transform, "Body_RES0", default));
        Renderer far = Show(Add(_car.Transform, "Body_RES1", default));
        Show(Add(_car.Transform, "Body_RES2", default)).SceneObject.AddComponent<LodGroup>();
        _car.AddComponent<LodGroup>();
        // Two heights give two levels, so Body_RES2 gets no place in the group. Its own LodGroup
        // has to disappear, because the check accepts a single group under the car.
        _car.AddComponent<DynamicLODGroup>()._lods.AddRange([0.5f, 0.1f]);
        StepFrames(2);
        LodGroup group = Assert.Single(_car.GetComponentsInChildren<LodGroup>(includeInactive: true));
        Assert.Equal([(0.5f, near), (0.1f, far)], group.GetLods().Select(static lod => (lod.ScreenHeight, Assert.Single(lod.Renderers))));
    }

    private static Transform Add(Transform parent, string name, Vector3 place)
    {
        var node = new SceneObject(name);
        node.Transform.SetParent(parent, keepWorldPlace: false);
        node.Transform.LocalPosition = place;
        return node.Transform;
    }

    private static Renderer Show(Transform node)
    {
        var renderer = node.SceneObject.AddComponent<MeshRenderer>();
        // Each renderer gets its own material. With a shared one, darkening one wheel would darken
        // the others too.
        renderer.SharedMaterial = new Material(_shader);
        return renderer;
    }

    private sealed class TyresFirst : IComparer<string>
    {
        /// <summary>
        /// Shorter names come first, so the hidden tyre precedes the brakes, as the test expects.
        /// </summary>
        public int Compare(string? x, string? y) => (x!.Length, x).CompareTo((y!.Length, y));
    }
}
