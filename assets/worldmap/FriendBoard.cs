using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The best times of the player's friends, for races in which the player already has all stars.</summary>
internal sealed class FriendBoard : IScreenTexts
{
    public const float Height = 84f;

    private const float CardWidth = 300f;
    private const float CardHeight = 80f;

    public static GameText[] Texts =>
        [
            new(
                "CHOOSERACE_JOINFRIENDS",
                "How fast are your friends here?",
                "À quelle vitesse vont vos amis ici ?",
                "Wie schnell sind deine Freunde hier?",
                "¿Cómo de rápidos son tus amigos aquí?",
                "Quanto vanno forte qui i tuoi amici?"
            ),
            new("CHOOSERACE_INVITE", "Invite friends", "Inviter des amis", "Freunde einladen", "Invitar a amigos", "Invita amici"),
        ];

    /// <summary>Adds the board between a race's rewards and its difficulty.</summary>
    public static void Add(UIChooseRaceMenu menu)
    {
        UiRect over = UiKit.Box(menu._racePanel.Transform.Parent!, "Friend").Fill();
        menu._friendLeaderboard = Add(menu._racePanel, over).At(UiAnchor.BottomLeft, 48f, 122f, RaceDescription.Width - 96f, Height);
        menu._friendLeaderboard.SceneObject.SetActive(false);
    }

    /// <param name="over">An area in front of the whole menu, for the details about a selected player.</param>
    public static UIFriendLeaderboard Add(Component parent, UiRect over)
    {
        UiRect box = UiKit.Box(parent, "Friends");
        var board = box.SceneObject.AddComponent<UIFriendLeaderboard>();
        board._background = UiKit.Shape(box, null, Color.Clear, "Ground").Fill();
        board._connectedPanel = UiKit.Box(box, "Member").Fill();
        board._notConnectedPanel = UiKit.Box(box, "No member").Fill();
        board._toggleGroup = box.SceneObject.AddComponent<ToggleGroup>();
        board._toggleGroup.AllowsNone = true;
        board._grid = UiKit.LongRow(UiKit.Box(board._connectedPanel, "Row").Fill(), out UiRect template, CardWidth);
        ((UiRect)board._grid._scrollRect!.Transform).Fill();
        AddCard(template);

        UiKit
            .Paragraph(board._notConnectedPanel, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleLeft)
            .Fill(0f, 0f, 400f)
            .WithText("CHOOSERACE_JOINFRIENDS");
        ButtonClassic join = UiKit
            .Button(board._notConnectedPanel, "")
            .At(UiAnchor.MiddleRight, 0f, 0f, 380f, UiStyle.ButtonHeight)
            .OnClick(board.OnFacebookConnectionButtonPressed);
        board._facebookConnectionButton = join;
        board._facebookConnectionText = join.GetComponentInChildren<Label>(includeInactive: true);

        UiRect chosen = UiKit.Box(over, "Chosen").At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
        board._selectedCell = chosen.SceneObject.AddComponent<UIFollower>();
        board._selectedCell._boundsTransform = box;
        return board;
    }

    private static void AddCard(UiRect template)
    {
        var card = template.SceneObject.AddComponent<FriendLeaderboardCard>();
        Image face = UiKit.Panel(template, UiStyle.Raised, name: "Face").Fill();
        card._toggle = UiKit.Control<Toggle>(face);
        card._toggle.ValueChanged.Bind(card.OnToggle);
        card._playerHighlight = UiKit.Panel(face, UiStyle.Accent.WithAlpha(0.35f), name: "Own").Fill();
        UiRect driverPanel = card._cardPanel = UiKit.Box(face, "Driver").Fill();
        card._portrait = UiKit.Shape(driverPanel, null, Color.White, "Portrait").At(UiAnchor.MiddleLeft, 10f, 0f, 60f, 60f);
        card._portrait.KeepsAspectRatio = true;
        card._nameText = UiKit.Fit(UiKit.Text(driverPanel, UiStyle.Plain, "")).At(UiAnchor.TopLeft, 82f, -6f, CardWidth - 120f, 34f);
        card._rankText = UiKit.Fit(UiKit.Text(driverPanel, UiStyle.Action, "", UiStyle.Gold)).At(UiAnchor.BottomLeft, 82f, 4f, 62f, 34f);
        card._timeText = UiKit.Fit(UiKit.Text(driverPanel, UiStyle.Plain, "")).At(UiAnchor.BottomLeft, 150f, 4f, CardWidth - 162f, 34f);
        card._connectedIcon = UiKit.Shape(driverPanel, UiShapes.Disc, UiStyle.Good, "Plays").At(UiAnchor.TopRight, -10f, -12f, 16f, 16f);
        card._disconnectedIcon = UiKit
            .Shape(driverPanel, UiShapes.Disc, UiStyle.Line, "Doesn't play")
            .At(UiAnchor.TopRight, -10f, -12f, 16f, 16f);
        UiRect nobody = card._invitePanel = UiKit.Box(face, "Nobody").Fill();
        UiKit.Button(nobody, "").Fill(8f, 8f, 8f, 8f).OnClick(card.OnInviteButtonPressed).WithText("CHOOSERACE_INVITE");
    }
}
