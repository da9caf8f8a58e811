/*
 * Builds the social screens of the game, each in one fixed state, without a real service behind
 * them. Each scene creates the managers its screen needs, attaches the screen to Place and feeds
 * it made-up data, all within Show. The scenes based on ClubScreen first call Join, which sets the
 * static club invitation and starts the social managers that the menus rely on. ClubDoor passes
 * its window a canned answer instead, and TwoSaves and ShortMessages create their own managers.
 */
using Social;
using SocialGameplay;
using Zorvik.Assets.Social;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.Player;

namespace Zorvik.Visual;

internal sealed class ClubDoor : GameScreen
{
    public override string Shows => "the entrance to a host's club, after a wrong code";

    protected override void Show()
    {
        // Open receives a made-up code, a request function and a callback that does nothing. The
        // request function calls answer at once with error code 190, so the refusal arrives
        // without a server.
        ClubWindow window = ClubScreens.AddWindow(Place);
        window.Open(
            "ABCD-EFGH-JKLM",
            static (_, answer) => answer(new NetworkResponse(JSONNode.Parse("""{"error":{"code":190}}"""), "wrong")),
            static _ => { }
        );
        // Triggers the entry from code, because nobody types or presses anything in this scene. It
        // has to follow Open, which supplies the function that answers.
        window.OnEnter();
    }
}

internal sealed class TwoSaves : GameScreen
{
    public override string Shows => "the choice between this machine's save and the one of the player's online account";

    protected override void Show()
    {
        var managers = new SceneObject("Networks");
        managers.AddComponent<SocialManager>();
        managers.AddComponent<SocialGameplayManager>();
        SharingAccountMenu menu = SharingMenu.Make();
        menu.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        // A current profile must exist. Its helmet and car are copied into the other account
        // below, so those two values are the same in both saves, while league, points and credits
        // are fixed numbers.
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        var other = new QuorSocialStatusUserIdTaken { OtherQuorNickname = "Ada Nightingale" };
        other.SetString(SocialStatusKeys.Shortname_string, "ADA");
        other.SetString(SocialStatusKeys.KivoCountryCode_string, "GB");
        (SocialStatusKeys Key, int Value)[] conditions =
        [
            (SocialStatusKeys.LeagueNumber_int, 4),
            (SocialStatusKeys.XPPoints_int, 8400),
            (SocialStatusKeys.CupsPoints_int, 2310),
            (SocialStatusKeys.KivoCreditsCount_int, 145),
            (SocialStatusKeys.KivoHelmetID_int, player.Helmet),
            (SocialStatusKeys.KivoPlayerNumber_int, 7),
            (SocialStatusKeys.KivoTeamID_int, player.Car.ModelDescriptionUID),
        ];
        foreach ((SocialStatusKeys key, int value) in conditions)
            other.SetInt(key, value);
        // Initialize hands over the other account before Show displays it. The callback ignores
        // both of its arguments, so this scene does nothing with the choice.
        menu.Initialize(other, new ConnectionOperation(SocialType.Facebook, null), static (_, _) => { });
        menu.Show();
    }
}

/// <summary>Base class of the scenes that show a club. These scenes need no running host.</summary>
internal abstract class ClubScreen : GameScreen
{
    /// <summary>
    /// The position in this array becomes the friend's id in Join, from "0" for the first name to
    /// "10" for Kim, so reordering the names changes the ids. One name contains a markup tag, which
    /// shows how the screens treat such text.
    /// </summary>
    private static readonly string[] _names =
    [
        "Ada Nightingale",
        "Ben",
        "Cleo <b>",
        "Dan Oduya",
        "Eve",
        "Finn",
        "Gus",
        "Hana Ito",
        "Ivo",
        "Jo",
        "Kim",
    ];

    /// <summary>
    /// Prepares what the club menus look up through static members, so a scene calls it before it
    /// makes its menu. isMember only decides whether the friends are added; the invitation and the
    /// managers are there in both cases.
    /// </summary>
    protected static void Join(bool isMember)
    {
        Club.Invitation = new Zorvik.Network.ServerInvitation("192.168.1.20", 27750, new string('a', 32));
        var managers = new SceneObject("Networks");
        // The object stays inactive until it carries all three managers, so none of them starts
        // while another is still missing.
        managers.SetActive(false);
        managers.AddComponent<SocialManager>();
        managers.AddComponent<SocialGameplayManager>();
        managers.AddComponent<SocialRewardsManager>();
        managers.SetActive(true);
        if (isMember)
        {
            // Comes after the activation, since FriendsManager is reached through the static side
            // of SocialManager. Each friend gets a white texture as its picture, so the list has
            // an image to draw for everyone.
            SocialManager.FriendsManager.Integrate([
                .. _names.Select(static (name, i) => new Friend(SocialType.Facebook, "", $"{i}", name) { Image = Texture.White }),
            ]);
        }
    }
}

internal sealed class FriendsList : ClubScreen
{
    public override string Shows => "the player's friends on a host";

    protected override void Show()
    {
        Join(isMember: true);
        Zorvik.UI.UISocialMenu menu = FriendsScreens.Make();
        menu.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        menu.DisplaySocialMenu(Zorvik.UI.UISocialMenu.SocialCategory.FriendList);
        // Activates the first panel directly and reports the player as connected, so the list
        // doesn't depend on a real login.
        menu._socialPanels[0].SetActive(enabled: true, isPlayerConnected: true, null);
        Zorvik.UI.UIMapPlayerInfoPanel friend = Zorvik.Assets.WorldMap.PlayerCard.Make();
        // Hangs the card on the object that follows the list's selection. This requires the first
        // panel to be a FriendListPanel with a navigator and a follower; another order of panels
        // would make the cast throw.
        friend.Transform.SetParent(
            ((Zorvik.UI.FriendListPanel)menu._socialPanels[0]).FriendNavigator!._follower!.Transform,
            keepWorldPlace: false
        );
        friend.Show();
        // The card gets its profile directly instead of looking it up in the list that Join
        // filled, so changing a name there doesn't change this card.
        friend.Initialize(
            new QuorPlayerProfile
            {
                AuthLogin = "4",
                Nickname = "Dan Oduya",
                FlagCountryCode = "GB",
            },
            isFriend: true,
            null,
            null,
            false,
            true
        );
    }
}

internal sealed class FriendsOfNobody : ClubScreen
{
    public override string Shows => "the friends page of a player who isn't in the club";

    protected override void Show()
    {
        // No friends are added here, and the menu opens in its Invite category rather than in the
        // friend list.
        Join(isMember: false);
        Zorvik.UI.UISocialMenu menu = FriendsScreens.Make();
        menu.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        menu.DisplaySocialMenu(Zorvik.UI.UISocialMenu.SocialCategory.Invite);
    }
}

internal sealed class WaysToInvite : ClubScreen
{
    public override string Shows => "the ways to invite other players";

    protected override void Show()
    {
        Join(isMember: false);
        Zorvik.UI.UIInvitationMenu menu = FriendsScreens.MakeInvitations();
        menu.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        // The menu gets its single provider before Show, so the entry is known when the menu
        // appears.
        menu.InitializeMenu([new InvitationProviderConfiguration { _providerDisplayName = "INVITATION_LINE" }]);
        menu.Show();
    }
}

internal sealed class ClubInTheOptions : ClubScreen
{
    public override string Shows => "the header of a player on a host, and the club in the options";

    protected override void Show()
    {
        Join(isMember: false);
        Assets.Screens.SceneHeader.Add(Place);
        // The container hands the loaded menu to this callback. The complete option menu is
        // displayed first, and ShowClub then switches to the club within it.
        new Zorvik.UI.BundledMenuContainer<Zorvik.UI.UIOptionMenu>(Place, Zorvik.UI.UIHeaderMenu.OptionMenuPath, static menu =>
        {
            menu.DisplayOptionMenu(Zorvik.UI.UIOptionMenu.DisplayMode.Complete);
            menu.ShowClub();
        }).LoadMenu();
    }
}

internal sealed class ShortMessages : GameScreen
{
    public override string Shows => "the developers' buttons for a short-message service";

    protected override void Show()
    {
        var managers = new SceneObject("Networks");
        managers.AddComponent<SocialManager>();
        var debug = managers.AddComponent<DebugTwitter>();
        VerticalLayout column = UiKit.Column(Place).At(UiAnchor.TopLeft, UiStyle.Margin, -UiStyle.Margin, 1700f, 900f);
        TextField pin = UiKit.Field(column, "PIN").Sized(400f, UiStyle.RowHeight);
        // Passes the text on at each change, because the Enter Pin button calls a method without
        // arguments and can't hand the PIN over itself.
        pin.Changed.Bind(debug.SetPin);
        (string, Action)[][] rows =
        [
            [("Initialize", debug.Initialize), ("Connect", debug.Connect), ("Enter Pin", debug.EnterPin), ("Image", debug.GetImage)],
            [
                ("Get User Info", debug.GetUserInfo),
                ("Publish Message", debug.PublishMessage),
                ("Publish Image", debug.PublishImage),
                ("Get Friends", debug.GetFriends),
            ],
        ];
        // Each inner array becomes one horizontal row, so the grouping of the array is also the
        // layout: two rows of four buttons.
        foreach ((string, Action)[] row in rows)
        {
            HorizontalLayout buttons = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
            foreach ((string name, Action pressed) in row)
                UiKit.Button(buttons, name).Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(pressed);
        }
        // Runs the same method as the first button, so the component is initialized without a
        // press.
        debug.Initialize();
    }
}
