/*
 * Shows a menu car with the sticker debugger attached, which holds one finished operation and one
 * that is still pending. The scene, the catalog and the sticker manager are set up first, and the
 * sticker work waits in the car's CreationCompleted handler.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Visual.World;

/// <summary>The developers' tool for placing test images on a car.</summary>
public sealed class LiveryTool : UiScene
{
    public override string Shows => "a car with a test image, and a second one that is still being placed. Buttons and sliders change them";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        AddEvents();
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(3.6f, 2.8f, 3.6f), new Vector3(0f, 0.3f, 0.2f)).FieldOfView = 46f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        // Uses the manager that exists already and creates one only when there is none.
        _ = StickerResourceManager.Instance ?? new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        CatalogGarage.Make(VehicleTemplates.Menu, SeriesIds.GenericCar, Vector3.Zero, Quaternion.Identity).CreationCompleted +=
            static car =>
            {
                car.GetComponent<VehicleSticker>()!.DebugGenerateSticker();
                var tool = car.SceneObject.AddComponent<StickerDebugger>();
                // The finished image is put in the description before Initialize is called, and
                // the pending one is added after it.
                tool.Description.Operations.Add(Sticker.CreateDebugDescription().Operations[0]);
                tool.Initialize();
                tool.AddPendingOperation(StickerOperationType.Base);
                // The pending operation is cast to the type named by the alias above, to reach its
                // position and resource. Another type would throw here.
                var placed = (StickerOperation)tool.PendingOperation!;
                placed.Position.Rect = new Rect(0.45f, 0.1f, 0.25f, 0.3f);
                placed.Resource.Color0 = Color.Cyan;
            };
    }
}
