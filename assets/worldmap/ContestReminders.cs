using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Localization;
using Zorvik.Notifications;

namespace Zorvik.Assets.WorldMap;

/// <summary>Notifications about the map's contests while the game is closed.</summary>
internal sealed class ContestReminders : IScreenTexts
{
    private const string Prefix = "PUSH_";

    public static GameText[] Texts =>
        [
            new(
                $"{Prefix}CHAMPIONSHIPENDSSOON",
                "%%championshipName%% ends in %%date%% hours.",
                "%%championshipName%% se termine dans %%date%% heures.",
                "%%championshipName%% endet in %%date%% Stunden.",
                "%%championshipName%% termina en %%date%% horas.",
                "%%championshipName%% finisce tra %%date%% ore."
            ),
            new(
                $"{Prefix}CHAMPIONSHIP",
                "%%championshipName%% is almost over. Beat your best time now!",
                "%%championshipName%% est presque terminé. Améliorez votre temps maintenant !",
                "%%championshipName%% ist fast vorbei. Fahr jetzt eine bessere Zeit!",
                "%%championshipName%% está a punto de terminar. ¡Mejora tu tiempo ahora!",
                "%%championshipName%% sta per finire. Migliora ora il tuo tempo!"
            ),
            new(
                $"{Prefix}NEWCHAMPIONSHIPSOONNOTREGISTER",
                "%%championshipName%% starts soon. Sign up now!",
                "%%championshipName%% commence bientôt. Inscrivez-vous !",
                "%%championshipName%% beginnt bald. Melde dich jetzt an!",
                "%%championshipName%% empieza pronto. ¡Inscríbete!",
                "%%championshipName%% inizia presto. Iscriviti ora!"
            ),
            new(
                $"{Prefix}NEWCHAMPIONSHIPSSOONNOTREGISTER",
                "%%count%% championships start soon. Sign up now!",
                "%%count%% championnats commencent bientôt. Inscrivez-vous !",
                "%%count%% Meisterschaften beginnen bald. Melde dich jetzt an!",
                "%%count%% campeonatos empiezan pronto. ¡Inscríbete!",
                "%%count%% campionati iniziano presto. Iscriviti ora!"
            ),
            new(
                $"{Prefix}NEWCHAMPIONSHIPSOONREGISTER",
                "%%championshipName%% starts soon, and you're in it.",
                "%%championshipName%% commence bientôt, et vous y participez.",
                "%%championshipName%% beginnt bald, und du bist dabei.",
                "%%championshipName%% empieza pronto y tú participas.",
                "%%championshipName%% inizia presto, e tu partecipi."
            ),
            new(
                $"{Prefix}NEWCHAMPIONSHIPSSOONREGISTER",
                "%%count%% of your championships start soon.",
                "%%count%% de vos championnats commencent bientôt.",
                "%%count%% deiner Meisterschaften beginnen bald.",
                "%%count%% de tus campeonatos empiezan pronto.",
                "%%count%% dei tuoi campionati iniziano presto."
            ),
        ];

    /// <summary>
    /// Reminds players one hour before a contest starts, 24 hours before it ends, and two hours before it ends. Opening the map shortly before a
    /// reminder of the end cancels that reminder.
    /// </summary>
    public static void AddTo(PushSettings settings)
    {
        settings._pushContents.AddRange(
            Texts.Select(static text => new PushContent
            {
                _pushUID = text.Id[Prefix.Length..],
                _localizedMessage = new LocalizedString(text.Id),
            })
        );
        settings._championshipEndsSoonHoursDelta = 24;
        settings._championshipEndsHoursDelta = 2;
        settings._championshipStartSoonHoursDelta = 1;
        settings._championshipEndsSoonCancelHoursDelta = 26;
        settings._championshipEndsCancelHoursDelta = 3;
    }
}
