/*
 * Checks the blob shadow, the shadow map and their combination in ShadowDynamicBlob on one
 * box-shaped car. The constructor leaves the car inactive, so a test sets the sun and the shadow's
 * options first and then activates it. See shows the car to a camera at a given distance and steps
 * a frame, after which Look finds the material with the results.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>The shadow on the ground under a car of 2 x 1 x 4 m.</summary>
public sealed class CarShadowTests : GameTest
{
    private readonly SceneObject _car = new("car", typeof(MeshFilter), typeof(MeshRenderer));
    private readonly Transform _sun;
    private readonly ShadowBlob _blob;

    public CarShadowTests()
    {
        _sun = new SceneObject("sun").AddComponent<Light>().Transform;
        _car.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(2f, 1f, 4f);
        // The shadow component is added to an inactive car so that its material is in place before
        // it becomes active.
        _car.SetActive(false);
        _blob = _car.AddComponent<ShadowBlob>();
        _blob._shadowMaterial = new Material(Shader.Find(GameShaders.VehicleShadow)!);
    }

    /// <summary>
    /// Inactive children are included because the shadow object is deactivated once it has faded
    /// out.
    /// </summary>
    private static Material Look(ShadowBlob shadow) =>
        shadow._ShadowTransform!.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.SharedMaterial!;

    /// <summary>Rotation of the sun, then the factors by which the shadow is longer and wider.</summary>
    [Theory]
    [InlineData(45f, 0f, 1.2182f, 1f)]
    [InlineData(30f, 0f, 1.35f, 1f)]
    [InlineData(10f, 0f, 1.35f, 1f)]
    [InlineData(30f, 90f, 1f, 1.4f)]
    [InlineData(90f, 0f, 1f, 1f)]
    public void LowSunStretchesTheCarShadow(float pitch, float yaw, float length, float width)
    {
        _sun.EulerAngles = new Vector3(pitch, yaw, 0f);
        _car.SetActive(true);
        See(3f);
        // M22 stretches along the car and M00 across it, depending on the sun's yaw. The stretch
        // is capped, as pitches of 30 and 10 both give 1.35. M23 moves the shadow by half of the
        // added length: 1.2182 adds 0.8728 m to the 4 m, which gives 0.4364 m.
        Matrix4x4 stretch = Look(_blob).GetMatrix("_deformationMatrix");
        Assert.Equal((length, width), (MathF.Round(stretch.M22, 4), MathF.Round(stretch.M00, 4)));
        // The shadow is ahead of the car's own position by half of the added length.
        Assert.Equal((length - 1f) * 2f, stretch.M23, 3);
    }

    [Fact]
    public void CarShadowFadesWithDistance()
    {
        _sun.EulerAngles = new Vector3(50f, 0f, 0f);
        _car.SetActive(true);
        // The power falls in steps: it is still full at 39 m, 0.55 at both 50 and 60 m, and zero
        // at 61 m, where the shadow object is switched off too.
        foreach ((float distance, float power) in new[] { (39f, 1f), (50f, 0.55f), (60f, 0.55f), (61f, 0f) })
        {
            See(distance);
            Assert.Equal(power, Look(_blob).GetFloat("_power"), 3);
            Assert.Equal(power > 0f, _blob._ShadowTransform!.SceneObject.ActiveSelf);
        }
        _blob.ForceNoFade = true;
        See(200f);
        Assert.Equal(1f, Look(_blob).GetFloat("_power"));
    }

    [Fact]
    public void ShadowMapFitsItsObject()
    {
        _sun.EulerAngles = new Vector3(90f, 0f, 0f);
        _car.SetActive(true);
        // The blob goes first, so that the map alone handles the car's shadow.
        DestroyNow(_blob);
        var map = new ShadowMap();
        // Computing before Initialize must do nothing and not throw.
        map.Compute(null);
        map.Initialize([], _car, 64, new ShadowMap.ShadowUniforms(), destroyShadowMeshes: false, "");
        map.Compute(null);
        map.PostCompute();
        Assert.Equal(8f, map.Parameters.ZFar);
        Assert.Equal(4f, MathF.Round(map.Parameters.LightPosition.Y, 4));
        map.ShadowFarPlaneFactor = 10f;
        // A changed factor takes effect when the light parameters are updated. The light is 4 m
        // above the car, and a factor of 10 puts the far plane at 40 m.
        map.UpdateLightParameters();
        Assert.Equal(40f, map.Parameters.ZFar);
        // Seen from the sun, the car's front is at the edge of the car's shadow map.
        Assert.Equal(1f, MathF.Abs(map.Parameters.ShadowMatrix.MultiplyPoint(new Vector3(0f, 0f, 2f)).Y), 3);
        var shown = new PropertyBlock();
        // The map reaches the car through the property block of its renderer, not through the
        // shared material.
        _car.GetComponent<MeshRenderer>()!.GetPropertyBlock(shown);
        Assert.NotNull(shown.GetTexture("_ShadowMap"));
        map.Clear();
    }

    /// <summary>A car's shadow comes from its own shadow map or from the sun's shadow map, never from both.</summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.ActorShadowMode.Blob, false, true)]
    [InlineData(GraphicsQualityProfile.ActorShadowMode.Realtime, true, false)]
    public void CarShadowComesFromOnlyOneShadowMap(GraphicsQualityProfile.ActorShadowMode ofRivals, bool hasRivalsMap, bool areNative)
    {
        // The manager must exist before the next lines, since they change the current profile.
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.High);
        GraphicsQualityProfile.CurrentProfile!.AllowNativeShadow = areNative;
        GraphicsQualityProfile.CurrentProfile!.RealTimeOpponentVehicleShadow = ofRivals;
        _sun.EulerAngles = new Vector3(40f, 20f, 0f);
        MeshRenderer body = _car.GetComponent<MeshRenderer>()!;
        DestroyNow(_blob);
        ShadowDynamicBlob shadow = _car.AddComponent<ShadowDynamicBlob>();
        shadow._shadowMaterial = new Material(Shader.Find(GameShaders.VehicleShadow)!);
        shadow._useShadowMesh = true;
        foreach (ShadowActorType whose in new[] { ShadowActorType.Player, ShadowActorType.Opponent })
        {
            // The car is inactive here in both rounds, so each activation starts with the actor
            // type just set.
            shadow._shadowActorType = whose;
            _car.SetActive(true);
            See(shadow, 5f);
            Assert.Equal(1f, Look(shadow).GetMatrix("_deformationMatrix").M33);
            // The player has a map of its own in both modes, a rival just in the realtime mode.
            bool hasMap = whose == ShadowActorType.Player || hasRivalsMap;
            Assert.Equal((!hasMap, hasMap), (body.CastsSunShadow, shadow.ShadowMap is not null));
            if (hasMap)
                Assert.Equal(areNative, shadow.ShadowMap!.SupportsNativeShadows());
            // From 100 m away the car's own shadow no longer counts, so the body must cast the
            // sun's shadow again, even if it had a map.
            See(shadow, 100f);
            Assert.True(body.CastsSunShadow);
            _car.SetActive(false);
        }
    }

    private void See(float distance) => See(_blob, distance);

    private static void See(ShadowBlob shadow, float distance)
    {
        Camera eye = new SceneObject("eye").AddComponent<Camera>();
        eye.Transform.Position = new Vector3(0f, 0f, -distance);
        // The culling callback is called by hand, because the shadow takes its distance from the
        // camera passed to it.
        shadow.BeforeCullingCamera(eye);
        StepFrames(1);
        // The camera is destroyed at once, so that repeated calls do not leave several cameras in
        // the scene.
        DestroyNow(eye.SceneObject);
    }

    private static void DestroyNow(EngineObject thing) => EngineObject.DestroyNow(thing);
}
