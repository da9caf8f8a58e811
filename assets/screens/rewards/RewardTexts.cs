using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>Texts for rewards.</summary>
internal sealed class RewardTexts : IScreenTexts
{
    private const string OwnTitle = "CUSTOMISATION_";

    public static GameText[] Texts =>
        [
            new("COMMON_OK", "OK", "OK", "OK", "OK", "OK"),
            new($"{OwnTitle}CAR_CHOICE", "A new car", "Une nouvelle voiture", "Ein neues Auto", "Un coche nuevo", "Una nuova auto"),
            new($"{OwnTitle}STICKER_CHOICE", "Sticker", "Autocollant", "Aufkleber", "Pegatina", "Adesivo"),
            new($"{OwnTitle}LIVERY_CHOICE", "Livery", "Livrée", "Lackierung", "Decoración", "Livrea"),
            new($"{OwnTitle}HELMET_CHOICE", "A new helmet", "Un nouveau casque", "Ein neuer Helm", "Un casco nuevo", "Un nuovo casco"),
            new("PLAYERPROFILE_HELMET_MENU", "Helmet", "Casque", "Helm", "Casco", "Casco"),
            new("REWARD_YOURS", "It's yours!", "C'est à vous", "Das gehört jetzt dir", "Ahora es tuyo", "Adesso è tuo"),
            new(
                "REWARD_POINTS_USE",
                "Room for better parts in every setup",
                "De meilleures pièces dans chaque configuration",
                "Platz für bessere Teile in jedem Setup",
                "Sitio para mejores piezas en cada configuración",
                "Spazio per pezzi migliori in ogni assetto"
            ),
            new("REWARD_SPECIAL", "Reward", "Récompense", "Belohnung", "Recompensa", "Ricompensa"),
            new("REWARD_OPEN_PACK", "Open the pack", "Ouvrez le paquet", "Öffne das Paket", "Abre el paquete", "Apri il pacchetto"),
            new("REWARD_PARTS", "Parts: %%count%%", "Pièces : %%count%%", "Teile: %%count%%", "Piezas: %%count%%", "Pezzi: %%count%%"),
            new("REWARD_MY_PARTS", "My parts", "Mes pièces", "Meine Teile", "Mis piezas", "I miei pezzi"),
            new("REWARD_NEW", "New", "Nouveau", "Neu", "Nuevo", "Nuovo"),
            new(
                "REWARD_PASS",
                "Pass %%passfactor%%",
                "Pass %%passfactor%%",
                "Pass %%passfactor%%",
                "Pase %%passfactor%%",
                "Pass %%passfactor%%"
            ),
            new(
                "REWARD_CHOICE",
                "Choose your part: %%rarity%%",
                "Choisissez votre pièce : %%rarity%%",
                "Wähle dein Teil: %%rarity%%",
                "Elige tu pieza: %%rarity%%",
                "Scegli il tuo pezzo: %%rarity%%"
            ),
            new(
                "LEVEL_REACHED",
                "Level %%playerLevel%%",
                "Niveau %%playerLevel%%",
                "Level %%playerLevel%%",
                "Nivel %%playerLevel%%",
                "Livello %%playerLevel%%"
            ),
            new("LEVEL_CONGRATULATIONS", "Congratulations!", "Félicitations !", "Glückwunsch!", "¡Enhorabuena!", "Complimenti!"),
            new("LEVEL_COLLECT", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
            new(
                "LEVEL_DECKS",
                "You can now save another setup, for other circuits.",
                "Vous pouvez désormais garder une autre configuration, pour d'autres circuits.",
                "Ab jetzt kannst du ein weiteres Setup speichern, für andere Strecken.",
                "Desde ahora puedes guardar otra configuración, para otros circuitos.",
                "D'ora in poi puoi salvare un altro assetto, per altri circuiti."
            ),
            new("LEVEL_PARTS", "Parts", "Pièces", "Teile", "Piezas", "Pezzi"),
            new("LEVEL_STICKERS", "Stickers", "Autocollants", "Aufkleber", "Pegatinas", "Adesivi"),
            new("LEVEL_LIVERIES", "Liveries", "Livrées", "Lackierungen", "Decoraciones", "Livree"),
            new("LEVEL_THINGS", "Surprise", "Surprise", "Überraschung", "Sorpresa", "Sorpresa"),
            // The title of a rewarded livery or sticker is its name. The game looks for it under an ID with this prefix, so the names are added again
            // here.
            .. CarPaintRecords.Texts.Select(static text =>
                text with
                {
                    Id = OwnTitle + text.Id[(text.Id.IndexOf('_', StringComparison.Ordinal) + 1)..],
                }
            ),
        ];
}
