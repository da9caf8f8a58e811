using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// The game's own decorations.
public static partial class UiKit
{
    private static readonly Color _unlit = new(0.72f, 0.72f, 0.72f);

    /// <summary>Adds the background of full screens: dark, with a slanted light on the right.</summary>
    public static UiRect Backdrop(Component parent)
    {
        UiRect ground = Box(parent, "Backdrop").Fill();
        Shape(ground, null, UiStyle.Ink, "Ground").Fill();
        Image light = Shape(ground, UiShapes.Fade, UiStyle.Accent.WithAlpha(0.35f), "Light")
            .At(UiAnchor.MiddleRight, 240f, 0f, 1100f, 1600f);
        light.Slant = UiStyle.Slant;
        for (int i = 0; i < 3; i++)
        {
            Shape(ground, null, (i == 1 ? UiStyle.Accent : UiStyle.Sky).WithAlpha(0.16f), "Bar")
                .At(UiAnchor.MiddleRight, -380f + i * 190f, 0f, 60f, 1600f)
                .Slant = UiStyle.Slant;
        }
        return ground;
    }

    /// <summary>Creates the frame that is shown around the selected control on any screen.</summary>
    public static Canvas FocusFrame(int order)
    {
        Canvas screen = Screen("Focus", order);
        // The manager clones the frame when it is activated, so the frame must be set up first.
        screen.SceneObject.SetActive(false);
        Image face = Shape(screen, UiShapes.Focus, UiStyle.Gold, "Frame").OutsideLayout();
        var frame = face.SceneObject.AddComponent<UIFocusableHighlighter>();
        frame._image = face;
        frame._spriteNormal = UiShapes.Focus;
        frame._spriteForInputIcon = UiShapes.FocusAroundPadButton;
        face.SceneObject.SetActive(false);
        var manager = screen.SceneObject.AddComponent<SelectableUIHighlighterManager>();
        manager._highlighterTemplate = frame;
        manager._highlighterCanvas = screen;
        manager._highlighterDefaultPadding = new Vector2(9f, 9f);
        manager._highlighterMaximumPadding = new Vector2(13f, 13f);
        manager._colorMin = UiStyle.Gold;
        manager._colorMax = Color.Lerp(UiStyle.Gold, Color.White, 0.4f);
        manager._highlighterAnimationSpeed = 1.4f;
        screen.SceneObject.SetActive(true);
        return screen;
    }

    /// <summary>Adds the game's logo, 760 units wide and 250 high.</summary>
    public static UiRect Wordmark(Component parent)
    {
        UiRect mark = Box(parent, "Kivo Racing");
        Shape(mark, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, 34f, -6f, 34f, 238f).Slant = UiStyle.Slant;
        Shape(mark, null, UiStyle.Gold, "Mark").At(UiAnchor.TopLeft, 84f, -6f, 12f, 238f).Slant = UiStyle.Slant;
        Text(mark, new TypeStyle(UiStyle.Display, 188f), "KIVO").At(UiAnchor.TopLeft, 138f, 14f, 620f, 190f);
        Label second = Text(mark, new TypeStyle(UiStyle.Strong, 58f), "RACING", UiStyle.Gold).At(UiAnchor.TopLeft, 124f, -166f, 620f, 76f);
        second.LetterSpacing = 0.34f;
        return mark;
    }

    /// <summary>Adds a gamepad shortcut for a button, with an icon at its corner. The icon is hidden while the player uses the keyboard.</summary>
    public static MultiplatformButtonShortcut Shortcut(ButtonClassic target)
    {
        Image picture = Shape(target, null, Color.White, "Shortcut").At(UiAnchor.TopRight, 14f, 18f, 56f, 56f).OutsideLayout();
        var shortcut = picture.SceneObject.AddComponent<MultiplatformButtonShortcut>();
        shortcut._buttonImage = picture;
        shortcut._targetButton = target;
        return shortcut;
    }

    /// <summary>Shows which gamepad button triggers an action. The icon is hidden while the player uses the keyboard.</summary>
    public static Image PadButton(Component parent, InputActionType action)
    {
        Image picture = Shape(parent, null, _unlit, $"{action}");
        // The component must be set up before it is activated.
        picture.SceneObject.SetActive(false);
        var button = picture.SceneObject.AddComponent<MultiplatformButton>();
        button._buttonImage = picture;
        button._actionType = action;
        button._highlightWhenPressed = true;
        button._highlightColor = Color.White;
        picture.SceneObject.SetActive(true);
        return picture;
    }

    /// <summary>Adds a rotating loading indicator. Its pivot must stay in the centre. To place it in a corner, let it fill a box there.</summary>
    public static Image Spinner(Component parent, Color? color = null)
    {
        Image arc = Shape(parent, UiShapes.Arc, color ?? UiStyle.Text, "Waiting");
        arc.SceneObject.AddComponent<UIRotator>().speed = 330f;
        return arc;
    }
}
