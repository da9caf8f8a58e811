/*
 * Puts together the grand prix level and registers it under SceneNames.GrandPrix. The mode and its
 * sequences are components of the level, so Build fetches two of them back by type to set their
 * references. The intro's cameras and skip button come from RaceFilm.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.GrandPrixInternals;

namespace Zorvik.Assets.Race;

/// <summary>A session of a grand prix, from the intro on the grid to the points.</summary>
internal sealed class GrandPrixScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<GrandPrixRaceMode>(content, SceneNames.GrandPrix)
            .With<GrandPrixCinematicIntroSequence>()
            .With<GrandPrixFirstTimeSequence>()
            .With<GrandPrixIntroSequence>()
            .With<GrandPrixRunSequence>()
            .With<GrandPrixFinishSequence>()
            .With<GrandPrixReplaySequence>()
            .With<GrandPrixResetSequence>();
        var mode = level.GetComponent<GrandPrixRaceMode>()!;
        mode._introCameraLibrary = content.From<RaceFilm, IntroCameraLibrary>(RaceFilm.Library);
        // The button belongs to the intro sequence, while the cameras and the result screen belong
        // to the mode.
        level.GetComponent<GrandPrixCinematicIntroSequence>()!._skipButtonTemplate = content
            .From<RaceFilm, SceneObject>(RaceFilm.Skip)
            .GetComponent<CinematicSkipButton>();
        mode._raceModeUITemplate = GrandPrixResultScreen.Make(level.Child("End").Deactivate());
        content.Scene(SceneNames.GrandPrix, level);
    }
}
