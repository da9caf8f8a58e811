using Zorvik.Assets.Circuits;

namespace Zorvik.Assets.Cars;

/// <summary>Darkens the vertex colours of a car's pieces where its other pieces or the ground block the light.</summary>
internal sealed class CarOcclusion
{
    private const int Rays = 48;

    // In metres. The rays start at a small distance from the surface, so that it doesn't shade itself.
    private const float Distance = 0.9f;
    private const float Gap = 0.025f;

    // The light in the darkest corner, and on the road below the car.
    private const float MinLight = 0.2f;
    private const float BelowCar = 0.15f;

    private static readonly Vector3[] _ways = Enumerable
        .Range(0, Rays)
        .Select(static i =>
        {
            float height = 1f - (2f * i + 1f) / Rays;
            float flat = MathF.Sqrt(1f - height * height);
            (float sin, float cos) = MathF.SinCos(i * 2.399963f);
            return new Vector3(cos * flat, height, sin * flat);
        })
        .ToArray();

    private readonly SceneObject _nodes;
    private readonly Occluders _solids;

    public CarOcclusion(CarPlan car)
    {
        _nodes = CarHierarchy.Build(car.Name);
        var solids = new MeshBuilder();
        IEnumerable<CarPiece> pieces = CarPartPlan.All.SelectMany(static part => part.Pieces);
        foreach (CarPiece piece in pieces.Where(static piece => piece.Skin != CarSkin.Lamps))
            if (piece.Build(car, 1) is { } mesh)
                solids.Add(mesh, GetPlace(piece));
        _solids = new Occluders(solids.Build());
    }

    public void Shade(Mesh mesh, CarPiece piece)
    {
        Matrix4x4 place = GetPlace(piece);
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        Color32[] colors = mesh.Colors32;
        for (int i = 0; i < vertices.Length; i++)
        {
            float light = Maths.Lerp(MinLight, 1f, GetLight(place.MultiplyPoint3x4(vertices[i]), place.MultiplyVector(normals[i])));
            // The shaders square colours to make them linear.
            Color color = colors[i];
            colors[i] = (color * MathF.Sqrt(light)).WithAlpha(color.A);
        }
        mesh.Colors32 = colors;
    }

    private Matrix4x4 GetPlace(CarPiece piece) =>
        _nodes.Transform.FindChildRecursively(piece.Node, allowIncompleteName: false)!.LocalToWorld;

    private float GetLight(Vector3 point, Vector3 normal)
    {
        point += normal * Gap;
        float light = 0f;
        float all = 0f;
        foreach (Vector3 way in _ways)
        {
            float weight = Vector3.Dot(way, normal);
            if (weight <= 0f)
                continue;
            all += weight;
            if (_solids.IsFree(point, way, Distance))
                light += weight * (IsBelowCar(point, way) ? BelowCar : 1f);
        }
        return light / all;
    }

    /// <summary>Returns whether a ray ends on the road below the car.</summary>
    private static bool IsBelowCar(Vector3 point, Vector3 way)
    {
        if (way.Y >= 0f)
            return false;
        Vector3 ground = point - way * (point.Y / way.Y);
        return MathF.Abs(ground.X) < 0.85f && MathF.Abs(ground.Z) < 2.3f;
    }
}
