using Zorvik.TrackCommon;

namespace Zorvik.Assets.Circuits;

/// <summary>Flat pictures of single trees and of whole groves, painted from the models that stand beside the road.</summary>
internal sealed class TreePictures
{
    private const int Columns = 8;
    private const int Cell = 128;
    private const int Trees = 12;
    private const int Groves = 6;

    // Pixels around each picture, so that neighbouring pictures don't mix in the texture's mipmaps.
    private const int Margin = 5;

    /// <summary>In metres. From this far away there is hardly any perspective.</summary>
    private const float CameraDistance = 900f;

    private readonly Plants _plants;
    private readonly Plant[] _kinds;
    private readonly Color32[] _colors;
    private readonly Color32[] _normals;
    private readonly int _width = Columns * Cell;
    private readonly int _height;
    private readonly Random _random = new(77);
    private readonly Material _material = new(Shader.Find(BillboardTrackManager.DefaultShaderName)!) { Name = "Woods" };
    private readonly SceneObject _models;

    /// <param name="circuit">Receives the templates, which are never visible themselves.</param>
    public TreePictures(Landscape landscape, Plant[] kinds, SceneObject circuit)
    {
        _plants = new Plants(landscape);
        _kinds = kinds;
        int rows = (Trees + Columns - 1) / Columns + (Groves * 2 + Columns - 1) / Columns;
        _height = rows * Cell;
        _colors = new Color32[_width * _height];
        _normals = new Color32[_width * _height];
        _models = circuit.Child("Billboard models").Deactivate();
        Single = [.. Enumerable.Range(0, Trees).Select(i => Paint($"Tree {i}", i, 1, MakeTree()))];
        int first = (Trees + Columns - 1) / Columns * Columns;
        Grove = [.. Enumerable.Range(0, Groves).Select(i => Paint($"Grove {i}", first + i * 2, 2, MakeGrove()))];
        _material.MainTexture = Finish("Woods", _colors);
        _material.SetTexture("_NormalTex", Finish("Shapes of woods", _normals));
    }

    public BillboardMeshContainer[] Single { get; }

    /// <summary>Groves of about ten trees each, 20 metres wide.</summary>
    public BillboardMeshContainer[] Grove { get; }

    private Mesh MakeTree()
    {
        var mesh = new MeshBuilder();
        _plants.Add(mesh, AnyKind(), Vector3.Zero, _random);
        return mesh.Build();
    }

    /// <summary>Builds two rows of trees on a slope, with bushes that hide their feet.</summary>
    private Mesh MakeGrove()
    {
        var mesh = new MeshBuilder();
        const int across = 5;
        const float spacing = 3.9f;
        for (int row = 0; row < 2; row++)
        {
            for (int i = 0; i < across + row; i++)
            {
                float x = (i - (across + row - 1) * 0.5f) * spacing + _random.NextSingle() * 1.6f - 0.8f;
                _plants.Add(mesh, AnyKind(), new Vector3(x, row * 1.3f - 0.4f, row * 5f), _random, isFar: true);
                _plants.Add(mesh, Plant.Bush, new Vector3(x + 1.8f, row * 1.2f - 0.3f, row * 5f - 1f), _random, isFar: true);
            }
        }
        return mesh.Build();
    }

    private Plant AnyKind() => _kinds[_random.Next(_kinds.Length)];

    /// <summary>Paints a shape into one or more cells of the textures, and returns the template that displays this picture.</summary>
    private BillboardMeshContainer Paint(string name, int cell, int cells, Mesh shape)
    {
        Bounds around = shape.Bounds;
        int width = cells * Cell;
        int left = cell % Columns * Cell;
        int bottom = cell / Columns * Cell;
        float metres = MathF.Max(around.Size.X / (width - 2 * Margin), around.Size.Y / (Cell - 2 * Margin));
        Mesh normals = shape.Copy();
        normals.Colors32 = shape
            .Normals.Select(static n => (Color32)new Color(n.X * 0.5f + 0.5f, n.Y * 0.5f + 0.5f, 0.5f - n.Z * 0.5f))
            .ToArray();
        Copy(shape, _colors, Color.Clear);
        Copy(normals, _normals, new Color(0.5f, 0.8f, 0.8f, 0f));

        float halfWidth = around.Size.X / metres * 0.5f;
        float halfHeight = around.Size.Y / metres * 0.5f;
        var middle = new Vector2(left + width * 0.5f, bottom + Cell * 0.5f);
        Vector2 low = Place(-halfWidth - 1f, -halfHeight - 1f);
        Vector2 high = Place(halfWidth + 1f, halfHeight + 1f);
        float x0 = around.Min.X - metres;
        float x1 = around.Max.X + metres;
        float y0 = around.Min.Y - metres;
        float y1 = around.Max.Y + metres;
        var flat = new Mesh(name)
        {
            Vertices = [new(x0, y0, 0f), new(x0, y1, 0f), new(x1, y1, 0f), new(x1, y0, 0f)],
            Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back],
            Uv = [low, new(low.X, high.Y), high, new(high.X, low.Y)],
            Colors32 = [Color.White, Color.White, Color.White, Color.White],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        SceneObject template = _models.Child(name);
        SceneObject picture = template.Child("Picture").WithMesh(flat, _material);
        BillboardMeshContainer container = template.GetOrAdd<BillboardMeshContainer>();
        container.AddChild(picture.GetOrAdd<BillboardMesh>());
        return container;

        Vector2 Place(float x, float y) => new((middle.X + x) / _width, (middle.Y + y) / _height);

        void Copy(Mesh mesh, Color32[] target, Color empty)
        {
            Vector3 at = around.Center with { Z = 0f };
            float view = 2f * MathF.Atan(metres * Cell * 0.5f / CameraDistance) * Maths.ToDegrees;
            Color32[] pixels = new MeshRasterizer(width, Cell, at + Vector3.Back * CameraDistance, at, view)
                .CutOut()
                .Add(mesh, Matrix4x4.Identity, throwsShadow: false)
                .Finish(name)
                .GetPixels32();
            BleedColors(pixels, width, empty);
            for (int y = 0; y < Cell; y++)
                pixels.AsSpan(y * width, width).CopyTo(target.AsSpan((bottom + y) * _width + left));
        }
    }

    /// <summary>Extends colours beyond the outline, as its soft edge would otherwise be dark.</summary>
    private static void BleedColors(Color32[] pixels, int width, Color empty)
    {
        const int steps = 6;
        Color sum = Color.Clear;
        int count = 0;
        bool[] isKnown = [.. pixels.Select(static pixel => pixel.A > 0)];
        foreach (Color32 pixel in pixels)
        {
            if (pixel.A == 0)
                continue;
            sum += pixel;
            count++;
        }
        Color mean = count > 0 ? sum * (1f / count) : empty;
        for (int step = 0; step < steps; step++)
        {
            bool[] before = [.. isKnown];
            for (int i = 0; i < pixels.Length; i++)
            {
                if (before[i])
                    continue;
                int x = i % width;
                int next =
                    x > 0 && before[i - 1] ? i - 1
                    : x + 1 < width && before[i + 1] ? i + 1
                    : i >= width && before[i - width] ? i - width
                    : i + width < pixels.Length && before[i + width] ? i + width
                    : -1;
                if (next < 0)
                    continue;
                pixels[i] = ((Color)pixels[next]).WithAlpha(0f);
                isKnown[i] = true;
            }
        }
        for (int i = 0; i < pixels.Length; i++)
            if (!isKnown[i])
                pixels[i] = mean.WithAlpha(0f);
    }

    private Texture Finish(string name, Color32[] pixels)
    {
        var texture = new Texture(_width, _height, mipMaps: true)
        {
            Name = name,
            Filter = FilterMode.Trilinear,
            Wrap = WrapMode2D.Clamp,
        };
        texture.SetPixels(pixels);
        return texture;
    }
}
