using SkiaSharp;

namespace Zorvik.Assets.Circuits;

/// <summary>All texts along a circuit, in one texture.</summary>
internal sealed class Signs
{
    /// <summary>Distance between a wall and its sign, in metres. At a smaller distance, signs flicker when seen from far away.</summary>
    public const float Gap = 0.1f;

    private const int Width = 1024;
    private const int RowHeight = 64;
    private const int Rows = 16;

    /// <summary>Each board's text, colours, and ratio of length to height.</summary>
    private static readonly (string Text, Color Ground, Color Ink, float Length)[] _common =
    [
        ("50", Palette.Paper, Palette.Night, 1.5f),
        ("100", Palette.Paper, Palette.Night, 1.5f),
        ("150", Palette.Paper, Palette.Night, 1.5f),
        ("KIVO", Palette.Signal, Palette.Paper, 4f),
        ("ZORVIK", Palette.Night, Palette.Sun, 4f),
        ("KIVO RACING", Palette.Sea, Palette.Paper, 6f),
        ("FASTER", Palette.Sun, Palette.Night, 4f),
        ("APEX", Palette.Night, Palette.Paper, 3f),
    ];

    private static readonly (string Text, Color Ground, Color Ink, float Length)[] _shops =
    [
        ("CAFÉ", Color.FromHex(0x5A3226), Palette.Paper, 3f),
        ("BISTRO", Palette.Signal, Palette.Paper, 4f),
        ("HÔTEL", Palette.Paper, Palette.Sea, 4f),
        ("FLEURS", Color.FromHex(0x3D6B45), Palette.Paper, 4f),
        ("GLACES", Color.FromHex(0xF3B6C2), Palette.Plum, 4f),
        ("BOULANGERIE", Palette.Sun, Color.FromHex(0x5A3226), 7f),
        ("LIBRAIRIE", Color.FromHex(0x2F5D6E), Palette.Paper, 5.5f),
    ];

    private readonly (string Text, Color Ground, Color Ink, float Length)[] _boards;
    private readonly Dictionary<string, (Rect Place, float Length)> _places = [];

    public Signs(string circuit)
    {
        CircuitName = circuit.ToUpperInvariant();
        _boards = [.. _common, (CircuitName, Palette.Paper, Palette.Signal, 1f + circuit.Length * 0.625f), .. _shops];
        float x = 0f;
        int row = 0;
        var cells = new List<(int, SKRect)>();
        for (int i = 0; i < _boards.Length; i++)
        {
            float length = _boards[i].Length * RowHeight;
            if (x + length > Width)
            {
                x = 0f;
                row++;
            }
            cells.Add((i, SKRect.Create(x, row * RowHeight, length, RowHeight)));
            _places[_boards[i].Text] = (
                new Rect(
                    (x + 1f) / Width,
                    1f - ((row + 1) * RowHeight - 1f) / (Rows * RowHeight),
                    (length - 2f) / Width,
                    (RowHeight - 2f) / (Rows * RowHeight)
                ),
                _boards[i].Length
            );
            x += length;
        }
        Texture sheet = Picture.Draw("Signs", Width, Rows * RowHeight, canvas =>
        {
            foreach ((int i, SKRect cell) in cells)
            {
                using SKPaint ground = Picture.Fill(_boards[i].Ground);
                canvas.DrawRect(cell, ground);
                Lettering.Write(canvas, _boards[i].Text, cell.MidX, cell.MidY, RowHeight * 0.52f, _boards[i].Ink);
            }
        });
        var texture = new Texture(sheet.Width, sheet.Height, mipMaps: true)
        {
            Name = "Signs",
            Filter = FilterMode.Trilinear,
            Anisotropy = 4,
            Wrap = WrapMode2D.Clamp,
        };
        texture.SetPixels(sheet.GetPixels32());
        Material = new Material(BuiltInShaders.Surface) { Name = "Signs", MainTexture = texture };
        Material.SetFloat("_Gloss", 0.4f);
        Material.SetFloat("_Shine", 0.08f);
    }

    public Material Material { get; }

    /// <summary>The circuit's name as written on boards.</summary>
    public string CircuitName { get; }

    public string Advert(int number) => _boards[3 + number % (_common.Length - 2)].Text;

    public string Shop(int number) => _shops[number % _shops.Length].Text;

    public float LengthOf(string text) => _places[text].Length;

    /// <summary>Adds a flat board centred on a place, readable when looking along its z axis.</summary>
    public void Add(MeshBuilder mesh, string text, in Matrix4x4 place, float height)
    {
        (Rect cell, float length) = _places[text];
        float x = height * length * 0.5f;
        float y = height * 0.5f;
        Vector3 normal = place.MultiplyVector(Vector3.Back).Normalized;
        mesh.Color = Color.White;
        int first = mesh.Add(place.MultiplyPoint3x4(new(-x, -y, 0f)), normal, new Vector2(cell.XMin, cell.YMin));
        mesh.Add(place.MultiplyPoint3x4(new(-x, y, 0f)), normal, new Vector2(cell.XMin, cell.YMax));
        mesh.Add(place.MultiplyPoint3x4(new(x, y, 0f)), normal, new Vector2(cell.XMax, cell.YMax));
        mesh.Add(place.MultiplyPoint3x4(new(x, -y, 0f)), normal, new Vector2(cell.XMax, cell.YMin));
        mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
    }

    /// <summary>Paints a text on uneven ground.</summary>
    /// <param name="onGround">Moves a point to the height of the ground.</param>
    public void AddOnGround(MeshBuilder mesh, string text, in Matrix4x4 place, float height, Func<Vector3, Vector3> onGround)
    {
        const int columns = 12;
        const int rows = 4;
        (Rect cell, float length) = _places[text];
        mesh.Color = Color.White;
        int first = mesh.VertexCount;
        for (int x = 0; x <= columns; x++)
        {
            for (int y = 0; y <= rows; y++)
            {
                float u = x / (float)columns;
                float v = y / (float)rows;
                Vector3 at = place.MultiplyPoint3x4(new Vector3((u - 0.5f) * length * height, (v - 0.5f) * height, 0f));
                mesh.Add(onGround(at), Vector3.Up, new Vector2(cell.XMin + cell.Width * u, cell.YMin + cell.Height * v));
                if (x == columns || y == rows)
                    continue;
                int a = first + x * (rows + 1) + y;
                int d = a + rows + 1;
                mesh.Face(a, a + 1, d + 1).Face(a, d + 1, d);
            }
        }
    }

    /// <summary>Adds a board in front of a box. A border hides the gap between the board and the box.</summary>
    public void AddBoxed(MeshBuilder solid, MeshBuilder written, string text, in Matrix4x4 place, float height, float border)
    {
        const float back = 0.08f;
        const float rim = 0.02f;
        float length = LengthOf(text) * height;
        float x = (length + border) * 0.5f;
        float y = (height + border) * 0.5f;
        float depth = Gap + rim;
        Add(written, text, place, height);
        solid.Add(
            Shapes.Box(length + border * 2f, height + border * 2f, back),
            place * Matrix4x4.Translate(new Vector3(0f, 0f, Gap + back * 0.5f))
        );
        foreach (int side in new[] { -1, 1 })
        {
            solid.Add(Shapes.Box(border, height, depth), place * Matrix4x4.Translate(new Vector3(side * x, 0f, Gap - depth * 0.5f)));
            solid.Add(
                Shapes.Box(length + border * 2f, border, depth),
                place * Matrix4x4.Translate(new Vector3(0f, side * y, Gap - depth * 0.5f))
            );
        }
    }
}
