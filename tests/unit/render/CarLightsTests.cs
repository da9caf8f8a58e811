/*
 * Checks the lamps of a car through the colour mask of their material, and the light on the road
 * through the mesh that VehicleProjectorManager builds. The lamps follow after a frame, while the
 * road light also needs BeforeRenderCamera, which the tests call themselves. A sun intensity of
 * 0.3 counts as night in these tests and switches the lights on.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Render;

/// <summary>The lamps of cars, and their light on the road.</summary>
public sealed class CarLightsTests : GameTest
{
    [Fact]
    public void CarLampsShowBrakingReversingAndNight()
    {
        CarDynamics car = RoadCar.Make(Vector3.Zero, track: RoadCar.MakePlain());
        // The simulation is paused so that it does not interfere with the pedal and gear set
        // below.
        car.PauseSimulation(true);
        var lamp = new SceneObject("lamp", typeof(MeshRenderer));
        lamp.Transform.SetParent(car.Transform);
        // The lamps of other cars use the same material, so it must not change.
        var glass = new Material(Shader.Find(GameShaders.VehicleLight)!);
        lamp.GetComponent<MeshRenderer>()!.SharedMaterial = glass;
        Light sun = new SceneObject("light", typeof(Light), typeof(TrackRenderSettings)).GetComponent<Light>()!;
        VehicleLighter lights = car.SceneObject.AddComponent<VehicleLighter>();
        // Red of the mask stands for braking, green for night and blue for reversing.
        Assert.Equal((0f, 0f, 0f), Shine());

        car.BrakingControl.PedalPosition = 0.3f;
        Assert.Equal((1f, 0f, 0f), Shine());
        car.GearBox.State = GearBoxState.Reverse;
        // The pedal is still at 0.3, but in reverse it does not light the brake lamps.
        Assert.Equal((0f, 0f, 1f), Shine());
        // The forced brake light overrides the reverse gear, so all three lamps shine at once.
        lights.IsBrakeLightForce = true;
        sun.Intensity = 0.3f;
        Assert.Equal((1f, 1f, 1f), Shine());

        (float, float, float) Shine()
        {
            StepFrames(1);
            Assert.Equal(0f, glass.GetColor(VehicleLighter.Uniforms.LightMaskProperty).R);
            // The renderer must have received a material of its own by now, because the mask is
            // set here while glass stays at zero.
            Color mask = lamp.GetComponent<MeshRenderer>()!.SharedMaterial!.GetColor(VehicleLighter.Uniforms.LightMaskProperty);
            return (mask.R, mask.G, mask.B);
        }
    }

    /// <summary>The light in front of each car begins a metre ahead of the car's centre. It is 20 m long and 20 m wide.</summary>
    [Fact]
    public void HeadlightsOfRivalsThatOverlapThePlayersAreHidden()
    {
        new SceneObject("light", typeof(Light), typeof(TrackRenderSettings)).GetComponent<Light>()!.Intensity = 0.3f;
        Camera eye = new SceneObject("eye").AddComponent<Camera>();
        eye.Transform.Position = new Vector3(0f, 1f, -10f);
        VehicleProjectorManager manager = new SceneObject("manager").AddComponent<VehicleProjectorManager>();
        Transform near = MakeBox(new Vector3(2f, 0f, 0f));
        Transform player = MakeBox(Vector3.Zero);
        Transform far = MakeBox(new Vector3(0f, 0f, 50f));
        Transform gone = MakeBox(new Vector3(0f, 0f, 90f));
        manager.Initialize([near, far, gone], player, isOnTrack: false);
        // The near rival's light spans x from -8 to 12 and overlaps the player's from -10 to 10,
        // so it is hidden. The far rival is 60 m from the camera and half faded, and the last one,
        // 100 m away, is dark.
        Assert.Equal((0f, 1f, 0.5f, 0f), Light());
        // At x = 40 the rival's light begins at x = 30, clear of the player's, and must fade in
        // again.
        near.Position = new Vector3(40f, 0f, 0f);
        Assert.Equal((1f, 1f, 0.5f, 0f), Light());

        (float, float, float, float) Light()
        {
            // The first frame starts the fade.
            for (int i = 0; i < 30; i++)
            {
                manager.BeforeRenderCamera(eye);
                StepFrames(1);
            }
            Color[] colors = manager.GetComponentInChildren<MeshFilter>()!.SharedMesh!.Colors;
            // The mesh has four vertices per car, rivals in the order given to Initialize and the
            // player last. Index 12 is therefore the player, after three rivals.
            return (colors[0].R, colors[12].R, MathF.Round(colors[4].R, 3), colors[8].R);
        }
    }

    /// <summary>When the car leans or dives, its light must not disappear into a banked road.</summary>
    [Theory]
    [InlineData(0f, 6f)]
    [InlineData(4f, -5f)]
    public void HeadlightBeamStaysAboveABankedRoadWhenTheCarLeans(float dive, float lean)
    {
        new SceneObject("light", typeof(Light), typeof(TrackRenderSettings)).GetComponent<Light>()!.Intensity = 0.3f;
        Camera eye = new SceneObject("eye").AddComponent<Camera>();
        RoadCar.MakePlain(size: 200f, height: static (x, _) => HeightAt(x));
        Transform player = MakeBox(new Vector3(0f, 0.3f, 0f));
        player.Rotation = Quaternion.Euler(dive, 20f, lean);
        VehicleProjectorManager manager = new SceneObject("manager").AddComponent<VehicleProjectorManager>();
        manager.Initialize([], player, isOnTrack: false);
        StepFrames(2);
        manager.BeforeRenderCamera(eye);
        // The road rises 0.06 m per metre, so at x = 10 it is 0.6 m high, above the car's own 0.3
        // m. Each corner must therefore follow the road's height at its own place and not the
        // car's plane.
        Assert.All(manager.GetComponentInChildren<MeshFilter>()!.SharedMesh!.Vertices, static corner =>
            Assert.InRange(corner.Y - HeightAt(corner.X), 0f, 0.5f)
        );

        static float HeightAt(float x) => 0.06f * x;
    }

    /// <summary>
    /// The box is 2 m long, so the light that begins a metre ahead of the centre starts at its
    /// front.
    /// </summary>
    private static Transform MakeBox(Vector3 place)
    {
        var car = new SceneObject("car", typeof(MeshFilter), typeof(MeshRenderer));
        car.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(2f, 1f, 2f);
        car.Transform.Position = place;
        return car.Transform;
    }
}
