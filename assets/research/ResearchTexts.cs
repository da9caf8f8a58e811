using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Catalogs;

/// <summary>The names of parts and stats.</summary>
internal sealed class ResearchTexts : IScreenTexts
{
    /// <summary>Names of the parts in five languages, by category. Parts of all rarities share them.</summary>
    private static readonly string[][][] _parts =
    [
        [
            ["Front wing", "Aileron avant", "Frontflügel", "Alerón delantero", "Ala anteriore"],
            ["Rear wing", "Aileron arrière", "Heckflügel", "Alerón trasero", "Ala posteriore"],
            ["Diffuser", "Diffuseur", "Diffusor", "Difusor", "Diffusore"],
            ["Side pods", "Pontons", "Seitenkästen", "Pontones", "Pance laterali"],
        ],
        [
            ["Suspension", "Suspension", "Aufhängung", "Suspensión", "Sospensione"],
            ["Monocoque", "Monocoque", "Monocoque", "Monocasco", "Monoscocca"],
            ["Floor", "Fond plat", "Unterboden", "Fondo plano", "Fondo piatto"],
            ["Steering", "Direction", "Lenkung", "Dirección", "Sterzo"],
        ],
        [
            ["Brake discs", "Disques de frein", "Bremsscheiben", "Discos de freno", "Dischi dei freni"],
            ["Clutch", "Embrayage", "Kupplung", "Embrague", "Frizione"],
            ["Brake calipers", "Étriers de frein", "Bremssättel", "Pinzas de freno", "Pinze dei freni"],
            ["Brake ducts", "Écopes de frein", "Bremsbelüftung", "Tomas de freno", "Prese dei freni"],
        ],
        [
            ["Turbocharger", "Turbocompresseur", "Turbolader", "Turbocompresor", "Turbocompressore"],
            ["Gearbox", "Boîte de vitesses", "Getriebe", "Caja de cambios", "Cambio"],
            ["Battery", "Batterie", "Batterie", "Batería", "Batteria"],
            ["Exhaust", "Échappement", "Auspuff", "Escape", "Scarico"],
        ],
    ];

    /// <summary>In the order of the game's stats and rarities.</summary>
    public static readonly string[] StatNames =
    [
        "R&D_POWER_STAT",
        "R&D_AERO_STAT",
        "R&D_LIGHTWEIGHT_STAT",
        "R&D_BRAKES_STAT",
        "R&D_HANDLING_STAT",
        "R&D_STARTER_STAT",
    ];
    public static readonly string[] RarityNames = ["R&D_RARITY_REGULAR", "R&D_RARITY_RARE", "R&D_RARITY_EPIC", "R&D_RARITY_LEGENDARY"];

    /// <summary>Suffixes of the names, by rarity.</summary>
    private static readonly string[] _marks = ["", " S", " RS", " GT"];

    public static GameText[] Texts { get; } =
    [
        new("R&D_AERO_CATEGORY", "Aerodynamics", "Aérodynamique", "Aerodynamik", "Aerodinámica", "Aerodinamica"),
        new("R&D_CHASSIS_CATEGORY", "Chassis", "Châssis", "Chassis", "Chasis", "Telaio"),
        new("R&D_BRAKES_CATEGORY", "Brakes and launch", "Freins et départ", "Bremsen und Start", "Frenos y salida", "Freni e partenza"),
        new("R&D_POWERTRAIN_CATEGORY", "Powertrain", "Groupe motopropulseur", "Antrieb", "Propulsión", "Propulsione"),
        new("R&D_POWER_STAT", "Power", "Puissance", "Leistung", "Potencia", "Potenza"),
        new("R&D_AERO_STAT", "Downforce", "Appui", "Abtrieb", "Carga", "Carico"),
        new("R&D_LIGHTWEIGHT_STAT", "Lightness", "Légèreté", "Leichtbau", "Ligereza", "Leggerezza"),
        new("R&D_BRAKES_STAT", "Braking", "Freinage", "Bremsen", "Frenada", "Frenata"),
        new("R&D_HANDLING_STAT", "Handling", "Maniabilité", "Handling", "Manejo", "Guidabilità"),
        new("R&D_STARTER_STAT", "Launch", "Départ", "Start", "Salida", "Partenza"),
        new("R&D_RARITY_REGULAR", "Common", "Commun", "Gewöhnlich", "Común", "Comune"),
        new("R&D_RARITY_RARE", "Rare", "Rare", "Selten", "Raro", "Raro"),
        new("R&D_RARITY_EPIC", "Epic", "Épique", "Episch", "Épico", "Epico"),
        new("R&D_RARITY_LEGENDARY", "Legendary", "Légendaire", "Legendär", "Legendario", "Leggendario"),
        new(
            "RND_DECKUPDATE",
            "Your parts cost more tuning points than you have, so they've been removed from your car. Choose a new setup.",
            "Vos pièces coûtent plus de points de réglage que vous n'en avez : elles ont été retirées. Choisissez une nouvelle configuration.",
            "Deine Teile kosten mehr Tuningpunkte, als du hast. Sie wurden aus deinem Auto genommen. Stell dir ein neues Setup zusammen.",
            "Tus piezas cuestan más puntos de ajuste de los que tienes y se han quitado de tu coche. Elige de nuevo cuáles montar.",
            "I tuoi pezzi costano più punti assetto di quanti ne hai e sono stati tolti dall'auto. Scegli di nuovo che cosa montare."
        ),
        new(
            "PUSH_BLUEPRINT_RESEARCH_FINISHED",
            "Your new parts are ready.",
            "Vos nouvelles pièces sont prêtes.",
            "Deine neuen Teile sind fertig.",
            "Tus nuevas piezas están listas.",
            "I tuoi nuovi pezzi sono pronti."
        ),
        new(
            "PUSH_BLUEPRINT_RESEARCH_WAITING",
            "A blueprint is waiting to be researched.",
            "Un plan attend d'être étudié.",
            "Ein Bauplan wartet auf seine Erforschung.",
            "Un plano espera a que lo investigues.",
            "Un progetto aspetta di essere studiato."
        ),
        .. ResearchRecords.Places.Select(static part => Name(part.UID, _parts[part.Category][part.Place], _marks[part.Rarity])),
    ];

    public static string NameOf(int part) => $"R&D_PART_{part - SeriesIds.ResearchParts}";

    private static GameText Name(int uid, string[] kind, string mark) =>
        new(NameOf(uid), kind[0] + mark, kind[1] + mark, kind[2] + mark, kind[3] + mark, kind[4] + mark);
}
