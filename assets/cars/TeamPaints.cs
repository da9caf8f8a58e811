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
            content.Resource(TeamColors.PathOf(i), CarModel.PaintOf(VehicleModels.LiveryOf(SeriesTeams.All[i]), Fineness));
    }
}
