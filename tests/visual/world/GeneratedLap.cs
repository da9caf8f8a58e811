using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>A generated road like that of <see cref="GeneratedRoad"/>, with a car that laps it.</summary>
public sealed class GeneratedLap : GeneratedRoad
{
    public override string Shows => "a car that laps a randomly generated road along its racing line";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 5f;

    public override void Build()
    {
        CatalogGarage.Open();
        base.Build();
    }

    private protected override void Begin(Track track, Camera camera)
    {
        camera.NearPlane = 0.3f;
        TestCar.Send(camera, track.SceneObject!, () => track.Deformer.Deformed, start: 0.01f);
    }
}
