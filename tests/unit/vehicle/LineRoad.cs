using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Ground with a racing line, on which cars can be placed. The ground is flat if no height is given.</summary>
internal sealed class LineRoad(RacingLine line, Func<float, float, float>? height = null)
{
    public readonly TrackMeshColliderToMaterial Plain = RoadCar.MakePlain(height: height);
    public RacingLine Line => line;

    /// <summary>Makes a straight road along z, from -800 to 900 m. It is 10 m wide, with 5 m of roadside on each side.</summary>
    public static LineRoad Straight() => new(Lines.Straight(-800f, 900f, roadSideWidth: 5f));

    public CarDynamics Add(Vector3 place, float headingInDeg = 0f, bool isHero = false)
    {
        CarDynamics car = RoadCar.MakeUnplaced(isHero);
        car.Analyzer.CreateRacingLineAnalyzer(
            line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        return RoadCar.Place(car, place, headingInDeg, Plain);
    }
}
