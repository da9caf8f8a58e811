using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Cars side by side on a strip of floor. Scrolling moves the camera along the row.</summary>
internal static class CarRow
{
    // Distance between two cars in metres, and canvas units per metre.
    private const float CarDistance = 7f;
    private const float UnitsPerMetre = 60f;

    private const float Page = CarDistance * UnitsPerMetre;
    private const float Height = 330f;

    /// <param name="box">Must be inactive, so that its components only start when everything is set up.</param>
    /// <param name="takesKeys">Whether the cars can be selected with the keyboard.</param>
    public static UIVehicleSelector3D Add(UiRect box, ContentOutput content, bool takesKeys)
    {
        var cars = box.SceneObject.AddComponent<UIVehicleSelector3D>();
        cars._vehicleActorTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Menu).GetComponent<Actor>()!;
        cars._vehicleSelectorParameters = content.Data<VehicleSelectorParameters>("Players' cars", static row =>
        {
            row._vehicleSelectorBaseCarDistance = CarDistance;
            row._vehicleSelectorUISnapSize = UnitsPerMetre;
            row._vehicleSelectorEndTurnAngle = 140f;
        });
        cars._soundPlayer = box.SceneObject.AddComponent<UISoundPlayer>();
        cars._soundScroll = MenuSounds.Rattle;
        UiRect view = UiKit.Box(box, "View").Fill();
        view.SceneObject.AddComponent<RawImage>();
        cars._postEffectImage = view.SceneObject.AddComponent<PostEffectImage>();
        // Reduces aliasing in small images of thin parts.
        cars._postEffectImage._superSamplingRatio = 2f;
        view.SceneObject.SetActive(false);

        // The scroll area is one cell wide, so that the selected car is centred.
        UiRect window = UiKit.Box(box, "Row").At(UiAnchor.MiddleCenter, 0f, 0f, Page, Height);
        var row = cars._scrollRectCar = window.SceneObject.AddComponent<ScrollRectSnap>();
        row._snapInterval = Page;
        row._nbElement = 0;
        row.Viewport = window;
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        // Hides the loading rings of the other cars.
        window.SceneObject.AddComponent<RectMask>();
        UiRect places = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, Height);
        row.Content = places;
        var cells = cars._content = places.SceneObject.AddComponent<GridLayoutGroupDynamic>();
        cells._scrollRect = row;
        cells._cellSize = new Vector2(Page, Height);
        cells._contentAlign = ContentAlign.First;
        cells._fitContentToCellSize = false;
        UiRect template = UiKit.Box(window, "Car").At(UiAnchor.MiddleCenter, 0f, 0f, Page, Height);
        var cell = template.SceneObject.AddComponent<UIVehicleSelectorItem3D>();
        if (!takesKeys)
            cell.Navigation = default;
        cell._ongoingLoadingTransform = UiKit.Spinner(template, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 64f, 64f).UiRect;
        template.SceneObject.SetActive(false);
        cells._itemTemplate = template.SceneObject;
        return cars;
    }

    /// <summary>Creates the floor under the cars, and the camera that shows them. The camera shows only objects in the given layer.</summary>
    /// <param name="angle">Horizontal field of view in degrees.</param>
    public static SceneObject AddCamera(SceneObject stage, string name, int layer, float angle)
    {
        SceneObject eye = Showroom.MakeCameraObject(
            stage.Child(name, new Vector3(0f, 1.7f, -9f), new Vector3(7.5f, 2.4f, 0f)),
            nearPlane: 0.3f
        );
        var camera = eye.GetComponent<Camera>()!;
        camera.CullingMask = 1 << layer;
        camera._background = UiStyle.Panel.WithAlpha(1f);
        eye.GetOrAdd<WideView>()._angle = angle;
        // Without post effects, no image of the cars would be rendered.
        eye.GetComponent<ZorvikCamera>()!._presence = PostEffectPresence.Required;
        Showroom.AddRunway(stage, width: 240f).Layer = layer;
        return eye;
    }
}
