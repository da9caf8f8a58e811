/*
 * Builds a stretch of landscape around a road to show how straight templates look when they are
 * bent along it. Build creates the road and the track, lets TrackMaking bend the pieces, and then
 * adds trees, poles and signs, which the track places itself. Land, daylight and a camera follow,
 * and finally Begin lets a derived scene continue with the finished track. Most templates hang
 * under an inactive object, so that only their copies are visible.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.Driving;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>Straight pieces of road, kerb, grass, guard rail and fence, bent along the circuit Larkmoor.</summary>
public class BentBlocks : VisualScene
{
    /// <summary>Number of road points per block. They are two metres apart.</summary>
    private const int BlockPoints = 12;

    /// <summary>
    /// Sun angles in degrees. The light for the lightmaps and the daylight both use them, so that
    /// baked and live shadows fall the same way.
    /// </summary>
    private const float SunHeight = 34f;
    private const float SunDirection = 60f;
    /// <summary>
    /// Length of a template in metres. It has to match BlockPoints: 12 points, two metres apart,
    /// make 24 metres.
    /// </summary>
    private const float Length = 24f;
    /// <summary>
    /// Trees and poles are placed outwards from this distance, beyond the edge of the road
    /// templates.
    /// </summary>
    private const float Side = TrackMaking.TemplateSide;

    private readonly CircuitMaterials _materials = new();
    private readonly Transform _templates = new SceneObject("Templates").Transform;

    public override string Shows => "a few straight templates, bent along a winding road with guard rails, fences, trees and poles";
    public override string Variables =>
        "LOOK_AT=640,60,7,-3: the camera's position along the road, distance to its target, height and offset, in metres\nSIGNS=1: shows possible positions of signs";
    public override float ScreenshotTime => 1f;

    public override void Build()
    {
        _templates.SceneObject.SetActive(false);
        Road road = Larkmoor.Design.BuildRoad();
        var sides = new Roadside(road, 0f, 0f);
        SceneObject level = new("Level");
        SceneObject holder = new("Track");
        holder.Transform.SetParent(level.Transform, keepWorldPlace: false);
        // The lightmaps of the blocks are computed with this sun, after the blocks are bent.
        var sun = new SceneObject("Sun");
        sun.Transform.SetParent(level.Transform, keepWorldPlace: false);
        sun.Transform.LocalEulerAngles = new Vector3(SunHeight, SunDirection, 0f);
        sun.AddComponent<Light>();
        Track track = holder.AddComponent<TrackComponent>().Instance!;
        // The environment must be set before poles and signs are added, because both are stored in
        // it.
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        var pieces = new RoadPieces(_materials, _templates, Length);
        // The pieces are built without trees, because AddTrees places them separately. It and
        // AddPoles go through the track's blocks, so they have to come after this step.
        new TrackMaking(road, sides).Build(holder, BlockPoints, pieces.Build(hasTrees: false));
        AddTrees(track, pieces);
        AddPoles(track);
        AddSigns(track);
        // Any value of SIGNS turns this on, even 0. The signage is read when the gizmos are drawn.
        if (Environment.GetEnvironmentVariable("SIGNS") is not null)
            Gizmos.Show("Signs", holder.Transform, () => track.Environment!.RoadSignage!.DrawGizmos(track));
        // Must be subscribed before the lightmapping object is created, or the large default maps
        // would be used.
        RuntimeLightmapping.CreateEvent += SaveTime;
        CarShadowBaker.Measure(holder, occluders: null);
        foreach (Mesh part in new Land(road, sides, [], new Landscape()).Build())
            Add("Land", part, _materials.Land, Vector3.Zero);

        Daylight daylight = Daylight.Create(SunHeight, SunDirection);
        daylight.FogStart = 250f;
        daylight.FogEnd = 2600f;
        daylight.Apply();
        string? view = Environment.GetEnvironmentVariable("LOOK_AT");
        // Four numbers are needed. Fewer, or one that can't be parsed, end the scene with an
        // exception; further ones are ignored.
        float[] at = view is null ? [640f, 60f, 7f, -3f] : [.. view.Split(',').Select(float.Parse)];
        // With the default values, the camera stands 640 metres along the road, 7 metres up and
        // offset by -3, and looks at the road 700 metres along.
        RoadPoint from = road.At(at[0]);
        RoadPoint to = road.At(at[0] + at[1]);
        Camera camera = AddCamera(from.Beside(at[3]) + Vector3.Up * at[2], to.Position);
        // The far plane lies beyond the end of the fog at 2600, so land vanishes in the fog before
        // it is cut off.
        camera.FarPlane = 3000f;
        camera.GetComponent<SunShadows>()!.Distance = 160f;
        Begin(track, road, camera);
    }

    /// <summary>
    /// Called as the last step of Build, when the track, road and camera are ready.
    /// </summary>
    private protected virtual void Begin(Track track, Road road, Camera camera) { }

    /// <summary>Uses small lightmaps, because rendering them takes long without a graphics card.</summary>
    private static void SaveTime()
    {
        // The event is static and outlives this scene, so the handler removes itself after its
        // first call.
        RuntimeLightmapping.CreateEvent -= SaveTime;
        RuntimeLightmapSettings settings = RuntimeLightmapping.TryGetInstance!.Settings;
        settings.LightmapSize = 256;
        settings.DepthTextureSize = 512;
    }

    /// <summary>Sets the models of the road signs. The track places them.</summary>
    private void AddSigns(Track track) =>
        track.Environment!.RoadSignage = new RoadSignage
        {
            CheckBarriers = false,
            SignOffset = new Vector3(-1.2f, 0f, 0f),
            StripeSignByMeter = 0.06f,
            StripeSignRotation = 0f,
            TurnLeftModel = Board("Left", Palette.Signal),
            TurnRightModel = Board("Right", Palette.Signal),
            TurnLeftSuccessionModel = Board("Lefts", Palette.Signal),
            TurnRightSuccessionModel = Board("Rights", Palette.Signal),
            StripeSignModel = Board("Stripe", Palette.Sea),
            Speed120SignModel = Board("Fast", Palette.Paper),
            Speed90SignModel = Board("Slow", Palette.Paper),
        };

    /// <summary>
    /// Makes a sign template that stands on the ground: the post of 2.4 metres is centred at 1.2,
    /// and the board covers heights from 1.8 to 2.8. A colour applies to the shapes added after it
    /// is set, so the post stays stone grey.
    /// </summary>
    private SceneObject Board(string name, Color color)
    {
        var mesh = new MeshBuilder { Color = Palette.Stone };
        mesh.Add(Shapes.Cylinder(0.05f, 2.4f), Matrix4x4.Translate(Vector3.Up * 1.2f));
        mesh.Color = color;
        mesh.Add(Shapes.Box(1.3f, 1f, 0.06f), Matrix4x4.Translate(new Vector3(0f, 2.3f, -0.06f)));
        return Add($"{name}_LOCKY", mesh.Build(name).SpreadOut(), _materials.Matt, Vector3.Zero, _templates);
    }

    /// <summary>Adds one or two trees on each side of each block, with random rotation and size.</summary>
    private static void AddTrees(Track track, RoadPieces pieces)
    {
        SceneObject[] trees = [pieces.Tree(0), pieces.Tree(1)];
        // The fixed seed gives the same trees on each run, so pictures can be compared. An
        // additional draw anywhere below changes all trees after it.
        var random = new Random(7);
        foreach (Block block in track.Blocks)
        {
            foreach (DeformLocation side in new[] { DeformLocation.Left, DeformLocation.Right })
            {
                // The condition draws a new number before each pass: the first always succeeds,
                // the second succeeds half the time, and the third never does.
                for (int i = 0; i < 1 + random.Next(2); i++)
                {
                    var place = new BlockModel
                    {
                        DeformPart = DeformPart.RoadSide,
                        DeformLocation = side,
                        BankName = "Tree",
                        IsLocator = true,
                    };
                    // Trees stand 5 to 14 metres beyond the side, 5 or 16 metres along the block,
                    // and slightly sunk so that no trunk floats. Their scale is 0.8 to 1.3. The
                    // offset is positive for both sides, because DeformLocation chooses the side.
                    Matrix4x4 at = Matrix4x4.Compose(
                        new Vector3(Side + 5f + 9f * random.NextSingle(), -0.3f, 5f + 11f * i),
                        Quaternion.AngleAxis(360f * random.NextSingle(), Vector3.Up),
                        Vector3.One * (0.8f + 0.5f * random.NextSingle())
                    );
                    block.Locators.AddModel(new AssetRef<SceneObject>(trees[random.Next(2)]), place, at);
                }
            }
        }
    }

    /// <summary>Adds tall poles with three cables on the right, and low ones with one cable on the left.</summary>
    private void AddPoles(Track track)
    {
        AddPoles(track, DeformLocation.Right, height: 9f, cables: 3, Color.FromHex(0x6B5844));
        AddPoles(track, DeformLocation.Left, height: 5f, cables: 1, Palette.Stone);
    }

    private void AddPoles(Track track, DeformLocation side, float height, int cables, Color color)
    {
        var post = new MeshBuilder { Color = color };
        post.Add(Shapes.Cylinder(0.16f, height), Matrix4x4.Translate(Vector3.Up * (height / 2f)));
        // The crossbar grows with the number of cables: 2.4 metres for three, 0.8 for one.
        post.Add(Shapes.Box(0.8f * cables, 0.16f, 0.16f), Matrix4x4.Translate(Vector3.Up * (height - 0.6f)));
        // This template has no parent, because the track looks up templates by their root object. Only copies of the template are visible.
        SceneObject pole = Add("ElectricalPole_LOCKY", post.Build("Pole").SpreadOut(), _materials.Matt, Vector3.Zero);
        pole.GetComponent<MeshRenderer>()!.Enabled = false;
        for (int i = 0; i < cables; i++)
        {
            var end = new SceneObject($"cable_{i}");
            end.Transform.SetParent(pole.Transform, keepWorldPlace: false);
            // The integer division centres odd numbers of cables: three give -1.1, 0 and 1.1, and
            // one gives 0. The ends sit just above the crossbar, whose top is 0.52 below the top
            // of the pole.
            end.Transform.LocalPosition = new Vector3(1.1f * (i - cables / 2), height - 0.45f, 0f);
        }
        track.Environment!.ElectricalPoles.Add(
            new ElectricalPole
            {
                Model = pole,
                CableMaterial = Paint(Color.FromHex(0x202226)),
                CableRadius = 0.035f,
            }
        );
        var place = new BlockModel
        {
            DeformPart = DeformPart.RoadSide,
            DeformLocation = side,
            BankName = "ElectricalPole_0",
            IsLocator = true,
        };
        // One pole in the middle of each block puts them about 24 metres apart. At 3 metres beyond
        // the side, they stand closer to the road than any tree.
        foreach (Block block in track.Blocks)
            block.Locators.AddModel(new AssetRef<SceneObject>(pole), place, Matrix4x4.Translate(new Vector3(Side + 3f, 0f, Length / 2f)));
    }
}
