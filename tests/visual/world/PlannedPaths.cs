using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>What three drivers plan before a bend: their way, and where they aim.</summary>
public sealed class PlannedPaths : VisualScene
{
    private const float Lift = 0.6f;
    private const float SteeringDistance = 20f, FarSteeringDistance = 28f;

    private static readonly Color[] _colors = [Palette.Sea, Palette.Sun, Palette.Plum];

    private readonly MeshBuilder _mesh = new();

    public override string Shows =>
        "three paths through a bend, on the racing line and beside it, between white lines; red is where the drivers aim, green the apex";
    public override bool NeedsContent => true;
    public override float PictureTime => 0.05f;

    public override void Build()
    {
        Scenes.Load("Larkmoor", additive: true);
        RacingLineComponent track = Track.Current!.SceneObject!.GetComponent<RacingLineComponent>()!;
        track.InitializeOrComputeRacingLine();
        RacingLine line = track.RacingLine!;
        RacingLineItem bend = line.Items.Where(static item => item.IsBrakingPoint).ElementAt(2);
        DrawEdges(bend);
        for (int i = 0; i < _colors.Length; i++)
            Plan(track, line.Item(bend.Index - 4 - 4 * i), aside: (i - 1) * 3f, _colors[i]);
        Add("Plans", _mesh.Build("Plans"), new Material(BuiltInShaders.Unlit), Vector3.Up * Lift);
        AddCamera(bend.Position - bend.Forward * 75f + Vector3.Up * 32f, bend.Position + bend.Forward * 5f);
    }

    private void Plan(RacingLineComponent track, RacingLineItem place, float aside, Color color)
    {
        PathfindingSettings settings = AiSettingsRecords.Build().Description!.GetAiBehaviourDescription(null)!.PathfindingSettings!;
        Vector3 car = place.Position + place.Right * aside;
        RacingLineAnalyzer analyzer = track.CreateRacingLineAnalyzer(car, place.Forward);
        var path = new RacePath(settings.PathMaxSize);
        var target = new RacePathTarget();
        path.Clear(resetCrossedDistance: true, isKeepingPreviousNodes: false, clearStartIndex: 0, crossedNodeOffset: 0);
        path.LayNodes(settings, analyzer.NearestItem!, -1, aside, analyzer.RaceLapLength);
        path.ComputeBrakingPoints(analyzer, settings.PathDistance);
        path.UpdateVehicleTarget(car, place.Forward, target);
        path.TryGetSteeringTarget(SteeringDistance, analyzer, car, target, invalidationDistance: 0f);
        path.TryGetFarSteeringTarget(FarSteeringDistance, analyzer, car, target, invalidationDistance: 0f);
        path.ComputeSteeringTarget(target, smoothTarget: true, isApproximateSteeringTarget: false, pidWallDistance: 1f);
        path.ComputeFarSteeringTarget(target, smoothTarget: true);

        RacePathNode[] nodes = path.Nodes[..path.NodesInPath];
        _mesh.Color = color;
        foreach ((RacePathNode from, RacePathNode to) in nodes.Zip(nodes.Skip(1))) Bar(from._position, to._position, 0.35f);
        foreach (RacePathNode node in nodes) Mark(node._position, 0.9f);
        Mark(car, 1.6f);
        _mesh.Color = Palette.Signal;
        Mark(target.SteeringTargetPosition, 1.4f);
        Mark(target.FarSteeringTargetPosition, 1.1f);
        _mesh.Color = Palette.Leaf;
        if (path.GetClosestValidCurveData(out _, out _, out _) is { } curve)
            Bar(curve.ApexItem!.Position - curve.ApexItem.Right, curve.ApexItem.Position + curve.ApexItem.Right, 0.6f);
    }

    private void DrawEdges(RacingLineItem item)
    {
        _mesh.Color = Color.White;
        for (int i = 0; i < 20; i++) item = item.PreviousItem!;
        for (int i = 0; i < 70; i++, item = item.NextItem!)
        {
            Bar(RacePathfinderHelper.GetExtremeLeftPosition(item), RacePathfinderHelper.GetExtremeLeftPosition(item.NextItem!), 0.2f);
            Bar(RacePathfinderHelper.GetExtremeRightPosition(item), RacePathfinderHelper.GetExtremeRightPosition(item.NextItem!), 0.2f);
        }
    }

    private void Mark(Vector3 place, float size) =>
        Bar(place - Vector3.Forward * size * 0.5f, place + Vector3.Forward * size * 0.5f, size);

    private void Bar(Vector3 from, Vector3 to, float width)
    {
        Vector3 side = Vector3.Cross(Vector3.Up, to - from).Normalized * (width * 0.5f);
        _mesh.Quad(from - side, to - side, to + side, from + side);
    }
}
