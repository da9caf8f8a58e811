/*
 * Passes the lists of liveries and stickers on in four forms: translated names, customization
 * records for the game, priced items for the shop, and rules about who may use what.
 * PaintedLivery.All and CarSticker.All are the common source of the records, prices and rules, and
 * their UniqueID links an item across these three. The methods don't call each other and share no
 * state of their own, so their order doesn't matter here. The texts are the exception: they are
 * listed by hand, so a new livery or sticker isn't named automatically.
 */
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Texts;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Network;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>The liveries and stickers of the academy's car, as records for the game and the services.</summary>
internal sealed class CarPaintRecords : IAreaRules, IScreenTexts, IPurchaseEntries
{
    /// <summary>
    /// Each entry has its key first, then English, French, German, Spanish and Italian. The
    /// position alone decides the language, so swapped texts still compile. Different keys may have
    /// the same translation, as "Zielflagge" does for LIVERY_FINISH and STICKER_FLAG, so look texts
    /// up by key and not by wording. The list is built anew on each access.
    /// </summary>
    public static GameText[] Texts =>
        [
            new("LIVERY_ACADEMY", "Academy", "Académie", "Akademie", "Academia", "Accademia"),
            new("LIVERY_PLAIN", "Plain", "Uni", "Einfarbig", "Liso", "Tinta unita"),
            new("LIVERY_HORIZON", "Horizon", "Horizon", "Horizont", "Horizonte", "Orizzonte"),
            new("LIVERY_PINSTRIPE", "Pinstripes", "Rayures fines", "Nadelstreifen", "Raya diplomática", "Gessato"),
            new("LIVERY_CHEVRON", "Chevrons", "Chevrons", "Pfeile", "Galones", "Galloni"),
            new("LIVERY_FINISH", "Finish line", "Arrivée", "Zielflagge", "Meta", "Traguardo"),
            new("LIVERY_THUNDER", "Thunder", "Tonnerre", "Donner", "Trueno", "Tuono"),
            new("LIVERY_PIXELS", "Pixels", "Pixels", "Pixel", "Píxeles", "Pixel"),
            new("LIVERY_FLAMES", "Flames", "Flammes", "Flammen", "Llamas", "Fiamme"),
            new("LIVERY_CAMOUFLAGE", "Camouflage", "Camouflage", "Tarnmuster", "Camuflaje", "Mimetica"),
            new("LIVERY_SUNRISE", "Sunrise", "Aurore", "Morgenrot", "Amanecer", "Alba"),
            new("LIVERY_WAVES", "Waves", "Vagues", "Wellen", "Olas", "Onde"),
            new("LIVERY_TWILIGHT", "Twilight", "Crépuscule", "Dämmerung", "Crepúsculo", "Crepuscolo"),
            new("LIVERY_HONEYCOMB", "Honeycomb", "Nid d'abeilles", "Bienenwabe", "Panal", "Favo"),
            new("LIVERY_SPLASH", "Splash", "Éclaboussure", "Farbklecks", "Salpicadura", "Schizzo"),
            new("LIVERY_CHAMPION", "Champion", "Champion", "Meister", "Campeón", "Campione"),
            new("LIVERY_SNOWFALL", "Snowfall", "Neige", "Schneefall", "Nevada", "Nevicata"),
            new("LIVERY_FACETS", "Facets", "Facettes", "Facetten", "Facetas", "Sfaccettature"),
            new("STICKER_NUMBER", "Number", "Numéro", "Nummer", "Número", "Numero"),
            new("STICKER_NUMBER_ROUND", "Round number", "Numéro rond", "Runde Nummer", "Número redondo", "Numero tondo"),
            new("STICKER_NUMBER_CLASSIC", "Classic number", "Numéro classique", "Klassische Nummer", "Número clásico", "Numero classico"),
            new("STICKER_NAME", "Name", "Nom", "Name", "Nombre", "Nome"),
            new("STICKER_NAME_ROUND", "Round name", "Nom rond", "Runder Name", "Nombre redondo", "Nome tondo"),
            new("STICKER_NAME_CLASSIC", "Classic name", "Nom classique", "Klassischer Name", "Nombre clásico", "Nome classico"),
            new("STICKER_STAR", "Star", "Étoile", "Stern", "Estrella", "Stella"),
            new("STICKER_BOLT", "Bolt", "Éclair", "Blitz", "Rayo", "Fulmine"),
            new("STICKER_TARGET", "Target", "Cible", "Zielscheibe", "Diana", "Bersaglio"),
            new("STICKER_HEART", "Heart", "Cœur", "Herz", "Corazón", "Cuore"),
            new("STICKER_PLATE", "Number plate", "Plaque", "Startnummernfeld", "Placa", "Tabella"),
            new("STICKER_STRIPES", "Stripes", "Bandes", "Streifen", "Franjas", "Strisce"),
            new("STICKER_ARROW", "Arrow", "Flèche", "Pfeil", "Flecha", "Freccia"),
            new("STICKER_FLAG", "Chequered flag", "Drapeau à damier", "Zielflagge", "Bandera a cuadros", "Bandiera a scacchi"),
            new("STICKER_WINGS", "Wings", "Ailes", "Flügel", "Alas", "Ali"),
            new("STICKER_CROWN", "Crown", "Couronne", "Krone", "Corona", "Corona"),
            new("STICKER_FLAME", "Flame", "Flamme", "Flamme", "Llama", "Fiamma"),
            new("STICKER_CAT", "Night cat", "Chat de nuit", "Nachtkatze", "Gato nocturno", "Gatto notturno"),
            new("STICKER_SHIELD", "Shield", "Écusson", "Wappen", "Escudo", "Scudo"),
            new("STICKER_COMET", "Comet", "Comète", "Komet", "Cometa", "Cometa"),
            new("STICKER_SPLAT", "Splat", "Tache", "Klecks", "Mancha", "Macchia"),
            new("STICKER_TROPHY", "Trophy", "Trophée", "Pokal", "Trofeo", "Trofeo"),
            new("STICKER_LAUREL", "Laurel", "Laurier", "Lorbeer", "Laurel", "Alloro"),
            new("STICKER_SNOWFLAKE", "Snowflake", "Flocon", "Schneeflocke", "Copo de nieve", "Fiocco di neve"),
        ];

    /// <summary>
    /// Fills the records in place. The description must already exist, since a null one fails at
    /// the first assignment.
    /// </summary>
    public static void Fill(KivoCustomizationCatalogData records)
    {
        KivoCustomizationDescription all = records.Description!;
        // Liveries and stickers have separate colour fields but are filled from the same palette,
        // so a colour added to LiveryColors becomes available in both.
        all._masterLiveryColorsDescs = LiveryColors.Build();
        all._stickersColorsDescs = LiveryColors.Build();
        all._stickersLocationsDescs = StickerPlaces.Build();
        // The catalogue creates the record under the livery's ID, and the livery then writes its
        // own data into it. Stickers work the same way.
        foreach (PaintedLivery livery in PaintedLivery.All)
            livery.Write(records.AddMasterLiveryDesc(livery.UniqueID));
        foreach (CarSticker sticker in CarSticker.All)
            sticker.Write(records.AddStickerDesc(sticker.UniqueID));
        // Replaces the whole configuration, so a setting that isn't listed here keeps only its
        // initial value. The default needs at least three colours, even if its livery shows fewer.
        all._configuration = new KivoCustomizationConfiguration(0)
        {
            _defaultMasteryLiveryUID = DefaultCustomization.Livery,
            _defaultLiveryColor0 = DefaultCustomization.Colors[0],
            _defaultLiveryColor1 = DefaultCustomization.Colors[1],
            _defaultLiveryColor2 = DefaultCustomization.Colors[2],
        };
    }

    /// <summary>Adds the liveries and stickers that have a price.</summary>
    public static void AddTo(PurchaseDescription catalog)
    {
        // The two loops differ only in the purchase type and the tag, by which liveries and
        // stickers can be told apart in the catalogue.
        foreach (PaintedLivery livery in PaintedLivery.All)
            Sell(livery.UniqueID, PurchaseType.Livery, livery.Name, livery.Unlock, ServerTag.Livery);
        foreach (CarSticker sticker in CarSticker.All)
            Sell(sticker.UniqueID, PurchaseType.KivoSticker, sticker.Name, sticker.Unlock, ServerTag.Sticker);

        void Sell(int id, PurchaseType type, string name, Unlock unlock, ServerTag tag)
        {
            // An item whose price is null gets no catalogue entry at all, rather than one that
            // costs nothing. The others get their own tag and the InGame tag, and their default
            // price in the currency of their unlock.
            if (unlock.Price is { } price)
                PurchaseRecords.AddItem(catalog, id, type, name, tag, ServerTag.InGame).SetDefaultPrice(price.Currency, price.Amount);
        }
    }

    /// <summary>
    /// Both dictionaries are keyed by UniqueID, and ToDictionary throws if two liveries or two
    /// stickers have the same one. A livery has one set of allowed colour IDs per entry of
    /// AllowedColors, in the same order, so the position in the list matters but the order within a
    /// set doesn't. Stickers are less restricted: each may go in every place of StickerPlaces, and
    /// one list of colours applies to them all. The rules contain no price, only whether an item is
    /// free and which league gives it. Prices come from AddTo, which reads the same Unlock.
    /// </summary>
    public static object BuildRules() =>
        new LiveryRules
        {
            Liveries = PaintedLivery.All.ToDictionary(
                static livery => livery.UniqueID,
                static livery => new LiveryRule
                {
                    IsFree = livery.Unlock.IsFree,
                    League = livery.Unlock.GivingLeague,
                    Colors = [.. livery.AllowedColors.Select(static ids => ids.ToHashSet())],
                }
            ),
            Stickers = CarSticker.All.ToDictionary(
                static sticker => sticker.UniqueID,
                static sticker => new StickerRule
                {
                    IsFree = sticker.Unlock.IsFree,
                    League = sticker.Unlock.GivingLeague,
                    Places = [.. StickerPlaces.Ids],
                }
            ),
            StickerColors = [.. LiveryColors.Ids],
        };
}
