/*
 * Puts the moving parts of the interface on one screen so that their motion can be watched. Show
 * divides the page into two columns, fills them with stars, a strip, a fading icon, a box and
 * pages, and then adds the bubble and the drawer directly to Place. Each method builds the shapes
 * first and then wires a component to them through its fields. Most of the motion belongs to those
 * components; Lift is the scene's own and moves the disc that carries the bubble.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>Parts of screens that move, resize and fade.</summary>
internal sealed class DrawersAndBubbles : GameScreen
{
    public override string Shows =>
        "a drawer to drag or press, a bubble that flips at the edge of the screen, a box that opens, a strip and pages that scroll automatically";

    protected override void Show()
    {
        VerticalLayout[] columns = new PageFrame(Place, "MENU_RACE").Columns(1f, 1f);
        AddStars(columns[0]);
        AddStrip(columns[0]);
        AddFadingIcon(columns[0]);
        AddBox(columns[1]);
        AddPages(columns[1]);
        // The bubble and the drawer belong to no column and come last, so they lie over the page.
        AddBubble();
        AddDrawer();
    }

    private void AddDrawer()
    {
        // The panel is 520 wide and starts 440 beyond the right edge, so 80 remain visible. The
        // handle takes up 16 to 60 of these, which leaves something to press while the drawer is
        // closed.
        Image face = UiKit
            .Panel(Place, UiStyle.Raised, throwsShadow: true, name: "Drawer")
            .At(UiAnchor.MiddleRight, 440f, -120f, 520f, 260f);
        // The face has to catch the pointer itself, or a drag would reach whatever lies behind it.
        face.BlocksPointers = true;
        var drawer = face.SceneObject.AddComponent<TouchTranslator>();
        drawer._dragabbleTransform = face.UiRect;
        drawer._maxPosition = -420f;
        drawer._greatTranslationDuration = 0.5f;
        drawer._littleTranslationDuration = 0.2f;
        drawer._swappingImage = UiKit.Shape(face, UiShapes.Next, UiStyle.Gold, "Handle").At(UiAnchor.MiddleLeft, 16f, 0f, 44f, 44f);
        drawer._minSprite = UiShapes.Next;
        drawer._maxSprite = UiShapes.Cross;
        drawer._inactiveObjectsWhenMin = [UiKit.Text(face, UiStyle.Title, "KIVO", alignment: UiAnchor.MiddleCenter).Fill(80f).SceneObject];
    }

    /// <summary>Adds a disc that moves up and down the whole screen, with a bubble above or below it. A line connects both.</summary>
    private void AddBubble()
    {
        Image owner = UiKit.Shape(Place, UiShapes.Disc, UiStyle.Accent, "Owner").At(UiAnchor.BottomCenter, -40f, 20f, 40f, 40f);
        // The bubble is a child of the disc and moves along with it. Its top is 190 above the
        // disc's top and it is 90 high, which leaves a gap of 100 for the line. Lift finds it by
        // the name "Bubble", so keep both names the same.
        Image bubble = UiKit.Panel(owner, UiStyle.Line, name: "Bubble").At(UiAnchor.TopCenter, 0f, 190f, 200f, 90f);
        var flip = owner.SceneObject.AddComponent<FlippableAnchoredContent>();
        flip._container = bubble.UiRect;
        var link = owner.SceneObject.AddComponent<Line>();
        // Starts without a size; Lift has the line reshaped in each frame.
        link._rect = UiKit.Shape(owner, null, UiStyle.Line, "Link").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f).UiRect;
        owner.SceneObject.AddComponent<Lift>();
    }

    private static void AddBox(VerticalLayout column)
    {
        // The place is 190 high and the box grows from 70 to 180 within it, so opening the box
        // doesn't push the rest of the column.
        UiRect place = UiKit.Box(column, "Box").Sized(height: 190f);
        Image face = UiKit.Panel(place, UiStyle.Raised, name: "Face").At(UiAnchor.TopLeft, 0f, 0f, 320f, 70f);
        var box = face.SceneObject.AddComponent<RectTransformExpanderAnimated>();
        box._targetRectTransform = face.UiRect;
        box._verticalExpand = true;
        box._verticalCollapseSize = 70f;
        box._verticalExpandSize = 180f;
        box._changeSizeTime = 0.3f;
        box._fadeTime = 0.2f;
        Label words = UiKit.Text(face, UiStyle.Heading, "1:24.125", UiStyle.Gold, UiAnchor.MiddleCenter).Fill(top: 60f);
        (box._targetCanvasAtExpand = words.SceneObject.AddComponent<CanvasGroup>()).Alpha = 0f;
        // The words start transparent and inactive, which matches the collapsed size of the face.
        // Expand below therefore starts from a consistent state and shows the opening without a
        // press.
        words.SceneObject.SetActive(false);
        UiKit.Button(place, "+", isMain: true).At(UiAnchor.TopLeft, 350f, 0f, 90f, 70f).OnClick(box.Expand);
        UiKit.Button(place, "-").At(UiAnchor.TopLeft, 460f, 0f, 90f, 70f).OnClick(box.Collapse);
        box.Expand();
    }

    private static void AddPages(VerticalLayout column)
    {
        Pages pages = column.Pages(400f, 220f);
        for (int i = 0; i < 3; i++)
            UiKit.Text(pages.Add(), UiStyle.Title, $"{i + 1}", UiStyle.Gold, UiAnchor.MiddleCenter).Sized(400f, 200f);
        var carousel = pages.View.SceneObject.AddComponent<ScrollRectSnapAnimator>();
        carousel._scrollRectSnap = pages.View;
        // The curve has the value 1 at both ends, so it is flat and adds no easing.
        carousel._animationCurve = AnimationCurve.Linear((0f, 1f), (1f, 1f));
    }

    private static void AddStars(VerticalLayout column)
    {
        UiRect place = UiKit.Box(column, "Stars").Sized(height: 130f);
        // This point without a size is the centre of the arc. It lies 40 below the bottom of the
        // box, so the stars curve over it.
        UiRect middle = UiKit.Box(place, "Middle").At(UiAnchor.BottomLeft, 160f, -40f, 0f, 0f);
        // Inactive while the component gets its sprites, angles and template, so it can't start
        // without them.
        middle.SceneObject.SetActive(false);
        var stars = middle.SceneObject.AddComponent<MultiPointRepartition>();
        stars._emptySprite = UiShapes.Ring;
        stars._fullSprite = UiShapes.Disc;
        stars._repartitionStartingAngle = 90f;
        // Five points with 26 degrees between neighbours span 104 degrees; the negative sign sets
        // the direction.
        stars._repartitionSpacingAngle = -26f;
        stars._pointImageTemplate = UiKit.Shape(place, null, UiStyle.Gold, "Star").At(UiAnchor.MiddleCenter, 0f, 0f, 36f, 36f).AsTemplate();
        middle.SceneObject.SetActive(true);
        stars.SetRepartition(3, 5);
    }

    private static void AddStrip(VerticalLayout column)
    {
        UiRect window = UiKit.Box(column, "Strip").Sized(480f, 110f);
        var view = window.SceneObject.AddComponent<ScrollView>();
        window.SceneObject.AddComponent<RectMask>();
        UiRect content = UiKit.Box(window, "Content");
        // With the pivot and both anchors at the left edge, the content takes the window's height
        // and grows to the right as elements are added.
        content.Pivot = new Vector2(0f, 0.5f);
        content.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        view.Content = content;
        view.Vertical = false;
        var strip = window.SceneObject.AddComponent<ContentScroller>();
        strip._scrollRect = view;
        // Six places of 240 are 1440 wide in a window of 480, so two fit at a time and there is
        // something to scroll.
        for (int i = 0; i < 6; i++)
        {
            UiRect place = UiKit.Box(content, "Reward").At(UiAnchor.MiddleLeft, 0f, 0f, 240f, 100f);
            // Even and odd places differ by colour only, since both get the same sprite below. The
            // third place, with i equal to 2, counts as the current player's and takes an outline
            // sprite.
            var ground = UiKit
                .Shape(place, UiShapes.Round, i % 2 == 0 ? UiStyle.Raised : UiStyle.Panel, "Ground")
                .Fill(6f, 0f, 6f)
                .SceneObject.AddComponent<ItemBackgroundImage>();
            ground._backgroundImage = ground.GetComponent<Image>()!;
            ground._evenSprite = UiShapes.Round;
            ground._oddSprite = UiShapes.Round;
            ground._evenCurrentPlayerSprite = UiShapes.Outline;
            ground._oddCurrentPlayerSprite = UiShapes.Outline;
            ground.SetBackground(evenItem: i % 2 == 0, isCurrentPlayer: i == 2);
            UiKit.Text(place, UiStyle.Number, $"{100 * (i + 1)}", UiStyle.Gold, UiAnchor.MiddleCenter).Fill();
            strip.AddElement(place);
        }
    }

    /// <summary>Adds a slider that cross-fades a quiet and a loud volume icon.</summary>
    private static void AddFadingIcon(VerticalLayout column)
    {
        // Both icons fill the same square and have their own CanvasGroup, so their opacity can
        // change separately. The quiet icon is opaque at slider value 0 and transparent at 1; the
        // loud one keeps the default values of its entry.
        HorizontalLayout row = UiKit.Row(column).Sized(height: 90f);
        UiRect icon = UiKit.Box(row, "Icon").Sized(90f, 90f);
        CanvasGroup soft = Layer(VolumeIcons.On20);
        CanvasGroup loud = Layer(VolumeIcons.On100);
        Slider slider = UiKit.Slider(row, 0.7f).Sized(420f, 50f);
        var fader = slider.SceneObject.AddComponent<SliderFader>();
        fader._fadingGroups =
        [
            new()
            {
                _object = soft,
                _transparentSliderValue = 1f,
                _opaqueSliderValue = 0f,
            },
            new() { _object = loud },
        ];

        CanvasGroup Layer(Sprite picture) =>
            UiKit.Shape(icon, picture, UiStyle.Text, "Volume").Fill().SceneObject.AddComponent<CanvasGroup>();
    }

    /// <summary>
    /// Moves the disc and keeps the line attached to the bubble. PingPong runs from 0 to 1 in 5
    /// seconds and back in another 5, so the height goes from 20 to 1020; after 2.5 and after 7.5
    /// seconds it is 520.
    /// </summary>
    private sealed class Lift : Component
    {
        protected override void OnFrame()
        {
            var place = (UiRect)Transform;
            place.AnchoredPosition = new Vector2(place.AnchoredPosition.X, 20f + 1000f * Maths.PingPong(Clock.GameTime * 0.2f, 1f));
            Line link = GetComponent<Line>()!;
            // Read again in each frame, because the bubble changes its place relative to the disc
            // when it flips. The line and the child must both exist, as neither result is checked
            // for null.
            link.PointEnd = (Vector2)place.Find("Bubble")!.LocalPosition;
            link.UpdateShape();
        }
    }
}
