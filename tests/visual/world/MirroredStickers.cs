/*
 * Sets up two copies of one car with opposite headings, so a single camera sees the right side of
 * one and the left side of the other. Build places the cars and hooks Decorate to each car's
 * completion event, so the stickers are added once that car is reported as created. Decorate
 * collects two operations from Throw in a description, hands it to the car's VehicleSticker and
 * then generates the result.
 */
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Visual.World;

/// <summary>Images that are projected onto one side of a car and mirrored on the other.</summary>
public sealed class MirroredStickers : VisualScene
{
    public override string Shows => "two cars with the same white star and blue gear on both sides, seen from the right and from the left";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(0f, 2.2f, 7.5f), new Vector3(0f, 0.3f, 0f)).FieldOfView = 42f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        _ = StickerResourceManager.Instance ?? new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        // With side at -1 and then 1, the cars stand at z = -1.6 and 1.6 and are turned by -90 and
        // 90 degrees, which makes them face opposite ways.
        for (int side = -1; side <= 1; side += 2)
        {
            CatalogGarage
                .Make(VehicleTemplates.Menu, SeriesIds.GenericCar, new Vector3(0f, 0f, side * 1.6f), Quaternion.Euler(0f, side * 90f, 0f))
                .CreationCompleted += Decorate;
        }
    }

    private static void Decorate(Actor car)
    {
        var livery = car.GetComponent<VehicleSticker>()!;
        IStickerDescription description = StickerHelper.CreateStickerDescription();
        description.Operations.Add(Throw("Stickers/Star", Color.White, -0.5f, 0.35f));
        description.Operations.Add(Throw("Stickers/Gear", Color.Blue, 1.1f, 0.2f));
        livery.SetDescription(description);
        livery.UpdateGraphics();
        livery.GenerateSticker();
    }

    /// <summary>Projects an image onto the car's right side, and its mirror image onto the left side.</summary>
    private static StickerSymmetryOperation Throw(string picture, Color color, float along, float halfSize)
    {
        // Image name and colour go to the Left and Right resources separately, but one position
        // serves the whole operation. It starts at x = 3 and points along Vector3.Left, back
        // towards the car's middle.
        var both = new StickerSymmetryOperation();
        foreach (Rendering.Sticker.StickerResource resource in new[] { both.Left.Resource, both.Right.Resource })
        {
            resource.ResourceName = picture;
            resource.Color = color;
        }
        both.SetOrthoPosition(new Vector3(3f, 0.45f, along), Vector3.Left, Vector3.Up, halfSize, 0.1f, 100f);
        return both;
    }
}
