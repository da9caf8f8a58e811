/*
 * Steps the game loop with fixed times and reads what the effects hand to rendering: rain
 * direction and shader time from the global shader values, heat haze from the number of command
 * buffers that the camera registers.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>Tests effects in the air, such as rain and the heat behind cars.</summary>
public sealed class AirEffectTests : GameTest
{
    [Fact]
    public void RainFollowsCameraMovementButNotTeleports()
    {
        Transform eye = AddCamera().Transform;
        RainFall rain = new SceneObject("Rain").AddComponent<RainFall>();
        GameLoop.Step(0.1);
        eye.Position = new Vector3(0f, 0f, 5f);
        GameLoop.Step(0.1);
        // The camera moved 5 m in 0.1 s, so its speed of 50 m/s is subtracted from the fall.
        Assert.Equal(rain._fall.Z - 50f, Way.Z, 0.1f);
        // A jump of 895 m in one step counts as a teleport and leaves the rain's fall unchanged.
        eye.Position = new Vector3(0f, 0f, 900f);
        GameLoop.Step(0.1);
        Assert.Equal(rain._fall.Z, Way.Z, 0.01f);

        // These frames warm up the effect, so that one-time allocations are not counted below.
        StepFrames(30);
        Assert.Equal(0, Allocations.Of(() => StepFrames(30)));
    }

    [Fact]
    public void ShaderTimeFollowsTheGameAndRunsBackDuringRewind()
    {
        GameLoop.Step(0.25);
        Assert.Equal(0.25f, Moved, 1e-4f);
        QuorGraphicsManager.ApplyAnimationCoefficient(-0.5f);
        GameLoop.Step(0.1);
        // 0.1 s at a coefficient of -0.5 takes 0.05 s from the 0.25 s reached before.
        Assert.Equal(0.2f, Moved, 1e-4f);
    }

    [Fact]
    public void HeatHazeCopiesTheScreenOnlyIfTheCarIsNearTheCamera()
    {
        Transform eye = AddCamera().Transform;
        var car = new SceneObject("Car");
        // The car stays inactive until the haze has its material.
        car.SetActive(false);
        car.AddComponent<VehicleHeatHaze>()._material = new Material(Shader.Find(GameShaders.HeatHaze)!);
        car.SetActive(true);
        ExpectError("Cannot grab dynamics");
        Assert.Equal(1, Asked());
        eye.Position = new Vector3(50f, 0f, 0f);
        Assert.Equal(0, Asked());

        int Asked() => eye.GetComponent<ZorvikCamera>()!.SendRegisterCommandBuffers();
    }

    /// <summary>The time that has passed for shaders, in seconds.</summary>
    private static float Moved => Shader.Globals.GetVector("_Time").Y;

    private static Vector4 Way => Shader.Globals.GetVector("_RainWay");

    private static ZorvikCamera AddCamera() => new SceneObject("Camera", typeof(Camera)).AddComponent<ZorvikCamera>();
}
