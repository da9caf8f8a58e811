using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.WorldMap;

/// <summary>Texts for the monthly events on the map, each of which is about one car.</summary>
internal sealed class CarEventTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("CAREVENT_TITLE", "Test drivers", "Pilotes d'essai", "Testfahrer", "Pilotos de pruebas", "Collaudatori"),
            new(
                "CAREVENT_CAR",
                "Test drivers: %%carName%%",
                "Pilotes d'essai : %%carName%%",
                "Testfahrer: %%carName%%",
                "Pilotos de pruebas: %%carName%%",
                "Collaudatori: %%carName%%"
            ),
            new("CAREVENT_SOON", "Test drive", "Essai", "Probefahrt", "Prueba", "Prova"),
            new("CAREVENT_OPEN", "Now open", "Ouvert", "Jetzt offen", "Abierto", "Aperto"),
            new("CAREVENT_OVER", "Ended", "Terminé", "Vorbei", "Terminado", "Finito"),
            new(
                "CAREVENT_TESTDRIVE",
                "Races in the %%carName%% start soon. Want to try the car now?",
                "Les courses en %%carName%% commencent bientôt. Voulez-vous déjà essayer la voiture ?",
                "Die Rennen im %%carName%% beginnen bald. Willst du das Auto jetzt schon ausprobieren?",
                "Las carreras con el %%carName%% empiezan pronto. ¿Quieres probar el coche ya?",
                "Le gare con la %%carName%% iniziano presto. Vuoi provare subito l'auto?"
            ),
            new(
                "CAREVENT_TRY",
                "Test drive: %%carName%%",
                "Essai : %%carName%%",
                "Probefahrt: %%carName%%",
                "Prueba: %%carName%%",
                "Prova: %%carName%%"
            ),
            new("CAREVENT_TIER", "Stage %%count%%", "Étape %%count%%", "Etappe %%count%%", "Etapa %%count%%", "Tappa %%count%%"),
            new("CAREVENT_PRIZE", "Stage prize", "Prix de l'étape", "Etappenpreis", "Premio de etapa", "Premio di tappa"),
            new(
                "CAREVENT_CHEAPER",
                "off the price of the %%carName%%",
                "sur le prix de la %%carName%%",
                "auf den Preis des %%carName%%",
                "en el precio del %%carName%%",
                "sul prezzo della %%carName%%"
            ),
            new(
                "CAREVENT_PROMISE",
                "Every stage you finish lowers the price of this car.",
                "Chaque étape terminée fait baisser le prix de cette voiture.",
                "Mit jeder Etappe, die du beendest, wird dieses Auto billiger.",
                "Cada etapa que terminas abarata este coche.",
                "Ogni tappa che completi fa scendere il prezzo di quest'auto."
            ),
            new("CAREVENT_BUY", "Buy this car", "Acheter la voiture", "Auto kaufen", "Comprar el coche", "Compra l'auto"),
            new("CAREVENT_WINNER", "For the winner", "Pour le vainqueur", "Für den Sieger", "Para el ganador", "Per il vincitore"),
            new("CAREVENT_ADVISED", "Recommended", "Conseillée", "Empfohlen", "Recomendado", "Consigliate"),
            new("CAREVENT_SAVE", "You save", "Vous économisez", "Du sparst", "Ahorras", "Risparmi"),
            new("CAREVENT_WEAR", "Condition", "État", "Zustand", "Estado", "Stato"),
            new(
                "CAREVENT_BUSY",
                "The mechanics are still working on this car.",
                "Les mécaniciens travaillent encore sur cette voiture.",
                "An diesem Auto wird noch gearbeitet.",
                "Los mecánicos aún trabajan en este coche.",
                "I meccanici lavorano ancora su quest'auto."
            ),
            new("CAREVENT_HURRY", "Finish now", "Terminer maintenant", "Jetzt fertigstellen", "Terminar ahora", "Termina ora"),
            new(
                "CAREVENT_OFFER",
                "%%carName%%: your price still stands",
                "%%carName%% : votre prix tient encore",
                "%%carName%%: dein Preis gilt noch",
                "%%carName%%: tu precio sigue en pie",
                "%%carName%%: il tuo prezzo vale ancora"
            ),
            new(
                "CAREVENT_OWNED",
                "You own this car",
                "Cette voiture est à vous",
                "Dieses Auto gehört dir",
                "Este coche es tuyo",
                "Quest'auto è tua"
            ),
        ];

    public static IEnumerable<MessageBoardDialog> Questions =>
        [
            Dialogs.Make(
                "CAREVENT_TESTDRIVE",
                "CAREVENT_TESTDRIVE",
                [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")],
                "CAREVENT_TITLE",
                BodyIcon.Info
            ),
        ];
}
