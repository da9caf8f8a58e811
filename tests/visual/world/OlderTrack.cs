using Track = Zorvik.OlderTrack.Track;

namespace Zorvik.Visual.World;

/// <summary>A track of the older type, which has one block of road on each segment of a single spline.</summary>
public sealed class OlderTrack : VisualScene
{
    public override string Shows => "a car that laps a small older track: bent road, guard rails and trees, poles with cables, and a tower";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 4.5f;

    public override void Build()
    {
        CatalogGarage.Open();
        Track track = new OlderLevel().Track;
        Camera camera = AddCamera(track.GetPosition(0f) + new Vector3(0f, 6f, -12f), track.GetPosition(0.5f));
        camera.FarPlane = 2500f;
        TestCar.Send(camera, track.SceneObject, () => track.Deformed, start: 0.6f / OlderLevel.BlockCount);
    }
}
