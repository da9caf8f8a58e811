/*
 * Rebuilds a former main menu: a row of pages to drag, a card with the player's data, and a button
 * that asks before it acts. Show wires the carousel while its box is switched off and switches it
 * on when the scroll view, the pages and the title are in place. AddEntry makes one page and loads
 * its picture in the background. AddCard and AddQuestion add parts that don't depend on the
 * carousel, and the question asks itself shortly after the start.
 */
using Database;
using Vehicle;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>The main menu's former carousel.</summary>
internal sealed class EarlierCarousel : GameScreen
{
    /// <summary>
    /// Distance from one page to the next, including the space between them.
    /// </summary>
    private const float EntryWidth = 420f;
    private const float EntryHeight = 300f;

    public override string Shows =>
        "the former main menu: drag the row of pages, or click one to centre it. The button below asks before it deletes a name";

    protected override void Show()
    {
        UiRect box = UiKit.Box(Place, "Carousel").At(UiAnchor.TopCenter, 0f, -120f, 1600f, 420f);
        // Off during the wiring, so that start-up code of the components doesn't meet empty
        // fields.
        box.SceneObject.SetActive(false);
        UiRect window = UiKit.Box(box, "Window").Fill(top: 80f);
        window.SceneObject.AddComponent<RectMask>();
        // An invisible shape that catches the pointer, so a drag can also start between two pages.
        UiKit.Shape(window, null, Color.Clear, "Ground").Fill().BlocksPointers = true;
        var view = window.SceneObject.AddComponent<ScrollView>();
        view.Horizontal = true;
        view.Vertical = false;
        // Has to exist before the table below, whose actions are its methods.
        var carousel = box.SceneObject.AddComponent<MainMenuCarousel>();
        (string Name, string Track, bool NeedsServices, Action Open)[] pages =
        [
            ("Garage", "Valdoro", false, carousel.OnCustomizationButtonPressed),
            ("Research", "Karsholm", true, carousel.OnRnDButtonPressed),
            ("Grands prix", "PortLanterne", false, carousel.OnEventButtonPressed),
            ("Duel", "Skarfjall", false, carousel.OnDuelButtonPressed),
            ("Single race", "Larkmoor", false, carousel.OnSingleButtonPressed),
            ("Shop", "MirageFlats", true, carousel.OnShopButtonPressed),
        ];
        UiRect content = UiKit.Box(window, "Pages");
        // With the pivot at the left edge, the content grows to the right and the pages' positions
        // count from that edge.
        content.Pivot = new Vector2(0f, 0.5f);
        // Adds half a window of space on each side.
        content.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(1600f + EntryWidth * pages.Length, 0f));
        view.Content = content;
        // Page i starts at 800 + 420 * i. With six pages the content is 1600 + 6 * 420 = 4120 wide
        // and the last page ends at 3320, so 800 remain after it. This lets the first and the last
        // page reach the centre too.
        MainMenuCarouselButton[] entries =
        [
            .. pages.Select((page, i) => AddEntry(content, page.Name, page.Track, 800f + EntryWidth * i, page.NeedsServices, page.Open)),
        ];
        carousel._rect = view;
        carousel._grid = content;
        // The index follows the order of the table above: 3 is the duel. Moving pages there
        // changes which one has the focus at the start.
        carousel._defaultFocusButton = entries[3];
        carousel._menuTitleTxt = UiKit
            .Text(box, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, 0f, 900f, 70f);
        box.SceneObject.AddComponent<MainMenuCarouselDebugButtonAdder>();
        box.SceneObject.SetActive(true);
        AddCard();
        AddQuestion();
    }

    private static MainMenuCarouselButton AddEntry(UiRect content, string name, string track, float x, bool needsServices, Action open)
    {
        // Takes 390 of the 420 in the middle of its slot: the page at 800 covers 815 to 1205.
        Image place = UiKit.Shape(content, null, Color.Clear, name).At(UiAnchor.MiddleLeft, x + 15f, 0f, EntryWidth - 30f, EntryHeight);
        place.SceneObject.SetActive(false);
        ButtonClassic button = UiKit.Control<ButtonClassic>(place);
        var entry = place.SceneObject.AddComponent<MainMenuCarouselButton>();
        entry._shade = UiKit
            .Shape(place, null, UiStyle.Accent, "Shade")
            .At(UiAnchor.MiddleCenter, 0f, 0f, EntryWidth - 50f, EntryHeight - 40f);
        // Has the size and place of the shade and lies above it. It stays clear until its sprite
        // has loaded, so no blank white area shows before.
        entry._image = UiKit
            .Shape(place, null, Color.White.WithAlpha(0f), "Picture")
            .At(UiAnchor.MiddleCenter, 0f, 0f, EntryWidth - 50f, EntryHeight - 40f);
        UiKit.Text(entry._image, UiStyle.Heading, name, alignment: UiAnchor.BottomCenter).Fill(bottom: 12f);
        // The callback may run after this method has returned. It sets the sprite first and the
        // opaque colour second. If it doesn't run, the picture stays invisible.
        SpriteLoaderHelper.LoadAsyncSprite($"Kivo/Sprites/Tracks/{track}", sprite =>
        {
            entry._image.Sprite = sprite;
            entry._image.Color = Color.White;
        });
        entry._info = name;
        entry._requiresGameSparks = needsServices;
        entry._openAction.AddListener(open);
        // The button's own face is clear, so its reactions to the pointer are shown on the
        // picture.
        button.TargetGraphic = entry._image;
        place.SceneObject.SetActive(true);
        return entry;
    }

    private void AddCard()
    {
        Image ground = UiKit.Panel(Place, UiStyle.Panel, UiStyle.Slant, name: "Card").At(UiAnchor.BottomLeft, 160f, 100f, 760f, 330f);
        var card = ground.SceneObject.AddComponent<MatchMakerPlayerPresentation>();
        card._playerImage = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Car").At(UiAnchor.MiddleRight, -30f, 0f, 420f, 240f);
        card._playerNameText = UiKit.Text(ground, UiStyle.Heading, "").At(UiAnchor.TopLeft, 50f, -24f, 420f, 56f);
        card._cupValueText = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.TopLeft, 50f, -96f, 240f, 50f);
        card._performanceValueText = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Sky).At(UiAnchor.TopLeft, 50f, -156f, 240f, 50f);
        // Sets `ModelDescription.VehicleDescription`, which the card reads.
        DatabaseManager.Instance.GetCatalog<Catalog>()!.RaiseLoadedEvent();
        card.Initialize(KivoPlayerProfile.Current);
        // The car's picture was made with an alpha of 0 and would otherwise stay hidden.
        card.SetPlayerImageAlpha(1f);
    }

    /// <summary>Adds a button that asks for confirmation at the first press and acts at the second.</summary>
    private void AddQuestion()
    {
        Button forget = UiKit.Button(Place, "Forget my name").At(UiAnchor.BottomRight, -200f, 240f, 480f, UiStyle.ButtonHeight);
        var question = forget.SceneObject.AddComponent<TooltipBubbleConfirm>();
        // Hangs 18 below the button's lower edge. As a child of the button, it moves with it.
        Image inset = UiKit.Panel(forget, UiStyle.Raised, name: "Inset").At(UiAnchor.TopCenter, 0f, -UiStyle.ButtonHeight - 18f, 480f, 90f);
        question._insetText = UiKit.Paragraph(inset, UiStyle.Plain, alignment: UiAnchor.MiddleCenter).Fill(16f, 8f, 16f, 8f);
        (question._insetGo = inset.SceneObject).SetActive(false);
        question._tooltipType = TooltipType.Confirm;
        question._bubbleGo = forget.SceneObject;
        question._button = forget;
        question._backGroundButton = (Image)forget.TargetGraphic!;
        question._waitForConfirmColor = UiStyle.Accent;
        // Each press goes to WaitForConfirm, which holds the inner action back until the
        // confirmation. The label is looked up when that action runs.
        forget.Clicked.AddListener(() =>
            question.WaitForConfirm(() => forget.GetComponentInChildren<Label>()!.Text = "Forgotten", waitForNextTouchInput: false)
        );
        RoutineManager.Start(Ask());

        // Waits two frames and then makes the first press itself, so the question is visible
        // without any input. The next press by hand is the one that confirms.
        System.Collections.IEnumerator Ask()
        {
            yield return null;
            yield return null;
            forget.Clicked.Invoke();
        }
    }
}
