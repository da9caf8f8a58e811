/*
 * Holds pages that show how new game screens are put together from ready-made pieces. Each Show
 * builds a PageFrame on Place, asks it for columns and adds pieces to them. Small nested
 * components take button presses or follow an element in each frame. For the long lists, Show
 * prepares row templates, and the text of an item is written when its row is set up.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A page with the basic UI elements, as a model for new screens.</summary>
internal sealed class WorkshopPieces : GameScreen
{
    public override string Shows => "every UI element for new screens, on one page";

    protected override void Show()
    {
        // Adds Back to Place first, because the buttons further down fetch it from there and
        // expect to find it.
        var page = new PageFrame(Place, "MENU_RACE", Place.SceneObject.AddComponent<Back>().Leave);
        VerticalLayout[] columns = page.Columns(1f, 1f, 1f);
        columns[0].Heading("LOADING_LENGTH");
        columns[0].Fact("LOADING_TURNS").Text = "14";
        columns[0].Gauge("LOADING_SAFETY");
        columns[0].Gauge();
        HorizontalLayout row = columns[0].ListRow(110f);
        row.Flag();
        columns[0].Body("EULA_TEXT_1");

        VerticalLayout first = columns[1].Tabs().Add("OPTIONS_LANGUAGE");
        VerticalLayout rows = first.List();
        for (int i = 0; i < 12; i++)
            rows.ListRow().Flag();
        columns[1].PageDots(5);
        UiKit
            .Picker(columns[1], "COMMON_EASY_DIFFICULTY", "COMMON_MEDIUM_DIFFICULTY", "COMMON_HARD_DIFFICULTY")
            .Sized(height: 64f)
            .Initialize(1);

        columns[2].Picture();
        columns[2].Button("CONTROLS_TITLE", Place.GetComponent<Back>()!.Leave).Badge();
        columns[2].Note("CONTROLS_MOUSE");
        page.Action(Place.GetComponent<Back>()!.Leave, isMain: true).WithText("MENU_RACE");
    }

    /// <summary>
    /// Only logs the press, so the page stays open and can be looked at further.
    /// </summary>
    private sealed class Back : Component
    {
        public void Leave() => Log.Info("Left");
    }
}

/// <summary>
/// Joins a button with the mask that dims the rest of the page. Show makes Explains before the
/// button, which needs its OnPressed, and hands it the button afterwards. This must happen before
/// the first OnLateFrame, which uses mask and target without a null check.
/// </summary>
internal sealed class ExplainedButton : GameScreen
{
    public override string Shows => "a dimmed page, except for the button that is being explained";

    protected override void Show()
    {
        var page = new PageFrame(Place, "MENU_RACE");
        VerticalLayout column = page.Columns(1f, 1f)[1];
        column.Heading("LOADING_LENGTH");
        var explains = Place.SceneObject.AddComponent<Explains>();
        ButtonClassic button = column.Button("CONTROLS_TITLE", explains.OnPressed);
        button.GetLabel().SceneObject.AddComponent<RichTextFixRegistryRaycaster>();
        explains.Show(Place.Spotlight(), button);
    }

    /// <summary>Highlights the explained element in each frame, after the layout is complete.</summary>
    private sealed class Explains : Component
    {
        private HighlightHoleMask _mask = null!;
        private Component _target = null!;

        public void Show(HighlightHoleMask mask, Component target)
        {
            _mask = mask;
            _target = target;
        }

        public void OnPressed() => Log.Info("Pressed");

        protected override void OnLateFrame()
        {
            var (screen, target) = ((UiRect)_mask.Transform, (UiRect)_target.Transform);
            // Takes the target's centre through world space into the space of the mask, so the two
            // needn't share a parent.
            Vector3 middle = screen.WorldToLocal.MultiplyPoint3x4(
                target.TransformPoint(new Vector3(target.Rect.Center.X, target.Rect.Center.Y, 0f))
            );
            // Highlight gets distances from the left and top edges. With XMin -960 and YMax 540, a
            // middle of (100, 40) becomes (1060, 500); y is turned round because it grows upwards
            // in the rect. The added gap leaves half of it free on each side.
            _mask.Highlight(
                middle.X - screen.Rect.XMin,
                screen.Rect.YMax - middle.Y,
                target.Size.X + UiStyle.Gap,
                target.Size.Y + UiStyle.Gap
            );
        }
    }
}

/// <summary>Long lists that scroll by wheel, keys and touch. Only the rows in and near the visible area exist.</summary>
internal sealed class LongLists : GameScreen
{
    public override string Shows =>
        "a list of ten thousand rows, one of a thousand with headings, a row of a thousand cards, and pages to drag or turn";

    protected override void Show()
    {
        var page = new PageFrame(Place, "MENU_RACE");
        VerticalLayout[] columns = page.Columns(1f, 1f, 1f);
        GridLayoutGroupDynamic rows = columns[0].LongList(out Row row);
        // The label goes on the row template before Fill sets the count, because InitCell expects
        // a Label in each cell.
        UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold).Fill(UiStyle.Gap);
        Fill(rows, 10_000);

        ScrollRectList items = columns[1].ItemList(out Item item);
        UiKit.Text(item, UiStyle.Action, "").Fill(UiStyle.Gap);
        Item heading = items.AddRowTemplate<Item>(110f);
        UiKit.Text(heading, UiStyle.Title, "", UiStyle.Gold).Fill(UiStyle.Gap);
        // Items 0, 10, 20 and so on use the heading template, which makes 100 headings; null
        // leaves the others with the normal one.
        items.AddContent(
            Enumerable.Range(0, 1000).Select(i => new ScrollRectItem.InitializationParameters(i, "", i % 10 == 0 ? heading.UiRect : null))
        );

        GridLayoutGroupDynamic cards = columns[2].LongRow(out Row card, 220f, 260f);
        UiKit.Text(card, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter).Fill();
        Fill(cards, 1000);
        Pages pages = columns[2].Pages(400f, 310f);
        for (int i = 0; i < 3; i++)
            pages.Add<BaseScrollRectSnapItem>().Picture();
        columns[2].RunningNumber("LOADING_CUPS").SetValueAnimated(250f);
        columns[2].Switch("OPTIONS_FULL_SCREEN").SetStartValue(true);
        columns[2].ShowsChildrenInTurn(0.2f);
    }

    /// <summary>
    /// Numbers the cells of a list, so that item 0 shows 1. The handler is added before the count,
    /// to be there for the first cells. It takes everything from the index it's given, so a cell
    /// can serve another item later.
    /// </summary>
    private static void Fill(GridLayoutGroupDynamic list, int count)
    {
        list.InitCell += static (cell, item) =>
        {
            cell.GetComponent<Row>()!.ItemIndex = item;
            cell.GetComponentInChildren<Label>()!.Text = $"{item + 1}";
        };
        list.NbVirtualChildren = count;
    }

    private sealed class Row : BaseGridLayoutItem;

    private sealed class Item : ScrollRectItem
    {
        /// <summary>
        /// Writes the text after base.Init, so that the empty one in the parameters doesn't replace
        /// it. Index 0 gives the heading 1.0, and 23 gives 3.3.
        /// </summary>
        public override void Init(InitializationParameters parameters)
        {
            base.Init(parameters);
            this.GetLabel().Text = $"{parameters.ItemIndex / 10 + 1}.{parameters.ItemIndex % 10}";
        }
    }
}

internal sealed class Gauges : GameScreen
{
    public override string Shows => "gauges: animated, comparing and pulsing ones, a car's wear, and a radar chart of five values";

    protected override void Show()
    {
        VerticalLayout[] columns = new PageFrame(Place, "MENU_RACE").Columns(1f, 1f);
        columns[0].RunningGauge("LOADING_SAFETY").SetValueAnimated(0.8f);
        // Compares 0.5 with a higher, an equal and a lower value, so each case shows once.
        foreach (float other in new[] { 0.7f, 0.5f, 0.3f })
            columns[0].Comparison("LOADING_SAFETY").SetStandardAndComparisonValues(0.5f, other, smooth: true);
        AddWear(columns[0]);
        SpiderGraph graph = columns[1].Spider(5);
        graph.Initialize(5);
        // One value for each of the five axes asked for above; the counts must stay equal.
        graph.SetPositions([1f, 0.3f, 0.1f, 0.6f, 0.4f], instant: false, 0.3f);
    }

    /// <summary>Adds a bar of ten segments that shows a car's wear. The wear changes while the scene runs.</summary>
    private static void AddWear(VerticalLayout column)
    {
        var bar = column.Wear<WearBarComplete>();
        // Set before Initialize and SetValueAnimated, so that the bar has its label when it shows
        // a value.
        bar._vehicleWearText = UiKit.Text(bar, UiStyle.Number, "", UiStyle.Gold).Sized(140f, 40f);
        bar.Initialize(new QuorProfile.QuorVehicleProfile());
        bar.SetValueAnimated(34);
    }
}
