/*
 * Paints a mask for each livery and textures for each sticker that isn't text, and adds a list
 * icon for all of them. A livery's mask is bundled first and then coloured to draw its icon, while
 * sticker textures and icons share one drawing method that differs only in how it colours the
 * parts. In the masks, red, green and blue stand for the first three colour slots, so a new colour
 * doesn't need a new texture.
 */
using SkiaSharp;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>Draws liveries and stickers, both as textures for cars and as images for lists.</summary>
internal sealed class CarPaintPictures : ContentPiece
{
    private const float MaskFineness = 0.5f;
    private const int StickerSize = 128;
    private const int IconWidth = 384;
    private const int IconHeight = 96;

    // For images in lists: the camera's distance and the height of the visible area, in metres.
    private const float CameraDistance = 40f;
    private const float ViewHeight = 1.44f;

    public override void Build(ContentOutput content)
    {
        foreach (PaintedLivery livery in PaintedLivery.All)
        {
            Texture mask = LiverySheet.Paint(livery.Name, MaskFineness, (canvas, view) =>
            {
                // The seams must come after the livery, because DstOut erases what is already on
                // the canvas. Their alpha drops, which makes them dark in the icon.
                livery.Draw(new LiveryBrush(canvas, view));
                LiverySheet.DrawSeams(canvas, view, SKBlendMode.DstOut);
            });
            content.Bundle(livery.MaskPath, mask);
            AddIcon(content, livery.IconPath, DrawSide(livery, mask, content));
        }
        // All sticker textures go into one bundle, whereas each livery's mask is bundled under its
        // own path.
        BundleWriter stickers = content.Bundle(CarSticker.Folder);
        foreach (CarSticker sticker in CarSticker.All)
        {
            // Text stickers only get an icon, which shows a sample text.
            if (!sticker.IsText)
            {
                stickers.Add(sticker.AssetName, DrawShape(sticker));
                // Parts from 2 upwards share the blue channel, so a sticker has at most three
                // colours that can be told apart.
                stickers.Add($"{sticker.AssetName}_mask", Draw(sticker, static part => part switch
                        {
                            0 => Color.Red,
                            1 => Color.Green,
                            _ => Color.Blue,
                        }));
            }
            // Each part's number is an index into the sticker's colours, and text uses part 0.
            AddIcon(content, sticker.IconPath, Draw(sticker, part => LiveryColors.Of(sticker.Colors[part])));
        }
    }

    private static void AddIcon(ContentOutput content, string path, Texture texture) =>
        content.Bundle(
            path,
            texture,
            new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = Path.GetFileName(path) }
        );

    /// <summary>
    /// Draws the car whose livery players can change, in the livery's default colours. Shows the left side, because the light comes from there.
    /// </summary>
    private static Texture DrawSide(PaintedLivery livery, Texture mask, ContentOutput content)
    {
        // The vertical angle at which 1.44 m fill the image from 40 m away: 2 * atan(0.72 / 40),
        // about 2.06 degrees. Such a narrow angle from afar nearly removes the perspective.
        // Changing the distance alone keeps the car's size in the icon.
        float view = 2f * MathF.Atan(ViewHeight / 2f / CameraDistance) * Maths.ToDegrees;
        var picture = new MeshRasterizer(
            IconWidth,
            IconHeight,
            new Vector3(-CameraDistance, 0.55f + CameraDistance * 0.06f, 0f),
            new Vector3(0f, 0.52f, 0f),
            view
        ).CutOut(isLit: true);
        picture.Add(CarModel.Build(VehicleModels.Cars[0], content, Colorize(livery, mask)), Matrix4x4.Identity, throwsShadow: false);
        return picture.Finish(livery.Name);
    }

    private static Texture Colorize(PaintedLivery livery, Texture mask)
    {
        Color32[] pixels = mask.GetPixels32();
        // A livery with fewer colours repeats its last one: with two colours, slot 2 gets the
        // second. It needs at least one colour, and the loop below needs at least three slots.
        Color[] colors = Enumerable
            .Range(0, MasterLiveryDescription.MAX_COLORS_COUNT)
            .Select(slot => LiveryColors.Of(livery.Colors[Math.Min(slot, livery.Colors.Length - 1)]))
            .ToArray();
        for (int i = 0; i < pixels.Length; i++)
        {
            Color share = pixels[i];
            // Dividing by the sum makes the shares add up to 1, so a pixel with equal red and
            // green gets half of each colour, however strong they are. The lower limit avoids a
            // division by zero where the mask is empty. Such pixels become black.
            Color paint =
                (colors[0] * share.R + colors[1] * share.G + colors[2] * share.B)
                * (share.A / MathF.Max(share.R + share.G + share.B, 0.01f));
            pixels[i] = paint.WithAlpha(1f);
        }
        // The colours go into a new texture, because the mask itself has already been handed to
        // the bundle.
        var sheet = new Texture(mask.Width, mask.Height) { Name = mask.Name };
        sheet.SetPixels(pixels);
        return sheet;
    }

    private static Texture Draw(CarSticker sticker, Func<int, Color> colorOf) =>
        Picture.Draw(sticker.Name, sticker.IsWide ? 2 * StickerSize : StickerSize, StickerSize, canvas =>
        {
            // Outlines use units in which a sticker is 100 high and 100 or 200 wide, so 1.28
            // pixels per unit fill the texture.
            canvas.Scale(StickerSize / 100f);
            if (sticker.IsText)
                StickerLetters.Write(canvas, sticker.Font, sticker.Type == StickerType.Number ? "27" : "KIV", 100f, 50f, 54f, colorOf(0));
            // Shapes are drawn in order, so later ones cover earlier ones and also the text.
            foreach ((int part, string outline) in sticker.Shapes)
            {
                using SKPath path = SKPath.ParseSvgPathData(outline);
                using SKPaint paint = Picture.Fill(colorOf(part));
                canvas.DrawPath(path, paint);
            }
        });

    /// <summary>Draws the sticker's shape. Transparent pixels are white too, which prevents dark borders.</summary>
    private static Texture DrawShape(CarSticker sticker)
    {
        Texture shape = Draw(sticker, static _ => Color.White);
        // Without clamping, filtering at an edge would mix in pixels from the opposite edge.
        shape.Wrap = WrapMode2D.Clamp;
        Color32[] pixels = shape.GetPixels32();
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = new Color32(255, 255, 255, pixels[i].A);
        shape.SetPixels(pixels);
        return shape;
    }
}
