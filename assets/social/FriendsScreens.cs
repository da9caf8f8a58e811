using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using static MessageBoard.DialogButtonResult;
using SocialPanel = SocialGameplay.SocialPanel;

namespace Zorvik.Assets.Social;

/// <summary>The window with the player's friends, and the window for inviting more.</summary>
internal sealed class FriendsScreens : ContentPiece, IStartManagers, IScreenTexts
{
    private const float Height = 880f;
    private const float RowHeight = 76f;
    private const float PortraitSize = 60f;
    private const float MarkSize = 16f;
    private const float ButtonWidth = 470f;
    private const float ListWidth = 1080f;
    private const float HintHeight = 76f;

    /// <summary>After the managers of the social networks.</summary>
    public static int Order => -19;

    public static GameText[] Texts =>
        [
            new("FRIENDS_TITLE", "Friends", "Amis", "Freunde", "Amigos", "Amici"),
            new(
                "FRIENDS_DISCLAIMER",
                "Join the %%socialNetwork%% and everyone in it becomes your friend.",
                "Rejoignez le %%socialNetwork%% : tous ses membres seront vos amis.",
                "Tritt dem %%socialNetwork%% bei: Dann sind alle seine Mitglieder deine Freunde.",
                "Únete al %%socialNetwork%% y todos sus miembros serán tus amigos.",
                "Entra nel %%socialNetwork%%: tutti i suoi membri saranno tuoi amici."
            ),
            new(
                "FRIENDS_NOBODY",
                "You're the first one here. Invite a friend!",
                "Vous êtes le premier membre ici. Invitez quelqu'un !",
                "Du bist hier das erste Mitglied. Lade jemanden ein!",
                "Eres el primer miembro aquí. ¡Invita a alguien!",
                "Sei il primo membro qui. Invita qualcuno!"
            ),
            new(
                "FRIENDS_DUEL",
                "To race a friend, both press \"Find a rival\" within a few seconds of each other. Or win all three stars in a race on the map, then challenge them from its leaderboard.",
                "Pour courir l'un contre l'autre, appuyez tous deux sur « Trouver un rival » à quelques secondes d'intervalle, ou lancez un défi depuis un classement de la carte, une fois les trois étoiles de la course gagnées.",
                "Um gegeneinander zu fahren, drückt ihr beide innerhalb weniger Sekunden „Gegner suchen“, oder einer fordert den anderen auf einer Bestenliste der Karte heraus, sobald er alle drei Sterne des Rennens hat.",
                "Para competir entre vosotros, pulsad los dos «Buscar rival» con pocos segundos de diferencia, o que uno desafíe al otro en una clasificación del mapa, cuando tenga las tres estrellas de la carrera.",
                "Per correre l'uno contro l'altro, premete entrambi «Trova un rivale» a pochi secondi di distanza, oppure uno sfida l'altro da una classifica della mappa, dopo aver vinto le tre stelle della gara."
            ),
            new("FRIENDS_INVITE", "Invite a friend", "Inviter un ami", "Freunde einladen", "Invitar a un amigo", "Invita un amico"),
            new("FRIENDS_SEARCH", "Name", "Nom", "Name", "Nombre", "Nome"),
            new(
                "SOCIAL_SEARCHFRIEND",
                "Looking for someone?",
                "Vous cherchez quelqu'un ?",
                "Suchst du jemanden?",
                "¿Buscas a alguien?",
                "Cerchi qualcuno?"
            ),
            new(
                "INVITATION_ABOUT",
                "How do you want to invite your friend?",
                "Comment voulez-vous inviter votre ami ?",
                "Wie möchtest du deine Freunde einladen?",
                "¿Cómo quieres invitar a tu amigo?",
                "Come vuoi invitare il tuo amico?"
            ),
            new("INVITATION_LINE", "Copy invitation", "Copier l'invitation", "Einladung kopieren", "Copiar invitación", "Copia l'invito"),
            new("SOCIAL_CONNECT", "Join the club", "Rejoindre le club", "Dem Club beitreten", "Unirse al club", "Entra nel club"),
            new(
                "SOCIAL_CONNECTANDGET",
                "Join: + %%price%%",
                "Rejoindre : + %%price%%",
                "Beitreten: + %%price%%",
                "Unirse: + %%price%%",
                "Entra: + %%price%%"
            ),
            new("SOCIAL_SHARE", "Share", "Partager", "Teilen", "Compartir", "Condividi"),
            new(
                "SOCIAL_SHAREANDGET",
                "Share: + %%price%%",
                "Partager : + %%price%%",
                "Teilen: + %%price%%",
                "Compartir: + %%price%%",
                "Condividi: + %%price%%"
            ),
            new("SOCIAL_VISITBUTTON", "Take a look", "Aller voir", "Ansehen", "Echar un vistazo", "Dai un'occhiata"),
            new(
                "SOCIAL_FACEBOOKCONNECTIONFOOTER",
                "For joining the club",
                "Pour votre entrée au club",
                "Für deinen Beitritt zum Club",
                "Por unirte al club",
                "Per essere entrato nel club"
            ),
            new(
                "SOCIAL_FACEBOOKPUBLICATIONFOOTER",
                "For spreading the word",
                "Pour en avoir parlé",
                "Fürs Weitersagen",
                "Por contárselo a otros",
                "Per averlo raccontato"
            ),
            new(
                "SOCIAL_FACEBOOKPAGELIKEDFOOTER",
                "For taking a look",
                "Pour votre intérêt",
                "Für dein Interesse",
                "Por tu interés",
                "Per il tuo interesse"
            ),
            new(
                "SOCIAL_GODCHILDLEVELUP",
                "A friend you invited has levelled up",
                "Un de vos invités a gagné un niveau",
                "Ein eingeladener Freund hat ein neues Level erreicht",
                "Alguien a quien invitaste ha subido de nivel",
                "Qualcuno che hai invitato è salito di livello"
            ),
            new(
                "SOCIAL_GODCHILDFIRSTCONNECTION",
                "A friend you invited has joined",
                "Un de vos invités est arrivé",
                "Ein eingeladener Freund ist da",
                "Ha llegado alguien a quien invitaste",
                "È arrivato qualcuno che hai invitato"
            ),
            new(
                "SOCIAL_INVITEFRIENDSDISCLAIMER",
                "Only %%socialNetwork%% members can invite others. Want to join?",
                "Seuls les membres du %%socialNetwork%% peuvent inviter. Voulez-vous le rejoindre ?",
                "Nur Mitglieder des %%socialNetwork%% können andere einladen. Möchtest du beitreten?",
                "Solo los miembros del %%socialNetwork%% pueden invitar a otros. ¿Quieres unirte?",
                "Solo i membri del %%socialNetwork%% possono invitare altri. Vuoi entrare?"
            ),
            new(
                "SOCIAL_ERRORRETRIEVEFRIENDS",
                "Your %%socialNetwork%% friends can't be loaded right now.",
                "Impossible de charger vos amis du %%socialNetwork%% pour l'instant.",
                "Deine Freunde im %%socialNetwork%% können gerade nicht geladen werden.",
                "Ahora no se puede cargar a tus amigos del %%socialNetwork%%.",
                "Al momento non è possibile caricare i tuoi amici del %%socialNetwork%%."
            ),
            new(
                "SOCIAL_GAMECENTER_ERROR_AUTHENTICATE",
                "Signing in is taking too long. Please try again later.",
                "La connexion prend trop de temps. Réessayez plus tard.",
                "Die Anmeldung dauert zu lange. Bitte versuche es später erneut.",
                "La conexión tarda demasiado. Inténtalo más tarde.",
                "L'accesso richiede troppo tempo. Riprova più tardi."
            ),
        ];

    public static IEnumerable<MessageBoardDialog> Questions =>
        [
            Dialogs.Make(
                "SOCIAL_INVITEFRIENDSDISCLAIMER",
                "SOCIAL_INVITEFRIENDSDISCLAIMER",
                [(Confirm, "SOCIAL_CONNECT"), (Cancel, "COMMON_CANCEL")],
                "FRIENDS_INVITE"
            ),
            Dialogs.Make("SOCIAL_ERRORRETRIEVEFRIENDS", "SOCIAL_ERRORRETRIEVEFRIENDS", [(Confirm, "COMMON_CONFIRM")], "FRIENDS_TITLE"),
            Dialogs.Make(
                "SOCIAL_GAMECENTER_ERROR_AUTHENTICATE",
                "SOCIAL_GAMECENTER_ERROR_AUTHENTICATE",
                [(Confirm, "COMMON_CONFIRM")],
                "FRIENDS_TITLE"
            ),
        ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<SocialRewardsManager>();
        start.Managers.AddComponent<GodFathersManager>();
        start.Managers.AddComponent<IncentivizationManager>();
        // The manager creates its menu under its own parent, which must therefore be a canvas.
        UiKit
            .Box(start.Screen("Invitations", ScreenOrders.Invitations), "Manager")
            .SceneObject.AddComponent<InvitationManager>()
            ._providerDatabase = start.Content.Data<InvitationProviderDatabase>("Invitations", static ways => ways._configurations = [
                new()
                {
                    _socialType = SocialType.Facebook,
                    _handler = InvitationHandler.Facebook,
                    _providerDisplayName = "INVITATION_LINE",
                },
            ]);
    }

    public override void Build(ContentOutput content)
    {
        content.Bundle(UIHeaderMenu.SocialMenuPath, Make().SceneObject);
        content.Bundle(InvitationManager.MenuPath, MakeInvitations().SceneObject);
    }

    public static UISocialMenu Make()
    {
        UiKit.UsedTextIds.UnionWith(
            Texts.Select(static text => text.Id).Where(static name => name.StartsWith("SOCIAL_", StringComparison.Ordinal))
        );
        var menu = UiKit.Root<UISocialMenu>("Friends");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        // There is no page for inviting players by name.
        menu._disabledCategories = [UISocialMenu.SocialCategory.Invite];
        var window = new WindowFrame(UiKit.Box(menu, "Window").Fill(), "FRIENDS_TITLE", menu.OnCloseButtonPressed, height: Height);
        UiRect page = UiKit.Box(window.Content, "Page").FillsHeight();
        var friends = page.SceneObject.AddComponent<FriendListPanel>();
        UiRect room = UiKit.Box(page, "Room").Fill(bottom: UiStyle.ButtonHeight + UiStyle.Gap);
        friends._connectedPanel = UiKit.Box(room, "Members").Fill();
        friends._disconnectedPanel = UiKit.Box(room, "Guests").Fill();
        friends._disclaimer = UiKit.Paragraph(friends._disconnectedPanel, UiStyle.Plain).Fill().WithText("FRIENDS_DISCLAIMER").Localized();
        friends._friendNavigatorAnchor = UiKit.Box(friends._connectedPanel, "Place").Fill(bottom: HintHeight);
        UiRect hint = UiKit.Box(friends._connectedPanel, "Hint");
        hint.Pivot = new Vector2(0.5f, 0f);
        hint.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, HintHeight));
        UiKit.Paragraph(hint, UiStyle.Small, UiStyle.Muted, UiAnchor.MiddleLeft).Fill().WithText("FRIENDS_DUEL");
        friends._friendNavigatorTemplate = AddList(friends._connectedPanel);

        HorizontalLayout buttons = friends._buttonsPanel = UiKit.Row(page, alignment: UiAnchor.MiddleRight);
        buttons.UiRect.Pivot = new Vector2(0.5f, 0f);
        buttons.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, UiStyle.ButtonHeight));
        friends._inviteFriendsButton = UiKit
            .Button(buttons, "")
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(menu.InviteFriendsButtonPressed)
            .WithText("FRIENDS_INVITE");
        friends._facebookConnectionButton = UiKit
            .Button(buttons, "", isMain: true)
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(menu.ButtonFacebookConnectionPressed);
        menu._socialPanels = [friends];
        return menu;
    }

    public static UIInvitationMenu MakeInvitations()
    {
        var menu = UiKit.Root<UIInvitationMenu>("Invitations");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        var window = new WindowFrame(
            UiKit.Box(menu, "Window").Fill(),
            "FRIENDS_INVITE",
            menu.OnBackButtonPressed,
            width: UiStyle.DialogWidth,
            height: 480f
        );
        window.Content.Body("INVITATION_ABOUT").Sized(height: 60f);
        VerticalLayout ways = UiKit.Column(window.Content);
        menu._itemsAnchor = ways.UiRect;
        ButtonClassic button = UiKit.Button(ways, "", isMain: true).Sized(height: UiStyle.ButtonHeight);
        var item = button.SceneObject.AddComponent<InvitationProviderItem>();
        item._button = button.OnClick(item.OnItemClicked);
        item._providerName = button.GetComponentInChildren<Label>(includeInactive: true)!;
        menu._itemTemplate = item.AsTemplate();
        return menu;
    }

    /// <summary>Adds the club's controls to its settings page. The club is the game's social network: all of its members are friends.</summary>
    public static SocialPanel AddOptions(VerticalLayout page)
    {
        var options = page.SceneObject.AddComponent<SocialPanel>();
        options._category = UIOptionMenu.OptionCategory.Social;
        UiKit.Paragraph(page, UiStyle.Plain).Sized(SideFrame.Width, 130f).WithText("CLUB_ABOUT");
        options._facebook = UiKit
            .Button(page, "", isMain: true)
            .Sized(SideFrame.Width, UiStyle.ButtonHeight)
            .OnClick(options.OnConnectToFacebookButtonPressed);
        options._facebookButtonConnectionText = options._facebook.GetComponentInChildren<Label>(includeInactive: true);
        var club = page.SceneObject.AddComponent<ClubCard>();
        VerticalLayout rows = UiKit.Column(page, UiStyle.Gap);
        club._rows = rows.SceneObject;
        club._code = UiKit
            .Fit(UiKit.Text(SideFrame.Row(rows, "CLUB_YOUR_CODE"), UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .Sized(SideFrame.ChoiceWidth, UiStyle.RowHeight);
        UiKit.Button(rows, "").Sized(SideFrame.Width, UiStyle.ButtonHeight).OnClick(club.OnInvite).WithText("FRIENDS_INVITE");
        return options;
    }

    private static FriendNavigator AddList(UiRect parent)
    {
        UiRect root = UiKit.Box(parent, "List").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var friends = root.SceneObject.AddComponent<FriendNavigator>();
        friends._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        VerticalLayout column = UiKit.Column(root).Fill();
        HorizontalLayout search = UiKit.Row(column).Sized(height: UiStyle.RowHeight);
        friends._title = UiKit.Fit(UiKit.Text(search, UiStyle.Small, "", UiStyle.Muted)).Sized(300f, UiStyle.RowHeight, flexible: 1f);
        friends._searchField = UiKit.Field(search, "").Sized(420f, UiStyle.RowHeight);
        ((Component)friends._searchField.Placeholder!).WithText("FRIENDS_SEARCH");
        friends._searchField.MaxCharacters = 40;
        friends._searchField.Ended.Bind(friends.OnSearchEndEdit);
        UiRect room = UiKit.Box(column, "Rows").FillsHeight();
        GridLayoutGroupDynamic grid = friends._gridLayout = UiKit.LongList(room, out UiRect template, RowHeight);
        grid._scrollRect!.Fill();
        friends._emptyListMessage = UiKit
            .Text(room, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill()
            .WithText("FRIENDS_NOBODY")
            .SceneObject;

        friends._follower = UiKit
            .Box(root, "Beside")
            .At(UiAnchor.MiddleCenter, 0f, 0f, ListWidth, RowHeight)
            .SceneObject.AddComponent<UIFollower>();

        FriendGameplayCard card = UiKit.Cell<FriendGameplayCard>(template);
        card.OnClick(card.OnFriendClick);
        card._background = template.GetComponent<Image>()!;
        card._evenColor = UiStyle.Raised;
        card._oddColor = Color.Lerp(UiStyle.Raised, UiStyle.Panel.WithAlpha(1f), 0.5f);
        card._friendPortrait = UiKit
            .Box(template, "Face")
            .At(UiAnchor.MiddleLeft, 28f, 0f, PortraitSize, PortraitSize)
            .SceneObject.AddComponent<RawImage>();
        card._friendName = UiKit.Fit(UiKit.Text(template, UiStyle.Action, "")).Fill(28f + PortraitSize + UiStyle.Gap, 0f, 90f);
        card._isConnected = UiKit
            .Shape(template, UiShapes.Disc, UiStyle.Good, "Plays")
            .At(UiAnchor.MiddleRight, -40f, 0f, MarkSize, MarkSize);
        return friends;
    }
}
