/*
 * Changes the look of a signed-in player's car, uploads it, and checks which changes the services
 * accept and keep. The paint rules go to the base class as part of the game's rules. Most tests go
 * through Try, which changes the local profile, uploads it and then downloads the player again.
 * Change edits the stored player as JSON, which allows states that the game itself wouldn't send,
 * such as values of other versions.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

/// <summary>Players paint their cars with what they own.</summary>
public sealed class PaintServiceTests()
    : SignedInTest(new GameRules { Areas = { [nameof(LiveryRules)] = JsonSerializer.SerializeToElement(CarPaintRecords.BuildRules()) } })
{
    // Looked up at each use, because a download can put other customization data into the player's
    // profile.
    private KivoPlayerVehicleCustomization Car => Player.CustomizationProfile.GetSelectedVehicleCustomization()!;

    // Liveries are searched before stickers, so a livery wins if both have the name. A name that
    // neither has throws an InvalidOperationException at Value.
    private static int Find(string name) =>
        (
            PaintedLivery.All.FirstOrDefault(livery => livery.Name == name)?.UniqueID
            ?? CarSticker.All.FirstOrDefault(sticker => sticker.Name == name)?.UniqueID
        )!.Value;

    [Fact]
    public void NewPlayersHaveADefaultCustomization()
    {
        Assert.Equal(DefaultCustomization.Livery, Car.MasterLiveryId);
        Assert.Equal(3, Car.MasterLiveryColorsIds.Count);
        Assert.Equal(3, Car.StickerCustomizations.Count);
        Assert.True(Upload());
        // Players of earlier versions had no livery.
        Change(static player =>
        {
            // An empty list and the ID -1 both stand for a missing livery. The default must then
            // appear in the customization profile and on the car itself.
            player["customizationProfile"]!["vehicleCustomizations"] = new JsonArray();
            player["vehicle"]!["currentCustomization"]!["masterLiveryUID"] = -1;
        });
        Assert.Equal(DefaultCustomization.Livery, Car.MasterLiveryId);
        Assert.Equal(DefaultCustomization.Livery, Player.Car.CurrentCustomization.MasterLiveryId);
    }

    [Fact]
    public void OnlyUnlockedLiveriesAndStickersAreAccepted()
    {
        Assert.True(Try(static car => car.UpdateMasterLiveryId(Find("Plain"))));
        // The look is stored in two places. The upload changes the customization profile, and the
        // car's current look has to follow.
        Assert.Equal(Find("Plain"), Player.Car.CurrentCustomization.MasterLiveryId);
        Assert.False(Player.CustomizationProfile.IsDirty());
        // Position 4 ends up at index 3 of the car's stickers, as the check after the refusals
        // shows. A new player has three stickers, so this goes beyond the default ones.
        Assert.True(Try(static car => car.UpdateStickerId(Find("Star"), 4)));
        // Each entry breaks one rule: an ID that isn't in the catalog, an item the player hasn't
        // unlocked, or a colour or sticker position that is out of range.
        Action<KivoPlayerVehicleCustomization>[] refused =
        [
            static car => car.UpdateMasterLiveryId(5),
            static car => car.UpdateMasterLiveryId(Find("Flames")),
            static car => car.UpdateMasterLiveryId(Find("Champion")),
            static car => car.UpdateMasterLiveryId(Find("Chevron")),
            static car => car.UpdateMasterLiveryColorId(999, 0),
            static car => car.UpdateStickerId(Find("Crown"), 1),
            static car => car.UpdateStickerId(Find("Star"), 999),
            static car => car.UpdateStickerColorId(999, 0, 1),
        ];
        foreach (Action<KivoPlayerVehicleCustomization> change in refused)
            Assert.False(Try(change));
        Assert.Equal(Find("Plain"), Player.Car.CurrentCustomization.MasterLiveryId);
        Assert.Equal(Find("Star"), Player.Car.CurrentCustomization.StickerCustomizations[3].StickerId);

        Change(static player =>
        {
            // The two edits unlock different things. The league makes "Chevron" available, and the
            // inventory entry makes "Flames" available. Both were refused above.
            player["ranking"]!["highestLeagueReached"] = 8;
            player["inventory"]!["Livery"] = new JsonArray(new JsonObject { [$"{Find("Flames")}"] = 1 });
        });
        Assert.True(Try(static car => car.UpdateMasterLiveryId(Find("Chevron"))));
        Assert.True(Try(static car => car.UpdateMasterLiveryId(Find("Flames"))));

        // A livery that was allowed once stays on the car.
        Change(static player => player["inventory"]!.AsObject().Remove("Livery"));
        // Sends "Flames" again although the player no longer owns it. Ownership must matter only
        // when the livery changes.
        Assert.True(Upload());
    }

    [Fact]
    public void UnsentCustomizationIsSentBeforeTheProfileUpdate()
    {
        Car.UpdateMasterLiveryId(Find("Plain"));
        Player.CustomizationProfile._SetDirty();
        // Starts sending without waiting for the end. The profile update that follows downloads
        // the player, so it would undo the new livery if it overtook this upload.
        Player.CustomizationProfile.SendChanges();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(Find("Plain"), Car.MasterLiveryId);
        Assert.Equal(Find("Plain"), Player.Car.CurrentCustomization.MasterLiveryId);
        Assert.False(Player.CustomizationProfile.IsDirty());
    }

    /// <summary>A later version may have stored more about a look and its stickers than this game sends.</summary>
    [Fact]
    public void RepaintedCarKeepsValuesOfALaterVersion()
    {
        Change(static player =>
        {
            JsonNode look = player["customizationProfile"]!["vehicleCustomizations"]![0]!;
            // Neither value is part of what this game uploads, so they survive only if the
            // services merge the upload into the stored look.
            look["title"] = "Comet";
            look["stickersCollection"]![1]!["size"] = 2;
        });
        Assert.True(Try(static car => car.UpdateMasterLiveryId(Find("Plain"))));
        Assert.Equal(Find("Plain"), Car.MasterLiveryId);
        Change(static player =>
        {
            JsonNode look = player["customizationProfile"]!["vehicleCustomizations"]![0]!;
            Assert.Equal("Comet", (string?)look["title"]);
            // Only the second sticker had a size. The nulls around it show that the value stayed
            // with its own sticker and wasn't moved or copied to the others.
            Assert.Equal([null, 2, null], look["stickersCollection"]!.AsArray().Select(static sticker => (int?)sticker!["size"]));
        });
    }

    /// <summary>Tries to change the car's look. Downloading the player's data at the end undoes a refused change.</summary>
    private bool Try(Action<KivoPlayerVehicleCustomization> change)
    {
        change(Car);
        // The result is kept before the download, which must succeed whether or not the change was
        // accepted.
        bool isAllowed = Upload();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        return isAllowed;
    }

    // Sends the profile even if nothing has changed, so a test can also ask whether the present
    // look is still accepted.
    private bool Upload() => SendRequest(new GSUpdateCustomizationRequest(Player.CustomizationProfile, null));
}
