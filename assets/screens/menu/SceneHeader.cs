using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Screens;

/// <summary>The header of scenes other than the main menu, such as the world map.</summary>
internal static class SceneHeader
{
    public const float Height = 92f;

    private const float ButtonWidth = 210f;
    private const float ButtonHeight = 60f;
    private const float CounterWidth = 204f;
    private const float Gap = 20f;
    private const float NameWidth = 224f;
    private const float BadgeSize = 50f;
    private const float PlusWidth = 30f;

    // BackButtonRoom is the width for the back button. Ring is the margin for the outline of a selected button.
    private const float BackButtonRoom = ButtonWidth + 28f;
    private const float Ring = 14f;
    private const float SlideSeconds = 0.2f;

    public static UIHeaderMenu Add(Component screen)
    {
        UiRect strip = UiKit.Box(screen, "Header");
        strip.Pivot = new Vector2(0.5f, 1f);
        strip.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, Height));
        strip.SceneObject.SetActive(false);
        strip.SceneObject.AddComponent<CanvasGroup>();
        var header = strip.SceneObject.AddComponent<UIHeaderMenu>();
        strip.SceneObject.AddComponent<UIHeaderFinder>();
        header._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        UiKit.Shape(strip, null, UiStyle.Ink.WithAlpha(0.82f), "Ground").Fill().BlocksPointers = true;
        UiRect left = UiKit.Box(strip, "Left").Fill(left: UiStyle.Margin - Ring);
        UiRect player = UiKit.Box(left, "Player").Fill();
        left.SceneObject.AddComponent<RectMask>();
        // Only mouse and touch need the back button. While the button is visible, the player's area is further right.
        RectTranslator slide = header._backButtonSlide = player.SceneObject.AddComponent<RectTranslator>();
        slide._rect = player;
        slide._totalTime = SlideSeconds;
        slide._endRelativePosition = new Vector3(BackButtonRoom, 0f, 0f);
        header._buttonGoBack = MakeBackButton(player).OnClick(header.OnBackButtonPressed).WithText("COMMON_BACK");
        header._imageProfile = UiKit.Shape(player, null, Color.White, "Face").At(UiAnchor.MiddleLeft, Ring, 0f, 72f, 48f);
        header._imageProfile.KeepsAspectRatio = true;
        header._imageProfile.Enabled = false;
        const float standing = Ring + 84f;
        header._playerLeagueImage = LeaguePage.AddEmblem(player).At(UiAnchor.MiddleLeft, standing, 0f, BadgeSize, BadgeSize);
        Image level = UiKit
            .Shape(player, UiShapes.Ring, UiStyle.Line, "Level")
            .At(UiAnchor.MiddleLeft, standing + BadgeSize + 8f, 0f, BadgeSize, BadgeSize);
        Image way = UiKit.Shape(level, UiShapes.Ring, UiStyle.Gold, "Way to the next one").Fill();
        way.Kind = ImageKind.Filled;
        way.FillMethod = FillMethod.Around;
        header._gaugeLevel = way.SceneObject.AddComponent<XPGauge>();
        header._gaugeLevel._gaugeImage = way;
        header._levelAnimator = level.SceneObject.AddComponent<ScaleAnimator>();
        header._levelAnimator._autoStart = false;
        header._levelAnimator._repeat = false;
        header._levelAnimator._animationDuration = 0.3f;
        header._levelText = UiKit.Text(level, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter).Fill();
        Label name = UiKit
            .Fit(UiKit.Text(player, UiStyle.Action, ""))
            .At(UiAnchor.MiddleLeft, standing + 2f * BadgeSize + 24f, 0f, NameWidth, 48f);
        header._playerNameText = name.SceneObject.AddComponent<PlayerNameText>();
        header._playerNameText._leagueDatabase = LeagueEmblems.Database;
        UiRect wallet = UiKit.Box(strip, "Wallet").At(UiAnchor.MiddleCenter, 0f, 0f, 2f * (CounterWidth + Gap), Height);
        header._walletPanel = wallet.SceneObject;
        (header._buttonPlusGold, header._playerGold) = AddCounter(
            wallet,
            Consumable.KivoTicket,
            UiAnchor.MiddleRight,
            header.OnAddGoldButtonPressed
        );
        (header._buttonPlusDollars, header._playerDollars) = AddCounter(
            wallet,
            Consumable.ResourcePoint,
            UiAnchor.MiddleLeft,
            header.OnAddDollarsButtonPressed
        );
        header._defaultCounter = wallet.SceneObject.AddComponent<BlankCounter>();
        header._buttonParameters = UiKit
            .Button(strip, "")
            .At(UiAnchor.MiddleRight, -UiStyle.Margin, 0f, ButtonWidth, ButtonHeight)
            .OnClick(header.OnParametersButtonPressed)
            .WithText("PAUSE_PARAMETERS");
        header._buttonSocial = UiKit
            .Button(strip, "")
            .At(UiAnchor.MiddleRight, -UiStyle.Margin - ButtonWidth - UiStyle.Gap, 0f, ButtonWidth, ButtonHeight)
            .OnClick(header.OnSocialButtonPressed)
            .WithText("FRIENDS_TITLE");
        strip.SceneObject.SetActive(true);
        return header;
    }

    /// <summary>
    /// Adds a button that leads to the world map. The header shows it instead of the back button where going back would leave the scene.
    /// </summary>
    public static void AddMapButton(UIHeaderMenu header, Action pressed) =>
        header._buttonGoBackMap = MakeBackButton(header._backButtonSlide!).OnClick(pressed).WithText("MENUMULTIPLAYER_MAP");

    private static Button MakeBackButton(Component player) =>
        UiKit.Button(player, "").At(UiAnchor.MiddleLeft, Ring - BackButtonRoom, 0f, ButtonWidth, ButtonHeight);

    /// <summary>Adds an amount with a button for the shop.</summary>
    private static (Button More, TextCounter Amount) AddCounter(UiRect wallet, Consumable currency, UiAnchor side, Action pressed)
    {
        UiRect place = UiKit.Box(wallet, currency.ToString()).At(side, 0f, 0f, CounterWidth, Height);
        Image more = UiKit
            .Panel(place, UiStyle.Raised.WithAlpha(0.55f), UiStyle.Slant, name: "More")
            .At(UiAnchor.MiddleCenter, 0f, 0f, CounterWidth, ButtonHeight);
        Button button = UiKit.Control<ButtonClassic>(more).OnClick(pressed);
        // A plus without a background would look like an addition.
        Image plus = UiKit.Shape(more, UiShapes.Disc, UiStyle.Gold, "Plus").At(UiAnchor.MiddleRight, -14f, 0f, PlusWidth, PlusWidth);
        UiKit.Text(plus, UiStyle.Action, "+", UiStyle.Ink, UiAnchor.MiddleCenter).Fill(bottom: 3f);
        TextCounter amount = place.Counter(currency).At(UiAnchor.MiddleRight, -PlusWidth - 22f, 0f, CounterWidth - PlusWidth - 36f, Height);
        amount._sfxOnIncrement = MenuSounds.Rattle;
        return (button, amount);
    }
}
