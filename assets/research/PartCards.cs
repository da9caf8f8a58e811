/*
 * Builds the scene objects of part cards and stores them in the fields of the components that
 * later fill them with a part's data. Template puts a front, a back and side texts under one face,
 * Socket makes the places for such cards, and Small makes a compact card. For windows, Overview
 * makes a box and gives it an inactive front built by Front; NewLevel starts from an Overview and
 * adds the clips of an upgrade. Private helpers supply the rarity background, stat rows, pictures
 * and progress fills that the variants share. Positions are fixed offsets, and some elements lie
 * on top of others, so the order in which siblings are added matters as much as their position.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Research;

/// <summary>The cards of research parts, their slots, and the large cards in windows.</summary>
internal static class PartCards
{
    /// <summary>
    /// The card, its slot and the texts beside an enlarged card are all laid out from this width,
    /// so a new value moves them together. The offsets inside the card are plain numbers and don't
    /// follow.
    /// </summary>
    public const float Width = 160f;
    public const float Height = 212f;
    /// <summary>
    /// The windows use LargeHeight for their card rows too, so a taller card also makes those rows
    /// taller.
    /// </summary>
    public const float LargeWidth = 300f;
    public const float LargeHeight = 420f;

    /// <summary>
    /// Shared by the picture on both sides and by the layer with two percentages, which takes the
    /// picture's place on the front.
    /// </summary>
    private const float IconSize = 92f;
    /// <summary>
    /// The sort indicator is placed at this distance from the bottom, so it rests directly on the
    /// progress track.
    /// </summary>
    private const float FootHeight = 40f;

    private static readonly TypeStyle _small = new(UiStyle.Strong, 20f);
    private static readonly TypeStyle _foot = new(UiStyle.Strong, 25f);
    private static readonly TypeStyle _digits = new(UiStyle.Digits, 34f);

    /// <summary>Gives a component the size of a card, with its pivot in the middle.</summary>
    public static T Card<T>(this T target, float width = Width, float height = Height)
        where T : Component
    {
        // The anchors are taken from the pivot, so the pivot must be set before them. With all
        // three at (0.5, 0.5) and a zero offset, the card is centred in its parent, and scaling or
        // turning it happens around its middle.
        var rect = (UiRect)target.Transform;
        rect.Pivot = new Vector2(0.5f, 0.5f);
        rect.Set(rect.Pivot, rect.Pivot, Vector2.Zero, new Vector2(width, height));
        return target;
    }

    /// <summary>Adds the template of the cards on the research page.</summary>
    public static PerformancePartUI Template(Component parent)
    {
        // The ground carries the component and stays outside the parent's layout, so the template
        // takes no room among the cards on the page.
        Image ground = UiKit.Panel(parent, UiStyle.Raised, name: "Card").Card();
        ground.OutsideLayout();
        var card = ground.SceneObject.AddComponent<PerformancePartUI>();
        card._palette = ResearchLook.Palette;
        UiKit.Control<PartCardControl>(ground).Navigation = new Navigation { Mode = NavigationMode.Automatic };

        // The front, the back, the side texts and the mark for new parts all go under the face, so
        // _content reaches them through one object, while the ground and its component stay
        // outside.
        UiRect face = UiKit.Box(ground, "Face").Fill();
        card._content = face.SceneObject;
        Image color = Rarity(face);

        AddFront(card, face);
        AddBack(card, face);
        AddBigTexts(card, face);
        // Added after both sides, so it is the last sibling and lies above whichever side is
        // shown. The positive offsets let it stick out 8 units past the top right corner.
        card._newStuff = UiKit.Shape(face, UiShapes.Disc, UiStyle.Gold, "New").At(UiAnchor.TopRight, 8f, 8f, 26f, 26f).SceneObject;
        card._rarityColoredImages = [color];
        // The template is switched off last, so it is never shown itself. A copy starts inactive
        // as well and must be switched on.
        ground.SceneObject.SetActive(false);
        return card;
    }

    /// <summary>Adds the background in the colour of the part's rarity.</summary>
    private static Image Rarity(Component card)
    {
        // The transparency sits in a CanvasGroup and not in the colour. Code that later gives the
        // image a rarity's colour therefore can't overwrite the 0.55.
        Image color = UiKit.Panel(card, Color.White, name: "Rarity").Fill();
        color.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.55f;
        return color;
    }

    /// <summary>Adds a small card for a part in the shop.</summary>
    public static PerformancePartUILite Small(Component parent)
    {
        // Measured from the top, the picture takes 34 to 108, the title 110 to 136 and the stats
        // 141 to 197 of the 205 units. There is hardly any slack, so a larger element needs the
        // ones below it moved.
        const float width = 180f;
        const float height = 205f;
        Image ground = UiKit.Panel(parent, UiStyle.Raised, name: "Part").Sized(width, height);
        var card = ground.SceneObject.AddComponent<PerformancePartUILite>();
        card._palette = ResearchLook.Palette;
        Image color = Rarity(ground);
        card._vehiclePI = UiKit.Text(ground, _digits, "").At(UiAnchor.TopLeft, 12f, -4f, 74f, 36f);
        card._costText = UiKit.Text(ground, _small, "", UiStyle.Sky, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -14f, -8f, 50f, 28f);
        card._icon = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -34f, 74f, 74f);
        card._title = UiKit
            .Fit(UiKit.Text(ground, _small, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -110f, width - 14f, 26f);
        // Two rows of 27 units with a gap of 2 need exactly the 56 units given here. A third stat
        // needs a taller column.
        VerticalLayout lines = UiKit.Column(ground, 2f).At(UiAnchor.BottomCenter, 0f, 8f, width - 16f, 56f);
        card._stats = [Stat(lines), Stat(lines)];
        card._toColorByRarity = [color];
        return card;
    }

    /// <summary>Adds a slot for a card.</summary>
    public static PerformancePartSocketUI Socket(Component parent)
    {
        // Card sets the size again from its default arguments, which are the same Width and
        // Height, and centres the pivot and the anchors. A slot of another size must pass that
        // size to both calls.
        Image ground = UiKit.Panel(parent, UiStyle.Raised.WithAlpha(0.5f), name: "Place").Sized(Width, Height).Card();
        var socket = ground.SceneObject.AddComponent<PerformancePartSocketUI>();
        Button button = UiKit.Control<Button>(ground).OnClick(socket.OnButtonClicked);
        button.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        // A slot that can't be pressed keeps its own look, because a white tint leaves the colours
        // as they are.
        button.Colors = button.Colors with { Disabled = Color.White };
        socket._palette = ResearchLook.Palette;
        socket._background = ground;
        socket._selectable = button;
        // An empty slot shows a plus sign, a locked one doesn't.
        UiKit.Text(ground, new TypeStyle(UiStyle.Display, 84f), "+", UiStyle.Muted, UiAnchor.MiddleCenter).Fill();
        // The locked state hides the plus sign by covering it: its ground fills the slot and is
        // added after the sign. If it were added earlier, the sign would show through on locked
        // slots.
        UiRect locked = UiKit.Box(ground, "Locked").Fill();
        UiKit.Panel(locked, UiStyle.Ink, name: "Ground").Fill();
        socket._lockedStateGO = locked.SceneObject;
        socket._lockIcon = UiKit.Shape(locked, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleCenter, 0f, 18f, 52f, 52f);
        socket._unlockTierText = UiKit
            .Text(locked, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -34f, Width - 16f, 30f)
            .WithText("R&D_LEAGUE")
            .Localized();
        // Negative margins make a shape larger than the slot. The glow reaches 22 units past each
        // edge, which gives 204 by 256, and the two outlines below reach 7 units, which gives 174
        // by 226.
        socket._legendaryGlowGO = UiKit
            .Shape(ground, UiShapes.Shadow, UiStyle.Gold.WithAlpha(0.7f), "Glow")
            .Fill(-22f, -22f, -22f, -22f)
            .SceneObject;
        socket._snapIcon = UiKit.Shape(ground, UiShapes.Outline, UiStyle.Good, "Fits").Fill(-7f, -7f, -7f, -7f).SceneObject;
        socket._dropForbiddenGO = UiKit.Shape(ground, UiShapes.Outline, UiStyle.Accent, "Doesn't fit").Fill(-7f, -7f, -7f, -7f).SceneObject;
        // These three signs depend on the card in the slot or on the one being dragged, so a new
        // slot starts without them. The locked state isn't in this list and starts visible.
        foreach (SceneObject sign in new[] { socket._legendaryGlowGO, socket._snapIcon, socket._dropForbiddenGO })
            sign.SetActive(false);
        return socket;
    }

    /// <summary>Adds a large card in a window.</summary>
    public static RnDPartOverview Overview(Component parent, bool showsProgress = true)
    {
        // The component sits on the box, and the box is also the container for the front. Front
        // returns its object switched off, so the box looks empty until a copy of the front is
        // shown in it.
        UiRect box = UiKit.Box(parent, "Part").Sized(LargeWidth, LargeHeight);
        var overview = box.SceneObject.AddComponent<RnDPartOverview>();
        overview._palette = ResearchLook.Palette;
        overview._displayProgress = showsProgress;
        overview._frontContainer = box;
        overview._frontLayerTemplate = Front(box);
        return overview;
    }

    /// <summary>
    /// Adds a large card for a part that has just been upgraded. Its progress bar empties, then its new stats pop up one after another.
    /// </summary>
    public static RnDPartOverview NewLevel(Component parent)
    {
        // All changes below are made to the front template itself, so they must be finished before
        // a copy is made from it.
        RnDPartOverview overview = Overview(parent);
        PartFrontDisplayer front = overview._frontLayerTemplate!;
        Image glow = UiKit.Shape(overview, UiShapes.Shadow, UiStyle.Gold, "Glow").Fill(-34f, -34f, -34f, -34f);
        // The glow was added after the front, so it has to be moved to the first place to lie
        // behind it. It starts at zero opacity and becomes visible through the end clip.
        glow.Transform.SetAsFirstSibling();
        glow.SceneObject.AddComponent<CanvasGroup>().Alpha = 0f;
        // Each stat line gets a player of its own, with the same clip name in all of them, so the
        // lines can be started one by one. These clips start at the line and not at the overview,
        // so the front's name isn't part of their paths and they can be built before the renaming
        // below.
        front._animStats = [.. front._stats.Select(line => AddRevealClip(line, front._animUpgradeName))];
        front._animPi = Clips(front._pi, new ClipBuilder(front._animPiName, front._pi).Pop(front._pi, 0.35f, from: 0.6f));
        // The whole front acts as a button that skips the animation. It takes no part in
        // navigation, so keys or a gamepad can't move the selection onto it.
        UiKit.Control<Button>(front.GetComponent<Image>()!).OnClick(overview.SkipAnim).Navigation = new Navigation
        {
            Mode = NavigationMode.None,
        };

        // Clips find their targets by name. At run time, the target is a copy of this template with the name FrontName.
        string name = front.Name;
        // The name must be changed before the clips are built and put back after them, because the
        // builder takes the path to the front from its current name. Without this, the clips
        // wouldn't find the copy.
        front.Name = RnDPartOverview.FrontName;
        overview._levelClipName = "New level";
        overview._endClipName = "Done";
        // In the level clip, the bar starts to empty at 0.2 s and takes 0.6 s, so it is empty at
        // 0.8 s, and the first stat follows at 0.85 s. In the end clip, the glow rises to 0.8
        // within 0.15 s and is gone at 0.75 s. When changing a duration, move the later times with
        // it.
        overview._animEnd = Clips(
            overview,
            new ClipBuilder(overview._levelClipName, overview)
                .Call(overview.PlayLvlUpCallback)
                .Pop(front, 0.3f, from: 0.9f)
                .At(0.2f)
                .Change(front._progressBar!, Animated.FillAmount, 1f, 0f, 0.6f)
                .At(0.85f)
                .Call(overview.AnimateNextStat),
            new ClipBuilder(overview._endClipName, overview)
                .Call(overview.ShowWithoutAnimation)
                .Pop(front, 0.4f, from: 0.94f)
                .Fade(glow, 0f, 0.8f, 0.15f)
                .At(0.15f)
                .Fade(glow, 0.8f, 0f, 0.6f)
        );
        front.Name = name;
        return overview;
    }

    /// <summary>
    /// Adds a flash of light behind a stat line and the clip that plays it. The flash reaches 0.6
    /// after 0.1 s and fades until 0.4 s, while the value pops for 0.35 s, so both end at nearly
    /// the same time.
    /// </summary>
    private static ClipPlayer AddRevealClip(PartStatReveal line, string clip)
    {
        UiRect shine = UiKit.Box(line, "Shine").Fill();
        shine.SceneObject.AddComponent<CanvasGroup>().Alpha = 0f;
        // As the first sibling, the light lies behind the label and the value and doesn't wash
        // them out.
        shine.SetAsFirstSibling();
        line._revealLeftImage = UiKit.Shape(shine, UiShapes.Fade, Color.White, "Light").Fill();
        return Clips(
            line,
            new ClipBuilder(clip, line)
                .Pop(line._statsValue, 0.35f, from: 0.6f)
                .Fade(shine, 0f, 0.6f, 0.1f)
                .At(0.1f)
                .Fade(shine, 0.6f, 0f, 0.3f)
        );
    }

    /// <summary>
    /// Puts a player with the given clips on the target. The target is the root from which the
    /// clips look for their objects, so it must be the same component that was given to the
    /// ClipBuilder.
    /// </summary>
    private static ClipPlayer Clips(Component target, params AnimationClip[] clips)
    {
        var player = target.SceneObject.AddComponent<ClipPlayer>();
        player._clips = [.. clips];
        // Nothing moves when the object is switched on. The component that holds the player has to
        // start a clip by its name.
        player._playsAutomatically = false;
        return player;
    }

    /// <summary>
    /// Builds the front of a large card, switched off, for use as a template. From the top, the
    /// picture takes 56 to 186, the name 192 to 234, the stats 242 to 330 and the progress 354 to
    /// 400 of the 420 units.
    /// </summary>
    private static PartFrontDisplayer Front(Component parent)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Raised, name: "Front").Fill();
        var front = ground.SceneObject.AddComponent<PartFrontDisplayer>();
        front._palette = ResearchLook.Palette;
        front._upgradedStatsColor = UiStyle.Good;
        front._progressColor = UiStyle.Sky;
        front._lastLevelColor = UiStyle.Gold;
        Image color = Rarity(ground);
        // The stats have the colour of the rarity, too. A plain background keeps them readable.
        UiKit.Panel(ground, UiStyle.Panel, name: "Body").Fill(8f, 8f, 8f, 188f);
        front._icon = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -56f, 130f, 130f);
        front._pi = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 46f), "").At(UiAnchor.TopLeft, 22f, -10f, 130f, 54f);
        front._levelText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Small, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -20f, -16f, 130f, 32f)
            .WithText("R&D_LEVEL")
            .Localized();
        Image cost = UiKit
            .Panel(ground, UiStyle.Ink.WithAlpha(0.8f), UiStyle.Slant, name: "Cost")
            .At(UiAnchor.TopRight, -20f, -56f, 52f, 34f);
        front._cost = UiKit.Text(cost, UiStyle.Small, "", UiStyle.Sky, UiAnchor.MiddleCenter).Fill();
        front._partName = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -192f, LargeWidth - 28f, 42f);
        VerticalLayout lines = UiKit.Column(ground, 4f).At(UiAnchor.TopCenter, 0f, -242f, LargeWidth - 44f, 88f);
        // The two arrays describe the same rows in the same order, once as components and once as
        // scene objects. Deriving the second from the first keeps their indexes equal when a line
        // is added.
        front._stats = [Line(lines), Line(lines)];
        front._statsDisplayers = [.. front._stats.Select(static line => line.SceneObject)];
        // The container holds the bar and the count, so both can be hidden together. The track
        // leaves 8 units free above and below, which makes the bar 30 high, and the count uses the
        // full 46.
        front._progressContainer = UiKit.Box(ground, "Copies").At(UiAnchor.BottomCenter, 0f, 20f, LargeWidth - 44f, 46f);
        Image track = UiKit.Panel(front._progressContainer, UiStyle.Ink, UiStyle.Slant, name: "Track").Fill(0f, 8f, 0f, 8f);
        front._progressBar = AddFill(track, UiStyle.Good);
        front._partCountText = UiKit.Text(front._progressContainer, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill();
        front._newPartFeedbackDisplay = UiKit
            .Shape(ground, UiShapes.Disc, UiStyle.Gold, "New")
            .At(UiAnchor.TopRight, 10f, 10f, 34f, 34f)
            .SceneObject;
        front._toColorByRarity = [color];
        ground.SceneObject.SetActive(false);
        return front;
    }

    /// <summary>Adds a label that shows how much a stat improves at the next level.</summary>
    public static Label AddGain(Component parent, float width = -1f) =>
        UiKit.Text(UiKit.Box(parent, "Gain").Sized(width, 50f), UiStyle.Heading, "", UiStyle.Good, UiAnchor.MiddleCenter).Fill();

    /// <summary>
    /// Makes one stat row of a large card. In a row of 256 units, the label reaches from 6 to 166
    /// and the value from 140 to 250. The areas overlap by 26 units, but the value is aligned to
    /// the right, so it meets the label only when it is long.
    /// </summary>
    private static PartStatReveal Line(Component parent)
    {
        UiRect row = UiKit.Box(parent, "Points").Sized(height: 40f);
        var line = row.SceneObject.AddComponent<PartStatReveal>();
        line._stat = UiKit.Fit(UiKit.Text(row, UiStyle.Small, "")).Fill(6f, 0f, 90f);
        line._statsValue = UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).Fill(140f, 0f, 6f);
        // The reveal clip finds the value by name, so it needs a name that the label in the same
        // row doesn't have.
        line._statsValue.Name = "Value";
        return line;
    }

    /// <summary>
    /// The fill keeps 3 units away from the edges of its track. Progress is shown through
    /// FillAmount, from 0 to 1, and this needs the kind Filled; the size of the image stays the
    /// same.
    /// </summary>
    private static Image AddFill(Component track, Color color)
    {
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill(3f, 3f, 3f, 3f);
        fill.Kind = ImageKind.Filled;
        fill.FillAmount = 0.5f;
        fill.Slant = UiStyle.Slant;
        return fill;
    }

    /// <summary>
    /// Builds the side for a part that the player has. The picture, the layer with two percentages
    /// and the ribbon overlap, and each has a field of its own, so the card can choose what to show
    /// for a part.
    /// </summary>
    private static void AddFront(PerformancePartUI card, UiRect face)
    {
        UiRect side = UiKit.Box(face, "Front").Fill();
        card._frontSide = side.SceneObject;
        card._PI = UiKit.Text(side, _digits, "").At(UiAnchor.TopLeft, 12f, -6f, 74f, 36f);
        Image cost = UiKit.Panel(side, UiStyle.Ink.WithAlpha(0.8f), UiStyle.Slant, name: "Cost").At(UiAnchor.TopRight, -10f, -9f, 50f, 32f);
        card._costText = UiKit.Text(cost, _small, "", UiStyle.Sky, UiAnchor.MiddleCenter).Fill();
        card._costGO = cost.SceneObject;
        card._defaultIcon = Icon(side);
        card._dualStatIconLayer = UiKit.Box(side, "Percentages").At(UiAnchor.TopCenter, 0f, -40f, Width - 16f, IconSize).SceneObject;
        HorizontalLayout both = UiKit.Row(card._dualStatIconLayer.Transform, 8f, UiAnchor.MiddleCenter).Fill();
        (Image Icon, Label Value)[] stats = [Percentage(both), Percentage(both)];
        card._legendaryPartIcons = [.. stats.Select(static stat => stat.Icon)];
        card._legendaryBonusStats = [.. stats.Select(static stat => stat.Value)];
        card._iconStats = [.. ResearchIcons.Stats];
        Image ribbon = UiKit.Panel(side, UiStyle.Gold, UiStyle.Slant, name: "Bonus").At(UiAnchor.TopCenter, 0f, -104f, 84f, 30f);
        card._singleStatLegendaryLayer = ribbon.SceneObject;
        card._PIBoostPercentage = UiKit.Text(ribbon, _small, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();

        card._levelLabel = UiKit
            .Fit(UiKit.Text(side, _small, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -136f, Width - 16f, 26f)
            .WithText("R&D_LEVEL")
            .Localized();
        Image track = UiKit.Panel(side, UiStyle.Ink.WithAlpha(0.7f), name: "Copies").At(UiAnchor.BottomCenter, 0f, 0f, Width, FootHeight);
        card._progressBar = AddFill(track, UiStyle.Sky.WithAlpha(0.75f));
        // AddFill slants its bar, but this track is a plain panel, so the fill is made straight to
        // match its ends.
        card._progressBar.Slant = 0f;
        card._maxLevelProgressBar = UiKit.Panel(track, UiStyle.Gold.WithAlpha(0.4f), name: "Best").Fill().SceneObject;
        card._progressText = UiKit.Text(track, _foot, "", alignment: UiAnchor.MiddleCenter).Fill();
        // This panel is added after the count and fills the track, so while it is visible it
        // covers the bar and the count with the gain from an upgrade.
        Image better = UiKit.Panel(track, UiStyle.Good, name: "Better").Fill();
        card._upgradeBackgroundObj = better.SceneObject;
        HorizontalLayout gain = UiKit.Row(better, 4f, UiAnchor.MiddleCenter).Fill();
        // The row arranges the box, and the arrow only fills it, so turning the arrow doesn't
        // disturb the row. The pivot is centred first because the turn happens around it;
        // otherwise the arrow would swing out of its box.
        Image arrow = UiKit.Shape(UiKit.Box(gain, "Up").Sized(24f, 26f), UiShapes.Next, UiStyle.Ink, "Arrow").Fill();
        arrow.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        arrow.Transform.LocalEulerAngles = new Vector3(0f, 0f, 90f);
        card._gainPI = UiKit.Text(gain, _foot, "", UiStyle.Ink, UiAnchor.MiddleCenter);

        // While the list of parts is sorted by a stat, the points in this stat cover the level on the card.
        Image indicator = UiKit.Shape(side, null, UiStyle.Ink, "Sorted by").At(UiAnchor.BottomCenter, 0f, FootHeight, Width, 36f);
        card._statPointsName = UiKit.Fit(UiKit.Text(indicator, _small, "", UiStyle.Muted)).Fill(8f, 0f, 48f);
        card._statPointsIndicator = UiKit.Text(indicator, _small, "", UiStyle.Gold, UiAnchor.MiddleRight).Fill(90f, 0f, 8f);
        card._statPointsBackground = indicator.SceneObject;
    }

    /// <summary>
    /// Builds the side for a part that the player doesn't have. The text for a missing part and the
    /// text for a locked league share one place at the bottom, so only one of _notFoundObj and
    /// _lockedObj should be visible at a time.
    /// </summary>
    private static void AddBack(PerformancePartUI card, UiRect face)
    {
        UiRect side = UiKit.Box(face, "Back").Fill();
        card._backSide = side.SceneObject;
        card._backSideBackground = UiKit.Panel(side, UiStyle.Ink.WithAlpha(0.6f), name: "Shade").Fill().SceneObject;
        card._notFoundPI = UiKit.Text(side, _digits, "", UiStyle.Muted).At(UiAnchor.TopLeft, 12f, -6f, 74f, 36f);
        card._notFoundIcon = Icon(side);
        // Icon gives both sides the same picture at the same place; half the opacity sets a
        // missing part apart from an owned one.
        card._notFoundIcon.Color = Color.White.WithAlpha(0.5f);
        card._backSideCategoryText = UiKit
            .Fit(UiKit.Text(side, _small, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -136f, Width - 16f, 26f);
        card._notFoundObj = UiKit
            .Fit(UiKit.Text(side, _small, "", UiStyle.Text, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 14f, Width - 16f, 30f)
            .WithText("R&D_NOT_FOUND")
            .SceneObject;
        UiRect locked = UiKit.Box(side, "Locked").Fill();
        card._lockedObj = locked.SceneObject;
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Text, "Lock").At(UiAnchor.TopCenter, 0f, -60f, 48f, 48f);
        card._unlockLeagueTierText = UiKit
            .Fit(UiKit.Text(locked, _small, "", UiStyle.Text, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 14f, Width - 16f, 30f)
            .WithText("R&D_LEAGUE")
            .Localized();
    }

    /// <summary>Adds the texts beside an enlarged card: its name and effects.</summary>
    private static void AddBigTexts(PerformancePartUI card, UiRect face)
    {
        // The texts start at 160 + 16 = 176 units from the left, which is outside the card. They
        // belong to the face all the same, so they move and scale with it.
        const float aside = 16f;
        const float width = 230f;
        card._nameText = UiKit
            .Fit(UiKit.Text(face, new TypeStyle(UiStyle.Display, 26f), ""))
            .At(UiAnchor.TopLeft, Width + aside, -2f, width, 34f);
        card._legendaryPartStatName = UiKit
            .Fit(UiKit.Text(face, _small, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Width + aside, -42f, width, 26f);
        // The stat rows start at the same height as the name of the legendary stat above, so the
        // card must show one or the other. Two rows of 27 with a gap of 3 need 57 of the 58 units.
        VerticalLayout lines = UiKit.Column(face, 3f).At(UiAnchor.TopLeft, Width + aside, -42f, width, 58f);
        card._statGO = lines.SceneObject;
        card._stats = [Stat(lines), Stat(lines)];
    }

    /// <summary>
    /// Makes a stat row for small cards and for the texts beside an enlarged one. The margins are
    /// fixed while the row's width comes from the column: at 164 units the value has 32 units, at
    /// 230 it has 98.
    /// </summary>
    private static PerformancePartUI.Stat Stat(Component lines)
    {
        Image row = UiKit.Panel(lines, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: "Points").Sized(height: 27f);
        return new PerformancePartUI.Stat
        {
            _sceneObject = row.SceneObject,
            _label = UiKit.Fit(UiKit.Text(row, _small, "")).Fill(12f, 0f, 70f),
            _value = UiKit.Text(row, _small, "", alignment: UiAnchor.MiddleRight).Fill(120f, 0f, 12f),
        };
    }

    private static Image Icon(Component side) =>
        UiKit.Shape(side, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -42f, IconSize, IconSize);

    /// <summary>
    /// Returns the icon and the label separately, because the card keeps them in two arrays. In the
    /// 92 units of height, the icon takes 6 to 54 and the label 62 to 90, so they don't touch.
    /// </summary>
    private static (Image Icon, Label Value) Percentage(Component row)
    {
        UiRect box = UiKit.Box(row, "Points").Sized(64f, IconSize);
        return (
            UiKit.Shape(box, null, Color.White, "Kind").At(UiAnchor.TopCenter, 0f, -6f, 48f, 48f),
            UiKit.Text(box, _small, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 2f, 64f, 28f)
        );
    }
}
