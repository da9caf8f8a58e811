using Zorvik.Assets.Sounds;
using Zorvik.Graphics;
using Zorvik.Kivo.Circuits;

namespace Zorvik.Assets.Circuits;

/// <summary>Builds a circuit's scene. The road and the objects beside it are divided into stretches, called trunks.</summary>
internal sealed partial class Scenery
{
    /// <summary>The number of road points per trunk, and per block of the track.</summary>
    public const int TrunkPoints = 60;

    /// <summary>The meshes of the objects beside a trunk's road.</summary>
    private sealed class Extras
    {
        public readonly MeshBuilder Solid = new();
        public readonly MeshBuilder Crowd = new();
        public readonly MeshBuilder Written = new();
        public readonly MeshBuilder Paint = new();
        public readonly MeshBuilder Names = new();
        public readonly MeshBuilder Shade = new();
    }

    private readonly Road _road;
    private readonly Roadside _sides;
    private readonly Land _land;
    private readonly Ground _ground;
    private readonly Barriers _barriers;
    private readonly StartArea _start;
    private readonly StreetLamps _lamps;
    private readonly CircuitDesign _design;
    private readonly Decor _decor;
    private readonly PlantTemplates _plants;
    private readonly KivoTrack _track;
    private readonly List<Site> _sites = [];
    private readonly Signs _signs;
    private readonly Houses _houses;

    /// <summary>Places where plants would hide an object or grow through it.</summary>
    private readonly List<Vector3> _occupied = [];
    private readonly CircuitMaterials _materials = new();
    private readonly Dictionary<TrackSurface, Material> _surfaces = [];
    private readonly Extras[] _extras;
    private readonly List<GroundPiece[]> _pieces = [];
    private readonly SceneObject _root;
    private readonly SceneObject _trunks;
    private readonly SceneObject _colliders;

    public Scenery(CircuitDesign design, Road road)
    {
        Decor decor = design.Decor;
        _design = design;
        _road = road;
        _decor = decor;
        _signs = new Signs(design.Name);
        _houses = new Houses(design.Landscape, _signs);
        _sides = design.BuildRoadside(road);
        _sight = new CornerSight(road, _sides);
        _sites.Add(new Site(decor.Pits.From, decor.Pits.To, 1, 46f));
        foreach (StandPlan stand in decor.Stands)
        {
            float half = stand.Length * 0.5f + 4f;
            _sites.Add(new Site(stand.Distance - half, stand.Distance + half, stand.Side, Stand.DepthOf(stand.Rows) + 6f));
        }
        _land = new Land(road, _sides, _sites, design.Landscape);
        _root = new SceneObject(
            design.LevelName,
            typeof(LevelBehaviour),
            typeof(Zorvik.TrackNetwork.TrackMeshColliderToMaterial),
            typeof(KivoTrackComponent)
        );
        _track = (KivoTrack)new TrackMaking(_road, _sides).Build(_root, TrunkPoints);
        _track.KivoBlocks.AddRange(_track.Blocks.Select(static _ => new KivoBlock()));
        _plants = new PlantTemplates(design.Landscape, _materials.Matt, _root);
        DragZones.Add(_root, _road, _track);
        _ground = new Ground(road, _sides, _land, design.Landscape, _root.AddRacingLines().RacingLine!);
        _barriers = new Barriers(road, _sides, decor.IsStreet);
        _start = new StartArea(road, _sides, _signs);
        _lamps = new StreetLamps(road, _sides);
        _extras = [.. Enumerable.Range(0, (road.Count + TrunkPoints - 1) / TrunkPoints).Select(static _ => new Extras())];
        _trunks = _root.Child("Trunks");
        _colliders = _root.Child("Trunks_Colliders");
    }

    public SceneObject Build()
    {
        AddCourse();
        AddExtras();
        for (int trunk = 0; trunk < _extras.Length; trunk++)
            AddTrunk(trunk, trunk * TrunkPoints, Math.Min((trunk + 1) * TrunkPoints, _road.Count));
        SceneObject land = _root.Child("Land");
        foreach (Mesh part in _land.Build())
        {
            Show(land, part, IsFar(part.Bounds) ? _materials.FarLand : _materials.Land);
            AddCollider(part, TrackSurface.Grass);
        }
        Show(land, _land.BuildFar(), _materials.FarLand);
        Show(land, _land.BuildWater(), _materials.Water);
        Show(land, MakeBoats(), _materials.Matt);
        Show(_root, Balloons(), _materials.Matt);
        AddWoods();
        AddBirds();
        AddLight();
        // These objects are outside the trunks, because the game merges the meshes in trunks.
        _start.AddLights(_root);
        new CircuitClimates(_design).AddTo(_root, _track, AddLamps);
        _track.Environment!.Audio = Surroundings.MakeAudio();
        _root
            .Child("Surroundings")
            .With<SoundSource>(source =>
            {
                source._clip = _decor.IsStreet ? Surroundings.Town : Surroundings.Country;
                source._group = SoundMixers.Surroundings;
                source._loops = true;
            });
        return _root;
    }

    /// <summary>Adds the lights that are on in the evening and at night, in the circuit's coordinates.</summary>
    public void AddLamps(SceneObject parent, bool isNight)
    {
        _lamps.AddLights(parent, isNight);
        var glow = new Material(BuiltInShaders.Unlit) { Name = "Lit windows" };
        foreach (MeshBuilder lit in _litWindows.Values.Where(static lit => lit.VertexCount > 0))
            parent.Child("Lit windows").WithMesh(lit.Build("Lit windows"), glow);
        if (!isNight || _litBoards.VertexCount == 0)
            return;
        var boards = new Material(BuiltInShaders.Unlit)
        {
            Name = "Lit boards",
            MainTexture = _signs.Material.MainTexture,
            Color = new Color(0.78f, 0.76f, 0.7f),
        };
        parent.Child("Lit boards").WithMesh(_litBoards.Build("Lit boards"), boards);
    }

    /// <summary>Removes the plants, because the game places them again while loading.</summary>
    public static void RemovePlants(SceneObject circuit)
    {
        foreach (Transform trunk in circuit.Transform.Find("Trunks")!)
            if (trunk.Find("MergedLocators") is { } plants)
                EngineObject.DestroyNow(plants.SceneObject);
    }

    /// <summary>Returns whether the land is far from every point of the road.</summary>
    private bool IsFar(Bounds land)
    {
        const float far = 170f;
        return _road.Points.All(point =>
        {
            Vector3 at = point.Position;
            Vector3 near = Vector3.Max(land.Min, Vector3.Min(land.Max, at));
            return (at.X - near.X) * (at.X - near.X) + (at.Z - near.Z) * (at.Z - near.Z) > far * far;
        });
    }

    private void AddTrunk(int number, int from, int to)
    {
        SceneObject trunk = _trunks.Child($"Trunk_{number + 1}");
        SceneObject main = trunk.Child("Main");
        SceneObject extra = trunk.Child("Extra").Child("Extra_01").Child("Things");
        for (int part = 2; part <= GroundPiece.Count; part++)
            extra.Transform.Parent!.Parent!.SceneObject.Child($"Extra_0{part}");
        GroundPiece[] pieces = GroundPiece.Cut(_road, _sides, from, to);
        _pieces.Add(pieces);
        Add(_ground.Road(pieces), _materials.Road, TrackSurface.Asphalt);
        Add(
            _ground.Grass(pieces),
            _decor.IsStreet ? _materials.Pavement : _materials.Land,
            _decor.IsStreet ? TrackSurface.RunOff : TrackSurface.Grass
        );
        Add(_ground.Kerbs(pieces), _materials.Matt, TrackSurface.Kerb);
        Add(_ground.Gravel(pieces), _materials.Land, TrackSurface.Gravel);
        Add(_ground.RunOff(pieces), _materials.Road, TrackSurface.RunOff);
        Show(main, _barriers.Build(from, to), _materials.Matt);
        foreach (TrackSurface wall in new[] { TrackSurface.Steel, TrackSurface.Tyres, TrackSurface.Concrete })
            AddCollider(_barriers.Solid(from, to, wall), wall);
        Show(main, RoadPatches.Build(_road, from, to), _materials.Marks);
        Show(main, TyreMarks.Build(_road, _sides, _ground, from, to), _materials.Marks);
        if (number == 0)
            Show(main, _start.Paint(), _materials.Matt);

        Show(extra, _extras[number].Solid.Build("Buildings"), _materials.Matt);
        Show(extra, _extras[number].Crowd.Build("Crowd"), _materials.Matt);
        Show(extra, _extras[number].Written.Build("Signs"), _signs.Material);
        Show(extra, _extras[number].Paint.Build("Paint"), _materials.Matt);
        Show(extra, _extras[number].Names.Build("Painted names"), _signs.Material);
        Show(extra, _extras[number].Shade.Build("Shade of plants"), _materials.Shade);
        Show(extra, _barriers.FencePosts(from, to, NeedsFence), _materials.Matt);
        Show(extra, _barriers.Fence(from, to, NeedsFence), _materials.Fence);

        void Add(Mesh mesh, Material look, TrackSurface surface)
        {
            Show(main, mesh, look);
            AddCollider(mesh, surface);
        }
    }

    /// <summary>Calculates the shade on the ground and on cars, once all objects are in place.</summary>
    private void AddLight()
    {
        // Each plant's shade on itself is calculated only once per template.
        foreach (Mesh plant in _plants.Meshes)
            new AmbientOcclusion(new Occluders(plant)).Shade(plant);
        _track.GetOrAddComponent<KivoRuntimeLightmapManager>().CreateLocators();
        var occluders = new Occluders(_root);
        CarShadowBaker.Measure(_root, occluders);
        new HiddenTrunks(_road, _sides, occluders, TrunkPoints).Find(_track);
        var sky = new AmbientOcclusion(occluders);
        sky.Shade(_root);
        List<List<Texture?>> lightmaps = _track.GetOrAddComponent<KivoTrackRuntimeLighmapComponent>().Lightmaps;
        // The reflections on cars never show thin and flat objects. On slow machines, these objects are also hidden at a distance.
        var layers = new KivoTrackLayers { Name = $"Layers of {_design.Name}" };
        var thin = new KivoTrackLayers.Item();
        thin.Values.AddRange([_materials.Marks.Name, _materials.Fence.Name, _materials.Shade.Name]);
        layers.LayersToMaterials.Add(SceneLayers.DetailsName, thin);
        _track.Layers = layers;
        lightmaps.Add([.. _pieces.Select((pieces, trunk) => sky.MakeLightTexture($"Light {trunk + 1}", pieces, PlaceAt))]);
    }

    private Vector3 PlaceAt(int number, float aside)
    {
        int side = aside < 0f ? -1 : 1;
        float away = MathF.Min(MathF.Abs(aside) - _road[number].HalfWidth, _sides.Barrier(number, side) + Roadside.BehindBarrier);
        return away <= 0f
            ? _road[number].Beside(aside)
            : _sides.Ground(number, side, away) with
            {
                Y = _ground.HeightBehind(number, side, away),
            };
    }

    private static void Show(SceneObject parent, Mesh mesh, Material material)
    {
        if (mesh.VertexCount > 0)
            parent.Child(mesh.Name).WithMesh(mesh, material);
    }

    /// <summary>Adds a collider. Its surface is determined by the material of an invisible renderer.</summary>
    private void AddCollider(Mesh mesh, TrackSurface surface)
    {
        if (mesh.VertexCount == 0)
            return;
        if (!_surfaces.TryGetValue(surface, out Material? material))
        {
            material = surface.ToMaterial();
            _surfaces[surface] = material;
        }
        SceneObject touched = _colliders
            .Child(mesh.Name)
            .With<MeshCollider>(collider => collider._mesh = mesh)
            .With<MeshRenderer>(renderer =>
            {
                renderer.SharedMaterials = [material];
                renderer.Enabled = false;
            });
        touched.IsStatic = true;
    }
}
