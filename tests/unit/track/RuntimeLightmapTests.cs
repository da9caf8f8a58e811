/*
 * Checks how runtime lightmaps are shared, cleaned up and fitted to the light. The constructor
 * builds a level with five boxes under one parent, which the lighting classes take as
 * RootSceneObject. Compute calls PreCompute, and the two nested subclasses override that step, one
 * to hand out lightmap channels and the other to fail. Tests that call Compute add a sun first,
 * since it is passed no light and finds the sun by itself.
 */
using Zorvik.TrackCommon;
using Lightmap = Zorvik.TrackCommon.Lightmap;

namespace Zorvik.Tests.Tracks;

/// <summary>Lightmaps that are computed while the game runs.</summary>
public sealed class RuntimeLightmapTests : EngineTest
{
    private readonly SceneObject _root = new("Level");
    private readonly SceneObject _objects = new("Things");
    private readonly RuntimeLightmappingInstance _lighting;

    public RuntimeLightmapTests()
    {
        _objects.Transform.SetParent(_root.Transform, keepWorldPlace: false);
        // Five boxes are one more than the four channels of a texture, so the last one needs a
        // second texture.
        for (int i = 0; i < 5; i++)
        {
            var thing = new SceneObject($"Thing {i}") { Layer = 3 };
            thing.Transform.SetParent(_objects.Transform, keepWorldPlace: false);
            thing.Transform.LocalPosition = Vector3.Right * (i * 4f);
            thing.AddComponent<MeshFilter>().SharedMesh = Shapes.Box();
            thing.AddComponent<MeshRenderer>().SharedMaterial = new Material(BuiltInShaders.Surface);
        }
        _lighting = new RuntimeLightmappingInstance(_root) { RootSceneObject = _objects };
    }

    [Fact]
    public void FourObjectsShareALightmapTexture()
    {
        AddSun();
        var colors = new Colors(_root) { RootSceneObject = _objects };
        colors.Compute((Light?)null, Camera.EverythingMask);
        Lightmap[] lights = [.. colors.Lightmaps];
        // The first lightmap on each texture is the one with AutoRelease, so a texture shared by
        // four has one owner. Boxes 0 to 3 share the first texture and box 4 starts the next.
        Assert.Equal([true, false, false, false, true], lights.Select(static light => light.AutoRelease));
        Assert.All(lights[1..4], light => Assert.Same(lights[0].LightmapTexture, light.LightmapTexture));
        Assert.NotSame(lights[0].LightmapTexture, lights[4].LightmapTexture);
        Assert.Equal(new Vector4(0f, 0f, 1f, 0f), lights[2].channelMask);
        var block = new PropertyBlock();
        MeshRenderer third = _objects.Transform.GetChild(2).GetComponent<MeshRenderer>()!;
        third.GetPropertyBlock(block);
        // The renderer learns its channel through its property block: channel 2 becomes the mask
        // (0, 0, 1, 0).
        Assert.Equal(lights[2].channelMask, block.GetVector("lightmapChannelMask"));
        Assert.Equal(3, third.SceneObject.Layer);

        // Without a sun the previous lightmaps are kept.
        EngineObject.DestroyNow(_root.GetComponentInChildren<Light>()!.SceneObject);
        colors.Compute((Light?)null, Camera.EverythingMask);
        Assert.Equal(lights, colors.Lightmaps);
        colors.Destroy();
        Assert.Empty(colors.Lightmaps);
    }

    [Fact]
    public void FailedLightmapComputationRestoresTheMainCamera()
    {
        AddSun();
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag };
        Camera camera = eye.AddComponent<Camera>();
        var failing = new Failing(_root) { RootSceneObject = _objects };
        // The exception from PreCompute passes through Compute, which must still leave the tagged
        // camera as the main one and no camera on the level's root.
        Assert.Throws<InvalidOperationException>(() => failing.Compute((Light?)null, Camera.EverythingMask));
        Assert.Same(camera, Camera.Main);
        Assert.Null(_root.GetComponent<Camera>());
    }

    [Fact]
    public void LightFrustumContainsTheLitBounds()
    {
        Light sun = AddSun();
        var light = new Lightmap(null) { worldBounds = new Bounds(new Vector3(10f, 2f, -5f), new Vector3(20f, 6f, 8f)) };
        var parameters = _lighting.ComputeLightParameters(sun, light, debugLightBounds: false);
        // The shadow matrix must take each corner of the bounds into the range -1 to 1 on all
        // three axes; a corner outside would lie beyond the light's frustum.
        foreach (Vector3 corner in RuntimeLightmapTools.GetCorners(light.worldBounds))
        {
            Vector3 seen = parameters.shadowMatrix.MultiplyPoint(corner);
            Assert.True(MathF.Abs(seen.X) <= 1f && MathF.Abs(seen.Y) <= 1f && MathF.Abs(seen.Z) <= 1f, $"{corner} is at {seen}");
        }
        _lighting.FarScale = 4f;
        Assert.Equal(parameters.zFar * 4f, _lighting.ComputeLightParameters(sun, light, debugLightBounds: false).zFar, 0.01f);
    }

    /// <summary>
    /// Adds the light below the level's root, where it can be found and destroyed again. Its tilt
    /// keeps the light's axes from lining up with those of the bounds.
    /// </summary>
    private Light AddSun()
    {
        var sun = new SceneObject("Sun");
        sun.Transform.SetParent(_root.Transform, keepWorldPlace: false);
        sun.Transform.LocalEulerAngles = new Vector3(40f, 30f, 0f);
        return sun.AddComponent<Light>();
    }

    /// <summary>Lighting that assigns the lightmap channels 0 to 3 to the objects in turn.</summary>
    private sealed class Colors(SceneObject parent) : RuntimeLightmappingInstance(parent)
    {
        public override bool PreCompute()
        {
            for (int i = 0; i < RootSceneObject!.Transform.ChildCount; i++)
            {
                Lightmap light = AddLightmap(RootSceneObject.Transform.GetChild(i).SceneObject);
                // Channels repeat after four objects, so object 4 gets channel 0 again.
                light.channel = i % 4;
                light.worldBounds = RuntimeLightmapTools.CalculateBounds(light);
            }
            return true;
        }
    }

    private sealed class Failing(SceneObject parent) : RuntimeLightmappingInstance(parent)
    {
        public override bool PreCompute() => throw new InvalidOperationException();
    }
}
