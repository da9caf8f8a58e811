/*
 * Checks the reflection and rain code by building small scenes and reading back layers, probe
 * choices and shader keywords. The probe tests place their probes with ProbeAt, and the camera is
 * never moved, so a probe's distance is simply its X coordinate. The rain test needs no scene: it
 * hands materials straight to the weather object, then reads the global keywords that Apply and
 * Disable switch.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>Tests which objects appear in reflections, which probe is used, and which materials get wet.</summary>
public sealed class ReflectionTests : GameTest
{
    private readonly SceneObject _level = new("Level");

    [Fact]
    public void HideInReflectionAffectsOnlyTheRequestedObjects()
    {
        int hidden = Layers.Find(ReflectionManager.IgnoreReflectionLayer);
        SceneObject car = new("Car");
        SceneObject body = new("Body");
        SceneObject seat = new("Seat");
        // The body is given a renderer and the seat isn't, so the seat must keep layer 0 in the
        // calls below, even when children are included.
        body.AddComponent<MeshRenderer>();
        foreach (SceneObject part in new[] { body, seat })
            part.Transform.SetParent(car.Transform);
        ReflectionManager.HideInReflection(car, includeChildren: false, includeTarget: false);
        Assert.Equal(0, car.Layer);
        Assert.Equal(0, body.Layer);
        Assert.Equal(0, seat.Layer);
        ReflectionManager.HideInReflection(car, includeChildren: true, includeTarget: false);
        Assert.Equal(0, car.Layer);
        Assert.Equal(hidden, body.Layer);
        Assert.Equal(0, seat.Layer);
        // The car has no renderer either, but it changes layer because it is the target itself.
        ReflectionManager.HideInReflection(car, includeChildren: true, includeTarget: true);
        Assert.Equal(hidden, car.Layer);
        Assert.Equal(hidden, body.Layer);
        Assert.Equal(0, seat.Layer);
    }

    /// <summary>Only meshes reflect their surroundings, including skinned ones.</summary>
    [Fact]
    public void OnlyMeshRenderersReflectTheirSurroundings()
    {
        Reflection probe = ProbeAt(0f);
        foreach (Type kind in new[] { typeof(MeshRenderer), typeof(SkinnedMeshRenderer), typeof(ParticleSystem) })
        {
            var thing = new SceneObject(kind.Name, kind);
            thing.Transform.SetParent(probe.Transform);
            thing.GetComponent<Renderer>()!.SharedMaterials = [new Material(BuiltInShaders.Surface)];
        }
        // The particle system has a renderer too, as the loop above relies on, so it is left out
        // because of its kind. The children must be attached before this call to be collected.
        probe.RefreshChildrenRenderers();
        probe.SetLayerToChildren(3);
        Assert.Equal(
            ["MeshRenderer", "SkinnedMeshRenderer"],
            probe.GetComponentsInChildren<Renderer>().Where(static seen => seen.SceneObject.Layer == 3).Select(static seen => seen.Name)
        );
    }

    [Fact]
    public void ReflectionProbeChangesOnlyIfAnotherIsClearlyNearer()
    {
        var camera = new SceneObject("Eye") { Tag = Camera.MainTag };
        camera.AddComponent<Camera>();
        var manager = _level.AddComponent<ReflectionManager>();
        var closest = new InternalDynamicReflectionManagerClosest(manager);
        Reflection ten = ProbeAt(10f);
        Reflection seven = ProbeAt(7f);
        Reflection twenty = ProbeAt(20f);
        Reflection fifteen = ProbeAt(15f);
        // Without a current probe, the first candidate at 10 is kept although the second is 3
        // nearer. The same gain of 3 doesn't replace a current probe at 10, but a gain of 5, from
        // 20 to 15, does.
        Assert.Same(ten, closest.FindClosestReflection([ten, seven], null, ReflectionShape.CubeMap));
        Assert.Same(fifteen, closest.FindClosestReflection([fifteen], twenty, ReflectionShape.CubeMap));
        Assert.Same(ten, closest.FindClosestReflection([seven], ten, ReflectionShape.CubeMap));
    }

    [Fact]
    public void RainWetsOnlyMaterialsWithTheWetKeyword()
    {
        Material road = new(BuiltInShaders.Surface);
        Material wall = new(BuiltInShaders.Surface);
        road.EnableKeyword(GameShaders.WetKeyword);
        var rain = new RainWeather { RainLevel = 0f };
        // With a rain level of 0, the road's wet keyword is exchanged for the dry one. The wall
        // had no wet keyword, so it gets no dry one. The null entry must not stop the loop.
        rain.OnPostInstallBlock([road, wall, null]);
        Assert.False(road.IsKeywordEnabled(GameShaders.WetKeyword));
        Assert.True(road.IsKeywordEnabled(GameShaders.DryKeyword));
        Assert.False(wall.IsKeywordEnabled(GameShaders.DryKeyword));
        rain.Apply();
        Assert.True(Shader.GlobalKeywords[GameShaders.WetKeyword]);
        rain.Disable();
        Assert.False(Shader.GlobalKeywords[GameShaders.WetKeyword]);
    }

    private static Reflection ProbeAt(float distance)
    {
        var probe = new SceneObject("Probe").AddComponent<Reflection>();
        probe.Transform.Position = new Vector3(distance, 0f, 0f);
        return probe;
    }
}
