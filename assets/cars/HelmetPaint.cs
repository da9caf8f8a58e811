namespace Zorvik.Assets.Cars;

/// <summary>The helmet that drivers wear before they choose one: rings around the crown, a stripe over the top.</summary>
internal static class HelmetPaint
{
    /// <summary>Rows run from the chin to the crown, columns around the head from its right ear over the face.</summary>
    public static Texture Draw()
    {
        Texture paint = Picture.Compute("helmet", 256, 128, static (around, up) =>
        {
            float fromFace = MathF.Abs(Maths.Repeat(around - 0.25f + 0.5f, 1f) - 0.5f);
            if (up > 0.78f) return Palette.Signal;
            if (up > 0.74f) return Palette.Night;
            if (up > 0.36f && up < 0.42f + fromFace * 0.2f) return Palette.Sun;
            return up < 0.3f ? Palette.Night : Palette.Paper;
        });
        paint.Wrap = WrapMode2D.Clamp;
        return paint;
    }
}
