/*
 * Checks where VehicleShadowFader puts a car's shadow and how far it fades at different heights.
 * The test builds a car with a shade and a fader as children, connects them through an Actor, and
 * reads the result from the shade's transform and material after two frames.
 */
using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleShadowFaderTests : EngineTest
{
    /// <summary>
    /// Static, so the shader is defined once and not again for each case.
    /// </summary>
    private static readonly Shader _shader = Shader.Define(
        new ShaderDefinition("Tests/Fading shade", "unlit.glsl") { Properties = [ShaderProperty.Float("_fade")], Passes = [new("Main")] }
    );

    /// <summary>
    /// The shadow lies on the roof below the car, or at a height of 0 without a roof. In the last case, the roof is too far below the car to be
    /// found.
    /// </summary>
    [Theory]
    [InlineData(1f, null, 0f, 0.375f)]
    [InlineData(-1f, null, 0f, 0f)]
    [InlineData(9f, null, 0f, 0.75f)]
    [InlineData(4f, 3f, 3f, 0.375f)]
    [InlineData(14f, 3f, 0f, 0.75f)]
    public void ShadowStaysOnGroundBelowCarAndFades(float height, float? roof, float shadeHeight, float fade)
    {
        if (roof is { } top)
        {
            var floor = new SceneObject("Roof") { Layer = SceneLayers.MulProjector };
            // The box is 1 high, so a centre 0.5 lower puts its upper face exactly at the roof
            // height.
            floor.Transform.Position = new Vector3(0f, top - 0.5f, 0f);
            floor.AddComponent<BoxCollider>().Size = new Vector3(20f, 1f, 20f);
        }
        var car = new SceneObject("Car");
        car.Transform.SetPositionAndRotation(new Vector3(2f, height, 3f), Quaternion.Euler(20f, 90f, 0f));
        SceneObject shade = new("Shade", typeof(MeshFilter), typeof(MeshRenderer));
        SceneObject fader = new("Fader");
        shade.Transform.SetParent(car.Transform, keepWorldPlace: false);
        fader.Transform.SetParent(car.Transform, keepWorldPlace: false);
        var look = new Material(_shader);
        shade.GetComponent<MeshRenderer>()!.SharedMaterial = look;
        Actor actor = car.AddComponent<Actor>();
        actor.ShadowObject = shade;
        actor.BundleRoot = car.Transform;
        fader.AddComponent<VehicleShadowFader>();
        actor.CompleteCreation();
        StepFrames(1);
        StepFrames(1);
        // A height of 1 above the ground gives 0.375 with or without a roof, and 9 gives 0.75. A
        // car at 14 misses the roof 11 below, so its height counts from 0. The fader must write to
        // the assigned material itself, as the value is read from there.
        Assert.Equal(fade, look.GetFloat("_fade"), 0.001f);
        Assert.True(Vector3.Distance(new Vector3(2f, shadeHeight, 3f), shade.Transform.Position) < 0.001f);
        // The car is pitched by 20 degrees and turned by 90. The shadow keeps the turn, which
        // points it along +X, but stays level.
        Assert.True(shade.Transform.Up.Y > 0.999f && shade.Transform.Forward.X > 0.99f);
    }
}
