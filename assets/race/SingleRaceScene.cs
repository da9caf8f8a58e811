/*
 * Completes the shared race level for SingleRaceMode and registers it as a scene. Build adds the
 * sequences first, because the skip button is then assigned to one of them. The intro and its
 * button come from RaceFilm, the result screen from ResultScreen, and the rewind gets the level's
 * detector of bad driving.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.SingleInternals;
using Zorvik.Race;

namespace Zorvik.Assets.Race;

/// <summary>A single race, from the intro on the grid to the results.</summary>
internal sealed class SingleRaceScene : ContentPiece
{
    /// <summary>
    /// One below the order of the menus in RaceLevel.
    /// </summary>
    private const int RewindOrder = 4;

    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<SingleRaceMode>(content, SceneNames.SingleRace)
            .With<SingleCinematicIntroSequence>()
            .With<SingleFirstTimeSequence>()
            .With<SingleIntroSequence>()
            .With<SingleRunSequence>()
            .With<SingleFinishSequence>()
            .With<SingleReplaySequence>()
            .With<SingleResetSequence>();
        var mode = level.GetComponent<SingleRaceMode>()!;
        mode._introCameraLibrary = content.From<RaceFilm, IntroCameraLibrary>(RaceFilm.Library);
        level.GetComponent<SingleCinematicIntroSequence>()!._skipButtonTemplate = content
            .From<RaceFilm, SceneObject>(RaceFilm.Skip)
            .GetComponent<CinematicSkipButton>();
        // The template's parent is inactive, so the result screen can't appear in the level before
        // the race ends.
        mode._raceModeUITemplate = ResultScreen.Make(level.Child("End").Deactivate());
        var rewind = UiKit.Box(LevelRoot.Screen(level, RewindOrder), "Rewind").SceneObject.AddComponent<Rewind>();
        rewind._badDrivingDetector = level.GetComponent<BadDrivingDetector>();
        content.Scene(SceneNames.SingleRace, level);
    }
}
