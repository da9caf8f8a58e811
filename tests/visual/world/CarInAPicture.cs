/*
 * Shows a catalog car inside a UI view. The car turns on the spot through Turntable, while a
 * separate camera looks at it and is handed to the view as its source. The catalog has to be open
 * before the car is made.
 */
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Visual.World;

/// <summary>A 3D object on a UI screen, as used for a podium or a car that is for sale.</summary>
public sealed class CarInAPicture : VisualScene
{
    public override string Shows => "a rotating car in a UI image, drawn by its own camera";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        CatalogGarage
            .Make(VehicleTemplates.Menu, SeriesIds.GenericCar, Vector3.Zero, Quaternion.Identity)
            .SceneObject.AddComponent<Turntable>();

        Camera eye = AddCamera(new Vector3(4.2f, 2.2f, 4.2f), new Vector3(0f, 0.4f, 0f));
        eye.FieldOfView = 40f;
        Canvas screen = UiKit.Screen();
        // The screen stays inactive until the view has its camera.
        screen.SceneObject.SetActive(false);
        UiKit.Backdrop(screen);
        screen.View(1100f, 760f).At(UiAnchor.MiddleCenter, 0f, 0f, 1100f, 760f)._camera = eye.SceneObject.AddComponent<ZorvikCamera>();
        screen.SceneObject.SetActive(true);
    }

    private sealed class Turntable : Component
    {
        /// <summary>
        /// The angle follows from the time, not from the frame count: 80 degrees at the screenshot,
        /// a full turn in 9 seconds.
        /// </summary>
        protected override void OnFrame() => Transform.Rotation = Quaternion.Euler(0f, 40f * Clock.GameTime, 0f);
    }
}
