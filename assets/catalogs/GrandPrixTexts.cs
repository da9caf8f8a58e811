using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Catalogs;

/// <summary>What grands prix and their seasons call things.</summary>
internal sealed class GrandPrixTexts : IScreenTexts
{
    public static GameText[] Texts { get; } =
    [
        new("COMMON_BRONZE", "Bronze", "Bronze", "Bronze", "Bronce", "Bronzo"),
        new("COMMON_SILVER", "Silver", "Argent", "Silber", "Plata", "Argento"),
        new("COMMON_GOLD", "Gold", "Or", "Gold", "Oro", "Oro"),
        new("GPEVENTS_NO_TIER", "No tier", "Aucun palier", "Keine Stufe", "Sin nivel", "Nessun livello"),
    ];
}
