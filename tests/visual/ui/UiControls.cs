/*
 * Builds a settings screen with tabs, sliders, a choice, check boxes, a text field, buttons and a
 * list, to be tried by hand. Build lays out the frame of the page and calls AddSettings for the
 * left panel and AddRaces for the right one. AddSettings returns the object that has the focus at
 * first, which Build hands to the event system. Only SAVE has a listener here, and it acts on
 * RESET.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class UiControls : UiScene
{
    private static readonly (string Track, string Time, int Place)[] _races =
    [
        ("Karsholm", "1:24.125", 1),
        ("Port Lanterne", "1:31.447", 3),
        ("Thornwick", "1:35.378", 2),
        ("Valdoro", "1:43.009", 5),
        ("Mirage Flats", "1:18.183", 1),
        ("Hollow Sound", "1:14.260", 4),
        ("Skarfjall", "1:13.078", 2),
    ];

    public override string Shows => "every control on one settings screen. Try mouse, arrow keys and gamepad";

    public override void Build()
    {
        EventSystem events = AddEvents();
        Canvas screen = AddScreen();
        UiKit.Shape(screen, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin, -64f, 14f, 84f).Slant = UiStyle.Slant;
        UiKit.Text(screen, UiStyle.Title, "SETTINGS").At(UiAnchor.TopLeft, UiStyle.Margin + 44f, -56f, 800f, 100f);

        HorizontalLayout tabs = UiKit.Row(screen, 10f).At(UiAnchor.TopLeft, UiStyle.Margin, -188f, 1000f, 68f);
        // The tabs share this group, which ties them together as alternatives; only GAME starts
        // switched on. Four tabs of 230 with gaps of 10 take 950 of the 1000.
        var group = tabs.SceneObject.AddComponent<ToggleGroup>();
        foreach (string name in new[] { "GAME", "CONTROLS", "SOUND", "PLAYER" })
            UiKit.Tab(tabs, name, group, name == "GAME").Sized(230f, 68f);

        events.FirstSelected = AddSettings(screen);
        AddRaces(screen);
        UiKit.Button(screen, "BACK").At(UiAnchor.BottomLeft, UiStyle.Margin, 56f, 240f, UiStyle.ButtonHeight);
        Button save = UiKit.Button(screen, "SAVE", isMain: true).At(UiAnchor.BottomRight, -UiStyle.Margin, 56f, 300f, UiStyle.ButtonHeight);
        // The offset of 324 is SAVE's width of 300 plus a gap of 24, so a wider SAVE needs a
        // larger one.
        Button reset = UiKit.Button(screen, "RESET").At(UiAnchor.BottomRight, -UiStyle.Margin - 324f, 56f, 240f, UiStyle.ButtonHeight);
        reset.Interactable = false;
        // Each click on SAVE flips RESET, which shows the same button both enabled and disabled.
        save.Clicked.AddListener(() => reset.Interactable = !reset.Interactable);
        UiKit.FocusFrame(order: 1000);
    }

    private static SceneObject AddSettings(Canvas screen)
    {
        Image panel = UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true).At(UiAnchor.TopLeft, UiStyle.Margin, -292f, 1010f, 600f);
        // Six rows of 76 and five gaps of 14 take 526 of the 532 that the insets leave in a panel
        // 600 high, so a seventh row needs a higher panel.
        VerticalLayout rows = UiKit.Column(panel, 14f).Fill(40f, 32f, 40f, 36f);
        Slider music = UiKit.Slider(AddRow(rows, "Music"), 0.7f).Sized(420f, 64f);
        UiKit.Slider(AddRow(rows, "Engines and crowd"), 0.45f).Sized(420f, 64f);
        UiKit.Choice(AddRow(rows, "Camera"), 1, "Cockpit", "Chase", "Far chase", "Roof").Sized(420f, 60f);
        UiKit.CheckBox(AddRow(rows, "Ghost of the best lap"), isOn: true).Sized(52f, 52f);
        UiKit.CheckBox(AddRow(rows, "Help with steering")).Sized(52f, 52f);
        UiKit.Field(AddRow(rows, "Driver"), "Your name", "Ayla Kivo").Sized(420f, 60f);
        return music.SceneObject;
    }

    private static HorizontalLayout AddRow(VerticalLayout rows, string name)
    {
        HorizontalLayout row = UiKit.Row(rows).Sized(height: 76f);
        // The flexible name takes the width that is left over, which pushes the control that the
        // caller adds next to the right edge.
        UiKit.Text(row, UiStyle.Plain, name).Sized(height: 60f, flexible: 1f);
        return row;
    }

    private static void AddRaces(Canvas screen)
    {
        Image panel = UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true).At(UiAnchor.TopRight, -UiStyle.Margin, -188f, 720f, 704f);
        UiKit.Text(panel, UiStyle.Heading, "LAST RACES").At(UiAnchor.TopLeft, 40f, -28f, 500f, 60f);
        UiKit.List(panel, out VerticalLayout list).Fill(40f, 32f, 28f, 112f);
        foreach ((string track, string time, int place) in _races)
        {
            Image row = UiKit.Panel(list, UiStyle.Raised.WithAlpha(0.6f), name: track).Sized(height: UiStyle.RowHeight);
            Image badge = UiKit.Panel(row, place == 1 ? UiStyle.Gold : UiStyle.Line, UiStyle.Slant, name: "Place");
            badge.At(UiAnchor.MiddleLeft, 20f, 0f, 56f, 40f);
            UiKit.Text(badge, UiStyle.Action, $"{place}", place == 1 ? UiStyle.Ink : UiStyle.Text, UiAnchor.MiddleCenter).Fill();
            // Starts 24 to the right of the badge, which ends at 20 + 56 = 76.
            UiKit.Text(row, UiStyle.Plain, track).Fill(100f);
            UiKit.Text(row, UiStyle.Number, time, place == 1 ? UiStyle.Gold : UiStyle.Text, UiAnchor.MiddleRight).Fill(right: 24f);
        }
    }
}
