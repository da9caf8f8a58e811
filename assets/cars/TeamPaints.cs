using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Driving;

namespace Zorvik.Assets;

/// <summary>The colours of all teams for the cars of rivals. The models take turns, and each has a pattern of its own.</summary>
internal sealed class TeamPaints : ContentPiece
{
    private const float Fineness = 0.5f;

    public override void Build(ContentOutput content)
    {
        for (int i = 0; i < SeriesTeams.All.Length; i++)
        {
            TeamPlan team = SeriesTeams.All[i];
            LiveryPattern pattern = VehicleModels.Cars[i % VehicleModels.Cars.Length].Livery.Pattern;
            content.Resource(TeamColors.PathOf(i), CarModel.PaintOf(
                new Livery(team.ShortName, team.Main, team.Second, team.Accent, team.First.Number, pattern), Fineness));
        }
    }
}
