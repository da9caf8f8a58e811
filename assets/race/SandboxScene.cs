using Zorvik.Race.Sandbox;
using Zorvik.Race.Sandbox.SandboxInternals;

namespace Zorvik.Assets.Race;

/// <summary>Races that developers have driven by themselves.</summary>
internal sealed class SandboxScene : ContentPiece
{
    public override void Build(ContentOutput content) => content.Scene(SceneNames.Sandbox,
        RaceLevel.Make<SandboxRaceMode>(content, SceneNames.Sandbox).With<SandboxCinematicIntroSequence>().With<SandboxFirstTimeSequence>()
            .With<SandboxIntroSequence>().With<SandboxRunSequence>().With<SandboxFinishSequence>().With<SandboxReplaySequence>()
            .With<SandboxResetSequence>());
}

/// <summary>One car alone on a circuit, without rules.</summary>
internal sealed class CarTrialScene : ContentPiece
{
    public override void Build(ContentOutput content) =>
        content.Scene(SceneNames.CarTrial, RaceLevel.Make<RaceDebug>(content, SceneNames.CarTrial));
}
