using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The player's page: the public profile on the left, career statistics and track records on the right.</summary>
internal sealed class PlayerPage : IScreenTexts
{
    private const float Width = 1640f;
    private const float Height = 790f;
    private const float LeftWidth = 440f;
    private const float Between = 44f;
    private const float TabHeight = 64f;
    private const float RoomWidth = Width - 2f * 56f - LeftWidth - Between;
    private const float BarStep = 60f;
    private const float ChoiceWidth = (LeftWidth - 2f * UiStyle.SmallGap) / 3f;

    public static GameText[] Texts =>
        [
            new("PROFILE_TITLE", "Driver's licence", "Licence de pilote", "Rennlizenz", "Licencia de piloto", "Licenza di pilota"),
            new(
                "PROFILE_VIP_TITLE",
                "VIP driver's licence",
                "Licence de pilote VIP",
                "VIP-Rennlizenz",
                "Licencia de piloto VIP",
                "Licenza di pilota VIP"
            ),
            new("PROFILE_NICKNAME", "Name", "Nom", "Name", "Nombre", "Nome"),
            new("PROFILE_SHORT_NAME", "Up to 3 letters", "3 lettres au plus", "Bis zu 3 Buchstaben", "Hasta 3 letras", "Fino a 3 lettere"),
            new(
                "PROFILE_EMPTY",
                "Enter a name, or the current one stays.",
                "Entrez un nom, sinon l'actuel reste inchangé.",
                "Gib einen Namen ein, sonst bleibt der bisherige.",
                "Escribe algo o el nombre seguirá igual.",
                "Scrivi qualcosa, o il nome resta com'era."
            ),
            new(
                "PROFILE_FORBIDDEN",
                "This name is taken or not allowed.",
                "Ce nom est pris ou interdit.",
                "Dieser Name ist vergeben oder nicht erlaubt.",
                "Este nombre está ocupado o no se permite.",
                "Questo nome è già preso o non è consentito."
            ),
            new("PROFILE_NUMBER", "Number", "Numéro", "Nummer", "Número", "Numero"),
            new("PROFILE_HELMET", "Helmet", "Casque", "Helm", "Casco", "Casco"),
            new("PROFILE_FLAG", "Flag", "Drapeau", "Flagge", "Bandera", "Bandiera"),
            new("PROFILE_CAREER", "Career", "Carrière", "Karriere", "Carrera", "Carriera"),
            new("PROFILE_TRACKS", "Circuits", "Circuits", "Strecken", "Circuitos", "Circuiti"),
            new("PROFILE_LEAGUE", "League", "Ligue", "Liga", "Liga", "Lega"),
            new("PROFILE_LEAGUE_X", "%%leagueTier%%"),
            new("PROFILE_HIGHEST_LEAGUE", "Highest league", "Meilleure ligue", "Beste Liga", "Mejor liga", "Lega migliore"),
            new("PROFILE_DUELS", "Duels", "Duels", "Duelle", "Duelos", "Duelli"),
            new("PROFILE_DUELS_WON", "Duels won", "Duels gagnés", "Gewonnene Duelle", "Duelos ganados", "Duelli vinti"),
            new("PROFILE_DISTANCE", "Distance", "Distance", "Strecke", "Distancia", "Distanza"),
            new("PROFILE_TOP_SPEED", "Top speed", "Vitesse de pointe", "Spitzentempo", "Velocidad máxima", "Velocità massima"),
            new("PROFILE_EVENTS", "Grands prix", "Grands prix", "Grands Prix", "Grandes premios", "Gran premi"),
            new(
                "PROFILE_CHALLENGES",
                "Missions done",
                "Missions réussies",
                "Missionen geschafft",
                "Misiones cumplidas",
                "Missioni riuscite"
            ),
            new("PROFILE_MOST_CUPS", "Most cups", "Record de coupes", "Meiste Pokale", "Récord de copas", "Record di coppe"),
            new("PROFILE_LEVEL", "Level", "Niveau", "Level", "Nivel", "Livello"),
            new("PROFILE_SAFETY", "Safety rating", "Note de sécurité", "Sicherheit", "Seguridad", "Sicurezza"),
        ];

    private readonly PlayerProfilePanel _page;
    private readonly UiRect _body;
    private readonly UiRect _room;

    private PlayerPage(Component popups)
    {
        UiRect root = UiKit.Box(popups, "Player").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        _page = root.SceneObject.AddComponent<PlayerProfilePanel>();
        _page._type = PopupType.PlayerProfile;
        UiRect modal = UiKit.Box(root, "Window").Fill();
        _page._modalPanel = modal.SceneObject;
        var window = new WindowFrame(modal, "PROFILE_TITLE", _page.OnClose, Width, Height);
        UiRect usual = window.Title.UiRect;
        Label vip = UiKit
            .Fit(UiKit.Text(usual.Parent!, UiStyle.WindowTitle, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, usual.AnchoredPosition.X, usual.AnchoredPosition.Y, usual.SizeDelta.X, usual.SizeDelta.Y)
            .WithText("PROFILE_VIP_TITLE");
        _page._standardTitle = window.Title.SceneObject;
        _page._vipTitle = vip.SceneObject;
        _body = UiKit.Box(window.Content, "Body").FillsHeight();
        _room = UiKit.Box(_body, "Room").Fill(left: LeftWidth + Between);
        modal.SceneObject.SetActive(false);
    }

    public static PlayerProfilePanel Add(Component popups)
    {
        var page = new PlayerPage(popups);
        page.AddIdentity();
        page.AddTabs();
        page.AddChoices();
        return page._page;
    }

    private void AddIdentity()
    {
        VerticalLayout column = UiKit.Column(_body, 10f).At(UiAnchor.TopLeft, 0f, 0f, LeftWidth, 640f);
        (_page._nicknameInputField, _page._nicknameInputFieldBackground) = AddField(column, "PROFILE_NICKNAME");
        (_page._shortnameInputField, _page._shortNameInputFieldBackground) = AddField(column, "PROFILE_SHORT_NAME");
        _page._validInputFieldBackgroundColor = UiStyle.Ink;
        _page._invalidInputFieldBackgroundColor = UiStyle.Accent;

        UiRect errors = UiKit.Box(column, "Errors").Sized(height: 64f);
        _page._fieldEmptyErrorMessage = AddError(errors, "PROFILE_EMPTY");
        _page._invalidFieldErrorMessage = AddError(errors, "PROFILE_FORBIDDEN");

        HorizontalLayout choices = UiKit.Row(column, UiStyle.SmallGap).Sized(height: 184f);
        _page._playerNumberButton = UiKit
            .Fit(
                UiKit.Text(
                    AddChoice(choices, "PROFILE_NUMBER", _page.OnSelectorNumberClick),
                    new TypeStyle(UiStyle.Digits, 62f),
                    "",
                    UiStyle.Gold,
                    UiAnchor.MiddleCenter
                )
            )
            .Fill();
        // Selecting the name first would risk overwriting it by accident.
        _page._defaultSelectable = choices.Transform.GetChild(0).SceneObject;
        (_page._helmetIcon, _page._helmetLoaderIcon) = AddPicture(
            AddChoice(choices, "PROFILE_HELMET", _page.OnSelectorHelmetClick),
            112f,
            112f
        );
        (_page._flagIcon, _page._flagLoaderIcon) = AddPicture(AddChoice(choices, "PROFILE_FLAG", _page.OnSelectorFlagClick), 108f, 72f);
    }

    private static (TextField, Image) AddField(Component column, string name)
    {
        UiKit.Text(column, UiStyle.Small, "", UiStyle.Muted).Sized(height: 28f).WithText(name);
        TextField field = UiKit.Field(column, "").Sized(height: UiStyle.RowHeight);
        return (field, field.GetComponent<Image>()!);
    }

    private static SceneObject AddError(UiRect errors, string text)
    {
        Label message = UiKit.Paragraph(errors, UiStyle.Small, UiStyle.AccentBright, UiAnchor.MiddleLeft).Fill().WithText(text);
        message.SceneObject.SetActive(false);
        return message.SceneObject;
    }

    /// <summary>Adds a button with a name, and returns the area above the name.</summary>
    private static UiRect AddChoice(HorizontalLayout row, string name, Action pressed)
    {
        Image face = UiKit.Panel(row, UiStyle.Raised, name: name).Sized(ChoiceWidth, 184f);
        UiKit.Control<ButtonClassic>(face).OnClick(pressed);
        UiKit
            .Fit(UiKit.Text(face, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 12f, ChoiceWidth - 12f, 32f)
            .WithText(name);
        return UiKit.Box(face, "Shown").Fill(bottom: 40f);
    }

    private static (Image, SceneObject) AddPicture(Component place, float width, float height)
    {
        Image picture = UiKit.Shape(place, null, Color.White.WithAlpha(0f), "Picture").At(UiAnchor.MiddleCenter, 0f, 0f, width, height);
        picture.KeepsAspectRatio = true;
        Image loader = UiKit.Spinner(place, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 44f, 44f);
        loader.SceneObject.SetActive(false);
        return (picture, loader.SceneObject);
    }

    private void AddTabs()
    {
        HorizontalLayout row = UiKit.Row(_room, 10f).At(UiAnchor.TopLeft, 0f, 0f, RoomWidth, TabHeight);
        UIProfileTabs tabs = _page._tabsManager = row.SceneObject.AddComponent<UIProfileTabs>();
        tabs._profilePanel = _page;
        tabs._currentTabColor = UiStyle.Accent;
        tabs._defaultTabColor = UiStyle.Raised;
        tabs._currentTabTextColor = UiStyle.Text;
        tabs._defaultTabTextColor = UiStyle.Muted;
        string[] names = ["PROFILE_CAREER", "PROFILE_TRACKS"];
        ButtonClassic[] buttons = names
            .Select((name, i) => UiKit.Button(row, "").Sized(300f, TabHeight).OnClick(tabs.GoToTab, i).WithText(name))
            .ToArray();
        // The open tab can't be pressed, but is highlighted.
        foreach (ButtonClassic button in buttons)
            button._colors.Disabled = Color.White;
        UiRect[] panels = [.. names.Select(name => UiKit.Box(_room, name).Fill(top: TabHeight + UiStyle.Gap))];
        tabs._buttons = buttons;
        tabs._buttonBackgrounds = [.. buttons.Select(static button => button.GetComponent<Image>()!)];
        tabs._texts = [.. buttons.Select(static button => button.Localized())];
        tabs._panels = [.. panels.Select(static panel => panel.SceneObject)];
        AddCareer(panels[0]);
        AddTracks(panels[1]);
    }

    private void AddCareer(UiRect panel)
    {
        const float half = (RoomWidth - 40f) / 2f;
        VerticalLayout facts = UiKit.Column(panel, 8f).At(UiAnchor.TopLeft, 10f, 0f, half, 560f);
        _page._leagueReached = facts.Fact("PROFILE_LEAGUE").WithText("PROFILE_LEAGUE_X").Localized();
        _page._highestRankReached = facts.Fact("PROFILE_HIGHEST_LEAGUE");
        _page._duelRaced = facts.Fact("PROFILE_DUELS");
        _page._duelWon = facts.Fact("PROFILE_DUELS_WON");
        _page._eventParticipation = facts.Fact("PROFILE_EVENTS");
        _page._challengeWon = facts.Fact("PROFILE_CHALLENGES");
        _page._distanceDriven = facts.Fact("PROFILE_DISTANCE");
        _page._topSpeed = facts.Fact("PROFILE_TOP_SPEED");

        UiRect right = UiKit.Box(panel, "Gauges").At(UiAnchor.TopRight, 0f, 0f, half, 476f);
        _page._playerSafetyRating = AddSafety(right);
        _page._lvlGauge = AddBar(right, "PROFILE_LEVEL", UiStyle.Gold, 3f * BarStep, out UiRect level);
        _page._playerlevel = UiKit.Text(level, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 130f, 6f, 80f, 44f);
        _page._playerlevelMaxXP = UiKit
            .Text(level, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, -2f, 120f, 32f);
        _page._lvlGauge._valueText!.At(UiAnchor.TopRight, -130f, -2f, 150f, 32f);
        _page._cupsGauge = AddBar(right, "PROFILE_MOST_CUPS", UiStyle.Accent, 2f * BarStep, out _);
        _page._perfGauge = AddBar(right, "R&D_INDEX", UiStyle.Text, BarStep, out _);
        _page._perfGauge.SetLimits(0f, SeriesLeagues.IndicesOf(0).Highest);
        _page._rndGauge = AddBar(right, "R&D_POINTS", UiStyle.Good, 0f, out _);
    }

    private static UIProfileSafetyGauge AddSafety(UiRect parent)
    {
        const float size = 226f;
        UiRect dial = UiKit.Box(parent, "Safety").At(UiAnchor.TopCenter, 0f, -6f, size, size);
        var safety = dial.SceneObject.AddComponent<UIProfileSafetyGauge>();
        safety._badColor = UiStyle.Accent;
        safety._mediumColor = UiStyle.Gold;
        safety._goodColor = UiStyle.Good;
        safety._neutralColor = UiStyle.Line;
        safety._badZone = AddZone("Bad");
        safety._mediumZone = AddZone("Medium");
        safety._goodZone = AddZone("Good");
        UiRect hand = UiKit.Box(dial, "Hand").At(UiAnchor.MiddleCenter, 0f, 0f, size, size);
        safety._pingHolder = hand;
        UiKit.Shape(hand, UiShapes.Disc, UiStyle.Text, "Ping").At(UiAnchor.TopCenter, 0f, 4f, 38f, 38f);
        safety._valueFormat = "0.0";
        safety._valueText = UiKit
            .Text(dial, new TypeStyle(UiStyle.Digits, 62f), "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 12f, 150f, 70f);
        UiKit
            .Fit(UiKit.Text(dial, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, -36f, 136f, 30f)
            .WithText("PROFILE_SAFETY");
        return safety;

        Image AddZone(string name)
        {
            Image zone = UiKit.Shape(dial, UiShapes.Ring, UiStyle.Line, name).At(UiAnchor.MiddleCenter, 0f, 0f, size, size);
            zone.Kind = ImageKind.Filled;
            zone.FillMethod = FillMethod.Around;
            return zone;
        }
    }

    private static UIProfileGauge AddBar(UiRect parent, string name, Color color, float bottom, out UiRect place)
    {
        place = UiKit.Box(parent, name);
        place.Pivot = Vector2.Zero;
        place.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, bottom), new Vector2(0f, 52f));
        var gauge = place.SceneObject.AddComponent<UIProfileGauge>();
        UiKit.Text(place, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, 0f, 230f, 32f).WithText(name);
        gauge._valueText = UiKit.Text(place, UiStyle.Action, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.TopRight, 0f, 0f, 150f, 34f);
        Image track = UiKit.Shape(place, null, UiStyle.Line, "Track");
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill();
        track.UiRect.Pivot = Vector2.Zero;
        track.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, 14f));
        fill.Kind = ImageKind.Filled;
        fill.Slant = UiStyle.Slant;
        track.Slant = UiStyle.Slant;
        gauge._gaugeFillImage = fill;
        return gauge;
    }

    private void AddTracks(UiRect panel)
    {
        VerticalLayout rows = UiKit.Column(panel).Fill().List();
        UIProfileTrackRecords records = _page._trackRecords = rows.SceneObject.AddComponent<UIProfileTrackRecords>();
        records._parent = rows.Transform;
        Image row = UiKit.Shape(panel, null, UiStyle.Line, "Row").Sized(height: 92f);
        row.Covers = true;
        var stats = records._raceStatsTemplate = row.SceneObject.AddComponent<UIProfileRaceStats>();
        stats._backGround = row;
        stats._noDataColor = UiStyle.Muted;
        stats._hasDataColor = UiStyle.Text;
        stats._lockedColor = UiStyle.Muted;
        UiKit.Shape(row, null, UiStyle.Ink.WithAlpha(0.66f), "Shade").Fill();
        stats._flag = UiKit.Shape(row, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, 24f, 0f, 54f, 36f);
        stats._trackName = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).At(UiAnchor.MiddleLeft, 98f, 0f, 380f, 44f);
        UiRect open = UiKit.Box(row, "Open").Fill();
        UiRect locked = UiKit.Box(row, "Locked").Fill();
        stats._unlockedParent = open.SceneObject;
        stats._lockedParent = locked.SceneObject;
        stats._personalBest = UiKit
            .Text(open, UiStyle.Number, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -230f, 0f, 200f, 44f);
        stats._topSpeed = UiKit
            .Text(open, UiStyle.Number, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -92f, 0f, 110f, 44f);
        stats._topSpeedUnit = UiKit.Text(open, UiStyle.Small, "").At(UiAnchor.MiddleRight, -18f, -3f, 64f, 32f);
        stats._leagueToUnlock = UiKit
            .Fit(UiKit.Text(locked, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -24f, 0f, 420f, 36f)
            .WithText("SINGLE_LOCKED")
            .Localized();
        row.AsTemplate();
    }

    private void AddChoices()
    {
        PlayerNumberSelectorPanel numbers = _page._playerNumberSelector = AddChooser<PlayerNumberSelectorPanel>(
            "PROFILE_NUMBER",
            10,
            46f,
            out GridLayout grid
        );
        numbers._scrollContent = grid.Transform;
        numbers._playerNumberSelectorButton = AddTemplate<PlayerNumberSelectorButton>();
        numbers._playerNumberSelectorButton._numberText = UiKit
            .Text(numbers._playerNumberSelectorButton, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)
            .Fill();

        HelmetSelectorPanel helmets = _page._helmetSelector = AddChooser<HelmetSelectorPanel>("PROFILE_HELMET", 6, 158f, out grid);
        helmets._scrollContent = grid.Transform;
        HelmetSelectorButton helmet = helmets._helmetSelectorButton = AddTemplate<HelmetSelectorButton>();
        (helmet._helmetImage, helmet._loaderImage) = AddPicture(helmet, 130f, 130f);

        FlagSelectorPanel flags = _page._flagSelector = AddChooser<FlagSelectorPanel>("PROFILE_FLAG", 7, 98f, out grid);
        flags._scrollContent = grid.Transform;
        FlagSelectorButton flag = flags._flagSelectorButton = AddTemplate<FlagSelectorButton>();
        (flag._flagImage, flag._loaderImage) = AddPicture(flag, 105f, 70f);
    }

    private T AddChooser<T>(string title, int columns, float height, out GridLayout grid)
        where T : Component, new()
    {
        VerticalLayout column = UiKit.Column(_room).Fill(top: TabHeight + UiStyle.Gap);
        column.Name = title;
        grid = column.Tiles(columns, RoomWidth - 28f, height);
        column.SceneObject.SetActive(false);
        return column.SceneObject.AddComponent<T>();
    }

    private T AddTemplate<T>()
        where T : ProfileSelectorButton, new()
    {
        Image face = UiKit.Panel(_room, UiStyle.Raised, name: "Choice");
        var choice = face.SceneObject.AddComponent<T>();
        choice._playerProfilePanel = _page;
        choice._selectedColor = UiStyle.Accent;
        UiKit.Control<ButtonClassic>(face).OnClick(choice.OnClick);
        return choice.AsTemplate();
    }
}
