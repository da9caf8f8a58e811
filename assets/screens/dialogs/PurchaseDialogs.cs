using MessageBoard;
using Zorvik.Assets.Texts;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>Questions and messages about purchases.</summary>
internal sealed class PurchaseDialogs : IScreenTexts
{
    private const string Title = "PURCHASE_TITLE";
    private const string Thing = "PURCHASE_THING";
    private const string Yes = "COMMON_CONFIRM";
    private const string Pay = "PURCHASE_PAY";
    private const string Exchange = "PURCHASE_EXCHANGE";

    public static MessageBoardDialog[] All =>
        [
            Dialogs.MakeConfirmation("PURCHASE_PREMIUMPAYMENT", Pay, Thing),
            Dialogs.MakeConfirmation("PURCHASE_SOFTCONVERSION", Pay, Thing),
            MakeConfirmation("PURCHASE_FASTTRACK", Pay),
            MakeConfirmation("PURCHASE_CANCELRECREATIVEJOB", Yes),
            MakeConfirmation("PURCHASE_OUTOFENGI_SINGLE", Yes),
            MakeConfirmation("PURCHASE_OUTOFENGI_MULTIPLE", Yes),
            MakeConfirmation("PURCHASE_WORKSHOPALREADYINUSE", Yes),
            MakeNotice("PURCHASE_OUTOFPREMIUM", Exchange),
            MakeNotice("PURCHASE_OUTOFRESOURCEPOINTS", Exchange),
            MakeNotice("PURCHASE_OUTOFCURRENCIES"),
            MakeNotice("PURCHASE_UNKNOWNERROR"),
            Wait(),
        ];

    public static GameText[] Texts =>
        [
            new(
                "PURCHASE_PREMIUMPAYMENT",
                "Do you want to pay for this?",
                "Voulez-vous payer pour cela ?",
                "Möchtest du dafür bezahlen?",
                "¿Quieres pagar por esto?",
                "Vuoi pagare per questo?"
            ),
            new("PURCHASE_PAY", "Pay %%price%%", "Payer %%price%%", "%%price%% zahlen", "Pagar %%price%%", "Paga %%price%%"),
            new(
                "PURCHASE_OUTOFPREMIUM",
                "You don't have enough tickets.",
                "Vous n'avez pas assez de tickets.",
                "Du hast nicht genug Tickets.",
                "No tienes suficientes tickets.",
                "Non hai abbastanza ticket."
            ),
            new(
                "PURCHASE_OUTOFRESOURCEPOINTS",
                "You don't have enough research points.",
                "Vous n'avez pas assez de points de recherche.",
                "Du hast nicht genug Forschungspunkte.",
                "No tienes suficientes puntos de investigación.",
                "Non hai abbastanza punti ricerca."
            ),
            new(Exchange, "Go to exchange", "Aller à l'échange", "Zur Wechselstube", "Ir al cambio", "Vai al cambio"),
            Dialogs.SameEverywhere("PURCHASE_THING", "%%thing%%"),
            new(
                "PURCHASE_DAILYEVENTREROLL",
                "New events for today",
                "D'autres épreuves pour aujourd'hui",
                "Andere Rennen für heute",
                "Otros eventos para hoy",
                "Altri eventi per oggi"
            ),
            new("PURCHASE_DAILYEVENTRETRY", "Another attempt", "Un nouvel essai", "Noch ein Versuch", "Otro intento", "Un altro tentativo"),
            new("PURCHASE_TITLE", "Purchase", "Achat", "Kauf", "Compra", "Acquisto"),
            new(
                "PURCHASE_SOFTCONVERSION",
                "You're %%price%% short. Pay the rest with tickets?",
                "Il vous manque %%price%%. Voulez-vous payer le reste en tickets ?",
                "Dir fehlen %%price%%. Möchtest du den Rest mit Tickets zahlen?",
                "Te faltan %%price%%. ¿Quieres pagar el resto con tickets?",
                "Ti mancano %%price%%. Vuoi pagare il resto con i ticket?"
            ),
            new(
                "PURCHASE_FASTTRACK",
                "Finish %%jobName%% now?",
                "Terminer %%jobName%% maintenant ?",
                "%%jobName%% jetzt fertigstellen?",
                "¿Terminar %%jobName%% ahora?",
                "Finire %%jobName%% adesso?"
            ),
            new(
                "PURCHASE_CANCELRECREATIVEJOB",
                "Cancel %%jobName%%? You get half the price back.",
                "Abandonner %%jobName%% ? La moitié du prix vous est rendue.",
                "%%jobName%% abbrechen? Du bekommst den halben Preis zurück.",
                "¿Abandonar %%jobName%%? Se te devuelve la mitad del precio.",
                "Abbandonare %%jobName%%? Ti viene restituita metà del prezzo."
            ),
            new(
                "PURCHASE_OUTOFENGI_SINGLE",
                "Your engineer is busy.\n%%details%%",
                "Votre ingénieur est occupé.\n%%details%%",
                "Dein Ingenieur hat zu tun.\n%%details%%",
                "Tu ingeniero está ocupado.\n%%details%%",
                "Il tuo ingegnere è occupato.\n%%details%%"
            ),
            new(
                "PURCHASE_OUTOFENGI_MULTIPLE",
                "You need %%count%% more engineer.\n%%details%%",
                "Il vous faut %%count%% ingénieur de plus.\n%%details%%",
                "Du brauchst %%count%% Ingenieur mehr.\n%%details%%",
                "Necesitas %%count%% ingeniero más.\n%%details%%",
                "Ti serve %%count%% ingegnere in più.\n%%details%%"
            ),
            new(
                "PURCHASE_WORKSHOPALREADYINUSE",
                "Someone is already working on it.\n%%details%%",
                "Quelqu'un y travaille déjà.\n%%details%%",
                "Daran arbeitet schon jemand.\n%%details%%",
                "Alguien ya está trabajando en ello.\n%%details%%",
                "Qualcuno ci sta già lavorando.\n%%details%%"
            ),
            new(
                "PURCHASE_OUTOFCURRENCIES",
                "You can't afford this.",
                "Vous n'avez pas de quoi payer cela.",
                "Dafür hast du nicht genug.",
                "No tienes suficiente para esto.",
                "Non hai abbastanza per questo."
            ),
            new(
                "PURCHASE_UNKNOWNERROR",
                "This can't be bought at the moment.",
                "Cela ne peut pas être acheté pour le moment.",
                "Das lässt sich gerade nicht kaufen.",
                "Esto no se puede comprar en este momento.",
                "Al momento non è possibile acquistarlo."
            ),
            new(
                "PURCHASE_WAIT_SERVER",
                "Your purchase is on its way…",
                "Votre achat est en cours…",
                "Dein Kauf ist unterwegs …",
                "Tu compra está en camino…",
                "Il tuo acquisto è in arrivo…"
            ),
        ];

    private static MessageBoardDialog MakeConfirmation(string name, string yes) => Dialogs.MakeConfirmation(name, yes, Title);

    private static MessageBoardDialog MakeNotice(string name, string answer = Yes) => Dialogs.Make(name, name, [(Confirm, answer)], Title);

    private static MessageBoardDialog Wait()
    {
        MessageBoardDialog dialog = Dialogs.Make("PURCHASE_WAIT_SERVER", "PURCHASE_WAIT_SERVER", [], Title);
        dialog._useLoadingIcon = true;
        return dialog;
    }
}
