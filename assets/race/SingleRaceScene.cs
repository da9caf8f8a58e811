using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.SingleInternals;

namespace Zorvik.Assets.Race;

/// <summary>A single race, from the film of the grid to the results.</summary>
internal sealed class SingleRaceScene : ContentPiece
{
    public override void Build(ContentOutput content) => content.Scene(SceneNames.SingleRace,
        RaceLevel.Make<SingleRaceMode>(content, SceneNames.SingleRace).With<SingleCinematicIntroSequence>().With<SingleFirstTimeSequence>()
            .With<SingleIntroSequence>().With<SingleRunSequence>().With<SingleFinishSequence>().With<SingleReplaySequence>()
            .With<SingleResetSequence>());
}
