/*
 * Shows the podium with made-up results, without running an event. Build prepares the managers,
 * the catalog and the surroundings, then hands the stage three winners made by Describe. Describe
 * packs a row of the table into JSON and lets EventWinner read it, so the winners pass through the
 * game's own parsing.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.WorldMap;
using Zorvik.Common;
using Zorvik.UI;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>The podium of an event: three winners with their cars, each under a card.</summary>
public sealed class WinnersPodium : VisualScene
{
    /// <summary>
    /// Best rank first. The third row has a markup tag in the name and a fraction in the points,
    /// which shows how the cards display both.
    /// </summary>
    private static readonly (int Rank, string Name, string Country, double Points)[] _winners =
    [
        (1, "Nightingale", "GB", 25),
        (2, "Mireille Daval", "FR", 14),
        (3, "Aiko <b>Harukawa", "JP", 8.5),
    ];

    public override string Shows => "the winners of an event on the podium, with their cars and cards";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 4f;

    public override void Build()
    {
        // The managers come first, because the next step already uses DatabaseManager.Instance.
        GameScreen.AddManagers();
        // Replace the car catalog. Its cars have parts that only exist in the whole game.
        Database.DatabaseManager.Instance.Catalogs.RemoveAll(static catalog => catalog is Catalog);
        CatalogGarage.Open();
        Daylight.Create(40f, 160f);
        AddCamera(new Vector3(0f, 3.4f, 13f), new Vector3(0f, 1.9f, 0f)).FieldOfView = 44f;
        Add("Ground", Shapes.Plane(300f, 300f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        var stage = new SceneObject("Stage");
        PodiumStage.MakeSteps().Transform.SetParent(stage.Transform);
        PodiumStage
            .Add(stage, Resources.Load<SceneObject>(VehicleTemplates.Menu)!.GetComponent<Actor>()!)
            .DisplayRacers(null, [.. Enumerable.Range(0, _winners.Length).Select(Describe)], null);
    }

    private static EventWinner Describe(int index)
    {
        (int rank, string name, string country, double points) = _winners[index];
        var json = new JSONClass();
        json[Keys.Rank.Value] = rank;
        json[Keys.PlayerNickname.Value] = name;
        json[Keys.LogAuthLogin.Value] = $"{rank}";
        json[Keys.Image.Value] = false;
        json[Keys.FlagCountryCode.Value] = country;
        json[Keys.Points.Value] = points;
        // The factor index + 1 puts the cars one team apart: the first winner gets Cars +
        // CarsPerTeam, the third Cars + 3 * CarsPerTeam.
        var car = new QuorProfile.QuorVehicleProfile { ModelDescUniqueID = SeriesIds.Cars + SeriesIds.CarsPerTeam * (index + 1) };
        // The car goes in as text, JSON within JSON, and not as a nested object.
        json[Keys.Vehicle.Value] = car.ToJSONString(ignoreDirty: true);
        var winner = new EventWinner();
        winner.SetFromJSON(json);
        return winner;
    }
}
