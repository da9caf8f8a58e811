/*
 * Measures the texts and controls of an open screen and reports layout problems as findings.
 * Inspect first checks each element by itself and records its visible box, then compares the
 * recorded boxes in pairs to find overlaps. All boxes are converted to the local space of the
 * given canvas, so elements with different parents and scales can be compared. One inspector can
 * be used for many views, because each run starts by clearing its lists.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A problem found on an open screen.</summary>
/// <param name="IsFault">False if it may be intended, or only due to the sample player's data.</param>
internal readonly record struct Finding(string Text, bool IsFault);

/// <summary>Finds texts that don't fit, elements that overlap or leave the canvas, and controls without effect.</summary>
internal sealed class ScreenInspector(Canvas canvas)
{
    // Lengths are in canvas units. The height of characters is relative to their line.
    private const float Tolerance = 3f;
    /// <summary>
    /// Both the width and the height of the common area must reach this value to count as an
    /// overlap, so boxes that merely touch are ignored.
    /// </summary>
    private const float MinOverlap = 6f;
    private const float CharacterHeight = 0.8f;

    /// <summary>
    /// A label with an ellipsis that contains this name is reported as a mere note, not as a fault.
    /// </summary>
    private static readonly string _hardName = Label.WithoutTags(GameScreen.NameOf(""));

    private readonly List<(Component Thing, Rect Box)> _texts = [];
    private readonly List<(Component Thing, Rect Box)> _controls = [];
    private readonly List<Finding> _found = [];

    /// <summary>
    /// The returned list is reused and cleared by the next call, so the caller must read it before
    /// inspecting again.
    /// </summary>
    public List<Finding> Inspect(SceneObject screen)
    {
        _texts.Clear();
        _controls.Clear();
        _found.Clear();
        foreach (Label label in screen.GetComponentsInChildren<Label>())
            Inspect(label);
        foreach (Selectable control in screen.GetComponentsInChildren<Selectable>())
            Inspect(control);
        foreach (Image image in screen.GetComponentsInChildren<Image>())
            if (IsSeen(image) && image.Sprite?.Name == nameof(UiShapes.Sample))
                Add($"{PathOf(image)} still has the sample image", false);
        FindOverlaps();
        return _found;
    }

    private void Inspect(Label label)
    {
        if (!IsSeen(label))
            return;
        // An empty label is never recorded, so it can't overlap anything. It is a fault only if it
        // has a text identifier, because then a translation should have filled it.
        if (label.Text.Length == 0)
        {
            bool isKnown = label.GetComponent<LocalizedRichText>() is { Identifier.Length: > 0 };
            Add(
                isKnown ? $"text {label.GetComponent<LocalizedRichText>()!.Identifier} is missing" : $"{PathOf(label)} has no text",
                isKnown
            );
            return;
        }
        if (label.Text[0] == Pieces.SampleMark)
            Add($"{PathOf(label)} still has the sample text \"{label.Text[1..]}\"", false);
        Vector2 room = label.UiRect.Size;
        // The preferred size is taken as measured at the maximum font size, so it shrinks with the
        // chosen size. With a font size of 18 and a maximum of 24, a preferred width of 400
        // becomes 300.
        float scale = label.IsAutoSized ? label.FontSize / label.MaxSize : 1f;
        Vector2 size = new Vector2(label.PreferredWidth, label.PreferredHeight) * scale;
        // Wrapped text breaks at the room's width, so only its height can be too large.
        if (label.Wraps)
            size.X = MathF.Min(size.X, room.X);
        string text = $"\"{Shorten(label.Text)}\"";
        // An ellipsis replaces the end of a name that is too long.
        if (label.Overflow == TextOverflow.Ellipsis)
            size = Vector2.Min(size, room);
        bool mayBeCut =
            label.Overflow == TextOverflow.Ellipsis && _hardName.Length > 0 && label.Text.Contains(_hardName, StringComparison.Ordinal);
        // Gives at most one finding per label. An auto-sized label that has shrunk to its minimum
        // is reported without comparing sizes, and 0.01 absorbs rounding.
        if (mayBeCut)
            Add($"{text} is cut off", false);
        else if (label.IsAutoSized && label.FontSize <= label.MinSize + 0.01f)
            Add($"{text} has the minimum font size", true);
        else if (size.X > room.X + Tolerance || (label.Wraps && size.Y > room.Y + Tolerance))
            Add($"{text} doesn't fit", true);

        // Alignment values count row by row in threes, from the top left. Value 5 is column 2 and
        // row 1, which gives (1, 0.5): right, and centred vertically.
        var edge = new Vector2((int)label.Alignment % 3 * 0.5f, 1f - (int)label.Alignment / 3 * 0.5f);
        Rect rect = label.UiRect.Rect;
        // A line is higher than its characters.
        size.Y *= CharacterHeight;
        // The spare room is shared out by the alignment: with a room of 200, a text of 120 and an
        // edge of 1, the box starts 80 from the left. Text wider than its room gets a negative
        // offset and so sticks out on the side away from its alignment.
        Place(label, new Rect(rect.Min + (room - size) * edge, size), _texts, text);
    }

    private void Inspect(Selectable control)
    {
        // The vertical bar of a scroll view belongs to the view, so it is neither checked nor
        // compared with the content.
        if (control.GetComponentInParent<ScrollView>() is { } view && view.VerticalBar == control)
            return;
        // The cells of the vehicle selector need no action, because the screen handles presses on them.
        if (control is Button { Clicked: { HasListeners: false } } and not Zorvik.UI.UIVehicleSelectorItem)
            Add($"{PathOf(control)} has no action", true);
        Place(control, control.UiRect.Rect, _controls, PathOf(control));
    }

    /// <summary>Records the visible area of an element, clipped by its mask.</summary>
    private void Place(Component thing, Rect local, List<(Component, Rect)> list, string name)
    {
        Rect box = ToCanvas((UiRect)thing.Transform, local);
        Rect whole = canvas.UiRect.Rect;
        // Content under a mask may lie outside the screen, for example in a scrolled list, so it
        // is clipped instead of reported. If nothing of it remains visible, it isn't recorded and
        // can't cause an overlap.
        if (thing.GetComponentInParent<RectMask>() is { } mask)
        {
            box = Intersect(box, ToCanvas(mask.UiRect, mask.UiRect.Rect));
            if (box.Width <= 0f || box.Height <= 0f)
                return;
        }
        else if (
            box.XMin < whole.XMin - Tolerance
            || box.XMax > whole.XMax + Tolerance
            || box.YMin < whole.YMin - Tolerance
            || box.YMax > whole.YMax + Tolerance
        )
            Add($"{name} extends beyond the screen", true);
        list.Add((thing, box));
    }

    private void FindOverlaps()
    {
        // The inner loops start at i + 1, so each pair is compared once and no element with
        // itself.
        for (int i = 0; i < _texts.Count; i++)
        {
            for (int j = i + 1; j < _texts.Count; j++)
                Compare(_texts[i], _texts[j]);
            foreach ((Component, Rect) control in _controls)
                Compare(_texts[i], control);
        }
        for (int i = 0; i < _controls.Count; i++)
        {
            for (int j = i + 1; j < _controls.Count; j++)
                Compare(_controls[i], _controls[j]);
        }
    }

    private void Compare((Component Thing, Rect Box) a, (Component Thing, Rect Box) b)
    {
        // Boxes that don't meet give a negative size here, which the minimum also rejects. Parents
        // and their children are exempt, as a button's label is meant to lie on the button.
        Rect common = Intersect(a.Box, b.Box);
        if (
            common.Width < MinOverlap
            || common.Height < MinOverlap
            || a.Thing.Transform.IsChildOf(b.Thing.Transform)
            || b.Thing.Transform.IsChildOf(a.Thing.Transform)
        )
            return;
        Add($"{PathOf(a.Thing)} overlaps {PathOf(b.Thing)}", true);
    }

    private Rect ToCanvas(UiRect place, Rect local)
    {
        Matrix4x4 way = canvas.UiRect.WorldToLocal * place.LocalToWorld;
        Vector3 a = way.MultiplyPoint3x4(new Vector3(local.XMin, local.YMin, 0f));
        Vector3 b = way.MultiplyPoint3x4(new Vector3(local.XMax, local.YMax, 0f));
        // A negative scale swaps the corners, so they are sorted again: 10 and 30 mirrored become
        // -10 and -30, and the box runs from -30 to -10.
        return Rect.FromMinMax(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
    }

    private static Rect Intersect(Rect a, Rect b) =>
        Rect.FromMinMax(MathF.Max(a.XMin, b.XMin), MathF.Max(a.YMin, b.YMin), MathF.Min(a.XMax, b.XMax), MathF.Min(a.YMax, b.YMax));

    private static bool IsSeen(Graphic graphic)
    {
        if (!graphic.IsActiveAndEnabled || graphic.Color.A == 0f)
            return false;
        // A transparent group hides everything below it, so all ancestors are checked up to the
        // root.
        for (Transform? at = graphic.Transform; at is not null; at = at.Parent)
            if (at.GetComponent<CanvasGroup>() is { Alpha: 0f })
                return false;
        return true;
    }

    private void Add(string text, bool isFault) => _found.Add(new Finding(text, isFault));

    /// <summary>
    /// The label's words tell apart elements with equal names. They also make findings differ
    /// between languages, and ScreenSheet only merges findings that are equal.
    /// </summary>
    private static string PathOf(Component thing)
    {
        string words = thing.GetComponentInChildren<Label>() is { Text.Length: > 0 } label ? $" \"{Shorten(label.Text)}\"" : "";
        return $"{thing.Transform.Parent?.Name}/{thing.Name}{words}";
    }

    private static string Shorten(string text) => text.Length > 40 ? text[..40] + "…" : text;
}
