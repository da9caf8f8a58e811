/*
 * Simulates three downloads and shows them on three pages at once: a large page with a progress
 * bar and buttons, and two small waiting pages. Build sets up the manager with its simulated times
 * and three tags, and then connects each page to the manager's one list of operations. The pages
 * therefore all report the same downloads. Add creates the common frame of a page, while Line,
 * Plain and Words make the texts that the waiting pages fill.
 */
using Zorvik.Assets.Ui;
using Zorvik.Odr;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>The three pages that show downloads of content on demand. The game ships without such content, so the downloads are simulated.</summary>
internal sealed class ContentOnDemand : UiScene
{
    /// <summary>
    /// Upper limit of the simulated time; the lower limit is half of it, so 4 to 8 seconds.
    /// ScreenshotTime, at 4.5 seconds, lies just above the lower limit, so change the two together.
    /// </summary>
    private const float Seconds = 8f;
    private const float Width = 860f;

    public override string Shows => "three downloads on a page with a progress bar and buttons, and two small waiting pages";
    public override float ScreenshotTime => 4.5f;

    public override void Build()
    {
        AddEvents();
        Canvas screen = AddScreen();
        var manager = DataAsset.Create<OdrManager>();
        // The simulation and its times are set before InitInstance makes this manager the shared
        // one, so no real download can begin with unset values.
        manager._simulate = true;
        manager._enableLog = false;
        manager._simulateTimeMin = Seconds / 2f;
        manager._simulateTimeMax = Seconds;
        OdrManager.InitInstance(manager);
        foreach (string name in new[] { "hills", "lakes", "woods" })
        {
            var tag = new OdrTag("", name) { Label = name };
            // Each tag has 40 MiB, or 41,943,040 bytes, which makes 120 MiB for the three. The
            // size is stored for the platform that runs the scene.
            tag.AddSize(Device.Platform, 40 * 1024 * 1024);
            manager.OdrTags.Add(tag);
        }

        UIODRDownloadMenu page = AddPage(screen);
        // The page is connected before LoadAllOdr starts the downloads, so it is already listening
        // when they begin. The waiting pages join afterwards with the same operations.
        page.InitializeMenu(null, manager.OdrOperations);
        manager.LoadAllOdr(priority: 1f, silent: false, canCancel: true);
        UIODRPleaseWaitMenu wait = Add<UIODRPleaseWaitMenu>(screen, UiAnchor.BottomLeft, out Image panel);
        wait._text = Line(panel, 0);
        wait._textBank = Line(panel, 1);
        wait._textPercent = Line(panel, 2);
        wait._interval = 0.3f;
        wait._loc = Words(wait._text);
        wait.InitializeMenu(null, manager.OdrOperations);
        UIODRPreStartPleaseWaitMenu first = Add<UIODRPreStartPleaseWaitMenu>(screen, UiAnchor.BottomRight, out panel);
        first._text = Plain(panel, 0);
        first._textBank = Plain(panel, 1);
        first._textPercent = Plain(panel, 2);
        first._interval = 0.3f;
        // Shares the text component that sits on a label of the other waiting page, so this page
        // needs that one to exist and to be built first.
        first._loc = wait._loc;
        first.InitializeMenu(null, manager.OdrOperations);
    }

    /// <summary>
    /// The download text and the error text occupy the same spot, so only one of them can be shown
    /// at a time. The menu component decides which.
    /// </summary>
    private static UIODRDownloadMenu AddPage(Canvas screen)
    {
        UIODRDownloadMenu page = Add<UIODRDownloadMenu>(screen, UiAnchor.TopCenter, out Image panel, height: 430f);
        page._interval = 0.2f;
        page._downloadingText = UiKit
            .Text(panel, UiStyle.Heading, "New contents are on their way", UiStyle.Gold)
            .At(UiAnchor.TopLeft, 48f, -36f, 760f, 56f);
        page._errorTextDefault = UiKit
            .Text(panel, UiStyle.Heading, "That has failed", UiStyle.Accent)
            .At(UiAnchor.TopLeft, 48f, -36f, 760f, 56f);
        UiRect line = UiKit.Box(panel, "Bar").At(UiAnchor.TopLeft, 48f, -130f, Width - 96f, 20f);
        UiKit.Shape(line, null, UiStyle.Line, "Track").Fill();
        // Lies over the track because it is added after it. The filled kind lets the page draw
        // just a part of the image as progress.
        page._progressBar = UiKit.Shape(line, null, UiStyle.Accent, "Done").Fill();
        page._progressBar.Kind = ImageKind.Filled;
        page._percentText = UiKit.Text(panel, UiStyle.Number, "").At(UiAnchor.TopLeft, 48f, -170f, 200f, 50f);
        page._downloadedSizeText = UiKit
            .Text(panel, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -48f, -170f, 300f, 50f);
        HorizontalLayout row = UiKit.Row(panel).At(UiAnchor.BottomLeft, 48f, 44f, Width - 96f, UiStyle.ButtonHeight);
        page._buttonRetry = Button("Retry", page.OnButtonRetryPressed);
        page._buttonDownloadAll = Button("Everything", page.OnButtonDownloadAllPressed);
        page._buttonCancel = Button("Cancel", page.OnButtonCancelPressed);
        return page;

        // Adds to the row in the order of the calls, which is therefore the order on the screen.
        Button Button(string text, Action pressed) => UiKit.Button(row, text).Sized(230f, UiStyle.ButtonHeight).OnClick(pressed);
    }

    /// <summary>
    /// Makes a page whose object stays inactive until its behaviour on enabling is set to Hide;
    /// otherwise the menu would be enabled with its default. The caller fills in the other fields
    /// after the object is active, and calls InitializeMenu last.
    /// </summary>
    private static T Add<T>(Canvas screen, UiAnchor place, out Image panel, float height = 250f)
        where T : IMenu, new()
    {
        UiRect root = UiKit.Root(typeof(T).Name);
        root.SceneObject.SetActive(false);
        root.SetParent(screen.Transform, keepWorldPlace: false);
        root.Fill();
        var menu = root.SceneObject.AddComponent<T>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        // The offset points inwards from the chosen side: positive at the left, negative at the
        // right and zero in the centre.
        float side =
            place is UiAnchor.BottomLeft ? UiStyle.Margin
            : place is UiAnchor.BottomRight ? -UiStyle.Margin
            : 0f;
        panel = UiKit
            .Panel(root, UiStyle.Panel, throwsShadow: true)
            .At(place, side, place is UiAnchor.TopCenter ? -100f : 120f, Width, height);
        root.SceneObject.SetActive(true);
        return menu;
    }

    /// <summary>
    /// Rows are 56 apart, so rows 0, 1 and 2 start 40, 96 and 152 below the top. Row 2 ends at 200,
    /// inside the default panel height of 250; a fourth row would end at 256 and stick out.
    /// </summary>
    private static Label Line(Image panel, int row) =>
        UiKit.Text(panel, UiStyle.Plain, "").At(UiAnchor.TopLeft, 48f, -40f - 56f * row, Width - 96f, 48f);

    /// <summary>
    /// Uses the same positions as Line but a PlainText component instead of a Label, because the
    /// fields of the second waiting page take that type.
    /// </summary>
    private static PlainText Plain(Image panel, int row)
    {
        var text = UiKit.Box(panel, "Plain").SceneObject.AddComponent<PlainText>();
        text.FontSize = 26f;
        text.Color = UiStyle.Text;
        return text.At(UiAnchor.TopLeft, 48f, -40f - 56f * row, Width - 96f, 48f);
    }

    private static Localization.StandaloneLocalizedText Words(Label label)
    {
        var words = label.SceneObject.AddComponent<Localization.StandaloneLocalizedText>();
        words._localizations = [new Localization.StandaloneLocalizedText.Loc { _languageCode = "eng", _text = "Please wait" }];
        return words;
    }
}
