/*
 * Completes the shared race level for TimeAttackMode and registers it as a scene. Unlike the
 * single race, it adds no cinematic intro, replay or rewind, but it gives the mode a ghost car.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Screens;
using Zorvik.Race;
using Zorvik.Race.TimeAttackInternals;

namespace Zorvik.Assets.Race;

/// <summary>A time attack: the player alone against the clock.</summary>
internal sealed class TimeAttackScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<TimeAttackMode>(content, SceneNames.TimeAttack)
            .With<TimeAttackFirstTimeSequence>()
            .With<TimeAttackIntroSequence>()
            .With<TimeAttackRunSequence>()
            .With<TimeAttackFinishSequence>()
            .With<TimeAttackResetSequence>();
        var mode = level.GetComponent<TimeAttackMode>()!;
        // The inactive parent keeps the result template from showing or running during the attack.
        mode._raceModeUITemplate = TimeAttackResult.Make(level.Child("End").Deactivate());
        mode._ghostTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Ghost).GetComponent<Actor>();
        content.Scene(SceneNames.TimeAttack, level);
    }
}
