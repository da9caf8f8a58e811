/*
 * Assembles the level of a duel and registers it under SceneNames.Duel. RaceLevel makes the level
 * with its DuelRaceMode, the chain adds the sequences for its phases, and Build then fills in the
 * references they need, including two assets from RaceFilm.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.DuelInternals;

namespace Zorvik.Assets.Race;

/// <summary>A duel, from its intro with both cars to the reward.</summary>
internal sealed class DuelScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<DuelRaceMode>(content, SceneNames.Duel)
            .With<DuelCinematicIntroSequence>()
            .With<DuelFirstTimeSequence>()
            .With<DuelIntroSequence>()
            .With<DuelRunSequence>()
            .With<DuelFinishSequence>()
            .With<DuelReplaySequence>()
            .With<DuelResetSequence>();
        var mode = level.GetComponent<DuelRaceMode>()!;
        mode._introCameraLibrary = content.From<RaceFilm, IntroCameraLibrary>(RaceFilm.Library);
        level.GetComponent<DuelCinematicIntroSequence>()!._skipButtonTemplate = content
            .From<RaceFilm, SceneObject>(RaceFilm.Skip)
            .GetComponent<CinematicSkipButton>();
        // End is deactivated first, so the result screen built under it stays hidden until
        // something activates it.
        mode._raceModeUITemplate = DuelResultScreen.Make(level.Child("End").Deactivate());
        RaceDisplay.AddSyncDebugPanel(level);
        RaceDisplay.AddStartWait(level);
        content.Scene(SceneNames.Duel, level);
    }
}
