using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>For who has won all that a race has to give: how fast his friends were there.</summary>
internal sealed class FriendBoard : IScreenTexts
{
    private const float Height = 140f, CardWidth = 270f, CardHeight = 104f;

    public static GameText[] Texts =>
    [
        new("CHOOSERACE_JOINFRIENDS", "How fast are your friends here?", "À quelle vitesse vont vos amis ici ?", "Wie schnell sind deine Freunde hier?", "¿Cómo de rápidos son tus amigos aquí?",
            "Quanto vanno forte qui i tuoi amici?"),
        new("CHOOSERACE_INVITE", "Invite others", "Inviter d'autres joueurs", "Andere einladen", "Invitar a otros", "Invita altri"),
    ];

    /// <summary>Above what is told of its difficulty.</summary>
    public static void Add(UIChooseRaceMenu menu)
    {
        Component description = menu._racePanel;
        UiRect box = UiKit.Box(description, "Friends").At(UiAnchor.BottomLeft, 48f, 150f, RaceDescription.Width - 96f, Height);
        var board = menu._friendLeaderboard = box.SceneObject.AddComponent<UIFriendLeaderboard>();
        board._background = UiKit.Shape(box, null, Color.Clear, "Ground").Fill();
        (board._connectedPanel, board._notConnectedPanel) = (UiKit.Box(box, "Member").Fill(), UiKit.Box(box, "No member").Fill());
        board._toggleGroup = box.SceneObject.AddComponent<ToggleGroup>();
        board._toggleGroup.AllowsNone = true;
        board._grid = UiKit.LongRow(UiKit.Box(board._connectedPanel, "Row").Fill(), out UiRect template, CardWidth);
        ((UiRect)board._grid._scrollRect!.Transform).Fill();
        AddCard(template);

        UiKit.Paragraph(board._notConnectedPanel, UiStyle.Plain, UiStyle.Quiet, UiAnchor.MiddleLeft).Fill(0f, 0f, 400f).Says("CHOOSERACE_JOINFRIENDS");
        ButtonClassic join = UiKit.Button(board._notConnectedPanel, "").At(UiAnchor.MiddleRight, 0f, 0f, 380f, UiStyle.ButtonHeight).Calls(board.OnFacebookConnectionButtonPressed);
        (board._facebookConnectionButton, board._facebookConnectionText) = (join, join.GetComponentInChildren<Label>(includeInactive: true));

        UiRect chosen = UiKit.Box(UiKit.Box(menu._racePanel.Transform.Parent!, "Friend").Fill(), "Chosen").At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
        board._selectedCell = chosen.SceneObject.AddComponent<UIFollower>();
        board._selectedCell._boundsTransform = box;
        box.SceneObject.SetActive(false);
    }

    private static void AddCard(UiRect template)
    {
        var card = template.SceneObject.AddComponent<FriendLeaderboardCard>();
        Image face = UiKit.Panel(template, UiStyle.Raised, name: "Face").Fill();
        card._toggle = UiKit.Control<Toggle>(face);
        card._toggle.ValueChanged.Bind(card.OnToggle);
        card._playerHighlight = UiKit.Panel(face, UiStyle.Accent.WithAlpha(0.35f), name: "Own").Fill();
        UiRect known = card._cardPanel = UiKit.Box(face, "Driver").Fill();
        card._portrait = UiKit.Shape(known, null, Color.White, "Portrait").At(UiAnchor.MiddleLeft, 12f, 0f, 72f, 72f);
        card._portrait.KeepsShape = true;
        card._rankText = UiKit.Fit(UiKit.Text(known, UiStyle.Action, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 96f, -8f, 70f, 34f);
        card._nameText = UiKit.Fit(UiKit.Text(known, UiStyle.Plain, "")).At(UiAnchor.MiddleLeft, 96f, 0f, CardWidth - 108f, 34f);
        card._timeText = UiKit.Fit(UiKit.Text(known, UiStyle.Plain, "")).At(UiAnchor.BottomLeft, 96f, 8f, CardWidth - 108f, 32f);
        card._connectedIcon = UiKit.Shape(known, UiShapes.Disc, UiStyle.Good, "Plays").At(UiAnchor.TopRight, -12f, -12f, 18f, 18f);
        card._disconnectedIcon = UiKit.Shape(known, UiShapes.Disc, UiStyle.Line, "Doesn't play").At(UiAnchor.TopRight, -12f, -12f, 18f, 18f);
        UiRect nobody = card._invitePanel = UiKit.Box(face, "Nobody").Fill();
        UiKit.Button(nobody, "").Fill(12f, 16f, 12f, 16f).Calls(card.OnInviteButtonPressed).Says("CHOOSERACE_INVITE");
    }
}
