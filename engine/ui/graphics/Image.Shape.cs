namespace Engine;

public partial class Image
{
    protected override void FillMesh(UiMesh mesh)
    {
        Rect place = UiRect.Rect;
        if (OverrideSprite is not { } sprite)
        {
            if (FillsAround)
                FillAround(mesh, place, default, UiFill.Plain);
            else
            {
                if (_kind == ImageKind.Filled)
                    CropToFill(ref place);
                mesh.AddQuad(place, default, Color, UiFill.Plain);
            }
        }
        else if (_kind == ImageKind.Sliced)
            FillSliced(mesh, sprite, place);
        else
        {
            Rect uv = sprite.Uv;
            if (_covers)
                uv = CropToAspectRatio(uv, place.Size, sprite.Rect.Size);
            else if (_keepsAspectRatio)
                place = FitAspectRatio(place, sprite.Rect.Size);
            if (FillsAround)
                FillAround(mesh, place, uv, UiFill.Texture);
            else
            {
                if (_kind == ImageKind.Filled)
                {
                    CropToFill(ref place);
                    CropToFill(ref uv);
                }
                mesh.AddQuad(place, uv, Color, UiFill.Texture);
            }
        }
        if (_slant != 0f)
            ApplySlant(mesh);
    }

    private void CropToFill(ref Rect rect)
    {
        if (_fillMethod == FillMethod.Horizontal)
        {
            float width = rect.Width * _fillAmount;
            rect = new Rect(_fillOrigin == 0 ? rect.X : rect.XMax - width, rect.Y, width, rect.Height);
        }
        else
        {
            float height = rect.Height * _fillAmount;
            rect = new Rect(rect.X, _fillOrigin == 0 ? rect.Y : rect.YMax - height, rect.Width, height);
        }
    }

    private static Rect FitAspectRatio(Rect place, Vector2 shape)
    {
        if (shape.X <= 0f || shape.Y <= 0f)
            return place;
        float scale = MathF.Min(place.Width / shape.X, place.Height / shape.Y);
        Vector2 size = shape * scale;
        return new Rect(place.Center - size * 0.5f, size);
    }

    /// <summary>Crops the edges of a picture, so that it fills the rectangle without distortion.</summary>
    private static Rect CropToAspectRatio(Rect uv, Vector2 place, Vector2 shape)
    {
        if (shape.X <= 0f || shape.Y <= 0f || place.X <= 0f || place.Y <= 0f)
            return uv;
        float scale = MathF.Max(place.X / shape.X, place.Y / shape.Y);
        var size = new Vector2(uv.Width * place.X / (shape.X * scale), uv.Height * place.Y / (shape.Y * scale));
        return new Rect(uv.Center - size * 0.5f, size);
    }

    /// <summary>Draws the sprite in nine parts. The corners keep their size while the edges and the centre stretch.</summary>
    private void FillSliced(UiMesh mesh, Sprite sprite, Rect place)
    {
        Vector4 border = sprite.Border;
        Rect uv = sprite.Uv;
        var texel = new Vector2(uv.Width / sprite.Rect.Width, uv.Height / sprite.Rect.Height);
        float scale = _borderScale;
        if (border.X + border.Z > 0f)
            scale = MathF.Min(scale, place.Width / (border.X + border.Z));
        if (border.Y + border.W > 0f)
            scale = MathF.Min(scale, place.Height / (border.Y + border.W));

        Span<float> x = [place.XMin, place.XMin + border.X * scale, place.XMax - border.Z * scale, place.XMax];
        Span<float> y = [place.YMin, place.YMin + border.Y * scale, place.YMax - border.W * scale, place.YMax];
        Span<float> u = [uv.XMin, uv.XMin + border.X * texel.X, uv.XMax - border.Z * texel.X, uv.XMax];
        Span<float> v = [uv.YMin, uv.YMin + border.Y * texel.Y, uv.YMax - border.W * texel.Y, uv.YMax];
        Color32 color = Color;
        for (int column = 0; column < 3; column++)
        {
            if (x[column + 1] <= x[column])
                continue;
            for (int row = 0; row < 3; row++)
            {
                if (y[row + 1] <= y[row])
                    continue;
                var part = Rect.FromMinMax(x[column], y[row], x[column + 1], y[row + 1]);
                mesh.AddQuad(part, Rect.FromMinMax(u[column], v[row], u[column + 1], v[row + 1]), color, UiFill.Texture);
            }
        }
    }

    private void ApplySlant(UiMesh mesh)
    {
        float lean = MathF.Tan(_slant * Maths.ToRadians);
        float middle = UiRect.Rect.Center.Y;
        foreach (ref UiVertex vertex in mesh.Vertices)
            vertex.Position.X += (vertex.Position.Y - middle) * lean;
    }
}
