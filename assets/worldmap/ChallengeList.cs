using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The window with the challenges for a race on the map. Players also choose their car here.</summary>
internal sealed class ChallengeList : IScreenTexts
{
    /// <summary>Layer of the cars in this window. The map's own cameras don't show it.</summary>
    public const int CarLayer = SceneLayers.FirstSplit + 1;

    private const float Width = 1640f;
    private const float Height = 820f;
    private const float RowHeight = 88f;
    private const float ButtonWidth = 190f;

    public static GameText[] Texts =>
        [
            new("CHALLENGE_TITLE", "Challenges", "Défis", "Herausforderungen", "Desafíos", "Sfide"),
            new(
                "CHALLENGE_PENDING",
                "Not accepted yet",
                "Pas encore accepté",
                "Noch nicht angenommen",
                "Aún sin aceptar",
                "Non ancora accettata"
            ),
            new("CHALLENGE_FINISHED", "Finished", "Terminé", "Beendet", "Terminado", "Finita"),
            new("CHALLENGE_CANCELLED", "Cancelled", "Annulé", "Abgesagt", "Cancelado", "Annullata"),
            new("CHALLENGE_YOURTURN", "Your turn", "À vous", "Du bist dran", "Te toca", "Tocca a te"),
            new(
                "CHALLENGE_OTHERSTURN",
                "Your rival's turn",
                "Au tour de l'adversaire",
                "Der andere ist dran",
                "Le toca al rival",
                "Tocca all'avversario"
            ),
            new("CHALLENGE_RACE", "Race", "Courir", "Fahren", "Correr", "Corri"),
            new("CHALLENGE_ACCEPT", "Accept", "Accepter", "Annehmen", "Aceptar", "Accetta"),
            new("CHALLENGE_REFUSE", "Decline", "Refuser", "Ablehnen", "Rechazar", "Rifiuta"),
            new("CHALLENGE_GIVEUP", "Forfeit", "Abandonner", "Aufgeben", "Abandonar", "Rinuncia"),
            new(
                "CHALLENGE_ASKACCEPT",
                "Your stake: %%price%%. The winner gets both stakes.",
                "Vous misez %%price%%. Le vainqueur remporte les deux mises.",
                "Du setzt %%price%%. Wer gewinnt, bekommt beide Einsätze.",
                "Apuestas %%price%%. Quien gane se lleva las dos apuestas.",
                "La tua posta è %%price%%. Chi vince prende entrambe le poste."
            ),
            new(
                "CHALLENGE_ASKGIVEUP",
                "If you forfeit, %%opponentNickname%% wins this challenge.",
                "Si vous abandonnez, %%opponentNickname%% remporte ce défi.",
                "Wenn du aufgibst, gewinnt %%opponentNickname%% diese Herausforderung.",
                "Si abandonas, %%opponentNickname%% gana este desafío.",
                "Se rinunci, %%opponentNickname%% vince questa sfida."
            ),
        ];

    public static MessageBoardDialog[] Questions =>
        [
            Dialogs.MakeConfirmation("CHALLENGE_ASKACCEPT", "CHALLENGE_ACCEPT", "CHALLENGE_TITLE"),
            Dialogs.MakeConfirmation("CHALLENGE_ASKGIVEUP", "CHALLENGE_GIVEUP", "CHALLENGE_TITLE"),
        ];

    public static UIChallengesMenu Add(Canvas screen, SceneObject level, ContentOutput content)
    {
        UiRect root = UiKit.Box(screen, "Challenges").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var menu = root.SceneObject.AddComponent<UIChallengesMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        var window = new WindowFrame(UiKit.Box(root, "Window").Fill(), "CHALLENGE_TITLE", menu.OnCloseButtonClicked, Width, Height);
        UiRect page = UiKit.Box(window.Content, "Page").FillsHeight();

        menu._challengeListRoot = UiKit.Box(page, "List").Fill();
        UiKit.List(menu._challengeListRoot, out VerticalLayout rows).Fill();
        rows.Padding = new Padding(10, 10, 0, 0);
        menu._challengesFrame = rows.UiRect;
        menu._challengeTemplate = MakeRow(menu._challengeListRoot);

        UiRect cars = menu._carSelectorRoot = UiKit.Box(page, "Cars").Fill();
        UiRect template = UiKit.Box(cars, "Row").Fill(bottom: UiStyle.ButtonHeight + UiStyle.Gap);
        template.SceneObject.SetActive(false);
        UIVehicleSelector3D selector = CarRow.Add(template, content, takesKeys: true);
        selector._textCarName = UiKit.Fit(UiKit.Text(template, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 24f, -12f, 700f, 56f);
        UiRect arrows = UiKit.Box(template, "Arrows").Fill();
        selector._panelToActiveWhenMoreThanOneItem = arrows;
        foreach (bool isForward in new[] { false, true })
        {
            UiRect place = UiKit
                .Box(arrows, isForward ? "Behind" : "Before")
                .At(isForward ? UiAnchor.MiddleRight : UiAnchor.MiddleLeft, isForward ? -16f : 16f, 0f, 72f, 72f);
            ButtonClassic arrow = UiKit.Arrow(
                place,
                isForward,
                isForward ? selector.OnScrollRightButtonPressed : selector.OnScrollLeftButtonPressed
            );
            arrow.Navigation = default;
        }
        menu._carSelectorTemplate = selector;
        menu._goButton = UiKit
            .Button(cars, "", isMain: true)
            .At(UiAnchor.BottomRight, 0f, 0f, 420f, UiStyle.ButtonHeight)
            .OnClick(menu.OnGoButtonClicked)
            .WithText("CHOOSERACE_GO");
        SceneObject eye = CarRow.AddCamera(level.Child("Challenges"), "Cars", CarLayer, angle: 46f);
        eye.SetActive(false);
        menu._carCamera = eye.GetComponent<Camera>();
        menu._carLayer = CarLayer;
        root.SceneObject.SetActive(true);
        return menu;
    }

    private static UIChallenge MakeRow(UiRect parent)
    {
        HorizontalLayout row = parent.ListRow(RowHeight);
        var challenge = row.SceneObject.AddComponent<UIChallenge>();
        challenge._playerName = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Sized(230f, RowHeight, flexible: 1f);
        challenge._status = UiKit.Fit(UiKit.Text(row, UiStyle.Plain, "", UiStyle.Gold)).Sized(300f, RowHeight);
        challenge._round = UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).Sized(70f, RowHeight);
        challenge._bet = UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight).Sized(120f, RowHeight);
        challenge._timeLeft = UiKit.Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)).Sized(130f, RowHeight);
        HorizontalLayout answers = UiKit.Row(row, UiStyle.Gap, UiAnchor.MiddleRight).Sized(2f * ButtonWidth + UiStyle.Gap, RowHeight);
        challenge._acceptButton = Button("CHALLENGE_ACCEPT", isMain: true, challenge.ConfirmAccept);
        challenge._refuseButton = Button("CHALLENGE_REFUSE", isMain: false, challenge.OnGiveUpButtonClicked);
        challenge._raceButton = Button("CHALLENGE_RACE", isMain: true, challenge.OnRaceButtonClicked);
        challenge._giveUpButton = Button("CHALLENGE_GIVEUP", isMain: false, challenge.ConfirmGiveUp);
        challenge._nextStateDbgButton = UiKit
            .Button(answers, "Next state")
            .Sized(ButtonWidth, 60f)
            .OnClick(challenge.GoToNextStateDbg)
            .SceneObject;
        challenge._pendingLocString._identifier = "CHALLENGE_PENDING";
        challenge._finishedLocString._identifier = "CHALLENGE_FINISHED";
        challenge._cancelledLocString._identifier = "CHALLENGE_CANCELLED";
        challenge._yourTurnLocString._identifier = "CHALLENGE_YOURTURN";
        challenge._opponentTurnLocString._identifier = "CHALLENGE_OTHERSTURN";
        return challenge.AsTemplate();

        SceneObject Button(string text, bool isMain, Action pressed)
        {
            ButtonClassic button = UiKit.Button(answers, "", isMain).Sized(ButtonWidth, 60f).OnClick(pressed).WithText(text);
            // Otherwise the button would be as bright as its row.
            if (!isMain)
                button.GetComponent<Image>()!.Color = UiStyle.Line;
            return button.SceneObject;
        }
    }
}
