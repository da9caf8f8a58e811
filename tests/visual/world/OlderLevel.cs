/*
 * Builds a closed track of 24 blocks with poles, two landmarks, grass and daylight, all in the
 * constructor, and offers the result as Track. The order of steps matters: the road pieces and
 * environment come first, then the blocks, then AddRing places their vertices, and only then are
 * the blocks measured and the shadow worked out. Road pieces, tower and barn are templates under
 * an inactive object, while the pole's template is a root object with its renderer turned off.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.Common;
using Zorvik.Driving;
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using BlockLandmark = Zorvik.OlderTrack.BlockLandmark;
using Track = Zorvik.OlderTrack.Track;
using TrackEnvironment = Zorvik.OlderTrack.TrackEnvironment;

namespace Zorvik.Visual.World;

/// <summary>A small level with an older track, built by code.</summary>
internal sealed class OlderLevel
{
    public const int BlockCount = 24;

    private const float BlockLength = 40f;
    private const float HalfRoad = TrackMaking.TemplateHalfRoad;
    private const float Side = TrackMaking.TemplateSide;

    private readonly CircuitMaterials _materials = new();
    private readonly Transform _templates = new SceneObject("Templates").Transform;

    public OlderLevel()
    {
        // The parent is switched off before any template is put under it, so the templates
        // themselves don't appear in the scene.
        _templates.SceneObject.SetActive(false);
        SceneObject holder = new("Track");
        holder.Transform.SetParent(new SceneObject("Level").Transform);
        Track = holder.AddComponent<Track>();
        Track.Environment = DataAsset.Create<TrackEnvironment>();
        Track.subBlocks = DressBlocks(Track.Environment, out SceneObject pole);
        for (int i = 0; i < BlockCount; i++)
            Track.AddBlock();
        // AddRing indexes the vertices from 0 to 23, so the blocks must have been added by now.
        // MeasureBlocks follows it, because moving the vertices changes the shape of the blocks.
        AddRing(Track);
        Track.MeasureBlocks();
        // Each block gets the same pole object that DressBlocks registered as the model in the
        // environment.
        foreach (Block block in Track.Blocks)
            block.Locators.Add(pole, rotation: 0f, scale: 1f);
        Track.Blocks[2].LandMarks.Add(new BlockLandmark { Model = Tower(), Position = new Vector3(24f, 0f, 20f) });
        var barn = new BlockLandmark { Model = Barn(), Position = new Vector3(-16f, 0f, 20f) };
        Track.Blocks[3].LandMarks.Add(barn);
        Show(
            "Meadow",
            Shapes.Plane(1800f, 1800f),
            new Material(BuiltInShaders.Surface) { Color = Palette.Grass },
            null
        ).Transform.Position = Vector3.Down * 4f;

        Daylight daylight = Daylight.Create(25f, 135f);
        daylight.Transform.SetParent(holder.Transform.Root);
        daylight.FogStart = 250f;
        daylight.FogEnd = 1800f;
        daylight.Apply();

        // The barn's model sits under the inactive templates, so a temporary copy casts the
        // shadow. A world matrix is written as the local one, which is right only while the copy
        // has no parent. Block 3 must have its final place by now. The copy is destroyed after
        // measuring, or a second barn would remain.
        SceneObject shade = EngineObject.Clone(barn.Model);
        shade.Transform.SetLocalMatrix(BlockLandmark.LocalToWorldMatrix(Track.Blocks[3], barn.Transform));
        CarShadowBaker.Measure(Track, new Occluders(shade));
        EngineObject.DestroyNow(shade);
    }

    public Track Track { get; }

    /// <summary>Lays the track in a ring whose radius and height vary.</summary>
    private static void AddRing(Track track)
    {
        var places = new Vector3[BlockCount];
        for (int i = 0; i < BlockCount; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / BlockCount);
            // Two waves vary the radius around 150. For i = 0 it is 150 + 26 + 0 = 176, and for i
            // = 6, a quarter of the way round, it is 150 - 26 - 10 = 114. The height runs from 1
            // to 9, which stays above the meadow at -4.
            float radius = 150f + 26f * MathF.Cos(2f * MathF.Tau * i / BlockCount) + 10f * MathF.Sin(3f * MathF.Tau * i / BlockCount);
            places[i] = new Vector3(-cos * radius, 5f + 4f * sin, sin * radius);
        }
        track.IsClosed = true;
        for (int i = 0; i < BlockCount; i++)
        {
            // Adding BlockCount before the remainder keeps the index from going negative: for i =
            // 0 it gives 23. Likewise, the vertex after 23 is 0, which closes the ring.
            Vector3 before = places[(i + BlockCount - 1) % BlockCount];
            Vector3 after = places[(i + 1) % BlockCount];
            Vector3 along = (after - before).Normalized;
            SplineVertex vertex = track.Vertices[i];
            vertex.SetPosition(places[i], isNextVertexFixed: true);
            // Both tangents lie on the line between the two neighbours, so the road has no kink at
            // the vertex. The one called out points back to the previous vertex and the one called
            // in points ahead to the next. Each is a third as long as the distance to the
            // neighbour it points to.
            vertex.SetTangentOut(along * -Vector3.Distance(places[i], before) / 3f, isNextVertexFixed: true);
            vertex.SetTangentIn(along * Vector3.Distance(places[i], after) / 3f, isNextVertexFixed: true);
        }
        // This comes after the loop, when vertex 0 has its final position and tangents.
        track.TryUpdateLastVertex();
    }

    /// <summary>Returns the road pieces, with a locator for a pole on the right.</summary>
    private SubBlockModels DressBlocks(TrackEnvironment environment, out SceneObject pole)
    {
        BlockModels pieces = new RoadPieces(_materials, _templates, BlockLength).Build(isDriven: true);
        var models = new SubBlockModels();
        for (int i = 0; i < SubBlockModels.Count; i++)
            models.SetSceneObject(i, pieces.GetSceneObject(i).Asset);

        SceneObject place = new("ElectricalPole_0_LOCATOR");
        // The locator goes on a copy that then replaces the right road side, so the piece that
        // RoadPieces built stays unchanged.
        SceneObject right = EngineObject.Clone(models.rightRoadSide!, _templates);
        place.Transform.SetParent(right.Transform);
        // The position is set after the parent, so it counts from the road piece: 4 beyond Side
        // and halfway along the block, at z = 20.
        place.Transform.LocalPosition = new Vector3(Side + 4f, 0f, BlockLength / 2f);
        models.rightRoadSide = right;
        pole = Pole();
        environment.ElectricalPoles.Add(
            new ElectricalPole
            {
                Model = pole,
                CableMaterial = new Material(BuiltInShaders.Surface) { Color = Color.FromHex(0x202226) },
                CableRadius = 0.035f,
            }
        );
        return models;
    }

    private SceneObject Pole()
    {
        var wood = new MeshBuilder { Color = Color.FromHex(0x6B5844) };
        wood.Add(Shapes.Cylinder(0.16f, 9f), Matrix4x4.Translate(Vector3.Up * 4.5f));
        wood.Add(Shapes.Box(2.4f, 0.16f, 0.16f), Matrix4x4.Translate(Vector3.Up * 8.4f));
        // This template has no parent, because the track looks up templates by their root object. Only copies of the template are visible.
        SceneObject pole = Show("ElectricalPole_LOCKY", wood.Build("Pole").SpreadOut(), _materials.Matt, null);
        pole.GetComponent<MeshRenderer>()!.Enabled = false;
        // The three cable ends sit at x = -1.1, 0 and 1.1, within the crossbar's half width of
        // 1.2. Their height of 8.55 is just above the bar's top at 8.48.
        for (int i = 0; i < 3; i++)
        {
            var end = new SceneObject($"cable_{i}");
            end.Transform.SetParent(pole.Transform, keepWorldPlace: false);
            end.Transform.LocalPosition = new Vector3(1.1f * (i - 1), 8.55f, 0f);
        }
        return pole;
    }

    private SceneObject Tower()
    {
        var stone = new MeshBuilder { Color = Palette.Sand };
        // The wall spans heights from -2 to 14, and the roof continues from 14 to 18. The part
        // below zero reaches under the landmark's origin, as the barn does with its lowest 3.
        stone.Add(Shapes.Cylinder(3f, 16f), Matrix4x4.Translate(Vector3.Up * 6f));
        stone.Color = Palette.Signal;
        stone.Add(Shapes.Cylinder(4f, 4f, topRadius: 0.1f), Matrix4x4.Translate(Vector3.Up * 16f));
        return Show("Tower", stone.Build("Tower").SpreadOut(), _materials.Matt, _templates);
    }

    /// <summary>Makes a building that is long enough to see cars drive through its shadow.</summary>
    private SceneObject Barn()
    {
        var wood = new MeshBuilder { Color = Palette.Signal };
        wood.Add(Shapes.Box(8f, 12f, 30f), Matrix4x4.Translate(Vector3.Up * 3f));
        return Show("Barn", wood.Build("Barn").SpreadOut(), _materials.Matt, _templates);
    }

    private static SceneObject Show(string name, Mesh mesh, Material material, Transform? parent)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        // A null parent makes the object a root, as for the meadow and the pole. With
        // keepWorldPlace off, the object takes its place relative to the parent.
        thing.Transform.SetParent(parent, keepWorldPlace: false);
        thing.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        return thing;
    }
}
