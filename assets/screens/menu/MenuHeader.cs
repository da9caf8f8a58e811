using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The main menu's header, with the player's level, league and currencies.</summary>
internal sealed class MenuHeader : IScreenTexts
{
    public const float Height = 92f;

    private const float ButtonWidth = 190f;
    private const float ButtonHeight = 60f;
    private const float Line = 17f;

    public static GameText[] Texts =>
        [
            new(
                "MENU_LEAGUE",
                "League %%leagueTier%%",
                "Ligue %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Lega %%leagueTier%%"
            ),
            new(
                "MENU_ELITE_LEAGUE",
                "%%leagueSeasonName%% Elite %%leagueTier%%",
                "%%leagueSeasonName%% Élite %%leagueTier%%",
                "%%leagueSeasonName%% Elite %%leagueTier%%",
                "%%leagueSeasonName%% Élite %%leagueTier%%",
                "%%leagueSeasonName%% Élite %%leagueTier%%"
            ),
        ];

    /// <summary>
    /// Adds the header. Returns its row of buttons. The caller connects this row with the pages, so that keys can move between them.
    /// </summary>
    public static Transform Add(UIMainMenu menu, QuitGamePopup quit)
    {
        UiRect strip = UiKit.Box(menu, "Header");
        strip.Pivot = new Vector2(0.5f, 1f);
        strip.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, Height));
        UiKit.Shape(strip, null, UiStyle.Ink.WithAlpha(0.82f), "Ground").Fill().BlocksPointers = true;
        MainMenuHeader header = menu._header = strip.SceneObject.AddComponent<MainMenuHeader>();
        header._parentMenu = menu;
        AddPlayer(strip, header);
        AddLevel(strip, header);
        header._leagueProgression = AddLeague(strip);
        header._ticketsNumberText = AddAmount(strip, header, Consumable.KivoTicket, TooltipType.KivoCredits, 1058f, 146f);
        header._researchPointsText = AddAmount(strip, header, Consumable.ResourcePoint, TooltipType.ResearchPoints, 1222f, 170f);
        AddInbox(strip);
        Transform buttons = AddButtons(strip, menu, quit);
        UiRect locker = UiKit.Box(strip, "Lock").Fill();
        UiKit.Shape(locker, null, UiStyle.Ink.WithAlpha(0.4f), "Shade").Fill().BlocksPointers = true;
        header._locker = locker.SceneObject;
        header._locker.SetActive(false);
        return buttons;
    }

    /// <summary>Adds the player's area, which opens the player's page when pressed anywhere.</summary>
    private static void AddPlayer(UiRect strip, MainMenuHeader header)
    {
        Image ground = UiKit
            .Panel(strip, UiStyle.Raised.WithAlpha(0.55f), UiStyle.Slant, name: "Player")
            .At(UiAnchor.MiddleLeft, UiStyle.Margin, 0f, 474f, 76f);
        UiKit.Control<ButtonClassic>(ground).OnClick(header.OnNicknameButtonPressed);
        Image bar = UiKit.Shape(ground, null, UiStyle.Accent, "Team").At(UiAnchor.MiddleLeft, 0f, 0f, 10f, 76f);
        bar.Slant = UiStyle.Slant;
        header._teamColorImage = bar.SceneObject.AddComponent<VIPImageMaterialChanger>();
        header._teamColorImage._target = bar;
        header._teamColorImage._standardColor = UiStyle.Accent;
        header._gamertagUI = ground.SceneObject.AddComponent<GamertagUI>();
        header._gamertagUI._bannerImage = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Banner")
            .At(UiAnchor.MiddleLeft, 170f, Line, 296f, 38f);
        header._gamertagUI._bannerImage.Slant = UiStyle.Slant;
        header._gamertagUI._badgeImage = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Badge")
            .At(UiAnchor.MiddleLeft, 424f, -Line, 32f, 32f);
        header._helmetImage = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Helmet").At(UiAnchor.MiddleLeft, 24f, 0f, 70f, 70f);
        header._playerNumberText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleLeft, 100f, 0f, 68f, 52f);
        header._playerNumberTextMatChanger = AddVIPTint(header._playerNumberText);
        header._playerNameText = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.MiddleLeft, 180f, Line, 276f, 38f);
        header._flagImage = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Flag")
            .At(UiAnchor.MiddleLeft, 176f, -Line - 1f, 36f, 24f);
        header._playerTagText = UiKit.Text(ground, UiStyle.Small, "").At(UiAnchor.MiddleLeft, 222f, -Line, 80f, 30f);
        header._playerTagTextMatChanger = AddVIPTint(header._playerTagText);
        header._leagueText = UiKit.Text(ground, UiStyle.Action, "", UiStyle.Gold).At(UiAnchor.MiddleLeft, 310f, -Line, 60f, 32f);
        header._leagueText.SceneObject.SetActive(false);
    }

    private static VIPTextMaterialChanger AddVIPTint(Label label)
    {
        var color = label.SceneObject.AddComponent<VIPTextMaterialChanger>();
        color._target = label;
        color._standardColor = label.Color;
        color._vipColor = UiStyle.Gold;
        return color;
    }

    private static void AddLevel(UiRect strip, MainMenuHeader header)
    {
        UiRect box = UiKit.Box(strip, "Level").At(UiAnchor.MiddleLeft, 578f, 0f, 170f, Height);
        Image ring = UiKit.Shape(box, UiShapes.Ring, UiStyle.Gold, "Ring").At(UiAnchor.MiddleLeft, 0f, 0f, 54f, 54f);
        header._levelAnimator = ring.SceneObject.AddComponent<ScaleAnimator>();
        header._levelAnimator._autoStart = false;
        header._levelAnimator._repeat = false;
        header._levelAnimator._animationDuration = 0.3f;
        header._lvlXPLabel = UiKit
            .Fit(UiKit.Text(box, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleLeft, 5f, 0f, 44f, 38f);
        header._xpIncrementText = AddCounter(box, UiStyle.Small, UiAnchor.MiddleLeft).At(UiAnchor.MiddleLeft, 64f, Line - 3f, 100f, 30f);
        header._XPLevelProgression = AddBar(box, UiStyle.Gold, 64f, -Line + 5f, 100f, 10f);
    }

    private static LeagueProgressionDisplay AddLeague(UiRect strip)
    {
        UiRect box = UiKit.Box(strip, "League").At(UiAnchor.MiddleLeft, 768f, 0f, 270f, Height);
        var league = box.SceneObject.AddComponent<LeagueProgressionDisplay>();
        UiRect content = UiKit.Box(box, "Content").Fill();
        league._contentSceneObject = content.SceneObject;
        league._autoUpdateOnCupPointsUpdate = true;
        league._leagueLocalizedString = new LocalizedString("MENU_LEAGUE");
        league._eliteLeagueLocalizedString = new LocalizedString("MENU_ELITE_LEAGUE");
        UiKit.UsedTextIds.Add("MENU_ELITE_LEAGUE");
        league._currentLeagueText = UiKit
            .Text(content, UiStyle.Small, "")
            .At(UiAnchor.MiddleLeft, 0f, Line + 6f, 150f, 30f)
            .WithText("MENU_LEAGUE")
            .Localized();
        league._currentCupsPointsText = AddCounter(content, UiStyle.Small, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -8f, Line + 6f, 110f, 30f);
        league._currentCupsPointsText._text.Color = UiStyle.Gold;
        // Changes are shown to the left of the cups, because there is no room below.
        league._currentCupsPointsText._animatedText.Fill(left: -60f, right: 62f);
        league._minProgressionPercentage = 0f;
        league._leagueProgressionBarTransform = AddBar(content, UiStyle.Accent, 0f, 0f, 270f, 12f);
        league._minLeagueCupsPointsText = UiKit
            .Text(content, UiStyle.Small, "", UiStyle.Muted)
            .At(UiAnchor.MiddleLeft, 0f, -Line - 6f, 100f, 28f);
        league._maxLeagueCupsPointsText = UiKit
            .Text(content, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, 0f, -Line - 6f, 100f, 28f);
        Tooltips.Add(content, TooltipType.CupPoints).At(UiAnchor.MiddleCenter, 0f, -Line - 6f, Tooltips.Size, Tooltips.Size);
        return league;
    }

    /// <summary>Adds an area that opens the leagues when pressed anywhere. A golden dot marks waiting rewards.</summary>
    public static void AddLeaguesButton(MainMenuHeader header, LeagueInfosWidget leagues)
    {
        LeagueProgressionDisplay league = header._leagueProgression;
        Transform content = league._contentSceneObject.Transform;
        Image ground = UiKit.Panel(content, UiStyle.Raised.WithAlpha(0.55f), UiStyle.Slant, name: "Leagues").Fill(-14f, 6f, -14f, 6f);
        ground.Transform.SetAsFirstSibling();
        UiKit.Control<ButtonClassic>(ground).OnClick(leagues.UpdateEliteAndShow);
        Image dot = UiKit.Shape(content, UiShapes.Disc, UiStyle.Gold, "Rewards wait").At(UiAnchor.TopRight, 16f, -2f, 22f, 22f);
        league._availableLeagueProgressionRewardsIndicator = dot.SceneObject;
        league._availableLeagueProgressionRewardsIndicator.SetActive(false);
    }

    /// <summary>Adds the amount of a currency with its icon and tooltip. It opens the shop when pressed.</summary>
    private static UITextNumberAnimated AddAmount(
        UiRect strip,
        MainMenuHeader header,
        Consumable currency,
        TooltipType tooltip,
        float x,
        float width
    )
    {
        UiRect box = UiKit.Box(strip, $"{currency}").At(UiAnchor.MiddleLeft, x, 0f, width, Height);
        Image ground = UiKit.Panel(box, UiStyle.Raised.WithAlpha(0.55f), UiStyle.Slant, name: "More").Fill(2f, 8f, -10f, 8f);
        UiKit.Control<ButtonClassic>(ground).OnClick(header.OnMoneyPressed);
        UiKit
            .Text(ground, UiStyle.Action, FormatHelper.GetConsumableIcon(currency), UiStyle.Gold)
            .At(UiAnchor.MiddleRight, -6f, Line - 4f, 44f, 64f);
        UiKit.Text(ground, UiStyle.Heading, "+", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 10f, -Line - 7f, 34f, 34f);
        Tooltips.Add(ground, tooltip).At(UiAnchor.MiddleRight, -18f, -Line - 7f, Tooltips.Size, Tooltips.Size);
        return AddCounter(ground, UiStyle.Number, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -56f, Line - 4f, width - 46f, 42f);
    }

    /// <summary>Adds a number. Its changes are shown below it.</summary>
    private static UITextNumberAnimated AddCounter(Component parent, TypeStyle style, UiAnchor alignment)
    {
        UiRect box = UiKit.Box(parent, "Counter");
        var counter = box.SceneObject.AddComponent<UITextNumberAnimated>();
        counter._text = UiKit.Fit(UiKit.Text(box, style, "", alignment: alignment)).Fill();
        counter._animatedText = UiKit.Text(box, UiStyle.Small, "", UiStyle.Good, alignment).Fill(bottom: -64f, top: 30f);
        counter._animatedText.Name = "Change";
        counter._animateIncrease._textColor = UiStyle.Good;
        counter._animateDecrease._textColor = UiStyle.AccentBright;
        counter._audioSource = MenuSounds.AddSource(box, SoundMixers.Menus, MenuSounds.Rattle);
        counter._audioSource._loops = true;
        ClipPlayer fading = counter._animationFading = box.SceneObject.AddComponent<ClipPlayer>();
        fading._playsAutomatically = false;
        fading._clips =
        [
            new ClipBuilder(UITextNumberAnimated.FADE_IN_ANIMATION_NAME, box).Fade(counter._animatedText, 0f, 1f, 0.2f),
            new ClipBuilder(UITextNumberAnimated.FADE_OUT_ANIMATION_NAME, box)
                .At(0.3f)
                .Fade(counter._animatedText, 1f, 0f, 0.3f)
                .At(0.6f)
                .Call(counter.SetTextFromAnimation),
        ];
        return counter;
    }

    private static Image AddBar(Component parent, Color color, float x, float y, float width, float height)
    {
        UiRect bar = UiKit.Box(parent, "Bar").At(UiAnchor.MiddleLeft, x, y, width, height);
        Image track = UiKit.Shape(bar, null, UiStyle.Line, "Track").Fill();
        Image fill = UiKit.Shape(bar, null, color, "Fill").Fill();
        fill.Kind = ImageKind.Filled;
        fill.Slant = UiStyle.Slant;
        track.Slant = UiStyle.Slant;
        return fill;
    }

    /// <summary>Adds the inbox for messages from the help desk. It is hidden if the game has no help desk.</summary>
    private static void AddInbox(UiRect strip)
    {
        UiRect place = UiKit.Box(strip, "Inbox").At(UiAnchor.MiddleRight, -UiStyle.Margin - 2f * ButtonWidth - 28f, 0f, 48f, 60f);
        var inbox = place.SceneObject.AddComponent<MainMenuHelpshift>();
        ButtonClassic button = UiKit.Button(place, "").Fill();
        UiKit.Text(button, UiStyle.Action, "?", UiStyle.Gold, UiAnchor.MiddleCenter).Fill();
        inbox._inboxMessageButton = button;
        inbox._inboxMessageCount = button.Badge();
        inbox._inboxMessageCountGo = inbox._inboxMessageCount.Transform.Parent!.SceneObject;
        inbox._inboxMessageCountGo.SetActive(false);
        button.SceneObject.SetActive(false);
    }

    private static Transform AddButtons(UiRect strip, UIMainMenu menu, QuitGamePopup quit)
    {
        HorizontalLayout buttons = UiKit
            .Row(strip, 16f, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -UiStyle.Margin, 0f, 2f * ButtonWidth + 16f, ButtonHeight);
        var options = menu._menuOptionPanel = buttons.SceneObject.AddComponent<MainMenuOptions>();
        // The settings button is wider, because its text is longer in most languages.
        Button settings = UiKit
            .Button(buttons, "")
            .Sized(ButtonWidth + 24f, ButtonHeight)
            .OnClick(options.OnSettingsButtonPressed)
            .WithText("PAUSE_PARAMETERS");
        options._settingsButtonObject = settings.SceneObject;
        UiKit.Button(buttons, "").Sized(ButtonWidth - 24f, ButtonHeight).OnClick(quit.Open).WithText("COMMON_QUIT");
        return buttons.Transform;
    }
}
