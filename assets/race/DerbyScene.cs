using Zorvik.Assets.Screens;
using Zorvik.Race;
using Zorvik.Race.DerbyInternals;

namespace Zorvik.Assets.Race;

/// <summary>The scene of a race for one player, or for up to four players on a split screen.</summary>
internal sealed class DerbyScene : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        SceneObject level = RaceLevel
            .Make<DerbyMode>(content, SceneNames.Derby)
            .With<DerbyFirstTimeSequence>()
            .With<DerbyIntroSequence>()
            .With<DerbyRunSequence>()
            .With<DerbyFinishSequence>()
            .With<DerbyResetSequence>();
        level.GetComponent<DerbyMode>()!._raceModeUITemplate = DerbyResult.Make(level.Child("End").Deactivate());
        content.Scene(SceneNames.Derby, level);
    }
}
