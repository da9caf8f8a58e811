namespace Zorvik.Graphics;

/// <summary>How far a scene shows its small things.</summary>
public sealed class CameraCullingDistanceSceneSettings : SingletonForLevel<CameraCullingDistanceSceneSettings>
{
    [Authored] internal LayerToDistanceCollection _scenelayerToDistance = new();

    public LayerToDistanceCollection ScenelayerToDistance { get => _scenelayerToDistance; set => _scenelayerToDistance = value; }
}
