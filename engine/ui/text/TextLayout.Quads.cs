namespace Engine;

internal sealed partial class TextLayout
{
    /// <summary>Glyphs smaller than this many pixels are placed at subpixel positions.</summary>
    private const float MaxSubpixelSize = 40f;

    /// <summary>Glyphs larger than this many pixels are rasterised in a few sizes and stretched a little.</summary>
    private const float MaxExactSize = 64f;

    private const float SizeStep = 1.06f;
    private const float MaxDrawnSize = 256f;

    private UiVertex[] _corners = [];

    /// <summary>Returns the vertices of the text. Each group of four vertices forms a rectangle.</summary>
    public ReadOnlySpan<UiVertex> MakeQuads(Rect rect, Color32 color, float pixelsPerUnit)
    {
        int count = 0;
        float top = rect.YMax - (rect.Height - HeightOf(_lineCount)) * AlignY;
        for (int l = 0; l < _lineCount; l++)
        {
            Line line = _lines[l];
            float height = LineHeight(line.Size);
            if (l > 0)
                top -= height * (_setting.LineSpacing - 1f);
            float baseline = top - line.Size * _setting.Font.Face.Ascent;
            float start = rect.XMin + (rect.Width - line.Width) * AlignX;
            for (int i = line.First; i < line.End; i++)
            {
                ref TextItem item = ref _items[i];
                if (item.IsBlank)
                    continue;
                Color32 own = ColorOf(item, color);
                if (item.Sprite >= 0)
                    AddSprite(item, start, baseline, own, color, ref count);
                else if (item.Face is not null)
                    AddGlyph(item, start, baseline, own, pixelsPerUnit, ref count);
            }
            AddStrokes(line, start, baseline, color, pixelsPerUnit, ref count);
            top -= height;
        }
        return _corners.AsSpan(0, count);
    }

    private void AddGlyph(in TextItem item, float start, float baseline, Color32 color, float pixelsPerUnit, ref int count)
    {
        float size = item.SizeAt(Size);
        float pixelSize = size * pixelsPerUnit;
        if (pixelSize < 0.5f)
            return;
        float drawn = DrawnSize(pixelSize);
        float stretch = pixelSize <= MaxExactSize ? 1f : pixelSize / drawn;

        // Characters with a fixed width are centred within it.
        float penX = (start + item.X + (item.Width - item.Advance * size) * 0.5f + item.Shift * size) * pixelsPerUnit;
        float penY = MathF.Round((baseline + item.Rise * size) * pixelsPerUnit);
        float whole = MathF.Round(penX);
        int quarter = 0;
        if (drawn < MaxSubpixelSize)
        {
            whole = MathF.Floor(penX + 0.125f);
            quarter = Math.Clamp((int)((penX - whole) * GlyphSheet.SubpixelSteps + 0.5f), 0, GlyphSheet.SubpixelSteps - 1);
        }
        SheetGlyph glyph = GlyphSheet.Get(item.Face!, item.Glyph, (int)(drawn * 8f), quarter);
        if (glyph.Width == 0)
            return;
        float unit = 1f / pixelsPerUnit;
        float texel = 1f / GlyphSheet.Side;
        var corner = new Vector2(whole + glyph.Left * stretch, penY + glyph.Bottom * stretch);
        var place = new Rect(corner * unit, new Vector2(glyph.Width, glyph.Height) * (stretch * unit));
        AddQuad(
            place,
            new Rect(glyph.X * texel, glyph.Y * texel, glyph.Width * texel, glyph.Height * texel),
            color,
            UiFill.Glyph,
            ref count
        );
    }

    /// <summary>Returns the size at which a glyph is rasterised. Large glyphs share a few sizes.</summary>
    private static float DrawnSize(float pixelSize)
    {
        if (pixelSize <= MaxExactSize)
            return MathF.Round(pixelSize * 8f) / 8f;
        float steps = MathF.Round(MathF.Log(pixelSize / MaxExactSize) / MathF.Log(SizeStep));
        return MathF.Min(MaxDrawnSize, MathF.Round(MaxExactSize * MathF.Pow(SizeStep, steps)));
    }

    private void AddSprite(in TextItem item, float start, float baseline, Color32 color, Color32 text, ref int count)
    {
        if (SpriteSheet.Standard is not { } sheet || sheet.Find(item.Sprite) is not { } sprite)
            return;
        float size = item.SizeAt(Size);
        Color32 tint = (item.Marks & TextMarks.Tinted) != 0 ? color : new Color32(255, 255, 255, text.A);
        var place = new Rect(
            start + item.X,
            baseline + (item.Rise + sheet.GetBaselineOffset(item.Sprite) - SpriteDrop) * size,
            item.Width,
            SpriteHeight * size
        );
        AddQuad(place, sprite.Uv, tint, UiFill.Texture, ref count);
    }

    private void AddStrokes(in Line line, float start, float baseline, Color32 color, float pixelsPerUnit, ref int count)
    {
        int i = line.First;
        while (i < line.End)
        {
            TextMarks stroke = _items[i].Marks & (TextMarks.Struck | TextMarks.Underlined);
            int end = i + 1;
            if (stroke == 0)
            {
                i = end;
                continue;
            }
            ref TextItem first = ref _items[i];
            while (
                end < line.End
                && (_items[end].Marks & (TextMarks.Struck | TextMarks.Underlined)) == stroke
                && _items[end].Scale == first.Scale
            )
                end++;
            ref TextItem last = ref _items[end - 1];
            float size = first.SizeAt(Size);
            FontFace face = _setting.Font.Face;
            float thickness = MathF.Max(1f, MathF.Round(face.LineThickness * size * pixelsPerUnit)) / pixelsPerUnit;
            var place = new Rect(start + first.X, 0f, last.X + last.Width - first.X, thickness);
            Color32 own = ColorOf(first, color);
            if ((stroke & TextMarks.Struck) != 0)
            {
                place.Y = OnPixel(baseline + (face.StrikePosition + first.Rise) * size, pixelsPerUnit);
                AddQuad(place, default, own, UiFill.Plain, ref count);
            }
            if ((stroke & TextMarks.Underlined) != 0)
            {
                place.Y = OnPixel(baseline - 0.14f * size, pixelsPerUnit);
                AddQuad(place, default, own, UiFill.Plain, ref count);
            }
            i = end;
        }
    }

    private static float OnPixel(float value, float pixelsPerUnit) => MathF.Round(value * pixelsPerUnit) / pixelsPerUnit;

    /// <summary>Returns the colour of an item. The text's opacity also applies to colours from tags.</summary>
    private static Color32 ColorOf(in TextItem item, Color32 text)
    {
        Color32 color =
            (item.Marks & TextMarks.HasColor) == 0
                ? text
                : new Color32(item.Color.R, item.Color.G, item.Color.B, (byte)(item.Color.A * text.A / 255));
        return item.Faded == 0
            ? color
            : new Color32(color.R, color.G, color.B, (byte)(color.A * (byte.MaxValue - item.Faded) / byte.MaxValue));
    }

    private void AddQuad(Rect place, Rect uv, Color32 color, UiFill fill, ref int count)
    {
        if (count + 4 > _corners.Length)
            Array.Resize(ref _corners, Math.Max(32, _corners.Length * 2));
        _corners[count++] = new UiVertex(new Vector3(place.XMin, place.YMin, 0f), uv.Min, color, fill);
        _corners[count++] = new UiVertex(new Vector3(place.XMin, place.YMax, 0f), new Vector2(uv.XMin, uv.YMax), color, fill);
        _corners[count++] = new UiVertex(new Vector3(place.XMax, place.YMax, 0f), uv.Max, color, fill);
        _corners[count++] = new UiVertex(new Vector3(place.XMax, place.YMin, 0f), new Vector2(uv.XMax, uv.YMin), color, fill);
    }
}
