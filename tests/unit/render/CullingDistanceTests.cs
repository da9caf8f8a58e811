/*
 * Checks how culling distances per layer are merged, and how CameraCullingLayer brings the
 * distances of a scene, which are keyed by layer name, into the camera's array, which is indexed
 * by layer number.
 */
using Zorvik.Graphics;

namespace Zorvik.Tests.Render;

/// <summary>Tests the distances up to which cameras draw the objects of each layer.</summary>
public sealed class CullingDistanceTests : GameTest
{
    [Fact]
    public void MergedCullingDistancesKeepTheSmallerOneOfEachLayer()
    {
        LayerToDistanceCollection merged = LayerToDistanceCollection.MergeTakeMin(
            new() { ["Water"] = 80f },
            new() { ["Water"] = 120f, ["Details"] = 200f }
        );
        Assert.Equal(80f, merged["Water"]);
        // A layer that just one collection names keeps its distance, as a missing entry does not
        // count as zero.
        Assert.Equal(200f, merged["Details"]);
        Assert.Equal(2, merged.Count);
        Assert.Equal(0, LayerToDistanceCollection.MergeTakeMin(null, null).Count);
    }

    [Fact]
    public void UnknownLayerNameDoesNotAffectOtherCullingDistances()
    {
        var own = new float[32];
        own[SceneLayers.Water] = 7f;
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.LayerDistances = own;
        var culling = camera.SceneObject.AddComponent<CameraCullingLayer>();
        // Without scene settings the camera keeps its own distances.
        Assert.Equal(7f, camera.LayerDistances[SceneLayers.Water]);

        new SceneObject("Scene").AddComponent<CameraCullingDistanceSceneSettings>().ScenelayerToDistance = new()
        {
            ["Details"] = 90f,
            ["Detials"] = 5f,
        };
        // Enabling the component again makes it read the scene settings, which were added after
        // it.
        culling.Enabled = false;
        culling.Enabled = true;
        ExpectError("Layer Detials is unknown!");
        Assert.Equal(90f, camera.LayerDistances[SceneLayers.Details]);
        // The scene does not name Water, so the camera's own 7 is replaced by 0.
        Assert.Equal(0f, camera.LayerDistances[SceneLayers.Water]);
    }
}
