using Zorvik.Assets;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>Pieces of land beside a road, for the track tools. Some pieces connect two different kinds of land.</summary>
internal sealed class SidePieces(Material land, Transform templates, float length)
{
    private const float Step = 4f;

    private static readonly (string Name, Color Color, (float X, float Y)[] Profile)[] _lands =
    [
        ("Plain", Palette.Grass, [(0f, 0f), (14f, -0.4f), (34f, -1.2f), (52f, -2.5f)]),
        ("Cliff", Palette.Stone, [(0f, 0f), (8f, -1f), (16f, -24f), (52f, -60f)]),
        ("Mountain", Palette.Leaf, [(0f, 0f), (12f, 5f), (30f, 22f), (52f, 30f)]),
    ];

    /// <summary>Adds all pieces to a track's tools. Returns the flattest one.</summary>
    public SceneObject Offer(Track track)
    {
        string folder = new SubBlockModelsEditor(track, null).GetBlocksPath();
        SceneObject? plain = null;
        foreach (var from in _lands)
        {
            foreach (var to in _lands)
            {
                var piece = new SceneObject($"KIV_Side_{from.Name}_{to.Name}_A_High", typeof(MeshFilter), typeof(MeshRenderer));
                piece.Transform.SetParent(templates);
                piece.GetComponent<MeshFilter>()!.SharedMesh = Build(from.Profile, from.Color, to.Profile, to.Color);
                piece.GetComponent<MeshRenderer>()!.SharedMaterial = land;
                TrackAssetDatabase.Instance.Add(folder, piece);
                plain ??= piece;
            }
        }
        return plain!;
    }

    private Mesh Build((float X, float Y)[] from, Color fromColor, (float X, float Y)[] to, Color toColor)
    {
        var mesh = new MeshBuilder();
        for (float z = 0f; z < length; z += Step)
        {
            for (int i = 0; i + 1 < from.Length; i++)
            {
                Vector3 a = At(i, z);
                Vector3 b = At(i, z + Step);
                Vector3 c = At(i + 1, z + Step);
                Vector3 d = At(i + 1, z);
                Vector3 up = Vector3.Cross(b - a, d - a).Normalized;
                mesh.Color = Color.Lerp(fromColor, toColor, Maths.SmoothStep(0f, 1f, z / length));
                int first = mesh.Add(a, up, default);
                mesh.Add(b, up, default);
                mesh.Add(c, up, default);
                mesh.Add(d, up, default);
                mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
            }
        }
        return mesh.Build("Side");

        Vector3 At(int i, float z)
        {
            float way = Maths.SmoothStep(0f, 1f, z / length);
            return new Vector3(Maths.Lerp(from[i].X, to[i].X, way), Maths.Lerp(from[i].Y, to[i].Y, way), z);
        }
    }
}
