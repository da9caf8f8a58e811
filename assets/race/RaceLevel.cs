/*
 * Builds the scene objects that SingleRaceScene, TimeAttackScene and SandboxScene extend. Make
 * creates the level with the race mode component T, fills that mode's templates, music and views
 * from other content, then adds controls, effects and menus. Callers chain their sequence
 * components onto the returned level and register it as a scene themselves.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Racing.Rendering;
using Zorvik.UI;

namespace Zorvik.Assets.Race;

/// <summary>The objects that all race modes share: cameras, controls, screens and effects. Each mode adds its own sequences.</summary>
internal static class RaceLevel
{
    private const int MenuOrder = 5;

    public static SceneObject Make<T>(ContentOutput content, string name)
        where T : IRaceMode
    {
        SceneObject level = LevelRoot.Make<T>(name);
        QualityProfiles.Apply(level);
        level
            .Child("Reflections")
            .With<TrackReflectionManager>(static reflections =>
            {
                reflections._updateMode = ReflectionManagerMode.Attached;
                reflections._hideOpponentsInReflection = false;
            });
        var mode = level.GetComponent<T>()!;
        // With configures the component and returns the level, so GetOrAdd then fetches that same,
        // already configured RaceModeSettings for the mode.
        mode._settings = level
            .With<RaceModeSettings>(course =>
                course._markerGraphicsCollection = content.From<TimingPosts, RaceMarkerGraphicsCollection>(TimingPosts.Collection)
            )
            .GetOrAdd<RaceModeSettings>();
        mode._vehicleTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Player).GetComponent<Actor>();
        mode._aiTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Rival).GetComponent<Actor>();
        mode._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Race)];
        mode._musicStartLine = content.From<GameMusic, SoundClip>(GameMusic.StartLine);
        mode._leaderboardMusics = [content.From<GameMusic, SoundClip>(GameMusic.Result)];
        // The mode's own RaceType decides which displays are made. Only a derby gets one for the
        // time without a car.
        mode._viewSettings = RaceCameras.MakeViews(level, mode.RaceType);
        level.With<Sequencer>();
        // SingleRaceScene looks this component up on the level and hands it to its rewind, so it
        // must sit on the level itself.
        level.With<BadDrivingDetector>();

        SceneObject controls = level.Child("Controls");
        controls.GetOrAdd<CarControllerActionSetCreator>()._defaultBinding = ControlSheets.ForDriving(content);
        controls.GetOrAdd<RaceCamActionSetCreator>()._defaultBinding = RaceCameras.Controls(content);
        // Modes that implement IKivoRaceMode are told apart here by a type check on the component,
        // not by T.
        RaceLabels.AddTo(level, mode is IKivoRaceMode);
        RaceEffects.AddTo(level, content);
        CarVibrations.AddTo(level, content);
        HeadLights.AddTo(level);
        UiKit.Box(LevelRoot.Screen(level, MenuOrder), "Menus").SceneObject.AddComponent<RaceUIFlowManager>();
        return level;
    }
}
