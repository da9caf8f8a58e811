/*
 * Checks what is built beside a road: locators and the objects placed at them, cables between
 * poles, sounds, animations and light probes. The constructor gives both blocks a road and a
 * roadside model, so that a locator's position can be converted to a place on the track. Put adds
 * a locator, the following frames build the scenery, and Drawn then finds the result among the
 * merged meshes by the name of its material. Thing makes the simple boxes that serve as models.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Scenery along a straight road of two blocks, 64 m each.</summary>
public class DecorTests : GameTest
{
    private readonly TrackNetwork.Track _track;
    /// <summary>
    /// Drawn searches by these names, so they must differ. Things are wooden unless a test gives
    /// them the wire material to count them separately.
    /// </summary>
    private readonly Material _wood = new(BuiltInShaders.Surface) { Name = "wood" };
    private readonly Material _wire = new(BuiltInShaders.Surface) { Name = "wire" };

    public DecorTests()
    {
        _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        _track.Profile.HaveShadowProbes = false;
        _track.BlockFactory.AddBlock(2);
        // The arc and its tangents are brought up to date before the models are set, and the
        // bounds come last because they depend on the finished sub-blocks.
        foreach (Block block in _track.Blocks)
        {
            BlockGraphUpdater.UpdateArcTransform(block.SplineArc);
            block.ComputeSmoothTangents();
            block.SubBlockModels.SetSceneObject(
                0,
                new AssetRef<SceneObject>(Thing("ROAD", new Vector3(10f, 0.1f, block.SplineArc.DefaultLength)))
            );
            block.SubBlockModels.SetSceneObject(
                4,
                new AssetRef<SceneObject>(Thing("ROADSIDE", new Vector3(3f, 0.1f, block.SplineArc.DefaultLength)))
            );
            block.UpdateSubBlocks();
            block.UpdateBounds();
        }
    }

    [Fact]
    public void LocatorsStoreRotationScaleAndVisibility()
    {
        BlockLocators locators = _track.Blocks[0].Locators;
        locators.Add(null, rotation: 180f, scale: 1f);
        (float Wish, float Stored)[] rotations = [(180f, 63f * 360f / 127f), (-5f, 0f), (400f, 360f)];
        // A rotation is stored in 127 steps of 360 / 127, about 2.83 degrees. 180 degrees would be
        // step 63.5 and is stored as 63, about 178.6 degrees. Values outside 0 to 360 are limited
        // and don't wrap around.
        foreach ((float wish, float stored) in rotations)
        {
            locators.SetRotation(0, wish);
            Assert.Equal(stored, locators.GetRotation(0), 1e-3f);
        }
        // The scale is limited to the range from 0.5 to 2.
        foreach ((float wish, float stored) in new[] { (3f, 2f), (0.1f, 0.5f) })
        {
            locators.SetScale(0, wish);
            Assert.Equal(stored, locators.GetScale(0), 1e-4f);
        }
        locators.SetVisible(0, false);
        // Hiding a locator must leave its rotation alone: 360 is still the value from the last
        // SetRotation.
        Assert.Equal((false, 360f), (locators.IsVisible(0), locators.GetRotation(0)));
        Assert.Null(locators.GetCurrentModel());

        SceneObject tree = Thing("TREE", Vector3.One);
        IBank bank = new SceneObject("bank").AddComponent<Bank>();
        bank.Objects = [tree];
        bank.RotationBias = 40f;
        for (int i = 0; i < 20; i++)
            locators.Add(bank);
        // Locator 0 has no bank, so the check starts at 1. A bias of 40 turns an object by up to
        // 20 degrees either way. -20 becomes 340, which is stored as step 119, about 337.3
        // degrees, hence the limit of 337.
        Assert.All(Enumerable.Range(1, 20), i => Assert.True(locators.GetModel(i) == tree && locators.GetRotation(i) is <= 20f or >= 337f));
        Assert.True(BlockLocators.GetBankName("Barrier_LOCATOR_2", out string? name) && name == "Barrier");
        // A name with nothing in front of "_LOCATOR" has no bank.
        Assert.False(BlockLocators.GetBankName("_LOCATOR", out _));
        locators.SetBarrier(DeformLocation.Right, tree);
        Assert.Null(locators.GetBarrier(DeformLocation.Left));
        Assert.Equal(tree, locators.GetBarrier(DeformLocation.Right));
    }

    [Fact]
    public void DecorIsBuiltAtItsLocator()
    {
        SceneObject hut = Thing("HUT_PIVOT", Vector3.One);
        // Three different sizes would reveal swapped axes.
        hut.AddComponent<BoxCollider>().Size = new Vector3(2f, 3f, 4f);
        Put(_track.Blocks[0], hut, "Hut_0", new Vector3(1f, 0f, 20f));
        StepFrames(1);
        BoxCollider wall = Assert.Single(_track.Blocks[0].SceneObject!.GetComponentsInChildren<BoxCollider>());
        Assert.Equal(new Vector3(2f, 3f, 4f), wall.Size);
        Vector3 start = _track.Blocks[0].SourceNode.Position;
        // x is 5 m for half of the 10 m wide road plus 1 m from the inner edge of the roadside.
        Roads.Near(start + new Vector3(6f, 0f, 20f), wall.Transform.Position, 0.1f);
        // The collider is 3 m high, so its top is 1.5 m above its centre. A sphere of radius 0.6
        // at 2 m reaches down to 1.4 m and touches it, while one at 2.2 m ends at 1.6 m and
        // doesn't.
        Assert.True(Physics.CheckSphere(wall.Transform.Position + Vector3.Up * 2f, 0.6f));
        Assert.False(Physics.CheckSphere(wall.Transform.Position + Vector3.Up * 2.2f, 0.6f));
        Assert.Contains(Drawn("wood"), bounds => bounds.Contains(start + new Vector3(6f, 0f, 20f)));
    }

    [Fact]
    public void CablesHangFromPoleToPole()
    {
        SceneObject pole = Thing("ElectricalPole_PIVOT", new Vector3(0.2f, 8f, 0.2f));
        SceneObject end = new("wire_3");
        end.Transform.SetParent(pole.Transform);
        end.Transform.LocalPosition = Vector3.Up * 8f;
        // The environment connects a pole's model with the material of its cable. The locators
        // below must use the same model.
        _track.Environment!.ElectricalPoles.Add(new ElectricalPole { Model = pole, CableMaterial = _wire });
        Put(_track.Blocks[0], pole, "ElectricalPole_0", new Vector3(1f, 0f, 10f));
        Put(_track.Blocks[0], pole, "ElectricalPole_1", new Vector3(1f, 0f, 40f));
        // The third pole stands in the next block, so the last cable has to cross the border
        // between the blocks.
        Put(_track.Blocks[1], pole, "ElectricalPole_0", new Vector3(1f, 0f, 10f));
        StepFrames(1);
        List<Bounds> cables = Drawn("wire");
        float from = cables.Min(static cable => cable.Min.Z);
        float to = cables.Max(static cable => cable.Max.Z);
        float start = _track.Blocks[0].SourceNode.Position.Z;
        Assert.Equal(start + 10f, MathF.Round(from));
        Assert.Equal(start + _track.Blocks[0].SplineArc.DefaultLength + 10f, MathF.Round(to));
        // The cables are fixed at a height of 8 m and sag by 1.5 m in the middle.
        Assert.Equal(6.5f, cables.Min(static cable => cable.Min.Y), 0.1f);
        Assert.Equal(8f, cables.Max(static cable => cable.Max.Y), 0.1f);
    }

    [Fact]
    public void CableHasTheSagAndTextureOfItsPole()
    {
        MeshData cable = ElectricalPolesDeformer.CreateCable(
            0.03f,
            1.5f,
            new Vector4(0.5f, 1f, 0.25f, 0f),
            1f,
            radialSegments: 3,
            heightSegments: 15
        );
        // 15 rings of 3 + 1 vertices make 60, as each ring repeats its first vertex to close the
        // texture. Between the rings are 14 sections with 3 sides of 6 indices each.
        Assert.Equal((60, 14 * 3 * 6), (cable.vertexCount, cable.subMeshes[0].Length));
        Assert.Equal(0f, cable.vertices[0].Y);
        // Ring 7 of 0 to 14 is the middle, where the sag is deepest. A ring has 4 vertices, so it
        // starts at vertex 28.
        Assert.Equal(-1.5f, cable.vertices[7 * 4].Y);
        Assert.Equal(0f, cable.vertices[14 * 4].Y);
        // The vector holds the tiling (0.5, 1) and the offset (0.25, 0), so u runs from 0.25 to
        // 0.25 + 0.5 = 0.75.
        Assert.Equal((new Vector2(0.25f, 1f), new Vector2(0.75f, 0f)), (cable.uv[0], cable.uv[59]));
        // The index is the number after the underscore, and a name without one gives -1.
        Assert.Equal(
            [0, 1, 7, -1],
            ((string[])["ElectricalPole_0", "ElectricalPole_1", "Mast_7", "Mast"]).Select(ElectricalPolesDeformer.GetPoleIndex)
        );

        var kind = new ElectricalPole { CableUv_X = 256 };
        // The offset is a share of the texture's width: 256 / 1024 = 0.25.
        Assert.Equal((0.25f, 1024), (kind.CableUvTileOffset.Z, kind.CableUv_Width));
    }

    [Fact]
    public void SoundSourcesOfATrackKeepAMinimumDistanceToEachOther()
    {
        SceneObject sound = new("wind", typeof(SoundSource));
        _track.Environment!.Audio = new TrackAudio { Locators = [new AudioLocator { Name = "Hut_0", Model = sound }] };
        var hut = new BlockModel { BankName = "Hut_0", DeformPart = DeformPart.Side };
        Assert.Equal(sound, AudioDeformer.GetAudioModel(hut, _track));
        // The bank's name alone isn't enough. The same name in the part Extra gets no sound.
        Assert.Null(AudioDeformer.GetAudioModel(new BlockModel { BankName = "Hut_0", DeformPart = DeformPart.Extra }, _track));
        StepFrames(1);
        TrackAudioManager heard = _track.GetOrAddComponent<TrackAudioManager>();
        var model = new BlockModel();
        model._SetSceneObject(sound);
        (int Block, float Z, int Count)[] soundCounts = [(0, 0f, 1), (0, 20f, 1), (0, 24f, 2), (1, 30f, 2), (1, 70f, 3)];
        // A source 20 m from the first is refused and one at 24 m accepted. The one at 30 m in
        // block 1 is refused because it is 6 m from a source in block 0, so the distance also
        // counts across blocks.
        foreach ((int block, float z, int count) in soundCounts)
        {
            // Converts a position along the track into one relative to the block.
            Vector3 place = Vector3.Forward * z - _track.Blocks[block].Transform!.Position;
            heard.TryAddAudioSources(_track.Blocks[block], model, place, Quaternion.Identity, Vector3.One);
            Assert.Equal(count, _track.Blocks.Sum(static at => at.SceneObject!.GetComponentsInChildren<SoundSource>().Length));
        }

        // Sounds stop while no race is driven, even if the camera doesn't move.
        sound.GetComponent<SoundSource>()!.Clip = new SoundClip("wind", new float[96000]);
        var passed = new PassingSounds(_track, new SceneObject("pool").Transform, 2);
        passed.TryAddAudioSources(_track.Blocks[0], [], model, Vector3.Up * 100f, Quaternion.Identity, Vector3.One);
        SoundSource wind = _track.Blocks[0].SceneObject!.GetComponentsInChildren<SoundSource>()[^1];
        foreach (bool isDriven in new[] { true, false, true })
        {
            // The block stays the same, so a change in playing can come only from isDriven.
            passed.MoveTo(_track.Blocks[0], isDriven);
            Assert.Equal(isDriven, wind.IsPlaying);
        }
    }

    [Fact]
    public void TriggeredAnimationPlaysOnceAndHidesItsObject()
    {
        StepFrames(1);
        TrackAnimationManager manager = _track.GetOrAddComponent<TrackAnimationManager>();
        SceneObject mill = new("mill", typeof(ClipPlayer), typeof(TrackAnimationTrigger));
        mill.GetComponent<ClipPlayer>()!.Clip = new ClipBuilder("turn", mill.GetComponent<ClipPlayer>()!).Pop(mill.Transform, 0.5f);
        TrackAnimationTrigger trigger = mill.GetComponent<TrackAnimationTrigger>()!;
        StepFrames(1);
        // VisibleOnStart isn't set, so the object is hidden until it is triggered.
        Assert.False(mill.ActiveSelf);
        trigger.StartPlay();
        StepFrames(10);
        // The trigger is updated by hand after the frames. After 10 frames the clip is still
        // running, and after 60 more it is over and the object is hidden.
        trigger.UpdateTrigger();
        Assert.True(mill.ActiveSelf);
        StepFrames(60);
        trigger.UpdateTrigger();
        Assert.False(mill.ActiveSelf);
        trigger.VisibleOnStart = true;
        manager.Restart();
        Assert.True(mill.ActiveSelf);

        // Enabled animations run only during a race.
        ClipPlayer sails = mill.GetComponent<ClipPlayer>()!;
        var animations = new DecorAnimations(_track);
        (bool IsDriven, bool Enable, bool Rewinds, bool Runs, float Time)[] cases =
        [
            (true, true, true, true, 0.2f),
            (false, true, false, false, 0.2f),
            (true, false, true, false, 0f),
        ];
        // Rewinding takes effect when an animation is disabled: the first case keeps its time of
        // 0.2 despite the flag, and the third returns to 0. Without a race, an enabled animation
        // stops but keeps its time.
        foreach ((bool isDriven, bool enable, bool rewinds, bool runs, float time) in cases)
        {
            // Set again for each case, because a previous one may have rewound the clip.
            sails.States[0].Time = 0.2f;
            animations.IsRaceRunning = isDriven;
            animations.EnableAnimations([sails], enable, rewinds);
            Assert.Equal((runs, time), (sails.Enabled, sails.States[0].Time));
        }
    }

    [Fact]
    public void AnimatedDecorIsDrawnOnceAfterStreamingAndRebuilding()
    {
        var quality = new SceneObject("Quality");
        // The object stays inactive until its profile is complete, so that the manager doesn't
        // start without one.
        quality.SetActive(false);
        var manager = quality.AddComponent<GraphicsQualityManager>();
        manager._graphicsQualityMode = GraphicsQualityMode.High;
        manager._graphicsQualityProfiles.Add(GraphicsQualityMode.High, DataAsset.Create<IGraphicsQualityProfile>());
        manager._graphicsQualityProfiles[GraphicsQualityMode.High].EnableTrackAnimations = true;
        quality.SetActive(true);

        // The mill's sails turn, and its tower doesn't.
        SceneObject mill = new("MILL_PIVOT", typeof(ClipPlayer), typeof(TrackAnimationTrigger));
        SceneObject tower = Thing("Tower", Vector3.One);
        SceneObject sails = Thing("Sails", Vector3.One);
        mill.GetComponent<TrackAnimationTrigger>()!.VisibleOnStart = true;
        tower.Transform.SetParent(mill.Transform);
        sails.Transform.SetParent(mill.Transform);
        // Mill and tower are static, but the sails aren't, so the model has both a fixed and a
        // moving part to draw.
        mill.IsStatic = true;
        tower.IsStatic = true;
        sails.GetComponent<MeshRenderer>()!.SharedMaterial = _wire;
        tower.GetComponent<MeshRenderer>()!.SharedMaterial = _wire;
        Put(_track.Blocks[0], mill, "Mill_0", new Vector3(1f, 0f, 20f));
        _track.Streaming.Enabled = true;
        StepFrames(6);
        // The second round shows that stopping cleans up: sails left over from the first start
        // would raise the count above 2.
        for (int time = 0; time < 2; time++)
        {
            _track.Streaming.Start(_track.Blocks[0].SourceNode.Position, Vector3.Forward, synchroneStart: true);
            Assert.Equal(2, Drawn("wire").Count);
            _track.Streaming.Stop();
        }
        // Rebuilding creates the scenery anew, so the old sails must not remain beside the new
        // ones.
        _track.Deformer.Deform();
        StepFrames(6);
        _track.Streaming.Start(_track.Blocks[0].SourceNode.Position, Vector3.Forward, synchroneStart: true);
        Assert.Equal(2, Drawn("wire").Count);
    }

    [Fact]
    public void LightProbesFollowTheRoads()
    {
        StepFrames(1);
        var lighting = new EngineLightmapManager();
        _track.AddComponent(lighting);
        lighting.CreateRoadLightProbes();
        // The second call must replace the first group of probes. Assert.Single below would fail
        // with two groups.
        lighting.CreateRoadLightProbes();
        RoadArc road = _track.Blocks[0].RoadArcs.First;
        Vector3[] probes = Assert.Single(_track.SceneObject!.GetComponentsInChildren<LightProbeGroup>()).ProbePositions;
        // Each block has 64 probes in pairs, the lower one first. Probe 1 is above probe 0 by half
        // the width between the outer edges, and probe 62 is the lower one of block 0's last pair.
        Assert.Equal(2 * 64, probes.Length);
        Vector3 left = road.GetRoadSideLeftPosition(0f);
        Vector3 right = road.GetRoadSideRightPosition(1f);
        Roads.Near(left, probes[0], 1e-3f);
        Roads.Near(left + Vector3.Up * ((right.X - left.X) * 0.5f), probes[1], 1e-3f);
        Roads.Near(right, probes[62], 1e-3f);

        lighting.RoadProbesGridWidth = 1;
        // Running twice must again leave one holder, with one group of probes per block.
        for (int i = 0; i < 2; i++)
            lighting.CreateRoadLightProbesPerBlock();
        Transform holder = Assert.Single(_track.Transform!.Cast<Transform>(), static child => child.SceneObject.Name == "RoadProbes");
        Assert.Equal(
            [(_track.Blocks[0].Name, 8), (_track.Blocks[1].Name, 8)],
            holder
                .Cast<Transform>()
                .Select(static child => (child.SceneObject.Name, child.GetComponent<LightProbeGroup>()!.ProbePositions.Length))
        );
    }

    /// <summary>Adds a locator beside the road on the right, as the track tools store it.</summary>
    private void Put(Block block, SceneObject thing, string bank, Vector3 place)
    {
        // The place is measured from the roadside's inner edge in x and from the start of the
        // block in z.
        var locator = new BlockModel
        {
            DeformPart = DeformPart.RoadSide,
            DeformLocation = DeformLocation.Right,
            BankName = bank,
            IsLocator = true,
        };
        block.Locators.AddModel(new AssetRef<SceneObject>(thing), locator, Matrix4x4.Translate(place));
    }

    /// <summary>
    /// Returns one entry per renderer below the merger's root. Objects that were merged into one
    /// mesh therefore share an entry.
    /// </summary>
    private List<Bounds> Drawn(string material) =>
        [
            .. _track
                .BlocksMerger.RootBlockMeshes.GetComponentsInChildren<MeshRenderer>()
                .Where(renderer => renderer.SharedMaterial?.Name == material)
                .Select(static renderer => renderer.Bounds),
        ];

    private SceneObject Thing(string name, Vector3 size)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(size.X, size.Y, size.Z);
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = _wood;
        return thing;
    }
}
