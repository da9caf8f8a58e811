namespace Zorvik.Graphics;

/// <summary>The view distance of each layer in a scene.</summary>
public sealed class CameraCullingDistanceSceneSettings : SingletonForLevel<CameraCullingDistanceSceneSettings>
{
    [Authored]
    internal LayerToDistanceCollection _scenelayerToDistance = new();

    public LayerToDistanceCollection ScenelayerToDistance
    {
        get => _scenelayerToDistance;
        set => _scenelayerToDistance = value;
    }
}
