using Zorvik.Assets.Series;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;

namespace Zorvik.Assets.Cars;

/// <summary>Driver numbers in a readable colour for each livery, and their positions on the cars.</summary>
internal sealed class CarNumbersOnLiveries : ContentPiece
{
    private const string Folder = "vehicles/numbers/";
    private const int Numbers = 100;

    private static IEnumerable<(int Model, Livery Livery)> Cars =>
        [
            (KivoCustomizationHelpers.SpecialGenericCar, VehicleModels.Cars[0].Livery),
            .. VehicleModels.Cars.Select(static (car, shape) => (SeriesIds.GenericCar + shape, car.Livery)),
            .. SeriesTeams.All.SelectMany(static team =>
                Enumerable
                    .Range(0, SeriesIds.CarsPerTeam)
                    .Select(i => (SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam + i, VehicleModels.LiveryOf(team)))
            ),
        ];

    public override void Build(ContentOutput content)
    {
        foreach (Livery livery in Cars.Select(static car => car.Livery).DistinctBy(PathOf))
        {
            BundleWriter numbers = content.Bundle(PathOf(livery));
            for (int number = 0; number < Numbers; number++)
                numbers.Add($"number{number}", LiverySheet.DrawNumber(number, livery.SideNumber, livery.NoseNumber));
        }
    }

    public static void AddTo(KivoCustomizationCatalogData records)
    {
        foreach ((int model, Livery livery) in Cars)
        {
            KivoOfficialCarCustomizationDescription car = records.AddOfficialCarCustoDesc(
                records.Description!.OfficialCarsCustoDescs.Count
            );
            car._workName = livery.Team;
            car._modelDescUID = model;
            car._stickersData.Add(
                new()
                {
                    _workName = "Number",
                    _resourcePath = new ResourcePath(PathOf(livery), "number"),
                    _stickerLocations = [.. LiverySheet.NumberPlaces.Select(MakePlace)],
                }
            );
        }
    }

    private static string PathOf(Livery livery)
    {
        return $"{Folder}{ToHex(livery.SideNumber)}{ToHex(livery.NoseNumber)}";

        static string ToHex(Color32 color) => $"{color.R:x2}{color.G:x2}{color.B:x2}";
    }

    private static KivoOfficialCarStickerLocationData MakePlace((Rect Place, Rect Part) each, int id) =>
        new()
        {
            _stickerLocationDesc = new BaseStickerLocationDescription
            {
                _id = id + 1,
                _uvOrigin = each.Place.Min,
                _uvSize = each.Place.Size,
            },
            _stickerUvOrigin = each.Part.Position,
            _stickerUvSize = each.Part.Size,
        };
}
