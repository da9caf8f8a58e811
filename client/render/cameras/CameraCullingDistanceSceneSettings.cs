namespace Zorvik.Graphics;

/// <summary>The distances up to which a scene shows small objects.</summary>
public sealed class CameraCullingDistanceSceneSettings : SingletonForLevel<CameraCullingDistanceSceneSettings>
{
    [Authored] internal LayerToDistanceCollection _scenelayerToDistance = new();

    public LayerToDistanceCollection ScenelayerToDistance { get => _scenelayerToDistance; set => _scenelayerToDistance = value; }
}
