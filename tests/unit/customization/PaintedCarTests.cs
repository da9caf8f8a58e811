using Vehicle;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Customization;

/// <summary>The player's painted car, in the garage and on the road.</summary>
public sealed class PaintedCarTests : ShippedGameTest
{
    private const int Flames = DefaultCustomization.Livery + 8;
    private const int Star = DefaultCustomization.NumberSticker + 6;
    private const int Bolt = DefaultCustomization.NumberSticker + 7;
    private const int Name = DefaultCustomization.NumberSticker + 3;

    private static KivoPlayerVehicleCustomization Look =>
        KivoPlayerProfile.Current!.CustomizationProfile.GetSelectedVehicleCustomization()!;
    private static Actor Car => Scenes.FindComponent<MainMenuPlayerGarage>()!.CurrentActor!;

    [Fact]
    public void CarShowsTheSelectedLiveryAndStickers()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => Shows(Car, DefaultCustomization.Livery), "the first look");
        var customizer = Car.GetComponent<KivoCustomizer>()!;
        string number = $"{KivoPlayerProfile.Current!.Number}";
        Assert.Equal([number, number, number], FindNumbers(Car));

        Look.UpdateMasterLiveryId(Flames);
        Look.RemoveStickers();
        Look.UpdateStickerId(Star, 4);
        Look.UpdateStickerId(Name, 1);
        customizer.UpdateGraphics();
        Await(static () => Shows(Car, Flames) && Drawn(Car).Length == 4, "flames, a star and a name");
        Assert.Equal("star", Drawn(Car)[0]);

        // A sticker whose image can't be loaded is removed, and the others don't wait for it.
        KivoCustomizer.GetStickerDesc(Bolt)!._texturePath.AssetPath = "nothing";
        Look.UpdateStickerId(Bolt, 4);
        Look.UpdateStickerId(Star, 5);
        Look.UpdateStickerId(-1, 1);
        customizer.UpdateGraphics();
        Await(static () => Drawn(Car) is ["star"], "the star alone");

        // A profile from a newer version of the game may contain an unknown livery.
        Look.UpdateMasterLiveryId(999);
        customizer.UpdateGraphics();
        Assert.Equal(CustomizationType.FixedStickers, customizer.GetCustomizationType());
        Await(() => FindNumbers(Car) is [var shown, _, _] && shown == number, "the academy's usual look");
        Assert.Equal(0f, ColorOf(Car).A);

        CheckRivalLivery();
        Look.UpdateMasterLiveryId(Flames);
        customizer.UpdateGraphics();
        SingleRaceMode race = BeginSingleRace("Larkmoor", SegmentType.RaceStart);
        Await(() => race.IsRaceStarted, "the start");
        Await(() => Shows(race.MainRacer!.Actor!, Flames), "the flames on the road");
        Assert.All(race.Racers.Where(racer => racer != race.MainRacer), static racer => Assert.Equal(0f, ColorOf(racer.Actor!).A));
    }

    /// <summary>Checks that the rival's car only counts as loaded when its livery is there.</summary>
    private static void CheckRivalLivery()
    {
        JSONNode json = JSONNode.Parse(Players.CreateNew().ToJsonString())!;
        json["UID"] = "rival";
        json["nickname"] = "Grace";
        json["shortName"] = "GRA";
        json["number"] = 47;
        json["vip"] = false;
        json["vehicle"]!["currentCustomization"]!["masterLiveryUID"] = Flames;
        var rival = new KivoPublicPlayerProfile();
        Assert.True(rival.SetFromJSON(json));
        MatchMaker.Instance.OpponentProfile = rival;
        MatchMakerRivalGarage garage = Scenes.FindComponent<MatchMakerRivalGarage>()!;
        garage.LoadOpponentCar(rival);
        Await(() => garage.IsCarLoaded, "the rival's car");
        garage.ShowChassis();
        Actor car = Scenes.FindComponents<Actor>().Single(static actor => actor.ActorType == ActorType.RivalGarage);
        Assert.True(Shows(car, Flames));
        Assert.Equal(["47", "47", "47"], FindNumbers(car));
        garage.HideChassis();
    }

    private static string[] Drawn(Actor car) =>
        [
            .. car.GetComponent<VehicleSticker>()!
                .Description.Operations.ConvertAll(static operation =>
                    ((Zorvik.Kivo.Rendering.Sticker.StickerOperation)operation).Resource.StickerTexture?.Name.ToLowerInvariant() ?? ""
                ),
        ];

    private static bool Shows(Actor car, int livery) =>
        car is { IsCreationComplete: true }
        && ColorOf(car).A > 0f
        && BlockOf(car)
            .GetTexture("_MainTex")
            ?.Name.Equals(KivoCustomizer.GetLiveryDesc(livery)!.WorkName, StringComparison.OrdinalIgnoreCase) == true;

    private static Color ColorOf(Actor car) => BlockOf(car).GetColor("_Color1");

    private static PropertyBlock BlockOf(Actor car)
    {
        var block = new PropertyBlock();
        car.GetComponent<VehicleSticker>()!.Receivers[0].GetPropertyBlock(block);
        return block;
    }
}
