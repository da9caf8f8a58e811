using Zorvik.Assets.Screens;
using Zorvik.Race;
using Zorvik.Race.TimeAttackInternals;

namespace Zorvik.Assets.Race;

/// <summary>The player alone against the clock.</summary>
internal sealed class TimeAttackScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel.Make<TimeAttackMode>(content, SceneNames.TimeAttack).With<TimeAttackFirstTimeSequence>()
            .With<TimeAttackIntroSequence>().With<TimeAttackRunSequence>().With<TimeAttackFinishSequence>().With<TimeAttackResetSequence>();
        level.GetComponent<TimeAttackMode>()!._raceModeUITemplate = TimeAttackResult.Make(level.Child("End").Off());
        content.Scene(SceneNames.TimeAttack, level);
    }
}
