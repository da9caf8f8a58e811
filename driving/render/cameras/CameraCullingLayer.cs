namespace Zorvik.Graphics;

/// <summary>Sets how far the camera on the same object sees each layer. The scene and the quality profile define the distances.</summary>
public sealed class CameraCullingLayer : Component
{
    private const int LayerCount = 32;

    private Camera? _camera;

    public static LayerToDistanceCollection GetLayerToDistance() =>
        LayerToDistanceCollection.MergeTakeMin(
            CameraCullingDistanceSceneSettings.TryGetInstance?.ScenelayerToDistance,
            GraphicsQualityManager.QualityProfile?.TrackLayerToDistance
        );

    /// <summary>Returns the view distance of each layer; 0 stands for the camera's far plane.</summary>
    public float[] BuildDistanceArray()
    {
        LayerToDistanceCollection layerDistances = GetLayerToDistance();
        if (layerDistances.Count == 0)
            return _camera!.LayerDistances;
        var distances = new float[LayerCount];
        foreach ((string name, float distance) in layerDistances)
        {
            int layer = Layers.Find(name);
            if (layer >= 0)
                distances[layer] = distance;
            else
                Logger.LogError(nameof(CameraCullingLayer), $"Layer {name} is unknown!");
        }
        return distances;
    }

    protected override void OnWake() => _camera = GetComponent<Camera>();

    protected override void OnEnable() => _camera!.LayerDistances = BuildDistanceArray();
}
