/*
 * Builds the templates that the league path clones: markers for leagues, names, cup values, league
 * icons and step rewards, and the reward items shown inside them. AddTo creates one inactive
 * parent and stores each marker in a field of the path. AddLeague and AddReward also build their
 * item templates under that parent and store them in their marker, so a clone of a marker still
 * refers to the shared item templates. Marker and Item do the setup that the templates have in
 * common. Vertical positions come from the constants of LeagueScreen, which keeps the markers
 * aligned with the bar. AddEmblem stands apart and draws a badge for other screens.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Shop;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;
using LeaguePath = Zorvik.Kivo.MainMenu.UI.LeaguePath;

namespace Zorvik.Assets.Screens;

/// <summary>Markers on the path through the leagues. The game clones them for each league and reward.</summary>
internal static class LeagueMarkers
{
    private const float RewardWidth = 212f;
    private const float RewardHeight = 262f;
    /// <summary>
    /// Height of the strip at the top of a league. The name marker has the same height, so that the
    /// name sits centred in the strip.
    /// </summary>
    private const float Head = 64f;
    private const float Gap = 12f;
    /// <summary>
    /// Number of reward slots built for each league. They share the width of the row equally.
    /// </summary>
    private const int MaxRewards = 4;

    /// <summary>
    /// The panel colour without transparency, so that nothing behind a league or card shows
    /// through.
    /// </summary>
    private static readonly Color _ground = UiStyle.Panel.WithAlpha(1f);

    /// <summary>Adds the templates of the markers to an inactive object.</summary>
    public static void AddTo(UiRect place, LeaguePath path)
    {
        UiRect templates = UiKit.Box(place, "Templates").Fill();
        // Being inactive here hides everything below, including templates that are active
        // themselves. Clones have to be placed under another parent to be seen.
        templates.SceneObject.SetActive(false);
        path._leagueRewardMarkerModel = AddLeague(templates);
        path._leagueNameMarkerModel = AddName(templates);
        path._valueStepMarkerModel = AddValue(templates);
        path._leagueIconMarkerModel = AddSign(templates);
        path._stepRewardMarkerModel = AddReward(templates);
    }

    /// <summary>Adds an emblem of two slanted blades, centred in its parent. Returns the label for its number or icon.</summary>
    public static Label AddEmblem(Component parent, Color color, float size)
    {
        // All measures below are fractions of the size, so the emblem keeps its proportions. At
        // size 100, the stripe has 16 below and 76 above it, which leaves it 8 high.
        UiRect place = UiKit.Box(parent, "Emblem").At(UiAnchor.MiddleCenter, 0f, 0f, size, size);
        Image back = UiKit.Panel(place, color.WithAlpha(0.35f), UiStyle.Slant, name: "Back").Fill(size * 0.16f, 0f, 0f, size * 0.1f);
        // Replaces the slant passed above with its opposite, so that the back blade crosses the
        // front one.
        back.Slant = -UiStyle.Slant;
        UiKit.Panel(place, color, UiStyle.Slant, name: "Front").Fill(size * 0.1f, size * 0.08f, size * 0.1f);
        Image stripe = UiKit
            .Shape(place, null, UiStyle.Ink.WithAlpha(0.25f), "Stripe")
            .Fill(size * 0.1f, size * 0.16f, size * 0.1f, size * 0.76f);
        stripe.Slant = UiStyle.Slant;
        return UiKit
            .Text(place, new TypeStyle(UiStyle.Display, size * 0.56f), "", UiStyle.Ink, UiAnchor.MiddleCenter)
            .Fill(0f, size * 0.14f);
    }

    /// <summary>
    /// Creates a marker that hangs from the top left corner of its parent, with its upper edge the
    /// given distance below the top. The pivot decides which point of the width lies on the
    /// horizontal position: 0.5 centres the marker on a step, 0 puts its left edge there.
    /// </summary>
    private static T Marker<T>(UiRect templates, string name, float width, float top, float height, float pivot = 0.5f)
        where T : LeagueStepMarker, new()
    {
        UiRect place = UiKit.Box(templates, name);
        place.Pivot = new Vector2(pivot, 1f);
        place.Set(new Vector2(0f, 1f), new Vector2(0f, 1f), new Vector2(0f, -top), new Vector2(width, height));
        return place.SceneObject.AddComponent<T>();
    }

    /// <summary>
    /// Adds the marker of a league. The game places its left edge at the centre of the league's first step, so the content starts half a step further
    /// left.
    /// </summary>
    private static LeagueRewardMarker AddLeague(UiRect templates)
    {
        var marker = Marker<LeagueRewardMarker>(templates, "League", 900f, 0f, LeagueScreen.LeagueHeight, pivot: 0f);
        // The face reaches 112 past the left edge and ends 124 before the right one. If the next
        // league starts where this marker ends, a gap of 124 - 112 = 12 remains between the two
        // faces, the same as Gap.
        UiRect face = UiKit.Box(marker, "Face").Fill(-112f, 0f, 124f);
        UiKit.Panel(face, _ground, name: "Ground").Fill();
        Image head = UiKit.Shape(face, null, UiStyle.Raised, "Head");
        head.UiRect.Pivot = new Vector2(0.5f, 1f);
        head.UiRect.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, Head));
        Image reached = UiKit.Shape(head, null, UiStyle.Accent.WithAlpha(0.55f), "Reached").Fill();
        // The strip's highlight is a filled image that starts at zero, so it stays invisible until
        // the fill amount is raised through _images.
        reached.Kind = ImageKind.Filled;
        reached.FillAmount = 0f;
        marker._images = [reached];
        marker._lockedImage = UiKit.Shape(head, UiShapes.Lock, UiStyle.Muted, "Locked").At(UiAnchor.MiddleRight, -18f, 0f, 34f, 34f);

        marker._rewardContent = face.SceneObject.AddComponent<LeagueRewardContent>();
        // The top inset leaves out the strip, so the rewards start 64 + 12 = 76 below the top of
        // the face.
        HorizontalLayout row = UiKit.Row(face, Gap).Fill(Gap, Gap, Gap, Head + Gap);
        row.ExpandsWidth = true;
        row.ExpandsHeight = true;
        for (int i = 0; i < MaxRewards; i++)
            marker._rewardContent._rewardLayouts.Add(UiKit.Box(row, $"Reward {i + 1}").Sized(100f, 100f, flexible: 1f));
        // The four item templates are siblings of the marker rather than its children. The reward
        // slots thus start empty, and cloning a marker doesn't copy the items.
        marker._unlockedTrackRewardUIModel = AddTracks(templates);
        marker._simpleRewardUIModel = AddWords(templates);
        marker._unlockedPartsRewardUIModel = AddParts(templates);
        marker._eliteRewardUIModel = AddTier(templates);
        return marker;
    }

    /// <summary>
    /// Creates the shared base of a reward item: a box that fills its parent and clips its content,
    /// with a dark ground. The mask is needed because the picture and its shade can reach beyond
    /// the box. The box is inactive itself, so a clone has to be activated even under an active
    /// parent.
    /// </summary>
    private static T Item<T>(UiRect templates, string name, out UiRect ground)
        where T : LeagueRewardItem, new()
    {
        ground = UiKit.Box(templates, name).Fill();
        ground.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(ground, null, UiStyle.Ink, "Ground").Fill();
        ground.SceneObject.SetActive(false);
        return ground.SceneObject.AddComponent<T>();
    }

    /// <summary>
    /// Adds the picture and, in front of it, a shade that darkens its lower part for the text. The
    /// picture starts with an alpha of 0 and without a sprite, so it shows only after both have
    /// been set. The brightness tints it: 1 leaves the colours as they are, 0.45 dims them to less
    /// than half.
    /// </summary>
    private static Image Picture(UiRect item, float brightness)
    {
        Image picture = UiKit.Shape(item, null, new Color(brightness, brightness, brightness, 0f), "Picture").Fill();
        picture.Covers = true;
        Image shade = UiKit.Shape(item, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.9f), "Shade").At(UiAnchor.BottomCenter, 0f, 0f, 300f, 1200f);
        // The gradient's image fades to the left. Rotate it, so that it fades upwards.
        shade.UiRect.Pivot = new Vector2(1f, 0.5f);
        // After the turn, the size of 300 by 1200 covers 300 upwards and 1200 across. The pivot on
        // the right edge becomes the lower edge, so the shade stands on the bottom of the item and
        // its overhang is clipped.
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, -90f);
        return picture;
    }

    /// <summary>Adds a title with a dark background, which keeps it readable in front of bright images.</summary>
    private static Label Title(UiRect item, string text)
    {
        Image band = UiKit.Shape(item, null, UiStyle.Ink.WithAlpha(0.72f), "Band");
        band.UiRect.Pivot = new Vector2(0.5f, 1f);
        band.UiRect.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, 46f));
        return UiKit.Fit(UiKit.Text(band, UiStyle.Small, "", UiStyle.Gold)).Fill(18f, 0f, 14f).WithText(text);
    }

    private static LeagueRewardItemTrackList AddTracks(UiRect templates)
    {
        var item = Item<LeagueRewardItemTrackList>(templates, "Tracks", out UiRect ground);
        item._trackImage = Picture(ground, 1f);
        item._animationSpeed = 3f;
        item._title = Title(ground, "LEAGUES_TRACKS");
        // The inset of 60 at the top keeps the names 14 below the title's band, which is 46 high.
        VerticalLayout names = UiKit.Column(ground, 2f, UiAnchor.BottomLeft).Fill(18f, 14f, 10f, 60f);
        item._trackListElementsRoot = names.UiRect;
        // The template of a name is kept outside the column, so the column holds no entry before
        // the game adds the tracks.
        Label name = UiKit.Fit(UiKit.Text(templates, UiStyle.Action, "")).Sized(height: 38f);
        item._trackListElementsModel = name.SceneObject.AddComponent<LeagueRewardItemTrackElement>();
        item._trackListElementsModel._text = name;
        name.AsTemplate();
        return item;
    }

    private static LeagueRewardItemTextImage AddWords(UiRect templates)
    {
        var item = Item<LeagueRewardItemTextImage>(templates, "Words", out UiRect ground);
        // Dimmed, because this item has a whole paragraph in front of its picture.
        item._image = Picture(ground, 0.45f);
        item._titleLocalizedText = Title(ground, "LEAGUE_PATH_LEAGUE").Localized();
        Label body = UiKit
            .Paragraph(ground, UiStyle.Small, UiStyle.Text, UiAnchor.BottomLeft)
            .Fill(18f, 16f, 16f, 50f)
            .WithText("LEAGUE_PATH_LEAGUE_TEXT");
        item._bodyLocalizedText = body.Localized();
        (item._moreInfoButton, item._moreInfoRootObject) = Question(ground);
        return item;
    }

    /// <summary>
    /// Adds the round button with a question mark. It returns the object along with the button,
    /// because the item keeps both: one to react to clicks, one to show or hide the disc.
    /// </summary>
    private static (Button, SceneObject) Question(UiRect item)
    {
        Image disc = UiKit.Shape(item, UiShapes.Ring, UiStyle.Gold, "More").At(UiAnchor.TopRight, -12f, -12f, 40f, 40f);
        UiKit.Text(disc, UiStyle.Small, "?", UiStyle.Gold, UiAnchor.MiddleCenter).Fill();
        return (UiKit.Control<ButtonClassic>(disc).WithTouchArea(), disc.SceneObject);
    }

    private static LeagueRewardItemPerfParts AddParts(UiRect templates)
    {
        var item = Item<LeagueRewardItemPerfParts>(templates, "Parts", out UiRect ground);
        item._titleLocalized = Title(ground, "LEAGUES_PARTS").Localized();
        UiRect window = UiKit.Box(ground, "Row").Fill(14f, 40f, 14f, 60f);
        ScrollView view = UiKit.Strip(window);
        HorizontalLayout row = UiKit.Row(view.Viewport, 14f);
        row.UiRect.Pivot = new Vector2(0f, 0.5f);
        // The row is as high as the viewport and attached to its left edge. Its width of zero is
        // only a start: the fitter below sets it to the preferred width of the parts, which gives
        // the view something to scroll.
        row.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        row.SceneObject.AddComponent<ContentFitter>().Horizontal = FitMode.Preferred;
        view.Content = row.UiRect;
        item._scrollBar = view.HorizontalBar!;
        item._perfPartElementsRoot = row.UiRect;
        // The list scrolls by itself, so the bar is hidden.
        view.HorizontalBar!.Navigation = default;
        // The item needs the bar in _scrollBar, so it can't be removed. Clearing the colours hides
        // it, and letting pointers through keeps the invisible bar from catching touches. Inactive
        // images are included, as they could appear later.
        foreach (Image part in view.HorizontalBar.GetComponentsInChildren<Image>(includeInactive: true))
        {
            part.Color = Color.Clear;
            part.BlocksPointers = false;
        }
        Image tile = UiKit.Panel(templates, UiStyle.Raised, UiStyle.Slant, name: "Part").Sized(108f, 108f);
        item._perfPartElementsModel = tile.SceneObject.AddComponent<LeagueRewardItemPerfPartElement>();
        item._perfPartElementsModel._perfPartImage = UiKit.Shape(tile, null, UiStyle.Text, "Picture").Fill(14f, 14f, 14f, 14f);
        tile.AsTemplate();
        return item;
    }

    private static LeagueRewardItemElite AddTier(UiRect templates)
    {
        var item = Item<LeagueRewardItemElite>(templates, "Tier", out UiRect ground);
        // This string is created without WithText, so its id has to be registered here.
        UiKit.UsedTextIds.Add("LEAGUES_TIER");
        item._leagueNameText = new LocalizedString("LEAGUES_TIER");
        item._leagueTitle = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -16f, 240f, 40f);
        UiRect signs = UiKit.Box(ground, "Signs").Fill(0f, 84f, 0f, 62f);
        // Creates one image per emblem, all in the same place, with tier 1 at index 0. ToList also
        // matters for the timing: Select alone would create the images only when something reads
        // the list.
        item._eliteImages = EliteEmblems
            .All.Select(emblem =>
            {
                Image image = UiKit.Shape(signs, emblem, Color.White, emblem.Name).Fill();
                image.KeepsAspectRatio = true;
                return image;
            })
            .ToList();
        item._rewardButton = UiKit.Button(ground, "").At(UiAnchor.BottomCenter, 0f, 18f, 220f, 56f).WithText("LEAGUES_PRIZE");
        return item;
    }

    private static LeagueNameStepMarker AddName(UiRect templates)
    {
        var marker = Marker<LeagueNameStepMarker>(templates, "Name", 520f, 0f, Head, pivot: 0f);
        // The text starts 88 left of the marker's edge. As the league's face starts 112 left of
        // it, the name is 24 inside the face.
        marker._leagueNameText = UiKit.Text(marker, UiStyle.Heading, "").Fill(-88f);
        return marker;
    }

    private static LeagueValueStepMarker AddValue(UiRect templates)
    {
        var marker = Marker<LeagueValueStepMarker>(templates, "Cups", 120f, LeagueScreen.BarCenter + 18f, 34f);
        marker._stepValueText = UiKit.Text(marker, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter).Fill();
        // The tick stands above the number, across the bar. The marker's top is 18 below the bar's
        // centre and the tick starts 27 higher, so it reaches from 9 above the centre to 9 below
        // it.
        UiKit.Shape(marker, null, UiStyle.Text, "Tick").At(UiAnchor.TopCenter, 0f, 27f, 4f, 18f);
        return marker;
    }

    /// <summary>Adds the icon of a league on the bar. Its colour shows whether the player has reached the league.</summary>
    private static LeagueIconStepMarker AddSign(UiRect templates)
    {
        const float Size = 62f;
        const float Up = 12f;
        // Half the size centres the icon on the bar, and Up then raises it by 12.
        var marker = Marker<LeagueIconStepMarker>(templates, "Sign", Size, LeagueScreen.BarCenter - Size * 0.5f - Up, Size);
        // The outer disc is the one that the marker recolours. The smaller disc in front covers
        // all but a rim 6 wide, so the colour appears as a ring around the league's number.
        marker._backgroundImage = UiKit.Shape(marker, UiShapes.Disc, UiStyle.Line, "Edge").Fill();
        UiKit.Shape(marker, UiShapes.Disc, UiStyle.Ink, "Ground").Fill(6f, 6f, 6f, 6f);
        marker._leagueIdText = UiKit.Text(marker, new TypeStyle(UiStyle.Strong, 44f), "", alignment: UiAnchor.MiddleCenter).Fill();
        return marker;
    }

    /// <summary>
    /// Builds the card of a single reward. Later children are drawn in front, so the order is card,
    /// elite outline, reward, signs for collected rewards and the collect button. The reward itself
    /// is added to _rewardRoot from one of the three item templates stored at the end.
    /// </summary>
    private static LeagueStepRewardMarker AddReward(UiRect templates)
    {
        var marker = Marker<LeagueStepRewardMarker>(templates, "Reward", RewardWidth, LeagueScreen.RewardsTop, RewardHeight);
        Image card = UiKit.Panel(marker, _ground, name: "Card").Fill();
        Image elite = UiKit.Shape(card, UiShapes.Outline, UiStyle.Gold.WithAlpha(0.7f), "Elite").Fill();
        marker._eliteBackground = elite.SceneObject;
        marker._eliteBackground.SetActive(false);
        marker._rewardRoot = UiKit.Box(card, "Reward").Fill(10f, 10f, 10f, 10f);
        // Shown once the reward has been collected.
        Image taken = UiKit.Shape(card, null, UiStyle.Good, "Taken").At(UiAnchor.BottomCenter, 0f, 0f, RewardWidth - 24f, 8f);
        Image check = UiKit.Shape(card, UiShapes.Check, UiStyle.Good, "Check").At(UiAnchor.TopRight, -8f, -8f, 46f, 46f);
        // Stores both images in the marker and empties them in one go. With a fill amount of 0
        // they are invisible, and raising it lets them grow into view.
        foreach (Image image in marker._images = [taken, check])
        {
            image.Kind = ImageKind.Filled;
            image.FillAmount = 0f;
        }
        // The whole card is a button, so that keys also reach rewards that can't be collected.
        marker._rewardButtonBis = UiKit.Control<ButtonClassic>(card);
        Image collect = UiKit
            .Panel(card, UiStyle.Accent, UiStyle.Slant, name: "Collect")
            .At(UiAnchor.BottomCenter, 0f, 12f, RewardWidth - 28f, 56f);
        UiKit.Text(collect, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill(10f, 0f, 10f).WithText("LEAGUES_COLLECT");
        marker._rewardButton = UiKit.Control<ButtonClassic>(collect);
        // Clearing the navigation leaves the card as the stop for keys, so that a reward isn't
        // selected twice. The button starts inactive and has to be shown for rewards that can be
        // collected.
        marker._rewardButton.Navigation = default;
        marker._rewardButton.SceneObject.SetActive(false);

        marker._carLocalizedText = Noun("LEAGUES_CAR");
        marker._liveriesLocalizedText = Noun("LEAGUES_LIVERY");
        marker._helmetsLocalizedText = Noun("LEAGUES_HELMET");
        marker._stickersLocalizedText = Noun("LEAGUES_STICKER");
        marker._currenciesRewardUIModel = AddCurrency(templates);
        marker._customizationRewardUIModel = AddCarOrHelmet(templates);
        marker._perfPartsRewardUIModel = AddPack(templates);
        return marker;

        // Registers the id together with creating the string, so that neither step is forgotten
        // for a noun.
        static LocalizedString Noun(string text)
        {
            UiKit.UsedTextIds.Add(text);
            return new LocalizedString(text);
        }
    }

    /// <summary>
    /// Adds the line of text below a reward's picture, from 132 to 176 below the item's top. The
    /// pictures end at 126. With the root's inset of 10, the text ends 186 below the card's top,
    /// and the collect button starts at 262 - 12 - 56 = 194.
    /// </summary>
    private static Label Amount(UiRect item) =>
        UiKit.Fit(UiKit.Text(item, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -132f, 190f, 44f);

    private static CurrenciesStepRewardItem AddCurrency(UiRect templates)
    {
        UiRect place = UiKit.Box(templates, "Currency").Fill();
        var item = place.SceneObject.AddComponent<CurrenciesStepRewardItem>();
        // The three signs are text icons in the same place, and all start active. They overlap
        // unless the ones that don't apply are hidden.
        item._resourcePointsImage = Sign(TextIcon.RESOURCE_POINTS);
        item._creditsImage = Sign(TextIcon.KIVO_TICKETS);
        item._experiencePointsImage = Sign(TextIcon.XP_CURRENCY);
        item._text = Amount(place);
        place.AsTemplate();
        return item;

        Label Sign(string icon) =>
            UiKit
                .Text(place, new TypeStyle(UiStyle.Strong, 92f), icon, UiStyle.Gold, UiAnchor.MiddleCenter)
                .At(UiAnchor.TopCenter, 0f, -10f, 180f, 116f);
    }

    private static CustomizationStepRewardItem AddCarOrHelmet(UiRect templates)
    {
        UiRect place = UiKit.Box(templates, "Thing").Fill();
        var item = place.SceneObject.AddComponent<CustomizationStepRewardItem>();
        item._carImage2 = UiKit.Shape(place, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -8f, 188f, 118f);
        item._carImage2.KeepsAspectRatio = true;
        item._helmetImage = UiKit.Box(place, "Helmet").At(UiAnchor.TopCenter, 0f, -8f, 118f, 118f).SceneObject.AddComponent<RawImage>();
        // Both pictures share the upper area, so both start hidden and the one that fits the
        // reward has to be activated.
        item._carImage2.SceneObject.SetActive(false);
        item._helmetImage.SceneObject.SetActive(false);
        item._text = Amount(place);
        place.AsTemplate();
        return item;
    }

    private static PerfPartsStepRewardItem AddPack(UiRect templates)
    {
        const int Cards = 4;
        UiRect place = UiKit.Box(templates, "Pack").Fill();
        var item = place.SceneObject.AddComponent<PerfPartsStepRewardItem>();
        item._palette = ResearchLook.Palette;
        // Both kinds of card have the same shape, so the shape alone doesn't tell them apart.
        item._regularCard = UiShapes.Round;
        item._legendaryCard = UiShapes.Round;
        // The best card is in front.
        item._cards = [.. Enumerable.Range(0, Cards).Reverse().Select(Card).Reverse()];
        // A negative number asks for the single card, which is upright and centred instead of part
        // of the fan.
        item._verticalCard = Card(-1);
        item._packContent = ShopTiles.Cards(place, 44f, 40f).At(UiAnchor.TopCenter, 0f, -134f, 212f, 40f);
        item._packContent.GetComponent<HorizontalLayout>()!.ChildAlignment = UiAnchor.MiddleCenter;
        place.AsTemplate();
        return item;

        // Places a card in a fan around the middle, 1.5. Card 0 is 45 to the left, 21.5 below the
        // top and turned 13.5 degrees to the left; card 3 mirrors it. The inner cards are 15 from
        // the middle, 5 higher and turned by 4.5 degrees.
        Image Card(int number)
        {
            Image card = UiKit
                .Panel(place, Color.White, name: number < 0 ? "Single" : $"Card {number + 1}")
                .At(
                    UiAnchor.TopCenter,
                    number < 0 ? 0f : (number - 1.5f) * 30f,
                    -14f - MathF.Abs(number < 0 ? 0f : number - 1.5f) * 5f,
                    70f,
                    100f
                );
            if (number >= 0)
                card.Transform.LocalEulerAngles = new Vector3(0f, 0f, (1.5f - number) * 9f);
            UiKit.Shape(card, UiShapes.Outline, UiStyle.Ink.WithAlpha(0.55f), "Edge").Fill();
            UiKit.Text(card, UiStyle.Heading, TextIcon.PARTS, UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
            return card;
        }
    }
}
