using SkiaSharp;

namespace Zorvik.Assets.Cars;

/// <summary>
/// Paints a livery on a texture with three views of the car: from above and from both sides. Each face of the body shows one of the views.
/// </summary>
internal static class LiverySheet
{
    public const float Height = 1.1f;
    private const float Scale = 360f;
    private const float Tail = -2.85f;
    private const float HalfWidth = 1f;
    private const int Width = 2048;
    private const int TopRows = (int)(HalfWidth * 2f * Scale);
    private const int SideRows = (int)(Height * Scale);
    private const int Rows = TopRows + 2 * SideRows;

    // Limits for the faces that show the view from above: how far they point upwards, their distance from the car's centre line, and the start of
    // the nose.
    private const float MinUpwardNormal = 0.62f;
    private const float Middle = 0.2f;
    private const float NoseFrom = 1.97f;

    public enum View
    {
        Top,
        Right,
        Left,
    }

    /// <summary>Size of a number in pixels. Its image contains two versions beside each other: for the car's right side and for the nose.</summary>
    public const int NumberSize = 128;

    /// <summary>Positions of the numbers, and their height, in metres.</summary>
    private static readonly (View View, float Z, float Across, float Height)[] _numbers =
    [
        (View.Top, 2.27f, 0f, 0.15f),
        (View.Right, -0.8f, 0.83f, 0.17f),
        (View.Left, -0.8f, 0.83f, 0.17f),
    ];

    // The gaps between the panels of the body, in metres. Each runs from one point to another.
    private static readonly (float FromX, float FromY, float ToX, float ToY)[] _topSeams = [(1.975f, -0.3f, 1.975f, 0.3f)];
    private static readonly (float FromX, float FromY, float ToX, float ToY)[] _sideSeams =
    [
        (1.975f, 0.18f, 1.975f, 0.48f),
        (1.02f, 0.1f, 0.94f, 0.64f),
        (0.16f, 0f, 0.1f, 0.68f),
        (-0.36f, 0f, -0.36f, 0.62f),
        (-1.42f, 0f, -1.42f, 0.62f),
        (-2.2f, 0.84f, -2.62f, 0.87f),
    ];

    /// <summary>Rectangles of the texture with numbers, and the matching parts of a number's image.</summary>
    public static IEnumerable<(Rect Place, Rect Part)> NumberPlaces =>
        _numbers.Select(static number =>
        {
            const float half = NumberSize / Scale * 0.5f;
            float row = RowOf(number.View, number.Across + half);
            // The left side is mirrored in the texture.
            var part = number.View switch
            {
                View.Top => new Rect(0.5f, 0f, 0.5f, 1f),
                View.Right => new Rect(0f, 0f, 0.5f, 1f),
                _ => new Rect(0.5f, 0f, -0.5f, 1f),
            };
            return (
                new Rect(
                    (number.Z - half - Tail) * Scale / Width,
                    1f - (row + NumberSize) / Rows,
                    (float)NumberSize / Width,
                    (float)NumberSize / Rows
                ),
                part
            );
        });

    public static Texture DrawNumber(int number, Color side, Color nose) => Picture.Draw($"{number}", 2 * NumberSize, NumberSize, canvas =>
        {
            foreach (bool isTop in new[] { false, true })
            {
                using var restore = new SKAutoCanvasRestore(canvas);
                canvas.Translate(NumberSize * (isTop ? 1.5f : 0.5f), NumberSize * 0.5f);
                canvas.Scale(Scale, -Scale);
                // The number on the nose is read from the front. It is drawn mirrored, because the texture shows the view from above mirrored.
                if (isTop)
                    canvas.RotateDegrees(90f);
                canvas.Scale(isTop ? -1f : 1f, -1f);
                Lettering.Write(canvas, $"{number}", 0f, 0f, isTop ? _numbers[0].Height : _numbers[1].Height, isTop ? nose : side);
            }
        });

    /// <summary>Paints a team's livery without the driver's number, which the game adds.</summary>
    /// <param name="fineness">Fraction of the full resolution.</param>
    public static Texture Paint(Livery livery, float fineness = 1f) => Paint($"livery {livery.Team}", fineness, (canvas, view) =>
        {
            Draw(canvas, livery, view);
            DrawSeams(canvas, view, SKBlendMode.SrcOver);
        });

    /// <param name="draw">Draws each view, in metres. x points to the nose, y up. In the view from above, y points to the car's right side.</param>
    public static Texture Paint(string name, float fineness, Action<SKCanvas, View> draw)
    {
        Texture sheet = Picture.Draw(name, (int)(Width * fineness), (int)(Rows * fineness), canvas =>
        {
            canvas.Scale(fineness);
            foreach (View view in Enum.GetValues<View>())
            {
                using var restore = new SKAutoCanvasRestore(canvas);
                float top = view switch
                {
                    View.Top => 0f,
                    View.Right => TopRows,
                    _ => TopRows + SideRows,
                };
                canvas.ClipRect(SKRect.Create(0f, top, Width, view == View.Top ? TopRows : SideRows));
                canvas.Translate(-Tail * Scale, top + (view == View.Top ? HalfWidth : Height) * Scale);
                canvas.Scale(Scale, -Scale);
                draw(canvas, view);
            }
        });
        return WithMipMaps(sheet);
    }

    /// <summary>Returns the rectangle of the texture that shows a part of the car. Positions and sizes are in metres.</summary>
    /// <param name="across">
    /// Centre of the part: its distance to the right of the car's centre in the view from above, its height in the side views.
    /// </param>
    /// <param name="along">Size in the direction of the nose.</param>
    public static Rect GetTexturePosition(View view, float z, float across, float along, float high)
    {
        float low = RowOf(view, across - high * 0.5f);
        return new Rect((z - along * 0.5f - Tail) * Scale / Width, 1f - low / Rows, along * Scale / Width, high * Scale / Rows);
    }

    /// <summary>Assigns texture coordinates to the faces of one submesh.</summary>
    public static Mesh MapTexture(Mesh mesh, int part, LiveryPattern pattern)
    {
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        Vector2[] uv = mesh.Uv;
        Color32[] colors = mesh.Colors32;
        var wrapped = new MeshBuilder();
        var taken = new Dictionary<(int Vertex, View? View), int>();
        Span<int> corners = stackalloc int[3];
        for (wrapped.Part = 0; wrapped.Part < mesh.SubMeshCount; wrapped.Part++)
        {
            int[] triangles = mesh.GetTriangles(wrapped.Part);
            for (int i = 0; i < triangles.Length; i += 3)
            {
                View? view = null;
                if (wrapped.Part == part)
                    view = ViewOf(vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]], pattern);
                for (int corner = 0; corner < 3; corner++)
                {
                    int vertex = triangles[i + corner];
                    if (!taken.TryGetValue((vertex, view), out corners[corner]))
                    {
                        wrapped.Color = colors[vertex];
                        Vector2 place = view is { } seen ? GetTexturePosition(vertices[vertex], seen) : uv[vertex];
                        taken[(vertex, view)] = corners[corner] = wrapped.Add(vertices[vertex], normals[vertex], place);
                    }
                }
                wrapped.Face(corners[0], corners[1], corners[2]);
            }
        }
        return wrapped.Build(mesh.Name);
    }

    /// <summary>Returns the view that a face shows. Shoulders show the side view, so that bands continue over them.</summary>
    private static View ViewOf(Vector3 a, Vector3 b, Vector3 c, LiveryPattern pattern)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a).Normalized;
        Vector3 middle = (a + b + c) / 3f;
        bool isOnTop = normal.Y > MinUpwardNormal && MathF.Abs(middle.X) < Middle;
        if (isOnTop && (pattern == LiveryPattern.Spine || middle.Z > NoseFrom))
            return View.Top;
        return middle.X >= 0f ? View.Right : View.Left;
    }

    private static Vector2 GetTexturePosition(Vector3 point, View view)
    {
        float row = RowOf(view, view == View.Top ? point.X : point.Y);
        return new Vector2((point.Z - Tail) * Scale / Width, 1f - row / Rows);
    }

    /// <param name="across">The distance to the right of the car's centre in the view from above, the height in the side views.</param>
    private static float RowOf(View view, float across) =>
        view switch
        {
            View.Top => (HalfWidth - across) * Scale,
            View.Right => TopRows + (Height - across) * Scale,
            _ => TopRows + SideRows + (Height - across) * Scale,
        };

    public static void Draw(SKCanvas canvas, Livery livery, View view)
    {
        Fill(canvas, livery.Base, (-4f, -2f), (4f, -2f), (4f, 2f), (-4f, 2f));
        bool isTop = view == View.Top;
        switch (livery.Pattern)
        {
            case LiveryPattern.Slashes when isTop:
                Fill(canvas, livery.Second, (1f, -1f), (3f, -1f), (3f, 1f), (1f, 1f));
                break;
            case LiveryPattern.Slashes:
                Slash(canvas, livery.Second, -0.85f, 0.5f);
                Slash(canvas, livery.Accent, -1.1f, 0.12f);
                Slash(canvas, livery.Accent, 1.62f, 0.1f);
                Slash(canvas, livery.Second, 1.82f, 1.4f);
                PaintRearWing(canvas, livery.Second, livery.Accent);
                break;
            case LiveryPattern.Wave when !isTop:
                Fill(
                    canvas,
                    livery.Accent,
                    (2.9f, 0.2f),
                    (0.4f, 0.33f),
                    (-1.1f, 0.52f),
                    (-2.85f, 1.18f),
                    (-2.85f, 1.06f),
                    (-1.1f, 0.42f),
                    (0.4f, 0.27f),
                    (2.9f, 0.17f)
                );
                Fill(canvas, livery.Second, (2.9f, 0.17f), (0.4f, 0.27f), (-1.1f, 0.42f), (-2.85f, 1.06f), (-2.85f, 0f), (2.9f, 0f));
                PaintRearWing(canvas, livery.Second, livery.Base);
                break;
            case LiveryPattern.Spine when isTop:
                Fill(canvas, livery.Accent, (-2.85f, -0.105f), (2.9f, -0.105f), (2.9f, 0.105f), (-2.85f, 0.105f));
                Fill(canvas, livery.Second, (-2.85f, -0.08f), (2.9f, -0.08f), (2.9f, 0.08f), (-2.85f, 0.08f));
                Fill(canvas, livery.Second, (-2.45f, -1f), (-2.23f, -1f), (-2.23f, 1f), (-2.45f, 1f));
                Fill(canvas, livery.Accent, (-2.85f, -1f), (-2.45f, -1f), (-2.45f, 1f), (-2.85f, 1f));
                break;
            case LiveryPattern.Spine:
                Fill(canvas, livery.Accent, (1.5f, 0f), (0.2f, 0.33f), (-2.85f, 0.33f), (-2.85f, 0f));
                Fill(canvas, livery.Second, (1.3f, 0f), (0.15f, 0.29f), (-2.85f, 0.29f), (-2.85f, 0f));
                PaintRearWing(canvas, livery.Second, livery.Accent);
                break;
        }
    }

    /// <summary>Paints the rear wing in the second colour and its flap in another one. The view from behind shows little else of the livery.</summary>
    private static void PaintRearWing(SKCanvas canvas, Color wing, Color flap)
    {
        Fill(canvas, wing, (-2.85f, 0.33f), (-2.23f, 0.33f), (-2.23f, Height), (-2.85f, Height));
        Fill(canvas, flap, (-2.85f, 0.74f), (-2.45f, 0.74f), (-2.49f, Height), (-2.85f, Height));
    }

    /// <summary>Draws the gaps between the panels of the body.</summary>
    /// <param name="mode">How their darkness is drawn: over the colours, or by removing alpha in a mask whose alpha is the brightness.</param>
    public static void DrawSeams(SKCanvas canvas, View view, SKBlendMode mode)
    {
        using SKPaint pen = Picture.Stroke(Color.Black.WithAlpha(0.5f), 0.009f);
        pen.BlendMode = mode;
        foreach ((float fromX, float fromY, float toX, float toY) in view == View.Top ? _topSeams : _sideSeams)
            canvas.DrawLine(fromX, fromY, toX, toY, pen);
    }

    /// <summary>Draws a slanted band from the bottom to the top of the car. Its top is further back.</summary>
    private static void Slash(SKCanvas canvas, Color color, float from, float width)
    {
        const float lean = 0.75f;
        Fill(canvas, color, (from, 0f), (from + width, 0f), (from + width - lean * Height, Height), (from - lean * Height, Height));
    }

    public static void Fill(SKCanvas canvas, Color color, params ReadOnlySpan<(float X, float Y)> corners)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0].X, corners[0].Y);
        foreach ((float x, float y) in corners[1..])
            outline.LineTo(x, y);
        outline.Close();
        using SKPath path = outline.Detach();
        using SKPaint paint = Picture.Fill(color);
        canvas.DrawPath(path, paint);
    }

    private static Texture WithMipMaps(Texture flat)
    {
        var texture = new Texture(flat.Width, flat.Height, mipMaps: true)
        {
            Name = flat.Name,
            Wrap = WrapMode2D.Clamp,
            Filter = FilterMode.Trilinear,
            Anisotropy = 4,
        };
        texture.SetPixels(flat.GetPixels32());
        return texture;
    }
}
