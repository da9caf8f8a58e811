/*
 * Builds a track by hand whose second block splits in two, and lays one race's path along each
 * branch. Build makes the templates and the blocks, fills in models and geometry, and then
 * completes the two paths. Template joins a mesh to a graph of nodes and arcs, and the nodes with
 * a single arc become the connections on which further blocks are hung. The track's TrackRacesTest
 * holds which race is chosen, and the RACE variable sets it at the end.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.Driving;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>One road network for two races: the first turns left at the fork, the second right.</summary>
public sealed class Fork : VisualScene
{
    private const float Length = 64f;
    private const float HalfRoad = TrackMaking.TemplateHalfRoad;

    private readonly CircuitMaterials _materials = new();
    /// <summary>
    /// Made along with the scene instance, before Build runs. Build turns it off so that the
    /// templates under it do not show.
    /// </summary>
    private readonly Transform _templates = new SceneObject("Templates").Transform;

    public override string Shows =>
        "a road that forks: the race takes one branch, and the other is closed by a barrier and not built behind it";
    public override string Variables => "RACE=2: the second race";

    public override void Build()
    {
        _templates.SceneObject.SetActive(false);
        Track track = new SceneObject("Fork_Q10").AddComponent<TrackComponent>().Instance!;
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.Profile.HaveShadowProbes = false;
        track.Deformer.BlockDeformers.Create(track, DeformContext.Default);
        TrackRaces races = track.GetComponent<TrackRaces>()!;
        races.PluggingModel = Template("INDEFORMABLE_Barrier", Barrier(), _materials.Matt, [Vector3.Zero, new(0f, 0f, 4f)], (0, 1));
        BlockModels pieces = new RoadPieces(_materials, _templates, Length).Build();

        track.BlockFactory.AddBlock(2);
        Block start = track.Blocks[0];
        Block fork = track.Blocks[1];
        // Index 1 is the fork itself, where the arcs 0-1, 1-2 and 1-3 meet. Roads relies on that
        // index too.
        Vector3[] places = [Vector3.Zero, new(0f, 0f, 14f), new(-24f, 0f, 44f), new(24f, 0f, 44f)];
        fork.RefModel.Versionning(Template("INDEFORMABLE_Fork", Roads(places), _materials.Road, places, (0, 1), (1, 2), (1, 3)));
        fork.Create(editor: true);
        // Places 0, 2 and 3 have one arc each and count as connections, so index 1 is the left end
        // at x = -24 and index 2 the right end at x = 24.
        Block left = track.BlockFactory.AddBlock(3, fork.Connections[1])!;
        Block right = track.BlockFactory.AddBlock(3, fork.Connections[2])!;
        foreach (Block block in track.Blocks)
        {
            // The fork has a model of its own and is passed over. Blocks without one get the
            // standard pieces.
            if (block.Model is null)
                block.SubBlockModels.CopyFrom(pieces);
            block.UpdateSubBlocks();
            block.UpdateBounds();
            block.ComputeSmoothTangents();
        }
        races.UpdatePlugginBlocks();
        TrackRacesTest choice = track.GetComponent<TrackRacesTest>()!;
        // CurrentPath goes with SecondPath, so the flag changes between the rounds: the left
        // branch is written to the first race, the right one to the second.
        foreach (Block end in new[] { left, right })
        {
            TrackRaces.CompletePath([start, end], choice.CurrentPath);
            choice.SecondPath = true;
        }
        // The loop leaves the flag on true, so it is set anew here. Anything but exactly "2" means
        // the first race.
        choice.SecondPath = Environment.GetEnvironmentVariable("RACE") == "2";

        Add("Ground", Shapes.Plane(1200f, 1200f), Paint(Palette.Grass), new Vector3(0f, -0.4f, 100f));
        Daylight.Create(40f, 200f).Apply();
        AddCamera(new Vector3(0f, 34f, 30f), new Vector3(0f, 0f, 120f));
    }

    private SceneObject Template(string name, Mesh mesh, Material material, Vector3[] places, params (int From, int To)[] arcs)
    {
        var roads = new RoadGraph();
        foreach (Vector3 place in places)
            roads.AddNode(new RoadNode { Position = place });
        foreach ((int from, int to) in arcs)
        {
            var arc = new RoadArc(roads.Nodes[from], roads.Nodes[to]);
            roads.AddArc(arc);
            arc.SetDefaultTangents();
        }
        // This has to follow the loop over the arcs, as it counts them. For the fork the counts
        // are 1, 3, 1 and 1.
        foreach (RoadNode node in roads.Nodes)
            node.IsConnection = node.Arcs.Count == 1;
        SceneObject template = Add(name, mesh, material, Vector3.Zero, _templates);
        template.AddComponent<RoadComponent>().DtdInstance!.Instance = roads;
        return template;
    }

    /// <summary>Makes a strip of road from the fork to each of the other positions. The fork is the second position.</summary>
    private static Mesh Roads(Vector3[] places)
    {
        var mesh = new MeshBuilder { Color = Palette.Asphalt };
        for (int i = 0; i < places.Length; i++)
        {
            if (i == 1)
                continue;
            Vector3 way = places[i] - places[1];
            Vector3 aside = Vector3.Cross(Vector3.Up, way).Normalized * HalfRoad;
            // Each strip begins half of HalfRoad behind the fork, so that the three overlap there
            // and leave no open wedge between them.
            Vector3 from = places[1] - way.Normalized * HalfRoad * 0.5f;
            int first = mesh.Add(from - aside, Vector3.Up, default);
            mesh.Add(places[i] - aside, Vector3.Up, default);
            mesh.Add(places[i] + aside, Vector3.Up, default);
            mesh.Add(from + aside, Vector3.Up, default);
            mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
        }
        return mesh.Build("Fork").SpreadOut();
    }

    private static Mesh Barrier()
    {
        var mesh = new MeshBuilder();
        for (int i = 0; i < 6; i++)
        {
            mesh.Color = i % 2 == 0 ? Palette.Signal : Palette.Paper;
            // Boxes 2.2 wide stand 2.25 apart, with centres from -5.625 to 5.625 and gaps of 0.05.
            // The height of 0.65 is half of 1.3, so they rest on the ground.
            mesh.Add(Shapes.Box(2.2f, 1.3f, 1.2f, 0.1f), Matrix4x4.Translate(new Vector3((i - 2.5f) * 2.25f, 0.65f, 2f)));
        }
        return mesh.Build("Barrier").SpreadOut();
    }
}
