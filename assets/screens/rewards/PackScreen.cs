using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>
/// The screen for opening a pack: the pack is on the left, the revealed card in the middle, and a summary of all cards on the right.
/// </summary>
internal static class PackScreen
{
    public const float CardWidth = PartCards.LargeWidth + 20f;
    public const float CardHeight = PartCards.LargeHeight + 20f;

    /// <summary>Height of the strip at the bottom of a card's back, which shows the part's category.</summary>
    private const float KindHeight = 64f;

    private const float Side = 560f;
    private const float Height = 30f;
    private const float Outside = 1500f;
    private const float Counter = -310f;
    private const float LineSeconds = 0.22f;

    /// <summary>Scale of the two cards from which the player chooses one, relative to the cards of a pack.</summary>
    private const float ChoiceScale = 1.4f;

    public static PackRewardFeedback Add(Component parent)
    {
        var popup = RewardPopups.MakeStage<PackRewardFeedback>(parent, "Pack", out UiRect stage);
        AddClickZone(stage, popup);
        popup.EPIC_PART_DEFAULT_UID = FindPart(PartRarity.Epic);
        popup.LEGENDARY_PART_DEFAULT_UID = FindPart(PartRarity.Legendary);

        popup._cardsStartPos = Point(stage, "Start", -Outside, -400f);
        popup._cardsPackOpenPos = Point(stage, "Open", -Side, Height);
        popup._cardFlipGoal = Point(stage, "Turned", 0f, Height);
        popup._cardStoreGoal = Point(stage, "Store", Outside, 700f);
        popup._rootContainer = stage;
        popup._cardsPackPos = Point(stage, "Pack", 0f, Height).SceneObject.AddComponent<TranslationAnimation>();
        popup._animationContainer = Point(stage, "Revealed", 0f, Height).SceneObject.AddComponent<TranslationAnimation>();
        popup._packOffset = new Vector3(9f, 9f, 0f);
        popup._fillTime = 0.7f;
        popup._timeToReachPack = 0.35f;
        popup._timeToPackOpen = 0.35f;
        popup._timeToReveal = 0.26f;
        popup._timeToStore = 0.35f;
        popup._curveToPack =
            popup._curveToOpenPack =
            popup._curveToReveal =
            popup._curveToStore =
                AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        popup._soundToPack = MenuSounds.Of(UISoundManager.UISoundAction.SlideIn);
        popup._soundToOpenPack = MenuSounds.Of(UISoundManager.UISoundAction.Open);
        popup._soundToReveal = MenuSounds.Of(UISoundManager.UISoundAction.TxtInfoSlideIn);
        popup._soundToStore = MenuSounds.Of(UISoundManager.UISoundAction.SlideOut);
        popup._partDisplayerTemplate = AddBack(stage).AsTemplate();
        popup._revealAnimator = AddFace(stage).AsTemplate();

        popup._openHint = UiKit
            .Text(stage, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 110f, 1200f, 60f)
            .WithText("REWARD_OPEN_PACK")
            .FadesInAndOut()
            .SceneObject;
        popup._packNumberFeedback = AddCounter(stage, -Side);
        popup._revealNumberFeedback = AddCounter(stage, 0f);
        popup._sameCardsNumberIndicator = UiKit
            .Text(stage, UiStyle.Title, "", UiStyle.Gold, UiAnchor.MiddleLeft)
            .At(UiAnchor.MiddleCenter, 320f, Height + 160f, 240f, 100f);
        AddSum(stage, popup);
        popup._partChoiceUI = AddChoice(stage, popup._clickZone);
        return popup;
    }

    /// <summary>Adds the area that reacts to clicks. It extends beyond the screen, so that its focus frame isn't visible.</summary>
    private static void AddClickZone(UiRect stage, PackRewardFeedback popup)
    {
        Image zone = UiKit.Shape(stage, null, Color.Clear, "Any place").Fill(-60f, -60f, -60f, -60f);
        zone.BlocksPointers = true;
        popup._clickZone = zone.SceneObject.AddComponent<Button>().OnClick(popup.OnClick);
    }

    private static RewardCard AddBack(UiRect stage)
    {
        UiRect place = UiKit.Box(stage, "Card").At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
        RewardCard card = place.SceneObject.AddComponent<RewardCard>();
        card._palette = ResearchLook.Palette;
        Image glow = UiKit.Shape(place, UiShapes.Shadow, Color.White.WithAlpha(0.9f), "Glow").Fill(-26f, -26f, -26f, -26f);
        card._glow = glow.SceneObject;
        UiKit.Shape(place, UiShapes.Shadow, UiStyle.Ink.WithAlpha(0.6f), "Shadow").Fill(-12f, -16f, -12f, -8f);
        Image edge = UiKit.Panel(place, Color.White, name: "Edge").Fill();
        Image ground = UiKit.Panel(place, UiStyle.Ink, name: "Ground").Fill(8f, 8f, 8f, 8f);
        Image tint = UiKit.Panel(ground, Color.White.WithAlpha(0.34f), name: "Tint").Fill();
        UiRect window = UiKit.Box(ground, "Window").Fill(8f, KindHeight, 8f, 8f);
        window.SceneObject.AddComponent<RectMask>();
        Image wide = UiKit.Shape(window, null, Color.White.WithAlpha(0.8f), "Mark").At(UiAnchor.MiddleCenter, -74f, 0f, 54f, 560f);
        Image narrow = UiKit.Shape(window, null, Color.White.WithAlpha(0.45f), "Mark").At(UiAnchor.MiddleCenter, -10f, 0f, 18f, 560f);
        wide.Slant = UiStyle.Slant;
        narrow.Slant = UiStyle.Slant;
        UiKit
            .Text(window, new TypeStyle(UiStyle.Display, 76f), "KIVO", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 12f, 0f, 300f, 90f);
        card._back = place.SceneObject.AddComponent<PartBackDisplayer>();
        card._back._toColorByRarity = [glow, edge, tint, wide, narrow];
        card._back._partCategoryLabel = UiKit
            .Fit(UiKit.Text(ground, new TypeStyle(UiStyle.Strong, 30f), "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 0f, CardWidth - 50f, KindHeight);
        card._moveAnimation = place.SceneObject.AddComponent<TranslationAnimation>();
        card._flipPlayer = place.SceneObject.AddComponent<ClipPlayer>();
        card._flipPlayer.PlaysAutomatically = false;
        card._flipPlayer.Clip = new ClipBuilder("Flip", card)
            .Change(place, Animated.LocalScale, Vector3.One, new Vector3(0.04f, 1.06f, 1f), 0.25f, Ease.InQuad)
            .At(0.26f)
            .Change(place, Animated.LocalScale, new Vector3(0.04f, 1.06f, 1f), Vector3.One, 0.16f, Ease.OutBack)
            .Build();
        return card;
    }

    private static RnDPartOverview AddFace(Component parent) =>
        PartCards.Overview(parent).At(UiAnchor.MiddleCenter, 0f, 0f, PartCards.LargeWidth, PartCards.LargeHeight);

    private static PackPartNumberFeedback AddCounter(UiRect stage, float x)
    {
        HorizontalLayout row = UiKit.Row(stage, 10f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, x, Height + Counter, 300f, 60f);
        Label current = UiKit.Text(row, UiStyle.Heading, "", alignment: UiAnchor.MiddleRight);
        Label total;
        UiKit.Text(row, UiStyle.Plain, "/", UiStyle.Muted);
        total = UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted);
        var next = current.SceneObject.AddComponent<ClipPlayer>();
        next._playsAutomatically = false;
        next._clip = new ClipBuilder("Next card", current).Pop(current, 0.25f, from: 1.25f);
        row.SceneObject.SetActive(false);
        return new PackPartNumberFeedback
        {
            _container = row.SceneObject,
            _currentLabel = current,
            _totalLabel = total,
            _currentAnimation = next,
        };
    }

    private static void AddSum(UiRect stage, PackRewardFeedback popup)
    {
        VerticalLayout lines = Pieces.Card(stage).At(UiAnchor.MiddleCenter, Side + 20f, Height, 480f, 400f);
        lines.ChildAlignment = UiAnchor.MiddleCenter;
        (popup._regularParts, popup._regularSumDisplay) = AddLine(PartRarity.Regular);
        (popup._rareParts, popup._rareSumDisplay) = AddLine(PartRarity.Rare);
        (popup._epicParts, popup._epicSumDisplay) = AddLine(PartRarity.Epic);
        (popup._legendaryParts, popup._legendarySumDisplay) = AddLine(PartRarity.Legendary);
        popup._total = UiKit
            .Fit(UiKit.Text(lines, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleCenter))
            .Sized(height: 80f)
            .WithText("REWARD_PARTS")
            .GetComponent<LocalizedRichText>()!;
        popup._totalSumDisplay = popup._total.SceneObject;
        popup._infosFeedback = lines.SceneObject;
        popup._infosFeedback.SetActive(false);

        // Adds a line with the number of parts of a rarity. When the line's animation ends, the next line appears.
        (Label, SceneObject) AddLine(PartRarity rarity)
        {
            Label text = UiKit
                .Fit(UiKit.Text(lines, UiStyle.Heading, "", ResearchLook.Palette.GetRarityColor(rarity), UiAnchor.MiddleCenter))
                .Sized(height: 60f);
            AnimationEventCatcher end = text.SceneObject.AddComponent<AnimationEventCatcher>();
            end._intEngineEvent.Bind(popup.DisplayResumeStep);
            text.SceneObject.AddComponent<ClipPlayer>().Clip = new ClipBuilder("Line", text)
                .Pop(text, LineSeconds, from: 0.6f)
                .At(LineSeconds)
                .Call(end.SendEvent, (int)rarity + 1);
            return (text, text.SceneObject);
        }
    }

    /// <param name="before">Stays selected until the player moves to one of the parts, so that they don't choose a part by accident.</param>
    private static PartChoiceUI AddChoice(UiRect stage, Button before)
    {
        UiRect place = UiKit.Box(stage, "Choice").Fill();
        PartChoiceUI choice = place.SceneObject.AddComponent<PartChoiceUI>();
        UiRect window = UiKit.Box(place, "Window").Fill();
        RewardPopups.AddBackground(window, shade: 1f);
        choice._choiceText = UiKit
            .Fit(UiKit.Text(window, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -130f, 1500f, 90f)
            .WithText("REWARD_CHOICE")
            .GetComponent<LocalizedRichText>()!;
        (choice._part1UI, Button left) = AddPart(-270f, choice.OnPart1Choice);
        (choice._part2UI, Button right) = AddPart(270f, choice.OnPart2Choice);
        UiKit.ConnectRows(window);
        before.Navigation = new Navigation
        {
            Mode = NavigationMode.Explicit,
            SelectOnLeft = left,
            SelectOnUp = left,
            SelectOnRight = right,
            SelectOnDown = right,
        };
        choice._root = window.SceneObject;
        choice._root.SetActive(false);
        return choice;

        (RnDPartOverview, Button) AddPart(float x, Action chosen)
        {
            UiRect card = UiKit.Box(window, "Part").At(UiAnchor.MiddleCenter, x, -40f, ChoiceScale * CardWidth, ChoiceScale * CardHeight);
            UiKit.Shape(card, UiShapes.Shadow, UiStyle.Gold.WithAlpha(0.5f), "Glow").Fill(-24f, -24f, -24f, -24f);
            Image ground = UiKit.Panel(card, UiStyle.Line, name: "Ground").Fill();
            ButtonClassic button = UiKit.Control<ButtonClassic>(ground).OnClick(chosen);
            RnDPartOverview face = AddFace(ground);
            face.Transform.LocalScale = new Vector3(ChoiceScale, ChoiceScale, 1f);
            return (face, button);
        }
    }

    private static UiRect Point(UiRect stage, string name, float x, float y) =>
        UiKit.Box(stage, name).At(UiAnchor.MiddleCenter, x, y, 0f, 0f);

    /// <summary>
    /// Returns the UID of the first part of this rarity. Its card is the placeholder for a part that the player still has to choose.
    /// </summary>
    private static int FindPart(PartRarity rarity) => ResearchRecords.Places.First(part => part.Rarity == (int)rarity).UID;
}
