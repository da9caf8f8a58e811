/*
 * Lays roads of 40 m blocks for the tests that derive from it, and finds out where the built road
 * is seen or touched. The constructor makes flat strips as templates and hands them to the track,
 * so that Lay only has to add blocks, bend them into a ring if asked, and measure them. Build then
 * waits for the finished road, which Seen and IsTouched examine. A test that wants other templates
 * sets them before Lay, because blocks take their models from the track when they are added.
 */
using Zorvik.Driving;
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using Track = Zorvik.OlderTrack.Track;
using TrackEnvironment = Zorvik.OlderTrack.TrackEnvironment;

namespace Zorvik.Tests.Tracks;

/// <summary>
/// Base class of tests for older tracks, which consist of blocks of road along a single spline. The road starts at the origin and runs straight along
/// z, or forms a ring.
/// </summary>
public abstract class OlderRoad : GameTest
{
    /// <summary>
    /// Length of a block's template in metres. On a straight road, block i spans z from i * 40 to
    /// (i + 1) * 40, so 1.5f * Length is the middle of block 1.
    /// </summary>
    protected const float Length = 40f;
    protected const float HalfRoad = 6f;
    protected const float Verge = 3f;

    /// <summary>
    /// Parent of the templates. It is inactive, so that the templates themselves are neither drawn
    /// nor hit by rays.
    /// </summary>
    private readonly SceneObject _templates = new("templates");

    protected Track Track { get; } = new SceneObject("track").AddComponent<Track>();
    protected Material Asphalt { get; } = new(BuiltInShaders.Surface) { Name = "asphalt" };

    protected OlderRoad()
    {
        _templates.SetActive(false);
        Track.Environment = DataAsset.Create<TrackEnvironment>();
        Asphalt.SetFloat("IsGround", 1f);
        SceneObject road = Strip("ROAD", -HalfRoad, HalfRoad);
        SceneObject verge = Strip("SCALE_ROADSIDE", 0f, Verge);
        SceneObject touched = Strip("ROAD_COL", -HalfRoad, HalfRoad);
        // The collider strip hangs below the road strip and so belongs to the road's template. The
        // verges get no such child, so rays hit the road only.
        touched.AddComponent<MeshCollider>().Mesh = touched.GetComponent<MeshFilter>()!.SharedMesh;
        touched.Transform.SetParent(road.Transform);
        Track.subBlocks = new SubBlockModels
        {
            road = road,
            leftRoadSide = verge,
            rightRoadSide = verge,
        };
    }

    /// <summary>
    /// Measures last, because the ring moves the vertices after the blocks were added. A test that
    /// changes the spline later has to measure again.
    /// </summary>
    protected void Lay(int count, bool isClosed = false)
    {
        for (int i = 0; i < count; i++)
            Track.AddBlock();
        if (isClosed)
            CloseRing(count);
        Track.MeasureBlocks();
    }

    /// <summary>Lays a road with a pole on the right of each block, 10 m after the block's start.</summary>
    protected void LayWithPoles(int count)
    {
        SceneObject verge = Strip("SCALE_ROADSIDE", 0f, Verge);
        SceneObject place = new("ElectricalPole_0_LOCATOR");
        SceneObject pole = Thing("ElectricalPole_LOCKY");
        SceneObject wire = new("wire_2");
        place.Transform.SetParent(verge.Transform);
        // The locator lies on the outer edge of the verge strip, whose x runs from 0 to Verge.
        place.Transform.LocalPosition = new Vector3(Verge, 0f, 10f);
        // Takes the pole out of the inactive parent where Thing puts it.
        pole.Transform.SetParent(null);
        wire.Transform.SetParent(pole.Transform);
        wire.Transform.LocalPosition = Vector3.Up * 8f;
        Track.Environment!.ElectricalPoles.Add(
            new ElectricalPole
            {
                Model = pole,
                CableMaterial = new Material(BuiltInShaders.Surface) { Name = "wire" },
            }
        );
        Track.subBlocks = Track.subBlocks with { rightRoadSide = verge };
        Lay(count);
        foreach (Block block in Track.Blocks)
            block.Locators.Add(pole, rotation: 0f, scale: 1f);
    }

    /// <summary>Waits until the road is built.</summary>
    protected void Build()
    {
        Await(() => Track.Deformed, "the road");
        StepFrames(1);
    }

    /// <summary>Makes a template: a flat strip along z with points every 4 m.</summary>
    protected SceneObject Strip(string name, float left, float right)
    {
        const float step = 4f;
        var mesh = new MeshBuilder();
        for (float z = 0f; z < Length; z += step)
            mesh.Quad(new(left, 0f, z), new(left, 0f, z + step), new(right, 0f, z + step), new(right, 0f, z));
        return Show(name, mesh.Build(name));
    }

    protected SceneObject Thing(string name, float size = 1f) => Show(name, Shapes.Box(size, size, size));

    /// <summary>Returns the bounds of all visible meshes with this material.</summary>
    protected static List<Bounds> Seen(Transform below, string material) =>
        [
            .. below
                .GetComponentsInChildren<MeshRenderer>()
                .Where(renderer => renderer.SharedMaterial?.Name == material)
                .Select(static renderer => renderer.Bounds),
        ];

    /// <summary>
    /// The ray starts 2 m above the place and is 4 m long, so it finds colliders up to 2 m below
    /// the place too.
    /// </summary>
    protected static bool IsTouched(Vector3 place) => Physics.RayCast(place + Vector3.Up * 2f, Vector3.Down, 4f, out _);

    private SceneObject Show(string name, Mesh mesh)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.Transform.SetParent(_templates.Transform);
        thing.GetComponent<MeshFilter>()!.SharedMesh = mesh.SpreadOut();
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = Asphalt;
        return thing;
    }

    /// <summary>
    /// Puts the vertices on a circle that starts at the origin along z and has its centre at x =
    /// radius. A road of n blocks has n + 1 vertices. The loop sets the first n, and the last one
    /// is updated at the end.
    /// </summary>
    private void CloseRing(int count)
    {
        float turn = MathF.Tau / count;
        float radius = Length / turn;
        // The usual length of Bézier handles for a circular arc. With 20 blocks, the turn is 18
        // degrees, the radius 127.3 m and the handle about 13.4 m, a third of a block.
        float handle = radius * 4f / 3f * MathF.Tan(turn / 4f);
        Track.IsClosed = true;
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * turn);
            SplineVertex vertex = Track.Vertices[i];
            vertex.SetPosition(new Vector3(radius - radius * cos, 0f, radius * sin), isNextVertexFixed: true);
            vertex.SetTangentOut(new Vector3(sin, 0f, cos) * -handle, isNextVertexFixed: true);
            vertex.SetTangentIn(new Vector3(sin, 0f, cos) * handle, isNextVertexFixed: true);
        }
        Track.TryUpdateLastVertex();
    }
}
