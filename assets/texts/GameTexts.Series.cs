using Zorvik.Assets.Series;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Assets.Texts;

// Texts of the season, such as the locations of its circuits.
internal static partial class GameTexts
{
    private static readonly GameText[] Series =
    [
        new("TRACK_KARSHOLM", "Norway", "Norvège", "Norwegen", "Noruega", "Norvegia"),
        new("TRACK_PORTLANTERNE", "Greece", "Grèce", "Griechenland", "Grecia", "Grecia"),
        new("TRACK_LARKMOOR", "Ireland", "Irlande", "Irland", "Irlanda", "Irlanda"),
        new("TRACK_VALDORO", "Chile", "Chili", "Chile", "Chile", "Cile"),
        new("TRACK_MIRAGEFLATS", "Kenya", "Kenya", "Kenia", "Kenia", "Kenya"),
        new("TRACK_HOLLOWSOUND", "New Zealand", "Nouvelle-Zélande", "Neuseeland", "Nueva Zelanda", "Nuova Zelanda"),
        new("TRACK_SKARFJALL", "Iceland", "Islande", "Island", "Islandia", "Islanda"),
        .. SeriesCircuits.All.Select(static circuit => new GameText(MainMenuUITrackData.GetNameKey(circuit.Name), circuit.Name)),
        new("TYRE_SOFT", "Soft", "Tendre", "Weich", "Blando", "Morbida"),
        new("TYRE_MEDIUM", "Medium", "Medium", "Mittel", "Medio", "Media"),
        new("TYRE_HARD", "Hard", "Dur", "Hart", "Duro", "Dura"),
        new("TYRE_INTERMEDIATE", "Intermediate", "Intermédiaire", "Intermediate", "Intermedio", "Intermedia"),
        new("TYRE_WET", "Wet", "Pluie", "Regen", "Lluvia", "Da bagnato"),
        new("HELMET_PLAIN", "Plain white", "Blanc uni", "Schlicht weiß", "Blanco liso", "Bianco puro"),
        new("HELMET_SUNRISE", "Sunrise", "Aurore", "Morgenrot", "Amanecer", "Alba"),
        new("HELMET_CHEQUERED", "Chequered", "Damier", "Kariert", "Ajedrezado", "A scacchi"),
        new("HELMET_CHAMPION", "Champion's gold", "Or de champion", "Meistergold", "Oro de campeón", "Oro del campione"),
    ];
}
