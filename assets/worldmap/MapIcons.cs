using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>Templates for the map's icons: a round image, usually with a name below it.</summary>
internal static class MapIcons
{
    public const float HaloSize = Size * 1.6f;

    private const float Size = 112f;
    private const float RaceSize = 88f;
    private const float PanelHeight = 44f;
    private const float PanelWidth = 150f;
    private const float NameHeight = 34f;
    private const float DetailHeight = 27f;

    private static readonly Color _plateColor = UiStyle.Ink.WithAlpha(0.82f);

    public static void Add(UIMapDaridIconMenu menu, UiRect templates, UIDaridIconOrderer orderer, UIDaridIconExpandAnimator expander)
    {
        menu._iconChampionship = MakeChampionship(templates, orderer, expander);
        menu._iconRaceSolo = MakeRace(templates, "Race");
        menu._iconRacePvP = MakeRace(templates, "Race against players");
        menu._iconCarDealer = MakeDealer(templates);
        menu._iconRaceChallenge = Make<UIMapDaridIconChallenge>(
            templates,
            "Challenge",
            MapPictures.Challenge,
            RaceSize,
            out _,
            isNamed: false
        );
        AddSticker(menu._iconRaceChallenge);
        menu._iconReward = Make<UIMapDaridIconRewards>(templates, "Reward", MapPictures.Reward, RaceSize, out _, isNamed: false);
        menu._iconRaceFlashEvent = MakeFlashEvent(templates);
        menu._iconLeagueLandmark = MakeLeague(templates);
        menu._iconChampionshipRanked = Make<UIMapDaridIcon>(templates, "League event", MapPictures.League, RaceSize, out _);
        AddRank(menu._iconChampionshipRanked, RaceSize);
        menu._iconCarEvent = MakeCarEvent(templates);
        menu._raceSoloLine = MakeLine(templates);
    }

    /// <param name="button">For the mouse. Keys and gamepads select the icon itself.</param>
    private static T Make<T>(UiRect templates, string name, Sprite sign, float size, out Button button, bool isNamed = true)
        where T : UIMapDaridIcon, new()
    {
        UiRect root = UiKit.Box(templates, name).At(UiAnchor.MiddleCenter, 0f, 0f, size, size);
        root.SceneObject.SetActive(false);
        Image picture = UiKit.Shape(root, sign, Color.White, "Button").Fill();
        picture.BlocksPointers = true;
        button = picture.SceneObject.AddComponent<Button>();
        button._targetGraphic = picture;
        button._transition = Transition.SpriteSwap;
        button._navigation = default;
        var icon = root.SceneObject.AddComponent<T>();
        button.OnClick(icon.ButtonPressed);
        root.SceneObject.AddComponent<UIMapDaridIconSelectable>()._navigation = Navigation.Default;
        icon._rootRectTransform = root;
        icon._selectionBoundingBox = root;
        icon._boundingBoxRect = root;
        icon._buttonNormal = button;
        icon._selectionGlowScale = size / Size;
        if (isNamed)
        {
            icon._text = AddPlate(icon, size * 0.5f, new TypeStyle(UiStyle.Strong, 26f));
            icon._textFadeGroup = icon._text.Transform.Parent!.SceneObject.AddComponent<CanvasGroup>();
        }
        return icon;
    }

    /// <summary>Adds a plate below an icon, as wide as its text.</summary>
    /// <param name="below">The distance from the icon's centre.</param>
    private static Label AddPlate(Component sign, float below, TypeStyle style)
    {
        Image plate = UiKit
            .Panel(sign, _plateColor, UiStyle.Slant * 0.6f, name: "Plate")
            .At(UiAnchor.MiddleCenter, 0f, -below, 200f, NameHeight + 8f);
        plate.UiRect.Pivot = new Vector2(0.5f, 1f);
        var lines = plate.SceneObject.AddComponent<VerticalLayout>();
        // Some names end with an empty line. Fixed heights keep this line from enlarging the plate.
        lines.Padding = new Padding(20, 20, 3, 5);
        lines.ChildAlignment = UiAnchor.TopCenter;
        lines.ControlsHeight = false;
        var fitter = plate.SceneObject.AddComponent<ContentFitter>();
        fitter.Horizontal = FitMode.Preferred;
        fitter.Vertical = FitMode.Preferred;
        return UiKit.Text(plate, style, "", alignment: UiAnchor.TopCenter).At(UiAnchor.MiddleCenter, 0f, 0f, 100f, style.Size * 1.3f);
    }

    /// <summary>Adds a line to the plate, below the others.</summary>
    private static Label AddDetail(UIMapDaridIcon icon, Color? color = null) =>
        UiKit
            .Text(icon._textFadeGroup!, UiStyle.Small, "", color ?? UiStyle.Text.WithAlpha(0.86f), UiAnchor.TopCenter)
            .At(UiAnchor.MiddleCenter, 0f, 0f, 100f, DetailHeight);

    private static UIMapDaridIconChampionship MakeChampionship(
        UiRect templates,
        UIDaridIconOrderer orderer,
        UIDaridIconExpandAnimator expander
    )
    {
        var icon = Make<UIMapDaridIconChampionship>(templates, "Championship", MapPictures.Championship, Size, out Button button);
        var glow = icon.SceneObject.Child("Glow").AddComponent<UIMapDaridIconGlow>();
        UiRect halo = UiKit.Box(glow, "Halo").At(UiAnchor.MiddleCenter, 0f, 0f, Size * 1.55f, Size * 1.55f);
        glow._imageList = [UiKit.Shape(halo, MapPictures.Glow, Color.White).Fill()];
        glow._glowRoot = halo;
        glow._imageFader = glow.Fader(halo);
        glow.Transform.SetAsFirstSibling();
        icon._glowPanel = glow;

        icon._imageButtonNormal = (Image)button._targetGraphic!;
        icon._imageButtonComplete = UiKit.Shape(button, MapPictures.Championship, Color.White, "Complete").Fill();
        icon._imageButtonComplete.BlocksPointers = true;
        // The recommended performance index, or the event's remaining time.
        icon._text2 = AddDetail(icon);
        icon._plate = icon._textFadeGroup!.GetComponent<Image>();
        icon._nextPlateColor = UiStyle.Accent;
        icon._openPlateColor = _plateColor;
        icon._lockedPlateColor = UiStyle.Ink.WithAlpha(0.45f);
        Image stars = AddPanel(icon);
        icon._panelStars = stars.SceneObject;
        icon._textStarComment = UiKit.Text(stars, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter).Fill(left: 30f);
        UiKit.Shape(stars, MapPictures.Star, Color.White, "Star").At(UiAnchor.MiddleLeft, 18f, 0f, 28f, 28f);
        AddRank(icon, Size);
        icon._iconOrderer = orderer;
        icon._expandAnimator = expander;
        icon._animPreview = icon.Fader(icon);
        return icon;
    }

    /// <summary>Adds the panel that pops up above the icon.</summary>
    private static Image AddPanel(UIMapDaridIcon icon)
    {
        UiRect panel = UiKit.Box(icon.RootRectTransform, "Panel").At(UiAnchor.MiddleCenter, 0f, Size * 0.5f + 26f, PanelWidth, PanelHeight);
        var animator = icon.SceneObject.AddComponent<Animator>();
        AnimationClip opens = new ClipBuilder("Opens", icon).Pop(panel, 0.25f);
        AnimationClip isOpen = new ClipBuilder("Open", icon).Pop(panel, 0.01f, from: 1f);
        AnimationClip closes = new ClipBuilder("Closes", icon).Change(panel, Animated.LocalScale, Vector3.One, Vector3.Zero, 0.15f);
        AnimationClip isShut = new ClipBuilder("Shut", icon).Change(panel, Animated.LocalScale, Vector3.Zero, Vector3.Zero, 0.01f);
        animator._controller = new AnimatorBuilder("Panel of an icon")
            .Trigger("Expand")
            .Trigger("ForceExpand")
            .Trigger("Collapse")
            .Trigger("Exit")
            .State("SuperDaridIcon_Collapsed", isShut)
            .To("SuperDaridIcon_Expanding")
            .When("Expand")
            .To("SuperDaridIcon_Expanding")
            .When("ForceExpand")
            .State("SuperDaridIcon_Expanding", opens)
            .To("SuperDaridIcon_Expanded")
            .WithExitTime(1f)
            .To("SuperDaridIcon_Collapsing")
            .When("Collapse")
            .To("SuperDaridIcon_Collapsed")
            .When("Exit")
            .State("SuperDaridIcon_Expanded", isOpen)
            .To("SuperDaridIcon_Collapsing")
            .When("Collapse")
            .To("SuperDaridIcon_Collapsed")
            .When("Exit")
            .State("SuperDaridIcon_Collapsing", closes)
            .To("SuperDaridIcon_Collapsed")
            .WithExitTime(1f)
            .To("SuperDaridIcon_Expanding")
            .When("Expand");
        icon._infoPanelAnimatorDelayer = icon.SceneObject.AddComponent<AnimatorDelayer>();
        icon._infoPanelAnimatorDelayer._animator = animator;
        // The clips store the panel's size when they are created, so the panel is hidden afterwards.
        panel.LocalScale = Vector3.Zero;
        return UiKit.Panel(panel, UiStyle.Ink.WithAlpha(0.86f), UiStyle.Slant, name: "Ground").Fill();
    }

    private static UIMapDaridIconRace MakeRace(UiRect templates, string name)
    {
        var icon = Make<UIMapDaridIconRace>(templates, name, MapPictures.Race, RaceSize, out _);
        UiRect arc = UiKit.Box(icon, "Stars").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        var stars = arc.SceneObject.AddComponent<MultiPointRepartition>();
        stars._pointImageTemplate = UiKit.Shape(arc, MapPictures.Star, Color.White, "Star").At(UiAnchor.MiddleCenter, 0f, 0f, 34f, 34f);
        stars._pointImageTemplate.SceneObject.SetActive(false);
        stars._fullSprite = MapPictures.Star;
        stars._emptySprite = MapPictures.EmptyStar;
        stars._repartitionStartingAngle = 90f;
        stars._repartitionSpacingAngle = 38f;
        stars._repartitionRadius = RaceSize * 0.64f;
        icon._stars = stars;
        AddRank(icon, RaceSize);
        AddSticker(icon);
        return icon;
    }

    /// <summary>Adds the player's rank, above the icon.</summary>
    private static void AddRank(UIMapDaridIcon icon, float size) =>
        icon._textRank = UiKit
            .Text(icon, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, size * 0.7f, 160f, 36f)
            .WithShadow();

    /// <summary>Adds the number of challenges that wait for the player. Pressing the number opens the list of challenges.</summary>
    private static void AddSticker(UIMapDaridIcon icon)
    {
        UiRect place = UiKit.Box(icon, "Challenges").At(UiAnchor.TopRight, 8f, 8f, 42f, 42f);
        var sticker = icon._challengeSticker = place.SceneObject.AddComponent<UIMapDaridIconChallengeSticker>();
        Image mark = UiKit.Shape(place, UiShapes.Disc, UiStyle.Accent, "Mark").Fill();
        mark.BlocksPointers = true;
        var button = mark.SceneObject.AddComponent<Button>();
        button._targetGraphic = mark;
        button._navigation = default;
        button.OnClick(sticker.OnPressed);
        sticker._stickerText = UiKit.Text(mark, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).Fill();
        sticker._fontSizeOneDigit = 28;
        sticker._fontSizeTwoDigits = 22;
    }

    private static UIMapDaridIconCarDealer MakeDealer(UiRect templates)
    {
        var icon = Make<UIMapDaridIconCarDealer>(templates, "Car dealer", MapPictures.Dealer, Size, out Button button);
        icon._crossFaderLogos = AddFadingIcons((Image)button._targetGraphic!);
        icon._text!.WithText("PAUSE_DEALER");
        icon._text2 = AddDetail(icon);
        return icon;
    }

    /// <summary>Makes an icon fade between several images, such as a dealer's goods.</summary>
    public static SpriteCrossFader AddFadingIcons(Image front)
    {
        Image back = UiKit.Shape(front.Transform.Parent!, front.Sprite, Color.White, "Former sign");
        back.UiRect.Pivot = front.UiRect.Pivot;
        back.UiRect.Set(front.UiRect.AnchorMin, front.UiRect.AnchorMax, front.UiRect.AnchoredPosition, front.UiRect.SizeDelta);
        back.Transform.SiblingIndex = front.Transform.SiblingIndex;
        back.SceneObject.SetActive(false);
        var signs = front.SceneObject.AddComponent<SpriteCrossFader>();
        signs._imageBack = back;
        signs._imageFront = front;
        signs._autoStart = false;
        signs._keepBackOpaqueDuringFade = true;
        return signs;
    }

    private static UIMapDaridIconCarEvent MakeCarEvent(UiRect templates)
    {
        var icon = Make<UIMapDaridIconCarEvent>(templates, "Car event", MapPictures.LentCar, Size, out Button button);
        icon._imageBackground = (Image)button._targetGraphic!;
        icon._textState = AddDetail(icon, UiStyle.Gold);
        icon._text2 = AddDetail(icon);
        icon._titleLocalizedStringList = ["CAREVENT_TITLE", "CAREVENT_CAR", "CAREVENT_TITLE"];
        icon._stateLocalizedStringList = ["CAREVENT_SOON", "CAREVENT_OPEN", "CAREVENT_OVER"];
        return icon;
    }

    private static UIMapDaridIconLeagueLandmark MakeLeague(UiRect templates)
    {
        var icon = Make<UIMapDaridIconLeagueLandmark>(templates, "League", MapPictures.League, Size, out _);
        icon._text!.WithText("LEAGUE_TITLE");
        icon._text2 = AddDetail(icon);
        Image shut = UiKit.Shape(icon, UiShapes.Lock, UiStyle.Text, "Lock").At(UiAnchor.MiddleCenter, 34f, -34f, 40f, 40f);
        icon._rect2 = shut.UiRect;
        return icon;
    }

    private static UIMapDaridIconFlashEvent MakeFlashEvent(UiRect templates)
    {
        var icon = Make<UIMapDaridIconFlashEvent>(templates, "Event of the day", MapPictures.Secret, RaceSize, out Button button);
        icon._imageButtonNormal = (Image)button._targetGraphic!;
        icon._imageButtonComplete = UiKit.Shape(button, null, Color.White.WithAlpha(0f), "Complete").Fill();
        icon._imageButtonComplete.BlocksPointers = true;
        icon._icon = UiKit.Shape(button, MapPictures.Kinds.Unrevealed, Color.White, "Kind").Fill();
        icon._iconSprites = MapPictures.Kinds;
        icon._text2 = AddDetail(icon);
        icon._textBottom = AddDetail(icon, UiStyle.Gold);
        icon._cooldownText._identifier = "MAP_DAILY_COOLDOWN";
        icon._lockedText._identifier = "MAP_DAILY_LOCKED";
        icon._availableText._identifier = "MAP_DAILY_READY";
        icon._wonText._identifier = "REWARD_WON";
        icon._swapEase = AnimationCurve.Linear((0f, 0.08f), (1f, 0.4f));
        icon._soundFXs._iconSwap = MenuSounds.AddSource(UiKit.Box(icon, "Shuffling"), SoundMixers.Menus, MenuSounds.Rattle);
        icon._soundFXs._reveal1 = MenuSounds.AddSource(
            UiKit.Box(icon, "Revealed"),
            SoundMixers.Menus,
            MenuSounds.Of(UISoundManager.UISoundAction.Congratulations)
        );

        // The icon starts to glow when its images are shuffled. A ring of light expands when the event is revealed.
        icon._fxPermanent = AddLight("Gathering").FadesInAndOut().SceneObject;
        Image burst = AddLight("Known");
        burst.SceneObject.AddComponent<CanvasGroup>();
        burst.SceneObject.AddComponent<ClipPlayer>()._clip = new ClipBuilder("Flies apart", burst)
            .Change(burst.UiRect, Animated.LocalScale, Vector3.One * 0.8f, Vector3.One * 2.4f, 0.8f)
            .Fade(burst, 1f, 0f, 0.8f);
        icon._fxFinish = burst.SceneObject;
        return icon;

        Image AddLight(string name)
        {
            Image light = UiKit
                .Shape(icon, MapPictures.Halo, UiStyle.Gold, name)
                .At(UiAnchor.MiddleCenter, 0f, 0f, RaceSize * 1.6f, RaceSize * 1.6f);
            light.Transform.SetAsFirstSibling();
            light.SceneObject.SetActive(false);
            return light;
        }
    }

    private static UIDaridIconLine MakeLine(UiRect templates)
    {
        UiRect root = UiKit.Box(templates, "Line").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        root.SceneObject.SetActive(false);
        var icon = root.SceneObject.AddComponent<UIDaridIconLine>();
        icon._rootRectTransform = root;
        Image stroke = UiKit.Shape(root, MapPictures.Line, UiStyle.Gold, "Stroke").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        icon._line = root.SceneObject.AddComponent<Line>();
        icon._line._rect = stroke.UiRect;
        icon._line._width = 7f;
        AnimationClip on = Colored("On", UiStyle.Gold);
        AnimationClip off = Colored("Off", UiStyle.Line.WithAlpha(0.8f));
        AnimationClip between = Colored("Transition", UiStyle.Sky);
        var animator = root.SceneObject.AddComponent<Animator>();
        animator._controller = new AnimatorBuilder("Line between races")
            .Trigger("InitOn")
            .Trigger("InitOff")
            .Trigger("InitTransition")
            .Trigger("Next")
            .State("On", on)
            .To("Off")
            .When("InitOff")
            .To("Transition")
            .When("InitTransition")
            .To("Transition")
            .When("Next")
            .State("Off", off)
            .To("On")
            .When("InitOn")
            .To("Transition")
            .When("InitTransition")
            .To("On")
            .When("Next")
            .State("Transition", between)
            .To("On")
            .When("InitOn")
            .To("Off")
            .When("InitOff")
            .To("On")
            .When("Next");
        icon._animatorDelayer = root.SceneObject.AddComponent<AnimatorDelayer>();
        icon._animatorDelayer._animator = animator;
        return icon;

        AnimationClip Colored(string name, Color color) => new ClipBuilder(name, icon).Change(stroke, Animated.Color, color, color, 0.01f);
    }
}
