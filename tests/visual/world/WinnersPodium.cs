using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.UI;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>Three winners of an event with their cars, each under a card.</summary>
public sealed class WinnersPodium : VisualScene
{
    private const float Step = 0.45f, Between = 4.6f;

    /// <summary>From the left.</summary>
    private static readonly (int Rank, string Name, string Country, double Points)[] _winners =
        [(2, "Mireille Daval", "FR", 14), (1, "Nightingale", "GB", 25), (3, "Aiko <b>Harukawa", "JP", 8.5)];

    public override string Shows => "the winners of an event on the podium, with their cars and cards";
    public override bool NeedsContent => true;
    public override float PictureTime => 4f;

    public override void Build()
    {
        GameScreen.AddManagers();
        // The cars of the database find their parts only in the whole game.
        Database.DatabaseManager.Instance.Catalogs.RemoveAll(static catalog => catalog is Catalog);
        CatalogGarage.Open();
        Daylight.Create(40f, 160f);
        AddCamera(new Vector3(0f, 3.4f, 13f), new Vector3(0f, 1.9f, 0f)).FieldOfView = 44f;
        Add("Ground", Shapes.Plane(300f, 300f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        var podium = new SceneObject("Podium").AddComponent<UIPodiumView>();
        List<EventWinner> winners = [];
        for (int i = 0; i < _winners.Length; i++)
        {
            podium._podiumRacers.Add(MakePlace(i));
            winners.Add(Describe(i));
        }
        podium.DisplayRacers(null, winners, null);
    }

    private static PodiumRacer MakePlace(int index)
    {
        float height = (4 - _winners[index].Rank) * Step, x = (1 - index) * Between;
        Add("Step", Shapes.Box(Between - 0.3f, height, 6.4f, 0.08f), Paint(index == 1 ? UiStyle.Gold : UiStyle.Raised), new Vector3(x, height * 0.5f, 0f));
        var place = new SceneObject($"Place {_winners[index].Rank}").AddComponent<PodiumRacer>();
        place.Transform.Position = new Vector3(x, height, 0f);
        (place._actorParent, place._actorTemplate) = (place.Transform, Resources.Load<SceneObject>(VehicleTemplates.Menu)!.GetComponent<Actor>()!);
        place._podiumRacerAR = MakeCard(place.Transform);
        return place;
    }

    private static PodiumRacerAR MakeCard(Transform place)
    {
        var sign = new SceneObject("Card") { Layer = Layers.Ui }.AddComponent<Canvas>();
        sign.Mode = CanvasMode.World;
        sign.Transform.SetParent(place, keepWorldPlace: false);
        (sign.Transform.LocalPosition, sign.Transform.LocalEulerAngles) = (new Vector3(0f, 2.2f, 0f), new Vector3(0f, 180f, 0f));
        (sign.Transform.LocalScale, ((UiRect)sign.Transform).SizeDelta) = (Vector3.One * 0.008f, new Vector2(460f, 130f));
        Image ground = UiKit.Panel(sign, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        sign.SceneObject.SetActive(false);
        var card = sign.SceneObject.AddComponent<PodiumRacerAR>();
        card._portrait = UiKit.Shape(ground, null, Color.White, "Flag").At(UiAnchor.TopLeft, 28f, -18f, 54f, 36f);
        card._textRank = UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 100f, -10f, 120f, 52f);
        card._textPoints = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Good, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -30f, -10f, 120f, 52f);
        card._textNickname = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 24f, 12f, 410f, 50f);
        sign.SceneObject.SetActive(true);
        return card;
    }

    private static EventWinner Describe(int index)
    {
        (int rank, string name, string country, double points) = _winners[index];
        var json = new JSONClass();
        (json[Keys.Rank.Value], json[Keys.PlayerNickname.Value], json[Keys.LogAuthLogin.Value]) = (rank, name, $"{rank}");
        (json[Keys.Image.Value], json[Keys.FlagCountryCode.Value], json[Keys.Points.Value]) = (false, country, points);
        var car = new QuorProfile.QuorVehicleProfile { ModelDescUniqueID = SeriesIds.Cars + SeriesIds.CarsPerTeam * (index + 1) };
        json[Keys.Vehicle.Value] = car.ToJSONString(ignoreDirty: true);
        var winner = new EventWinner();
        winner.SetFromJSON(json);
        return winner;
    }
}
