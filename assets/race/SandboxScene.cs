/*
 * Builds the sandbox scene from the shared race level, adds the sequences of SandboxRaceMode and
 * the developers' table of rivals, and registers it under the same name that the level was made
 * with. Additions to the level belong before that registration.
 */
using Zorvik.Race.Sandbox;
using Zorvik.Race.Sandbox.SandboxInternals;

namespace Zorvik.Assets.Race;

/// <summary>Races for developers, which run automatically.</summary>
internal sealed class SandboxScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<SandboxRaceMode>(content, SceneNames.Sandbox)
            .With<SandboxCinematicIntroSequence>()
            .With<SandboxFirstTimeSequence>()
            .With<SandboxIntroSequence>()
            .With<SandboxRunSequence>()
            .With<SandboxFinishSequence>()
            .With<SandboxReplaySequence>()
            .With<SandboxResetSequence>();
        RivalsTable.AddTo(level);
        content.Scene(SceneNames.Sandbox, level);
    }
}
