/*
 * Shows a car whose livery is composed from sticker operations, while one more sticker keeps
 * moving over it. Build prepares the scene and orders the car, and Decorate runs once the car
 * reports that it is complete. Decorate generates the finished livery first and then adds the last
 * sticker as a pending operation. Hand holds that same operation object and changes its rectangle
 * in each frame. The star and its mask are computed textures that the patterned stickers share.
 */
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Visual.World;

/// <summary>A livery that is drawn from stickers. One sticker is still being placed.</summary>
public sealed class StickersOnACar : VisualScene
{
    public override string Shows => "a car whose livery is drawn from stickers. The last one is still being moved";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(3.6f, 2.8f, 3.6f), new Vector3(0f, 0.3f, 0.2f)).FieldOfView = 46f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        // Creates the manager only if there is none, and does so before the car that will need
        // stickers.
        _ = StickerResourceManager.Instance ?? new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        CatalogGarage.Make(VehicleTemplates.Menu, SeriesIds.GenericCar, Vector3.Zero, Quaternion.Identity).CreationCompleted += Decorate;
    }

    private static void Decorate(Actor car)
    {
        var livery = car.GetComponent<VehicleSticker>()!;
        var description = StickerHelper.CreateStickerDescription();
        // From top to bottom, the texture shows the car from above, from the right and from the left.
        description.Operations.Add(Place(new Rect(0f, 0f, 1f, 1f), Palette.Sea, Palette.Sea, isSolid: true));
        // Even stickers start at the top and odd ones at half height, each 0.1 further along:
        // number 3 is at (0.38, 0.5). They follow the solid base in the list, which covers the
        // whole texture.
        for (int i = 0; i < 9; i++)
            description.Operations.Add(Place(new Rect(0.08f + i * 0.1f, i % 2 * 0.5f, 0.14f, 0.45f), Palette.Sun, Palette.Paper));
        livery.SetDescription(description);
        livery.UpdateGraphics();
        livery.GenerateSticker();
        StickerOperation moved = Place(new Rect(0.5f, 0.6f, 0.1f, 0.2f), Palette.Signal, Palette.Night);
        // Added after the livery is generated, so this sticker is not part of the description and
        // can still move.
        livery.AddPendingOperation(moved);
        new SceneObject("Hand").AddComponent<Hand>().Sticker = moved;
    }

    /// <summary>
    /// A solid sticker uses plain white as picture and mask, so that it fills its rectangle. The
    /// second colour also serves as the third.
    /// </summary>
    private static StickerOperation Place(Rect rect, Color first, Color second, bool isSolid = false)
    {
        var operation = new StickerOperation();
        operation.Position.Rect = rect;
        operation.Resource.StickerTexture = isSolid ? Texture.White : _star;
        operation.Resource.StickerMask = isSolid ? Texture.White : _rings;
        operation.Resource.Color0 = first;
        operation.Resource.Color1 = second;
        operation.Resource.Color2 = second;
        return operation;
    }

    /// <summary>
    /// A star with five points, whose outline swings between 0.32 and 0.92 of the half width. The
    /// factor 40 softens the edge over 0.025: along a point, where the outline is at 0.92, a
    /// distance of 0.9 gives an alpha of 0.8.
    /// </summary>
    private static readonly Texture _star = Picture.Compute("Star", 128, 128, static (x, y) =>
    {
        float away = new Vector2(x - 0.5f, y - 0.5f).Length * 2f;
        float edge = 0.62f + 0.3f * MathF.Cos(MathF.Atan2(y - 0.5f, x - 0.5f) * 5f);
        return Color.White.WithAlpha(Maths.Clamp01((edge - away) * 40f));
    });

    /// <summary>
    /// Pure green within 0.35 of the half width and pure red outside it, with a hard border.
    /// </summary>
    private static readonly Texture _rings = Picture.Compute("Rings", 128, 128, static (x, y) =>
        new Vector2(x - 0.5f, y - 0.5f).Length * 2f < 0.35f ? new Color(0f, 1f, 0f) : new Color(1f, 0f, 0f)
    );

    private sealed class Hand : Component
    {
        public StickerOperation Sticker { get; set; } = null!;

        /// <summary>
        /// Assigns a whole new rectangle, in which only x changes: it swings between 0.25 and 0.65.
        /// </summary>
        protected override void OnFrame() => Sticker.Position.Rect = new Rect(0.45f + 0.2f * MathF.Sin(Clock.GameTime), 0.6f, 0.1f, 0.2f);
    }
}
