/*
 * Fills a track of 40 blocks with 8,000 trees and measures two ways of keeping them in order for a
 * camera. Move shifts the camera and runs the routines, as a frame would; the last figure asks the
 * manager directly for a complete sort. The camera, track settings and blocks are set up before
 * the trees are added, and a few frames run before the first measurement.
 */
using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Benchmarks.Tracks;

/// <summary>Measures sorting a circuit's trees while the camera moves.</summary>
public sealed class WoodsInOrder : IMeasurement
{
    private const int Blocks = 40;
    private const int TreesByBlock = 200;

    public IEnumerable<Figure> Measure()
    {
        StaticConstructorAttribute.Initialize();
        var eye = new SceneObject("Eye", typeof(Camera)) { Tag = Camera.MainTag };
        var circuit = new SceneObject("Circuit", typeof(KivoTrackComponent), typeof(BillboardTrackManager));
        BillboardTrackManager woods = circuit.GetComponent<BillboardTrackManager>()!;
        KivoTrack track = circuit.GetComponent<KivoTrackComponent>()!.Instance!;
        // No probe data is made for this track, so the profile must not announce any.
        track.Profile.HaveShadowProbes = false;
        track.Layers = new KivoTrackLayers();
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.BlockFactory.AddBlock(Blocks);
        BillboardMeshContainer tree = MakeTree();
        // The fixed seed plants the same wood on each run, which keeps the sorting work
        // comparable.
        var random = new Random(1);
        for (int i = 0; i < Blocks; i++)
        {
            var beside = new KivoBlock();
            for (int k = 0; k < TreesByBlock; k++)
            {
                // Trees reach 300 m along x while blocks are only 60 m apart, so the trees of
                // neighbouring blocks mix. Those of block 2 have x from 120 to 419 and z from -300
                // to 299.
                beside.Billboards.Add(
                    new KivoBillboard
                    {
                        Container = tree,
                        LocalToWorld = Matrix4x4.Translate(new Vector3(i * 60f + random.Next(300), 0f, random.Next(600) - 300f)),
                    }
                );
            }
            track.KivoBlocks.Add(beside);
            // Registers the totals of this block under its index: 200, 800 and 1200. They must
            // follow the number of trees added above.
            woods.BillboardStats.Add(i, TreesByBlock, TreesByBlock * 4, TreesByBlock * 6);
        }
        for (int i = 0; i < 5; i++)
            GameLoop.Step();
        yield return new Figure("keep 8,000 trees sorted, a frame", Measuring.Milliseconds(Move), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Move), "bytes");
        yield return new Figure(
            "sort 8,000 trees at once",
            Measuring.Milliseconds(() => woods.ShowAllBillboards(eye.Transform.Position, sort: true, ignoreVisibilityCulling: true)),
            "ms"
        );

        void Move()
        {
            // The camera moves on with each call and is not reset, so each run sorts for a new
            // position. Only the routines run, which keeps the rest of a frame out of the figure.
            eye.Transform.Position += Vector3.Right;
            RoutineManager.UpdateRoutines();
        }
    }

    private static BillboardMeshContainer MakeTree()
    {
        // Called once: all trees share this container and differ only in their matrices. The mesh
        // and material are assigned before the billboard is added to the container.
        var tree = new SceneObject("Tree", typeof(BillboardMeshContainer), typeof(BillboardMesh), typeof(MeshFilter), typeof(MeshRenderer));
        tree.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Plane(4f, 8f);
        tree.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(Shader.Find(BillboardTrackManager.DefaultShaderName)!);
        BillboardMeshContainer container = tree.GetComponent<BillboardMeshContainer>()!;
        container.AddChild(tree.GetComponent<BillboardMesh>()!);
        return container;
    }
}
