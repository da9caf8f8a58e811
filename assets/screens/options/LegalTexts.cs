using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The terms of use and what becomes of a player's data, to be read in the game.</summary>
internal static class LegalTexts
{
    private static readonly string[] _terms =
    [
        "Kivo Racing is yours to play, alone and with others.\n\nPlay fair: treat other drivers with respect, choose a name that offends nobody, and don't change the game to gain an advantage over them.",
        "Whoever hosts a game answers for it. He may refuse players and remove what they have stored there.\n\nThe game comes as it is. We take care that it runs and keeps your progress, but we can't promise that it never fails.",
    ],
    _privacy =
    [
        "The game stores your driver's name, number, helmet and flag, your results and your settings. It needs them to show you to other players and to go on where you stopped.\n\nAs long as you play alone, all of it stays on this computer. If you allow it in the settings, notes on how you play stay here too: nobody else gets them.",
        "If you join somebody else's game, his computer keeps your name, your results and what you own there.\n\nWhoever hosts it can delete all of that: tell him the player's number that your settings show.",
    ],
    _termsFrench =
    [
        "Kivo Racing est à vous, seul ou avec d'autres.\n\nJouez franc jeu : respectez les autres pilotes, choisissez un nom qui n'offense personne et ne modifiez pas le jeu pour prendre l'avantage sur eux.",
        "Qui héberge une partie en répond. Il peut refuser des joueurs et effacer ce qu'ils y ont enregistré.\n\nLe jeu est fourni tel quel. Nous veillons à ce qu'il fonctionne et garde votre progression, sans pouvoir promettre qu'il n'échoue jamais.",
    ],
    _privacyFrench =
    [
        "Le jeu enregistre le nom, le numéro, le casque et le drapeau de votre pilote, vos résultats et vos réglages.\n\nTant que vous jouez seul, tout reste sur cet ordinateur. Si vous le permettez dans les réglages, des notes sur votre façon de jouer y restent aussi : personne d'autre ne les reçoit.",
        "Si vous rejoignez la partie de quelqu'un, son ordinateur garde votre nom, vos résultats et ce que vous y possédez.\n\nQui l'héberge peut tout effacer : donnez-lui le numéro de joueur affiché dans vos réglages.",
    ];

    /// <summary>A window over the settings.</summary>
    public static void AddReader(Component menu, HelpPanel help, ContentOutput content)
    {
        help._database = content.Data<LegalTextsDatabase>(nameof(LegalTextsDatabase), static texts =>
        {
            (texts._tosTextsEnglish, texts._privacyPolicyTextsEnglish) = ([.. _terms], [.. _privacy]);
            (texts._tosTextsFrench, texts._privacyPolicyTextsFrench) = ([.. _termsFrench], [.. _privacyFrench]);
        });
        // A menu switches on whatever lies right below it.
        UiRect reader = UiKit.Box(UiKit.Box(menu, "Legal texts").Fill(), "Reader").Fill();
        var window = new WindowFrame(reader, "", height: 620f);
        help._legalTextsPanel = reader;
        help._legalText = window.Content.Body().Grows();
        help._pageCount = window.Title;
        help._pageDots = window.Content.PageIndicator();
        help._previousButton = window.Answer(help.OnPreviousButtonPressed).Says("COMMON_PREVIOUS");
        help._nextButton = window.Answer(help.OnNextButtonPressed).Says("COMMON_NEXT");
        ButtonClassic quit = window.Answer(help.OnQuitButtonPressed, isMain: true).Says("COMMON_BACK");
        reader.SceneObject.AddComponent<BackButtonInput>()._backButton = quit;
        reader.SceneObject.SetActive(false);
    }
}
