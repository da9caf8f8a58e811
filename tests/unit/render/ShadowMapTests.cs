/*
 * Checks the shadow map of a single car, with a device that records the draws. Begin initializes
 * the map with the car's mesh, Compute places the light and draws, and PostCompute hands the
 * texture to the car through its property block, where Texture reads it back. Clear takes it away
 * again.
 */
using Zorvik.Graphics;
using Zorvik.Tests.Tracks;

namespace Zorvik.Tests.Render;

public class ShadowMapTests : EngineTest
{
    private readonly ShadowMap _map = new();
    private readonly SceneObject _car = new("car", typeof(MeshFilter), typeof(MeshRenderer));

    /// <summary>
    /// The cast fails if the tests run on another device, since only the recording one keeps its
    /// draws.
    /// </summary>
    private static RecordingDevice Device => (RecordingDevice)GraphicsDevice.Current;
    private MeshRenderer Body => _car.GetComponent<MeshRenderer>()!;

    public ShadowMapTests()
    {
        _car.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(4f, 1.5f, 2f);
        Body.SharedMaterial = new Material(BuiltInShaders.Surface);
        _car.Transform.Position = new Vector3(10f, 0f, 0f);
    }

    [Fact]
    public void CarIsAtHalfTheDepthOfTheShadowMap()
    {
        Light sun = new SceneObject("sun").AddComponent<Light>();
        sun.Transform.LocalEulerAngles = new Vector3(90f, 0f, 0f);
        Begin();
        _map.Compute(sun);
        // The light is 4 above the car and looks down. The far plane is at twice that distance, so
        // the car is at half the depth, which the matrix gives as -0.5.
        Assert.Equal((8f, 0.001f), (_map.Parameters.ZFar, _map.Parameters.ZNear));
        Roads.Near(new Vector3(10f, 4f, 0f), _map.Parameters.LightPosition);
        Roads.Near(Vector3.Zero with { Z = -0.5f }, _map.Parameters.ShadowMatrix.MultiplyPoint(_car.Transform.Position));
        _map.ShadowFarPlaneFactor = 10f;
        // A new factor takes effect only when the parameters are updated: 10 * 4 = 40.
        _map.UpdateLightParameters();
        Assert.Equal(40f, _map.Parameters.ZFar);

        // The material doesn't have the requested pass, so its last one is used.
        Assert.Equal("Depth", Device.Draws[^1].Pass);
        _map.PostCompute();
        Assert.Equal(64, Texture()!.Width);
        _map.ForceEmulatedShadows = true;
        _map.Compute(sun);
        _map.PostCompute();
        // Emulated shadows store depth in an ordinary colour texture, hence the different format.
        Assert.Equal(RenderTextureFormat.Rgba8, ((RenderTexture)Texture()!).ColorFormat);
        _map.Clear();

        // Clear() has released the texture for reuse, so the car must no longer use it.
        Assert.Null(Texture());
        Assert.False(Body.Material!.Keywords[ShadowMap.ShadowEnabledKeyword]);
    }

    [Fact]
    public void ShadowMapIsntAppliedWithoutASun()
    {
        // This call comes before Initialize and must do nothing, just as the one after it without
        // a sun.
        _map.Compute(null);
        Begin();
        _map.Compute(null);
        _map.PostCompute();
        Assert.False(Body.HasPropertyBlock);
        _map.Clear();
    }

    [Fact]
    public void MeshesCreatedForTheShadowMapAreDestroyed()
    {
        Mesh merged = Shapes.Box(1f, 1f, 1f);
        _map.Initialize([new(merged, _car.Transform, null, null, 0)], _car, 64, new(), destroyShadowMeshes: true, "");
        // Initializing again drops the previous meshes. The merged one was handed over for
        // destruction, so it must be gone.
        Begin();
        Assert.True(merged == null);
        _map.Clear();
        // Begin passes the car's own mesh without handing it over. It is still needed for drawing
        // and must survive Clear.
        Assert.True(_car.GetComponent<MeshFilter>()!.SharedMesh != null);
    }

    private void Begin() =>
        _map.Initialize(
            [new(_car.GetComponent<MeshFilter>()!.SharedMesh, _car.Transform, Body, new Material(BuiltInShaders.Surface), 3)],
            _car,
            64,
            new(),
            destroyShadowMeshes: false,
            BuiltInShaders.Unlit.Name
        );

    private Texture? Texture()
    {
        var block = new PropertyBlock();
        Body.GetPropertyBlock(block);
        return block.GetTexture("_ShadowMap");
    }
}
