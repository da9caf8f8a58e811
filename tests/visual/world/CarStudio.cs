/*
 * Lets a user pick any catalog car and change its parts and paints. AddCars builds the searchable
 * list and AddDress the panel of choices, and Build connects their events: a picked model goes to
 * ShowCar, while a chosen part or paint goes to the car in _car. ShowCar replaces that car and,
 * when the new one is complete, fills the panel from it. The catalog must be in the database
 * before the first car is made.
 */
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Visual.World;

/// <summary>A studio for selecting and customizing any car.</summary>
internal sealed class CarStudio : UiScene
{
    /// <summary>
    /// Set in Build before the first ShowCar, whose callback uses it.
    /// </summary>
    private StudioCustomizationUI _dress = null!;
    /// <summary>
    /// The car on show. Null only until Build calls ShowCar, which is why the event handlers can
    /// use it without a check.
    /// </summary>
    private Actor? _car;

    public override string Shows => "a car studio: search for a car by class or name, select it, and change its parts and paints";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 3f;

    public override void Build()
    {
        AddEvents();
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(4.2f, 2.6f, 4.2f), new Vector3(0f, 0.4f, 0f)).FieldOfView = 50f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        new SceneObject("Database").AddComponent<Database.DatabaseManager>().Catalogs.Add(MakeCatalog());
        // Creates a sticker manager only if there isn't one yet.
        _ = StickerResourceManager.Instance ?? new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        Canvas screen = UiKit.Screen();
        StudioCarPickUI cars = AddCars(screen);
        _dress = AddDress(screen);
        cars.onModelPicked.AddListener(model => ShowCar(model.UniqueID));
        // Reads _car when the event fires, so the choice goes to the car on show then, not to the
        // first one. The profile is left out of the change.
        _dress.onPartChosen.AddListener(part => _car!.SwitchParts([part], applyToProfile: false));
        _dress.onPaintChosen.AddListener(paint => _car!.SwitchPaint(paint, applyToProfile: false));
        ShowCar(SeriesIds.GenericCar);
        cars._inputFieldCarSearch.BeginEdit();
    }

    /// <summary>Returns a catalog with more choice than in the game: every car can also have the other cars' parts, and more paints.</summary>
    private static Catalog MakeCatalog()
    {
        Catalog catalog = CarMakers.MakeCatalog();
        VehicleCatalogData data = VehicleRecords.Build();
        // One counter runs through the parts and paints of all cars, so no two added records share
        // an id.
        int id = 900000;
        foreach (Description car in data.Descriptions.Values)
        {
            // The path of the first part tells which model the car is. Its own model is skipped
            // below, as the car already has those parts. A car without parts would throw here.
            string own = car.PartDescriptions.First().BundlePath;
            // The level follows the model's position in the list, and a skipped model still uses
            // up its level. For a car whose own model comes first, the added parts start at level
            // 2.
            foreach ((int level, (string name, _, _)) in VehicleModels.Cars.Index())
            {
                foreach (CarPartPlan plan in CarPartPlan.All)
                    if (!own.Contains(name, StringComparison.OrdinalIgnoreCase))
                    {
                        car.SetPartDescription(
                            new PartDescription(id++)
                            {
                                Name = name,
                                PartTypeUID = (int)plan.Type,
                                BundlePath = plan.PathOf(name),
                                Level = level + 1,
                            }
                        );
                    }
            }
            // Adds four wheel paints per car at levels 1 to 4. The third, for example, is Sea at
            // level 3 with the name "Paint 3".
            foreach ((int level, Color color) in new[] { Palette.Signal, Palette.Sun, Palette.Sea, Palette.Plum }.Index())
            {
                var paint = new PaintDescription(id++, PaintTarget.WheelPrimary) { Level = level + 1 };
                // The cast depends on the paint target chosen above, so check it when you change
                // the target.
                var settings = (PaintPrimarySettings)paint.PaintSettings;
                settings.ColorA = color;
                settings.ColorB = color;
                settings.Name = $"Paint {level + 1}";
                car.SetPaintDescription(paint);
            }
        }
        // The data goes in only after all additions, and the event follows it, so listeners find
        // the complete catalog.
        catalog.SetDatabaseData(data);
        catalog.RaiseLoadedEvent();
        return catalog;
    }

    private void ShowCar(int model)
    {
        // Removes the previous car, as both would stand at the same place.
        if (_car != null)
            Engine.EngineObject.Destroy(_car.SceneObject);
        _car = CatalogGarage.Make(VehicleTemplates.Menu, model, Vector3.Zero, Quaternion.Identity, hasDriver: false);
        _car.CreationCompleted += car =>
        {
            // Must come first: the items used below are those for this car. They need at least two
            // part items and, in the first paint target, three paints.
            _dress.Display(car);
            // Select another part and another paint.
            _dress.PartItems[1]._choiceSlider!.Value = 1f;
            _dress.PaintItems[0].PaintItems[2]._button!.Clicked.Invoke();
        };
    }

    private static StudioCarPickUI AddCars(Canvas screen)
    {
        UiRect box = UiKit.Box(screen, "Cars").At(UiAnchor.TopLeft, 40f, -40f, 460f, 1000f);
        // Inactive until the last field is set, so the list doesn't start with missing references.
        box.SceneObject.SetActive(false);
        var cars = box.SceneObject.AddComponent<StudioCarPickUI>();
        cars._inputFieldCarSearch = UiKit.Field(box, "A, B1, name or maker").At(UiAnchor.TopLeft, 0f, 0f, 460f, 60f);
        ScrollView list = UiKit.List(box, out VerticalLayout column).At(UiAnchor.TopLeft, 0f, -72f, 460f, 900f);
        cars._shownPanelOnSearch = list.SceneObject;
        cars._gridlayout = column.UiRect;
        // The item that serves as a template sits in a box outside the layout and is switched off,
        // so it neither shows nor takes up room in the list.
        Image ground = UiKit.Panel(UiKit.Box(box, "Templates").OutsideLayout(), UiStyle.Raised, name: "Car").Sized(height: 56f);
        var item = ground.SceneObject.AddComponent<StudioCarPickUICarItem>();
        item._button = UiKit.Control<Button>(ground);
        item._tintedBackground = UiKit.Shape(ground, null, UiStyle.Line, "Class").At(UiAnchor.MiddleLeft, 8f, 0f, 10f, 40f);
        item._carNameText = UiKit.Text(ground, UiStyle.Plain, "").Fill(32f);
        ground.SceneObject.SetActive(false);
        cars._gridlayoutChildTemplate = item;
        box.SceneObject.SetActive(true);
        return cars;
    }

    private static StudioCustomizationUI AddDress(Canvas screen)
    {
        Image ground = UiKit.Panel(screen, UiStyle.Panel, name: "Parts").At(UiAnchor.TopRight, -30f, -30f, 560f, 780f);
        VerticalLayout column = UiKit.Column(ground).Fill(24f, 20f, 24f, 20f);
        var dress = column.SceneObject.AddComponent<StudioCustomizationUI>();
        // Templates get a box of their own beside the panel, so they don't count as rows of its
        // column. Each is switched off once its fields are set.
        UiRect templates = UiKit.Box(screen, "Templates");

        VerticalLayout part = UiKit.Column(templates, 4f);
        dress._partItemTemplate = part.SceneObject.AddComponent<StudioCustomizationUIPartItem>();
        dress._partItemTemplate._textPartTypeName = UiKit.Text(part, UiStyle.Small, "", UiStyle.Gold).Sized(height: 28f);
        dress._partItemTemplate._textPartName = UiKit.Text(part, UiStyle.Plain, "").Sized(height: 32f);
        dress._partItemTemplate._choiceSlider = UiKit.Slider(part, 0f).Sized(height: 40f);
        part.SceneObject.SetActive(false);

        VerticalLayout row = UiKit.Column(templates, 4f);
        StudioCustomizationUIPaintTarget target = row.SceneObject.AddComponent<StudioCustomizationUIPaintTarget>();
        dress._paintTargetItemTemplate = target;
        target._textPaintTarget = UiKit.Text(row, UiStyle.Small, "", UiStyle.Gold).Sized(height: 28f);
        target._textPaintName = UiKit.Text(row, UiStyle.Plain, "").Sized(height: 32f);
        target._paintItemsParent = UiKit.Row(row, 6f).Sized(height: 48f).UiRect;
        // The negative margins let the frame reach 4 units beyond the row on each side. Outside
        // the layout, it doesn't push the other elements down.
        target._selectionFrame = UiKit.Shape(row, UiShapes.Outline, UiStyle.Text, "Chosen").Fill(-4f, -4f, -4f, -4f).OutsideLayout().UiRect;
        // Kept out of the row that will hold the paints, so that row starts empty. The same image
        // is both the button and the surface that shows the colour.
        Image swatch = UiKit.Panel(templates, Color.White, name: "Paint").Sized(40f, 40f);
        target._paintItemTemplate = swatch.SceneObject.AddComponent<StudioCustomizationUIPaintItem>();
        target._paintItemTemplate._coloredImage = swatch;
        target._paintItemTemplate._button = UiKit.Control<Button>(swatch);
        swatch.SceneObject.SetActive(false);
        row.SceneObject.SetActive(false);
        return dress;
    }
}
