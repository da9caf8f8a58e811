/*
 * Starts the game's catalog, player and sticker services, then shows the academy's car in several
 * paint jobs. Build makes one car and one Painter for each entry of Cars, and the Painter applies
 * the look once its car is ready. Derived scenes supply the entries and the camera through Cars
 * and Look. RepaintedLiveries keeps the grid of PaintedLiveries and replaces only the colours.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Rendering.Sticker;
using Zorvik.Servers;

namespace Zorvik.Visual.World;

/// <summary>The academy's car in various paint jobs.</summary>
internal abstract class PaintShopCars : VisualScene
{
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 4f;

    /// <summary>
    /// Gives for each car its look, its position on the ground and its turn about the vertical axis
    /// in degrees.
    /// </summary>
    protected abstract IEnumerable<(KivoPlayerVehicleCustomization Look, Vector3 Place, float Turn)> Cars { get; }

    public override void Build()
    {
        StaticConstructorAttribute.Initialize();
        GameScreen.AddManagers();
        Database.DatabaseManager.Instance.GetCatalog<Catalog>()!.RaiseLoadedEvent();
        GameScreen.AddPlayer();
        // Current is used without a null check, so AddPlayer has to come first. The profile is
        // filled from a newly created player, which gives each run the same kind of start.
        KivoPlayerProfile.Current!.CustomizationProfile.SetFromJSON(JSONNode.Parse(Players.CreateNew().ToJsonString()));
        // Makes a manager only if there is none yet, and does so before a Painter can ask for
        // stickers.
        _ = StickerResourceManager.Instance ?? new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        Daylight.Create(40f, 150f);
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        Look();
        foreach ((KivoPlayerVehicleCustomization look, Vector3 place, float turn) in Cars)
        {
            new SceneObject("Painter")
                .AddComponent<Painter>()
                .Begin(CatalogGarage.Make(VehicleTemplates.Menu, SeriesIds.GenericCar, place, Quaternion.Euler(0f, turn, 0f)), look);
        }
    }

    /// <summary>Adds the camera.</summary>
    protected abstract void Look();

    /// <summary>Applies a paint job after the car is complete, because the game first applies the player's own paint job.</summary>
    private sealed class Painter : Component
    {
        /// <summary>
        /// Both fields are set by Begin, which Build calls right after adding the component, before
        /// OnFrame reads them.
        /// </summary>
        private Actor _car = null!;
        private KivoPlayerVehicleCustomization _look = null!;

        public void Begin(Actor car, KivoPlayerVehicleCustomization look)
        {
            _car = car;
            _look = look;
        }

        protected override void OnFrame()
        {
            // Tries again on the next frame until the car is complete and has its customizer.
            if (!_car.IsCreationComplete || _car.GetComponent<KivoCustomizer>() is not { } customizer)
                return;
            customizer.TryApplyVehicleCustomization(_look);
            // The look is applied again on each frame until stickers can be generated. Only then
            // does the component switch itself off, so the last application is one made just
            // before that check succeeded.
            if (customizer.CanGenerateSticker())
                Enabled = false;
        }
    }
}

/// <summary>Each livery in its default colours.</summary>
internal class PaintedLiveries : PaintShopCars
{
    private const int Columns = 5;

    public override string Shows => "every livery of the academy's car in its default colours, with the driver's number";

    protected override IEnumerable<(KivoPlayerVehicleCustomization, Vector3, float)> Cars =>
        PaintedLivery.All.Select(
            (livery, i) =>
            {
                // Livery 7 stands in column 7 % 5 = 2 and row 7 / 5 = 1, which gives x 0 and z
                // -5.4. The columns run from x -10.4 to 10.4.
                var look = new KivoPlayerVehicleCustomization(livery.UniqueID, ColorsOf(livery));
                if (livery.TakesStickers)
                    foreach (int place in DefaultCustomization.NumberPlaces)
                        look.UpdateStickerId(DefaultCustomization.NumberSticker + 1, place);
                return (look, new Vector3((i % Columns - 2f) * 5.2f, 0f, -(i / Columns) * 5.4f), 62f);
            }
        );

    /// <summary>
    /// Copies the colours into a new list, so the look does not share one with the livery.
    /// </summary>
    protected virtual List<int> ColorsOf(PaintedLivery livery) => [.. livery.Colors];

    protected override void Look() => AddCamera(new Vector3(0f, 11f, 13f), new Vector3(0f, 0f, -6f)).FieldOfView = 46f;
}

/// <summary>Each livery with its default colours replaced.</summary>
internal sealed class RepaintedLiveries : PaintedLiveries
{
    private static readonly int[] _paints = [.. LiveryColors.Ids];

    public override string Shows => "every livery of the academy's car in other colours, some of them matte or metallic";

    /// <summary>
    /// Fills every colour place, even those the livery has no default for. The remainder keeps the
    /// index inside the array: livery 2 at place 1 gives 10 + 9 + 15 = 34, which would be index 14
    /// of 20 paints. Neighbouring places are 9 paints apart and neighbouring liveries 5.
    /// </summary>
    protected override List<int> ColorsOf(PaintedLivery livery) =>
        [
            .. Enumerable
                .Range(0, MasterLiveryDescription.MAX_COLORS_COUNT)
                .Select(place => _paints[(livery.Id * 5 + place * 9 + 15) % _paints.Length]),
        ];
}

/// <summary>Every sticker slot with each kind of sticker.</summary>
internal sealed class StickersInAllPlaces : PaintShopCars
{
    public override string Shows => "a square, a wide and a text sticker in every slot of the academy's car, from both sides";

    /// <summary>
    /// Makes two rows of three cars at x -5.6, 0 and 5.6. The second row stands 3.4 further back
    /// and is turned the opposite way, so it shows the other flank.
    /// </summary>
    protected override IEnumerable<(KivoPlayerVehicleCustomization, Vector3, float)> Cars =>
        from side in Enumerable.Range(0, 2)
        from kind in Enumerable.Range(0, 3)
        select (MakeLook(kind), new Vector3(kind * 5.6f - 5.6f, 0f, side * -3.4f), side == 0 ? 78f : -78f);

    protected override void Look() => AddCamera(new Vector3(0f, 5.5f, 8.4f), new Vector3(0f, 0f, -1.9f)).FieldOfView = 48f;

    private static KivoPlayerVehicleCustomization MakeLook(int kind)
    {
        string[] names = kind switch
        {
            0 => ["Target", "Crown", "Shield"],
            1 => ["Arrow", "Flag", "Wings"],
            _ => ["Name", "Number_Round", "Name_Classic"],
        };
        var look = new KivoPlayerVehicleCustomization(DefaultCustomization.Livery + 1, [LiveryColors.Sea]);
        // Slots take the names in pairs: 0 and 1 get the first, 2 and 3 the second, 4 and 5 the
        // third, and 6 starts over. Each name must exist in CarSticker.All, because the result is
        // used without a null check.
        foreach ((int i, int place) in StickerPlaces.Ids.Index())
            look.UpdateStickerId(Array.Find(CarSticker.All, sticker => sticker.Name == names[i / 2 % names.Length])!.UniqueID, place);
        return look;
    }
}
