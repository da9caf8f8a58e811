/*
 * Builds a livery with a single sticker from the first test resource and shows it on the car in
 * the same way as a real one.
 */
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

// For developers, to check whether liveries are displayed on the car.
public partial class Sticker
{
    public static IStickerDescription CreateDebugDescription()
    {
        var operation = new StickerOperation
        {
            Resource = new StickerResource(
                StickerChoices.Resources[0],
                Color.Magenta,
                Color.Black,
                Color.White,
                new Rect(0f, 0f, 0.5f, 0.5f)
            ),
        };
        // Covers 0.2 to 0.4 of the texture in both directions.
        operation.Position.Rect = new Rect(0.2f, 0.2f, 0.2f, 0.2f);
        IStickerDescription description = StickerHelper.CreateStickerDescription();
        description.Operations.Add(operation);
        return description;
    }

    public void DebugGenerateSticker()
    {
        // Collects the renderers first, since the livery is shown only on those already in the
        // list.
        UpdateGraphics();
        SetDescription(CreateDebugDescription());
        GenerateSticker();
    }
}
