using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>What lies behind a page.</summary>
public enum Ground
{
    /// <summary>The game's dark ground with its quick light.</summary>
    Own,

    /// <summary>What was there before shows faintly.</summary>
    Dim,

    /// <summary>A showroom, a race or another screen stays in full view.</summary>
    Open,
}

/// <summary>
/// A screen says what it holds; its frame knows shade, title, margins, the way back, the fade and what is selected first.
/// </summary>
public abstract class ScreenFrame
{
    protected ScreenFrame(Component root)
    {
        Root = (UiRect)root.Transform;
        if (root.GetComponent<IMenu>() is { } menu) menu._fadeDuration = UiStyle.FadeSeconds;
    }

    public UiRect Root { get; }

    /// <summary>Keys and gamepads begin here. The first call counts, and the main answer asks for it by itself.</summary>
    public void SelectFirst(Component control)
    {
        if (Root.GetComponent<BaseUIHandler>() is { } handler)
        {
            if (handler._defaultSelectable == null) handler._defaultSelectable = control.SceneObject;
        }
        else if (Root.GetComponent<FocusKeeper>() is null && control.GetComponent<Selectable>() is { } main)
        {
            Root.SceneObject.AddComponent<FocusKeeper>()._main = main;
        }
    }

    protected Image Shade(float strength)
    {
        Image shade = UiKit.Shape(Root, null, UiStyle.Ink.WithAlpha(strength), "Shade").Fill();
        shade.BlocksPointers = true;
        return shade;
    }

    protected ButtonClassic AddButton(Component row, bool isMain, float width)
    {
        ButtonClassic button = UiKit.Button(row, "", isMain).Sized(width, UiStyle.ButtonHeight);
        if (isMain) SelectFirst(button);
        return button;
    }
}
