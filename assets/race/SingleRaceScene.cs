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
        level.GetComponent<SingleRaceMode>()!._raceModeUITemplate = ResultScreen.Make(level.Child("End").Off());
        content.Scene(SceneNames.SingleRace, level);
    }
}
