/*
 * Draws what three AI drivers plan before the same bend, as coloured lines above the road. Build
 * loads the circuit, finds the bend on its racing line and lets DrawEdges and Plan add their lines
 * to the shared _sketch. The sketch becomes a mesh once, at the end, so whatever is to be seen
 * must be drawn before that. Plan runs the path planning a single time for a car that is only a
 * position, with no vehicle behind it.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>The planned paths and targets of three AI drivers before a bend.</summary>
public sealed class PlannedPaths : VisualScene
{
    /// <summary>
    /// Raises the whole sketch, so that the lines don't lie in the road surface and flicker.
    /// </summary>
    private const float Lift = 0.6f;
    private const float SteeringDistance = 20f;
    private const float FarSteeringDistance = 28f;

    private static readonly Color[] _colors = [Palette.Sea, Palette.Sun, Palette.Plum];

    private readonly PathSketch _sketch = new();

    public override string Shows =>
        "three paths through a bend, on the racing line and beside it, between white lines. Red is the drivers' target, green the apex";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 0.05f;

    public override void Build()
    {
        Scenes.Load("Larkmoor", additive: true);
        RacingLineComponent track = Track.Current!.SceneObject!.GetComponent<RacingLineComponent>()!;
        track.InitializeOrComputeRacingLine();
        RacingLine line = track.RacingLine!;
        // Takes the third braking point of the lap. A circuit with fewer makes ElementAt throw.
        RacingLineItem bend = line.Items.Where(static item => item.IsBrakingPoint).ElementAt(2);
        DrawEdges(bend);
        // The cars start 4, 8 and 12 items before the braking point, at -3, 0 and 3 metres beside
        // the line, so the paths begin apart.
        for (int i = 0; i < _colors.Length; i++)
            Plan(track, line.Item(bend.Index - 4 - 4 * i), aside: (i - 1) * 3f, _colors[i]);
        Add("Plans", _sketch.Build(), new Material(BuiltInShaders.Unlit), Vector3.Up * Lift);
        AddCamera(bend.Position - bend.Forward * 75f + Vector3.Up * 32f, bend.Position + bend.Forward * 5f);
    }

    /// <summary>
    /// The order matters: nodes come first, braking points are computed on these nodes, and the
    /// steering targets are looked up on the finished path. The same target object goes through all
    /// the later calls and collects their results until the sketch reads it.
    /// </summary>
    private void Plan(RacingLineComponent track, RacingLineItem place, float aside, Color color)
    {
        PathfindingSettings settings = AiSettingsRecords.Build().Description!.GetAiBehaviourDescription(null)!.PathfindingSettings!;
        // The same offset goes to AddNodes below, so that the path starts where the car stands.
        Vector3 car = place.Position + place.Right * aside;
        RacingLineAnalyzer analyzer = track.CreateRacingLineAnalyzer(car, place.Forward);
        var path = new RacePath(settings.PathMaxSize);
        var target = new RacePathTarget();
        path.Clear(resetCrossedDistance: true, isKeepingPreviousNodes: false, clearStartIndex: 0, crossedNodeOffset: 0);
        path.AddNodes(settings, analyzer.NearestItem!, -1, aside, analyzer.RaceLapLength);
        path.ComputeBrakingPoints(analyzer, settings.PathDistance);
        path.UpdateVehicleTarget(car, place.Forward, target);
        path.TryGetSteeringTarget(SteeringDistance, analyzer, car, target, invalidationDistance: 0f);
        path.TryGetFarSteeringTarget(FarSteeringDistance, analyzer, car, target, invalidationDistance: 0f);
        path.ComputeSteeringTarget(target, smoothTarget: true, isApproximateSteeringTarget: false, pidWallDistance: 1f);
        path.ComputeFarSteeringTarget(target, smoothTarget: true);

        _sketch.Draw(path, target, color);
        _sketch.Mark(car, 1.6f, color);
    }

    private void DrawEdges(RacingLineItem item)
    {
        // Goes back 20 items and then draws 70 segments, so the edges reach from 20 items before
        // the bend to 50 after it. Following the links avoids index arithmetic around the start of
        // the lap.
        for (int i = 0; i < 20; i++)
            item = item.PreviousItem!;
        for (int i = 0; i < 70; i++, item = item.NextItem!)
        {
            RacingLineItem next = item.NextItem!;
            _sketch.Line(RacePathfinderHelper.GetExtremeLeftPosition(item), RacePathfinderHelper.GetExtremeLeftPosition(next), Color.White);
            _sketch.Line(
                RacePathfinderHelper.GetExtremeRightPosition(item),
                RacePathfinderHelper.GetExtremeRightPosition(next),
                Color.White
            );
        }
    }
}
