/*
 * Builds the game's interactive controls as scene objects. Most builders draw a face with Panel or
 * Shape, pass it to Control, which adds the behaviour, pointer blocking, sounds and state colours,
 * and then connect child graphics to the control's fields. The slider does this wiring itself,
 * since its root has no image. Extension methods such as OnClick, WithSound and WithTouchArea
 * return the object they were called on, so that callers can chain them. They have to come after
 * Control, because WithSound replaces the sound that Control sets.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using UISoundAction = Zorvik.UI.UISoundManager.UISoundAction;

namespace Zorvik.Assets.Ui;

public static partial class UiKit
{
    internal const float SwitchWidth = 92f;
    internal const float SwitchHeight = 48f;
    private const float LineHeight = 12f;
    /// <summary>
    /// This is the slider's knob. The switch computes its own from SwitchHeight, 48 - 12 = 36, so
    /// changing one leaves the other as it is.
    /// </summary>
    private const float KnobSize = 36f;
    private const float PressDepth = 4f;

    /// <summary>
    /// These are tints for faces of different colours, not colours of their own: white leaves a
    /// face as it is, 1.3 brightens it and 0.75 darkens it.
    /// </summary>
    private static readonly StateColors _states = new()
    {
        Normal = Color.White,
        Highlighted = new Color(1.3f, 1.3f, 1.3f),
        Pressed = new Color(0.75f, 0.75f, 0.75f),
        Disabled = new Color(0.7f, 0.7f, 0.7f, 0.4f),
        FadeSeconds = 0.08f,
    };

    /// <summary>Adds a button whose text moves down while it is pressed.</summary>
    public static ButtonClassic Button(Component parent, string text, bool isMain = false) => Button<ButtonClassic>(parent, text, isMain);

    /// <inheritdoc cref="Button(Component, string, bool)"/>
    public static T Button<T>(Component parent, string text, bool isMain = false)
        where T : ButtonClassic, new()
    {
        Image face = Panel(parent, isMain ? UiStyle.Accent : UiStyle.Raised, UiStyle.Slant, name: text);
        T button = Control<T>(face);
        // The box keeps the moving text centred when the button is resized.
        UiRect room = Box(face, "Words").Fill(UiStyle.Gap, 0f, UiStyle.Gap);
        Label words = Text(room, UiStyle.Action, text, alignment: UiAnchor.MiddleCenter).Fill();
        // Only the label moves, by PressDepth. The face stays in place, so the area that takes the
        // press doesn't shift under the pointer.
        button._rectToMove = words.UiRect;
        button._moveDirection = Vector3.Down;
        button._moveOffset = PressDepth;
        return button;
    }

    /// <summary>
    /// Returns the same button with its own type, so that a chain can go on to members of T.
    /// </summary>
    public static T OnClick<T>(this T button, Action pressed)
        where T : Button
    {
        button.Clicked.Bind(pressed);
        return button;
    }

    /// <summary>Lets the back key press the button while it is visible.</summary>
    public static T PressedByBackKey<T>(this T button)
        where T : Button
    {
        button.SceneObject.AddComponent<BackButtonInput>()._backButton = button;
        return button;
    }

    /// <summary>
    /// The argument is fixed when the handler is bound, so several buttons can share one method and
    /// each pass its own number.
    /// </summary>
    public static T OnClick<T>(this T button, Action<int> pressed, int argument)
        where T : Button
    {
        button.Clicked.Bind(pressed, argument);
        return button;
    }

    /// <summary>Marks a button that spends money, so that the game doesn't select it automatically.</summary>
    /// <param name="neighbour">The control to select instead.</param>
    public static void AsPayButton(this Button button, Selectable neighbour) =>
        button.SceneObject.AddComponent<PurchaseButton>()._alternative = neighbour;

    /// <summary>Handles mouse and touch on an object that keys can't select.</summary>
    public static void Pressed(this Component place, Action pressed, Action? released = null)
    {
        // The place may have no graphic of its own, so a transparent child fills it and receives
        // the pointer. No Selectable is added, which is why keys can't reach it.
        Image catcher = Shape(place, null, Color.Clear, "Catcher").Fill();
        catcher.BlocksPointers = true;
        var trigger = catcher.SceneObject.AddComponent<EventTrigger>();
        Listen(EventTriggerKind.PointerDown, pressed);
        if (released is not null)
            Listen(EventTriggerKind.PointerUp, released);

        // Adds one entry per kind of event to the shared trigger. Without a released action there
        // is no entry for PointerUp.
        void Listen(EventTriggerKind kind, Action call)
        {
            var entry = new EventTriggerEntry { Kind = kind };
            entry.Event.Bind(call);
            trigger._entries.Add(entry);
        }
    }

    /// <summary>Plays a sound when the control is pressed, and a soft tick when the player presses a direction.</summary>
    public static T WithSound<T>(this T control, UISoundAction pressed)
        where T : Component
    {
        // Reuses an existing player, so a second call replaces the sounds and doesn't add a second
        // set. A close button, for example, gets Confirm from Control and then only Close from its
        // own call.
        UISoundPlayer player = control.GetComponent<UISoundPlayer>() ?? control.SceneObject.AddComponent<UISoundPlayer>();
        player._parameters =
        [
            new() { _engineEventType = EventTriggerKind.PointerClick, _soundAction = pressed },
            new() { _engineEventType = EventTriggerKind.Submit, _soundAction = pressed },
            new() { _engineEventType = EventTriggerKind.Move, _soundAction = UISoundAction.Navigate },
        ];
        return control;
    }

    /// <summary>Adds a close button in the panel's upper right corner.</summary>
    public static ButtonClassic CloseCross(Component panel, Action pressed)
    {
        Image cross = Shape(panel, UiShapes.Cross, UiStyle.Muted, "Close").At(UiAnchor.TopRight, -28f, -28f, 44f, 44f).OutsideLayout();
        return Control<ButtonClassic>(cross).OnClick(pressed).WithSound(UISoundAction.Close).WithTouchArea();
    }

    /// <summary>Adds a button for the next or the previous item, centred in its parent.</summary>
    public static ButtonClassic Arrow(Component parent, bool isForward, Action pressed)
    {
        Image face = Shape(parent, UiShapes.Next, UiStyle.Muted, isForward ? "Next" : "Previous")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 56f, 56f);
        // Both directions share one shape, which points forward, so the previous arrow is turned
        // by half a circle.
        if (!isForward)
            face.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        return Control<ButtonClassic>(face).OnClick(pressed).WithSound(UISoundAction.Navigate).WithTouchArea();
    }

    /// <summary>Adds a control for choosing one of several texts with two arrows, or by pressing left and right.</summary>
    public static HorizontalNavigationSelectable Picker(Component parent, params string[] entries)
    {
        Image face = Panel(parent, UiStyle.Ink, UiStyle.Slant, name: "Picker");
        HorizontalNavigationSelectable picker = Control<HorizontalNavigationSelectable>(face);
        // The margins of 64 keep the text clear of the arrows, whose boxes take up 4 + 56 = 60 on
        // each side.
        picker._text = Fit(Text(face, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)).Fill(64f, 0f, 64f);
        picker._entries = [.. entries];
        // Moves the selection only up and down, which leaves left and right free for changing the
        // entry.
        picker.Navigation = new Navigation { Mode = NavigationMode.Vertical };
        // Arrow centres its button in its parent, so each arrow needs a box of its own to sit at
        // the edge.
        UiRect left = Box(face, "Left").At(UiAnchor.MiddleLeft, 4f, 0f, 56f, 56f);
        UiRect right = Box(face, "Right").At(UiAnchor.MiddleRight, -4f, 0f, 56f, 56f);
        Arrow(left, isForward: false, picker.GoLeft).Navigation = default;
        Arrow(right, isForward: true, picker.GoRight).Navigation = default;
        return picker;
    }

    /// <summary>Enlarges the touch area of a small button.</summary>
    public static T WithTouchArea<T>(this T button)
        where T : Button
    {
        // The extender sits on a child outside the layout, so the button keeps its visible size
        // and its content doesn't move.
        Box(button, "Finger").OutsideLayout().SceneObject.AddComponent<HitboxExtender>();
        return button;
    }

    /// <summary>Makes a list's cell selectable.</summary>
    public static T Cell<T>(UiRect place)
        where T : ButtonClassic, new()
    {
        // The image goes on the place itself, where Panel would add a child, so the cell and the
        // control share one object. The sprite, sliced kind and border scale belong together:
        // slicing keeps the round corners in shape at any cell size.
        Image ground = place.SceneObject.AddComponent<Image>();
        ground.Sprite = UiShapes.Round;
        ground.Color = UiStyle.Raised;
        ground.Slant = UiStyle.Slant;
        ground.Kind = ImageKind.Sliced;
        ground.BorderScale = UiShapes.BorderScale;
        return Control<T>(ground);
    }

    /// <summary>Adds one of several options, highlighted while it is on.</summary>
    public static Toggle Tab(Component parent, string text, ToggleGroup group, bool isOn = false) => Tab<Toggle>(parent, text, group, isOn);

    public static T Tab<T>(Component parent, string text, ToggleGroup group, bool isOn = false)
        where T : Toggle, new()
    {
        Image face = Panel(parent, UiStyle.Raised, UiStyle.Slant, name: text);
        T tab = Control<T>(face);
        // The light is added before the text, so that the text is drawn over it.
        Image light = Panel(face, UiStyle.Accent, UiStyle.Slant, name: "Light").Fill();
        Text(face, UiStyle.Action, text, alignment: UiAnchor.MiddleCenter).Fill();
        tab.Mark = light;
        tab.Group = group;
        // Set last, when the mark and the group are already there to follow the state.
        tab.IsOn = isOn;
        return tab;
    }

    /// <summary>Adds a tab that opens a panel. The tab is highlighted while its panel is open.</summary>
    public static TabPanelButton PanelTab(Component parent, TabPanelController panels, bool isOn = false)
    {
        // The face and text start in the colours that match isOn. They must be the same pairs that
        // the colour swap gets below, or the tab would change its look at the first switch.
        Image face = Panel(parent, isOn ? UiStyle.Accent : UiStyle.Raised, UiStyle.Slant, name: "Tab");
        TabPanelButton tab = Control<TabPanelButton>(face);
        tab.tabPanelController = panels;
        tab.isOn = isOn;
        var look = face.SceneObject.AddComponent<TabButtonColorSwap>();
        look._tabState = tab;
        look._buttonImage = face;
        // The label starts empty because the method takes no text.
        look._buttonText = Text(face, UiStyle.Action, "", isOn ? UiStyle.Text : UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill(UiStyle.Gap, 0f, UiStyle.Gap);
        look._selectedButtonColor = UiStyle.Accent;
        look._unselectedButtonColor = UiStyle.Raised;
        look._selectedTextColor = UiStyle.Text;
        look._unselectedTextColor = UiStyle.Muted;
        return tab;
    }

    public static Toggle CheckBox(Component parent, bool isOn = false)
    {
        Image box = Panel(parent, UiStyle.Ink, name: "Check box");
        Shape(box, UiShapes.Outline, UiStyle.Line, "Edge").Fill();
        Toggle toggle = Control<Toggle>(box);
        toggle.Mark = Shape(box, UiShapes.Ticked, UiStyle.Accent, "Mark").Fill();
        toggle.IsOn = isOn;
        return toggle;
    }

    /// <summary>Adds an on/off switch with a knob.</summary>
    public static ButtonToggle Switch(Component parent)
    {
        // The ground is transparent and only receives the pointer. What the player sees is one of
        // three looks of the same size stacked on it; the off look is the one left active.
        Image ground = Shape(parent, null, Color.Clear, "Switch").Sized(SwitchWidth, SwitchHeight);
        ButtonToggle toggle = Control<ButtonToggle>(ground);
        toggle._rectOn = Look("On", UiStyle.Accent, 1f);
        toggle._rectOff = Look("Off", UiStyle.Line, 0f);
        toggle._rectPressed = Look("Pressed", UiStyle.AccentBright, 0.5f);
        toggle._rectOn.SceneObject.SetActive(false);
        toggle._rectPressed.SceneObject.SetActive(false);
        return toggle;

        // Builds a track with its knob at the left for side 0, in the middle for 0.5 and at the
        // right for 1. The offset pulls the knob inwards from the edge: for side 1 it is (0.5 - 1)
        // * 48 = -24, so the knob's centre is at 92 - 24 = 68. The knob is 36 wide, which leaves a
        // margin of 6 around it.
        UiRect Look(string name, Color color, float side)
        {
            Image track = Panel(ground, color, UiStyle.Slant, name: name).Fill();
            UiRect knob = Panel(track, UiStyle.Text, UiStyle.Slant, name: "Knob").UiRect;
            knob.Set(
                new Vector2(side, 0.5f),
                new Vector2(side, 0.5f),
                new Vector2((0.5f - side) * SwitchHeight, 0f),
                new Vector2(SwitchHeight - 12f, SwitchHeight - 12f)
            );
            return track.UiRect;
        }
    }

    public static Slider Slider(Component parent, float value)
    {
        UiRect box = Box(parent, "Slider");
        var slider = box.SceneObject.AddComponent<Slider>();
        // The visible line is only 12 high, so a transparent image over the whole box makes the
        // slider easier to hit.
        Image catcher = Shape(box, null, Color.Clear, "Catcher").Fill();
        catcher.BlocksPointers = true;
        UiRect line = Box(box, "Line");
        line.Set(new Vector2(0f, 0.5f), new Vector2(1f, 0.5f), Vector2.Zero, new Vector2(0f, LineHeight));
        Panel(line, UiStyle.Line, name: "Track").Fill();
        // The fill's area stops half a knob, 18, before the right end, and the knob's area is
        // inset by 18 at both ends, so the knob stays inside the box. At a width of 300, the full
        // fill ends at 282, under the knob's centre. Halfway, it ends at 141 while the knob's
        // centre is at 150, so the knob still covers the end.
        Image fill = Panel(Box(line, "Reach").Fill(right: KnobSize * 0.5f), UiStyle.Accent, name: "Fill");
        Image knob = Shape(Box(line, "Way").Fill(KnobSize * 0.5f, 0f, KnobSize * 0.5f), UiShapes.Disc, UiStyle.Text, "Knob");
        fill.UiRect.SizeDelta = Vector2.Zero;
        // The height is added to that of the line, which the knob's area fills: 12 + 24 = 36, so
        // the knob is round.
        knob.UiRect.SizeDelta = new Vector2(KnobSize, KnobSize - LineHeight);
        slider.Fill = fill.UiRect;
        slider.Handle = knob.UiRect;
        slider.TargetGraphic = knob;
        // The with expression makes a changed copy, so the other controls keep the shared tints.
        slider.Colors = _states with { Normal = new Color(0.92f, 0.92f, 0.92f) };
        // Set after the fill and the handle, so that both can take their position from it.
        slider.Value = value;
        return slider;
    }

    public static TextField Field(Component parent, string hint, string text = "")
    {
        Image face = Panel(parent, UiStyle.Ink, name: "Text field");
        Shape(face, UiShapes.Outline, UiStyle.Line, "Edge").Fill();
        TextField field = Control<TextField>(face);
        UiRect window = Box(face, "Window").Fill(20f, 0f, 20f);
        // Clips text that is longer than the field. Wrapping is off below, so long input stays on
        // one line and would otherwise run over the edge.
        window.SceneObject.AddComponent<RectMask>();
        Label placeholder = Text(window, UiStyle.Plain, hint, UiStyle.Muted).Fill();
        var written = Box(window, "Written").Fill().SceneObject.AddComponent<PlainText>();
        written.Font = UiStyle.Plain.Font;
        written.FontSize = UiStyle.Plain.Size;
        written.Alignment = UiAnchor.MiddleLeft;
        written.Wraps = false;
        field.Display = written;
        field.Placeholder = placeholder;
        // Set once the display and the placeholder are connected, since the text decides which of
        // them is shown.
        field.Text = text;
        return field;
    }

    public static DropDown Choice(Component parent, int chosen, params ReadOnlySpan<string> options)
    {
        Image face = Panel(parent, UiStyle.Ink, name: "Choice");
        Shape(face, UiShapes.Outline, UiStyle.Line, "Edge").Fill();
        DropDown choice = Control<DropDown>(face);
        choice.Label = Text(face, UiStyle.Plain, "").Fill(20f, 0f, 60f);
        Shape(face, UiShapes.Down, UiStyle.Muted, "Arrow").At(UiAnchor.MiddleRight, -18f, 0f, 28f, 28f);

        Image list = Panel(face, UiStyle.Raised, throwsShadow: true, name: "Template");
        // The list hangs from the face: its pivot is its top edge, its anchors span the face's
        // bottom edge, and the offset leaves a gap of 8. Its height is given as zero because the
        // content fitter sets it from the rows.
        list.UiRect.Pivot = new Vector2(0.5f, 1f);
        list.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, -8f), Vector2.Zero);
        var column = list.SceneObject.AddComponent<VerticalLayout>();
        column.Padding = new Padding(8);
        column.ExpandsWidth = true;
        list.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;

        // This single row is the pattern for the options. DropDownItem tells the drop-down which
        // toggle and label belong to it.
        Image line = Panel(list, UiStyle.Raised, name: "Item").Sized(height: 56f);
        Toggle toggle = Control<Toggle>(line);
        toggle.Mark = Panel(line, UiStyle.Accent, name: "Light").Fill();
        var item = line.SceneObject.AddComponent<DropDownItem>();
        item.Toggle = toggle;
        item.Label = Text(line, UiStyle.Plain, "").Fill(16f, 0f, 16f);
        choice.Template = list.UiRect;
        // A span can't be kept after the call, so each text goes into an option of its own. This
        // has to happen before Value is set, because chosen is an index into these options,
        // counted from 0.
        foreach (string option in options)
            choice.Options.Add(new DropDownOption(option));
        choice.Value = chosen;
        // The label starts empty, and setting Value to the number it already has, such as 0, may
        // not update it.
        choice.RefreshShownValue();
        return choice;
    }

    /// <summary>Turns an image into a control with the game's colours and sounds.</summary>
    internal static T Control<T>(Image face)
        where T : Selectable, new()
    {
        // The sound player and the control both go on the face's own object. That is how a later
        // WithSound on the control finds this player and replaces Confirm.
        face.BlocksPointers = true;
        var control = face.SceneObject.AddComponent<T>();
        face.WithSound(UISoundAction.Confirm);
        control.TargetGraphic = face;
        control.Colors = _states;
        return control;
    }
}
