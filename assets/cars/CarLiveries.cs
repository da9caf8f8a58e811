using Zorvik.Assets.Series;

namespace Zorvik.Assets.Cars;

/// <summary>The liveries of the catalog: in full size, and smaller for AI drivers, ghosts and split-screen races.</summary>
internal sealed class CarLiveries : ContentPiece
{
    private const float SmallFineness = 0.5f;

    public override void Build(ContentOutput content)
    {
        foreach (CarPlan car in VehicleModels.Cars)
            Add(car.Name, car.Livery);
        foreach (TeamPlan team in SeriesTeams.All)
            Add(team.ShortName, VehicleModels.LiveryOf(team));

        void Add(string name, Livery livery)
        {
            content.Bundle(BundlePaths.CarLiveries + name, LiverySheet.Paint(livery));
            content.Bundle($"{BundlePaths.CarLiveries}{name}_small", LiverySheet.Paint(livery, SmallFineness));
        }
    }
}
