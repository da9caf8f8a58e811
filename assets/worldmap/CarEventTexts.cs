using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.WorldMap;

/// <summary>What events around one car say on the map.</summary>
internal sealed class CarEventTexts : IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("CAREVENT_TITLE", "Test pilots", "Pilotes d'essai", "Testpiloten", "Pilotos de pruebas", "Collaudatori"),
        new("CAREVENT_CAR", "Test pilots: %%carName%%", "Pilotes d'essai : %%carName%%", "Testpiloten: %%carName%%", "Pilotos de pruebas: %%carName%%", "Collaudatori: %%carName%%"),
        new("CAREVENT_SOON", "Test drive", "Essai", "Probefahrt", "Prueba", "Prova"),
        new("CAREVENT_OPEN", "Now open", "Ouvert", "Jetzt offen", "Abierto", "Aperto"),
        new("CAREVENT_OVER", "Over", "Terminé", "Vorbei", "Terminado", "Finito"),
        new("CAREVENT_TESTDRIVE", "The races in the %%carName%% begin soon. Do you want to try the car now?",
            "Les courses en %%carName%% commencent bientôt. Voulez-vous déjà essayer la voiture ?",
            "Die Rennen im %%carName%% beginnen bald. Willst du das Auto jetzt schon ausprobieren?",
            "Las carreras con el %%carName%% empiezan pronto. ¿Quieres probar el coche ya?",
            "Le gare con la %%carName%% iniziano presto. Vuoi provare subito l'auto?"),
        new("CAREVENT_RACE", "Race %%raceNumber%% of %%raceCount%%: %%trackName%%. You drive the %%carName%%.",
            "Course %%raceNumber%% sur %%raceCount%% : %%trackName%%. Vous conduisez la %%carName%%.",
            "Rennen %%raceNumber%% von %%raceCount%%: %%trackName%%. Du fährst den %%carName%%.",
            "Carrera %%raceNumber%% de %%raceCount%%: %%trackName%%. Conduces el %%carName%%.",
            "Gara %%raceNumber%% di %%raceCount%%: %%trackName%%. Guidi la %%carName%%."),
        new("CAREVENT_DONE", "You have driven all races in the %%carName%%. Next month another car waits.",
            "Vous avez terminé toutes les courses en %%carName%%. Une autre voiture vous attend le mois prochain.",
            "Du hast alle Rennen im %%carName%% gefahren. Nächsten Monat wartet ein anderes Auto.",
            "Has corrido todas las carreras con el %%carName%%. El mes que viene te espera otro coche.",
            "Hai corso tutte le gare con la %%carName%%. Il mese prossimo ti aspetta un'altra auto."),
    ];

    public static IEnumerable<MessageBoardDialog> Questions =>
    [
        .. new[] { "CAREVENT_TESTDRIVE", "CAREVENT_RACE" }.Select(static name =>
            Dialogs.Make(name, name, [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")], "CAREVENT_TITLE", BodyIcon.Info)),
        Dialogs.Make("CAREVENT_DONE", "CAREVENT_DONE", [(Confirm, "COMMON_CONFIRM")], "CAREVENT_TITLE", BodyIcon.Info),
    ];
}
