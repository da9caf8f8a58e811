/*
 * Shows one car that stays in place and a row of three that two buttons create and destroy. The
 * rear car comes from MainMenuActorLoader, so it isn't among the instantiator's LoadedActors,
 * which Rows moves. The buttons call ActorInstantiator directly, and Rows reads its list each
 * frame, so neither button has to trigger a new layout.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>A viewer for developers of car models.</summary>
public sealed class ModelsOnShow : VisualScene
{
    private const float Apart = 3.2f;

    public override string Shows => "cars of certain models that two buttons load and remove. The car behind them stays";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        Daylight.Create(40f, 200f);
        AddCamera(new Vector3(5f, 3.2f, 9f), new Vector3(0f, 0.4f, 0f)).FieldOfView = 42f;
        Add("Ground", Shapes.Plane(400f, 400f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        Actor template = Resources.Load<SceneObject>(VehicleTemplates.Menu)!.GetComponent<Actor>()!;
        var place = new SceneObject("Behind");
        place.Transform.Position = new Vector3(-1f, 0f, -6f);
        new MainMenuActorLoader(new QuorVehicleProfile { ModelDescUniqueID = SeriesIds.GenericCar }).Load(template, place.Transform);

        var maker = new SceneObject("Maker").AddComponent<ActorInstantiator>();
        // The template and the model ids are set before the buttons exist, so a press finds both
        // in place.
        maker._actorTemplate = template;
        maker._vehicleModelUIDs = [SeriesIds.Cars, SeriesIds.Cars + 3, SeriesIds.Cars + 6];
        // Rows has to share the scene object with the instantiator, because it finds it with
        // GetComponent.
        maker.SceneObject.AddComponent<Rows>();
        Canvas screen = UiKit.Screen();
        AddButton("InstantiateActors", -300f, maker.InstantiateActors);
        AddButton("DestroyActors", -350f, maker.DestroyActors);

        void AddButton(string name, float y, Action pressed) =>
            UiKit.Button(screen, name).At(UiAnchor.TopRight, -60f, y, 360f, 46f).Clicked.AddListener(pressed);
    }

    /// <summary>Lines the cars up, because all are created at the same position.</summary>
    private sealed class Rows : Component
    {
        protected override void OnFrame()
        {
            IReadOnlyList<Actor> cars = GetComponent<ActorInstantiator>()!.LoadedActors;
            // With i from 0 to 2, the cars stand at x = -3.2, 0 and 3.2. The offset of 1 centres
            // exactly three cars, so a different number of ids needs a different offset. An empty
            // list moves nothing.
            for (int i = 0; i < cars.Count; i++)
                cars[i].Transform.LocalPosition = new Vector3((i - 1) * Apart, 0f, 0f);
        }
    }
}
