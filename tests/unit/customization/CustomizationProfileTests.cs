using Zorvik.Common;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Customization;

/// <summary>The customization of the player's cars.</summary>
public sealed class CustomizationProfileTests : GameTest
{
    private readonly KivoPlayerCustomizationProfile _profile = new();

    private static JSONNode Describe(string cars) =>
        JSONNode.Parse($$"""{ "customizationProfile": { "vehicleCustomizations": [{{cars}}], "selectedVehicleCustomization": "3" } }""")!;

    private static string Car(int livery, string more = "") =>
        $$"""{ "UID": 7, "masterLiveryUID": "{{livery}}", "masterLiveryColorsUIDs": [4, "9"]{{more}} }""";

    [Fact]
    public void FirstVehicleCustomizationIsSelected()
    {
        Assert.True(_profile.SetFromJSON(Describe($$"""{ "UID": 1, "masterLiveryUID": 5 }, {{Car(2)}}, {{Car(3)}}""")));
        Assert.Equal(2, _profile.VehicleCustomizations.Count);
        Assert.Equal(0, _profile.SelectedVehicleCustomization);
        Assert.Equal(2, _profile.GetSelectedVehicleCustomization()!.MasterLiveryId);
        Assert.Equal(
            """{"vehicleCustomizations":[{"UID":"7","masterLiveryUID":"2","masterLiveryColorsUIDs":["4","9"],"stickersCollection":[]},{"UID":"7","masterLiveryUID":"3","masterLiveryColorsUIDs":["4","9"],"stickersCollection":[]}],"selectedVehicleCustomization":"0"}""",
            $"{_profile.ToJSONString(ignoreDirty: false)}"
        );
        Assert.False(_profile.SetFromJSON(new JSONClass()));
        ExpectError("retrieve customization profile");
        Assert.Null(_profile.GetSelectedVehicleCustomization());
        Assert.False(_profile.SetFromJSON(new JSONClass { ["customizationProfile"] = new JSONClass() }));
        ExpectError("retrieve customizations");
    }

    [Fact]
    public void StickersAndColorsChangePerLocation()
    {
        _profile.SetFromJSON(Describe(Car(2)));
        KivoPlayerVehicleCustomization car = _profile.GetSelectedVehicleCustomization()!;
        car.UpdateStickerColorId(colorId: 5, colorIndex: 1, stickerLocationId: 6);
        car.UpdateStickerId(8, 6);
        car.UpdateMasterLiveryColorId(1, colorIndex: 2);
        Assert.Equal(8, car.StickerCustomizations[0].StickerId);
        Assert.Single(car.StickerCustomizations);
        Assert.Equal([-1, 5], car.StickerCustomizations[0].StickerColorsIds);
        Assert.Equal([4, 9, 1], car.MasterLiveryColorsIds);
        Assert.True(_profile.IsStickerPlaced(8, -1));
        Assert.False(_profile.IsStickerPlaced(8, 1));
        Assert.False(_profile.IsStickerPlaced(9, 0));
        car.RemoveStickers();
        Assert.False(_profile.IsStickerPlaced(8, 0));
    }

    [Fact]
    public void UnsentCustomizationIsKeptWhenTheProfileIsRead()
    {
        _profile.SetFromJSON(Describe(Car(2)));
        _profile.GetSelectedVehicleCustomization()!.UpdateMasterLiveryId(3);
        _profile._SetDirty();
        Assert.True(_profile.SetFromJSON(Describe(Car(2))));
        Assert.Equal(3, _profile.GetSelectedVehicleCustomization()!.MasterLiveryId);
        _profile._CleanDirty();
        Assert.True(_profile.SetFromJSON(Describe(Car(2))));
        Assert.Equal(2, _profile.GetSelectedVehicleCustomization()!.MasterLiveryId);
    }

    [Fact]
    public void LiveryPresetsAreStoredPerLivery()
    {
        _profile.UpdateLiveryPreset();
        _profile.SetFromJSON(Describe(Car(2)));
        for (int color = 5; color < 7; color++)
        {
            _profile.GetSelectedVehicleCustomization()!.UpdateMasterLiveryColorId(color, 0);
            _profile.UpdateLiveryPreset();
        }
        _profile.SaveLocalData();

        var later = new KivoPlayerCustomizationProfile();
        later.SetFromJSON(Describe(Car(4)));
        Assert.Equal(0, later.TryGetLiveryPreset(2)!.UniqueID);
        Assert.Null(later.TryGetLiveryPreset(4));
        Assert.Equal([6, 9], later.TryGetLiveryPreset(2)!.MasterLiveryColorsIds);
        foreach (string damaged in new[] { "{}", "[{", "12" })
        {
            Preferences.SetText(KivoPlayerCustomizationProfile.LIVERY_PRESETS_KEY, damaged);
            later.LoadLiveryPresets();
            Assert.Null(later.TryGetLiveryPreset(2));
            Assert.True(new KivoPlayerCustomizationProfile().SetFromJSON(Describe(Car(2))));
        }
    }

    [Fact]
    public void UnknownCarsCannotBeCustomized()
    {
        Assert.False(KivoCustomizationHelpers.IsCustomizable(5));
        Assert.False(KivoCustomizationHelpers.IsGenericCar(5));
        Assert.True(KivoCustomizationHelpers.IsSpecialGenericCar(64454));
        Assert.False(KivoCustomizationHelpers.AreStickersAllowedOnLivery(31000));
        Assert.Null(KivoCustomizationHelpers.GetPlayerBanner(new KivoPlayerProfile()));
        int updateCount = 0;
        void Count() => updateCount++;
        KivoCustomizationHelpers.LiveriesUpdatedTrigger += Count;
        KivoCustomizationHelpers.LiveriesUpdatedTrigger += Count;
        KivoCustomizationHelpers.OnLiveryPurchasedFromStore();
        Assert.Equal(1, updateCount);
    }
}
