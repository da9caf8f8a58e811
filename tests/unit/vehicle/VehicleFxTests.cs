/*
 * Checks the formulas behind tyre and collision effects with fixed numbers, then runs a skid mark
 * renderer frame by frame. The last test moves a wheel, stops the mark and follows the enabled
 * strip renderers until they have faded.
 */
using Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Visible effects of sliding tyres and of bodies that touch something.</summary>
public sealed class VehicleFxTests : EngineTest
{
    /// <summary>
    /// The first two numbers must both be large enough: 9 with 0.3 and 12 with 0.01 give 0. A slip
    /// of 0.2 gives 0.6 while pulling but 0 while only braking.
    /// </summary>
    [Theory]
    [InlineData(12f, 0.3f, 0f, false, false, 1f)]
    [InlineData(9f, 0.3f, 0f, false, false, 0f)]
    [InlineData(12f, 0.01f, 0f, false, false, 0f)]
    [InlineData(0f, 0f, 0.2f, true, false, 0.6f)]
    [InlineData(0f, 0f, 0.2f, false, true, 0f)]
    [InlineData(0f, 0f, -0.2f, true, true, 0.6f)]
    public void SkidMarkAlphaFollowsTyreSlip(float aside, float drift, float slip, bool isPulling, bool isBraking, float alpha) =>
        Assert.Equal(alpha, WheelFx.ComputeSkidmarksAlpha(aside, drift, slip, isPulling, isBraking), 1e-5f);

    [Theory]
    [InlineData(20f, 5f, 0.9f)]
    [InlineData(10f, 10f, 0f)]
    [InlineData(40f, 0f, 1.3f)]
    [InlineData(0f, 165f, 1f)]
    public void CollisionEffectPlaybackSpeedFollowsImpactVelocity(float tangential, float normal, float speed) =>
        Assert.Equal(speed, VehicleFx.ComputeCollisionPlaybackSpeed(tangential, normal, maxVelocityInKmph: 315f), 1e-5f);

    /// <summary>This skid mark needs three strips, because each strip has at most six points.</summary>
    [Fact]
    public void SkidMarkContinuesAcrossStripsAndFades()
    {
        var wheel = new SceneObject("wheel");
        var marks = wheel.AddComponent<SkidmarksRenderer>();
        marks.MaxMeshNumber = 3;
        marks.MaxPointsPerMesh = 6;
        marks.MarksLifeTime = 1f;
        marks.MaxDistanceBetweenPoints = 0.5f;
        marks.Play();
        for (int i = 0; i < 20; i++)
        {
            StepFrames(1);
            wheel.Transform.Position += new Vector3(0.3f, 0f, 0f);
        }
        marks.Stop();
        StepFrames(1);
        MeshFilter[] strips = Shown();
        Assert.Equal(3, strips.Length);
        Bounds all = strips[0].SharedMesh!.Bounds;
        // The bounds are joined without a transform, so the strips must store their points in one
        // common space.
        foreach (MeshFilter strip in strips)
            all.Encapsulate(strip.SharedMesh!.Bounds);
        // The wheel moves 0.3 after each of 20 frames, 6 in all, and stands at 5.7 in the last
        // frame before Stop.
        Assert.InRange(all.Size.X, 5.4f, 6f);
        // These 40 frames last 0.67 s, less than the lifetime of 1. The 60 after them bring the
        // total to 1.67 s.
        StepFrames(40);
        Assert.NotEmpty(Shown());
        StepFrames(60);
        Assert.Empty(Shown());

        marks.Play();
        StepFrames(2);
        // Clear must hide the strips at once, without a further frame.
        marks.Clear();
        Assert.Empty(Shown());

        MeshFilter[] Shown() =>
            [
                .. wheel
                    .GetComponentsInChildren<MeshRenderer>()
                    .Where(static strip => strip.Enabled)
                    .Select(static strip => strip.GetComponent<MeshFilter>()!),
            ];
    }
}
