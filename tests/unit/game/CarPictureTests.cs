/*
 * Checks how car images are requested, taken, stored and refreshed. Requests go to
 * VehicleSnapshotHelpers.LoadSnapshot, which answers through RecordPicture into a list, while the
 * savegame holds the stored image bytes under the car's unique ID. The tests compare both sides,
 * and they plant damaged or one-byte images to tell whether a new one was written. Each test
 * starts in the main menu, because the constructor launches the game first.
 */
using Database;
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.Racing.Rendering;
using Zorvik.Savegame;
using Zorvik.Vehicle;
using static GameManager;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.Tests.Game;

/// <summary>The images of cars in menus.</summary>
public sealed class CarPictureTests : ShippedGameTest
{
    /// <summary>
    /// Answers in the order they arrive, with a null picture for a failed request. xUnit creates a
    /// new instance for each test, so the list starts empty.
    /// </summary>
    private readonly List<(int Car, Sprite? Picture)> _results = [];

    public CarPictureTests()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    [Fact]
    public void CarPictureIsTakenAndStoredUnlessOneIsShipped()
    {
        Load(SeriesIds.Cars, QuorVehicleProfile.NoUniqueID);
        Assert.False(Saves.DoesSnapshotExist(QuorVehicleProfile.NoUniqueID));
        Load(SeriesIds.Cars, 42);
        // Covers both answers so far, so the shipped image and the freshly taken one must have the
        // same size.
        Assert.All(_results, static answer => Assert.Equal((512, 256), (answer.Picture!.Texture.Width, answer.Picture.Texture.Height)));
        Assert.Equal(LoadResult.Success, Saves.LoadCarSnapshot(out byte[]? stored, 42));

        // Half of the bytes can't be decoded. The next request must report that, still answer with
        // a picture, and store it again.
        Saves.SaveCarSnapshot(stored![..(stored.Length / 2)], 42);
        Load(SeriesIds.Cars, 42);
        ExpectError("can't be read");
        Assert.NotNull(_results[^1].Picture);
        Saves.LoadCarSnapshot(out byte[]? anew, 42);
        // The bytes must match exactly, so taking a picture of the same car has to give the same
        // result each time.
        Assert.Equal(stored, anew);
    }

    [Fact]
    public void CarPictureRequestsAreAnsweredInOrder()
    {
        foreach (int car in new[] { 1, 2, 3 })
        {
            QuorVehicleProfile profile = Make(SeriesIds.Cars + car, car);
            // There is no such car.
            if (car == 2)
                profile.ModelDescUniqueID = 5;
            VehicleSnapshotHelpers.LoadSnapshot(profile, RecordPicture);
        }
        Await(() => _results.Count == 3, "three pictures");
        // The failed request is answered with null in its turn and doesn't hold up the third.
        Assert.Equal([(1, true), (2, false), (3, true)], _results.Select(static answer => (answer.Car, answer.Picture is not null)));
        ExpectError("no car 5");

        // When a game mode ends, its pending requests are dropped. The next game mode can request images again.
        VehicleSnapshotHelpers.LoadSnapshot(Make(SeriesIds.Cars, 4), RecordPicture);
        VehicleSnapshotHelpers.LoadSnapshot(Make(SeriesIds.Cars, 5), RecordPicture);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        // Only car 5 is checked, since car 4 was first in line and may have been answered before
        // the mode ended.
        Assert.DoesNotContain(_results, static answer => answer.Car == 5);
        _results.Clear();
        Load(SeriesIds.Cars, 6);
        Assert.NotNull(_results.Single().Picture);
    }

    [Fact]
    public void NewPaintUpdatesTheCarsPictureButNotItsReflections()
    {
        CarViewer garage = Scenes.FindComponent<MainMenuPlayerGarage>()!;
        Await(() => garage.CurrentActor is { IsCreationComplete: true }, "the player's car");
        Actor car = garage.CurrentActor!;
        // The car's present paint is applied again below, so the refresh depends on applyToProfile
        // and not on a change of colour.
        PaintDescription paint = car.PaintsByTarget[PaintTarget.BodyPrimary].Description!;
        int id = car.Profile!.UniqueID;
        // The car's card in the garage shows the image, too.
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        GarageCarItem? card = null;
        // Each try assigns the card anew, so the one kept is the marked card that already has a
        // picture.
        Await(
            () =>
                (card = Scenes.FindComponents<GarageCarItem>().FirstOrDefault(static card => card._ownMark.ActiveSelf))
                    is { _picture.Sprite: not null },
            "the card of the player's car"
        );
        Sprite old = card!._picture.Sprite!;

        // A single byte serves as a marker. If it is still there after 60 frames, no picture was
        // stored; anything longer is a new one.
        Saves.SaveCarSnapshot([1], id);
        car.SwitchPaint(paint, applyToProfile: false);
        StepFrames(60);
        Assert.Equal([1], ReadStored());

        Material material = car.GetComponentsInChildren<Renderer>()
            .SelectMany(static renderer => renderer.SharedMaterials)
            .First(static material => material!.HasProperty(ReflectionManager.CubeMapProperty))!;
        // The reflection texture and the layer are noted before the picture is taken, as the car
        // in the garage must have the same ones afterwards.
        Texture? mirrored = material.GetTexture(ReflectionManager.CubeMapProperty);
        int layer = car.HierarchyObject!.Layer;
        car.SwitchPaint(paint, applyToProfile: true);
        Await(() => ReadStored().Length > 1, "a new picture");
        Assert.Same(mirrored, material.GetTexture(ReflectionManager.CubeMapProperty));
        Assert.Equal(layer, car.HierarchyObject.Layer);
        // The open card must switch to the new sprite without the page being opened again.
        Assert.NotSame(old, card._picture.Sprite);

        // No image is taken of a hidden car.
        Saves.SaveCarSnapshot([1], id);
        car.SceneObject.SetActive(false);
        car.SwitchPaint(paint, applyToProfile: true);
        StepFrames(60);
        Assert.Equal([1], ReadStored());

        // A failed load gives an empty array, which neither equals the marker nor ends the wait
        // for a longer image.
        byte[] ReadStored() => Saves.LoadCarSnapshot(out byte[]? stored, id) == LoadResult.Success ? stored! : [];
    }

    private static QuorVehicleProfile Make(int model, int id)
    {
        QuorVehicleProfile profile = DatabaseManager
            .Instance.GetCatalog<Catalog>()!
            .FindModelDescription(model)!
            .CreateDefaultProfile(randomPaint: false);
        // Stored images are found by this ID, so tests choose it to keep their cars apart.
        profile.UniqueID = id;
        return profile;
    }

    private void Load(int model, int id)
    {
        // Waits for one more answer than before. An earlier request still pending would end the
        // wait too soon, so none should be open when this is called.
        int before = _results.Count;
        VehicleSnapshotHelpers.LoadSnapshot(Make(model, id), RecordPicture);
        Await(() => _results.Count > before, "a picture");
    }

    private void RecordPicture(QuorVehicleProfile? car, Sprite? picture) => _results.Add((car!.UniqueID, picture));
}
