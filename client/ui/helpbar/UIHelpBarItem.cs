using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>What a hint says, and which button it is about. Where the device has no picture of it, the text names it.</summary>
public sealed record HelpBarHint(string Text, InputActionType Action, bool HasPicture);

/// <summary>One hint: the button, lit while it is held, and what it does. A click on the hint does the same.</summary>
public sealed class UIHelpBarItem : Component
{
    [Authored] internal Label _text = null!;
    [Authored] internal MultiplatformButton _picture = null!;

    private InputActionType _action;

    public void Initialize(HelpBarHint hint)
    {
        _action = hint.Action;
        _text.Text = hint.Text;
        _picture.SceneObject.SetActive(hint.HasPicture);
        SceneObject.SetActive(true);
        if (hint.HasPicture) _picture.ChangeActionType(hint.Action);
    }

    public void Press() => ZorvikStandaloneInputModule.Module()?.Tap(_action);
}
