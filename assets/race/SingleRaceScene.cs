using Zorvik.Assets.Screens;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.SingleInternals;

namespace Zorvik.Assets.Race;

/// <summary>A single race, from the film of the grid to the results.</summary>
internal sealed class SingleRaceScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel.Make<SingleRaceMode>(content, SceneNames.SingleRace).With<SingleCinematicIntroSequence>()
            .With<SingleFirstTimeSequence>().With<SingleIntroSequence>().With<SingleRunSequence>().With<SingleFinishSequence>()
            .With<SingleReplaySequence>().With<SingleResetSequence>();
        var mode = level.GetComponent<SingleRaceMode>()!;
        mode._introCameraLibrary = content.From<RaceFilm, IntroCameraLibrary>(RaceFilm.Library);
        level.GetComponent<SingleCinematicIntroSequence>()!._skipButtonTemplate =
            content.From<RaceFilm, SceneObject>(RaceFilm.Skip).GetComponent<CinematicSkipButton>();
        mode._raceModeUITemplate = ResultScreen.Make(level.Child("End").Off());
        content.Scene(SceneNames.SingleRace, level);
    }
}
