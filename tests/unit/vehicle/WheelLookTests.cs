/*
 * Checks wheel blur and tyre dirt on a car made in code. Two tests drive it with full throttle,
 * because blur depends on its speed and the dirt transition on the distance covered. The third
 * needs no driving: it attaches a tyre to an actor, swaps the texture and reassembles the car.
 * Results are read from the renderer's property block or the wheel material.
 */
using Vehicle;
using Zorvik.Kivo.Rendering;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>How wheels change their appearance while driving.</summary>
public sealed class WheelLookTests : EngineTest
{
    [Fact]
    public void WheelBlurGrowsWithSpeed()
    {
        CarDynamics car = RoadCar.MakeUnplaced();
        MeshRenderer rim = new SceneObject("Rim", typeof(MeshFilter), typeof(MeshRenderer)).GetComponent<MeshRenderer>()!;
        rim.SharedMaterial = new Material(Shader.Find(Graphics.GameShaders.CarWheel)!);
        rim.Transform.SetParent(car.Transform, keepWorldPlace: false);
        car.SceneObject.AddComponent<KivoWheelBlurrer>();
        RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain());
        car.Inputs = new Driver { Throttle = 1f };
        var block = new PropertyBlock();
        float former = 0f;
        for (int i = 0; i < 400 && car.LongitudinalVelocity * 3.6f < 90f; i++)
        {
            StepFrames(1);
            rim.GetPropertyBlock(block);
            float blur = block.GetFloat("_WheelSpeed");
            float speed = car.LongitudinalVelocity * 3.6f;
            // The blur may not fall from one frame to the next and must be exactly 0 up to 30
            // km/h. It has to reach 1 by the time the loop ends, at about 90 km/h.
            Assert.True(blur >= former && (speed > 30f || blur == 0f), $"{blur} at {speed} km/h");
            former = blur;
        }
        Assert.Equal(1f, former);
    }

    /// <summary>Distances are in metres: first on grass, then back on the road. The tyres' texture changes over 30 m.</summary>
    [Theory]
    [InlineData(10f, 0f, true, "road")]
    [InlineData(20f, 0f, true, "grass")]
    [InlineData(20f, 10f, true, "road")]
    [InlineData(20f, 25f, false, "road")]
    [InlineData(40f, 5f, true, "grass")]
    public void TyreDirtTransitionIsReversible(float onGrass, float back, bool isBlending, string nearest)
    {
        CarDynamics car = RoadCar.MakeUnplaced();
        RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain());
        car.Inputs = new Driver { Throttle = 1f };
        StepFrames(120);
        var change = new VehicleWheelDirtinessTransition(car, 30f);
        var wheel = new Material(Shader.Find(Graphics.GameShaders.CarWheel)!);
        MaterialTexturePair own = new() { Texture = new Texture(1, 1) { Name = "road" } };
        MaterialTexturePair grass = new() { Texture = new Texture(1, 1) { Name = "grass" } };
        // Progress stays between 0 and 30 m. 40 m on grass count as 30, so 5 m back leave 25 / 30
        // and grass is still nearest. 20 m on grass and 25 m back end at 0, which switches
        // blending off.
        change.SetTarget(grass);
        Drive(onGrass);
        change.SetTarget(null);
        Drive(back);
        change.Apply(wheel, own);
        Assert.Equal(isBlending, wheel.IsKeywordEnabled("TEXTURE_BLEND"));
        // A null result means that the car's own textures are nearest.
        Assert.Equal(nearest, (change.GetClosestTextures ?? own).Texture!.Name);

        // Advance takes a time, so the distance is divided by the speed. The car must already be
        // moving, which is why 120 frames are stepped first.
        void Drive(float metres) => change.Advance(metres / car.LongitudinalVelocity);
    }

    /// <summary>The car is reassembled while its tyres show grass. The clean texture must not get lost.</summary>
    [Fact]
    public void DirtyTyresRegainCleanTextureAfterReassembly()
    {
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        Actor actor = car.GetComponent<Actor>()!;
        Texture rubber = new(1, 1) { Name = "rubber" };
        Texture grass = new(1, 1) { Name = "grass" };
        MeshRenderer tyre = new SceneObject("Tyre", typeof(MeshFilter), typeof(MeshRenderer)).GetComponent<MeshRenderer>()!;
        tyre.SharedMaterial = new Material(Shader.Find(Graphics.GameShaders.CarWheel)!) { Name = "Car_ow_Wheel" };
        tyre.SharedMaterial.SetTexture("_MainTex", rubber);
        tyre.Transform.SetParent(car.Transform, keepWorldPlace: false);
        actor.UpdateChildrenGraphics();
        // The clean texture must be on the tyre when this object is created, since SetDefault has
        // to restore it. The later reassembly finds grass on the material and must not take that
        // for the clean texture.
        var dirt = new VehicleWheelDirtiness(actor, [], 30f);
        tyre.SharedMaterial!.SetTexture("_MainTex", grass);
        actor.UpdateChildrenGraphics();
        dirt.SetDefault();
        Assert.Same(rubber, tyre.SharedMaterial!.GetTexture("_MainTex"));
    }
}
