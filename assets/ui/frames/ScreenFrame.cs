using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>The background of a page.</summary>
public enum Ground
{
    /// <summary>The game's own background.</summary>
    Own,

    /// <summary>The previous screen remains faintly visible.</summary>
    Dim,

    /// <summary>The showroom, race or screen behind the page stays fully visible.</summary>
    Open,
}

/// <summary>The base of all screen frames: shade, fade, buttons, and the control that is selected first.</summary>
public abstract class ScreenFrame
{
    protected ScreenFrame(Component root)
    {
        Root = (UiRect)root.Transform;
        if (root.GetComponent<IMenu>() is { } menu)
            menu._fadeDuration = UiStyle.FadeSeconds;
    }

    public UiRect Root { get; }

    /// <summary>
    /// Sets the control that keys and gamepads select first. Only the first call has an effect. Adding a main button also calls this method.
    /// </summary>
    public void SelectFirst(Component control)
    {
        if (Root.GetComponent<BaseUIHandler>() is { } handler)
        {
            if (handler._defaultSelectable == null)
                handler._defaultSelectable = control.SceneObject;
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
        if (isMain)
            SelectFirst(button);
        return button;
    }
}
