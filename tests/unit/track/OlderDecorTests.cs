/*
 * Covers what stands along an older road or is derived from it: turn signs, shadow probes,
 * lightmaps, heights for cameras, sounds, animations and mesh tools. Tests lay a few blocks,
 * attach the component or environment data under test, and then build, initialise or step frames
 * so that the work is done before the results are read. Some results live in shared managers
 * reached through Instance, such as the sound and animation managers, and others on the blocks
 * themselves. Many expected values follow from the block an object falls on and its distance from
 * the road.
 */
using System.IO.Compression;
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using Track = Zorvik.OlderTrack.Track;
using TrackAnimationManager = Zorvik.OlderTrack.TrackAnimationManager;
using TrackAudioManager = Zorvik.OlderTrack.TrackAudioManager;
using TrackShadowProbes = Zorvik.OlderTrack.TrackShadowProbes;

namespace Zorvik.Tests.Tracks;

/// <summary>Objects, lights and sounds along an older road.</summary>
public sealed class OlderDecorTests : OlderRoad
{
    [Fact]
    public void TurnSignStandsBesideTheRoadBeforeTheTurn()
    {
        SceneObject board = Thing("Left_PIVOT");
        board.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface) { Name = "sign" };
        Track.Environment!.RoadSignage = new RoadSignage { CheckBarriers = false, TurnLeftModel = board };
        Track.SceneObject.AddComponent<RacingLineComponent>();
        Lay(8);
        // The first bend is at vertex 4, so the turn begins at 4 * Length and the road before it
        // runs straight along Z.
        foreach (int bend in new[] { 4, 5, 6 })
            Track.Vertices[bend].SetLocalCurvature(30f);
        Track.MeasureBlocks();
        Build();
        // Picks the first sign along the road. It must stand in the second half of the block
        // before the turn, and beyond the right edge of the road.
        Bounds sign = Seen(Track.RootBlockMeshes, "sign").MinBy(static sign => sign.Center.Z);
        Assert.InRange(sign.Center.Z, 3.5f * Length, 4f * Length);
        Assert.True(sign.Center.X > HalfRoad);
        // The signage manager must be gone again once the build has ended.
        Assert.False(Zorvik.OlderTrack.TrackRoadSignage.HasInstance);
    }

    [Fact]
    public void ShadowProbesReturnTheLightOfEachBlock()
    {
        Lay(3);
        var grid = new ShadowProbes();
        // Creating one grid from a block is only a way to learn how many probes a block has; the
        // stored data below is sized from that.
        TrackShadowProbes.Create(grid, Track.Blocks[0]);
        int size = 3 * grid.ProbeCount;
        byte[] values = new byte[size];
        // There is one byte per probe, block after block. Filling just the middle third lights
        // block 1 fully and leaves blocks 0 and 2 dark.
        Array.Fill(values, (byte)0xFF, size / 3, size / 3);
        TrackShadowProbes probes = Track.SceneObject.AddComponent<TrackShadowProbes>();
        // One surplus byte makes the length wrong, and then no grid is loaded at all. The valid
        // data comes second because the intensities below are read from the grids it leaves.
        foreach ((int extra, int grids) in new[] { (1, 0), (0, 3) })
        {
            probes.Probes = Pack([.. values, .. new byte[extra]]);
            RoutineManager.Start(probes.Intialize(Track, Zorvik.OlderTrack.DeformContext.Default));
            Assert.Equal(grids, probes.ShadowProbes.Count);
        }
        foreach ((int block, float light) in new[] { (0, 0f), (1, 1f), (2, 0f) })
        {
            Assert.True(probes.ShadowProbes[block].GetIntensity(new Vector3(2f, 0f, (block + 0.5f) * Length), out float intensity));
            Assert.Equal(light, intensity);
        }

        ExpectError("No light found");
        ExpectError("No light found");

        static byte[] Pack(byte[] values)
        {
            var packed = new MemoryStream();
            // The compressor must be disposed before the bytes are taken, since it writes its last
            // block only then. MemoryStream.ToArray still works after the stream has been closed.
            using (var zlib = new ZLibStream(packed, CompressionLevel.Fastest))
                zlib.Write(values);
            return packed.ToArray();
        }
    }

    [Fact]
    public void FourBlocksShareALightmapTexture()
    {
        Light sun = new SceneObject("Sun").AddComponent<Light>();
        Track.Transform.SetParent(sun.Transform);
        Lay(5);
        Build();
        StepFrames(5);
        Zorvik.TrackCommon.Lightmap[] lights = [.. RuntimeLightmapping.Instance.Lightmaps];
        // Channels repeat after four blocks, so the fifth lightmap starts again at channel 0.
        Assert.Equal([0, 1, 2, 3, 0], lights.Select(static light => light.channel));
        // The fourth block lies on the tile with offset (1, 1), and its lightmap carries that
        // offset negated. It shares one texture with the first block.
        Assert.Equal(new Vector4(1f, 1f, -1f, -1f), lights[3].TilingOffset);
        Assert.Same(lights[0].LightmapTexture, lights[3].LightmapTexture);
        Assert.Null(Track.ShadowMeshes);
    }

    [Fact]
    public void TrackCamerasDataStoresHeightsOfObjectsBesideTheRoad()
    {
        // Each case tests one rule on two blocks. The first wall is close to the right verge and
        // counts; the second is higher but 26 units out, and the third hangs over the road itself,
        // so neither replaces the 12. The last one is on the left of block 1.
        Lay(2);
        (float X, float Z, float Height)[] cases =
        [
            (HalfRoad + Verge + 5f, 20f, 12f),
            (HalfRoad + Verge + 26f, 20f, 50f),
            (0f, 25f, 30f),
            (-14f, 60f, 7f),
        ];
        foreach ((float x, float z, float height) in cases)
        {
            // The truncated quotient picks the block that the wall stands on as its parent. The
            // wall is very thin, so its height is nearly that of its position.
            SceneObject wall = EngineObject.Clone(Thing("wall", 0.01f), Track.Blocks[(int)(z / Length)].Transform);
            wall.Transform.Position = new Vector3(x, height, z);
        }
        TrackCamerasData heights = Track.SceneObject.AddComponent<TrackCamerasData>();
        heights.Create(Track);
        Assert.Equal(12f, MathF.Round(heights.GetRoadSideHeight(0, left: false)));
        // float.MinValue means that no object was found on that side, which keeps it apart from a
        // real height of 0.
        Assert.Equal(float.MinValue, heights.GetRoadSideHeight(0, left: true));
        Assert.Equal(float.MinValue, heights.GetRoadSideHeight(1, left: false));
        Assert.Equal(7f, MathF.Round(heights.GetRoadSideHeight(1, left: true)));
    }

    [Fact]
    public void TrackSoundsAreSpacedApartAndTrackAnimationsRestart()
    {
        Lay(3);
        Build();
        SceneObject sound = new("wind", typeof(SoundSource));
        Track.Environment!.Audio = new TrackAudio { WooshMinDistance = 24f };
        var model = new BlockModel();
        model._SetSceneObject(sound);
        (int Block, float Z, int Count)[] soundCounts = [(0, 0f, 1), (0, 20f, 1), (0, 30f, 2), (1, 45f, 2), (1, 60f, 3)];
        foreach ((int block, float z, int count) in soundCounts)
        {
            // The position is passed relative to the block, so the block's own position is taken
            // off the point on the road.
            Vector3 place = Vector3.Forward * z - Track.Blocks[block].Transform.Position;
            TrackAudioManager.Instance.TryAddAudioSources(Track.Blocks[block], model, place, Quaternion.Identity, Vector3.One);
            Assert.Equal(count, Track.Blocks.Sum(static at => at.GetComponentsInChildren<SoundSource>().Length));
        }
        // Uninstalling a block also removes the sounds that were attached to it.
        Block.PreUninstall(Track.Blocks[0], Zorvik.OlderTrack.DeformContext.Default);
        Assert.Empty(Track.Blocks[0].GetComponentsInChildren<SoundSource>());

        SceneObject mill = new("mill", typeof(ClipPlayer), typeof(TrackAnimationTrigger));
        mill.GetComponent<ClipPlayer>()!.Clip = new ClipBuilder("turn", mill.GetComponent<ClipPlayer>()!).Pop(mill.Transform, 0.5f);
        StepFrames(1);
        Assert.False(mill.ActiveSelf);
        mill.GetComponent<TrackAnimationTrigger>()!.VisibleOnStart = true;
        TrackAnimationManager.Instance.Restart();
        Assert.True(mill.ActiveSelf);
        mill.GetComponent<TrackAnimationTrigger>()!.VisibleOnStart = false;
        // After Deactivate, a restart leaves the mill active even though VisibleOnStart is off.
        mill.GetComponent<TrackAnimationTrigger>()!.Deactivate();
        TrackAnimationManager.Instance.Restart();
        Assert.True(mill.ActiveSelf);
    }

    [Fact]
    public void MeshToolsFindPointsMaterialsAndVertexCounts()
    {
        Vector3 b = Vector3.Right;
        Vector3 c = Vector3.Forward;
        (Vector3 Point, bool IsInside)[] cases =
        [
            (Vector3.Zero, true),
            ((b + c) * 0.5f, false),
            (new(0.2f, 9f, 0.2f), true),
            (new(-0.1f, 0f, 0.2f), false),
        ];
        foreach ((Vector3 point, bool isInside) in cases)
            Assert.Equal(isInside, MeshExtensions.IsPointInsideTriangle(Vector3.Zero, b, c, point));

        SceneObject floor = Strip("floor", 0f, 2f);
        Assert.True(floor.GetComponent<MeshFilter>()!.SharedMesh!.IsPositionInsideMesh(floor.Transform, new Vector3(1f, 5f, 11f)));
        VertexCounter counter = EngineObject.Clone(floor, null).AddComponent<VertexCounter>();
        Assert.Equal((40, 60), (counter.VertexCount, counter.TriangleCount));

        var parts = new Mesh("parts") { Vertices = [Vector3.Zero, b, c] };
        parts.SubMeshCount = 2;
        // The same triangle is listed twice because only the number of faces matters here: faces 0
        // and 1 belong to the first material and face 2 to the second.
        parts.SetTriangles([0, 1, 2, 0, 1, 2], 0);
        parts.SetTriangles([0, 1, 2], 1);
        var wall = new SceneObject("wall", typeof(MeshRenderer), typeof(MeshCollider));
        var grass = new Material(BuiltInShaders.Surface);
        wall.GetComponent<MeshRenderer>()!.SharedMaterials = [Asphalt, grass];
        wall.GetComponent<MeshCollider>()!.Mesh = parts;
        MeshColliderMaterialTyped typed = wall.AddComponent<MeshColliderMaterialTyped>();
        // Face numbers run on across the sub-meshes, and a number past the last face gives null
        // instead of an exception.
        Assert.Equal([Asphalt, Asphalt, grass, null], Enumerable.Range(0, 4).Select(typed.RetrieveMaterialByFaceIndex));
        new SceneObject("air").AddComponent<MeshColliderMaterialTyped>();
        ExpectError("No mesh defined in the collider");

        // The parts are merged into one, on the pile's layer.
        var pile = new SceneObject("pile") { Layer = 5 };
        for (int i = 0; i < 3; i++)
            EngineObject.Clone(floor, pile.Transform).Transform.Position = Vector3.Up * i;
        pile.AddComponent<MergeMeshOnStart>();
        // The merge happens on start, so the three copies become a single child only after frames
        // have been stepped.
        StepFrames(2);
        Assert.Equal(5, Assert.Single(pile.Transform).SceneObject.Layer);
    }
}
