namespace Engine;

// Radial filling, as on a dial.
public partial class Image
{
    /// <summary>The corners of a square in clockwise order, with their angles as fractions of a turn.</summary>
    private static readonly (float Turn, Vector2 Corner)[] _corners =
    [
        (0.125f, new(1f, 1f)),
        (0.375f, new(1f, -1f)),
        (0.625f, new(-1f, -1f)),
        (0.875f, new(-1f, 1f)),
    ];

    private bool FillsAround => _kind == ImageKind.Filled && _fillMethod == FillMethod.Around;

    private void FillAround(UiMesh mesh, Rect place, Rect uv, UiFill fill)
    {
        if (_fillAmount <= 0f)
            return;
        float end = MathF.Min(_fillAmount, 1f);
        int middle = Add(Vector2.Zero);
        int last = Add(new Vector2(0f, 1f));
        foreach ((float turn, Vector2 corner) in _corners)
            if (turn < end)
                Reach(corner);
        (float sin, float cos) = MathF.SinCos(end * MathF.Tau);
        Reach(new Vector2(sin, cos) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));

        void Reach(Vector2 edge)
        {
            int next = Add(edge);
            mesh.AddTriangle(middle, last, next);
            last = next;
        }

        int Add(Vector2 at) => mesh.AddVertex(new UiVertex(At(place, at), At(uv, at), Color, fill));

        static Vector2 At(Rect rect, Vector2 at) => rect.Center + new Vector2(at.X * rect.Width, at.Y * rect.Height) * 0.5f;
    }
}
