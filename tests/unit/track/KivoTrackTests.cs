/*
 * Checks how a track finds, lights, layers and hides the trunks of its circuit. The constructor
 * builds the scene that the tests share: a circuit below a level, with Trunk_1 and Trunk_3, each
 * holding a road mesh and four extra parts. Most tests then call Wake, which adds the track
 * component while the circuit is inactive and activates it once its settings are in place. Some
 * tests also change static state, such as shader keywords and the editor switch, which outlives a
 * single track.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Tests a circuit of three blocks. Each trunk contains the objects of one block, but the second block has no trunk.</summary>
public sealed class KivoTrackTests : GameTest
{
    private readonly SceneObject _level = new("Level");
    private readonly SceneObject _circuit = new("Circuit");
    private readonly Material _road = new(BuiltInShaders.Surface) { Name = "Road" };
    private readonly Material _rain = new(BuiltInShaders.Surface) { Name = "Puddle on Road" };
    /// <summary>
    /// Indexed by trunk number, so the entries 0 and 2 stay null.
    /// </summary>
    private readonly MeshRenderer[] _ground = new MeshRenderer[4];

    public KivoTrackTests()
    {
        _circuit.Transform.SetParent(_level.Transform);
        SceneObject trunks = Child(_circuit, "Trunks");
        foreach (int number in new[] { 1, 3 })
        {
            SceneObject trunk = Child(trunks, $"Trunk_{number}");
            SceneObject extra = Child(trunk, "Extra");
            _ground[number] = Seen(Child(trunk, "Main"), "Road", _road);
            for (int part = 1; part <= 4; part++)
                Child(extra, $"Extra_0{part}");
            // Child 1 is Extra_02, so the puddle hangs below the second part and the other three
            // parts have no renderer.
            Seen(Child(extra.Transform.GetChild(1).SceneObject, "Things"), "Puddle", _rain);
        }
    }

    [Fact]
    public void TrunksAreFoundByTheirNumbers()
    {
        var trunks = new KivoTrackTrunks(Wake());
        Assert.Equal(3, trunks.Count);
        Assert.Equal("Trunk_1", trunks[0]?.Name);
        Assert.Null(trunks[1]?.Name);
        Assert.Equal("Trunk_3", trunks[2]?.Name);
        // Extra_01 has no children and is returned itself, whereas the second part is represented
        // by its child Things. A block without a trunk gives null instead of throwing.
        Assert.Equal("Extra_01", trunks.GetSub(0, 0, KivoTrackZone.Extra)?.Name);
        Assert.Equal("Things", trunks.GetSub(0, 1, KivoTrackZone.Extra)?.Name);
        Assert.Null(trunks.GetSub(1, 0, KivoTrackZone.Extra));
        // The whole-number tile of a coordinate picks the part, as x tile + 2 × y tile. A value of
        // exactly 1 still belongs to the lower tile: (0.5, 1) gives part 0, but (0.5, 1.5) gives
        // part 2.
        Assert.Equal(
            [0, 1, 2, 3],
            new Vector2[] { new(0.5f, 1f), new(1.5f, 0.5f), new(0.5f, 1.5f), new(1.1f, 1.1f) }.Select(KivoTrackTrunks.GetLocalBlockIndex)
        );
    }

    [Fact]
    public void TrackObjectsGetTheLayerOfTheirMaterialName()
    {
        var layers = new KivoTrackLayers { DefaultLayer = 0 };
        // The puddle's material is named "Puddle on Road", so it contains both names. Water is
        // added first and is the layer expected for it; keep this order when adding entries.
        foreach ((string layer, string name) in new[] { ("Water", "Puddle"), ("IgnoreReflection", "Road") })
        {
            layers.LayersToMaterials.Add(layer, new KivoTrackLayers.Item());
            layers.LayersToMaterials[layer].Values.Add(name);
        }
        KivoTrack track = Wake(layers);
        StepFrames(1);
        Assert.Equal(Layers.Find("IgnoreReflection"), _ground[1].SceneObject.Layer);
        Assert.Equal(
            Layers.Find("Water"),
            KivoTrackTrunks.GetRenderers(new KivoTrackTrunks(track).GetRoot(0, KivoTrackZone.Extra)).Single().SceneObject.Layer
        );
    }

    /// <summary>Trunks without a lightmap aren't changed.</summary>
    [Fact]
    public void LightmapsAreEnabledOnlyWhileTheCircuitExists()
    {
        var light = new Texture(2, 2);
        // The lightmap is added through the start callback, so it is there before the circuit is
        // activated. The single texture belongs to the first trunk, which is why the ground of
        // Trunk_3 must end up without a property block.
        KivoTrack track = Wake(new KivoTrackLayers(), start: track =>
            track.GetOrAddComponent<KivoTrackRuntimeLighmapComponent>().Lightmaps.Add([light])
        );
        track.GetComponent<KivoTrackRuntimeLighmapComponent>()!.ApplyLightmaps();
        Assert.True(Shader.GlobalKeywords[RuntimeLightmapTools.LightmapKeyword]);
        var block = new PropertyBlock();
        _ground[1].GetPropertyBlock(block);
        Assert.Same(light, block.GetTexture(Lightmaps.TextureName));
        Assert.False(_ground[3].HasPropertyBlock);
        // The keyword is global shader state and not part of the circuit, so destroying the
        // circuit has to switch it off explicitly.
        EngineObject.DestroyNow(_circuit);
        Assert.False(Shader.GlobalKeywords[RuntimeLightmapTools.LightmapKeyword]);
    }

    [Fact]
    public void TrunksNotVisibleFromTheRoadAreDisabled()
    {
        KivoTrack track = Wake(new KivoTrackLayers());
        track.Profile.HaveShadowProbes = false;
        StepFrames(2);
        var sight = (KivoTrackVisibilty)track.Visibility;
        sight.UpdateHiddenBlocks();
        // Replaces nothing that UpdateHiddenBlocks found but adds to it, so this must come after
        // that call. The entry 7 lies beyond the three blocks and must be tolerated.
        sight.HiddenBlocks[0].AddRange([1, 7]);
        Transform trunks = _circuit.Transform.Find("Trunks")!;
        Vector3 first = track.Blocks[0].GetBezier().GetPosition(0.5f);
        Vector3 next = track.Blocks[1].GetBezier().GetPosition(0.5f);
        // The eye starts on the first block, rises 40 units above it, returns and moves on to the
        // next block. This checks that the trunk is switched off and on again, not just hidden
        // once.
        foreach ((Vector3 eye, bool isSeen) in new[] { (first, false), (first + Vector3.Up * 40f, true), (first, false), (next, true) })
        {
            sight.Update(eye, Vector3.Forward);
            // Trunks has only two children because the second block has no trunk, so child 1 is
            // Trunk_3.
            Assert.True(trunks.GetChild(0).SceneObject.ActiveSelf);
            Assert.Equal(isSeen, trunks.GetChild(1).SceneObject.ActiveSelf);
        }
        // On a split screen, the trunk may be visible to the other player.
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.Medium);
        GraphicsQualityManager.Instance.SetMultiplayerMode(MultiPlayerMode.TwoPlayers);
        sight.Update(first, Vector3.Forward);
        Assert.True(trunks.GetChild(1).SceneObject.ActiveSelf);
    }

    /// <summary>
    /// Each trunk gets its own lightmap texture, with a colour channel for each of the trunk's four parts. The first part of `Trunk_3` is empty, so
    /// the texture starts with the second part.
    /// </summary>
    [Fact]
    public void EachTrunkGetsItsOwnLightmap()
    {
        // The second UV set decides which parts a mesh covers. Trunk_1 gets (0.2, 0.2) and (0.2,
        // 1.2), which are parts 0 and 2; Trunk_3 gets (1.2, 0.2) and (1.2, 1.2), which are parts 1
        // and 3. The channels expected below are the higher part of each pair.
        foreach ((int trunk, float corner) in new[] { (1, 0.2f), (3, 1.2f) })
        {
            Mesh ground = _ground[trunk].GetComponent<MeshFilter>()!.SharedMesh!;
            ground.Uv2 = [.. ground.Vertices.Select(vertex => new Vector2(corner, vertex.X < 0f ? 0.2f : 1.2f))];
        }
        Wake();
        Light sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.SetParent(_level.Transform);
        // The switch is static, so the finally block resets it even when an assertion fails. The
        // last line of the test relies on that: outside the editor, PreCompute must return false.
        TrackTools.IsEditor = true;
        try
        {
            var lighting = new KivoTrackRuntimeLightmap(_level) { RootSceneObject = _circuit };
            lighting.Compute(sun, Camera.EverythingMask);
            IReadOnlyList<TrackCommon.Lightmap?> road = lighting.TrunkLightmaps[0];
            Assert.Equal(2, road[0]!.channel);
            Assert.Null(road[1]);
            Assert.Equal(3, road[2]!.channel);
            // The offset of -1 moves the tile back to the range from 0 to 1, for example (1.2,
            // 1.2) to (0.2, 0.2).
            Assert.Equal(new Vector4(1f, 1f, -1f, -1f), road[2]!.TilingOffset);
            Assert.NotSame(road[0]!.LightmapTexture, road[2]!.LightmapTexture);
            lighting.Destroy();
        }
        finally
        {
            TrackTools.IsEditor = false;
        }
        Assert.False(new KivoTrackRuntimeLightmap(_level) { RootSceneObject = _circuit }.PreCompute());
    }

    /// <summary>Baked light can have a texture for each zone of a trunk. Each plant then has its own area on the texture.</summary>
    [Fact]
    public void EachZoneOfATrunkCanHaveItsOwnLightmap()
    {
        Texture road = new(2, 2);
        Texture things = new(2, 2);
        Texture plants = new(2, 2);
        var plant = new SceneObject("Plant");
        MeshRenderer leaves = Seen(plant, "Leaves", new Material(BuiltInShaders.Surface) { Name = "Leaves" });
        Mesh shape = leaves.GetComponent<MeshFilter>()!.SharedMesh!;
        shape.Uv2 = new Vector2[shape.VertexCount];
        // Does the steps of Wake by hand, because the blocks, plant instances and light textures
        // must all be set before activation and Intialize is called directly.
        _circuit.SetActive(false);
        KivoTrack track = _circuit.AddComponent<KivoTrackComponent>().Instance!;
        track.NewLightmaps = true;
        track.Layers = new KivoTrackLayers();
        track.BlockFactory.AddBlock(3);
        track.KivoBlocks.Add(
            new KivoBlock
            {
                Instances =
                {
                    new KivoInstance
                    {
                        Renderer = leaves,
                        LightmapChannel = 2,
                        LightmapTileOffset = new Vector4(0.5f, 0.5f, 0.25f, 0f),
                    },
                },
            }
        );
        var light = track.GetOrAddComponent<KivoEngineLightmapManager>();
        light.Textures.Add([road, things, plants]);
        // All twelve entries are equal, so the expected position doesn't depend on which entry the
        // plant uses.
        light.TileOffsets.Add([.. Enumerable.Repeat(new Vector4(0.5f, 0.5f, 0f, 0.5f), 12)]);
        Child(_circuit, "Trunks_Colliders");
        _circuit.SetActive(true);
        track.Profile.HaveShadowProbes = false;
        track.Intialize();

        var trunks = new KivoTrackTrunks(track);
        Assert.Equal(
            [road, things, plants],
            Enum.GetValues<KivoTrackZone>().Select(zone => Shown(KivoTrackTrunks.GetRenderers(trunks.GetRoot(0, zone)).Single()))
        );
        // The plant's coordinates are all zero. Its own offset moves them to (0.25, 0), and the
        // tile offset then gives 0.25 × 0.5 + 0 = 0.125 and 0 × 0.5 + 0.5 = 0.5. Channel 2 adds
        // the tile (0, 1), which makes (0.125, 1.5).
        MeshRenderer planted = KivoTrackTrunks.GetRenderers(trunks.GetRoot(0, KivoTrackZone.Locators)).Single();
        Assert.Equal("Locators1", planted.Name);
        // The whole numbers (0, 1) stand for the third part of the trunk. The fractions are the position on the lightmap.
        Assert.All(planted.GetComponent<MeshFilter>()!.SharedMesh!.Uv2, static place => Assert.Equal(new Vector2(0.125f, 1.5f), place));

        static Texture? Shown(Renderer renderer)
        {
            var block = new PropertyBlock();
            renderer.GetPropertyBlock(block);
            return block.GetTexture(Lightmaps.TextureName);
        }
    }

    /// <summary>
    /// The first transform is applied before the second, so the order of the arguments matters. The
    /// scale is 2 × 0.5 = 1, and the offsets are 0.5 × 0.5 + 0.25 = 0.5 and 0.5 × 0.5 + 0 = 0.25.
    /// </summary>
    [Fact]
    public void LightmapTileOffsetsAreCombined() =>
        Assert.Equal(
            new Vector4(1f, 1f, 0.5f, 0.25f),
            KivoEngineLightmapManager.CombineTileOffset(new Vector4(2f, 2f, 0.5f, 0.5f), new Vector4(0.5f, 0.5f, 0.25f, 0f))
        );

    /// <summary>
    /// Adds a track of three blocks to the circuit and activates it. The start callback runs after
    /// the layers and blocks are set but before activation, so it can add components that have to
    /// be present when the track wakes.
    /// </summary>
    private KivoTrack Wake(KivoTrackLayers? layers = null, Action<KivoTrack>? start = null)
    {
        _circuit.SetActive(false);
        KivoTrack track = _circuit.AddComponent<KivoTrackComponent>().Instance!;
        track.Layers = layers ?? new KivoTrackLayers();
        track.BlockFactory.AddBlock(3);
        track.Profile.HaveShadowProbes = false;
        start?.Invoke(track);
        _circuit.SetActive(true);
        track.Profile.HaveShadowProbes = false;
        Child(_circuit, "Trunks_Colliders");
        return track;
    }

    private static SceneObject Child(SceneObject parent, string name)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    private static MeshRenderer Seen(SceneObject parent, string name, Material look)
    {
        SceneObject seen = Child(parent, name);
        seen.AddComponent<MeshFilter>().SharedMesh = Shapes.Box();
        MeshRenderer renderer = seen.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = look;
        return renderer;
    }
}
