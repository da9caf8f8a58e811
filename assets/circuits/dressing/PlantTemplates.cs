using Zorvik.Kivo.Circuits;

namespace Zorvik.Assets.Circuits;

/// <summary>
/// A few models of each kind of plant, repeated along the road with different rotations and sizes. The game places them while loading.
/// </summary>
internal sealed class PlantTemplates
{
    private const int Variants = 6;

    private readonly Plants _plants;
    private readonly Material _material;
    private readonly SceneObject _models;
    private readonly Dictionary<(Plant Kind, bool IsFar, int Variant), MeshRenderer> _templates = [];

    /// <param name="circuit">Receives the templates, which are never visible themselves.</param>
    public PlantTemplates(Landscape landscape, Material material, SceneObject circuit)
    {
        _plants = new Plants(landscape);
        _material = material;
        _models = circuit.Child("Plant models").Deactivate();
        // Even inactive objects block light and sight when the circuit's shading and visibility are calculated. The models are therefore far below
        // the circuit.
        _models.Transform.LocalPosition = Vector3.Down * 1000f;
    }

    public IEnumerable<Mesh> Meshes => _templates.Values.Select(static plant => plant.GetComponent<MeshFilter>()!.SharedMesh!);

    public KivoInstance Place(Plant kind, Vector3 foot, Random random, bool isFar)
    {
        var key = (kind, isFar, random.Next(Variants));
        if (!_templates.TryGetValue(key, out MeshRenderer? template))
            _templates.Add(key, template = Make(key));
        float size = Plants.SizeOf(kind, random);
        float high = size * (0.9f + random.NextSingle() * 0.3f);
        return new KivoInstance
        {
            Renderer = template,
            Position = Round(foot),
            Rotation = new Vector3(0f, random.Next(360), 0f),
            Scale = Round(new Vector3(size, high, size)),
        };

        // Whole centimetres take less room in the game's files.
        static Vector3 Round(Vector3 at) => new(MathF.Round(at.X, 2), MathF.Round(at.Y, 2), MathF.Round(at.Z, 2));
    }

    private MeshRenderer Make((Plant Kind, bool IsFar, int Variant) key)
    {
        var shape = new MeshBuilder();
        _plants.AddShape(shape, key.Kind, Matrix4x4.Identity, new Random(key.Variant * 31 + (int)key.Kind), key.IsFar);
        return _models
            .Child($"{key.Kind} {key.Variant}{(key.IsFar ? " far" : "")}")
            .WithMesh(shape.Build($"{key.Kind}"), _material)
            .GetComponent<MeshRenderer>()!;
    }
}
