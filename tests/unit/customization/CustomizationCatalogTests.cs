/*
 * Checks the built-in customization catalog and the rules of its description classes. The first
 * two tests take the records from Gamertags.BuildRecords, look for broken references and send them
 * through the database serializer. The others build small descriptions by hand to cover colours,
 * sticker locations, lookups, removal and purchase data. IDs tie it all together: they are
 * dictionary keys, references between descriptions and the item IDs used for sale.
 */
using Database;
using Purchase;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Texts;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Tests.Customization;

/// <summary>The customization that is on offer for cars.</summary>
public sealed class CustomizationCatalogTests : GameTest
{
    [Fact]
    public void CatalogRefersOnlyToExistingColorsAndTexts()
    {
        KivoCustomizationDescription all = Gamertags.BuildRecords().Description!;
        // The key repeats the ID stored in the entry. If they differed, a lookup by key would
        // return something that calls itself by another ID.
        Assert.All(all.MasterLiveriesDescs, static entry => Assert.Equal(entry.Key, entry.Value.UniqueID));
        Assert.All(all.StickersDescs, static entry => Assert.Equal(entry.Key, entry.Value.UniqueID));
        // Liveries and stickers live in separate dictionaries but must not share an ID.
        Assert.Empty(all.MasterLiveriesDescs.Keys.Intersect(all.StickersDescs.Keys));
        Assert.All(all.MasterLiveriesDescs.Values, livery =>
        {
            Assert.Equal(MasterLiveryDescription.MAX_COLORS_COUNT, livery.GetDefaultColorsIds().Count);
            // Negative IDs stand for no colour, so only the others must exist in the livery
            // palette. Stickers are checked against a palette of their own.
            Assert.All(livery.ColorsIds.SelectMany(static ids => ids).Where(static id => id >= 0), id =>
                Assert.True(KivoCustomizationDescription.ContainsColor(id, all.MasterLiveryColorsDescs))
            );
            Assert.Contains(livery._localizedName!.Identifier, GameTexts.Ids);
        });
        Assert.All(all.StickersDescs.Values, sticker =>
        {
            // Entries beyond DefaultColorsCount aren't looked up, since they don't have to name a
            // colour.
            Assert.All(sticker.DefaultColorsIds.Take(sticker.DefaultColorsCount), id =>
                Assert.True(KivoCustomizationDescription.ContainsColor(id, all.StickersColorsDescs))
            );
            Assert.Contains(sticker._localizedName!.Identifier, GameTexts.Ids);
        });
        // Each character of a text has its own location ID.
        List<int> places =
        [
            .. all.StickersLocationsDescs.SelectMany(static place =>
                Enumerable.Range(place.AlphaNumericStickerLocation.Id, place.AlphaNumericStickerLocation.MaxCharacters).Prepend(place.Id)
            ),
        ];
        // A place uses its own ID and a run of consecutive ones for its characters: a run that
        // starts at 20 with 3 characters takes 20, 21 and 22. A clash would make two places
        // indistinguishable.
        Assert.Distinct(places);
        Assert.All(all.StickersLocationsDescs, static place =>
        {
            // Both corners must lie strictly inside the 0-1 range of the texture, without touching
            // its edges.
            Vector2 end = place.UvOrigin + place.UvSize;
            Assert.True(place.CanUseAlphaNumeric);
            Assert.True(place.UvOrigin.X > 0f && place.UvOrigin.Y > 0f);
            Assert.True(end.X < 1f && end.Y < 1f);
        });
    }

    /// <summary>
    /// Writes the catalog as DTD text and reads it again, so a field that the serializer skips or
    /// can't restore shows up as a difference.
    /// </summary>
    [Fact]
    public void CustomizationCatalogIsReadBackFromTheDatabase()
    {
        var stored = new Database.Database();
        KivoCustomizationCatalogData data = Gamertags.BuildRecords();
        stored._databaseData.Add(data);
        KivoCustomizationDescription read = (
            (KivoCustomizationCatalogData)DtdTools.Deserialize<Database.Database>(DtdTools.Serialize(stored))!._databaseData[0]!
        ).Description!;
        KivoCustomizationDescription written = data.Description!;
        // The entries read back are new objects, so these comparisons need descriptions that
        // compare by value.
        Assert.Equal(written.MasterLiveriesDescs, read.MasterLiveriesDescs);
        Assert.Equal(written.StickersDescs, read.StickersDescs);
        Assert.Equal(written.StickersLocationsDescs, read.StickersLocationsDescs);
        Assert.Equal(written.MasterLiveryColorsDescs, read.MasterLiveryColorsDescs);
        Assert.Equal(written.OfficialCarsCustoDescs, read.OfficialCarsCustoDescs);
        Assert.Equal(written.Configuration, read.Configuration);
        // Only the number of badges is compared, not their contents.
        Assert.Equal(written.GamerTagsBadgesDescs.Count, read.GamerTagsBadgesDescs.Count);
    }

    /// <summary>
    /// The default is the first ID of each colour list. An empty or missing list gives -1, so there
    /// are three entries even for a livery without lists. ValidColorsListCount leaves out lists
    /// that are empty or hold just -1, hence 2 in the first two cases.
    /// </summary>
    [Fact]
    public void LiveriesHaveThreeDefaultColors()
    {
        (int[][] Colors, int Count, int[] Usual)[] cases =
        [
            (
                [
                    [3, 4],
                    [-1],
                    [6],
                ],
                2,
                [3, -1, 6]
            ),
            (
                [
                    [3, 4],
                    [],
                    [6],
                ],
                2,
                [3, -1, 6]
            ),
            ([], 0, [-1, -1, -1]),
        ];
        foreach ((int[][] colors, int count, int[] usual) in cases)
        {
            var livery = new MasterLiveryDescription(12) { _colorsIds = [.. colors.Select(static ids => ids.ToList())] };
            Assert.Equal(count, livery.ValidColorsListCount);
            Assert.Equal(usual, livery.GetDefaultColorsIds());
        }
        // With no liveries to choose from, the result is null rather than an exception.
        Assert.Null(new KivoCustomizationDescription().GetRandomLivery());
    }

    /// <summary>
    /// The named IDs are exceptions for AllExcept and the whole choice for OnlySelected. An empty
    /// list therefore allows all places in the first case and none in the second.
    /// </summary>
    [Fact]
    public void StickersCanOnlyBeAppliedAtTheirAllowedLocations()
    {
        (LocationsSelectionType Type, int[] Named, bool Here, bool Anywhere)[] selections =
        [
            (LocationsSelectionType.AllExcept, [], true, true),
            (LocationsSelectionType.AllExcept, [4], false, true),
            (LocationsSelectionType.OnlySelected, [], false, false),
            (LocationsSelectionType.OnlySelected, [4], true, true),
        ];
        foreach ((LocationsSelectionType type, int[] named, bool here, bool anywhere) in selections)
        {
            var sticker = new KivoStickerDescription(1) { _locationsSelectionType = type, _specificLocationIds = [.. named] };
            // Location 4 is the one named in the cases. HasStickerLocation asks whether any place
            // is left at all, so excluding just 4 keeps it true.
            Assert.Equal((here, anywhere), (sticker.CanBeApplied(4), sticker.HasStickerLocation));
        }
        var data = new KivoCustomizationCatalogData { Description = new KivoCustomizationDescription() };
        KivoStickerDescription only = data.AddStickerDesc(2);
        KivoStickerDescription other = data.AddStickerDesc(3);
        only._locationsSelectionType = LocationsSelectionType.OnlySelected;
        only._defaultColorsIds = [5, -1, 7];
        // The first sticker names no location and wouldn't be found for 4. It stays because
        // GetStickers adds to the list it is given without clearing it, so callers that reuse a
        // list must empty it themselves.
        List<KivoStickerDescription> found = [only];
        data.Description.GetStickers(4, found);
        Assert.Equal([only, other], found);
        // The -1 isn't counted, so three entries give 2.
        Assert.Equal((2, 0), (only.DefaultColorsCount, other.DefaultColorsCount));
        KivoCustomizationCatalogData.RemoveTextureDesc(3, data.Description.StickersDescs);
        Assert.Equal([2], data.Description.StickersDescs.Keys);
    }

    /// <summary>
    /// Adding a second colour with the same ID isn't refused. The catalog's lookup then returns the
    /// first one and the description's lookup the last, so the two aren't interchangeable when
    /// there are duplicates.
    /// </summary>
    [Fact]
    public void ColorsWithTheSameIdAreFoundFromEitherEnd()
    {
        var data = new KivoCustomizationCatalogData { Description = new KivoCustomizationDescription() };
        KivoCustomizationColorDescription first = data.AddStickerColorDesc(4);
        KivoCustomizationColorDescription last = data.AddStickerColorDesc(4);
        List<KivoCustomizationColorDescription> colors = data.Description.StickersColorsDescs;
        Assert.True(KivoCustomizationCatalog.TryGetColorDesc(4, colors, out KivoCustomizationColorDescription? fromStart));
        Assert.True(KivoCustomizationDescription.TryGetColor(4, colors, out KivoCustomizationColorDescription? fromEnd));
        Assert.True(ReferenceEquals(first, fromStart) && ReferenceEquals(last, fromEnd));
        Assert.False(KivoCustomizationDescription.ContainsColor(5, colors));
    }

    /// <summary>
    /// Removal needs the matching ID: 58 is refused and leaves description 57 in place. Afterwards
    /// the catalog is empty, as it was before SetDescription.
    /// </summary>
    [Fact]
    public void CatalogDescriptionIsRemovedByItsId()
    {
        var catalog = DataAsset.Create<KivoCustomizationCatalog>();
        Assert.False(catalog.HasDescription());
        catalog.SetDescription(new KivoCustomizationDescription(57));
        // The ID appears in both the folder name and the file name, and the path has no extension.
        Assert.Equal(
            "KivoCustomization/KivoCustomization57/KivoCustomization57",
            KivoCustomizationDescription.BuildCustomizationFilePath(catalog.Description!)
        );
        Assert.False(catalog.RemoveDescription(58));
        Assert.True(catalog.HasDescription() && catalog.RemoveDescription(57));
        Assert.False(catalog.HasDescription());
    }

    /// <summary>
    /// Goods of different types may share the ID 12, so a purchase needs the type as well to tell
    /// them apart. A gamertag counts as a banner unless its type is set to Badge.
    /// </summary>
    [Fact]
    public void CustomizationItemsAreSoldUnderTheirId()
    {
        (IPurchasable Thing, PurchaseType Type)[] goods =
        [
            (new MasterLiveryDescription(12), PurchaseType.Livery),
            (new KivoStickerDescription(12), PurchaseType.KivoSticker),
            (new KivoGamertagDescription(12), PurchaseType.GamertagBanner),
            (new KivoGamertagDescription(12) { _gamertagType = GamertagType.Badge }, PurchaseType.GamertagBadge),
        ];
        foreach ((IPurchasable thing, PurchaseType type) in goods)
        {
            Assert.Equal("12", thing.GetItemId());
            // None of the goods has a name, so the fallback text follows the ID.
            Assert.Equal("(12) - Unnamed", thing.GetName());
            Assert.Equal(type, thing.GetPurchasableType());
            Assert.True(thing.IsInstantRewards());
            Assert.Equal(ConsumableState.PaidOnce, thing.GetConsumableState());
            Assert.False(thing.PlaceInInventory());
        }
    }
}
