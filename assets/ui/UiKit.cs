namespace Zorvik.Assets.Ui;

/// <summary>Builds screens piece by piece in the game's style. Each call answers the component that callers go on with.</summary>
public static partial class UiKit
{
    private static readonly Color _shade = new(0f, 0f, 0f, 0.45f);

    /// <summary>A canvas over the whole screen, with all that a menu's root needs.</summary>
    public static Canvas Screen(string name = "Screen", int order = 0)
    {
        var root = new SceneObject(name) { Layer = Layers.Ui };
        var canvas = root.AddComponent<Canvas>();
        canvas.SortingOrder = order;
        root.AddComponent<CanvasScaler>();
        root.AddComponent<GraphicRaycaster>();
        root.AddComponent<CanvasGroup>();
        return canvas;
    }

    /// <summary>The root of a screen with the component that runs it.</summary>
    public static T Root<T>(string name) where T : Component, new() => Root(name).SceneObject.AddComponent<T>();

    /// <summary>The root of a screen that is brought onto another one's canvas, which it fills.</summary>
    public static UiRect Root(string name)
    {
        var root = new SceneObject(name, typeof(UiRect), typeof(CanvasGroup)) { Layer = Layers.Ui };
        return ((UiRect)root.Transform).Fill();
    }

    public static UiRect Box(Component parent, string name = "Box")
    {
        var box = new SceneObject(name).AddComponent<UiRect>();
        box.SetParent(parent.Transform, keepWorldPlace: false);
        box.SceneObject.Layer = parent.SceneObject.Layer;
        return box;
    }

    /// <summary>Ties a rectangle to a point of its parent, from which the place counts.</summary>
    public static T At<T>(this T target, UiAnchor anchor, float x, float y, float width, float height) where T : Component
    {
        var point = new Vector2((int)anchor % 3 * 0.5f, 1f - (int)anchor / 3 * 0.5f);
        var rect = (UiRect)target.Transform;
        rect.Pivot = point;
        rect.Set(point, point, new Vector2(x, y), new Vector2(width, height));
        return target;
    }

    /// <summary>Fills the parent but for margins.</summary>
    public static T Fill<T>(this T target, float left = 0f, float bottom = 0f, float right = 0f, float top = 0f) where T : Component
    {
        ((UiRect)target.Transform).Stretch(left, bottom, right, top);
        return target;
    }

    /// <summary>Tells a layout how much room this takes; -1 leaves it open.</summary>
    public static T Sized<T>(this T target, float width = -1f, float height = -1f, float flexible = -1f) where T : Component
    {
        LayoutElement element = target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>();
        element.MinSize = element.PreferredSize = new Vector2(width, height);
        element.FlexibleSize = new Vector2(flexible, -1f);
        return target;
    }

    /// <summary>Keeps its own place in a parent that arranges its children.</summary>
    public static T OutsideLayout<T>(this T target) where T : Component
    {
        (target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>()).IgnoresLayout = true;
        return target;
    }

    public static Image Shape(Component parent, Sprite? sprite, Color color, string name = "Shape")
    {
        var image = Box(parent, name).SceneObject.AddComponent<Image>();
        (image.Sprite, image.Color) = (sprite, color);
        if (sprite is not null && sprite.Border.X > 0f) (image.Kind, image.BorderScale) = (ImageKind.Sliced, UiShapes.BorderScale);
        return image;
    }

    /// <summary>A panel with round corners; leaning ones carry what is quick or may be pressed.</summary>
    public static Image Panel(Component parent, Color color, float slant = 0f, bool throwsShadow = false, string name = "Panel")
    {
        Image panel = Shape(parent, UiShapes.Round, color, name);
        panel.Slant = slant;
        if (throwsShadow)
        {
            Image shadow = Shape(panel, UiShapes.Shadow, _shade, "Shadow").Fill(-18f, -26f, -18f, -10f).OutsideLayout();
            shadow.Slant = slant;
            // A child would lie over its parent, so the parent's own look moves into another child.
            Shape(panel, UiShapes.Round, color, "Face").Fill().OutsideLayout().Slant = slant;
            panel.Color = Color.Clear;
        }
        return panel;
    }

    public static Label Text(Component parent, TypeStyle style, string text, Color? color = null, UiAnchor alignment = UiAnchor.MiddleLeft)
    {
        var label = Box(parent, "Text").SceneObject.AddComponent<Label>();
        (label.Font, label.FontSize, label.Text) = (style.Font, style.Size, text);
        (label.Color, label.Alignment, label.Wraps) = (color ?? UiStyle.Text, alignment, false);
        return label;
    }

    public static HorizontalLayout Row(Component parent, float spacing = UiStyle.Gap, UiAnchor alignment = UiAnchor.MiddleLeft)
    {
        var row = Box(parent, "Row").SceneObject.AddComponent<HorizontalLayout>();
        (row.Spacing, row.ChildAlignment) = (spacing, alignment);
        return row;
    }

    public static VerticalLayout Column(Component parent, float spacing = UiStyle.SmallGap, UiAnchor alignment = UiAnchor.TopLeft)
    {
        var column = Box(parent, "Column").SceneObject.AddComponent<VerticalLayout>();
        (column.Spacing, column.ChildAlignment, column.ExpandsWidth) = (spacing, alignment, true);
        return column;
    }
}
