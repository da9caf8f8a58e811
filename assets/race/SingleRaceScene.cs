using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.SingleInternals;
using Zorvik.UI;

namespace Zorvik.Assets.Race;

/// <summary>What a single race brings to its circuit: the mode, its steps, cameras and screens.</summary>
internal sealed class SingleRaceScene : ContentPiece
{
    private const int MenuOrder = 5;

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<SingleRaceMode>(SceneNames.SingleRace);
        QualityProfiles.Apply(level);
        var mode = level.GetComponent<SingleRaceMode>()!;
        mode._settings = level.Has<RaceModeSettings>();
        mode._vehicleTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Player).GetComponent<Actor>();
        mode._aiTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Rival).GetComponent<Actor>();
        mode._viewSettings = RaceCameras.MakeViews(level);
        level.With<Sequencer>().With<SingleCinematicIntroSequence>().With<SingleFirstTimeSequence>().With<SingleIntroSequence>()
            .With<SingleRunSequence>().With<SingleFinishSequence>().With<SingleReplaySequence>().With<SingleResetSequence>();

        SceneObject controls = level.Child("Controls");
        controls.Has<CarControllerActionSetCreator>()._defaultBinding = ControlSheets.ForDriving(content);
        controls.Has<RaceCamActionSetCreator>()._defaultBinding = RaceCameras.Controls(content);
        UiKit.Box(LevelRoot.Screen(level, MenuOrder), "Menus").SceneObject.AddComponent<RaceUIFlowManager>();
        content.Scene(SceneNames.SingleRace, level);
    }
}
