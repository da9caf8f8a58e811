namespace Zorvik.Assets.Ui;

/// <summary>Builds screens in the game's style.</summary>
public static partial class UiKit
{
    private static readonly Color _shade = new(0f, 0f, 0f, 0.45f);

    /// <summary>Creates a full-screen canvas with the components of a menu's root.</summary>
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

    /// <summary>Creates the root of a screen with its main component.</summary>
    public static T Root<T>(string name)
        where T : Component, new()
    {
        return Root(name).SceneObject.AddComponent<T>();
    }

    /// <summary>Creates the root of a screen that will fill another screen's canvas.</summary>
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

    /// <summary>Aligns the rectangle with a corner, a side or the centre of its parent, and moves it by `x` and `y`.</summary>
    public static T At<T>(this T target, UiAnchor anchor, float x, float y, float width, float height)
        where T : Component
    {
        var point = new Vector2((int)anchor % 3 * 0.5f, 1f - (int)anchor / 3 * 0.5f);
        var rect = (UiRect)target.Transform;
        rect.Pivot = point;
        rect.Set(point, point, new Vector2(x, y), new Vector2(width, height));
        return target;
    }

    /// <summary>Fills the parent except for margins.</summary>
    public static T Fill<T>(this T target, float left = 0f, float bottom = 0f, float right = 0f, float top = 0f)
        where T : Component
    {
        ((UiRect)target.Transform).Stretch(left, bottom, right, top);
        return target;
    }

    /// <summary>Sets the size for layouts; -1 leaves it undefined.</summary>
    public static T Sized<T>(this T target, float width = -1f, float height = -1f, float flexible = -1f)
        where T : Component
    {
        LayoutElement element = target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>();
        element.MinSize = element.PreferredSize = new Vector2(width, height);
        element.FlexibleSize = new Vector2(flexible, -1f);
        return target;
    }

    /// <summary>Excludes the object from its parent's layout.</summary>
    public static T OutsideLayout<T>(this T target)
        where T : Component
    {
        (target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>()).IgnoresLayout = true;
        return target;
    }

    public static Image Shape(Component parent, Sprite? sprite, Color color, string name = "Shape")
    {
        var image = Box(parent, name).SceneObject.AddComponent<Image>();
        image.Sprite = sprite;
        image.Color = color;
        if (sprite is not null && sprite.Border.X > 0f)
        {
            image.Kind = ImageKind.Sliced;
            image.BorderScale = UiShapes.BorderScale;
        }
        return image;
    }

    /// <summary>Adds a panel with round corners.</summary>
    public static Image Panel(Component parent, Color color, float slant = 0f, bool throwsShadow = false, string name = "Panel")
    {
        Image panel = Shape(parent, UiShapes.Round, color, name);
        panel.Slant = slant;
        if (throwsShadow)
        {
            Image shadow = Shape(panel, UiShapes.Shadow, _shade, "Shadow").Fill(-18f, -26f, -18f, -10f).OutsideLayout();
            shadow.Slant = slant;
            // The shadow is a child, so it covers the panel's own image. Another child shows the panel instead.
            Shape(panel, UiShapes.Round, color, "Face").Fill().OutsideLayout().Slant = slant;
            panel.Color = Color.Clear;
        }
        return panel;
    }

    public static Label Text(Component parent, TypeStyle style, string text, Color? color = null, UiAnchor alignment = UiAnchor.MiddleLeft)
    {
        var label = Box(parent, "Text").SceneObject.AddComponent<Label>();
        label.Font = style.Font;
        label.FontSize = style.Size;
        label.Text = text;
        label.Color = color ?? UiStyle.Text;
        label.Alignment = alignment;
        label.Wraps = false;
        return label;
    }

    public static HorizontalLayout Row(Component parent, float spacing = UiStyle.Gap, UiAnchor alignment = UiAnchor.MiddleLeft)
    {
        var row = Box(parent, "Row").SceneObject.AddComponent<HorizontalLayout>();
        row.Spacing = spacing;
        row.ChildAlignment = alignment;
        return row;
    }

    public static VerticalLayout Column(Component parent, float spacing = UiStyle.SmallGap, UiAnchor alignment = UiAnchor.TopLeft)
    {
        var column = Box(parent, "Column").SceneObject.AddComponent<VerticalLayout>();
        column.Spacing = spacing;
        column.ChildAlignment = alignment;
        column.ExpandsWidth = true;
        return column;
    }
}
