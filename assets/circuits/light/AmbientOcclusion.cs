using Zorvik.Kivo.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>
/// Calculates how much of the sky is visible from each point of a circuit, for soft shade under trees and beside walls. The result is stored in
/// textures for the ground, and in the alpha of vertex colours for everything else.
/// </summary>
internal sealed class AmbientOcclusion(Occluders occluders)
{
    // In metres. Objects further away don't block any light.
    private const float GroundDistance = 30f;
    private const float SolidDistance = 9f;

    private const int GroundRays = 24;
    private const int SolidRays = 20;
    private const int Turns = 16;

    /// <summary>The light in the darkest corner.</summary>
    private const float MinLight = 0.25f;

    private static readonly Vector3[][] _ground = Directions(GroundRays);
    private static readonly Vector3[][] _solid = Directions(SolidRays);

    /// <param name="placeAt">Returns the position on the ground for the number of a road point and an offset to the right in metres.</param>
    public Texture MakeLightTexture(string name, GroundPiece[] pieces, Func<int, float, Vector3> placeAt)
    {
        const int width = GroundPiece.Width;
        const int height = GroundPiece.Height;
        var light = new float[pieces.Length, width, height];
        Parallel.For(0, pieces.Length * width, column =>
        {
            (int piece, int x) = Math.DivRem(column, width);
            for (int y = 0; y < height; y++)
            {
                (float number, float aside) = pieces[piece].At(x, y);
                int from = (int)number;
                Vector3 place = Vector3.Lerp(placeAt(from, aside), placeAt(from + 1, aside), number - from) + Vector3.Up * 0.15f;
                light[piece, x, y] =
                    (float)_ground[(x * 5 + y * 3) % Turns].Count(way => occluders.IsFree(place, way, GroundDistance)) / GroundRays;
            }
        });
        var pixels = new Color32[width * height];
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                var color = new Color(Soft(0, x, y), Soft(1, x, y), Soft(2, x, y), Soft(3, x, y));
                // Meshes without second texture coordinates read the red channel at the texture's corners, so these texels must not be shaded.
                if (x is 0 or width - 1 && y is 0 or height - 1)
                    color.R = 1f;
                pixels[y * width + x] = color;
            }
        }
        var picture = new Texture(width, height) { Name = name };
        picture.SetPixels(pixels);
        return picture;

        // Returns the light of a texel. It is averaged with its neighbours, because each texel samples different directions.
        float Soft(int piece, int x, int y)
        {
            float sum = 0f;
            for (int i = -1; i <= 1; i++)
            {
                for (int j = -1; j <= 1; j++)
                    sum += light[piece, Math.Clamp(x + i, 1, width - 2), Math.Clamp(y + j, 1, height - 2)];
            }
            return Maths.Lerp(MinLight, 1f, sum / 9f);
        }
    }

    /// <summary>Shades the meshes that don't use a light texture, except placed plants, which are already shaded.</summary>
    public void Shade(SceneObject circuit)
    {
        IEnumerable<MeshRenderer> renderers = circuit.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Where(NeedsShade);
        IEnumerable<Mesh> meshes = renderers.Select(static renderer => renderer.GetComponent<MeshFilter>()?.SharedMesh).OfType<Mesh>();
        foreach (Mesh mesh in meshes.Where(static mesh => mesh.Uv2.Length == 0).Distinct())
            Shade(mesh);

        static bool NeedsShade(MeshRenderer renderer) =>
            renderer.Transform.Parent?.Name != "MergedLocators"
            && renderer.SharedMaterial?.Shader is { } shader
            && shader.HasProperty(Lightmaps.TextureName);
    }

    public void Shade(Mesh mesh)
    {
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        Color32[] colors = mesh.Colors32;
        Parallel.For(0, (vertices.Length + 511) / 512, part =>
        {
            for (int i = part * 512; i < Math.Min(vertices.Length, part * 512 + 512); i++)
                colors[i].A = (byte)(255f * Maths.Lerp(MinLight, 1f, GetVisibleSky(vertices[i], normals[i])));
        });
        mesh.Colors32 = colors;
    }

    /// <summary>
    /// Returns the visible fraction of the sky at a point. Only directions above the horizon count, so that the ground doesn't shade the objects on
    /// it.
    /// </summary>
    private float GetVisibleSky(Vector3 place, Vector3 normal)
    {
        place += normal * 0.12f + Vector3.Up * 0.3f;
        int free = 0;
        int all = 0;
        foreach (Vector3 way in _solid[0])
        {
            if (Vector3.Dot(way, normal) <= 0f)
                continue;
            all++;
            if (occluders.IsFree(place, way, SolidDistance))
                free++;
        }
        return all == 0 ? 0.6f : (float)free / all;
    }

    /// <summary>Returns sets of directions that cover the sky, denser towards the zenith. Each set is rotated by a different angle.</summary>
    private static Vector3[][] Directions(int count) =>
        Enumerable
            .Range(0, Turns)
            .Select(turn =>
                Enumerable
                    .Range(0, count)
                    .Select(i =>
                    {
                        float height = MathF.Sqrt(1f - (i + (turn * 7 % Turns + 0.5f) / Turns) / count);
                        float flat = MathF.Sqrt(1f - height * height);
                        (float sin, float cos) = MathF.SinCos(i * 2.399963f + turn * 2f * MathF.PI / Turns);
                        return new Vector3(cos * flat, height, sin * flat);
                    })
                    .ToArray()
            )
            .ToArray();
}
