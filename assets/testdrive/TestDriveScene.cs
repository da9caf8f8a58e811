using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Race;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Driving;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Assets;

/// <summary>The level of the test drive: a circuit, a few cars to choose from, and the road.</summary>
internal sealed class TestDriveScene : ContentPiece
{
    /// <summary>Menus lie over what the driver reads.</summary>
    private const int MenuOrder = 5;

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<TestDriveMode>(SceneNames.TestDrive);
        level.GetComponent<TestDriveMode>()!._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Race)];
        QualityProfiles.Apply(level);
        SceneObject eye = level.Child("Main camera").Tagged(Camera.MainTag);
        Camera camera = eye.Has<Camera>();
        camera._far = 3600f;
        eye.With<SunShadows>(shadows => (shadows._distance, shadows._resolution) = (95f, 2048)).With<ZorvikCamera>().With<SoundListener>();

        RaceEffects.AddTo(level, content);
        CarFeel.AddTo(level, content);
        SceneObject driving = level.Child("Driving");
        var drive = driving.Has<TestDrive>();
        drive._cars = [.. VehicleModels.Cars.Select(static car => car.Name)];
        drive._models = [.. drive._cars.Select(static (_, shape) => SeriesIds.GenericCar + shape)];
        drive._rivalModels = [.. SeriesTeams.All.Select(static team => SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam)];
        drive._template = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Player).GetComponent<Actor>()!;
        drive._rivalTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Rival).GetComponent<Actor>()!;
        drive._memoryTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Ghost).GetComponent<Actor>()!;
        drive._circuit = "Larkmoor";
        drive._controls = driving.Has<TouchController>();
        drive._controls._settings = DrivingHands.Make(content);
        drive._vibrations = driving.Has<CarVibrationController>();
        drive._views = driving.Has<RaceCamController>();
        driving.Has<RaceCamActionSetCreator>()._defaultBinding = RaceCameras.Controls(content);
        driving.Has<CarControllerActionSetCreator>()._defaultBinding = ControlSheets.ForDriving(content);
        drive._camera = eye.Has<DriveCamera>();
        drive._hud = DriveScreens.Hud(driving);
        drive._choice = DriveScreens.Choice(driving, drive, camera);
        drive._result = DriveScreens.Result(driving, drive.Restart);
        UiKit.Box(LevelRoot.Screen(level, MenuOrder), "Menus").SceneObject.AddComponent<DrivePause>();
        content.Scene(SceneNames.TestDrive, level);
    }
}
