namespace Zorvik.Racing.Rendering;

/// <summary>Enables the lights of cars in scenes without a race.</summary>
public sealed class VehicleProjectorDebugger : Component
{
    public Transform? Player { get; set; }
    public List<Transform> Opponents { get; set; } = [];

    protected override void OnFirstFrame() =>
        Scenes.FindComponent<VehicleProjectorManager>()?.Initialize(Opponents, Player, isOnTrack: false);
}
